#include "families/HowScreens.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "screens/OpenScreen.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/HelpTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/RedPoints.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"

namespace {

using Ways = std::vector<const DataHow*>;

int JumpValue(const DataHow& way, size_t place) { return place < way.param.size() ? way.param[place] : -1; }

bool IsWayUnlocked(const DataHow* way) { return way->unlockId <= 0 || Util::IsUnlockFunction(way->unlockId); }

bool IsWayListed(const DataHow* way)
{
    const bool isElite = way->unlockId == UnLockType::PVEBattle && JumpValue(*way, 0) >= 1;
    return IsWayUnlocked(way) && (!isElite || Util::HasPassedStage(GameDefines::OpenEliteStageId));
}

/// Tells where a resource comes from, and leads there.
class UI_How final : public Screen<UIID_How> {
    void Initialize() override
    {
        Ui("SP_BgMask").Click([this] { Close(); });
    }

    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override
    {
        _types.clear();
        for (const auto& [type, ways] : TableHow::Instance().howDic) {
            if (std::ranges::any_of(ways, IsWayUnlocked)) {
                _types.push_back(type);
            }
        }
        const Maybe<HowOpenParam> wanted = param.As<HowOpenParam>();
        const auto found = wanted ? std::ranges::find(_types, wanted->type) : _types.end();
        _selected = found == _types.end() ? 0 : static_cast<int>(found - _types.begin());
        Screen::OnPanelOpen(param);
        StartRoutine(GameDefines::APPLE_AUDIT ? CloseAtOnce() : ScrollToSelected());
    }

    void Refresh() override
    {
        Kit::Fill(Ui("FR_List"), _types, [this](View tab, int type, int index) {
            const std::string name = Util::WordsOf(WaysOf(type).front()->typeName);
            tab["LB_List"].Text(name);
            tab["SP_Selected"].Show(index == _selected).Text(name);
            tab.Click([this, index] {
                _selected = index;
                Refresh();
            });
        });
        Ways ways = _types.empty() ? Ways() : WaysOf(_types[static_cast<size_t>(_selected)]);
        std::erase_if(ways, std::not_fn(IsWayListed));
        Kit::Fill(Ui("FR_Method"), ways, [this](View row, const DataHow* way) { FillWay(row, *way); });
        Kit::ScrollTo(Ui("FR_Method"));
    }

    static Ways WaysOf(int type) { return TableHow::Instance().howDic.Get(type); }

    void FillWay(View row, const DataHow& way)
    {
        const Callback<> go = [this, &way] { OnSkipClick(way); };
        const bool leads = way.isHideSkip < 1;
        row["LB_Des"].Text(Util::WordsOf(way.detail));
        row["SP_Best"].Picture(way.isBest >= 1 ? "ui-star-on" : "ui-star-off");
        row["BT_Go"].Show(leads && way.isBest < 1).Click(go);
        row["BT_BestGo"].Show(leads && way.isBest >= 1).Click(go);
    }

    void OnSkipClick(const DataHow& way)
    {
        constexpr int kSweep = 999;
        Close(); // first, so that the jump sees the screen from which the player has come
        if (way.type != HowType::Exp || JumpValue(way, 0) != kSweep) {
            Util::SkilCommonFunction(way.skipTo, JumpValue(way, 0), JumpValue(way, 1));
        } else if (Util::IsUnlockFunctionAndTips(UnLockType::PVEBattle, true)) {
            auto map = MakePtr<UIStageNewOpenParam>();
            map->showSweepFinger = true;
            OpenScreen(UIID_StageNew, map);
        }
    }

    Routine ScrollToSelected()
    {
        constexpr int kTabsAbove = 2;
        co_await NextFrame();
        Kit::ScrollTo(Ui("FR_List"), _selected - kTabsAbove);
    }

    Routine CloseAtOnce()
    {
        co_await EndOfFrame();
        Close();
    }

    std::vector<int> _types; // those with a tab
    int _selected = 0;
};

}

void AddHowScreens(ComponentTable& all) { all.Add<UI_How>("UI_How"); }
