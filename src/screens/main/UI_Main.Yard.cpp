/*
 * Fills the yard of the home screen with the animals that the player owns, their needs, their
 * earnings and the decorations. ShowPetsUIList walks the points below tPetsParent, lets ShowPet
 * dress the node of an owned animal, and gathers the results in _myPetList. RefreshPetShowGoodType
 * and RefreshPetSpeedState work on that list, so they know only the animals gathered so far. While
 * _isVisitingFrined holds, the award and notice buttons stay hidden and no needs are worked out.
 * DecorationUpdate stands apart and compares the owned decorations with those just bought.
 */
#include "screens/main/UI_Main.h"

#include "app/GameConfige.h"
#include "core/PetRecords.h"
#include "core/UnitData.h"
#include "engine/effect/Puppet.h"
#include "engine/input/ClickListener.h"
#include "engine/widget/ScrollBar.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "tables/ItemTables.h"
#include "tables/ModeShopTables.h"
#include "tables/PetTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIHelp.h"
#include "util/Costs.h"
#include "util/IdleIncome.h"
#include "util/ItemLook.h"
#include "util/Language.h"
#include "util/RedPoints.h"
#include "util/Time.h"

namespace {

constexpr int kGrownForm = 10000; // from an animal's type to that of its hero form

bool Owns(int typeId) { return PlayerData::Instance().GetActorIsUnlock(typeId); }

/// The row in the pets' table; both forms share it.
Maybe<const DataPetInfo> PetRow(int typeId)
{
    // Both 101 and 10101 find the row whose typeId is 101, since the second test adds kGrownForm
    // to the row's number. For an unknown type nothing comes back, so callers test the result.
    return TablePetInfo::Instance().First(
        [=](const DataPetInfo& row) { return row.typeId == typeId || row.typeId + kGrownForm == typeId; });
}

}

// --- who is there

/// The animal of a point in the form that the player has; 0 when there is none.
int UI_Main::TypeShownAt(int point) const
{
    // The first owned type wins, so the order decides which form is seen. A point named 101 asks
    // for 10101, then for -9899, and for 101 last; who owns both 101 and 10101 sees 10101.
    for (const int typeId : { point + kGrownForm, point - kGrownForm, point }) {
        if (Owns(typeId)) {
            return typeId;
        }
    }
    return 0;
}

/// One animal in two frames, so that the screen opens without a jerk.
Routine UI_Main::ShowPetsUIList(bool isResetSkelda)
{
    // The list is rebuilt over several frames, so until the routine ends a lookup can miss animals
    // whose points are still to come.
    _myPetList.clear();
    for (size_t i = 0; i < tPetsParent->ChildCount(); ++i) {
        const Ref<Node> point = *tPetsParent->Child(i);
        const int typeId = TypeShownAt(NumberOr<int>(point->Name(), 0));
        // Has to be read before SetActive below overwrites the state. Only a point that was hidden
        // costs the two frames; a refresh of animals already on view does not wait for them.
        const bool appears = typeId > 0 && !point->Active();
        point->SetActive(typeId > 0 && !GameConfige::GameHideMainAnimal);
        if (typeId > 0) {
            ShowPet(*point, typeId, isResetSkelda);
        }
        if (appears) {
            co_await NextFrame();
            co_await NextFrame();
        }
    }
    // The needs come after DelayCheckPassivity has ended and the list is complete, because the sum
    // of the earnings runs over all of it.
    co_await Ended(StartRoutine(DelayCheckPassivity()));
    RefreshPetShowGoodType();
    std::ranges::sort(_myPetList, {}, &UIMainActorInfo::typeId);
}

