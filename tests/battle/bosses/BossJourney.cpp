/*
 * Plays boss battles and other special stages through the real interface: a test starts as a
 * newcomer, enters a mode, waits for nodes by their path, taps them and compares the labels shown.
 * Enter picks the loader for the mode and returns once the main battle panel is there. Where play
 * alone would take too long, tests write straight into the GameManager and the mode managers,
 * which are singletons shared with the running scene. Such writes therefore come after Enter,
 * except for the data that loading itself reads.
 */
#include "app/BattleScene.h"
#include "battle/abilities/BeastBattleManager.h"
#include "battle/bosses/BombItem.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerUnits.h"
#include "features/modes/TrialTowerManager.h"
#include "tables/role/RoleTables.h"
#include "tables/role/TreasureTables.h"
#include "tests/battle/bosses/BossFixtures.h"
#include "tests/core/TableRows.h"
#include "tests/journey/Journey.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/battle/BattleStart.h"
#include "util/text/Colors.h"

namespace {

class BossJourney : public Journey {
protected:
    static GameManager& Field() { return *GameManager::Instance(); }
    // The stage number reaches just the world boss and the ordinary stages. The guild's boss, the
    // tower and the coop battle take theirs from the singletons, which is why ChooseBoss comes
    // first and the tower test sets CurrentBatttleID beforehand.
    void Enter(GameType type, int stage)
    {
        ChooseBoss(type);
        if (type == GameType::Stage_Boss) {
            Util::LoadBossBattle();
        } else if (type == GameType::Stage_Trial_Tower) {
            Util::LoadTrialTowerBattle();
        } else if (type == GameType::World_Boss) {
            Util::LoadWorldBossScene(stage);
        } else if (type == GameType::P2VE) {
            MakePtr<BattleScene>()->Load();
        } else {
            Util::LoadPVEBattleScene(stage);
        }
        WaitFor("UI_BattleMain");
    }
};

TEST_F(BossJourney, TheBalloonStageOpensItsTipAndCountsItsBalloons)
{
    StartAsNewcomer();
    Enter(GameType::Stage_balloon, 9);
    WaitFor("stage_09");
    Wait(0.5f);
    Shot("balloon-tip");
    // The tip holds the battle in Pause, so it has to be confirmed before a turn can be awaited.
    EXPECT_EQ(Field().GameState(), GameState::Pause);
    Tap("BT_OK/Sprite");
    AwaitTurn();
    Wait(1.5f);
    Shot("balloons");
    PlayBattle();
    EXPECT_EQ(Count("balloonPerfab/close"), 4);
}

TEST_F(BossJourney, AtNightTreasuresAreShownAndTheBeastCanBeHeldBack)
{
    StartAsNewcomer();
    // Column 0 is the id that treasureSkillList refers to, and column 1 is the name of the node on
    // screen: treasure 1 appears as FR_LeftPlayer/10200, treasure 2 as FR_LeftPlayer/10500.
    LoadRows(TableTreasureSkill::Instance(),
        { { { 0, "1" }, { 1, "10200" }, { 2, "5" }, { 3, "2" }, { 4, "21821" }, { 5, "21817" }, { 7, "icon-rune" },
              { 10, "2,6,20,3" } },
            { { 0, "2" }, { 1, "10500" }, { 2, "4" }, { 3, "1" }, { 4, "21821" }, { 5, "21817" }, { 7, "icon-bell" },
                { 10, "5,0,50,2" } } });
    LoadRows(TableRoleClothes::Instance(), { { { 0, "1" }, { 6, "hero_straw" } } });
    Enter(GameType::Stage_tree, 17);
    PlayerBattle& player = PlayerBattle::Instance();
    player._leftFormation->treasureSkillList = { 1, 2 };
    GiveBeasts(*player._leftFormation, { 32004, 32001, 32002 }, 3);
    GiveBeasts(*player._rightFormation, { 32003 }, 1);
    // The beasts were handed out after the battle had been entered, so the manager is released
    // here and the calls below work with one that knows them.
    BeastBattleManager::Release();
    WaitFor("FR_LeftPlayer/10200");
    Wait(2);
    Shot("treasures");
    WaitFor("stage_17", 20);
    Tap("stage_17/BT_OK/Sprite");
    WaitFor("nightMode");
    EXPECT_FALSE(Shows("FR_LeftPlayer/10500")); // its shield has been given
    Wait(2);
    Shot("night");
    Tap("FR_BeastLeft/SP_MainBeast");
    EXPECT_TRUE(BeastBattleManager::Instance().leftWait);
    // The second tap takes the waiting back. Without it the beast would still be held when its bar
    // is full, and its skill is awaited below.
    Tap("FR_BeastLeft/SP_MainBeast");
    BeastBattleManager::Instance().SetLeftPower(100);
    WaitUntil("the full bar", [&] { return Read("FR_BeastLeft/LB_Progress") == "100/100"; }, 4);
    Tap("10200/FR_Skill");
    Shot("treasure-info");
    // With this flag the fight goes on without taps, which leaves up to 60 seconds for the beast's
    // turn to come.
    Field().isTuoGuan = true;
    WaitFor("FR_BeastLeft/Particle_Skill", 60);
    Wait(0.65f);
    Shot("beast-skill");
}

TEST_F(BossJourney, WhomATreasuresRainStrikesHasHisOwnColoursBackAtTheFirstTurn)
{
    constexpr int kMeteors = 10801;
    StartAsNewcomer();
    Enter(GameType::Stage_tree, 1);
    PlayerBattle::Instance()._leftFormation->treasureSkillList = { kMeteors };
    // The twinkle colour on the last animal of the right side is the sign that the rain has
    // struck. A missing face counts as not blue, so the lambda can be polled while the scene is
    // still being built.
    const auto isBlue = [] {
        const Ref<AnimalFaces>& face = Field()._rightAnimalList.back()->Get<AnimalATKAndDamage>()->_face;
        return face && face->GetCurrentColor() == Util::ColorTwinkle;
    };
    WaitUntil("the rain", isBlue, 20);
    AwaitTurn();
    EXPECT_FALSE(isBlue());
}

TEST_F(BossJourney, AFightUnderWayStartsOverAtOnce)
{
    StartAsNewcomer();
    Enter(GameType::Stage_tree, 1);
    AwaitTurn();
    // Moves the counter away from 0, so that the 0 expected after the replay can come from nothing
    // but a fresh start.
    Field().SetTurns(2);
    Tap("an_tr/RePlay");
    AwaitTurn();
    EXPECT_EQ(Field().Turns(), 0);
}

TEST_F(BossJourney, BossesShowTheirHealth)
{
    StartAsNewcomer();
    Enter(GameType::Stage_Boss, 1);
    AwaitTurn();
    // ChooseBoss gave the guild's boss 12000 health, and 12000 / 20000 is the 60 percent shown.
    EXPECT_EQ(Read("FR_HPBar"), "12000/20000|60.00%");
    Tap("an_tr/RePlay");
    EXPECT_EQ(Field().GameState(), GameState::WaitingForLeftInput) << "the fight goes on behind the question";
    Tap("取消");
    Field().isTuoGuan = true;
    WaitUntil("the second round", [] { return Field().Turns() == 2; }, 60);
    Field().isTuoGuan = false;
    Wait(2);
    Shot("guild-boss");
    // 0.6 is the whole share the boss began with, 12000 of 20000, so the bar has to read zero and
    // the text for a defeated boss has to appear.
    Field().GuildBoss().Boss()->Get<BossItem>()->SetPool(0.6f);
    Wait(0.1f);
    EXPECT_EQ(Read("FR_HPBar"), "0/20000|0.00%");
    EXPECT_TRUE(Says("已击败"));
}

TEST_F(BossJourney, TheHealthLiesBelowTheUppermostBoardOnEachDisplay)
{
    constexpr float kAboveTheMiddle = 130;
    // The same height is expected at three widths, within one unit. The width is a setting of the
    // start, so the game begins anew for each of them.
    for (const int width : { 960, 1280, 1560 }) {
        StartAsNewcomer({ .width = width });
        Enter(GameType::Stage_Boss, 1);
        AwaitTurn();
        for (const char* part : { "FR_HPBar", "LB_BossName", "LB_Round" }) {
            EXPECT_NEAR(At(part).WorldPosition().y, kAboveTheMiddle, 1) << part << " at " << width;
        }
        Shot(Format("boss-{0}", width));
    }
}

TEST_F(BossJourney, DamageToTheWorldBossAddsUp)
{
    StartAsNewcomer();
    Enter(GameType::World_Boss, 1);
    AwaitTurn();
    WorldBossBattleManager& boss = WorldBossBattleManager::Instance();
    boss.SumDamage = 1234.9f;
    // A hit of 0 leaves the sum alone and just has the label brought up to date. The label cuts
    // the fraction off instead of rounding: 1234.9 is shown as 1234.
    boss.BossATK()->CheckWorldBossDamage(0);
    Wait(1.5f);
    Shot("world-boss");
    EXPECT_EQ(Read("an_b/FR_Damage"), "1234");
}

TEST_F(BossJourney, TheCoopBossHangsInTheMiddleWithItsItems)
{
    StartAsNewcomer();
    // The battle needs a second formation before the scene is loaded, and the player's own one
    // serves for it.
    PlayerBattle::Instance().enemyFormation = PlayerUnits::Instance().GetPlayerBattleFormation();
    Enter(GameType::P2VE, 1);
    Wait(1);
    P2VEBattleManager::Instance().SpawnBomb(BombType::food);
    // The start is released by hand, after the bomb is in place, so that the turn awaited next can
    // begin.
    Field()._canStartGame = true;
    AwaitTurn();
    Wait(2.5f);
    Shot("coop-boss");
    EXPECT_EQ(Read("FR_HPBar"), "570/570|100.00%");
}

TEST_F(BossJourney, TheTowersNextFloorComesOnItsOwnLayers)
{
    StartAsNewcomer();
    TrialTowerManager::Instance().CurrentBatttleID = 1;
    Enter(GameType::Stage_Trial_Tower, 1);
    AwaitTurn();
    // Collects the layer of each node under the right root by name and picks three of them. Where
    // a name occurs twice the later node wins, and a name that isn't found reads as layer 0.
    const auto layers = [] {
        std::map<std::string, int> found;
        Field()._rightRoot->Walk([&](Node& node) { found[node.Name()] = node.Layer(); });
        return std::array { found["arm_hang"], found["pelkoBody"], found["massL"] };
    };
    const auto before = layers();
    const size_t own = Field()._leftAnimalList.size();
    // One of the winners falls too. That makes it visible below that the new floor brings back the
    // fallen as well as keeping the number of animals.
    Field()._leftAnimalList.front()->Get<ATKAndDamage>()->Hp = 0;
    for (const Ref<Node>& animal : Field()._rightAnimalList) {
        animal->Get<ATKAndDamage>()->Hp = 0;
    }
    WaitFor("FR_AutoAccount", 20);
    EXPECT_EQ(Field()._leftAnimalList.size(), own) << "the winners stay until the new floor is there";
    EXPECT_FALSE(Shows("an_center/combos/[0]")) << "it would stick out behind the board";
    Wait(1.2f);
    Shot("tower");
    EXPECT_TRUE(std::ranges::all_of(
        Field()._leftAnimalList, [](const Ref<Node>& animal) { return animal->Get<ATKAndDamage>()->Hp > 0; }));
    EXPECT_EQ(Field()._leftAnimalList.size(), own);
    // Leaving is asked for and then cancelled, so the climb goes on from the same board with the
    // continue button.
    Tap("an_tr/Back");
    Tap("Fr_OkayCancel/BT_Cancel");
    Tap("LB_Contine");
    AwaitTurn();
    Wait(1.5f);
    Shot("tower-2");
    // The enemies of the second floor are new nodes, and their parts have to lie on the same
    // layers as those of the first.
    EXPECT_EQ(layers(), before);
    EXPECT_EQ(Read("an_tl/FR_HeadStage/LB_Stage"), "第2层");
}

}
