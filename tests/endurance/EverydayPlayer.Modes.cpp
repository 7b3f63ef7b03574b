/*
 * Plays the side modes of a simulated player's visit: tower, rescue map, daily challenge, world
 * boss, guild work, wars and cup. PlayModes is the entry, and each mode checks for itself that it
 * is open or that he belongs to a guild, then acts through Do or Try and reads the answers back
 * through Told. Do notes a refusal in refused, while Try is used where a refusal is an ordinary
 * outcome. Successes are tallied in done. Wait moves the server clock on, so fights take time and
 * the server can act in between.
 */
#include "tests/endurance/EverydayPlayer.h"
#include "features/guild/city/CityWarCodes.h"
#include "features/modes/RescuePath.h"
#include "standin/Openings.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "standin/guild/city/Cities.h"
#include "standin/guild/club/Guilds.h"
#include "standin/guild/war/GuildWars.h"
#include "standin/modes/arena/Tournament.h"
#include "standin/room/Units.h"
#include "standin/versus/duel/Duels.h"
#include "tables/guild/CityWarTables.h"
#include "tables/guild/GuildSkillTables.h"
#include "tables/guild/GuildTables.h"
#include "tables/modes/ArenaTables.h"
#include "tables/modes/DailyChallengeTables.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/modes/TrialTables.h"
#include "tables/modes/WorldBossTables.h"

void EverydayPlayer::PlayModes(int visit)
{
    // PlayDay numbers its visits from 0, so these modes run once a day, at the second visit.
    // SpendCoins comes last, so that coins paid out by the modes before it can be spent at once.
    if (visit == 1) {
        ClimbTower();
        Rescue();
        Challenge();
        FightWorldBoss();
        WorkForGuild();
        SpendCoins();
    }
    FightGuildWar();
    FightCityWar();
    FightCup();
}

void EverydayPlayer::ClimbTower()
{
    if (!HasOpened(_player, UnLockType::TrialTower)) {
        return;
    }
    // Told holds the latest 2441 that reached him, so this is the floor as the server last
    // reported it.
    const auto floor = [this] { return NumberOf(Told(2441), "currentPass"); };
    // With currentPass at 5 the climb starts at trial 6 and goes on by id. It ends at a gap in the
    // ids, at a floor that needs more than his power, or at a refusal.
    for (auto next = Rules::Find<TableTrial>(floor() + 1); next && next->power_value <= Power();
        next = Rules::Find<TableTrial>(next->id + 1)) {
        if (!Do(2442, { { "trialId", next->id }, { "isWin", 1 } })) {
            break;
        }
        ++done["tower floors"];
        Wait(120);
    }
    Do(2034);
    Try(2444); // refused when it has only just begun
    // Each gift is simply asked for; the server decides which floors have earned one.
    for (const DataTrialGift& gift : Rules::Rows<TableTrialGift>()) {
        Try(2653, { { "giftId", gift.id } });
    }
}

void EverydayPlayer::Rescue()
{
    using namespace RescuePath;
    if (!HasOpened(_player, UnLockType::RescueMode)) {
        return;
    }
    // He enters in row 1, and row then follows the subId of the event picked in each column, since
    // the ways onward depend on where he stands.
    int row = 1;
    for (int column = 1; column < kLastColumn; ++column) {
        // Read afresh for each column, because the requests below may have brought a newer map.
        // The list is a copy, so next stays valid while those requests replace what Told returns.
        const ActionParam::List events = Told(2467).GetList("events");
        const auto next = std::ranges::find_if(events, [&](const ActionParam& event) {
            return NumberOf(event, "posId") == column + 1 && Way(column, row, NumberOf(event, "subId")) > 0;
        });
        if (next == events.end()) {
            // Without a way on, the run stops before 2468 is asked, so it doesn't count as a
            // rescue. try_emplace keeps a single entry however often this happens.
            refused.try_emplace("no way on the rescue map", "");
            return;
        }
        row = NumberOf(*next, "subId");
        const int kind = NumberOf(*next, "eventId");
        if (kind != kBoss) {
            // The step from column 1 to row 3 of column 2 is sent as "2,kind,3," followed by the
            // number of kChosen. A boss isn't chosen this way; he goes straight on to the fight
            // check.
            Do(2469, { { "eventStr", Format("{0},{1},{2},{3}", column + 1, kind, row, static_cast<int>(kChosen)) } });
        }
        if (IsFight(kind)) {
            Wait(120);
            Do(2472,
                { { "posId", column + 1 }, { "subId", row }, { "eventId", kind }, { "isWin", 1 }, { "type", 0 },
                    { "hurtStr", "" } });
        }
    }
    if (Do(2468)) {
        ++done["rescues"];
    }
}

