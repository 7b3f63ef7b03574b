/*
 * Defines the messages of a guild war over cities: map, territories, the player's teams, rankings,
 * logs and battles. The shared state is GVGManager, reached through CityWar(); each Apply writes a
 * reply into it and in most cases sends an event afterwards, so the screens read stored data.
 * Replies that carry a full list replace the old one, while cities and notice flags are merged
 * into what is known. A ranking is the exception in decoding, since its layout depends on a type
 * that has to be read first. Battles come in two kinds: one decided by the server in its reply,
 * and a duel that is allowed, fought and then reported.
 */
#include "families/CityWarMessages.h"

#include "app/GuildScenes.h"
#include "battle/flow/Event_Account.h"
#include "battle/flow/GameManager.h"
#include "core/events/Guild.h"
#include "core/player/PlayerProfile.h"
#include "features/guild/GVGManager.h"
#include "features/guild/city/CityWarCodes.h"
#include "features/guild/club/MyGuild.h"
#include "features/role/LeadManager.h"
#include "net/requests/GuildWarRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/Message.h"
#include "protocol/guild/city/CityRankFields.h"
#include "ui/widgets/FloatWord.h"
#include "util/Time.h"
#include "util/room/FormationJson.h"
#include "util/text/FixedText.h"
#include "util/text/ServerText.h"

namespace {

GVGManager& CityWar() { return GVGManager::Instance(); }

/// All records are read before any is stored, so a bad one leaves what was known.
template <class Read> auto EachRecord(const ActionResult::List& records, Read read)
{
    // The element type is whatever `read` returns: pointers for MineOf and TeamOf, plain values
    // for enemies, logs and history.
    std::vector<std::invoke_result_t<Read, const ActionResult&>> all;
    std::ranges::transform(records, std::back_inserter(all), read);
    return all;
}

// Reads the "formation" field, which the replies of actions 2660 and 2662 both have. An empty text
// gives a default formation instead of being parsed as JSON.
Ptr<FormationData> TeamFormation(const ActionResult& record)
{
    const auto text = record.Get<std::string>("formation");
    return text.empty() ? MakePtr<FormationData>() : Util::GetJosnToFormationData(text);
}

/// A city for which the server names no holder shows the guild that leads in it. True when it has got one so.
bool GiveToLeader(GVGCityInfo& city)
{
    // A guild id below 1 means that no holder was named. With a holder the ranking isn't asked for
    // at all, the list stays empty and the method returns false.
    const auto ranking = city.guildId < 1 ? CityWar().GetCityRankList(city.cityId) : std::vector<GVGHistoryInfo>();
    if (!ranking.empty()) {
        // The first entry of the ranking is taken as the leader. Id, name and group are copied
        // together so that the city doesn't show one guild's name with another's group.
        city.guildId = ranking[0].guildId;
        city.guildName = ranking[0].guildName;
        city.group = ranking[0].group;
    }
    return !ranking.empty();
}

// The map

struct Action2658 final : Message<Action2658, 2658> {
    static constexpr Field City[] = { { "cityId", Int32 }, { "group", Int32 }, { "guildId", Int32 },
        { "guildName", String }, { "myPosCount", Int32 }, { "guildPosCount", Int32 }, { "enemyPosCount", Int32 } };
    static constexpr Field Reply[] = { { "cities", List, City } };
    void Apply(const ActionResult& reply) override
    {
        for (const ActionResult& record : reply.GetList("cities")) {
            // Looked up anew for each record, because emplace_back may move the cities and an
            // address kept from an earlier round would then be stale. A city that isn't in the
            // reply stays as it was.
            const auto known = CityWar().GetCityInfo(record.Get<int>("cityId"));
            GVGCityInfo& city = known ? *known : CityWar().cityInfoList.emplace_back();
            // The whole city is assigned, so a member not listed here falls back to its default,
            // and a leader lent earlier by GiveToLeader is overwritten by the server's own answer.
            city = { .cityId = record.Get<int>("cityId"),
                .group = record.Get<int>("group"),
                .guildId = record.Get<int>("guildId"),
                .guildName = record.Get<std::string>("guildName"),
                .myPosCount = record.Get<int>("myPosCount"),
                .guildPosCount = record.Get<int>("guildPosCount"),
                .enemyPosCount = record.Get<int>("enemyPosCount") };
            // Must follow the assignment, which would otherwise wipe the borrowed holder again.
            GiveToLeader(city);
        }
        SendEvent(EID_GVGCityUpdate);
    }
};

/// Who holds the territories of a city, and what each guild has earned there.
struct Action2659 final : Message<Action2659, 2659> {
    static constexpr Field Request[] = { { "cityId", Int32 } };
    static constexpr Field Mine[]
        = { { "posId", Int32 }, { "group", Int32 }, { "userId", Int32 }, { "name", String }, { "roleId", Int32 },
              { "titleId", Int32 }, { "guildId", Int32 }, { "guildIcon", Int32 }, { "guildName", String },
              { "sumGold", Int32 }, { "sumScore", Int32 }, { "startTime", Ticks }, { "changeTime", Ticks } };
    static constexpr Field History[] = { { "group", Int32 }, { "guildId", Int32 }, { "guildName", String },
        { "histroyScore", Int32 }, { "isGiveUp", Int32 } };
    static constexpr Field Reply[] = { { "cityId", Int32 }, { "mines", List, Mine }, { "history", List, History } };

