/*
 * Counts what happens in a battle and turns it into missions, achievements and progress of the
 * token pass. During the battle the Count methods and the kill methods fill dictionaries; at the
 * end BattleStatistics reads most of them, while AchievementStatistics walks the opponent's
 * formation through Losses. The kills of a turn build up in AddCurrentTurnKill, are filed by
 * AddMutiKillDic and reset by CloseTurn, so these must run in that order. Greet must come before
 * the hits, or LogOf knows animals just by their present id.
 */
#include "battle/flow/BattleTally.h"

#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/StringATKAndDamage.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/flow/BattleMissions.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "features/events/EventData.h"
#include "features/missions/AchievementManager.h"
#include "net/ActionParam.h"
#include "net/requests/MissionRequests.h"
#include "settings/GameConfige.h"
#include "settings/UnitSettings.h"
#include "util/text/Language.h"
#include "util/text/TextTools.h"

#include <limits>

namespace {

/// The token pass has a service of its own.
constexpr int kTokenPass = 2530;
enum TokenPass { AddAnimal = 0, DoMission = 9 };

void ReportPass(MissionType type, int count)
{
    GameManager::FinishMission(kTokenPass, DoMission, std::to_string(static_cast<int>(type)), count);
}
// The parameter stands before the count here, while Progress takes the steps before the parameter.
void ReportPass(MissionType type, int param, int count)
{
    GameManager::FinishMission(kTokenPass, DoMission, Util::GetCombineStrByInt(static_cast<int>(type), param), count);
}

/// How victories in this kind of battle are told apart.
int ModeOfMissions(GameType type)
{
    switch (type) {
    case GameType::Rank:
        return 0;
    case GameType::Arcade:
    case GameType::Arcade_Invite:
        return 1;
    case GameType::FriendBattle:
        return 2;
    case GameType::FairBattle:
        return 3;
    case GameType::Relex:
        return 4;
    default:
        // Passed on as the parameter, -1 stands for none.
        return -1;
    }
}

bool IsDead(const Maybe<ATKAndDamage>& atk) { return atk && atk->Hp <= 0; }

bool HasDeadAnimal(const Ref<Node>& object) { return object && IsDead(object->Get<AnimalATKAndDamage>()); }

/// What became of the opponent's formation. Types and weapons stand in the order in which they were found.
class Losses {
public:
    explicit Losses(const NodeList& objects)
    {
        for (const Ref<Node>& object : objects) {
            for (const Ref<ATKAndDamage>& atk : object ? object->AllBelow<ATKAndDamage>() : ATKList()) {
                Count(*atk);
            }
        }
    }
    void Report() const;

private:
    struct AchieveStatisticsDamageInfo {
        int killerDamageType;
        int beKilledID;
    };

    void Count(ATKAndDamage& atk);
    void CountBoard(ATKAndDamage& knot);
    static AchieveStatisticsDamageInfo InfoOf(ATKAndDamage& atk)
    {
        return { static_cast<int>(atk.DeathType()), atk.GetObjTypeID(true) };
    }

