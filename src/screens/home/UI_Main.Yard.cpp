/*
 * Fills the yard with animals and keeps their bubbles, signs and the decorations up to date.
 * RebuildYard restarts ShowPetsUIList, which goes through the points below tPetsParent, builds
 * missing figures and lets ShowPet enter each animal in _myPetList; the wishes are looked up after
 * that and lead on to RefreshPetShowGoodType. The other methods find animals in this list by
 * typeId. It is emptied at the start of a rebuild and fills over several frames, so a lookup in
 * between may find nothing.
 */
#include "screens/home/UI_Main.h"

#include "app/update/UpdateManager.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "engine/controls/ScrollBar.h"
#include "engine/effect/Puppet.h"
#include "engine/input/ClickListener.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/widget/Tween.h"
#include "features/room/UnitNotices.h"
#include "features/social/FriendVisitManager.h"
#include "screens/home/yard/EarningsPage.h"
#include "screens/home/yard/YardCoins.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/UnitSettings.h"
#include "tables/collections/PetTables.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/room/ItemTables.h"
#include "tutorial/Guiding.h"
#include "ui/kit/Boxes.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/goods/IdleIncome.h"
#include "util/goods/Items.h"

namespace {

// Grown forms have ids above _infiniteID, kHeroOffset higher than their base form. A base id comes
// back unchanged, so callers need not know which kind they hold.
int BaseForm(int typeId) { return typeId > GameDefines::_infiniteID ? typeId - kHeroOffset : typeId; }

/// The row in the pets' table; a grown form without one has that of its base form.
Maybe<const DataPetInfo> PetRow(int typeId)
{
    const TablePetInfo& pets = TablePetInfo::Instance();
    const auto own = pets.GetDataByTypeId(typeId);
    return own ? own : pets.GetDataByTypeId(BaseForm(typeId));
}

/// Puts an animal on its point; nothing for a kind that has no look.
Maybe<Node> MakePet(int typeId, Node& point)
{
    constexpr std::string_view kLooks = "YardAnimals";
    // Without the layout the point stays empty, and the next rebuild tries again because the point
    // still has no child.
    if (!LayoutLibrary::Instance().Usable(kLooks)) {
        return nullptr;
    }
    const std::vector<NodeTemplate>& looks = LayoutLibrary::Instance().Get(kLooks).children;
    // Looks are named by the id of the base form, so a grown animal has the same figure; the crown
    // set in ShowPet tells them apart.
    const auto look = std::ranges::find(looks, ToText(BaseForm(typeId)), &NodeTemplate::name);
    if (look == looks.end()) {
        Log::Error("The yard has no look for animal {0}", typeId);
        return nullptr;
    }
    return Build(*look, &point);
}

/// The tutorial has two animals wish for a toy.
bool WantsToyInLesson(int typeId)
{
    struct Lesson {
        Species animal;
        int chapter;
    };
    // A species may have several chapters; one that is running is enough to make the animal want a
    // toy.
    constexpr Lesson kLessons[] = { { Species::Sheep, 2700 }, { Species::Sheep, 2750 }, { Species::Elephant, 5100 },
        { Species::Elephant, 5150 } };
    return std::ranges::any_of(kLessons,
        [=](Lesson lesson) { return lesson.animal == Animals::Of(typeId) && Util::BGuidingType(lesson.chapter); });
}

}

// --- who is there

/// The animal of a point in the form that the yard's owner has; 0 when there is none.
int UI_Main::TypeShownAt(int point) const
{
    if (_isVisitingFrined) {
        // In a friend's yard the grown form is chosen by asking about the point's own id; the
        // result is still checked, so that 0 comes back when the friend has no data for it.
        const int typeId = FriendVisitManager::IshaveHeroType(point) ? point + kHeroOffset : point;
        return FriendVisitManager::GetActorTypeData(typeId) ? typeId : 0;
    }
    // The first id that the player owns wins, so at a point named after a base form the grown
    // animal goes before the base one.
    for (const int typeId : { point + kHeroOffset, point - kHeroOffset, point }) {
        if (PlayerUnits::Instance()._newActorDic.Contains(typeId)) {
            return typeId;
        }
    }
    return 0;
}

