#include "screens/room/WaysToGrow.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerTutorial.h"
#include "engine/layout/Layout.h"
#include "features/collections/BeastManager.h"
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
    return PlayerScores::Instance().SumBattleTimesFromBeginning() <= kFirstBattles
        && PlayerLevel::Instance().Level <= kFirstLevels;
}

void Follow(TobeStrongType way)
{
    if (!PlayerTutorial::Instance().isNewbeeFinished(Lessons::kChests)) {
        return; // until then the tutorial chooses the way out
    }
    const auto param = MakePtr<UISkipToMyRoomParam>();
    param->type = way;
    way == TobeStrongType::MagicStone ? OpenScreen(UIID_Prop) : OpenScreen(UIID_MyRoomNew, param);
}

/// The first that would gain something now; a higher level comes before all others.
TobeStrongType Best()
{
    for (const int position : { 2, 1, 3, 4, 5, 6 }) {
        const TobeStrongType way = Util::GetStrongTypeBest(position);
        if (way != TobeStrongType::None && Util::CanToBeStrong(way)) {
            return way;
        }
    }
    return TobeStrongType::None;
}

}

void WaysToGrow::Show(View frame, bool win)
{
    if (!frame.Show(!win && !IsTooEarly()).Shown()) {
        return;
    }
    const bool noBeast = BeastManager::Instance().AllStayAtHome();
    const TobeStrongType best = noBeast ? TobeStrongType::None : Best();
    for (size_t i = 0; i < std::size(kWays); ++i) {
        const auto way = static_cast<TobeStrongType>(i + 1);
        const View tip = frame[kWays[i]].Show(Util::CanToBeStrong(way)).Click([way] { Follow(way); });
        tip["LB_Recommend"].Show(way == best);
    }
    frame["FR_7_Beast"].Show(noBeast).Click([] { OpenScreen(UIID_Beast); })["LB_Recommend"].Show();
    frame["FR_Ways"].Get<Layout>()->Reposition();
}
