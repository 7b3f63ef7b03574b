/*
 * Answers what the owned beasts add to the player and whether they call for attention. Everything
 * starts from beastInfoList, where battleStatus tells idle, fighting and warding beasts apart and
 * battleSubId is a battle slot or a ward, depending on that status. Attributes are worked out for
 * one beast, summed over the placed ones and stored in the current formation when the power share
 * is measured. The red point checks combine the growth and placement tests and go through
 * DataCache::Ask, under a separate key for each kind.
 */
#include "features/collections/BeastManager.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "features/collections/beasts/BeastRecords.h"
#include "features/home/MainFastShowManager.h"
#include "settings/UnitSettings.h"
#include "tables/collections/BeastTables.h"
#include "util/DataCache.h"
#include "util/Witness.h"
#include "util/goods/Items.h"

namespace {

bool IsIdleBeast(const Ptr<BeastInfo>& beast) { return beast->battleStatus <= Beasts::kIdle; }

bool BeastCanGrow(const Ptr<BeastInfo>& beast)
{
    return BeastManager::BeastCanLevel(beast) || BeastManager::BeastCanStar(beast);
}

/// How much the current formation would make of it.
float WorthOfBeast(const BeastInfo& beast)
{
    const auto row = TableBeastDetail::Instance().GetData(beast.typeId);
    if (!row) {
        return 0;
    }
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    const auto animals = static_cast<float>(formation->actorsDic.Size());
    const auto boards = static_cast<float>(formation->boardsDic.Size());
    // The beast's level plays no part, so a new beast can outrank a grown one. With 5 animals, 10
    // boards, additions of 0.4 and 0.2 for animals, 0.1 and 0.1 for boards, and a star ratio of
    // 0.5, the worth is (3 + 2) * 1.5 = 7.5.
    return ((row->attackAdd + row->aniHpAdd) * animals + (row->stickAdd + row->ropeAdd) * boards)
        * (TableBeastStar::Instance().GetStarRatio(beast.typeId, beast.star) + 1);
}

}

Ptr<BeastInfo> BeastManager::GetBeastInfo(int typeId) const
{
    const auto found = std::ranges::find_if(beastInfoList, [=](const auto& each) { return each->typeId == typeId; });
    return found == beastInfoList.end() ? nullptr : *found;
}

Ptr<BeastInfo> BeastManager::GetBattleInfoBySubId(int status, int subId) const
{
    const auto found = std::ranges::find_if(
        beastInfoList, [=](const auto& each) { return each->battleStatus == status && each->battleSubId == subId; });
    return found == beastInfoList.end() ? nullptr : *found;
}

bool BeastManager::YesOrNoBattleInfo(bool placed) const
{
    // An empty list gives false for both values of `placed`, so one answer can't be had by
    // negating the other.
    return std::ranges::any_of(beastInfoList, [=](const auto& each) { return IsIdleBeast(each) != placed; });
}

AttributeDic BeastManager::GetBeastOneAttrValue(int typeId, int level, int star, int wardsSubId, bool ignoreTalent)
{
    // Every beast attribute is present at zero, so a failed lookup still returns the full set of
    // keys. The ward step below also uses these keys to tell which attributes can be lent.
    AttributeDic none;
    for (int i = 0; i < Beasts::kAttributes; ++i) {
        none[Beasts::kFirstAttribute + i] = 0;
    }
    const auto kind = TableBeastDetail::Instance().GetData(typeId);
    const auto step = TableBeastLevel::Instance().GetData(level);
    if (!kind || !step) {
        return none;
    }
    const float ratio = TableBeastStar::Instance().GetStarRatio(typeId, star) + 1;
    // The order must follow the attribute ids, which run on from kFirstAttribute. An attackParam
    // of 100 with attackAdd 0.2 and a star ratio of 0.5 gives 1.5 * 100 * 1.2 = 180.
    const float values[]
        = { ratio * step->attackParam * (kind->attackAdd + 1), ratio * step->aniHpParam * (kind->aniHpAdd + 1),
              ratio * step->stickParam * (kind->stickAdd + 1), ratio * step->ropeParam * (kind->ropeAdd + 1) };
    AttributeDic all;
    for (int i = 0; i < Beasts::kAttributes; ++i) {
        all[Beasts::kFirstAttribute + i] = values[i];
    }
    if (!ignoreTalent) {
        // Talents are added before the ward takes its share, so the share covers them too.
        AddAttributes(all, TableBeastTalent::Instance().GetAttrDicByBeastLevel(level));
    }
    if (wardsSubId < 1) {
        return all;
    }
    AttributeDic lent = none;
    // An unknown ward, or one whose attribute isn't a beast attribute, lends zeros. Otherwise a
    // value of 180 at an addPercent of 0.1 lends 18.
    if (const auto ward = TableBeastWards::Instance().GetData(wardsSubId); ward && lent.Contains(ward->attrType)) {
        lent[ward->attrType] = all.Get(ward->attrType) * ward->addPercent;
    }
    return lent;
}

