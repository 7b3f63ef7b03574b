#include "standin/ContentServer.h"

#include "app/VersionInfo.h"
#include "engine/storage/Files.h"
#include "tables/PackagedTables.h"

#include <zlib.h>

ContentServer::ContentServer(Settings settings)
    : _settings(std::move(settings))
    , _server([this](const HttpServer::Request& request) { return Answer(request); }, _settings.port)
{
}

ContentServer::~ContentServer() = default;

HttpServer::Reply ContentServer::Answer(const HttpServer::Request& request)
{
    // Whatever version and channel the client asks for, it gets the same files.
    const std::string file = request.path.substr(request.path.rfind('/') + 1);
    std::optional<std::string> text;
    if (file == VersionInfo::kMajorVersionConfirm) {
        text = VersionFile();
    } else if (file.ends_with(VersionInfo::kBulletinFileName)) {
        const auto path = Files::Below(_settings.bulletins, file);
        text = path ? Files::Read(*path) : std::nullopt;
    } else {
        std::call_once(_packed, [this] { Pack(); });
        const auto path
            = Files::Below(_settings.work, file == VersionInfo::kResourceServerAssetIdx ? file : "Tables/" + file);
        text = path ? Files::Read(*path) : std::nullopt;
    }
    return text ? HttpServer::Reply { .body = *text } : HttpServer::Reply { .status = 404 };
}

/// Its last line is the checksum of the others, joined.
std::string ContentServer::VersionFile() const
{
    const std::string lines[] = { "", VersionInfo::GetGameVersion() + ";0;0", "", _settings.gameServer, "" };
    std::string file;
    uLong checksum = crc32(0, nullptr, 0);
    for (const std::string& line : lines) {
        file += line + "\n";
        checksum = crc32(checksum, AsBytes(line).data(), static_cast<uInt>(line.size()));
    }
    return file + std::to_string(checksum);
}

void ContentServer::Pack()
{
    Files::RemoveFolder(_settings.work);
    TableCacheConfig config;
    config.BasePath = _settings.work;
    if (!PackTables(_settings.tables, config)) {
        Log::Warning("Stand-in: the tables can't be packed in {0}", _settings.work);
    }
}
