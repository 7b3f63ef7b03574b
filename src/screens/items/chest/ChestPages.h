#pragma once

#include "screens/items/chest/ChestCard.h"
#include "ui/kit/Page.h"

/// One card after the other, a tap for each.
class ChestReveal final : public Page {
public:
    void Begin();

private:
    void Initialize() override;
    void Refresh() override;
    void OnClickBg();
    void ShowFigure(const ChestCard& card);
    Routine Play(ChestCard card);
    Routine CountPieces(ChestCard card);

    std::vector<ChestCard> _cards;
    size_t _shown = 0;
    bool _takesTap = false;
    int guideCount = 0; // taps
    RoutineHandle _playing, _counting;
};

/// All of a result: a chest's in one list, a recruit's ten cards at a time.
class ChestSummary final : public Page {
public:
    void Begin();

private:
    void Initialize() override;
    void ShowGrid();
    void ShowNextRecruits();
    Routine ClickAlong(size_t cells);

    std::vector<ChestCard> _recruits; // not shown yet
    RoutineHandle _clicking;
};
