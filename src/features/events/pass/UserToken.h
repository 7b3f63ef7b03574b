#pragma once

#include "base/DateTime.h"
#include "ui/framework/EUIResID.h"

#include <string>
#include <vector>

struct UserTokenWeeklyMission {
    /// `text` is "UI_Guild,2;UI_ShopNew,5": screens with their values, of which the one with the lowest id counts.
    void Skip(std::string_view text);
    bool operator==(const UserTokenWeeklyMission&) const = default;

    int Exp = 0;
    std::string MissionName, MissionExplain;
    int CurrentCount = 0, TotalCount = 0, CompletedCount = 0;
    std::pair<EUIResID, std::vector<std::string>> SkipMode { UIID_Begin, {} }; // where it is played
};

struct UserTokenUltimateMission {
    /// `text` is "UI_Guild"; what follows a comma doesn't count.
    void Skip(std::string_view text);
    bool Waits() const { return IsCompleted && !HasTaken; }
    bool operator==(const UserTokenUltimateMission&) const = default;

    int MissionID = 0;
    std::string MissionName, MissionExplain;
    int CurrentCount = 0, TotalCount = 0;
    std::vector<std::vector<int>> Rewards; // at most two
    bool IsCompleted = false, HasTaken = false;
    EUIResID SkipMode = UIID_Begin;
};

/// An offer of the pass's shop.
struct UserTokenDailyObject {
    enum class Types {
        LegendaryChest = 1,
        MagicChest,
        SSRPiece,
        XRPiece,
        WashStone,
        AdventureCompass,
        AssistCoupon,
        UserToken
    };

    bool operator==(const UserTokenDailyObject&) const = default;

    Types Type = Types::LegendaryChest;
    int ThingCount = 0, UsedCount = 0, TotalCount = 0;
    int Price = 0; // in tokens; for the tokens themselves in paid diamonds
};

/// The player's season pass as the server has told it. The numbers are -1 until it has.
struct UserToken {
    enum class Types { Normal, Advanced, Superior };

    /// The experience at which the next level begins; out of reach at the top.
    int TokenUpgradeExp() const;
    bool IsPaid() const { return Type != Types::Normal; }
    /// This week's pack of experience, of the kind that his pass has, is taken.
    bool WeeklyPackTaken() const { return IsPaid() ? UpgradeWeeklyExpFinished : NormalWeeklyExpFinished; }

    int TokenLevel = -1, TokenExp = -1;
    int Count = -1; // tokens, the money of its shop
    int WeeklyExp = -1, WeeklyMaxMissionExp = -1;
    Types Type = Types::Normal;
    DateTime EndTime;
    std::vector<int> GainedTokenNormalReward, GainedTokenUpgradeReward; // levels
    std::vector<std::vector<UserTokenWeeklyMission>> WeeklyMissions; // the last week is the current one
    std::vector<UserTokenUltimateMission> UltimateMissions;
    bool NormalWeeklyExpFinished = false, UpgradeWeeklyExpFinished = false;
    std::vector<UserTokenDailyObject> DailyObjects;
};
