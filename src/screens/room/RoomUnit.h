#pragma once

#include "base/Lists.h"
#include "base/Maybe.h"

#include <string>
#include <string_view>

class DataShopItem;
struct NewUnitData;
struct TreeInfo;

/// What the tables of animals and of boards have in common. It points into them: use it at once.
struct RoomUnitRow {
    bool exists = false;
    int nameId = 0, quality = 0, itemId = 0, soulId = 0;
    int unlockGroup = 0, unlockType = 0, unlockTextId = 0;
    int combineNeed = 0; // pieces that make one
    std::string_view icon, goodsIcon, abilityName, abilityText;
    const StringLists* starValues = nullptr; // for each number in `abilityText`, one for each star
};

/// What the next level of a unit takes.
struct UnitLevelCost {
    int gold = 0;
    int stock = 0; // of the unit's own kind: its `pieceCount`
    int shown = 0; // the number that the caption names
};

/// An animal or a board by its type, owned or not.
struct RoomUnit {
    int typeId = 0;
    bool isAnimal = true;

    static RoomUnit Of(const TreeInfo& slot);
    TreeInfo Info() const;
    bool operator==(const RoomUnit&) const = default;

    RoomUnitRow Row() const;
    Maybe<const DataShopItem> ShopRow() const;
    std::string Name() const;
    std::string Story() const;
    bool IsHero() const;
    bool IsPlainBoard() const; // what hangs where the player has put no board
    RoomUnit Base() const;
    RoomUnit Hero() const;
    int PieceItem() const; // both forms share it

    /// Empty unless the player has just this form.
    Ptr<NewUnitData> Owned() const;
    /// Its hero form once the player has that.
    RoomUnit Current() const;
    bool InFormation() const;
    int Level() const; // 1 unless it is owned
    int Star() const;
    int MaxLevel() const;
    bool AtTopStar() const;
    int Pieces() const; // in the bag
    /// Of them, what the next step takes: to put it together, to make it a hero, its next star. 0 at the last star.
    int PiecesToGrow() const;
    UnitLevelCost LevelCost() const;
    bool CanUpgrade() const;
    /// A star, or the change into a hero.
    bool CanGrow() const;

    /// With what it wears, its friends and its abilities; without badges.
    int Power() const { return PowerAs(typeId, Star()); }
    int PowerAs(int form, int star) const;
    /// The same without equipment.
    int PowerUndressed() const;
    int BadgePower() const;

private:
    int PowerOf(const NewUnitData& record) const;
};
