/*
 * Handles the wishes of the animals in the yard, the player's own as well as those of a friend
 * being visited. DelayCheckPassivity matches wishes to the entries of _myPetList, and a click on a
 * bubble goes through OnOnHookNeedsClick to SetPassivityAsk, which puts an ask on
 * needProgressInfoList and starts SendWishAward. That routine plays the scene first and then sends
 * the request. While an ask is on the list it keeps the animal from being asked twice and holds
 * back one piece of the item. An award event or the answer for a friend's animal ends in
 * GiveThanks.
 */
#include "screens/home/UI_Main.h"

#include "core/EventManager.h"
#include "core/events/Tutorial.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerHome.h"
#include "engine/controls/ScrollBar.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Sprite.h"
#include "features/UnLockType.h"
#include "features/missions/Unlocking.h"
#include "features/social/FriendVisitManager.h"
#include "features/social/PlayerDisplayInfo.h"
#include "net/requests/CollectionRequests.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/MissionRequests.h"
#include "protocol/MessageEvents.h"
#include "screens/home/yard/ItemFlight.h"
#include "screens/home/yard/YardCoins.h"
#include "screens/shops/UIExchangeOpenParam.h"
#include "settings/PetSettings.h"
#include "tables/collections/PetTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"
#include "tutorial/Guiding.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/ClickBlock.h"
#include "ui/kit/Kit.h"
#include "util/Messages.h"
#include "util/Time.h"
#include "util/text/TextTools.h"

namespace {

/// 0 for a wish without a row.
int WishedItem(const UIMainActorInfo& pet)
{
    const auto wish = TablePassivityNeed::Instance()[static_cast<uint32_t>(pet.passivityId)];
    // SetPassivityAsk and ShowPetDetailLike both take 0 to mean that there is nothing to grant.
    return wish ? wish->needItemId : 0;
}

// While either guide runs, SendWishAward holds back clicks and ShowPassivityGet reports the end of
// the scene.
bool WishIsTaught() { return Util::BGuidingType(2700) || Util::BGuidingType(2750); }

void FillWishBubble(View bubble, int itemId)
{
    // An item without a row leaves the old icon in the bubble; the number below is set all the
    // same.
    if (const auto item = TableItem::Instance()[static_cast<uint32_t>(itemId)]) {
        bubble["FR_Icons"].Picture(item->icon);
    }
    // A wish is for a single piece, so owning none is what turns the number coral.
    bubble["LB_Num"].Show().Text("x1").Tint(Kit::Owned(itemId) < 1 ? "coral" : "paper");
}

std::string NameInItsColour(int itemId)
{
    const auto item = TableItem::Instance()[static_cast<uint32_t>(itemId)];
    const std::string name = Kit::ItemName(itemId);
    // An item without a row is treated as colour 0 and gets its plain name.
    switch (item ? item->itemColor : 0) {
    case 6:
        return Util::GetRedStr(name);
    case 5:
        return Util::GetOrangeStr(name);
    case 4:
        return Util::GetPurpleStr(name);
    case 3:
        return Util::GetBlueStr(name);
    default:
        return name;
    }
}

/// The market has it; or the player turns the wish down, if it is one of his own animals.
void OfferMarketForWish(int itemId, int wishId, bool isVisitFriend)
{
    constexpr int kLacksItem = 530037, kDecline = 3311;
    // While the exchange shop is locked there is no question at all, and so no way to turn the
    // wish down from here.
    if (!Util::IsUnlockFunctionAndTips(UnLockType::ExchangeShop, false)) {
        return;
    }
    // Captures by value, since the player answers after this function has returned.
    const auto openMarket = [=] {
        auto market = MakePtr<UIExchangeOpenParam>();
        market->wishItemId = itemId;
        market->isVisitFriend = isVisitFriend;
        OpenScreen(UIID_ExchangeShop, market);
    };
    const auto turnDown = [=] {
        // For a friend's animal the same choice sends nothing. The request takes the id of the
        // wish, not that of the animal.
        if (!isVisitFriend) {
            NetManager::RequestUpdatePassivity(2, 0, wishId);
        }
    };
    Util::ShowMessageYesNo(TipType::OkayAndCancel,
        Kit::Words(kLacksItem, "[FF0000FF]" + Kit::ItemName(itemId) + "[-]", 1), "", Kit::Words(kDecline), openMarket,
        {}, turnDown);
}

/// The strongest speed-up that a meal has just brought, or brings in a moment; 0 for none.
float NewSpeedUp(int typeId)
{
    constexpr int kSoon = 5; // seconds
    const DateTime now = Util::GetCurrentDateTime();
    const auto pieces = PlayerHome::Instance().actorHangupMoneyDic.Get(typeId);
    // Searches from the back, so the last match in the list decides. A piece counts if it has not
    // run out and starts within five seconds: at second 100, one that starts at 103 for 60 seconds
    // counts, one that starts at 106 does not, nor does one that ended at 90.
    const auto found = std::find_if(pieces.rbegin(), pieces.rend(), [&](const Ptr<HuangUpMoneyInfo>& piece) {
        return piece->duration > 0 && piece->startTime.AddSeconds(piece->duration) > now
            && piece->startTime <= now.AddSeconds(kSoon);
    });
    return found == pieces.rend() ? 0 : (*found)->rate;
}

void TellSpeedUp(int typeId)
{
    constexpr int kFaster = 530136;
    const auto animal = TableAnimals::Instance()[static_cast<uint32_t>(typeId)];
    if (const float rate = NewSpeedUp(typeId); rate > 0 && animal) {
        Kit::Say(Kit::Words(kFaster, Kit::Words(animal->name_id), Format("{0:0.##%}", rate)));
    }
}

/// The wish of a friend's animal is met. False when the player has left that yard.
bool PassivityBack(int hostId, int typeId)
{
    const auto yard = FriendVisitManager::friendInteractionInfo;
    // The answer may arrive when the player is already in another yard or at home; it must not be
    // booked on that one.
    if (!yard || yard->userId != hostId) {
        return false;
    }
    FriendVisitManager::RemovePassivity(typeId);
    ++yard->beHelpCount;
    return true;
}

}

