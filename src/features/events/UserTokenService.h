#pragma once

#include "base/Callback.h"
#include "features/events/pass/UserToken.h"

/// Asks the server about the season's pass. Its answers don't name their request: each is applied by its own code.
class UserTokenService {
public:
    static constexpr int ActionID = 2530;
    enum class Functions {
        AddAnimal,
        FindAllUsedAnimals,
        GetAllInfo,
        BuyTokenLevel,
        GetWeeklyExp,
        TakeReward,
        BuyDailyObject,
        TakeUltimateReward,
        GetUserTokenBaseInfo,
        DoMission,
        AllUsedAnimalsResult,
        RefreshAll,
        RefreshLevel,
        BuyDailyObjectCallback,
        SetUserTokenType,
        RefreshMissions,
        RefreshCount,
        RefreshTokenType,
        SyncRMBDiamond,
        TakeAllRewards,
        GetTokenType,
    };
    static constexpr int kGetTokenType = static_cast<int>(Functions::GetTokenType);
    static constexpr int kSuperior = static_cast<int>(UserToken::Types::Superior);

    static void RequestAllTokenData();
    /// What the home screen's button shows.
    static void UpdateMainIcon();
    static void BuyTokenLevel(int appendLevel);
    /// Nothing is sent for a pack that is taken.
    static void GetWeeklyExp(bool isNormal);
    static void TakeReward(int level, std::string_view selectedItems);
    static void TakeAllRewards(std::string_view selectedItems);
    static void TakeUltimateReward(int missionID);
    static void BuyDailyObject(UserTokenDailyObject::Types type);
    /// Another player's pass. The answer holds the function, the user and the type.
    static void GetTokenType(int userID, Callback<const std::vector<int>&> callback);

    static bool HasCoupon();
    /// The store's product for a paid pass: a cheaper one for who holds the coupon.
    static int ProductOf(UserToken::Types type);
    /// Only one who has no paid pass can buy one.
    static void BuyTokenType(UserToken::Types type);
};
