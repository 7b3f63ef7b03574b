/*
 * Gives the animals of both sides their faces and uses released faces again. InitAnimal goes
 * through the parts on the field, finds the animal behind a part and takes a face from the pool,
 * or a new copy once the pool is empty. EventResetAnimalFace is what fills that pool.
 */
#include "screens/battle/UI_BattleScene.h"
#include "app/GameConfige.h"
#include "battle/AnimalATKAndDamage.h"
#include "battle/BattleEvents.h"
#include "battle/GameManager.h"
#include "battle/WorldBossBattleManager.h"
#include "tables/UnitTables.h"
#include "ui/widgets/AnimalFaces.h"

/// Every animal on the field gets its face.
void UI_BattleScene::InitAnimal()
{
    constexpr float kBoss = 1.3f;
    GameManager& battle = *GameManager::Instance();
    ATKList parts = battle.LeftATKList();
    parts.insert(parts.end(), battle.RightATKList().begin(), battle.RightATKList().end());
    for (const Ref<ATKAndDamage>& part : parts) {
        const Maybe<AnimalATKAndDamage> animal = part ? part->GetNode().Get<AnimalATKAndDamage>() : nullptr;
        // Several parts can lead to the same animal; the face set for the first one makes the rest
        // skip it.
        if (!animal || animal->_face) {
            continue;
        }
        const int id = animal->GetObjRealID();
        const auto row = TableAnimalFace::Instance()[static_cast<uint32_t>(id)];
        if (!row) {
            Log::Error("animal face not exist, id:{0}", id);
            continue;
        }
        AnimalFaces& face = GetAnimalFace();
        animal->_face = face;
        face.SetInitScale(animal->isBoss ? kBoss : 1);
        face.ChangeScale(1);
        face.InitAnimal(id, layer_index++, animal->GetCurrentHpPercent(), animal->GetBodyTrans(), *row, animal);
        face.IsEnemy(animal->IsEnemy());
    }
}

AnimalFaces& UI_BattleScene::GetAnimalFace()
{
    while (!animalFacePool.empty()) {
        const Ref<Node> face = animalFacePool.back();
        animalFacePool.pop_back();
        // A pooled reference whose node is gone is dropped, and the next one is tried.
        if (face) {
            face->SetActive(true);
            return *face->Get<AnimalFaces>();
        }
    }
    Node& holder = prefab_animalFace->Copy(&*tAnimalCanvasParent);
    holder.SetActive(true);
    return *holder.Find("Animal_Face_Prefab")->Get<AnimalFaces>();
}

void UI_BattleScene::EventResetAnimalFace(Maybe<EventParam> param)
{
    // The node must itself carry AnimalFaces, since GetAnimalFace asks it for that directly. The
    // word struct is needed because the method hides the type of the same name.
    if (const Ref<Node>& face = param.As<struct EventResetAnimalFace>()->face) {
        face->SetActive(false);
        animalFacePool.push_back(face);
    }
}
