#pragma once

#include "ui/kit/ClickBlock.h"
#include "ui/kit/Screen.h"

/// The treasure hunt: one free draw a day, further ones for tickets, and a chest for the points that draws bring.
class UI_WeaponXunBao final : public Screen<UIID_WeaponXunBao> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelPrevBack() override { Refresh(); }
    void Refresh() override;
    void OnFrame() override;

private:
    void Draw(int count, bool free);
    void OnFiveClick();
    void PlayOpenChestAnimate(int count, Callback<> request);
    void RefreshTreasureget(std::string_view awardStr);
    void CloseResults();
    void RefreshBox();
    void EventRefreshGood();
    void OnBoxDetail();
    void RefreshRewards();
    void MarkShownPrize();
    void ShowAddPanel();

    int boxCoinCount = 0; // points found and not yet announced
    int _talkCount = 1; // draws of the dig under way
    float _animateTimer_OpenChest = 0;
    Callback<> _openChestAct; // is sent when the digging ends
    std::vector<std::pair<View, View>> _prizes; // the cell and the mark of each main prize
    size_t _shownPrize = 0;
    ClickBlock _shield;
};
