/*
 * Lists the red packets the player can share, and shows how an opened one was divided. The list is
 * filled on opening and again on EID_UpdateRedPacket; clicks to buy or share only send requests
 * and leave the rows alone. The other screen reads the currently opened packet from PlayerSocial
 * and draws a row for each taker.
 */
#include "screens/social/mail/RedPackets.h"

#include "core/events/Social.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "features/social/ChatManager.h"
#include "net/requests/ChatRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/home/UI_Main.h"
#include "tables/social/RedPacketTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"

void UI_Redpacket::Initialize()
{
    constexpr int kPrice = 60;
    Kit::ShowPrice(Ui("BT_GetRedPacket"), { Kit::kDiamonds, kPrice }, [this] { ClickedBuyRandomRedpacket(); });
}

void UI_Redpacket::ClickedBuyRandomRedpacket()
{
    Send([] { NetManager::RequestBuyRedpacket(); });
}

void UI_Redpacket::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    UpdatePackets();
    Listen<&UI_Redpacket::UpdatePackets>(EID_UpdateRedPacket);
}

void UI_Redpacket::UpdatePackets()
{
    const TableRedPacket& kinds = TableRedPacket::Instance();
    auto packets = PlayerSocial::Instance().GetPackets();
    // Packets without a table row go first, so that the dereference for each row below has
    // something to read.
    std::erase_if(packets, [&](const auto& packet) { return !kinds.GetData(packet->logic_id); });
    Kit::Fill(Ui("Packets"), packets, [&](View row, const auto& packet) {
        const DataRedPacket& kind = *kinds.GetData(packet->logic_id);
        row["Label_price"].Text(Util::PetMoneyConvert(kind.total_price));
        row["Label_num"].Number(kind.num);
        // The click keeps the id and the price by value, so it doesn't depend on the packet record
        // staying alive.
        row["BT_share"].Click([this, id = packet->id, gold = kind.total_price] { ClickedSharePacket(id, gold); });
    });
}

void UI_Redpacket::ClickedSharePacket(int packetId, int gold)
{
    // The packet may have gone since its row was drawn; the click then sends nothing.
    if (!PlayerSocial::Instance().GetRedPacket(packetId)) {
        return;
    }
    Send([=] {
        UI_Main::isGuildTalkMode = WorldTalkGroupType::Wolrd;
        NetManager::SendRedPacket(ChatManager::Instance().SharingChannel(), packetId, Util::PetMoneyConvert(gold));
        NetManager::RequestUseRedPacket(packetId);
        QoDataAnalyticsManager::Instance().OnEvent("Chat_HongBao_Success");
    });
}

void UI_GetRedpacket::Refresh()
{
    constexpr int kReceiver = 10170, kSender = 10171, kTotal = 10172, kTaken = 10173;
    using User = PlayerSocial::PacketUser;
    const auto packet = PlayerSocial::Instance().GetCurrentOpenedPacket();
    if (!packet) {
        return;
    }
    const auto kind = TableRedPacket::Instance().GetData(packet->logicId);
    const auto takers = static_cast<int>(packet->users.size());
    // For an empty list this is the end iterator, so the next line must test takers > 0 before it
    // reads through it. Among equal amounts the first taker wins.
    const auto most = std::ranges::max_element(packet->users, {}, &User::gotmoney);
    // The luckiest is named only when all shares are taken: with 4 takers for 5 shares the id
    // stays 0, which stands for nobody, as a later taker could still get more.
    const int luckiest = kind && takers == kind->num && takers > 0 && most->gotmoney > 0 ? most->userid : 0;
    Ui("LB_from").Literal(Kit::Words(kSender, packet->from_userName));
    Ui("LB_totalprice").Text(kind ? Kit::Words(kTotal, Util::PetMoneyConvert(kind->total_price)) : "");
    // Both totals come from the table row; without it they are blanked rather than left from the
    // packet shown before.
    Ui("LB_totalnum").Text(kind ? Kit::Words(kTaken, takers, kind->num) : "");
    Kit::Fill(Ui("Takers"), packet->users, [&](View row, const User& user) {
        row.Tint(user.userid == PlayerProfile::Instance().ID ? "honey-light" : "paper-light");
        row["Label_name"].Literal(Kit::Words(kReceiver, user.username));
        row["Label_num"].Text(Util::PetMoneyConvert(user.gotmoney));
        row["maximum"].Show(user.userid == luckiest);
        row.Click([id = user.userid] { Kit::OpenProfile(id, AddFriendType::红包); });
    });
    Kit::ScrollTo(Ui("Takers"));
}
