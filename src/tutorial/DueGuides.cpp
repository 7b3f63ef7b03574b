/*
 * Decides which guide should begin at home or on the stage map. At home the candidates come from
 * the script table, and each is checked against its entry in kDueRules: an unlocked function, a
 * further condition or both. The stage map instead follows a fixed sequence in OnStageMap. Both
 * AtHome and OnStageMap can report guides to the server without starting them, so they are more
 * than queries, while IsDue and WaitAtHome send no such reports themselves.
 */
#include "tutorial/DueGuides.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PropRecords.h"
#include "core/player/StageRecords.h"
#include "features/BeastInfo.h"
#include "features/UnLockType.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/BeastManager.h"
#include "features/collections/stones/MagicStone.h"
#include "features/role/TreasureHunt.h"
#include "features/room/UnitNotices.h"
#include "settings/Animals.h"
#include "settings/ModeSettings.h"
#include "settings/PlayerSettings.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/collections/BeastTables.h"
#include "tables/missions/TutorialTables.h"
#include "tables/stages/StageTables.h"
#include "tutorial/GuideScript.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewBeeFingerManager.h"
#include "util/Shortcuts.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Items.h"
#include "util/goods/Vip.h"

namespace {

constexpr int kGuidedSheep = Animals::Type(Species::Sheep), kGuidedSheepHero = Animals::HeroType(Species::Sheep);
constexpr int kFirstStarChest = 3250, kSecondStarChest = 3450;
constexpr int kWornStoneGuide = 5000, kSpareStoneGuide = 5050, kHelperGuide = 7600, kSecondHelperGuide = 7650;

bool IsGuideDone(int guideId) { return PlayerTutorial::Instance().isNewbeeFinished(guideId); }

/// Which of the two guides about raising a magic stone fits the first stone that can be raised.
int StoneGuide()
{
    const auto& stones = PlayerBag::Instance().myPropData;
    // Finishing either of the two guides rules out both.
    if (!stones || IsGuideDone(kWornStoneGuide) || IsGuideDone(kSpareStoneGuide)) {
        return 0;
    }
    for (const Ptr<PropInfo>& stone : stones->ownPropList) {
        if (const auto known = MagicStone::Of(*stone); known && known->SuitsLesson()) {
            // curMapID counts from 1. A value of 0 wraps round to a huge index, which the size
            // check below turns into "not worn".
            const auto map = static_cast<size_t>(stones->curMapID - 1);
            const bool worn = map < stones->Map.size() && std::ranges::count(stones->Map[map], stone->propId) > 0;
            return worn ? kWornStoneGuide : kSpareStoneGuide;
        }
    }
    return 0;
}

/// The same for the guides about a beast that helps.
int HelperBeastGuide()
{
    const auto& beasts = BeastManager::Instance().beastInfoList;
    const Ints& levels = GameDefines::BeastUnLockParam;
    // The size of `levels` has to be checked before its second entry is read.
    if (IsGuideDone(kHelperGuide) || IsGuideDone(kSecondHelperGuide) || beasts.size() < 2 || levels.size() < 2
        || PlayerLevel::Instance().Level < levels[1]) {
        return 0;
    }
    const auto helps = [](const Ptr<BeastInfo>& beast) { return beast->battleStatus == 1 && beast->battleSubId == 2; };
    return std::ranges::any_of(beasts, helps) ? kSecondHelperGuide : kHelperGuide;
}

bool CanGuardWithBeasts()
{
    constexpr size_t kBeasts = 4;
    return PlayerLevel::Instance().Level >= TableBeastWards::Instance().GetUnlockMinLevel()
        && BeastManager::Instance().beastInfoList.size() >= kBeasts;
}

bool CanSweepAfterLesson()
{
    constexpr int kStage = 22;
    // The list is tested for emptiness before its first entry is read; with an empty list the
    // guide isn't due.
    return Util::HasPassedStage(kStage) && !GameDefines::VitStageArr.empty()
        && PlayerHome::Instance().vitCount >= GameDefines::VitStageArr[0];
}

bool HasGrownSheep()
{
    // Either form of the sheep will do. One that isn't owned has level 0, so levels 3 and 0 pass
    // while 2 and 2 don't.
    return std::max(GuideScript::AnimalLevel(kGuidedSheep), GuideScript::AnimalLevel(kGuidedSheepHero)) >= 3;
}

// The conditions of one guide. A `function` of 0 asks for no unlocking, and a null `also` adds no
// test.
struct DueRule {
    int guide = 0;
    int function = 0; // must be unlocked
    bool (*also)() = nullptr;
};

// A guide without an entry here is never due at home. The order has no effect on which guide
// begins first, because entries are found by id and AtHome follows the script table. Each id
// should appear once, since the search stops at the first match.
constexpr DueRule kDueRules[] = {
    { 2800, UnLockType::MagicStone },
    { 2900, UnLockType::Mission },
    { Lessons::kAdventure, UnLockType::PVEBattle },
    { 4000, UnLockType::Rank },
    { 4100, UnLockType::Guild },
    { 4200, UnLockType::Melee },
    { 4300, UnLockType::TrialTower },
    { kWornStoneGuide, UnLockType::MagicStone, [] { return StoneGuide() == kWornStoneGuide; } },
    { kSpareStoneGuide, UnLockType::MagicStone, [] { return StoneGuide() == kSpareStoneGuide; } },
    { 5200, UnLockType::BoneMarket },
    { 5300, UnLockType::RescueMode },
    { 5400, UnLockType::HonorRank },
    { 5500, UnLockType::Book, HasGrownSheep },
    { Lessons::kSweep, UnLockType::PVEBattle, CanSweepAfterLesson },
    { 6100, UnLockType::WorldBattle },
    { 6200, UnLockType::WorldSpeed },
    { Lessons::kElite, UnLockType::PVEBattle, [] { return Util::HasPassedStage(GameDefines::OpenEliteStageId); } },
    { 6600, 0, Util::IsUnLockHeroCall },
    { 6700, UnLockType::JointBattle },
    { 6800, 0, [] { return Util::GetCanSoulUseUnitId() >= 1; } },
    { 6900, UnLockType::Role, [] { return Util::HasPassedStage(5); } },
    { 7000, UnLockType::TreasureCall, TreasureHunt::HasFreeCount },
    { 7100, UnLockType::DailyChallenge },
    { 7500, UnLockType::Beast },
    { kHelperGuide, UnLockType::Beast, [] { return HelperBeastGuide() == kHelperGuide; } },
    { kSecondHelperGuide, UnLockType::Beast, [] { return HelperBeastGuide() == kSecondHelperGuide; } },
    { 7700, UnLockType::Beast, CanGuardWithBeasts },
    { 7800, 0, BadgeManager::IsOpened },
    { 7900, UnLockType::WishShop },
};

Maybe<const DueRule> DueRuleOf(int guideId)
{
    const DueRule* found = std::ranges::find(kDueRules, guideId, &DueRule::guide);
    return found == std::end(kDueRules) ? nullptr : found;
}

/// Who has found the adventure by himself isn't led there.
bool IsOutgrown(int guideId) { return guideId == Lessons::kAdventure && Util::HasPassedStage(1); }

/// A hint in progress holds the other guides back.
bool WaitsForHint(int guideId)
{
    // The three lessons named here may begin even while a hint is in progress.
    return NewBeeFingerManager::Instance().curNewBeeID != 0 && guideId != Lessons::kAdventure
        && guideId != Lessons::kSweep && guideId != Lessons::kElite;
}

/// `number` counts from 1.
bool StarChestWaits(int chapter, int number)
{
    const PlayerStages& player = PlayerStages::Instance();
    const auto chest = TableChapterStarAward::Instance().GetAwardDataByChapterNum(chapter, number);
    const std::vector<int> taken = player.ChapterGiftDic.Get(chapter);
    const auto index = static_cast<size_t>(number - 1);
    // A chest is untaken when the list is too short to hold it or its entry isn't positive. Chest
    // 2 has index 1, so a list with one entry leaves it untaken.
    return chest && player.GetChapterSumStar(chapter, 1) >= chest->star && (index >= taken.size() || taken[index] <= 0);
}

// Chooses between the two guides about levelling up the sheep. Where no upgrade fits, both are
// reported and 0 lets OnStageMap go on to its next check.
int LevelUpGuide()
{
    constexpr int kOneLevel = 3600, kSeveralLevels = 3650;
    // This comes before the reports below, so nothing is sent while the sheep isn't in the
    // selected formation.
    if (IsGuideDone(kOneLevel) || IsGuideDone(kSeveralLevels) || !GuideScript::HangsAnimal(kGuidedSheep)) {
        return 0;
    }
    if (const int level = GuideScript::AnimalLevel(kGuidedSheep); level == 1 || level == 2) {
        // Tested before the single level, so this guide wins where both upgrades are possible.
        if (Util::CanOneKeyUpgrade(kGuidedSheep, level, true)) {
            return kSeveralLevels;
        }
        if (Util::CanUpgrade(kGuidedSheep, level, true)) {
            return kOneLevel;
        }
    }
    NewbeeGuide::Instance().SendStepToServer(kOneLevel);
    NewbeeGuide::Instance().SendStepToServer(kSeveralLevels);
    return 0;
}

}

