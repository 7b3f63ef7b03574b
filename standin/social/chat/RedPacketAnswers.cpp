/*
 * Lets players own, hand out and open packets of gold. A packet begins as a row in its owner's
 * OwnPackets; HandOut sets that row to 0, files the packet under the same id in the realm's
 * AllPackets and posts it to a channel. OpenPacket then draws the shares one at a time, invented
 * players first, and returns the list of who got what. No share is fixed beforehand: each is
 * worked out from the gold that the earlier ones left.
 */
#include "families/RedPacketAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/account/Presence.h"
#include "standin/social/chat/Channels.h"
#include "standin/social/chat/Speaking.h"
#include "tables/social/RedPacketTables.h"
#include "util/goods/Costs.h"

namespace {

struct OwnPackets {
    static constexpr auto kSavedAs = "redPackets";
    void Keep(Keeper& keep) { keep(rows); }

    std::map<int, int> rows; // by the packet's id; 0 for one that he has handed out today
};

struct HandedOutPacket {
    void Keep(Keeper& keep) { keep(row, from, channel, group, shares); }

    int row = 0, from = 0;
    EChatChannel channel {};
    // What Channels::GroupOf gave for the giver when he handed it out. Takers must have the same
    // group in that channel.
    int group = 0;
    // In the order of taking, which OpenPacket also shows as the index.
    std::vector<std::pair<int, int>> shares; // player and gold
};

struct AllPackets {
    // The same name as for OwnPackets, but this one belongs to the realm's state and that one to a
    // player's.
    static constexpr auto kSavedAs = "redPackets";
    void Keep(Keeper& keep) { keep(handedOut, lastId); }

