#pragma once

#include "ui/kit/View.h"

/// Words with the player. The shared box outlives screens, so an answer that uses one names it as its owner:
///
///     Kit::Ask(Kit::Words(20627), { this, [this] { Leave(); } });
namespace Kit {

/// The language text of an id, or a fixed Chinese text in the player's language.
std::string Words(int id);
std::string Words(std::string_view chinese);
/// The same with "{0}", "{1}" … filled in.
template <class Key, class... Args> std::string Words(const Key& key, const FormatArg& first, const Args&... rest)
{
    return Format(Words(key), first, rest...);
}
/// "4级", "Lv.4".
std::string Level(int level);
/// "Attack +10%".
std::string Gain(std::string_view name, const FormatArg& gain);

/// The floating line.
void Say(std::string_view text);
/// A box with one button; `then` runs however it is closed.
void Tell(std::string text, Callback<> then = {}, std::string label = {});
/// A box with yes and no.
void Ask(std::string question, Callback<> yes, std::string yesLabel = {}, std::string noLabel = {});

/// Lets a hidden frame of the screen pop up; its "BT_Close" and "SP_BgMask" hide it again.
void Pop(View frame, Callback<> onClosed = {});
/// Plays a <Celebration>. A tap ends it, though not the one that may still be under way.
void Celebrate(View frame, Callback<> onClosed = {});

}
