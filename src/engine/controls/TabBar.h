#pragma once

#include "engine/object/Handlers.h"
#include "engine/object/Node.h"

/// The toggles on its children as tabs: one is on, and with it the page of the same place shows.
class TabBar : public Component {
public:
    int Selected() const { return _selected; }
    void Select(int index);
    Handlers<int> onSelect;

    void Describe(Settings& settings) override;
    void OnCreate() override;

private:
    void OnToggle();
    void Show();

    int _selected = 0;
    Ref<Node> _pages; // its children are the pages
};
