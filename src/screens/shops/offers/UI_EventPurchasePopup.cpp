/*
 * Presents timed gift offers one at a time, with buttons to switch between groups and, within a
 * group, between prices. Refresh is the centre: it takes the current offers from PopGiftManager,
 * settles on the one asked for or else the first, marks it as shown, and draws the gift and both
 * rows of buttons. Each of those buttons calls Refresh again with its own key. The registered
 * event and the end of the countdown both lead to RefreshPopPurchase.
 */
#include "screens/events/UI_EventPurchasePopup.h"

#include "core/events/Shops.h"
#include "features/shops/PopGiftManager.h"
#include "net/requests/ServiceRequests.h"
#include "platform/PurchaseManager.h"
#include "services/AudioManager.h"
#include "services/ResourceManager.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/GiftTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "util/Time.h"
#include "util/text/TextTools.h"
#include "util/text/TimeText.h"

namespace {

/// The others share one button for each group.
bool HasOwnButton(const PopGiftInfo& gift)
{
    const DataPopGiftItem& row = *gift.TableData();
    // Types below 4 qualify, and type 5 when its first ItemType entry is 1; the test for an empty
    // list has to come before that entry is read.
    return row.Type < 4 || (row.Type == 5 && !row.ItemType.empty() && row.ItemType[0] == 1);
}

bool SharesButton(const PopGiftInfo& a, const PopGiftInfo& b)
{
    // The address test lets an offer with its own button match itself; without it such a button
    // would never be drawn as selected.
    return &a == &b || (!HasOwnButton(a) && !HasOwnButton(b) && a.TableData()->Group == b.TableData()->Group);
}

/// Its time begins to run.
void MarkShown(PopGiftInfo& gift)
{
    // The exchange sets the flag and yields its old value, so the time is stamped and the request
    // sent on the first showing only.
    if (!std::exchange(gift.Poped, true)) {
        gift.UnlockTime = Util::GetCurrentDateTime();
        NetManager::RequestSyncPopPurchasePoped(gift.KeyID);
    }
}

bool IsHighlightedReward(const Ints& reward) { return TableItem::Instance().GetData(reward[0])->highlight; }

/// Each item once, the highlighted ones first.
IntLists RewardsOfOffer(const PopGiftInfo& gift)
{
    const DataPopGiftItem& row = *gift.TableData();
    Dict<int, int> sums;
    for (const IntLists& list : { row.Rewards, gift.Multiple ? row.NextRewards : IntLists() }) {
        for (const Ints& reward : list) {
            // Entries with fewer than two numbers or with an unknown item are dropped, which is
            // what lets IsHighlightedReward and ShowOfferReward read both numbers and the item's
            // row unchecked. The rest are summed by item: {7, 2} and {7, 3} become {7, 5}.
            if (reward.size() >= 2 && TableItem::Instance().GetData(reward[0])) {
                sums[reward[0]] += reward[1];
            }
        }
    }
    IntLists rewards;
    for (const auto& [item, count] : sums) {
        rewards.push_back({ item, count });
    }
    // Stable, so the items keep the dictionary's order within the highlighted part and within the
    // rest.
    std::ranges::stable_partition(rewards, IsHighlightedReward);
    return rewards;
}

void ShowOfferReward(View cell, const Ints& reward)
{
    constexpr float kGlow = 1.5f;
    Kit::ShowItem(cell, reward[0], reward[1]);
    UIParticleDisplay& glow = *cell["ItemLight"].Get<UIParticleDisplay>();
    // Cleared for every reward, so that a cell that held a highlighted item before does not keep
    // its glow.
    glow.ResetParticle();
    if (IsHighlightedReward(reward)) {
        glow.CreateItemLightParticle(
            reward[0], ResourceManager::Instance().FormatPath(ResPath::LightUp, ""), kGlow, kGlow);
    }
}

bool SortPopInfo(const Ptr<PopGiftInfo>& a, const Ptr<PopGiftInfo>& b)
{
    return a->TableData()->Price < b->TableData()->Price;
}

}

void UI_EventPurchasePopup::OnEnable()
{
    EventManager::Instance().RegisterEvent(
        EID_RefreshPopPurchase, EventCallBack::Of<&UI_EventPurchasePopup::RefreshPopPurchase>(this));
}

void UI_EventPurchasePopup::OnDisable()
{
    // Built from the same method and object as in OnEnable, which is what ties this call to that
    // registration.
    EventManager::Instance().UnregisterEvent(
        EID_RefreshPopPurchase, EventCallBack::Of<&UI_EventPurchasePopup::RefreshPopPurchase>(this));
}

