#pragma once

#include "base/Dict.h"
#include "ui/framework/UIPanelOpenParamter.h"

/// What a chest or a draw has brought: amounts by the units' type ids. The player owns it already.
struct OpenUIChestGetParam : UIPanelOpenParamter {
    enum Kind { kOneChest = 1, kSixChests, kOneRecruit, kShuffledRecruits, kPagedRecruits };

    Dict<int, int> animalDic, boardDic, animalPeiceDic, boardPieceDic;
    int money = 0;
    int is6Times = 0; // a `Kind`
    int awardRate = 0; // above 1: a lucky multiple
    int chestID = 0;
};

/// The open screen that shows one result after the other: `UI_ChestGet`.
struct ChestResults {
    virtual bool IsShowingResult() const = 0;
    /// Results wait their turn.
    virtual void Add(const OpenUIChestGetParam& result) = 0;
};
