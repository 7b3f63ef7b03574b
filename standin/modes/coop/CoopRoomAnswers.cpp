/*
 * Brings two players, or one and a robot, together in a room, lets them fight a stage and pays
 * them for it. The rooms stand in the realm's CoopHall and are sent anew to their members when
 * they change. Starting a fight leaves a CoopFight with each player before the duel begins; the
 * reported end takes it out again and turns it into rewards, progress and records. These entries
 * are saved and outlive the room, so a late report can still be paid. A report that finds its
 * fight settled gets the last result again.
 */
#include "families/CoopRoomAnswers.h"

#include "settings/ModeSettings.h"
#include "standin/Rules.h"
#include "standin/account/Presence.h"
#include "standin/modes/coop/CoopProgress.h"
#include "standin/social/chat/Channels.h"
#include "standin/social/friends/Friends.h"
#include "standin/versus/duel/Duels.h"
#include "standin/versus/duel/Strangers.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/social/WordTables.h"
#include "util/text/ServerText.h"

namespace {

struct CoopRoom {
    int id = 0, stageID = 0, difficulty = 0;
    // Set for as long as the room is in the hall: LeaveRoom erases a room that nobody is left to
    // own.
    Player* owner = nullptr;
    Player* guest = nullptr; // null: the seat is empty, or the robot's
    bool robot = false;
    int robots = 0; // that it has had
    Stranger partner {}; // the last of them
    const Player* helper = nullptr; // the invented player whom the robot plays
    std::set<int> invited; // for whom a robot makes room
    // The readiness is that of the second seat; the owner shows his own by starting the fight.
    bool isPublic = true, ready = false, ownerHelps = false, guestHelps = false;

    // A seat played by an invented helper also goes by the robot's id here. Who needs the helper's
    // own id must look at helper.
    int GuestID() const { return guest ? guest->id : robot ? GameDefines::P2VERobotID : 0; }
    bool IsOpen() const { return GuestID() == 0 && owner->IsOnline() && !Duels::Running(*owner); }
};

struct CoopHall {
    std::map<int, CoopRoom> rooms;
    // Raised before use, so the first room is 101.
    int lastID = 100;
};

/// As one of the two has entered it.
struct CoopFight {
    void Keep(Keeper& keep) { keep(room, stageID, difficulty, partner, owns, helps); }

    // Copied from the room at the start, because the room may change or be gone when the end is
    // told.
    int room = 0, stageID = 0, difficulty = 0, partner = 0;
    bool owns = false, helps = false;
};

/// Saved, because the end of a fight may reach a server that was started anew meanwhile.
struct CoopFights {
    static constexpr auto kSavedAs = "coopFights";
    void Keep(Keeper& keep) { keep(untold, result); }

