/*
 * Plays through the home screen as a user would: a sample player is set up, the screen is opened,
 * simulated time is stepped, and nodes are clicked or looked up by their path. Requests that the
 * screen sends are read back by number and answered by hand where a test needs the server's side.
 * Player data, friend visits and the clock are global state, so a test sets them before it opens
 * the screen, or afterwards reopens it, sends an event or lets time pass so that the change is
 * taken up. The tests cover buttons by level, chests, coins, the yard of animals and the layout at
 * several display widths.
 */
#include "core/EventManager.h"
#include "core/events/Player.h"
#include "core/player/PetRecords.h"
#include "engine/controls/ScrollBar.h"
#include "engine/effect/Animator.h"
#include "engine/effect/Puppet.h"
#include "engine/input/ClickListener.h"
#include "engine/layout/Layout.h"
#include "engine/widget/DepthGroup.h"
#include "features/social/FriendVisitManager.h"
#include "screens/home/UI_Main.h"
#include "screens/home/chests/ChestSlot.h"
#include "screens/home/yard/YardCoins.h"
#include "settings/ModeSettings.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWordItem.h"
#include "util/Messages.h"
#include "util/text/Language.h"

namespace {

constexpr int kChest = 2129, kCoins = 2801; // requests
const std::string kLine = "an_top_right/HorizontalPanel/FR_Horizontal";
const std::string kYard = "an_center/bg_parent/ScrollView/ScrollViewScaleCtrl/Pets";
// Built from kYard, so it must stay below it: such constants are initialised from top to bottom
// within one file. The form without the slash names the grid itself, this one its children.
const std::string kPets = kYard + "/";

class HomeTest : public TestClient {
protected:
    // These statics outlive a test; left as they are, the next test would open a friend's yard
    // instead of the player's own.
    ~HomeTest() override
    {
        FriendVisitManager::isVisitingFriend = false;
        FriendVisitManager::friendInteractionInfo = nullptr;
    }

    static UI_Main& Home() { return *At("UI_Main").Get<UI_Main>(); }
    // An animal stands in a slot named after its basic form, so the id occurs twice in the path.
    // For another form the two differ, as in 10028/20028, and this helper doesn't find it.
    static Node& Pet(int animal) { return At(kPets + Format("{0}/{0}", animal)); }
    /// What a finger can reach round the yard.
    static std::vector<Ref<TouchArea>> Buttons()
    {
        std::vector<Ref<TouchArea>> buttons;
        for (const char* region :
            { "an_top_left", "an_top_right", "an_bottom_left", "an_bottom_right", "an_center/FR_NoticeList" }) {
            std::ranges::copy(At(region).AllBelow<TouchArea>(false), std::back_inserter(buttons));
        }
        // A folded tag stays active and only has its width scaled to 0, so it must be dropped
        // here; nobody could hit its middle.
        std::erase_if(buttons, [](const Ref<TouchArea>& area) { return area->GetNode().Scale().x == 0; }); // folded
        return buttons;
    }
    // Goes from the area's own space through world space to that of the root, which is what
    // Input::HitAt expects; there the origin is the middle of the display.
    static Vec2 MiddleOf(const TouchArea& area)
    {
        return Interface::Root().ToLocal(area.GetNode().ToWorld(area.Box().Center()));
    }
    /// Leaves so many tags on the line of events.
    static void HangTags(size_t count, bool open)
    {
        // Adds copies until the count is reached but removes none, so a line that is already
        // longer stays so. The switch is called last because it decides which of the tags present
        // are folded.
        Node& line = At(kLine);
        while (Shown(kLine).size() < count) {
            At(kLine + "/BT_Event").Copy(&line).SetActive(true);
        }
        Home().ChangeEventSwitch(open);
    }
    // Gives the active direct children in the order of the tree, not by their place on the
    // display. Hidden parents and a scale of 0 are not considered, so folded tags count too. The
    // fold switch is left out because it is no tag.
    static Strings Shown(std::string_view grid)
    {
        Strings names;
        Node& parent = At(grid);
        for (size_t i = 0; i < parent.ChildCount(); ++i) {
            if (parent.Child(i)->Active() && parent.Child(i)->Name() != "BT_SwitchOpen") {
                names.push_back(parent.Child(i)->Name());
            }
        }
        return names;
    }
};

}

