/*
 * Shows a hero's extra abilities, lets one be chosen and then unlocked or raised, and sums up the
 * bonus that their levels earn together. The level rows in PlayerPower are the common source: the
 * helpers above the class methods look up the current, next and shown row from them at each call.
 * A tap on the button passes the checks in OnAbilityLevelClick and becomes a request; the events
 * that OnShow listens for then redraw the window or celebrate. `_abilitySelectPos` ties together
 * the marked cell, the cost and the request.
 */
#include "screens/room/unit/UnitAbilityPage.h"

#include "core/events/Room.h"
#include "core/player/PlayerPower.h"
#include "core/player/RolePowerChangeManager.h"
#include "features/room/UnitNotices.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/UnitRequests.h"
#include "screens/room/RoomLook.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/unit/PieceCost.h"
#include "screens/room/unit/UnitDetail.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/UnitGroupTables.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kAbilityPositions = 3;
constexpr int kAbilityAtTop = 3318231;

using AbilityRow = Maybe<const DataUnitExtraAbility_Level>;

/// The row of each position's level; 0 for a locked one.
Ints AbilityLevels(const RoomUnit& hero)
{
    const PlayerPower& player = PlayerPower::Instance();
    return (hero.isAnimal ? player.actorAbilityDic : player.boardAbilityDic).Get(hero.typeId);
}

AbilityRow CurrentAbility(const RoomUnit& hero, int position)
{
    // Positions count from 1 and the list from 0. A list that is too short means locked, just as a
    // 0 does: with levels {12, 0}, position 1 gives row 12, while positions 2 and 3 give nothing.
    const Ints levels = AbilityLevels(hero);
    const int id = position <= std::ssize(levels) ? levels[static_cast<size_t>(position - 1)] : 0;
    return id > 0 ? TableUnitExtraAbility_Level::Instance()[id] : nullptr;
}

AbilityRow NextAbility(const RoomUnit& hero, int position)
{
    const TableUnitExtraAbility_Level& table = TableUnitExtraAbility_Level::Instance();
    // An open ability goes on to the row found under its BreakID plus 1. A locked one takes the
    // first row of its position, so unlocking is priced like any other step. An empty result is
    // what the page treats as the top.
    if (const AbilityRow current = CurrentAbility(hero, position)) {
        return table.GetData(current->BreakID + 1);
    }
    const auto rows = (hero.isAnimal ? table.actorDic : table.boardDic).Find(position);
    return rows && !rows->empty() ? rows->front() : nullptr;
}

/// A locked one shows what unlocking brings.
AbilityRow ShownAbility(const RoomUnit& hero, int position)
{
    const AbilityRow current = CurrentAbility(hero, position);
    return current ? current : NextAbility(hero, position);
}

/// The lowest of those that can rise, else the first.
int FirstAbilityToRaise(const RoomUnit& hero)
{
    int chosen = 1, lowest = std::numeric_limits<int>::max();
    for (int position = 1; position <= kAbilityPositions; ++position) {
        const AbilityRow shown = ShownAbility(hero, position);
        // The comparison is strict, so of equal levels the first position wins: with levels 3, 1
        // and 1 that can all rise, position 2 is chosen. A locked ability takes part with the
        // level of its first row.
        if (shown && shown->Level < lowest && Util::CanObjAbility(hero.isAnimal, hero.typeId, position)) {
            chosen = position;
            lowest = shown->Level;
        }
    }
    return chosen;
}

}

void UnitAbilityPage::Initialize()
{
    Ui("FR_Center/BT_Break").Click([this] { OnAbilityLevelClick(); });
    Ui("BT_Detail").Click([this] { Room().Detail().ShowStarInfo(); });
    Ui("BT_ValueDetail").Click([this] { Room().Detail().ShowUnitAttrList(); });
}

void UnitAbilityPage::OpenAblity(const RoomUnit& hero)
{
    // Chosen before Show, so that the page comes up with the right cell marked and the right cost.
    _abilitySelectPos = FirstAbilityToRaise(hero);
    Show();
}

void UnitAbilityPage::OnShow()
{
    Listen(EID_AbilityLevelUpdate, EventCallBack::Of<&UnitAbilityPage::AbilityLevelUpdate>(this));
    Listen(EID_AbilityUnlock, EventCallBack::Of<&UnitAbilityPage::AbilityUnlock>(this));
    // The flag holds back a single celebration: reading it also clears it, so the next showing
    // celebrates again if the hero is still new.
    if (!std::exchange(Room().Detail()._hideAbilityTween, false)) {
        CelebrateOnce();
    }
}

void UnitAbilityPage::AbilityUnlock() { CelebrateOnce(); }

void UnitAbilityPage::CelebrateOnce()
{
    const RoomUnit hero = Unit();
    PlayerPower& player = PlayerPower::Instance();
    std::vector<int>& seen = hero.isAnimal ? player.actorAbilityFlagList : player.boardAbilityFlagList;
    if (std::ranges::count(seen, hero.typeId) > 0) {
        return;
    }
    // Noted locally at once, before the server is told. Both OnShow and the unlock event can lead
    // here, and the second call must already find the hero in the list.
    seen.push_back(hero.typeId);
    NetManager::RequestAbilityFlag(hero.isAnimal, hero.typeId);
    RoomLook::ShowPicture(Ui("SP_HeroIcon"), hero);
    Kit::Celebrate(Ui("FR_TweenUnlock"));
    AudioManager::Instance().play(AudioFile::leg04);
}

