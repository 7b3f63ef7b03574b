/*
 * Fills the refining view of one treasure and starts its refinement. RefreshAttributes sets the
 * current level beside the next, shows the costs and ties the buttons to the treasure it was
 * given, so it has to run again after each change. UpLevelTreasure then compares stock with cost
 * and either shows how to get what is lacking or sends the request through the owner's Act.
 */
#include "screens/role/treasure/TreasureRefining.h"

#include "core/player/TreasureData.h"
#include "features/HowType.h"
#include "net/requests/CollectionRequests.h"
#include "screens/role/DisplayRoleTreasure.h"
#include "screens/role/RoleLook.h"
#include "screens/role/treasure/TreasureViews.h"
#include "tables/role/TreasureTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Kit.h"

void TreasureRefining::RefreshAttributes(const Treasure& treasure)
{
    constexpr int kStone = DisplayRoleTreasure::kRefiningStone;
    const TreasureData& treasures = TreasureData::Instance();
    const int type = treasure.typeID;
    const auto row = TableTreasureLevel::Instance().GetDataByLevel(type, treasure.level);
    // A level without a table row leaves the view as it was.
    if (!row) {
        return;
    }
    // The next level is previewed on a raised copy: level 3 is compared with 4, all else being
    // equal.
    Treasure next = treasure;
    ++next.level;
    RoleLook::ShowBonuses(Ui("Bonuses"), treasures.GetTreasureAttributeDic(treasure, false),
        treasures.GetTreasureAttributeDic(next, false));

    // Star 0 is not looked up; the growth text is then empty and its button hidden.
    const auto star = treasure.star > 0 ? TableTreasureStar::Instance().GetDataByStar(type, treasure.star) : nullptr;
    Ui("LB_Star").Text(star ? Kit::Words("全属性成长 +{0}%", Format("{0:0.#}", star->attribute2 * 100)) : "");
    Ui("BT_UpstarView").Show(star != nullptr).Click([this, type] {
        TreasureViews::PopStars(Box("FR_UpstarView"), type);
    });

    const std::string effect = TreasureViews::LevelEffect(*row);
    Ui("FR_Now").Show(!effect.empty()).Text(effect);
    Ui("FR_Next").Text(TreasureViews::NextEffect(*row));
    Ui("BT_Effects").Click([this, type] { TreasureViews::PopEffects(Box("TreasureSteps"), type); });

    // A cost of 0 or less marks a treasure that is fully refined.
    Ui("FR_Refining").Show(row->otherCost > 0);
    Ui("FR_FullRefining").Show(row->otherCost <= 0);
    RoleLook::ShowStock(Ui("FR_Material_1"), type, treasure.count, row->costSelfCount);
    RoleLook::ShowStock(Ui("FR_Material_2"), kStone, Kit::Owned(kStone), row->otherCost);
    // Captured by value, since the click comes long after the reference parameter has gone.
    Ui("BT_Refining").Dot(DisplayRoleTreasure::CanLeveUpWeapon(type)).Click([this, treasure] {
        UpLevelTreasure(treasure);
    });
}

void TreasureRefining::UpLevelTreasure(const Treasure& treasure)
{
    const DataTreasureLevel& row = *TableTreasureLevel::Instance().GetDataByLevel(treasure.typeID, treasure.level);
    // The treasure's own copies are checked before the stones: with 3 of 5 copies the player is
    // sent to get treasures, even if stones are short too.
    if (treasure.count < row.costSelfCount) {
        OpenHow(HowType::Treasure);
    } else if (Kit::Owned(DisplayRoleTreasure::kRefiningStone) < row.otherCost) {
        OpenHow(HowType::TreasureUpLevelStone);
    } else {
        Owner<DisplayRoleTreasure>().Act([&] { NetManager::RequestTreasureShenDuan(treasure.typeID); });
    }
}