// --- who wishes for what

void UI_Main::EventRefreshPassivity()
{
    // The routine is started just while the screen is active; an event that comes at another time
    // is dropped here.
    if (GetNode().ActiveInTree()) {
        StartRoutine(DelayCheckPassivity());
    }
}

Routine UI_Main::DelayCheckPassivity()
{
    co_await NextFrame();
    // The visit can end during the frame of waiting, and the code below dereferences Visit()
    // without a further test.
    if (_isVisitingFrined && !Visit()) {
        co_return; // the guest has left meanwhile
    }
    passivityList = _isVisitingFrined ? Visit()->passivityList : PlayerHome::Instance().petPassivityList;
    if (_isVisitingFrined) {
        const int most = GameDefines::HelpFriendMaxCount;
        // Shows the helps that are left. With a limit of 5 and 2 used it reads "3/5"; the min
        // keeps 7 used at "0/5" instead of a negative number.
        tVisitFriendParent["HelpLabel"].Text(
            Format("{0}/{1}", most - std::min(most, FriendVisitManager::helpFrinedCount), most));
        // When this friend has been helped often enough, the emptied list gives each animal the id
        // 0, and the loop below then hides their bubbles.
        if (Visit()->beHelpCount >= GameDefines::FriendBeHelpMaxCount) {
            passivityList.clear();
        }
    }
    for (UIMainActorInfo& pet : _myPetList) {
        // Reset first, so that a wish that is gone from the list does not linger on the animal.
        pet.passivityId = 0;
        for (const Ptr<PetPassivityInfo>& wish : passivityList) {
            // Keeps the earlier id when the wish belongs to another animal; of two wishes for the
            // same animal the later one wins.
            pet.passivityId = wish->typeId == pet.typeId ? wish->id : pet.passivityId;
        }
        if (_isVisitingFrined && pet.passivityId == 0) {
            pet.passivityBtn.Hide();
        } else if (_isVisitingFrined) {
            ShowWish(pet);
        }
    }
    // In the player's own yard this decides the bubbles, and it needs the new ids for that; on a
    // visit it returns at once. It also has to run before ShowPetDetailLike, which reads the
    // showGoodType set by it.
    RefreshPetShowGoodType();
    ShowPetDetailLike();
}

void UI_Main::ShowWish(const UIMainActorInfo& pet)
{
    FillWishBubble(pet.passivityBtn, WishedItem(pet));
    ControllerTweenPlay(pet.passivityBtn, false);
}

