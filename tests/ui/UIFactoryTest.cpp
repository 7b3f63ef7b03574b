/*
 * Tests how UIFactory stacks, shows, hides, closes and destroys screens, with empty layouts and
 * screens that only report. Each TalkingScreen appends its callbacks to one shared string, which a
 * test takes with Said and compares as a whole, so the order of the calls is checked too. Shared
 * ids tell a screen to close, to fail or to open another at a given moment. Frames, events and the
 * factory move only when Step is called.
 */
#include "ui/framework/UIFactory.h"
#include "core/events/Player.h"
#include "engine/effect/Effects.h"
#include "engine/input/Input.h"
#include "engine/input/InputComponents.h"
#include "engine/input/TouchArea.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/object/World.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/WidgetComponents.h"
#include "ui/framework/UIConfig.h"
#include "ui/widgets/UISkeldaDisplay.h"

#include <gtest/gtest.h>

namespace {

// Entries look like "Mail:open1 ", each with a space at its end, in the order of the calls. It
// outlives a test, so SetUp empties it.
std::string said;
EUIResID openedAtClose = UIID_End; // by the next screen that closes
// This one and failsAtOpening stay set until the test puts UIID_End back. The ids for showing and
// hiding clear themselves when they strike, and openedAtClose when a screen closes.
EUIResID closesAtOpening = UIID_End;
EUIResID failsAtOpening = UIID_End;
EUIResID failsAtShowing = UIID_End, failsAtHiding = UIID_End;

struct NumberParam : UIPanelOpenParamter {
    int number = 0;
};

/// A screen that only tells what happens to it.
template <EUIResID Id> class TalkingScreen : public UIBasicPanel {
public:
    EUIResID ResID() const override { return Id; }
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override
    {
        UIBasicPanel::OnPanelOpen(param);
        // A screen opened without a number says plain "open"; with one it says "open1".
        const Maybe<NumberParam> number = param.As<NumberParam>();
        Say("open" + (number ? ToText(number->number) : std::string()));
        // Runs at every opening, also when the screen is already open. The tests rely on one event
        // still being told once.
        Listen<&TalkingScreen::OnLevelUp>(EID_LevelUp);
        StartRoutine(SayLater());
        // Closing and failing come last, so they meet a screen that already listens and has its
        // routine running.
        if (closesAtOpening == Id) {
            Close();
        }
        if (failsAtOpening == Id) {
            throw std::runtime_error("bad parameter");
        }
    }
    void OnPanelClose() override
    {
        UIBasicPanel::OnPanelClose();
        Say("close");
        // "close" is said first, so the log shows it before the other screen's "open". The id is
        // taken out before the push, or the screen opened here would open it again when it closes.
        // Mostly it is UIID_End, which opens nothing.
        UIFactory::Instance().PushGamePanel(std::exchange(openedAtClose, UIID_End));
    }
    void OnPanelPrevBack() override { Say("back"); }
    void OnShow() override { FailFor(failsAtShowing); }
    void OnHide() override { FailFor(failsAtHiding); }
    // Called when a screen already in the stack is opened again, before its OnPanelOpen. The
    // parameter is the one stored from the earlier opening, and a stored one has to be a
    // NumberParam, because the cast isn't checked.
    void OnPanelRecede(Ptr<UIPanelOpenParamter>& stored) override
    {
        Say("again" + (stored ? ToText(stored.As<NumberParam>()->number) : std::string()));
    }

private:
    // Tells whether a routine outlives its screen: "later" comes only if nothing has stopped it
    // for 5 s after the opening.
    Routine SayLater()
    {
        co_await Seconds(5);
        Say("later");
    }
    void OnLevelUp() { Say("level"); }
    static void FailFor(EUIResID& unlucky)
    {
        if (unlucky == Id) {
            // Cleared before the throw, so the screen fails once and the next showing or hiding
            // goes through. A test that wants another failure sets the id again.
            unlucky = UIID_End;
            throw std::runtime_error("bad data");
        }
    }
    void Say(std::string_view what)
    {
        // The first five characters of the name are a prefix; what remains is the short form, such
        // as Mail.
        said += std::string(UIConfig::ScreenName(Id).substr(5)) + ":" + std::string(what) + " ";
    }
};

class UIFactoryTest : public testing::Test {
protected:
    static inline ComponentTable known;

