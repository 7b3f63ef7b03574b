/*
 * Sorts the parts and animals of a battle by side and tells which side the local player holds.
 * Each side's part list is gathered from its hanging objects when first asked for and then kept.
 * In a coop battle the boss belongs to neither side, so its layer is tested before the lists are
 * searched.
 */
#include "battle/flow/GameManager.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/TakenProps.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerProfile.h"
#include "engine/object/Layers.h"
#include "settings/GameConfige.h"

namespace {

bool IsBossSide(const Node& node)
{
    return GameConfige::_gameType == GameType::P2VE && node.Layer() == Layers::Number("2VEBoss");
}

// Searches only while `parts` is empty: a filled list stays as it is even if `objects` changes,
// and a side without parts is searched again at each call.
const ATKList& FindParts(const NodeList& objects, ATKList& parts)
{
    if (parts.empty()) {
        for (const Ref<Node>& object : objects) {
            const ATKList found = object ? object->AllBelow<ATKAndDamage>() : ATKList();
            parts.insert(parts.end(), found.begin(), found.end());
        }
    }
    return parts;
}

}

bool GameManager::IsLocalLeft()
{
    // In a replay of two people who watches others stands on the left.
    if (GameConfige::isReplay() && !GameConfige::_isPlayWithAI) {
        return PlayerBattle::Instance()._rightUserID != PlayerProfile::Instance().ID;
    }
    return GameConfige::_isPlayWithAI ? GameConfige::_isPlayWithAIAtLeft : GameConfige::_isClient;
}

bool GameManager::IsSniping() const { return _taken->JuJiTimes(IsLeftToMove()) > 0; }

const ATKList& GameManager::LeftATKList() { return FindParts(_leftList, leftATKList_); }
const ATKList& GameManager::RightATKList() { return FindParts(_rightList, rightATKList_); }

ATKList GameManager::GetSameGroupList(const ATKAndDamage& atk)
{
    if (IsBossSide(atk.GetNode())) {
        return P2VEBattleManager::Instance().AtkList();
    }
    const ATKList& right = RightATKList();
    // Whatever is not in the right list counts as left, also a part that is in neither.
    return std::find(right.begin(), right.end(), &atk) != right.end() ? right : LeftATKList();
}

NodeList GameManager::GetSameGroupAnimalList(const Node& animal)
{
    if (IsBossSide(animal)) {
        return P2VEBattleManager::Instance().AnimalList;
    }
    const bool right = std::find(_rightAnimalList.begin(), _rightAnimalList.end(), &animal) != _rightAnimalList.end();
    return Animals(!right);
}

void GameManager::LeaveField(const Node& balloon)
{
    // The animal list holds nodes and the part list holds components, so each part is taken out of
    // both.
    for (const Ref<ATKAndDamage>& part : balloon.AllBelow<ATKAndDamage>()) {
        std::erase(_rightAnimalList, &part->GetNode());
        std::erase(rightATKList_, part);
    }
}

std::vector<int> GameManager::GetAnimalRealIDs(bool isLeft)
{
    std::vector<int> ids;
    for (const Ref<Node>& node : Animals(isLeft)) {
        // Empty entries and nodes without a part are passed over, so the result can be shorter
        // than the animal list.
        if (const Maybe<ATKAndDamage> animal = node ? node->Get<ATKAndDamage>() : nullptr) {
            ids.push_back(animal->GetObjRealID());
        }
    }
    return ids;
}