TEST_F(HomeTest, ButtonsComeWithTheLevel)
{
    MeetPlayer(1);
    Open(UIID_Main);
    EXPECT_EQ(Shown("an_bottom_left/LeftBottomButtonsPanel/ButtonGrid"), Strings { "BT_Friend" });
    EXPECT_TRUE(Visible("an_bottom_right/FR_Buttons/BT_Book/Lock"));
    // The level is set directly, without an event, so the screen is closed and opened again to
    // take it up.
    PlayerData::Instance().Level = 32;
    Close(UIID_Main);
    Open(UIID_Main);
    EXPECT_EQ(
        Shown("an_bottom_left/LeftBottomButtonsPanel/ButtonGrid"), (Strings { "BT_Friend", "BT_Guild", "BT_PVP" }));
    const std::string people = "an_bottom_left/LeftBottomButtonsPanel/ButtonGrid/";
    // The list above tells only the order of the tree; this checks that the layout placed them the
    // same way.
    EXPECT_LT(At(people + "BT_Guild").Position().x, At(people + "BT_PVP").Position().x);
    EXPECT_FALSE(Visible("an_bottom_right/FR_Buttons/BT_Book/Lock"));
}

TEST_F(HomeTest, WhoArrivesForTheFirstTimeSeesAnAnimalComeDownItsRope)
{
    constexpr float kHalfAnimal = 150;
    MeetPlayer(1);
    Open(UIID_Main);
    At("FR_Animation").SetActive(true);
    At("FR_Animation").Get<Animator>()->SetTrigger("play");
    Step(1.5f);
    const Vec2 hand = Interface::Root().ToLocal(At("FR_Animation/figure").WorldPosition());
    // The root's origin is the middle of the display, so the hand has to be below the upper edge
    // and yet more than 150 units above the middle.
    EXPECT_LT(hand.y, Interface::Size().y / 2);
    EXPECT_GT(hand.y, kHalfAnimal);
}

TEST_F(HomeTest, ItDarkensUntouchedBeforeAPageTakesItsPlace)
{
    MeetPlayer();
    Open(UIID_Main);
    const Node& home = UIFactory::Instance().GetUiPanel(UIID_Main)->GetNode();
    const auto isInReach = [&] {
        // An empty position is the middle of the display; the hit counts only if it lies inside
        // the home screen.
        const Maybe<Node> hit = Input::HitAt({});
        return hit && hit->IsBelow(home);
    };
    EXPECT_TRUE(isInReach());
    UIFactory::Instance().PushGamePanel(UIID_ShopNew);
    // Halfway through the change the home screen is still active but takes no touches; after 0.4 s
    // in all it is gone. Closing the shop must bring it back into reach at once.
    Step(0.2f);
    EXPECT_TRUE(home.Active());
    EXPECT_FALSE(isInReach());
    Step(0.2f);
    EXPECT_FALSE(home.Active());
    Close(UIID_ShopNew);
    EXPECT_TRUE(isInReach());

    UIFactory::Instance().PushGamePanel(UIID_ShopNew);
    // A second page cuts the darkening short, and the shop beneath must not be left half
    // transparent by it.
    Open(UIID_Recharge); // before the display is dark
    EXPECT_EQ(At("UI_ShopNew").Get<DepthGroup>()->Alpha(), 1);
}

TEST_F(HomeTest, AnimalsHandOverTheirCoins)
{
    MeetPlayer();
    Open(UIID_Main);
    Step(2); // bubbles pop up after a second
    ASSERT_TRUE(Pet(10028).Find("Award")->ActiveInTree());
    Click(kPets + "10028/10028/Award");
    EXPECT_EQ(Fields(kCoins).Get<int>("TypeId_0"), 10028);
    // This piece starts now and needs 60 s for a step, so nothing has been earned yet and the coin
    // must vanish once the reply is in.
    const ActionParam fresh { { "startTime", Util::GetCurrentDateTime() }, { "stepLength", 60.f },
        { "moneyGain", 120 } };
    const ActionParam pet { { "typeId", 10028 }, { "pieces", ActionParam::List { fresh } } };
    Reply(kCoins, { { "pets", ActionParam::List { pet } } });
    EXPECT_FALSE(Pet(10028).Find("Award/SP_Gold")->Active());
}

