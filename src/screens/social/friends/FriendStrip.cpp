/*
 * Lists the friends in a strip that folds away, with a button on each row that may be visited.
 * OnShow marks the host of the current yard and unfolds the strip, and Refresh fills the rows from
 * the shared friend list. A click on a row only moves the mark; the visit button is what asks the
 * server for that friend's yard.
 */
#include "screens/social/friends/FriendStrip.h"

#include "core/events/Home.h"
#include "core/events/Social.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "engine/widget/Tween.h"
#include "features/social/FriendVisitManager.h"
#include "net/requests/FriendRequests.h"
#include "screens/social/friends/FriendItem.h"
#include "settings/GameDefines.h"
#include "settings/PetSettings.h"
#include "settings/PlayerSettings.h"
#include "tables/collections/PetTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"

void FriendStrip::Initialize()
{
    Ui("BT_OutIn").Click([this] { SetOpen(!_isVisitOpen); });
}

void FriendStrip::OnShow()
{
    RefreshOn({ EID_UpdateFriends, EID_FriendPassivityBack, EID_FriendPassivityUpdate });
    const Ptr<FriendInteractionInfo>& yard = FriendVisitManager::friendInteractionInfo;
    // Without a yard the choice falls back to 0, the same value as before the first choice.
    _selectFriend = yard ? yard->userId : 0;
    SetOpen(true);
}

void FriendStrip::SetOpen(bool open)
{
    constexpr float kWidth = 336, kSliding = 0.25f;
    _isVisitOpen = open;
    // Both tweens take the same 0.25 seconds: the strip moves 336 to the left while its list
    // shrinks to no width, and the other way round on opening.
    BeginTween<TweenPosition>(Ui("FR_Slide").GetNode(), kSliding, Vec2 { open ? 0 : -kWidth, 0 });
    BeginTween<TweenScale>(Ui("FR_List").GetNode(), kSliding, Vec2 { open ? 1.f : 0.f, 1 });
    View(*GetNode().Parent())["HelpLabel"].Show(open);
}

void FriendStrip::Refresh()
{
    Kit::FillLong(Ui("Friends"), PlayerSocial::Instance().server_friends,
        [this](View row, const Ptr<PlayerSocial::FriendData>& each) { visitFriendUpdateCallBack(row, each); });
}

void FriendStrip::visitFriendUpdateCallBack(View row, const Ptr<PlayerSocial::FriendData>& each)
{
    const Ptr<FriendInteractionInfo>& yard = FriendVisitManager::friendInteractionInfo;
    const bool isHost = yard && yard->userId == each->id;
    const bool mayHelp = FriendVisitManager::helpFrinedCount < GameDefines::HelpFriendMaxCount;
    FriendItem::Refresh(row, *each, each->id == _selectFriend);
    row.Click([this, id = each->id] {
        // The mark is kept as an id and not as a row, so it survives the refill that follows.
        _selectFriend = id;
        Refresh();
    });
    // Just the first wish counts. An empty list or a wish without data gives null here, which the
    // next line checks before it reads the item's id.
    const auto wish = each->petPassivityList.empty() ? nullptr : each->petPassivityList.front()->PassivityData();
    const auto item = wish ? TableItem::Instance().GetData(static_cast<uint32_t>(wish->needItemId)) : nullptr;
    row["FR_Passivity"].Show(mayHelp && item)["SP_Gold"].Picture(item ? item->icon : "");
    // The host, whose yard is open already, and the built-in friend get no visit button.
    row["BT_Visit"].Show(!isHost && each->id != GameDefines::NPC_FRIEND_ID).Click([this, each] {
        Send([&] { NetManager::RequestFriendInteractionInfo(each->id, each->name); });
    });
}