    static void SetUpTestSuite()
    {
        // Has to come before anything is added, as it leaves an empty table behind.
        // TearDownTestSuite puts the real one back for the other suites.
        known = std::exchange(ComponentTable::Instance(), {}); // the names below belong to real screens
        AddWidgetComponents();
        AddInputComponents();
        ComponentTable& classes = ComponentTable::Instance();
        classes.Add<TalkingScreen<UIID_Main>>("UI_Main");
        classes.Add<TalkingScreen<UIID_Rank>>("UI_Rank"); // level 2, whole display
        classes.Add<TalkingScreen<UIID_Mail>>("UI_Mail"); // level 2, three quarters, closes in 0.3 s
        classes.Add<TalkingScreen<UIID_Gift>>("UI_Gift"); // the same
        classes.Add<TalkingScreen<UIID_ChooseMode>>("UI_ChooseMode"); // level 1
        classes.Add<TalkingScreen<UIID_HeroHall>>("UI_HeroHall"); // level 1
        classes.Add<UISkeldaDisplay>("UISkeldaDisplay");
        AddEffectComponents();
        LayoutLibrary& layouts = LayoutLibrary::Instance();
        for (const EUIResID id : { UIID_Main, UIID_Rank, UIID_Mail, UIID_Gift, UIID_ChooseMode, UIID_HeroHall }) {
            // Each layout is stored under the name that the screen's config asks for, so the
            // factory finds an empty screen there.
            layouts.Put(UIConfig::GetUIConfig(id)->_res_name, layouts.Read("<screen/>", "test"));
        }
    }
    static void TearDownTestSuite()
    {
        ComponentTable::Instance() = known;
        LayoutLibrary::Instance().Clear();
    }
    void SetUp() override
    {
        said.clear();
        UIFactory::Instance().Init();
        Step();
    }
    void TearDown() override
    {
        ResetAllManagers();
        World::Instance().Reset();
    }
    // The whole time passes as one frame, unlike TestClient::Step, which cuts it into frames of
    // 0.02 s. A test that needs a smooth movement calls this several times. Sent events are handed
    // out here, so a listener's words are in the log only after a Step.
    static void Step(double seconds = 0.02)
    {
        World::Instance().RunFrame(seconds);
        EventManager::Instance().Update();
        UIFactory::Instance().Update();
    }
    static std::string Said() { return std::exchange(said, {}); }
    // The screen must have been opened before, since the panel is used unchecked. A closed one can
    // still be asked about: its panel stays, inactive, until a Reset.
    static bool Shows(EUIResID id) { return UIFactory::Instance().GetUiPanel(id)->GetNode().ActiveInTree(); }
    // From the bottom to the top, each name followed by a space.
    static std::string Stack()
    {
        std::string names;
        for (const UIPanelViewData& entry : UIFactory::Instance().Stack()) {
            names += std::string(UIConfig::ScreenName(entry._resID).substr(5)) + " ";
        }
        return names;
    }
    static Ptr<UIPanelOpenParamter> Number(int number)
    {
        auto param = MakePtr<NumberParam>();
        param->number = number;
        return param;
    }

    UIFactory& screens = UIFactory::Instance();
};

}

TEST_F(UIFactoryTest, OpensAScreenThatAFeatureHasAdded)
{
    constexpr EUIResID kOwn { 9001 };
    ComponentTable::Instance().Add<TalkingScreen<kOwn>>("UI_SecondMail");
    // The new id borrows the layout UI_Mail, which the suite has stored, but has its own class.
    // The log calls it Mail, after the layout.
    UIConfig::Add({ kOwn, "UI_Mail", "UI_SecondMail" });
    screens.PushGamePanel(kOwn);
    Step();
    EXPECT_TRUE(Shows(kOwn));
    EXPECT_EQ(Said(), "Mail:open ");
}

TEST_F(UIFactoryTest, ShowsALowerScreenOnlyWhileItCoversMore)
{
    screens.PushGamePanel(UIID_Rank);
    screens.PushGamePanel(UIID_Mail);
    Step();
    EXPECT_TRUE(Shows(UIID_Rank));
    EXPECT_EQ(screens.GetUiPanel(UIID_Mail)->Depth(), 16);
    screens.PushGamePanel(UIID_Gift);
    // Gift covers just as much as Mail, so Mail is hidden; Rank fills the whole display and still
    // shows around them.
    Step();
    EXPECT_FALSE(Shows(UIID_Mail));
    EXPECT_TRUE(Shows(UIID_Rank));
    Said();
    screens.PopGamePanel(UIID_Gift);
    EXPECT_EQ(Said(), "Mail:back Gift:close ");
    // Closing takes 0.3 s. At 0.2 s Mail is back while Gift still shows; at 0.4 s Gift is gone.
    Step(0.2);
    EXPECT_TRUE(Shows(UIID_Mail));
    EXPECT_TRUE(Shows(UIID_Gift)); // it still plays its end
    Step(0.2);
    EXPECT_FALSE(Shows(UIID_Gift));
}

