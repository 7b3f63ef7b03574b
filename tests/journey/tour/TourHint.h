#pragma once

#include "tests/journey/Journey.h"
#include "ui/framework/UIConfig.h"

#include <vector>

/// What the tour has to know of a screen that doesn't simply open over the veteran's home. It stands in a file of the
/// screen's own test folder:
///
///     const TourHint kRoom(UIID_ArenaRoom, { .clock = "2027-01-07 10:00", .open = [](Journey& journey) { … } });
class TourHint {
public:
    struct Facts {
        std::string clock = Departure().clock;
        int day = Departure().day;
        bool newcomer = false;
        /// Leads from the home screen to it, by taps or with a parameter, as often as he must go back to it.
        std::function<void(Journey&)> open {};
        /// Leads into it anew from wherever he is, in place of `open`. A screen in a scene of its own needs it, or it
        /// costs a fresh server and a login for each place that he must go back to.
        std::function<void(Journey&)> reopen {};
        /// It needs no way out: it is the ground of its scene, or ends by itself.
        bool stays = false;
        /// Findings that contain one of these are meant to be so.
        std::vector<std::string> meant {};
    };

    TourHint(EUIResID screen, Facts facts);
    static const Facts& Of(EUIResID screen);

    static std::vector<UIPanelConfig> RegisteredScreens();
    /// Those that have a layout, or of these the wanted ones: "UI_Bag,UI_Shop". Throws for a name that none has.
    static std::vector<EUIResID> Screens(const char* wanted = std::getenv("TOUR"));
};