/// Two at once would list animals twice.
void UI_Main::RebuildYard(bool isResetSkelda)
{
    _rebuild.Stop();
    _rebuild = StartRoutine(ShowPetsUIList(isResetSkelda));
}

/// One new animal in two frames, so that the screen opens without a jerk.
Routine UI_Main::ShowPetsUIList(bool isResetSkelda)
{
    // Kept to notice after each wait whether the player has moved to another yard or gone home.
    const Ptr<FriendInteractionInfo> visit = Visit();
    _myPetList.clear();
    for (size_t i = 0; i < tPetsParent.GetNode().ChildCount(); ++i) {
        const Ref<Node> point = *tPetsParent.GetNode().Child(i);
        // The name of a point is the id of its animal; a name that is no number is read as 0.
        const int typeId = TypeShownAt(NumberOr<int>(point->Name(), 0));
        point->SetActive(typeId > 0 && !GameConfige::GameHideMainAnimal);
        // A figure is built just for an empty point. When all are in place the loop runs through
        // without a wait.
        if (typeId > 0 && point->ChildCount() == 0 && MakePet(typeId, *point)) {
            co_await NextFrame();
            co_await NextFrame();
            if (Visit() != visit) {
                co_return; // the guest has left meanwhile
            }
        }
        // Tested again because MakePet can fail, and Child(0) would then not exist.
        if (typeId > 0 && point->ChildCount() > 0) {
            ShowPet(*point->Child(0), typeId, isResetSkelda);
        }
    }
    Coins().ShowAllGetGold(true); // only now all have their say
    // The wishes are awaited before the list is sorted. Until then it has the order of the points,
    // afterwards that of the ids.
    co_await Ended(StartRoutine(DelayCheckPassivity()));
    std::ranges::sort(_myPetList, {}, &UIMainActorInfo::typeId);
}

std::string UI_Main::NickName(int typeId) const
{
    if (_isVisitingFrined) {
        // The result is used unchecked: typeId has to come from TypeShownAt, which returns a
        // friend's animal only if it has data.
        return FriendVisitManager::GetActorTypeData(typeId)->nickName();
    }
    const auto row = PetRow(typeId);
    return row ? Kit::Words(row->nameId) : std::string();
}

void UI_Main::ShowPet(View pet, int typeId, bool isResetSkelda)
{
    // Figures are reused by later rebuilds, possibly for the other form of the animal, so the name
    // is set each time.
    pet.GetNode().SetName(ToText(typeId));
    pet.Show(!GameConfige::GameHideMainAnimal).Get<Visibility>()->isActor = true;
    const UIMainActorInfo info { .typeId = typeId,
        .actorObj = pet,
        .awardBtn = pet["Award"],
        .passivityBtn = pet["Needs"],
        .redNoticeBtn = pet["FR_RedNotice"],
        .likeTween = pet["FR_LikeTween"].Hide() };
    // Without the reset a motion under way goes on, which is what EventRefreshShowPets asks for.
    if (isResetSkelda) {
        PlaySkelda(pet, false);
    }
    pet["SP_Crown"].Show(typeId != BaseForm(typeId));
    pet["NickName"].Literal(NickName(typeId));
    pet["PetSprite"].Click(OnPetClick);
    info.awardBtn.Click([this, info] { Coins().OnOnHookAwardClick(info); });
    // Looks the entry up at the click instead of keeping `info`, because passivityId and
    // showGoodType are filled in after this method has run.
    info.passivityBtn.Click([this, typeId] {
        if (const Maybe<UIMainActorInfo> now = GetActioInfoByTypeId(typeId)) {
            OnOnHookNeedsClick(*now);
        }
    });
    // In a friend's yard there is nothing to collect, so the sweep is not set up either.
    if (_isVisitingFrined) {
        info.awardBtn.Hide();
        info.redNoticeBtn.Hide();
    } else {
        info.redNoticeBtn.Click([this, typeId] { ShowPetDetailInfoNew(typeId); });
        RegisterFastCollection(info);
    }
    _myPetList.push_back(info);
}

