/*
 * Handles three replies of the ranked lobby: the server's top list, the chests won at one touch
 * and the notice of merged servers. The top list takes the longest path: the records are turned
 * into entries with the player put in at his place, then sorted, searched for his final rank and
 * stored in PlayerScores before two events tell the listeners. The other two replies mostly end in
 * messages on the screen. The structs are reachable only through the factory that
 * AddRankedLobbyMessages fills.
 */
#include "families/RankedLobbyMessages.h"
#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "core/events/Player.h"
#include "core/events/Versus.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "core/player/RankRecords.h"
#include "features/guild/club/MyGuild.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/Message.h"
#include "protocol/ranks/ShortRegion.h"
#include "tables/room/UnitChestTables.h"
#include "ui/widgets/FloatWord.h"
#include "util/Messages.h"
#include "util/OwnCity.h"
#include "util/Shortcuts.h"
#include "util/text/Language.h"

namespace {

/// The server's top players. The reply leaves the player himself out and tells his place.
struct Action2036 final : Message<Action2036, 2036> {
    using TopPlayer = PlayerScores::TopPlayerData::TopPlayer;

    static constexpr Field Entry[] = { { "id", Int32 }, { "name", String }, { "level", Int32 }, { "score", Int32 },
        { "region", String }, { "guildname", String }, { "medalid", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry }, { "weekly_endtime", Int64 }, { "myrank", Int32 },
        { "rank_is_open", Int32 }, { "server_rank_opentime", Int64 } };

    // Builds the player's line from local data, since the reply has none for him. The values
    // follow the member order of TopPlayer, with the score before the level. Without a guild, a
    // text from the language table takes the place of its name.
    static TopPlayer OwnEntry()
    {
        constexpr int kNoGuild = 10191;
        const PlayerProfile& player = PlayerProfile::Instance();
        return { player.ID, player.Name, PlayerScores::Instance().Score_normal, PlayerLevel::Instance().Level,
            Util::OwnCity(), MyGuild::Exists() ? PlayerGuild::Instance().GuildName() : Util::GetLanguageStr(kNoGuild),
            PlayerGuild::Instance().GuildMedalId() };
    }

    // Copies the records in the reply's order and puts the player in just before the record whose
    // place equals myrank. With myrank 3 and records A, B, C the result is A, B, player, C. A
    // myrank of 0, or one beyond the last record, adds nobody.
    static std::vector<TopPlayer> Entries(const ActionResult& reply)
    {
        constexpr size_t kLongest = 100;
        std::vector<TopPlayer> entries;
        int place = 0;
        for (const ActionResult& record : reply.GetList()) {
            if (++place == reply.Get<int>("myrank")) {
                entries.push_back(OwnEntry());
            }
            const auto name = record.Get<std::string>("name");
            // Names are unique in the result: a second record of the same name adds no line and
            // only raises the first one's score if its own is higher. Such a record still counts
            // as a place. The player's own line takes part in this too.
            if (const auto twin = std::ranges::find(entries, name, &TopPlayer::name); twin != entries.end()) {
                twin->score = std::max(twin->score, record.Get<int>("score"));
                continue;
            }
            // The wire has the level before the score, but TopPlayer takes the score first; both
            // are int, so the compiler wouldn't notice a swap.
            entries.push_back({ record.Get<int>("id"), name, record.Get<int>("score"), record.Get<int>("level"),
                ShortRegion(record.Get<std::string>("region")), record.Get<std::string>("guildname"),
                record.Get<int>("medalid") });
        }
        // Removes one entry, the one at index 100: 100 records and the player make 101, and the
        // last is dropped. With 100 records the player himself stays, as his index is at most
        // myrank - 1. This happens before the sorting, so the reply's order decides who goes.
        if (entries.size() > kLongest) { // for the player's own, which the server hasn't counted
            entries.erase(entries.begin() + kLongest);
        }
        return entries;
    }

    void Apply(const ActionResult& reply) override
    {
        const auto top = MakePtr<PlayerScores::TopPlayerData>();
        top->user_list = Entries(reply);
        top->sortUserList();
        // The rank is counted from 1 in the sorted list, so it agrees with what the list shows:
        // index 2 gives rank 3. A player who isn't in the list keeps the rank from the reply.
        const auto own = std::ranges::find(top->user_list, PlayerProfile::Instance().ID, &TopPlayer::userid);
        top->MyRank = own != top->user_list.end() ? static_cast<int>(own - top->user_list.begin()) + 1
                                                  : reply.Get<int>("myrank");
        top->server_rank_is_open = reply.Get<int>("rank_is_open") == 1;
        top->server_rank_open_time = reply.Get<int64_t>("server_rank_opentime");
        PlayerScores::Instance().my_topPlayerData = top;
        PlayerScores::Instance().TopPlayerRank = top->MyRank;
        PlayerScores::Instance().WeeklyAccountEndTime = reply.Get<int64_t>("weekly_endtime");
        // Both events come last, when the list, the rank and the end of the week are all in place
        // for the listeners.
        SendEvent(EID_UpdateServerRanks);
        SendEvent(EID_PlayerBaseDataChanged);
    }
};

/// The day's ranked wins at one touch; the reply names the places of the yard that got a chest.
struct Action2901 final : Message<Action2901, 2901> {
    static constexpr Field Reply[] = { { "indexStr", String } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kChestWon = 3319096, kAllTaken = 3319097;
        const std::vector<int>& chests = PlayerShops::Instance().UnitChestIDList;
        for (const int place : FieldCodec::Numbers(reply.Get<std::string>("indexStr"))) {
            // Places count from 0. With the chest ids {11, 12}, place 1 gives 12, while place 7 is
            // outside the list and gives 0. A message appears only if the table has a row for the
            // id.
            const int id = place >= 0 && place < std::ssize(chests) ? chests[static_cast<size_t>(place)] : 0;
            if (const auto chest = TableUnitChest::Instance().GetData(static_cast<uint32_t>(id))) {
                FloatWord::text(Format(Util::GetLanguageStr(kChestWon), Util::GetLanguageStr(chest->name_id)));
            }
        }
        // Shown once after the loop, even if no place was named.
        FloatWord::text(Util::GetLanguageStr(kAllTaken));
    }
};

/// Whether the player is still to hear that servers have been merged.
struct Action5078 final : Message<Action5078, 5078> {
    static constexpr Field Reply[]
        = { { "success", Bool }, { "state", Int32 }, { "newstate", Int32 }, { "msg", String } };
    void Apply(const ActionResult& reply) override
    {
        // The box is shown only after a success, with a state below 1, outside the tutorial and
        // outside a battle. The stored value follows the same test: with state 0 and newstate 1, a
        // player in battle keeps 0 and sees nothing, while one who gets the box has 1 stored. So a
        // notice held back isn't recorded as given.
        const bool tells = reply.Get<bool>("success") && reply.Get<int>("state") < 1 && !Util::IsGuiding()
            && !SceneLoadManager::Instance().GetCurrentScene<BattleScene>();
        PlayerPower::Instance().CheckFirstRankCombinedService = reply.Get<int>(tells ? "newstate" : "state");
        if (tells) {
            Util::ShowMessageYesNo(TipType::Okay, reply.Get<std::string>("msg"));
        }
    }
};

}

void AddRankedLobbyMessages(ActionFactory& all) { all.Add<Action2036, Action2901, Action5078>(); }
