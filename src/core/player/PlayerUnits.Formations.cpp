/*
 * Turns the player's three formations from JSON text into FormationData and back, and sends them
 * to the server. SetRoleInfo fills playerFormationsList and replaces a text that can't be read by
 * a default one. SendFormationToServer tidies the selected formation and, if asked, sends all
 * three a frame later. playerSelectMapID counts from 1, while the list counts from 0.
 */
#include "core/player/PlayerUnits.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerData.h"
#include "core/player/PlayerPower.h"
#include "engine/object/Routine.h"
#include "features/room/TeamNews.h"
#include "net/requests/MatchingRequests.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/GameType.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitTables.h"
#include "util/room/FormationJson.h"

#include <nlohmann/json.hpp>

#include <set>

namespace {

constexpr int kFormations = 3;
constexpr int kDefaultPower = 110; // of a formation with one beginner's animal

/// As other clients write a fresh formation: null for all that it doesn't set.
std::string FreshText(const FormationData& formation)
{
    // The ordered kind of JSON keeps the fields in the order in which they were written.
    auto json = nlohmann::ordered_json::parse(Util::GetFormationToJson(formation));
    for (const auto& [name, value] : json.items()) {
        // empty() is true for null, [] and {}, but not for an empty string, hence the second test.
        // actorList is left out, so a formation without animals keeps its list.
        if (name != "actorList" && (value.empty() || value == "")) {
            value = nullptr;
        }
    }
    return json.dump();
}

Ptr<NewBoardData> MakePlainBoard(int position)
{
    auto board = MakePtr<NewBoardData>();
    board->typeId = GameDefines::OriginalBoardId;
    board->level = 1;
    board->posId = position;
    return board;
}

/// A place in a formation wears what the owned unit wears.
template <class Unit> void ShareEquips(Unit& place, const Dict<int, Ptr<Unit>>& owned)
{
    constexpr size_t kMostEquips = 4;
    // The place takes the owned unit's list itself, not a copy, so a later change of equipment
    // shows in the formation too. A unit that isn't owned keeps its own list unless it is too
    // long.
    if (const auto unit = owned.Find(place.typeId)) {
        place.equipList = (*unit)->equipList;
    } else if (place.equipList->size() > kMostEquips) {
        place.equipList = MakePtr<GoodList>();
    }
}

/// Shares the equipment of all places and tells which hold a unit that already stands elsewhere. `repeated` may stand
/// in several.
template <class Unit>
std::vector<int> FindDuplicates(const Dict<int, Ptr<Unit>>& places, const Dict<int, Ptr<Unit>>& owned, int repeated = 0)
{
    std::set<int> seen;
    std::vector<int> duplicates;
    for (const auto& [position, unit] : places) {
        ShareEquips(*unit, owned);
        // The first place visited keeps the unit: with unit 7 at places 1 and 3, only 3 is
        // reported. Positions are collected so that the caller can change the dictionary after the
        // loop.
        if (!seen.insert(unit->typeId).second && unit->typeId != repeated) {
            duplicates.push_back(position);
        }
    }
    return duplicates;
}

// A repeated animal leaves its place empty, while a repeated board is replaced by a plain one.
// Plain boards may repeat, so the replacement makes no new duplicate.
void Tidy(FormationData& formation, const PlayerUnits& units)
{
    for (const int position : FindDuplicates(formation.actorsDic, units._newActorDic)) {
        formation.actorsDic.Remove(position);
    }
    for (const int position : FindDuplicates(formation.boardsDic, units._newBoardDic, GameDefines::OriginalBoardId)) {
        formation.boardsDic.Set(position, MakePlainBoard(position));
    }
}

/// Takes one frame for the power and sends in the next. A logout in between ends it.
Routine SendFormations()
{
    // The power is from before the wait, but the teams and the selected id are read after it, so
    // changes made within that frame are sent as well.
    const int power = PlayerPower::Instance().GetPlayerPower();
    TeamNews::Instance().Note();
    co_await NextFrame();
    const TeamNews::Teams teams = TeamNews::Now();
    NetManager::ChangeFormation(teams[0], teams[1], teams[2], PlayerUnits::Instance().playerSelectMapID, power);
}

/// Tells of units that this version's tables lack. The formation stays as it is: the server's tables may be newer.
template <class Table, class Unit> void ReportUnknown(const Dict<int, Ptr<Unit>>& places)
{
    for (const auto& [position, unit] : places) {
        if (!Table::Instance().GetData(unit->typeId)) {
            Log::Error("The tables lack unit {0}, which stands at place {1} of a formation", unit->typeId, position);
        }
    }
}

}