/// A finger that rests on one animal may then sweep over the others.
void UI_Main::RegisterFastCollection(const UIMainActorInfo& pet)
{
    ClickListener& touch = ClickListener::On(pet.actorObj["PetSprite"].GetNode());
    touch.onPress.Set(Callback<Node&, bool>(this, [this](Node&, bool pressed) { OnPressPets(pressed); }));
    // The handler stays in place all the time; bFastCollection decides whether passing over an
    // animal collects from it.
    touch.onDragOver.Set(Callback<Node&, Node&>(this, [this, pet] {
        if (bFastCollection) {
            Coins().OnDragPets(pet);
        }
    }));
}

// Once set, the trigger stays set: letting go does not clear it here.
void UI_Main::OnPressPets(bool pressed) { tFastCollectionTrigger = tFastCollectionTrigger || pressed; }

/// An animal's motions differ in the last word of their names: "animal_idle", "animal_hang_interaction".
void UI_Main::PlaySkelda(View pet, bool isInteraction)
{
    constexpr float kClose = 1.2f;
    // An animal that plays is drawn 1.2 times as large; the call with false brings it back to 1.
    pet.GetNode().SetScale(isInteraction ? kClose : 1);
    if (const Maybe<Puppet> puppet = pet.GetNode().GetBelow<Puppet>()) {
        std::vector<std::string> words = Text::Split(puppet->Current(), "_");
        const bool known = words.size() == 2 || words.size() == 3;
        if (known) {
            // Replaces the last word alone: "animal_hang_interaction" becomes "animal_hang_idle".
            // A name of one word or of four is not known, and an empty name is passed on instead.
            words.back() = isInteraction ? "interaction" : "idle";
        }
        puppet->SetAnimation(0, known ? Text::Join(words, "_") : std::string(), true);
    }
}

Maybe<UIMainActorInfo> UI_Main::GetActioInfoByTypeId(int typeId)
{
    const auto found = std::ranges::find(_myPetList, typeId, &UIMainActorInfo::typeId);
    // Null when the animal is not listed, which also happens while a rebuild is still filling the
    // list, so callers have to test it.
    return found != _myPetList.end() ? Maybe<UIMainActorInfo>(*found) : nullptr;
}

void UI_Main::EventRefreshShowPets()
{
    if (GetNode().ActiveInTree()) {
        RebuildYard(false);
    }
    // An open details page shows the same animal's data and is filled again with it.
    if (selectActorId != 0 && tPetdetailInfoNew.Shown()) {
        ShowPetDetailInfoNew(selectActorId);
    }
    ShowGrowth();
}

void UI_Main::ShowGrowth() { tPetRaiseBtns["FR_Total/FR_Grow/LB_GrowLevel"].Number(Util::AllPetGrowLevel()); }

// --- what they need and earn

void UI_Main::RefreshPetShowGoodType()
{
    // These needs and earnings are the player's own; on a visit DelayCheckPassivity sets the
    // bubbles itself.
    if (_isVisitingFrined) {
        return;
    }
    double coins = 0; // a second
    for (UIMainActorInfo& pet : _myPetList) {
        coins += Util::GetAnimalHangUpMoneyPerSec(pet.typeId);
        const PetShowGoodType want = Util::GetShowPetGoodType(pet.typeId);
        // The tutorial's wish goes before the real need, since its steps count on the toy bubble
        // being there.
        pet.showGoodType = WantsToyInLesson(pet.typeId) ? PetShowGoodType::Toys : want;
        ShowWant(pet);
    }
    tPetRaiseBtns["FR_Total/LB_Gold"].Text("+" + Util::PetMoneyConvert(Util::CoinsOfAMinute(coins)));
}

