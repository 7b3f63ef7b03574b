#include "screens/social/friends/FriendStrip.h"

#include "core/player/PlayerData.h"
#include "core/player/SocialRecords.h"
#include "features/social/FriendVisitManager.h"
#include "net/NetManager.h"
#include "screens/social/friends/FriendItem.h"
#include "settings/GameDefines.h"
#include "settings/PetSettings.h"
#include "settings/PlayerSettings.h"
#include "ui/kit/Kit.h"

void FriendStrip::Initialize()
{
    Ui("BT_OutIn").Click([this] { SetOpen(!_isVisitOpen); });
}

void FriendStrip::OnShow()
{
    RefreshOn({ EID_UpdateFriends, EID_FriendPassivityBack, EID_FriendPassivityUpdate });
    SetOpen(true);
}

void FriendStrip::SetOpen(bool open)
{
    constexpr float kWidth = 336;
    _isVisitOpen = open;
    Ui("FR_Slide").GetNode().SetPosition({ open ? 0 : -kWidth, 0 });
    Ui("FR_List").Show(open);
    View(*GetNode().Parent())["HelpLabel"].Show(open);
}

void FriendStrip::Refresh()
{
    Kit::Fill(Ui("Friends"), PlayerData::Instance().server_friends,
        [this](View row, const Ptr<PlayerFields::FriendData>& each) { visitFriendUpdateCallBack(row, each); });
}

void FriendStrip::visitFriendUpdateCallBack(View row, const Ptr<PlayerFields::FriendData>& each)
{
    const Ptr<FriendInteractionInfo>& yard = FriendVisitManager::friendInteractionInfo;
    const bool isHost = yard && yard->userId == each->id;
    const bool mayHelp = FriendVisitManager::helpFrinedCount < GameDefines::HelpFriendMaxCount;
    FriendItem::Refresh(row, *each, isHost);
    row["FR_Passivity"].Show(mayHelp && !each->petPassivityList.empty());
    row["BT_Visit"].Show(!isHost && each->id != GameDefines::NPC_FRIEND_ID).Click([this, each] {
        Send([&] { NetManager::Instance().RequestFriendInteractionInfo(each->id, each->name); });
    });
}
