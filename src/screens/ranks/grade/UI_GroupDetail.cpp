/*
 * Shows the groups of the champion table as a row of cards, with the player's place in it. Opening
 * first makes or rewrites the cards and then centres the row on his group, or on the start of its
 * tier. The group that opens a tier has a large card, which also shows the animals and boards
 * unlocked there. _cards follows the order of the table, so a group's place in the row, less one,
 * is its index. OnLateFrame then scales the cards by their distance from the middle.
 */
#include "screens/ranks/grade/UI_GroupDetail.h"

#include "core/player/PlayerScores.h"
#include "core/player/PlayerUnits.h"
#include "engine/controls/CenterOnChild.h"
#include "engine/widget/Interface.h"
#include "tables/ranks/GradeTables.h"
#include "tables/role/RoleTables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/ItemLook.h"

namespace {

constexpr int kFirstUnit = 10000, kToSecondForm = 10000;

struct UnlockedUnit {
    std::string icon;
    int quality;
    bool owned;
};

// Animals and boards share this code; the member pointer says which question to ask PlayerUnits
// about ownership.
template <class Table> std::vector<UnlockedUnit> UnlockedIn(int group, bool (PlayerUnits::*has)(int) const)
{
    const PlayerUnits& player = PlayerUnits::Instance();
    std::vector<UnlockedUnit> units;
    for (const auto& row : Table::Instance().Values()) {
        const auto id = static_cast<int>(row.id);
        // Only first forms, with ids from 10000 to 19999, get an entry. Owning either form is
        // enough: 10012 also counts as owned through 20012.
        if (row.unlock_group == group && id >= kFirstUnit && id < kFirstUnit + kToSecondForm) {
            units.push_back({ row.goodsIcon, row.quality, (player.*has)(id) || (player.*has)(id + kToSecondForm) });
        }
    }
    return units;
}

auto GetUnLockAnimalList(int group) { return UnlockedIn<TableAnimals>(group, &PlayerUnits::GetActorIsUnlock); }
auto GetUnLockBoardList(int group) { return UnlockedIn<TableBoards>(group, &PlayerUnits::GetBoardIsUnlock); }

void ShowTier(View card, const DataChampionConfig& group, int headFrame)
{
    constexpr int kLastPlainQuality = 3, kFew = 5;
    std::vector<UnlockedUnit> units = GetUnLockAnimalList(static_cast<int>(group.id));
    std::ranges::move(GetUnLockBoardList(static_cast<int>(group.id)), std::back_inserter(units));
    const float scale = std::ssize(units) <= kFew ? 1.4f : 1; // the first tier has four times as many
    card["FR_UnitDesPlay/grid"].GetNode().SetScale({ scale, scale });
    Kit::Fill(card["FR_UnitDesPlay"], std::move(units), [](View cell, const UnlockedUnit& unit) {
        // A unit not yet owned gets a black tint, a plain background and no light, whatever its
        // quality. Of the owned ones, only those of quality 4 and up are lit.
        cell["SP_Icon"].Picture(unit.icon).Tint(unit.owned ? Color() : Color { 0, 0, 0 });
        unit.owned ? cell["SP_UnitBg"].Tint(Util::GetQualityColor(unit.quality))
                   : cell["SP_UnitBg"].Tint("lilac-shade");
        cell["SP_Light"].Show(unit.owned && unit.quality > kLastPlainQuality);
    });
    const auto frame = TableHeadFrame::Instance()[static_cast<uint32_t>(headFrame)];
    card["SP_BgFrame"].Picture(frame ? frame->icon : "");
    card["SP_GroupBg"].Picture(group.bg);
}

void ShowGroup(View card, const DataChampionConfig& group)
{
    constexpr int kOwnGroup = 20462, kNextGroup = 20463, kLastWithoutCaution = 24; // two language texts
    const auto id = static_cast<int>(group.id);
    // For a player in group 7, card 7 bears the first text and card 8 the second; on the others
    // the tip is hidden.
    const int ahead = id - PlayerScores::Instance().Group();
    card["LB_Tip"].Show(ahead == 0 || ahead == 1).Text(Kit::Words(ahead == 0 ? kOwnGroup : kNextGroup));
    card["SP_GroupIcon"].Picture(group.grade_cup_icon);
    card["LB_GroupName"].Text(Kit::Words(group.grade_name_id));
    card["LB_Caution"].Show(id > kLastWithoutCaution);
    card["FR_Diamond/LB_DiamondNum"].Number(group.season_diamond_add);
    card["FR_Banana/LB_BananaNum"].Number(group.season_banana_add);
    card["FR_BananaWin/LB_BananaNum"].Number(group.win_banana_add);
}

}

