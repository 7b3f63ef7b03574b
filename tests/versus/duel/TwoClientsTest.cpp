// A process holds one client, so a duel between two takes two: this one and a copy of it. Each has a stand-in of its
// own, where a player without a screen says what the other process's client has said.

#include "tests/versus/duel/DuelJourney.h"

#include "battle/Shorthand.h"
#include "battle/abilities/BeastBattleManager.h"
#include "battle/bosses/BossItem_2VE.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/TakenProps.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerProfile.h"
#include "core/player/RecordData.h"
#include "engine/object/Clock.h"
#include "features/collections/beasts/BeastRecords.h"
#include "features/modes/P2VEData.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "standin/modes/coop/CoopProgress.h"
#include "standin/room/Units.h"
#include "standin/versus/duel/Duels.h"
#include "tests/journey/JourneyRig.h"
#include "tests/journey/OtherPlayer.h"
#include "util/SeededRandom.h"
#include "util/text/ServerText.h"

#include <nlohmann/json.hpp>

#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr const char* kTwinSocket = "DUEL_TWIN"; // set in the copy
constexpr int kLastTurn = 24; // some automatic players never hit
constexpr int kPlainForm = 10000; // begins the types of boards

/// Lines of text to and from the other process.
class Twin {
public:
    Twin()
    {
        if (const char* socket = std::getenv(kTwinSocket)) {
            _socket = NumberOr(socket);
            return;
        }
        int ends[2] = {};
        socketpair(AF_UNIX, SOCK_STREAM, 0, ends);
        const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
        const std::string filter = Format("--gtest_filter={0}.{1}", test.test_suite_name(), test.name());
        const std::string variable = Format("{0}={1}", kTwinSocket, ends[1]);
        const std::string program = Format("/proc/{0}/exe", getpid());
        if ((_process = fork()) == 0) {
            close(ends[0]);
            execlp("env", "env", "-u", "GTEST_TOTAL_SHARDS", "-u", "GTEST_SHARD_INDEX", "-u", "SHOTS", "-u",
                "TAKEN_TESTS", variable.c_str(), program.c_str(), filter.c_str(), "--gtest_brief=1", nullptr);
            _exit(1);
        }
        close(ends[1]);
        _socket = ends[0];
    }
    ~Twin()
    {
        close(_socket);
        if (int status = 0; IsFirst() && waitpid(_process, &status, 0) > 0) {
            EXPECT_EQ(status, 0) << "the other client has failed";
        }
    }

    bool IsFirst() const { return _process > 0; }
    void Say(const std::string& line) const { send(_socket, (line + "\n").data(), line.size() + 1, MSG_NOSIGNAL); }
    std::string Hear() const
    {
        std::string line;
        for (char letter = 0; letter != '\n'; line += letter) {
            if (read(_socket, &letter, 1) != 1) {
                throw std::runtime_error("The other client is gone");
            }
        }
        line.pop_back();
        return line;
    }
    std::string Swap(const std::string& line) const
    {
        Say(line);
        return Hear();
    }

private:
    int _socket = -1;
    pid_t _process = 0;
};

std::string BuffsOf(ATKAndDamage& part)
{
    std::string text;
    for (const ContinueDamageInfo& buff : part.GetContinueDamageInfoList()) {
        if (buff._damageCounts != 0) {
            text += Format("({0}:{1}x{2}+{3})", buff._buffType, buff._damage, buff._damageCounts, buff._waitTurns);
        }
    }
    return text;
}

/// What else the players see of the two sides.
std::string Sides()
{
    GameManager& battle = Battle();
    const auto charges = [](const std::vector<float>& treasure) { return treasure.empty() ? 0 : treasure[0]; };
    std::string text = Format("shield={0} ", battle._chaiQuanHuDun ? battle._chaiQuanHuDunTurns : -1);
    for (const bool left : { true, false }) {
        const BeastBattleManager& beasts = BeastBattleManager::Instance();
        text += Format("{0}-unseen={1} {0}-sniper={2} {0}-beast={3} ", left ? "left" : "right",
            battle.Taken().IsInvisible(left), battle.Taken().JuJiTimes(left),
            left ? beasts.LeftPower() : beasts.RightPower());
    }
    text += Format("mirror={0}/{1} fear={2}/{3} spirit={4}/{5} ", charges(battle.leftJingHuaShuiYueArr),
        charges(battle.rightJingHuaShuiYueArr), charges(battle.leftJiLeJingXuArr), charges(battle.rightJiLeJingXuArr),
        charges(battle.leftYiShiTongLingArr), charges(battle.rightYiShiTongLingArr));
    return text;
}

