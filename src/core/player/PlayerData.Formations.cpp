/*
 * Keeps the player's three formations: reads them from the server's texts, repairs unreadable
 * ones, tidies the selected one and sends all three back. `SetRoleInfo` fills the list and picks
 * the selection, and most other methods then work on the formation that
 * `GetCurrentPlayerFormation` finds. Owned units supply the equipment, so they must be loaded
 * before formations are tidied or defaults built. The rest deals with the sides of a battle, whose
 * average levels are cached.
 */
#include "battle/flow/GameManager.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerData.h"
#include "engine/object/Routine.h"
#include "net/requests/MatchingRequests.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/GameType.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitTables.h"
#include "util/room/FormationJson.h"
#include "util/room/UnitPower.h"

#include <set>

namespace {

// Matches the three texts that `NetManager::ChangeFormation` takes and the three that
// `GetDefualtFormationStr` returns.
constexpr int kFormations = 3;
constexpr int kDefaultPower = 110; // of a formation with one beginner's animal

Ptr<NewBoardData> MakePlainBoard(int position)
{
    auto board = MakePtr<NewBoardData>();
    board->typeId = GameDefines::OriginalBoardId;
    board->level = 1;
    // The board carries its place too, so this must equal the key under which it is stored.
    board->posId = position;
    return board;
}

/// A place in a formation wears what the owned unit wears.
template <class Unit> void ShareEquips(Unit& place, const Dict<int, Ptr<Unit>>& owned)
{
    constexpr size_t kMostEquips = 4;
    if (const auto unit = owned.Find(place.typeId)) {
        // Both now hold the same list, so a later change to the owned unit's equipment shows in
        // the formation without another copy.
        place.equipList = (*unit)->equipList;
    } else if (place.equipList->size() > kMostEquips) {
        // The unit isn't owned, so there is nothing to compare with, and a list of more than four
        // is dropped. A new list is put in its place instead of clearing the old one, which others
        // may still hold.
        place.equipList = MakePtr<GoodList>();
    }
}

/// Shares the equipment of all places and tells which hold a unit that already stands elsewhere. `repeated` may stand
/// in several.
template <class Unit>
std::vector<int> FindDuplicates(const Dict<int, Ptr<Unit>>& places, const Dict<int, Ptr<Unit>>& owned, int repeated = 0)
{
    std::set<int> seen;
    // Only collects the places: the caller changes the formation afterwards, not while this loop
    // runs over it.
    std::vector<int> duplicates;
    for (const auto& [position, unit] : places) {
        ShareEquips(*unit, owned);
        // The first place with a type keeps it. If places 1, 2 and 3 hold types 10001, 10002 and
        // 10001 in that order, only place 3 is returned.
        if (!seen.insert(unit->typeId).second && unit->typeId != repeated) {
            duplicates.push_back(position);
        }
    }
    return duplicates;
}

void Tidy(FormationData& formation, const PlayerData& player)
{
    // A repeated animal leaves its place empty.
    for (const int position : FindDuplicates(formation.actorsDic, player._newActorDic)) {
        formation.actorsDic.Remove(position);
    }
    // A repeated board gives way to a plain one, so its place stays filled. That is why the plain
    // board may stand in several places; otherwise the replacements would count as duplicates next
    // time.
    for (const int position : FindDuplicates(formation.boardsDic, player._newBoardDic, GameDefines::OriginalBoardId)) {
        formation.boardsDic.Set(position, MakePlainBoard(position));
    }
}

/// Takes one frame for the power and sends in the next. A logout in between ends it.
Routine SendFormations()
{
    const int power = PlayerData::Instance().GetPlayerPower();
    co_await NextFrame();
    // Fetched again after the wait, so that no reference is held across the frame.
    const PlayerData& player = PlayerData::Instance();
    std::array<std::string, kFormations> texts;
    // Writes one text for each formation into an array of three, so the list may not be longer.
    // `SetRoleInfo` fills it with exactly three.
    std::transform(player.playerFormationsList.begin(), player.playerFormationsList.end(), texts.begin(),
        [](const auto& formation) { return Util::GetFormationToJson(*formation); });
    NetManager::ChangeFormation(texts[0], texts[1], texts[2], player.playerSelectMapID, power);
}

template <class Table, class Unit> float SumLevels(const Dict<int, Ptr<Unit>>& places)
{
    float sum = 0;
    for (const auto& [position, unit] : places) {
        // The table decides only the bonus for quality; without a row the level alone counts.
        const auto row = Table::Instance().GetData(unit->typeId);
        sum += static_cast<float>(unit->level + (row ? Util::GetQualityLevelAdd(row->quality) : 0));
    }
    return sum;
}

/// Worked out once for each battle; setting up a side resets `cache` to -1.
float AverageLevel(const FormationData& formation, float& cache)
{
    const size_t units = formation.actorsDic.Size() + formation.boardsDic.Size();
    // Changes to the formation after the first call don't alter the result until the cache is back
    // at 0 or below. With no units it is left alone and the answer is 0.
    if (cache <= 0 && units > 0) {
        cache = (SumLevels<TableAnimals>(formation.actorsDic) + SumLevels<TableBoards>(formation.boardsDic))
            / static_cast<float>(units);
    }
    return std::max(cache, 0.0f);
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

// Builds the texts from scratch and leaves the player's own formations as they are. The first gets
// the beginner's animal, the other two only with `resetAll`; the boards are plain in all three.
std::array<std::string, 3> PlayerData::GetDefualtFormationStr(bool resetAll) const
{
    std::array<std::string, kFormations> texts;
    for (int i = 0; i < kFormations; ++i) {
        FormationData formation;
        // Ids count from 1, as `playerSelectMapID` does.
        formation.formationID = i + 1;
        const Ptr<NewActorData> owned
            = _newActorDic.Contains(10001) ? _newActorDic.Get(10001) : _newActorDic.Get(20001);
        // Without an owned beginner's animal the formation has boards only.
        if (owned && (i == 0 || resetAll)) {
            // A separate actor, so its place in the formation is independent of the owned unit.
            // Only the equipment list is shared.
            auto actor = MakePtr<NewActorData>();
            actor->typeId = owned->typeId;
            actor->level = owned->level;
            actor->star = owned->star;
            actor->equipList = owned->equipList;
            // The animal goes to the second entry of the position list.
            formation.actorsDic.Set(GameDefines::AnimalFormationPosArr[1], actor);
        }
        for (const int position : GameDefines::BoardFormationPosArr) {
            formation.boardsDic.Set(position, MakePlainBoard(position));
        }
        texts[i] = Util::GetFormationToJson(formation);
    }
    return texts;
}

void PlayerData::SetRoleInfo(const std::string& str_formation1, const std::string& str_formation2,
    const std::string& str_formation3, int id, int maxPower)
{
    std::array<std::string, kFormations> texts = { str_formation1, str_formation2, str_formation3 };
    // A selection of 0 or 4, say, falls back to the first formation.
    const bool isSelected = id >= 1 && id <= kFormations;
    // Emptied first, so a repeated call still ends with three formations and not six.
    playerFormationsList.clear();
    playerSelectMapID = isSelected ? id : 1;
    PlayerHighestPower = maxPower;
    bool isRepaired = false;
    for (int i = 0; i < kFormations; ++i) {
        Ptr<FormationData> formation;
        // A text that can't be parsed costs only that formation; the other two are kept.
        if (!Guarded("Formation", [&] { formation = Util::GetJosnToFormationData(texts[i]); })) {
            // Takes the default for the same place, so `_newActorDic` must be filled by now.
            // Places 2 and 3 get plain boards without an animal.
            texts[i] = GetDefualtFormationStr(false)[i];
            formation = Util::GetJosnToFormationData(texts[i]);
            isRepaired = true;
        }
        ReportUnknown<TableAnimals>(formation->actorsDic);
        ReportUnknown<TableBoards>(formation->boardsDic);
        playerFormationsList.push_back(formation);
    }
    if (isRepaired) {
        // Sent once after the loop, because the request carries all three. Intact formations go
        // back as they were received.
        NetManager::ChangeFormation(texts[0], texts[1], texts[2], playerSelectMapID, kDefaultPower);
    }
}

void PlayerData::SendFormationToServer(bool isSendServer)
{
    if (const auto formation = GetCurrentPlayerFormation()) {
        // Tidying happens even when nothing is sent, so this also serves to bring the equipment in
        // the formation up to date.
        Tidy(*formation, *this);
        if (isSendServer) {
            StartOnApp(this, SendFormations());
        }
    }
}

Ptr<FormationData> PlayerData::GetCurrentPlayerFormation() const
{
    // The selection counts from 1 and the list from 0. A selection of 0 becomes a huge unsigned
    // number, so one comparison catches both ends and gives null.
    const auto place = static_cast<size_t>(playerSelectMapID - 1);
    return place < playerFormationsList.size() ? playerFormationsList[place] : nullptr;
}

int PlayerData::GetPlayerTreeID() const { return GetCurrentPlayerFormation()->formationID; }

Ptr<FormationData> PlayerData::GetPlayerBattleFormation() const
{
    // Going through text makes a separate formation, so a battle can change it without touching
    // the player's. Friend battles take their own stored text and ignore the selection.
    return Util::GetJosnToFormationData(GameConfige::_gameType == GameType::FriendBattle
            ? RandomFormationStrPratice
            : Util::GetFormationToJson(*GetCurrentPlayerFormation()));
}

void PlayerData::SetEnemyInfo(const std::string& str_formation)
{
    enemyFormation = Util::GetJosnToFormationData(str_formation);
}

// For callers that already have a parsed formation; it isn't copied.
void PlayerData::SetEnemyInfo(Ptr<FormationData> formation) { enemyFormation = std::move(formation); }
int PlayerData::GetLeftTreeID() const { return _leftFormation->formationID; }
int PlayerData::GetRightTreeID() const { return _rightFormation->formationID; }
float PlayerData::GetLeftAverageLevel() { return AverageLevel(*_leftFormation, _leftAverageLevel); }
float PlayerData::GetRightAverageLevel() { return AverageLevel(*_rightFormation, _rightAverageLevel); }

std::string PlayerData::GetAnimalsID(bool isLeftTree) const
{
    std::vector<std::string> slots(6);
    const Maybe<GameManager> battle = GameManager::Instance();
    const std::vector<int> ids = battle ? battle->GetAnimalRealIDs(isLeftTree) : std::vector<int>();
    // Copies at most six ids and leaves the remaining places blank, so a reader can rely on the
    // position of each.
    std::transform(ids.begin(), ids.begin() + std::min(ids.size(), slots.size()), slots.begin(), ToText<int>);
    return Text::Join(slots, ",");
}
