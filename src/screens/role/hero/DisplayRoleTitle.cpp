/*
 * Lets the player browse titles by kind, try one on, wear or remove it, and go where a missing one
 * is earned. Two fields steer the drawing: `_kind`, the open tab, and `_curSelectId`, the title
 * being previewed, which need not be worn or even owned. Taps change one of them and call
 * `Refresh`, which draws the preview, the tabs, their dots and the card list again from the title
 * table and `LeadManager`. Wearing and removing go through the server, and the preview then
 * follows what `LeadManager` holds as the current title.
 */
#include "screens/role/hero/DisplayRoleTitle.h"

#include "core/events/Role.h"
#include "core/player/PlayerLevel.h"
#include "features/role/LeadManager.h"
#include "features/role/RolePower.h"
#include "net/requests/ProfileRequests.h"
#include "screens/role/RoleLook.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Calendar.h"
#include "tables/role/RoleTables.h"
#include "tables/room/EquipmentTables.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/Time.h"
#include "util/text/FixedText.h"
#include "util/text/TextTools.h"

namespace {

using TitleRows = std::vector<const DataTitle*>;

// A title counts as owned as soon as `LeadManager` has an entry for it; the entry's end time is
// not looked at here.
bool OwnsTitle(const DataTitle* title)
{
    return LeadManager::Instance().GetTitleInfo(static_cast<int>(title->ID)) != nullptr;
}

// Appends owned and total to the translated name, so 3 owned of 12 gives "（3/12）".
std::string CountedName(std::string_view name, const TitleRows& titles)
{
    return Kit::Words(name) + Kit::Words("（{0}/{1}）", std::ranges::count_if(titles, OwnsTitle), titles.size());
}

bool SortById(const DataTitle* a, const DataTitle* b) { return a->ID < b->ID; }

// Owned titles come first and equal ones go by ID: of 1, 2, 3 and 4 with only 3 owned, the order
// is 3, 1, 2, 4.
bool SortByLockId(const DataTitle* a, const DataTitle* b)
{
    return OwnsTitle(a) != OwnsTitle(b) ? OwnsTitle(a) : SortById(a, b);
}

/// Those in which the player has a title come first, and in each the titles that he has.
std::vector<TitleRows> SectionsOf(int kind)
{
    std::vector<TitleRows> sections;
    for (const auto& [type, rows] : TableTitle::Instance().GetSubTypeDic(kind)) {
        // `emplace_back` copies the rows, so the sort leaves the table's own order alone.
        std::ranges::sort(sections.emplace_back(rows), SortByLockId);
    }
    // After the sort the front title is owned if any in the section is, so checking it alone is
    // enough. That needs every section to have a title. The stable partition keeps the order of
    // the sections otherwise.
    std::ranges::stable_partition(sections, [](const TitleRows& rows) { return OwnsTitle(rows.front()); });
    return sections;
}

}

// The preview starts with the worn title, but the open tab is the kind of the first title in the
// table, not that of the worn one.
void DisplayRoleTitle::Init()
{
    const auto& titles = TableTitle::Instance().Values();
    _curSelectId = LeadManager::Instance().currentTitleId;
    _kind = titles.empty() ? 0 : titles.front().TitleType;
}

void DisplayRoleTitle::OnShow()
{
    RefreshOn({ EID_RoleTitleListUpdate, EID_RoleTitleWearUpdate });
    Ui("BT_ValueDetail").Click([this] { ShowTitleAttr(); });
}

void DisplayRoleTitle::Refresh()
{
    // Opening a kind counts as seeing its news. The mark goes before the tabs are drawn, so that
    // the open tab loses its dot in this same pass, and the event lets `UI_Role` update the dot on
    // its own title button.
    if (auto& news = LeadManager::Instance().titleNewDic; news.Contains(_kind)) {
        news.Remove(_kind);
        EventManager::Instance().SendEvent(EID_RoleTitleNewUpdate);
    }
    ShowCurrentWear();
    RefreshTableContainerCount();
    RefreshTableContainerRedPoint();
    ShowRightList();
}

