/*
 * Simulates a person who plays four visits a day against the server held in _counter, and notes
 * what went wrong. PlayDay sets the clock and runs a visit: log in, read letters, collect, grow,
 * fight, sweep and, at the last one, claim. Requests go through Try, which passes the server's
 * messages to Hear; Do adds a note in refused when the answer is no. A hook on outgoing messages
 * keeps their values readable, so that later steps decide by what Told reports. His own state is
 * read straight from _player.
 */
#include "tests/endurance/EverydayPlayer.h"

#include "core/MissionType.h"
#include "features/shops/stores/ShopPrices.h"
#include "protocol/FieldCodec.h"
#include "settings/ItemSettings.h"
#include "settings/ModeSettings.h"
#include "settings/UnitSettings.h"
#include "standin/Openings.h"
#include "standin/Rules.h"
#include "standin/items/bag/Gear.h"
#include "standin/missions/MissionSteps.h"
#include "standin/room/Units.h"
#include "standin/versus/duel/DuelRecord.h"
#include "standin/versus/duel/Duels.h"
#include "tables/missions/MissionParam.h"
#include "tables/missions/MissionTables.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/UnitTables.h"
#include "tables/stages/StageTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kLine = 1;
constexpr int kNormalStage = 1;

// The clock is set here because this runs as an argument of _counter's constructor, so the server
// already starts at the time of registration.
Responder::Settings SettingsAt(DateTime registered)
{
    ServerTime::Set(registered);
    return { .cipherKey = "", .insideClient = true };
}

// A stage counts as passed when its stars text begins with 1: "100" is passed, "011" is not. A
// stage without a record isn't passed.
bool HasPassed(const Player& player, int stage)
{
    return std::ranges::any_of(player.List("stages"), [=](const ActionParam& record) {
        return NumberOf(record, "stage_id") == stage && record.Get<std::string>("stars").starts_with('1');
    });
}

/// The first stage of a kind that he hasn't passed, if he may fight it.
Maybe<const DataStage> NextStage(const Player& player, int kind)
{
    // Takes the first unpassed row before looking at its level. A stage that is still locked
    // therefore gives null; later rows aren't tried in its place.
    const auto next = Rules::First<TableStage>([&](const DataStage& row) {
        return row.stageType == kind && row.chapter >= 1 && !HasPassed(player, static_cast<int>(row.id));
    });
    // Stages of another kind than the normal one also wait until OpenEliteStageId has been passed.
    const bool open = next && next->unlockLevel <= player.Level()
        && (kind == kNormalStage || HasPassed(player, GameDefines::OpenEliteStageId));
    return open ? next : nullptr;
}

// Returns a sorted copy, strongest first, so callers can send requests while they walk it. A star
// weighs as much as five levels: level 10 with 2 stars and typeId 40000 gives 100 + 100 + 2 = 202.
// Units with equal weight keep their order in the player's list.
std::vector<ActionParam> BestUnits(const Player& player, std::string_view list)
{
    std::vector<ActionParam> units = player.List(list);
    std::ranges::stable_sort(units, std::greater(), [](const ActionParam& unit) {
        return 10 * NumberOf(unit, "level") + 50 * NumberOf(unit, "star") + NumberOf(unit, "typeId") / 20000;
    });
    return units;
}

}

// _player is made from _counter, so _counter has to be declared before it. The hook is set after
// Guest has run, and it captures this, so the object must stay where it was built.
EverydayPlayer::EverydayPlayer(DateTime registered)
    : _counter(SettingsAt(registered))
    , _player(_counter.Guest(kLine))
{
    // Instead of its real body each message carries its place in _sending, counted from 1, low
    // byte first. The 300th becomes the bytes 44 and 1. Hear turns that back into the values, so
    // the test needn't decode any message. Two bytes reach to 65535, which has to suffice between
    // two calls of Hear.
    _counter.server.Tamper([this](const ActionKind&, const ActionParam& values) {
        _sending.push_back(values);
        const size_t place = _sending.size();
        return Bytes { static_cast<uint8_t>(place), static_cast<uint8_t>(place >> 8) };
    });
}

