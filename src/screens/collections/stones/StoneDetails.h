#pragma once

#include "ui/kit/Page.h"

struct MagicStone;

namespace StoneLook {

/// A <StoneFace>: picture, name, level and stars.
void Show(View view, const MagicStone& stone);
void ShowPieces(View bar, const MagicStone& stone);

}

/// The pop-up about one stone, in which it is made, levelled and given stars.
class StoneDetails final : public Page {
public:
    void Open(int id);

private:
    enum class Deal { None, Compose, Star, Level };

    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ShowAttributes(const MagicStone& stone);
    void ShowButtons(const MagicStone& stone);
    void Step(int by);
    void UsePieces();
    void UseCrystals();
    void DoUpgrade(Deal deal);
    void RefreshListBack();
    void PlayStarUpAnimator(const MagicStone& stone, bool isUpgrade);

    int infoId = 0;
    Deal _propDealType = Deal::None; // whose reply is awaited
    int _propOldPower = 0;
    int _stepsBefore = 0; // of the stone, when it was asked for
};