    Dict<int, int> _weapons; // that knocked out animals
    Dict<int, int> _animals;
    Dict<int, int> _boards;
    std::vector<AchieveStatisticsDamageInfo> _animalsHit, _boardsHit, _ropesHit; // not merely dragged along
};

void Losses::Count(ATKAndDamage& atk)
{
    // Knots come before the check of health, because a board is judged by its halves and not by
    // what its knot has left.
    if (dynamic_cast<knotATKAndDamage*>(&atk)) {
        CountBoard(atk);
    } else if (atk.Hp > 0) {
        return;
    } else if (dynamic_cast<StringATKAndDamage*>(&atk)) {
        if (atk._directDeath) {
            _ropesHit.push_back(InfoOf(atk));
        }
    } else if (dynamic_cast<AnimalATKAndDamage*>(&atk)) {
        // Death type 0 names no weapon. Such an animal still counts as lost, but for no attacker.
        if (const int weapon = static_cast<int>(atk.DeathType())) {
            _animalsHit.push_back(InfoOf(atk));
            ++_weapons[weapon];
        }
        ++_animals[atk.GetObjTypeID(false)];
    }
}

/// Broken is a board whose halves are both gone.
void Losses::CountBoard(ATKAndDamage& knot)
{
    const Maybe<Node> board = knot.GetNode().Parent();
    if (!board || !board->Get<BoardMassManage>()) {
        return;
    }
    bool direct = true;
    for (const std::string_view name : { "woodL", "woodR" }) {
        const Maybe<Node> half = board->Find(name);
        const Maybe<ATKAndDamage> atk = half ? half->Get<ATKAndDamage>() : nullptr;
        // A missing half isn't dead for IsDead, so a board lacking one isn't counted.
        if (!IsDead(atk)) {
            return;
        }
        // One half that was dragged along is enough to keep the board out of _boardsHit; it still
        // counts in _boards.
        direct = direct && atk->_directDeath;
    }
    ++_boards[knot.GetObjTypeID(true)];
    if (direct) {
        _boardsHit.push_back(InfoOf(knot));
    }
}

void Losses::Report() const
{
    constexpr int kAnimalOfWeapon = 10000; // weapons have the numbers of their animals
    for (const auto& [weapon, count] : _weapons) {
        AchievementManager::Instance().CheckSendMassage(AchievementType::动物打掉, count, weapon);
    }
    for (const auto& [type, count] : _animals) {
        AchievementManager::Instance().CheckSendMassage(AchievementType::打掉动物, count, type);
        BattleMissions::Report({ { MissionType::打掉动物, count, type } });
        ReportPass(MissionType::打掉动物, type, count);
    }
    for (const AchieveStatisticsDamageInfo& hit : _animalsHit) {
        // Weapon 3 becomes animal 10003. The victim's type goes along as the last argument; boards
        // and ropes leave that at -1.
        BattleMissions::ReportAnimal(
            MissionType::使用动物击杀动物, hit.killerDamageType + kAnimalOfWeapon, hit.beKilledID);
    }
    for (const AchieveStatisticsDamageInfo& hit : _boardsHit) {
        BattleMissions::ReportAnimal(MissionType::使用指定动物破坏任意棍子, hit.killerDamageType + kAnimalOfWeapon);
    }
    for (const AchieveStatisticsDamageInfo& hit : _ropesHit) {
        BattleMissions::ReportAnimal(MissionType::使用指定动物破坏任意绳子, hit.killerDamageType + kAnimalOfWeapon);
    }
    for (const auto& [type, count] : _boards) {
        AchievementManager::Instance().CheckSendMassage(AchievementType::打掉板, count, type);
        BattleMissions::Report({ { MissionType::打掉棍子, count, type } });
        ReportPass(MissionType::打掉棍子, type, count);
    }
}

void ReportWin(const NodeList& ownAnimals)
{
    const GameType mode = GameConfige::_gameType;
    AchievementManager::Instance().CheckSendMassage(AchievementType::模式胜利, 1, static_cast<int>(mode));
    AchievementManager::Instance().CheckSendMassage(AchievementType::模式胜利, 1, 0);
    const int param = ModeOfMissions(mode);
    BattleMissions::Report({ { MissionType::获得胜利, 1, param }, { MissionType::使用动物获得胜利, 1, -1 } });
    ReportPass(MissionType::获得胜利, param, 1);
    ReportPass(MissionType::使用动物获得胜利, 1);

    Dict<int, int> animals;
    for (const Ref<Node>& animal : ownAnimals) {
        if (const Maybe<ATKAndDamage> atk = animal ? animal->Get<ATKAndDamage>() : nullptr) {
            ++animals[atk->GetObjTypeID(false)];
        }
    }
    // One step per type, however many of it were fielded: two of one type and one of another bring
    // two reports.
    for (const auto& [type, count] : animals) {
        BattleMissions::Report({ { MissionType::使用动物获得胜利, 1, type } });
        ReportPass(MissionType::使用动物获得胜利, type, 1);
    }
}

void ReportDestroyed(const Dict<ObjType, int>& destroyed)
{
    struct Missions {
        ObjType kind;
        MissionType total;
        MissionType inOneBattle;
    };
    constexpr Missions kMissions[] = {
        { ObjType::Knot, MissionType::完成绳结破坏, MissionType::一局完成N次绳结破坏 },
        { ObjType::Board, MissionType::完成棍子破坏, MissionType::一局完成N次棍子破坏 },
        { ObjType::Rope, MissionType::完成绳子破坏, MissionType::一局完成N次绳子破坏 },
    };
    for (const auto& [kind, count] : destroyed) {
        for (const Missions& missions : kMissions) {
            // Three broken ropes move the total on by 3 steps, and the mission for one battle by a
            // single step with 3 as its parameter. Kinds without a row in kMissions are passed
            // over.
            if (missions.kind == kind) {
                BattleMissions::Report({ { missions.total, count, -1 }, { missions.inOneBattle, 1, count } });
                ReportPass(missions.total, count);
                ReportPass(missions.inOneBattle, count, 1);
            }
        }
    }
}

void ReportKills(const Dict<int, std::vector<int>>& killers)
{
    // The key is the number of kills in a turn, and the list holds one attacker for each time it
    // was filed. Two turns of three kills give times 2 and kills 3, then one report per attacker
    // with 3 as its last argument.
    for (const auto& [kills, attackers] : killers) {
        const int times = static_cast<int>(attackers.size());
        AchievementManager::Instance().CheckSendMassage(AchievementType::多杀, times, kills);
        BattleMissions::Report({ { MissionType::多杀, times, kills } });
        for (const int attacker : attackers) {
            BattleMissions::ReportAnimal(MissionType::使用动物完成多杀, attacker, kills);
        }
        ReportPass(MissionType::多杀, kills, times);
    }
}

void ReportLastBlow(int animal)
{
    BattleMissions::Report({ { MissionType::用动物完成最后一击, 1, animal } });
    ReportPass(MissionType::用动物完成最后一击, animal, 1);
    const auto& known = EventData::Instance().differentAniList;
    const int plain = animal > GameDefines::_infiniteID ? animal - 10000 : animal; // heroes count as their animal
    if (known && std::ranges::count(*known, plain) == 0) {
        // Here the last argument is the animal's number, not a count.
        GameManager::FinishMission(kTokenPass, AddAnimal, std::to_string(PlayerProfile::Instance().ID), plain);
        ReportPass(MissionType::使用不同的动物完成最后一击, 1);
        BattleMissions::Report({ { MissionType::使用不同的动物完成最后一击, 1, -1 } });
    }
}

}

