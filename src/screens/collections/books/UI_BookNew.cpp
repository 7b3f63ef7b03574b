/*
 * Runs the screen of the two collection books. A tab sets _showType and lets ChooseEntry pick an
 * entry; Refresh draws the list and the detail from _showType and _selectItemId, which a click on
 * a cell changes too. Upgrade sends the request and notes the power; OnUpgraded answers the event
 * with a short celebration, then stays on the entry or chooses anew. The entries are read from the
 * tables at each use, so there is no stored list to keep in step.
 */
#include "screens/collections/books/UI_BookNew.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RolePowerChangeManager.h"
#include "features/HowType.h"
#include "features/collections/BookManager.h"
#include "net/requests/MissionRequests.h"
#include "services/AudioManager.h"
#include "settings/ItemSettings.h"
#include "tables/collections/BookTables.h"
#include "tables/room/ItemTables.h"
#include "tutorial/Guiding.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Kit.h"
#include "util/room/UnitPower.h"

namespace {

constexpr int kBookGuide = 5500, kGuidedEntry = 20001;
constexpr int kUnitNeedText = 450680, kHeroNeedText = 450681, kBookLevelText = 450682, kNoHeroText = 450713,
              kNoStonesText = 450735;

BookManager& Books() { return BookManager::Instance(); }

Maybe<const DataBook> BookRow(int itemId, int level)
{
    return TableBook::Instance().GetDataByItemIdAndHonorLevel(itemId, level);
}

Kit::Unit UnitOfEntry(int itemId)
{
    constexpr int kBoardItem = 3;
    // The row is used unchecked, so the id must exist in TableItem.
    const DataItem& item = *TableItem::Instance().GetData(itemId);
    return { .typeId = item.itemId, .isAnimal = item.itemtype != kBoardItem };
}

/// What isn't collected yet is grey and has no face.
void ShowBookUnit(View cell, int itemId, int level)
{
    Kit::Unit unit = UnitOfEntry(itemId);
    unit.level = level;
    Kit::ShowUnit(cell, unit);
    cell["SP_Icon"].Tint(level > 0 ? "paper-light" : "lilac-shade");
    if (level < 1) {
        cell["SP_Frame"].Tint("lilac-shade");
        cell["SP_Bg"].Tint("lilac");
        cell["FR_Face"].Hide();
    }
}

}

void UI_BookNew::Initialize()
{
    for (const int book : { BookManager::kUnitBook, BookManager::kHeroBook }) {
        Tabs::On(Ui("FR_Buttons")).Add(Ui(book == BookManager::kUnitBook ? "BT_Unit" : "BT_Hero"), [this, book] {
            _showType = book;
            // An id of the other book would mean nothing here. With 0, ChooseEntry falls back to
            // the first entry if none can be raised.
            _selectItemId = 0;
            ChooseEntry();
        });
    }
    // One handler serves all three buttons, because Upgrade itself finds out what is possible.
    for (const std::string_view button : { "BT_Upgrade", "BT_CantUpGrade", "BT_Free" }) {
        Ui(button).Click([this] { Upgrade(); });
    }
    for (const std::string_view cell : { "BT_LevelStone_Enough", "BT_LevelStone_Empty" }) {
        Ui(cell).Click([] { OpenHow(HowType::BreakStone); });
    }
}

void UI_BookNew::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Listen(EID_RefreshBookInfo, EventCallBack::Of<&UI_BookNew::OnUpgraded>(this));
    RefreshOn({ EID_UpdateGoodData });
    const auto red = Books().GetRedPointArr();
    // The hero book opens first only if it alone has a red point and the guide isn't running: red
    // points of (false, true) give tab 1, (true, true) give tab 0.
    Tabs::On(Ui("FR_Buttons")).Select(red[1] && !red[0] && !Util::BGuidingType(kBookGuide) ? 1 : 0);
    Screen::OnPanelOpen(param);
    ShowPower();
}

void UI_BookNew::OnPanelClose()
{
    PlayerUnits::Instance().SendFormationToServer(true);
    Screen::OnPanelClose();
}

void UI_BookNew::OnHide()
{
    Screen::OnHide();
    Ui("FR_UpgradeTween").Hide(); // the routine that would do it has ended
}

std::vector<const DataBook*> UI_BookNew::Entries() const
{
    constexpr int kIdsOfKind = 10000;
    std::vector<const DataBook*> entries = TableBook::Instance().GetListByType(_showType);
    // UnitOfEntry dereferences the item's row, so entries without one have to go before anything
    // is drawn.
    std::erase_if(entries, [](const DataBook* row) { return !TableItem::Instance().ContainsKey(row->itemId); });
    // Orders by the ten-thousands of the id, then by falling quality, then by id. So 20001 of
    // quality 3 comes before 20000 of quality 2, and both come before 30001.
    std::ranges::sort(entries, {},
        [](const DataBook* row) { return std::tuple(row->itemId / kIdsOfKind, -row->quality, row->itemId); });
    return entries;
}

