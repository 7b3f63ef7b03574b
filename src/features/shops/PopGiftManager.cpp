/*
 * Keeps the limited offers of this login and picks which to show. Enqueue merges incoming records
 * into _gifts and raises _wait2Pop when a new one is added. GetFrontFifthItems sorts and thins the
 * valid ones, and Pop shows the first of those not yet popped here.
 */
#include "features/shops/PopGiftManager.h"

#include "core/EventManager.h"
#include "core/events/Shops.h"
#include "net/requests/MatchingRequests.h"
#include "settings/GameDefines.h"
#include "tables/shops/GiftTables.h"
#include "ui/framework/Overlays.h"
#include "util/Time.h"

namespace {

// An offer that is neither shown nor of type 4 ends CD seconds from now, so its end keeps moving
// away. With a CD of 3600 and an unlock at 10:00, at 12:00 it would end at 13:00, but once shown
// it ended at 11:00.
DateTime EndOfOffer(const PopGiftInfo& gift, DateTime now)
{
    constexpr int kRunsUnseen = 4; // a type
    const auto row = gift.TableData();
    return row ? (gift.Poped || row->Type == kRunsUnseen ? gift.UnlockTime : now).AddSeconds(row->CD) : DateTime();
}

// The limit depends on the row but is compared with a count per type, so a row of type 5 with a
// limit of 3 also competes with the other rows of type 5.
int PlacesAtTheFront(const DataPopGiftItem& row)
{
    constexpr int kMany = 99;
    if (row.Type == 1 || row.Type == 3) {
        return 1;
    }
    return row.Type == 2 || (row.Type == 5 && !row.ItemType.empty() && row.ItemType[0] == 1) ? 3 : kMany;
}

}

Maybe<const DataPopGiftItem> PopGiftInfo::TableData() const { return TablePopGiftItem::Instance().GetData(TableID); }
DateTime PopGiftInfo::ExpireTime() const { return EndOfOffer(*this, Util::GetCurrentDateTime()); }
bool PopGiftInfo::IsValid() const { return !IsTaken() && ExpireTime() > Util::GetCurrentDateTime(); }

void PopGiftInfo::Refresh(const PopGiftInfo& other)
{
    UnlockTime = other.UnlockTime;
    TakeTime = other.TakeTime;
    Poped = other.Poped;
}

void PopGiftInfo::Pop()
{
    // Set first, so that NextToPop moves on to another offer next time; Refresh leaves this mark
    // alone.
    LocalPoped = true;
    if (MatchStrip::Instance()->Matching()) {
        NetManager::CancelMaching();
    }
    PurchaseFrames::Instance()->ShowPopGift(KeyID);
}

void PopGiftManager::Enqueue(const std::vector<PopGiftInfo>& records)
{
    if (records.empty() || GameDefines::APPLE_AUDIT) {
        return;
    }
    for (const PopGiftInfo& record : records) {
        const auto known = std::ranges::find_if(_gifts, [&](const auto& gift) { return gift->KeyID == record.KeyID; });
        // A known offer is refreshed in place, so pointers held elsewhere stay current. If it has
        // been taken or is over, the erase below drops it.
        if (known != _gifts.end()) {
            (*known)->Refresh(record);
        } else if (record.IsValid()) {
            _gifts.push_back(MakePtr<PopGiftInfo>(record));
            _wait2Pop = true;
        }
    }
    std::erase_if(_gifts, [](const auto& gift) { return !gift->IsValid(); });
    EventManager::Instance().SendEvent(EID_RefreshPopPurchase);
}

std::vector<Ptr<PopGiftInfo>> PopGiftManager::GetFrontFifthItems() const
{
    std::vector<Ptr<PopGiftInfo>> valid = _gifts, front;
    std::erase_if(valid, [](const auto& gift) { return !gift->IsValid(); });
    // One moment serves the whole sort: the end of an unshown offer depends on it, and a changing
    // clock could make the order inconsistent. The rows can be dereferenced because invalid offers
    // are already out.
    std::ranges::sort(valid, {}, [now = Util::GetCurrentDateTime()](const Ptr<PopGiftInfo>& gift) {
        return std::tuple(gift->TableData()->Type, EndOfOffer(*gift, now).Ticks(), gift->KeyID);
    });
    Dict<int, int> taken; // by type
    for (const Ptr<PopGiftInfo>& gift : valid) {
        if (const DataPopGiftItem& row = *gift->TableData(); taken[row.Type] < PlacesAtTheFront(row)) {
            ++taken[row.Type];
            front.push_back(gift);
        }
    }
    return front;
}

Ptr<PopGiftInfo> PopGiftManager::FindValid(int keyID) const
{
    const auto found
        = std::ranges::find_if(_gifts, [=](const auto& gift) { return gift->KeyID == keyID && gift->IsValid(); });
    return found == _gifts.end() ? nullptr : *found;
}

Ptr<PopGiftInfo> PopGiftManager::NextToPop() const
{
    for (const Ptr<PopGiftInfo>& gift : GetFrontFifthItems()) {
        if (!gift->LocalPoped) {
            return gift;
        }
    }
    return nullptr;
}

void PopGiftManager::Pop()
{
    // One call uses up the flag even if more offers are unseen; the next new one in Enqueue raises
    // it again.
    _wait2Pop = false;
    if (const Ptr<PopGiftInfo> gift = NextToPop()) {
        gift->Pop();
    }
}