void UnitAbilityPage::Refresh()
{
    const RoomUnit hero = Unit();
    RoomLook::ShowCard(Ui("FR_Card"), hero, hero.Power() + hero.BadgePower());
    RoomLook::ShowHeroSkill(Ui("FR_Skill"), hero, hero.Star());
    // Rows are counted from 0, abilities from 1.
    Kit::FillRows(
        Ui("FR_ExtraAbilityList"), kAbilityPositions, [this](View cell, int index) { ShowAbility(cell, index + 1); });
    ShowAbilityCenter();
    ShowLinkTotals();
}

void UnitAbilityPage::ShowAbility(View cell, int position)
{
    constexpr int kLevel = 3319114;
    const RoomUnit hero = Unit();
    const AbilityRow current = CurrentAbility(hero, position), row = ShownAbility(hero, position);
    // Without a current or a next row there is nothing to draw, and all that follows reads `row`.
    if (!cell.Show(static_cast<bool>(row)).Shown()) {
        return;
    }
    const auto attribute = TableAttribute::Instance()[row->ValueType];
    cell["SP_Selected"].Show(position == _abilitySelectPos);
    cell["SP_Lock"].Show(!current);
    cell["SP_ValueIcon"].Picture(row->Icon);
    cell["LB_ExtraAbilityName"].Text(Kit::Words(row->NameID));
    cell["LB_ExtraAbilityValue"]
        .Text(Kit::Gain(attribute ? Kit::Words(attribute->name) : "", row->ValueAdd))
        .Tint(current ? "teal" : "lilac-shade");
    // A locked ability shows level 0, although its icon, name and value come from the row that
    // unlocking would bring.
    cell["LB_ExtraAbilityLevel"].Text(Kit::Words(kLevel, current ? current->Level : 0));
    cell.Dot(Util::CanObjAbility(hero.isAnimal, hero.typeId, position)).Click([this, position] {
        // The choice also changes the cost and the button's caption, so the whole page is redrawn
        // and not just the cell.
        _abilitySelectPos = position;
        Refresh();
    });
}

void UnitAbilityPage::ShowAbilityCenter()
{
    const AbilityRow next = NextAbility(Unit(), _abilitySelectPos);
    // At the top the cost is drawn as 0, which keeps the plus hidden because no count of pieces is
    // below 0. The number then gives way to a text.
    PieceCost::Show(Ui("FR_Animal_Cost"), Unit(), next ? next->CostPiece : 0);
    if (!next) {
        Ui("FR_CostBg/LB_Num").Text(Kit::Words(kAbilityAtTop));
    }
    Ui("FR_Center/BT_Break").Text(CurrentAbility(Unit(), _abilitySelectPos) ? Kit::Words("升级") : Kit::Words("解锁"));
}

void UnitAbilityPage::ShowLinkTotals()
{
    constexpr int kLinkLevel = 510169, kBonusNow = 3319114, kNextNeeds = 3319117; // the bonus texts follow by kind
    const RoomUnit hero = Unit();
    const int kind = hero.isAnimal ? 1 : 2;
    const TableUnitExtraAbility_Link& links = TableUnitExtraAbility_Link::Instance();
    const auto current = links.GetCurLinkData(kind, AbilityLevels(hero));
    const auto next = links.GetNextLinkData(kind, AbilityLevels(hero));
    const auto bonus = [&](int text, Maybe<const DataUnitExtraAbility_Link> row) {
        // Adding the kind to the base picks the text: for the present bonus, 3319114 gives 3319115
        // for animals and 3319116 for boards; for the next one, 3319117 gives 3319118 and 3319119.
        return row ? Kit::Words(text + kind, links.GetLinkAttrValue(kind, hero.typeId, row)) : "";
    };
    Ui("LB_TotalLevel").Text(Kit::Words(kLinkLevel, current ? current->Level : 0));
    Ui("LB_TotalTip").Text(next ? Kit::Words(kNextNeeds, next->LevelRequest) : "");
    // Before the first link level is reached, the coming bonus takes the upper line and the lower
    // one stays empty.
    Ui("LB_TotalDesNow").Text(current ? bonus(kBonusNow, current) : bonus(kNextNeeds, next));
    Ui("LB_TotalDesNext").Text(current ? bonus(kNextNeeds, next) : "");
}

void UnitAbilityPage::OnAbilityLevelClick()
{
    constexpr int kOthersFirst = 3319113;
    const RoomUnit hero = Unit();
    const AbilityRow next = NextAbility(hero, _abilitySelectPos);
    // If the ability can't rise, the branches look for the reason in order: no next row, too few
    // pieces, and otherwise the level that the others must reach first. With a cost of 20, a hero
    // with 15 pieces is led to more pieces, while one with 25 is told of LevelRequest.
    if (Util::CanObjAbility(hero.isAnimal, hero.typeId, _abilitySelectPos)) {
        Send([&] {
            // Read before the request, because AbilityLevelUpdate needs the power from before the
            // rise to report the change.
            _lastAbilityPower = PlayerPower::Instance().GetPlayerPower();
            NetManager::RequestAbilityLevel(hero.isAnimal, hero.typeId, _abilitySelectPos);
        });
    } else if (!next) {
        Kit::Say(Kit::Words(kAbilityAtTop));
    } else if (hero.Pieces() < next->CostPiece) {
        UI_Tips::Instance()->UnitPieceQuickJump(hero.PieceItem());
    } else {
        Kit::Say(Kit::Words(kOthersFirst, next->LevelRequest));
    }
}

void UnitAbilityPage::AbilityLevelUpdate()
{
    Room().UnitsChanged(PowerChangeType::EquipStrong, _lastAbilityPower);
    // This page is refreshed by way of the window, which also renews the tabs and their red
    // points.
    Room().Detail().Redraw();
    RoomLook::PlayEffect(Ui("BT_Break/Particle"), "Effect/UI/particle_ability");
}