// --- what happens

void BattleTally::CountShot(int animal)
{
    ++animalAttackDic[animal];
    _lastAttackerID = animal;
}

void BattleTally::CountDestroyed(bool byLeft, ObjType kind)
{
    ++(byLeft ? leftBattleEventCountsDic : rightBattleEventCountsDic)[kind];
}

void BattleTally::CountBossDamage(float damage, int attacker)
{
    _attackBossSumDamage += damage;
    // Damage without an attacker adds to the sum but to nobody's share, so the shares may come to
    // less than the sum.
    if (attacker != 0) {
        _attackBossMvpLsit[attacker] += damage;
    }
}

void BattleTally::Greet(const NodeList& animals)
{
    for (const Ref<Node>& node : animals) {
        if (const Maybe<ATKAndDamage> animal = node ? node->Get<ATKAndDamage>() : nullptr) {
            // Keeps the id with which the animal entered. LogOf prefers it, so the figures stay
            // together if the real id changes during the battle.
            _fielded[animal->ATKID] = animal->GetObjRealID();
        }
    }
}

BattleTally::Figures& BattleTally::LogOf(ATKAndDamage& animal)
{
    const auto fielded = _fielded.find(animal.ATKID);
    // Animals of the same id on one side share an entry; a new one is made on the first access.
    return _log[{ animal._IsLeft(), fielded == _fielded.end() ? animal.GetObjRealID() : fielded->second }];
}

