#pragma once

#include "ui/kit/Page.h"

/// Tabs that own their pages, counted from 0 in the order of adding. A page is made when its tab is first chosen.
/// A screen opens on its first tab unless it selects another.
class Tabs : public Component {
public:
    /// Asked before a tab is chosen. One that says no tells the player why.
    using Gate = std::function<bool()>;

    /// The tabs whose pages lie in `holder`.
    static Tabs& On(View holder) { return holder.GetNode().GetOrAdd<Tabs>(); }

    /// `page` names a node below the holder or a layout file.
    template <class P> void Add(View button, std::string_view page, Gate mayOpen = {})
    {
        Add({ button, std::string(page), [](Node& node) { node.GetOrAdd<P>(); }, {}, std::move(mayOpen) });
    }
    /// A tab without a page: it changes what one list shows.
    void Add(View button, Callback<> onChosen, Gate mayOpen = {});

    /// From now on a tap on the tab that shows begins its page anew; else it does nothing.
    void BeginAnewOnTap() { _beginsAnew = true; }

    /// False when there is no such tab or its gate is shut.
    bool Select(int index);
    int Selected() const { return _selected; } // -1: none
    /// Nothing while another kind of page shows.
    template <class P> Maybe<P> Current() const { return _page.Get<P>(); }

    void OnEnable() override { _opening = true; }
    void OnLateFrame() override;
    void OnDisable() override;

private:
    struct Tab {
        View button;
        std::string page;
        void (*attach)(Node&) = nullptr;
        Callback<> onChosen;
        Gate mayOpen;
    };
    void Add(Tab tab);
    void Mark(int index);

    std::vector<Tab> _tabs;
    View _page;
    int _selected = -1;
    bool _opening = false, _beginsAnew = false;
};
