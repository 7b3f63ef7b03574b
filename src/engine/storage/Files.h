#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Files under two roots: the content that ships with the program (read only) and the player's data folder.
/// A relative path that would lead out of its root is refused.
namespace Files {

/// Where content lies; found beside or above the program unless set.
const std::string& ContentRoot();
void SetContentRoot(std::string_view folder);
/// Where the program may write: settings, caches, downloads.
const std::string& DataRoot();
void SetDataRoot(std::string_view folder);

/// The whole file, or nothing. A leading byte-order mark is skipped in `Read…Text`.
std::optional<std::string> ReadContent(std::string_view path);
std::optional<std::string> Read(std::string_view fullPath);
std::optional<std::string> ReadText(std::string_view fullPath);
/// Makes missing folders, writes beside the old file and then takes its place: a crash leaves the old or the new one.
bool Write(std::string_view fullPath, std::string_view bytes);
bool Exists(std::string_view fullPath);
/// A file, or an empty folder.
bool Remove(std::string_view fullPath);
/// A folder with all that is in it. What lies behind a link stays.
bool RemoveFolder(std::string_view fullPath);
bool MakeFolder(std::string_view fullPath);
/// Names of the files in a folder, sorted.
std::vector<std::string> List(std::string_view folder);

/// Pictures and layouts lie in folders by subject and are known by their file's name alone.
/// Where `file` is, anywhere below that folder of the content: "pictures/ui/ui-btn.svg" for "pictures", "ui-btn.svg".
std::optional<std::string> Locate(std::string_view folder, std::string_view file);
/// All the paths that `Locate` knows below that folder, sorted.
std::vector<std::string> ListContent(std::string_view folder);

/// `relative` below `root`, or nothing when it is absolute or has a ".." in it.
std::optional<std::string> Below(std::string_view root, std::string_view relative);

}
