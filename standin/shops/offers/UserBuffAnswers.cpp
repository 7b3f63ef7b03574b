#include "families/UserBuffAnswers.h"
#include "features/shops/UserBuffAdapter.h"
#include "features/shops/stores/ShopPrices.h"
#include "standin/Rewards.h"
#include "standin/shops/offers/UserBuffs.h"
#include "standin/social/chat/Mail.h"

namespace {

struct HeldBuffs {
    static constexpr auto kSavedAs = "buffs";
    void Keep(Keeper& keep)
    {
        keep(keep.Ahead(ticketEnd), keep.Ahead(seedsTaken), protection);
        // The ticket pays for as many days as before the clock was set back.
        const TimeSpan ahead = seedsTaken - ServerTime::NotLater(seedsTaken);
        ticketEnd = ticketEnd - ahead;
        seedsTaken = seedsTaken - ahead;
    }
    DateTime ticketEnd, seedsTaken;
    int protection = 0;
};

ActionParam BuffList(Player& player)
{
    constexpr int kUpdateBuffs = 4;
    const HeldBuffs& held = player.State<HeldBuffs>();
    ActionParam::List buffs;
    if (held.ticketEnd > ServerTime::Now()) {
        buffs.push_back({ { "Type", int(UserBuffAdapter::SeedTicket) },
            { "Value", Format("{0};{1}", held.ticketEnd.Ticks(), held.seedsTaken.Ticks()) } });
    }
    if (held.protection > 0) {
        buffs.push_back({ { "Type", int(UserBuffAdapter::RankProtection) }, { "Value", ToText(held.protection) } });
    }
    return { { "function", kUpdateBuffs }, { "buffs", buffs } };
}

constexpr int kSeedsOfDay = 100;

/// Those of a ticket that has run out.
void MailSeedsLeft(Player& player)
{
    HeldBuffs& held = player.State<HeldBuffs>();
    const auto days = static_cast<int>((held.ticketEnd - held.seedsTaken).TotalDays());
    if (held.ticketEnd <= ServerTime::Now() && days > 0) {
        held.seedsTaken = held.ticketEnd;
        Mail::SendUntaken(player, "火种票", { { ShopPrices::kSeeds, days * kSeedsOfDay } });
    }
}

ActionParam UseBuffItem(Call& call)
{
    constexpr int kMostAtOnce = 999, kDaysOfTicket = 7, kDuelsOfProtection = 7;
    const int item = call.Value(2), count = call.Value(3);
    const bool isTicket = item == UserBuffSeedTicketAdapter::kItem;
    Require((isTicket || item == UserBuffRankProtectionAdapter::kItem) && count > 0 && count <= kMostAtOnce);
    MailSeedsLeft(call.Who());
    call.Push(2550, BuffList(call.Who())); // the client announces only what differs from a list that it has
    Rewards::Take(call.Who(), { { item, count } });
    HeldBuffs& held = call.Who().State<HeldBuffs>();
    if (isTicket && held.ticketEnd <= ServerTime::Now()) {
        held.ticketEnd = held.seedsTaken = ServerTime::Now();
    }
    held.ticketEnd = held.ticketEnd.AddDays(isTicket ? kDaysOfTicket * count : 0);
    held.protection += isTicket ? 0 : kDuelsOfProtection * count;
    return BuffList(call.Who());
}

/// For each day of the ticket that has begun since he last took them.
ActionParam TakeDailySeeds(Call& call)
{
    Player& player = call.Who();
    HeldBuffs& held = player.State<HeldBuffs>();
    const auto daysLeftAt = [&](DateTime time) { return static_cast<int>((held.ticketEnd - time).TotalDays()); };
    const int days = daysLeftAt(held.seedsTaken) - daysLeftAt(ServerTime::Now());
    Require(held.ticketEnd > ServerTime::Now() && days > 0);
    held.seedsTaken = ServerTime::Now();
    Rewards::Give(player, { { ShopPrices::kSeeds, days * kSeedsOfDay } });
    return BuffList(player);
}

}

bool UserBuffs::TryProtectScore(Player& player)
{
    int& left = player.State<HeldBuffs>().protection;
    if (left <= 0) {
        return false;
    }
    --left;
    player.Push(2550, BuffList(player));
    return true;
}

void AddUserBuffAnswers(Answers& answers)
{
    answers.Add(2550, 3, [](Call& call) { return BuffList(call.Who()); });
    answers.Add(2550, 6, TakeDailySeeds);
    answers.Add(2550, 7, UseBuffItem);
    answers.onNewDay += MailSeedsLeft;
}
