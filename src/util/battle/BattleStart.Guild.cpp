/*
 * Starts the two guild modes, in which the program plays the formation of a player who isn't
 * there. Each loader sets up a fresh battle, writes its mode's values over the defaults and asks
 * the server; the callback then fills in the opponent, builds the scene, reports the start and
 * loads it. The order matters because Util::NewBattle clears the battle key and the enemy's
 * fields, so whatever belongs to the new battle has to be written after it.
 */
#include "util/battle/BattleStart.h"
#include "app/BattleScene.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerPower.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildWarManager.h"
#include "net/NetManager.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/GuildWarRequests.h"
#include "protocol/FieldCodec.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "ui/widgets/FloatWord.h"
#include "util/Random.h"
#include "util/battle/Unplayable.h"
#include "util/text/FixedText.h"

namespace {

/// The program plays another player's formation, as well as it can and with nothing added.
void SetUpAgainstAbsentPlayer(GameType type)
{
    constexpr float kBest = 100;
    Util::NewBattle(type);
    // Both settings come after NewBattle, which switches this flag off and sets the skill to 50.
    GameConfige::_isPlayWithAI = true;
    GameConfige::AI_IQ_COE = kBest;
}

void StartGuildBattle(const GuildWarMemberInfo& member, const GuildWarInfo& guild, const Model12409& profile)
{
    PlayerBattle::Instance().enemyLevel = member.userLevel;
    NetManager::RecordPlayerInfo(profile.role_icon, guild.guildMedalId, guild.guildName, member.userName,
        profile.role_score_normal, profile.role_friend_rank, profile.role_head_frame_id, member.userId,
        member.formationStr, member.userLevel, 0);
    const auto scene = MakePtr<BattleScene>(BattleOpponent { .name = member.userName,
        .province = profile.role_province,
        .score = profile.role_score_normal,
        .icon = profile.role_icon,
        .id = member.userId,
        .headFrameId = profile.role_head_frame_id,
        .topRank = profile.role_top_rank,
        .grade = profile.role_grade_id,
        .level = member.userLevel,
        .guildMedalId = guild.guildMedalId,
        .guildName = guild.guildName });
    NetManager::ReceiveEnemyFormation(member.formationStr);
    // Besides reporting, this stores the enemy's id, level and power in GameConfige, where the
    // report at the battle's end reads them.
    Util::TAPointStartGame(member.userId, member.userLevel,
        PlayerPower::Instance().GetFormationPower(member.formationStr, member.userLevel));
    scene->Load();
}

/// A team of the city war hangs in any of the three shapes, with plain boards where it has none.
void CompleteCityTeam(FormationData& formation, int plainBoard)
{
    // Draws 1, 2 or 3, as the upper end is left out. The caller's formation itself is changed:
    // boards added here stay in it, while the shape is drawn anew with each call.
    formation.formationID = Util::RandomRange(1, 4);
    for (const int place : GameDefines::BoardFormationPosArr) {
        // Boards that already hang keep their type and level.
        if (!formation.boardsDic.Contains(place)) {
            const auto board = MakePtr<NewBoardData>();
            board->typeId = plainBoard;
            board->level = 1;
            board->posId = place;
            formation.boardsDic.Set(place, board);
        }
    }
}

void TellCityRefusal(int code, int cityId)
{
    enum { Truce = 1, Changed = 2, Tired = 3 };
    // A code other than these three shows no text, yet the battle doesn't start either, since
    // LoadGVGBattle starts it only for codes below 1.
    if (code == Truce) {
        FloatWord::text(Util::FixedText("休战期无法开始战斗"));
    } else if (code == Changed) {
        FloatWord::text(Util::FixedText("战斗信息已经发生改变"));
        // What the player saw of the city is out of date, so it is asked for again.
        NetManager::RequestGVGMineUpdate(cityId);
    } else if (code == Tired) {
        FloatWord::text(Util::FixedText("行动力不足"));
    }
}

void StartCityBattle(const GVGMineInfo& enemy, const ActionResult& reply)
{
    PlayerBattle& player = PlayerBattle::Instance();
    GVGManager& war = GVGManager::Instance();
    const int level = reply.Get<int>("role_level");
    const GVGManager::BattleBonus bonus = war.GetBattleAddOrReduce(*enemy.formation);
    GameConfige::SetBattleKey(ToText(FieldCodec::ToNumber<int64_t>(reply.Find("battle_key"))));
    player.enemyLevel = level;
    player.enemyInhibitValue = war.GetInhibitValue(*enemy.formation, enemy.teamId);
    player.enemyBattleAddHurt = bonus.add;
    player.enemyBattleReduceHurt = bonus.reduce;
    const auto scene = MakePtr<BattleScene>(BattleOpponent { .name = enemy.name,
        .province = reply.Get<std::string>("role_province"),
        .score = reply.Get<int>("role_score_normal"),
        .icon = reply.Get<std::string>("role_icon"),
        .id = enemy.userId,
        .headFrameId = reply.Get<int>("role_head_frame_id"),
        .topRank = reply.Get<int>("role_top_rank"),
        .grade = reply.Get<int>("role_grade_id"),
        .level = level,
        .guildMedalId = enemy.guildIcon,
        .guildName = enemy.guildName });
    player.enemyFormation = enemy.formation;
    // The player's power comes from gvgBattleInfo, which LoadGVGBattle fills before it asks the
    // server. The enemy's is the one that came with its team; the report below works out its own
    // from the formation and the level.
    BattleScene::my_formation_power = war.gvgBattleInfo.myPower;
    BattleScene::enemy_formation_power = enemy.power;
    Util::TAPointStartGame(
        enemy.userId, level, PlayerPower::Instance().GetRoleFormationPower(*enemy.formation, level, false));
    scene->Load();
}

}