void EverydayPlayer::Challenge()
{
    if (!HasOpened(_player, UnLockType::DailyChallenge)) {
        return;
    }
    // Looks at the latest 2643 on each call, so a stage won a moment ago already counts as passed
    // for the stages that need it.
    const auto passed = [&](uint32_t stage) {
        return std::ranges::any_of(Told(2643).GetList("stages"),
            [&](const ActionParam& each) { return std::cmp_equal(NumberOf(each, "stageId"), stage); });
    };
    // The last passed stage of each type in table order; later rows overwrite earlier ones.
    std::map<int, uint32_t> best;
    for (const DataStageDailyChallenge& stage : Rules::Rows<TableStageDailyChallenge>()) {
        // A needStage below 1 means that no other stage has to come first. The test on it also
        // keeps the cast to unsigned away from negative numbers.
        if (!passed(stage.stageId) && stage.unlockLevel <= _player.Level() && stage.needPower <= Power()
            && (stage.needStage < 1 || passed(static_cast<uint32_t>(stage.needStage)))) {
            Do(2645, { { "stageId", stage.stageId }, { "isWin", 1 } });
            Wait(120);
        }
        // Asked again after the fight rather than put in an else, so that a stage won just now can
        // be the one to sweep.
        if (passed(stage.stageId)) {
            best[stage.stageType] = stage.stageId;
        }
    }
    for (const auto& [type, stage] : best) {
        while (Try(2646, { { "stageType", type }, { "type", 1 }, { "param", stage } })) { // until none is free
            ++done["challenge sweeps"];
        }
    }
}

void EverydayPlayer::FightWorldBoss()
{
    constexpr int kFreeFights = 20164;
    if (!HasOpened(_player, UnLockType::WorldBoss) || !Activities::Running(_player, EEventType::DevilBattle)) {
        return;
    }
    // Do returns a bool, so the tally below grows by 1 for an accepted score and by 0 for a
    // refused one. A power of 10000 reports a score of 2500.
    for (int fight = 0; fight < Rules::Setting(kFreeFights); ++fight) {
        Do(4024);
        Do(4029);
        Wait(120);
        done["world boss fights"] += Do(4017, { { "score", Power() / 4 }, { "sweep", 0 } });
    }
    for (const auto& goal : Rules::Rows<TablePVBossTable_LeaderEffect>()) {
        Try(4025, { { "id", goal.Id } });
    }
}

