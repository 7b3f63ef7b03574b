#pragma once

#include "app/SceneLoadManager.h"
#include "app/selfplay/AutoPlay.h"
#include "app/selfplay/Walker.h"
#include "battle/flow/GameManager.h"
#include "engine/host/Host.h"
#include "engine/host/Machine.h"
#include "util/Random.h"
#include "util/battle/BattleStart.h"

/// What each frame takes, from the one in which the loading screen is gone until a side's last animal has fallen and
/// the result is about to show.
inline std::vector<double> PlayStage(Walker& walker, int stage, const std::function<void()>& afterFrame = [] { })
{
    Util::LoadPVEBattleScene(stage);
    walker.Await("the battle", [] { return !SceneLoadManager::Instance().IsLoading(); });
    const Util::RepeatableRandom chance(1);
    GameManager& battle = *GameManager::Instance();
    battle.isTuoGuan = true;
    std::vector<double> frames;
    while (!battle.IsOver()) {
        AutoPlay::ReadPage(walker);
        const double start = Machine::ThreadSeconds();
        Host::Instance().RunAhead(0.001f); // one frame
        frames.push_back(Machine::ThreadSeconds() - start);
        afterFrame();
    }
    frames.pop_back(); // it opens the result's screen
    return frames;
}
