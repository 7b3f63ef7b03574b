#pragma once

#include "net/RequestGuard.h"
#include "screens/tips/TipFrame.h"
#include "ui/kit/View.h"

class DataHow;
class DataStage;

/// Where the pieces of a unit come from: elite stages, which can be swept from here, and the other ways.
class PieceSourcesFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "UIHowHero";
    void Open(int itemId);
    void Refresh();

private:
    void ShowPieceQuickLeft();
    void ShowPieceQuickRight();
    void ShowStage(View entry, const DataStage& stage);
    void ShowWay(View entry, const DataHow& way);
    void CheckPieceQuick(int stageId, bool sweepAll);
    /// When none is left, more are offered.
    bool CheckPieceSweepCount(int stageId);
    void OnPieceQuickSkipClick(const DataHow& way);
    void OnPieceGoOnClick(int stageId);

    int _pieceQuickId = 0;
    RequestGuard _sweep;
};
