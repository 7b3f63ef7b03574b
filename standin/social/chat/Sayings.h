#pragma once

#include "standin/Player.h"

/// The invented players speak the language of whoever reads them. What they say is written in Chinese, and its English
/// stands in `Sayings.cpp`.
namespace Sayings {

void SetLanguage(Player& reader, int language);
/// What a person wrote himself, to be kept and sent like this: it reaches every reader as it is, even when an invented
/// player says the same.
std::string AsTyped(std::string text);
/// Turns every text of theirs among `values`, also in lists.
void Translate(const Player& reader, ActionParam& values);
/// One text of theirs, for those that are sent in a row with others.
std::string Wording(const Player& reader, std::string text);
/// Whether a kept text reads like this; one of theirs may do so in either language.
bool Reads(std::string_view text, std::string_view wording);
/// Whether his name is this in either language.
bool IsCalled(const Player& player, std::string_view name);

}