void UI_Main::ShowPetDetailLike()
{
    const Maybe<UIMainActorInfo> pet = GetActioInfoByTypeId(selectActorId);
    const View bubble = tPetdetailLike["Needs"];
    if (bubble.Show(pet && pet->showGoodType == PetShowGoodType::Toys && WishedItem(*pet) > 0).Shown()) {
        FillWishBubble(bubble, WishedItem(*pet));
        // The click keeps its own copy of the entry, because _myPetList is cleared with each
        // rebuild.
        bubble.Click([this, pet = *pet] { SetPassivityAsk(pet, true); });
    }
}

/// Arrows point at animals with a wish whose bubbles lie outside the view.
void UI_Main::RefreshPassivityDirection()
{
    tPassivityLeft.Show(WishWaitsBeyond(-1));
    tPassivityRight.Show(WishWaitsBeyond(1));
}

/// `side` is -1 for the left, 1 for the right.
bool UI_Main::WishWaitsBeyond(float side) const
{
    return std::ranges::any_of(_myPetList, [side](const UIMainActorInfo& pet) {
        const Node& bubble = pet.passivityBtn.GetNode();
        // Positions are measured from the middle of the interface, and `side` turns the left into
        // positive numbers. With a width of 1000, a bubble at x = -620 gives 620 > 500 for the
        // left and -620 for the right. A hidden bubble does not count.
        return pet.passivityId > 0 && bubble.ActiveInTree()
            && Interface::Root().ToLocal(bubble.WorldPosition()).x * side > Interface::Size().x / 2;
    });
}

void UI_Main::ScrollYard(float side)
{
    constexpr float kStep = 0.36f;
    // One step moves 0.36 of the whole range, held within its ends: from 0.8 to the right it stops
    // at 1 and not at 1.16.
    _uiScrollBar->SetValue(std::clamp(_uiScrollBar->Value() + side * kStep, 0.f, 1.f));
}

// --- granting one

void UI_Main::OnOnHookNeedsClick(const UIMainActorInfo& pet)
{
    // Holds a copy of the entry, so the kind of need tested on arrival is the one at the time of
    // the click.
    const ActionCallback thanks(this, [this, pet] {
        ControllerTweenHide(pet.passivityBtn);
        ControllerTweenPlay(pet.likeTween, true);
        if (pet.showGoodType == PetShowGoodType::Food) {
            TellSpeedUp(pet.typeId);
        }
    });
    if (pet.showGoodType == PetShowGoodType::Water) {
        // The coins fly at the click, without waiting for the answer; the thanks do wait for it.
        Coins().FlyFrom(pet.passivityBtn);
        Send([&] { NetManager::RequestGetWaterRequestAward(pet.typeId, thanks); });
    } else if (pet.showGoodType == PetShowGoodType::Food) {
        // On a visit RefreshPetShowGoodType does not set the kind of need, so there the visit
        // itself is enough to reach GrantWish.
        Send([&] { NetManager::RequestGetFoodRequestAward(pet.typeId, thanks); });
    } else if (pet.showGoodType == PetShowGoodType::Toys || _isVisitingFrined) {
        GrantWish(pet);
    }
}

void UI_Main::GrantWish(const UIMainActorInfo& pet)
{
    constexpr int kHelpsUsedUp = 530183;
    // At the limit the player is asked first, and the wish goes on from the callback of that
    // question.
    if (_isVisitingFrined && FriendVisitManager::helpFrinedCount >= GameDefines::HelpFriendMaxCount) {
        Kit::Ask(Kit::Words(kHelpsUsedUp), { this, [this, pet] { SetPassivityAsk(pet, false); } });
    } else {
        SetPassivityAsk(pet, false);
    }
}

void UI_Main::SetPassivityAsk(const UIMainActorInfo& pet, bool isDetail)
{
    const int itemId = WishedItem(pet);
    const auto isHis = [&](const Ptr<PetNeedsProgressInfo>& ask) { return ask->typeId == pet.typeId; };
    // One ask for each animal at a time; further clicks during the scene end here.
    if (itemId == 0 || std::ranges::any_of(needProgressInfoList, isHis)) {
        return;
    }
    // Pieces promised to asks under way are still counted as owned, so they are set off here. With
    // 2 owned and 1 promised the wish goes on; with 1 owned and 1 promised the market is offered.
    if (Kit::Owned(itemId) <= std::ranges::count(needProgressInfoList, itemId, &PetNeedsProgressInfo::itemId)) {
        OfferMarketForWish(itemId, pet.passivityId, _isVisitingFrined);
        return;
    }
    const View bubble = isDetail ? tPetdetailLike["Needs"] : pet.passivityBtn;
    const auto ask = MakePtr<PetNeedsProgressInfo>(
        PetNeedsProgressInfo { bubble["SP_Progress"].GetNode(), 0, itemId, pet.typeId, isDetail });
    // Must be on the list before the routine starts, as the routine takes a missing ask as a sign
    // to send nothing.
    needProgressInfoList.push_back(ask);
    StartRoutine(SendWishAward(ask, pet.actorObj));
}

