/*
 * Moves replays between the device and the server: sharing one, listing them, fetching one to
 * watch and handing one over on demand. Lists come back as records that ListedReplay turns into
 * PlayerBattle::RecordData, and EventParamReplayUpdate then tells the screens which list to draw.
 * The replay itself travels as compressed text and goes to Util::LoadReplay. A record type in the
 * replies tells own, world and guild replays apart. Two further messages only send statistics.
 */
#include "families/ReplayMessages.h"
#include "core/EventManager.h"
#include "core/events/Versus.h"
#include "core/player/PlayerBattle.h"
#include "core/player/RecordData.h"
#include "net/requests/ReplayRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/versus/ReplayEvents.h"
#include "settings/GameConfige.h"
#include "util/battle/BattleStart.h"
#include "util/battle/BattleSync.h"

namespace {

// Builds a fresh record from one entry of Action2027's list. A field read here has to be declared
// in that message's Record table under the same name and with a matching type.
Ptr<PlayerBattle::RecordData> ListedReplay(const ActionResult& bag)
{
    constexpr float kShare = 10000; // factors come as ten-thousandths
    auto record = MakePtr<PlayerBattle::RecordData>();
    record->battle_type = bag.Get<int>("battle_type");
    record->battle_name = bag.Get<std::string>("battle_name");
    record->battle_key = bag.Get<std::string>("battle_key");
    record->left_role_name = bag.Get<std::string>("left_name");
    record->right_role_name = bag.Get<std::string>("right_name");
    record->nleft_score = bag.Get<int>("left_score");
    record->nright_score = bag.Get<int>("right_score");
    record->left_icon = bag.Get<std::string>("left_icon");
    record->right_icon = bag.Get<std::string>("right_icon");
    record->bLeftWin = bag.Get<int>("left_win");
    record->left_animals = bag.Get<std::string>("left_animals");
    record->right_animals = bag.Get<std::string>("right_animals");
    record->battleTime = bag.Get<int64_t>("battle_time");
    record->watchTimes = bag.Get<int>("watched_time");
    record->left_head_id = bag.Get<int>("left_head_id");
    record->right_head_id = bag.Get<int>("right_head_id");
    // The names differ between the two sides: left_rank fills left_total_rank, just as
    // watched_time fills watchTimes above.
    record->left_total_rank = bag.Get<int>("left_rank");
    record->right_total_rank = bag.Get<int>("right_rank");
    record->left_formation_power = bag.Get<int>("left_formation_power");
    record->right_formation_power = bag.Get<int>("right_formation_power");
    record->left_userid = bag.Get<int>("left_userid");
    record->right_userid = bag.Get<int>("right_userid");
    // The list spells the guild fields in lower case after the side, as left_guildicon, while
    // Action2026 sends left_guildIcon. The two tables can't simply be merged.
    record->left_guildIcon = bag.Get<int>("left_guildicon");
    record->right_guildIcon = bag.Get<int>("right_guildicon");
    record->left_guildName = bag.Get<std::string>("left_guildname");
    record->right_guildName = bag.Get<std::string>("right_guildname");
    record->aiAbilityID = bag.Get<int>("aiAbilityID");
    // A received 12500 becomes 1.25 and 800 becomes 0.08. The attack factor below uses the same
    // scale.
    record->aiAbilityRate = static_cast<float>(bag.Get<int>("aiAbilityRateX10000")) / kShare;
    record->aiAttackCOE = static_cast<float>(bag.Get<int>("aiAttackCOEX10000")) / kShare;
    return record;
}

struct Action2026 final : Message<Action2026, 2026> {
    // The two factors leave as whole numbers, in the same ten-thousandths that ListedReplay
    // divides back.
    static constexpr Field Request[] = { { "battle_name", String }, { "str_replay", String }, { "battle_key", String },
        { "left_name", String }, { "left_score", Int32 }, { "right_name", String }, { "right_score", Int32 },
        { "left_win", Int32 }, { "left_icon", String }, { "right_icon", String }, { "left_animals", String },
        { "right_animals", String }, { "push_type", Int32 }, { "str_player_battle_key", String },
        { "left_head_id", Int32 }, { "right_head_id", Int32 }, { "left_total_rank", Int32 },
        { "right_total_rank", Int32 }, { "left_formation_power", Int32 }, { "right_formation_power", Int32 },
        { "battle_type", Int32 }, { "left_userid", Int32 }, { "right_userid", Int32 }, { "left_guildIcon", Int32 },
        { "right_guildIcon", Int32 }, { "left_guildName", String }, { "right_guildName", String },
        { "aiAbilityID", Int32 }, { "aiAbilityRateX10000", Int32 }, { "aiAttackCOEX10000", Int32 } };
    static constexpr Field Reply[] = { { "share_successed", Int32 } };
};

/// The player's own replays lie on the device: for them the reply only says when to draw.
struct Action2027 final : Message<Action2027, 2027> {
    static constexpr Field Record[] = { { "battle_type", Int32 }, { "battle_name", String }, { "battle_key", String },
        { "left_name", String }, { "right_name", String }, { "left_score", Int32 }, { "right_score", Int32 },
        { "left_icon", String }, { "right_icon", String }, { "left_win", Int32 }, { "left_animals", String },
        { "right_animals", String }, { "battle_time", Int64 }, { "watched_time", Int32 }, { "left_head_id", Int32 },
        { "right_head_id", Int32 }, { "left_rank", Int32 }, { "right_rank", Int32 }, { "left_formation_power", Int32 },
        { "right_formation_power", Int32 }, { "left_userid", Int32 }, { "right_userid", Int32 },
        { "left_guildicon", Int32 }, { "right_guildicon", Int32 }, { "left_guildname", String },
        { "right_guildname", String }, { "aiAbilityID", Int32 }, { "aiAbilityRateX10000", Int32 },
        { "aiAttackCOEX10000", Int32 } };
    static constexpr Field Request[] = { { "record_type", Int32 }, { "battle_key", String } };
    static constexpr Field Reply[] = { { "record_type", Int32 }, { "Children_1", List, Record } };
    // World replays are converted and stored before the event, so the screen draws the new list.
    // Own replays skip that step and go straight to the event. Another type, such as 2, neither
    // stores nor draws anything.
    void Apply(const ActionResult& reply) override
    {
        const int type = reply.Get<int>("record_type");
        if (type == EventParamReplayUpdate::World) {
            std::vector<Ptr<PlayerBattle::RecordData>> records;
            std::ranges::transform(reply.GetList(), std::back_inserter(records), ListedReplay);
            // The new records have to be in place before the order is reversed; the other way
            // round, the old list would be turned and the new one left as it came. An empty reply
            // is passed on too, as an empty list.
            PlayerBattle::Instance().UpdateServerRecord(records);
            PlayerBattle::Instance().ReverseWorldRecords();
        }
        if (type == EventParamReplayUpdate::World || type == EventParamReplayUpdate::Own) {
            SendEvent(EID_UpdateReplays, MakePtr<EventParamReplayUpdate>(type));
        }
    }
};

struct Action2028 final : Message<Action2028, 2028> {
    static constexpr Field Request[] = { { "record_type", Int32 }, { "battle_key", String } };
    static constexpr Field Reply[] = { { "battle_data", String }, { "record_type", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        const int type = reply.Get<int>("record_type");
        // Types 2 and 3 are played as guild battles. The others, among them 0 for own and 1 for
        // world, count as normal ones.
        const bool ofGuilds = type == 2 || type == 3;
        std::string text; // stays empty when it can't be unpacked, and the player is told
        // The assignment happens only when unpacking has succeeded, so a failure can't leave half
        // a text behind. Guarding just this step lets LoadReplay run in either case.
        Guarded("Replay", [&] { text = Util::GetDecompressString(reply.Get<std::string>("battle_data")); });
        Util::LoadReplay(text, static_cast<int>(ofGuilds ? ReplayType::GuildPVP : ReplayType::NormalPVP));
    }
};

// Only sends its statistics; there is no reply to read.
struct Action2030 final : Message<Action2030, 2030> {
    static constexpr Field Request[] = { { "statisticsStr", String }, { "enemyIsRobot", Int32 } };
};

struct Action2040 final : Message<Action2040, 2040> {
    static constexpr Field Request[] = { { "URLPath", String }, { "battle_key", String } };
    static constexpr Field Reply[] = { { "URLPath", String } };
    void Apply(const ActionResult& reply) override
    {
        // An empty address means that there is nothing to open, so it isn't passed on.
        if (const auto address = reply.Get<std::string>("URLPath"); !address.empty()) {
            NetManager::ReceiveRecordUrl(address);
        }
    }
};

/// The server wants a replay.
struct Action2092 final : Message<Action2092, 2092> {
    static constexpr Field Reply[] = { { "battle_key", String } };
    void Apply(const ActionResult& reply) override
    {
        // The server names a battle by its key, but this device may not hold it. The lookup then
        // gives null and no replay is sent.
        if (const auto record = PlayerBattle::Instance().GetPlayerRecord(reply.Get<std::string>("battle_key"))) {
            NetManager::SendWorldBattleReplay("", record->battle_key, 0, *record, {});
        }
    }
};

/// What was fielded, used and is left.
struct Action2216 final : Message<Action2216, 2216> {
    // The lists of animals and boards go out as texts, with a second pair for what is left. No
    // reply fields are declared, as nothing on the client depends on an answer.
    static constexpr Field Request[]
        = { { "animals", String }, { "boards", String }, { "animalused", String }, { "propGot", String },
              { "rmbPurchase", Int32 }, { "guildID", Int32 }, { "isWin", String }, { "restAnimals", String },
              { "restBoards", String }, { "gametype", Int32 }, { "score", Int32 }, { "enemyIsAI", String },
              { "myPower", Int32 }, { "enemyPower", Int32 }, { "myLevel", Int32 }, { "enemyLevel", Int32 } };
};

}

// A replay message gets its number in its struct and becomes known to the factory here, so both
// places change together.
void AddReplayMessages(ActionFactory& factory)
{
    factory.Add<Action2026, Action2027, Action2028, Action2030, Action2040, Action2092, Action2216>();
}
