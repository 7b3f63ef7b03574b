/*
 * Queues rewards and shows them in pages of up to five. `_playerData` holds what still has to get
 * a page; Show prepares the panel, and CreatGoods moves the front of that list into cells, which
 * wait in `obj` until RevealNext pops them up. A click fetches further rewards and leads to the
 * next page, or to CloseUp if nothing is left. Lock holds back both new pages and cells, and
 * UnLock shows what has gathered.
 */
#include "screens/account/UI_Get.h"

#include "core/EventManager.h"
#include "core/events/Account.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerStages.h"
#include "engine/object/Clock.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "features/items/GoodRules.h"
#include "features/shops/stores/ShopPrices.h"
#include "net/requests/MissionRequests.h"
#include "screens/account/RewardCells.h"
#include "screens/items/UI_NewItemTip.h"
#include "settings/GameConfige.h"
#include "settings/GameType.h"
#include "settings/ItemSettings.h"
#include "tables/room/ItemTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIFactory.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Boxes.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Costs.h"
#include "util/text/TextTools.h"

namespace {

/// Takes it out of the rewards.
void TakeLuckyAward(UI_Get::Rewards& rewards)
{
    // Summed before the entries are erased: two entries of 2 and 3 leave one amount of 5.
    int sum = 0;
    for (const PlayerStages::RewardData& reward : rewards) {
        sum += reward.item_id == GameDefines::TianYunItemId ? reward.num : 0;
    }
    std::erase_if(rewards, [](const auto& reward) { return reward.item_id == GameDefines::TianYunItemId; });
    // Replaces the former amount, also with 0 when the rewards held no such item.
    GameConfige::TianYunAwardArr = { GameDefines::TianYunItemId, sum };
}

}

Maybe<UI_Get> UI_Get::Instance()
{
    const Ref<Node>& panel = UIFactory::Instance().RewardPanel;
    return panel ? panel->Get<UI_Get>() : nullptr;
}

void UI_Get::OnCreate() { Ui("SP_BgMask").Click(Callback<>::Of<&UI_Get::ClickedOkay>(this)); }

void UI_Get::OnEnable()
{
    // Runs whenever the panel is switched on, so the stars start their motion anew.
    if (const Maybe<Node> stars = GetNode().Find("FR_Stars")) {
        RestartTweensBelow(*stars);
    }
}

// --- holding rewards back

void UI_Get::Lock() { lockTime = Util::GetCurrentDateTime(); }

bool UI_Get::bLocked() const
{
    constexpr double kLongest = 5; // seconds
    // A default DateTime means no lock. A lock that nobody takes back ends by itself after 5
    // seconds, though `lockTime` keeps its value.
    return lockTime != DateTime() && (Util::GetCurrentDateTime() - lockTime).TotalSeconds() < kLongest;
}

void UI_Get::UnLock()
{
    // Cleared before Show, which returns early while the lock holds.
    lockTime = DateTime();
    if (!_playerData.empty()) {
        Show();
    }
}

// --- showing them

void UI_Get::ShowReward(const Rewards& getList, bool isAdd)
{
    if (isAdd) {
        // A copy, because TakeLuckyAward erases entries and `getList` belongs to the caller. With
        // `isAdd` false the list is not read, and what waits already is shown.
        Rewards added = getList;
        if (Util::ShowsLuckyAwardApart()) {
            TakeLuckyAward(added);
        }
        _playerData.insert(_playerData.end(), added.begin(), added.end());
    }
    Show();
}

void UI_Get::ShowReward(int id, int num)
{
    _playerData.push_back({ .item_id = id, .num = num });
    Show();
}

void UI_Get::Discard()
{
    _playerData.clear();
    GetNode().SetActive(false);
}

void UI_Get::Show()
{
    // Comes before the check of the lock: new rewards may be in `_playerData` by now, and the end
    // of a running close would clear them.
    _closing.Stop();
    if (bLocked()) {
        return;
    }
    obj.clear();
    UIHelp::SetAllChildActive(GetNode().Find("ItemPrefab_Parents/Grid"), false);
    EndShowFinger();
    GetNode().SetActive(!_playerData.empty());
    if (!_playerData.empty()) {
        RewardCells::PlaySound();
        RewardCells::Swing(GetNode(), true);
        _shield.Hold(*this, RewardCells::kUnread);
        StartShowFinger();
        CreatGoods();
    }
    // Sent for an empty panel too, as long as no lock held Show back.
    if (Util::IsGuiding()) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_GetOpen);
    }
}

