#pragma once

#include "engine/widget/Sprite.h"

#include <array>
#include <bitset>

/// A picture that can be rubbed away.
class ScratchFoil final : public Sprite {
public:
    /// Wipes a stroke between two of its own points. True when that took anything off.
    bool Rub(Vec2 from, Vec2 to, float radius);
    void Restore();
    /// 0 to 1.
    float RubbedShare() const;

    void FillGeometry(DrawList& list) override;

private:
    static constexpr size_t kGrains = 50; // along each side

    std::array<std::bitset<kGrains>, kGrains> _rubbed; // rows from the top down
};
