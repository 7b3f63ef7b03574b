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
    void GetNextUI();

    void SetDisableCollider(float time);
    Routine Wait2EnableCollider(float time);
    void EnableCollider();
    Routine StartShowFinger();

    Routine Play(ChestCard card);
    void Display(const ChestCard& card);
    void DisplayActor(const ChestCard& card);
    void DisplayHero(const ChestCard& card);
    void DisplayBoard(const ChestCard& card);
    void DisplayBoardHero(const ChestCard& card);
    void DisplayPieces(const ChestCard& card);
    void ShowAnimal(int aniID);
    void ShowBoard(int boardID);
    void ShowUnitCard(const ChestCard& card);
    Routine CountPieces(ChestCard card);

    std::vector<ChestCard> _cards;
    size_t _shown = 0;
    bool _takesTap = false;
    int guideCount = 0; // taps
    RoutineHandle _playing, _counting, _waiting, _hinting;
};

/// All of a result in one window.
class ChestSummary : public Page {
public:
    void Begin();

protected:
    virtual void ShowResult() = 0;
    virtual void OnClickButton();
    /// Cell `turn` pops up that many clicks after the first.
    static void FillCell(View cell, const ChestCard& card, size_t turn);
    void ClickAlong(size_t cells);

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override; // the card's button goes once he has it

    RoutineHandle _clicking;
};

/// A chest's: each kind once, with its amount.
class ChestItemGrid final : public ChestSummary {
    void ShowResult() override;
    void showAllItems(std::vector<ChestCard> cards);
};

/// A recruit's: a card for each copy, ten at a time.
class ChestRecruits final : public ChestSummary {
    void ShowResult() override;
    void OnClickButton() override;
    void showAllItemVip();

    std::vector<ChestCard> _recruits; // not shown yet
};
