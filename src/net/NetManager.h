#pragma once

#include "net/Forward.h"

#include <string>
#include <string_view>

/// Everything that can be asked of the game's server: one operation for each request. They stand by family in
/// net/requests; here are the connection and the opponents that the server finds.
///
/// An operation sends and returns at once. The message class of its action applies the reply and raises events; then
/// the callback gets the reply's bag. It isn't called when the request failed or ran out of time.
namespace NetManager {

// The connection
/// Points the requests at the chosen server.
void InitNetSetting();
/// Drops both connections and takes the session up again on a new one.
void TryUDPRelogin();
/// Back to the login scene.
void RequestRelogin();
/// Back to the login scene, which then lets the player choose a server.
void RequestReloginAndResetServer();
inline void RequestUploadLog(std::string_view) { }

// An opponent was found
/// From now on the server's message of a found opponent sets up the battle. Each call takes the place of the last.
void InitCallBacks();
void matched_call_back(Ptr<ActionResult> result);
/// Begins the record of the battle and works out the powers it shows.
void RecordPlayerInfo(std::string_view enemyIcon, int enemyGuildIconId, std::string_view enemyGuildName,
    std::string_view enemyName, int enemyScore, int enemyRank, int enemyHeadFrameId, int enemyId,
    const std::string& enemyFormation, int enemyLevel, int rankRobotPower);

inline Ptr<ActionResult> _toClientResult; // the last opponent that was found

}
