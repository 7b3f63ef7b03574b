#pragma once

#include "engine/object/Node.h"
#include "tests/journey/Journey.h"
#include "ui/framework/UIBasicPanel.h"
#include "ui/kit/Page.h"

/// A screen that the panel stack doesn't know, in the place of one that it does.
template <class T> void ShowUnbound(Journey& journey, std::string_view layout)
{
    journey.Open(UIID_HeroHall);
    UIBasicPanel& screen = Kit::PageOf<T>(journey.At("UI_HeroHall"), layout);
    screen.GetNode().SetActive(true);
    journey.At("UI_HeroHall/an_center").SetActive(false);
    screen.OnPanelOpen(nullptr);
    journey.Wait(1);
}
