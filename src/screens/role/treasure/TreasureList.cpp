/*
 * Lists the treasures under their skills and points to what can be done outside the visible part.
 * Lines() splits the skills into rows; Fill draws them and records in _hints each row with
 * something to do. On every frame those rows are compared with the scroll window, which decides
 * whether the up and down arrows show and what they say. Clicking a treasure or a skill title is
 * passed to the owning DisplayRoleTreasure.
 */
#include "screens/role/treasure/TreasureList.h"

#include "core/player/TreasureData.h"
#include "engine/controls/ScrollView.h"
#include "screens/role/DisplayRoleTreasure.h"
#include "screens/role/RoleLook.h"
#include "screens/role/treasure/TreasureViews.h"
#include "tables/role/TreasureTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/ItemLook.h"
#include "util/goods/Items.h"
#include "util/text/TextTools.h"

namespace {

/// Some skills stay a secret until the player has one of their treasures, or a piece of one.
bool IsListed(const DataTreasureSkill& skill)
{
    constexpr int kAlways = 1, kOnceMet = 2, kPieceOffset = 100;
    // A treasure counts as met if it is active, in stock, or represented by a piece. A piece's
    // item id is the treasure's type plus 100: type 1201 has piece 1301.
    const auto isMet = [](int type) {
        const Treasure held = DisplayRoleTreasure::Held(type);
        return held.level > 0 || held.count > 0 || Util::GetGoodCountByItemId(type + kPieceOffset) > 0;
    };
    return skill.ShowInList == kAlways
        || (skill.ShowInList == kOnceMet && std::ranges::any_of(skill.weaponList, isMet));
}

}

std::vector<TreasureList::Line> TreasureList::Lines()
{
    constexpr size_t kInLine = 3;
    std::vector<Line> lines;
    for (const DataTreasureSkill& skill : TableTreasureSkill::Instance().Values()) {
        // The table can hold several rows with the same typeId; the first one that is listed
        // stands for the skill and the rest are skipped.
        const auto isSame = [&](const Line& line) { return line.skill->typeId == skill.typeId; };
        if (std::ranges::any_of(lines, isSame) || !IsListed(skill)) {
            continue;
        }
        for (size_t i = 0; i < skill.weaponList.size(); ++i) {
            // A new line starts after every three treasures, so seven give lines of 3, 3 and 1.
            // Each line gets at least one type, and a skill without treasures gets no line, which
            // is why FirstType can take the front of both vectors.
            if (i % kInLine == 0) {
                lines.push_back({ &skill });
            }
            lines.back().types.push_back(skill.weaponList[i]);
        }
    }
    return lines;
}

int TreasureList::FirstType()
{
    const std::vector<Line> lines = Lines();
    return lines.empty() ? 0 : lines.front().types.front();
}

TreasureList::Hint TreasureList::HintOf(const Line& line)
{
    // The checks run from the most urgent hint to the least and the first match wins. The first
    // two look at this line's treasures alone, while the skill checks give the same answer for
    // every line of a split skill.
    if (std::ranges::any_of(line.types, DisplayRoleTreasure::CanActiveWeapon)) {
        return kActivate;
    }
    if (std::ranges::any_of(line.types, DisplayRoleTreasure::CanLeveUpWeapon)) {
        return kRefine;
    }
    if (DisplayRoleTreasure::CanActiveSkill(line.skill->typeId)) {
        return kActivateSkill;
    }
    return DisplayRoleTreasure::CanUpLevelSkill(line.skill->typeId) ? kRaiseSkill : kNothing;
}

void TreasureList::Initialize()
{
    _scroller = Ui("Scrollview");
    _up = Ui("FR_NoticeTip/BT_Up").Click([this] { OnClickArrow(true); });
    _down = Ui("FR_NoticeTip/BT_Down").Click([this] { OnClickArrow(false); });
}

void TreasureList::SetScrollViewPos(int line) { Kit::ScrollTo(Ui("Groups"), line); }