TEST_F(HomeTest, OneChestAtATimeIsUnlocked)
{
    const std::string chests = "an_bottom_left/LeftBottomButtonsPanel/FR_Chests/";
    MeetPlayer();
    Open(UIID_Main);
    EXPECT_TRUE(Visible(chests + "0/BT_Opened"));
    // Comparing as text works because the time is padded to a fixed width, so the order of the
    // letters is the order of the times.
    EXPECT_GT(Text(chests + "1/BT_Openning/Label"), "01:59:00");
    EXPECT_LE(Text(chests + "1/BT_Openning/Label"), "02:00:00");
    EXPECT_TRUE(Visible(chests + "2/BT_Wait"));
    EXPECT_TRUE(Visible(chests + "3/BT_Empty"));
    // Just under two hours are left, say 7199 s; divided by 300 s that is 23.99, rounded up to 24.
    EXPECT_EQ(ChestSlot { 1 }.GetSkipFee(), 24); // a diamond for every five minutes that were begun

    // While slot 1 is being unlocked, the waiting chest may be looked at but its dialog offers no
    // unlocking.
    Click(chests + "2/BT_Wait");
    EXPECT_FALSE(Visible("an_center/Fr_OpenChest/BT_Unlock"));
    Click("an_center/Fr_OpenChest/BT_Close");
    Click(chests + "0/BT_Opened");
    EXPECT_EQ(Fields(kChest).Get<int>("type"), 4);
    // The lists hold one entry per slot. This reply empties slots 0, 1 and 3 and leaves chest 1003
    // in slot 2; as nothing is being unlocked any more, the dialog now offers it.
    Reply(kChest, { { "unit_chest_timedata_str", "0,0,0,0" }, { "unit_chest_id_str", "0,0,1003,0" } });
    EXPECT_TRUE(Visible(chests + "0/BT_Empty"));
    Click(chests + "2/BT_Wait");
    Click("an_center/Fr_OpenChest/BT_Unlock");
    EXPECT_EQ(Fields(kChest).Get<int>("type"), 1);
}

TEST_F(HomeTest, ANewcomerIsLedToTheBattle)
{
    MeetPlayer(1);
    // Without chests nothing competes for the finger, which would otherwise move from the battle
    // button to a finished chest after a while.
    PlayerData::Instance().UnitChestIDList.clear();
    PlayerData::Instance().UnitChestFinishedTimeDataList.clear();
    Open(UIID_Main);
    Step(0.5f);
    EXPECT_LE(Shown(kLine).size(), 5u);
    EXPECT_TRUE(Visible("an_bottom_right/BT_New/Finger"));

    constexpr int kMatch = 2001;
    Click("an_bottom_right/BT_New"); // this one has had the lesson about modes
    EXPECT_EQ(std::ranges::count(Sent(), kMatch), 1);
    // From this level on, the same button opens the choice of modes instead of asking for a match
    // straight away.
    PlayerData::Instance().Level = GameDefines::MatchingNoShowLevel;
    Click("an_bottom_right/BT_New");
    EXPECT_EQ(Top(), UIID_NewMode);
}

TEST_F(HomeTest, WithEverythingShownNoButtonHidesAnotherOrAnAnimal)
{
    MeetPlayer(60);
    Open(UIID_Main);
    Step(1.5f);
    HangTags(13, false);
    // Switched on by hand, whatever the player's state says, to get the most crowded screen. The
    // layouts must then be run again, since they placed their children before these were active.
    for (const char* path : { "an_top_left/FR_LeftEvents/BT_GVG", "an_top_left/FR_Buttons/BT_Ability",
             "an_top_left/FR_Buttons/BT_SeedPack", "an_bottom_left/LeftBottomButtonsPanel/ButtonGrid/BT_PVP",
             "an_top_right/VerticalPanel/FR_Vertical/BT_NewbeeTarget", "an_center/FR_NoticeList/gird/BT_Trial" }) {
        At(path).SetActive(true);
    }
    for (const Ref<Layout>& grid : At("UI_Main").AllBelow<Layout>()) {
        grid->Reposition();
    }
    // At a height of 720 these are a 16:9, a longer and a 4:3 display.
    for (const int width : { 1280, 1560, 960 }) {
        Display(width, 720);
        Step(0.2f);
        Shot(Format("home-full-{0}.png", width));
        EXPECT_NEAR(At("an_center/bg_parent/ScrollView").Position().x, -953, 2) << "the lawn stays in the middle";
        std::vector<Ref<TouchArea>> areas = Buttons();
        if (width != 960) { // there the yard is larger than the display
            std::ranges::copy(At(kYard).AllBelow<TouchArea>(false), std::back_inserter(areas));
        }
        for (const Ref<TouchArea>& area : areas) {
            // A touch on the middle of an area must find that very node; finding another means
            // that something covers it.
            EXPECT_EQ(Input::HitAt(MiddleOf(*area)), Maybe<Node>(area->GetNode()))
                << area->GetNode().Parent()->Name() << "/" << area->GetNode().Name() << " at " << width;
            // The middle has to stay more than 20 units away from the left and right edges.
            EXPECT_LT(std::abs(MiddleOf(*area).x), Interface::Size().x / 2 - 20) << area->GetNode().Name();
        }
    }
}

