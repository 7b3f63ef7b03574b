/*
 * Plays the client at random, one deed per step: logging in, typing, dragging, tapping a place or
 * touching a target. After most steps it waits until loading is over, no request mask is up and
 * something can be tapped. One random generator makes the choices, so a seed sets their course.
 * The last deeds are remembered, and a failure throws them together with a description of the
 * screen.
 */
#include "tests/endurance/Monkey.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "engine/input/Input.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "tests/journey/JourneyRig.h"
#include "tests/journey/Sight.h"
#include "tests/journey/tour/View.h"
#include "ui/framework/UIFactory.h"

namespace {

// An unset variable counts as 1, the ordinary length and the default seed.
int FromEnvironment(const char* name)
{
    const char* value = std::getenv(name);
    return value ? NumberOr(value, 1) : 1;
}

// Lists the actions whose count has risen. With 5 asked twice before, and now 5 four times and 7
// once, it gives " 5 x2 7 x1".
std::string AskedSince(const std::map<int, int>& before, const std::map<int, int>& now)
{
    std::string asked;
    for (const auto& [action, times] : now) {
        const auto known = before.find(action);
        const int earlier = known == before.end() ? 0 : known->second;
        asked += times > earlier ? Format(" {0} x{1}", action, times - earlier) : "";
    }
    return asked;
}

bool IsInBattle() { return SceneLoadManager::Instance().GetCurrentScene<BattleScene>() != nullptr; }

}

int EnduranceFactor() { return FromEnvironment("ENDURANCE"); }
uint32_t EnduranceSeed() { return static_cast<uint32_t>(FromEnvironment("SEED")); }

Monkey::Monkey(Journey& journey, uint32_t seed)
    : _journey(journey)
    , _chance(seed)
{
}

void Monkey::Play(double seconds)
{
    // The end is checked between steps, so the last step may run past it.
    for (const double end = Clock::UnscaledNow() + seconds; Clock::UnscaledNow() < end;) {
        Step();
    }
}

void Monkey::Step()
{
    static constexpr std::string_view kWords[] = { "7", "99999999999", "-1", "喵 [ff0000]{0}[-]", "a,b;c&d=%", " " };
    ++_steps;
    if (_journey.Shows("UI_Login")) {
        Note("log in");
        LetIn();
        _journey.EnterGame();
    } else if (Input::Focus() && OneIn(2)) {
        // Deeds are noted before they are done, so that a failure in the middle of one still names
        // it.
        Note("type");
        Input::TextTyped(kWords[_chance() % std::size(kWords)]);
        // Half of the remaining steps in a battle are drags; elsewhere it is one in twelve.
        _journey.Settle();
    } else if (OneIn(IsInBattle() ? 2 : 12)) {
        Note("drag");
        // Drawn in its own statement because C++ leaves the order of arguments open; otherwise the
        // same seed could swap the two ends.
        const Vec2 from = Anywhere();
        _journey.DragAt(from, Anywhere());
    } else if (OneIn(12)) {
        Note("tap anywhere");
        _journey.TapAt(Anywhere());
    } else {
        TouchATarget();
    }
    if (!OneIn(4)) { // else he doesn't wait for the end of what he has begun
        AwaitCalm();
    }
}

/// The way in takes too many answers to be had from a bad server.
void Monkey::LetIn()
{
    _journey.AnswerAgain();
    _journey.Deliver(Delivery::Sound);
}

void Monkey::TouchATarget()
{
    std::vector<View::Target> targets = View::Targets();
    // The stable sort keeps the shuffled order among kinds tapped equally often, so the least
    // tapped kinds come first and chance decides between equals. One time in three the sort is
    // left out, and familiar targets get their turn too.
    std::ranges::shuffle(targets, _chance);
    if (!OneIn(3)) {
        std::ranges::stable_sort(targets, {}, [this](const View::Target& target) { return _taps[target.kind]; });
    }
    for (const View::Target& target : targets) {
        // Targets without a point to touch are passed over, and their kind isn't counted as
        // tapped.
        if (const std::optional<Vec2> point = Sight::TouchPoint(*target.node)) {
            ++_taps[target.kind];
            Note(target.id);
            _journey.TapAt(*point);
            return;
        }
    }
    _journey.Wait(1);
}

Vec2 Monkey::Anywhere()
{
    // Shares run from minus a half to a half, so places lie around the origin: a width of 1280
    // gives x from -640 to 640.
    std::uniform_real_distribution<float> share(-0.5f, 0.5f);
    const float x = share(_chance);
    return Interface::Size() * Vec2 { x, share(_chance) };
}

void Monkey::AwaitCalm()
{
    // seconds; longer than two requests take to run out, and a throw with the computer's turn that hangs after it
    constexpr float kLook = 0.2f, kLongestWait = 60;
    const auto isMasked = [] { return UIFactory::Instance().NetMask->ActiveInTree(); };
    const auto isAnythingFree = [] {
        // The hook may be unset, and calling an empty function would throw; hence the test before
        // the call.
        const std::function<bool()>& areClicksBlocked = Input::GetHooks().clicksBlocked;
        return !(areClicksBlocked && areClicksBlocked())
            && std::ranges::any_of(View::Targets(),
                [](const View::Target& target) { return Sight::TouchPoint(*target.node).has_value(); });
    };
    // Taken before the wait, so that a failure can name just the requests made during it.
    const std::map<int, int> asked = _journey.Rig().Asked();
    for (float waited = 0; SceneLoadManager::Instance().IsLoading() || isMasked() || !isAnythingFree();
        waited += kLook) {
        if (waited > kLongestWait) {
            const std::string since = AskedSince(asked, _journey.Rig().Asked());
            Fail((isMasked() ? "The mask of a request stays; asked since:" : "Nothing can be tapped; asked since:")
                + since);
        }
        // The login may come up during the wait, and then the rest of the wait needs sound
        // answers.
        if (_journey.Shows("UI_Login")) {
            LetIn();
        }
        _journey.Wait(kLook);
    }
    if (_journey.Rig().LongestFrame() > kFrozen) {
        Fail("A frame froze");
    }
}

void Monkey::Note(std::string deed)
{
    constexpr size_t kRemembered = 12;
    if (_lastDeeds.size() == kRemembered) {
        _lastDeeds.erase(_lastDeeds.begin());
    }
    _lastDeeds.push_back(std::move(deed));
}

void Monkey::Fail(std::string_view why)
{
    std::string story(why);
    for (const std::string& deed : _lastDeeds) {
        story += "\n    after " + deed;
    }
    // The picture is taken before the throw, while the screen still shows the trouble.
    _journey.Shot("monkey");
    throw std::runtime_error(story + "\n" + Sight::Describe());
}
