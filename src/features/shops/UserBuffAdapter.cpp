/*
 * Turns buffs from their text form into typed adapters and back. CreateAdapter picks the class by
 * type and lets it read its own text, while SetItemID fills in what an item gives.
 */
#include "features/shops/UserBuffAdapter.h"

#include "base/DateTime.h"
#include "util/LogManager.h"
#include "util/text/ServerText.h"

Ptr<UserBuffAdapter> UserBuffAdapter::CreateAdapter(const UserBuff& buff)
{
    Ptr<UserBuffAdapter> adapter;
    switch (buff.Type) {
    case SeedTicket:
        adapter = MakePtr<UserBuffSeedTicketAdapter>();
        break;
    case RankProtection:
        adapter = MakePtr<UserBuffRankProtectionAdapter>();
        break;
    case RankPower:
        adapter = MakePtr<UserBuffRankPowerAdapter>();
        break;
    default:
        LogManager::LogError("非UserBuff保存的数据无法通过UserBuff生成");
        return nullptr;
    }
    return adapter->ToAdapter(buff.Value) ? adapter : nullptr;
}

std::string UserBuffSeedTicketAdapter::ToString() const { return Format("{0};{1}", Ticks, GainedTime); }

bool UserBuffSeedTicketAdapter::ToAdapter(std::string_view value)
{
    // The text is the end and the gained time, as ToString writes them: "500;200" gives Ticks 500
    // and GainedTime 200. DeltaTicks doesn't travel, so it is cleared.
    const auto times = ServerText::LongEntries(value, 1);
    if (times.size() < 2 || times[0][0] < 0 || times[1][0] < 0) {
        return false;
    }
    Ticks = times[0][0];
    GainedTime = times[1][0];
    DeltaTicks = 0;
    return true;
}

void UserBuffSeedTicketAdapter::SetItemID(int itemID)
{
    // Seven days of 864,000,000,000 ticks. Another item leaves the value as it was.
    constexpr int64_t kWeek = 6'048'000'000'000;
    DeltaTicks = itemID == kItem ? kWeek : DeltaTicks;
}

bool UserBuffRankProtectionAdapter::ToAdapter(std::string_view value)
{
    // The fallback of -1 makes unreadable text fail the same test as a negative count.
    Count = NumberOr<int>(value, -1);
    return Count >= 0;
}

void UserBuffRankProtectionAdapter::SetItemID(int itemID)
{
    constexpr int kProtectedDuels = 7;
    Count = itemID == kItem ? kProtectedDuels : Count;
}

bool UserBuffRankPowerAdapter::ToAdapter(std::string_view value)
{
    // No text makes this one fail, so CreateAdapter always keeps the buff.
    Avaliable = NumberOr<int>(value) > 0;
    return true;
}