void TreasureList::Fill(int chosenType)
{
    std::optional<int> firstNews;
    _hints.clear();
    Kit::Fill(Ui("Groups"), Lines(), [&](View row, const Line& line, int index) {
        ShowLine(row, line, chosenType);
        const Hint hint = HintOf(line);
        if (hint != kNothing) {
            _hints.emplace_back(row, hint);
        }
        // Relies on the order of Hint: only kActivate and kRefine count as news worth scrolling
        // to, whereas skill hints merely feed the arrows.
        if (hint <= kRefine && !firstNews) {
            firstNews = index;
        }
    });
    // Taking the flag resets it, so one SeekNews moves the list once and later refreshes leave the
    // scroll position alone. Without news it goes to the top.
    if (std::exchange(_seeksNews, false)) {
        SetScrollViewPos(firstNews.value_or(0));
    }
}

void TreasureList::ShowLine(View row, const Line& line, int chosenType)
{
    using Rules = DisplayRoleTreasure;
    const int skill = line.skill->typeId;
    const View title = row["BT_Effect"];
    TreasureViews::ShowSkillStrip(title, *line.skill);
    // Counts the whole skill, even on a line that holds part of its treasures: with two of four
    // active it reads 2/4, and it disappears once all are active.
    const size_t active = TreasureViews::ActiveLinks(*line.skill), needed = line.skill->weaponList.size();
    title["LB_Progress"].Show(active < needed).Text(Format("{0}/{1}", active, needed));
    title["LB_CanActive"].Show(Rules::CanActiveSkill(skill));
    title.Dot(Rules::CanActiveSkill(skill) || Rules::CanUpLevelSkill(skill));
    title.Click([this, skill] { Owner<DisplayRoleTreasure>().OpenSkill(skill); });
    Kit::Fill(row["Cells"], line.types, [&](View cell, int type) {
        RoleLook::ShowTreasure(cell["FR_Treasure"], Rules::Held(type));
        cell["FR_Treasure"].Dot(Rules::HasNews(type));
        cell["LB_Name"]
            .Text(Util::GetReplaceStr(Kit::ItemName(type)))
            .Tint(Rules::GetColor_List(Util::GetItemColor(type)));
        cell["CanBuild"].Show(Rules::CanActiveWeapon(type));
        cell["SP_Select"].Show(type == chosenType);
        // The owner refreshes after this call, which fills the list again and moves the selection
        // mark.
        cell.Click([this, type] { Owner<DisplayRoleTreasure>().OnClickWeapon(type); });
    });
}

void TreasureList::OnFrame()
{
    // Checked every frame, because scrolling changes which rows are out of sight without any
    // refill.
    UpdateArrow(_up, true);
    UpdateArrow(_down, false);
}

std::pair<View, TreasureList::Hint> TreasureList::ArrowTarget(bool up) const
{
    ScrollView& list = *_scroller.Get<ScrollView>();
    const Rect window = list.Window();
    std::pair<View, Hint> target { {}, kNothing };
    for (const auto& [row, hint] : _hints) {
        // Rows are visited from the top and y grows upwards. For rows above with hints 1, 0, 0 the
        // non-strict comparison ends on the last 0, the one closest to the window; below, the
        // strict one keeps the first.
        const float y = list.MiddleOf(row.GetNode()).y;
        // Of equally urgent rows the nearest: above, that is the last.
        if (up ? y > window.max.y && hint <= target.second : y < window.min.y && hint < target.second) {
            target = { row, hint };
        }
    }
    return target;
}

void TreasureList::UpdateArrow(View arrow, bool up)
{
    // Indexed by Hint, so the order must match the enum. kNothing has no label here and is kept
    // out by the visibility check below.
    constexpr std::string_view kLabels[] = { "LB_Build", "LB_LevelUp", "LB_SkillActive", "LB_SkillLevelUp" };
    const Hint hint = ArrowTarget(up).second;
    if (arrow.Show(hint != kNothing).Shown()) {
        for (const std::string_view label : kLabels) {
            arrow[label].Show(label == kLabels[hint]);
        }
    }
}

void TreasureList::OnClickArrow(bool up)
{
    // The target is looked up afresh on the click; an empty view means there is no such row and
    // nothing scrolls.
    if (const View row = ArrowTarget(up).first) {
        _scroller.Get<ScrollView>()->CenterOn(row.GetNode());
    }
}