TEST_F(HomeTest, NoButtonIsDead)
{
    MeetPlayer(60);
    Open(UIID_Main);
    Step(0.5f);
    const auto shown = [] { return Interface::Root().AllBelow<Label>(false); };
    for (const Ref<TouchArea>& button : Buttons()) {
        const Maybe<ClickListener> listener = button->GetNode().Get<ClickListener>();
        const std::string name = button->GetNode().Parent()->Name() + "/" + button->GetNode().Name();
        ASSERT_TRUE(listener) << name;
        // Floating words left by an earlier button would make the next ones hard to tell apart, so
        // their holder is removed before each click.
        if (const Maybe<Node> words = Interface::Root().Find("FloatObjectManage")) {
            words->Destroy();
        }
        // Called for its effect: it empties the record of requests, so that the check below sees
        // only what this button sends.
        Sent();
        const std::vector<Ref<Label>> before = shown();
        listener->onClick(button->GetNode());
        // A button counts as alive if the set of visible labels changes or a request goes out. The
        // fold switch is excepted, as it may do neither: it only rescales tags.
        EXPECT_TRUE(shown() != before || !Sent().empty() || name.ends_with("BT_SwitchOpen")) << name;
        // Whatever the click opened is closed again, or it would still be there when the next
        // button is tried.
        Util::CloseMessage();
        At("UI_Main/an_center/Fr_OpenChest").SetActive(false);
        while (Top() != UIID_Main) {
            Close(Top());
        }
    }
}

TEST_F(HomeTest, FromTheEighthOnTagsFoldAway)
{
    MeetPlayer(1);
    Open(UIID_Main);
    HangTags(7, false);
    EXPECT_FALSE(Visible(kLine + "/BT_SwitchOpen"));

    Node& eighth = At(kLine + "/BT_Diary");
    // Set before the line is folded, because folding passes the mark of a hidden tag on to the
    // switch, and no frame runs before the check.
    eighth.Find("red_notice_obj")->SetActive(true);
    HangTags(10, false);
    EXPECT_EQ(eighth.Scale().x, 0);
    EXPECT_TRUE(Visible(kLine + "/BT_SwitchOpen/red_notice_obj"));

    // Unfolds the line. Closing and opening the screen must not fold it again, and the switch
    // loses its mark since the tag is visible once more.
    Click(kLine + "/BT_SwitchOpen");
    Close(UIID_Main);
    Open(UIID_Main);
    EXPECT_EQ(eighth.Scale().x, 1) << "the choice holds until the next login";
    EXPECT_FALSE(Visible(kLine + "/BT_SwitchOpen/red_notice_obj")) << "the tag tells it by itself";
    for (const int width : { 1280, 1560, 960 }) {
        Display(width, 720);
        Step(0.2f);
        Shot(Format("home-line-{0}.png", width));
        const TouchArea& fold = *At(kLine + "/BT_SwitchOpen").GetBelow<TouchArea>();
        EXPECT_EQ(Input::HitAt(MiddleOf(fold)), Maybe<Node>(fold.GetNode())) << "beside the player's head";
    }
}

TEST_F(HomeTest, DoorsWithoutRoomWaitBehindMore)
{
    const std::string doors = "an_center/FR_More/Doors/", more = "an_top_left/FR_Buttons/BT_More";
    // Marks one door, lets a frame pass so that the mark can travel, and tells whether the More
    // button shows it.
    const auto news = [&](bool waits) {
        At(doors + "BT_Grade/red_notice_obj").SetActive(waits);
        Step();
        return Visible(more + "/red_notice_obj");
    };
    MeetPlayer(60);
    Open(UIID_Main);
    Step(1.5f);
    // With these doors off, a mark on More can only come from the one that the lambda sets.
    for (const char* door : { "BT_Draw", "BT_WishShop", "BT_RunesDraw", "BT_Bone", "BT_ExchangeShop" }) {
        At(doors + door).SetActive(false);
    }
    EXPECT_TRUE(news(true));
    EXPECT_FALSE(news(false));
    EXPECT_TRUE(Visible("an_bottom_right/FR_Buttons/BT_Beast"));
    // At this width the row at the bottom right has no room for the door, so it is reached through
    // More; widening the display later brings it back to the row.
    Display(960, 720);
    Step(0.1f);
    Click(more);
    Click(doors + "BT_Beast");
    EXPECT_EQ(Top(), UIID_Beast);
    Step(0.1f);
    Close(UIID_Beast);
    EXPECT_FALSE(Visible(doors + "BT_Beast")) << "who comes back sees the yard";
    Display(1280, 720);
    Step(0.1f);
    EXPECT_TRUE(Visible("an_bottom_right/FR_Buttons/BT_Beast"));
}

