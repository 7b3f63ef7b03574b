/*
 * Reads what the player's VIP level grants and whether hero calls are open. Each question looks up
 * the table row of the current level anew, so a change of level takes effect at the next call. A
 * level without a row grants 0 everywhere.
 */
#include "util/goods/Vip.h"

#include "core/player/PlayerVip.h"
#include "features/UnLockType.h"
#include "tables/ClientConfigTables.h"
#include "tables/shops/VipTables.h"
#include "ui/widgets/FloatWord.h"
#include "util/goods/Items.h"
#include "util/text/Language.h"

namespace {

Maybe<const DataVIPNew> Row() { return TableVIPNew::Instance().GetVIPData(PlayerVip::Instance().VIPLevelNew); }

}

namespace Util {

int GetVipPowerValueInt(int type)
{
    const auto row = Row();
    if (!row) {
        return 0;
    }
    // Types not listed give 0, among them `Power2_HangupPercent`, whose value is a fraction and
    // comes from `GetVipPowerValueFloat`.
    switch (type) {
    case Power1_HangupMax:
        return row->value1;
    case Power3_VitBuy:
        return row->value3;
    case Power4_StageAward:
        return row->value4;
    case Power5_ShopGrid:
        return row->value5;
    case Power6_MeleeFree:
        return row->value6;
    case Power7_RescueFree:
        return row->value7;
    case Power8_TrialReset:
        return row->value8;
    case Power9_HeroCall:
        return row->value9;
    case Power10_Buy2VEBattleTimes:
        return row->value10;
    case Power11_2VEBattleHelpModeMoneyRate:
        return row->value11;
    case Power12_SuperWeaponCall:
        return row->value12;
    case Power13_HeroCall:
        return row->value13;
    case Power14_DailyChallenge:
        return row->value14;
    case Power17_DaiJinJuan:
        return row->value17;
    default:
        return 0;
    }
}

float GetVipPowerValueFloat(int type)
{
    const auto row = Row();
    return row && type == Power2_HangupPercent ? row->value2 : 0;
}

// Either way is enough: the general unlock, or a VIP level with a value above 0 for it.
bool IsUnLockHeroCall() { return IsUnlockFunction(UnLockType::HeroCall) || GetVipPowerValueInt(Power9_HeroCall) > 0; }

std::string WhenHeroCallOpens()
{
    constexpr int kOpensAt = 3091006;
    const auto row = TableUnlockLevel::Instance()[UnLockType::HeroCall];
    // Puts the unlock parameter into the translated sentence; without a row the text is empty.
    return row ? Format(GetLanguageStr(kOpensAt), row->unlockParam) : std::string();
}

bool IsUnLockHeroCallAndTips()
{
    const bool open = IsUnLockHeroCall();
    // The tip floats up only on refusal, so callers can use the result directly as their
    // condition.
    if (!open) {
        FloatWord::text(WhenHeroCallOpens());
    }
    return open;
}

}
