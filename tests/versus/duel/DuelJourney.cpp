/*
 * Plays duels against opponents whom the program moves, and checks what becomes of scores,
 * experience, goals and pages. Tests usually start an account, search, wait for a turn or go
 * straight to the end of the battle, and let AwaitSettlement see the result answered before they
 * read the numbers. OnServer changes the player's record behind the client's back, so a Restart
 * commonly follows to load it. A Restart before a second reading shows that a value was kept and
 * not merely displayed.
 */
#include "tests/versus/duel/DuelJourney.h"

#include "app/GameRoot.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "battle/Shorthand.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/BattleTally.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerUnits.h"
#include "features/missions/AchievementManager.h"
#include "features/shops/UserBuffManager.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/MatchingRequests.h"
#include "net/services/UserBuffService.h"
#include "screens/tips/UI_Tips.h"
#include "settings/Animals.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "standin/Player.h"
#include "standin/Rewards.h"
#include "standin/items/bag/Gear.h"
#include "standin/room/Units.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tables/missions/MissionTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Price.h"
#include "util/Shortcuts.h"
#include "util/text/Language.h"
#include "util/text/ServerText.h"

#include <nlohmann/json.hpp>

void DuelJourney::Search(GameType type)
{
    // Set before the request, so that the type is in place when the reply opens the page of the
    // search.
    PlayerScores::Instance().Cur_Matching_GameType = type;
    NetManager::JoinMatching(
        static_cast<int>(type), [](Ptr<ActionResult>) { UI_Tips::Instance()->StartPlayBattleMatch(); });
    Settle();
}

void DuelJourney::AwaitSettlement()
{
    // The battle's key is empty once the result has been answered. Called while the key is already
    // empty, this wouldn't wait for anything.
    WaitUntil("the reply to the result", [] { return GameConfige::BattleKey().empty(); }, 30);
    Settle();
    EXPECT_FALSE(UIFactory::Instance().NetMask->Active());
}

void DuelJourney::AwaitHome()
{
    const SceneLoadManager& scenes = SceneLoadManager::Instance();
    // The scene alone isn't enough, for it may be current while loading still goes on.
    WaitUntil("the home scene", [&] { return scenes.GetCurrentScene<MainScene>() && !scenes.IsLoading(); }, 70);
    Settle();
    EXPECT_FALSE(UIFactory::Instance().NetMask->Active());
}

// Changes the formation in use and the units it names on the server, then restarts so that the
// client loads them. Each unit that hangs in the formation must exist in the player's records, as
// the result of the search for it is used unchecked.
void DuelJourney::DressTeam(int strength, int stars)
{
    constexpr int kGold = 16501, kParts = 4;
    OnServer([=](Player& him) {
        auto formation = nlohmann::json::parse(him.Formation());
        for (const auto& [kind, list] : { std::pair { Units::Animal, "actorList" }, { Units::Board, "boardList" } }) {
            for (auto& hung : formation[list]) {
                const int type = hung["TypeID"];
                ActionParam& unit = *Units::FindInEitherForm(him, kind, type);
                // Plain boards and those who are heroes already keep their type and stars, but
                // they still get the gear below.
                if (type != Units::kPlainBoard && type < Units::kFirstHero) {
                    Units::Evolve(him, kind, unit);
                    unit.Set("star", stars);
                    // Read after Evolve and written back, so that the formation names the same
                    // type as the unit's own record.
                    hung["TypeID"] = NumberOf(unit, "typeId");
                    hung["Star"] = stars;
                }
                std::vector<int> worn;
                for (int part = 0; part < kParts; ++part) {
                    // Animals wear 16501 to 16504 and boards 16505 to 16508, each piece newly
                    // added for its wearer.
                    Gear::Piece& piece = Gear::Add(him, kGold + part + (kind == Units::Board ? kParts : 0));
                    piece.strongLevel = strength;
                    worn.push_back(piece.uid);
                }
                unit.Set("equips", ServerText::Joined(worn));
            }
        }
        // The JSON is only a parsed copy, so it has to be stored again under the number of the
        // formation in use: formation_info_str2 for number 2.
        him.Set(Format("formation_info_str{0}", him.Int("formation_id")), formation.dump());
    });
    Restart();
}

