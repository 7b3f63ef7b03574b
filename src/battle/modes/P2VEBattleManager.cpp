/*
 * Keeps the boss's side of the battle, its events and its layout. Init hooks the skill, end and
 * tick events to their handlers; InitBoss and Join then fill two lists that must stay in step,
 * AnimalList with the animals and atkList with every part below their roots. Positions come from
 * the layout that CurPosID names, which RandomPos draws from a generator seeded by the battle key,
 * so two clients agree only while they make the same draws in the same order.
 */
#include "battle/modes/P2VEBattleManager.h"

#include "battle/Shorthand.h"
#include "battle/bosses/BombItem.h"
#include "battle/bosses/BossBuilder.h"
#include "battle/bosses/BossItem_2VE.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/sync/SideState.h"
#include "core/events/Battle.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "tables/modes/CoopBossTables.h"
#include "util/LogManager.h"

namespace {

/// The partner's client must get the same number. Keys are ASCII.
int32_t HashOfBattleKey(std::string_view key)
{
    // Even and odd characters feed separate sums, and a zero character ends the key. The sums are
    // unsigned because they overflow on longer keys: unsigned arithmetic wraps around in a defined
    // way, so every client gets the same bits.
    uint32_t sums[2] = { 5381, 5381 };
    for (size_t i = 0; i < key.size() && key[i] != 0; ++i) {
        sums[i % 2] = (sums[i % 2] * 33) ^ static_cast<uint8_t>(key[i]);
    }
    return static_cast<int32_t>(sums[0] + sums[1] * 1566083941u);
}

}

void P2VEBattleManager::Init()
{
    // IsEmpty answers from this reference, not from the singleton's own instance.
    _current = this;
    EventManager& events = EventManager::Instance();
    events.RegisterEvent(EID_BossSkill, EventCallBack::Of<&P2VEBattleManager::EventBossSkill>(this));
    events.RegisterEvent(EID_BattleFinished, EventCallBack::Of<&P2VEBattleManager::EventBattleEnd>(this));
    events.RegisterEvent(EID_SecondTicking, EventCallBack::Of<&P2VEBattleManager::CheckLockedInfo>(this));
}

Maybe<const Data2VEBattleStage> P2VEBattleManager::BattleStageData() const
{
    // Looked up on each call, so stageID and difficulty must be set before anything asks for the
    // stage.
    return Table2VEBattleStage::Instance().GetDataByStageID(stageID, difficulty);
}

// --- the boss's side

Maybe<Node> P2VEBattleManager::Boss() const { return _boss ? &_boss->GetNode() : nullptr; }

void P2VEBattleManager::InitBoss(BossItem_2VE& boss)
{
    _boss = boss;
    boss.bossATK().ATKID = SideState::kCoopBossID;
    Join(boss.bossATK().GetNode());
}

void P2VEBattleManager::Join(Node& animal)
{
    // The animal needs a parent: the parts are gathered from its root, which takes in those beside
    // the animal as well as those below it.
    AnimalList.push_back(animal);
    std::ranges::copy(animal.Parent()->AllBelow<ATKAndDamage>(false), std::back_inserter(atkList));
}

void P2VEBattleManager::Leave(Node& animal)
{
    // The root is fetched first, as it decides which parts go. Parts that are already null are
    // swept out at the same time, even if the animal has no root.
    const Maybe<Node> root = animal.Parent();
    std::erase(AnimalList, Ref<Node>(animal));
    std::erase_if(
        atkList, [&](const Ref<ATKAndDamage>& part) { return !part || (root && part->GetNode().IsBelow(*root)); });
}

void P2VEBattleManager::CheckFaceTo(bool bAttackChesk)
{
    // With the left to move and bAttackChesk true the sign is -1, so roots with a positive x scale
    // are mirrored; with false it is 1 and negative ones are. A root that already faces the right
    // way is left alone, so repeated calls do no harm.
    const float sign = bAttackChesk != Battle().IsLeftToMove() ? 1 : -1;
    for (const Ref<Node>& animal : AnimalList) {
        if (const Maybe<Node> root = animal ? animal->Parent() : nullptr; root && root->Scale().x * sign < 0) {
            root->SetScale(root->Scale() * Vec2 { -1, 1 });
        }
    }
}

void P2VEBattleManager::AccountBossContinueDamage()
{
    // Walks a copy, so the loop holds even if a part's damage makes an animal leave and atkList
    // shrink.
    for (const Ref<ATKAndDamage>& part : ATKList(atkList)) {
        if (part) {
            part->CheckContinueDamage();
        }
    }
}

void P2VEBattleManager::SpawnBomb(BombType type)
{
    const Data2VEBattleStage& row = *BattleStageData();
    const BossBuilder::Plan plan { Animals::Type(Species::Sheep), row.bossID, row.bossLevel,
        static_cast<float>(row.bombHp), false, "2VEBoss" };
    for (const int slot : { 0, 1 }) {
        BombItem_2VE& item = BossBuilder::Make(row.bombPath, BossBuilder::kBombSpawn).Add<BombItem_2VE>();
        const ATKList parts = BossBuilder::Rig(item, plan);
        // The last part of the rig is the item's animal, so Rig must give at least one part.
        item.connectAnimal = parts.back()->GetNode();
        item.spawnPos = BossBuilder::kBombSpawn;
        item.Spawn(slot);
        for (const Ref<ATKAndDamage>& part : parts) {
            part->Init();
        }
        item.SetType(type);
    }
}

// --- layouts

SeededRandom& P2VEBattleManager::Rand()
{
    // Seeded at the first draw, so the battle key must be set by then; later changes of the key
    // have no effect.
    return _rand ? *_rand : _rand.emplace(HashOfBattleKey(GameConfige::BattleKey()));
}

void P2VEBattleManager::RandomPos()
{
    // The first call takes layout 1 without a draw.
    if (CurPosID < 1) {
        CurPosID = 1;
        return;
    }
    const auto& rows = Table2VEBattlePos::Instance().Values();
    // Draws until the layout differs from the former one. With fewer than two rows that could go
    // on for ever, so the layout then stays as it is.
    for (const int former = CurPosID; rows.size() > 1 && CurPosID == former;) {
        CurPosID = static_cast<int>(rows[static_cast<size_t>(Rand().Next(0, static_cast<int>(rows.size())))].id);
    }
}

Vec2 P2VEBattleManager::GetBossPos() const
{
    const auto row = Table2VEBattlePos::Instance().GetData(static_cast<uint32_t>(CurPosID));
    if (!row || row->bossPos.size() < 2) {
        LogManager::LogError(Format("EEEEEE CurPosID:{0}", CurPosID));
        return {};
    }
    return { row->bossPos[0], row->bossPos[1] };
}

Vec2 P2VEBattleManager::GetBombPos(int index) const
{
    const auto row = Table2VEBattlePos::Instance().GetData(static_cast<uint32_t>(CurPosID));
    // A negative index turns into a huge number here, so the test against the size catches it too.
    // As with the boss, a bad layout is logged and gives the zero position.
    const auto slot = static_cast<size_t>(index);
    if (!row || slot >= row->monsterPos.size() || row->monsterPos[slot].size() < 2) {
        LogManager::LogError(Format("EEEEEE CurPosID:{0} index{1}", CurPosID, index));
        return {};
    }
    return { row->monsterPos[slot][0], row->monsterPos[slot][1] };
}
