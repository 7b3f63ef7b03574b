#pragma once

#include "base/DateTime.h"
#include "ui/kit/Screen.h"

/// The season of the city war: its map, its clock, and the bar that leads to teams, awards, rankings and logs.
class UI_GVGMode final : public Screen<UIID_GVGMode> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override;
    /// The red dots of the bar.
    void Refresh() override;

private:
    void EventTicking();
    void RefreshGVGTime();

    // UI_GVGMode.Banners.cpp
    /// Plays the next banner that is due after so many seconds, or else begins a lesson of the map.
    void CheckAndShowAnimation(float time);
    bool ShowCityUnlock(float time);
    void PlayFlagged(View banner, int flag, float time);
    void BeginLesson();

    View tButtonParent, tTimeParent;
    int _curCityStaySecond = 0;
    DateTime lastCheck0300Time; // of the last tick
};
