/*
 * Shows the coins that animals have gathered, asks for them singly or together, and presents what
 * comes in. A collection notes its starting place with `FlyFrom`, raises `_createGoldTween` and
 * sends the request; the callback lowers the flag and empties the bubbles. Apart from that,
 * `EID_MainMoneyGet` starts `DelayShowTips` for the flying icon, followed by `ShowMoneyAnimation`
 * for the message. `ShowAllGetGold` counts its own calls as ticks, so it relies on being called
 * steadily.
 */
#include "screens/home/yard/YardCoins.h"

#include "base/Numbers.h"
#include "core/events/Home.h"
#include "core/player/PlayerEvents.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Veil.h"
#include "features/UnLockType.h"
#include "net/requests/CollectionRequests.h"
#include "net/requests/UnitRequests.h"
#include "protocol/MessageEvents.h"
#include "screens/home/UI_Main.h"
#include "screens/home/yard/ItemFlight.h"
#include "screens/home/yard/SweepLessonPage.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/goods/IdleIncome.h"
#include "util/goods/Items.h"

namespace {

constexpr int kCoinSound = 165;

int64_t Earned(int typeId)
{
    int64_t money = 0;
    float progress = 0;
    Util::GetAnimalHangUpMoneyProgress(typeId, money, progress);
    return money;
}

double SecondsSince(DateTime moment) { return (Util::GetCurrentDateTime() - moment).TotalSeconds(); }

void EmptyBubble(View bubble) { bubble["SP_Gold"].Hide()["LB_Num"].Number(0); }

/// Out of the bubble, which may go meanwhile.
void SprayCoins(const UIMainActorInfo& pet)
{
    pet.actorObj["FX_Coins"].Get<UIParticleDisplay>()->PlayOnce("ResUI/FR_GoldGetTween");
}

void ShowEntry(View entry, bool shown)
{
    // The layout is redone only when the entry appears or goes, not on each tick that leaves it as
    // it is.
    if (entry.Shown() != shown) {
        entry.Show(shown).GetNode().Parent()->Get<Layout>()->Reposition();
    }
}

}

void YardCoins::OnShow() { Listen(EID_MainMoneyGet, EventCallBack::Of<&YardCoins::RefreshMainMoneyGet>(this)); }

// --- one animal

void YardCoins::ShowEarnings(const UIMainActorInfo& pet)
{
    int64_t money = 0;
    float progress = 0;
    Util::GetAnimalHangUpMoneyProgress(pet.typeId, money, progress);
    // Only the fraction fills the bar: a progress of 3.25 shows as a quarter.
    pet.awardBtn["SP_Progress"].Get<Sprite>()->SetFillAmount(progress - std::floor(progress));
    pet.awardBtn["SP_Gold"].Show(money > 0)["LB_Num"].Text(Util::PetMoneyConvert(money));
}

void YardCoins::OnOnHookAwardClick(const UIMainActorInfo& pet)
{
    if (Earned(pet.typeId) < 1) {
        Kit::Say(Kit::Words("请稍后领取!"));
        return;
    }
    FlyFrom(pet.awardBtn);
    Collect(pet);
}

void YardCoins::OnDragPets(const UIMainActorInfo& pet)
{
    // A sweep passes over an animal with nothing to give without a word, where a tap gets a
    // message.
    if (Earned(pet.typeId) < 1) {
        return;
    }
    FlyFrom(pet.actorObj);
    Collect(pet);
    // The step only rises here, so a rewarded player stays rewarded. It is raised locally before
    // the request, so the next animal in the same sweep doesn't send it again.
    if (int& step = PlayerEvents::Instance().CollectMoneyType; step < SweepLessonPage::kTried) {
        step = SweepLessonPage::kTried;
        NetManager::RequestChangeCollection();
    }
}

/// A sweep asks for the next animal before the last is answered, so these requests don't wait for each other.
void YardCoins::Collect(const UIMainActorInfo& pet)
{
    // The bubble is copied, since `pet` is only a reference. Whichever callback comes first takes
    // the flag down; one that finds it down makes no sound.
    const auto collected = [this, bubble = pet.awardBtn] {
        if (std::exchange(_createGoldTween, false)) {
            AudioManager::Instance().play(kCoinSound);
            EmptyBubble(bubble);
        }
    };
    // Raised before the request goes out, so the callback finds it set.
    _createGoldTween = true;
    NetManager::RequestGetAnimalHangUpAward({ pet.typeId }, { this, collected });
    SprayCoins(pet);
}

// --- all at once

int64_t YardCoins::HasCanGetPelko()
{
    int64_t sum = 0;
    for (const UIMainActorInfo& pet : UI_Main::Pets()) {
        sum += Earned(pet.typeId);
    }
    return sum;
}

