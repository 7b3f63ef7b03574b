/*
 * Walks players through the tutorial's guides by finger and checks what each guide leaves behind,
 * both in the client's singletons and in the server's record. A test first starts a player as
 * beginner, newcomer or veteran, may then change his record through OnServer, and follows the
 * finger until a step or a condition is reached. Steps are numbered as guide plus position, so 502
 * is the second step of guide 500, and _seenSteps is searched by the same numbers. The server's
 * newbeeStr lists the finished guides; after changing it a test restarts or relaunches, so that
 * the client begins from the new list. The helpers of TutorialJourney build on one another:
 * PlayAtHome repeats PlayGuide, which ends in ExpectAllStepsSeen.
 */
#include "app/GameRoot.h"
#include "app/MainScene.h"
#include "battle/camera/CameraManager.h"
#include "battle/camera/CameraViews.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/Event_StageAccount.h"
#include "battle/flow/GameManager.h"
#include "battle/props/FieldProps.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "core/player/PropRecords.h"
#include "engine/host/Engine.h"
#include "engine/object/Background.h"
#include "engine/object/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Letters.h"
#include "features/BeastInfo.h"
#include "features/collections/BeastManager.h"
#include "features/collections/beasts/BeastRecords.h"
#include "features/shops/stores/ShopPrices.h"
#include "screens/account/UI_Get.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/unit/UnitDetail.h"
#include "screens/tips/UI_Tips.h"
#include "screens/tutorial/guide/GuidePaths.h"
#include "screens/tutorial/guide/UI_Newbee.h"
#include "services/AudioManager.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "standin/Deeds.h"
#include "standin/Rewards.h"
#include "standin/room/Units.h"
#include "tables/missions/TutorialTables.h"
#include "tests/journey/JourneyRig.h"
#include "tests/tutorial/GuidedJourney.h"
#include "tutorial/DueGuides.h"
#include "tutorial/GuideScript.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewBeeFingerManager.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIFactory.h"
#include "util/Shortcuts.h"
#include "util/battle/BattleStart.h"

#include <regex>

namespace {

// Both halves are needed: the mark alone can be set while some guide still runs, and a quiet
// moment alone says nothing about this guide. As Util::IsGuiding() isn't tied to a number, waiting
// for this also waits out a guide that follows directly.
bool GuideIsDone(int guide) { return PlayerTutorial::Instance().isNewbeeFinished(guide) && !Util::IsGuiding(); }

class TutorialJourney : public GuidedJourney {
protected:
    // A guide has to be leading when this is called. The button must still be hidden right after
    // the first stray tap, and must turn up for the Tap that follows. The player ends at home,
    // with the loading over; the page on top alone wouldn't tell that.
    void SkipOnceOffered()
    {
        TapAt({ 0, 330 });
        Errors(); // a tap beside the finger is logged
        EXPECT_FALSE(Shows("BT_SkipBigStep")) << "he may yet get further";
        Tap("BT_SkipBigStep");
        WaitUntil("home", [&] { return !Util::IsSceneLoading() && Top() == UIID_Main; });
        Wait(3);
    }

    // Makes a guide due again. The entry is cut out together with its separators and one separator
    // is put back, so ";3000;4000;4100;" without 4000 becomes ";3000;4100;". The number needs a
    // semicolon on both sides to be found, which also keeps 500 from matching within 5500.
    void ForgetGuide(int guide)
    {
        OnServer([=](Player& him) {
            him.Set("newbeeStr", Text::Replace(him.Text("newbeeStr"), Format(";{0};", guide), ";"));
        });
        // The record was changed at the server only; the client would go on with the list that it
        // already holds.
        Restart();
    }

    /// It has to begin by itself.
    void FollowWholeGuide(int guide)
    {
        // Stricter than PlayGuide: GuideIsDone also wants the finished mark, which a guide has
        // lost if ForgetGuide was called for it.
        FollowUntil(Format("the end of {0}", guide), [=] { return GuideIsDone(guide); });
        ExpectAllStepsSeen(guide);
    }

    /// From where the player is; each of its steps has to show.
    void PlayGuide(int guide)
    {
        // A veteran may have the mark of this guide already, so GuideIsDone would prove nothing
        // about the replay. The end is therefore just that no guide runs, which includes a guide
        // that this one hands over to.
        NewbeeGuide::Instance().TriggerReplayGuide(guide, true);
        FollowUntil(Format("the end of {0}", guide), [] { return !Util::IsGuiding(); });
        ExpectAllStepsSeen(guide);
    }

    // Counts up from the first step until the script has no further one, so for guide 4000 it asks
    // for 4001, 4002 and so on. A failure prints the number of the step that was missed.
    void ExpectAllStepsSeen(int guide)
    {
        for (int step = 1; GuideScript::Step(guide, step); ++step) {
            // The whole list is compared: a step is excused when 7 is its only type, but not when
            // 7 stands beside another.
            const bool onlyWaits = GuideScript::Step(guide, step)->stepType == Ints { 7 };
            EXPECT_TRUE(onlyWaits || _seenSteps.contains(guide + step)) << guide + step;
        }
        Wait(1);
    }

    // A guide may end on another page, hence the way home after each one. The guides share one
    // player, so what an earlier one has changed is there for the later ones, and their order
    // matters.
    void PlayAtHome(std::initializer_list<int> guides)
    {
        for (const int guide : guides) {
            PlayGuide(guide);
            GoHome();
        }
    }

