#pragma once

#include "base/Maybe.h"
#include "core/PlayerManager.h"

#include <optional>
#include <string>
#include <vector>

/// How far the player has come in the running events.
class EventData : public PlayerManager<EventData> {
public:
    bool IsFirstCanGet();
    bool BDailyFirstCan();
    bool CheckWuziGetState();
    bool CanGetSaleDayFreeGift();
    bool CanGetSaleWeekFreeGift();
    bool CanGetSaleMonthFreeGift();
    bool IsCanGetDailyAward();
    bool IsCanGetDailyAwardNew();
    struct SignInData {
        std::string icon, title;
        int seconds = 0; // left; 0: it isn't shown
    };

    std::optional<SignInData> GetSignInData();
    int GetPlayerGradeId();
    bool IsFirstAllGet();
    bool BDailyFirstGeted();
    bool CanShowOpenServerNew();
    void UpdateWuZiLianZhuProgress(int type, int step, int param);
    Maybe<const std::vector<int>> differentAniList(); // animals that have dealt a last blow
    bool isCanGetRankStarReward();
    bool isCanGetRankOneKey();
    bool IsOpenLimitShop();
    bool IsOpenFate();
    void SkipToLimitShop(int activity);
    void UpdatePurchase(std::string_view first, std::string_view total);

    std::vector<int> firstPurchase;
    std::string ScratchCardAwardStr; // the tiers taken in this cycle, joined by ","
    int ScratchCardTotalCount = 0;
    int ScratchCardGetCount = 0;
};
