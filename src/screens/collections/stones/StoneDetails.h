#pragma once

#include "ui/kit/Page.h"

struct MagicStone;

namespace StoneLook {

/// A <StoneFace>: picture, name, level and stars.
void Show(View view, const MagicStone& stone);
/// Yellow ones up to five, then red ones; the places of those to come stay empty.
void SetStoneStars(View row, int stars);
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
    void OpenInfo_Unlocked(View panel, const MagicStone& stone);
    void OpenInfo_Locked(View panel, const MagicStone& stone);
    void RefreshInfoDetail(const MagicStone& stone);
    void Step(int by);
    void UsePieces();
    void UseCrystals();
    void DoUpgrade(Deal deal);
    void RefreshListBack();
    void PlayStrongTween();
    void PlayStarUpAnimator(const MagicStone& stone, bool isUpgrade);
    Routine PlayStarChime();

    int infoId = 0;
    Deal _propDealType = Deal::None; // whose reply is awaited
    int _propOldPower = 0;
    int _stepsBefore = 0; // of the stone, when it was asked for
};