std::string LifeAndBuffs()
{
    std::map<int, std::string> parts;
    for (const bool left : { true, false }) {
        for (const Ref<ATKAndDamage>& part : Battle().Parts(left)) {
            if (!part || part->Hp <= 0) {
                continue;
            }
            std::string& text = parts[part->ATKID]
                = Format("{0}={1}of{3}{2}", part->ATKID, part->Hp, BuffsOf(*part), std::round(part->InitialHp));
            if (auto* animal = dynamic_cast<AnimalATKAndDamage*>(part.Get())) {
                text += Format("/{0}/{1}", animal->GetObjRealID(), animal->WeaponID()); // who it is and what it throws
            }
        }
    }
    std::string all = Sides();
    for (const auto& [id, text] : parts) {
        all += text + " ";
    }
    return all;
}

std::string OnlyIn(const std::string& parts, const std::string& others)
{
    std::string only;
    for (const std::string& part : Text::Split(parts, " ")) {
        only += Text::Contains(" " + others, " " + part + " ") ? "" : part + " ";
    }
    return only;
}

bool IsDuelDecided() { return Battle().IsOver() || Battle().GameState() == GameState::FormationDestory; }

/// Empty while it goes on.
std::string Outcome()
{
    const bool fallen = Battle().GameState() == GameState::FormationDestory;
    const bool won = fallen ? Battle().isLeftWinGame == GameManager::IsLocalLeft() : Battle().HasWon();
    return !IsDuelDecided() ? "" : won ? "won" : "lost";
}

class TwoClients : public DuelJourney, public testing::WithParamInterface<int> {
protected:
    enum class Team { Plain, Starred, InFullGear };
    void Arrive(int seed, Team team);
    void HangUpAnyUnits(bool starred);
    void WinCompanions();
    void Introduce();
    void Meet();
    void PlayOwnTurn(int turn);
    void WatchTurn(int turn);
    /// In every fifth duel both phones keep falling asleep.
    void MaySleep();
    /// What the other client says when the battle ends in its turn.
    virtual void TellOutcome(bool won)
    {
        if (won) {
            mouth->Ask(1012, { { "battle_key", key } });
        }
    }

    Twin twin;
    std::optional<OtherPlayer> mouth;
    std::string key = Format("{0}-duel", 100 + GetParam() * 37 % 900);
    SeededRandom chance { GetParam() * 2 + twin.IsFirst() };
};

/// As his server has kept them since he began. With stars most are heroes, and the boards are any, too.
void TwoClients::HangUpAnyUnits(bool starred)
{
    constexpr int kSticks[] = { 0, 1, 6, 9, 12, 22, 23, 24, 25, 61, 62, 63, 64, 65, 66 };
    const auto hang = [&](nlohmann::json& list, Units::Kind kind, Player& own, const auto& typeOf, int kinds) {
        int next = chance.Next(0, kinds);
        const int stride = chance.Next(1, 4);
        for (auto& place : list) {
            ActionParam& unit = *Units::FindInEitherForm(own, kind, typeOf((next += stride) % kinds));
            if (starred) {
                if (NumberOf(unit, "typeId") < Units::kFirstHero && chance.Next(0, 4) > 0) {
                    Units::Evolve(own, kind, unit);
                }
                unit.Set("star", chance.Next(1, 6));
            }
            place["TypeID"] = NumberOf(unit, "typeId");
            place["Level"] = NumberOf(unit, "level");
            place["Star"] = NumberOf(unit, "star");
        }
    };
    OnServer([&](Player& own) {
        auto formation = nlohmann::json::parse(own.Formation());
        hang(
            formation["actorList"], Units::Animal, own, [](int i) { return Animals::Type(Animals::kAll[i].species); },
            std::size(Animals::kAll));
        if (starred) {
            hang(
                formation["boardList"], Units::Board, own, [&](int i) { return kPlainForm + kSticks[i]; },
                std::size(kSticks));
        }
        own.Set("formation_info_str1", formation.dump());
    });
}

void TwoClients::Arrive(int seed, Team team)
{
    constexpr int kStrength = 40, kStars = 5;
    StartAsVeteran({ .seed = seed });
    HangUpAnyUnits(team == Team::Starred);
    if (team == Team::InFullGear) {
        DressTeam(kStrength, kStars);
    } else {
        Restart();
    }
    Rig().SetFrameRate(twin.IsFirst() ? 30 : 60);
    Rig().Stutter(seed);
    mouth.emplace(*this, "twin");
    if (team == Team::Starred) {
        WinCompanions();
    }
}

