/*
 * Writes the time left into a label and calls back at zero. Countdown reuses the CountingLabel on
 * the node, so Begin replaces the end, format and callback of an earlier count. StopCountdown
 * switches the component off without running the callback.
 */
#include "ui/kit/Countdown.h"

#include "core/Ticking.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

namespace {

class CountingLabel : public Component {
public:
    void Begin(DateTime end, Callback<> onEnd, Kit::TimeFormat format)
    {
        _end = end;
        _format = format ? std::move(format) : Util::GetTime07Simple01;
        _onEnd = std::move(onEnd);
        Write(SecondsLeft());
        // Disabled from the start for a past moment, so OnFrame doesn't run and onEnd isn't
        // called.
        SetEnabled(_shown > 0);
    }

    void OnFrame() override
    {
        const int left = SecondsLeft();
        if (left != _shown) {
            Write(left);
        }
        if (left == 0) {
            // Switched off before the callback, which may begin a new count on this label; the
            // other way round, that one would be stopped.
            SetEnabled(false);
            const Ticking now; // what is asked then covers nothing
            std::exchange(_onEnd, {})();
        }
    }

private:
    int SecondsLeft() const
    {
        // Rounded up, so 0.2 seconds still read as 1 and zero appears only at the end.
        const double left = std::ceil((_end - Util::GetCurrentDateTime()).TotalSeconds());
        return static_cast<int>(std::clamp<double>(left, 0, INT32_MAX));
    }

    void Write(int seconds)
    {
        _shown = seconds;
        View(GetNode()).Text(_format(seconds));
    }

    DateTime _end;
    Kit::TimeFormat _format;
    Callback<> _onEnd;
    int _shown = 0;
};

}

void Kit::Countdown(View label, DateTime end, Callback<> onEnd, TimeFormat format)
{
    if (label) {
        label.GetNode().GetOrAdd<CountingLabel>().Begin(end, std::move(onEnd), std::move(format));
    }
}

void Kit::Countdown(View label, int seconds, Callback<> onEnd, TimeFormat format)
{
    Countdown(label, Util::GetCurrentDateTime().AddSeconds(seconds), std::move(onEnd), std::move(format));
}

void Kit::StopCountdown(View label)
{
    if (const Maybe<CountingLabel> counting = label.Get<CountingLabel>()) {
        counting->SetEnabled(false);
    }
}
