#pragma once

#include "core/EventParam.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/UI_BasicObj.h"

/// The loading screen between two scenes. It counts after what the root object reports and tells it when its own count
/// has reached the end; only then the new scene appears. In the login scene it is the title behind all pages.
class UI_Loading final : public UI_BasicObj, public SceneLoading {
public:
    static Maybe<UI_Loading> Instance();

    void InitLoading(bool firstTime) override;
    void CloseLoading() override;

    void OnCreate() override;
    void OnFrame() override;

private:
    void HandleLoadingProgress(Maybe<EventParam> param);
    Routine NotifyGameRootLoadDisplayFinish();

    int _target_progress = 0; // percent, as reported
    float _current_pct = 0;
    bool _finished = false;
};
