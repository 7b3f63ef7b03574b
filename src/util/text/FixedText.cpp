#include "util/text/FixedText.h"

#include "settings/GameConfige.h"
#include "util/text/Language.h"

std::string Util::FixedText(std::string_view chinese, std::string_view english)
{
    return std::string(GameConfige::languageType == LanguageType::ENGLISH ? english : chinese);
}

std::string Util::WordsOf(std::string_view cell)
{
    const std::optional<int> id = ParseNumber<int>(cell);
    return id ? GetLanguageStr(*id) : std::string(cell);
}
