#include "screens/home/UI_Main.h"

#include "engine/controls/ScrollBar.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Input.h"
#include "engine/object/Clock.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Tween.h"
#include "features/UnLockType.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/home/MainFastShowManager.h"
#include "features/social/PlayerDisplayInfo.h"
#include "screens/home/yard/YardCoins.h"
#include "screens/modes/UI_WorldPvBoss.h"
#include "settings/GameConfige.h"
#include "ui/kit/Boxes.h"
#include "ui/widgets/EdgeGrowth.h"
#include "util/Progress.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/goods/Items.h"

namespace {

/// Entries that `MainFastShowManager` decides about.
constexpr std::pair<const char*, MainFastType> kModes[] = { { "BT_Arcade", MainFastType::Melee },
    { "BT_Rescue", MainFastType::Rescue }, { "BT_Trial", MainFastType::Trial }, { "BT_Rank", MainFastType::Rank },
    { "BT_Advanture", MainFastType::Adventure } };

bool IsInGuildFor(int unlock) { return Util::IsUnlockFunction(unlock) && MyGuild::Exists(); }

constexpr float kAutoSpeed = 0.01f; // a frame

// Where the courtyard begins, as the yard's scroll value.
constexpr float kCourtyard = 0.733f;
constexpr float kFarthest = 0.66f; // that a locked one can be pulled in
constexpr float kBeforeIt = -823; // where the yard stands when it has just left the view

}

// --- what can be done now

void UI_Main::RefreshMainFastShowUI()
{
    const View strip = tFRMainFast.Show(!_isVisitingFrined && !Util::IsGuiding())["gird"];
    const bool inGuild = IsInGuildFor(UnLockType::Guild);
    strip["BT_GuildBattle"].Show(inGuild && GuildWarManager::Instance().RefreshGuildWarNotice());
    strip["BT_GuildMonster"].Show(inGuild && MyGuild::Get()->todayBossStageBattleCounts == 0);
    strip["BT_WorldBoss"].Show(UI_WorldPvBoss::IsStart() && !UI_WorldPvBoss::IsMax() && UI_WorldPvBoss::IsShow());
    strip["BT_GVGNotice"].Show(IsInGuildFor(UnLockType::GVG)
        && Util::GetCurrentDateTime() >= GVGManager::Instance().GetFirstMatchTime()
        && (GVGManager::Instance().bMyTeamBeDefeat || GVGManager::Instance().GetGVGState() == GVGState::fire));
    const bool hidden = GameConfige::GameHideMainAnimal;
    strip["BT_ExploreGet"].Show(hidden && Coins().MayCollectHidden());
    if (hidden || !Util::IsUnlockFunction(UnLockType::PVEBattle)) { // from then on `ShowAllGetGold` decides
        BT_GoldGet.Show(!hidden && YardCoins::HasCanGetPelko() >= 1);
    }
    const MainFastShowManager& rules = MainFastShowManager::Instance();
    for (const auto& [entry, mode] : kModes) {
        strip[entry].Show(rules.CanFastShow(mode));
    }
    strip["BT_AdvantureSwap"].Show(!strip["BT_Advanture"].Shown() && rules.CanFastShow(MainFastType::AdventureSweep));
    strip.Get<Grid>()->SetPerLine(EdgeGrowth::IsNarrow() ? 3 : 2); // off the animals' bubbles
    strip.Get<Grid>()->Reposition();
}

/// After a login the news of the guild war and the world boss may come when the strip is already filled.
void UI_Main::EventModeNews()
{
    if (tFRMainFast.Shown()) {
        RefreshMainFastShowUI();
    }
}

// --- bubbles

void UI_Main::ControllerTweenPlay(View bubble, bool isLikeTween)
{
    if (!GetNode().ActiveInTree() || bubble.Shown()) {
        return;
    }
    if (isLikeTween) {
        RestartTweensBelow(bubble.Show().GetNode());
        StartRoutine(HideLater(bubble));
    } else if (const Ref<Node> node = bubble.GetNode(); std::ranges::count(_coming, node) == 0) {
        _coming.push_back(node);
        StartRoutine(PopIn(node));
    }
}

Routine UI_Main::PopIn(Ref<Node> bubble)
{
    co_await Seconds(1);
    std::erase(_coming, bubble);
    if (bubble && GetNode().ActiveInTree()) {
        bubble->SetActive(true);
        bubble->Get<TweenScale>()->Restart();
    }
}

void UI_Main::ControllerTweenHide(View bubble)
{
    if (GetNode().ActiveInTree() && bubble.Shown()) {
        bubble.Get<TweenScale>()->PlayBackward();
        StartRoutine(HideLater(bubble));
    }
}

Routine UI_Main::HideLater(View bubble)
{
    co_await Seconds(1);
    bubble.Hide();
}

// --- the courtyard; a high enough rank opens it

bool UI_Main::IsCourtyardLocked() const { return Host() ? Host()->grade_id < 0 : !Util::IsPassSilverOne(); }

void UI_Main::OnPressContainer(bool isPress)
{
    if (isPress || !IsCourtyardLocked() || _uiScrollBar->Value() > kCourtyard) {
        return;
    }
    tScrollView.Get<ScrollView>()->SpringTo({ kBeforeIt, tScrollView.GetNode().Position().y });
    tempAddForce = 0;
    Kit::Say(Kit::Words("排位段位达到白银Ⅰ后解锁庭院"));
}

/// The farther in, the harder it pushes back.
void UI_Main::OnDragContainer()
{
    constexpr float kMore = 0.00002f, kStrongest = 0.005f;
    if (_uiScrollBar->Value() > kCourtyard) {
        tempAddForce = 0;
        return;
    }
    if (!IsCourtyardLocked()) {
        return;
    }
    tempAddForce += tempAddForce <= kStrongest ? kMore : 0;
    _uiScrollBar->SetValue(std::max(_uiScrollBar->Value() + tempAddForce, kFarthest));
}

// --- collecting by a finger that sweeps over the animals

void UI_Main::UpdateFastCollection()
{
    constexpr float kHold = 0.2f; // seconds from a press to a sweep
    constexpr float kEdge = 0.12f; // share of the display where the yard scrolls on
    const bool sweeps = bFastCollection && !_isVisitingFrined;
    collectionFinger.Show(sweeps);
    tScrollView.Get<ScrollView>()->SetScrollable(!sweeps);
    if (sweeps) {
        const Input::Primary& finger = Input::GetPrimary();
        collectionFinger.GetNode().SetWorldPosition(Interface::Root().ToWorld(finger.position));
        const float place = finger.pixel.x / Interface::Screen().x;
        const float value = _uiScrollBar->Value();
        if (place < kEdge && value > kAutoSpeed) {
            _uiScrollBar->SetValue(value - kAutoSpeed);
        } else if (place > 1 - kEdge && value < 1 - kAutoSpeed) {
            _uiScrollBar->SetValue(value + kAutoSpeed);
        }
    }
    fastTimer = tFastCollectionTrigger ? fastTimer + Clock::Delta() : 0;
    bFastCollection = bFastCollection || fastTimer > kHold;
}