bool DueGuides::IsDue(int guideId)
{
    const Maybe<const DueRule> rule = DueRuleOf(guideId);
    // The order matters: the rule must exist before its fields are read, and `also` runs only once
    // the function is unlocked.
    return rule && !IsGuideDone(guideId) && GuideScript::Has(guideId)
        && (rule->function == 0 || Util::IsUnlockFunction(rule->function)) && (!rule->also || rule->also());
}

// Ignores a hint in progress, unlike AtHome, so it can be true while AtHome still returns 0.
bool DueGuides::WaitAtHome()
{
    return std::ranges::any_of(TableNewbee2::Instance().Values(),
        [](const DataNewbee2& row) { return IsDue(row.bigIndex) && !IsOutgrown(row.bigIndex); });
}

int DueGuides::AtHome()
{
    for (const DataNewbee2& row : TableNewbee2::Instance().Values()) {
        // Only the row of a guide's first step counts: guide 2800 is considered at step 2801, and
        // its later rows are passed over.
        if (static_cast<int>(row.stepIndex) != row.bigIndex + 1 || !IsDue(row.bigIndex) || WaitsForHint(row.bigIndex)) {
            continue;
        }
        if (!IsOutgrown(row.bigIndex)) {
            return row.bigIndex;
        }
        // The search goes on after this report, so a later guide can still begin in the same call.
        NewbeeGuide::Instance().SendStepToServer(row.bigIndex);
    }
    return 0;
}

