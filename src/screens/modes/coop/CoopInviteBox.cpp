/*
 * Lists players who can be invited into the player's room, under three tabs, and sends the
 * invitations. Choosing a tab empties the list held in P2VEData and asks for another; the rows are
 * drawn again when EID_P2VEInviteInfoChanged arrives. The frame callback only keeps the two
 * countdown buttons up to date.
 */
#include "screens/modes/coop/CoopInviteBox.h"

#include "core/events/Modes.h"
#include "features/modes/P2VEData.h"
#include "net/requests/CoopRequests.h"
#include "screens/modes/coop/UI_CoopeationRoom.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"

namespace {

int InvitingRoomID()
{
    const Ptr<P2VERoomDetail>& room = P2VEData::Instance().my2VERoomData;
    return room ? room->roomID : 0;
}

}

void CoopInviteBox::Initialize()
{
    static constexpr int kTooSoon = 3200013;
    // The tabs are added in this order, so index 0, which OnOpen selects, is kRecommended.
    for (const auto& [type, button] :
        { std::pair { kRecommended, "BT_Recommend" }, { kFriends, "BT_Friend" }, { kGuild, "BT_Guild" } }) {
        Tabs::On(Ui()).Add(Ui(button), [this, type = type] {
            inviteType = type;
            // Emptied before the redraw, so that the former tab's players don't stand under the
            // new one while the answer is awaited.
            P2VEData::Instance().inviteInfo.clear();
            Refresh();
            AskForList();
        });
    }
    Ui("BT_Close").Click([this] { Hide(); });
    Ui("SP_BgMask").Click([this] { Hide(); });
    Ui("BT_Invite").Click([this] { Owner<UI_CoopeationRoom>().InviteWorld(); });
    Ui("BT_Refresh").Click([this] {
        // The pause holds for this button alone: changing tabs asks at once and doesn't restart
        // it.
        if (SecondsUntilRefresh() > 0) {
            Kit::Say(Kit::Words(kTooSoon));
            return;
        }
        LastClickRefreshInviteTime = Util::GetCurrentDateTime();
        AskForList();
    });
}

void CoopInviteBox::OnOpen()
{
    InviteList.clear();
    Tabs::On(Ui()).Select(0);
}

void CoopInviteBox::OnShow() { RefreshOn({ EID_P2VEInviteInfoChanged }); }

void CoopInviteBox::AskForList() { NetManager::Request2VEInviteList(inviteType, InvitingRoomID()); }

int CoopInviteBox::SecondsUntilRefresh() const
{
    constexpr double kPause = 10;
    // A tap 4 seconds ago leaves 10 - 4 = 6; after 10 seconds max keeps the result at 0.
    return ToInt(std::max(0.0, kPause - (Util::GetCurrentDateTime() - LastClickRefreshInviteTime).TotalSeconds()));
}

void CoopInviteBox::OnFrame()
{
    constexpr int kRefresh = 3200012;
    const int refresh = SecondsUntilRefresh();
    const float world = Owner<UI_CoopeationRoom>().SecondsUntilWorldInvite();
    Ui("BT_Refresh")
        .Picture(refresh < 1 ? "ui-btn-teal" : "ui-btn-grey")
        .Text(refresh < 1 ? Kit::Words(kRefresh) : Kit::Words("冷却中{0}", refresh));
    Ui("BT_Invite")
        .Picture(world > 0 ? "ui-btn-grey" : "ui-btn")
        .Text(world > 0 ? ToText(ToInt(world)) : Kit::Words("一键邀请"));
}

void CoopInviteBox::Refresh()
{
    constexpr int kNobodyInGuild = 3200014; // the next two: no friend, nobody at all
    // The text ids follow the enum: kGuild gives 3200014 + 1 - 1 = 3200014, kFriends 3200015 and
    // kRecommended 3200016.
    Ui("LB_None").Text(Kit::Words(kNobodyInGuild + inviteType - kGuild));
    Kit::Fill(Ui("Candidates"), P2VEData::Instance().inviteInfo, [this](View row, const P2VEInviteInfo& player) {
        Kit::ShowHead(row["Head"], { .id = player.userID });
        row["Head"].Click([id = player.userID] { CoopViews::AskForCard(id); });
        row["SP_Sex"].Picture(player.sex != 0 ? "icon_female" : "icon_male");
        row["LB_Name"].Literal(player.name);
        row["LB_Level"].Text(Kit::Level(player.level));
        row["LB_Power"].Number(player.power);
        row["BT_Okay"].Enable(!InviteList.contains(player.userID)).Click([this, id = player.userID] {
            // Undoes the insertion below, so that the row's button can be tapped again.
            const auto failed = [this, id] {
                InviteList.erase(id);
                Refresh();
            };
            // The player is marked as soon as Send returns true, and the redraw then disables his
            // button.
            if (Send([id] { NetManager::Request2VEInvite(InvitingRoomID(), id); }, failed)) {
                InviteList.insert(id);
                Kit::Say(Kit::Words("已发送邀请"));
                Refresh();
            }
        });
    });
}