// Sends one request and takes in all that the server sent in answer before returning, so Told is
// up to date for the caller. A refusal is only returned, not noted.
bool EverydayPlayer::Try(int action, const Fields& fields)
{
    Call::Fields named;
    for (const Field& field : fields) {
        named.Set(field.name, field.value);
    }
    const bool done = _counter.Ask(kLine, action, std::move(named));
    Hear(_counter.sent);
    return done;
}

bool EverydayPlayer::Do(int action, const Fields& fields)
{
    const bool done = Try(action, fields);
    if (!done) {
        std::string request = ToText(action);
        for (const Field& field : fields) {
            // Values are cut to 20 characters, which keeps long ones such as formations readable.
            // Requests that look alike after the cut share one entry.
            request += " " + field.name + "=" + field.value.substr(0, 20);
        }
        // try_emplace leaves an existing entry alone, so the time shown is that of the first
        // refusal.
        refused.try_emplace(request, ServerTime::Now().ToString("yyyy-MM-dd HH:mm"));
    }
    return done;
}

// Names the values by position: { 5, 7 } is sent as v_1=5 and v_2=7.
bool EverydayPlayer::TryService(int action, const std::vector<int>& values)
{
    Fields fields;
    for (const int value : values) {
        fields.emplace_back(Format("v_{0}", fields.size() + 1), value);
    }
    return Try(action, fields);
}

// Undoes the numbering from the constructor: the bytes 44 and 1 give 44 + 256 = 300, which is
// index 299. Messages for other lines and bodies of another length are passed over. For each
// action just the latest values survive.
void EverydayPlayer::Hear(const Responder::Messages& messages)
{
    for (const Responder::Outgoing& message : messages) {
        if (message.client == kLine && message.body.size() == 2) {
            const size_t place = message.body[0] + 256u * message.body[1];
            _told[message.head.ActionId] = _sending.at(place - 1);
        }
    }
    // Places start again at 1 with the next message, so a batch must be heard before the list is
    // emptied, and not after.
    _sending.clear();
}

// Time moves in one jump, followed by a single step of the server; whatever falls due is sent then
// and heard here.
void EverydayPlayer::Wait(double seconds)
{
    ServerTime::Set(ServerTime::Now().AddSeconds(seconds));
    Hear(_counter.server.Step());
}

void EverydayPlayer::PlayDay(DateTime date, bool claims)
{
    // Minutes after midnight: 490, 790, 1110 and 1270, that is 08:10, 13:10, 18:30 and 21:10.
    constexpr int kMinutes[] = { 8 * 60 + 10, 13 * 60 + 10, 18 * 60 + 30, 21 * 60 + 10 };
    constexpr int kDuels = 3; // each time
    for (int visit = 0; const int minutes : kMinutes) {
        // The clock never goes back here: if the waits of the visit before ran past the planned
        // time, this one starts right away.
        ServerTime::Set(std::max(date.Date().AddMinutes(minutes), ServerTime::Now()));
        Hear(_counter.server.Step());
        LogIn();
        ReadLetters();
        Earn();
        Grow();
        FightStages();
        for (int i = 0; i < kDuels; ++i) {
            // Before Rank opens all three duels are Relex. After that the third is Arcade if Melee
            // is open, and the others are Rank. He wins whenever the running count becomes even,
            // so wins and losses alternate within a visit.
            FightDuel(!HasOpened(_player, UnLockType::Rank)           ? GameType::Relex
                    : i == 2 && HasOpened(_player, UnLockType::Melee) ? GameType::Arcade
                                                                      : GameType::Rank,
                ++_duels % 2 == 0);
        }
        PlayModes(visit);
        PlayEvents();
        SweepStages();
        if (claims && visit == 3) {
            // Claimed twice, because the event and rank claims in between may complete further
            // missions.
            ClaimMissions();
            ClaimEvents();
            ClaimRanks();
            ClaimMissions();
        }
        // What the visit brought in is spent on growth first, so the stages that follow are tried
        // with the greater power.
        Grow();
        FightStages();
        _counter.server.OnClosed(kLine);
        ++visit;
    }
}

void EverydayPlayer::LogIn()
{
    Do(10001, { { "device_id", "GUE1" } });
    Do(10014);
    Wait(1);
    // FarthestStage gives 0 for someone who has passed nothing, so the first stage stands in.
    Do(2034, { { "hangUpStageID", std::max(FarthestStage(), 1) } });
}

