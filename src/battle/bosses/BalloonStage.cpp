/*
 * Builds a stage's balloons from one table row and decides when the battle is over.
 * `InstantiateBalloons` has to run first, since it fills the list the other methods walk and sets
 * the limit of losses. `LookForBalloons` doesn't just look: it lets due balloons enter and then
 * reports the best state it found. `CheckHasBalloonInBattle` acts on that report, either pulling
 * waiting balloons forward or ending the battle.
 */
#include "battle/bosses/BalloonStage.h"

#include "battle/Shorthand.h"
#include "battle/bosses/BalloonATKAndDamage.h"
#include "battle/bosses/BossBuilder.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "engine/render/Drawables.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "tables/stages/StageLayoutTables.h"

namespace {

/// Throws when the row's lists aren't of one length.
BalloonATKAndDamage& MakeBalloon(const DataStage_balloon& row, size_t i)
{
    constexpr float kGrip = 0.6f; // below the rope's origin
    Node& root = BossBuilder::Make("Prefabs/Balloon", BossBuilder::kOffStage);
    Node& rope = *root.Find("rope");
    root.Find("Balloon/Icon")->Get<PictureDrawable>()->SetPictureName(row.icon.at(i));
    rope.Get<PictureDrawable>()->SetPictureName(row.ropeIcon.at(i));
    BalloonRope::ILAddComponent(rope, root);

    Node& animal = BossBuilder::HangAnimal(row.aniID[i], row.aniID[i], rope, kGrip, rope);
    animal.SetParent(&root);
    AnimalATKAndDamage& hung = animal.Add<AnimalATKAndDamage>();
    hung._hangTrans = rope;
    hung.Level = 1;
    hung.Hp = row.aniHp.at(i);

    BalloonATKAndDamage& balloon = root.Add<BalloonATKAndDamage>();
    balloon.id = static_cast<int>(i);
    balloon.connectAnimal = animal;
    balloon.Level = 1;
    balloon.Hp = row.hp.at(i);
    balloon.spawnPos = Floating::InWorld(row.spawm_pos.at(i));
    // The path list may be shorter than the others. A balloon without points is refused by
    // `CheckSpawn`, and once its turn has come it counts as `None`, so it can't hold up the end.
    balloon.PosChangeList = i < row.pos_change.size() ? row.pos_change[i] : std::vector<Vec2>();
    balloon.spawnTurn = row.spawn_turns.at(i);
    // Done after the animal has become a child, so that the walk over the root reaches it too.
    BossBuilder::SetSide(root, "Right");
    root.SetScale(Vec2 { -1, 1 } * GameDefines::WorldSizeCoe); // its animal looks at the player
    return balloon;
}

// The order matters, as `std::max` picks the strongest state: one balloon to come and one on the
// field give `OnField`.
enum class Balloons { None, ToCome, OnField };

/// Those that are due fly in.
Balloons LookForBalloons(const NodeList& balloons)
{
    Balloons found = Balloons::None;
    for (const Ref<Node>& node : balloons) {
        if (const Maybe<BalloonATKAndDamage> balloon = BalloonATKAndDamage::GetComponent(node)) {
            balloon->CheckSpawn();
            const Balloons own = balloon->isSpawn && !balloon->aniDeath ? Balloons::OnField
                : balloon->spawnTurn > Battle().Turns()                 ? Balloons::ToCome
                                                                        : Balloons::None;
            found = std::max(found, own);
        }
    }
    return found;
}

}

void BalloonStage::InstantiateBalloons(ATKList& atkList)
{
    const DataStage_balloon& row
        = *TableStage_balloon::Instance().GetData(static_cast<uint32_t>(GameConfige::_analysisStageID));
    _balloonLoseCount = row.lose_count;
    for (size_t i = 0; i < row.aniID.size(); ++i) {
        BalloonATKAndDamage& balloon = MakeBalloon(row, i);
        atkList.push_back(balloon);
        atkList.push_back(*balloon.connectAnimal->Get<ATKAndDamage>());
        Battle()._rightAnimalList.push_back(balloon.connectAnimal);
        _balloonList.push_back(balloon.GetNode());
        balloon.CheckSpawn();
    }
}

void BalloonStage::FlyOn()
{
    // Walks a copy, so a change to `_balloonList` during a step can't upset the loop.
    for (const Ref<Node>& balloon : NodeList(_balloonList)) {
        if (const Maybe<BalloonATKAndDamage> part = BalloonATKAndDamage::GetComponent(balloon)) {
            part->ApplyFlyWhenTurnsOver();
        }
    }
}

void BalloonStage::CheckHasBalloonInBattle()
{
    Balloons found = LookForBalloons(_balloonList);
    // Lowers all spawn turns together, which keeps the gaps between waves. In turn 2, balloons due
    // in 5 and 7 drop to 2 and 4 after three rounds; the first then enters and the loop stops.
    for (; found == Balloons::ToCome; found = LookForBalloons(_balloonList)) {
        for (const Ref<Node>& node : _balloonList) {
            if (const Maybe<BalloonATKAndDamage> balloon = BalloonATKAndDamage::GetComponent(node)) {
                --balloon->spawnTurn;
            }
        }
    }
    if (found == Balloons::None) {
        BalloonAccount();
    }
}

// Asking has an effect: balloons that are due enter the field during this call.
bool BalloonStage::CanBalloonStageChangeScore() const { return LookForBalloons(_balloonList) != Balloons::None; }
// Reaching the limit is already too much: with a limit of 3, two losses pass true and three pass
// false.
void BalloonStage::BalloonAccount() const { Battle().OnBattleFinish(_currentballoonLose < _balloonLoseCount); }
