#pragma once

#include "core/EventParam.h"
#include "core/PlayerManager.h"
#include "core/player/UnitData.h"

/// `EID_RefreshBookInfo`: how a request to raise an entry has ended.
struct EventBookParam : EventParam {
    bool succes = false;
    int itemId = 0;
};

/// The collection books. An entry is named by its unit's item; its level is kept on the unit's record.
class BookManager : public PlayerManager<BookManager> {
public:
    enum Book { kUnitBook = 1, kHeroBook = 2 };
    using Animals = Dict<int, Ptr<NewActorData>>; // by type
    using Boards = Dict<int, Ptr<NewBoardData>>;

    /// Attribute → what all entries add up to.
    Dict<int, int> GetHonorAttributeDic();
    /// Of the unit book and the hero book, 0 to 1.
    std::pair<float, float> GetBookHonorPorgress();
    /// The same two for another player's units.
    static Dict<int, int> GetHonorAttributeDic(const Animals& animals, const Boards& boards);
    static std::pair<float, float> GetBookHonorPorgress(const Animals& animals, const Boards& boards);

    /// 0: not collected.
    int GetBookNowLevelByItemId(int itemId);
    /// What lets an entry grow: a hero's stars, another unit's level. -1 without the unit.
    int GetCurrentStepByItemId(int itemId);
    /// The unit has grown enough for the entry's next level.
    bool HasGrownEnough(int itemId);
    /// And the break stones suffice.
    bool CanRaise(int itemId);

    std::array<bool, 2> GetRedPointArr();
    bool IsCanBookRedNotice();

    Dict<int, std::vector<int>> bookAwardDic;
};
