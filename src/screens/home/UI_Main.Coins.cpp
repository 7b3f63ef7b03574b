/*
 * Collects the coins that animals earn over time, answers their wishes, and lists who earns how
 * much. A click on a bubble, a sweep over a pet or the button for all marks a node in selectAniGo,
 * raises _createGoldTween and asks the server for the coins. The answer plays the sound and
 * empties the bubbles. A separate money event lets coins fly from selectAniGo and then names the
 * sum, so the node has to be marked before that event arrives. The list of earners is worked out
 * from the income pieces in PlayerData.
 */
#include "screens/home/UI_Main.h"

#include "base/Numbers.h"
#include "core/player/PetRecords.h"
#include "core/player/UnitData.h"
#include "engine/layout/Layout.h"
#include "engine/object/Template.h"
#include "engine/widget/Sprite.h"
#include "features/UnLockType.h"
#include "net/NetManager.h"
#include "protocol/ActionParam.h"
#include "protocol/MessageEvents.h"
#include "screens/home/yard/ItemFlight.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/UnitTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Price.h"
#include "ui/widgets/FloatWord.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/goods/IdleIncome.h"
#include "util/goods/ItemLook.h"
#include "util/goods/Items.h"
#include "util/goods/Pets.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

constexpr int kSecondsAMinute = 60;
constexpr int kCoins = 165; // a sound

int64_t Earned(int typeId)
{
    int64_t money = 0;
    float progress = 0;
    Util::GetAnimalHangUpMoneyProgress(typeId, money, progress);
    return money;
}

// Scales to a minute before taking whole coins, so slow earners don't vanish: 0.25 a second
// becomes 15.
std::string PerMinute(double perSecond)
{
    constexpr int kText = 530144;
    const int64_t coins = ToInt<int64_t>(perSecond * kSecondsAMinute);
    return "+" + Format(Util::GetLanguageStr(kText), Util::PetMoneyConvert(coins));
}

// Empty for a type without a table row; ShowMoneyAnimation then leaves its message out.
std::string AnimalName(int typeId)
{
    const auto row = TableAnimals::Instance()[static_cast<uint32_t>(typeId)];
    return row ? Util::GetLanguageStr(row->name_id) : std::string();
}

// Both ends are excluded, and duration 0 fails at once: 60 seconds from 12:00:00 cover 12:00:30
// but not 12:01:00.
bool RunsNow(const HuangUpMoneyInfo& piece, DateTime now)
{
    return piece.duration > 0 && piece.startTime < now && now < piece.startTime.AddSeconds(piece.duration);
}

struct PetSpeed {
    int typeId = 0;
    bool isSpeeding = false;
    double persecGold = 0;
    int growthLevel = 0;
};

// Duration 0 marks a base income in coins an hour, a positive duration a speed-up whose rate is a
// share of a base. A base of 7200 gives 2 a second; a running speed-up of 0.5 adds 1, so
// persecGold is 3.
PetSpeed SpeedOf(int typeId, const std::vector<Ptr<HuangUpMoneyInfo>>& pieces)
{
    constexpr double kHour = 3600;
    const DateTime now = Util::GetCurrentDateTime();
    PetSpeed speed { .typeId = typeId };
    bool hasBase = false;
    // Goes from the back, so of several base pieces the last in the list counts and hasBase makes
    // the others add 0.
    for (size_t i = pieces.size(); i-- > 0;) {
        const HuangUpMoneyInfo& piece = *pieces[i];
        if (piece.duration == 0) {
            speed.persecGold += std::exchange(hasBase, true) ? 0 : piece.moneyGain / kHour;
        } else if (RunsNow(piece, now)) {
            // The position refers to the whole list, so pieces must not be filtered beforehand.
            // Without a base the speed-up adds nothing, but the animal still counts as speeding.
            const Ptr<HuangUpMoneyInfo> base = Util::GetHangUpSpeedUpNearestInfo(pieces, static_cast<int>(i));
            speed.persecGold += base ? static_cast<double>(piece.rate) * base->moneyGain / kHour : 0;
            speed.isSpeeding = true;
        }
    }
    const Ptr<NewActorData> animal = PlayerData::Instance()._newActorDic.Get(typeId);
    speed.growthLevel = animal ? animal->growStep : 0;
    return speed;
}

/// Who earns most comes first.
bool SortPetSpeed(const PetSpeed& a, const PetSpeed& b)
{
    return a.persecGold != b.persecGold ? a.persecGold > b.persecGold : a.typeId % kHeroOffset < b.typeId % kHeroOffset;
}