    // The award list has one entry for each of four chests. An entry of 1 is a chest that has been
    // won and waits, as the test about the exam's level uses it; 2 is one that has been taken.
    void ExpectTeamComplete()
    {
        for (const int animal : { 10002, 10003, 10005 }) {
            EXPECT_TRUE(GuideScript::HangsAnimal(animal)) << animal;
        }
        EXPECT_EQ(PlayerTutorial::Instance().tutorialAwardList, (std::vector { 2, 2, 2, 2 }));
    }
};

// The parameter is true for English and false for Chinese.
class TutorialInLanguage : public TutorialJourney, public testing::WithParamInterface<bool> { };

}

// Goes the whole way from the first throw to the first victory, once in each language, with one
// restart between the chest's guide and the first stage.
TEST_P(TutorialInLanguage, TheFingerLeadsFromTheFirstShotToTheFirstStage)
{
    _reallyShoots = true;
    // Both languages go the same way, so the prefix tells their pictures apart.
    _shotPrefix = GetParam() ? "en" : "cn";
    StartAsBeginner({ .english = GetParam() });
    FollowUntil("the chest's guide", [] { return GuideIsDone(1500); });
    EXPECT_LT(_firstShotAt, 60);
    ExpectTeamComplete();
    EXPECT_TRUE(GuideScript::HangsBoard(10022));
    EXPECT_EQ(GuideScript::AnimalLevel(10002), 2);
    EXPECT_EQ(PlayerShops::Instance().ChestCountDic.Get(ShopPrices::kRareChest), 1);
    // The chest lies in the first of four places: the client knows when it will be finished, and
    // the server's list below has an id there and zeros in the other three.
    EXPECT_GT(PlayerShops::Instance().UnitChestFinishedTimeDataList.at(0), 0);
    OnServer([](Player& him) { EXPECT_EQ(him.Text("chest_id_data_str"), "2001,0,0,0") << "one of five minutes"; });

    Restart();
    FollowUntil("the first stage", [&] { return Step() == 3104 && Top() == UIID_BattleMain; });
    // Following stops here and the battle runs on by itself for some turns, which needs a longer
    // limit. Step 3104 is current all the while, yet its panel must stay hidden until the fight is
    // won.
    WaitUntil("some turns", [] { return GameManager::Instance()->Turns() > 3; }, 150);
    EXPECT_FALSE(Shows("FR_Step")) << "no praise before the victory";
    FollowUntil("the first victory", [] { return GuideIsDone(3100); });
    // The step was already current during the battle; here it must have been shown as well.
    EXPECT_TRUE(_seenSteps.contains(3104));
}
// Bool() yields false and then true, so the Chinese run comes first.
INSTANTIATE_TEST_SUITE_P(Both, TutorialInLanguage, testing::Bool());

TEST_F(TutorialJourney, TheLoginPageIsntSeenAgainBeforeTheFirstFight)
{
    StartAsNewcomer();
    NewbeeGuide::Instance().StartGuidance(Lessons::kPeakFight);
    // Nothing is waited for between the call and this check: loading has to begin within the call
    // itself, or the login page could be seen for a frame.
    EXPECT_TRUE(Util::IsSceneLoading()) << "which keeps the login's cover";
}

TEST_F(TutorialJourney, CopyingTheHandThrowsAndAStrayTapKeepsTheQuestionForAName)
{
    StartAsBeginner();
    FollowToStep(201);
    Wait(2);
    Shot("opening-first-turn");
    // To the left and down, which is away from the other side. Both throws of this test end at
    // this point.
    const Vec2 hand = At("Stage_1_Tutorial").Position(), pulled = hand + Vec2 { -120, -55 };
    EXPECT_LT(Clock::Scale(), 0.01f) << "the turn waits while she tells how";
    // With the clock's scale close to zero, a sign that counted game time would stay for as long
    // as the lesson talks. It has to go by real time.
    EXPECT_FALSE(Shows("YourTurn")) << "its second passes nevertheless";
    DragAt(hand, pulled);
    EXPECT_EQ(Clock::Scale(), 1);
    WaitUntil("the throw", [] { return GameManager::Instance()->Turns() > 0; }, 10);

    // Turns are counted for both sides: 0 is the player's first, 1 is the answer, 2 is his again.
    // The state is asked for too, because the count alone doesn't say that his finger is accepted
    // yet.
    const auto mayShoot = [] {
        const GameManager& battle = *GameManager::Instance();
        return battle.Turns() == 2 && battle.GameState() == GameState::WaitingForLeftInput;
    };
    WaitUntil("the second turn", mayShoot, 60);
    // Ten idle seconds give a repeated hint the time to appear, so that the absences checked below
    // mean something.
    Wait(10);
    Shot("opening-second-turn");
    EXPECT_FALSE(Shows("Stage_1_Tutorial")) << "he has seen how to throw";
    EXPECT_FALSE(Says("打那个道具")) << "once is enough";
    EXPECT_TRUE(GameManager::Instance()->Props().CurrentPropList.at(0)) << "it waits for him";
    DragAt({ 150, 120 }, pulled); // begun far from the story's animal
    WaitUntil("the second throw", [] { return GameManager::Instance()->Turns() > 2; }, 30);

    FollowUntil("the question", [&] { return Top() == UIID_Rename; });
    Wait(1);
    // A tap beside the dialog, which must not close it.
    TapAt({ -560, -300 });
    Wait(1);
    EXPECT_EQ(Top(), UIID_Rename) << "a beginner needs a name";
    Tap("BT_Male");
    // Closing counts as an answer: request 2009 has to go out once although the OK button was
    // never tapped.
    Tap("UI_Rename/Close");
    EXPECT_EQ(Asked(2009), 1) << "it hands in the name, too";
    EXPECT_EQ(PlayerProfile::Instance().Icon, "portrait-shiba") << "the picture on the button";
}

