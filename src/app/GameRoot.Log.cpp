/*
 * Prints log lines to stderr and passes errors on to the log server. Once the sink is set, lines
 * arrive in the callback; an error is copied into a background job, which traces it in builds that
 * aren't release builds and uploads it with details of the player and the device.
 */
#include "app/GameRoot.h"

#include "base/Log.h"
#include "core/player/PlayerData.h"
#include "engine/host/Machine.h"
#include "engine/object/Background.h"
#include "engine/storage/Variables.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "util/Device.h"
#include "util/LogServer.h"

#include <cstdio>

namespace {

bool verbose = false; // also lines that only inform are printed

}

void GameRoot::SetupExceptionHandler()
{
    // Read before the sink is set, so that the first line to arrive is already filtered by this
    // setting.
    verbose = Variables::GetBool("verbose");
    Log::SetSink(&LogCallback);
}

/// On any thread.
void GameRoot::LogCallback(Log::Level level, std::string_view condition)
{
    if (verbose || level != Log::Level::Info) {
        std::fprintf(stderr, "%.*s\n", static_cast<int>(condition.size()), condition.data());
    }
    if (level != Log::Level::Error) {
        return;
    }
    // The view may not outlive this call, so the job owns a copy of the text.
    Background::Post([text = std::string(condition)] {
        if (!GameDefines::IS_RELEASE_BUILD) {
            Util::TraceLog(text);
        }
        SaveToLogServer(text);
    });
}

void GameRoot::SaveToLogServer(const std::string& condition)
{
    static std::string last;
    // Only direct repeats are dropped: of A, A, B, A the server gets A, B, A.
    if (std::exchange(last, condition) == condition) {
        return;
    }
    const PlayerData& player = PlayerData::Instance();
    LogServer::Put(
        LogServer::Record {
            { "IS_RELEASE_BUILD", ToText(GameDefines::IS_RELEASE_BUILD) },
            { "UserID", ToText(player.ID) },
            { "Name", player.Name },
            { "type", "Error" },
            { "condition", condition },
            { "Platform", Machine::Platform() },
            { "DeviceMode", Machine::Model() },
            { "GameID", VersionInfo::GameID },
            { "QuDao", VersionInfo::GetChannelName() },
        },
        LogServer::DataType::Exception);
}
