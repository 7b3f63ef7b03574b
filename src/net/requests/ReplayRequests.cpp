/*
 * Shares battle replays, asks for lists of them and for one to watch, and reports the address of
 * an uploaded record. Sharing copies the fields of a finished RecordData into one flat request,
 * with left and right kept apart by key prefix. The upload report reads its battle key from
 * GameConfige and goes out only from a suitable battle scene.
 */
#include "net/requests/ReplayRequests.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "core/player/RecordData.h"
#include "net/requests/Request.h"
#include "settings/GameConfige.h"
#include "util/battle/BattleSync.h"

void NetManager::SendWorldBattleReplay(std::string_view battleName, std::string_view battlekey, int videoType,
    const PlayerBattle::RecordData& record, ActionCallback callback)
{
    // Scaling keeps four decimal places in a whole number: a rate of 0.25 goes out as 2500.
    // Whoever reads these two keys must divide by the same 10000.
    constexpr float kShare = 10000; // factors go out as ten-thousandths
    // Two keys name a battle here: battle_key comes from the record, and str_player_battle_key
    // from the caller's argument. They aren't interchangeable. The replay data is compressed
    // before sending, while the other fields go as they are.
    Request(2026,
        { { "battle_name", battleName }, { "str_replay", Util::GetCompressString(record.str_replayData) },
            { "battle_key", record.battle_key }, { "left_name", record.left_role_name },
            { "left_score", record.nleft_score }, { "right_name", record.right_role_name },
            { "right_score", record.nright_score }, { "left_win", record.bLeftWin }, { "left_icon", "" },
            { "right_icon", "" }, { "left_animals", record.left_animals }, { "right_animals", record.right_animals },
            { "left_head_id", record.left_head_id }, { "right_head_id", record.right_head_id },
            { "left_total_rank", record.left_total_rank }, { "right_total_rank", record.right_total_rank },
            { "left_formation_power", record.left_formation_power },
            { "right_formation_power", record.right_formation_power }, { "battle_type", record.battle_type },
            { "left_userid", record.left_userid }, { "right_userid", record.right_userid },
            { "left_guildIcon", record.left_guildIcon }, { "right_guildIcon", record.right_guildIcon },
            { "left_guildName", record.left_guildName }, { "right_guildName", record.right_guildName },
            { "aiAbilityID", record.aiAbilityID }, { "aiAbilityRateX10000", ToInt(record.aiAbilityRate * kShare) },
            { "aiAttackCOEX10000", ToInt(record.aiAttackCOE * kShare) }, { "push_type", videoType },
            { "str_player_battle_key", battlekey } },
        std::move(callback));
}

void NetManager::RequestReplays(int recordType, std::string_view battleKey)
{
    Request(2027, { { "record_type", recordType }, { "battle_key", battleKey } });
}

void NetManager::RequestWatchReplay(int recordType, std::string_view battlekey)
{
    Request(2028, { { "record_type", recordType }, { "battle_key", battlekey } });
}

void NetManager::RequestUploadRecord(std::string_view urlPath)
{
    const auto battle = SceneLoadManager::Instance().GetCurrentScene<BattleScene>();
    // The null test must come first, since battle is empty in any other scene. Without a battle
    // scene, or with an enemy id of 0 or below, nothing is sent.
    if (battle && battle->EnemyID() > 0) {
        Request(2040, { { "URLPath", urlPath }, { "battle_key", GameConfige::BattleKey() } });
    }
}
