/*
 * Answers what the room asks about an animal or a board: its table row, shop entry, record, costs
 * and power. `isAnimal` picks the table, dictionary or rule, and CommonRow brings both tables to
 * one row type. The record is looked up at each call, so level, star and power follow the player's
 * data. Base, Hero and Current move between the forms of a unit, and all power figures but that of
 * the badges meet in PowerOf.
 */
#include "screens/room/RoomUnit.h"

#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "features/room/UnitNotices.h"
#include "features/shops/stores/ShopPrices.h"
#include "screens/room/UI_MyroomNew.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitPieces.h"
#include "tables/shops/ShopTables.h"
#include "ui/kit/Boxes.h"
#include "util/goods/Items.h"
#include "util/room/FormationRules.h"
#include "util/room/UnitPower.h"

namespace {

template <class Table> RoomUnitRow CommonRow(int typeId)
{
    const auto row = Table::Instance().GetData(static_cast<uint32_t>(typeId));
    // An unknown type gives a row of defaults, with `exists` false and `starValues` null, so
    // callers can read its fields without a check but must test that pointer.
    if (!row) {
        return {};
    }
    return { .exists = true,
        .nameId = row->name_id,
        .quality = row->quality,
        .itemId = row->item_id,
        .soulId = row->soulId,
        .unlockGroup = row->unlock_group,
        .unlockType = row->unlock_type,
        .unlockTextId = row->unlock_des_id,
        .combineNeed = PiecesToCombine(*row),
        .icon = row->icon,
        .goodsIcon = row->goodsIcon,
        .abilityName = row->ablity_name,
        .abilityText = row->ablity_des,
        .starValues = &row->upStarValue_display };
}

}

RoomUnit RoomUnit::Of(const TreeInfo& slot) { return { slot.typeID, slot.beReplacedType == BeReplacedType::Animal }; }

TreeInfo RoomUnit::Info() const
{
    return { .typeID = typeId, .beReplacedType = isAnimal ? BeReplacedType::Animal : BeReplacedType::Board };
}

RoomUnitRow RoomUnit::Row() const
{
    return isAnimal ? CommonRow<TableAnimals>(typeId) : CommonRow<TableBoards>(typeId);
}

Maybe<const DataShopItem> RoomUnit::ShopRow() const
{
    constexpr int kAnimals = 2, kBoards = 3;
    return TableShopItem::Instance().GetDataBuyTypeAndID(isAnimal ? kAnimals : kBoards, typeId);
}

std::string RoomUnit::Name() const { return Kit::Words(Row().nameId); }

std::string RoomUnit::Story() const
{
    constexpr int kNoStory = 20060;
    const Maybe<const DataShopItem> shop = ShopRow();
    // No shop entry, no description id and an empty description all end in the same standard text.
    const std::string story = shop && shop->des_id > 0 ? Kit::Words(shop->des_id) : "";
    return story.empty() ? Kit::Words(kNoStory) : story;
}

bool RoomUnit::IsHero() const { return typeId > GameDefines::_infiniteID; }
bool RoomUnit::IsPlainBoard() const { return !isAnimal && typeId == GameDefines::OriginalBoardId; }
// The remainder drops the form and one offset is added back, so a base and its hero both lead to
// the base.
RoomUnit RoomUnit::Base() const { return { typeId % kHeroOffset + kHeroOffset, isAnimal }; }
// Starts from the base, so a hero gives itself and not an id one offset further.
RoomUnit RoomUnit::Hero() const { return { Base().typeId + kHeroOffset, isAnimal }; }

int RoomUnit::PieceItem() const { return EShopItemType::PieceItem(isAnimal, typeId); }

Ptr<NewUnitData> RoomUnit::Owned() const
{
    const PlayerUnits& player = PlayerUnits::Instance();
    return isAnimal ? Ptr<NewUnitData>(player._newActorDic.Get(typeId))
                    : Ptr<NewUnitData>(player._newBoardDic.Get(typeId));
}