TEST_F(TutorialJourney, OnASlowMachineTheLessonsWaitForTheNameToo)
{
    StartAsBeginner();
    FollowUntil("home", [&] { return Top() == UIID_Main; });
    Rig().SetFrameRate(1); // the arrival, which moves by a third of a second in each frame, takes ten
    WaitUntil("the question", [&] { return Top() == UIID_Rename; }, 30);
    // At this rate the two seconds that follow hold fifty frames, enough for a lesson that didn't
    // wait to show itself.
    Rig().SetFrameRate(25);
    Wait(2);
    EXPECT_FALSE(Shows("FR_Step"));
}

// The opposite of the slow machine: frames now pass much faster than seconds, so the lessons are
// ready long before the question appears, and only the missing name can hold them back.
TEST_F(TutorialJourney, WhoQuitsAtTheQuestionForHisNameIsAskedAgainBeforeTheLessons)
{
    const auto isAsked = [&] { return Top() == UIID_Rename; };
    StartAsBeginner();
    FollowUntil("the question", isAsked);
    Rig().SetFrameRate(120); // home counts frames until the lessons go on, but seconds until it asks
    Relaunch();
    WaitUntil("the question again", isAsked, 30);
    Wait(2);
    EXPECT_FALSE(Shows("FR_Step")) << "the lessons wait";
    // The proposal is kept because typing replaces it; it is handed in at the end as a name that
    // the server will take.
    const std::string proposed = ToText(Read("UI_Rename/Label"));
    Type("UI_Rename/Label", "JollyCloud"); // somebody has it
    Tap("UI_Rename/BT_OK/Sprite");
    EXPECT_TRUE(Says("换一个试试"));
    Wait(3);
    // Without a number the refusal isn't limited to one kind of request, as Refuse(2433) is
    // further down. Name and sex are both turned down, and still one message has to do.
    Refuse();
    Tap("UI_Rename/BT_OK/Sprite");
    EXPECT_EQ(Count("改名没有成功，换一个试试"), 1) << "the name's failure, not also that of his sex";
    AnswerAgain();
    Type("UI_Rename/Label", proposed);
    Tap("UI_Rename/BT_OK/Sprite");
    FollowUntil("lesson one", [] { return Step() == 502; });
    // Whoever has no name yet bears his ID as text, so a difference shows that the proposed name
    // has arrived.
    EXPECT_NE(PlayerProfile::Instance().Name, ToText(PlayerProfile::Instance().ID));
    OnServer([](const Player& him) {
        EXPECT_EQ(him.Power(), PlayerPower::Instance().GetPlayerPower()) << "others read what he reads";
    });
}

TEST_F(TutorialJourney, TheBossStrikesThePlayersSideBeforeTheStoryGoesOn)
{
    StartAsBeginner();
    FollowUntil("the last turn", [] { return Step() == 202; });
    // The other side's health is taken away directly, which spares the test from winning the last
    // turn by throws.
    for (const Ref<ATKAndDamage>& part : GameManager::Instance()->Parts(false)) {
        part->Hp = 0;
    }
    GameManager::Instance()->isTuoGuan = true;
    WaitUntil("the boss", [&] { return Shows("Tips_Dialog(Clone)/Mask"); }, 90);
    WaitUntil("his stone", [&] { return !Shows("Tips_Dialog(Clone)/Mask"); }, 20);
    Wait(4);
    Shot("boss");
    // The boss strikes at the left, so the camera must have gone to that border and not have
    // stayed with the other side.
    EXPECT_NEAR(CameraManager::Instance().MainCamera()->GetNode().Position().x, CameraViews::LeftBorder, 0.1f);
    WaitFor("FR_ComicAnimation(Clone)");
}

TEST_F(TutorialJourney, AStorysPicturesAreDrawnBeforeTheySpringUp)
{
    StartAsNewcomer();
    Open(UIID_StageNew);
    Wait(2);
    Pictures& pictures = Pictures::Instance();
    pictures.SetAllowance(0);
    UI_Tips::Instance()->PlayComicAnimation(2, {});
    EXPECT_EQ(AudioManager::Instance().CurrentBGM()->_id, 160) << "a story has music of its own";
    // Work in the background is finished after the frame is drawn; otherwise the versions read
    // next could still change on account of the first picture.
    const auto draw = [] {
        DrawFrame();
        Background::Finish();
    };
    draw();
    // If the second picture needed an image or a letter that the first frame hadn't brought in,
    // one of these two versions would move by the second draw.
    const uint32_t fetched = pictures.Version(), written = Letters::Instance().Version();
    WaitUntil("the second picture", [this] { return Says("咦？"); });
    draw();
    EXPECT_EQ(pictures.Version(), fetched);
    EXPECT_EQ(Letters::Instance().Version(), written);
    // Pictures is shared by all tests of the process, so the allowance has to be given back.
    pictures.SetAllowance({});
}

TEST_F(TutorialJourney, AfterARewardTheHandComesOnceItHasGone)
{
    StartAsBeginner();
    FollowUntil("the first chest", [this] { return Step() == 503 && Shows("UI_Get"); });
    UI_Get::Instance()->ClickedOkay();
    // The change-over is pinned between 0.2 and 0.5 seconds after the click. The first check
    // catches a hand that comes while the reward still closes, the second a hand that comes late
    // or a reward that stays.
    Wait(0.2f);
    EXPECT_TRUE(Shows("UI_Get") && !Shows("FR_Step"));
    Wait(0.3f);
    EXPECT_TRUE(!Shows("UI_Get") && Shows("FR_Step"));
}