/// The two forms of an animal count as one place.
std::vector<PetSpeed> Speeds()
{
    std::vector<PetSpeed> speeds;
    const auto& incomes = PlayerData::Instance().actorHangupMoneyDic;
    for (const auto& [typeId, pieces] : incomes) {
        // If both forms have income, the one with the offset stays and the plain one is skipped.
        if (!incomes.Contains(typeId + kHeroOffset)) {
            speeds.push_back(SpeedOf(typeId, pieces));
        }
    }
    std::ranges::stable_sort(speeds, SortPetSpeed);
    return speeds;
}

/// The strongest speed-up that a meal has just brought, or brings in a moment; 0 for none.
float NewSpeedUp(int typeId)
{
    constexpr int kSoon = 5; // seconds
    const DateTime now = Util::GetCurrentDateTime();
    const auto pieces = PlayerData::Instance().actorHangupMoneyDic.Get(typeId);
    // Takes the last piece in the list that fits. Unlike RunsNow it accepts a start up to five
    // seconds ahead, so one beginning in 3 seconds counts.
    const auto found = std::find_if(pieces.rbegin(), pieces.rend(), [&](const Ptr<HuangUpMoneyInfo>& piece) {
        return piece->duration > 0 && piece->startTime.AddSeconds(piece->duration) > now
            && piece->startTime <= now.AddSeconds(kSoon);
    });
    return found == pieces.rend() ? 0 : (*found)->rate;
}

}

// --- one animal

/// Coins jump out of the bubble; what it held is on its way to the player.
void UI_Main::SprayCoins(Node& bubble, float seconds)
{
    const Maybe<Node> gold = UIHelp::GetChild(bubble, "SP_Gold");
    if (const auto spray = TemplateLibrary::Instance().Get("ResUI/FR_GoldGetTween"); spray && gold) {
        StartRoutine(RemoveLater(Ref<Node>(Build(*spray, gold.Get())), seconds));
    }
}

// The node is held by value, as the coroutine outlives the call that started it, and tested after
// the wait, as it may be gone by then.
Routine UI_Main::RemoveLater(Ref<Node> node, float seconds)
{
    co_await Seconds(seconds);
    if (node) {
        node->Destroy();
    }
}

// The flag is shared with ReuqestAllGetGold. The first answer takes it down, so with two requests
// under way the second answer neither plays the sound nor empties anything.
void UI_Main::Collect(int typeId, Node& bubble)
{
    _createGoldTween = true;
    NetManager::Instance().RequestGetAnimalHangUpAward(
        { typeId }, ActionCallback(this, [this, bubble = Ref<Node>(bubble)](Ptr<ActionResult>) {
            if (std::exchange(_createGoldTween, false) && bubble) {
                AudioManager::Instance().play(kCoins);
                Empty(*bubble);
            }
        }));
    SprayCoins(bubble, 1);
}

void UI_Main::Empty(Node& bubble)
{
    UIHelp::SetActive(bubble, "SP_Gold", false);
    UIHelp::UpdateLabelText(bubble, "SP_Gold/LB_Num", "0");
}

void UI_Main::OnOnHookAwardClick(Node& bubble)
{
    const int typeId = NumberOr<int>(bubble.Parent()->Name(), 0);
    if (Earned(typeId) < 1) {
        FloatWord::text(Util::FixedText("请稍后领取!"));
        return;
    }
    selectAniGo = bubble;
    Collect(typeId, bubble);
}

void UI_Main::OnDragPets(Node& pet)
{
    const int typeId = NumberOr<int>(pet.Name(), 0);
    if (!bFastCollection || _isVisitingFrined || Earned(typeId) < 1) {
        return;
    }
    selectAniGo = pet;
    Collect(typeId, *UIHelp::GetChild(pet, "Award"));
    // A reference into PlayerData: the first sweep turns 0 into 1 and tells the server, later ones
    // send nothing. OnDragGetMoney picks its buttons by this value.
    int& lesson = PlayerData::Instance().CollectMoneyType;
    if (lesson < 1) {
        lesson = 1;
        NetManager::Instance().RequestChangeCollection();
    }
}