void EverydayPlayer::ReadLetters()
{
    Do(2018);
    // Ids are collected as lists with a trailing comma, such as "12,15,". Letters with rewards go
    // to waiting, while those already collected or without rewards go to read.
    std::string waiting, read;
    const ActionParam box = Told(2018);
    // The two lists run in parallel: marks[i] belongs to mails[i]. Both are references into box,
    // which is why box is a named copy.
    const ActionParam::List &mails = box.GetList("Children_1"), &marks = box.GetList("Children_2");
    for (size_t i = 0; i < mails.size(); ++i) {
        const int id = NumberOf(mails[i], "mail_id");
        if (marks[i].Get<bool>("mail_hasGet")) {
            read += Format("{0},", id);
            continue;
        }
        const std::string title = mails[i].Get<std::string>("title");
        ++letters[title];
        // The text includes the time of sending, so a reward that comes again on another day is a
        // different letter.
        const std::string whole = Format("{0}, {1}: {2} {3}", title, mails[i].Get<DateTime>("mail_send_time"),
            mails[i].Get<std::string>("msg"), mails[i].Get<std::string>("mail_rewards_str"));
        const int most = title == "活动排名奖励" ? 2 : 1; // an event may have two rankings
        if (++_read[whole] > most) {
            refused.try_emplace("the same letter twice: " + whole, ServerTime::Now().ToString());
        }
        (mails[i].Get<std::string>("mail_rewards_str").empty() ? read : waiting) += Format("{0},", id);
    }
    if (!waiting.empty()) {
        Try(2020, { { "mail_id", waiting } }); // refused when the bag is full
    }
    // Letters claimed just above aren't in this list; they are deleted at a later visit, once they
    // are marked as collected.
    if (!read.empty()) {
        Do(5050, { { "deleteMailList", read } });
    }
}

/// What lies ready at home.
void EverydayPlayer::Earn()
{
    enum { kFinds = 2, kQuickBattle = 5 };
    // Both requests need at least one passed normal stage. The quick battle is taken just when the
    // answer to the first shows none used.
    if (FarthestStage() > 0) {
        Do(2419, { { "typeId", kFinds } });
        if (NumberOf(Told(2419), "quickBattles") == 0) {
            Do(2419, { { "typeId", kQuickBattle } });
        }
    }
    // Count is already the first field, so size() - 1 numbers the animals from 0: TypeId_0,
    // TypeId_1 and so on.
    Fields animals { { "Count", static_cast<int>(_player.List(Units::kAnimals).size()) } };
    for (const ActionParam& animal : _player.List(Units::kAnimals)) {
        animals.emplace_back(Format("TypeId_{0}", animals.size() - 1), NumberOf(animal, "typeId"));
    }
    Do(2801, animals);
    OpenChests();
    BuyChests();
}

void EverydayPlayer::OpenChests()
{
    enum { kStart = 1, kClaim = 4 };
    constexpr int kTimedChest = 2129;
    for (int place = 0; place < 4; ++place) {
        // Split again for each place, since a claim may have changed both texts. The two lists
        // match by position, and both need an entry for each of the four places.
        const auto chests = Text::Split(_player.Text("chest_id_data_str"), ","),
                   ends = Text::Split(_player.Text("chest_time_data_str"), ",");
        const auto end = NumberOr<int64_t>(ends.at(static_cast<size_t>(place)));
        // A chest of "0" is an empty place, and an end of 0 means that its timer hasn't been
        // started.
        if (chests[static_cast<size_t>(place)] != "0" && end > 0 && DateTime(end) <= ServerTime::Now()) {
            Do(kTimedChest, { { "index", place }, { "type", kClaim } });
        }
    }
    const auto chests = Text::Split(_player.Text("chest_id_data_str"), ","),
               ends = Text::Split(_player.Text("chest_time_data_str"), ",");
    // A new chest is started only while no timer runs, and then the first one waiting, so there is
    // one at a time.
    if (std::ranges::all_of(ends, [](const std::string& end) { return end == "0"; })) {
        const auto waiting = std::ranges::find_if(chests, [](const std::string& chest) { return chest != "0"; });
        if (waiting != chests.end()) {
            Do(kTimedChest, { { "index", static_cast<int>(waiting - chests.begin()) }, { "type", kStart } });
        }
    }
}

