/*
 * Defines, for each activity that can be bought back, what was missed on a day of the window. Each
 * kind compares what the day offered with what the server logged and collects the difference
 * through `AddMissed`. The amounts are those before any purchase; the base class takes off what
 * has been bought. Levels and stamina come from the snapshots in `ResourceBackManager`, which must
 * be filled for the same days.
 */
#include "features/missions/buyback/ResourceBackKinds.h"

#include "core/MissionType.h"
#include "features/UnLockType.h"
#include "features/missions/ResourceBackManager.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/missions/MissionTables.h"
#include "tables/modes/RescueTables.h"
#include "util/Time.h"
#include "util/text/ServerText.h"

#include <cmath>

namespace {

using Items = ResourceBackBase::Items;

std::string BuyBackSetting(uint32_t id)
{
    const auto row = TableClientConfig::Instance()[id];
    return row ? row->value : std::string();
}

/// The tokens of an event are only offered while it runs.
void AddMissed(Items& missed, int item, int count)
{
    constexpr int kTokenOf16 = 81120, kTokenOf17 = 81119;
    const int event = item == kTokenOf16 ? 16 : item == kTokenOf17 ? 17 : 0;
    // Counts of 0 or less are dropped here, so callers may pass a plain difference even if the
    // player did more than the day asked for.
    if (count > 0 && (event == 0 || TableMainActivity::Instance().GetCurData(event))) {
        missed[item] += count;
    }
}

void AddMissed(Items& missed, const IntLists& awards)
{
    for (const Ints& award : awards) {
        // An award is an item and its amount; shorter entries are skipped and further numbers
        // ignored.
        if (award.size() >= 2) {
            AddMissed(missed, award[0], award[1]);
        }
    }
}

Items OnlyMissed(int item, int count)
{
    Items missed;
    AddMissed(missed, item, count);
    return missed;
}

DataExp LevelOfDay(int index)
{
    // A day without a snapshot is taken as level 1.
    const auto row = TableExp::Instance()[static_cast<uint32_t>(ResourceBackManager::Instance().YesterDayLevel(index))];
    return row ? *row : DataExp();
}

/// The daily missions and their chests. The log names those that were done.
class ResourceBackTask final : public ResourceBackBase {
    using ResourceBackBase::ResourceBackBase;

    static bool WasOpen(const DataMissionNew& mission, int index)
    {
        constexpr int kWorldBoss = 46; // in the calendar
        // Day 0 is three days ago and day 2 yesterday; the calendar is asked about the refresh
        // time of that date.
        const DateTime day = Util::GetLogicRefreshTime(Util::GetCurrentDateTime().Date().AddDays(index - kWindow));
        // Whether a mission was open goes by `ToDayLevel`, while its experience goes by
        // `YesterDayLevel`.
        return ResourceBackManager::Instance().ToDayLevel(index) >= mission.unlockLevel
            && (MissionType(MissionParam::Kind(mission.paramList)) != MissionType::JoinWorldBoss
                || TableMainActivity::Instance().GetCurData(kWorldBoss, day));
    }

    Items GetItems(int index) const override
    {
        // Chests share the log with the missions, so their ids are shifted: chest 1 is looked up
        // as 100001.
        constexpr uint32_t kFirstChest = 100000;
        const std::vector<int> done = Logged(index);
        const DataExp level = LevelOfDay(index);
        Items missed;
        // `place` is the position in the table, which picks the experience from the level's list.
        // Past the end of that list there is none, but the awards still count.
        const auto add = [&](uint32_t id, const IntLists& awards, const Ints& experience, size_t place) {
            if (std::ranges::count(done, static_cast<int>(id)) == 0) {
                AddMissed(missed, awards);
                AddMissed(missed, GameDefines::ExpItem, place < experience.size() ? experience[place] : 0);
            }
        };
        const auto missions = TableMissionNew::Instance().Values();
        // The index also counts missions that weren't open; counting only the open ones would
        // shift the experience of those that follow.
        for (size_t i = 0; i < missions.size(); ++i) {
            if (WasOpen(missions[i], index)) {
                add(missions[i].id, missions[i].award, level.mission_award_exp, i);
            }
        }
        const auto chests = TableLiveness::Instance().Values();
        for (size_t i = 0; i < chests.size(); ++i) {
            add(kFirstChest + chests[i].id, chests[i].awardList, level.mission_active_exp, i);
        }
        return missed;
    }
};

/// The rescue map. One log tells how far the player came, the other whether he finished it.
class ResourceBackReliefOperation final : public ResourceBackBase {
    using ResourceBackBase::ResourceBackBase;

