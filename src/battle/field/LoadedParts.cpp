#include "battle/field/LoadedParts.h"

#include "battle/field/AnimalATKAndDamage.h"
#include "battle/modes/GameModes.h"
#include "settings/GameConfige.h"

namespace {

/// What the part has at least of the health of all who hang on it. Where a player fights alone, his side holds longer.
float LeastShare(const ATKAndDamage& part)
{
    constexpr float kShare = 1.f / 3, kAlone = 2.f / 3;
    switch (GameConfige::_gameType) {
    case GameType::Stage_tree:
        if (GameConfige::_stageType() == StageType::Tutorial) { // the story decides what falls
            return 0;
        }
        [[fallthrough]];
    case GameType::Stage_Trial_Tower:
    case GameType::Stage_Rescue:
        return part._IsLeft() ? kAlone : kShare;
    default:
        return LoadedParts::CountInDuel() ? kShare : 0;
    }
}

}

bool LoadedParts::CountInDuel()
{
    const GameMode& mode = GameModes::Current();
    return mode.versus && !mode.war && mode.type != GameType::P2VE
        && (GameConfige::isReplay() ? inReplay : GameConfige::_isPlayWithAI);
}

void LoadedParts::Strengthen(ATKAndDamage& part)
{
    float held = 0;
    int animals = 0;
    for (const Ref<Node>& node : part._ChildrenList) {
        if (const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr) {
            held += animal->InitialHp;
            ++animals;
        }
    }
    const float least = LeastShare(part) * held;
    if (animals > 1 && part.InitialHp < least) {
        part.InitialHp = part.Hp = part._lastHp = least;
    }
}
