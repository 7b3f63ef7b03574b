/*
 * Keeps hung units in step with what the player owns and raises the levels of opponents' units.
 * CheckTreeAllowed first makes sure that every hung unit is owned; if one isn't, the formations
 * are reset here and at the server, otherwise BringUpToDate copies the owned state into the hung
 * units. For opponents, GetAIFormationLevels splits a number of steps between animals and boards,
 * and each step goes to the unit that GetAIObjLevelUpRate rates lowest.
 */
#include "util/room/FormationRules.h"

#include "core/player/PlayerUnits.h"
#include "net/requests/MatchingRequests.h"
#include "settings/GameDefines.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitTables.h"
#include "util/Random.h"
#include "util/SeededRandom.h"
#include "util/ValueReader.h"
#include "util/room/UnitPower.h"

#include <algorithm>

namespace {

/// What the player has made of a unit since it was hung up: it may be a hero by now.
template <class Unit> Ptr<Unit> Today(const Unit& hung, const Dict<int, Ptr<Unit>>& owned)
{
    // The hero form wins when it is owned, with the type as hung for a fallback. Null when the
    // player owns neither.
    return owned.Get(hung.typeId + kHeroOffset, owned.Get(hung.typeId));
}

template <class Unit> bool OwnsAll(const Dict<int, Ptr<Unit>>& hung, const Dict<int, Ptr<Unit>>& owned)
{
    return std::ranges::all_of(hung, [&](const auto& place) { return Today(*place.value, owned) != nullptr; });
}

template <class Unit> bool Renew(const Dict<int, Ptr<Unit>>& hung, const Dict<int, Ptr<Unit>>& owned)
{
    bool changed = false;
    // The units are written through their pointers, so the caller's formation changes although the
    // dictionary is const. A unit that isn't owned stays as it is, and new equipment alone doesn't
    // count as a change.
    for (const auto& [place, unit] : hung) {
        if (const Ptr<Unit> today = Today(*unit, owned)) {
            changed |= unit->typeId != today->typeId || unit->level != today->level || unit->star != today->star;
            unit->typeId = today->typeId;
            unit->level = today->level;
            unit->star = today->star;
            unit->equipList = today->equipList;
        }
    }
    return changed;
}

void ResetFormations(std::string_view why)
{
    Log::Error(why);
    PlayerUnits& player = PlayerUnits::Instance();
    const auto texts = player.GetDefualtFormationStr(true);
    player.SetRoleInfo(texts[0], texts[1], texts[2], 1, player.PlayerHighestPower);
    NetManager::ChangeFormation(texts[0], texts[1], texts[2], 1, 110);
}

/// How deep a place hangs in a formation, for the order in which opponents' units gain levels.
int Layer(int formationID, int place)
{
    constexpr std::array<std::array<int, 15>, 3> kLayers { {
        { 0, 3, 3, 2, 0, 2, 0, 1, 3, 3, 0, 2, 2, 0, 1 },
        { 0, 2, 2, 2, 0, 2, 0, 1, 4, 4, 0, 3, 3, 0, 1 },
        { 0, 2, 4, 2, 0, 1, 0, 1, 4, 4, 0, 3, 4, 0, 3 },
    } };
    // Formations 1 and 2 have rows of their own, any other id takes the third: place 8 of
    // formation 2 is layer 4. Layers have to stay within 0 to 4, as they index the spreads in
    // GetAIObjLevelUpRate.
    const auto& layers = kLayers[formationID == 1 || formationID == 2 ? static_cast<size_t>(formationID) - 1 : 2];
    return place > 0 && place < static_cast<int>(layers.size()) ? layers[static_cast<size_t>(place)] : 0;
}

int Quality(int typeId, BeReplacedType type)
{
    const auto id = static_cast<uint32_t>(typeId);
    if (type == BeReplacedType::Animal) {
        const auto row = TableAnimals::Instance().GetData(id);
        return row ? row->quality : 0;
    }
    const auto row = TableBoards::Instance().GetData(id);
    return row ? row->quality : 0;
}

template <class Unit>
void RaiseLevels(int steps, int formationID, const Dict<int, Ptr<Unit>>& units, BeReplacedType type, int seed)
{
    // The levels that quality grants anyway are taken off the steps first.
    for (const auto& [place, unit] : units) {
        steps -= Util::GetQualityLevelAdd(Quality(unit->typeId, type));
    }
    for (; steps > 0; --steps) {
        Maybe<Unit> next;
        int lowest = 0;
        for (const auto& [place, unit] : units) {
            const int rating
                = Util::GetAIObjLevelUpRate(unit->posId, formationID, unit->typeId, unit->level, type, seed);
            // On equal ratings the first unit in the dictionary's order wins.
            if (rating >= 1 && (!next || rating < lowest)) {
                lowest = rating;
                next = *unit;
            }
        }
        if (next) {
            ++next->level;
        }
    }
}

}

