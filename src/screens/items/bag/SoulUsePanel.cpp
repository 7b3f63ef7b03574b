/*
 * Lets the player spend a soul item on one of the units that take it, and shows which level that
 * would lead to. RefreshSoulUseUI gathers the takers before showing the page, and picking one
 * redraws it with that unit's goal. CheckUnitLevelParam decides both what the hint says and
 * whether a click sends the request. _bActorSoul, set while gathering, tells both the drawing and
 * the request which sort of unit is meant.
 */
#include "screens/items/bag/SoulUsePanel.h"

#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "net/requests/UnitRequests.h"
#include "screens/items/tip/CountField.h"
#include "settings/UnitSettings.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Items.h"
#include "util/room/UnitPower.h"

namespace {

constexpr int kSoulHint = 3091000, kSoulOfNoUse = 3091001, kSoulNeedsUnit = 3091005;

}

/// As far as its pieces go, and to the next level when they go nowhere.
std::optional<SoulUsePanel::Reach> SoulUsePanel::CheckUnitLevelParam(const NewUnitData& unit, int quality)
{
    // The lower of the general limit and the one for the unit's star applies.
    const int top = std::min(GameDefines::ItemHighestLevel, Util::GetMaxLevelByStar(unit.typeId, unit.star));
    if (unit.level >= top) {
        return std::nullopt;
    }
    // The cost column is the quality, less one for type ids above _infiniteID: quality 4 reads
    // column 3. A cost with fewer than two numbers counts as 0 pieces.
    const auto costOf = [step = quality - (unit.typeId > GameDefines::_infiniteID)](int level) {
        const Ints cost = TableUnitLevel::Instance().GetLevelUpUnitCost(level, step);
        return cost.size() > 1 ? cost[1] : 0;
    };
    // The next level is always the goal, even if the pieces don't cover it; further ones are added
    // only while they do. Take level 3 with costs of 10, 20 and 40 and a higher limit: 35 pieces
    // give level 5 with 0 lacking, since 30 fit and 70 don't, and 4 pieces give level 4 with 6
    // lacking.
    int level = unit.level + 1, need = costOf(unit.level);
    while (level < top && need + costOf(level) <= unit.pieceCount) {
        need += costOf(level++);
    }
    return Reach { level, std::max(need - unit.pieceCount, 0) };
}

void SoulUsePanel::Initialize()
{
    Ui("SP_Close").Click([this] { Hide(); });
    Ui("SP_BgMask").Click([this] { Hide(); });
    Ui("BT_Make").Click([this] { OnSoulUseClick(); });
}

void SoulUsePanel::RefreshSoulUseUI(int soulItemId)
{
    Hide();
    _soulItemId = soulItemId;
    // The unit chosen at an earlier opening may not take this soul, so the choice is dropped.
    _selectData = {};
    CheckSoulTypeData();
    Show();
    Kit::ScrollTo(Ui("Right"));
}

void SoulUsePanel::CheckSoulTypeData()
{
    _soulUseList.clear();
    const auto gather = [this](const auto& units, const auto& table, int except) {
        for (const auto& [typeId, unit] : units) {
            // The quality is stored with the unit, because CheckUnitLevelParam needs the one from
            // the table row.
            if (const auto row = table.GetData(typeId); row && row->soulId == _soulItemId && typeId != except) {
                _soulUseList.push_back({ unit, row->quality });
            }
        }
    };
    gather(PlayerUnits::Instance()._newBoardDic, TableBoards::Instance(), GameDefines::OriginalBoardId);
    // Actors are searched only when no board takes the soul, so the list never mixes the two.
    _bActorSoul = _soulUseList.empty();
    if (_bActorSoul) {
        gather(PlayerUnits::Instance()._newActorDic, TableAnimals::Instance(), 0);
    }
}

void SoulUsePanel::Refresh()
{
    const auto look
        = [this](const NewUnitData& unit) { return Kit::Unit { unit.typeId, _bActorSoul, unit.level, unit.star }; };
    Kit::Fill(Ui("Right"), _soulUseList, [&](View cell, const Taker& taker) {
        Kit::ShowUnit(cell, look(*taker.unit));
        cell["SP_IsSign"].Show(taker.unit == _selectData.unit);
        cell.Click([this, taker] { OnSoulUnitClick(taker); });
    });
    const Ptr<NewUnitData> unit = _selectData.unit;
    Ui("FR_ItemRightEmpty").Show(!unit);
    if (const View cell = Ui("FR_ItemRight").Show(unit != nullptr); unit) {
        Kit::ShowUnit(cell, look(*unit));
    }
    const int owned = Util::GetGoodCountByItemId(_soulItemId);
    const auto reach = unit ? CheckUnitLevelParam(*unit, _selectData.quality) : std::nullopt;
    Ui("FR_Count/SP_SoulIcon").Picture(TableItem::Instance().GetData(_soulItemId)->icon);
    Ui("FR_Count/LB_Count").Text(Format("x{0}", owned));
    // The grey button can still be clicked; OnSoulUseClick then says what is wrong.
    Ui("BT_Make").Picture(reach ? "ui-btn" : "ui-btn-grey");
    Ui("Left/LB_Count")
        .Text(reach    ? Kit::Words(kSoulHint, reach->lacking, reach->level)
                : unit ? Kit::Words(kSoulOfNoUse)
                       : "");
    // The count starts at what is lacking if the player has that many, else at 1: with 6 lacking,
    // 10 owned start at 6 and 4 owned at 1.
    CountField::On(Ui("FR_Buy")).Begin(reach && reach->lacking <= owned ? reach->lacking : 1, owned, [this](int count) {
        OnSoulValueChange(count);
    });
}

void SoulUsePanel::OnSoulUnitClick(const Taker& taker)
{
    // exchange stores the new choice and returns the old one for comparison. Tapping the same unit
    // again redraws nothing, so the count already set stays.
    if (std::exchange(_selectData, taker).unit != taker.unit) {
        Refresh();
    }
}

void SoulUsePanel::OnSoulValueChange(int count) { Kit::ShowItem(Ui("FR_ItemLeft"), _soulItemId, count); }

void SoulUsePanel::OnSoulUseClick()
{
    const Ptr<NewUnitData> unit = _selectData.unit;
    // The goal is worked out again from the unit's present state, not taken from the last drawing.
    if (!unit || !CheckUnitLevelParam(*unit, _selectData.quality)) {
        Kit::Say(Kit::Words(unit ? kSoulOfNoUse : kSoulNeedsUnit));
        return;
    }
    const int count = CountField::On(Ui("FR_Buy")).Count();
    // Hiding is left to the callback passed with the request, so the page stays open until that
    // runs.
    Send([&] { NetManager::RequestChangeSoul(unit->typeId, _bActorSoul, count, { this, [this] { Hide(); } }); });
}
