#include "net/requests/FightReport.h"

#include "base/Json.h"
#include "battle/flow/GameManager.h"
#include "core/PlayerManager.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "engine/object/Routine.h"
#include "engine/storage/Preferences.h"
#include "features/guild/club/MyGuild.h"
#include "features/modes/DailyChallengeManager.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "features/modes/boss/WorldBossData.h"
#include "net/requests/Request.h"
#include "protocol/FieldCodec.h"
#include "ui/kit/Boxes.h"
#include "util/Time.h"

#include <nlohmann/json.hpp>

namespace {

struct Result {
    int number = 0;
    int action = 0;
    ActionParam values;
    int before = 0; // `Kind::standing` when the fight had ended
    int day = 0;
    int tries = 0;
    bool leavesMark = false; // what the player has got tells of it on any later day too

    int Get(std::string_view name) const { return FieldCodec::ToNumber<int>(values.Find(name)); }
    bool Won() const { return Get("isWin") > 0; }
};

int Today() { return Util::GameDay().DayOfYear(); }

// --- what tells that a result has counted

int FightsToday(const Result& result)
{
    const Ptr<PlayerStages::StageData> stage = PlayerStages::Instance().GetStage(result.Get("stage_id"));
    return stage ? stage->fightSweepCount : 0;
}

bool HasItsStars(const Result& result)
{
    const Ptr<PlayerStages::StageData> stage = PlayerStages::Instance().GetStage(result.Get("stage_id"));
    const int score = result.Get("score");
    const int won[] = { score / 100 % 10, score / 10 % 10, score % 10 };
    for (size_t star = 0; star < std::size(won); ++star) {
        if (won[star] > 0 && (!stage || star >= stage->stars.size() || stage->stars[star] == 0)) {
            return false;
        }
    }
    return true;
}

/// A star stays. A victory that brought none shows only in the day's number of fights.
bool StageHasCounted(const Result& result)
{
    return HasItsStars(result) && (result.day != Today() || FightsToday(result) > result.before);
}

int OwnGuildBossDamage(const Result&)
{
    constexpr int kNotFought = -1;
    const auto own = MyGuild::Get()->BossDamageDic.Find(PlayerProfile::Instance().ID);
    return own && !own->empty() ? own->front() : kNotFought;
}

bool FloorHasCounted(const Result& result)
{
    return !result.Won() || TrialTowerManager::Instance().currentPass >= result.Get("trialId");
}

bool RescueHasCounted(const Result& result)
{
    const auto event
        = RescueModeManager::Instance().GetEventInfo(result.Get("posId"), result.Get("eventId"), result.Get("subId"));
    return event && event->state == RescuePath::kDone;
}

/// A stage pays once.
bool ChallengeHasCounted(const Result& result)
{
    return !result.Won() || DailyChallengeManager::Instance().IsPassStage(result.Get("stageId"));
}

bool WorldBossHasCounted(const Result& result)
{
    const int damage = result.Get("score");
    return damage > 0 && WorldBossData::Instance().ownScore >= result.before + damage;
}

// --- the results

struct Kind {
    int action;
    bool covers = true; // the screen, until the answer is there
    void (*ask)(ActionCallback) = nullptr; // for what `hasCounted` reads; otherwise the login tells it
    int (*standing)(const Result&) = nullptr; // what the result is going to change
    int (*adds)(const Result&) = nullptr; // by how much, where every fight adds to it
    /// Also when nothing hangs on it. Results without it name a fight that the server has begun, and which it settles
    /// only once.
    bool (*hasCounted)(const Result&) = nullptr;
};

constexpr Kind kKinds[] = {
    { .action = 1005, // duels; a lesson has no key, and is begun again
        .covers = false,
        .hasCounted = [](const Result& result) { return result.values.Get<std::string>("battle_key").empty(); } },
    { .action = 2035, // stages
        .covers = false,
        .ask = [](ActionCallback then) { RequestQuietly(2034, { { "hangUpStageID", 0 } }, std::move(then)); },
        .standing = FightsToday,
        .adds = [](const Result&) { return 1; },
        .hasCounted = StageHasCounted },
    { .action = 2170, // guild boss
        .ask = [](ActionCallback then) { RequestQuietly(2169, { { "guild_id", MyGuild::Id() } }, std::move(then)); },
        .standing = OwnGuildBossDamage,
        .hasCounted = [](const Result& result) { return OwnGuildBossDamage(result) != result.before; } },
    { .action = 2442, .hasCounted = FloorHasCounted }, // tower
    { .action = 2472, .hasCounted = RescueHasCounted }, // rescue
    { .action = 2525 }, // guild war
    { .action = 2645, .hasCounted = ChallengeHasCounted }, // daily challenge
    { .action = 2672 }, // city war
    { .action = 2786 }, // co-op
    { .action = 4017, // world boss
        .ask = [](ActionCallback then) { RequestQuietly(4024, {}, std::move(then)); },
        .standing = [](const Result&) { return WorldBossData::Instance().ownScore; },
        .adds = [](const Result& result) { return result.Get("score"); },
        .hasCounted = WorldBossHasCounted },
    { .action = 6001 }, // the cup
};

const Kind& KindOf(int action)
{
    const auto found = std::ranges::find(kKinds, action, &Kind::action);
    if (found == std::end(kKinds)) {
        throw std::invalid_argument(Format("{0} is no result of a fight", action));
    }
    return *found;
}

bool HasCounted(const Result& result)
{
    const Kind& kind = KindOf(result.action);
    return kind.hasCounted && kind.hasCounted(result);
}

// --- the device

std::string Key() { return Format("fight_results_{0}", PlayerProfile::Instance().ID); }

nlohmann::json Written(const Result& result)
{
    nlohmann::json values = nlohmann::json::object();
    for (const ActionParam::Row& row : result.values.ToArray()) {
        const auto* text = std::get_if<std::string>(&row.value);
        const std::string name(row.name.Text());
        values[name] = text ? nlohmann::json(*text) : nlohmann::json(FieldCodec::ToNumber<int>(&row.value));
    }
    return { result.number, result.action, values, result.before, result.day, result.tries, result.leavesMark };
}

Result ReadBack(const nlohmann::json& saved)
{
    Result result {
        .number = saved.at(0), .action = saved.at(1), .before = saved.at(3), .day = saved.at(4), .tries = saved.at(5)
    };
    for (const auto& [name, value] : saved.at(2).items()) {
        value.is_string() ? result.values.Set(name, value.get<std::string>())
                          : result.values.Set(name, value.get<int>());
    }
    result.leavesMark = saved.size() > 6 && saved.at(6).get<bool>();
    KindOf(result.action);
    return result;
}

std::vector<Result> Kept()
{
    std::vector<Result> results;
    Guarded("Kept results", [&] {
        const std::string text = Preferences::GetString(Key());
        for (const nlohmann::json& saved : text.empty() ? nlohmann::json::array() : ReadJson<nlohmann::json>(text)) {
            results.push_back(ReadBack(saved));
        }
    });
    return results;
}

void Keep(const std::vector<Result>& results)
{
    nlohmann::json all = nlohmann::json::array();
    std::ranges::transform(results, std::back_inserter(all), Written);
    results.empty() ? Preferences::DeleteKey(Key()) : Preferences::SetString(Key(), all.dump());
}

void Forget(int number)
{
    std::vector<Result> results = Kept();
    std::erase_if(results, [=](const Result& each) { return each.number == number; });
    Keep(results);
}

/// Both add to the same number.
bool AddUp(const Result& a, const Result& b)
{
    return KindOf(a.action).adds && a.action == b.action && a.day == b.day && a.Get("stage_id") == b.Get("stage_id");
}

/// The last ones that the server has answered: its news of what they have changed may still be on its way.
struct AnsweredResults : PlayerManager<AnsweredResults> {
    std::vector<Result> results; // one of those that add up
};

/// What the server tells when it has counted those before this one, and not this one.
int StandingBefore(const Result& result)
{
    const Kind& kind = KindOf(result.action);
    int standing = kind.standing ? kind.standing(result) : 0;
    std::vector<Result> earlier = Kept();
    std::ranges::copy(AnsweredResults::Instance().results, std::back_inserter(earlier));
    for (const Result& each : earlier) {
        if (each.number != result.number && AddUp(each, result)) {
            standing = std::max(standing, each.before + kind.adds(each));
        }
    }
    return standing;
}

/// The server has answered: what it tells from now on contains this one, which mustn't pass for an older one.
void Settle(int number)
{
    std::vector<Result> results = Kept();
    const auto found = std::ranges::find(results, number, &Result::number);
    if (found == results.end()) {
        return;
    }
    const Result settled = *found;
    results.erase(found);
    for (Result& each : results) {
        if (AddUp(each, settled) && each.before <= settled.before) {
            each.before += KindOf(settled.action).adds(settled);
        }
    }
    Keep(results);
    if (KindOf(settled.action).adds) {
        auto& answered = AnsweredResults::Instance().results;
        std::erase_if(answered, [&](const Result& each) { return AddUp(each, settled); });
        answered.push_back(settled);
    }
}

/// A duel has one result, also in the cup, and so has the day's attack on the guild's boss. Others are the same when
/// they say the same, as when a tower floor is told twice; but a stage may be won twice alike.
bool IsSame(const Result& a, const Result& b)
{
    constexpr int kDuel = 1005, kCup = 6001, kGuildBoss = 2170;
    if (a.action != b.action || KindOf(a.action).adds) {
        return false;
    }
    if (a.action == kDuel || a.action == kCup) {
        const char* key = a.action == kDuel ? "battle_key" : "battleKey";
        return a.values.Get<std::string>(key) == b.values.Get<std::string>(key);
    }
    return a.action == kGuildBoss || Written(a).at(2) == Written(b).at(2);
}

int KeepNew(Result result)
{
    constexpr size_t kMost = 20;
    static int last = 0; // a number never comes again: a late answer would settle another result
    std::vector<Result> results = Kept();
    std::erase_if(results, [&](const Result& each) { return IsSame(each, result); });
    if (results.size() == kMost) {
        results.erase(results.begin());
    }
    for (const Result& each : results) {
        last = std::max(last, each.number);
    }
    result.number = ++last;
    results.push_back(result);
    Keep(results);
    Preferences::Save(); // the game may be killed before the answer
    return result.number;
}

void Ask(const Result& result, ActionCallback done)
{
    (KindOf(result.action).covers ? Request : RequestQuietly)(result.action, result.values, std::move(done));
}

Routine SendLostSoon()
{
    constexpr float kPause = 20;
    co_await Seconds(kPause);
    FightReport::Instance().SendLost();
}

/// A co-op fight that is still going on would take another one's result for its own, and the verdict on a duel brings
/// more than the kept result: the page, the replay, the statistics.
bool IsFightUndecided()
{
    const Maybe<GameManager> battle = GameManager::Instance();
    return battle && (!battle->IsOver() || battle->AwaitsVerdict());
}

/// The page that misses its result stays for as long as the player likes, and no other scene would ask meanwhile.
void AskAgainInBattle()
{
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        StartOnApp(battle.Get(), SendLostSoon());
    }
}

}

