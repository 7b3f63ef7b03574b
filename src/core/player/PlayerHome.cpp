/*
 * Works out the pets' finds afresh from their records instead of storing them. `GetHangUpGiftDic`
 * sends each record through one collector, which turns the elapsed time into one roll per counted
 * minute and tries each award of the stage on each roll. Because the collector is shared, the
 * equipment cap and the guaranteed piece span all records, so the order of the list matters.
 */
#include "core/player/PlayerHome.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerVip.h"
#include "services/QoRandom.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/VipTables.h"
#include "tables/stages/StageTables.h"
#include "util/Time.h"
#include "util/room/UnitPower.h"

namespace {

/// The first day counts in full, the second with 80 %, later ones with 50 %, and after 30 days nothing.
int CountedSeconds(float seconds)
{
    constexpr float kDay = 86400;
    // Three days, 259200 s, count as 86400 * 0.5 + 86400 + 69120 = 198720 s. The cap of 30 days
    // makes 1365120 s the most that can count, or 22752 rolls.
    if (seconds > 2 * kDay) {
        return ToInt((std::min(seconds, 30 * kDay) - 2 * kDay) * 0.5f + kDay + 0.8f * kDay);
    }
    return ToInt(seconds > kDay ? (seconds - kDay) * 0.8f + kDay : seconds);
}

/// Draws a quality by the weights of [quality, weight] pairs.
int DrawQuality(const IntLists& rates, QoRandom& random)
{
    int sum = 0;
    for (const Ints& rate : rates) {
        sum += rate.size() >= 2 ? rate[1] : 0;
    }
    // With the pairs [1, 70] and [2, 30] a draw of 75 misses the first, drops to 5 and lands in
    // the second, giving quality 2. Without a usable pair the result is 1.
    int draw = random.Next(0, sum);
    for (const Ints& rate : rates) {
        if (rate.size() < 2) {
            continue;
        }
        if (draw >= 0 && draw < rate[1]) {
            return rate[0];
        }
        draw -= rate[1];
    }
    return 1;
}

/// Collects what the pets have found. The same records always give the same finds.
class HangUpCollector {
public:
    HangUpCollector(int equipCap, bool isEquipDue)
        : _equipCap(equipCap)
        , _isEquipDue(isEquipDue)
    {
    }

    void Collect(const HangUpInfo& info)
    {
        // An `endTime` of 0 means that the search has no end yet, so it counts up to now.
        const int64_t end = info.endTime != 0 ? info.endTime : Util::GetCurrentDateTime().Ticks();
        const auto seconds = static_cast<float>(end - info.startTime) / TimeSpan::kTicksPerSecond;
        const int rolls = CountedSeconds(seconds) / 60;
        const auto stage = TableStage::Instance().GetData(info.stageID);
        if (!stage || stage->hang_up_stage_award.empty() || !IsAward(stage->hang_up_stage_award[0])) {
            return;
        }
        // Seeding from the start time makes repeated calls replay the same sequence. A record that
        // is still running gets more rolls later, but those come after the ones already made.
        QoRandom random(static_cast<int>(info.startTime % 10000));
        for (int i = 0; i < rolls; ++i) {
            for (const Ints& award : stage->hang_up_stage_award) {
                Roll(*stage, award, random);
            }
        }
    }

    Dict<int, float> Found() const { return _found; }

private:
    /// [base item, amount, chance]
    static bool IsAward(const Ints& award) { return award.size() >= 3 && award[0] > 0; }

    void Roll(const DataStage& stage, const Ints& award, QoRandom& random)
    {
        constexpr int kCertain = 1000000;
        constexpr int kFirstChapterWithGuarantee = 4;
        constexpr int kGuaranteedQuality = 4;
        // Drawn before the checks, so a malformed entry uses up a number too and doesn't shift the
        // draws of the entries behind it.
        const int draw = random.Next(0, kCertain);
        if (!IsAward(award) || draw >= int64_t(award[2]) * kCertain) {
            return;
        }
        const auto item = TableItem::Instance().GetData(award[0]);
        const bool isEquip = item && item->itemtype == GameDefines::DataEquipType;
        // At the cap further equipment is dropped while other items can still be found. A cap of 0
        // shuts out equipment altogether.
        if (isEquip && _equips >= _equipCap) {
            return;
        }
        // Drawn even when the guarantee then replaces the result, which keeps the later random
        // numbers the same either way.
        int quality = DrawQuality(stage.up_quality_rate, random);
        if (_isEquipDue && stage.chapter >= kFirstChapterWithGuarantee) {
            quality = kGuaranteedQuality;
            _isEquipDue = false;
        }
        _found[Util::GetQualityEquipID(award[0], quality)] += static_cast<float>(award[1]);
        _equips += isEquip;
    }

    int _equipCap;
    bool _isEquipDue; // one good piece is still guaranteed
    // Counts finds, not pieces: an award with an amount of 5 raises it by one.
    int _equips = 0;
    Dict<int, float> _found;
};

}

// Both containers exist from the start, so they can be read before any data has been filled in.
PlayerHome::PlayerHome()
    : waterContainer(MakePtr<WaterContainerInfo>())
    , foodContainer(MakePtr<FoodContainerInfo>())
{
}

Dict<int, float> PlayerHome::GetHangUpGiftDic() const
{
    const auto vip = PlayerVip::Instance().VipData();
    // The guarantee is due when the last decimal digit is 0: a state of 20 qualifies, 21 doesn't.
    // Without VIP data the cap is 0.
    HangUpCollector collector(vip ? ToInt(vip->value2) : 0, froceAwardEquipState % 10 == 0);
    for (const auto& info : hangUpEquipList) {
        collector.Collect(*info);
    }
    return collector.Found();
}
