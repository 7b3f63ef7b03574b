#include "screens/items/chest/ChestPages.h"

#include "core/player/PlayerData.h"
#include "engine/widget/Tween.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "screens/Calendar.h"
#include "screens/items/UI_ChestGet.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/Random.h"
#include "util/Shortcuts.h"
#include "util/goods/Costs.h"

namespace {

constexpr float kCellInterval = 0.1f; // seconds

void PopInTurn(View cell, size_t turn)
{
    TweenScale& pop = *cell["FR_Pop"].Get<TweenScale>();
    pop.SetDelay(static_cast<float>(turn) * kCellInterval);
    pop.Restart();
}

void FillChestCell(View cell, const ChestCard& card, bool withCount)
{
    const View item = cell["Item"];
    Kit::ShowIcon(item, card.icon, card.quality);
    item["LB_Num"].Text(withCount ? "x" + Util::PetMoneyConvert(card.count) : "");
    item.GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(card.itemId);
    cell["LB_Name"].Text(card.typeId ? Kit::Words(card.nameId) : Kit::ItemName(card.itemId));
    cell["SP_Glow"].Show(card.IsHero());
    cell["LB_Hero"].Show(card.IsHero());
    cell["LB_New"].Show(card.typeId && card.IsNew());
}

}

void ChestSummary::Initialize()
{
    Ui("BT_Button").Click([this] { _recruits.empty() ? Owner<UI_ChestGet>().OnClickQuit() : ShowNextRecruits(); });
    Ui("BT_BattleVip").Click([] {
        constexpr int kBattleVipProduct = 20098;
        PurchaseManager::Instance().Purchase(kBattleVipProduct);
    });
    Ui("BT_Share").Click([] {
        QoDataAnalyticsManager::Instance().OnEvent("Shop_Chest_Share");
        ThirdPlatformSDKManager::Instance().ShardScreenPng({}, {}, {});
    });
}

void ChestSummary::Begin()
{
    constexpr int kSuperChest = 1003, kKingChest = 1004;
    const OpenUIChestGetParam& result = Owner<UI_ChestGet>().Result();
    const int kind = result.is6Times;
    const bool isRecruit = kind >= OpenUIChestGetParam::kOneRecruit && kind <= OpenUIChestGetParam::kPagedRecruits;
    Show();
    if (!Util::IsGuiding()) {
        Pop(GetNode());
    }
    Ui("BT_Share").Show(!GameDefines::APPLE_AUDIT && GameDefines::OPEN_SHARE && !Util::IsGuiding());
    Ui("BT_BattleVip").Show(!PlayerData::Instance().IsBattleVip() && Calendar::Runs(EEventType::bigCard));
    Ui("FR_KingChest").Show(kind == OpenUIChestGetParam::kSixChests && result.chestID == kKingChest);
    Ui("FR_SuperChest").Show(kind == OpenUIChestGetParam::kSixChests && result.chestID == kSuperChest);
    _recruits = isRecruit ? ChestCards::ForRecruits(result) : std::vector<ChestCard>();
    Ui("LB_Title").Text(isRecruit ? Kit::Words(ChestCards::RecruitTitle(kind, _recruits)) : Kit::Words("宝箱里有"));
    isRecruit ? ShowNextRecruits() : ShowGrid();
}

void ChestSummary::ShowGrid()
{
    constexpr int kMoneyQuality = 2;
    constexpr size_t kInView = 10;
    const OpenUIChestGetParam& result = Owner<UI_ChestGet>().Result();
    std::vector<ChestCard> cards = ChestCards::ForGrid(result);
    for (const bool boards : { false, true }) {
        if (std::ranges::any_of(
                cards, [=](const ChestCard& card) { return card.IsHero() && card.isBoard == boards; })) {
            Kit::Say(Kit::Words(boards ? "完整宝物已自动转化为碎片" : "完整英雄已自动转化为碎片"));
        }
    }
    if (result.money > 0) {
        cards.push_back({ .count = result.money, .quality = kMoneyQuality, .itemId = Kit::kGold, .icon = "icon-coin" });
    }
    const bool scrolls = cards.size() > kInView;
    Ui("FR_Few").Show(!scrolls);
    Ui("FR_Many").Show(scrolls);
    Kit::Fill(Ui(scrolls ? "FR_Many" : "FR_Few"), cards, [](View cell, const ChestCard& card, int index) {
        FillChestCell(cell, card, true);
        PopInTurn(cell, static_cast<size_t>(index));
    });
    Kit::ScrollTo(Ui("FR_Many"));
    Ui("BT_Button").Text(Kit::Words("收下"));
    _clicking = Start(ClickAlong(cards.size()));
}

void ChestSummary::ShowNextRecruits()
{
    constexpr size_t kPlaces = 10;
    const size_t count = std::min(_recruits.size(), kPlaces);
    const bool shuffled = Owner<UI_ChestGet>().Result().is6Times != OpenUIChestGetParam::kPagedRecruits;
    const std::vector<size_t> turns = shuffled ? Util::ShuffleOrder(1, count) : std::vector<size_t>();
    Ui("FR_Many").Hide();
    Kit::FillRows(Ui("FR_Few").Show(), static_cast<int>(count), [&](View cell, int place) {
        const size_t turn = shuffled ? turns[static_cast<size_t>(place)] : static_cast<size_t>(place);
        FillChestCell(cell, _recruits[turn], false);
        PopInTurn(cell, turn);
    });
    _recruits.erase(_recruits.begin(), _recruits.begin() + static_cast<ptrdiff_t>(count));
    Ui("BT_Button").Text(Kit::Words(_recruits.empty() ? "收下" : "下一页"));
    _clicking.Stop();
    _clicking = Start(ClickAlong(count));
}

Routine ChestSummary::ClickAlong(size_t cells)
{
    for (size_t i = 0; i < cells; ++i) {
        AudioManager::Instance().play(AudioFile::leg03);
        co_await Seconds(kCellInterval);
    }
}