bool FightReport::HasLost() { return !Kept().empty(); }

void FightReport::Send(int action, const ActionParam& values, ActionCallback done, Callback<> failed)
{
    Result result { .action = action, .values = values, .day = Today() };
    result.before = StandingBefore(result);
    result.leavesMark = result.Get("stage_id") > 0 && !HasItsStars(result);
    const int number = HasCounted(result) ? 0 : KeepNew(result);
    _done = done;
    _doneNumber = number;
    const auto answered = [number, done = std::move(done)](const Ptr<ActionResult>& reply) {
        Settle(number);
        done(reply);
    };
    const Callback<> lost = failed ? std::move(failed) : Callback<>(&AskAgainInBattle);
    _request.Release();
    if (!_request.Send([&] { Ask(result, ActionCallback(answered)); }, lost)) {
        lost(); // there is no line at all
    }
}

void FightReport::Expect(int action, const ActionParam& values)
{
    Result result { .action = action, .values = values, .day = Today() };
    result.before = StandingBefore(result);
    KeepNew(result);
}

void FightReport::Drop(int action, const ActionParam& result)
{
    std::vector<Result> results = Kept();
    const Result dropped { .action = action, .values = result };
    std::erase_if(results, [&](const Result& each) { return IsSame(each, dropped); });
    Keep(results);
}

