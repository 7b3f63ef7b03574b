#pragma once

#include "core/EventParam.h"
#include "ui/framework/EUIResID.h"

#include <string>

/// `EID_UILoaded_Complete`: a screen has opened.
struct UILoadedEvent : EventParam {
    EUIResID _resID = UIID_End;
};

/// `EID_NewbeeGuidance_OpenUI` and `…CloseUI`: a screen was shown or hidden.
struct LoadUIEvent : EventParam {
    EUIResID _ui_id = UIID_End;
};

/// `EID_NewbeeGuidance_Trigger`: something was clicked or dragged.
struct NewbeeGuidanceEvent : EventParam {
    std::string button_path;
    std::string fun_name; // "OnClick" or "OnDrag"
};

/// `EID_MagicStoneSwitch`.
struct OpenSwitchParam : EventParam {
    int type = 0;
};
