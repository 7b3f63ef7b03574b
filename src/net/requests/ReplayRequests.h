/*
 * Declares the requests that share, list and watch replays and report an uploaded record. The
 * record is passed by reference and read during the call.
 */
#pragma once

#include "core/player/PlayerBattle.h"
#include "net/Forward.h"

#include <string_view>

/// Shared replays.
namespace NetManager {

void SendWorldBattleReplay(std::string_view battleName, std::string_view battlekey, int videoType,
    const PlayerBattle::RecordData& record, ActionCallback callback = {});
void RequestReplays(int recordType, std::string_view battleKey);
void RequestWatchReplay(int recordType, std::string_view battlekey);
void RequestUploadRecord(std::string_view urlPath);
inline void ReceiveRecordUrl(std::string_view) { }

}
