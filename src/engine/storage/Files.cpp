#include "engine/storage/Files.h"

#include <fstream>
#include <iterator>

namespace Files {

std::optional<std::string> ReadContent(std::string_view path) { return Read(ContentRoot() + "/" + std::string(path)); }
std::optional<std::string> Read(std::string_view fullPath)
{
    std::ifstream file { std::string(fullPath), std::ios::binary };
    if (!file) {
        return std::nullopt;
    }
    return std::string(std::istreambuf_iterator<char>(file), {});
}
const std::string& ContentRoot()
{
    static const std::string root = "content";
    return root;
}

}
