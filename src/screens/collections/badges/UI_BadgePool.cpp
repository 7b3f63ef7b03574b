/*
 * Runs a badge draw from the click to the last opened card. RandomBadge checks the daily limit and
 * the price, then sends the request; the answer comes back as an event to SyncRandomResult, which
 * lays out wrapped cards and starts TurnCards. Turning ends in OnAnimatorFinish, whether the
 * routine ran out, the player skipped or the screen was hidden. IsPlaying ties these together: it
 * bars a second draw and lets the ending run once, while _wrapped holds the cards that both the
 * routine and the ending may open.
 */
#include "screens/collections/badges/UI_BadgePool.h"

#include "core/events/Collections.h"
#include "core/events/Tutorial.h"
#include "features/HowType.h"
#include "features/collections/BadgeManager.h"
#include "features/home/MainFastShowManager.h"
#include "net/requests/CollectionRequests.h"
#include "screens/collections/badges/BadgeBook.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/collections/BadgeTables.h"
#include "tables/room/ItemTables.h"
#include "tutorial/Guiding.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Kit.h"
#include "util/text/ServerText.h"
#include "util/text/TextTools.h"

namespace {

constexpr int kBadgeGuide = 7800;
constexpr int kTenBadges = 10;

// A missing or empty setting counts as 0, which leaves no draws for the day.
int DailyBadgeDraws()
{
    constexpr int kSetting = 30113;
    const auto row = TableClientConfig::Instance().GetData(kSetting);
    return row ? NumberOr(row->value) : 0;
}

Kit::Price PriceOfBadges(int count)
{
    // The second entry is the price of a whole batch, so it is not multiplied by the count. Each
    // entry holds the item first and the amount second; `at` throws if the setting is too short.
    const Ints& cost = GameDefines::BadgeCostList.at(count > 1 ? 1 : 0);
    return { cost.at(0), cost.at(1) };
}

BadgeList DrawnBadges(std::string_view result)
{
    BadgeList badges;
    // Entries that are unknown or no badge are dropped, and whatever comes after the tenth badge
    // is ignored. An empty result gives an empty list.
    for (const Ints& entry : ServerText::Entries(result, 1)) {
        const auto item = TableItem::Instance().GetData(entry[0]);
        if (item && TableBadgeInfo::Instance().ContainsKey(item->itemId) && badges.size() < kTenBadges) {
            badges.push_back(MakePtr<Badge>(0, item->itemId));
        }
    }
    return badges;
}

void ShowDrawnBadge(View card, const Badge& badge)
{
    constexpr std::string_view kFrames[] = { "FR_N", "FR_G", "FR_R", "FR_SR", "FR_SSR", "FR_XR" }; // by quality
    BadgeLook::SetBadgeItem(card["FR_Badge"], badge);
    BadgeLook::ShowName(card["LB_Name"], badge);
    card["LB_Level"].Hide();
    // Qualities count from 1 and the array from 0, so quality 3 shows FR_R. A quality outside 1 to
    // 6 leaves every frame hidden.
    for (int quality = 1; quality <= std::ssize(kFrames); ++quality) {
        card[kFrames[quality - 1]].Show(quality == badge.Data().Quality);
    }
}

void Unwrap(View card)
{
    card["SP_Wrap"].Hide();
    Kit::Pop(card["FR_Face"]);
}

}

void UI_BadgePool::Initialize()
{
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::BadgePool); });
    Ui("BT_Preview").Click([this] { Kit::PageOf<BadgeBook>(Ui("an_center"), BadgeBook::kName).ShowBookPanel(); });
    Ui("BT_One").Click([this] { RandomBadge(1); });
    Ui("BT_Ten").Click([this] { RandomBadge(kTenBadges); });
    Ui("BT_Again").Click([this] { RandomBadge(lastCount); });
    Ui("BT_Skip").Click([this] { OnAnimatorFinish(); });
    Ui("BT_Ok").Click([this] {
        PlayStartAnim();
        Ui("FR_Hero").Show();
    });
}

void UI_BadgePool::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    _draw.Release();
    PlayStartAnim();
    Ui("FR_Hero").Hide();
    Ui().Optional(BadgeBook::kName).Hide();
    RefreshOn({ EID_SyncBadgeWorldMsg });
    Listen(EID_SyncRandomResult, EventCallBack::Of<&UI_BadgePool::SyncRandomResult>(this));
    MainFastShowManager::Instance().SetCristalShopFlagEnter(true);
    Screen::OnPanelOpen(param);
}

void UI_BadgePool::PlayStartAnim()
{
    Ui("FR_Runesget").Hide();
    Kit::Pop(Ui("FR_Wheel"));
}

void UI_BadgePool::Refresh()
{
    RefreshMainView();
    RefreshTexts();
}

