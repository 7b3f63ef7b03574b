/*
 * Turns the server's message of a found opponent into a battle. `matched_call_back` drops a
 * repeated message, refuses a match while `FightsAlone` holds, and otherwise gives the match strip
 * a callback that runs `EnterMatch`. That function takes the terms, settles who the enemy is,
 * starts the record, checks both formations and loads the scene. The helpers read the game type
 * and the robot flags from `GameConfige` instead of taking them as arguments, so those must be set
 * before the helpers run, and the steps can't be reordered freely.
 */
#include "net/NetManager.h"
#include "app/BattleScene.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "battle/modes/P2VEBattleManager.h"
#include "core/EventManager.h"
#include "core/events/Social.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerData.h"
#include "core/player/RecordData.h"
#include "features/UnLockType.h"
#include "features/guild/GVGManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/P2VEData.h"
#include "features/room/TeamNews.h"
#include "net/ActionParam.h"
#include "net/Net.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/CoopRequests.h"
#include "net/requests/MatchingRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/Request.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/battle/AIFormationTables.h"
#include "tables/battle/MatchingTables.h"
#include "tables/modes/RescueTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/social/WordTables.h"
#include "ui/framework/Overlays.h"
#include "util/LogManager.h"
#include "util/Shortcuts.h"
#include "util/battle/BattleStart.h"
#include "util/battle/ReplayPower.h"
#include "util/battle/Unplayable.h"
#include "util/text/FixedText.h"
#include "util/text/ServerText.h"