void Util::LoadGuildBattle(float enemyRate)
{
    GuildWarManager& war = GuildWarManager::Instance();
    SetUpAgainstAbsentPlayer(GameType::GuildBattle);
    GameConfige::SetBattleKey(ToText(war.battleId));
    GameConfige::GuildWarEnemyRate = enemyRate;
    const Maybe<const GuildWarMemberInfo> member = war.GetMemberInfo(war.enemyId);
    const Maybe<const GuildWarInfo> guild = war.GetGuildWarInfoByUserId(war.enemyId);
    // Without both records there is no opponent to ask for, and no scene is loaded.
    if (!member || !guild) {
        return;
    }
    // The callback owns copies of both records, so it doesn't depend on what the manager holds by
    // the time the answer is there.
    NetManager::RequestGuildWarEnemyInfo(member->userId, [member = *member, guild = *guild](Ptr<ActionResult> reply) {
        if (reply) {
            StartGuildBattle(member, guild, reply->GetValue<Model12409>());
        }
    });
}

void Util::LoadGVGBattle(int cityId, int posId, int teamId, int enemyUserId, const Ptr<GVGMineInfo>& myInfo,
    const Ptr<GVGMineInfo>& enemyInfo)
{
    constexpr int kOwnBoard = 10010, kEnemyBoard = 10001;
    CompleteCityTeam(*myInfo->formation, kOwnBoard);
    CompleteCityTeam(*enemyInfo->formation, kEnemyBoard);
    // The enemy's team is checked with its boards filled in. A refusal returns before
    // SetUpAgainstAbsentPlayer, so the settings of the battle aren't reset for it.
    if (Unplayable::Refuse(*enemyInfo->formation)) {
        return;
    }
    SetUpAgainstAbsentPlayer(GameType::GVG);
    GVGManager::Instance().gvgBattleInfo = { .cityId = cityId,
        .posId = posId,
        .teamId = teamId,
        .enemyUserId = enemyUserId,
        .myPower = myInfo->power,
        .enemyPower = enemyInfo->power,
        .myFormation = myInfo->formation };
    NetManager::RequestStartGVGBattle(cityId, posId, teamId, enemyUserId, [cityId, enemyInfo](Ptr<ActionResult> reply) {
        if (!reply) {
            return;
        }
        // Codes from 1 up are refusals; with 0 the same answer carries the opponent's data and the
        // battle key.
        if (const int refusal = reply->Get<int>("errorCodeInt"); refusal >= 1) {
            TellCityRefusal(refusal, cityId);
        } else {
            StartCityBattle(*enemyInfo, *reply);
        }
    });
}
