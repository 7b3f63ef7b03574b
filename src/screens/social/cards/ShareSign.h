#pragma once

#include "screens/tips/TipFrame.h"

/// Lies over a screen while its picture is taken for sharing: the game's title, the player's code and his name.
class ShareSign final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_Sign";

    void Set(bool open);
};