AttributeDic BeastManager::GetBeastAttrDic(bool addBattle, bool addWards) const
{
    AttributeDic sum;
    for (const auto& beast : beastInfoList) {
        const bool wards = beast->battleStatus == Beasts::kInWard;
        // Reads as: a warding beast counts if addWards is set, another one if addBattle is set and
        // it is fighting. Idle beasts add nothing.
        if (wards ? addWards : addBattle && beast->battleStatus == Beasts::kInBattle) {
            // For a fighting beast battleSubId is a slot; passed on as it is, it would be taken
            // for a ward and cut the beast down to a share.
            AddAttributes(sum,
                GetBeastOneAttrValue(beast->typeId, beast->level, beast->star, wards ? beast->battleSubId : 0, false));
        }
    }
    return sum;
}

Dict<int, Ptr<BeastInfo>> BeastManager::GetBeastSkillDic() const
{
    Dict<int, Ptr<BeastInfo>> bySlot;
    for (const auto& beast : beastInfoList) {
        if (beast->battleStatus == Beasts::kInBattle) {
            bySlot.Set(beast->battleSubId, beast);
        }
    }
    return bySlot;
}

int BeastManager::GetBeastPower(int totalPower) const
{
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    if (formation->actorsDic.Empty()) {
        return 0;
    }
    // The beasts must be out of the formation while its power is measured, and back in afterwards.
    // This const method therefore rewrites beastDic of the current formation. With a total of 5200
    // and 5000 without beasts, their share is 200.
    formation->beastDic.Clear();
    const int without = PlayerPower::Instance().GetRoleFormationPower(*formation, PlayerLevel::Instance().Level, false);
    formation->beastDic = GetBeastAttrDic();
    return std::max(0, totalPower - without);
}

int BeastManager::GetAttrFlagIndex(int typeId, int flag)
{
    constexpr float kLeastOfGrade[] = { 1, 0.8f, 0.6f, 0.5f, 0.4f, 0.3f };
    float factor = 0;
    if (const auto kind = TableBeastDetail::Instance().GetData(typeId)) {
        factor = flag == 2 ? kind->aniHpAdd : flag == 3 ? kind->stickAdd : flag == 4 ? kind->ropeAdd : kind->attackAdd;
    }
    // The grade is the number of limits the factor falls short of: 0.7 misses 1 and 0.8, which
    // gives 2, while a factor equal to a limit meets it. An unknown type keeps factor 0 and gets
    // 6.
    return static_cast<int>(std::ranges::count_if(kLeastOfGrade, [=](float least) { return factor < least; }));
}

bool BeastManager::BeastCanLevel(const Ptr<BeastInfo>& info)
{
    // The number of rows is the highest level. One unit of a single food is enough here, even if
    // it wouldn't fill a whole level.
    return info && info->level < std::ssize(TableBeastLevel::Instance().Values())
        && std::ranges::any_of(
            GameDefines::BeastExpGetParam,
            [](const Ints& food) { return !food.empty() && Util::GetGoodCountByItemId(food[0]) > 0; });
}

bool BeastManager::BeastCanStar(const Ptr<BeastInfo>& info)
{
    const TableBeastStar& stars = TableBeastStar::Instance();
    // The top star is ruled out first, so no piece count is asked for a step beyond it.
    return info && info->star < stars.GetMaxStar()
        && Util::GetGoodCountByItemId(Beasts::PieceOf(info->typeId))
        >= stars.GetUpStarPieceCount(info->typeId, info->star);
}