void UI_Main::OnOnHookNeedsClick(Node& bubble)
{
    const int typeId = NumberOr<int>(bubble.Parent()->Name(), 0);
    const Maybe<UIMainActorInfo> pet = GetActioInfoByTypeId(typeId);
    if (!pet) {
        return;
    }
    // Copies the entry, because the answer comes after this method has returned.
    const auto thanks = [this, pet = *pet] {
        ControllerTweenHide(*pet.passivityBtn);
        ControllerTweenPlay(*pet.likeTween, true);
    };
    switch (pet->showGoodType) {
    case PetShowGoodType::Water:
        selectAniGo = bubble;
        NetManager::Instance().RequestGetWaterRequestAward(
            typeId, ActionCallback(this, [thanks](Ptr<ActionResult>) { thanks(); }));
        break;
    case PetShowGoodType::Food:
        NetManager::Instance().RequestGetFoodRequestAward(
            typeId, ActionCallback(this, [thanks, typeId](Ptr<ActionResult>) {
                constexpr int kFaster = 530136;
                thanks();
                // Looked up once the server has answered, so that the meal's new piece can be
                // found. A rate of 0.5 is shown as 50, and 0 gives no message.
                if (const float rate = NewSpeedUp(typeId); rate > 0) {
                    const std::string share = ToText(rate * 100) + "%";
                    FloatWord::text(Format(Util::GetLanguageStr(kFaster), AnimalName(typeId), share));
                }
            }));
        break;
    default:
        GrantWish(*pet);
        break;
    }
}

// --- all at once

void UI_Main::ReuqestAllGetGold()
{
    std::vector<int> types;
    for (const UIMainActorInfo& pet : _myPetList) {
        types.push_back(pet.typeId);
    }
    // A provisional start for the flight; EmptyBubbles moves the mark on when the answer comes.
    if (const Maybe<Node> point = tPetsParent->Child(0)) {
        selectAniGo = point->Child(0).Get();
    }
    _createGoldTween = true;
    NetManager::Instance().RequestGetAnimalHangUpAward(types, ActionCallback(this, [this](Ptr<ActionResult> reply) {
        if (std::exchange(_createGoldTween, false)) {
            AudioManager::Instance().play(kCoins);
            EmptyBubbles(reply->GetList().size());
        }
    }));
}

// Goes through the first count places, passing over those without a pet. selectAniGo is left on
// the last pet found.
void UI_Main::EmptyBubbles(size_t count)
{
    constexpr float kShort = 0.1f;
    for (size_t i = 0; i < count; ++i) {
        // Stamped inside the loop, so an empty answer starts no cooldown in ShowAllGetGold.
        lastTime = Util::GetCurrentDateTime();
        const Maybe<Node> point = i < tPetsParent->ChildCount() ? tPetsParent->Child(i) : nullptr;
        if (const Maybe<Node> pet = point ? point->Child(0) : nullptr) {
            selectAniGo = *pet;
            const Maybe<Node> bubble = UIHelp::GetChild(pet, "Award");
            Empty(*bubble);
            SprayCoins(*bubble, kShort);
        }
    }
}

bool UI_Main::MayCollectHidden() const
{
    constexpr int kPause = 60; // seconds
    return (Util::GetCurrentDateTime() - lastHideTime).TotalSeconds() >= kPause;
}

void UI_Main::ShowAllGetGold(bool forceRefresh)
{
    constexpr int kEvery = 10; // ticks
    constexpr uint32_t kCooldown = 30009;
    if (Util::IsGuiding()) {
        return;
    }
    // Acts only on a change, so the layout isn't rearranged at each call.
    const auto show = [](Node& entry, bool shown) {
        if (entry.Active() != shown) {
            entry.SetActive(shown);
            entry.Parent()->Get<Layout>()->Reposition();
        }
    };
    if (GameConfige::GameHideMainAnimal) {
        const Maybe<Node> entry = UIHelp::GetChild(tFRMainFast.Get(), "gird/BT_ExploreGet");
        // Counts from 0 to 9 and starts again, so the label's sum is worked out at one call in ten
        // unless forceRefresh asks for it.
        hideCheckTime = hideCheckTime + 1 >= kEvery ? 0 : hideCheckTime + 1;
        if (hideCheckTime == 0 || forceRefresh) {
            UIHelp::UpdateLabelText(entry, "LB_FunctionTitle", Util::PetMoneyConvert(HasCanGetPelko()));
        }
        show(*entry, MayCollectHidden());
        return;
    }
    const auto row = TableClientConfig::Instance()[kCooldown];
    // Without a row, or with a value that isn't a number, the button stays as it is.
    if (const auto cooldown = row ? ParseNumber<int>(row->value) : std::nullopt) {
        const bool rested = (Util::GetCurrentDateTime() - lastTime).TotalSeconds() >= *cooldown;
        show(*BT_GoldGet, rested && Util::IsUnlockFunction(UnLockType::PVEBattle));
    }
}

// --- what came in