TEST_F(UIFactoryTest, WhatStandsInACornerStaysThereAfterAnOpeningWithALongFrame)
{
    LayoutLibrary& layouts = LayoutLibrary::Instance();
    layouts.Put("UI_Gift", layouts.Read(R"(<screen><region name="an_br"/></screen>)", "test"));
    screens.PushGamePanel(UIID_Gift);
    // Frames of 0.28 and 0.3 s among short ones make the opening jump instead of glide. The corner
    // must still end at half the width and minus half the height, which for 1280 by 720 would be
    // (640, -360).
    for (const double frame : { 0.28, 0.02, 0.02, 0.3, 0.02, 0.02 }) {
        Step(frame);
    }
    const Vec2 corner = screens.GetUiPanel(UIID_Gift)->GetNode().Find("an_br")->WorldPosition();
    EXPECT_EQ(Interface::Root().ToLocal(corner), (Vec2 { Interface::Size().x, -Interface::Size().y } * 0.5f));
}

TEST_F(UIFactoryTest, AScreenThatClosesLeavesTapsToWhatShowsBehindIt)
{
    // Opens a screen and puts a touch area of 100 by 100 in its middle, where HitAt({}) looks.
    const auto touched = [this](EUIResID id) {
        screens.PushGamePanel(id);
        Node& area = Node::Make("area", &screens.GetUiPanel(id)->GetNode());
        area.Add<Sprite>().SetSize({ 100, 100 });
        area.Add<TouchArea>();
        return Ref<Node>(area);
    };
    // Half a second in ten short frames, enough for an opening to finish.
    const auto popUp = [] {
        for (int i = 0; i < 10; ++i) {
            Step(0.05);
        }
    };
    const Ref<Node> below = touched(UIID_Rank), above = touched(UIID_Gift);
    popUp();
    EXPECT_EQ(Input::HitAt({}).Get(), above.Get());
    screens.PopGamePanel(UIID_Gift);
    Step();
    EXPECT_TRUE(Shows(UIID_Gift));
    EXPECT_EQ(Input::HitAt({}).Get(), below.Get());
    Step(0.1);
    EXPECT_LT(screens.GetUiPanel(UIID_Gift)->GetNode().Get<DepthGroup>()->Alpha(), 1) << "it fades away";
    // Reopened 0.12 s into a closing of 0.3 s. The same panel comes back with the area added
    // above, and it takes touches again.
    screens.PushGamePanel(UIID_Gift);
    popUp();
    EXPECT_EQ(Input::HitAt({}).Get(), above.Get());
}

TEST_F(UIFactoryTest, OpeningAgainBringsAScreenToTheTopWithItsFirstParameter)
{
    screens.PushGamePanel(UIID_Mail, Number(1));
    screens.PushGamePanel(UIID_Rank);
    screens.PushGamePanel(UIID_Mail, Number(2));
    // The second opening hands Mail its stored 1 first and then opens it with 2. The stack shows
    // that it was moved up, not added twice.
    EXPECT_EQ(Said(), "Mail:open1 Rank:open Mail:again1 Mail:open2 ");
    EXPECT_EQ(Stack(), "Rank Mail ");
    EventManager::Instance().SendEvent(EID_LevelUp);
    Step();
    EXPECT_EQ(Said(), "Rank:level Mail:level "); // once, though it was opened twice
    screens.GetTopPanel()->Close();
    EventManager::Instance().SendEvent(EID_LevelUp);
    Step();
    // Rank hears that it is on top before Mail closes, and Mail no longer listens when the event
    // comes.
    EXPECT_EQ(Said(), "Rank:back Mail:close Rank:level ");
}

TEST_F(UIFactoryTest, KeepsTwoLevel1Screens)
{
    for (EUIResID id : { UIID_Main, UIID_ChooseMode, UIID_Mail, UIID_HeroHall }) {
        screens.PushGamePanel(id);
    }
    EXPECT_EQ(Stack(), "Main ChooseMode Mail HeroHall ");
    // ChooseMode moves to the top and Mail, which was opened over it, leaves the stack. HeroHall
    // stays, though it is of level 1 as well.
    screens.PushGamePanel(UIID_ChooseMode);
    EXPECT_EQ(Stack(), "Main HeroHall ChooseMode ");
    screens.PushGamePanel(UIID_Sample); // no screen has this id
    EXPECT_EQ(Stack(), "Main HeroHall ChooseMode ");
}

TEST_F(UIFactoryTest, ASceneChangeClosesAndDestroysAllScreens)
{
    screens.PushGamePanel(UIID_Rank);
    // A Ref turns false when its object is destroyed. That is how Reset differs from a pop, which
    // keeps the panel for the next opening.
    const Ref<UIBasicPanel> old = *screens.GetTopPanel();
    Said();
    screens.Reset();
    EXPECT_EQ(Said(), "Rank:close ");
    EXPECT_FALSE(old);
    EXPECT_FALSE(screens.GetTopPanel());
    EXPECT_EQ(screens.GetFinalPushEUIResID(), UIID_End);
    screens.PushGamePanel(UIID_Rank);
    Step();
    EXPECT_TRUE(Shows(UIID_Rank));
}