void UI_BookNew::ChooseEntry()
{
    const std::vector<const DataBook*> entries = Entries();
    // The smallest key wins, and false sorts before true. The guided entry leads while its guide
    // runs, then come those that can be raised, lowest level first, then the present choice. Two
    // raisable entries at levels 2 and 0 give (1, 0, 2) and (1, 0, 0), so the second wins; if none
    // can be raised, the present choice has (1, 1, 0) and the rest (1, 1, 1). Ties go to the first
    // in the list.
    const auto urgency = [this, guided = Util::BGuidingType(kBookGuide)](const DataBook* row) {
        const bool canRaise = Books().CanRaise(row->itemId);
        return std::tuple(!(guided && row->itemId == kGuidedEntry), !canRaise,
            canRaise ? Books().GetBookNowLevelByItemId(row->itemId) : row->itemId != _selectItemId);
    };
    const auto chosen = std::ranges::min_element(entries, {}, urgency);
    // An empty list gives 0, for which Refresh hides the detail.
    const int before = std::exchange(_selectItemId, chosen == entries.end() ? 0 : (*chosen)->itemId);
    Refresh();
    // An unchanged choice leaves the list where the player scrolled it. After a change of tab the
    // old value is 0, so the list moves to the chosen entry.
    if (_selectItemId != before) {
        Kit::ScrollTo(Ui("Entries"), static_cast<int>(chosen - entries.begin()));
    }
}

void UI_BookNew::Refresh()
{
    ShowSwitch();
    Kit::FillLong(Ui("Entries"), Entries(), [this](View cell, const DataBook* entry) { ShowEntry(cell, *entry); });
    // ShowDetail dereferences the rows of the chosen item, so it must not run while the choice is
    // 0.
    if (Ui("FR_Detail").Show(_selectItemId != 0).Shown()) {
        ShowDetail();
    }
}

void UI_BookNew::ShowSwitch()
{
    constexpr int kSteps = 1000;
    const auto red = Books().GetRedPointArr();
    Ui("BT_Unit").Dot(red[0]);
    Ui("BT_Hero").Dot(red[1]);
    const auto [units, heroes] = Books().GetBookHonorPorgress();
    const float progress = _showType == BookManager::kUnitBook ? units : heroes;
    // The progress is a fraction, and the bar takes whole steps: 0.25 becomes 250 of 1000, and the
    // text reads 25.0%.
    Kit::ShowProgress(Ui("FR_Collected"), ToInt(progress * kSteps), kSteps);
    Ui("FR_Collected/LB_Num").Text(Format("{0:F1}%", progress * 100));
}

void UI_BookNew::ShowEntry(View cell, const DataBook& entry)
{
    const int itemId = entry.itemId;
    const int level = Books().GetBookNowLevelByItemId(itemId), top = TableBook::Instance().GetMaxHonorLevel(itemId);
    ShowBookUnit(cell["FR_Unit"], itemId, level);
    cell["LB_Name"].Text(Kit::ItemName(itemId));
    // The bar shows only between the ends: at level 0 nothing is collected, and at the top there
    // is nothing left to fill.
    Kit::ShowProgress(cell["FR_unMax"].Show(level > 0 && level < top), level, top);
    cell["FR_RedNotice"].Show(Books().CanRaise(itemId));
    cell["SP_Selected"].Show(itemId == _selectItemId);
    cell.Click([this, itemId] {
        _selectItemId = itemId;
        Refresh();
    });
}

void UI_BookNew::ShowDetail()
{
    const View detail = Ui("FR_Detail");
    const int level = Books().GetBookNowLevelByItemId(_selectItemId);
    // Level 0 borrows the row of level 1 for its text, and its value is shown as 0. The top level
    // must be at least 1, or the clamp has no valid range.
    const DataBook& now
        = *BookRow(_selectItemId, std::clamp(level, 1, TableBook::Instance().GetMaxHonorLevel(_selectItemId)));
    // No row above the present level means the top is reached: LB_Max shows and the needs stay
    // hidden.
    const Maybe<const DataBook> next = BookRow(_selectItemId, level + 1);
    const int value = level > 0 ? now.value : 0;
    Kit::ShowUnit(detail["FR_Unit"], UnitOfEntry(_selectItemId));
    detail["LB_Name"].Text(Kit::ItemName(_selectItemId));
    detail["LB_Level"].Text(Kit::Words(kBookLevelText, level));
    detail["LB_Power"].Text(Kit::Words(now.des, value));
    detail["LB_Max"].Show(!next);
    // Exactly one of the three buttons shows: BT_Free below level 1, otherwise one of the other
    // two, depending on CanRaise.
    detail["BT_Free"].Show(level < 1).Enable(Books().HasGrownEnough(_selectItemId));
    detail["BT_Upgrade"].Show(level > 0 && Books().CanRaise(_selectItemId));
    detail["BT_CantUpGrade"].Show(level > 0 && !Books().CanRaise(_selectItemId));
    if (detail["FR_Next"].Show(next != nullptr).Shown()) {
        // Shows the gain, not the total: from 30 to 45 reads +15, while from level 0 the whole
        // next value counts.
        detail["LB_NextLevelValue"].Text(Format("+{0}", next->value - value));
        ShowNeeds(*next, level);
    }
}

