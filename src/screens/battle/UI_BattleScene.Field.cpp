/*
 * Puts faces on the animals in the field and decides which level their health bars show. Faces
 * come from a pool that EventResetAnimalFace refills, so a face may have served another animal
 * before and is set up from scratch for the new one. The level on a bar can be lower than the real
 * one: where the computer plays a side that is clearly stronger, the lead in formation power is
 * turned into a deduction. That power comes from the running battle or, in a replay, from the
 * record.
 */
#include "screens/battle/UI_BattleScene.h"
#include "app/BattleScene.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/HPBar.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "core/player/PlayerBattle.h"
#include "settings/GameConfige.h"
#include "tables/room/UnitTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/battle/ReplayPower.h"

namespace {

ATKList AllParts()
{
    // This is a copy, so adding the other lists leaves the battle's own list as it was.
    ATKList parts = Battle().LeftATKList();
    const auto add = [&parts](const ATKList& more) { parts.insert(parts.end(), more.begin(), more.end()); };
    add(Battle().RightATKList());
    if (GameConfige::_gameType == GameType::P2VE) {
        add(P2VEBattleManager::Instance().AtkList());
    }
    return parts;
}

bool IsDrawnLarge(AnimalATKAndDamage& animal)
{
    if (GameConfige::_gameType == GameType::World_Boss) {
        // The boss is known by identity here, not by its isBoss mark, and only on the right side.
        return !animal._IsLeft() && WorldBossBattleManager::Instance().BossATK() == Maybe<ATKAndDamage>(animal);
    }
    return GameConfige::_gameType == GameType::P2VE && animal.isBoss;
}

/// By which share a side is stronger than the other; 0 unless the computer plays it.
float ComputerLead(bool left)
{
    const auto lead = [](int computer, int player) {
        // 1300 against 1000 gives 0.3, and a weaker computer gives a negative lead. A player's
        // power of 0 yields 0 instead of a division by zero.
        return player > 0 ? static_cast<float>(computer - player) / static_cast<float>(player) : 0;
    };
    if (!GameConfige::isReplay()) {
        // _isPlayWithAIAtLeft tells where the player stands, so the computer has the opposite
        // side.
        const bool computer = GameConfige::_isPlayWithAI && left != GameConfige::_isPlayWithAIAtLeft;
        return computer ? lead(BattleScene::enemy_formation_power, BattleScene::my_formation_power) : 0;
    }
    const PlayerBattle& record = PlayerBattle::Instance();
    // In a record a user ID below 1 stands for the computer. When that holds for both sides, only
    // the left one counts as such.
    const bool computer = record._leftUserID < 1 ? left : !left && record._rightUserID < 1;
    return computer ? lead(ReplayPower::OfComputer(left), ReplayPower::OfPlayer(!left)) : 0;
}

}

// --- faces

/// Every animal on the field gets its face.
void UI_BattleScene::InitAnimal()
{
    constexpr float kBoss = 1.3f;
    for (const Ref<ATKAndDamage>& part : AllParts()) {
        const Maybe<AnimalATKAndDamage> animal = part ? part->GetNode().Get<AnimalATKAndDamage>() : nullptr;
        // Animals that already have a face are passed over, so a further call serves just the
        // newcomers.
        if (!animal || animal->_face) {
            continue;
        }
        const int id = animal->GetObjRealID();
        const auto row = TableAnimalFace::Instance()[static_cast<uint32_t>(id)];
        if (!row) {
            Log::Error("animal face not exist, id:{0}", id);
            return;
        }
        AnimalFaces& face = GetAnimalFace();
        animal->_face = face;
        face.InitAnimal(
            id, layer_index++, animal->GetCurrentHpPercent(), animal->GetBodyTrans(), *row, 0, animal, true);
        face.IsEnemy(animal->IsEnemy());
        face.SetInitScale(IsDrawnLarge(*animal) ? kBoss : 1);
        face.ChangeScale(1);
        animal->ShowBuffs();
    }
}

AnimalFaces& UI_BattleScene::GetAnimalFace()
{
    while (!animalFacePool.empty()) {
        const Ref<Node> face = animalFacePool.back();
        animalFacePool.pop_back();
        if (face) {
            face->SetActive(true);
            return *face->Get<AnimalFaces>();
        }
    }
    // The component sits on a child of the copied holder, so callers get the child's and not the
    // holder's.
    Node& holder = prefab_animalFace->Copy(&*tAnimalCanvasParent);
    holder.SetActive(true);
    return *holder.Find("Animal_Face_Prefab")->Get<AnimalFaces>();
}

void UI_BattleScene::EventResetAnimalFace(Maybe<EventParam> param)
{
    if (const Ref<Node>& face = param.As<struct EventResetAnimalFace>()->face) {
        face->SetActive(false);
        animalFacePool.push_back(face);
    }
}

// --- bars

void UI_BattleScene::EventIniHpBar(Maybe<EventParam> param)
{
    if (const Ref<ATKAndDamage>& atk = param.As<Event_InitHpBar>()->atk) {
        atk->displayLevel = GetHPBarDisplayLevel(*atk);
    }
    // The parent is looked up only while it is still unset; later bars share it.
    if (HPBar& bars = *Battle()._HPBar; !bars._hpbarParent) {
        bars._hpbarParent = Child("an_center/HPBarParent");
    }
}

int UI_BattleScene::GetHPBarDisplayLevel(const ATKAndDamage& atk)
{
    constexpr float kNoticed = 0.2f, kMost = 0.4f;
    const GameType type = GameConfige::_gameType;
    const float lead = type == GameType::Rank || type == GameType::Relex ? ComputerLead(atk._IsLeft()) : 0;
    if (lead <= kNoticed) {
        return atk.Level;
    }
    // Beyond 0.4 a greater lead changes nothing, so about a fifth of the level is the most that is
    // taken off. Level 20 with a lead of 0.3 gives 0.3 * 0.5 * 20 = 3 and shows 17. The real Level
    // stays untouched.
    return atk.Level - ToInt(std::min(lead, kMost) * 0.5f * static_cast<float>(atk.Level) + 0.5f);
}
