#pragma once

#include "base/Maybe.h"
#include "ui/framework/EUIResID.h"

#include <optional>
#include <string_view>
#include <vector>

class Node;
class UIBasicPanel;

/// Opening a level-1 screen closes what lies below the second most recent level-1 screen, except level 0.
enum EUILevel : int { UIL_Level0, UIL_Level1, UIL_Level2, UIL_Level3, UIL_End };

/// How much of the display a screen covers. A lower screen shows only while it covers more than all that show above it.
enum EUIArea : int {
    UIA_None = -1,
    UIA_Occupy_0 = 0,
    UIA_Occupy_25 = 25,
    UIA_Occupy_50 = 50,
    UIA_Occupy_75 = 75,
    UIA_Full = 100,
    UIA_Permanent = 1000,
};

enum EUIAnimOpen : int {
    UIAO_None,
    UIAO_Fadein,
    UIAO_Punch,
    UIAO_Popup,
    UIAO_BlackMaskFading,
    UIAO_TivvelAnimation,
    UIAO_Custom,
};

enum EUIAnimClose : int {
    UIAC_None,
    UIAC_Fadeout,
    UIAC_Retract,
    UIAO_BlackMaskFadeOut,
    UIAC_TivvelAnimation,
    UIAC_Custom,
};

/// What is fixed about a screen.
struct UIPanelConfig {
    EUIResID _resID;
    std::string_view _res_name; // of its layout
    std::string_view screenClass;
    EUILevel _panel_level = UIL_Level2;
    EUIArea _area_occupy = UIA_Full;
    EUIAnimOpen _anim_open = UIAO_None;
    EUIAnimClose _anim_close = UIAC_None;
    float _anim_open_time = 0; // seconds
    float _anim_close_time = 0; // also how long a closed top screen stays visible
    bool collider_backgroud = false; // dims what lies behind and catches touches there
    bool backgroud_close_collision = false; // touching there closes the screen

    /// Adds the screen's class to its freshly loaded layout; nothing while that class isn't part of the program.
    Maybe<UIBasicPanel> AddComponent(Node& node) const;
};

/// The registry of all screens.
namespace UIConfig {

bool vaildRID(EUIResID resID);
/// Nothing for an id without a screen.
Maybe<const UIPanelConfig> GetUIConfig(EUIResID resID);
std::string_view ScreenName(EUIResID resID); // "UIID_Mail"
/// The id of that name, whether or not a screen belongs to it.
std::optional<EUIResID> FindScreen(std::string_view name);

/// Adds a screen that EUIResID doesn't list: its family does so, with an id above `UIID_End`.
void Add(const UIPanelConfig& screen);
/// In the order of their ids.
std::vector<EUIResID> AllScreens();

}
