/*
 * Lists the gifts that guild members have given towards each other's wishes, and sends thanks for
 * them. GuildGiftBox shows the received gifts that aren't yet marked as seen; dismissing it marks
 * them so. GuildGiftRecords shows the received or the given gifts by tab. Both read the lists in
 * PlayerGuild through the helpers here, which drop people who are no longer members.
 */
#include "screens/guild/club/GuildGifts.h"

#include "core/player/PlayerGuild.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "features/social/FriendSystemManager.h"
#include "net/requests/GuildRequests.h"
#include "screens/guild/club/GuildWishPage.h"
#include "ui/kit/Kit.h"

namespace {

using GiftRecord = Ptr<PlayerGuild::GuildGiveData>;

GiftRecord TodaysWishOf(int userId) { return MyGuild::RecordOf(PlayerGuild::Instance().GuildGiveList, userId); }

// Both windows dereference MyGuild::Member for each row, so a gift from or to someone who has left
// must be removed first. The list comes by value, and the shared one keeps its entries.
std::vector<GiftRecord> OfMembersOnly(std::vector<GiftRecord> gifts)
{
    std::erase_if(gifts, [](const GiftRecord& gift) { return !MyGuild::Member(gift->userid); });
    return gifts;
}

std::vector<GiftRecord> TodaysGifts() { return OfMembersOnly(PlayerGuild::Instance().PlayerGiftList); }

std::vector<GiftRecord> UnseenGifts()
{
    std::vector<GiftRecord> gifts = TodaysGifts();
    std::erase_if(gifts, [](const GiftRecord& gift) { return gift->bIgnoreShow; });
    return gifts;
}

/// The line in their private talk names what the player had wished for.
void ClickOnThanks(int giver)
{
    const GiftRecord wish = TodaysWishOf(PlayerProfile::Instance().ID);
    // The item is read now rather than when the answer comes; without a wish it is 0.
    NetManager::RequestThankGuildGift(MyGuild::Id(), giver, [giver, item = wish ? wish->itemID : 0] {
        FriendSystemManager::Instance().SetChatMessage(giver, ToText(item), true, PrivateTalkInfo::ChatType::Thank, -1);
    });
}

}

bool GuildGiftBox::HasNews() { return TodaysWishOf(PlayerProfile::Instance().ID) && !UnseenGifts().empty(); }

void GuildGiftBox::Initialize()
{
    GuildPopUp::Initialize();
    Ui("BT_OneKeyThanks").Click([this] {
        // UnseenGifts returns a list of its own, so the loop isn't disturbed if the shared list
        // changes meanwhile. Gifts already thanked for are skipped here, but Dismiss marks them as
        // seen too.
        for (const GiftRecord& gift : UnseenGifts()) {
            if (!gift->bThank) {
                ClickOnThanks(gift->userid);
            }
        }
        Dismiss();
    });
}

void GuildGiftBox::Refresh()
{
    // With no wish of his own on record, the item and the slider stay as they were and only the
    // givers are filled.
    if (const GiftRecord wish = TodaysWishOf(PlayerProfile::Instance().ID)) {
        const GuildWishedUnit unit(wish->itemID);
        unit.Show(Ui("FR_Item"), wish->curGiftCounts);
        Kit::ShowProgress(Ui("Slider"), wish->curGiftCounts, unit.Cap(PlayerScores::Instance().Group()));
    }
    Kit::Fill(Ui("Givers"), UnseenGifts(), [this](View row, const GiftRecord& gift) {
        GuildLook::ShowMember(row, *MyGuild::Member(gift->userid));
        row["Thanked"].Show(gift->bThank);
        // The button keeps the giver's id rather than the record, which may be replaced before the
        // click.
        row["BT_Thanks"].Show(!gift->bThank).Click([this, id = gift->userid] { Send([id] { ClickOnThanks(id); }); });
    });
}

void GuildGiftBox::Dismiss()
{
    Hide();
    // Closing the box is what counts as having looked: one request goes out for each gift still
    // unseen.
    for (const GiftRecord& gift : UnseenGifts()) {
        NetManager::RequestIgnoreShowRoleGift(MyGuild::Id(), gift->userid);
    }
}

void GuildGiftRecords::Initialize()
{
    GuildPopUp::Initialize();
    // The order sets the tab numbers: 0 is received, 1 is given. Refresh relies on it.
    for (const View& tab : { Ui("BT_Presented"), Ui("BT_Donate") }) {
        Tabs::On(Ui("FR_Records")).Add(tab, [this] { Refresh(); });
    }
}

void GuildGiftRecords::OnOpen() { Tabs::On(Ui("FR_Records")).Select(0); }

void GuildGiftRecords::Refresh()
{
    const bool received = Tabs::On(Ui("FR_Records")).Selected() < 1;
    Kit::Fill(Ui("Records"), received ? TodaysGifts() : OfMembersOnly(PlayerGuild::Instance().PlayerGiveList),
        [received, own = PlayerProfile::Instance().ID](View row, const GiftRecord& gift) {
            // A gift record doesn't supply the item, so it is looked up in the wish of whoever
            // received it: the player's own on the first tab, the other member's on the second.
            const GiftRecord wish = TodaysWishOf(received ? own : gift->userid);
            GuildLook::ShowMember(row, *MyGuild::Member(gift->userid));
            GuildWishedUnit(wish ? wish->itemID : 0).Show(row["FR_Item"], gift->giveCounts);
            row["LB_Time"].Text(GuildLook::Ago(gift->time));
            row["SP_Thanks"].Show(received && gift->bThank);
        });
}