void FightReport::SendLost()
{
    constexpr int kManyTries = 20;
    std::vector<Result> results = Kept();
    if (results.empty() || _request.Busy() || IsFightUndecided()) {
        return;
    }
    Result& next = *std::ranges::min_element(results, {}, &Result::tries);
    if (next.tries >= kManyTries && next.day != Today()) {
        Forget(next.number);
        SendLost();
        return;
    }
    ++next.tries; // whatever comes of it, the others are next
    Keep(results);
    const auto decide = [this, number = next.number](const Ptr<ActionResult>&) { Repeat(number); };
    if (const auto ask = KindOf(next.action).ask) {
        _request.Send([&] { ask(ForReply({ this, decide })); }, &AskAgainInBattle);
    } else {
        decide(nullptr);
    }
}

void FightReport::Repeat(int number)
{
    std::vector<Result> results = Kept();
    const auto found = std::ranges::find(results, number, &Result::number);
    if (found == results.end()) {
        return;
    }
    if (found->day != Today() && !found->leavesMark) { // the day's number has begun anew: rather told twice than never
        found->day = Today();
        found->before = StandingBefore(*found);
        Keep(results);
    }
    if (HasCounted(*found)) {
        Forget(number);
        ShowOutcome(number, nullptr);
        SendLost();
        return;
    }
    const auto answered = [this, result = *found](const Ptr<ActionResult>& reply) {
        Settle(result.number);
        ShowOutcome(result.number, reply);
        if (const auto ask = KindOf(result.action).ask) {
            ask({});
        }
        SendLost();
    };
    _request.Send(
        [&] { RequestQuietly(found->action, found->values, ForReply({ this, answered })); }, &AskAgainInBattle);
}

void FightReport::ShowOutcome(int number, const Ptr<ActionResult>& reply)
{
    if (GameManager::Instance() && _doneNumber == number && (reply || _done)) {
        _done(reply);
    } else {
        Kit::Say(Kit::Words("刚才没有送达的战斗结果已经补报"));
    }
}
