/*
 * Lays out a row of balloon icons for the current stage and changes them as events arrive. Open
 * copies a pattern node once per picture in the stage's table row and stores the copies by index;
 * the handlers find an icon again by the event's id, which must therefore be that index.
 */
#include "screens/battle/displays/BalloonIcons.h"

#include "battle/BattleEvents.h"
#include "battle/modes/GameModes.h"
#include "core/events/Battle.h"
#include "engine/widget/Tween.h"
#include "settings/GameConfige.h"
#include "tables/stages/StageLayoutTables.h"
#include "ui/framework/UIHelp.h"

void BalloonIcons::Open()
{
    constexpr float kGap = 50;
    const auto row = TableStage_balloon::Instance()[static_cast<uint32_t>(GameConfige::_analysisStageID)];
    // Without balloons nothing is listened to either, so the handlers cannot run against an empty
    // dictionary.
    if (!GameModes::Current().balloons || !row) {
        return;
    }
    Node& pattern = Child("an_bl/balloonPerfab");
    int index = 0;
    for (const std::string& picture : row->icon) {
        Node& icon = pattern.Copy(&*pattern.Parent());
        // The last character of the picture's name picks the sprite: a name ending in 3 gives
        // balloon_l3, an empty one balloon_l0.
        UIHelp::UpdateSprite(icon, "", std::string("balloon_l") + (picture.empty() ? '0' : picture.back()));
        // Copies share the pattern's parent, so its position serves as the origin: index 2 lies
        // 100 to the right.
        icon.SetPosition(pattern.Position() + Vec2 { kGap * static_cast<float>(index), 0 });
        icon.SetActive(true);
        balloonDic.Set(index++, icon);
    }
    Listen<&BalloonIcons::BalloonIconClosed>(EID_BalloonIconClosed);
    Listen<&BalloonIcons::BalloonTweenAniChanged>(EID_BalloonTweenAniChanged);
}

void BalloonIcons::BalloonIconClosed(Maybe<EventParam> param)
{
    const Event_CloseBalloonIcon& event = *param.As<Event_CloseBalloonIcon>();
    Node& icon = *balloonDic.Get(event.id);
    if (event.flyAway) {
        UIHelp::UpdateSprite(icon, "", "balloon_l0");
    }
    UIHelp::UpdateSprite(icon, "close", event.flyAway ? "ui-close" : "ui-check");
    UIHelp::SetActive(icon, "close", true);
}

void BalloonIcons::BalloonTweenAniChanged(Maybe<EventParam> param)
{
    const Event_BalloonTweenAniChanged& event = *param.As<Event_BalloonTweenAniChanged>();
    Node& icon = *balloonDic.Get(event.id);
    icon.Get<TweenScale>()->SetEnabled(event.isOpen);
    // Stopping the tween can leave the icon at any size in mid-beat, so its scale is put back by
    // hand.
    if (!event.isOpen) {
        icon.SetScale(1);
    }
}