    // Formation, power and team id are not in this reply. They keep their defaults until action
    // 2660 fills them in, and a new reply for the city starts them afresh.
    static Ptr<GVGMineInfo> MineOf(int cityId, const ActionResult& record)
    {
        return MakePtr<GVGMineInfo>(GVGMineInfo { .cityId = cityId,
            .posId = record.Get<int>("posId"),
            .group = record.Get<int>("group"),
            .userId = record.Get<int>("userId"),
            .name = record.Get<std::string>("name"),
            .roleId = record.Get<int>("roleId"),
            .titleId = record.Get<int>("titleId"),
            .guildId = record.Get<int>("guildId"),
            .guildIcon = record.Get<int>("guildIcon"),
            .guildName = record.Get<std::string>("guildName"),
            .sumGold = record.Get<int>("sumGold"),
            .sumScore = record.Get<int>("sumScore"),
            .startTime = record.Get<DateTime>("startTime"),
            .changeTime = record.Get<DateTime>("changeTime") });
    }
    // The misspelt "histroyScore" is the key in the field table as well as the member's name; both
    // strings have to be changed together or not at all.
    static GVGHistoryInfo HistoryOf(const ActionResult& record)
    {
        return { .group = record.Get<int>("group"),
            .guildId = record.Get<int>("guildId"),
            .guildName = record.Get<std::string>("guildName"),
            .histroyScore = record.Get<int>("histroyScore"),
            .isGiveUp = record.Get<int>("isGiveUp") > 0 };
    }
    void Apply(const ActionResult& reply) override
    {
        const auto param = MakePtr<EventGVGMineParam>();
        const int cityId = param->cityId = reply.Get<int>("cityId");
        // Replaces everything known about this one city and stamps it with the time of arrival;
        // other cities keep their entries. Both lists are built before Set is called, so a record
        // that throws leaves the old entry whole.
        CityWar().mineInfoDic.Set(cityId,
            { .requestTime = Util::GetCurrentDateTime(),
                .mineList = EachRecord(reply.GetList("mines"), [=](const auto& mine) { return MineOf(cityId, mine); }),
                .historyList = EachRecord(reply.GetList("history"), HistoryOf) });
        // Comes after the new history is stored, so the ranking can take it into account. The
        // map's event is sent only if the city was without a holder and has now got one; if it
        // already shows one, GiveToLeader returns false and the map isn't redrawn for nothing.
        if (const auto city = CityWar().GetCityInfo(cityId); city && GiveToLeader(*city)) {
            SendEvent(EID_GVGCityUpdate);
        }
        // Sent whether or not the holder changed, with the city's id so that a listener can tell
        // which city is meant.
        SendEvent(EID_GVGMineUpdate, param);
    }
};

/// The team on a territory.
struct Action2660 final : Message<Action2660, 2660> {
    static constexpr Field Request[] = { { "cityId", Int32 }, { "posId", Int32 } };
    static constexpr Field Reply[] = { { "cityId", Int32 }, { "posId", Int32 }, { "userId", Int32 }, { "power", Int32 },
        { "formation", String }, { "teamId", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The territory is looked up in what action 2659 stored. If that city hasn't been loaded,
        // there is nothing to attach the team to and the reply is dropped.
        const Ptr<GVGMineInfo> mine = CityWar().GetMineInfo(reply.Get<int>("cityId"), reply.Get<int>("posId"));
        // The territory may have changed hands between request and reply. If the reply is about
        // user 5 and the stored holder is now user 8, the team must not be shown as his.
        if (mine && mine->userId == reply.Get<int>("userId")) {
            mine->formation = TeamFormation(reply);
            mine->power = reply.Get<int>("power");
            mine->teamId = reply.Get<int>("teamId");
        }
    }
};

// The player's standing

/// Tickets; with 0 none is bought.
struct Action2657 final : Message<Action2657, 2657> {
    static constexpr Field Request[] = { { "count", Int32 } };
    static constexpr Field Reply[]
        = { { "totalBattleCount", Int32 }, { "todayBuyCount", Int32 }, { "battleCoins", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // These are totals from the server, not differences, so the same reply arriving twice
        // changes nothing more.
        CityWar().totalBattleCount = reply.Get<int>("totalBattleCount");
        CityWar().todayBuyCount = reply.Get<int>("todayBuyCount");
        CityWar().battleCoins = reply.Get<int>("battleCoins");
        SendEvent(EID_GVGBattleCountUpdate);
    }
};

/// All his teams, after any change to them.
struct Action2662 final : Message<Action2662, 2662> {
    static constexpr Field Request[]
        = { { "type", Int32 }, { "team", String }, { "power", String }, { "param", String } };
    static constexpr Field Team[]
        = { { "teamId", Int32 }, { "cityId", Int32 }, { "posId", Int32 }, { "sumGold", Int32 }, { "sumScore", Int32 },
              { "startTime", Ticks }, { "changeTime", Ticks }, { "power", Int32 }, { "formation", String } };
    static constexpr Field Reply[] = { { "syncType", Int32 }, { "group", Int32 }, { "teams", List, Team } };

