#pragma once

#include "ui/kit/Screen.h"

/// The screen of a player who is in a guild: seven pages, their tabs and their red dots.
class UI_Guild final : public Screen<UIID_Guild> {
public:
    enum Tab { kMembers, kWishes, kBuildings, kTasks, kCombat, kShop, kSkills }; // an `OpenGuildParam` counts from 1

    void Select(Tab tab);
    /// Once after each opening, over the page of wishes.
    void ShowNewGifts();

private:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void Refresh() override;
    void SecoundTick();
    /// Closes the screen when the player has no guild any more, and celebrates a new level.
    void RefreshMembers();
    static Routine DelayShowLevel(float time, int lastLevel, int newLevel);

    bool _isCheck = false; // gifts were looked for since it opened
    int _knownLevel = 0; // 0 until the server has told it
};
