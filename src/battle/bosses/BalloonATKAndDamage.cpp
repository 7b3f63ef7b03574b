/*
 * Carries one balloon from entry to end. `CheckSpawn` sets the spawn flags and begins the first
 * drift; each later `ApplyFlyWhenTurnsOver` uses one more path point until none is left.
 * `OnFixedStep` moves the balloon and watches its animal. Both ends, path done and animal dead,
 * pass through `Finish`, whose flags stop the drift and allow the rise.
 */
#include "battle/bosses/BalloonATKAndDamage.h"

#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/bosses/BalloonStage.h"
#include "battle/flow/PartLists.h"
#include "core/events/Battle.h"
#include "engine/object/Layers.h"
#include "engine/physics/Joint.h"
#include "services/AudioManager.h"

namespace {

void TellBalloonFlies(int id, bool flies)
{
    auto param = MakePtr<Event_BalloonTweenAniChanged>();
    param->id = id;
    param->isOpen = flies;
    Tell(EID_BalloonTweenAniChanged, param);
}

}

Maybe<BalloonATKAndDamage> BalloonATKAndDamage::GetComponent(const Ref<Node>& gameObject)
{
    return gameObject ? gameObject->Get<BalloonATKAndDamage>() : nullptr;
}

void BalloonATKAndDamage::CheckSpawn()
{
    // The test for an empty path also protects `MoveOn`, which takes the next point without
    // checking that there is one.
    if (isSpawn || Animal().Hp <= 0 || Battle().Turns() < spawnTurn || PosChangeList.empty()) {
        return;
    }
    isSpawn = isInBattle = Animal().isInBattle = true;
    GetNode().SetWorldPosition(spawnPos);
    MoveOn();
    Start(Announce());
}

Routine BalloonATKAndDamage::Announce()
{
    co_await Seconds(0.5f);
    // Read after the wait, so a balloon whose animal died within that half second isn't announced
    // as flying.
    TellBalloonFlies(id, !aniDeath);
}

void BalloonATKAndDamage::MoveOn() { _drift.Begin(GetNode(), Floating::InWorld(PosChangeList[PosChangeCounts++])); }

void BalloonATKAndDamage::ApplyFlyWhenTurnsOver()
{
    // A balloon still drifting uses up no point. With three points, entry takes the first, two
    // calls take the others and the third call ends the path.
    if (aniDeath || _drift.Runs() || !isSpawn) {
        return;
    }
    if (PosChangeCounts < PosChangeList.size()) {
        MoveOn();
        return;
    }
    Finish(true);
    Battle().LeaveField(GetNode());
    if (Animal().Hp > 0) {
        Battle().Balloons().CountLost();
    }
}

void BalloonATKAndDamage::Finish(bool carriedOff)
{
    aniDeath = flyAway = true;
    auto param = MakePtr<Event_CloseBalloonIcon>();
    param->id = id;
    param->flyAway = carriedOff;
    Tell(EID_BalloonIconClosed, param);
    TellBalloonFlies(id, false);
}

void BalloonATKAndDamage::OnFixedStep()
{
    if (Battle().GameState() == GameState::Pause) {
        return;
    }
    if (!aniDeath) {
        _wobble.Step(GetNode());
        _drift.Step(GetNode());
        if (Animal().Hp <= 0) {
            GetNode().Find("rope")->Get<Hinge>()->SetEnabled(false);
            connectAnimal->SetParent(nullptr); // it falls, and doesn't rise with the balloon
            Finish(false);
            EndParticleOnDisable();
        }
    }
    // A balloon that was itself shot down has no hit points and stays where it burst.
    if (flyAway && Hp > 0) {
        Floating::Rise(GetNode());
    }
}

void BalloonATKAndDamage::OnDeath(DamageType damageType)
{
    constexpr int kBurst = 102, kBang = 8;
    ATKAndDamage::OnDeath(damageType);
    // This makes the next `OnFixedStep` free the animal from the rope and close the icon.
    Animal().Hp = 0;
    PartLists::Flash(*this, kBurst);
    AudioManager::Instance().play(kBang);
    const int hidden = Layers::Number("CannotSee");
    GetNode().Find("rope")->SetLayer(hidden);
    GetNode().Find("Balloon")->SetLayer(hidden, true);
}
