/*
 * Builds both sides of a rescue fight. The enemy's formation and shown power follow from the score
 * kept in its event. The player's side is a copy of his current formation in which rescued animals
 * take places: GetCanTempActorList supplies the animals, GetRandomPosId as many places or fewer,
 * and GetRescueFormation pairs the two by index. His own formation is only read.
 */
#include "features/modes/RescueModeManager.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "features/collections/BookManager.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/battle/AIFormationTables.h"
#include "util/Random.h"

#include <algorithm>

namespace {

/// Counted from 1; beyond its ends a list goes on as it ends.
float RateAt(const Floats& rates, int number)
{
    // Clamping before the subtraction keeps the index valid: of three rates, number 0 reads the
    // first and number 5 the third. An empty list gives the neutral factor 1.
    return rates.empty() ? 1 : rates[static_cast<size_t>(std::clamp(number, 1, static_cast<int>(rates.size())) - 1)];
}

template <class Unit> Ptr<Unit> PlacedAt(int place, const RescueActorTempInfo& who, Ptr<GoodList> equipment)
{
    auto unit = MakePtr<Unit>();
    unit->posId = place;
    unit->typeId = who.typeId;
    unit->level = who.level;
    unit->star = who.star;
    unit->equipList = std::move(equipment);
    return unit;
}

}

float RescueModeManager::DayRate()
{
    return RateAt(GameDefines::RescueOnlineDayRate, PlayerDaily::Instance().OnlineDays);
}

float RescueModeManager::DifficultyAt(int posId) { return RateAt(GameDefines::RescueDifficultyArr, posId); }

RescueModeManager::Enemy RescueModeManager::EnemyOf(const RescueEventInfo& fight)
{
    constexpr float kEasier = 0.8f;
    const int score = fight.Number(0);
    const auto strength = TableAIDataCaculator::Instance().GetDataByScore(score);
    // The second argument is made of the event's own numbers, so asking again about the same fight
    // passes the same values: score 100 in column 4, row 2 gives 106.
    const auto formation = TablePvPAI::Instance().GetRescueModeFormationStr(score, score + fight.posId + fight.subId,
        strength->addLevel, strength->stars, strength->equipID, strength->equipCOE);
    const auto raw = static_cast<float>(
        PlayerPower::Instance().GetPVPAIPower(*formation, 1, strength->equipID, strength->equipCOE));
    const float power = DayRate() * (DifficultyAt(fight.posId) * raw);
    // The rates and the easing change only this number, not the formation. With both rates at 1, a
    // raw 1000 is shown as 800 for an ordinary fight and as 1000 for other kinds.
    return { formation, ToInt(fight.eventId == RescuePath::kFight ? kEasier * power : power) };
}

std::vector<RescueActorTempInfo> RescueModeManager::GetCanTempActorList()
{
    std::vector<RescueActorTempInfo> rescued;
    for (const auto& [column, events] : eventDic) {
        for (const RescueEventInfo& event : events) {
            // Number gives 0 for a missing or unreadable type, so such an event is left out here.
            if (event.eventId == RescuePath::kAnimal && event.state >= RescuePath::kDone && event.Number(0) > 0) {
                rescued.push_back({ event.Number(0), event.Number(1), event.Number(2) });
            }
        }
    }
    return rescued;
}

bool RescueModeManager::IsHurtTempActor(int actorID, int level, int stars)
{
    // Looks among the rescued animals, not in hurtList; type, level and star must all match.
    return std::ranges::count(GetCanTempActorList(), RescueActorTempInfo { actorID, level, stars }) > 0;
}

std::vector<int> RescueModeManager::GetRandomPosId(size_t count, const Dict<int, Ptr<NewActorData>>& actorsDic) const
{
    std::vector<int> places, others;
    std::ranges::copy_if(GameDefines::AnimalFormationPosArr, std::back_inserter(places),
        [&](int place) { return !actorsDic.Find(place); });
    for (const auto& [place, animal] : actorsDic) {
        (std::ranges::count(hurtList, animal->typeId) > 0 ? places : others).push_back(place);
    }
    // Places of unhurt units are drawn only while the free ones and those of the hurt don't
    // suffice. Each draw is erased, so no place is handed out twice.
    while (places.size() < count && !others.empty()) {
        // The iterator must point at an element, so this relies on RandomRange leaving out its
        // upper bound.
        const auto drawn = others.begin() + Util::RandomRange(0, static_cast<int>(others.size()));
        places.push_back(*drawn);
        others.erase(drawn);
    }
    // A surplus is cut from the back, where the places of the hurt stand, so free places are kept
    // first.
    places.resize(std::min(count, places.size()));
    return places;
}

Ptr<FormationData> RescueModeManager::GetRescueFormation()
{
    const FormationData& own = *PlayerUnits::Instance().GetCurrentPlayerFormation();
    auto formation = MakePtr<FormationData>(own);
    formation->otherAttributeDic = BookManager::Instance().GetHonorAttributeDic();
    for (auto&& [place, board] : formation->boardsDic) {
        // Each board becomes a new object with its own copy of the equipment list, so changes to
        // it don't reach the player's board.
        board = PlacedAt<NewBoardData>(
            board->posId, { board->typeId, board->level, board->star }, MakePtr<GoodList>(*board->equipList));
    }
    // Only the copy is emptied; places, equipment and the remaining animals are still read from
    // `own` below.
    formation->actorsDic.Clear();
    const std::vector<RescueActorTempInfo> rescued = GetCanTempActorList();
    const std::vector<int> places = GetRandomPosId(rescued.size(), own.actorsDic);
    // Bounded by the places, which may be fewer than the animals; those at the end of the list
    // then stay out.
    for (size_t i = 0; i < places.size(); ++i) {
        // A rescued animal takes over the equipment of the unit it replaces, or starts with an
        // empty list on a free place.
        const auto replaced = own.actorsDic.Find(places[i]);
        formation->actorsDic.Set(places[i],
            PlacedAt<NewActorData>(places[i], rescued[i], replaced ? (*replaced)->equipList : MakePtr<GoodList>()));
    }
    for (const auto& [place, animal] : own.actorsDic) {
        // The player's own animals return only to places that no rescued one has taken.
        if (!formation->actorsDic.Find(place)) {
            formation->actorsDic.Set(place,
                PlacedAt<NewActorData>(
                    animal->posId, { animal->typeId, animal->level, animal->star }, animal->equipList));
        }
    }
    return formation;
}
