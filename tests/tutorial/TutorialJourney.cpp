#include "app/GameRoot.h"
#include "core/player/PlayerData.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "screens/stages/UI_StageAccount.h"
#include "screens/tips/UI_Tips.h"
#include "screens/tutorial/guide/GuidePaths.h"
#include "screens/tutorial/guide/UI_Newbee.h"
#include "settings/GameConfige.h"
#include "standin/Rewards.h"
#include "tables/missions/TutorialTables.h"
#include "tests/tutorial/GuidedJourney.h"
#include "tutorial/DueGuides.h"
#include "tutorial/GuideScript.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIFactory.h"
#include "util/Shortcuts.h"
#include "util/battle/BattleStart.h"

namespace {

bool GuideIsDone(int guide) { return PlayerData::Instance().isNewbeeFinished(guide) && !Util::IsGuiding(); }

class TutorialJourney : public GuidedJourney {
protected:
    void SkipOnceOffered()
    {
        TapAt({ 0, 330 });
        Errors(); // a tap beside the finger is logged
        Tap("BT_SkipBigStep");
        WaitUntil("home", [&] { return !Util::IsSceneLoading() && Top() == UIID_Main; });
        Wait(3);
    }

    void ExpectTeamComplete()
    {
        for (const int animal : { 10002, 10003, 10005 }) {
            EXPECT_TRUE(GuideScript::HangsAnimal(animal)) << animal;
        }
        EXPECT_EQ(PlayerData::Instance().tutorialAwardList, (std::vector { 2, 2, 2, 2 }));
    }
};

class TutorialInLanguage : public TutorialJourney, public testing::WithParamInterface<bool> { };

}

TEST_P(TutorialInLanguage, TheFingerLeadsFromTheFirstShotToTheFirstStage)
{
    _reallyShoots = true;
    _shotPrefix = GetParam() ? "en" : "cn";
    StartAsBeginner({ .english = GetParam() });
    FollowUntil("the chest's guide", [] { return GuideIsDone(1500); });
    EXPECT_LT(_firstShotAt, 60);
    ExpectTeamComplete();
    EXPECT_TRUE(GuideScript::HangsBoard(10022));
    EXPECT_EQ(GuideScript::AnimalLevel(10002), 2);
    EXPECT_GT(PlayerData::Instance().UnitChestFinishedTimeDataList.at(0), 0);

    Restart();
    FollowUntil("the first stage", [] { return GuideIsDone(3100); });
    EXPECT_TRUE(_seenSteps.contains(3104));
}
INSTANTIATE_TEST_SUITE_P(Both, TutorialInLanguage, testing::Bool());

TEST_F(TutorialJourney, QuittingInEachGuideGoesOnAndDoublesNothing)
{
    StartAsBeginner();
    for (const int step : { 201, 501, 502, 503, 602, 702, 802, 901, 903, 1002, 1102, 1202, 1302, 1401 }) {
        FollowToStep(step);
        Relaunch();
    }
    FollowToStep(1401);
    ExpectTeamComplete();
    EXPECT_EQ(Asked(2433), 4);
    EXPECT_EQ(Asked(2133), 1);
}

TEST_F(TutorialJourney, SkippingInAPausedStepOrADragLeavesHomeWorking)
{
    for (const int step : { 201, 602 }) {
        StartAsBeginner();
        FollowToStep(step);
        EXPECT_EQ(Clock::Scale() < 0.01f, step == 201);
        SkipOnceOffered();
        EXPECT_EQ(Clock::Scale(), 1);
        EXPECT_FALSE(Util::IsGuiding());
        Restart();
        Wait(2);
        Tap("BT_Room");
        WaitUntil("the room", [&] { return Top() == UIID_MyRoomNew; });
    }
}

TEST_F(TutorialJourney, ALostLessonAndARefusedChestAreTriedAgain)
{
    StartAsBeginner();
    FollowUntil("the first lesson", [] { return Step() == 502; });
    LoseBattle();
    FollowToStep(502);
    Refuse(2433);
    FollowUntil("the claim", [&] { return Asked(2433) == 1; });
    AnswerAgain();
    Tap("UI_TutorialAccount/BT_OK"); // home, without the chest
    FollowToStep(602);
    EXPECT_EQ(PlayerData::Instance().tutorialAwardList.at(0), 2);
}