void UI_BadgePool::RefreshMainView()
{
    Kit::ShowPrice(Ui("BT_One"), PriceOfBadges(1));
    Kit::ShowPrice(Ui("BT_Ten"), PriceOfBadges(kTenBadges));
    Kit::ShowPrice(Ui("BT_Again"), PriceOfBadges(lastCount));
    // Held at 0 when the count has passed the cap: with a cap of 50 and 53 drawn, the label reads
    // 0/50 in red, not -3.
    const int cap = DailyBadgeDraws(), left = std::max(cap - BadgeManager::RandPoolCount, 0);
    const std::string text = Kit::Words("今日可抽取：{0}/{1}", left, cap);
    for (const std::string_view label : { "FR_ZhuanPan/LB_Limited", "FR_After/LB_Limited" }) {
        Ui(label).Text(left > 0 ? text : Util::GetRedSpecailStr(text));
    }
}

void UI_BadgePool::RefreshTexts()
{
    // Walks the texts backwards, so the one stored last stands at the top.
    Kit::Fill(Ui("FR_TV"), std::vector(BadgeManager::Texts.rbegin(), BadgeManager::Texts.rend()),
        [](View line, const std::string& text) { line["LB_Tv"].Text(text); });
}

void UI_BadgePool::RandomBadge(int count)
{
    // The whole batch must fit: with 45 of 50 drawn, ten are refused (55 > 50) while a single draw
    // still passes.
    if (BadgeManager::RandPoolCount + count > DailyBadgeDraws()) {
        Kit::Say(Kit::Words("今天的抽取次数不够了"));
        return;
    }
    if (const Kit::Price price = PriceOfBadges(count); Kit::Owned(price.item) < price.count) {
        Kit::Say(Kit::Words("许愿水晶不足"));
        OpenHow(HowType::GVGCristal);
        return;
    }
    // Without this a failed request would leave IsPlaying set and block further draws.
    const Callback<> failed(this, [this] { IsPlaying = false; });
    // IsPlaying is tested first, so nothing is sent while cards are turning. lastCount changes
    // only once the request is accepted, which makes BT_Again repeat the last draw that really
    // went out.
    if (!IsPlaying && _draw.Send([count] { NetManager::RequestRandomBadge(count); }, failed)) {
        lastCount = count;
        IsPlaying = true;
    }
}

void UI_BadgePool::SyncRandomResult(Maybe<EventParam> param)
{
    constexpr int kDealSound = 431049;
    const BadgeList badges = DrawnBadges(param->GetValue<std::string>().Or({}));
    // Updates the draws left, and the price on BT_Again, which follows the lastCount set after
    // sending.
    RefreshMainView();
    Kit::Pop(Ui("FR_Runesget"));
    Ui("Single").Show(badges.size() == 1);
    Ui("Parent").Show(badges.size() != 1);
    // Must be emptied before the fill, whose callback collects the new cards in the order they
    // will turn.
    _wrapped.clear();
    Kit::Fill(Ui(badges.size() == 1 ? "Single" : "Parent"), badges, [this](View card, const Ptr<Badge>& badge) {
        ShowDrawnBadge(card, *badge);
        card["SP_Wrap"].Show();
        card["FR_Face"].Hide();
        _wrapped.push_back(card);
    });
    Kit::Fill(
        Ui("FR_Hero").Hide(), badges, [](View icon, const Ptr<Badge>& badge) { icon.Picture(badge->Data().Icon); });
    // Set again because a skip or a hide before the answer has already cleared it, and
    // OnAnimatorFinish would then return without showing FR_After.
    IsPlaying = true;
    Ui("FR_After").Hide();
    Ui("BT_Skip").Show();
    if (Util::BGuidingType(kBadgeGuide)) {
        _guideBlock.Hold(*this);
    }
    AudioManager::Instance().play(kDealSound);
    Start(TurnCards());
}

// Ten cards open between 0.5 and 2.12 seconds, and the ending follows at 2.3. A skip empties
// _wrapped, so the loop stops at its next check.
Routine UI_BadgePool::TurnCards()
{
    constexpr float kFirstAfter = 0.5f, kBetween = 0.18f; // seconds
    co_await Seconds(kFirstAfter);
    while (!_wrapped.empty()) {
        Unwrap(_wrapped.front());
        _wrapped.erase(_wrapped.begin());
        co_await Seconds(kBetween);
    }
    OnAnimatorFinish();
}

void UI_BadgePool::OnAnimatorFinish()
{
    constexpr int kOpenSound = 431048;
    // Several paths lead here; the first one clears the flag and the later ones find nothing to
    // do.
    if (!std::exchange(IsPlaying, false)) {
        return;
    }
    // The list is emptied before the cards are opened, so TurnCards cannot open one a second time.
    std::ranges::for_each(std::exchange(_wrapped, {}), Unwrap);
    Ui("BT_Skip").Hide();
    Ui("FR_After").Show();
    AudioManager::Instance().play(kOpenSound);
    _guideBlock.Release();
    if (Util::BGuidingType(kBadgeGuide)) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_Badge);
    }
}
