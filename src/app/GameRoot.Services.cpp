/*
 * Collects small services of the root object: pushing bodies, a light that sweeps over widgets,
 * components added by name, the opening movie and the installation of packaged tables. They share
 * little state. The light is an endless routine; the installation hands over to the resource
 * update when its background work is done.
 */
#include "app/GameRoot.h"
#include "app/update/ResourceUpdateHelper.h"
#include "core/player/PlayerData.h"
#include "core/player/StageRecords.h"
#include "engine/object/Background.h"
#include "engine/physics/Body.h"
#include "engine/storage/Files.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Sprite.h"
#include "net/NetManager.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/PackagedTables.h"
#include "util/LogManager.h"
#include "util/battle/BattleStart.h"

namespace {

/// Leads the band from beyond the left edge to beyond the right one.
Routine shineRoutine(Ref<Node> band, float reach, float duration)
{
    constexpr float kInterval = 0.04f;
    for (float location = 0;;) {
        // `location` runs from 0 to 1 and is mapped to -reach up to +reach: with a reach of 60,
        // 0.25 puts the band at -30.
        band->SetPosition({ (2 * location - 1) * reach, 0 });
        co_await Seconds(kInterval);
        // With a duration of 2 seconds a step adds 0.04 / 2 = 0.02, so a sweep takes about 50
        // steps.
        location += kInterval / duration;
        location = location > 1 ? 0 : location;
    }
}

}

void GameRoot::AddForce(Body& body, Vec2 force) { body.AddForce(force); }
void GameRoot::AddVelocity(Body& body, Vec2 velocity) { body.SetVelocity(velocity); }

void GameRoot::shineObject(Node& obj, float width, float duration)
{
    constexpr std::string_view kName = "Shine";
    const Maybe<Widget> widget = obj.Get<Widget>();
    // A duration of 0 or less is refused because the routine divides by it and would never move
    // the band to the right.
    if (!widget || duration <= 0) {
        LogManager::LogWarning("{0} can't shine", obj.Name());
        return;
    }
    if (const Maybe<Node> former = obj.Find(kName)) {
        former->Destroy();
    }
    const Rect box = widget->LocalBox();
    const Maybe<DepthGroup> around = obj.GetAbove<DepthGroup>();
    Node& window = Node::Make(kName, &obj);
    window.SetPosition(box.Center());
    DepthGroup& group = window.Add<DepthGroup>();
    // One more than the surrounding group, say 4 inside 3; 0 where there is none.
    group.SetDepth(around ? around->Depth() + 1 : 0);
    group.SetClips(true);
    group.SetClip({}, box.Size());
    Sprite& band = Node::Make("Band", &window).Add<Sprite>();
    band.SetSpriteName("white");
    band.SetColor({ 1, 1, 1, 0.4f });
    band.SetSize(box.Size() * Vec2 { width, 1 });
    // Half of both widths puts the band just out of sight: a box of 100 and a band of 20 give 60,
    // and at -60 the band's right edge lies at -50, the box's left edge.
    StartOnApp(&band, shineRoutine(band.GetNode(), (box.Size().x + band.Width()) / 2, duration));
}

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
    if (Util::HasPassedStage(kLastStage) || PlayerData::Instance().SumBattleTimesFromBeginning() != 0) {
        return false;
    }
    // The movie starts at most once in a run; a player who still qualifies afterwards gets true
    // without a new start.
    if (!played_movie && !Util::HasPassedStage(GameDefines::_newbeeStageStartID)) {
        played_movie = true;
        NetManager::RequestUploadLog("Point01_Movie_IN");
        PlayMovie();
        GameDefines::_LeavePoint = kMoviePoint;
    }
    return true;
}

void GameRoot::PlayMovie() { NetManager::RequestUploadLog("Point01_Movie_OUT"); }

void GameRoot::MoveTableFromResource()
{
    // The capture is evaluated here, before the job starts; only the installation itself runs in
    // the background.
    Background::Run([config = InstalledTables(Files::DataRoot())] { InstallPackagedTables(config); },
        Callback<>::Of<&ResourceUpdateHelper::RequestAssetIDX_Step2>(&ResourceUpdateHelper::Instance()));
}
