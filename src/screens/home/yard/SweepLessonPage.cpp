/*
 * Runs the lesson on sweeping up coins. `OnFrame` fills the bars of its picture in a loop, and
 * `Refresh` picks the button by the player's `CollectMoneyType`: one merely closes, the other also
 * sends the request. Past `kTried` neither shows.
 */
#include "screens/home/yard/SweepLessonPage.h"

#include "core/player/PlayerEvents.h"
#include "engine/object/Clock.h"
#include "engine/widget/Sprite.h"
#include "net/requests/CollectionRequests.h"

void SweepLessonPage::Initialize()
{
    Ui("FR_Reward/BT_Go").Click([this] { Hide(); });
    Ui("FR_Reward/BT_Get").Click([this] {
        Hide();
        NetManager::RequestChangeCollection();
    });
}

void SweepLessonPage::Refresh()
{
    const int step = PlayerEvents::Instance().CollectMoneyType;
    Ui("FR_Reward/SP_Finish").Show(step == kTried);
    Ui("FR_Reward/BT_Get").Show(step == kTried);
    Ui("FR_Reward/BT_Go").Show(step == kUntried);
}

void SweepLessonPage::OnFrame()
{
    constexpr float kFilling = 2; // seconds
    // The overshoot carries into the next round: 0.9 plus half a second gives 1.15, which goes on
    // at 0.15.
    _collectPross = std::fmod(_collectPross + Clock::Delta() / kFilling, 1.f);
    const Node& samples = Ui("FR_Picture/FR_Gold").GetNode();
    for (size_t i = 0; i < samples.ChildCount(); ++i) {
        View(*samples.Child(i))["SP_Progress"].Get<Sprite>()->SetFillAmount(_collectPross);
    }
}
