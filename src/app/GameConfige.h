#pragma once

enum class LanguageType { Chinese = 1, English = 2, Tw = 3 };

/// The player's settings and the configuration of the next or current battle.
namespace GameConfige {

inline LanguageType languageType = LanguageType::Chinese;

}