void UI_BookNew::ShowNeeds(const DataBook& next, int level)
{
    const bool met = Books().HasGrownEnough(next.itemId), isHero = next.type > BookManager::kUnitBook;
    const std::string name = Kit::ItemName(next.itemId);
    // A need that is met counts as full, so a needParam of 5 reads 5 of 5. Before that the current
    // step is shown, with a negative one raised to 0.
    const int step = met ? next.needParam : std::max(Books().GetCurrentStepByItemId(next.itemId), 0);
    // The text without numbers is only for an animal in the hero book that is at level 0 and
    // hasn't met its need.
    const std::string need = !met && isHero && level < 1 && UnitOfEntry(next.itemId).isAnimal
        ? Kit::Words(kNoHeroText, name)
        : Kit::Words(isHero ? kHeroNeedText : kUnitNeedText, name, step, next.needParam);
    Ui("LB_Need").Show(!met).Text(need);
    Ui("LB_Need_Finish").Show(met).Text(need);

    const int64_t stones = Kit::Owned(GameDefines::BreakStoneId);
    // At most one of the two cells shows: with 5 needed, 4 stones show the empty one and 5 the
    // other. A need of 0 hides both.
    for (const bool enough : { true, false }) {
        const View cell = Ui(enough ? "BT_LevelStone_Enough" : "BT_LevelStone_Empty");
        Kit::ShowItem(cell, GameDefines::BreakStoneId);
        cell.Show(next.breakStoneNeed > 0 && (stones >= next.breakStoneNeed) == enough);
        cell["LB_Count"].Text(Format("{0}/{1}", stones, next.breakStoneNeed));
    }
}

void UI_BookNew::ShowPower()
{
    constexpr int kBookStrengthMission = 97;
    const int power = Util::GetBookPower(PlayerPower::Instance().GetPlayerPower());
    Ui("FR_power/LB_Power").Number(power);
    // Runs at opening and after each upgrade event, so the mission is told the same power that the
    // label shows.
    NetManager::SyncTaskProgress(kBookStrengthMission, power, -1, true);
}

void UI_BookNew::Upgrade()
{
    // Missing growth ends this without a word; only when growth suffices and CanRaise still says
    // no does the player hear about stones.
    if (!Books().HasGrownEnough(_selectItemId)) {
        return;
    }
    if (!Books().CanRaise(_selectItemId)) {
        Kit::Say(Kit::Words(kNoStonesText));
    } else if (Send([this] { NetManager::RequestUpgradeHonor(_selectItemId); })) {
        // Celebrate passes this on as the power from before the upgrade.
        _oldPlayerPower = PlayerPower::Instance().GetPlayerPower();
    }
}

void UI_BookNew::OnUpgraded(Maybe<EventParam> param)
{
    if (const Maybe<EventBookParam> result = param.As<EventBookParam>(); result && result->succes) {
        Start(Celebrate(result->itemId));
    }
    // Stays on an entry that can be raised again, so the player can go on tapping; otherwise the
    // most urgent one takes its place. Both ways redraw the screen.
    if (Books().CanRaise(_selectItemId)) {
        Refresh();
    } else {
        ChooseEntry();
    }
    ShowPower();
}

Routine UI_BookNew::Celebrate(int itemId)
{
    constexpr float kShownFor = 1.5f; // seconds
    const int level = Books().GetBookNowLevelByItemId(itemId);
    // If there is no row for the level before, its value counts as 0: a first value of 30 reads
    // (+30), a step from 30 to 45 reads (+15).
    const Maybe<const DataBook> row = BookRow(itemId, level), before = BookRow(itemId, level - 1);
    if (!row) {
        co_return;
    }
    const View display = Ui("FR_UpgradeTween");
    Kit::ShowUnit(display["FR_Unit"], UnitOfEntry(itemId));
    display["LB_Last"].Text(Kit::Words(row->des, row->value));
    display["LB_New"].Text(Format("(+{0})", row->value - (before ? before->value : 0)));
    Kit::Pop(display);
    AudioManager::Instance().play(AudioFile::PVP_Gold);
    AudioManager::Instance().play(AudioFile::Superman);
    RolePowerChangeManager::Instance().ChangePower(PowerChangeType::BookLevel, _oldPlayerPower, false);
    // If a second celebration starts within the 1.5 seconds, the first wakes with 1 against a
    // count of 2 and leaves the display on; the second finds 2 equal to 2 and hides it.
    const int mine = ++_celebrations;
    co_await Seconds(kShownFor);
    display.Show(mine != _celebrations);
}
