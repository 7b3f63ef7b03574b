/*
 * Turns an achievement event into a banner that plays in, stays and plays out again. The handler
 * fills in the picture and texts from the table, then starts the routine that times the banner and
 * finally hides the whole object.
 */
#include "screens/missions/UI_ReachAchieve.h"

#include "core/EventManager.h"
#include "core/events/Missions.h"
#include "engine/widget/Tween.h"
#include "features/missions/MissionEvents.h"
#include "tables/missions/MissionTables.h"
#include "ui/kit/Boxes.h"

// It listens from the start: it is hidden until its first banner.
UI_ReachAchieve::UI_ReachAchieve()
{
    EventManager::Instance().RegisterEvent(
        EID_ReachAchieve, EventCallBack::Of<&UI_ReachAchieve::ReachAchieve>(this), false);
}

void UI_ReachAchieve::ReachAchieve(Maybe<EventParam> param)
{
    const auto reached = param.As<Event_ReachAchieve>();
    // An event without its data, or with an id that the table lacks, shows nothing and leaves a
    // running banner alone.
    const auto row = reached ? TableAchievement::Instance()[static_cast<uint32_t>(reached->id)] : nullptr;
    if (!row) {
        return;
    }
    const View overlay = GetNode();
    overlay.Hide().Show(); // ends the banner before
    overlay["Icon"].Picture(row->icon);
    overlay["AchieveName"].Text(Kit::Words(row->name_id));
    overlay["AchieveDes"].Text(Kit::Words(row->des_id));
    Start(Play());
}

Routine UI_ReachAchieve::Play()
{
    constexpr float kStays = 3;
    const View banner = View(GetNode())["Banner"];
    RestartTweensBelow(banner.GetNode());
    co_await UnscaledSeconds(kStays);
    banner.Get<TweenPosition>()->PlayBackward();
    banner.Get<TweenAlpha>()->PlayBackward();
    // The object stays active until the position tween has run back; hiding it sooner would cut
    // the exit short.
    co_await UnscaledSeconds(banner.Get<TweenPosition>()->Duration());
    GetNode().SetActive(false);
}