void EverydayPlayer::BuyChests()
{
    // The price depends on the grade his score gives him. It is worked out once and holds for all
    // the purchases in the loop below.
    const auto grade = Rules::Find<TableChampionConfig>(DuelRecord::GradeOf(_player.Int("score_normal")));
    const ShopPrices::Chest& rare = *ShopPrices::FindChest(ShopPrices::kRareChest);
    const int price = ShopPrices::OfChests(grade->priceArr, rare, 1, false, 0);
    while (_player.Int("Seed") >= price && Do(2133, { { "id", rare.id }, { "counts", 1 } })) { }
    constexpr int kReserve = 1000;
    // More than 1000 paid diamonds must be there before each purchase that asks this; the purchase
    // itself may take him below that.
    const auto isRich = [this] { return Rewards::Count(_player, Rewards::kPaidDiamonds) > kReserve; };
    while (isRich() && Try(2641, { { "count", 1 } })) { } // so many a day
    while (Rewards::Count(_player, GameDefines::HeroCallItemId) > 0 && HasOpened(_player, UnLockType::HeroCall)) {
        Do(2771, { { "count", 1 } });
    }
    // Goes through the eight places, then asks for 2188; if that is accepted, the places are tried
    // again. It ends when he is down to his reserve or 2188 is refused.
    do {
        for (int place = 0; isRich() && place < 8; ++place) {
            Try(2134, { { "id", place } });
        }
    } while (isRich() && Try(2188));
    while (TryService(3401, { 1 })) { } // for gold
}

// Farthest means last in table order among the passed normal stages, not the highest id. The
// result is 0 when there is none.
int EverydayPlayer::FarthestStage() const
{
    int farthest = 0;
    for (const DataStage& row : Rules::Rows<TableStage>()) {
        const auto id = static_cast<int>(row.id);
        farthest = row.stageType == kNormalStage && row.chapter >= 1 && HasPassed(_player, id) ? id : farthest;
    }
    return farthest;
}

void EverydayPlayer::FightStages()
{
    constexpr int kEliteStage = 2, kCosts = 20062, kAllStars = 111;
    for (const int kind : { kNormalStage, kEliteStage }) {
        // Looked up again after each win, so he moves on to the following stage until none is
        // open.
        while (const auto stage = NextStage(_player, kind)) {
            // The costs are listed by kind, counted from 0: normal stages use entry 0, elite ones
            // entry 1.
            const int cost = Rules::Setting(kCosts, static_cast<size_t>(kind - 1));
            // The order matters: 2607 is sent only if power and stamina suffice, and the result in
            // 2035 only if 2607 was accepted. A failure ends this kind, and the loop goes on to
            // the other.
            if (stage->need_power > Power() || Rewards::Count(_player, Rewards::kStamina) < cost
                || !Do(2607, { { "type", kind } })
                || !Do(2035, { { "stage_id", stage->id }, { "score", kAllStars } })) {
                break;
            }
            Wait(120);
        }
    }
}

/// With what stamina is left.
void EverydayPlayer::SweepStages()
{
    constexpr int kCosts = 20062, kEliteCounts = 30019;
    const int cost = Rules::Setting(kCosts);
    for (const DataStage& row : Rules::Rows<TableStage>()) {
        const auto id = static_cast<int>(row.id);
        // The conditions are checked before each sweep, as it uses up stamina. An elite sweep
        // needs twice the normal cost in hand.
        for (int i = 0; row.stageType == 2 && row.chapter >= 1 && HasPassed(_player, id)
            && i < Rules::Setting(kEliteCounts) && Rewards::Count(_player, Rewards::kStamina) >= 2 * cost;
            ++i) {
            if (!Try(2196, { { "stageId", id }, { "sweepAll", 0 } })) { // today's are used up
                // Leaves only this stage; the next elite stage still gets its turn.
                break;
            }
        }
    }
    const int farthest = FarthestStage();
    while (farthest > 0 && Rewards::Count(_player, Rewards::kStamina) >= cost) {
        // Sweeps ten at once while he can pay for them. At a cost of 5, a stock of 57 asks for ten
        // and a stock of 7 for one.
        const bool ten = Rewards::Count(_player, Rewards::kStamina) >= 10 * cost;
        if (!Try(2196, { { "stageId", farthest }, { "sweepAll", ten ? 1 : 0 } })) {
            break;
        }
    }
}