void UI_Main::ShowWant(UIMainActorInfo& pet)
{
    constexpr int kFood = 2281505, kFoodOfOthers = 2281202, kWater = 2281606; // items
    pet.redNoticeBtn.Show(Util::GetRedNoticeById(pet.typeId));
    switch (pet.showGoodType) {
    case PetShowGoodType::Food: {
        const auto row = PetRow(pet.typeId);
        // An animal whose row has type 1 gets the first food; other types, and an animal without a
        // row, get the second.
        ShowNeed(pet, row && row->type == 1 ? kFood : kFoodOfOthers);
        break;
    }
    case PetShowGoodType::Water:
        ShowNeed(pet, kWater);
        break;
    case PetShowGoodType::Toys:
        // The wish takes the place of the award button, as food and water do in ShowNeed.
        pet.awardBtn.Hide();
        if (Animals::Of(pet.typeId) == Species::Sheep) { // the tutorial's finger points at it at once
            pet.passivityBtn.Show();
            pet.passivityBtn.Get<TweenScale>()->SetProgress(1);
        }
        ShowWish(pet);
        break;
    default:
        // With no need the bubble goes; the award button is left as it is.
        ControllerTweenHide(pet.passivityBtn);
        break;
    }
}

void UI_Main::ShowNeed(UIMainActorInfo& pet, int itemId)
{
    pet.awardBtn.Hide();
    ControllerTweenPlay(pet.passivityBtn, false);
    const View bubble = pet.passivityBtn;
    // The same bubble also serves wishes, which come with a number; food and water do without it.
    bubble["FR_Progress"].Hide();
    bubble["bg/LB_Num"].Hide();
    if (const auto item = TableItem::Instance()[static_cast<uint32_t>(itemId)]) {
        bubble["bg/FR_Icons"].Picture(item->icon);
    }
}

/// Animals that earn faster for a while carry a sign.
void UI_Main::RefreshPetSpeedState()
{
    constexpr const char* kSign = "SpeedUp";
    bool changed = false;
    for (const UIMainActorInfo& pet : _myPetList) {
        if (!pet.actorObj) {
            continue;
        }
        const bool fast = Util::IsSpeedingUp(pet.typeId);
        // The sign itself is the record of the last state, so no flag has to be kept for each
        // animal.
        const Maybe<Node> sign = pet.actorObj.GetNode().Find(kSign);
        if (fast && !sign) {
            Node& added = tSpeedUp.GetNode().Copy(&pet.actorObj.GetNode());
            added.SetName(kSign);
            added.SetActive(true);
        } else if (!fast && sign) {
            sign->Destroy();
        }
        changed = changed || fast != (sign != nullptr);
    }
    // The open page is drawn again just when at least one animal has started or stopped earning
    // faster.
    if (const Maybe<EarningsPage> list = tPetMoneyMake.Get<EarningsPage>(); changed && list && tPetMoneyMake.Shown()) {
        list->ShowPetMoneyMakeUI();
    }
}

// --- decorations

void UI_Main::DecorationUpdate()
{
    const Ints owned = Visit() ? Visit()->decorationList : PlayerBag::Instance().decorationList;
    // Takes the list and leaves it empty, so a new decoration is lit and scrolled to once and not
    // on each update.
    const Ints bought = std::exchange(GameConfige::decorationList, {});
    bool scrolled = false;
    for (size_t i = 0; i < tDecoration.GetNode().ChildCount(); ++i) {
        const Maybe<Node> decoration = tDecoration.GetNode().Child(i);
        const int id = TableAchieveShop::Instance().GetDataIdByIcon(decoration->Name());
        // 0 means that no row of the table has this node's name as its icon; such a node is left
        // untouched.
        if (id == 0) {
            continue;
        }
        decoration->SetActive(std::ranges::count(owned, id) > 0);
        // From here on it is about decorations that are both owned and just bought.
        if (!decoration->Active() || std::ranges::count(bought, id) == 0) {
            continue;
        }
        if (const Maybe<Node> light = decoration->Find("FR_NewLight")) {
            light->SetActive(true);
        }
        RestartTweensBelow(*decoration);
        // The exchange returns the old value, so the first new decoration in the order of the
        // nodes moves the view and a second one does not pull it away.
        if (!std::exchange(scrolled, true)) {
            _uiScrollBar->SetValue(TableAchieveShop::Instance()[static_cast<uint32_t>(id)]->position);
        }
    }
}
