/*
 * Checks the texts in which battles, replays and formations travel, mostly by writing a value,
 * reading it back and comparing. These formats rely on separators and leading counts, so the tests
 * also feed them names that contain separators and lists shorter than their count, which must
 * throw. The other tests cover the aiming arc and the rules that fill, upgrade and level a
 * formation. Much of the state lies in shared player objects and GameConfige, which the tests set
 * up before a call and change again before reading back.
 */
#include "battle/sync/SyncRecords.h"
#include "core/player/FormationData.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PropRecords.h"
#include "core/player/RecordData.h"
#include "features/social/PlayerDisplayInfo.h"
#include "settings/GameConfige.h"
#include "tests/core/PlayerFixture.h"
#include "tests/tables/LoadTables.h"
#include "util/battle/Aim.h"
#include "util/battle/BattleSync.h"
#include "util/room/FormationJson.h"
#include "util/room/FormationRules.h"
#include "util/text/Language.h"

#include <set>

namespace {

TEST(BattleSyncTest, AttackTravelsAsText)
{
    AttackNetInfo shot;
    // 0.0005 is too small for the text's precision and is written as 0.
    shot._dir = { 1, 0.0005f, 0 };
    shot._magnitude = 3.25f;
    shot._pelkoID = 7;
    // The zeros at the end stand where lists are empty; each field, the last one too, is followed
    // by the separator.
    EXPECT_EQ(Util::ConvertToString_AttackInfo(shot, ','), "1,0,0,3.25,7,0,0,0,0,0,");

    // A position without a matching velocity, to see what the reader gets in its place.
    shot._propPosList = { { 12.505f, -3.5f, 4, 1 } };
    RigidbodyStateInfo body { ._psoID = 3, ._angularVelocity = { 0.0001f } };
    // The angular velocity has fewer entries than the other lists, and its 0.0001 is rounded to 0.
    body._velocity = body._worldPos = body._worldRot = { { 1.5f, 2, 0 } };
    shot._objList = { body };
    const std::string text = Util::ConvertToString_AttackInfo(shot, ',');
    const Ptr<AttackNetInfo> read = Util::ConvertToInfo_AttackInfo(text, ',');
    EXPECT_EQ(read->_propVelocityList.at(0).y, -100); // its speed wasn't known
    EXPECT_EQ(read->_objList.at(0)._angularVelocity.at(0), 0);
    // Writing what was read gives the same text, so rounding happens once and does not drift with
    // each transfer.
    EXPECT_EQ(Util::ConvertToString_AttackInfo(*read, ','), text);
    // In turn: no fields at all, a count of 5 with no entries behind it, and a field that is not a
    // number.
    for (const std::string_view broken : { "", "1,0,0,3.25,7,0,0,0,0,5,", "1,0,0,x,7,0,0,0,0,0," }) {
        EXPECT_THROW(Util::ConvertToInfo_AttackInfo(broken, ','), std::invalid_argument) << broken;
    }
}

TEST(BattleSyncTest, NobodyDiesOfRounding)
{
    AttackOverNetInfo state;
    // 0.4 would round to 0 and kill a living animal, so it is raised to 1. A true 0 must stay 0,
    // and 1.5 passes unchanged.
    state._hpInfoList = { { .atkID = 1001, .hp = 0.4f }, { .atkID = 1002, .hp = 0 }, { .atkID = 1003, .hp = 1.5f } };
    state._hpInfoList[0].continueDamageList = { { ._damage = 0.0004, ._damageCounts = 2 } };
    state._beastPower = 9;
    // Writing also rounds the sender's own state, which is why the damage of 0.0004 is found as 0
    // in state itself further down.
    const auto read = Util::ConvertToInfo_SyncAttackInfo(Util::ConverToString_SyncAttackInfo(state, ','), ',');
    EXPECT_EQ(read->_hpInfoList.at(0).hp, 1);
    EXPECT_EQ(read->_hpInfoList.at(1).hp, 0);
    EXPECT_EQ(read->_hpInfoList.at(2).hp, 1.5f);
    EXPECT_EQ(state._hpInfoList[0].continueDamageList[0]._damage, 0); // both sides go on with the same
    EXPECT_EQ(read->_beastPower, 9);
}

class ReplayTest : public PlayerFixture { };

TEST_F(ReplayTest, ReadsBackWhatABattleHasRecorded)
{
    PlayerBattle& player = PlayerBattle::Instance();
    // The player is made the left side of the recorded battle.
    PlayerProfile::Instance().ID = player._leftUserID = 100000007;
    // The comma and the dollar sign separate fields and sections of the replay, so inside a name
    // they have to go.
    player._leftName = player._rightIcon = "a,b$c"; // another client may send any
    player._leftScore = "1000";
    player._rightScore = "5000"; // of a robot
    player._leftFormation = MakePtr<FormationData>();
    player._rightFormation = MakePtr<FormationData>();
    player._rePlayKey = "key";
    player._rePlayBattleDataDic.Clear();
    // The recorded entries contain commas and ampersands themselves and must come back unchanged,
    // under the same two keys.
    player._rePlayBattleDataDic[0] = { { 1, "shot,&shot," }, { 2, "state&state" } };
    player._rePlayBattleDataDic[1] = { { 2, "end&end" } };
    // The recorder writes its text into this object, so it has to exist first.
    player.CurRecordData = MakePtr<PlayerBattle::RecordData>();
    GameConfige::_specialTypeList = { SpecialGameType::月亮, SpecialGameType::狙击 };
    GameConfige::_gameType = GameType::Rank;
    GameConfige::AI_ATTACK_COE = 0.5f;
    Util::RecodeReplayData();
    const std::string_view header = Text::SplitViews(player.CurRecordData->str_replayData, '$').front();
    // Had the comma in the name survived, the header would split into more than 19 fields.
    EXPECT_EQ(Text::SplitViews(header, ',').size(), 19u);
    const std::string packed = Util::GetCompressString(player.CurRecordData->str_replayData);
    // Changed after recording, so that the 0.5 found later can only come from the replay.
    GameConfige::AI_ATTACK_COE = 1;

    Util::ReadReplayData(Util::GetDecompressString(packed));
    // Each separator has become a space.
    EXPECT_EQ(player._leftName, "a b c");
    // The robot's 5000 is not kept; the replay gives 1200.
    EXPECT_EQ(player._rightScore, "1200");
    EXPECT_EQ(player._rePlayBattleDataDic.Get(0).Get(1), "shot,&shot,");
    EXPECT_FALSE(player._rePlayBattleDataDic.Get(1).Contains(1));
    EXPECT_EQ(player._rePlayBattleDataDic.Get(1).Get(2), "end&end");
    EXPECT_EQ(GameConfige::_specialTypeList.size(), 2u);
    EXPECT_EQ(GameConfige::AI_ATTACK_COE, 0.5f);
    // The list is shared with other tests and is emptied again.
    GameConfige::_specialTypeList.clear();
    EXPECT_THROW(Util::GetDecompressString("nothing"), std::invalid_argument);
}

TEST(AimTest, FindsTheArcToATarget)
{
    constexpr float kG = -9.81f;
    // The result holds the angle in x and the flight time in y. At speed 20 the reach is 400 /
    // 9.81 ≈ 40.8, so a target at 30 can be hit at about 23.7° or 66.3°.
    const Vec2 flat = Util::formulaProjectile(30, 0, 20, kG, false);
    const Vec2 steep = Util::formulaProjectile(30, 0, 20, kG, true);
    EXPECT_GT(steep.x, flat.x);
    // Both answers are put back into the equations of motion: after that time the shot must be 30
    // away and at height 0.
    for (const auto& [angle, time] : { std::pair(flat.x, flat.y), std::pair(steep.x, steep.y) }) {
        EXPECT_NEAR(20 * std::cos(angle) * time, 30, 0.01);
        EXPECT_NEAR(20 * std::sin(angle) * time + kG * time * time / 2, 0, 0.01);
    }
    // At speed 10 the reach is only 100 / 9.81 ≈ 10.2; a zero vector says that no arc exists.
    EXPECT_EQ(Util::formulaProjectile(30, 0, 10, kG, false), Vec2()); // out of reach
}

class FormationRulesTest : public PlayerFixture { };

TEST_F(FormationRulesTest, FormationFollowsTheOwnedUnits)
{
    // The animal is owned both as 10001 and as its hero 20001, which has the higher level.
    OwnAnimal(10001, 2);
    OwnAnimal(20001, 5);
    const auto texts = PlayerUnits::Instance().GetDefualtFormationStr(false);
    PlayerUnits::Instance().SetRoleInfo(texts[0], texts[1], texts[2], 1, 500);
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    // Everything else is removed, so that the only possible change is the one at place 5.
    formation->boardsDic.Clear();
    formation->actorsDic.Clear();
    formation->actorsDic[5] = MakePtr<NewActorData>();
    formation->actorsDic[5]->typeId = 10001;
    formation->actorsDic[5]->posId = 5;
    // The result tells whether the formation was changed: true for the exchange, false on the
    // second call, when nothing is left to do.
    EXPECT_TRUE(Util::CheckTreeAllowed());
    EXPECT_EQ(formation->actorsDic[5]->typeId, 20001); // the hero takes its place
    EXPECT_EQ(formation->actorsDic[5]->level, 5);
    EXPECT_EQ(formation->actorsDic[5]->posId, 5);
    EXPECT_FALSE(Util::CheckTreeAllowed());
}

TEST_F(FormationRulesTest, RandomOpponentsAreWholeAndGainLevelsEvenly)
{
    LoadTables();
    const auto levels = [](const auto& units) {
        int sum = 0;
        for (const auto& [place, unit] : units) {
            sum += unit->level;
        }
        return sum;
    };
    // The formation is drawn at random, so several draws are checked.
    for (int draw = 0; draw < 10; ++draw) {
        const Ptr<FormationData> formation = Util::GetJosnToFormationData(Util::RandomAIFormation(0));
        ASSERT_EQ(formation->actorsDic.Size(), 6u);
        ASSERT_EQ(formation->boardsDic.Size(), 5u);
        std::set<int> kinds;
        for (const auto& [place, animal] : formation->actorsDic) {
            // Type 0 may repeat; for any other type the insertion fails if it was already there.
            EXPECT_TRUE(animal->typeId == 0 || kinds.insert(animal->typeId).second) << "no animal twice";
            // The remainder drops the hero offset, so both forms of the animal are covered.
            EXPECT_NE(animal->typeId % kHeroOffset, 19) << "the lion is for stronger opponents";
            // All animals are made alike at level 1, which gives a known sum of 6 before levels
            // are added.
            animal->typeId = 10001;
            animal->level = 1;
        }
        Util::GetAIFormationLevels(formation, 22, 5);
        // Twelve levels are handed out on top of the six, whatever was drawn.
        EXPECT_EQ(levels(formation->actorsDic), 6 + 12);
    }
}

TEST_F(FormationRulesTest, TheOwnProfileShowsAGuildAndAtMostSixProps)
{
    LoadTables();
    PlayerUnits::Instance().playerFormationsList = { MakePtr<FormationData>() };
    PlayerUnits::Instance().playerSelectMapID = 1;
    // Seven entries, one more than the profile shows. The bag must still have seven afterwards, so
    // the list is shortened in a copy.
    PlayerBag::Instance().myPropData->ownPropList.assign(7, MakePtr<PropInfo>());
    const Ptr<PlayerDisplayInfo> alone = Util::GetSelfDisplayInfo();
    // Without a guild a text from the language table stands in for the name.
    EXPECT_EQ(alone->role_guild_name, Util::GetLanguageStr(10191));
    EXPECT_EQ(alone->propList.size(), 6u);
    EXPECT_EQ(PlayerBag::Instance().myPropData->ownPropList.size(), 7u);

    PlayerGuild::Instance().myGuildData = MakePtr<PlayerGuild::GuildData>();
    PlayerGuild::Instance().myGuildData->id = 3;
    PlayerGuild::Instance().myGuildData->name = "Clouds";
    EXPECT_EQ(Util::GetSelfDisplayInfo()->role_guild_name, "Clouds");
}

TEST_F(FormationRulesTest, ReadsTreeLists)
{
    // The first number is the count, then four fields follow for each tree: 1 + 2 × 4 = 9 numbers.
    const auto trees = Util::ConvertStringToList_FormationInfo("2,10001,5,2,0,10010,3,1,9", ',');
    ASSERT_EQ(trees.size(), 2u);
    EXPECT_EQ(trees[1].typeID, 10010);
    EXPECT_EQ(trees[1].beReplacedType, BeReplacedType::Board);
    // Two trees are announced but only one follows.
    EXPECT_THROW(Util::ConvertStringToList_FormationInfo("2,10001,5,2,0", ','), std::invalid_argument);
}

}
