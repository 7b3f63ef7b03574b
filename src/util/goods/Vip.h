#pragma once

namespace Util {

/// What the player's VIP level grants: a share for the idle income, a number for everything else. 0 for nothing.
enum VipPowerType : int {
    Power1_HangupMax = 1,
    Power2_HangupPercent = 2,
    Power3_VitBuy = 3,
    Power4_StageAward = 4,
    Power5_ShopGrid = 5,
    Power6_MeleeFree = 6,
    Power7_RescueFree = 7,
    Power8_TrialReset = 8,
    Power9_HeroCall = 9,
    Power10_Buy2VEBattleTimes = 10,
    Power11_2VEBattleHelpModeMoneyRate = 11,
    Power12_SuperWeaponCall = 12,
    Power13_HeroCall = 13,
    Power14_DailyChallenge = 14,
    Power17_DaiJinJuan = 17,
};

int GetVipPowerValueInt(int type);
float GetVipPowerValueFloat(int type);

/// By its own condition or by the VIP level.
bool IsUnLockHeroCall();
/// From which level on, in words.
std::string WhenHeroCallOpens();
/// While it is locked, it also says that.
bool IsUnLockHeroCallAndTips();

}
