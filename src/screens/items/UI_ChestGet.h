#pragma once

#include "protocol/Forward.h"

/// Opens a chest before the player's eyes.
class UI_ChestGet {
public:
    static void ShowChestReward(const ActionResult& reward); // queued while another shows
};