void BattleTally::CountHit(ATKAndDamage& victim, float damage)
{
    constexpr float kCertainDeath = 10; // lives: such a blow counts as one
    // With 200 points of initial health a blow of 1999 counts in full, one of 2000 as 200.
    // Otherwise blows far beyond a life, like those a knot gives its halves, would swamp the
    // figures.
    const int points = ToInt(damage < kCertainDeath * victim.InitialHp ? damage : victim.InitialHp);
    const Ref<Node>& last = Battle()._lastAttacker;
    const Maybe<ATKAndDamage> attacker = last ? last->Get<ATKAndDamage>() : nullptr;
    // Hits on the own side earn nothing as dealt, but an animal that suffers them still gets them
    // as taken below.
    if (attacker && attacker->_IsLeft() != victim._IsLeft()) {
        LogOf(*attacker).dealt += points;
    }
    if (victim._objType == ObjType::Animal) {
        LogOf(victim).taken += points;
    }
}

void BattleTally::CountHealing(ATKAndDamage& patient, float points)
{
    if (patient._objType == ObjType::Animal) {
        LogOf(patient).healed += ToInt(points);
    }
}

std::string BattleTally::HitReport(bool left, const std::vector<int>& animals) const
{
    std::string report;
    for (const int animal : animals) {
        const auto found = _log.find({ left, animal });
        const Figures figures = found == _log.end() ? Figures() : found->second;
        constexpr int64_t kMost = std::numeric_limits<int>::max();
        // The order is id, dealt, healed, taken: 500 dealt, none healed and 120 taken by 10003
        // give "10003,500,0,120;". An animal without an entry still gets its place, and sums
        // beyond an int are cut to its greatest value.
        report += Format("{0},{1},{2},{3};", animal, std::min(figures.dealt, kMost), std::min(figures.healed, kMost),
            std::min(figures.taken, kMost));
    }
    return report;
}

void BattleTally::AddCurrentTurnKill(AnimalATKAndDamage& item)
{
    if (bOpenPiggy && item.IsEnemy()) {
        auto param = MakePtr<EventShowAnimalDeathMoneyAwardParam>();
        param->pos = item.GetBodyTrans().WorldPosition();
        param->award = item.GetPiggyAward();
        CurBattleSumPiggyAward += param->award;
        Tell(EID_ShowAnimalDeathMoneyAward, param);
    }
    // The first kill of a turn is no combo; from the second on each one announces the new number.
    if (++_currentTurnKills >= 2) {
        auto param = MakePtr<EventComboChanged>();
        param->combo = _currentTurnKills;
        Tell(EID_ComboChanged, param);
    }
    if (_hasShow20355IDNewbeeTips) {
        return;
    }
    const int battles = PlayerScores::Instance().SumBattleTimesFromBeginning();
    const bool isLearning = battles >= 8 && battles <= 10;
    if (isLearning && Battle().IsLocalTurn()) {
        // Leaves the flag unset, so a later kill in the opponent's turn can still bring the tip.
        return; // the tip is about losses
    }
    // Set even outside battles 8 to 10, so the number of battles isn't asked for again at the next
    // kill.
    _hasShow20355IDNewbeeTips = true;
    if (isLearning) {
        auto param = MakePtr<Event_ShowTips>();
        param->label = Util::GetLanguageStr(20355);
        Tell(EID_ShowTips_PVP, param);
    }
}

void BattleTally::AddMutiKillDic(int attacker)
{
    // Files the attacker under the turn's kills, which CloseTurn sets to 0; calling this
    // afterwards would file nothing.
    if (_currentTurnKills > 1) {
        mutiKillDic[_currentTurnKills].push_back(attacker);
    }
}