TEST_F(TutorialJourney, QuittingInEachGuideGoesOnAndDoublesNothing)
{
    StartAsBeginner();
    // The steps stand in the order in which the tutorial reaches them, since FollowToStep only
    // leads forwards. Each is left by a relaunch in the middle, so whatever it had half done has
    // to be taken up again.
    for (const int step : { 201, 501, 502, 503, 602, 702, 802, 901, 903, 1002, 1102, 1202, 1302, 1401 }) {
        FollowToStep(step);
        Relaunch();
    }
    FollowToStep(1401);
    ExpectTeamComplete();
    // 2433 claims a lesson's chest. Four lessons must make four claims in spite of fourteen
    // relaunches.
    EXPECT_EQ(Asked(2433), 4);
    EXPECT_EQ(Asked(2133), 1);
}

TEST_F(TutorialJourney, ALessonWaitsForWhoIsCalledAway)
{
    StartAsBeginner();
    for (const int step : { 602, 1004 }) { // a drag, and a tap that opens a page
        FollowToStep(step);
        StayAway(150);
        Wait(2);
        // The absence must neither carry out the step nor drop it, and its panel has to be there
        // for the returning player.
        EXPECT_EQ(Step(), step);
        EXPECT_TRUE(Shows("FR_Step"));
    }
    Errors(); // the way back logs some
    // Going on to 1101 proves that the interrupted steps can still be carried out, not merely
    // seen.
    FollowToStep(1101);
    EXPECT_EQ(GuideScript::AnimalLevel(Animals::Type(Species::Cat)), 2);
}

TEST_F(TutorialJourney, TheChestsGuideOutlastsAFirstDuelLostInTheBackground)
{
    StartAsBeginner();
    FollowToStep(1401);
    FollowUntil("the duel", [&] { return Top() == UIID_BattleMain; });
    AwaitTurn();
    // The time is skipped in one leap during the duel, which then counts as lost for having taken
    // too long.
    Clock::Advance(30);
    WaitUntil("the hall", [&] { return !Util::IsSceneLoading() && Top() == UIID_NewMode; }, 30);
    EXPECT_TRUE(Text::Contains(Errors(), "lasted too long"));
    GoHome();
    Wait(2);
    // An assertion, because FollowWholeGuide would find its condition met at once if the lost duel
    // had already ended the guide.
    ASSERT_FALSE(GuideIsDone(1500));
    Tap("UI_Main/BT_New");
    FollowWholeGuide(1500);
}

TEST_F(TutorialJourney, NeitherAFriendlyWinNorALevelEndsTheOpening)
{
    constexpr int kLevelThree = 170; // experience, which opens the adventure
    StartAsBeginner();
    FollowToStep(602);
    OnServer([=](Player& him) {
        // The win is recorded before any experience is given, so that the next line can show that
        // a friendly duel brings none.
        him.Did(Deeds::kDuelWon, 1, static_cast<int>(GameType::FriendBattle));
        EXPECT_EQ(him.Number("exp"), 0);
        Rewards::Give(him, { { Rewards::kExperience, kLevelThree } });
    });
    Relaunch();
    Wait(3);
    EXPECT_FALSE(PlayerTutorial::Instance().isNewbeeFinished(1500));

    // The level alone didn't end the opening. With 1400 finished as well, the next launch has to
    // add 1500 to the list, and it is looked for at the server because it must be stored there.
    OnServer([](Player& him) { him.Set("newbeeStr", him.Text("newbeeStr") + ";1400"); });
    Relaunch();
    Wait(3);
    OnServer([](Player& him) {
        EXPECT_TRUE(Text::Contains(him.Text("newbeeStr"), ";1500")) << "the adventure has begun: no lesson is left";
    });
}

TEST_F(TutorialJourney, SkippingInADragLeavesHomeWorking)
{
    StartAsBeginner();
    // Step 602 asks for a drag, so the guide is left while it holds the finger to a drag and not
    // to a simple tap.
    FollowToStep(602);
    SkipOnceOffered();
    EXPECT_FALSE(Util::IsGuiding());
    const PlayerProfile& player = PlayerProfile::Instance();
    EXPECT_NE(player.Name, ToText(player.ID)) << "who hasn't been asked for a name";
    Restart();
    Wait(2);
    // Something left over from the guide that still caught the finger would swallow this tap.
    Tap("BT_Room");
    WaitUntil("the room", [&] { return Top() == UIID_MyRoomNew; });
}

TEST_F(TutorialJourney, WhoSkipsHasWhatTheLessonsBringAndOneDuelLeadsOn)
{
    StartAsBeginner();
    FollowToStep(602);
    SkipOnceOffered();
    ExpectTeamComplete();
    EXPECT_TRUE(GuideScript::HangsBoard(10022));
    OnServer([](Player& him) { EXPECT_EQ(Units::InFormation(him, Units::Animal).size(), 5U); });
    Shot("skipped-friends");
    EXPECT_TRUE(Shows("UI_Get")) << "he hears of them";
    GoHome();
    EXPECT_EQ(PlayerLevel::Instance().Level, 2);
    // Read before the mail is opened, so that the difference of 100 comes from the gift alone.
    const int64_t diamonds = PlayerWallet::Instance().RmbDiamond;
    Open(UIID_Mail);
    Tap("教学礼物");
    Shot("skipped-gifts");
    Tap("BT_Get");
    EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds + 100);
    // Unlike a win against a friend, one in a duel of this type brings experience: a single one
    // has to lift the player from level 2 to 3.
    OnServer([](Player& him) { him.Did(Deeds::kDuelWon, 1, static_cast<int>(GameType::Relex)); });
    Settle();
    EXPECT_EQ(PlayerLevel::Instance().Level, 3) << "the adventure is open";
}

