#pragma once

#include "base/Bytes.h"

#include <string>
#include <string_view>

/// Small files in the player's data folder. Names that would lead out of it are refused.
namespace Util {

/// The text and a line end in place of what the file held.
void WriteFile(std::string_view pathName, std::string_view fileName, std::string_view fileContent);
/// Empty when there is no such file.
std::string ReadFile(std::string_view filePath, std::string_view fileName);
inline std::string ReadFileUTF8(std::string_view filePath, std::string_view fileName)
{
    return ReadFile(filePath, fileName);
}
/// Below a full path that ends with '/'.
void WriteFileByte(std::string_view filePath, std::string_view fileName, ByteView content);
bool IsFileExistByPath(std::string_view path);
/// A folder with all that is in it.
bool DeleteADirectory(std::string_view strPath);

}
