/*
 * Works out what an animal has earned from the list of pieces kept for it in `PlayerHome`. A piece
 * with no duration is a base that sets coins per hour and the length of a step; one with a
 * duration is a speed-up that earns at a rate of its nearest base. The progress method runs the
 * pieces in list order through one `Account`, which pays whole steps and hands the remainder on,
 * so the order of the list matters. The per-second method looks only at what earns right now.
 */
#include "util/goods/IdleIncome.h"

#include "base/Numbers.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerHome.h"
#include "util/GuildSkill.h"
#include "util/Time.h"
#include "util/goods/Vip.h"

#include <algorithm>

namespace {

constexpr double kHour = 3600;
constexpr double kSlack = 0.01; // because whole coins come out as 4.9999
constexpr int kLongerIdle = 2; // the guild skill that lets animals earn for longer

bool IsBase(const HuangUpMoneyInfo& piece) { return piece.duration == 0; }
DateTime EndOf(const HuangUpMoneyInfo& speedUp) { return speedUp.startTime.AddSeconds(speedUp.duration); }
bool SpeedsUp(const HuangUpMoneyInfo& piece, DateTime now)
{
    return !IsBase(piece) && piece.startTime < now && now < EndOf(piece);
}

/// Income is paid in whole steps; what is left of a step counts for the next piece.
struct Account {
    double rest = 0;
    int64_t paid = 0;

    void Earn(double seconds, double perSecond, double step)
    {
        if (perSecond <= 0 || step <= 0) {
            return;
        }
        const double total = seconds * perSecond + rest;
        // Keeps what doesn't fill a step. At 0.5 coins a second and steps of 10 seconds a step is
        // worth 5 coins: 24 seconds make 12, so 10 are paid and 2 stay in `rest`.
        rest = total - perSecond * step * ToInt<int64_t>(total / (perSecond * step));
        paid += ToInt<int64_t>(total - rest + kSlack);
    }
};

/// For how long animals earn until somebody collects; VIP and guild make it longer.
int LongestIdleSeconds()
{
    // A guild bonus of 0.5 and a VIP value of 8 hours give 1.5 * 8 * 3600 = 43200 seconds.
    return ToInt((1 + Util::GetGuildSkillAttribute(kLongerIdle))
        * static_cast<float>(Util::GetVipPowerValueInt(Util::Power1_HangupMax)) * kHour);
}

}

namespace Util {

Ptr<HuangUpMoneyInfo> GetHangUpSpeedUpNearestInfo(const std::vector<Ptr<HuangUpMoneyInfo>>& list, int index)
{
    const auto isBase = [](const Ptr<HuangUpMoneyInfo>& piece) { return IsBase(*piece); };
    // The piece at `index` itself belongs to the forward search; clamping lets an index outside
    // the list be asked for too. Without a base the result is null.
    const auto place = list.begin() + std::clamp<ptrdiff_t>(index, 0, static_cast<ptrdiff_t>(list.size()));
    const auto before = std::find_if(std::make_reverse_iterator(place), list.rend(), isBase);
    if (before != list.rend()) {
        return *before;
    }
    const auto after = std::find_if(place, list.end(), isBase);
    return after == list.end() ? nullptr : *after;
}

int64_t CoinsOfAMinute(double perSecond)
{
    constexpr int kSeconds = 60;
    return ToInt<int64_t>(perSecond * kSeconds + kSlack);
}

bool IsSpeedingUp(int typeid_)
{
    const auto pieces = PlayerHome::Instance().actorHangupMoneyDic.Get(typeid_);
    return std::ranges::any_of(
        pieces, [now = GetCurrentDateTime()](const auto& piece) { return SpeedsUp(*piece, now); });
}

double GetAnimalHangUpMoneyPerSec(int typeid_)
{
    const auto pieces = PlayerHome::Instance().actorHangupMoneyDic.Get(typeid_);
    const DateTime now = GetCurrentDateTime();
    double perSecond = 0;
    bool hasBase = false;
    // Runs from the back so that only the last base counts. Each running speed-up comes on top: a
    // base of 1 coin a second and a rate of 0.5 make 1.5.
    for (size_t i = pieces.size(); i-- > 0;) {
        const HuangUpMoneyInfo& piece = *pieces[i];
        if (IsBase(piece)) {
            perSecond += std::exchange(hasBase, true) ? 0 : piece.moneyGain / kHour;
        } else if (SpeedsUp(piece, now)) {
            const auto base = GetHangUpSpeedUpNearestInfo(pieces, static_cast<int>(i));
            perSecond += base ? base->moneyGain / kHour * piece.rate : 0;
        }
    }
    return perSecond;
}

void GetAnimalHangUpMoneyProgress(int typeid_, int64_t& nMoney, float& progress)
{
    const auto pieces = PlayerHome::Instance().actorHangupMoneyDic.Find(typeid_);
    if (!pieces) {
        return;
    }
    const DateTime now = GetCurrentDateTime();
    const int longest = LongestIdleSeconds();
    Account account;
    double step = 0; // coins of one payment
    for (size_t i = 0; i < pieces->size(); ++i) {
        const HuangUpMoneyInfo& piece = *(*pieces)[i];
        if (IsBase(piece)) {
            const double perSecond = piece.moneyGain / kHour;
            const double seconds = (GetPieceEndTime(*pieces, static_cast<int>(i)) - piece.startTime).TotalSeconds();
            // The idle limit holds for each base piece by itself; speed-ups below are bound by
            // their own duration instead.
            account.Earn(std::min<double>(seconds, longest), perSecond, piece.stepLength);
            step = perSecond * piece.stepLength;
        } else if (const auto base = GetHangUpSpeedUpNearestInfo(*pieces, static_cast<int>(i));
            base && piece.rate > 0) {
            const double seconds = EndOf(piece) < now ? piece.duration : (now - piece.startTime).TotalSeconds();
            // Dividing the step by the rate keeps a payment worth as many coins as the base's, so
            // `rest` carries over: at rate 2 a step of 10 seconds takes 5. A rate of 0 must not
            // get here.
            account.Earn(seconds, base->moneyGain / kHour * piece.rate, base->stepLength / double { piece.rate });
        }
    }
    nMoney += account.paid;
    progress = step > 0 ? static_cast<float>(account.rest / step) : 0;
}

}