TEST_F(TutorialJourney, ALostLessonAndARefusedChestAreTriedAgain)
{
    StartAsBeginner();
    FollowUntil("the first lesson", [] { return Step() == 502; });
    LoseBattle();
    FollowToStep(502);
    // Just the claim is turned down. Asked counts refused requests too, which is how the test
    // knows that the refusal has taken place.
    Refuse(2433);
    FollowUntil("the claim", [&] { return Asked(2433) == 1; });
    // Has to come before the way to 602, since that leads through the claim once more.
    AnswerAgain();
    Tap("UI_TutorialAccount/BT_OK"); // home, without the chest
    FollowToStep(602);
    EXPECT_EQ(PlayerTutorial::Instance().tutorialAwardList.at(0), 2);
}

TEST_F(TutorialJourney, WhoLeavesAWonLessonsChestFightsAgainForIt)
{
    StartAsBeginner();
    FollowToStep(502);
    // The count before quitting is the base. Exactly one more request means that the lesson is
    // fought again once, neither passed over nor repeated twice.
    const int fought = Asked(1005);
    Relaunch();
    FollowToStep(602);
    EXPECT_EQ(Asked(1005), fought + 1);
    EXPECT_EQ(PlayerTutorial::Instance().tutorialAwardList.at(0), 2);
}

TEST_F(TutorialJourney, TheExamsLevelIsToldOnLeavingItsChest)
{
    StartAsBeginner();
    // An entry of 1 marks the moment between winning the chest and taking it, and the restart must
    // fall there: the new level may not get lost with the interrupted page.
    FollowUntil("the third chest", [] { return PlayerTutorial::Instance().tutorialAwardList.at(2) == 1; });
    Restart();
    FollowUntil("a new level", [this] { return Shows("LevelUp/BT_OK"); });
    Wait(4);
    Shot("level-of-the-exam");
    EXPECT_EQ(Read("FR_Level_Now/LB_LevelNow"), "2");
    FollowUntil("the shop's guide", [this] { return _seenSteps.contains(1102); });
}

TEST_F(TutorialJourney, ANewFunctionIsShownOnce)
{
    StartAsVeteran();
    ForgetGuide(4000);
    WaitFor("FR_FunctionUnlock(Clone)");
    // The announcement has the screen to itself; notices and the other pointing hands must wait.
    EXPECT_FALSE(Shows("FR_NoticeList") || Shows("BT_New/Finger") || Shows("BT_Mission/Finger"));
    FollowUntil("its guide", [&] { return _seenSteps.contains(4002) && GuideIsDone(4000); });
    EXPECT_EQ(Top(), UIID_RankFight);
    Restart();
    EXPECT_EQ(DueGuides::AtHome(), 0);
}

TEST_F(TutorialJourney, OnlyTheGuidesOwnHandPointsWhileItLeads)
{
    StartAsVeteran();
    const auto points = [this] { return Shows("BT_New/Finger") || Shows("BT_Mission/Finger"); };
    // The hand has to be seen first, otherwise its absence during the guide would prove nothing.
    WaitUntil("home's hand", points);
    NewbeeGuide::Instance().TriggerReplayGuide(4000, true);
    Wait(2);
    EXPECT_TRUE(Util::IsGuiding());
    EXPECT_FALSE(points());
}

TEST_F(TutorialJourney, SkippingALaterGuideEndsItAloneAndTheNextFollowsAtHome)
{
    constexpr int kMissions = 2900, kRanked = 4000;
    StartAsVeteran();
    // Both are made due, so that there is one guide to skip and one that must still come. Guide
    // 2900 has to lead first.
    ForgetGuide(kRanked);
    ForgetGuide(kMissions);
    FollowToStep(kMissions + 1);
    SkipOnceOffered();
    EXPECT_TRUE(PlayerTutorial::Instance().isNewbeeFinished(kMissions));
    WaitUntil("the next one", [] { return NewbeeGuide::Instance().IsGuiding(kRanked); });
}

TEST_F(TutorialJourney, AfterABattleADueGuideHoldsThePlayerAtHome)
{
    constexpr int kRanked = 4000;
    StartAsVeteran();
    // The case without a due guide runs first, because the erased entry isn't put back.
    for (const bool due : { false, true }) {
        if (due) {
            // Taken from the client's own list, so this needs no restart and leaves the server's
            // record as it is.
            std::erase(PlayerTutorial::Instance().ended_newbee_list, kRanked);
        }
        GameConfige::StageBattleToOld = true;
        // Imitates the return from a battle with the flag that asks for the stage map. The map
        // opens if no guide is due; a due one keeps the player at home. The flag has to be cleared
        // in both cases.
        const auto home = MakePtr<MainScene>(UIID_StageNew);
        home->isReturnByBattle = true;
        home->Load();
        WaitUntil(
            "the way's end", [&] { return !Util::IsSceneLoading() && Top() == (due ? UIID_Main : UIID_StageNew); });
        EXPECT_FALSE(GameConfige::StageBattleToOld) << "it would mislead the next visit";
    }
    WaitUntil("the guide", [] { return NewbeeGuide::Instance().IsGuiding(kRanked); });
}

TEST_F(TutorialJourney, EveryStepOfTheGuidesAtHomeFindsItsTarget)
{
    _shotPrefix = "guide";
    StartAsVeteran();
    PlayAtHome({ 2700, 2800, 2900, 3000, 4000, 4100, 4200, 4300, 5100, 5200, 5300, 5400, 5500, 5600, 6100, 6500, 6600,
        6700, 6900, 7000, 7100, 7900, 800000, 1200000, 1300000, 6200 });
}

