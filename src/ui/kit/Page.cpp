/*
 * Ties what a page registers to the time its node is active, and builds pages from layout files
 * when they are first asked for. Enabling runs `OnOpen`, unless the page only comes back from
 * under a covering screen, then `OnShow` and `Refresh`. Disabling drops the listeners and the
 * request, so `OnShow` has to register them again each time.
 */
#include "ui/kit/Page.h"

#include "engine/layout/LayoutLibrary.h"
#include "engine/widget/DepthGroup.h"
#include "ui/framework/LanguageLabels.h"
#include "ui/framework/UIBasicPanel.h"

void Page::OnEnable()
{
    const Maybe<UIBasicPanel> screen = GetNode().GetAbove<UIBasicPanel>();
    // `_covered` is only set when a screen was found, so the short circuit keeps `screen` from
    // being read when there may be none.
    if (!std::exchange(_covered, false) || !screen->IsOnStack()) {
        OnOpen();
    }
    OnShow();
    Refresh();
}

void Page::OnDisable()
{
    const Maybe<UIBasicPanel> screen = GetNode().GetAbove<UIBasicPanel>();
    // Switching tabs leaves the screen's own node active, so that counts as closing and the next
    // enable runs `OnOpen`.
    _covered = screen && !screen->GetNode().Active() && screen->IsOnStack();
    for (const auto& [id, listener] : std::exchange(_listeners, {})) {
        EventManager::Instance().UnregisterEvent(id, listener);
    }
    _request.Release();
    OnHide();
}

void Page::RefreshOn(std::initializer_list<EventID> events)
{
    for (const EventID id : events) {
        Listen(id, EventCallBack::Of<&Page::Refresh>(this));
    }
}

void Page::Listen(EventID id, EventCallBack listener)
{
    // An event that is being delivered may hide the page before its turn has come.
    EventCallBack whileShown(this, [this, listener = std::move(listener)](Maybe<EventParam> param) {
        if (Running()) {
            listener(param);
        }
    });
    EventManager::Instance().RegisterEvent(id, whileShown);
    _listeners.emplace_back(id, std::move(whileShown));
}

View Kit::PageNode(View holder, std::string_view name)
{
    if (const View known = holder.Optional(name); known || !holder) {
        return known;
    }
    NodeTemplate layout = LayoutLibrary::Instance().Get(name);
    std::erase_if(layout.components, [](const auto& each) { return each.className == "DepthGroup"; }); // its screen's
    layout.active = false;
    Node& page = Build(layout, &holder.GetNode());
    // Depths in the layout count from its own zero: a group at 3 inside one at 20 ends at 23.
    if (const Maybe<DepthGroup> around = holder.GetNode().GetAbove<DepthGroup>()) {
        for (const Ref<DepthGroup>& group : page.AllBelow<DepthGroup>()) {
            group->SetDepth(group->Depth() + around->Depth());
        }
    }
    LanguageLabels::TranslateFixed(page);
    LanguageLabels::RefreshScreen(page);
    return page;
}
