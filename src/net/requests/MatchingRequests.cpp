/*
 * Looks for opponents and keeps the server informed of the player's formations. JoinMatching and
 * CancelMaching send their message and then set the two flags that describe the search, without
 * waiting for an answer. ChangeFormation is the costly path: it starts a routine that works out
 * the parts of the formation's power over several frames, sends them together and then lets the
 * guild war and city war managers check their own formations. The remaining functions send one
 * message each.
 */
#include "net/requests/MatchingRequests.h"

#include "core/player/PlayerPower.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerUnits.h"
#include "engine/object/Routine.h"
#include "features/collections/BeastManager.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/role/LeadManager.h"
#include "net/requests/Request.h"
#include "settings/GameType.h"
#include "util/room/FormationRules.h"
#include "util/room/UnitPower.h"

namespace {

/// Working out what the formation's power is made of takes long: one part a frame.
Routine SendFormation(ActionParam param, int power)
{
    // Each name is a field of the message, paired with the function that computes it from the
    // formation's power. The lambdas adapt functions that take no power or belong to an instance.
    // A new row adds one field and one more frame of delay.
    static constexpr std::pair<std::string_view, int (*)(int)> kParts[] = {
        { "propPower", &Util::GetPropTotalPower },
        { "treasurePower", &Util::GetTreasureTotalPower },
        { "beastPower", [](int power) { return BeastManager::Instance().GetBeastPower(power); } },
        { "badgePower", &Util::GetBadgeTotalPower },
        { "roomPower", [](int) { return Util::GetRoomPowerNoBadge(); } },
        { "bookPower", &Util::GetBookPower },
        { "leadPower", [](int) { return LeadManager::Instance().GetRolePower(); } },
    };
    for (const auto& [name, work] : kParts) {
        // Waiting before each part, the first included, keeps the work out of the caller's frame.
        // The routine has its own copies of param and power, so they survive the waits.
        co_await NextFrame();
        param.Set(ActionParam::Name::Lasting(name), work(power));
    }
    co_await NextFrame();
    const Util::Best animal = Util::GetBestAnimal();
    co_await NextFrame();
    const Util::Best treasure = Util::GetBestTreasure();
    param.Set("bestAnimalId", animal.id);
    param.Set("bestAnimalPower", animal.power);
    param.Set("bestTreasureId", treasure.id);
    param.Set("bestTreasurePower", treasure.power);
    RequestQuietly(2003, param); // nobody waits for it
    // The managers' checks come a frame after the formation itself has been sent, so their
    // messages can't get ahead of it.
    co_await NextFrame();
    GuildWarManager::Instance().CheckAndSendNewFormation();
    GVGManager::Instance().CheckAndSendNewFormation();
}

}

// Arcade plays with a random formation, so one is drawn first if none exists; an existing one is
// kept. The mode being searched for isn't written to Cur_Matching_GameType here.
void NetManager::JoinMatching(int battleType, ActionCallback callback)
{
    if (battleType == static_cast<int>(GameType::Arcade) && PlayerUnits::Instance().RandomFormationStr.empty()) {
        Util::RandomPlayerFormation();
    }
    Request(2001,
        { { "battle_type", battleType }, { "formatoin_power", PlayerPower::Instance().GetPlayerPower() },
            { "total_points", PlayerPower::Instance().GetFormationLevelPower() }, { "isRevenge", 0 } },
        std::move(callback));
    // Starting a search also ends the cancelling state, so a new search right after CancelMaching
    // isn't taken for one that is still being cancelled.
    current_matching = true;
    isCancelling = false;
}

// Locally the search is over at once: the game type and current_matching are reset here, while
// isCancelling stays set beyond this call.
void NetManager::CancelMaching(ActionCallback callback)
{
    Request(2002, { { "cancel_match", 1 } }, std::move(callback));
    PlayerScores::Instance().Cur_Matching_GameType = GameType::NotMatching;
    current_matching = false;
    isCancelling = true;
}

void NetManager::RequestQuickGame(ActionCallback callback) { Request(2142, {}, std::move(callback)); }

void NetManager::RequestAcceptIntoFight(int accept, std::string_view key, int gameType, ActionCallback callback)
{
    Request(2014, { { "b_accept", accept }, { "battle_key", key }, { "battle_type", gameType } }, std::move(callback));
}

// Returns before anything is sent. The routine waits seven times for the parts and twice for the
// best animal and treasure, so the message leaves after nine waits.
void NetManager::ChangeFormation(
    std::string_view str1, std::string_view str2, std::string_view str3, int formationID, int power)
{
    StartOnApp(&Net::Instance(),
        SendFormation({ { "formation_info_str1", str1 }, { "formation_info_str2", str2 },
                          { "formation_info_str3", str3 }, { "formation_id", formationID }, { "power", power } },
            power));
}

void NetManager::ChangeRandomFormation(std::string_view str, int type)
{
    Request(2132, { { "formation_str", str }, { "type", type } });
}

void NetManager::SendFormationStr(std::string_view battleKey, std::string_view formationStr)
{
    RequestQuietly(2098, { { "battle_key", battleKey }, { "FormationStr", formationStr } });
}

void NetManager::RequestBuyFormationMap(int id, ActionCallback callback)
{
    Request(2029, { { "id", id } }, std::move(callback));
}

void NetManager::RequestChangeFormationEquip(std::string_view oldActorStr, std::string_view oldBoardStr,
    std::string_view newActorStr, std::string_view newBoardStr)
{
    Request(2686,
        { { "oldActorStr", oldActorStr }, { "oldBoardStr", oldBoardStr }, { "newActorStr", newActorStr },
            { "newBoardStr", newBoardStr } });
}

void NetManager::RequestBeastBattleChange(int type, int newSubId, int newTypeId, int replaceTypeId)
{
    Request(2676,
        { { "type", type }, { "newSubId", newSubId }, { "newTypeId", newTypeId }, { "replaceTypeId", replaceTypeId } });
}

// A count of 0 makes this the same message as RequestRefreshOtherModeCount, which adds nothing and
// just asks for the current number.
void NetManager::RequsetAddOtherModeRestCount(int count) { Request(2105, { { "add_count", count } }); }

void NetManager::RequestRefreshOtherModeCount() { Request(2105, { { "add_count", 0 } }); }