void YardCoins::ReuqestAllGetGold()
{
    std::vector<int> types;
    for (const UIMainActorInfo& pet : UI_Main::Pets()) {
        types.push_back(pet.typeId);
        // Each call replaces the one before, so the coins set off from the last animal in the
        // list.
        FlyFrom(pet.actorObj);
    }
    const auto collected = [this] {
        if (!std::exchange(_createGoldTween, false)) {
            return;
        }
        AudioManager::Instance().play(kCoinSound);
        // The entry beside the animals starts its rest when the answer comes, not at the click.
        lastTime = Util::GetCurrentDateTime();
        for (const UIMainActorInfo& pet : UI_Main::Pets()) {
            EmptyBubble(pet.awardBtn);
            SprayCoins(pet);
        }
    };
    _createGoldTween = true;
    Send([&] { NetManager::RequestGetAnimalHangUpAward(types, { this, collected }); });
}

void YardCoins::CollectHidden()
{
    ReuqestAllGetGold();
    // This entry rests from the moment of asking, whether or not the answer has come.
    lastHideTime = Util::GetCurrentDateTime();
}

bool YardCoins::MayCollectHidden() const
{
    constexpr int kPause = 60; // seconds
    return SecondsSince(lastHideTime) >= kPause;
}

void YardCoins::ShowAllGetGold(bool forceRefresh)
{
    constexpr int kEvery = 10; // ticks
    constexpr uint32_t kCooldown = 30009;
    if (Util::IsGuiding()) {
        return;
    }
    const MainWidgets& home = Owner<UI_Main>();
    if (GameConfige::GameHideMainAnimal) {
        const View entry = home.tFRMainFast["gird/BT_ExploreGet"];
        // The amount is written on every tenth call. The counter starts at 10, so the very first
        // call wraps to 0 and writes; then 1 to 9 pass before the next. A forced refresh writes at
        // once without moving the count.
        hideCheckTime = hideCheckTime + 1 >= kEvery ? 0 : hideCheckTime + 1;
        if (hideCheckTime == 0 || forceRefresh) {
            entry["LB_FunctionTitle"].Text(Util::PetMoneyConvert(HasCanGetPelko()));
        }
        ShowEntry(entry, MayCollectHidden());
        return;
    }
    const auto row = TableClientConfig::Instance()[kCooldown];
    // Without a row, or with a value that isn't a number, the entry stays as it is.
    if (const auto cooldown = row ? ParseNumber<int>(row->value) : std::nullopt) {
        ShowEntry(
            home.BT_GoldGet, SecondsSince(lastTime) >= *cooldown && Util::IsUnlockFunction(UnLockType::PVEBattle));
    }
}

// --- what came in

void YardCoins::RefreshMainMoneyGet(Maybe<EventParam> param)
{
    // Nothing is presented until some place has been touched. The routine gets plain values, so it
    // doesn't hold on to the event.
    if (const Maybe<EventMainMoneyGet> money = param.As<EventMainMoneyGet>(); money && selectAniGo) {
        Start(DelayShowTips(money->getMoney, money->getType, money->actorId));
    }
}

Routine YardCoins::DelayShowTips(int money, int type, int actorId)
{
    constexpr float kSpray = 0.6f; // until the coins set off
    co_await Seconds(kSpray);
    const Node& purse = Owner<UI_Main>().tWealthParent["5SP_Banana/SP_Icon"].GetNode();
    // The place is tested again, as it may have gone during the wait. Without the flight the
    // message below still comes.
    if (selectAniGo && Recedes::OpacityAt(purse) == 1) { // no window has opened over it
        ItemFlight::Fly(Kit::kGold, selectAniGo.GetNode(), purse);
    }
    StartOnApp(this, ShowMoneyAnimation(money, type, actorId));
}

Routine YardCoins::ShowMoneyAnimation(int money, int type, int actorId)
{
    constexpr float kFlight = 1.4f;
    constexpr int kOfAnimal = 530148;
    // With the wait before it, the message comes about 2 seconds after the event; the icon, under
    // way for 0.85 seconds from 0.6, has landed by then.
    co_await Seconds(kFlight);
    const std::string amount = Util::PetMoneyConvert(money);
    const auto animal = TableAnimals::Instance()[static_cast<uint32_t>(actorId)];
    // Types 1 and 3 tell just the amount. Type 2 names the animal and so needs its table row;
    // other types say nothing.
    if (type == 1 || type == 3) {
        Kit::Say(Kit::Words("挂机获得：{0}金币", amount));
    } else if (type == 2 && animal) {
        Kit::Say(Kit::Words(kOfAnimal, Kit::Words(animal->name_id), amount));
    }
}