/// Treasures and beasts join in. Opening rains are left out: the first account settles them.
void TwoClients::WinCompanions()
{
    constexpr int kTreasureSkills[] = { 10101, 10201, 10301, 10501 };
    constexpr int kFirstBeast = 32001, kBeasts = 8, kSlots = 3, kLevel = 10;
    OnServer([&](const Player& own) {
        ActionParam::List beasts;
        for (int i = 0, place = chance.Next(0, kBeasts); i < kBeasts; ++i, ++place) {
            const int slot = place % kBeasts < kSlots ? place % kBeasts + 1 : 0;
            beasts.push_back({ { "typeId", kFirstBeast + i }, { "level", kLevel }, { "star", chance.Next(0, 5) },
                { "battleStatus", slot > 0 ? Beasts::kInBattle : Beasts::kIdle }, { "battleSubId", slot } });
        }
        own.Push(2675, { { "Children_1", beasts } });
        const int skill = kTreasureSkills[chance.Next(0, std::size(kTreasureSkills))];
        own.Push(2638, { { "Children_1", ActionParam::List { { { "id", skill } } } } });
    });
    Wait(1.5f); // as long as it takes to get from them into a fight
}

/// The other's server learns of the own player what the own one would tell his opponent.
void TwoClients::Introduce()
{
    const auto swap = [this](const auto& read, const auto& write) {
        Rig().Server().With([&](Realm& realm) { // in no time, so that nothing is told between this and the match
            const std::string others = twin.Swap(read(*realm.Find(PlayerProfile::Instance().ID)));
            write(*realm.Find(mouth->Id()), others);
        });
    };
    swap([](const Player& him) { return him.Formation(); },
        [](Player& other, const std::string& team) { other.Set("formation_info_str1", team); });
    for (const char* name : { "level", "leadClothesId", "leadTitleId", "maxPower" }) {
        swap([=](const Player& him) { return ToText(him.Int(name)); },
            [=](Player& other, const std::string& value) { other.Set(name, NumberOr(value)); });
    }
}

/// Every third duel is a carnival of props.
void TwoClients::Meet()
{
    Arrive(GetParam() * 2 + twin.IsFirst(), GetParam() % 2 == 0 ? Team::Starred : Team::Plain);
    const GameType type = GetParam() % 3 == 0 ? GameType::Arcade : GameType::Relex;
    Introduce();
    OnServer([&](Player& own) {
        Player& other = *own.realm.Find(mouth->Id());
        Duels::Start(twin.IsFirst() ? own : other, twin.IsFirst() ? other : own,
            { .type = type, .arcadeMode = "14,2", .key = key });
    });
    mouth->Ask(1000, { { "battle_key", key } });
    WaitUntil("the first turn", [this] { return Asked(1014) > 0 && Battle()._isLeftTurn(); }, 30);
}

void TwoClients::MaySleep()
{
    constexpr int kShortest = 1, kLongest = 10;
    if (GetParam() % 5 == 0 && chance.Next(0, 3) == 0) {
        StayAway(chance.Next(kShortest, kLongest));
        Errors(); // the pause writes some
    }
}

/// Tells the shot, how long the turn went on after it, and the account.
void TwoClients::PlayOwnTurn(int turn)
{
    const int shots = Asked(1002);
    double shotAt = Clock::UnscaledNow();
    Battle().isTuoGuan = true;
    MaySleep();
    WaitUntil(
        "the end of the own turn",
        [&] {
            shotAt = Asked(1002) == shots ? Clock::UnscaledNow() : shotAt;
            return Battle().Turns() > turn || IsDuelDecided();
        },
        40);
    const double lasted = Clock::UnscaledNow() - shotAt;
    const auto text = [](const std::vector<ActionParam>& heard, std::string_view name) {
        return heard.empty() ? "" : heard[0].Get<std::string>(name);
    };
    const std::vector<ActionParam> shot = mouth->Heard(1003), account = mouth->Heard(1006);
    EXPECT_LE(std::max(shot.size(), account.size()), 1u);
    twin.Say(Format("{0}|{1}|{2}|{3}|{4}|{5}|{6}", text(shot, "attack_str_receive"), text(shot, "attack_str_receive2"),
        lasted, text(account, "receive_sync_infos"), text(account, "receive_sync_infos2"), Outcome(),
        text(account, "other_param")));
}

