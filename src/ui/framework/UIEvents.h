#pragma once

#include "core/EventParam.h"
#include "ui/framework/EUIResID.h"

/// `EID_UILoaded_Complete`: a screen has opened.
struct UILoadedEvent : EventParam {
    EUIResID _resID = UIID_End;
};

/// `EID_NewbeeGuidance_OpenUI` and `…CloseUI`: a screen was shown or hidden.
struct LoadUIEvent : EventParam {
    EUIResID _ui_id = UIID_End;
};
