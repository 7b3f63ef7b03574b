/*
 * Fills one friend row and slides it aside when it is dragged. Refresh writes a contact's picture,
 * name, level and scores into the row, while the online state comes from the player's own friend
 * list if the contact is in it. SlidingRow remembers which side it rests on and shows the delete
 * button as the body moves.
 */
#include "screens/social/friends/FriendItem.h"

#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "engine/widget/Tween.h"
#include "settings/GameDefines.h"
#include "settings/PlayerSettings.h"
#include "ui/kit/Players.h"
#include "ui/widgets/PlayerLook.h"

namespace {

/// A friend's state is the same in every list.
int StateOf(const PlayerSocial::FriendData& contact)
{
    const auto& friends = PlayerSocial::Instance().server_friends;
    const auto known = std::ranges::find_if(friends, [&](const auto& each) { return each->id == contact.id; });
    // Somebody who isn't in the friend list is judged by the contact's own state.
    return (known == friends.end() ? contact : **known).GetOnlineState();
}

}

void FriendItem::Refresh(View row, const PlayerSocial::FriendData& contact, bool chosen)
{
    static constexpr const char* kStates[] = { "UI_FriendNew_Offline", "UI_FriendNew_Online", "UI_FriendNew_InBattle" };
    const int id = contact.id;
    const bool builtIn = id == GameDefines::NPC_FRIEND_ID;
    Kit::ShowHead(row["FR_Head"], { .id = id, .icon = contact.Icon, .frame = contact.headframeID });
    // The click comes after this call has returned, so the id and the flag are captured by value.
    row["FR_Head"].Click([=] {
        if (!builtIn) {
            Kit::OpenProfile(id, AddFriendType::好友);
        }
    });
    row["SP_Away"].Show(StateOf(contact) == 0);
    row["Sp_BgChoose"].Show(chosen);
    // The state is an index into kStates and has to stay within 0 to 2.
    row["SP_Online"].Picture(kStates[StateOf(contact)]);
    row["SP_Rank"].Picture(Util::GetIconByScore(contact.score));
    row["SP_Level"].Number(contact.level);
    row["FR_Name"].Literal(contact.name);
    row["SP_Power"].Show(contact.score_Camp != 0);
    row["FR_Power"].Show(contact.score_Camp != 0).Number(contact.score_Camp);
}

void SlidingRow::setButtonMove(bool isNormal)
{
    constexpr float kBared = 88, kSliding = 0.2f;
    // The exchange yields the old side, so a repeated drag to the same side starts no second
    // tween.
    if (std::exchange(_isNormal, isNormal) != isNormal) {
        const View row(GetNode());
        row["FR_Delete"].Show(!isNormal);
        BeginTween<TweenPosition>(row["BodyRoot"].GetNode(), kSliding, Vec2 { isNormal ? 0 : -kBared, 0 });
    }
}