namespace {

bool IsGame(GameType type) { return GameConfige::_gameType == type; }

/// The own co-op room, while a robot is the partner in it.
Ptr<P2VERoomDetail> RoomWithRobot()
{
    // Outside P2VE the answer is null, even if room data is still held from before.
    const Ptr<P2VERoomDetail> room = IsGame(GameType::P2VE) ? P2VEData::Instance().my2VERoomData : nullptr;
    return room && room->subPlayerID == GameDefines::P2VERobotID ? room : nullptr;
}

// Called once for the strip's card and again in `EnterMatch`. With a robot partner only the name
// and the level come from the room; the other fields are still those of the message.
BattleOpponent OpponentOf(const ActionResult& match)
{
    const Ptr<P2VERoomDetail> room = RoomWithRobot();
    return { .name = room ? room->subPlayerName : match.Get<std::string>("enemy_name"),
        .province = match.Get<std::string>("enemy_province"),
        .score = match.Get<int>("enemy_score"),
        .icon = match.Get<std::string>("enemy_icon"),
        .id = match.Get<int>("enemy_id"),
        .headFrameId = match.Get<int>("enemy_head_frame_id"),
        .rank = match.Get<int>("enemy_rank"),
        .topRank = match.Get<int>("enemy_top_rank"),
        .grade = match.Get<int>("enemy_grade"),
        .level = room ? room->subPlayerLevel : match.Get<int>("enemy_level"),
        .guildMedalId = match.Get<int>("enemy_guildIconId"),
        .guildName = match.Get<std::string>("enemy_guildName") };
}

// The key stored here is the one that `matched_call_back` compares with to recognise a repeated
// message. The flags set here decide the arena sides in `TakeRulesOfMode` and whether `EnterMatch`
// makes a robot.
void TakeTerms(const ActionResult& match)
{
    Util::NewBattle(match.Get<GameType>("battle_type"));
    GameConfige::_muti_rewards_times = match.Get<float>("muti_score");
    GameConfige::SetBattleKey(match.Get<std::string>("battle_key"));
    GameConfige::_isRevenge = match.Get<bool>("IsRevenge");
    GameConfige::_isPlayWithAIAtLeft = match.Get<bool>("b_attack_first");
    GameConfige::_isPlayWithAI = match.Get<int>("enemy_is_robot") > 0;
    // Either flag is enough: with `b_attack_first` true and `enemy_is_robot` 0 the battle still
    // counts as a client one.
    GameConfige::_isClient = GameConfige::_isPlayWithAIAtLeft || GameConfige::_isPlayWithAI;
    GameConfige::enemy_highest_power = match.Get<int>("enemy_maxPower");
    GameDefines::_battleserver_url = match.Get<std::string>("battle_server_url");
    PlayerData::Instance().enemyClothesId = match.Get<int>("enemy_clothesId");
    PlayerData::Instance().enemyTitleId = match.Get<int>("enemy_titleId");
}

void TakeRulesOfMode(const ActionResult& match)
{
    switch (GameConfige::_gameType) {
    case GameType::P2VE:
        // "12|3|1" means room 12, stage 3, difficulty 1. With fewer than three numbers the manager
        // is left as it was.
        if (const Ints room = ServerText::Numbers(match.Get<std::string>("extra_param"), '|'); room.size() >= 3) {
            P2VEBattleManager::Release(); // an invitation leads straight from one fight to the next
            P2VEBattleManager& coop = P2VEBattleManager::Instance();
            coop.roomID = room[0];
            coop.stageID = room[1];
            coop.difficulty = room[2];
        }
        break;
    case GameType::Rank:
        // A player who has won before gets an empty list, so the loop sends nothing; one without a
        // win sends four requests.
        for (const int guide : PlayerData::Instance().SumWin == 0 ? Ints { 100000, 200000, 300000, 400000 } : Ints()) {
            NetManager::RequestCancelNeeBee(guide);
        }
        break;
    case GameType::Arcade:
        for (const int id : ServerText::Numbers(match.Get<std::string>("arcade_mode"))) {
            // An id that the table doesn't have adds no rule and doesn't stop the others.
            if (const auto rule = TableBananaMode::Instance().GetData(static_cast<uint32_t>(id))) {
                GameConfige::_specialTypeList.push_back(static_cast<SpecialGameType>(rule->typeid_));
            }
        }
        break;
    case GameType::Arena: {
        ArenaBattleManager& arena = ArenaBattleManager::Instance();
        // The id comes from the message and not from the `BattleOpponent`, whose id becomes -1 for
        // a robot. With own 7 and other 9, `_isPlayWithAIAtLeft` puts 7 on the left and 9 on the
        // right; without it they change places.
        const int own = PlayerData::Instance().ID, other = match.Get<int>("enemy_id");
        arena.leftUserId = GameConfige::_isPlayWithAIAtLeft ? own : other;
        arena.rightUserId = GameConfige::_isPlayWithAIAtLeft ? other : own;
        arena.refreshDataMainScene = true;
        break;
    }
    case GameType::FriendBattle:
    case GameType::Duel:
    case GameType::FairBattle:
    case GameType::Arcade_Invite:
        EventManager::Instance().SendEvent(EID_CloseWaitOthersInvitePanel);
        break;
    default:
        break;
    }
}

// Empty items are skipped, so "3,,5" gives 3 and 5. One item that isn't a number discards the
// whole list: "3,x,5" gives fifteen zeros, not a shorter list whose stars would have moved to
// other places.
Ints RobotStars(const std::string& text)
{
    // Only the fallback has this length; a list that can be read keeps its own.
    constexpr size_t kStarRanks = 15;
    Ints stars;
    for (const std::string_view item : Text::SplitViews(text, ',')) {
        if (const std::optional<int> count = ParseNumber<int>(item)) {
            stars.push_back(*count);
        } else if (!item.empty()) {
            LogManager::LogError("### AIDatas 表填错了,有非int数,robot_star:{0}", text);
            return Ints(kStarRanks);
        }
    }
    return stars;
}

// Reads the coefficients back from `GameConfige`, so it has to run after `MakeRobot` has stored
// them.
void LogRobot(const ActionResult& match)
{
    PlayerData& player = PlayerData::Instance();
    // The second argument is a fixed text, meaning "no longer used", that holds place {1}; taking
    // it out would shift all later values by one.
    LogManager::Log(
        "ai iq{0}, 战力{1}，相似度{2}，等级{3}，敌方分数{4}，攻系数{5}，血系数{6},玩家最大战力{7}，玩家加点数{8},"
        "装备ID：{9},最大属性{10},单位总等级{11},配星数{12},ai排位战力{13},敌方最大战力{14},我方分数{15}，",
        GameConfige::AI_IQ_COE, "不再使用", match.Get<int>("ai_formation_similarity"), match.Get<int>("ai_level"),
        match.Get<int>("ai_score"), GameConfige::AI_ATTACK_COE, GameConfige::AI_HP_COE, player.PlayerHighestPower,
        player.GetFormationLevelPower(), match.Get<int>("robot_equip_id"), match.Get<float>("robot_max_attribute"),
        match.Get<int>("robot_arm_total_level"), match.Get<std::string>("robot_star"), GameConfige::RobotPower_Rank,
        GameConfige::enemy_highest_power, player.Score_normal);
}

/// The server says how strong a robot is; this client makes it. Returns its formation.
std::string MakeRobot(const ActionResult& match, BattleOpponent& robot)
{
    GameConfige::AI_IQ_COE = match.Get<float>("ai_iq");
    // The server sends how much is taken away, the battle keeps what is left: a decrease of 0.2 is
    // stored as 0.8, and 0 as full strength.
    GameConfige::AI_ATTACK_COE = 1 - match.Get<float>("ai_attribute_decrease_coe_attack");
    GameConfige::AI_HP_COE = 1 - match.Get<float>("ai_attribute_decrease_coe_hp");
    GameConfige::RobotPower_Rank = match.Get<int>("robot_power_rank");
    if (GameDefines::GM_CMD_SEND) {
        LogRobot(match);
    }
    // `RecordPlayerInfo` writes this id as 0, while `BattleScene` and the start-of-game report get
    // the -1.
    robot.id = -1;
    robot.score = match.Get<int>("ai_score");
    // A robot partner keeps the level that `OpponentOf` took from the room. The level must be
    // final here, because the guild and the formation below are chosen by it.
    robot.level = RoomWithRobot() ? robot.level : match.Get<int>("ai_level");
    // When the table has no grade for this score, the grade from the message stays. The same goes
    // for the guild below.
    if (const auto grade = TableChampionConfig::Instance().GetGradeByScore(robot.score)) {
        robot.grade = static_cast<int>(grade->id);
    }
    if (const auto guild = TableAIGuild::Instance().GetRandomAI(robot.level)) {
        robot.guildName = Util::FixedText(guild->name);
        robot.guildMedalId = guild->icon;
    }
    return TablePvPAI::Instance().GetFormationStr(match.Get<int>("robot_arm_total_level"),
        RobotStars(match.Get<std::string>("robot_star")), match.Get<int>("robot_equip_id"),
        match.Get<float>("robot_max_attribute"), robot.level);
}

/// The tournament's opponent hasn't come.
bool IsAbsent(const ActionResult& match)
{
    // The mode is checked first because P2VE uses the same field for its room, stage and
    // difficulty.
    return IsGame(GameType::Arena) && match.Get<std::string>("extra_param") == "0";
}

/// The program plays his formation for him, with nothing added.
void PlayForAbsent(const ActionResult& match)
{
    // The attack and life coefficients stay untouched; only the robot flags and the IQ change.
    GameConfige::_isPlayWithAI = GameConfige::_isClient = true;
    GameConfige::AI_IQ_COE = match.Get<float>("ai_iq");
}

/// One who isn't real would give himself away by a guild that his level doesn't allow.
void HideEarlyGuild(BattleOpponent& enemy)
{
    const auto guilds = TableUnlockLevel::Instance().GetData(static_cast<uint32_t>(UnLockType::Guild));
    // If guilds open at level 10, an unreal enemy of level 9 loses his and one of level 10 keeps
    // it. Without a table entry nothing is hidden.
    if (guilds && enemy.level < guilds->unlockParam && !GameDefines::IsRealPlayer(enemy.id)) {
        enemy.guildName.clear();
        enemy.guildMedalId = 0;
    }
}

// Asks the message and not `_isPlayWithAI`, because `PlayForAbsent` may have set that flag for a
// real player, whose power must still be reckoned as a player's. For a ranked robot the server's
// own figure is used.
int PowerOf(const ActionResult& match, const std::string& formation, int level)
{
    const PlayerData& player = PlayerData::Instance();
    if (match.Get<int>("enemy_is_robot") <= 0) {
        return player.GetFormationPower(formation, level);
    }
    return IsGame(GameType::Rank) ? GameConfige::RobotPower_Rank
                                  : player.GetPVPAIPower(formation, level, match.Get<int>("robot_equip_id"),
                                        match.Get<float>("robot_max_attribute"));
}

/// Why the duel can't be fought here; empty when it can.
std::string_view Obstacle()
{
    // Both formations are dereferenced, so this may run only once the enemy's has been received.
    // `CanHang` is asked first: a side that fails both tests is reported as `kUnknown`. P2VE isn't
    // asked for animals at all.
    const PlayerData& player = PlayerData::Instance();
    const Ptr<FormationData> sides[] = { player.GetPlayerBattleFormation(), player.enemyFormation };
    const auto all = [&](bool (*fits)(const FormationData&)) {
        return std::ranges::all_of(sides, [=](const auto& side) { return fits(*side); });
    };
    return !all(Unplayable::CanHang)                              ? Unplayable::kUnknown
        : !IsGame(GameType::P2VE) && !all(Unplayable::HasAnimals) ? Unplayable::kEmpty
                                                                  : std::string_view();
}

// Runs from the strip's callback, under `Guarded`. `ownFormation` is what the player had when the
// message arrived, not what he may have changed it to since.
void EnterMatch(const ActionResult& match, const std::string& ownFormation)
{
    PlayerData& player = PlayerData::Instance();
    TakeTerms(match);
    player.ownFormationAsMet = ownFormation;
    TakeRulesOfMode(match);
    BattleOpponent enemy = OpponentOf(match);
    player.enemyName = enemy.name;
    player.enemyLevel = enemy.level;
    // Kept in a constant because `PlayForAbsent` changes the flag further down, and an absent
    // player is not a robot here.
    const bool robot = GameConfige::_isPlayWithAI;
    const std::string formation = robot ? MakeRobot(match, enemy) : match.Get<std::string>("enemy_formation_str");
    // Stored only after `MakeRobot`, which may replace the grade with the one that fits the
    // robot's score.
    player.enemyGrade = enemy.grade;
    // Must follow `MakeRobot`, which hands out a guild, and come before the record, which would
    // otherwise keep the guild.
    HideEarlyGuild(enemy);

    // A power of 0 tells `RecordPlayerInfo` that the server gave none and that it has to be worked
    // out.
    NetManager::RecordPlayerInfo(enemy.icon, enemy.guildMedalId, enemy.guildName, enemy.name, enemy.score, enemy.rank,
        enemy.headFrameId, enemy.id, formation, enemy.level, robot ? GameConfige::RobotPower_Rank : 0);
    // The bonus below and `Obstacle` both dereference `player.enemyFormation`, so the formation
    // has to be taken in before them.
    NetManager::ReceiveEnemyFormation(formation);
    const GVGManager::BattleBonus bonus = GVGManager::GetBattleAddOrReduce(*player.enemyFormation);
    player.enemyBattleAddHurt = bonus.add;
    player.enemyBattleReduceHurt = bonus.reduce;
    // Comes after `RecordPlayerInfo`, which reads `_isPlayWithAI`: the absent player's power has
    // been worked out there by the formula for players.
    if (!robot && IsAbsent(match)) {
        PlayForAbsent(match);
    }
    // The last point at which the battle can be called off without a scene: nothing has been
    // loaded yet.
    if (const std::string_view why = Obstacle(); !why.empty()) {
        Unplayable::CallOff(why);
        return;
    }
    Util::TAPointStartGame(enemy.id, enemy.level, PowerOf(match, formation, enemy.level));
    MakePtr<BattleScene>(enemy)->Load();
}

/// No server passes its turns on: it is fought to its end, whoever calls.
bool FightsAlone()
{
    // A replay doesn't count and gives way to a match. A war does count, even when `_isPVP` holds.
    return Util::IsFighting() && !GameConfige::isReplay() && (GameModes::Current().war || !GameConfige::_isPVP());
}

void CallOff(const ActionResult& match)
{
    Request(1015, { { "battle_key", match.Get<std::string>("battle_key") }, { "decrease_score", 0 } });
    // Takes the type from the refused message, since `GameConfige::_gameType` still describes the
    // fight that goes on.
    if (match.Get<GameType>("battle_type") == GameType::P2VE) {
        NetManager::Request2VETimeOut();
    }
}

/// What a record tells of one player.
struct RecordedSide {
    // Filled by position in `RecordPlayerInfo`. Five ints stand in a row, so a changed order would
    // still compile and would mix up score, rank and icons.
    std::string icon, name;
    int id, score, rank, frame, guildIcon;
    std::string guildName;
    int power;

