#pragma once

#include "standin/Player.h"

enum class LanguageType : int;

/// The invented players speak the language of whoever reads them. What they say is written in Chinese; its other
/// wordings stand in `Sayings.cpp`.
namespace Sayings {

/// In Chinese; follows the name of the strongest player in the news. The client puts its like in the place of {0}.
inline constexpr const char* kPraise = " 战力第一！{0}";
/// In Chinese; no two of the 60 are alike in any language.
std::string InventedName(int number);
/// What somebody is called who hasn't chosen a name yet.
std::string FirstName(int id, LanguageType language);
std::string FirstName(const Player& player);
/// Changes such a first name too.
void SetLanguage(Player& reader, int language);
/// What a person wrote himself, to be kept and sent like this: it reaches every reader as it is, even when an invented
/// player says the same.
std::string AsTyped(std::string text);
/// Turns every text of theirs among `values`, also in lists.
void Translate(const Player& reader, ActionParam& values);
/// One text of theirs, for those that are sent in a row with others.
std::string Wording(const Player& reader, std::string text);
/// Whether a kept text reads like this; one of theirs may do so in any language.
bool Reads(std::string_view text, std::string_view wording);
/// Whether his name is this in any language.
bool IsCalled(const Player& player, std::string_view name);

}