TEST_F(HomeTest, TheBandShowsExperienceWithinItsLevel)
{
    // The label counts from the start of the level: 95 - 70 gives 25 of 100. Values outside the
    // level are clamped, so 0 shows 0 and 9000 shows 100.
    constexpr std::pair<int, const char*> kCases[] = { { 0, "0/100" }, { 95, "25/100" }, { 9000, "100/100" } };
    MeetPlayer(2); // from 70 to 170
    Open(UIID_Main);
    for (const auto& [exp, text] : kCases) {
        PlayerData::Instance().Exp = exp;
        EventManager::Instance().SendEvent(EID_PlayerBaseDataChanged);
        Step();
        EXPECT_EQ(Text("an_top_left/FR_Head/LB_Exp"), text);
    }
    Click("an_top_left/FR_Buttons/BT_How");
    EXPECT_EQ(Text("an_top_left/FR_Buttons/BT_How/FR_Info/Grid/LB_Group"),
        Format(Util::GetLanguageStr(3060007), PlayerData::Instance().GetRoomPower()));
    // A tap anywhere else closes the information.
    Tap({ 300, 0 });
    EXPECT_FALSE(Visible("an_top_left/FR_Buttons/BT_How/FR_Info"));
}

TEST_F(HomeTest, TheYardShowsEachAnimalOnceInTheFormThatThePlayerHas)
{
    MeetPlayer();
    PlayerData& player = PlayerData::Instance();
    // The player has the form 20028 of animal 10028 and no longer has 10001; the yard must put the
    // former into slot 10028 and leave the latter out.
    player.UpdateActor(20028, 5, 1, 3, "", "", 1, 0, "", Util::GetCurrentDateTime().AddHours(1).Ticks(), 0);
    player._newActorDic.Remove(10001);
    UIFactory::Instance().PushGamePanel(UIID_Main);
    // The yard is filled over several frames. An update that arrives in between must end in one
    // complete yard, without animals from the broken-off round.
    Step(0.06f); // in the midst of the first rebuild
    EventManager::Instance().SendEvent(EID_PlayerActorsOrBoardsUpdate);
    Step(1);
    EXPECT_FALSE(Visible(kPets + "10001"));
    EXPECT_EQ(Text(kPets + "10028/20028/NickName"), Util::GetLanguageStr(700028));
    Home().Coins().ReuqestAllGetGold();
    EXPECT_EQ(Fields(kCoins).Get<int>("Count"), 5);

    for (const auto& [interacts, motion] :
        { std::pair { true, "animal_hang_interaction" }, { false, "animal_hang_idle" } }) {
        UI_Main::PlaySkelda(Pet(10019), interacts);
        EXPECT_EQ(Pet(10019).GetBelow<Puppet>()->Current(), motion);
    }
}

TEST_F(HomeTest, AFriendsYardShowsTheFriend)
{
    MeetPlayer();
    const auto visit = MakePtr<FriendInteractionInfo>();
    visit->personInfo = MakePtr<PlayerDisplayInfo>();
    visit->personInfo->role_name = "Mo";
    visit->actorList = { { .typeId = 20020, ._nickName = "Yawn" } };
    FriendVisitManager::isVisitingFriend = true;
    // Must be set before the screen opens, which then takes the name and the animals from the
    // visit and not from the player's data.
    FriendVisitManager::friendInteractionInfo = visit;
    Open(UIID_Main);
    Step(1.5f);
    EXPECT_EQ(Text("an_top_left/FR_Head/LB_Name"), "Mo");
    // The friend's 20020 stands in slot 10020, and none of the player's own animals may be left
    // around it.
    EXPECT_EQ(Shown(kYard), Strings { "10020" });
    EXPECT_EQ(Text(kPets + "10020/20020/NickName"), "Yawn");
    EXPECT_FALSE(Visible(kPets + "10020/20020/Award"));
}