TEST_F(TutorialJourney, TheSearchForTreasureIsTaughtOnTheMapThatThePlayerHasReached)
{
    constexpr int kSearch = 3403;
    StartAsVeteran();
    for (const int map : { 0, 2 }) {
        // Requests are counted over the whole test, so each map needs a base of its own: two more
        // searches are expected on either.
        const int before = Asked(kSearch);
        PlayerEvents::Instance().MagicStoneMapIndex = map;
        PlayAtHome({ 2800 });
        EXPECT_EQ(Asked(kSearch) - before, 2) << map;
    }
}

TEST_F(TutorialJourney, OnANarrowDisplayTheGuidesOpenTheBoardWithTheirDoor)
{
    _shotPrefix = "narrow";
    // The three guides also stand in the long list for the usual width. Here they have to reach
    // the same targets on a display only 960 wide.
    StartAsVeteran({ .width = 960 });
    PlayAtHome({ 2800, 6900, 7000 });
}

TEST_F(TutorialJourney, GuidesLeadThroughStonesBeastsAndBadges)
{
    _shotPrefix = "collect";
    StartAsVeteran();
    PlayAtHome({ 5050 });
    Open(UIID_Prop);
    Tap("Stones/grid/[0]");
    Tap("FR_UseStone/1");
    GoHome();
    PlayAtHome({ 5000, 7500, 7600, 7650, 7700 });
    // Checked before 7800 is played: by now a beast fights in the second place, and exactly one is
    // in a ward.
    EXPECT_TRUE(BeastManager::Instance().GetBattleInfoBySubId(Beasts::kInBattle, 2));
    EXPECT_EQ(std::ranges::count(BeastManager::Instance().beastInfoList, Beasts::kInWard, &BeastInfo::battleStatus), 1);
    PlayAtHome({ 7800 });
}

TEST_F(TutorialJourney, TheLessonAboutStonesComesOnlyWhenOneCanBeRaised)
{
    constexpr int kSpareStone = 5050;
    StartAsVeteran();
    std::vector<Ptr<PropInfo>>& stones = PlayerBag::Instance().myPropData->ownPropList;
    stones.resize(1);
    stones[0]->stars = 1;
    // The division covers 5000 to 5099, so guides 5000 and 5050 are both forgotten while 5100
    // stays finished.
    std::erase_if(PlayerTutorial::Instance().ended_newbee_list, [](int guide) { return guide / 100 == 50; });
    for (const int level : { 2, 3 }) { // the fourth needs another star
        stones[0]->level = level;
        // A stone of one star can go from level 2 to 3, so the lesson is due; at level 3 it can
        // rise no further and the lesson must wait.
        EXPECT_EQ(DueGuides::IsDue(kSpareStone), level < 3);
    }
}

TEST_F(TutorialJourney, TheLessonAboutASecondBeastTakesTheOneInAWard)
{
    StartAsVeteran();
    PlayAtHome({ 7500 });
    std::vector<Ptr<BeastInfo>>& beasts = BeastManager::Instance().beastInfoList;
    const auto fighter = BeastManager::Instance().GetBattleInfoBySubId(Beasts::kInBattle, Beasts::kLeadSlot);
    // Takes the first beast whose status is 0 and relies on the veteran owning at least one such.
    const auto other = *std::ranges::find(beasts, 0, &BeastInfo::battleStatus);
    other->battleStatus = Beasts::kInWard;
    other->battleSubId = 1;
    // The types are noted before the list is cut down to these two beasts and the guide is played.
    // With no idle beast left, the lesson has to take the one in the ward.
    const int types[] = { fighter->typeId, other->typeId };
    beasts = { fighter, other };
    PlayAtHome({ 7600 });
    for (int place = 1; place <= 2; ++place) {
        const auto beast = BeastManager::Instance().GetBattleInfoBySubId(Beasts::kInBattle, place);
        EXPECT_TRUE(beast && beast->typeId == types[place - 1]) << place;
    }
}

TEST_F(TutorialJourney, TheIdleChestsScarfIsPutOnAndGuidesLeadThroughTheForge)
{
    _shotPrefix = "gear";
    StartAsVeteran();
    Open(UIID_StageNew);
    Wait(2);
    // Played from the map, so PlayAtHome won't do. PlayGuide waits until no guide runs, which is
    // why the steps of the following guide 3700 are in _seenSteps as well.
    PlayGuide(4400);
    EXPECT_TRUE(_seenSteps.contains(3706)) << "the guide that follows";
    EXPECT_TRUE(NewBeeFingerManager::Instance().CheckAchieve(500000));
    GoHome();
    PlayAtHome({ 700000, 4700, 4800, 4900, 500000 });
}

TEST_F(TutorialJourney, SoulsAndEvolvingAreTaughtWhenTheyBecomePossible)
{
    _shotPrefix = "room";
    StartAsVeteran();
    OnServer([](Player& him) {
        for (ActionParam& animal : him.Records(Units::kAnimals)) {
            animal.Set("level", 15);
            // Only 10001 gets plenty of pieces; the others have one each. It is the animal that is
            // opened further down for the lesson about evolving.
            animal.Set("pieceCount", NumberOf(animal, "typeId") == 10001 ? 1000 : 1);
        }
    });
    ForgetGuide(6800);
    FollowToStep(6805);
    // Tapped by place and not by name, as a finger does it: the one tap has to end the talk and
    // press the lit button beneath.
    TapAt(Interface::Root().ToLocal(At("FR_Soul/BT_Okay").WorldPosition()));
    EXPECT_FALSE(Shows("FR_Soul/BT_Okay")) << "what is lit takes the tap that ends the talk";

    ForgetGuide(4600);
    Open(UIID_MyRoomNew);
    At("FR_Tree").GetAbove<UI_MyroomNew>()->Detail().Open({ 10001 }, UnitDetail::kLevelTab);
    FollowWholeGuide(4600);
}

