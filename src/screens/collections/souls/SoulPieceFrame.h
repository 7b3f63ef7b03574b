#pragma once

#include "screens/tips/TipFrame.h"
#include "ui/kit/View.h"

class DataMajorPowerMain;

/// The "FR_Photo" of a <SoulPicture>.
void ShowSoulPhoto(View photo, const DataMajorPowerMain& soul);

/// Shows the piece of a soul that a stage has given, and then leads on to the stage's result.
class SoulPieceFrame : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_GetSoulPiece";

    /// `index` is the number of pieces that the player has now.
    void Open(int id, int index);

private:
    Routine PlayMajorChipAnimation(int index, int needed);
    void Leave(bool toSouls);
};
