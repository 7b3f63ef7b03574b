/*
 * Hands the design size to the interface when the component is created.
 */
#include "app/UIAdapter.h"

#include "engine/widget/Interface.h"

void UIAdapter::AdaptiveUI() const
{
    Interface::SetDesign({ static_cast<float>(ManualWidth), static_cast<float>(ManualHeight) });
}

// A shown height of 720 gives 1, one of 960 gives 0.75.
float UIAdapter::adapted_rate() { return 720 / Interface::Size().y; }

void UIAdapter::Describe(Settings& settings)
{
    settings("ManualWidth", ManualWidth);
    settings("ManualHeight", ManualHeight);
}
