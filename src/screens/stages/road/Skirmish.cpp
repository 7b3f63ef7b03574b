/*
 * Sets the distant skirmish up, with one row for each animal of the player's formation: its twin
 * on the left, a group of the stage's enemies on the right. ResetAnimation copies both from model
 * nodes and finds the copies again by name on later calls, while ShowAnimal fills in their
 * pictures from the tables.
 */
#include "screens/stages/road/Skirmish.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerUnits.h"
#include "engine/effect/Animator.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/StageWidgets.h"
#include "tables/room/UnitTables.h"

namespace {

/// The copy of `model` that has this name; it is made when it is missing.
Node& Twin(const Node& model, const std::string& name)
{
    Node& parent = *model.Parent();
    const Maybe<Node> known = parent.Find(name);
    // Taking the known twin keeps repeated calls from piling up copies.
    Node& twin = known ? *known : model.Copy(&parent);
    twin.SetName(name);
    twin.SetActive(true);
    return twin;
}

}

void Skirmish::ShowAnimal(View row, std::string_view body, std::string_view hurt, int typeId)
{
    const auto animal = TableAnimals::Instance().GetData(static_cast<uint32_t>(typeId));
    if (animal) {
        row[body].Picture(animal->goodsIcon);
    }
    const auto face = TableAnimalFace::Instance().GetData(static_cast<uint32_t>(typeId));
    if (face && !face->hurt_total.empty() && !face->hurt_total[0].empty()) {
        row[hurt].Picture(face->hurt_total[0][0]);
    }
}

void Skirmish::ResetAnimation(View field)
{
    constexpr int kRows = 6, kEnemies = 3;
    constexpr float kQueueStep = 50;
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    const Maybe<const DataStage> stage = StageRows::Row(StageRows::HangUpStage());
    if (!formation || !stage) {
        return;
    }
    // No child has the index -1, so the models and old twins go dark first. Twin then lights what
    // this formation needs, and rows left from a larger one stay hidden.
    StageWidgets::ShowOnly(field, -1);
    const Node &_tAniLeft = field["FR_Animal_1"].GetNode(), &_tAniRight = field["FR_EnemyGroup_1"].GetNode();
    int row = 0;
    for (const auto& [place, actor] : formation->actorsDic) {
        // The rows are spread over the animation in sixths: row 3 starts at 0.5, and its animal
        // stands 150 to the left of the model.
        const float start = static_cast<float>(row) / kRows;
        Node& animal = Twin(_tAniLeft, Format("animal{0}", row + 1));
        animal.SetPosition(_tAniLeft.Position() - Vec2 { kQueueStep * static_cast<float>(row), 0 });
        ShowAnimal(animal, "SP_Normal", "SP_Hurt", actor->typeId);
        animal.Get<Animator>()->Play("StageAnimal", start);
        // The row goes up here, after start and position have used it, so both twins of a row bear
        // the same number.
        Node& enemies = Twin(_tAniRight, Format("enemy{0}", ++row));
        for (int i = 0; i < std::min<int>(kEnemies, static_cast<int>(stage->enemy_animation_ids.size())); ++i) {
            const std::string enemy = Format("SP_Enemy_{0}", i + 1);
            ShowAnimal(enemies, enemy, enemy + "/SP_Hurt", stage->enemy_animation_ids[static_cast<size_t>(i)]);
        }
        enemies.Get<Animator>()->Play("StageEnemyGroup", start);
    }
}