TEST_F(TutorialJourney, TheSecondStarChestAndThePiggyAreTaught)
{
    _shotPrefix = "map";
    StartAsNewcomer();
    OnServer([](Player& him) {
        Rewards::Give(him, { { Rewards::kExperience, 20000 } });
        // Written straight into the record, so that eleven battles needn't be fought; stage 12 is
        // then the next one. The restart in ForgetGuide brings it all to the client.
        for (int stage = 1; stage <= 11; ++stage) {
            him.Records("stages").push_back({ { "stage_id", stage }, { "stars", "1,1,1" } });
        }
        him.Set("hangUpStage", 12);
    });
    ForgetGuide(3450);
    Open(UIID_StageNew);
    FollowWholeGuide(3450);
    EXPECT_GT(PlayerStages::Instance().ChapterGiftDic.Get(2).at(1), 0);

    ForgetGuide(5800);
    Open(UIID_Piggy, MakePtr<UIPanelOpenParamter>());
    FollowWholeGuide(5800);
    EXPECT_EQ(Top(), UIID_Main);
}

TEST_F(TutorialJourney, TheMapShowsTheChapterWhoseStarChestIsTaught)
{
    for (const int chapter : { 1, 2 }) {
        // Chapter 1 goes with guide 3250 and stages 1 to 6, chapter 2 with guide 3450 and stages 1
        // to 12. The stage to come is 7 or 13.
        const int guide = chapter == 1 ? 3250 : 3450, last = 6 * chapter;
        // A new player for each chapter, or the records of stages 1 to 6 would be pushed a second
        // time.
        StartAsNewcomer();
        OnServer([=](Player& him) {
            Rewards::Give(him, { { Rewards::kExperience, 20000 } });
            for (int stage = 1; stage <= last; ++stage) {
                him.Records("stages").push_back({ { "stage_id", stage }, { "stars", "1,1,0" } });
            }
            him.Set("hangUpStage", last + 1);
        });
        ForgetGuide(guide);
        Open(UIID_StageNew);
        FollowWholeGuide(guide);
        EXPECT_GT(PlayerStages::Instance().ChapterGiftDic.Get(chapter).at(static_cast<size_t>(chapter) - 1), 0);
    }
}

TEST_F(TutorialJourney, TheFirstWholeSoulIsWokenUnderTheFinger)
{
    _shotPrefix = "soul";
    StartAsNewcomer();
    OnServer([](Player& him) {
        Rewards::Give(him, { { Rewards::kExperience, 20000 } });
        for (int stage = 1; stage <= 18; ++stage) {
            him.Records("stages").push_back({ { "stage_id", stage }, { "stars", "1,1,1" } });
            // The condition serves as the count: 1 for stages 15, 16 and 18, and 0 for the rest.
            // The real victory in stage 19 below adds the last one needed.
            him.Did(Deeds::kStageWon, stage >= 15 && stage != 17, stage);
        }
    });
    ForgetGuide(5700);
    Util::LoadPVEBattleScene(19);
    WinBattle();
    FollowWholeGuide(5700);
}

TEST_F(TutorialJourney, AnOfferedHintLeadsToItsGuideOnlyWhenAccepted)
{
    constexpr int kSmelting = 600000;
    StartAsVeteran();
    NewBeeFingerManager::Instance().ShowRabbit(kSmelting);
    Tap("FR_NewbeeRabbit(Clone)/BT_Cancel");
    Wait(2);
    EXPECT_FALSE(Util::IsGuiding());
    // Declining one hint must also put off the other one about smelting, although that has a
    // number of its own.
    EXPECT_TRUE(NewBeeFingerManager::Instance().CheckIsInStayTime(1000000)) << "the two about smelting are one";
    NewBeeFingerManager::Instance().ShowRabbit(kSmelting);
    Tap("FR_NewbeeRabbit(Clone)/BT_Okay");
    // The last step is asked for as well, because right after the tap the guide may not have
    // begun, and "not guiding" would be true at once.
    FollowUntil("its end", [&] { return _seenSteps.contains(kSmelting + 4) && !Util::IsGuiding(); });
}

