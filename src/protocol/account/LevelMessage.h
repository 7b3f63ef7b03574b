#pragma once

#include "protocol/Message.h"

/// The player's new level.
struct Action2072 final : Message<Action2072, 2072> {
    static constexpr Field Reply[] = { { "level", Int32 } };
    /// The level-up screen shows; it clears this when it closes. Until then further levels come quietly.
    static inline bool LevelUpShow = false;

    void Apply(const ActionResult& reply) override;
};
