/*
 * Finds the wealth bar through the screen's "WealthParent" node and holds its purses except the
 * paying one. Without a bar Hold changes nothing, and a second Release has no effect.
 */
#include "ui/widgets/HeldPurses.h"

#include "ui/widgets/PlayerWealthBar.h"
#include "ui/widgets/PlayerWealthBarWidget.h"

void HeldPurses::Hold(const Node& screen, WealthCell paying)
{
    const Maybe<Node> place = screen.FindDeep("WealthParent");
    const Maybe<PlayerWealthBarWidget> widget = place ? place->Get<PlayerWealthBarWidget>() : nullptr;
    if (const Maybe<PlayerWealthBar> bar = widget ? widget->Bar() : nullptr) {
        _bar = *bar;
        bar->HoldAllBut(paying);
    }
}

void HeldPurses::Release()
{
    if (const Ref<PlayerWealthBar> bar = std::exchange(_bar, nullptr)) {
        bar->Release();
    }
}
