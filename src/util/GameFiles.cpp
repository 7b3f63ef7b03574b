/*
 * Text files are written and read through PathOf, which joins folder and name with a slash and
 * accepts the result just when it stays below the streaming assets path. For a refused name a
 * write does nothing and a read gives an empty string, the same answer as for a file without
 * readable text.
 */
#include "util/GameFiles.h"

#include "base/Log.h"
#include "engine/storage/Files.h"
#include "services/ResourceManager.h"

namespace {

/// Nothing, and a log line, for a name that leads out of the data folder.
std::optional<std::string> PathOf(std::string_view folder, std::string_view fileName)
{
    const std::string name = Format("{0}/{1}", folder, fileName);
    const auto path = Files::Below(ResourceManager::StreamingAssetsPath(), name);
    if (!path) {
        Log::Error("{0} lies outside the data folder", name);
    }
    return path;
}

}

namespace Util {

void WriteFile(std::string_view pathName, std::string_view fileName, std::string_view fileContent)
{
    if (const auto path = PathOf(pathName, fileName)) {
        // The line end is added here, so content that already ends in one gets a second.
        Files::Write(*path, std::string(fileContent) + "\n");
    }
}

std::string ReadFile(std::string_view filePath, std::string_view fileName)
{
    const auto path = PathOf(filePath, fileName);
    return path ? Files::ReadText(*path).value_or("") : "";
}

void WriteFileByte(std::string_view filePath, std::string_view fileName, ByteView content)
{
    Files::Write(std::string(filePath) + std::string(fileName), AsText(content));
}

bool IsFileExistByPath(std::string_view path) { return Files::Exists(path); }
bool DeleteADirectory(std::string_view strPath) { return Files::RemoveFolder(strPath); }

}
