/*
 * Makes a fresh folder under the system's temporary one and points Files at it for as long as the
 * object lives.
 */
#pragma once

#include "engine/storage/Files.h"

#include <cstdlib>
#include <filesystem>
#include <string>

/// An empty folder that is the player's data folder until the end of the test.
class TempFolder {
public:
    TempFolder()
        : _former(Files::DataRoot())
    {
        // mkdtemp writes the folder's real name over the six X, so it needs a string of its own.
        std::string path = std::filesystem::temp_directory_path() / "client-XXXXXX";
        _path = mkdtemp(path.data());
        Files::SetDataRoot(_path);
    }
    // A copy would remove the same folder again.
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;
    ~TempFolder()
    {
        Files::SetDataRoot(_former);
        Files::RemoveFolder(_path);
    }

    const std::string& Path() const { return _path; }
    std::string operator/(std::string_view name) const { return _path + "/" + std::string(name); }

private:
    std::string _former;
    std::string _path;
};
