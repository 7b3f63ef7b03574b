#pragma once

#include "ui/lists/DynamicFlexibleSizeScrollView.h"

#include <string>
#include <vector>

/// A post in the feed of the friends' moments.
struct CricleOfFriendData : DFSItemData {
    std::vector<std::string> pictures; // addresses

    const std::vector<std::string>& GetPictures() const { return pictures; }
};

/// An answer to one of the player's posts, with that post's picture.
struct QuicklyData : DFSItemData {
    std::string PictureIcon; // an address
};
