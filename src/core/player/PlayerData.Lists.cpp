/*
 * Keeps the player's smaller lists up to date: shop offers, head frames, chest slots, seasons, red
 * packets and events. Most updates look for a record by its id and then add or change it, so that
 * repeated messages don't create duplicates. The shop offers differ: they are drawn here but only
 * requested from the server, and nothing is stored until it replies.
 */
#include "core/player/PlayerData.h"
#include "core/player/EventRecords.h"
#include "core/player/RankRecords.h"
#include "core/player/SocialRecords.h"
#include "net/requests/ShopRequests.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/room/UnitTables.h"
#include "util/Random.h"

#include <limits>
#include <numeric>

namespace {

constexpr int kOffers = 3;
constexpr int kLevelsAhead = 3; // offers may be for units that unlock a little later

int UnlockLevel(const DataRankShop& row)
{
    // Type 1 is an animal; any other type is looked up among the boards.
    if (row.itemType == 1) {
        const auto animal = TableAnimals::Instance().GetData(row.itemID);
        // A unit that the tables lack gets the highest possible level, so it is never in reach and
        // never offered.
        return animal ? animal->unlock_level : std::numeric_limits<int>::max();
    }
    const auto board = TableBoards::Instance().GetData(row.itemID);
    return board ? board->unlock_level : std::numeric_limits<int>::max();
}

/// The offer on which `draw` falls, when the rates lie one after the other; row 1 for a draw of 0.
int PickOffer(const std::vector<const DataRankShop*>& rows, int draw)
{
    int passed = 0;
    for (const DataRankShop* row : rows) {
        // Each row covers the numbers after `passed` up to and including its own end. With rates
        // of 10, 20 and 30, draws 1 to 10 hit the first row, 11 to 30 the second and 31 to 60 the
        // third.
        if (passed < draw && draw <= passed + row->rate) {
            return static_cast<int>(row->id);
        }
        passed += row->rate;
    }
    return 1;
}

/// One number for each chest slot; what isn't a number is 0, so that the slots keep their places.
template <class T> std::vector<T> ToSlots(std::string_view text)
{
    std::vector<T> slots;
    // Empty text means no slots at all, not one slot with 0. `5,x,7` gives 5, 0 and 7.
    if (!text.empty()) {
        for (const std::string_view piece : Text::SplitViews(text, ',')) {
            slots.push_back(NumberOr<T>(piece));
        }
    }
    return slots;
}

/// The record with that id, made when there is none.
template <class T, class Id> Ptr<T> FindOrAdd(std::vector<Ptr<T>>& records, Id T::*key, int id)
{
    for (const auto& record : records) {
        // The member pointer says which field holds the id, as its name differs between the record
        // types.
        if (record.Get()->*key == id) {
            return record;
        }
    }
    // Only the id is set; the caller fills in the rest.
    auto record = MakePtr<T>();
    record.Get()->*key = id;
    return records.emplace_back(record);
}

}

void PlayerData::RefreshRankShopIDs(bool useMoney)
{
    // At level 10 this takes units that unlock up to level 13.
    const auto rows = TableRankShop::Instance().Where(
        [this](const DataRankShop& row) { return UnlockLevel(row) <= Level + kLevelsAhead; });
    if (rows.empty()) {
        return; // nothing in reach yet
    }
    const int sum = std::accumulate(rows.begin(), rows.end(), 0, [](int s, auto* row) { return s + row->rate; });
    std::vector<std::string> ids; // the reply brings them back, and only then they are the player's
    // The draws are independent, so the same offer can come up more than once.
    for (int offer = 0; offer < kOffers; ++offer) {
        ids.push_back(ToText(PickOffer(rows, Util::RandomRange(0, sum))));
    }
    NetManager::RequestUpdateRankShopID(Text::Join(ids, ","), useMoney);
}

void PlayerData::UpdateHeadFrame(int id, int64_t getTime)
{
    // A frame that is already owned keeps the time at which it was first obtained.
    if (!PlayerHasHeadFrame(id)) {
        headframes.push_back(MakePtr<HeadFrameData>(id, DateTime(getTime)));
    }
}

void PlayerData::UpdateUnitChestTimeDataList(std::string_view times, std::string_view ids, int quickCount)
{
    // Both lists are replaced as a whole. An entry belongs to the slot of the same index in the
    // other list.
    UnitChestFinishedTimeDataList = ToSlots<int64_t>(times);
    UnitChestIDList = ToSlots<int>(ids);
    UnitChestCount = quickCount;
}

void PlayerData::UpdateSeasons(int id, int rank, int grade)
{
    // A season seen before is overwritten, so there is one record for each id. Note that `rank`
    // ends up in `season_score`.
    const auto season = FindOrAdd(seasons, &SeasonData::season_id, id);
    season->season_score = rank;
    season->season_grade = grade;
}

Ptr<PlayerData::RedPacketData> PlayerData::GetRedPacket(int id) const
{
    for (const auto& packet : server_packets) {
        if (packet->id == id) {
            return packet;
        }
    }
    return nullptr;
}

void PlayerData::AddRedPacket(int id, int logic_id)
{
    // A known packet stays as it is, even when `logic_id` differs.
    if (!GetRedPacket(id)) {
        server_packets.push_back(MakePtr<RedPacketData>(id, logic_id));
    }
}

void PlayerData::DeleteRedPacket(int id)
{
    // Does nothing when no packet has the id.
    std::erase_if(server_packets, [=](const auto& packet) { return packet->id == id; });
}

void PlayerData::UpdateOnePacketInfo(std::vector<PacketUser> users, const std::string& from_userName, int logicId)
{
    // The list arrives by value, so turning it round doesn't affect the caller's. The last user
    // comes first in the stored packet, which replaces the one opened before.
    std::reverse(users.begin(), users.end());
    opened_packet = MakePtr<OnePacketInfo>(logicId, from_userName, std::move(users));
}

void PlayerData::RefreshGradeEvent(int id, int state)
{
    // Ids that the table lacks are ignored, so they leave no record behind.
    if (TableGradeEvent::Instance().ContainsKey(id)) {
        FindOrAdd(GradeEventList, &GradeEvent::id, id)->state = state;
    }
}

void PlayerData::RefrshLevelEvent(int id, int state, int64_t onsale_end_time)
{
    // Unlike the grade events, these are taken without asking a table, and an unknown id gets a
    // new record.
    const auto event = FindOrAdd(LevelEventList, &LevelEvent::id, id);
    event->state = state;
    event->onsale_end_time = onsale_end_time;
}