    // The reply tells only what differs from team to team. Name, clothes, title and guild are the
    // player's own and come from the local managers, so they are as current as those are when the
    // reply arrives.
    static Ptr<GVGMineInfo> TeamOf(const ActionResult& record)
    {
        const auto guild = MyGuild::Get();
        return MakePtr<GVGMineInfo>(GVGMineInfo { .cityId = record.Get<int>("cityId"),
            .posId = record.Get<int>("posId"),
            .userId = PlayerProfile::Instance().ID,
            .name = PlayerProfile::Instance().Name,
            .roleId = LeadManager::Instance().currentClothesId,
            .titleId = LeadManager::Instance().currentTitleId,
            .guildId = guild->id,
            .guildIcon = guild->medalID,
            .guildName = guild->name,
            .sumGold = record.Get<int>("sumGold"),
            .sumScore = record.Get<int>("sumScore"),
            .startTime = record.Get<DateTime>("startTime"),
            .changeTime = record.Get<DateTime>("changeTime"),
            .power = record.Get<int>("power"),
            .formation = TeamFormation(record),
            .teamId = record.Get<int>("teamId") });
    }
    void Apply(const ActionResult& reply) override
    {
        // Converted before the clear below, so a record that can't be read leaves the old teams in
        // place.
        const auto teams = EachRecord(reply.GetList("teams"), TeamOf);
        CityWar().myGvgGroup = reply.Get<int>("group");
        // The reply lists all teams, so one that is missing from it has to disappear here.
        CityWar().myTeamInfoDic.Clear();
        for (const Ptr<GVGMineInfo>& team : teams) {
            CityWar().myTeamInfoDic.Set(team->teamId, team);
        }
        // Runs once the dictionary is complete and before the event, so listeners get teams that
        // are already brought up to date.
        CityWar().BringTeamsUpToDate();
        const auto param = MakePtr<EventGVGTeamParam>();
        // Handed on unread; what a sync type means is left to the listeners.
        param->syncType = reply.Get<int>("syncType");
        SendEvent(EID_GVGMyTeamUpdate, param);
    }
};

struct Action2663 final : Message<Action2663, 2663> {
    static constexpr Field Pass[] = { { "cityId", Int32 }, { "value", Int32 } };
    static constexpr Field Reply[] = { { "passes", List, Pass } };
    void Apply(const ActionResult& reply) override
    {
        // A full list again: a city without a record loses its old value. No event follows, so a
        // reader sees the change when it next looks.
        CityWar().myCityPassDic.Clear();
        for (const ActionResult& pass : reply.GetList("passes")) {
            CityWar().myCityPassDic.Set(pass.Get<int>("cityId"), pass.Get<int>("value"));
        }
    }
};

/// The notices that he has seen.
struct Action2664 final : Message<Action2664, 2664> {
    static constexpr Field Request[] = { { "flag", Int32 } };
    static constexpr Field Reply[] = { { "flags", String } };
    void Apply(const ActionResult& reply) override
    {
        // Flags are only added and are separated by semicolons. With 2 known, "1;2" appends just
        // 1. The check also keeps a flag that is repeated within the text from entering twice.
        for (const int flag : ServerText::Numbers(reply.Get<std::string>("flags"), ';')) {
            if (!CityWar().HasTimerFlag(flag)) {
                CityWar().timerFlagList.push_back(flag);
            }
        }
    }
};

struct Action2670 final : Message<Action2670, 2670> {
    static constexpr Field Request[] = { { "missionId", Int32 } };
    static constexpr Field Reply[] = { { "dailyTaken", String }, { "seasonTaken", String },
        { "todayBattleCount", Int32 }, { "totalGuildScore", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Daily and season missions share one list, so the two texts are joined with a comma:
        // "1,2" and "7" become 1, 2, 7. Without it the last id of one would run into the first of
        // the other, giving 1, 27.
        CityWar().missionGetList
            = ServerText::Numbers(reply.Get<std::string>("dailyTaken") + "," + reply.Get<std::string>("seasonTaken"));
        CityWar().todayBattleCount = reply.Get<int>("todayBattleCount");
        CityWar().totalGuildScore = reply.Get<int>("totalGuildScore");
        SendEvent(EID_GVGMissionUpdate);
    }
};

// Rankings, enemies and logs

struct Action2666 final : Message<Action2666, 2666> {
    static constexpr Field Request[] = { { "type", Int32 } };
    // Only the fixed start of the reply. The rest depends on the type and is read in
    // DecodePackage.
    static constexpr Field Reply[] = { { "type", Int32 } };