// Draws the hero with the previewed title, which is the worn one only until another card is
// tapped.
void DisplayRoleTitle::ShowCurrentWear()
{
    constexpr int kAddsPower = 3310219;
    const LeadManager& hero = LeadManager::Instance();
    RoleLook::ShowFigure(Ui("SP_RoleIcon"), hero.currentClothesId);
    RoleLook::ShowTitle(Ui("FR_RoleInfo")["SP_Title"], _curSelectId);
    const auto title = TableTitle::Instance()[_curSelectId];
    // An ID without a table row, as when no title is chosen, hides the bonus panel, and nothing
    // below may read `title`.
    if (!Ui("FR_Addition").Show(title != nullptr).Shown()) {
        return;
    }
    std::vector<std::string> lines;
    for (const auto& [id, value] : RoleLook::Bonuses(title->Value)) {
        // Bonuses whose attribute has no row are left out; if no line remains, a fixed sentence
        // takes their place.
        if (const auto attribute = TableAttribute::Instance()[id]) {
            lines.push_back(Kit::Words("全队{0} +{1}", Kit::Words(attribute->name), RoleLook::Amount(id, value)));
        }
    }
    Ui("LB_Bonuses").Text(lines.empty() ? Kit::Words("没有属性加成，但是很好看") : Text::Join(lines, "\n"));
    // A list holding just the previewed title lets `GetRoleAttributeDic` work out its attributes
    // whether or not the hero owns it.
    const std::vector<LeadTitleInfo> only { { _curSelectId, {} } };
    Ui("FR_Addition")["LB_Title"].Text(Kit::Words(kAddsPower,
        RolePower::Gain(RolePower::Own(), &FormationData::leadAttributeDic, hero.GetRoleAttributeDic(true, true, false),
            hero.GetRoleAttributeDic(only))));
}

void DisplayRoleTitle::RefreshTableContainerCount()
{
    std::vector<TitleRows> kinds;
    for (const auto& [kind, rows] : TableTitle::Instance().typeDic) {
        kinds.push_back(rows);
    }
    Kit::Fill(Ui("FR_Button"), kinds, [this](View tab, const TitleRows& rows) {
        // The kind and its name are read from the first row, so a kind in `typeDic` must not be
        // empty.
        const int kind = rows.front()->TitleType;
        const std::string name = CountedName(rows.front()->TitleTypeDes, rows);
        // Just one of the two pictures is visible, and both get the same counted name.
        tab["SP_Unselect"].Show(kind != _kind).Text(name);
        tab["SP_Selected"].Show(kind == _kind).Text(name);
        tab.Click([this, kind] { OnSelectIndex(kind); });
    });
}

void DisplayRoleTitle::RefreshTableContainerRedPoint()
{
    // The tabs are found by place, so this must walk `typeDic` in the same order as
    // `RefreshTableContainerCount`, and run after it has filled them.
    for (int place = 0; const auto& [kind, rows] : TableTitle::Instance().typeDic) {
        Ui("FR_Button")[ToText(place++)].Dot(LeadManager::Instance().titleNewDic.Contains(kind));
    }
}

void DisplayRoleTitle::OnSelectIndex(int kind)
{
    _kind = kind;
    Refresh();
    // The list returns to its start only when the kind changes. `Refresh` does not scroll, so
    // tapping a card low in the list keeps the player's place.
    Kit::ScrollTo(Ui("Titles"));
}

void DisplayRoleTitle::ShowTitleAttr()
{
    const View box = Box("FR_ValueTips");
    Kit::Pop(box);
    RoleLook::ShowBonuses(box["AttrParent"], LeadManager::Instance().GetRoleAttributeDic(false, false, true));
    Kit::ScrollTo(box["AttrParent"]);
}

