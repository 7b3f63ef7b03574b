/*
 * Turns a test's wishes into touches, keys and passing frames. An address is looked up on the live
 * screen, a free point on it is found, and the finger goes down and up there with frames in
 * between. Nearly all of it rests on `WaitUntil`, which runs frames until a condition holds, and
 * on `Settle`, which waits until the server has been heard out. The rig owns client and server and
 * must be there before anything is played. What doesn't come in time goes to `GiveUp`, which ends
 * the test by an exception.
 */
#include "tests/journey/Journey.h"

#include "app/GameRoot.h"
#include "app/SceneLoadManager.h"
#include "core/player/PlayerProfile.h"
#include "engine/host/Engine.h"
#include "engine/host/Host.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Background.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "screens/tips/LoadingCurtain.h"
#include "standin/Realm.h"
#include "tests/journey/JourneyRig.h"
#include "tests/journey/Sight.h"
#include "ui/framework/UIFactory.h"

namespace {

constexpr float kBetweenTaps = 0.35f; // a quicker one wouldn't count
constexpr float kLongestLogin = 150; // seconds; every answer may come late

/// On the way in, each is tapped as soon as it is free.
constexpr std::string_view kWayIn[] = { "UI_ResourceUpdateCabinet/NoticeNew/BT_Close", "UI_Login/main/BT_Start",
    "UI_Register/Fr_Main/BT_Guestlogin", "Fr_Okay/BT_Okay", "Fr_OkayCancel/BT_Okay" };
/// Boxes that aren't screens, and the answer that commits to nothing.
constexpr std::string_view kBoxAnswers[] = { "Fr_OkayCancel/BT_Cancel", "Fr_Okay/BT_Okay", "UI_Tips/BT_Close" };

// Several nodes may match while the first is covered, so the first one that a finger can reach
// counts, not the first one found.
std::optional<Vec2> FreePoint(std::string_view address)
{
    for (const Ref<Node>& node : Sight::Find(address)) {
        if (const std::optional<Vec2> point = Sight::TouchPoint(*node)) {
            return point;
        }
    }
    return std::nullopt;
}

// At most one tap for each call, and the order of the list decides which. A tap changes the
// screen, so the callers look at everything again before the next.
bool TapFirstFree(Journey& journey, std::span<const std::string_view> buttons)
{
    for (const std::string_view button : buttons) {
        if (const std::optional<Vec2> point = FreePoint(button)) {
            journey.TapAt(*point);
            return true;
        }
    }
    return false;
}

DateTime ParseClock(std::string_view text)
{
    DateTime time;
    if (!DateTime::TryParse(text, time)) {
        throw std::invalid_argument(Format("\"{0}\" is no time", text));
    }
    return time;
}

/// That something doesn't show would hold for ever if its name were misspelt.
void ExpectRightName(const Where& what)
{
    if (const std::string name = Sight::UnknownName(what.address); !name.empty()) {
        throw std::invalid_argument(Format("Line {0}: nothing is ever named \"{1}\"", what.line.line(), name));
    }
}

bool IsSceneEntered() { return !SceneLoadManager::Instance().IsLoading(); }

/// It blocks touches until its clouds have left.
bool IsCurtainGone()
{
    const Maybe<LoadingCurtain> curtain = TipFrame::Find<LoadingCurtain>();
    return !curtain || !curtain->GetNode().Get<TouchArea>()->Running();
}

}

Journey::Journey() = default;
Journey::~Journey() = default;

// The errors are kept by the rig, so they must be taken before it goes: without a rig `Errors`
// gives an empty text.
void Journey::TearDown()
{
    EXPECT_EQ(Errors(), "") << "was logged";
    _rig.reset();
}

JourneyRig& Journey::Rig() const
{
    if (!_rig) {
        throw std::logic_error("The journey hasn't started");
    }
    return *_rig;
}

// The picture and the description are made before the exception leaves the test, while the screen
// is still as it was. The failure points at the test's own line, which `what` carries.
void Journey::GiveUp(const Where& what, std::string_view why)
{
    Shot(Format("stuck-{0}", testing::UnitTest::GetInstance()->current_test_info()->name()));
    ADD_FAILURE_AT(what.line.file_name(), static_cast<int>(what.line.line()))
        << '"' << what.address << "\" " << why << "\n"
        << Sight::Describe();
    throw std::runtime_error("The journey ends here");
}

// --- beginning and ending

