#pragma once

#include "protocol/Message.h"

/// The player's new level.
struct Action2072 final : Message<Action2072, 2072> {
    static constexpr Field Reply[] = { { "level", Int32 } };
    /// The level-up screen shows; it clears this when it closes. Until then further levels come quietly.
    static inline bool LevelUpShow = false;
    /// A unit's new level is being celebrated; the player's waits for it.
    static inline bool isAnimalBoardLevelUpShowing = false;

    void Apply(const ActionResult& reply) override;
};
