#pragma once

#include "core/player/PlayerBag.h"

/// An owned field prop, which players know as a magic stone.
struct PropInfo {
    int propId = 0;
    int stars = 0;
    int level = 0;
};

struct PlayerBag::UserPropData {
    std::vector<Ptr<PropInfo>> ownPropList;
    int curMapID = 1;
    std::vector<std::vector<int>> Map; // for each map the prop of each slot, 0 or less for none

    /// The owned props of the chosen map's slots.
    std::vector<Ptr<PropInfo>> GetBattleList() const;
    bool IsContains(int propId) const { return propInfo(propId) != nullptr; }
    Ptr<PropInfo> propInfo(int propId) const;
};

/// One hero soul.
struct PlayerBag::ChipItem {
    int Id = 0;
    int Count = 0; // chips
    int Level = 0;
    int State = 0; // above 0 once it was combined
};

/// The player's hero souls.
struct PlayerBag::MajorData {
    std::vector<Ptr<ChipItem>> ClipItems;
    std::string AwardActors; // claimed awards: "item id,position;…"

    // How a won stage ended, kept while its chip is being shown.
    int addMoney = 0;
    int64_t sumMoney = 0;
    bool isWin = false;
    int scoreChange = 0;
    std::vector<int> stageScore;
    bool isFirst = false;

    bool EnoughCountById(int id, int max) const;
    int CountById(int id) const;
    /// -1 for a soul that the player doesn't have.
    int LevelById(int id) const;
    bool HasChipItemById(int id) const;
    /// What the combined souls add up to.
    Dict<int, int> GetAttribute() const;
    /// Something can be combined, upgraded or claimed.
    bool HasMajorUplevelOrComplex() const;

private:
    Ptr<ChipItem> Find(int id) const;
};