    std::map<int, HandedOutPacket> handedOut;
    int lastId = 0;
};

ActionParam PacketList(const std::map<int, int>& rows)
{
    ActionParam::List packets;
    for (const auto& [id, row] : rows) {
        packets.push_back({ { "id", id }, { "logic_id", row } });
    }
    return { { "Children_1", packets } };
}

int GivePacket(Player& player, int row)
{
    // The number comes from the realm and not from the player, so the packet can keep it among
    // everybody's packets once it is handed out.
    const int id = ++player.realm.State<AllPackets>().lastId;
    player.State<OwnPackets>().rows[id] = row;
    player.Push(2052, PacketList({ { id, row } }));
    return id;
}

int GoldIn(const DataRedPacket& row)
{
    // The shares and the sum shown in the chat line both come from here, so they agree.
    return Rewards::FromTable({ { Rewards::kGold, row.total_price } }).Get(Rewards::kGold);
}

/// Up to twice the average of what is left; the last one gets all of it.
void TakeShare(HandedOutPacket& packet, Player& taker)
{
    const DataRedPacket& row = Need(Rules::Find<TableRedPacket>(packet.row));
    const int left = row.num - static_cast<int>(packet.shares.size());
    // With all shares gone, or his own already taken, nothing changes. Opening a packet again
    // therefore only shows the list.
    if (left <= 0 || std::ranges::count(packet.shares, taker.id, &std::pair<int, int>::first) > 0) {
        return;
    }
    int gold = GoldIn(row);
    for (const auto& [player, share] : packet.shares) {
        gold -= share;
    }
    // With 100 gold and 5 shares left, the draw is from 1 to 2 * 100 / 5 - 1 = 39. If it gives 39,
    // the next one is from 1 to 2 * 61 / 4 - 1 = 29. The last taker gets the rest, so the shares
    // add up to the whole. The inner `max` keeps the upper end from falling below 1 when little
    // gold is left.
    const int share = left == 1 ? gold : taker.realm.Draw(1, std::max(2 * gold / left - 1, 1));
    packet.shares.emplace_back(taker.id, share);
    Rewards::Give(taker, { { Rewards::kGold, share } });
}

void HandOut(Player& giver, int id, EChatChannel channel)
{
    constexpr size_t kMostKept = 100;
    std::map<int, int>& rows = giver.State<OwnPackets>().rows;
    const auto own = rows.find(id);
    // A 0 marks a packet already handed out, so it can't be handed out twice in a day.
    Require(own != rows.end() && own->second > 0);
    const int row = std::exchange(own->second, 0);
    std::map<int, HandedOutPacket>& all = giver.realm.State<AllPackets>().handedOut;
    if (all.size() >= kMostKept) {
        // The map is sorted by id and ids only rise, so this is the packet that was given to its
        // owner earliest. Making room before the insert keeps the number at 100 at most.
        all.erase(all.begin());
    }
    all[id] = { row, giver.id, channel, Channels::GroupOf(giver, channel), {} };
    const std::string money = Util::PetMoneyConvert(GoldIn(Need(Rules::Find<TableRedPacket>(row))));
    giver.Push(2052, PacketList({ { id, 0 } }));
    Channels::Post(giver, { channel, EChatType::RedPacket, "", { { "RedPacketID", id }, { "Money", money } } });
}

/// Of those whom the packet reaches, two invented players are always quicker.
void LetOthersTake(Realm& realm, HandedOutPacket& packet, int id)
{
    constexpr int kQuicker = 2;
    const auto players = static_cast<int>(realm.Players().size());
    // Starting at the packet's id lets different packets go to different players. The limit on
    // turns ends the search when fewer than two belong to the group.
    for (int turn = 0, taken = 0; turn < players && taken < kQuicker; ++turn) {
        Player& other = Presence::Somebody(realm, id + turn);
        if (Channels::GroupOf(other, packet.channel) == packet.group) {
            TakeShare(packet, other);
            // Counts also when TakeShare gave nothing because he already has a share. So opening
            // the packet again doesn't move on to two more players as long as the same ones come
            // up.
            ++taken;
        }
    }
}

ActionParam OpenPacket(Call& call)
{
    std::map<int, HandedOutPacket>& all = call.realm.State<AllPackets>().handedOut;
    const auto found = all.find(call.Int("packet_id"));
    Require(found != all.end() && Channels::GroupOf(call.Who(), found->second.channel) == found->second.group);
    HandedOutPacket& packet = found->second;
    // Comes before the caller's own share, so he may find the packet empty and just see the list.
    LetOthersTake(call.realm, packet, found->first);
    TakeShare(packet, call.Who());
    ActionParam::List shares;
    for (const auto& [player, gold] : packet.shares) {
        shares.push_back({ { "user_id", player }, { "got_money", gold },
            { "user_name", Need(call.realm.Find(player)).Name() }, { "index", static_cast<int>(shares.size()) } });
    }
    return { { "packet_logic_id", packet.row }, { "packet_from_name", Need(call.realm.Find(packet.from)).Name() },
        { "Children_1", shares } };
}

ActionParam BuyPacket(Call& call)
{
    constexpr int kPrice = 60;
    const auto rows = Rules::Rows<TableRedPacket>();
    // Checked before the price is taken, so an empty table costs nothing. It also keeps the upper
    // end of the draw, size - 1, from being negative.
    Require(!rows.empty());
    Rewards::Take(call.Who(), { { Rewards::kPaidDiamonds, kPrice } });
    GivePacket(call.Who(), static_cast<int>(rows[call.realm.Draw(0, static_cast<int>(rows.size()) - 1)].id));
    return {};
}

}

void AddRedPacketAnswers(Answers& answers)
{
    answers.Add(3499, ChatFunctions::SendRedPacket, [](Call& call) -> ActionParam {
        HandOut(call.Who(), call.Value(3), ChannelToSpeakIn(call));
        return {};
    });
    // A packet leaves its owner when it is posted, so that a refused line doesn't cost it.
    answers.Add(2052, [](Call& call) { return PacketList(call.Who().State<OwnPackets>().rows); });
    answers.Add(2053, OpenPacket);
    answers.Add(2117, BuyPacket);
    answers.onTell += [](Player& player) { player.Push(2052, PacketList(player.State<OwnPackets>().rows)); };
    answers.onNewDay += [](Player& player) {
        // Packets handed out have stayed in the owner's list as 0 until now; those he still holds
        // remain.
        std::erase_if(player.State<OwnPackets>().rows, [](const auto& packet) { return packet.second == 0; });
    };
    answers.onVeteran += [](Player& player) {
        GivePacket(player, 1);
        GivePacket(player, 3);
    };
    answers.onNewRealm += [](Realm& realm) {
        Player& richest = Presence::Somebody(realm, 0);
        // GivePacket has to run first, since HandOut takes only an id that the giver owns. So a
        // new realm already has a packet to open in the world channel.
        HandOut(richest, GivePacket(richest, 2), EChatChannel::World);
    };
}
