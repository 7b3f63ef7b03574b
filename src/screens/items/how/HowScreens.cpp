/*
 * Lists the ways in which a type of resource can be obtained and leads the player to the screen
 * behind a chosen way. Opening the panel first collects the types that get a tab, then fills the
 * tabs and the rows of the selected type, and a frame later scrolls the tab list. A click on a tab
 * runs the same fill again for its type, while a click on a row's button jumps and then closes the
 * panel. Rows come from TableHow and are filtered by what the player has unlocked at each fill.
 */
#include "families/HowScreens.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "features/missions/Unlocking.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/HelpTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"

namespace {

using Ways = std::vector<const DataHow*>;

// A parameter that the row lacks reads as -1, so a way with the single entry 7 jumps with 7 and
// -1.
int JumpValue(const DataHow& way, size_t place) { return place < way.param.size() ? way.param[place] : -1; }

// An unlockId of 0 or less means that the way has no condition.
bool IsWayUnlocked(const DataHow* way) { return way->unlockId <= 0 || Util::IsUnlockFunction(way->unlockId); }

bool IsWayListed(const DataHow* way)
{
    // A PVEBattle way counts as elite from a first parameter of 1 upwards, and then also needs the
    // stage OpenEliteStageId passed. A missing parameter reads as -1, so such a way is not elite.
    const bool isElite = way->unlockId == UnLockType::PVEBattle && JumpValue(*way, 0) >= 1;
    return IsWayUnlocked(way) && (!isElite || Util::HasPassedStage(GameDefines::OpenEliteStageId));
}

Ways WaysOf(int type) { return TableHow::Instance().howDic.Get(type); }

std::string NameOfType(int type)
{
    // Each row carries the name of its type, so the first one is enough; the check for an empty
    // list must come before front().
    const Ways ways = WaysOf(type);
    return ways.empty() ? "" : Util::WordsOf(ways.front()->typeName);
}

/// The picture by which the player knows that screen from home.
std::string_view IconOfPlace(std::string_view screen)
{
    constexpr std::pair<std::string_view, std::string_view> kIcons[] = { { "PackView", "icon-bag" },
        { "UIID_AllShops", "icon-stall" }, { "UIID_BadgeShop", "icon-shop" }, { "UIID_Beast", "icon-beast" },
        { "UIID_BoneMarket", "icon-bone" }, { "UIID_CoopeationBoss", "icon-boss" },
        { "UIID_DailyChallenge", "icon-diary" }, { "UIID_Event", "icon-gift" }, { "UIID_Guild", "icon-guild" },
        { "UIID_MissionAndAchieve", "icon-quest" }, { "UIID_NewMode", "icon-melee" }, { "UIID_Prop", "icon-magic" },
        { "UIID_RankFight", "icon-cup" }, { "UIID_RescueMode", "icon-balloon" }, { "UIID_ShopNew", "icon-shop" },
        { "UIID_StageNew", "icon-island" }, { "UIID_TrialTower", "icon-tower" }, { "UIID_VipNew", "icon-diamond" },
        { "UIID_WeaponXunBao", "icon-hunt" }, { "UIID_Wish", "icon-wish" }, { "UIID_WishShop", "icon-wish" } };
    const auto found = std::ranges::find(kIcons, screen, &std::pair<std::string_view, std::string_view>::first);
    return found == std::end(kIcons) ? "icon-room" : found->second;
}

/// Tells where a resource comes from, and leads there.
class UI_How final : public Screen<UIID_How> {
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override
    {
        const Maybe<HowOpenParam> wanted = param.As<HowOpenParam>();
        // Must run before the selection below, because it fills _types and returns an index into
        // it.
        const int place = CheckAndActiveLevelList(wanted ? wanted->type : 0);
        Screen::OnPanelOpen(param);
        // With no tab at all the place is 0 but there is nothing to index, so type 0 is selected
        // instead.
        OnSelectName(_types.empty() ? 0 : _types[static_cast<size_t>(place)]);
        StartRoutine(GameDefines::APPLE_AUDIT ? Wait2CloseOnIOS() : DelayShowScrollView(place));
    }

    /// Gives a tab to each type with a way that is open. The place of `selectType` among them, else the first.
    int CheckAndActiveLevelList(int selectType)
    {
        _types.clear();
        for (const auto& [type, ways] : TableHow::Instance().howDic) {
            if (std::ranges::any_of(ways, IsWayUnlocked)) {
                _types.push_back(type);
            }
        }
        // With tabs for 2, 5 and 9, asking for 5 gives place 1, and asking for 7 gives place 0.
        const auto found = std::ranges::find(_types, selectType);
        return found == _types.end() ? 0 : static_cast<int>(found - _types.begin());
    }

    void OnSelectName(int selected)
    {
        Kit::Fill(Ui("FR_List"), _types, [this, selected](View tab, int type) {
            tab["LB_List"].Text(NameOfType(type));
            tab["SP_Selected"].Show(type == selected).Text(NameOfType(type));
            tab.Click([this, type] { OnSelectName(type); });
        });
        // WaysOf returns a copy, so erasing the closed ways leaves the table as it is.
        Ways ways = WaysOf(selected);
        std::erase_if(ways, std::not_fn(IsWayListed));
        Kit::Fill(Ui("FR_Method"), ways, [this](View row, const DataHow* way) { FillWay(row, *way); });
        Kit::ScrollTo(Ui("FR_Method"));
    }

    void FillWay(View row, const DataHow& way)
    {
        // The reference is to the table's row and not to an element of the local list in
        // OnSelectName, so the click may come after that list is gone.
        const Callback<> go = [this, &way] { OnSkipClick(way); };
        const bool leads = way.isHideSkip < 1;
        row["SP_Place"].Picture(IconOfPlace(way.skipTo));
        row["LB_Des"].Text(Util::WordsOf(way.detail));
        row["SP_Best"].Show(way.isBest >= 1);
        // The two buttons exclude each other: isBest decides which one may appear, and isHideSkip
        // of 1 or more hides both.
        row["BT_Go"].Show(leads && way.isBest < 1).Click(go);
        row["BT_BestGo"].Show(leads && way.isBest >= 1).Click(go);
    }

    void OnSkipClick(const DataHow& way)
    {
        constexpr int kSweep = 999;
        // An Exp way whose first parameter is 999 opens the stage screen with the sweep finger,
        // provided that PVEBattle is unlocked. The others use the common jump with their first two
        // parameters.
        if (way.type != HowType::Exp || JumpValue(way, 0) != kSweep) {
            Util::SkilCommonFunction(way.skipTo, JumpValue(way, 0), JumpValue(way, 1));
        } else if (Util::IsUnlockFunctionAndTips(UnLockType::PVEBattle, true)) {
            auto map = MakePtr<UIStageNewOpenParam>();
            map->showSweepFinger = true;
            OpenScreen(UIID_StageNew, map);
        }
        Close(); // last: over the screen from which the player has come it opens that one's page
    }

    Routine DelayShowScrollView(int curIndex)
    {
        constexpr int kTabsAbove = 2;
        co_await NextFrame();
        // Aims two tabs before the selected one, so that its predecessors stay in view: place 5
        // scrolls to 3.
        Kit::ScrollTo(Ui("FR_List"), curIndex - kTabsAbove);
    }

    Routine Wait2CloseOnIOS()
    {
        co_await EndOfFrame();
        Close();
    }

    std::vector<int> _types; // those with a tab
};

}

void AddHowScreens(ComponentTable& all) { all.Add<UI_How>("UI_How"); }
