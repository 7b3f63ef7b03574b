/*
 * Small helpers for the shops: price types become items, and purchases and views get their sound
 * and motion.
 */
#include "screens/shops/main/ShopViews.h"

#include "engine/widget/Tween.h"
#include "platform/QoDataAnalyticsManager.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"

int ShopViews::CurrencyOf(int priceType)
{
    switch (static_cast<EMoneyType>(priceType)) {
    case EMoneyType::Money:
        return Kit::kGold;
    case EMoneyType::Diamond:
        return Kit::kFreeDiamonds;
    case EMoneyType::RMBDiamond:
        return Kit::kDiamonds;
    default:
        return 0;
    }
}

void ShopViews::RingUp(std::string_view event)
{
    // Without a name nothing is reported, but the sound still plays.
    if (!event.empty()) {
        QoDataAnalyticsManager::Instance().OnEvent(event);
    }
    AudioManager::Instance().play(AudioFile::start);
}

void ShopViews::PopUp(View view)
{
    // A view without a scale tween is simply shown.
    if (const auto tween = view.Show().Get<TweenScale>()) {
        tween->Restart();
    }
}