    std::vector<CoopFight> untold; // whose end isn't told yet. The last may still go on
    ActionParam result; // of the last that was told
};

CoopHall& CoopHallOf(const Player& player) { return player.realm.Passing<CoopHall>(); }

template <class Test> Maybe<CoopRoom> FindRoom(const Player& player, Test test)
{
    // The result points into the map. It stays valid while other rooms come and go, but not after
    // this one is erased.
    for (auto& [id, room] : CoopHallOf(player).rooms) {
        if (test(room)) {
            return &room;
        }
    }
    return nullptr;
}

Maybe<CoopRoom> RoomOf(const Player& player)
{
    // A player is in one room at most, as opening or joining one leaves the former, so the first
    // match is the right one.
    return FindRoom(player, [&](const CoopRoom& room) { return room.owner == &player || room.guest == &player; });
}

CoopRoom& OwnedRoom(Call& call)
{
    CoopRoom& room = Need(RoomOf(call.Who()));
    Require(room.owner == &call.Who());
    return room;
}

void DescribeSeat(ActionParam& record, const std::string& seat, const Player& player)
{
    record.Set(seat + "PlayerName", player.Name());
    record.Set(seat + "PlayerLevel", player.Level());
    record.Set(seat + "PlayerSex", player.Int("sex"));
    record.Set(seat + "ClothesId", std::max(player.Int("leadClothesId"), 1));
    record.Set(seat + "TitleId", player.Int("leadTitleId"));
}

ActionParam RoomRecord(const CoopRoom& room)
{
    constexpr int kRobotClothes = 3, kRobotPassed = 3;
    ActionParam record = { { "roomID", room.id }, { "mainPlayerID", room.owner->id }, { "subPlayerID", room.GuestID() },
        { "stageID", room.stageID }, { "difficult", room.difficulty }, { "bPublic", room.isPublic },
        { "bSubReady", room.ready }, { "bMainPlayerHelpMode", room.ownerHelps },
        { "bSubPlayerHelpMode", room.guestHelps }, { "robotCounter", room.robots } };
    DescribeSeat(record, "main", *room.owner);
    // The helper is asked for before the robot, since robot is set for both. An empty seat adds
    // none of the fields for a second player.
    if (room.guest) {
        DescribeSeat(record, "sub", *room.guest);
        record.Set("subPlayerMaxDifficulty", room.guest->State<CoopProgress>().Passed(room.stageID));
    } else if (room.helper) {
        DescribeSeat(record, "sub", *room.helper);
        record.Set("subPlayerMaxDifficulty", kRobotPassed);
    } else if (room.robot) {
        record.Set("subPlayerName", Need(Rules::Find<TableServerNames>(room.partner.id)).name);
        record.Set("subPlayerLevel", room.partner.level);
        record.Set("subClothesId", kRobotClothes);
        record.Set("subPlayerMaxDifficulty", kRobotPassed);
    }
    return record;
}

void TellRoom(const CoopRoom& room)
{
    for (const Player* member : { room.owner, room.guest }) {
        if (member) {
            member->Push(2788, RoomRecord(room));
        }
    }
}

void EmptySeat(CoopRoom& room)
{
    // The count of robots and the list of the invited stay, as they belong to the room and not to
    // the seat.
    room.guest = nullptr;
    room.helper = nullptr;
    room.robot = room.ready = room.guestHelps = false;
}

/// The guest of an owner who leaves inherits the room.
void LeaveRoom(Player& player)
{
    const Maybe<CoopRoom> room = RoomOf(player);
    if (!room) {
        return;
    }
    Channels::JoinTeam(player, 0);
    if (room->owner == &player) {
        // The guest has to move up before the seat is emptied, or he would be lost. With a robot
        // or nobody there the owner becomes null, and the room is erased below.
        room->owner = room->guest;
        room->ownerHelps = room->guestHelps;
    }
    EmptySeat(*room);
    if (room->owner) {
        TellRoom(*room);
    } else {
        // The id is copied, because the erasure would otherwise be given a reference into the very
        // room that it destroys.
        CoopHallOf(player).rooms.erase(int(room->id));
    }
}

void OpenRoom(Player& player, int stageID, int difficulty)
{
    const CoopProgress& progress = player.State<CoopProgress>();
    // Called for its refusal alone: an unknown stage or difficulty ends the request here.
    CoopProgress::Stage(stageID, difficulty);
    // The stage must be unlocked, and one step above the highest victory is allowed: who has won
    // on 1 may choose 1 or 2, who has just unlocked it only 1.
    Require(progress.passed.contains(stageID) && difficulty <= progress.Passed(stageID) + 1);
    // Left after the checks, so that a refused request doesn't cost him the room he is in.
    LeaveRoom(player);
    CoopHall& hall = CoopHallOf(player);
    const int id = ++hall.lastID;
    Channels::JoinTeam(player, id);
    TellRoom(hall.rooms[id] = { id, stageID, difficulty, &player });
}

bool IsHighEnough(const Player& player, const CoopRoom& room)
{
    return player.Level() >= CoopProgress::Stage(room.stageID, 1).unlockLevel;
}

void JoinRoom(Player& player, CoopRoom& room)
{
    // Who is in this room already, as owner or guest, is just told its state again.
    if (RoomOf(player).Get() != &room) {
        // A robot makes way for an invited player unless the fight is going on. The invitation is
        // needed because a room with a robot doesn't count as open.
        const bool yields = room.robot && room.invited.contains(player.id) && !Duels::Running(*room.owner);
        Require((room.IsOpen() || yields) && IsHighEnough(player, room));
        LeaveRoom(player);
        // Removes the robot or helper before the guest sits down; otherwise both would hold the
        // seat.
        EmptySeat(room);
        room.guest = &player;
        Channels::JoinTeam(player, room.id);
    }
    TellRoom(room);
}

/// Where nobody waits, he opens a room of his own.
void JoinAnyRoom(Player& player, int stageID, int difficulty)
{
    // Rooms are tried by rising id, so the one opened first is filled first. His own waiting room
    // can match too, and then he simply stays in it.
    const Maybe<CoopRoom> room = FindRoom(player, [&](const CoopRoom& each) {
        return each.stageID == stageID && each.difficulty == difficulty && each.isPublic && each.IsOpen();
    });
    room ? JoinRoom(player, *room) : OpenRoom(player, stageID, difficulty);
}

void KickGuest(CoopRoom& room)
{
    Require(!Duels::Running(*room.owner));
    // Remembered before the seat is emptied. He is no member afterwards, so TellRoom doesn't reach
    // him and he gets the room's record separately.
    Player* const guest = room.guest;
    EmptySeat(room);
    if (guest) {
        Channels::JoinTeam(*guest, 0);
        guest->Push(2788, RoomRecord(room));
    }
    TellRoom(room);
}

void SeatRobot(CoopRoom& room, const Player* helper = nullptr)
{
    // An invited helper may replace an ordinary robot, but not another helper and not during a
    // fight. An ordinary robot needs an open room.
    const bool yields = helper && room.robot && !room.helper && !Duels::Running(*room.owner);
    if (room.IsOpen() || yields) {
        room.robot = true;
        room.helper = helper;
        room.ready = helper != nullptr; // for other robots the owner's client says when
        room.partner = Strangers::Meet(*room.owner);
        ++room.robots;
        TellRoom(room);
    }
}

ActionParam OperateRoom(Call& call)
{
    enum { kCreate = 1, kJoinAny, kJoin, kLeave, kKick, kTimeOut, kRobot };
    Player& player = call.Who();
    const int type = call.Int("type");
    Ints numbers = ServerText::Numbers(call.Text("extraParam"));
    // Missing numbers become 0, so both places can be read whatever the client sent: "5" gives 5
    // and 0.
    numbers.resize(2);
    if (type == kCreate) {
        OpenRoom(player, numbers[0], numbers[1]);
    } else if (type == kJoinAny) {
        JoinAnyRoom(player, numbers[0], numbers[1]);
    } else if (type == kJoin) {
        JoinRoom(player, Need(FindRoom(player, [&](const CoopRoom& room) { return room.id == numbers[0]; })));
    } else if (type == kKick) {
        KickGuest(OwnedRoom(call));
    } else if (type == kRobot) {
        SeatRobot(OwnedRoom(call));
    } else {
        Require(type == kLeave || type == kTimeOut);
        LeaveRoom(player);
        // He belongs to no room now, so an empty record is sent to him directly.
        player.Push(2788, {});
    }
    return { { "type", type } };
}

/// The owner speaks for the robot, but not for a guest.
ActionParam ChangeRoom(Call& call)
{
    Player& player = call.Who();
    CoopRoom& room = Need(RoomOf(player));
    const bool owner = room.owner == &player;
    if (const int difficulty = call.Int("difficulty"); owner && difficulty != room.difficulty) {
        CoopProgress::Stage(room.stageID, difficulty);
        // The same limit as when a room is opened, measured by the owner's progress and not by the
        // guest's.
        Require(difficulty <= player.State<CoopProgress>().Passed(room.stageID) + 1);
        room.difficulty = difficulty;
    }
    room.isPublic = owner ? call.Int("bPublic") > 0 : room.isPublic;
    // A guest sets his own readiness, and the owner sets it when a robot has the seat. With a
    // human guest or an empty seat the owner's value is ignored.
    room.ready = !owner || room.robot ? call.Int("bSubReady") > 0 : room.ready;
    (owner ? room.ownerHelps : room.guestHelps) = call.Int("bHelpMode") > 0;
    // The other member gets a push, while the caller reads the same record in his answer.
    if (const Player* other = owner ? room.guest : room.owner) {
        other->Push(2788, RoomRecord(room));
    }
    return RoomRecord(room);
}

ActionParam ListRooms(Call& call)
{
    ActionParam::List list;
    for (const auto& [id, room] : CoopHallOf(call.Who()).rooms) {
        // Full rooms are listed as well, with the second player's id filled in; those whose owner
        // is offline are left out.
        if (room.stageID == call.Int("stageID") && room.isPublic && room.owner->IsOnline()) {
            list.push_back({ { "roomID", id }, { "mainPlayerID", room.owner->id }, { "subPlayerID", room.GuestID() },
                { "stageID", room.stageID }, { "level", room.difficulty }, { "bPublic", true } });
        }
    }
    return { { "list", list } };
}

/// Only those who could come: here, of a sufficient level, and in no room. Among strangers the invented are few, so
/// that who really plays is found.
ActionParam ListCandidates(Call& call)
{
    enum { kGuild = 1, kFriends };
    constexpr int kInventedStrangers = 5;
    Player& player = call.Who();
    const CoopRoom& room = Need(RoomOf(player));
    const int type = call.Int("type");
    ActionParam::List list;
    int invented = 0;
    for (Player& each : call.realm.Players()) {
        // Guild 0 means none, so two players without a guild don't count as members of the same
        // one.
        const bool near = type == kGuild ? each.GuildId() > 0 && each.GuildId() == player.GuildId()
            : type == kFriends           ? Friends::Are(player, each.id)
                                         : !each.IsInvented() || invented < kInventedStrangers;
        if (near && Presence::IsAbout(each) && IsHighEnough(each, room) && !RoomOf(each)) {
            // Raised for those who are really listed, so invented players who fail the other tests
            // don't use up the five places.
            invented += each.IsInvented();
            list.push_back({ { "userID", each.id }, { "name", each.Name() }, { "level", each.Level() },
                { "sex", each.Int("sex") }, { "power", each.Power() } });
        }
    }
    return { { "list", list } };
}

ActionParam InviteToRoom(Call& call)
{
    constexpr double kThinking = 2; // seconds
    Player& player = call.Who();
    CoopRoom& room = Need(RoomOf(player));
    Player& asked = Need(call.realm.Find(call.Int("targetID")));
    if (asked.IsInvented()) {
        call.realm.After(kThinking, [&player, &asked, id = room.id] {
            // The room is looked up again and compared by id, since within the two seconds the
            // player may have left it or opened another. SeatRobot then checks whether the seat is
            // still to be had.
            if (const Maybe<CoopRoom> still = RoomOf(player); still && still->id == id) {
                SeatRobot(*still, &asked);
            }
        });
        return {};
    }
    // The inviter gets the same empty answer as otherwise and so doesn't learn that he is blocked.
    if (Channels::HasBlocked(asked, player.id)) {
        return {};
    }
    room.invited.insert(asked.id);
    asked.Push(2783,
        { { "roomID", room.id }, { "stageID", room.stageID }, { "difficultyLevel", room.difficulty },
            { "inviterID", player.id }, { "inviterName", player.Name() } });
    return {};
}

bool CanPayFight(Player& player, int stageID)
{
    return CoopProgress::FightsLeft(player, stageID) > 0
        && Rewards::Has(player, { { Rewards::kStamina, CoopProgress::Energy() } });
}

/// Of the room's earlier fights he has told the end by now, or has left them.
void EnterFight(Player& player, const CoopRoom& room)
{
    constexpr size_t kMost = 20; // as many as a client tells later
    std::vector<CoopFight>& fights = player.State<CoopFights>().untold;
    // Leaves at most one entry for each room, so a report can be matched by the room's id alone.
    std::erase_if(fights, [&](const CoopFight& fight) { return fight.room == room.id; });
    // At the limit the oldest entry gives way, and its end can't be paid any more.
    if (fights.size() == kMost) {
        fights.erase(fights.begin());
    }
    const bool owns = room.owner == &player;
    // For a guest the partner is the owner. For the owner it is the helper if there is one, else
    // the guest, the robot's id, or 0 when he fights alone.
    const int partner = !owns ? room.owner->id : room.helper ? room.helper->id : room.GuestID();
    fights.push_back(
        { room.id, room.stageID, room.difficulty, partner, owns, owns ? room.ownerHelps : room.guestHelps });
}

ActionParam StartCoopFight(Call& call)
{
    CoopRoom& room = OwnedRoom(call);
    // Alone, he can't start as a helper, for there is nobody to help. With a partner the seat must
    // be ready, and at most one of the two may help, so that somebody fights for the full price.
    Require(room.GuestID() == 0 ? !room.ownerHelps : room.ready && !(room.ownerHelps && room.guestHelps));
    // Nothing is taken here. It is a check in advance, as the price is due after a victory.
    Require(room.ownerHelps || CanPayFight(*room.owner, room.stageID));
    if (room.guest) {
        Require((room.guestHelps || CanPayFight(*room.guest, room.stageID)) && !Duels::Running(*room.guest));
    }
    const Duel::Terms terms { .type = GameType::P2VE,
        .extra = Format("{0}|{1}|{2}", room.id, room.stageID, room.difficulty),
        .together = true,
        .standsFor = room.helper ? room.helper->id : 0 };
    // Entered before the duel starts, because IsInCoopFight needs the entry to recognise the
    // fight.
    EnterFight(*room.owner, room);
    if (room.guest) {
        EnterFight(*room.guest, room);
        Duels::Start(*room.owner, *room.guest, terms);
    } else {
        Duels::StartWithRobot(*room.owner, terms, room.robot ? room.partner : Strangers::Meet(*room.owner));
    }
    // A guest must declare himself ready for each fight anew, while a robot stays ready.
    room.ready = room.robot;
    TellRoom(room);
    return {};
}

/// His duel begins, or his line is down.
void TakeReadinessBack(const Player& player)
{
    const Maybe<CoopRoom> room = RoomOf(player);
    // The exchange comes last, so readiness is cleared only for the guest himself, and the room is
    // told only if he had been ready.
    if (room && room->guest == &player && std::exchange(room->ready, false)) {
        TellRoom(*room);
    }
}

/// Only a victory costs a fight and energy. Who can't pay for it is rewarded as a helper.
Rewards::Items RewardVictory(Player& player, const CoopFight& fight)
{
    const Data2VEBattleStage& stage = CoopProgress::Stage(fight.stageID, fight.difficulty);
    // Asked again at the end, because his energy or fights may have gone elsewhere since the
    // start.
    const bool helped = fight.helps || !CanPayFight(player, fight.stageID);
    if (CoopProgress& progress = player.State<CoopProgress>(); !helped) {
        Rewards::Take(player, { { Rewards::kStamina, CoopProgress::Energy() } });
        CoopProgress::Spend(player, fight.stageID);
        // Progress goes up by one step: at 1 a victory on 2 makes it 2, and another on 1 changes
        // nothing. The test for the entry keeps a locked stage, which also counts as 0, from being
        // opened by a victory. Helpers make no progress.
        if (progress.passed.contains(fight.stageID) && progress.Passed(fight.stageID) == fight.difficulty - 1) {
            progress.passed[fight.stageID] = fight.difficulty;
        }
    }
    const Rewards::Items award = Rewards::FromTable(helped ? stage.helpReward : stage.reward);
    Rewards::Give(player, award);
    return award;
}

ActionParam PayCoopFight(Player& player, const CoopFight& fight, bool won, int turns)
{
    std::string text;
    for (const auto& [item, count] : won ? RewardVictory(player, fight) : Rewards::Items()) {
        text += Format("{0},{1};", item, count);
    }
    // The owner alone enters the record, or each victory would put the pair in twice.
    if (won && fight.owns && turns > 0 && fight.difficulty == CoopProgress::kHardest) {
        player.realm.State<CoopRecords>().Enter(fight.stageID, player.id, fight.partner, turns);
    }
    player.Did(Deeds::kCoopFought, 1, fight.stageID);
    CoopProgress::Push(player);
    // Kept as well as returned, so that a repeated report can be answered without paying again.
    return player.State<CoopFights>().result = { { "bwin", won }, { "turns", turns }, { "award", text } };
}

/// Who is cut off in a fight finds his place again while the other one fights on.
bool KeepsPlace(const Player& player)
{
    const auto fights = [](const Player* member) {
        const Maybe<Duel> duel = member ? Duels::Running(*member) : nullptr;
        return duel && duel->terms.type == GameType::P2VE;
    };
    const Maybe<CoopRoom> room = RoomOf(player);
    // One of the two still being in such a duel is enough to hold the place for both.
    return room && (fights(room->owner) || fights(room->guest));
}

/// Until its end is told.
bool IsInCoopFight(const Player& player)
{
    const Maybe<Duel> duel = Duels::Of(player);
    return duel && duel->terms.type == GameType::P2VE && !duel->SeatOf(player).settled
        && !player.State<CoopFights>().untold.empty();
}

/// Ends a player's fight, as a victory or not, unless that was decided for him before.
ActionParam SettleCoopFight(Player& player, bool victory, int turns)
{
    // The caller must have made sure by IsInCoopFight that a duel and an entry exist, since
    // neither is checked here. The last entry is the running fight, because EnterFight appends.
    std::vector<CoopFight>& fights = player.State<CoopFights>().untold;
    const CoopFight fight = fights.back();
    fights.pop_back();
    Duel& duel = *Duels::Of(player);
    // A result that is already set holds while somebody sits across and this seat isn't gone: a
    // false stays false even if a victory is reported. Otherwise the report decides.
    Duel::Seat& seat = duel.SeatOf(player);
    // His client alone sees how it ends without a partner, and who was cut off after the last blow tells it later.
    seat.won = duel.Across(player).player && !seat.gone ? seat.won.value_or(victory) : victory;
    return PayCoopFight(player, fight, Duels::Close(player).won, turns);
}

/// Only the client whose side acts sees the end. The partner's is told, reports it too, and hears the same again.
ActionParam EndCoopFight(Call& call)
{
    Player& player = call.Who();
    const bool fights = IsInCoopFight(player);
    std::vector<CoopFight>& untold = player.State<CoopFights>().untold;
    const auto told = std::ranges::find(untold, call.Int("roomID"), &CoopFight::room);
    // An entry of another room, or one left when no fight is running, is paid by what the client
    // says about it. The running fight goes on to the checks below.
    if (told != untold.end() && !(fights && untold.back().room == told->room)) { // an earlier one: its report was lost
        // Copied, because the erasure invalidates what told points to.
        const CoopFight fight = *told;
        untold.erase(told);
        return PayCoopFight(player, fight, call.Int("bwin") > 0, call.Int("turns"));
    }
    if (!fights) {
        const ActionParam& last = player.State<CoopFights>().result;
        // Who has never had a result told is refused here.
        Require(last.Contains("bwin"));
        return last;
    }
    Duel& duel = *Duels::Of(player);
    // A victory doesn't count if the duel hadn't begun.
    const bool victory = duel.begun && call.Int("bwin") > 0;
    const Duel::Seat& partner = duel.Across(player);
    // The partner is settled by the same report if he is still present and not settled. His own
    // later report then finds his fight closed and gets the stored result.
    if (!duel.SeatOf(player).gone && partner.player && !partner.gone && !partner.settled
        && IsInCoopFight(*partner.player)) {
        partner.player->Push(2786, SettleCoopFight(*partner.player, victory, call.Int("turns")));
    }
    if (partner.player && !partner.player->IsOnline()) {
        LeaveRoom(*partner.player); // the fight has kept him in it
    }
    return SettleCoopFight(player, victory, call.Int("turns"));
}

/// His seat is held for as long as his client tries to come back.
void LoseLine(Player& player, Line line)
{
    constexpr double kTries = 5, kSpare = 1; // seconds
    // Other lines don't matter, and while a fight of the room goes on the seat is kept;
    // EndCoopFight removes an absent partner at its end.
    if (line != Line::Game || !RoomOf(player) || KeepsPlace(player)) {
        return;
    }
    TakeReadinessBack(player);
    player.realm.After(kTries + kSpare, [&player] {
        // Cut off at 0, back at 3 and cut off again at 4: the first wait ends at 6 and finds him
        // seen 2 seconds ago, so he stays. The wait begun at 4 decides at 10.
        if ((ServerTime::Now() - Presence::LastSeen(player)).TotalSeconds() > kTries) { // rather than cut off anew
            LeaveRoom(player);
        }
    });
}

}

void AddCoopRoomAnswers(Answers& answers)
{
    answers.Add(2783, InviteToRoom);
    answers.Add(2784, ListCandidates);
    answers.Add(2786, EndCoopFight);
    answers.Add(2787, StartCoopFight);
    answers.Add(2788, ChangeRoom);
    answers.Add(2790, ListRooms);
    answers.Add(2791, OperateRoom);
    for (const int begins : { 1000, 1017 }) {
        answers.onAnswered[begins] += [](Call& call) { TakeReadinessBack(call.Who()); };
    }
    answers.onClosed += LoseLine;
    // A new login gives up the former room, and a waiting guest inherits it.
    answers.onLogin += LeaveRoom;
    answers.onTell += [](Player& player) {
        const Maybe<CoopRoom> room = RoomOf(player); // while he was away he may have lost it, or his partner
        // An empty record is sent when he has no room, so that his client doesn't keep showing an
        // old one.
        player.Push(2788, room ? RoomRecord(*room) : ActionParam());
    };
}
