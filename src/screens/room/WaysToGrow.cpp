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

/// Those that would gain something now; a higher level comes before all others.
std::vector<TobeStrongType> Gains()
{
    std::vector<TobeStrongType> gains;
    for (const int position : { 2, 1, 3, 4, 5, 6 }) {
        const TobeStrongType way = Util::GetStrongTypeBest(position);
        if (way != TobeStrongType::None && Util::CanToBeStrong(way)) {
            gains.push_back(way);
        }
    }
    return gains;
}

}

void WaysToGrow::Show(View frame, bool win)
{
    const bool noBeast = BeastManager::Instance().AllStayAtHome();
    const std::vector<TobeStrongType> gains = Gains();
    if (!frame.Show(!win && !IsTooEarly() && (noBeast || !gains.empty())).Shown()) {
        return;
    }
    for (size_t i = 0; i < std::size(kWays); ++i) {
        const auto way = static_cast<TobeStrongType>(i + 1);
        const View tip = frame[kWays[i]].Show(std::ranges::count(gains, way) > 0).Click([way] { Follow(way); });
        tip["LB_Recommend"].Show(!noBeast && way == gains.front());
    }
    frame["FR_7_Beast"].Show(noBeast).Click([] { OpenScreen(UIID_Beast); })["LB_Recommend"].Show();
    frame["FR_Ways"].Get<Layout>()->Reposition();
}