// Fallen parts are left out, so an id that is missing from a later reading has fallen in between.
DuelJourney::Life DuelJourney::LifeOfSide(bool left)
{
    Life life;
    for (const Ref<ATKAndDamage>& part : Battle().Parts(left)) {
        if (part && part->Hp > 0) {
            life[part->ATKID] = part->Hp;
        }
    }
    return life;
}

// The numbers from before the duel are copied, because the reference to PlayerScores shows the new
// ones as soon as they arrive.
TEST_F(DuelJourney, ALonePlayerBeatsARobotAndIsPaidOnce)
{
    StartAsVeteran();
    const PlayerScores& player = PlayerScores::Instance();
    const int score = player.Score_normal, wins = player.SumWin;
    Search();
    Wait(1.3f);
    Shot("matching");
    WaitUntil("the way to the duel", [] { return Util::IsSceneLoading(); }, 30);
    Wait(0.2f);
    EXPECT_TRUE(Shows("UI_Tips/FR_MainPanel")) << "the page of the search isn't seen again";
    WinBattle();
    EXPECT_FALSE(Shows("UI_Tips/FR_MainPanel"));
    AwaitSettlement();
    EXPECT_TRUE(GameConfige::_isPlayWithAI);
    EXPECT_EQ(player.Score_normal, score + 30);
    EXPECT_EQ(player.SumWin, wins + 1);
    EXPECT_EQ(player.CurWinStreak, 1);
    EXPECT_GT(PlayerShops::Instance().UnitChestIDList[3], 0);

    // The same victory is reported once more by hand. The score must stay at 30 above the start
    // and not reach 60.
    NetManager::SendBattleResult(true, 0, 0, "", "", 1);
    Settle();
    EXPECT_EQ(player.Score_normal, score + 30);
    // Taken before the restart, to check that the favourite animal known afterwards is one of
    // those that fought.
    const auto team = PlayerUnits::Instance().GetCurrentPlayerFormation()->actorsDic;
    Restart();
    EXPECT_TRUE(std::ranges::any_of(
        team, [](const auto& entry) { return entry.value->typeId == PlayerProfile::Instance().FavoriteAnimalID; }));
}

// Compares the achievement shown after the battle with the progress that the client knows after a
// restart.
TEST_F(DuelJourney, TheResultCountsTheBattleTowardsTheAchievementThatItShows)
{
    StartAsNewcomer();
    Search(GameType::Relex);
    WinBattle();
    WaitFor("FR_Achievement", 30);
    Tap("LevelUp/BT_OK"); // the first victory brings level 3
    Wait(3); // until the server has told what it counts
    // Both texts are read now because the restart takes the page away.
    const std::string name = Read("FR_Achievement/LB_Name"), progress = Read("FR_Achievement/FR_Bar");
    Restart();
    const auto& rows = TableAchievement::Instance().Values();
    // The page gives only a name, so the row is found by the same words in the table.
    const auto shown = std::ranges::find_if(rows, [&](const auto& row) { return Kit::Words(row.name_id) == name; });
    ASSERT_NE(shown, rows.end());
    const int counted = AchievementManager::Instance().GetAchievementProgress(static_cast<int>(shown->id));
    EXPECT_GT(counted, 0);
    EXPECT_EQ(progress, Format("{0}/{1}", counted, shown->analysis_count));
}

TEST_F(DuelJourney, AQuickDuelTellsTheStreakOfWinsAndNoExperienceOfTheDay)
{
    StartAsNewcomer();
    // With two wins on record, the coming victory carries a streak on instead of beginning one.
    OnServer([](Player& him) { him.Set("cur_win_streak_counts", 2); });
    const int64_t before = PlayerLevel::Instance().Exp;
    Search(GameType::Relex);
    WaitFor("GameStart/FR_Head_l", 30);
    Wait(2);
    Shot("quick-duel-begins");
    WinBattle();
    WaitFor("4_WIN/Multiple", 30);
    Wait(2);
    Shot("quick-duel-won");
    EXPECT_GT(PlayerLevel::Instance().Exp, before);
    EXPECT_FALSE(Shows("Exp_Num"));
}