void UI_EventPurchasePopup::OnPanelOpen(int keyID)
{
    PlayParticle();
    Refresh(keyID);
}

void UI_EventPurchasePopup::PlayParticle()
{
    constexpr int kChime = 182;
    const View frame = GetNode();
    Kit::Pop(frame);
    frame["SP_BgMask"].Click({}); // only its own button closes it
    AudioManager::Instance().play(kChime);
}

void UI_EventPurchasePopup::Refresh(int keyID)
{
    const Gifts front = PopGiftManager::Instance().GetFrontFifthItems();
    if (front.empty()) {
        Close();
        return;
    }
    const Ptr<PopGiftInfo> asked = PopGiftManager::Instance().FindValid(keyID);
    // A key that finds no valid offer falls back to the first in front, which exists because an
    // empty list has returned above. The reference holds until the end of the method, as asked and
    // front keep their pointers that long.
    PopGiftInfo& gift = asked ? *asked : *front.front();
    // Comes before the drawing, so UnlockTime is already set when ShowGift asks for the expiry.
    MarkShown(gift);
    _shownKey = gift.KeyID;
    ShowGift(gift);
    ShowOfferButtons(front, gift);
    ShowPriceSwitch(front, gift);
}

void UI_EventPurchasePopup::ShowGift(const PopGiftInfo& gift)
{
    const DataPopGiftItem& row = *gift.TableData();
    const View frame = GetNode();
    Kit::Fill(frame["Grid"], RewardsOfOffer(gift), ShowOfferReward);
    // A Multiple of 3 with a NextMultiple of 2 shows x5 while gift.Multiple is set and x3
    // otherwise; a sum of 0 hides the label.
    const int multiple = row.Multiple + (gift.Multiple ? row.NextMultiple : 0);
    frame["Num"].Show(multiple > 0).Text(Format("x{0}", multiple));
    frame["LB_Tip"].Text(Kit::Words(row.Des));
    // Product and key are copied into the handler, so a tap does not depend on the gift that was
    // passed in for this drawing.
    frame["BT_GoTo"].Text(Util::FormatPrice(row.Price)).Click([product = row.RechargeID, key = gift.KeyID] {
        PurchaseManager::Instance().Purchase(product, ToText(key));
    });
    Kit::Countdown(frame["FR_Time"], gift.ExpireTime(), [this] { RefreshPopPurchase(); }, Util::GetTime06);
}

void UI_EventPurchasePopup::ShowOfferButtons(const Gifts& front, const PopGiftInfo& shown)
{
    Gifts leaders;
    for (const Ptr<PopGiftInfo>& gift : front) {
        // The first offer of each set stands for the whole set: A and B of one shared group and C
        // with its own button give the leaders A and C.
        if (std::ranges::none_of(leaders, [&](const auto& leader) { return SharesButton(*leader, *gift); })) {
            leaders.push_back(gift);
        }
    }
    Kit::Fill(View(GetNode())["Button"], leaders, [&](View button, const Ptr<PopGiftInfo>& gift) {
        // Drawing a button of its own already starts that offer's time here; an offer behind a
        // shared button gets its start time only when Refresh picks it.
        if (HasOwnButton(*gift)) {
            MarkShown(*gift);
        } else if (!gift->Poped) {
            NetManager::RequestSyncPopPurchasePoped(gift->KeyID);
        }
        const std::string title = Kit::Words(gift->TableData()->Title);
        button.Text(title).Click([this, key = gift->KeyID] { Refresh(key); });
        button["SP_Selected"].Show(SharesButton(*gift, shown)).Text(title);
    });
}

void UI_EventPurchasePopup::ShowPriceSwitch(Gifts front, const PopGiftInfo& shown)
{
    // front is a copy, so filtering and sorting leave the caller's list as it is. With a single
    // offer left there is nothing to switch, and the row is hidden.
    std::erase_if(front, [&](const auto& gift) { return !SharesButton(*gift, shown); });
    std::ranges::stable_sort(front, SortPopInfo);
    const View prices = View(GetNode())["FR_Switch"].Show(front.size() > 1);
    Kit::Fill(prices, front, [&](View button, const Ptr<PopGiftInfo>& gift) {
        const std::string price = Util::FormatPrice(gift->TableData()->Price);
        button.Text(price).Click([this, key = gift->KeyID] { Refresh(key); });
        button["SP_Selected"].Show(gift->KeyID == shown.KeyID).Text(price);
    });
}
