/*
 * Keeps the reward models in step with Token, works out what further levels cost and bring, and
 * runs purchases in the pass's shop. CreateDefaultRewardItems builds Rewards from the table;
 * RefreshAll only updates the models that exist, so building comes first. BuyDailyObject stores
 * its callback, which OnBuyDailyObjectResponse later takes and calls.
 */
#include "features/events/UserTokenManager.h"

#include "engine/object/Node.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EEventType.h"
#include "tables/events/TokenTables.h"
#include "util/goods/Costs.h"

bool UserTokenManager::IsTokenOpen()
{
    const TableMainActivity& calendar = TableMainActivity::Instance();
    // The pass counts as open only while both calendar entries have current data.
    return calendar.GetCurData(static_cast<int>(EEventType::MainBattlePass))
        && calendar.GetCurData(static_cast<int>(EEventType::MainBattlePass2));
}

int UserTokenManager::GetMaxLevel()
{
    int highest = 0;
    for (const DataTokenLevelReward& row : TableTokenLevelReward::Instance().Values()) {
        highest = std::max(highest, row.Level);
    }
    return highest;
}

int UserTokenManager::NeedDiamondCountByLevel(int appendLevel)
{
    constexpr uint32_t kPriceOfALevel = 10162;
    const auto row = TableClientConfig::Instance()[kPriceOfALevel];
    // With a configured price of 60, three levels cost 180. Without the row the result is 0.
    return row ? appendLevel * NumberOr(row->value) : 0;
}

void UserTokenManager::RefreshAll(const UserToken& before)
{
    // The models are refreshed before anyone is told, so that listeners find rewards that match
    // the new Token.
    for (UserTokenRewardModel& reward : Rewards) {
        reward.RefreshData(Token);
    }
    _onCount(Token.Count);
    onChanged(before);
}

void UserTokenManager::ShowNews(bool hasRewards) const
{
    // The main screen, the button or its dot may be absent; then nothing happens.
    const Maybe<Node> button = UIMain ? UIMain->GetNode().FindDeep("BT_UserToken") : nullptr;
    if (const Maybe<Node> dot = button ? button->Find("red_notice_obj") : nullptr) {
        dot->SetActive(hasRewards || !Token.WeeklyPackTaken());
    }
}

void UserTokenManager::CreateDefaultRewardItems()
{
    Rewards.clear();
    for (const DataTokenLevelReward& row : TableTokenLevelReward::Instance().Values()) {
        Rewards.emplace_back(row).RefreshData(Token);
    }
    // Rows of equal level keep the order of the table.
    std::ranges::stable_sort(Rewards, {}, &UserTokenRewardModel::Level);
}

// True when nothing can be claimed right now, which includes levels not yet reached and an empty
// list.
bool UserTokenManager::HasAllGet() const { return std::ranges::none_of(Rewards, &UserTokenRewardModel::CanGet); }

Dict<int, int> UserTokenManager::GetItemsByLevel(int appendLevel) const
{
    Dict<int, int> items;
    for (const UserTokenRewardModel& reward : Rewards) {
        // At level 10 with three more, this leaves levels 11 to 13.
        if (reward.Level <= Token.TokenLevel || reward.Level > Token.TokenLevel + appendLevel) {
            continue;
        }
        // Without a paid pass only slot 0, the free one, counts. The items are those of the table,
        // not the player's choices from packs.
        for (size_t i = 0; i < (Token.IsPaid() ? reward.slots.size() : 1); ++i) {
            if (reward.slots[i].originalItem != 0 && !reward.Finished(i)) {
                items[reward.slots[i].originalItem] += reward.slots[i].originalCount;
            }
        }
    }
    return items;
}

std::vector<int> UserTokenManager::ItemsOfTrack(bool paid, int lastLevel) const
{
    std::vector<int> items;
    for (const UserTokenRewardModel& reward : Rewards) {
        for (size_t i = 0; reward.Level <= lastLevel && i < reward.slots.size(); ++i) {
            const int item = reward.slots[i].originalItem;
            // Slot kUp belongs to the free track and the others to the paid one; each item is
            // listed once, where it first occurs.
            if (item != 0 && (i != UserTokenRewardModel::kUp) == paid && std::ranges::count(items, item) == 0) {
                items.push_back(item);
            }
        }
    }
    return items;
}

void UserTokenManager::BuyDailyObject(UserTokenDailyObject::Types objType, Callback<bool> callback)
{
    const auto offer = std::ranges::find(Token.DailyObjects, objType, &UserTokenDailyObject::Type);
    // The offer of tokens is paid in diamonds, so the token balance is checked only for the other
    // offers.
    const bool forDiamonds = objType == UserTokenDailyObject::Types::UserToken;
    if (offer == Token.DailyObjects.end() || offer->UsedCount >= offer->TotalCount
        || (!forDiamonds && Token.Count < offer->Price)) {
        callback(false);
        return;
    }
    if (forDiamonds && !Util::RMBDiamondEnough(offer->Price)) {
        return;
    }
    const auto buy = [&] {
        _onPurchased = std::move(callback);
        UserTokenService::BuyDailyObject(objType);
    };
    _purchase.Send(buy, [this] { OnBuyDailyObjectResponse(false); });
}

// The callback is taken out before it runs, so it can start another purchase without its new
// callback being wiped afterwards.
void UserTokenManager::OnBuyDailyObjectResponse(bool result) { std::exchange(_onPurchased, {})(result); }