    // Writes one half of the record; a second call with the opposite `left` fills the other half.
    void WriteTo(PlayerData::RecordData& record, bool left) const
    {
        (left ? record.left_icon : record.right_icon) = icon;
        (left ? record.left_role_name : record.right_role_name) = name;
        (left ? record.left_userid : record.right_userid) = id;
        (left ? record.nleft_score : record.nright_score) = score;
        (left ? record.left_total_rank : record.right_total_rank) = rank;
        (left ? record.left_head_id : record.right_head_id) = frame;
        (left ? record.left_guildIcon : record.right_guildIcon) = guildIcon;
        (left ? record.left_guildName : record.right_guildName) = guildName;
        (left ? record.left_formation_power : record.right_formation_power) = power;
    }
};

}

void NetManager::matched_call_back(Ptr<ActionResult> result)
{
    // Stored before any check, so it also holds null, a repeat or a match that was refused.
    _toClientResult = result;
    if (!result) {
        return;
    }
    // An empty key is never taken for a repeat, even when no key is stored.
    if (const auto key = result->Get<std::string>("battle_key"); !key.empty() && key == GameConfige::BattleKey()) {
        return; // it is told again
    }
    // Has to stand before the lines below, which close the battle socket and overwrite the game
    // type of the fight under way.
    if (FightsAlone()) {
        CallOff(*result);
        return;
    }
    Net::Instance().CloseBattleSocket();
    // Set before `OpponentOf`, which looks for a robot partner only when the type is P2VE.
    GameConfige::_gameType = result->Get<GameType>("battle_type");
    const BattleOpponent enemy = OpponentOf(*result);
    DataServerNames card;
    card.id = static_cast<uint32_t>(enemy.id);
    card.icon = enemy.icon;
    card.name = enemy.name;
    card.province = enemy.province;
    // `own` is read now, while the lambda is built; the rest waits until the strip calls it.
    MatchStrip::Instance()->SendBattlematchInfo(
        static_cast<int>(GameConfige::_gameType), card, [result, own = TeamNews::Instance().AsMet()] {
            // Cleared first, so that a failed entry doesn't leave the player marked as still
            // searching.
            NetManager::current_matching = false;
            if (!Guarded("Match", [&] { EnterMatch(*result, own); })) {
                Unplayable::CallOff(Unplayable::kUnknown); // rather than half a battle
            }
            // Reached after a battle was entered as well as after it was called off, so the strip
            // ends either way.
            MatchStrip::Instance()->EndPlayBattleMatch();
        });
}