/// The animal plays with its gift for a while. A block on clicks ends with this routine, whatever the server answers.
Routine UI_Main::SendWishAward(Ptr<PetNeedsProgressInfo> ask, View animal)
{
    constexpr float kPlays = 3, kFullBar = 114;
    // Read before the first wait, because the player may leave the yard during the scene. 0 stands
    // for the player's own yard.
    const int hostId = Host() ? Host()->role_id : 0;
    const View bar = *ask->needs->Parent();
    ClickBlock block;
    if (WishIsTaught()) {
        block.Hold(*this);
    }
    bar.Show();
    PlaySkelda(animal, !ask->isDetail);
    for (float played = 0; played < kPlays; played += Clock::Delta()) {
        ask->currentTime = hostId == 0 ? played : 0; // only one's own are granted after an interruption
        // The bar fills evenly: after 1.5 of 3 seconds it is 57 of 114 wide.
        ask->needs->Get<Sprite>()->SetWidth(kFullBar * played / kPlays);
        co_await NextFrame();
    }
    bar.Hide();
    PlaySkelda(animal, false);
    // If the ask is no longer on the list, it was dealt with elsewhere during the scene, and a
    // request now would be one too many.
    if (std::erase(needProgressInfoList, ask) == 0) {
        co_return;
    }
    if (hostId == 0) {
        NetManager::RequestWishAward(ask->typeId, ask->itemId);
    } else {
        NetManager::RequestFriendPassivity(hostId, ask->typeId, ask->itemId,
            [hostId, typeId = ask->typeId, screen = Ref<UI_Main>(this)](Ptr<ActionResult>) {
                using Visits = FriendVisitManager;
                // The order matters: the friend's yard is brought up to date even when this screen
                // is gone, and the screen is touched just if it still exists.
                if (PassivityBack(hostId, typeId) && screen) {
                    screen->GiveThanks(typeId, Visits::frientPassivityItemId, Visits::frientPassivityCount,
                        screen->tVisitFriendParent["HelpLabel"]);
                }
            });
    }
}

void UI_Main::RefreshPassivityGet(Maybe<EventParam> param)
{
    const Maybe<EventPassivityGet> award = param.As<EventPassivityGet>();
    if (award && award->itemId > 0 && award->count > 0) {
        GiveThanks(award->typeId, award->itemId, award->count, tBagButton);
    }
}

/// The animal is glad, and what it gives flies to its place.
void UI_Main::GiveThanks(int typeId, int itemId, int count, View place)
{
    const Maybe<UIMainActorInfo> pet = GetActioInfoByTypeId(typeId);
    // The list may have been rebuilt without this animal, or the screen closed, by the time the
    // answer comes.
    if (!pet || !GetNode().ActiveInTree()) {
        return;
    }
    // A friend's animal can be glad without giving anything; then there is no flight and no
    // message.
    if (itemId > 0 && count > 0) {
        // Starts from the open details page or else from the bubble, and is launched before that
        // bubble is hidden below.
        ItemFlight::Fly(
            itemId, (tPetdetailInfoNew.Shown() ? tPetdetailLike : pet->passivityBtn).GetNode(), place.GetNode());
        StartRoutine(ShowPassivityGet(itemId, count));
    }
    ControllerTweenHide(pet->passivityBtn);
    ControllerTweenPlay(pet->likeTween, true);
}

Routine UI_Main::ShowPassivityGet(int itemId, int count)
{
    constexpr float kFlight = 1.2f;
    // Holds the message back for the time of the flight.
    co_await Seconds(kFlight);
    Kit::Say(Kit::Words("获得了{0}X{1}", NameInItsColour(itemId), count));
    RefreshNoticeSoon();
    if (WishIsTaught()) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_PassivityAniEnd);
    }
}

void UI_Main::RefreshPetPassivity()
{
    if (const Maybe<UIMainActorInfo> pet = GetActioInfoByTypeId(0)) {
        ControllerTweenPlay(pet->likeTween, true);
    }
}
