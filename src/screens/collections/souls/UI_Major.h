#pragma once

#include "ui/kit/Screen.h"

struct HeroSoul;

/// The hero souls: one of them with its pieces, its level and its next gift, and a shelf of the others.
class UI_Major final : public Screen<UIID_Major> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void Refresh() override;

private:
    enum Handling { kUnlock, kLevelUp, kTakeGift };

    /// The soul so many places from the chosen one on the shelf, which is a ring.
    HeroSoul Soul(int steps = 0) const;
    void ChangeView(int soulId);

    void RefreshChipsView(const HeroSoul& soul);
    void ShowPictures(View cover, const HeroSoul& soul, int piece);
    void RefreshExtraView(const HeroSoul& soul);
    void RefreshHeroListView();
    void RefreshRightView(const HeroSoul& soul);
    void RefreshCost(const HeroSoul& soul);
    void RefreshSoulPower();

    void onRight();
    void onClickUnlock();
    void onClickUpgrade();
    void onClickGetExtraAward();
    void Raise(Handling handling, int cost);
    Routine PlayUnlockSound();

    int _soulId = 0; // not its place: that changes when another soul gets its last piece
};