int DueGuides::FunctionOf(int guideId)
{
    constexpr int kSummons = 6600, kBadges = 7800;
    const Maybe<const DueRule> rule = DueRuleOf(guideId);
    // The rules of these two have function 0 and rely on `also`, so the function they introduce
    // has to be named here.
    return guideId == kSummons ? UnLockType::HeroCall
        : guideId == kBadges   ? UnLockType::Badge
        : rule                 ? rule->function
                               : 0;
}

int DueGuides::OnStageMap()
{
    constexpr int kLastGuidedStage = 23, kEquipment = 4400;
    const PlayerStages& player = PlayerStages::Instance();
    const int passed = player.GetCurrentMaxPass(1);
    if (Util::IsGuiding() || NewBeeFingerManager::Instance().curNewBeeID != 0 || passed > kLastGuidedStage) {
        return 0;
    }
    if (!IsGuideDone(Lessons::kFirstStage) && player.stageInfo->curHangUpStageID == 1 && passed <= 0) {
        return Lessons::kFirstStage;
    }
    if (!IsGuideDone(kFirstStarChest) && StarChestWaits(1, 1)) {
        return kFirstStarChest;
    }
    // LevelUpGuide can send reports, so it isn't even called until the first star chest's guide is
    // finished.
    if (const int guide = IsGuideDone(kFirstStarChest) ? LevelUpGuide() : 0) {
        return guide;
    }
    if (!IsGuideDone(kSecondStarChest)) {
        // While this guide is unfinished the equipment guide stays back, even if the chest can't
        // be opened yet.
        return StarChestWaits(2, 2) ? kSecondStarChest : 0;
    }
    return !IsGuideDone(kEquipment) && NewBeeFingerManager::NewBeeUnitEquipCanWear() ? kEquipment : 0;
}

int DueGuides::ChapterOnStageMap()
{
    // This runs the whole choice again, including any reports it sends. The chapters must match
    // those given to StarChestWaits in OnStageMap.
    const int guide = OnStageMap();
    return guide == kFirstStarChest ? 1 : guide == kSecondStarChest ? 2 : 0;
}