void EverydayPlayer::WorkForGuild()
{
    constexpr int kAnInventedGuild = 3, kWithGold = 2, kUntilAdmitted = 30;
    if (!HasOpened(_player, UnLockType::Guild)) {
        return;
    }
    // Someone without a guild applies and gives the server half a minute to let him in. Membership
    // is then looked up again, and if there still is none, the rest of the guild work is left out.
    if (!Guilds::Of(_player)) {
        Do(2160, { { "guild_id", kAnInventedGuild } });
        Wait(kUntilAdmitted);
    }
    const Maybe<Guild> guild = Guilds::Of(_player);
    if (!guild) {
        refused.try_emplace("no guild", ServerTime::Now().ToString());
        return;
    }
    Do(2207);
    for (int times = 0; times < 3; ++times) {
        Do(2208, { { "index", 1 } });
    }
    for (const Units::Hung& animal : Units::InFormation(_player, Units::Animal)) {
        done["guild wishes"] += Try(2301, { { "item_id", Units::PlainForm(animal.type) } }); // one, and no hero
    }
    // Walks a copy of the members, so that nothing the gifts change in the guild can disturb the
    // loop. He skips himself.
    for (const auto& [member, record] : std::map(guild->members)) {
        done["guild gifts"] += member != _player.id && Try(2302, { { "target_role_id", member } });
    }
    // An accepted 2171 isn't enough: its answer must also carry isAllowed above 0 before he fights
    // and reports a quarter of his power as damage.
    if (Do(2171, { { "is_replay", 0 } }) && NumberOf(Told(2171), "isAllowed") > 0) {
        Wait(120);
        done["guild boss fights"] += Do(2170, { { "sum_damage", Power() / 4 }, { "bOneKey", 0 } });
    }
    // He studies just the first skill in the table, which therefore must not be empty.
    Try(2602, { { "skillId", Rules::Rows<TableGuildSkill>().front().id }, { "studyType", kWithGold } });
    for (const DataGuildTask& task : Rules::Rows<TableGuildTask>()) {
        done[Format("guild task {0}", task.id)] += Try(2213, { { "taskID", task.id } });
    }
}

/// Buys whatever each mode's coins are good for.
void EverydayPlayer::SpendCoins()
{
    // The last parameter carries no data; an empty table object is passed so that the compiler can
    // deduce Table. One of each key is tried, and what he can't afford or may not buy is refused
    // without a note. Purchases are tallied per action, as in "bought by 2445".
    const auto buy = [this]<class Table>(int action, const std::string& id, Table) {
        for (const uint32_t key : Rules::Loaded<Table>().Keys()) {
            done[Format("bought by {0}", action)] += Try(action, { { id, key }, { "count", 1 } });
        }
    };
    buy(2445, "shopId", TableTrialShop());
    buy(2211, "item_id", TableGuildShop());
    buy(2665, "shopId", TableGVGShop());
    buy(2694, "shopId", TableNewPvPShop());
}

void EverydayPlayer::FightGuildWar()
{
    if (!Guilds::Of(_player)) {
        return;
    }
    Do(2506);
    if (NumberOf(Told(2506), "GuildBattleJewels") > 0) {
        done["guild war awards"] += Do(2509);
    }
    const GuildWars& wars = GuildWars::Of(World());
    const bool enrolled = wars.now.fighters.contains(_player.id);
    // He enters while enrolling is open and fights in the fighting stage if he is among the
    // fighters. In other stages nothing more happens here.
    if (wars.Current() == GuildWars::kEnrolling && !enrolled) {
        done["guild war entries"] += Do(2503, { { "formation", _player.Formation() }, { "power", Power() } });
    } else if (wars.Current() == GuildWars::kFighting && enrolled) {
        // Iterates over a copy, as the requests and waits below can change the live list. The
        // tests on enemies and running attacks still ask wars.now, so they see the present state,
        // while lives come from the copy.
        for (const auto& [id, fighter] : std::map(wars.now.fighters)) {
            // Asked before each opponent to learn how many fights are left; below 1 the round
            // ends.
            Do(2511);
            if (NumberOf(Told(2511), "fightCount") < 1) {
                break;
            }
            if (wars.now.AreEnemies(_player.id, id) && !wars.now.IsUnderAttack(id) && fighter.lives > 0
                && Do(2520, { { "userID", id } })) {
                const int battle = NumberOf(Told(2520), "battleId");
                Wait(120);
                // The outcome follows the opponent's id, so it is the same in each run: against 7
                // he reports a win, against 8 a loss.
                done["guild war fights"] += Do(2525, { { "battleID", battle }, { "win", id % 2 } });
            }
        }
    }
}

