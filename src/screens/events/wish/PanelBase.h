#pragma once

#include "ui/kit/Page.h"

/// A panel of the wish screen holds the rules and requests; its view, on the same node, holds the widgets.
template <class Win> class PanelBase : public Page {
protected:
    Win& Window() const { return GetNode().template GetOrAdd<Win>(); }
};

/// What is left of the event, as the tabs show it.
std::string WishTimeLeft();
