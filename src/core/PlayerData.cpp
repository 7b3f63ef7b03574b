/*
 * Holds the player's model as a singleton made on first use, and swaps in a fresh one on release.
 * The replaced model stays in a second slot until the next release.
 */
#include "core/PlayerData.h"

#include "core/EventRecords.h"
#include "core/FormationData.h"
#include "core/GuildRecords.h"
#include "core/Manager.h"
#include "core/PracticeRecords.h"
#include "core/PropRecords.h"
#include "core/RankRecords.h"
#include "core/RecordData.h"
#include "core/SocialRecords.h"
#include "core/StageRecords.h"

namespace {

struct Models {
    std::unique_ptr<PlayerData> current;
    // Keeps the replaced model alive, so references taken from Instance() before a release don't
    // dangle at once.
    std::unique_ptr<PlayerData> former;
};

Models& TheModels()
{
    static Models models;
    return models;
}

}

PlayerFields::PlayerFields()
    : myPropData(MakePtr<UserPropData>())
    , _leftFormation(MakePtr<FormationData>())
    , _rightFormation(MakePtr<FormationData>())
    , enemyFormation(MakePtr<FormationData>())
    , majorData(MakePtr<MajorData>())
    , waterContainer(MakePtr<WaterContainerInfo>())
    , foodContainer(MakePtr<FoodContainerInfo>())
    , eventActivityData(MakePtr<EventActivityData>())
    , MyRankActivityData(MakePtr<RankActivityData>())
    , FirstData(MakePtr<WorldPvBossFirst>())
{
}

PlayerFields::~PlayerFields() = default;
PlayerData::PlayerData() = default;
PlayerData::~PlayerData() = default;

PlayerData& PlayerData::Instance()
{
    Models& models = TheModels();
    if (!models.current) {
        models.current = std::make_unique<PlayerData>();
        // The callback empties both slots, so a later Instance() builds a model and registers
        // again.
        RememberManager([] { TheModels() = {}; });
    }
    return *models.current;
}

void PlayerData::Release()
{
    Models& models = TheModels();
    // Must come before the swap: Instance() registers the clean-up only while the slot is empty,
    // and the next line fills it.
    Instance();
    // With models A, B and C in turn, the second release moves B to former and destroys A.
    models.former = std::exchange(models.current, std::make_unique<PlayerData>());
    // Runs after the swap, so code in it that asks for Instance() gets the new model.
    models.current->InitDatas();
}
