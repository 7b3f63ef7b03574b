#include "app/GameRoot.h"
#include "app/GameDefines.h"
#include "app/ModeSettings.h"
#include "core/PlayerData.h"
#include "core/StageRecords.h"
#include "engine/physics/Body.h"
#include "engine/widget/Widget.h"
#include "net/NetManager.h"
#include "util/LogManager.h"

namespace {

bool HasStar(int stageID)
{
    const auto stage = PlayerData::Instance().GetStage(stageID);
    return stage && !stage->stars.empty() && stage->stars[0] > 0;
}

}

void GameRoot::AddForce(Body& body, Vec2 force) { body.AddForce(force); }
void GameRoot::AddVelocity(Body& body, Vec2 velocity) { body.SetVelocity(velocity); }

void GameRoot::ILRTAddComponent(Node& obj, std::string_view className)
{
    if (ComponentTable::Instance().Find(className)) {
        Guarded("ILRTAddComponent", [&] { obj.Add(className); });
    } else {
        Log::Error("{0}没有被添加", className);
    }
}

bool GameRoot::CheckNeedToPlayMovie()
{
    constexpr int kMoviePoint = 18;
    constexpr int kLastStage = GameDefines::_newbeeStageStartID + 3;
    if (HasStar(kLastStage) || PlayerData::Instance().SumBattleTimesFromBeginning() != 0) {
        return false;
    }
    if (!played_movie && !HasStar(GameDefines::_newbeeStageStartID)) {
        played_movie = true;
        NetManager::Instance().RequestUploadLog("Point01_Movie_IN");
        PlayMovie();
        GameDefines::_LeavePoint = kMoviePoint;
    }
    return true;
}

void GameRoot::PlayMovie() { NetManager::Instance().RequestUploadLog("Point01_Movie_OUT"); }
