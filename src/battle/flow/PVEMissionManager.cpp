/*
 * Judges the targets of a stage against the counters of the running battle and turns them into
 * stars and progress numbers. `CheckStageMission` fills the three lists from the stage's row,
 * while `bTargetAchieve` answers for a single target and stores nothing. Both go through
 * `bLightTarget`, which leaves the decision to `Judge` and splits the verdict into result and
 * progress. `TargetText` stands apart: it needs the table row but no battle.
 */
#include "battle/flow/PVEMissionManager.h"

#include "battle/field/ATKAndDamage.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/GameManager.h"
#include "settings/GameConfige.h"
#include "tables/stages/StageTables.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

#include <algorithm>

namespace {

// The defaults are the answer when there is no battle or the kind of target is unknown: not met,
// nothing to count.
struct Verdict {
    bool met = false;
    int progress = PVEMissionManager::kNoProgress;
};

Verdict AtLeast(int count, int wanted) { return { count >= wanted, count }; }

/// A hero counts as the animal that it grew from.
bool HasShot(const BattleTally& tally, int animal)
{
    // Keys that differ only in their ten thousands are forms of one animal, and the target names
    // the form in the 10000s: 30012 % 10000 + 10000 gives 10012.
    constexpr int kForm = 10000;
    return std::ranges::any_of(
        tally.Shots(), [=](const auto& shots) { return shots.key % kForm + kForm == animal && shots.value > 0; });
}

Verdict Judge(GameManager& battle, PVEBattleMission target, int param)
{
    using enum PVEBattleMission;
    const BattleTally& tally = battle.Tally();
    // A round is two turns and turns start at 0, so turns 4 and 5 both belong to round 3.
    const int turns = battle.Turns(), round = turns / 2 + 1;
    switch (target) {
    case 不使用某动物过关:
        return { !HasShot(tally, param) };
    case 使用某动物完成最后一击:
        return { battle.GameState() == GameState::Victory && tally.LastAttackerID() == param };
    case N回合内结束战斗:
        // With N = 3, turn 5 still counts as the last of round 3; turn 6 is too late.
        return { turns <= 2 * param - 1, round };
    case 坚持N回合:
        // Met as soon as round N begins: with N = 3, from turn 4 on.
        return { turns >= 2 * param - 2, round };
    case 至少剩余N个动物:
        return AtLeast(battle.LeftAliveAnimalCount, param);
    case 完成N次绳结破坏:
        return AtLeast(tally.Destroyed(true, ObjType::Knot), param);
    case 完成N次绳子破坏:
        return AtLeast(tally.Destroyed(true, ObjType::Rope), param);
    case 完成N次棍子破坏:
        return AtLeast(tally.Destroyed(true, ObjType::Board), param);
    case 完成N次2杀:
    case 完成N次3杀:
    case 完成N次4杀:
    case 完成N次5杀:
    case 完成N次6杀:
        // The kinds for 2 to 6 kills follow one another in the enum, so the distance from the
        // first gives the number of kills: kind 11 means 2 + 11 - 9 = 4. They must stay adjacent
        // and in this order.
        return AtLeast(tally.MultiKills(2 + static_cast<int>(target) - static_cast<int>(完成N次2杀)), param);
    case 每个动物最多只使用N次:
        // A single animal above the limit fails it; without any shots it is met.
        return { std::ranges::none_of(tally.Shots(), [=](const auto& shots) { return shots.value > param; }) };
    case 累计造成N点伤害:
        return { tally.StageDamage() > static_cast<float>(param), ToInt(tally.StageDamage()) };
    default:
        return {};
    }
}

bool HasTargets()
{
    const GameType game = GameConfige::_gameType;
    return !GameConfige::_isPVP() && game != GameType::Stage_Boss && game != GameType::World_Boss
        && GameConfige::_stageType() != StageType::Tutorial;
}

}

void PVEMissionManager::CheckStageMission(int stageID)
{
    if (!HasTargets()) {
        return;
    }
    const Maybe<GameManager> battle = GameManager::Instance();
    stars = { battle && battle->GameState() == GameState::Victory };
    displayStars = { 1 };
    progressList.clear();
    const Maybe<const DataStage> stage = TableStage::Instance().GetData(static_cast<uint32_t>(stageID));
    // An unknown stage ends with the victory's star alone and an empty progress list.
    if (!stage) {
        return;
    }
    for (const Ints& target : stage->stage_target) {
        int progress = kNoProgress;
        // A target with fewer than two numbers still gets its entries, unmet and without progress,
        // so that `progressList[i]` keeps belonging to `stars[i + 1]`.
        const bool met = target.size() >= 2 && bLightTarget(target[0], target[1], progress);
        stars.push_back(met);
        displayStars.push_back(met);
        progressList.push_back(progress);
    }
}

bool PVEMissionManager::bTargetAchieve(int type, int param) const
{
    int progress = 0;
    return bLightTarget(type, param, progress);
}

bool PVEMissionManager::bLightTarget(int type, int param, int& curParam) const
{
    const Maybe<GameManager> battle = GameManager::Instance();
    const Verdict verdict = battle ? Judge(*battle, static_cast<PVEBattleMission>(type), param) : Verdict();
    curParam = verdict.progress;
    return verdict.met;
}

/// The stage's own wording is in simplified Chinese; the other languages have a text for each kind of target.
std::string PVEMissionManager::TargetText(const DataStage& stage, size_t target)
{
    constexpr int kByKind = 21600;
    const std::vector<std::string_view> texts = Text::SplitViews(stage.stage_target_str, ';');
    // Texts and targets come from two columns that may differ in length, so both are checked
    // before either is indexed.
    if (target >= texts.size() || target >= stage.stage_target.size() || stage.stage_target[target].size() < 2) {
        return "";
    }
    const Ints& asked = stage.stage_target[target];
    // A target of kind 5 has the text number 21605; the number asked for is then put into the
    // wording.
    return Format(Util::WordsOf(texts[target], kByKind + asked[0]), asked[1]);
}