TEST_F(HomeTest, AnArrowPointsAtTheWishOfAFriendsAnimal)
{
    MeetPlayer();
    const auto visit = MakePtr<FriendInteractionInfo>();
    visit->personInfo = MakePtr<PlayerDisplayInfo>();
    visit->actorList = { { .typeId = 10003 } };
    visit->passivityList = { MakePtr<PetPassivityInfo>(PetPassivityInfo { .id = 1, .typeId = 10003 }) };
    FriendVisitManager::isVisitingFriend = true;
    FriendVisitManager::friendInteractionInfo = visit;
    Open(UIID_Main);
    Step(1.5f);
    ScrollBar& yard = *At("an_center/bg_parent/ScrollView").Get<ScrollBar>();
    // Scrolls to the far end, so that the animal with the wish is out of sight to the left and the
    // left arrow appears. Clicking it scrolls back to the animal, at 0.64 of the way.
    yard.SetValue(1);
    Step(1);
    ASSERT_TRUE(Visible("an_top_left/passivityLeft"));
    Click("an_top_left/passivityLeft");
    EXPECT_NEAR(yard.Value(), 0.64f, 0.001f);
}

TEST_F(HomeTest, TheNewDayBringsItsButtons)
{
    // Being static, it can be read by the clock's lambda without a capture, and changing it moves
    // the clock.
    static DateTime now;
    now = DateTime(2030, 5, 6, 4).AddMinutes(59);
    SetUtcClock([] { return now; });
    MeetPlayer(1);
    Open(UIID_Main);
    Home().Ticking();
    PlayerData::Instance().Level = 10;
    // This makes 04:59:59, still the old day, so the new level alone must not bring the button.
    // Another 30 s lead to 05:00:29, past the change of day, and the tick then shows it.
    now = now.AddSeconds(59);
    Home().Ticking();
    EXPECT_FALSE(Visible(kLine + "/BT_Mission"));
    now = now.AddSeconds(30);
    Home().Ticking();
    EXPECT_TRUE(Visible(kLine + "/BT_Mission"));
}

TEST_F(HomeTest, TheFingerGoesToAFinishedChestAfterFiveTicks)
{
    const std::string finger = "an_bottom_left/LeftBottomButtonsPanel/ChestFinger";
    MeetPlayer(2);
    Open(UIID_Main);
    // Three seconds are too few and seven are enough. Once the finger is at the chest, the one at
    // the battle button is off, so that a beginner sees a single hint.
    Step(3);
    EXPECT_FALSE(Visible(finger));
    Step(4);
    EXPECT_TRUE(Visible(finger));
    EXPECT_FALSE(Visible("an_bottom_right/BT_New/Finger"));
    PlayerData::Instance().Level = 9; // no beginner any more
    Step(1);
    EXPECT_FALSE(Visible(finger));
}

TEST_F(HomeTest, NewcomersDaysAreToldInTheirLargestUnit)
{
    // 90061 s are a day, an hour, a minute and a second, but only the day is told. Days are not
    // padded, while the hours from 3600 s get two digits.
    EXPECT_EQ(UI_Main::GetNewbeeDayEndTime(90061), "1" + Util::GetLanguageStr(20161));
    EXPECT_EQ(UI_Main::GetNewbeeDayEndTime(3600), "01" + Util::GetLanguageStr(10213));
    EXPECT_EQ(UI_Main::GetNewbeeDayEndTime(59), "59" + Util::GetLanguageStr(10215));
}

TEST_F(HomeTest, AChestBeyondTheLastSlotIsIgnored)
{
    MeetPlayer(2);
    // The four real slots are empty and the fifth entry has nowhere to go. It must neither attract
    // the finger, even after the seven seconds that suffice for a finished chest, nor cause an
    // error.
    PlayerData::Instance().UpdateUnitChestTimeDataList("0,0,0,0,1", "0,0,0,0,1003", 0);
    Open(UIID_Main);
    Step(7);
    EXPECT_FALSE(Visible("an_bottom_left/LeftBottomButtonsPanel/ChestFinger"));
    EXPECT_EQ(errors, Strings());
}

TEST_F(HomeTest, AScreenThatTheStoresReviewHidesIsNotAnnounced)
{
    GameDefines::APPLE_AUDIT = true;
    // With the flag set, the request to open must end silently: no floating message and no panel
    // created.
    OpenScreen(UIID_AllShops);
    EXPECT_TRUE(Interface::Root().AllBelow<FloatWordItem>(false).empty());
    EXPECT_FALSE(UIFactory::Instance().GetUiPanel(UIID_AllShops));
}
