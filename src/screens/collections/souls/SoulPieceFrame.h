#pragma once

#include "screens/tips/TipFrame.h"
#include "ui/kit/View.h"

class DataMajorPowerMain;

/// The "FR_Photo" of a <SoulPicture>.
void ShowSoulPhoto(View photo, const DataMajorPowerMain& soul);

/// Shows the piece of a soul that a stage has given. After a battle it leads on to the stage's result; a sweep's reward
/// is told before it.
class SoulPieceFrame : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_GetSoulPiece";

    /// `index` is the number of pieces that the player has now.
    void Open(int id, int index);
    /// A piece shows, or waits for its turn.
    static bool IsTelling();

private:
    Routine OpenAfterRewards(int id, int index);
    void Present(int id, int index);
    Routine PlayMajorChipAnimation(int index, int needed);
    void Leave(bool toSouls);

    RoutineHandle _turn;
};