void Journey::Launch(const Departure& departure, std::string_view account)
{
    _departure = departure;
    EXPECT_EQ(Errors(), "") << "was logged";
    // The old rig must be gone before the new one is built. Its destructor empties the same
    // variables and preferences that the new constructor fills, and a plain assignment would run
    // it too late.
    _rig.reset();
    _rig = std::make_unique<JourneyRig>(departure, ParseClock(departure.clock), account);
}

void Journey::StartAsNewcomer(const Departure& departure)
{
    Launch(departure, "newcomer");
    LogIn();
}

void Journey::StartAsVeteran(const Departure& departure)
{
    Launch(departure, "veteran");
    LogIn();
}

void Journey::StartAsBeginner(const Departure& departure)
{
    Launch(departure, "beginner");
    EnterGame();
}

void Journey::StartAtLogin(const Departure& departure)
{
    Launch(departure, "newcomer");
    WaitUntil("the login screen", [&] { return Shows("UI_Login") && IsSceneEntered(); }, kLongestLogin);
    Settle();
}

void Journey::Restart()
{
    Rig().RestartClient();
    LogIn();
}

void Journey::EnterGame()
{
    const auto isIn = [&] {
        // The panel may be there while its scene still loads. Nothing is tapped then, and the wait
        // goes on.
        if (UIFactory::Instance().GetUiPanel(UIID_Main) || UIFactory::Instance().GetUiPanel(UIID_BattleMain)) {
            return IsSceneEntered();
        }
        JourneyRig::AgreeToTerms();
        TapFirstFree(*this, kWayIn);
        return false;
    };
    WaitUntil("the game", isIn, kLongestLogin);
    Settle();
}

void Journey::LogIn()
{
    EnterGame();
    WaitUntil("the end of the loading curtain", IsCurtainGone, kLongestLogin);
    // A test that wants the pop-ups finds them open. For the others they are closed here.
    if (!_departure.popUps) {
        GoHome();
    }
}

// --- fingers

std::optional<Vec2> Journey::Aim(const Ref<Node>& node)
{
    // Follows a moving node frame by frame until it moves less than one pixel. With steps of 30, 8
    // and 0.4 pixels the third frame ends the loop, and the last point is returned. A node that
    // vanishes or gets covered on the way ends it with no point.
    constexpr float kAtRest = 1; // design pixels a frame
    constexpr int kMostFrames = 40; // what never comes to rest is tapped on its way
    const std::function<bool()>& areClicksBlocked = Input::GetHooks().clicksBlocked;
    std::optional<Vec2> point = node ? Sight::TouchPoint(*node) : std::nullopt;
    for (int frame = 0; point && frame < kMostFrames; ++frame) {
        Rig().RunFrame();
        const Vec2 before = *point;
        point = node && node->ActiveInTree() ? Sight::TouchPoint(*node) : std::nullopt;
        if (point && Vec2::Distance(before, *point) < kAtRest) {
            break;
        }
    }
    // Asked after the frames have run, because clicks may have become blocked meanwhile.
    return areClicksBlocked && areClicksBlocked() ? std::nullopt : point;
}

// Tries every match in turn, and only when none can be touched scrolls the first one into view for
// the next round. When time is up, the message tells a node that never showed from one that
// something else covers.
Vec2 Journey::Reach(const Where& what)
{
    const double end = Clock::UnscaledNow() + kPatience;
    for (; Clock::UnscaledNow() < end; Wait(JourneyRig::kFrame)) {
        for (const Ref<Node>& node : Sight::Find(what.address)) {
            if (const std::optional<Vec2> point = Aim(node)) {
                return *point;
            }
        }
        if (const std::vector<Ref<Node>> found = Sight::Find(what.address); !found.empty()) {
            Sight::BringIntoView(*found.front());
        }
    }
    const std::vector<Ref<Node>> found = Sight::Find(what.address);
    if (found.empty()) {
        GiveUp(what, "doesn't show");
    }
    const Maybe<Node> cover = Input::HitAt(Sight::Middle(*found.front()));
    GiveUp(what,
        Format("can't be touched: at {0} a finger meets {1}", Sight::PathOf(*found.front()),
            cover ? Sight::PathOf(*cover) : "nothing"));
}

void Journey::Tap(const Where& what) { TapAt(Reach(what)); }

// The frame between down and up lets the game take in the press before the release.
void Journey::TapAt(Vec2 point)
{
    Input::FingerDown(0, Interface::ToScreen(point));
    Rig().RunFrame();
    Input::FingerUp(0, Interface::ToScreen(point));
    Settle();
}

