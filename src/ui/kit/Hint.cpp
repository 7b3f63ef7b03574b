#include "ui/kit/Hint.h"

#include "engine/input/ClickListener.h"
#include "engine/object/Clock.h"
#include "engine/object/Component.h"

#include <limits>

namespace {

class HintTimer final : public Component {
public:
    void Press(View hint, bool down)
    {
        constexpr double kTap = 0.4, kReading = 5; // seconds
        const double now = Clock::UnscaledNow();
        _hint = hint.Show();
        if (down) {
            _since = now;
            _until = std::numeric_limits<double>::infinity();
        } else {
            _until = now - _since < kTap ? now + kReading : now;
        }
    }

    void OnFrame() override
    {
        if (_hint && Clock::UnscaledNow() >= _until) {
            std::exchange(_hint, {}).Hide();
        }
    }

private:
    View _hint;
    double _since = 0, _until = 0;
};

}

void Kit::Hint(View button, View hint)
{
    ClickListener::On(button.GetNode()).onPress.Set([hint](Node& pressed, bool down) {
        pressed.GetOrAdd<HintTimer>().Press(hint, down);
    });
}
