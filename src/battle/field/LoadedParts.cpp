#include "battle/field/LoadedParts.h"

#include "battle/BattleEvents.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "settings/GameConfige.h"
#include "tables/stages/StageTables.h"
#include "util/text/FixedText.h"

namespace {

constexpr float kThread = 1; // hit points

/// The first chapters teach with enemies whose health is made for it: there only the player's side is spared.
bool Teaches()
{
    constexpr int kTeaching = 3, kElite = 2;
    const auto stage = TableStage::Instance().GetData(static_cast<uint32_t>(GameConfige::stageID));
    return !stage || (stage->chapter <= kTeaching && stage->stageType != kElite);
}

bool Count()
{
    switch (GameModes::Current().type) {
    case GameType::Stage_tree:
        return !Teaches();
    case GameType::Stage_Trial_Tower:
    case GameType::Stage_Rescue:
        return true;
    default:
        return LoadedParts::CountInDuel();
    }
}

auto AnimalsOn(const ATKAndDamage& part)
{
    return std::ranges::count_if(part._ChildrenList, [](const Ref<Node>& node) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        return animal && animal->Hp > 0;
    });
}

bool LeadCounts(bool left)
{
    return LoadedParts::CountInDuel() ? LoadedParts::CountInDuel(LoadedParts::kRuleOfLead) : left && Count();
}

/// How many animals its side has for each one of the other side; 1 when it doesn't lead.
float LeadOf(const ATKAndDamage& part)
{
    const GameManager& battle = *GameManager::Instance();
    const int left = battle.LeftAliveAnimalCount, right = battle.RightAliveAnimalCount;
    const int own = part._IsLeft() ? left : right, others = part._IsLeft() ? right : left;
    return LeadCounts(part._IsLeft()) ? std::max(1.f, static_cast<float>(own) / static_cast<float>(std::max(others, 1)))
                                      : 1;
}

/// All that the leading side has left hangs on it.
bool HoldsTheLead(const ATKAndDamage& part)
{
    const GameManager& battle = *GameManager::Instance();
    return LeadOf(part) > 1
        && AnimalsOn(part) == (part._IsLeft() ? battle.LeftAliveAnimalCount : battle.RightAliveAnimalCount);
}

/// What this turn has already cost the part. A boss's parts share his health.
float TakenOf(const ATKAndDamage& part)
{
    float taken = 0;
    for (const auto& [other, cost] : GameManager::Instance()->curTurnHitDic) {
        taken += other == &part || (part.isBoss && other && other->isBoss) ? cost : 0;
    }
    return taken;
}

/// An encore is another throw, and late in a duel each takes half as much again.
float SectionsOfThrow()
{
    const GameManager& battle = *GameManager::Instance();
    if (!LoadedParts::KnowsRule()) {
        return 1;
    }
    constexpr float kLate = 1.5f;
    const bool late = GameModes::Current().damageGrows && battle.Turns() >= GameManager::DamageGrowsFrom();
    return static_cast<float>(battle.throwsOfTurn) * (late ? kLate : 1);
}

/// In the lessons the story decides what falls.
bool IsSparedByTeacher(const ATKAndDamage& part)
{
    return GameConfige::_gameType == GameType::Stage_tree && GameConfige::_stageType() != StageType::Tutorial
        && part._IsLeft();
}

}

bool LoadedParts::KnowsRule() { return !GameConfige::isReplay() || ruleOfReplay >= kRule; }

bool LoadedParts::CountInDuel(int rule)
{
    const GameMode& mode = GameModes::Current();
    return mode.versus && !mode.war && mode.type != GameType::P2VE
        && (GameConfige::isReplay() ? ruleOfReplay >= rule : GameConfige::_isPlayWithAI);
}

float LoadedParts::FewestThrows(const ATKAndDamage& part)
{
    constexpr float kFewest = 2, kForEach = 1.5f; // makes nine throws of all six animals and two of three
    constexpr float kFullTeam = 6, kClearLead = 1.5f;
    if (part.isBoss && GameConfige::_gameType == GameType::P2VE) {
        return kBossStands;
    }
    const auto animals = AnimalsOn(part);
    const float lead = LeadOf(part);
    if (lead >= kClearLead && (animals == 1 || part.Kind() == ObjType::Animal)) {
        return kFewest;
    }
    if (animals < 2 || !Count()) {
        return animals > 1 && IsSparedByTeacher(part) ? static_cast<float>(animals) : 0;
    }
    const GameManager& battle = *GameManager::Instance();
    const int first = part._IsLeft() ? battle.currentGameLeftMinAniCount : battle.currentGameRightMinAniCount;
    const auto load = static_cast<float>(animals);
    const float share = std::min(1.f, load / static_cast<float>(first));
    const float team = CountInDuel(kRule) ? static_cast<float>(first) / kFullTeam : 1;
    return std::max(kFewest, kForEach * load * share * share * team) * lead;
}

float LoadedParts::Weigh(const ATKAndDamage& part, float damage)
{
    const float throws = FewestThrows(part);
    if (throws == 0) {
        return damage;
    }
    const float taken = TakenOf(part);
    float spent = 1; // on others that hold several, as this one does
    const bool holdsSeveral = AnimalsOn(part) > 1;
    for (const auto& [other, cost] : GameManager::Instance()->curTurnHitDic) {
        const bool isOther = other && other != &part && !(part.isBoss && other->isBoss);
        if (isOther && other->_IsLeft() == part._IsLeft() && holdsSeveral && AnimalsOn(*other) > 1) {
            spent *= 2;
        }
    }
    const float most = std::ceil(part.InitialHp / throws / spent) * SectionsOfThrow() - taken;
    float weighed = std::min(damage, std::max(1.f, most));
    if (part.Hp + taken > kThread && HoldsTheLead(part)) {
        weighed = std::min(weighed, std::max(part.Hp - kThread, 0.f));
    }
    return weighed;
}

bool LoadedParts::IsSpent(const ATKAndDamage& part)
{
    const float left = Weigh(part, part.InitialHp);
    return TakenOf(part) > 0 && left <= 1 && left < part.Hp;
}

int LoadedParts::Sections(const ATKAndDamage& part)
{
    constexpr float kMost = 18; // that can be told apart
    return ToInt(std::clamp(FewestThrows(part), 1.f, kMost));
}

bool LoadedParts::HangsByThread(const ATKAndDamage& part)
{
    return part.Hp > 0 && part.Hp <= kThread && HoldsTheLead(part);
}

void LoadedParts::WarnOfThread(const ATKAndDamage& part)
{
    if (!HangsByThread(part)) {
        return;
    }
    const bool own = part._IsLeft() == GameManager::IsLocalLeft();
    auto param = MakePtr<EventPlayBattleEvent>();
    param->content = Util::FixedText("命悬一线！");
    param->iconName = part.Kind() == ObjType::Rope ? "destory_rope"
        : part.Kind() == ObjType::Board            ? "destory_branch"
                                                   : "destory_knot";
    param->des = Util::FixedText(GameConfige::isReplay() ? "再挨一下，伙伴更多的一方就全掉下去"
            : own                                        ? "再挨一下，你的伙伴就全掉下去"
                                                         : "再打一下，对手就全掉下去");
    param->isNews = true;
    EventManager::Instance().SendEvent(EID_PlayBattleEvent, param);
}