std::array<std::string, 3> PlayerUnits::GetDefualtFormationStr(bool resetAll) const
{
    std::array<std::string, kFormations> texts;
    for (int i = 0; i < kFormations; ++i) {
        FormationData formation;
        formation.formationID = i + 1;
        const Ptr<NewActorData> owned
            = _newActorDic.Get(Animals::Type(Species::Sheep), _newActorDic.Get(Animals::HeroType(Species::Sheep)));
        // Only the first formation gets the sheep unless all are reset. If neither the sheep nor
        // its hero form is owned, the formation has boards only.
        if (owned && (i == 0 || resetAll)) {
            // A record of its own, so that moving the animal in the formation doesn't alter the
            // owned one.
            auto actor = MakePtr<NewActorData>();
            actor->typeId = owned->typeId;
            actor->level = owned->level;
            actor->star = owned->star;
            actor->equipList = owned->equipList;
            formation.actorsDic.Set(GameDefines::AnimalFormationPosArr[1], actor);
        }
        for (const int position : GameDefines::BoardFormationPosArr) {
            formation.boardsDic.Set(position, MakePlainBoard(position));
        }
        texts[i] = FreshText(formation);
    }
    return texts;
}

// The owned animals must be known before this call, because a default formation takes its sheep
// from _newActorDic. An id outside 1 to 3 selects the first formation.
void PlayerUnits::SetRoleInfo(const std::string& str_formation1, const std::string& str_formation2,
    const std::string& str_formation3, int id, int maxPower)
{
    std::array<std::string, kFormations> texts = { str_formation1, str_formation2, str_formation3 };
    const bool isSelected = id >= 1 && id <= kFormations;
    playerFormationsList.clear();
    playerSelectMapID = isSelected ? id : 1;
    PlayerHighestPower = maxPower;
    bool isRepaired = false;
    for (int i = 0; i < kFormations; ++i) {
        Ptr<FormationData> formation;
        if (!Guarded("Formation", [&] { formation = Util::GetJosnToFormationData(texts[i]); })) {
            // Taken for the same index, so a repaired second or third formation has boards but no
            // animal.
            texts[i] = GetDefualtFormationStr(false)[i];
            formation = Util::GetJosnToFormationData(texts[i]);
            isRepaired = true;
        }
        ReportUnknown<TableAnimals>(formation->actorsDic);
        ReportUnknown<TableBoards>(formation->boardsDic);
        playerFormationsList.push_back(formation);
    }
    TeamNews::Instance().Note();
    TeamNews::Instance().Confirm(TeamNews::Now());
    if (isRepaired) {
        // The request carries all three texts; those that could be read go back just as they came.
        NetManager::ChangeFormation(texts[0], texts[1], texts[2], playerSelectMapID, kDefaultPower);
    }
}

void PlayerUnits::SendFormationToServer(bool isSendServer)
{
    if (const auto formation = GetCurrentPlayerFormation()) {
        // Runs even when nothing is to be sent.
        Tidy(*formation, *this);
        if (isSendServer) {
            StartOnApp(&PlayerData::Instance(), SendFormations());
        }
    }
}

Ptr<FormationData> PlayerUnits::GetCurrentPlayerFormation() const
{
    // An id of 0 turns into a huge number here, so the one comparison below catches ids that are
    // too low as well as too high.
    const auto place = static_cast<size_t>(playerSelectMapID - 1);
    return place < playerFormationsList.size() ? playerFormationsList[place] : nullptr;
}

// Needs a selected formation, so SetRoleInfo must have run.
int PlayerUnits::GetPlayerTreeID() const { return GetCurrentPlayerFormation()->formationID; }

Ptr<FormationData> PlayerUnits::GetPlayerBattleFormation() const
{
    if (GameConfige::_gameType == GameType::FriendBattle) {
        return Util::GetJosnToFormationData(RandomFormationStrPratice);
    }
    const std::string& met = PlayerBattle::Instance().ownFormationAsMet;
    // Going through the text gives a separate formation on each call, so changes made in battle
    // don't reach playerFormationsList.
    return Util::GetJosnToFormationData(met.empty() ? Util::GetFormationToJson(*GetCurrentPlayerFormation()) : met);
}