TEST_F(UIFactoryTest, AScreenThatOpensItselfWhileClosingKeepsItsNewListenersAndRoutines)
{
    screens.PushGamePanel(UIID_Mail);
    openedAtClose = UIID_Mail;
    screens.GetTopPanel()->Close();
    Said();
    EventManager::Instance().SendEvent(EID_LevelUp);
    // 30 steps of 0.2 s make 6 s, past the 5 s of SayLater and the 0.3 s of the closing. One
    // "later" means that the first opening's routine was stopped and the second one's wasn't, and
    // the old closing mustn't hide the screen at its end.
    for (int step = 0; step < 30; ++step) {
        Step(0.2);
    }
    EXPECT_EQ(Said(), "Mail:level Mail:later ");
    EXPECT_TRUE(Shows(UIID_Mail));
}

TEST_F(UIFactoryTest, AScreenThatClosesItselfWhileOpeningIsGone)
{
    screens.PushGamePanel(UIID_Rank);
    screens.PushGamePanel(UIID_Mail);
    Said();
    closesAtOpening = UIID_Gift;
    screens.PushGamePanel(UIID_Gift);
    // Mail hears no "back", as Gift never came to stand over it.
    EXPECT_EQ(Said(), "Gift:open Gift:close ");
    closesAtOpening = UIID_Rank; // this one was open below
    screens.PushGamePanel(UIID_Rank);
    closesAtOpening = UIID_End;
    // A single short frame is enough: a screen that closes while opening vanishes without playing
    // the 0.3 s of its end.
    Step();
    EXPECT_EQ(Said(), "Rank:again Rank:open Rank:close ");
    EXPECT_EQ(Stack(), "Mail ");
    EXPECT_EQ(screens.GetTopPanel()->ResID(), UIID_Mail);
    EXPECT_FALSE(Shows(UIID_Gift));
    EXPECT_FALSE(Shows(UIID_Rank));
}

TEST_F(UIFactoryTest, AScreenThatFailsWhileOpeningCanBeClosed)
{
    screens.PushGamePanel(UIID_Rank);
    failsAtOpening = UIID_Gift;
    // The factory keeps the exception to itself; otherwise it would end the test here. Gift is in
    // the stack all the same, so the Close below reaches it and leaves Rank.
    screens.PushGamePanel(UIID_Gift);
    failsAtOpening = UIID_End;
    Step();
    screens.GetTopPanel()->Close();
    Step(1);
    EXPECT_FALSE(Shows(UIID_Gift));
    EXPECT_EQ(Stack(), "Rank ");
}

TEST_F(UIFactoryTest, AScreenThatFailsAsItIsShownOrHiddenIsShownOrHidden)
{
    screens.PushGamePanel(UIID_Main);
    failsAtShowing = UIID_Mail;
    screens.PushGamePanel(UIID_Mail);
    EXPECT_EQ(Stack(), "Main Mail ");
    failsAtHiding = UIID_Mail;
    // Mail throws while it is being hidden. Main must be hidden too, so one failing screen can't
    // keep the others from their turn.
    screens.PushGamePanel(UIID_Rank); // covers all
    Step();
    EXPECT_FALSE(Shows(UIID_Mail));
    EXPECT_FALSE(Shows(UIID_Main));
    // Set again, because the first failure cleared it. Now Mail throws as it comes back, and Main
    // has to show nevertheless.
    failsAtShowing = UIID_Mail;
    screens.PopGamePanel(UIID_Rank);
    Step();
    EXPECT_TRUE(Shows(UIID_Main));
    failsAtHiding = UIID_Mail;
    screens.PopGamePanel(UIID_Mail);
    Step(0.4);
    EXPECT_FALSE(Shows(UIID_Mail));
}

TEST_F(UIFactoryTest, AScreenFirstLoadedDuringAResetGoesWithTheRest)
{
    screens.PushGamePanel(UIID_Mail);
    // Counted with Mail's node in it. After the Reset one less is left, so Mail's node is gone and
    // Gift's didn't stay; with Gift left over the count would be the same as before.
    const size_t nodes = Interface::Root().ChildCount();
    openedAtClose = UIID_Gift;
    screens.Reset();
    Step();
    EXPECT_EQ(Said(), "Mail:open Mail:close Gift:open Gift:close ");
    EXPECT_EQ(Interface::Root().ChildCount(), nodes - 1);
}