void EverydayPlayer::FightCityWar()
{
    using namespace CityWarCodes;
    constexpr int kFights = 3, kTeam = 1;
    if (!HasOpened(_player, UnLockType::GVG) || !Guilds::Of(_player)) {
        return;
    }
    // The team is sent once; as soon as the server holds one for him, this is skipped.
    if (Cities::Of(_player).teams.empty()) {
        Do(2662, { { "type", kFirstTeam }, { "team", kTeam }, { "power", Power() }, { "param", _player.Formation() } });
    }
    Do(2662, { { "type", kCollectAll } });
    Do(2658);
    for (int fight = 0; fight < kFights && Cities::Phase() != GVGState::prepare; ++fight) {
        // Called on the spot, and anew for each fight, because taken places change. It yields the
        // first mine in table order, city by city, that nobody holds and that he may attack, or
        // nullopt.
        const auto target = [&]() -> std::optional<std::pair<int, int>> {
            for (const DataGVGCity& city : Rules::Rows<TableGVGCity>()) {
                const auto id = static_cast<int>(city.cityId);
                const auto holders = Cities::Holders(World(), id);
                for (const DataGVGMine& mine : Rules::Rows<TableGVGMine>()) {
                    const auto pos = static_cast<int>(mine.mineId);
                    if (!holders.contains(pos) && Cities::MayAttack(_player, id, pos)) {
                        return std::pair(id, pos);
                    }
                }
            }
            return std::nullopt;
        }();
        if (!target || Cities::Of(_player).tickets < 1) {
            break;
        }
        // The chosen place has no holder, which is why enemyUserId is 0.
        done["city war fights"] += Do(2661,
            { { "cityId", target->first }, { "posId", target->second }, { "formationID", kTeam },
                { "enemyUserId", 0 } });
    }
    for (const DataGVGMission& mission : Rules::Rows<TableGVGMission>()) {
        done["city war missions"] += Try(2670, { { "missionId", mission.missionId } });
    }
}

void EverydayPlayer::FightCup()
{
    constexpr int kMostFights = 10;
    const int week = Tournament::ThisWeek(), type = Tournament::TypeOf(week);
    if (!HasOpened(_player, UnLockType::Arena)) {
        return;
    }
    // Reads the live record, so the loops below end once he is no longer among the entrants.
    const auto isIn = [&] { return Tournament::RecordOf(World(), week).entrants.contains(_player.id); };
    // He signs up in weeks of the SameBattle type, during the joining step, and not twice.
    if (type == SameBattle && Tournament::StepNow() == ArenaStepType::Join && !isIn()) {
        done["cup entries"] += Do(2689);
    }
    Do(2691, { { "type", 2 }, { "dataType", type } });
    for (int fight = 0; fight < kMostFights && isIn(); ++fight) {
        Do(2692, { { "type", 1 }, { "dataType", type } });
        Wait(5);
        // The inviteId comes from the latest 2430, which the five seconds before give the server
        // time to send.
        Do(2431, { { "InviteId", NumberOf(Told(2430), "inviteId") }, { "BeInvitedId", _player.id } }); // he is free
        const Maybe<Duel> duel = Duels::Running(_player);
        if (!duel || duel->terms.type != GameType::Arena) {
            break;
        }
        // Copied out, because the key is needed again after the requests and the wait, when the
        // duel may have changed.
        const std::string key = duel->terms.key;
        Do(1017, { { "battle_key", key } });
        Wait(150);
        // _duels is shared with the ordinary duels in PlayDay. When the new count divides by 3 he
        // names 0 as the winner, otherwise himself: 7 and 8 are wins, 9 is not.
        done["cup fights"] += Do(6001, { { "battleKey", key }, { "winUserId", ++_duels % 3 ? _player.id : 0 } });
    }
    while (isIn() && Try(6005)) {
        ++done["cup boxes"];
    }
    for (const Tournament::Match& match : Tournament(World(), week).knockout) {
        // The test on winner comes first, so no guess is sent for a match that is already decided.
        done["cup guesses"] += match.winner == 0
            && Try(2693, { { "type", 1 }, { "dataType", type }, { "group", match.group }, { "guess", 1 } });
    }
    done["cup guesses paid"] += Try(2693, { { "type", 2 }, { "dataType", type } });
}
