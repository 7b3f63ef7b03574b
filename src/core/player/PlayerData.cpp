/*
 * Owns the current player model and the one before it, and swaps them at logout. The model is made
 * on first request, and the parts' Instance functions return that same object seen as one of its
 * bases.
 */
#include "core/player/PlayerData.h"

#include "core/Manager.h"
#include "core/player/RankRecords.h"
#include "core/player/StageRecords.h"
#include "engine/storage/Variables.h"

namespace {

// `former` keeps the last logged-out model alive; the next Release destroys it.
struct Models {
    std::unique_ptr<PlayerData> current;
    std::unique_ptr<PlayerData> former;
};

Models& TheModels()
{
    static Models models;
    return models;
}

}

PlayerData::PlayerData() = default;
PlayerData::~PlayerData() = default;

std::string PlayerData::teststring() { return Variables::GetText("CipherKey"); }

PlayerData& PlayerData::Instance()
{
    Models& models = TheModels();
    if (!models.current) {
        models.current = std::make_unique<PlayerData>();
        // Registered when the model is made, so a model made again after a reset registers again.
        // The reset drops both models.
        RememberManager([] { TheModels() = {}; });
    }
    return *models.current;
}

void PlayerData::Release()
{
    Models& models = TheModels();
    // Makes sure that there is a current model, so that `former` can't be null when it is retired.
    Instance();
    models.former = std::exchange(models.current, std::make_unique<PlayerData>());
    // Runs after the swap: code that asks for Instance() during Retire already gets the fresh
    // model. InitDatas follows once the former one has ended its work.
    models.former->Retire();
    models.current->InitDatas();
}

void PlayerData::InitDatas()
{
    Level = 1;
    CurrentLevel = 1;
    CurrentExp = 0;
    // New records, so nothing is shared with the former model.
    my_otherRankData = MakePtr<OtherRankData>();
    stageInfo = MakePtr<StageInfo>();
    InitAllLocalReps();
    InitIngnoreList();
}

PlayerProfile& PlayerProfile::Instance() { return PlayerData::Instance(); }
PlayerLevel& PlayerLevel::Instance() { return PlayerData::Instance(); }
PlayerScores& PlayerScores::Instance() { return PlayerData::Instance(); }
PlayerWallet& PlayerWallet::Instance() { return PlayerData::Instance(); }
PlayerBag& PlayerBag::Instance() { return PlayerData::Instance(); }
PlayerUnits& PlayerUnits::Instance() { return PlayerData::Instance(); }
PlayerPower& PlayerPower::Instance() { return PlayerData::Instance(); }
PlayerBattle& PlayerBattle::Instance() { return PlayerData::Instance(); }
PlayerStages& PlayerStages::Instance() { return PlayerData::Instance(); }
PlayerTutorial& PlayerTutorial::Instance() { return PlayerData::Instance(); }
PlayerSocial& PlayerSocial::Instance() { return PlayerData::Instance(); }
PlayerGuild& PlayerGuild::Instance() { return PlayerData::Instance(); }
PlayerHome& PlayerHome::Instance() { return PlayerData::Instance(); }
PlayerVip& PlayerVip::Instance() { return PlayerData::Instance(); }
PlayerPurchases& PlayerPurchases::Instance() { return PlayerData::Instance(); }
PlayerShops& PlayerShops::Instance() { return PlayerData::Instance(); }
PlayerDaily& PlayerDaily::Instance() { return PlayerData::Instance(); }
PlayerEvents& PlayerEvents::Instance() { return PlayerData::Instance(); }
