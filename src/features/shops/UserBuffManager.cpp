/*
 * Holds the player's current buffs and reflects them in messages and two home screen buttons.
 * Initialize binds the buttons and requests the list; UpdateBuff compares a new list with the old
 * one, stores it and redraws the buttons.
 */
#include "features/shops/UserBuffManager.h"

#include "net/services/UserBuffService.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"

namespace {

constexpr int64_t kTicksOfDay = 86400 * TimeSpan::kTicksPerSecond;

// The cast isn't checked, so the dictionary must hold each adapter under its own Type().
template <class T> Maybe<const T> BuffIn(const UserBuffManager::Buffs& buffs)
{
    const auto found = buffs.Find(T().Type());
    return found ? static_cast<const T*>(&**found) : nullptr;
}

void TellBuffs()
{
    const UserBuffManager::Buffs& buffs = UserBuffManager::Instance().UserBuffAdapters;
    std::vector<std::string> lines;
    if (const auto ticket = BuffIn<UserBuffSeedTicketAdapter>(buffs)) {
        // Whole days only: 36 hours left are told as 1 day, and a ticket that is over as 0.
        const int64_t days = (ticket->Ticks - Util::GetCurrentDateTime().Ticks()) / kTicksOfDay;
        lines.push_back(Kit::Words("火种票还有{0}天", std::max<int64_t>(days, 0)));
    }
    if (const auto protection = BuffIn<UserBuffRankProtectionAdapter>(buffs)) {
        lines.push_back(Kit::Words("排位保护还有{0}次", protection->Count));
    }
    if (BuffIn<UserBuffRankPowerAdapter>(buffs)) {
        lines.push_back(Kit::ItemName(UserBuffManager::GetRankPowerID()));
    }
    Kit::Tell(Text::Join(lines, "\n"));
}

}

void UserBuffManager::Initialize(View main)
{
    if (!main) {
        return;
    }
    UserBuffBtn = main["BT_Ability"].Hide().Click(TellBuffs);
    UserBuffSeedBtn = main["BT_SeedPack"].Hide().Click(UserBuffService::GetDailySeeds);
    UserBuffService::GetBuffs();
    // Makes the next list a mere starting point, so that buffs held before aren't announced as
    // gains.
    Initialized = false;
}

void UserBuffManager::UpdateBuff(Buffs buffs)
{
    if (std::exchange(Initialized, true)) {
        // The comparison needs the old list, so it comes before the move.
        CheckDifference(UserBuffAdapters, buffs);
    }
    UserBuffAdapters = std::move(buffs);
    UpdateUserBuffBtn();
}

void UserBuffManager::CheckDifference(const Buffs& before, const Buffs& after)
{
    constexpr int kTicketGained = 450592, kTicketExtended = 450593, kProtected = 450594;
    if (const auto ticket = BuffIn<UserBuffSeedTicketAdapter>(after)) {
        const auto old = BuffIn<UserBuffSeedTicketAdapter>(before);
        const int64_t now = Util::GetCurrentDateTime().Ticks();
        // A running ticket is announced by the whole days added, so from 2 days left to 9 it says
        // 7. One that was missing or over counts as newly gained.
        if (old && old->Ticks > now) {
            if (const int64_t days = (ticket->Ticks - old->Ticks) / kTicksOfDay; days >= 1) {
                Kit::Say(Kit::Words(kTicketExtended, days));
            }
        } else if (ticket->Ticks > now) {
            Kit::Say(Kit::Words(kTicketGained));
        }
    }
    if (const auto protection = BuffIn<UserBuffRankProtectionAdapter>(after)) {
        const auto old = BuffIn<UserBuffRankProtectionAdapter>(before);
        // Going from 5 to 12 tells of 7, while a falling count stays silent. A first entry is
        // announced with its full count.
        if (const int gained = protection->Count - (old ? old->Count : 0); !old || gained >= 1) {
            Kit::Say(Kit::Words(kProtected, gained));
        }
    }
}

void UserBuffManager::UpdateUserBuffBtn() const
{
    if (!UserBuffBtn || !UserBuffSeedBtn) {
        return;
    }
    const auto ticket = BuffIn<UserBuffSeedTicketAdapter>(UserBuffAdapters);
    const int64_t daysLeft = ticket ? (ticket->Ticks - Util::GetCurrentDateTime().Ticks()) / kTicksOfDay : 0;
    // A ticket with less than a day left doesn't keep the button visible by itself. Alone it gives
    // 1 > 1 and hides it; with a protection beside it, 2 > 1 shows it with "x2".
    const size_t ending = ticket && daysLeft < 1 ? 1 : 0;
    UserBuffBtn.Show(UserBuffAdapters.Size() > ending).Optional("LB_Num").Text(Format("x{0}", UserBuffAdapters.Size()));
    // Both spans are whole days counted back from the ticket's end. Gained 6.5 days before the end
    // and now 5.5 before it, 6 > 5 shows the button; gained at 5.8 days, 5 > 5 hides it.
    UserBuffSeedBtn.Show(ticket && (ticket->Ticks - ticket->GainedTime) / kTicksOfDay > daysLeft);
}