void DisplayRoleTitle::ShowRightList()
{
    constexpr size_t kInRow = 3;
    std::vector<std::pair<std::string, TitleRows>> rows;
    for (const TitleRows& section : SectionsOf(_kind)) {
        for (size_t i = 0; i < section.size(); ++i) {
            // Each section is cut into rows of three, and a new row starts at 0, 3, 6 and so on:
            // seven titles make rows of 3, 3 and 1. Every row repeats the section's heading, and
            // two sections never share a row.
            if (i % kInRow == 0) {
                rows.emplace_back(CountedName(section.front()->SecondTypeDes, section), TitleRows());
            }
            rows.back().second.push_back(section[i]);
        }
    }
    Kit::Fill(Ui("Titles"), rows, [this](View row, const std::pair<std::string, TitleRows>& titles) {
        row["FR_SecondType"].Text(titles.first);
        Kit::Fill(
            row["Cards"], titles.second, [this](View card, const DataTitle* title) { ShowTitleCard(card, *title); });
    });
}

void DisplayRoleTitle::ShowTitleCard(View card, const DataTitle& title)
{
    constexpr int kDaysLeft = 10137, kLastsDays = 20535;
    const auto id = static_cast<int>(title.ID);
    const auto owned = LeadManager::Instance().GetTitleInfo(id);
    const bool worn = id == LeadManager::Instance().currentTitleId;
    RoleLook::ShowTitle(card["SP_Title"], id);
    card["LB_Source"].Text(Kit::Words(title.Source));
    card["LB_Duration"].Show(title.Duration > 0).Text(Kit::Words(kLastsDays, title.Duration));
    // `owned` is read below only because this condition has already ruled out null. Titles with no
    // duration get no countdown.
    if (const View time = card["LB_time"].Show(owned && title.Duration > 0); time.Shown()) {
        time.Text(Kit::Words(kDaysLeft, ToInt((owned->endTime - Util::GameDay()).TotalDays())));
    }
    card["SP_Lock"].Show(!owned);
    card["SP_Chosen"].Show(id == _curSelectId);
    // Wear, remove and jump exclude each other: an owned title offers one of the first two, a
    // missing one the jump if it has a target.
    card["BT_Wear"].Show(owned && !worn).Click([this, id] { Change(true, id); });
    card["BT_Remove"].Show(owned && worn).Click([this, id] { Change(false, id); });
    // The reference is to the table's row, not to the lists built in `ShowRightList`, which are
    // gone by the time of the click.
    card["BT_Jump"].Show(!owned && title.Jump > 0).Click([&title] { OnJumpClick(title); });
    card.Click([this, id] {
        _curSelectId = id;
        Refresh();
    });
}

void DisplayRoleTitle::Change(bool wear, int titleId)
{
    constexpr int kWear = 1, kRemove = 2, kWorn = 3310020, kRemoved = 3310021;
    const auto onChanged = [this, wear] {
        // The selection is read back from `LeadManager` instead of being set to `titleId`, so
        // after a removal the preview no longer shows the title taken off.
        _curSelectId = LeadManager::Instance().currentTitleId;
        Refresh();
        Kit::Say(Kit::Words(wear ? kWorn : kRemoved));
    };
    Send([&] { NetManager::RequestLeadTitleUpdate(wear ? kWear : kRemove, titleId, { this, onChanged }); });
}

void DisplayRoleTitle::OnJumpClick(const DataTitle& title)
{
    constexpr int kByLevel = 1, kByEvent = 2, kNotRunning = 3310025;
    // `Unlock` is a condition and its parameter; with fewer than two numbers the kind is 0,
    // neither check applies and the jump goes ahead. For {1, 30}, row 30 of the level table
    // decides.
    const int kind = title.Unlock.size() > 1 ? title.Unlock[0] : 0;
    if (kind == kByLevel) {
        const auto unlock = TableUnlockLevel::Instance()[title.Unlock[1]];
        if (!unlock) {
            return;
        }
        // Too low a level shows the unlock's own words instead of jumping.
        if (PlayerLevel::Instance().Level < unlock->unlockParam) {
            Kit::Say(Util::WordsOf(unlock->unlock_des));
            return;
        }
    } else if (kind == kByEvent && !TableMainActivity::Instance().GetCurData(title.Unlock[1])) {
        Kit::Say(Kit::Words(kNotRunning));
        return;
    }
    Util::SkipCommonFunction(title.Jump);
}
