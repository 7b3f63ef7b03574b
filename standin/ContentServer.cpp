#include "standin/ContentServer.h"

#include "app/update/VersionFile.h"
#include "base/Text.h"
#include "engine/storage/Files.h"
#include "engine/storage/Zip.h"
#include "settings/VersionInfo.h"
#include "standin/OutsideServices.h"
#include "standin/social/feed/PhotoStorage.h"
#include "tables/PackagedTables.h"
#include "tables/PlainTables.h"

namespace {

/// "name.zip" holds content/remote/name.png.
std::optional<std::string> PackedPicture(const std::string& archive)
{
    const std::string name = Text::Replace(archive, ".zip", ".png");
    const auto picture = Files::ReadContent("remote/" + name);
    if (!picture) {
        return std::nullopt;
    }
    return std::string(AsText(Zip::Write({ { name, Bytes(picture->begin(), picture->end()) } })));
}

}

ContentServer::ContentServer(Settings settings)
    : _settings(std::move(settings))
    , _server([this](const HttpServer::Request& request) { return Answer(request); }, _settings.port)
{
}

ContentServer::~ContentServer() = default;

HttpServer::Reply ContentServer::Answer(const HttpServer::Request& request)
{
    if (const auto reply = AnswerAsOutsideService(request)) {
        return *reply;
    }
    if (const auto reply = PhotoStorage::Answer(request, _settings.photos)) {
        return *reply;
    }
    // Whatever version and channel the client asks for, it gets the same files.
    const std::string file = request.path.substr(request.path.rfind('/') + 1);
    std::optional<std::string> text;
    if (file == VersionInfo::kMajorVersionConfirm) {
        text = VersionFile();
    } else if (file.ends_with(VersionInfo::kBulletinFileName)) {
        const auto path = Files::Below(_settings.bulletins, file);
        text = path ? Files::Read(*path) : std::nullopt;
    } else if (Text::Contains(request.path, "/pictures/")) {
        text = PackedPicture(file);
    } else {
        text = TableFile(file);
    }
    return text ? HttpServer::Reply { .body = *text } : HttpServer::Reply { .status = 404 };
}

std::optional<std::string> ContentServer::TableFile(const std::string& file)
{
    const TableCacheConfig config = InstalledTables({});
    if (file == VersionInfo::kResourceServerAssetIdx) {
        if (_index.empty()) {
            _index = PackedIndex(config);
        }
        return _index;
    }
    _tables = PlainTables(); // who asks for one may ask for all: they aren't read anew each time
    const std::string table = PackedTable(file.substr(0, file.rfind('.')), config);
    return table.empty() ? std::nullopt : std::optional(table);
}

/// What is new stands behind a "|" and runs to the file's end, so that the checksum would show with it: it is in the
/// last line but one, followed by a colour that nobody sees.
std::string ContentServer::VersionFile() const
{
    const std::string lines[] = { "", VersionInfo::GetGameVersion() + ";0;0", "", _settings.gameServer, "",
        "|绳子都换了新的，放心挂。", "All ropes are new: hang on![00000000]" };
    std::string file, joined;
    for (const std::string& line : lines) {
        file += line + "\n";
        joined += line;
    }
    return file + ToText(::VersionFile::GetCRC32Str(joined));
}
