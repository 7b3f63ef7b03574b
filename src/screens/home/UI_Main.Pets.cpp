/*
 * Runs the animals' side of the home screen: the detail panel, the food and water containers with
 * their buttons, and the slide of the two button panels. Paging hangs on selectActorId, which
 * ShowPetDetailInfoNew sets and StepDetail looks up in _myPetList. During a visit to a friend the
 * containers' pages stay shut and their buttons hidden.
 */
#include "screens/home/UI_Main.h"

#include "core/player/PlayerHome.h"
#include "engine/widget/Tween.h"
#include "net/requests/CollectionRequests.h"
#include "screens/home/yard/ContainerPages.h"
#include "screens/home/yard/PetDetailPage.h"
#include "screens/home/yard/YardCoins.h"
#include "services/AudioManager.h"

// --- the detail panel

void UI_Main::ShowPetDetailInfoNew(int typeId)
{
    selectActorId = typeId;
    tPetdetailInfoNew.GetNode().GetOrAdd<PetDetailPage>().Open(typeId);
    ShowPetDetailLike();
}

void UI_Main::StepDetail(int direction)
{
    const auto count = std::ssize(_myPetList);
    const auto index = std::ranges::find(_myPetList, selectActorId, &UIMainActorInfo::typeId) - _myPetList.begin();
    if (count > 0) {
        // An animal missing from the list gives index == count: forward then starts at the first,
        // one step back at the last. Adding count keeps the remainder from going negative: with 4
        // animals, index 0 and direction -1 give 3 % 4 = 3.
        const auto next = index == count && direction > 0 ? 0 : (index + direction + count) % count;
        ShowPetDetailInfoNew(_myPetList[static_cast<size_t>(next)].typeId);
    }
}

// --- food and water

void UI_Main::OnPetFoodClick()
{
    if (!_isVisitingFrined) {
        tFRPetFood.GetNode().GetOrAdd<FoodContainerPage>().Show();
    }
}

void UI_Main::OnPetWaterClick()
{
    if (!_isVisitingFrined) {
        tFRPetWater.GetNode().GetOrAdd<WaterContainerPage>().Show();
    }
}

void UI_Main::ClickPetWaterMoney()
{
    constexpr int kJingle = 165;
    Coins().FlyFrom(tPetRaiseBtns["BT_Water/FR_Gold"]);
    if (const auto& pond = PlayerHome::Instance().waterContainer; pond && pond->saveMoney > 0) {
        NetManager::RequestWaterContainerAward();
        AudioManager::Instance().play(kJingle);
    }
}

void UI_Main::RefreshWaterContainer()
{
    const auto& pond = PlayerHome::Instance().waterContainer;
    const View button = tPetRaiseBtns["BT_Water"];
    button.Show(pond && pond->level > 0 && !_isVisitingFrined);
    button["FR_Gold"].Show(pond && pond->saveMoney > 0);
}

void UI_Main::RefreshFoodContainer()
{
    const auto level = FoodContainerPage::OfPlayer();
    const View button = tPetRaiseBtns["BT_Food"];
    button.Show(level && !_isVisitingFrined);
    const View dot = button["FR_RedNotice"];
    // Read before Show changes it, so the tween restarts when the dot appears and not at each
    // refresh.
    if (const bool had = dot.Shown(); dot.Show(level && level->CanRise()).Shown() && !had) {
        dot.Get<TweenScale>()->Restart();
    }
}

// --- the two panels of buttons at the top right

/// Played forward, they slide off the display's right edge.
void UI_Main::RefreshTweenState(MainPanelTweenType type)
{
    constexpr Vec2 kAway { 900, 0 };
    constexpr float kSlide = 0.3f; // seconds
    for (const View& panel : { tVerticalGrid, tHorizontalGrid }) {
        // The resting place is read once, when the tween is added, so the first call must come
        // while the panels stand there.
        if (!panel.Get<TweenPosition>()) {
            TweenPosition& added = panel.GetNode().Add<TweenPosition>();
            added.from = panel.GetNode().Position();
            added.to = added.from + kAway;
            added.SetDuration(kSlide);
        }
        TweenPosition& slide = *panel.Get<TweenPosition>();
        slide.Play(type == MainPanelTweenType::ToPlay);
        // None plays backward like a return, but ends at once instead of after 0.3 seconds.
        if (type == MainPanelTweenType::None) {
            slide.Finish();
        }
    }
}
