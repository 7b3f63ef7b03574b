/*
 * After a defeat it shows the ways to grow stronger, marks one as recommended and leads from a
 * click to the screen for it. AfterStage and AfterDuel choose the best way differently and leave
 * the drawing to Fill. Follow puts the way into the parameter with which the room opens.
 */
#include "screens/room/WaysToGrow.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerTutorial.h"
#include "engine/layout/Layout.h"
#include "features/room/StrongWays.h"
#include "screens/room/RoomSkip.h"
#include "tutorial/Lessons.h"
#include "ui/framework/OpenScreen.h"

namespace {

/// In the order of `TobeStrongType`.
constexpr std::string_view kWays[] = { "FR_1_LevelUp", "FR_2_StarUp", "FR_3_EquipmentGet", "FR_4_EquipmentAddUp",
    "FR_5_EquipmentWash", "FR_6_StoneGet" };

bool IsTooEarly()
{
    constexpr int kFirstBattles = 4, kFirstLevels = 2;
    // Both limits must hold: four battles at level 2 are too early, a fifth battle or level 3 is
    // not.
    return PlayerScores::Instance().SumBattleTimesFromBeginning() <= kFirstBattles
        && PlayerLevel::Instance().Level <= kFirstLevels;
}

void Follow(TobeStrongType way)
{
    const auto param = MakePtr<UISkipToMyRoomParam>();
    param->type = way;
    way == TobeStrongType::MagicStone ? OpenScreen(UIID_Prop) : OpenScreen(UIID_MyRoomNew, param);
}

void Fill(View frame, TobeStrongType best, void (*follow)(TobeStrongType))
{
    for (size_t i = 0; i < std::size(kWays); ++i) {
        // The ways count from 1 and the array from 0, so the first name belongs to way 1; a new
        // name must keep this order.
        const auto way = static_cast<TobeStrongType>(i + 1);
        const View tip = frame[kWays[i]].Show(Util::CanToBeStrong(way)).Click([=] { follow(way); });
        tip["LB_Recommend"].Show(way == best);
    }
    // Comes after the loop, once it is settled which ways are shown.
    frame["FR_Ways"].Get<Layout>()->Reposition();
}

}

void WaysToGrow::AfterStage(View frame, bool win)
{
    if (!frame.Show(!win && !IsTooEarly()).Shown()) {
        return;
    }
    auto best = TobeStrongType::None;
    for (const int position : { 2, 1, 3, 4, 5, 6 }) { // a higher level comes before all others
        // Ways that aren't open to the player are passed over; if none is left, nothing is
        // recommended.
        if (const auto way = Util::GetStrongTypeBest(position); Util::CanToBeStrong(way)) {
            best = way;
            break;
        }
    }
    Fill(frame, best, &Follow);
}

void WaysToGrow::AfterDuel(View frame, bool win)
{
    if (!frame.Show(!win && !IsTooEarly()).Shown()) {
        return;
    }
    auto best = TobeStrongType::None;
    // Goes in plain order and stops at the first position that yields a way.
    for (int position = 1; position <= std::ssize(kWays) && best == TobeStrongType::None; ++position) {
        best = Util::GetStrongTypeBest(position);
    }
    // Captures nothing, so it can be passed as the plain function pointer that Fill takes.
    Fill(frame, best, [](TobeStrongType way) {
        if (PlayerTutorial::Instance().isNewbeeFinished(Lessons::kChests)) { // until then it chooses the way out
            Follow(way);
        }
    });
}
