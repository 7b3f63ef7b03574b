/*
 * Builds a currency bar below a screen's node and passes calls on to it. OnCreate hands the values
 * named in Describe to Util::CreatePlayerWealthBar, which builds the layout, fits its depths to
 * the surroundings and sets which cells show. The free functions at the end do the same forwarding
 * for callers that hold a bar themselves.
 */
#include "ui/widgets/PlayerWealthBarWidget.h"

#include "engine/layout/LayoutLibrary.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Widget.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/PlayerWealthBar.h"
#include "util/Objects.h"
#include "util/Shortcuts.h"

void PlayerWealthBarWidget::Describe(Settings& settings)
{
    settings("show", ShowType);
    settings("atMain", isAtMain);
    settings("functions", FunctionList);
}

void PlayerWealthBarWidget::OnCreate()
{
    // This stays empty when the layout can't be used, which is why the methods below test it and
    // then do nothing.
    wealth_panel = Util::CreatePlayerWealthBar(GetNode(), ShowType, isAtMain, FunctionList).Get();
}

void PlayerWealthBarWidget::SetShowState(int type)
{
    if (wealth_panel) {
        wealth_panel->SetShowState(type);
    }
}

void PlayerWealthBarWidget::RefreshWealthLabel()
{
    if (wealth_panel) {
        wealth_panel->DealHeroWealthRes();
    }
}

void PlayerWealthBarWidget::ShowOneKeyPressStone(int count)
{
    if (wealth_panel) {
        wealth_panel->ShowOneKeyPressStone(count);
    }
}

namespace Util {

Maybe<PlayerWealthBar> CreatePlayerWealthBar(Node& gameObject, int ShowType, bool isAtMain, bool FunctionList)
{
    if (!LayoutLibrary::Instance().Usable(PlayerWealthBar::PrefabeName)) {
        return nullptr;
    }
    Node& node = BuildLayout(PlayerWealthBar::PrefabeName, gameObject);
    ReturnToZero(node, gameObject);
    // Depths are added, not replaced, so the bar's inner order holds: a group at 2 inside one at
    // 30 lands on 32. This happens once, so later changes of the outer depth don't carry over.
    if (const Maybe<DepthGroup> around = gameObject.GetAbove<DepthGroup>()) { // in a window that opens later
        for (const Ref<DepthGroup>& group : node.AllBelow<DepthGroup>()) {
            group->SetDepth(group->Depth() + around->Depth());
        }
    }
    PlayerWealthBar& bar = node.GetOrAdd<PlayerWealthBar>();
    // Both flags are set before SetShowState, so it finds them in place.
    bar.isAtMain = isAtMain;
    bar.FunctionList = FunctionList;
    bar.SetShowState(ShowType);
    if (const Maybe<Widget> host = gameObject.Get<Widget>()) {
        for (const Ref<Widget>& widget : node.AllBelow<Widget>()) {
            widget->SetDepth(widget->Depth() + host->Depth());
        }
    }
    return bar;
}

void SetWealthBarShowState(PlayerWealthBar& bar, int type) { bar.SetShowState(type); }
void DealWealthBarHeroWealthRes(PlayerWealthBar& bar) { bar.DealHeroWealthRes(); }
void ShowWealthBarOneKeyPressStone(PlayerWealthBar& bar, int count) { bar.ShowOneKeyPressStone(count); }

}