// Dresses the first child of a point as the given animal, wires its buttons and appends it to
// _myPetList. It does not look for an older entry, so the caller has to empty the list first or
// the animal would be counted twice.
void UI_Main::ShowPet(Node& point, int typeId, bool isResetSkelda)
{
    Node& pet = *point.Child(0);
    pet.SetName(ToText(typeId));
    const auto part = [&](std::string_view name) { return Ref<Node>(UIHelp::GetChild(pet, name).Get()); };
    const UIMainActorInfo info { .typeId = typeId,
        .actorObj = pet,
        .awardBtn = part("Award"),
        .passivityBtn = part("Needs"),
        .redNoticeBtn = part("FR_RedNotice"),
        .likeTween = part("FR_LikeTween") };
    // Without the reset, a running animation and its scale carry on undisturbed, as in the refresh
    // by EventRefreshShowPets.
    if (isResetSkelda) {
        PlaySkelda(pet, false);
    }
    if (const auto row = PetRow(typeId)) {
        UIHelp::UpdateLabelText(pet, "NickName", Util::GetLanguageStr(row->nameId));
    }
    info.likeTween->SetActive(false);
    // These two lines can only switch off: a hidden button stays hidden, and on a visit both
    // disappear.
    info.awardBtn->SetActive(!_isVisitingFrined && info.awardBtn->Active());
    info.redNoticeBtn->SetActive(!_isVisitingFrined && info.redNoticeBtn->Active());
    UIHelp::RegEvent(pet, "Award", Callback<Node&>::Of<&UI_Main::OnOnHookAwardClick>(this));
    UIHelp::RegEvent(pet, "Needs", Callback<Node&>::Of<&UI_Main::OnOnHookNeedsClick>(this));
    UIHelp::RegEvent(pet, "FR_RedNotice", Callback<Node&>(this, [this, typeId] { ShowPetDetailInfoNew(typeId); }));
    ClickListener& touch = ClickListener::On(*part("PetSprite"));
    touch.onPress.Set(Callback<Node&, bool>(this, [this](Node&, bool pressed) { OnPressPets(pressed); }));
    touch.onDragOver.Set(Callback<Node&, Node&>(this, [this](Node& over, Node&) { OnDragPets(*over.Parent()); }));
    _myPetList.push_back(info);
}

// A latch: a press in the player's own yard sets the flag, and neither a release nor a press on a
// visit takes it back.
void UI_Main::OnPressPets(bool pressed)
{
    tFastCollectionTrigger = tFastCollectionTrigger || (pressed && !_isVisitingFrined);
}

void UI_Main::PlaySkelda(Node& pet, bool isInteraction)
{
    constexpr float kClose = 1.2f;
    pet.SetScale(isInteraction ? kClose : 1);
    // An animal without a Puppet below it changes its scale only.
    if (const Maybe<Puppet> puppet = pet.GetBelow<Puppet>()) {
        puppet->SetAnimation(0, isInteraction ? "animal_interaction" : "animal_idle", true);
    }
}

// Searches from the front, so it also works before the list has been sorted. The result is null
// for an animal that is not in the list.
Maybe<UIMainActorInfo> UI_Main::GetActioInfoByTypeId(int typeId)
{
    const auto found = std::ranges::find(_myPetList, typeId, &UIMainActorInfo::typeId);
    return found != _myPetList.end() ? Maybe<UIMainActorInfo>(*found) : nullptr;
}

void UI_Main::EventRefreshShowPets()
{
    // A hidden yard starts no routine. The open detail panel and the label of the total growth
    // below are brought up to date in either case.
    if (GetNode().ActiveInTree()) {
        StartRoutine(ShowPetsUIList(false));
    }
    if (selectActorId != 0 && tPetdetailInfoNew->Active()) {
        ShowPetDetailInfoNew(selectActorId);
    }
    UIHelp::UpdateLabelText(tPetRaiseBtns.Get(), "FR_Total/FR_Grow/LB_GrowLevel", ToText(Util::AllPetGrowLevel()));
}

// --- what they need and earn

void UI_Main::RefreshPetShowGoodType()
{
    constexpr int kFood = 2281505, kFoodOfOthers = 2281202, kWater = 2281606; // items
    constexpr int kMinute = 60;
    // On a visit the entries keep the showGoodType they have, and the label of the earnings is
    // left alone.
    if (_isVisitingFrined) {
        return;
    }
    float coins = 0; // a second
    for (UIMainActorInfo& pet : _myPetList) {
        coins += Util::GetAnimalHangUpMoneyPerSec(pet.typeId);
        // A toy that the lesson asks for outranks the need that the animal would show otherwise.
        pet.showGoodType = NewbeeGuide::Instance().WantsToyInLesson(pet.typeId) ? PetShowGoodType::Toys
                                                                                : Util::GetShowPetGoodType(pet.typeId);
        pet.redNoticeBtn->SetActive(false);
        switch (pet.showGoodType) {
        case PetShowGoodType::Food: {
            const auto row = PetRow(pet.typeId);
            // An animal without a row in the pets' table gets kFoodOfOthers too.
            ShowNeed(pet, row && row->type == 1 ? kFood : kFoodOfOthers);
            break;
        }
        case PetShowGoodType::Water:
            ShowNeed(pet, kWater);
            break;
        case PetShowGoodType::Toys:
            pet.awardBtn->SetActive(false);
            ControllerTweenPlay(*pet.passivityBtn, false);
            break;
        // The bubble goes, but the award button keeps its state; the three needs above hide it.
        default:
            ControllerTweenHide(*pet.passivityBtn);
            break;
        }
    }
    // The fractions are cut only after the step from a second to a minute: 0.51 a second makes
    // 30.6 and shows 30, where cutting first would leave 0.
    UIHelp::UpdateLabelText(
        tPetRaiseBtns.Get(), "FR_Total/LB_Gold", "+" + Util::PetMoneyConvert(static_cast<int64_t>(coins * kMinute)));
}