void Journey::Hold(const Where& what, float seconds)
{
    const Vec2 pixel = Interface::ToScreen(Reach(what));
    Input::FingerDown(0, pixel);
    Wait(seconds);
    Input::FingerUp(0, pixel);
    Settle();
}

void Journey::Drag(const Where& what, const Where& onto)
{
    const Vec2 from = Reach(what);
    // The target only has to show: its middle is taken even where something lies over it.
    DragAt(from, Sight::Middle(At(onto)));
}

void Journey::DragBy(const Where& what, Vec2 distance)
{
    const Vec2 from = Reach(what);
    DragAt(from, from + distance);
}

void Journey::DragAt(Vec2 from, Vec2 to)
{
    constexpr int kMoves = 10;
    constexpr float kRest = 0.2f; // before the finger leaves, so that nothing is flung
    Input::FingerDown(0, Interface::ToScreen(from));
    for (int move = 1; move <= kMoves; ++move) {
        Rig().RunFrame();
        // Equal steps, one in each frame: a way of 200 pixels is done in ten steps of 20. The last
        // factor is 10 / 10, so the finger ends exactly on `to`.
        Input::FingerMove(0, Interface::ToScreen(from + (to - from) * (static_cast<float>(move) / kMoves)));
    }
    Wait(kRest);
    Input::FingerUp(0, Interface::ToScreen(to));
    Settle();
}

void Journey::ScrollTo(const Where& list, const Where& what)
{
    constexpr int kMostTurns = 300;
    constexpr float kRoll = 0.2f; // seconds
    const Vec2 pixel = Interface::ToScreen(Sight::Middle(At(list)));
    // Ends as soon as the row exists, or after 300 turns of 0.2 seconds, a minute of the game. A
    // row that never came is reported by `At` below.
    for (int turn = 0; turn < kMostTurns && Sight::Find(what.address).empty(); ++turn) {
        Input::Wheel(pixel, -1);
        Wait(kRoll);
    }
    Sight::BringIntoView(At(what));
    Settle();
}

void Journey::Type(const Where& field, std::string_view text)
{
    Tap(field);
    if (!Input::Focus()) {
        GiveUp(field, "takes no text");
    }
    // The whole text is selected and deleted first, so that the new one doesn't join the old.
    Input::KeyDown(Input::Key::SelectAll);
    Input::KeyDown(Input::Key::Backspace);
    Input::TextTyped(text);
    Settle();
}

void Journey::Press(Input::Key key)
{
    Input::KeyDown(key);
    Settle();
}

// --- short cuts

void Journey::Open(EUIResID screen, Ptr<UIPanelOpenParamter> param)
{
    UIFactory::Instance().PushGamePanel(screen, std::move(param));
    Settle();
}

// Takes one step for each pass and then looks again, since closing one thing may open another.
// Boxes come first because they aren't screens and popping the top screen wouldn't answer them.
void Journey::GoHome()
{
    constexpr float kNearCorner = -0.48f;
    WaitUntil(
        "the home screen",
        [&] {
            if (TapFirstFree(*this, kBoxAnswers) || !IsSceneEntered()) {
                return false;
            }
            if (Shows("UI_Get") || Shows("UI_GetActive")) {
                // The middle is (0, 0), so for a width of 1000 this gives -480, just 20 inside the
                // edge.
                TapAt(Interface::Size() * kNearCorner);
                return false;
            }
            if (Top() != UIID_Main) {
                UIFactory::Instance().PopTopUI();
                Settle();
                return false;
            }
            return true;
        },
        kLongestLogin);
}

// --- time

void Journey::Wait(float seconds)
{
    // At least one frame runs, even for zero seconds. With frames of 0.05 seconds, 0.35 seconds
    // make seven. A hitch may use up several at once and take the count below zero, hence the
    // comparison.
    for (int frames = std::max(1, ToInt(std::round(seconds / _rig->Frame()))); frames > 0;) {
        frames -= Rig().RunFrame();
    }
}

void Journey::Settle()
{
    // This must come first: right after a touch the line may be quiet only because the request
    // hasn't gone out yet.
    Wait(kBetweenTaps);
    WaitUntil("the end of the talk with the server", [&] { return Rig().IsLineQuiet(); }, kLongestLogin);
}

void Journey::WaitFor(const Where& what, float seconds)
{
    WaitUntil(what, [&] { return !Sight::Find(what.address).empty(); }, seconds);
}