// Plays the same duel twice and reads the same goal after each. The first must leave it at 0 of
// 10, the second must not.
TEST_F(DuelJourney, ABeginnersDuelsCountForHisGoalsFromTheSixthOn)
{
    StartAsNewcomer();
    SetClock("2027-01-05 10:00"); // duels are goals from the second day on
    const auto animalsAfterDuel = [this] {
        Search(GameType::Relex);
        WinBattle();
        AwaitSettlement();
        // The page of a new level comes only after some duels, and it has to be closed before the
        // buttons of the result are tapped.
        if (Shows("LevelUp")) {
            Tap("LevelUp/BT_OK");
        }
        Tap("5_BUTTONS/1");
        AwaitHome();
        Open(UIID_NewbeeTarget);
        Tap("身手");
        return Read("对战中打落10只动物/LB_TargetNum");
    };
    EXPECT_EQ(animalsAfterDuel(), "(0/10)");
    // Five wins on record make the next duel the sixth.
    OnServer([](Player& him) { him.State<DuelRecord>().relaxedWins = 5; });
    Restart();
    EXPECT_NE(animalsAfterDuel(), "(0/10)");
}

TEST_F(DuelJourney, ABeginnersNextMatchIsSearchedBeforeTheIslandOfMatchesOpens)
{
    StartAsNewcomer();
    Search(GameType::Relex);
    WinBattle();
    AwaitSettlement();
    EXPECT_EQ(PlayerLevel::Instance().Level, 3);
    Tap("LevelUp/BT_OK"); // over the result
    Tap("5_BUTTONS/5");
    // The first search is counted too, so a count of two means that the button has asked again.
    WaitUntil("the next search", [&] { return Asked(2001) == 2; });
}

// Tries a score of 0 and one of 5000 with the same animals, so that only the score differs between
// the rounds.
TEST_F(DuelJourney, ARobotHasNearlyThePlayersLevelsWhateverHisScore)
{
    constexpr int kLevel = 15, kBeginnersDuels = 20;
    for (const int score : { 0, 5000 }) {
        StartAsNewcomer();
        OnServer([=](Player& him) {
            him.State<DuelRecord>().relaxedWins = kBeginnersDuels;
            him.Set("score_normal", score);
            for (ActionParam& animal : him.Records(Units::kAnimals)) {
                animal.Set("level", kLevel);
            }
        });
        Restart();
        Search(GameType::Relex);
        AwaitTurn();
        for (const auto& [place, animal] : PlayerBattle::Instance().enemyFormation->actorsDic) {
            // With the player's animals at level 15, the robot's may reach 19 at the highest.
            EXPECT_LT(animal->level, kLevel + 5) << place << " at " << score;
        }
    }
}

// Two duels show both ends: without gear and five-star units the robot has none either, and with
// them it has as many as the player.
TEST_F(DuelJourney, ARobotHasStarsAndGearLikeThePlayers)
{
    constexpr int kStrength = 40, kStars = 5;
    // Counts animals and boards together, and only those with exactly five stars.
    const auto starred = [](const FormationData& team) {
        const auto has = [](const auto& place) { return place.value->star == kStars; };
        return std::ranges::count_if(team.actorsDic, has) + std::ranges::count_if(team.boardsDic, has);
    };
    const auto attack = [](bool left) { return Battle().Animals(left).at(0)->Get<ATKAndDamage>()->Get动物攻击(); };
    StartAsVeteran();
    OnServer([](Player& him) {
        for (ActionParam& animal : him.Records(Units::kAnimals)) {
            animal.Set("equips", std::string());
        }
    });
    Restart();
    Search();
    AwaitTurn();
    EXPECT_EQ(starred(*PlayerBattle::Instance().enemyFormation), 0);
    EXPECT_EQ(attack(!GameManager::IsLocalLeft()), 0);

    StartAsVeteran();
    DressTeam(kStrength, kStars);
    Search();
    AwaitTurn();
    const auto own = starred(*PlayerUnits::Instance().GetPlayerBattleFormation());
    EXPECT_GE(own, 6);
    EXPECT_EQ(starred(*PlayerBattle::Instance().enemyFormation), own);
    const float strength = attack(GameManager::IsLocalLeft());
    // The robot's attack may differ by half of the player's own: against 100, anything from 50 to
    // 150 will do.
    EXPECT_NEAR(attack(!GameManager::IsLocalLeft()), strength, strength / 2);
}

