/*
 * Works out how much sweeps and time-skip items give, from the player's animals, boards and stages
 * and the settings in GameDefines. GetRoleBreakStoneAward is the base figure:
 * GetSweepBreakStoneAward scales it, and GetBreakSandParam builds on that. ConvertToTimeItemDes
 * puts such results into item texts. The functions only calculate; they grant nothing.
 */
#include "util/goods/Awards.h"

#include "base/Numbers.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerUnits.h"
#include "core/player/StageRecords.h"
#include "core/player/UnitData.h"
#include "features/modes/TrialTowerManager.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/ItemSettings.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "tables/stages/StageTables.h"
#include "util/goods/IdleIncome.h"
#include "util/text/Language.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

constexpr int kTopAnimals = 6;
constexpr int kTopBoards = 5;

template <class Table> int QualityOf(int typeId)
{
    const auto row = Table::Instance()[static_cast<uint32_t>(typeId)];
    return row ? row->quality : 0;
}

int BreakStoneCost(const NewUnitData& unit, int quality, bool isActor)
{
    return TableLevelBreak::GetBreakStoneCost(
        TableLevelBreak::Instance().GetNearestDataByLevel(unit.level), quality, isActor);
}

/// What one stage brings of an item while the player is away.
int HangUpAward(int stageID, int itemId)
{
    const auto stage = TableStage::Instance()[static_cast<uint32_t>(stageID)];
    if (!stage) {
        return 0;
    }
    for (const Ints& award : stage->hang_up_stage_award) {
        if (award.size() > 1 && award[0] == itemId) {
            return award[1];
        }
    }
    return 0;
}

/// The amount in the setting of a time-skip item: [item id, …, amount]. Nothing for another item.
std::optional<int> SandAmount(const IntLists& items, int itemId)
{
    for (const Ints& item : items) {
        if (item.size() > 2 && item[0] == itemId) {
            return item[2];
        }
    }
    return std::nullopt;
}

/// At least so many, whatever the player has reached.
int Protected(const Floats& protect, int amount)
{
    // Without a second number in the setting there is no minimum, and the 0 gives way to the
    // caller's own figure.
    return protect.size() > 1 ? ToInt(protect[1] * static_cast<float>(amount)) : 0;
}

}

namespace Util {

int GetRoleBreakStoneAward()
{
    const PlayerUnits& player = PlayerUnits::Instance();
    int cost = 0;
    for (const auto& animal : player.GetRoleTopActors(kTopAnimals)) {
        const int quality = QualityOf<TableAnimals>(animal->typeId);
        // A hero is costed one quality lower than its row says.
        cost += BreakStoneCost(*animal, animal->IsHero() ? quality - 1 : quality, true);
    }
    for (const auto& board : player.GetRoleTopBoards(kTopBoards)) {
        cost += BreakStoneCost(*board, QualityOf<TableBoards>(board->typeId), false);
    }
    const Floats& p = GameDefines::BreakStoneAwardArr;
    if (p.size() < 4) {
        return 1;
    }
    const double b = cost;
    // With p = { 0, 1, 0, 0.5 } and a cost of 100 this gives 0.5 * 100 = 50, and half of it, 25,
    // is the award. The factor b outside the bracket makes the award grow with the cost even where
    // the bracket is constant.
    const int full = ToInt((p[0] * std::pow(b, double { p[1] }) + p[2] * b + p[3]) * b);
    return std::max(1, full / 2);
}

int GetSweepBreakStoneAward()
{
    const Floats& sweep = GameDefines::SweepStoneAwardArr;
    // The setting holds a factor and a minimum: 0.5 and 20 turn an award of 30 into 20 and one of
    // 100 into 50.
    return std::max(ToInt(sweep.at(0) * static_cast<float>(GetRoleBreakStoneAward())), ToInt(sweep.at(1)));
}

int GetSweepExpAward(int stageID) { return HangUpAward(stageID, GameDefines::ExpItem); }
int GetSweepSoloStoneAward(int stageID) { return HangUpAward(stageID, GameDefines::SoulItemId); }

std::vector<int> GetTrialParam()
{
    constexpr int kSeconds = 7200;
    // Always three, since ConvertToTimeItemDes reads all of them unchecked. Missing awards stay 0,
    // surplus ones are left out, and before the first pass all are 0.
    std::vector<int> counts(3);
    if (TrialTowerManager::Instance().currentPass >= 1) {
        const IntLists awards = TrialTowerManager::Instance().GetSweepAwardByTime(kSeconds);
        for (size_t i = 0; i < std::min(counts.size(), awards.size()); ++i) {
            counts[i] = awards[i].at(1);
        }
    }
    return counts;
}

int GetBreakSandParam(int itemId)
{
    const auto amount = SandAmount(GameDefines::BreakSandList, itemId);
    const auto stage = PlayerStages::Instance().GetStage(GameDefines::UserSandLimitStage);
    // The stars of the stage add up, so 1, 1 and 1 are enough. Until then the item is worth 0, as
    // is one that BreakSandList lacks.
    const bool passed = stage && std::accumulate(stage->stars.begin(), stage->stars.end(), 0) >= 3;
    if (!amount || !passed) {
        return 0;
    }
    // The amount only sets the minimum; the sweep award itself doesn't depend on it.
    return std::max(GetSweepBreakStoneAward(), Protected(GameDefines::BreakSandProtectArr, *amount));
}

int GetMoneySandParam(int itemId)
{
    const auto minutes = SandAmount(GameDefines::MoneySandList, itemId);
    if (!minutes) {
        return 0;
    }
    int money = 0;
    for (const auto& [typeId, pieces] : PlayerHome::Instance().actorHangupMoneyDic) {
        // An animal whose hero is in the list as well is skipped, so that the pair earns once.
        if (!PlayerHome::Instance().actorHangupMoneyDic.Contains(typeId + kHeroOffset)) {
            // 0.5 a second over 120 minutes makes 0.5 * 60 * 120 = 3600. Each animal's share
            // becomes a whole number before it is added.
            money += ToInt(GetAnimalHangUpMoneyPerSec(typeId) * 60 * static_cast<float>(*minutes));
        }
    }
    const Floats& protect = GameDefines::MoneySandProtectArr;
    const auto animals = static_cast<float>(PlayerUnits::Instance()._newActorDic.Size());
    const int least = protect.size() > 1 ? ToInt(protect[1] * static_cast<float>(*minutes) * animals) : 0;
    return std::max(money, least);
}

std::string ConvertToTimeItemDes(std::string_view input, int itemId, int count)
{
    switch (itemId) {
    case 270001:
        return Format(GetLanguageStr(530222), count * GetBreakSandParam(itemId));
    case 270006:
        return Format(GetLanguageStr(530223), count * GetBreakSandParam(itemId));
    case 270024:
        return Format(GetLanguageStr(530224), count * GetBreakSandParam(itemId));
    case 280001:
    case 280006:
    case 280008:
    case 280024:
        // Here the text passed in is itself the format; the other cases with a format take theirs
        // from the language table.
        return Format(input, count * GetMoneySandParam(itemId));
    case 280124:
        return Format(GetLanguageStr(530360), count * GetBreakStoneParam());
    case 290002: {
        const std::vector<int> awards = GetTrialParam();
        return Format(GetLanguageStr(530414), awards[0], awards[1], awards[2]);
    }
    default:
        return std::string(input);
    }
}

}
