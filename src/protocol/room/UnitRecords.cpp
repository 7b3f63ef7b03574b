/*
 * Copies unit records and extra abilities from decoded replies into PlayerUnits and PlayerPower.
 * It raises no events and refreshes no totals; the messages that call it do that afterwards.
 */
#include "protocol/room/UnitRecords.h"

#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "util/goods/Pets.h"

void UnitRecords::UpdateActors(const ActionResult::List& units)
{
    PlayerUnits& player = PlayerUnits::Instance();
    for (const ActionResult& unit : units) {
        const int typeId = unit.Get<int>("typeId");
        // The values go in by position, and many neighbours are ints, so the compiler would not
        // notice two of them swapped.
        player.UpdateActor(typeId, unit.Get<int>("level"), unit.Get<int>("star"), unit.Get<int>("pieceCount"),
            unit.Get<std::string>("equips"), unit.Get<std::string>("honor"), unit.Get<int>("growStep"),
            unit.Get<int>("satisfyCount"), unit.Get<std::string>("missions"), unit.Get<int64_t>("waterRequestTime"),
            unit.Get<int>("foodCount"));
        Util::AddPetFoodTimeList(typeId);
    }
}

void UnitRecords::UpdateBoards(const ActionResult::List& boards)
{
    PlayerUnits& player = PlayerUnits::Instance();
    for (const ActionResult& board : boards) {
        player.UpdateBoard(board.Get<int>("typeId"), board.Get<int>("level"), board.Get<int>("star"),
            board.Get<int>("pieceCount"), board.Get<std::string>("equips"), board.Get<std::string>("honor"));
    }
}

void UnitRecords::UpdateAbility(int flag, int typeId, std::vector<int> levels)
{
    PlayerPower::Instance().UpdateAbility(flag > 0, typeId, std::move(levels));
}

void UnitRecords::AddAbilityFlags(int flag, const ActionResult::List& ids)
{
    PlayerPower& player = PlayerPower::Instance();
    // A reference, not a copy: the ids must land in the player's own list.
    std::vector<int>& held = flag > 0 ? player.actorAbilityFlagList : player.boardAbilityFlagList;
    for (const ActionResult& record : ids) {
        const int id = record.Get<int>("id");
        // Keeps each id once, also when a reply repeats it, because the search covers ids just
        // added: {3, 7} with 7, 9, 9 becomes {3, 7, 9}. Nothing is removed here.
        if (std::find(held.begin(), held.end(), id) == held.end()) {
            held.push_back(id);
        }
    }
}