// Without an owned hero the unit comes back unchanged, whether it is owned or not.
RoomUnit RoomUnit::Current() const { return Hero().Owned() ? Hero() : *this; }

bool RoomUnit::InFormation() const
{
    return isAnimal ? Util::IsActorInFormation(typeId) : Util::IsBoardInFormation(typeId);
}

int RoomUnit::Level() const
{
    const Ptr<NewUnitData> owned = Owned();
    return owned ? owned->level : 1;
}

int RoomUnit::Star() const
{
    const Ptr<NewUnitData> owned = Owned();
    // A base form counts as star 0, whatever its record says.
    return owned && IsHero() ? owned->star : 0;
}

int RoomUnit::MaxLevel() const { return Util::GetMaxLevelByStar(typeId, Star()); }
bool RoomUnit::AtTopStar() const { return Util::IsUnitMaxStar(isAnimal, typeId); }
int RoomUnit::Pieces() const { return Util::GetGoodCountByItemId(PieceItem()); }

int RoomUnit::PiecesToGrow() const
{
    // Going to the base first and then to the form the player has makes the answer the same for
    // both forms.
    const RoomUnit unit = Base().Current();
    if (!unit.Owned()) {
        return unit.Row().combineNeed;
    }
    if (!unit.IsHero()) {
        return unit.Hero().Row().combineNeed;
    }
    // A hero at star 2 asks for the cost of star 3.
    return unit.AtTopStar() ? 0 : TableStarPower::Instance().GetStarCost(unit.Star() + 1, unit.Row().quality);
}

/// A hero pays what its base form would.
UnitLevelCost RoomUnit::LevelCost() const
{
    // Relies on a hero's quality being one above that of its base: a hero of quality 6 is looked
    // up as 5.
    const int quality = Row().quality - (IsHero() ? 1 : 0);
    const TableUnitLevel& levels = TableUnitLevel::Instance();
    const Ints stock = levels.GetLevelUpUnitCost(Level(), quality);
    // The list holds the number for the caption first and the unit's own stock second; whichever
    // is missing counts as 0.
    return { .gold = levels.GetLevelUpBananaCost(Level(), quality),
        .stock = stock.size() > 1 ? stock[1] : 0,
        .shown = stock.empty() ? 0 : stock[0] };
}

bool RoomUnit::CanUpgrade() const { return Util::CanUpgrade(typeId, Level(), isAnimal); }

bool RoomUnit::CanGrow() const
{
    return IsHero() ? Util::CanObjUpStar(typeId, Star(), Level(), isAnimal)
                    : Util::CanChange(typeId, Level(), isAnimal);
}

int RoomUnit::PowerAs(int form, int star) const
{
    // A passing record with the form and star asked for, but this unit's level and equipment. It
    // can thus tell the power after a change or a new star without touching the player's data.
    NewUnitData record { .typeId = form, .level = Level(), .star = star };
    if (const Ptr<NewUnitData> owned = Owned()) {
        record.equipList = owned->equipList;
    }
    return PowerOf(record);
}

int RoomUnit::PowerUndressed() const { return PowerOf({ .typeId = typeId, .level = Level(), .star = Star() }); }

int RoomUnit::PowerOf(const NewUnitData& record) const
{
    FormationData bonuses;
    // Ownership is asked of this unit and not of the record, so the hero form of an owned base
    // gets the bonuses too, before the player has it.
    if (Owned()) {
        bonuses.friendAttributeDic = PlayerPower::Instance().friendAttributeDic;
        bonuses.abilityUnitLevelDic = PlayerPower::Instance().abilityLevelTotalDic;
    }
    return Util::GetObjPower_Int(record, isAnimal, false, bonuses);
}

int RoomUnit::BadgePower() const { return isAnimal ? UI_MyroomNew::GetActorBadgePower(typeId) : 0; }
