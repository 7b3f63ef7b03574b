#pragma once

#include "base/Dict.h"
#include "core/PlayerManager.h"
#include "engine/object/Component.h"
#include "engine/object/Handlers.h"
#include "features/events/UserTokenService.h"
#include "features/events/pass/UserTokenRewardModel.h"
#include "net/RequestGuard.h"

/// The season's pass.
class UserTokenManager : public PlayerManager<UserTokenManager> {
public:
    static bool IsTokenOpen();
    static int GetMaxLevel();
    /// In paid diamonds.
    static int NeedDiamondCountByLevel(int appendLevel);

    /// Whoever has written to `Token` calls this with what it held before.
    void RefreshAll(const UserToken& before);
    void AddListener(Callback<int> countChanged) { _onCount.Add(std::move(countChanged)); }
    /// The dot on the home screen's button.
    void ShowNews(bool hasRewards) const;

    /// `Rewards` anew from the table; the player's choices are forgotten.
    void CreateDefaultRewardItems();
    bool HasAllGet() const;
    /// What so many more levels would let him take, by item.
    Dict<int, int> GetItemsByLevel(int appendLevel) const;
    /// The different items of one track up to a level.
    std::vector<int> ItemsOfTrack(bool paid, int lastLevel) const;
    /// `callback` hears once whether he has got it: false when he is short of tokens or at the limit, and when the
    /// server refuses or is silent. It hears nothing of a shortage of diamonds, which speaks for itself, nor while an
    /// earlier purchase is under way.
    void BuyDailyObject(UserTokenDailyObject::Types objType, Callback<bool> callback);
    void OnBuyDailyObjectResponse(bool result);

    UserToken Token;
    UserTokenService Service;
    std::vector<UserTokenRewardModel> Rewards; // by level
    int CurrentCycle = 0; // chooses the season's rewards
    DateTime EndTime;
    bool DataInitialized = false, TimeInitialized = false;
    Ref<Component> UIMain; // the home screen, whose button shows the pass's news
    Handlers<const UserToken&> onChanged; // gets the pass as it was

private:
    Handlers<int> _onCount;
    RequestGuard _purchase;
    Callback<bool> _onPurchased;
};
