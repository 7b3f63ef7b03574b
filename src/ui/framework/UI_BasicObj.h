#pragma once

#include "engine/object/Node.h"

/// The base of the overlays that live beside the screens' stack.
class UI_BasicObj : public Component {
public:
    /// A scene change.
    virtual void ResetObj() { RefreshLanguage(); }
    /// Waits for the language table when it isn't loaded yet.
    void RefreshLanguage();
    void OnFirstFrame() override { RefreshLanguage(); }
};
