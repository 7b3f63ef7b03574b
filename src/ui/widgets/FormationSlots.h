#pragma once

#include "engine/object/Node.h"
#include "util/room/FormationRules.h"

/// A place of a formation that a screen shows as a tree. The layout gives its kind and position, the screen its unit.
class CanReplacedObj : public Component {
public:
    TreeInfo info;

    void Describe(Settings& settings) override
    {
        settings("posID", info.posID);
        settings("type", info.beReplacedType, kBeReplacedTypeNames);
    }

private:
    static constexpr std::string_view kBeReplacedTypeNames[] { "Null", "Board", "Animal", "AnimalPieces",
        "BoardPieces" };
};

/// What a cell of the stock lists carries when it is dragged.
class GoodsObj : public Component {
public:
    int typeID = 0;
    BeReplacedType beReplacedType = BeReplacedType::Animal;
};
