#pragma once

#include "protocol/MessageEvents.h"
#include "ui/kit/Screen.h"

/// What a summon has brought: a comet falls, then the cards turn up one by one.
class UI_HeroGet final : public Screen<UIID_HeroGet> {
public:
    void OnFrame() override;

private:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;

    void EventInfoChanged(Maybe<EventParam> param);
    void RefreshUI();
    void RefreshHeroCallUI();
    void PlayAnimation(size_t index);
    void EndShow();
    static void HoldNews(bool hold);

    std::vector<HeroChestAward> awards;
    float startAnimaltionTimer = 0; // seconds left of the comet
    float anitimer = 0; // until the next card
    size_t curIndex = 0; // the next card
    float _newsIn = 0; // seconds after the last card
};