void NetManager::RecordPlayerInfo(std::string_view enemyIcon, int enemyGuildIconId, std::string_view enemyGuildName,
    std::string_view enemyName, int enemyScore, int enemyRank, int enemyHeadFrameId, int enemyId,
    const std::string& enemyFormation, int enemyLevel, int rankRobotPower)
{
    PlayerData& me = PlayerData::Instance();
    const bool left = GameManager::IsLocalLeft(), robot = GameConfige::_isPlayWithAI;
    // When levels don't count in this battle, both sides are reckoned at level 1, so that the two
    // powers can be compared.
    const bool levelsCount = GameConfige::AddAbilityValueInBattle();
    const int level = levelsCount ? enemyLevel : 1;
    const int own = me.GetRoleFormationPower(*me.GetPlayerBattleFormation(), levelsCount ? me.Level : 1, false);
    // Three cases: a real formation is reckoned as a player's; a robot with a given power, say
    // 5200, has exactly that; a robot with 0 is worked out from its formation and ability.
    const int other = !robot ? me.GetFormationPower(enemyFormation, level)
        : rankRobotPower > 0
        ? rankRobotPower
        : me.GetPVPAIPower(enemyFormation, level, GameConfige::AIAbilityDataID, GameConfige::AIAbilityRate);

    me.CurRecordData = MakePtr<PlayerData::RecordData>();
    PlayerData::RecordData& record = *me.CurRecordData;
    record.battle_type = static_cast<int>(GameConfige::_gameType);
    record.battle_key = GameConfige::BattleKey();
    RecordedSide { me.Icon, me.Name, me.ID, me.Score_normal, me.TopPlayerRank, me.Headframe_ID(), me.GuildMedalId(),
        me.GuildName(), own }
        .WriteTo(record, left);
    // A robot's id of -1 becomes 0 in the record. `!left` puts the enemy on the side that the
    // player doesn't have.
    RecordedSide { std::string(enemyIcon), std::string(enemyName), std::max(enemyId, 0), enemyScore, enemyRank,
        enemyHeadFrameId, enemyGuildIconId, std::string(enemyGuildName), other }
        .WriteTo(record, !left);
    record.aiAbilityID = GameConfige::AIAbilityDataID;
    record.aiAbilityRate = GameConfige::AIAbilityRate;
    record.aiAttackCOE = GameConfige::AI_ATTACK_COE;

    // On the left any enemy at least as strong is shown weaker, on the right only a stronger robot
    // outside war. With 1000 against 1000 the left side shrinks it and the right doesn't.
    const bool shrinks = left ? other >= own : robot && !GameModes::Current().war && other > own;
    BattleScene::my_formation_power = own;
    // Only the shown power shrinks; the record above already holds the full one.
    BattleScene::enemy_formation_power = shrinks ? ReplayPower::Shrunk(other, own, me.ID) : other;
}