// Swaps the award button for the bubble and strips the bubble of progress and number, so that the
// icon remains. If the item is not in the table, the icon keeps its last picture.
void UI_Main::ShowNeed(UIMainActorInfo& pet, int itemId)
{
    pet.awardBtn->SetActive(false);
    ControllerTweenPlay(*pet.passivityBtn, false);
    const Maybe<Node> bubble = pet.passivityBtn.Get();
    UIHelp::SetActive(bubble, "FR_Progress", false);
    UIHelp::SetActive(bubble, "bg/LB_Num", false);
    if (const auto item = TableItem::Instance()[static_cast<uint32_t>(itemId)]) {
        Util::SetItemIcon(*UIHelp::GetComponent<Sprite>(bubble, "bg/FR_Icons"), item->icon);
    }
}

/// Animals that earn faster for a while carry a sign.
void UI_Main::RefreshPetSpeedState()
{
    constexpr const char* kSign = "SpeedUp";
    const DateTime now = Util::GetCurrentDateTime();
    const auto runs = [&](const Ptr<HuangUpMoneyInfo>& piece) {
        // Both ends are excluded: a piece of 30 seconds from 12:00:00 does not run at 12:00:00 or
        // at 12:00:30, but does in between. One running piece is enough for the sign.
        return piece->duration >= 1 && piece->startTime < now && now < piece->startTime.AddSeconds(piece->duration);
    };
    bool changed = false;
    for (const UIMainActorInfo& pet : _myPetList) {
        if (!pet.actorObj || !PlayerData::Instance().actorHangupMoneyDic.Contains(pet.typeId)) {
            continue;
        }
        const bool fast = std::ranges::any_of(PlayerData::Instance().actorHangupMoneyDic.Get(pet.typeId), runs);
        const Maybe<Node> sign = pet.actorObj->Find(kSign);
        if (fast && !sign) {
            Node& added = tSpeedUp->Copy(pet.actorObj.Get());
            // Find above goes by this name on the next call; without it another copy would be hung
            // on the animal each time.
            added.SetName(kSign);
            added.SetPosition({});
            added.SetActive(true);
        } else if (!fast && sign) {
            sign->Destroy();
        }
        // The sign was looked up before the branches, so an animal that has just received one
        // counts as changed.
        changed = changed || fast != (sign != nullptr);
    }
    // The panel of earnings is redrawn only when some sign came or went, and only while it is
    // open.
    if (changed && tPetMoneyMake->Active()) {
        ShowPetMoneyMakeUI();
    }
}

// --- decorations

void UI_Main::DecorationUpdate()
{
    const std::vector<int>& owned = PlayerData::Instance().decorationList;
    // Takes the purchases and leaves an empty list behind, so a decoration is celebrated by one
    // call and not again by the next.
    const Ints bought = std::exchange(GameConfige::decorationList, {});
    bool scrolled = false;
    for (size_t i = 0; i < tDecoration->ChildCount(); ++i) {
        const Maybe<Node> decoration = tDecoration->Child(i);
        // The link between scene and table is the name: a node belongs to the row whose icon has
        // the same text. Nodes without such a row keep their state.
        const auto row = TableAchieveShop::Instance().First(
            [&](const DataAchieveShop& each) { return each.icon == decoration->Name(); });
        if (!row) {
            continue;
        }
        const int id = static_cast<int>(row->id);
        decoration->SetActive(std::ranges::count(owned, id) > 0);
        if (!decoration->Active() || std::ranges::count(bought, id) == 0) {
            continue;
        }
        if (const Maybe<Node> light = decoration->Find("FR_NewLight")) {
            light->SetActive(true);
        }
        RestartTweensBelow(*decoration);
        // With several purchases the bar moves once, to the first in the order of the nodes; later
        // ones would otherwise pull it away again.
        if (!std::exchange(scrolled, true)) {
            _uiScrollBar->SetValue(row->position);
        }
    }
}