void BattleTally::CloseTurn(int own, int others)
{
    // When nobody is left on the other side, the flag keeps its value from the turn before. So a
    // last blow that takes all six leaves it true, and AchievementStatistics can still read it.
    if (others != 0) {
        _翻盘胜利enable = others == 6 && own == 1;
    }
    _currentTurnKills = 0;
}

// --- what it came to

int BattleTally::Destroyed(bool byLeft, ObjType kind) const
{
    return (byLeft ? leftBattleEventCountsDic : rightBattleEventCountsDic).Get(kind);
}

int BattleTally::MultiKills(int kills) const
{
    constexpr int kMost = 6;
    size_t turns = 0;
    // Adds up the turns with at least this many kills, up to six. With two turns of 3 and one of
    // 5, MultiKills(3) is 3 and MultiKills(4) is 1.
    for (; kills <= kMost; ++kills) {
        const auto found = mutiKillDic.Find(kills);
        turns += found ? found->size() : 0;
    }
    return static_cast<int>(turns);
}

// --- telling missions and achievements

void BattleTally::BattleStatistics(bool victory) const
{
    GameManager& battle = Battle();
    const bool left = GameManager::IsLocalLeft();
    if (victory) {
        ReportWin(battle.Animals(left));
    }
    // Relies on the order of GameType: whatever stands after Rank gives 1, Rank and those before
    // it 0.
    const int versus = GameConfige::_gameType > GameType::Rank;
    BattleMissions::Report({ { MissionType::完成战斗, 1, versus } });
    ReportPass(MissionType::完成战斗, versus, 1);
    ReportDestroyed(left ? leftBattleEventCountsDic : rightBattleEventCountsDic);
    // Five items picked up move one mission by a step with 5 as its parameter, the other by 5
    // steps.
    BattleMissions::Report(
        { { MissionType::在一局中拾取N个道具, 1, GetPropCounts }, { MissionType::拾取道具, GetPropCounts, -1 } });
    ReportPass(MissionType::拾取道具, GetPropCounts);
    ReportPass(MissionType::在一局中拾取N个道具, GetPropCounts, 1);
    ReportKills(mutiKillDic);
    // Three animals that shot ten times between them make 3 kinds.
    const int kinds = static_cast<int>(animalAttackDic.Size());
    BattleMissions::Report({ { MissionType::一局使用N种动物攻击, 1, kinds } });
    ReportPass(MissionType::一局使用N种动物攻击, kinds, 1);
    if (victory) {
        ReportLastBlow(_lastAttackerID);
    }
}

void BattleTally::AchievementStatistics(bool victory) const
{
    GameManager& battle = Battle();
    const bool left = GameManager::IsLocalLeft();
    const GameType mode = GameConfige::_gameType;
    const NodeList& others = battle.Objects(!left);
    if (mode == GameType::Rank || mode == GameType::Arcade || mode == GameType::Relex) {
        NetManager::RequestRefreshEveryDayKillAniMission(
            static_cast<int>(std::count_if(others.begin(), others.end(), HasDeadAnimal)));
    }
    Losses(others).Report();
    const NodeList& own = battle.Objects(left);
    // A perfect victory asks just for living animals; broken ropes and boards don't spoil it.
    if (victory && std::none_of(own.begin(), own.end(), HasDeadAnimal)) {
        AchievementManager::Instance().CheckSendMassage(AchievementType::完美胜利, 1, 0);
    }
    if (victory && _翻盘胜利enable) {
        AchievementManager::Instance().CheckSendMassage(AchievementType::翻盘胜利, 1, 0);
    }
    AchievementManager::Instance().CheckSendMassage(AchievementType::进行对战, 1, 0);
}

void BattleTally::ReportFastVictory(int turns)
{
    constexpr int kFastVictory = 12;
    // Two turns make a round, and a started one counts: 5 and 6 turns both give 3.
    const int rounds = (turns + 1) / 2;
    BattleMissions::Report(kFastVictory, 1, rounds);
    ReportPass(static_cast<MissionType>(kFastVictory), rounds, 1);
}