void EverydayPlayer::FightDuel(GameType type, bool wins)
{
    constexpr double kUntilRobot = 6, kLength = 150; // seconds
    Do(2001, { { "battle_type", type } });
    // No other player needs to be there: after six seconds the server is expected to have found an
    // opponent, and a missing duel is noted and ends the attempt.
    Wait(kUntilRobot);
    const Maybe<Duel> duel = Duels::Running(_player);
    if (!duel) {
        refused.try_emplace(Format("no opponent in {0}", static_cast<int>(type)), "");
        return;
    }
    // The key is kept apart from the duel, as it is still needed after the wait, when the result
    // is reported.
    const std::string key = duel->terms.key;
    Do(1017, { { "battle_key", key } });
    Wait(kLength);
    Do(1005, { { "battle_key", key }, { "battle_result", wins ? 1 : 0 }, { "exp_changed", 1 } });
    ReportFight(wins);
}

/// What only a client can count.
void EverydayPlayer::ReportFight(bool won)
{
    // How often each thing happened in a fight. A lost fight gives 0 wins, and entries of 0 are
    // skipped below.
    const std::pair<MissionType, int> counts[] = { { MissionType::完成战斗, 1 }, { MissionType::获得胜利, won ? 1 : 0 },
        { MissionType::完成绳子破坏, 4 }, { MissionType::打掉动物, 3 }, { MissionType::打掉棍子, 2 },
        { MissionType::拾取道具, 1 }, { MissionType::多杀, 1 } };
    for (const auto& [kind, times] : counts) {
        const int type = static_cast<int>(kind);
        if (times == 0) {
            continue;
        }
        if (HasOpened(_player, UnLockType::Mission)) {
            // One event can serve several missions, so each row of the same kind gets its own
            // report. Type 1 reports progress here; ClaimMissions uses type 2 of the same action
            // to collect.
            for (const DataMissionNew& row : Rules::Rows<TableMissionNew>()) {
                if (MissionParam::Kind(row.paramList) == type) {
                    Do(2417, { { "missionType", 1 }, { "missionId", row.id }, { "step", times } });
                }
            }
        }
        Do(5033, { { "MissionType", type }, { "step", times }, { "param", 0 } });
        for (const DataNewbeeDayMission& row : Rules::Rows<TableNewbeeDayMission>()) {
            // Newcomer missions count from their unlock day up to his seventh day. Mission 12 with
            // 4 steps is sent as "12,4".
            if (MissionParam::Kind(row.paramList) == type && row.unlockDay <= _player.DayOfLife()
                && _player.DayOfLife() <= 7) {
                Do(2464, { { "missionInfoStr", Format("{0},{1}", row.missionID, times) } });
            }
        }
        for (const DataMissionDetail_WuZi& row : Rules::Rows<TableMissionDetail_WuZi>()) {
            if (MissionParam::Kind(row.missionDetail) == type) {
                Do(2407, { { "missionId", row.id }, { "step", times } });
            }
        }
    }
}

void EverydayPlayer::Grow()
{
    for (const auto& [list, isAnimal] : { std::pair(Units::kAnimals, 1), std::pair(Units::kBoards, 0) }) {
        // The strongest units come first and so have first call on the shared means. The list is a
        // copy, so the numbers in unit are those from before the requests.
        for (const ActionParam& unit : BestUnits(_player, list)) {
            const int type = NumberOf(unit, "typeId");
            if (type == Units::kPlainBoard) {
                continue;
            }
            if (NumberOf(unit, "pieceCount") > 0) {
                Try(2157, { { "is_actor", isAnimal }, { "type_id", type } });
            }
            const int pieces = EShopItemType::PieceItem(isAnimal > 0, type);
            // Units below kFirstHero use their pieces in 2189. Heroes try 2186, and when that is
            // refused the pieces go to the three abilities instead.
            if (type < Units::kFirstHero && Rewards::Count(_player, pieces) > 0) {
                Try(2189, { { "isActor", isAnimal }, { "typeid", type } });
            } else if (type >= Units::kFirstHero && Rewards::Count(_player, pieces) > 0
                && !Try(2186, { { "isActor", isAnimal }, { "typeID", type } })) {
                for (int ability = 1; ability <= 3; ++ability) { // with all its stars
                    Try(6010, { { "isActor", isAnimal }, { "typeId", type }, { "pos", ability } });
                }
            }
        }
    }
    // Comes after the upgrades, so that the team is picked and sent with the new levels and stars.
    HangUp();
}