TEST_F(TutorialJourney, ANewFunctionIsShownOnce)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.Set("newbeeStr", Text::Replace(him.Text("newbeeStr"), ";4000;", ";")); });
    Restart();
    FollowUntil("its guide", [&] { return _seenSteps.contains(4002) && GuideIsDone(4000); });
    EXPECT_EQ(Top(), UIID_RankFight);
    Restart();
    EXPECT_EQ(DueGuides::AtHome(), 0);
}

TEST_F(TutorialJourney, EveryStepOfTheGuidesAtHomeFindsItsTarget)
{
    _shotPrefix = "guide";
    StartAsVeteran();
    for (const int guide : { 2800, 2900, 3000, 4000, 4100, 4200, 4300, 5000, 5100, 5200, 5300, 5500, 5600, 6100, 6200,
             6500, 6600, 6700, 6900, 7000, 7100, 7500, 7600, 7700, 7800, 7900, 500000 }) {
        NewbeeGuide::Instance().TriggerReplayGuide(guide, true);
        FollowUntil(Format("the end of {0}", guide), [] { return !Util::IsGuiding(); });
        for (int step = 1; GuideScript::Step(guide, step); ++step) {
            EXPECT_TRUE(_seenSteps.contains(guide + step)) << guide + step;
        }
        Wait(1);
        GoHome();
    }
}

TEST_F(TutorialJourney, TheMapLeadsToTheFirstStarChestAndTheFirstLevelUp)
{
    StartAsNewcomer();
    OnServer([](Player& him) {
        him.Set("newbeeStr", "500;3000;3100");
        Rewards::Give(him, { { 30001, 8 } });
    });
    Restart();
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
}

TEST_F(TutorialJourney, TheScriptsPathsLeadToWidgets)
{
    StartAsNewcomer();
    Node& shelf = Node::Make("Layouts");
    shelf.SetActive(false);
    for (const DataNewbee2& step : TableNewbee2::Instance().Values()) {
        for (const std::string& path : { step.buttonPath(), step.dragEndPath }) {
            const size_t slash = path.find('/');
            if (slash != std::string::npos) {
                const std::string layout = path.substr(0, slash);
                const Node& root = shelf.Find(layout) ? *shelf.Find(layout) : BuildLayout(layout, shelf);
                EXPECT_TRUE(GuidePaths::Find(root, path.substr(slash + 1), true)) << step.stepIndex << " " << path;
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
    WaitUntil("a free hand", [&] { return CanTap("BT_Room"); });
    EXPECT_TRUE(Util::IsGuiding());
    WaitUntil("its end", [] { return !Util::IsGuiding(); });
}

TEST_F(TutorialJourney, OneOfferPopsUpAtHomeAfterALogin)
{
    StartAsVeteran({ .popUps = true });
    WaitUntil("an offer", [&] { return Top() != UIID_Main; });
}

TEST_F(TutorialJourney, HelpsShowOneAfterTheOther)
{
    StartAsNewcomer();
    UI_Newbee& help = *UIFactory::Instance().NewBee->Get<UI_Newbee>();
    help.AddToShow(1);
    help.AddToShow(1);
    Wait(0.2f);
    EXPECT_FALSE(Shows("an_left/last"));
    Tap("an_right/next");
    Shot("help");
    Tap("an_br/skip");
    EXPECT_FALSE(Shows("an_left/last")) << "the second begins";
    Tap("an_br/skip");
    EXPECT_FALSE(Shows("UI_Newbee"));
}

TEST_F(TutorialJourney, TheCardOfTheNextLessonLeadsToIt)
{
    StartAsNewcomer();
    const auto param = MakePtr<OpenStageAccountPrama>();
    param->TutatialStageID = 100002;
    Open(UIID_StageAccount, param);
    WaitFor("Tutorial_3/arrow");
    Shot("lesson-cards");
    EXPECT_EQ(Count("SP_finish"), 2);
    Tap("Tutorial_3");
    EXPECT_EQ(GameConfige::stageID, 100003);
}