    void DecodePackage(NetReader& reader) override
    {
        // The base class has to run first: it reads the type, without which the layout of the
        // following bytes isn't known.
        Message::DecodePackage(reader);
        // Kept in the message because Apply is given only the fixed part. An unknown type yields
        // empty Fields, so no rows are described for it.
        _ranking = FieldCodec::Read(reader, CityRankFields::Of(actionResult->Get<int>("type")));
    }
    // Refills one ranking and notes when it came. The caller passes the time that belongs to the
    // list, so each of the three rankings ages by itself.
    void Store(std::vector<Ptr<GVGRankInfo>>& list, DateTime& requestTime) const
    {
        list.clear();
        for (const ActionResult& row : _ranking.GetList("rows")) {
            // The server sends no rank; it follows from the order of the rows. The size is read
            // before the row is added, so the first gets 0 + 1 = 1. All columns are asked for,
            // though "extraparam" is declared for guild rows alone and group rows have just an id
            // and a score.
            list.push_back(MakePtr<GVGRankInfo>(GVGRankInfo { .rank = static_cast<int>(list.size()) + 1,
                .id = row.Get<int>("id"),
                .name = row.Get<std::string>("name"),
                .score = row.Get<int>("score"),
                .likeCount = row.Get<int>("likeCount"),
                .extraparam = row.Get<int>("extraparam"),
                .serverId = row.Get<int>("serverId") }));
        }
        requestTime = Util::GetCurrentDateTime();
    }
    void Apply(const ActionResult& reply) override
    {
        GVGManager& war = CityWar();
        // These codes must agree with the numbers by which CityRankFields::Of picks a layout, or
        // rows of one kind would be stored as another.
        if (const int type = reply.Get<int>("type"); type == CityWarCodes::kPlayers) {
            Store(war.playerRankList, war.playerRequestTime);
            war.myPlayerRankScore = _ranking.Get<int>("ownScore");
        } else if (type == CityWarCodes::kGuilds) {
            Store(war.guildRankList, war.guildRequestTime);
            war.myGuildRankScore = _ranking.Get<int>("ownScore");
        } else if (type == CityWarCodes::kGroups) {
            // The groups' layout has no own score, so only the list and its time are stored.
            Store(war.groupRankList, war.groupRequestTime);
        }
        SendEvent(EID_GVGRankUpdate);
    }

private:
    ActionResult _ranking;
};

/// Today's likes; those of guilds are negative.
struct Action2667 final : Message<Action2667, 2667> {
    static constexpr Field Request[] = { { "id", Int32 }, { "type", Int32 } };
    static constexpr Field Reply[] = { { "result", Int32 }, { "liked", String } };
    void Apply(const ActionResult& reply) override
    {
        GVGManager& war = CityWar();
        // The reply holds the day's full list, so it is rebuilt instead of extended.
        war.likedDic.Clear();
        for (const int id : ServerText::Numbers(reply.Get<std::string>("liked"))) {
            // The sign chooses the list and is then dropped: -12 puts 12 among the guilds, 12 puts
            // 12 among the players.
            war.likedDic[id < 0 ? CityWarCodes::kGuilds : CityWarCodes::kPlayers].push_back(id < 0 ? -id : id);
        }
        // A result of 0 or less brings the list without a new like, so neither the count nor the
        // words change, but the event is still sent.
        if (reply.Get<int>("result") > 0) {
            // The reply has no new count, so the one on display is raised by hand, provided that
            // an entry was remembered for it.
            if (war.toLikeInfo) {
                ++war.toLikeInfo->likeCount;
            }
            FloatWord::text(Util::FixedText("点赞成功！受到鼓舞后行动力增加了1点"));
        }
        SendEvent(EID_GVGRankLike);
    }
};

struct Action2668 final : Message<Action2668, 2668> {
    static constexpr Field Request[] = { { "enemyId", Int32 }, { "type", Int32 } };
    static constexpr Field Enemy[] = { { "enemyId", Int32 }, { "winTimes", Int32 }, { "loseTimes", Int32 },
        { "enemyName", String }, { "power", Int32 }, { "enemyCityId", Int32 }, { "enemyMineId", Int32 } };
    static constexpr Field Reply[] = { { "enemies", List, Enemy } };
    void Apply(const ActionResult& reply) override
    {
        // The list is replaced in one assignment after all the records have been read.
        CityWar().enemyInfoList = EachRecord(reply.GetList("enemies"), [](const ActionResult& record) {
            return GVGEnemyInfo { .enemyId = record.Get<int>("enemyId"),
                .winTimes = record.Get<int>("winTimes"),
                .loseTimes = record.Get<int>("loseTimes"),
                .enemyName = record.Get<std::string>("enemyName"),
                .power = record.Get<int>("power"),
                .enemyCityId = record.Get<int>("enemyCityId"),
                .enemyMineId = record.Get<int>("enemyMineId") };
        });
        SendEvent(EID_GVGEnemyUpdate);
    }
};

struct Action2669 final : Message<Action2669, 2669> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Entry[]
        = { { "otherUserId", Int32 }, { "isWin", Int32 }, { "time", Ticks }, { "name", String }, { "power", Int32 } };
    static constexpr Field Reply[] = { { "type", Int32 }, { "logs", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        // A reference, so the assignment below replaces the stored list itself. Any type other
        // than kAttacks counts as a defence log.
        auto& log
            = reply.Get<int>("type") == CityWarCodes::kAttacks ? CityWar().attackLogList : CityWar().defendLogList;
        log = EachRecord(reply.GetList("logs"), [](const ActionResult& record) {
            return GVGLogInfo { .otherUserId = record.Get<int>("otherUserId"),
                .isWin = record.Get<int>("isWin") > 0,
                .time = record.Get<DateTime>("time"),
                .name = record.Get<std::string>("name"),
                .power = record.Get<int>("power") };
        });
        SendEvent(EID_GVGLogUpdate);
    }
};

// Battles

template <class Self, int Id> struct CityAttack : Message<Self, Id> {
    // The Wire:: prefix is needed because the base class depends on the template's parameters, and
    // plain names aren't looked up in such a base. The structs derived from this one are not
    // templates and can write Field and Int32 directly.
    static constexpr Wire::Field Request[] = { { "cityId", Wire::Int32 }, { "posId", Wire::Int32 },
        { "formationID", Wire::Int32 }, { "enemyUserId", Wire::Int32 } };
};

/// The server decides it at once. An "isWin" above 1 says that the territory has changed hands meanwhile.
struct Action2661 final : CityAttack<Action2661, 2661> {
    static constexpr Field Reply[] = { { "cityId", Int32 }, { "enemyIcon", String }, { "enemyHeadframe", Int32 },
        { "isWin", Int32 }, { "goldCount", Int32 }, { "scoreCount", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Has to be tested before anything else: 2 is also above 0 and would pass for a victory
        // below. No battle event is sent in this case and gvgBattleWin keeps its value; the city's
        // territories are requested anew instead.
        if (reply.Get<int>("isWin") > 1) {
            FloatWord::text(Util::FixedText("战斗信息已经发生改变"));
            NetManager::RequestGVGMineUpdate(reply.Get<int>("cityId"));
            return;
        }
        const auto param = MakePtr<EventGVGBattleParam>();
        param->enemyIcon = reply.Get<std::string>("enemyIcon");
        param->enemyHead = reply.Get<int>("enemyHeadframe");
        // Here only 0 or 1 should be left to tell apart, 1 being a win. The outcome goes both to
        // the event and to the manager, where it can still be read after the event.
        param->isWin = CityWar().gvgBattleWin = reply.Get<int>("isWin") > 0;
        param->goldCount = reply.Get<int>("goldCount");
        param->scoreCount = reply.Get<int>("scoreCount");
        SendEvent(EID_GVGBattleBack, param);
    }
};

/// Leave to begin a duel; `Util::LoadGVGBattle` takes it from there.
struct Action2671 final : CityAttack<Action2671, 2671> {
    static constexpr Field Reply[]
        = { { "errorCodeInt", Int32 }, { "battle_key", Int32 }, { "role_province", String }, { "role_level", Int32 },
              { "role_score_normal", Int32 }, { "role_icon", String }, { "role_head_frame_id", Int32 },
              { "role_top_rank", Int32 }, { "role_grade_id", Int32 }, { "role_friend_rank", Int32 } };
};

/// The end of a duel. With a status it doesn't count.
struct Action2672 final : Message<Action2672, 2672> {
    static constexpr Field Request[] = { { "cityId", Int32 }, { "posId", Int32 }, { "formationID", Int32 },
        { "enemyUserId", Int32 }, { "bWin", Int32 }, { "myPower", Int32 }, { "enemyPower", Int32 } };
    static constexpr Field Reply[]
        = { { "win", Int32 }, { "status", Int32 }, { "extraMoney", Int32 }, { "extraDiamonds", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The values of "status" in order: 0 counts, 1 is a truce, 2 means that the territory has
        // changed. Their order here must follow the server's numbers.
        enum { Counts, Truce, Changed };
        const int status = reply.Get<int>("status");
        if (status == Counts) {
            const auto account = MakePtr<Event_Account>();
            // The outcome shown is the one in the reply, not the "bWin" that was sent with the
            // request.
            account->win = CityWar().gvgBattleWin = reply.Get<int>("win") > 0;
            account->extraAddMoney = reply.Get<int>("extraMoney");
            account->extraAddDiamond = reply.Get<int>("extraDiamonds");
            SendEvent(EID_GVGAccount, account);
            // A duel that counts stops here; the scene change and the words below are for the
            // others.
            return;
        }
        // Only while a battle's GameManager exists is there a battle to leave, so a player who has
        // already left isn't moved.
        if (GameManager::Instance()) { // a late one comes at home
            MakePtr<GVGModeScene>()->Load();
        }
        // Comes after the scene has been asked for. Any other status also leaves the battle, but
        // without words.
        if (status == Changed) {
            FloatWord::text(Util::FixedText("战斗信息已经发生改变，战斗无效，行动力已返还"));
        } else if (status == Truce) {
            FloatWord::text(Util::FixedText("已经进入休战期，战斗无效，行动力已返还"));
        }
    }
};

/// One of his teams was attacked.
struct Action2673 final : Message<Action2673, 2673> {
    static constexpr Field Reply[] = { { "bDefeat", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The notice can arrive when the player has no guild; then the flags stay untouched and no
        // event is sent.
        if (MyGuild::Exists()) {
            // Only marks the defence log as outdated. The entries themselves come with action
            // 2669.
            CityWar().bForceRefreshDefendLog = true;
            CityWar().bMyTeamBeDefeat = reply.Get<int>("bDefeat") > 0;
            SendEvent(EID_GVGForceDefendUpdate);
        }
    }
};

/// Ten battles against a guard at once.
struct Action6013 final : Message<Action6013, 6013> {
    // No reply is declared and nothing is stored here for this action.
    static constexpr Field Request[] = { { "cityId", Int32 }, { "posId", Int32 } };
};

}

void AddCityWarMessages(ActionFactory& all)
{
    // The structs are in an unnamed namespace and can't be registered from anywhere else, so a new
    // action must be added to this list.
    all.Add<Action2657, Action2658, Action2659, Action2660, Action2661, Action2662, Action2663, Action2664, Action2666,
        Action2667, Action2668, Action2669, Action2670, Action2671, Action2672, Action2673, Action6013>();
}
