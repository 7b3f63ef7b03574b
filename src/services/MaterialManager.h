#pragma once

#include "core/Manager.h"

#include <optional>
#include <string>

/// How a piece is drawn.
struct Material {
    std::string name;
    std::string mainTexture; // a picture's name; empty: none
};

/// The pieces of a formation that have a look for each state.
enum class ItemTextureType : int {
    rope = 1,
    knot,
    board_left,
    board_right,
    knot_child,
    board_child_left,
    board_child_right,
    board_boss
};

/// Makes textured copies of one base material for ropes, knots and boards.
class MaterialManager : public Singleton<MaterialManager> {
public:
    const Material& Item();
    void SetItem(Material item) { _item = std::move(item); }
    /// Nothing, and an error in the log, for a piece that the texture table doesn't have.
    std::optional<Material> GetMaterial(ItemTextureType type, int id, int state);

private:
    std::optional<Material> _item;
};