void UI_GroupDetail::Initialize()
{
    Ui("BT_Return").Click([this] { Close(); });
}

void UI_GroupDetail::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    RefreshDetail();
    const auto groups = TableChampionConfig::Instance().Values();
    if (groups.empty()) {
        return;
    }
    // Groups count from 1, indices from 0. A group of 0 is raised to the first and one beyond the
    // table lowered to the last; the clamp needs at least one group, hence the return above.
    auto target = static_cast<size_t>(std::clamp<int>(PlayerScores::Instance().Group(), 1, std::ssize(groups)) - 1);
    // With a parameter the view starts at the head of the player's tier: for tiers 1, 1, 1, 2, 2
    // and group 5, the index goes from 4 to 3 and stops. Without one it stays on his own group.
    while (param && target > 0 && groups[target - 1].big_group_id == groups[target].big_group_id) {
        --target;
    }
    // Relies on RefreshDetail having run, as it makes a card for each group.
    Ui("ScrollView/grid").Get<CenterOnChild>()->CenterOn(_cards[target].GetNode(), true);
}

/// The cards are made once; what they say of the player is written anew at each opening.
void UI_GroupDetail::RefreshDetail()
{
    int tier = 0, headFrame = 0;
    for (int number = 0; const DataChampionConfig& group : TableChampionConfig::Instance().Values()) {
        // The exchange yields the tier of the group before, so this holds only where the tier
        // changes from one row to the next.
        const bool opensTier = std::exchange(tier, group.big_group_id) != group.big_group_id;
        // A group without a head frame keeps the last one named before it: 5, 0, 0, 8 are read as
        // 5, 5, 5, 8.
        headFrame = group.reward_head_frame != 0 ? group.reward_head_frame : headFrame;
        const View card = CardOf(++number, opensTier);
        ShowGroup(card, group);
        if (opensTier) {
            ShowTier(card, group, headFrame);
        }
    }
}

View UI_GroupDetail::CardOf(int group, bool large)
{
    constexpr float kPitch = 400;
    // Groups must be asked for in rising order from 1, so that a new card lands at index group -
    // 1. The size counts only when the card is made; later calls return the same card. Group 3 is
    // placed at 800.
    if (group > std::ssize(_cards)) {
        const View model = Ui(large ? "FR_Prefeb_Large" : "FR_Prefeb_Small");
        Node& card = model.GetNode().Copy(&Ui("ScrollView/grid").GetNode());
        card.SetName(ToText(group));
        card.SetPosition({ kPitch * static_cast<float>(group - 1), 0 });
        card.SetActive(true);
        _cards.emplace_back(card);
    }
    return _cards[static_cast<size_t>(group - 1)];
}

/// Full size in the middle, 0.4 at the display's edges and beyond.
void UI_GroupDetail::OnLateFrame()
{
    constexpr float kShrinking = 1.2f;
    for (const View& card : _cards) {
        // The distance is taken in the screen's own coordinates, so it follows the scrolling, and
        // as a share of the width. A card a quarter of the width from the middle gets 1 - 1.2 *
        // 0.25 = 0.7.
        const float fromMiddle = std::abs(GetNode().ToLocal(card.GetNode().ToWorld({})).x) / Interface::Size().x;
        const float scale = 1 - kShrinking * std::min(fromMiddle, 0.5f);
        card.GetNode().SetScale({ scale, scale });
    }
}