/// The line is good, or bunches the turn's messages, or holds one of them up.
void TwoClients::WatchTurn(int turn)
{
    const std::vector<std::string> said = Text::Split(twin.Hear(), "|");
    const int weather = chance.Next(0, 5);
    MaySleep();
    if (!said[0].empty()) {
        Wait(weather == 0 ? 11 : 0);
        mouth->Ask(1002,
            { { "attack_str", said[0] }, { "attack_str2", said[1] }, { "battle_key", key }, { "battle_turn", turn } });
        MaySleep();
        Wait(weather == 1 ? 0 : NumberOr<float>(said[2]) + (weather == 2 ? 4 : 0));
    }
    if (!said[3].empty()) {
        mouth->Ask(1006,
            { { "send_sync_infos", said[3] }, { "send_sync_infos2", said[4] }, { "other_param", said[6] },
                { "battle_key", key }, { "battle_turn", turn } });
    }
    if (!said[5].empty()) {
        TellOutcome(said[5] == "won");
    }
    WaitUntil("the end of the other's turn", [&] { return Battle().Turns() > turn || IsDuelDecided(); }, 30);
}

/// Both fight a boss, half of the pairs in full gear. The first process's player owns the room and invites the other.
class TwoPartners : public TwoClients {
protected:
    void MeetInARoom();
    void TellOutcome(bool won) override { mouth->Ask(2786, { { "turns", 1 }, { "bwin", won } }); }
    /// Its life, its place, what it has announced, and its helpers.
    static std::string Boss();
    /// Every third boss throws bombs.
    int Stage() const { return GetParam() % 3 == 2 ? 1002 : 1001; }
    bool IsInFullGear() const { return GetParam() / 2 % 2 == 0; }
    /// Both have beaten the first boss.
    int Difficulty() const { return IsInFullGear() && Stage() == 1001 ? CoopProgress::kHardest : 1; }
    /// The owner's or the guest's.
    int LastTurn() const { return 10 + GetParam() % 2; }
};

void TwoPartners::MeetInARoom()
{
    Arrive(GetParam(), IsInFullGear() ? Team::InFullGear : Team::Plain);
    const auto roomID = [] { return P2VEData::Instance().my2VERoomData->roomID; };
    if (twin.IsFirst()) {
        Open(UIID_CoopeationBoss);
        Tap(Format("FR_Choose/{0}/BT_Enter", Stage() - 1001));
        Tap(Format("BT_Difficult_{0}", Difficulty()));
        Tap("BT_CreateRoom");
        mouth->Ask(2791, { { "type", 3 }, { "extraParam", ToText(roomID()) } });
        mouth->Ask(2788, { { "difficulty", Difficulty() }, { "bSubReady", 1 } });
        Introduce();
        Tap("BT_Quickly");
    } else {
        mouth->Ask(2791, { { "type", 1 }, { "extraParam", Format("{0},{1},1", Stage(), Difficulty()) } });
        mouth->Ask(2783, { { "targetID", PlayerProfile::Instance().ID } });
        Tap("BT_Okay");
        Tap("BT_Ready");
        Introduce();
        mouth->Ask(2787, { { "roomID", roomID() } });
    }
    key = mouth->Heard(1001).at(0).Get<std::string>("battle_key");
    ASSERT_EQ(key.substr(0, 3), twin.Swap(key.substr(0, 3)));
    mouth->Ask(1000, { { "battle_key", key } });
    WaitUntil("the first turn", [this] { return Asked(1014) > 0 && Battle()._isLeftTurn(); }, 30);
    // The key seeds the boss. Each stand-in has made one of its own, of which only the beginning is drawn.
    key.resize(3);
    GameConfige::SetBattleKey(key);
    OnServer([this](Player& own) { Duels::Of(own)->terms.key = key; });
}

std::string TwoPartners::Boss()
{
    const P2VEBattleManager& coop = P2VEBattleManager::Instance();
    std::string text = Format("place={0} pool={1} ", coop.CurPosID, std::round(coop.Boss()->GetBelow<BossItem>()->Hp));
    for (int place = 0; const Ref<Node>& animal : coop.AnimalList) {
        const Maybe<ATKAndDamage> part = animal ? animal->Get<ATKAndDamage>() : nullptr;
        if (part && part->Hp > 0) {
            text += Format("boss{0}={1}{2} ", place++, std::round(part->Hp), BuffsOf(*part));
        }
    }
    for (const P2VEBattleManager::SkillInfo& skill : coop.SkillList) {
        text += Format("skill{0}={1} ", skill.id, skill.restTurn);
    }
    return text;
}

/// DUELS=200 plays that many.
std::vector<int> DuelSeeds(std::vector<int> seeds)
{
    if (const char* wanted = std::getenv("DUELS")) {
        seeds.resize(static_cast<size_t>(NumberOr(wanted)));
        std::iota(seeds.begin(), seeds.end(), 1);
    }
    return seeds;
}

}