void UI_Main::RefreshMainMoneyGet(Maybe<EventParam> param)
{
    const Maybe<EventMainMoneyGet> money = param.As<EventMainMoneyGet>();
    // Without a visible screen or a marked node the event is dropped, message included.
    if (money && GetNode().ActiveInTree() && selectAniGo) {
        StartRoutine(DelayShowTips(money->getMoney, money->getType, money->actorId));
    }
}

Routine UI_Main::DelayShowTips(int money, int type, int actorId)
{
    constexpr float kSpray = 0.6f; // until the coins set off
    co_await Seconds(kSpray);
    // Tested again, as the node may have gone during the wait. The message comes even without a
    // flight, 0.6 + 1.4 = 2 seconds after the event.
    if (selectAniGo) {
        ItemFlight::Fly(Kit::kGold, *selectAniGo, *tWealthParent);
    }
    StartRoutine(ShowMoneyAnimation(money, type, actorId));
}

Routine UI_Main::ShowMoneyAnimation(int money, int type, int actorId)
{
    constexpr float kFlight = 1.4f;
    constexpr int kOfAnimal = 530148;
    co_await Seconds(kFlight);
    const std::string amount = Util::PetMoneyConvert(money);
    // Types 1 and 3 give the sum alone, type 2 adds the animal's name; anything else shows
    // nothing.
    if (type == 1 || type == 3) {
        FloatWord::text(Format(Util::FixedText("挂机获得：{0}金币"), amount));
    } else if (const std::string name = AnimalName(actorId); type == 2 && !name.empty()) {
        FloatWord::text(Format(Util::GetLanguageStr(kOfAnimal), name, amount));
    }
}

// --- the lesson in sweeping

void UI_Main::OnDragGetMoney()
{
    const Maybe<Node> tip = tCollectTip.Get();
    const auto hide = [tip = tCollectTip] { tip->SetActive(false); };
    for (const char* path : { "BT_Close", "FR_Bg/SP_BgMask", "FR_Reward/BT_Go" }) {
        UIHelp::RegEvent(tip, path, Callback<Node&>(this, hide));
    }
    UIHelp::RegEvent(tip, "FR_Reward/BT_Get", Callback<Node&>(this, [hide] {
        hide();
        NetManager::Instance().RequestChangeCollection();
    }));
    // 0 offers BT_Go, 1 the finish mark and BT_Get; other values show none of the three.
    const int lesson = PlayerData::Instance().CollectMoneyType;
    UIHelp::SetActive(tip, "FR_Reward/SP_Finish", lesson == 1);
    UIHelp::SetActive(tip, "FR_Reward/BT_Get", lesson == 1);
    UIHelp::SetActive(tip, "FR_Reward/BT_Go", lesson == 0);
    _collectPross = 0;
    tip->SetActive(true);
}

// --- who earns what

void UI_Main::ShowPetMoneyMakeUI()
{
    constexpr int kGrowth = 530143;
    const Maybe<Node> list = tPetMoneyMake.Get();
    for (const char* path : { "BT_Close", "FR_Bg/SP_BgMask" }) {
        UIHelp::RegEvent(list, path, Callback<Node&>(this, [this] { tPetMoneyMake->SetActive(false); }));
    }
    list->SetActive(true);
    // The total sums a helper's figures over _myPetList, while the rows come from Speeds and the
    // income records, so changing one calculation doesn't change the other.
    double all = 0;
    for (const UIMainActorInfo& pet : _myPetList) {
        all += static_cast<double>(Util::GetAnimalHangUpMoneyPerSec(pet.typeId));
    }
    UIHelp::UpdateLabelText(list, "FR_Level/LB_Value", Format(Util::GetLanguageStr(kGrowth), Util::AllPetGrowLevel()));
    UIHelp::UpdateLabelText(list, "FR_Gold/LB_Value", PerMinute(all));

    UIHelp::FillGrid(*UIHelp::GetChild(list, "Scrollview/grid"), Speeds(), [](Node& row, const PetSpeed& speed) {
        // An animal without a table row leaves the icon and name untouched; its figures are still
        // filled in.
        if (const auto animal = TableAnimals::Instance()[static_cast<uint32_t>(speed.typeId)]) {
            Util::SetItemIcon(*UIHelp::GetComponent<Sprite>(row, "FR_AnimalPanel/SP_Animal"), animal->goodsIcon);
            UIHelp::UpdateLabelText(row, "LB_Name", Util::GetLanguageStr(animal->name_id));
        }
        UIHelp::SetActive(row, "LB_SpeedUp", speed.isSpeeding);
        UIHelp::UpdateLabelText(row, "LB_Value", PerMinute(speed.persecGold));
        UIHelp::UpdateLabelText(row, "FR_Grow/LB_GrowLevel", ToText(speed.growthLevel));
    });
}