    static void AddFinalRewards(Items& missed)
    {
        constexpr int kGold = 80001, kFinalBox = 2291532;
        for (const Ints& award : ServerText::Entries(BuyBackSetting(20033), 2)) {
            // Only gold is multiplied by the money rate; other items keep the amount in the
            // setting.
            AddMissed(missed, award[0], award[1] * (award[0] == kGold ? GameDefines::INIT_MONEY_RATE : 1));
        }
        const std::string boxes = BuyBackSetting(20034);
        // Only the part before the first semicolon counts, and its second number is the amount:
        // "4,2,7;5,3,8" gives 2 boxes. With fewer than three numbers there are none.
        const Ints first = ServerText::Numbers(boxes.substr(0, boxes.find(';')), ',', true);
        AddMissed(missed, kFinalBox, first.size() >= 3 ? first[1] : 0);
    }

    Items GetItems(int index) const override
    {
        constexpr int kGuard = 8, kLastGuardAt = 6;
        constexpr struct {
            int row, step;
        } kFinds[] = { { 3, 1 }, { 4, 3 }, { 5, 5 }, { 10, 7 } };
        Items missed;
        // Asks about the lock as it is now, not as it was on that day.
        if (!TableUnlockLevel::Instance().IsUnLock(UnLockType::RescueMode)) {
            return missed;
        }
        const auto add = [&](int id) {
            if (const auto row = TableRescueMode::Instance()[static_cast<uint32_t>(id)]) {
                AddMissed(missed, TableRescueMode::GetAward(*row));
            }
        };
        const int reached = std::max(LoggedValue(index), 0);
        // Each pass stands for one guard not reached, two steps apart. From step 3 it runs for 3
        // and 5, so two guards were missed; from step 6 on, none.
        for (int step = reached; step < kLastGuardAt; step += 2) {
            add(kGuard);
        }
        for (const auto& find : kFinds) {
            // A find at the very step that was reached still counts as missed. At step 3 rows 4, 5
            // and 10 are added, but not row 3.
            if (reached <= find.step) {
                add(find.row);
            }
        }
        // Here the `Today` log holds whether the map was finished, not records of the current day;
        // no record counts as unfinished.
        if (LoggedValue(index, ResourceBackType::Today) < 1) {
            AddFinalRewards(missed);
        }
        return missed;
    }
};

// Offers the experience by which the player stayed below the daily limit of his level on that day.
class ResourceBackRankExp final : public ResourceBackBase {
    using ResourceBackBase::ResourceBackBase;

    Items GetItems(int index) const override
    {
        return OnlyMissed(GameDefines::ExpItem, LevelOfDay(index).max_exp_per_day - LoggedValue(index));
    }
};

/// The experience that unused stamina would have brought.
class ResourceBackVit final : public ResourceBackBase {
    using ResourceBackBase::ResourceBackBase;

    Items GetItems(int index) const override
    {
        constexpr int kStaminaOfADay = 444;
        // Both logs count as used stamina. With 100 and 43 logged, 301 are unused; at a rate of
        // 1.5 that makes 451.5, rounded down to 451 experience.
        const int unused = kStaminaOfADay - LoggedValue(index) - LoggedValue(index, ResourceBackType::Today);
        const float rate = NumberOr<float>(BuyBackSetting(30073));
        return OnlyMissed(GameDefines::ExpItem, ToInt(std::floor(rate * static_cast<float>(unused))));
    }
};

// Offers the stamina gifts of that day less what the log says was taken. Without a snapshot the
// day's whole sum of gifts is the starting point.
class ResourceBackPhysical final : public ResourceBackBase {
    using ResourceBackBase::ResourceBackBase;

    Items GetItems(int index) const override
    {
        constexpr int kStamina = 80002;
        return OnlyMissed(kStamina, ResourceBackManager::Instance().YesterDayPhysical(index) - LoggedValue(index));
    }
};

}

// The manager's constructor asks for types from 1 up to `Physical`, so a kind with a higher number
// needs a longer loop there as well as a case here.
std::unique_ptr<ResourceBackBase> MakeResourceBack(ActivityType type)
{
    switch (type) {
    case ActivityType::ActivityTask:
        return std::make_unique<ResourceBackTask>(type);
    case ActivityType::ReliefOperation:
        return std::make_unique<ResourceBackReliefOperation>(type);
    case ActivityType::RankExp:
        return std::make_unique<ResourceBackRankExp>(type);
    case ActivityType::Vit:
        return std::make_unique<ResourceBackVit>(type);
    case ActivityType::Physical:
        return std::make_unique<ResourceBackPhysical>(type);
    default:
        return nullptr;
    }
}