bool Util::BringUpToDate(const FormationData& team)
{
    const PlayerUnits& player = PlayerUnits::Instance();
    // Held in a variable so that a change among the animals can't keep the boards from being
    // renewed.
    const bool animals = Renew(team.actorsDic, player._newActorDic);
    return Renew(team.boardsDic, player._newBoardDic) || animals;
}

bool Util::CheckTreeAllowed()
{
    const PlayerUnits& player = PlayerUnits::Instance();
    const FormationData& formation = *player.GetCurrentPlayerFormation();
    if (!OwnsAll(formation.actorsDic, player._newActorDic)) {
        ResetFormations("严重问题！！！服务器阵容信息跟服务器动物数据对不上啦！！！");
        // False, since the reset has already sent the new texts.
        return false;
    }
    if (!OwnsAll(formation.boardsDic, player._newBoardDic)) {
        ResetFormations("严重问题！！！服务器阵容信息跟服务器棍绳数据对不上啦！！！");
        return false;
    }
    return BringUpToDate(formation);
}

std::vector<TreeInfo> Util::ConvertStringToList_FormationInfo(std::string_view text, char separator)
{
    ValueReader reader(text, separator);
    std::vector<TreeInfo> trees;
    // The count comes first, then four numbers for each tree: "1|5|3|2|0" with '|' is one animal
    // of type 5 at place 3. The fourth has to be read to reach the next tree.
    for (int rest = reader.ReadInt(); rest > 0; --rest) {
        TreeInfo& tree = trees.emplace_back();
        tree.typeID = reader.ReadInt();
        tree.posID = reader.ReadInt();
        tree.beReplacedType = static_cast<BeReplacedType>(reader.ReadInt());
        reader.ReadInt(); // not used
    }
    return trees;
}

Ptr<FormationData> Util::GetAIFormationLevels(const Ptr<FormationData>& formation, int addTimes, int seed)
{
    constexpr int kMostLevels = 5'000; // far beyond any formation; the server names the number, and each takes time
    addTimes = std::clamp(addTimes, -kMostLevels, kMostLevels);
    // Of 110 steps, 60 go to the animals and 50 to the boards.
    const int animalSteps = std::max(0, ToInt(static_cast<float>(addTimes) * 6 / 11));
    RaiseLevels(animalSteps, formation->formationID, formation->actorsDic, BeReplacedType::Animal, seed);
    RaiseLevels(addTimes - animalSteps, formation->formationID, formation->boardsDic, BeReplacedType::Board, seed);

    auto raised = MakePtr<FormationData>();
    raised->formationID = formation->formationID;
    raised->formationValue1 = formation->formationValue1;
    raised->formationValue2 = formation->formationValue2;
    raised->formationValue3 = formation->formationValue3;
    raised->actorsDic = formation->actorsDic;
    raised->boardsDic = formation->boardsDic;
    return raised;
}

int Util::GetAIObjLevelUpRate(int posID, int formationID, int typeID, int Level, BeReplacedType type, int seed)
{
    constexpr int kAnimalSpread[] = { 3, 3, 2, 2, 1 }; // by layer
    constexpr int kBoardSpread[] = { 1, 2, 2, 3, 3 };
    const int layer = Layer(formationID, posID);
    const int spread = (type == BeReplacedType::Animal ? kAnimalSpread : kBoardSpread)[layer];
    const int lowestQuality = typeID <= GameDefines::_infiniteID ? 3 : 4;
    // Higher quality rates higher and so waits longer for its levels: quality 5 adds 3 where the
    // lowest is 4, and quality 6 or more adds 6.
    const int qualityAdd = 3 * std::clamp(Quality(typeID, type) - lowestQuality, 0, 2);
    // The generator starts anew on each call, so a seed other than 0 gives the same offset for the
    // same spread at every step. With 0 each rating is drawn afresh.
    return Level + SeededRandom(seed != 0 ? seed : RandomRange(INT32_MAX)).Next(0, spread) + qualityAdd;
}

bool Util::IsActorPos(int posId)
{
    const auto& places = GameDefines::AnimalFormationPosArr;
    return std::find(places.begin(), places.end(), posId) != places.end();
}

Ptr<NewActorData> Util::GetActorData(int typeId) { return PlayerUnits::Instance()._newActorDic.Get(typeId); }

Ptr<NewActorData> Util::GetActorDataByTypeId(int typeId)
{
    // The plain form goes first here, the other way round from Today.
    const Ptr<NewActorData> actor = GetActorData(typeId);
    return actor ? actor : GetActorData(typeId + kHeroOffset);
}

bool Util::IsHaveHeroType(int typeId) { return PlayerUnits::Instance()._newActorDic.Contains(typeId + kHeroOffset); }