TEST_F(DuelJourney, AVictoryWhoseVerdictNeverComesCountsAllTheSame)
{
    constexpr int kVerdict = 1012;
    StartAsVeteran();
    const int score = PlayerScores::Instance().Score_normal;
    Search();
    AwaitTurn();
    // Has to come before the victory is told, so that the request which follows stays without an
    // answer.
    Ignore(kVerdict);
    Battle().OnNetVictory();
    WaitFor("8_Replay/1", 20);
    Wait(1);
    Shot("verdict-never-came");
    EXPECT_TRUE(Shows("LB_Kept"));
    EXPECT_EQ(Asked(kVerdict), 1) << "the line may only be slow";
    // Answers must flow again before he goes home, for the score is expected to rise only after
    // that.
    AnswerAgain();
    Tap("8_Replay/1");
    AwaitHome();
    Wait(2);
    EXPECT_EQ(PlayerScores::Instance().Score_normal, score + 30);
    Restart();
    // The second reading comes from a fresh start. A victory counted twice would show as 60 more.
    EXPECT_EQ(PlayerScores::Instance().Score_normal, score + 30);
}

TEST_F(DuelJourney, WhatItCountedGoesOutBeforeTheGameIsLeft)
{
    constexpr int kAchievements = 2043;
    StartAsVeteran();
    Search();
    WinBattle();
    WaitUntil("the result", [] { return GameConfige::BattleKey().empty(); });
    // The battle is settled but its counts haven't been sent, which is what gives the pause below
    // something to send.
    EXPECT_EQ(Asked(kAchievements), 0);
    // Leaving the game is what sends the counts, and the short wait allows them only a moment to
    // go out.
    GameRoot::Root()->OnAppPause(true);
    Wait(0.04f);
    EXPECT_EQ(Asked(kAchievements), 1);
    GameRoot::Root()->OnAppPause(false);
    Errors(); // a service is missed on the way back
}

TEST_F(DuelJourney, WhoStaysAwayFromARobotLosesAtOnce)
{
    StartAsVeteran();
    const int score = PlayerScores::Instance().Score_normal;
    Search();
    AwaitTurn();
    Open(FriendView); // a friend's message leads there
    // The robot's duel goes on without him while another page is open, and his absence alone must
    // bring him home as the loser.
    StayAway(30);
    AwaitHome();
    // Reads the message that this absence is expected to leave among the errors.
    EXPECT_TRUE(Text::Contains(Errors(), "lasted too long"));
    EXPECT_EQ(PlayerScores::Instance().Score_normal, score - 20);
    Restart();
    EXPECT_EQ(PlayerScores::Instance().Score_normal, score - 20);
}

// Giving up costs the same 20 points as staying away, yet the experience must still grow.
TEST_F(DuelJourney, WhoGivesUpAgainstARobotLosesAndGetsTheExperienceOfADefeat)
{
    StartAsVeteran();
    const int score = PlayerScores::Instance().Score_normal;
    const int64_t experience = PlayerLevel::Instance().Exp;
    Search();
    AwaitTurn();
    Tap("an_tl/FR_Head");
    Tap("BT_TouXiang");
    Tap("确定");
    AwaitSettlement();
    Wait(2);
    Shot("given-up");
    EXPECT_EQ(PlayerScores::Instance().Score_normal, score - 20);
    EXPECT_GT(PlayerLevel::Instance().Exp, experience);
    // One request for the whole surrender, so the defeat isn't reported twice.
    EXPECT_EQ(Asked(1005), 1);
}