void UI_Get::CreatGoods()
{
    const int count = std::min(RewardCells::kPage, static_cast<int>(_playerData.size()));
    Ints shown;
    std::transform(_playerData.begin(), _playerData.begin() + count, std::back_inserter(shown),
        [](const auto& reward) { return reward.item_id; });
    // Told of the whole page in one call, before the cells are filled.
    GoodRules::TellOfFullCells(shown);
    for (int i = 0; i < count; ++i) {
        if (const Ref<Node> cell = FillCell(i, count, _playerData[static_cast<size_t>(i)])) {
            obj.push_back(cell);
        }
    }
    // Erased after the loop, which still reads the entries by index. Twelve rewards make pages of
    // 5, 5 and 2. Items without a table row go as well, so they can't hold up the queue.
    _playerData.erase(_playerData.begin(), _playerData.begin() + count);
}

Ref<Node> UI_Get::FillCell(int place, int count, const PlayerStages::RewardData& reward)
{
    constexpr int kRedPacket = 14; // an item type
    const Maybe<const DataItem> item = TableItem::Instance()[static_cast<uint32_t>(reward.item_id)];
    // The caller skips the null, so nothing is queued and the place in the row stays empty.
    if (!item) {
        return nullptr;
    }
    const View cell
        = UIHelp::GridItem(*GetNode().Find("ItemPrefab_Parents/Grid"), place, GetNode().Find("FR_ItemPrefab"));
    cell.GetNode().SetPosition(RewardCells::PlaceOf(place, count, cell["SP_ItemBg"].Get<Sprite>()->Width()));
    cell["SP_ItemBg"].Picture(Format("UI_ItemBgColor_{0}", item->itemColor));
    cell["LB_Num"].Text("x" + Util::PetMoneyConvert(reward.num));
    cell["LB_Name"].Text(Util::GetReplaceStr(Kit::Words(item->itemName_id)));
    cell["SP_ItemIcon"].Picture(item->icon);
    cell["SP_Piece"].Show(EShopItemType::IsPieces(item->itemtype));
    cell.GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(reward.item_id);
    Ui("an_center/up/RedPacket").Show(item->itemtype == kRedPacket);
    UI_NewItemTip::GetNewItem(reward.item_id, reward.num);
    return cell.GetNode();
}

void UI_Get::OnFrame()
{
    constexpr float kFingerDelay = 3;
    constexpr int kBeginner = 5; // level
    RevealNext();
    _fingerTime += Clock::Delta();
    if (_isShowFinger && _fingerTime >= kFingerDelay) {
        // Cleared before the level is looked at, so the check is made once per StartShowFinger and
        // not on each frame after the 3 seconds.
        _isShowFinger = false;
        if (PlayerLevel::Instance().Level <= kBeginner) {
            const View finger = Ui("Finger");
            NewbeeGuide::Instance().SetGuideFingerAnimation(finger.Show().GetNode());
        }
    }
}

void UI_Get::RevealNext()
{
    timer += Clock::Delta();
    // The timer goes on during a lock, so the next cell can come right after it ends.
    if (!obj.empty() && !bLocked() && timer > RewardCells::kInterval) {
        RewardCells::Reveal(*obj.front());
        obj.pop_front();
        timer = 0;
    }
}

// --- closing

void UI_Get::ClickedOkay()
{
    // Rewards queued in PlayerStages join the list first, so the panel doesn't close while some
    // are waiting there.
    const Rewards next = PlayerStages::Instance().DequeneRewards();
    _playerData.insert(_playerData.end(), next.begin(), next.end());
    if (!_playerData.empty()) {
        Show();
    } else {
        CloseUp();
    }
    NetManager::RequestSeenRewardMsg();
}

void UI_Get::CloseUp()
{
    // Keeps the close callback and the two events below from running twice for one closing.
    if (WaitCloseUIGet()) {
        return; // a second tap
    }
    EndShowFinger();
    RewardCells::Swing(GetNode(), false);
    // Set before the callback and the events, so that code they call gets false from Shows().
    _closing = StartOnApp(this, Wait2Close());
    _shield.KeepSecondTap(RewardCells::kCloseTime);
    // Emptied before the call, so a callback may set its successor through SetOnClose without
    // losing it.
    std::exchange(_close_act, nullptr)();
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_GetEnd);
    EventManager::Instance().SendEvent(EID_GetUIOkButtonBeClicked);
}

bool UI_Get::Shrinks() const
{
    constexpr float kSpeck = 0.3f; // scale; the next frame shows it no more
    // Swing shrinks the scale from 1 to 0. At 0.5 this still answers true, at 0.3 false.
    return WaitCloseUIGet() && GetNode().Scale().x > kSpeck;
}

Routine UI_Get::Wait2Close()
{
    co_await Seconds(RewardCells::kCloseTime);
    _playerData.clear();
    GetNode().SetActive(false);
}

void UI_Get::StartShowFinger()
{
    // Hides a finger from the page before, then the delay counts from zero.
    EndShowFinger();
    _isShowFinger = true;
    _fingerTime = 0;
}

void UI_Get::EndShowFinger()
{
    _isShowFinger = false;
    Ui("Finger").Hide();
}
