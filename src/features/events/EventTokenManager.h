#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"
#include "core/PlayerManager.h"

#include <vector>

class IDataTokenFather;

struct EventTokenInfo {
    int tokenId = 0;
    bool getCommonAward = false, getSuperAward = false;

    Maybe<const IDataTokenFather> DataTokenFather(int type) const;
};

struct EventTokenAward {
    int itemId = 0, itemCount = 0;
    bool operator==(const EventTokenAward&) const = default;
};

/// The jade pass and the soul pass, as the server last pushed them.
class EventTokenManager : public PlayerManager<EventTokenManager> {
public:
    enum Track { kJade = 1, kSoul };
    enum Listing { kAllSuper = 1, kDueNow };

    static int Points(int type);
    const std::vector<EventTokenInfo>& Levels(int type) const { return type == kJade ? jadeTokenList : soulTokenList; }
    bool IsBought(int type) const { return type == kJade ? isBuyJadeToken : isBuySoulToken; }

    Maybe<const EventTokenInfo> GetTokenByTypeAndId(int type, int id) const;
    /// Merged by item, in the order of first appearance. `kDueNow` counts as if the pass were bought.
    std::vector<EventTokenAward> GetAwardByType(int type, int showType) const;
    bool IsCanGetAward(int type) const;

    DateTime jadeStartTime, soulStartTime; // when the next round starts: the countdowns run to them
    DateTime jadeAllGetTime, soulAllGetTime;
    bool isBuyJadeToken = false, isBuySoulToken = false;
    std::vector<EventTokenInfo> jadeTokenList, soulTokenList;
};