// The question whether to give up is opened while the duel still runs, and confirmed only after
// the other side has lost all its hit points. The victory must stand.
TEST_F(DuelJourney, AWonDuelCantBeGivenUp)
{
    StartAsVeteran();
    Search();
    AwaitTurn();
    Tap("an_tl/FR_Head");
    Tap("BT_TouXiang");
    for (const Ref<ATKAndDamage>& part : ATKList(Battle().Parts(!GameManager::IsLocalLeft()))) {
        part->Hp = 0;
    }
    CameraManager::Instance().SetLookAtPos(
        Battle().Animals(!GameManager::IsLocalLeft()).at(0)->Get<ATKAndDamage>()->GetBodyTrans());
    Tap("确定");
    AwaitSettlement();
    EXPECT_TRUE(Battle().HasWon());
}

TEST_F(DuelJourney, ARankedShieldSavesThePointsOfSevenDefeats)
{
    constexpr int kProtection = UserBuffAdapter::RankProtection;
    StartAsVeteran();
    UserBuffService::GainBuff(UserBuffRankProtectionAdapter::kItem, 1);
    Settle();
    const int score = PlayerScores::Instance().Score_normal;
    Search();
    LoseBattle();
    AwaitSettlement();
    Wait(2);
    Shot("shielded");
    // An unshielded defeat costs 20 points, as the tests above show, so an unchanged score means
    // that the shield took it.
    EXPECT_EQ(PlayerScores::Instance().Score_normal, score);
    const auto shield = UserBuffManager::Instance().UserBuffAdapters.Find(kProtection);
    ASSERT_TRUE(shield);
    // One item gives seven defeats, and this one leaves six. The cast relies on the key, under
    // which the adapter of this type is kept.
    EXPECT_EQ(static_cast<const UserBuffRankProtectionAdapter&>(**shield).Count, 6);
}

TEST_F(DuelJourney, AFriendWhomTheProgramPlaysTakesHisRevenge)
{
    constexpr int kInvented = 501;
    StartAsVeteran();
    NetManager::RequestInvateIntoFight(kInvented, GameType::FairBattle, true, false);
    AwaitTurn();
    // Kept from the first duel, since the revenge must be against the same name.
    const std::string friendly = PlayerBattle::Instance().enemyName;
    WinBattle();
    AwaitSettlement();
    // Keeps tapping a free spot until the button can be tapped, as the pages of the result come
    // one after another.
    WaitUntil("the buttons", [this] {
        TapAt({ 0, -330 });
        return CanTap("5_BUTTONS/1.5");
    });
    Tap("5_BUTTONS/1.5");
    Wait(4);
    AwaitTurn();
    EXPECT_EQ(PlayerBattle::Instance().enemyName, friendly);
    EXPECT_FALSE(Battle().IsOver());
}

TEST_F(DuelJourney, TheNextRankedMatchIsSearchedAtOnce)
{
    StartAsVeteran();
    Open(UIID_RankFight);
    Tap("BT_Battle");
    AwaitTurn();
    LoseBattle();
    AwaitSettlement();
    WaitUntil("the buttons", [this] {
        TapAt({ 0, -330 });
        return CanTap("5_BUTTONS/5");
    });
    Tap("5_BUTTONS/5");
    // Two requests in all: one from the page of ranked fights, one from the button after the
    // defeat.
    WaitUntil("the next search", [this] { return Asked(2001) == 2; });
}

TEST_F(DuelJourney, ASearchEndsByItsButtonOrAfterAMinute)
{
    StartAsVeteran();
    Search();
    Tap("取消");
    // Waits on after the cancelling, so that a match which still came through would show by
    // leaving the main page.
    Wait(8);
    EXPECT_FALSE(UI_Tips::Instance()->Matching());
    EXPECT_EQ(Top(), UIID_Main);

    Search(GameType::Duel); // nobody is ever found for it
    // Just past the minute, so that the search has run out by itself and its message can still be
    // seen.
    Wait(60.3f);
    EXPECT_FALSE(UI_Tips::Instance()->Matching());
    EXPECT_TRUE(Says("匹配超时！"));
}
