#include "screens/shops/main/ShopViews.h"

#include "core/player/PlayerData.h"
#include "engine/widget/Tween.h"
#include "platform/QoDataAnalyticsManager.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "tables/ClientConfigTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"

int ShopViews::CurrencyOf(int priceType)
{
    constexpr int kFreeDiamonds = 80003;
    switch (static_cast<EMoneyType>(priceType)) {
    case EMoneyType::Money:
        return Kit::kGold;
    case EMoneyType::Diamond:
        return kFreeDiamonds;
    case EMoneyType::RMBDiamond:
        return Kit::kDiamonds;
    default:
        return 0;
    }
}

void ShopViews::RingUp(std::string_view event)
{
    if (!event.empty()) {
        QoDataAnalyticsManager::Instance().OnEvent(event);
    }
    AudioManager::Instance().play(AudioFile::start);
}

std::string ShopViews::PlainName(std::string name)
{
    const size_t start = name.find(']');
    return start == std::string::npos ? name : name.substr(start + 1, name.find('[', start) - start - 1);
}

void ShopViews::ShowLevel(View bar)
{
    const PlayerData& player = PlayerData::Instance();
    const int64_t begin = TableExp::Instance().GetUpgradeExpOfLevel(player.Level);
    const int64_t needed = std::max<int64_t>(TableExp::Instance().GetUpgradeExpOfLevel(player.Level + 1) - begin, 0);
    const int64_t reached = std::clamp<int64_t>(player.Exp - begin, 0, needed);
    bar["LB_LV"].Number(player.Level);
    Kit::ShowProgress(bar["SP_EXP"], reached, needed);
    bar["LB_Num"].Text(Format("{0} / {1}", reached, needed));
}

void ShopViews::PopUp(View view)
{
    if (const auto tween = view.Show().Get<TweenScale>()) {
        tween->Restart();
    }
}
