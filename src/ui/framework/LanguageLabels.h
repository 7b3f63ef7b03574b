#pragma once

class Node;

/// Layouts carry language ids where words belong, on labels with the tag "replacedLabel" and in sprites with the tag
/// "replacedSprite". These put the words and pictures of the player's language in their place.
namespace LanguageLabels {

inline constexpr const char* kLabelTag = "replacedLabel";
inline constexpr const char* kSpriteTag = "replacedSprite";

/// For a layout that was just built: labels whose words are fixed texts get those of the language.
void TranslateFixed(Node& root);
/// For screens: an id is replaced once.
void RefreshScreen(Node& root);
/// Its pictures only: "title_CN" becomes that of the language.
void RefreshSprites(Node& root);
/// For overlays that outlive a change of language: the ids are kept.
void RefreshOverlay(Node& root);

}