TEST_F(TutorialJourney, TheMapLeadsToTheFirstStarChestAndTheFirstLevelUp)
{
    StartAsNewcomer();
    OnServer([](Player& him) {
        // Only these three guides count as finished, so those of the map are still to come.
        him.Set("newbeeStr", "500;3000;3100");
        Rewards::Give(him, { { 30001, 8 } });
    });
    Restart();
    // Wins one stage after another until the chest's guide has begun, four at most. The loop may
    // also end by its limit, so the check after it decides.
    for (int stage = 1; !_seenSteps.contains(3251) && stage <= 4; ++stage) {
        Util::LoadPVEBattleScene(stage);
        WinBattle();
        Wait(3);
        Restart();
        Open(UIID_StageNew);
        Wait(1);
        FollowUntil("the chest's guide", [] { return !Util::IsGuiding(); });
    }
    EXPECT_TRUE(_seenSteps.contains(3252));
    FollowUntil("the level-up", [] { return GuideScript::AnimalLevel(10001) > 1 && !Util::IsGuiding(); });
    EXPECT_FALSE(Shows("FR_LevelUpAnimal(Clone)"));

    // Changes the pieces at the server and pushes the animal to the client; the pause lets the
    // message arrive. Animal 10001 has to be in his possession, as the result of Find is used
    // unchecked.
    const auto keepPieces = [&](int pieces) {
        OnServer([=](Player& him) {
            ActionParam& sheep = *Units::Find(him, Units::Animal, 10001);
            sheep.Set("pieceCount", pieces);
            Units::Push(him, Units::Animal, sheep);
        });
        Wait(0.5f);
    };
    keepPieces(50);
    GoHome();
    Open(UIID_StageNew);
    NewbeeGuide::Instance().TriggerReplayGuide(3600, true);
    FollowToStep(3604);
    // The pieces vanish after the lesson has begun with 50 of them, so its own tap meets a
    // shortage and must be answered with a message.
    keepPieces(0);
    Tap("BT_UpGrade_Center");
    EXPECT_TRUE(Says("卡片不足了"));
    Shot("lesson-too-few-pieces");
}

TEST_F(TutorialJourney, TheScriptsPathsLeadToWidgets)
{
    StartAsNewcomer();
    // Matches a single digit that is a whole part of a path: "list/3/BT" becomes "list/BT", while
    // "list/12/BT" stays as it is. The lookahead leaves the next slash in place.
    const std::regex kRowOfList(R"(/\d(?=/|$))");
    Node& shelf = Node::Make("Layouts");
    // Inactive before anything is built beneath it, so the layouts serve for searching only.
    shelf.SetActive(false);
    for (const DataNewbee2& step : TableNewbee2::Instance().Values()) {
        for (const std::string& path : { step.buttonPath(), step.dragEndPath }) {
            const size_t slash = path.find('/');
            if (slash != std::string::npos && !path.starts_with("UI_Main/Pets/")) { // the yard is filled later
                const std::string layout = path.substr(0, slash);
                // Each layout is built at its first use and found on the shelf by later steps.
                const Node& root = shelf.Find(layout) ? *shelf.Find(layout) : BuildLayout(layout, shelf);
                const std::string below = path.substr(slash + 1);
                const std::string inFirstRow = std::regex_replace(below, kRowOfList, ""); // rows are made later
                // The full path is tried first, since some numbered nodes belong to the layout;
                // only then the one without row numbers.
                EXPECT_TRUE(GuidePaths::Find(root, below, true) || GuidePaths::Find(root, inFirstRow, true))
                    << step.stepIndex << " " << path;
            }
        }
    }
    shelf.Destroy();
}

TEST_F(TutorialJourney, AGuideThatFindsNothingLetsGo)
{
    StartAsNewcomer();
    NewbeeGuide::Instance().TriggerReplayGuide(3250, true); // of the stage map
    Wait(1);
    EXPECT_FALSE(CanTap("BT_Room"));
    // Letting go happens in two stages: the finger is freed first, while the guide still counts as
    // running, and the guide itself ends later.
    WaitUntil("a free hand", [&] { return CanTap("BT_Room"); });
    EXPECT_TRUE(Util::IsGuiding());
    WaitUntil("its end", [] { return !Util::IsGuiding(); });

    Open(UIID_MissionAndAchieve);
    NewbeeGuide::Instance().TriggerReplayGuide(3250, true);
    WaitUntil("its end, away from home too", [] { return !Util::IsGuiding(); }, 12);
}

TEST_F(TutorialJourney, AGuideThatHasNothingToTeachLeavesRoomForAnOffer)
{
    StartAsVeteran({ .popUps = true });
    ForgetGuide(3000); // about the adventure, which he knows
    WaitUntil("an offer all the same", [&] { return Top() != UIID_Main; });
    // The guide is marked as finished though it had nothing to show, so it can't come up again and
    // block the offers.
    EXPECT_TRUE(GuideIsDone(3000));
}

TEST_F(TutorialJourney, HelpsShowOneAfterTheOther)
{
    StartAsNewcomer();
    UI_Newbee& help = *UIFactory::Instance().NewBee->Get<UI_Newbee>();
    // The same help twice on purpose: equal entries must queue up and not merge into one.
    help.AddToShow(1);
    help.AddToShow(1);
    Wait(0.2f);
    EXPECT_FALSE(Shows("an_left/last"));
    Tap("an_right/next");
    Shot("help");
    Tap("an_br/skip");
    // The first help was on its second page, which has a way back. That this is gone shows that
    // the second help starts from its own first page.
    EXPECT_FALSE(Shows("an_left/last")) << "the second begins";
    Tap("an_br/skip");
    EXPECT_FALSE(Shows("UI_Newbee"));
}

TEST_F(TutorialJourney, TheCardOfTheNextLessonLeadsToIt)
{
    StartAsNewcomer();
    Open(UIID_StageAccount);
    // The lesson just passed has to be set before the event, from which the page builds its
    // result. Lesson 2 thus leaves two cards marked as finished, and the third leads to 100003.
    GameConfige::stageID = 100002;
    EventManager::Instance().SendEvent(EID_StageAccount, MakePtr<Event_StageAccount>());
    WaitFor("TutoriaWin");
    Wait(1);
    Shot("lesson-passed");
    Tap("TutoriaWin");
    WaitFor("Tutorial_3/arrow");
    Wait(0.2f);
    Shot("lesson-cards");
    EXPECT_EQ(Count("SP_finish"), 2);
    Tap("Tutorial_3");
    EXPECT_EQ(GameConfige::stageID, 100003);
}
