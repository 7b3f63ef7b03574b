#include "screens/home/UI_Main.h"

#include "core/player/GuildRecords.h"
#include "engine/controls/ScrollBar.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Input.h"
#include "engine/layout/Layout.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Tween.h"
#include "features/UnLockType.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/home/MainFastShowManager.h"
#include "features/social/PlayerDisplayInfo.h"
#include "screens/modes/UI_WorldPvBoss.h"
#include "settings/GameConfige.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/RedPoints.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/goods/IdleIncome.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"

namespace {

/// What `MainFastShowManager` decides about.
using enum MainFastType;

constexpr std::pair<const char*, MainFastType> kModes[] = { { "gird/BT_Arcade", Melee }, { "gird/BT_Rescue", Rescue },
    { "gird/BT_Trial", Trial }, { "gird/BT_Rank", Rank }, { "gird/BT_Advanture", Adventure } };

bool IsInGuildFor(int unlock)
{
    const Ptr<PlayerData::GuildData>& guild = PlayerData::Instance().myGuildData;
    return Util::IsUnlockFunction(unlock) && guild && guild->id > 0;
}

constexpr float kAutoSpeed = 0.01f; // a frame

// Where the courtyard begins, as the yard's scroll value.
constexpr float kCourtyard = 0.733f;
constexpr float kFarthest = 0.66f; // that a locked one can be pulled in
constexpr float kLawn = -393; // where the yard stands when the lawn is in the middle

}

// --- what can be done now

void UI_Main::RefreshMainFastShowUI()
{
    const Maybe<Node> strip = tFRMainFast.Get();
    strip->SetActive(!_isVisitingFrined && !Util::IsGuiding());
    const bool inGuild = IsInGuildFor(UnLockType::Guild);
    UIHelp::SetActive(strip, "gird/BT_GuildBattle", inGuild && GuildWarManager::Instance().RefreshGuildWarNotice());
    UIHelp::SetActive(
        strip, "gird/BT_GuildMonster", inGuild && PlayerData::Instance().myGuildData->todayBossStageBattleCounts == 0);
    UIHelp::SetActive(
        strip, "gird/BT_WorldBoss", UI_WorldPvBoss::IsStart() && !UI_WorldPvBoss::IsMax() && UI_WorldPvBoss::IsShow());
    UIHelp::SetActive(strip, "gird/BT_GVGNotice",
        IsInGuildFor(UnLockType::GVG) && Util::GetCurrentDateTime() >= GVGManager::Instance().GetFirstMatchTime()
            && (GVGManager::Instance().bMyTeamBeDefeat || GVGManager::Instance().GetGVGState() == GVGState::fire));
    const bool hidden = GameConfige::GameHideMainAnimal;
    UIHelp::SetActive(strip, "gird/BT_ExploreGet", hidden && MayCollectHidden());
    if (hidden || !Util::IsUnlockFunction(UnLockType::PVEBattle)) { // from then on `ShowAllGetGold` decides
        BT_GoldGet->SetActive(!hidden && HasCanGetPelko() >= 1);
    }
    for (const auto& [entry, type] : kModes) {
        UIHelp::SetActive(strip, entry, MainFastShowManager::Instance().CanFastShow(type));
    }
    UIHelp::SetActive(strip, "gird/BT_AdvantureSwap",
        !MainFastShowManager::Instance().CanFastShow(Adventure)
            && MainFastShowManager::Instance().CanFastShow(AdventureSweep));
    UIHelp::GetComponent<Layout>(strip, "gird")->Reposition();
}

int64_t UI_Main::HasCanGetPelko()
{
    int64_t sum = 0;
    for (const UIMainActorInfo& pet : _myPetList) {
        float progress = 0;
        Util::GetAnimalHangUpMoneyProgress(pet.typeId, sum, progress);
    }
    return sum;
}

// --- bubbles

void UI_Main::ControllerTweenPlay(Node& bubble, bool isLikeTween)
{
    if (!GetNode().ActiveInTree() || bubble.Active()) {
        return;
    }
    if (isLikeTween) {
        bubble.SetActive(true);
        RestartTweensBelow(bubble);
        StartRoutine(HideLater(bubble));
    } else if (std::ranges::count(_coming, Ref<Node>(bubble)) == 0) {
        _coming.emplace_back(bubble);
        StartRoutine(PopIn(bubble));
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

void UI_Main::ControllerTweenHide(Node& bubble)
{
    if (GetNode().ActiveInTree() && bubble.Active()) {
        bubble.Get<TweenScale>()->PlayBackward();
        StartRoutine(HideLater(bubble));
    }
}

Routine UI_Main::HideLater(Ref<Node> bubble)
{
    co_await Seconds(1);
    if (bubble) {
        bubble->SetActive(false);
    }
}

// --- the courtyard; a high enough rank opens it

bool UI_Main::IsCourtyardLocked() const { return Host() ? Host()->grade_id < 0 : !Util::IsPassSilverOne(); }

void UI_Main::OnPressContainer(bool isPress)
{
    if (isPress || !IsCourtyardLocked() || _uiScrollBar->Value() > kCourtyard) {
        return;
    }
    tScrollView->Get<ScrollView>()->SpringTo({ kLawn, tScrollView->Position().y });
    tempAddForce = 0;
    FloatWord::text(Util::FixedText("排位段位达到白银Ⅰ后解锁庭院"));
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
    collectionFinger->SetActive(sweeps);
    tScrollView->Get<ScrollView>()->SetScrollable(!sweeps);
    if (sweeps) {
        const Input::Primary& finger = Input::GetPrimary();
        collectionFinger->SetWorldPosition(Interface::Root().ToWorld(finger.position));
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