TEST_P(TwoClients, HoldTheSameLifeAfterEveryTurnAndAgreeOnTheWinner)
{
    Meet();
    for (int turn = 0; !IsDuelDecided(); ++turn) {
        Battle().isTuoGuan = false;
        for (const Ref<ATKAndDamage>& part : turn == kLastTurn ? Battle().Parts(false) : ATKList()) {
            if (part) {
                part->Hp = 0;
            }
        }
        // In the game's time, which slow motion stretches. A turn that nobody can play lasts longer.
        WaitUntil("lasting damage", [struck = Clock::Now() + 1.1] { return Clock::Now() >= struck; });
        const bool decided = IsDuelDecided() || Battle().LeftAliveAnimalCount * Battle().RightAliveAnimalCount == 0;
        const std::string own = decided ? "decided" : LifeAndBuffs(), others = twin.Swap(own);
        if (own != others && twin.IsFirst()) {
            ADD_FAILURE() << "drift before turn " << turn << "\n  here: " << OnlyIn(own, others)
                          << "\n there: " << OnlyIn(others, own);
        }
        if (decided || others == "decided") {
            break;
        }
        ASSERT_EQ(Battle().Turns(), turn);
        Battle().IsLocalTurn() ? PlayOwnTurn(turn) : WatchTurn(turn);
        if (IsDuelDecided()) {
            twin.Swap("decided");
        }
    }
    Wait(3);
    const std::string own = Outcome();
    const bool won = own == "won";
    ASSERT_NE(own, twin.Swap(own));
    if (!won) {
        mouth->Ask(1012, { { "battle_key", key } });
    }
    AwaitSettlement();
    EXPECT_EQ(GameConfige::isWin, won);
    EXPECT_EQ(Asked(1005), 1);
    const auto record = PlayerBattle::Instance().GetPlayerRecords().at(0);
    int dealt = 0;
    for (const std::vector<int>& animal : ServerText::Entries(record->left_hitReport + record->right_hitReport, 4)) {
        dealt += animal[1];
    }
    EXPECT_GT(dealt, 200);
}

// In the third the phones sleep, in the fifth a shield comes up on one client only, in the last a fire ends it early.
INSTANTIATE_TEST_SUITE_P(Seeds, TwoClients, testing::ValuesIn(DuelSeeds({ 1, 3, 5, 6, 34, 364 })));

TEST_P(TwoPartners, SeeTheSameBossAfterEveryTurnAndEndAlike)
{
    ASSERT_NO_FATAL_FAILURE(MeetInARoom());
    const P2VEBattleManager& coop = P2VEBattleManager::Instance();
    while (!IsDuelDecided()) {
        Battle().isTuoGuan = false;
        const int turn = Battle().Turns();
        WaitUntil("lasting damage", [struck = Clock::Now() + 1.1] { return Clock::Now() >= struck; });
        const std::string own = IsDuelDecided() ? "decided" : Boss() + LifeAndBuffs(), others = twin.Swap(own);
        if (own != others && twin.IsFirst()) {
            ADD_FAILURE() << "drift before turn " << turn << "\n  here: " << OnlyIn(own, others)
                          << "\n there: " << OnlyIn(others, own);
        }
        if (own == "decided" || others == "decided") {
            break;
        }
        ASSERT_LE(turn, LastTurn());
        if (turn == LastTurn() && Battle().IsLocalTurn()) { // as by a shot that hits only on this client
            coop.Boss()->GetBelow<BossItem_2VE>()->TakeBossDamage(1e6f);
        }
        Battle().IsLocalTurn() ? PlayOwnTurn(turn) : WatchTurn(turn);
        if (IsDuelDecided()) {
            twin.Swap("decided");
        }
    }
    WaitFor("3_WIN_LOSE_COOPERATION", 30);
    const std::string own = Format("won={0} fights={1} damage={2} in one turn={3}", Battle().HasWon(),
        P2VEData::Instance().GetStageBattleCount(Stage()), std::round(coop.P2VESumDamage),
        std::round(coop.P2VEMaxOneTurnDamage));
    EXPECT_EQ(own, twin.Swap(own));
}

// In the sixth fight a shot strays into what hangs beside the boss, on one client only. In the last a phone sleeps
// until its turn is over.
INSTANTIATE_TEST_SUITE_P(Seeds, TwoPartners, testing::ValuesIn(DuelSeeds({ 1, 2, 6, 1080 })));