// Whole numbers throughout, divided first: a bare power of 5050 at level 20 gives 50 * 120 = 6000,
// and the remainder of 50 is dropped.
int EverydayPlayer::Power() const
{
    // Gear, stones, books and treasures add about a percent with each level.
    return Units::BarePower(_player) / 100 * (100 + _player.Level());
}

// The levels of the animals in the formation, highest first, whatever their places are.
std::vector<int> EverydayPlayer::TeamLevels() const
{
    std::vector<int> levels;
    for (const Units::Hung& animal : Units::InFormation(_player, Units::Animal)) {
        levels.push_back(animal.level);
    }
    std::ranges::sort(levels, std::greater());
    return levels;
}

int EverydayPlayer::HeroBoards() const
{
    return static_cast<int>(std::ranges::count_if(_player.List(Units::kBoards),
        [](const ActionParam& board) { return NumberOf(board, "typeId") >= Units::kFirstHero; }));
}

void EverydayPlayer::HangUp()
{
    // Gives the best unit the first place, the second best the next, and stops at the shorter of
    // the two lists. The outer braces are added apart from Format, which uses braces for its own
    // placeholders.
    const auto listed = [](const std::vector<ActionParam>& units, std::span<const int> places) {
        std::vector<std::string> entries;
        for (size_t i = 0; i < std::min(units.size(), places.size()); ++i) {
            entries.push_back("{"
                + Format(R"("PosID":{0},"TypeID":{1},"Level":{2},"Star":{3})", places[i], NumberOf(units[i], "typeId"),
                    NumberOf(units[i], "level"), NumberOf(units[i], "star"))
                + "}");
        }
        return Text::Join(entries, ",");
    };
    constexpr int kAnimalPlaces[] = { 1, 2, 5, 8, 9, 12 };
    std::vector<ActionParam> boards = BestUnits(_player, Units::kBoards);
    // Makes the number of boards fit the places exactly: surplus ones at the weak end are cut off,
    // and missing ones are filled with the plain board, which he must own.
    boards.resize(std::size(Units::kBoardPlaces), *Units::Find(_player, Units::Board, Units::kPlainBoard));
    const std::string hung = R"({"formationID":1,"boardList":[)" + listed(boards, Units::kBoardPlaces)
        + R"(],"actorList":[)" + listed(BestUnits(_player, Units::kAnimals), kAnimalPlaces) + "]}";
    const auto save = [&] {
        Do(2003,
            { { "formation_info_str1", hung }, { "formation_info_str2", hung }, { "formation_info_str3", hung },
                { "formation_id", 1 }, { "power", Power() }, { "bookPower", Power() / 20 },
                { "propPower", Power() / 20 }, { "treasurePower", Power() / 20 }, { "beastPower", Power() / 20 } });
    };
    // Compares with the team sent last and stores the new one in the same step, so an unchanged
    // team sends nothing. save works out Power() anew at each call.
    if (std::exchange(_hung, hung) != hung) {
        save();
        save(); // with the power of the new team
    }
    // Gear is handed out to the units in the formation, so the new team has to be saved first.
    WearGear();
}

