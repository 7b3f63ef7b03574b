/*
 * Sends log lines where they belong. The sink installed here prints to stderr outside release
 * builds, and passes errors in every build on to `Report` as a background task. `Report` traces
 * the text outside release builds, then puts a record with player, device and channel on the log
 * server.
 */
#include "app/LogHook.h"

#include "app/GameDefines.h"
#include "app/VersionInfo.h"
#include "base/Log.h"
#include "core/PlayerData.h"
#include "engine/host/Machine.h"
#include "engine/object/Background.h"
#include "engine/storage/Variables.h"
#include "util/Device.h"
#include "util/LogServer.h"

#include <cstdio>

namespace {

/// The same error again is reported once.
void Report(const std::string& condition)
{
    static std::string last;
    if (!GameDefines::IS_RELEASE_BUILD) {
        Util::TraceLog(condition);
    }
    // The exchange stores the new text before comparing, so only direct repeats are dropped: of A,
    // A, B, A the second A goes unreported.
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

}

void InstallLogHook()
{
    // `verbose` is read once, here; setting the variable later changes nothing.
    Log::SetSink([verbose = Variables::GetBool("verbose")](Log::Level level, std::string_view line) {
        if (!GameDefines::IS_RELEASE_BUILD && (verbose || level != Log::Level::Info)) {
            std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data());
        }
        if (level == Log::Level::Error) {
            // The task may run after this call has ended, so it owns a copy of the text that
            // `line` merely points to.
            Background::Post([text = std::string(line)] { Report(text); });
        }
    });
}
