#pragma once

#include "base/DateTime.h"
#include "base/Geometry.h"
#include "base/Maybe.h"
#include "base/Ref.h"
#include "standin/Treatment.h"
#include "ui/framework/EUIResID.h"

#include <functional>
#include <gtest/gtest.h>
#include <memory>
#include <optional>
#include <source_location>
#include <string>
#include <string_view>

class JourneyRig;
class Node;
class Player;
class UIPanelOpenParamter;
namespace Input {
enum class Key;
}

/// Something on the screen. Steps are joined by '/', and any steps between them may be left out:
///
///     "BT_Start"                  a node of that name; of several, one of the topmost screen
///     "UI_Bag/FR_Detail/BT_Use"   the same, somewhere below the steps before it
///     "领取"                      where no node has the name: the label with just these words
///     "每日登录/BT_Get"           the BT_Get nearest to these words: that of their row
///     "Item[2]", "grid/[0]"       the third of that name; the first child. Only what shows is counted
struct Where {
    template <std::convertible_to<std::string_view> T>
    Where(const T& address, std::source_location line = std::source_location::current())
        : address(address)
        , line(line)
    {
    }

    std::string address;
    std::source_location line; // of the test, for the message of a failure
};

/// How a journey begins.
struct Departure {
    std::string clock = "2027-01-04 10:00"; // a Monday
    bool english = false;
    int width = 1280;
    int seed = 1;
    bool popUps = false; // true: what opens by itself at home stays open
    int day = 40; // of the veteran's time in the game: events take turns
};

/// The whole client against the real stand-in, played by touches. Time passes only when the test lets it, and the
/// server answers between two frames, so every run is the same. See docs/testing.md.
///
///     TEST_F(Journey, MailIsTaken)
///     {
///         StartAsVeteran();
///         Tap("BT_Mail");
///         Tap("一键领取");
///         EXPECT_TRUE(Shows("UI_Get"));
///     }
///
/// What is logged as an error fails the test. What doesn't come in time ends it, and tells what is on the screen.
class Journey : public testing::Test {
public:
    static constexpr float kPatience = 10; // seconds of the game that something may take to come

    Journey();
    ~Journey() override;

    // --- beginning and ending; the first three arrive at the home screen

    void StartAsNewcomer(const Departure& departure = {});
    void StartAsVeteran(const Departure& departure = {});
    /// The client is killed and started again on the same device. The server goes on.
    void Restart();
    /// Only as far as the login screen, on a new device.
    void StartAtLogin(const Departure& departure = {});
    /// A player who has never played: only as far as the first battle of the tutorial.
    void StartAsBeginner(const Departure& departure = {});
    /// From the login screen until a battle or the home screen is there; nothing is closed.
    void EnterGame();
    /// From the login screen to the home screen, as the device's guest.
    void LogIn();

    // --- fingers. Each waits until its target is free, scrolls it into view, and ends with `Settle`

    void Tap(const Where& what);
    /// Whatever is there; design pixels, (0, 0) is the middle.
    void TapAt(Vec2 point);
    void Hold(const Where& what, float seconds);
    void Drag(const Where& what, const Where& onto);
    void DragBy(const Where& what, Vec2 distance);
    void DragAt(Vec2 from, Vec2 to);
    /// Rolls a list on until it shows something: for lists that make their rows as they come into view.
    void ScrollTo(const Where& list, const Where& what);
    /// In place of what the field holds.
    void Type(const Where& field, std::string_view text);
    void Press(Input::Key key);

    // --- short cuts

    void Open(EUIResID screen, Ptr<UIPanelOpenParamter> param = nullptr);
    /// Closes all that lies over the home screen.
    void GoHome();

    // --- time

    void Wait(float seconds);
    /// Until the client has taken in all that the server has said, and a tap would count again.
    void Settle();
    void WaitFor(const Where& what, float seconds = kPatience);
    /// `what` names it when it doesn't come.
    void WaitUntil(const Where& what, const std::function<bool()>& hasCome, float seconds = kPatience);
    /// The calendar of server and client jumps, without the frames between.
    void MoveClock(TimeSpan by);
    void SetClock(std::string_view time);
    /// The game is minimised, or the phone sleeps: no frame runs. The way back may log some errors.
    void StayAway(double seconds);

    // --- looking

    EUIResID Top() const;
    bool Shows(const Where& what) const;
    bool CanTap(const Where& what) const;
    int Count(const Where& what) const;
    /// Some label shows these words, among others or alone.
    bool Says(std::string_view words) const;
    /// The words on and below it, without markup; those of several labels are joined by '|'.
    std::string Read(const Where& what);
    Node& At(const Where& what);
    /// A picture into the folder that SHOTS names. Without one nothing is drawn.
    void Shot(std::string_view name);
    /// The errors logged since the last call, which then don't fail the test.
    std::string Errors();

    // --- battles. Each waits for the battle that is about to begin; the last three end when it is decided

    void AwaitTurn();
    void WinBattle();
    void LoseBattle();
    /// Both sides shoot by themselves. True: the player has won.
    bool PlayBattle();

    // --- the server

    /// From now on it says no to an action, in one way or the other (see `Treatment`), or nothing at all.
    void Refuse(int action = kEveryAction);
    void Decline(int action = kEveryAction);
    void Ignore(int action = kEveryAction);
    void AnswerAgain();
    /// From now on all that it says arrives like this, until `Delivery::Sound`.
    void Deliver(Delivery delivery);
    /// How often the client has asked for it.
    int Asked(int action) const;
    /// The server ends all connections.
    void CutLine();
    /// Looks at what the server keeps of the player, or changes it. The client learns what is pushed, and the rest
    /// with `Restart`.
    void OnServer(const std::function<void(Player&)>& work);

    // --- for the tour

    JourneyRig& Rig() const;
    /// Where a finger reaches the node, once it has come to rest.
    std::optional<Vec2> Aim(const Ref<Node>& node);

protected:
    void TearDown() override;

private:
    void Launch(const Departure& departure, std::string_view account);
    Vec2 Reach(const Where& what);
    void AwaitDecision();
    [[noreturn]] void GiveUp(const Where& what, std::string_view why);

    std::unique_ptr<JourneyRig> _rig;
    Departure _departure;
};
