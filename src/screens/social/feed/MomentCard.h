#pragma once

#include "features/social/MomentRecords.h"
#include "ui/kit/View.h"

/// Draws a <MomentCard>. Nothing that players wrote counts as markup.
namespace MomentCard {

/// `enlarge` gets the name of a picture that was tapped.
void Show(View card, const CricleOfFriendData& post, Callback<const std::string&> enlarge);
/// The first lines of what was said about it.
void ShowPreview(View card, const CricleOfFriendData& post, Callback<const MomentLine&> onLine);
std::string LineText(const MomentLine& line);
/// A tap opens the player's card, or the own profile.
void ShowWriter(View head, int userId);
/// On the "Texture" of a cell.
void ShowPicture(View cell, const std::string& url);

}