// The condition is asked before any frame runs, so what is already there costs no time. It may
// itself tap and run frames, as in `GoHome`, and is asked once more before the wait is given up.
void Journey::WaitUntil(const Where& what, const std::function<bool()>& hasCome, float seconds)
{
    const double end = Clock::UnscaledNow() + seconds;
    while (!hasCome()) {
        if (Clock::UnscaledNow() > end) {
            GiveUp(what, "didn't come");
        }
        Rig().RunFrame();
    }
}

void Journey::MoveClock(TimeSpan by)
{
    constexpr float kUntilNoticed = 1; // screens look at the clock once a second
    Rig().MoveClock(by);
    Wait(kUntilNoticed);
    Settle();
}

void Journey::SetClock(std::string_view time) { MoveClock(ParseClock(time) - DateTime::UtcNow()); }

// The client hears of the pause before the clock jumps, and of its return after it, so that it can
// see how long it was away. There is no `Settle`: what the return sets off comes with the test's
// next frames.
void Journey::StayAway(double seconds)
{
    GameRoot::Root()->OnAppPause(true);
    Rig().AnswerClient(); // his last words aren't as late as his return
    Rig().MoveClock(TimeSpan::FromSeconds(seconds));
    GameRoot::Root()->OnAppPause(false);
}

// --- looking

EUIResID Journey::Top() const { return UIFactory::Instance().GetFinalPushEUIResID(); }
bool Journey::Shows(const Where& what) const { return Count(what) > 0; }

// The name is checked only when the answer is no. A misspelt one throws instead of letting an
// `EXPECT_FALSE` pass.
bool Journey::CanTap(const Where& what) const
{
    const bool can = FreePoint(what.address).has_value();
    if (!can) {
        ExpectRightName(what);
    }
    return can;
}

int Journey::Count(const Where& what) const
{
    const size_t count = Sight::Find(what.address).size();
    if (count == 0) {
        ExpectRightName(what);
    }
    return static_cast<int>(count);
}

// Words aren't checked as names are: misspelt ones simply give false.
bool Journey::Says(std::string_view words) const
{
    return std::ranges::any_of(Sight::Labels(Interface::Root()),
        [&](const Ref<Label>& label) { return Text::Contains(Sight::Words(*label), words); });
}

// Nothing here keeps the node alive for the caller, so the reference should be used before more
// frames run.
Node& Journey::At(const Where& what)
{
    WaitFor(what);
    return *Sight::Find(what.address).front();
}

std::string Journey::Read(const Where& what)
{
    std::string all;
    for (const Ref<Label>& label : Sight::Labels(At(what))) {
        all += (all.empty() ? "" : "|") + Sight::Words(*label);
    }
    return all;
}

void Journey::Shot(std::string_view name)
{
    if (const char* folder = std::getenv("SHOTS")) {
        // Drawing may set off the making of pictures, so the second pass shows what was finished
        // after the first.
        DrawFrame();
        Background::Finish(); // a battle draws new pictures beside the frames
        DrawFrame();
        Host::Instance().SaveScreen(Format("{0}/{1}{2}", folder, name, name.ends_with(".png") ? "" : ".png"));
    }
}

std::string Journey::Errors() { return _rig ? _rig->TakeErrors() : ""; }

// --- the server

void Journey::Refuse(int action) { Rig().Server().Treat(action, Treatment::Refuse); }
void Journey::Decline(int action) { Rig().Server().Treat(action, Treatment::Decline); }
void Journey::AnswerAgain() { Rig().Server().Treat(kEveryAction, Treatment::Answer); }

void Journey::Ignore(int action)
{
    Rig().ExpectBadLine();
    Rig().Server().Treat(action, Treatment::Ignore);
}

void Journey::Deliver(Delivery delivery)
{
    Rig().ExpectBadLine();
    Rig().Server().Deliver(delivery);
}

// The player is looked up by the client's own ID, so the client must have logged in before.
void Journey::OnServer(const std::function<void(Player&)>& work)
{
    Rig().Server().With([&](Realm& realm) { work(*realm.Find(PlayerProfile::Instance().ID)); });
    Settle();
}

// Zero for an action that was never asked for.
int Journey::Asked(int action) const
{
    const auto found = Rig().Asked().find(action);
    return found == Rig().Asked().end() ? 0 : found->second;
}

void Journey::CutLine()
{
    Rig().ExpectBadLine();
    Rig().CutLine();
    Settle();
}