/// Each of the team wears the best that is free.
void EverydayPlayer::WearGear()
{
    constexpr int kBoardOffset = 50000, kLastAnimalPart = 4, kParts = 8;
    if (!HasOpened(_player, UnLockType::Equip)) {
        return;
    }
    for (const Units::Kind kind : { Units::Animal, Units::Board }) {
        for (const Units::Hung& unit : Units::InFormation(_player, kind)) {
            const auto owned = Units::Find(_player, kind, unit.type);
            // Collected again for each unit, because the one before may just have put on a piece
            // that was free until then.
            std::set<int> worn = Gear::WornUids(_player);
            std::vector<int> wears = FieldCodec::Numbers(owned->Get<std::string>("equips"));
            // A 0 marks an empty slot and isn't a piece that could be looked up.
            std::erase(wears, 0);
            bool changed = false;
            for (int part = 1; part <= kParts && unit.type != Units::kPlainBoard; ++part) {
                const auto isPart = [&](int uid) { return Gear::Get(_player, uid).Row().type == part; };
                // Parts 1 to 4 belong to animals and 5 to 8 to boards. For a board, part 3 gives
                // true != false and is skipped, while part 6 gives false != false and goes on. A
                // part that is already filled stays as it is.
                if ((part <= kLastAnimalPart) != (kind == Units::Animal) || std::ranges::any_of(wears, isPart)) {
                    continue;
                }
                const Gear::Piece* best = nullptr;
                for (const Gear::Piece& piece : Gear::All(_player)) {
                    // Among the free pieces for this part the highest itemId counts as the best.
                    if (!worn.contains(piece.uid) && piece.Row().type == part
                        && (!best || piece.itemId > best->itemId)) {
                        best = &piece;
                    }
                }
                if (best) {
                    wears.push_back(best->uid);
                    changed = true;
                }
            }
            if (changed) {
                // Boards and animals share one field, so a board's type is shifted: board 12 is
                // sent as 50012. The text lists all the unit's pieces, old and new.
                Do(2304,
                    { { "typeID", unit.type + (kind == Units::Board ? kBoardOffset : 0) },
                        { "equipStr", ServerText::Joined(wears) } });
            }
        }
    }
    const std::set<int> worn = Gear::WornUids(_player);
    if (!worn.empty() && HasOpened(_player, UnLockType::EquipStrong)) {
        std::vector<int> uids(worn.begin(), worn.end());
        std::erase(uids, 0);
        // One request covers all the gear that is worn. Try is used, as a refusal is nothing
        // unusual here.
        Try(2305, { { "actionType", Gear::AllStrengthened }, { "washStr", ServerText::Joined(uids) } });
    }
}

void EverydayPlayer::ClaimMissions()
{
    constexpr int kClaim = 2, kGoldRate = 20030;
    if (HasOpened(_player, UnLockType::Mission)) {
        for (const DataMissionNew& row : Rules::Rows<TableMissionNew>()) {
            // Read anew for each row, since a claim may bring new states. The entries are
            // separated by semicolons and mission ids count from 1, so mission 3 is entry 2.
            const std::vector<std::string> states = Text::Split(Told(2417).Get<std::string>("missions"), ";");
            const std::vector<int> state = FieldCodec::Numbers(states.at(row.id - 1));
            const bool isGold = MissionType(MissionParam::Kind(row.paramList)) == MissionType::SpendBanana;
            // For the SpendBanana kind the count is multiplied by a setting: a count of 3 at a
            // rate of 1000 needs 3000.
            const int target = MissionParam::Count(row.paramList) * (isGold ? Rules::Setting(kGoldRate) : 1);
            // The first number is the progress, and the second is 0 as long as the reward hasn't
            // been collected.
            if (state.at(0) >= target && state.at(1) == 0) {
                Do(2417, { { "missionType", kClaim }, { "missionId", row.id } });
            }
        }
        for (const DataLiveness& row : Rules::Rows<TableLiveness>()) {
            Try(2418, { { "livenessId", row.id } });
        }
    }
    // A copy, so the loop isn't disturbed when the claims bring a newer 2496. A mission that
    // follows on from one claimed here waits for the next call.
    const ActionParam main = Told(2496);
    for (const ActionParam& mission : main.GetList()) {
        const auto row = Rules::Find<TableMissionMain>(NumberOf(mission, "missionId"));
        if (row && !mission.Get<bool>("taken") && NumberOf(mission, "step") >= row->missionParam.at(1)) {
            Do(2497, { { "missionId", row->missionId } });
        }
    }
    if (_player.DayOfLife() <= 7) {
        for (const DataNewbeeDayMission& row : Rules::Rows<TableNewbeeDayMission>()) {
            // Asks for each mission without checking its progress; the server turns down those
            // that aren't finished.
            Try(2465, { { "missionId", row.missionID } });
        }
        for (int index = 0; index < 8; ++index) {
            Try(2466, { { "index", index } });
        }
    }
    for (const DataAchievement& row : Rules::Rows<TableAchievement>()) {
        Try(2043, { { "idStr", row.id }, { "countStr", 0 } });
    }
}