bool BeastManager::BeastCanChane(const BeastInfo& info) const
{
    // The beast may meet itself in the list, but it can't be placed and idle at once, so it is
    // never its own replacement.
    return std::ranges::any_of(beastInfoList, [&](const auto& other) { return BeastOneChange(info, *other); });
}

bool BeastManager::BeastOneChange(const BeastInfo& oldInfo, const BeastInfo& newInfo)
{
    return oldInfo.battleStatus > Beasts::kIdle && newInfo.battleStatus <= Beasts::kIdle
        && WorthOfBeast(newInfo) > WorthOfBeast(oldInfo);
}

bool BeastManager::CanShowBattleRedPoint() const
{
    return DataCache::Ask(RedPointType::BeastBattle, [this] {
        size_t fighting = 0;
        for (const auto& [slot, beast] : GetBeastSkillDic()) {
            if (BeastCanGrow(beast)) {
                return true;
            }
            ++fighting;
        }
        const Ints& levels = GameDefines::BeastUnLockParam;
        // The list holds unlock levels, and its first entries count as used by the fighting
        // beasts. With levels 10, 20, 30 and two beasts fighting, 30 remains and the player must
        // have reached it. The size test has to come before subspan and min, which need at least
        // one entry left.
        return YesOrNoBattleInfo(false) && fighting < levels.size()
            && std::ranges::min(std::span(levels).subspan(fighting)) <= PlayerLevel::Instance().Level;
    });
}

bool BeastManager::CanShowPieceRedPoint() const
{
    return DataCache::Ask(RedPointType::BeastPiece, [this] {
        const TableBeastStar& stars = TableBeastStar::Instance();
        return Witness::Any(TableBeastDetail::Instance().Values(), [&](const DataBeastDetail& kind) {
            const int typeId = static_cast<int>(kind.typeId);
            const int pieces = Util::GetGoodCountByItemId(Beasts::PieceOf(typeId));
            const Ptr<BeastInfo> owned = GetBeastInfo(typeId);
            // An owned beast at the top star has no more use for its pieces, so leftovers show the
            // point; one not owned needs the cost of its first step. Owned beasts below the top
            // star give nothing here.
            return owned ? owned->star >= stars.GetMaxStar() && pieces > 0
                         : pieces >= stars.GetUpStarPieceCount(typeId, 0);
        });
    });
}

bool BeastManager::CanShowWardsRedPoint() const
{
    return DataCache::Ask(RedPointType::BeastWards, [this] {
        return Witness::Any(TableBeastWards::Instance().Values(), [this](const DataBeastWards& ward) {
            const Ptr<BeastInfo> keeper = GetBattleInfoBySubId(Beasts::kInWard, static_cast<int>(ward.subId));
            // An unlocked ward calls for attention if its keeper can grow or, when it stands
            // empty, if an idle beast could fill it.
            return ward.unlockLevel <= PlayerLevel::Instance().Level
                && (keeper ? BeastCanGrow(keeper) : YesOrNoBattleInfo(false));
        });
    });
}

bool BeastManager::CanShowLotteryRedPoint() const
{
    return DataCache::Ask(RedPointType::BeastLottery, [this] {
        const auto holds = [](int egg) { return Util::GetGoodCountByItemId(Beasts::TicketOf(egg)) > 0; };
        // The score counts even after the lottery flag is set, while eggs in the bag count only
        // until then. The emptiness test guards back().
        return (!GameDefines::BeastScoreParam.empty() && lotteryScore >= GameDefines::BeastScoreParam.back())
            || (!MainFastShowManager::Instance().IsBeastLotteryFlagEnter()
                && (holds(Beasts::kCommonEgg) || holds(Beasts::kSuperEgg)));
    });
}

bool BeastManager::ShowBeastRedPoint() const
{
    return CanShowBattleRedPoint() || CanShowPieceRedPoint() || CanShowWardsRedPoint() || CanShowLotteryRedPoint();
}
