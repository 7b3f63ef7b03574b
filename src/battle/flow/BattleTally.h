#pragma once

#include "base/Dict.h"
#include "battle/Forward.h"
#include "battle/Lists.h"

#include <map>
#include <string>
#include <vector>

/// What one battle counts for the stage's targets, missions, achievements and its result. Nothing here changes the
/// battle.
class BattleTally {
public:
    // --- what happens
    /// The log names these, whatever becomes of them.
    void Greet(const NodeList& animals);
    /// The local player has let an animal of this type shoot.
    void CountShot(int animal);
    /// A weapon of the local side has met a prop.
    void CountProp() { ++GetPropCounts; }
    /// … and taken it as its own.
    void CountTakenProp(int kind) { ++propGetDic[kind]; }
    /// A rope, board or knot broke and took a living animal down with it.
    void CountDestroyed(bool byLeft, ObjType kind);
    void CountStageDamage(float damage) { PlayerPVESumDamage += damage; }
    /// `attacker` is 0 when nobody has shot.
    void CountBossDamage(float damage, int attacker);
    /// A part was hit and shows the number: whoever of the other side shot last has dealt it.
    void CountHit(ATKAndDamage& victim, float damage);
    void CountHealing(ATKAndDamage& patient, float points);
    /// An animal has died in this turn: several are a combo, and the other side's fill the piggy bank.
    void AddCurrentTurnKill(AnimalATKAndDamage& item);
    /// The turn's kills, when there were several, belong to this attacker.
    void AddMutiKillDic(int attacker);
    /// The next turn starts with so many animals alive.
    void CloseTurn(int own, int others);
    /// Kills of the other side's animals pay.
    void OpenPiggy(bool open) { bOpenPiggy = open; }

    // --- what it came to
    int CurrentTurnKills() const { return _currentTurnKills; }
    /// The type of the local player's animal that shot last, 0 before the first shot.
    int LastAttackerID() const { return _lastAttackerID; }
    const Dict<int, int>& Shots() const { return animalAttackDic; } // by type of animal
    const Dict<int, int>& TakenProps() const { return propGetDic; } // by kind
    int PropCount() const { return GetPropCounts; }
    int Destroyed(bool byLeft, ObjType kind) const;
    /// The turns that took at least so many animals at once.
    int MultiKills(int kills) const;
    float StageDamage() const { return PlayerPVESumDamage; }
    float BossDamage() const { return _attackBossSumDamage; }
    const Dict<int, float>& BossDamageByAnimal() const { return _attackBossMvpLsit; }
    /// What this client has seen, as the log of a battle keeps it: "animal,dealt,healed,taken;" for each of these of a
    /// side.
    std::string HitReport(bool left, const std::vector<int>& animals) const;
    /// What has fallen into the piggy bank.
    int PiggyAward() const { return CurBattleSumPiggyAward; }

    // --- telling missions and achievements of a versus battle
    void BattleStatistics(bool victory) const;
    void AchievementStatistics(bool victory) const;
    /// `turns`: how long it took.
    static void ReportFastVictory(int turns);

private:
    struct Figures {
        int64_t dealt = 0, healed = 0, taken = 0;
    };

    Figures& LogOf(ATKAndDamage& animal);

    std::map<std::pair<bool, int>, Figures> _log; // by side (left: true) and animal
    std::map<int, int> _fielded; // who had this id at first: a brawl makes others of them
    int _currentTurnKills = 0;
    Dict<int, std::vector<int>> mutiKillDic; // kills of one turn → who made them
    Dict<int, int> animalAttackDic, propGetDic;
    int GetPropCounts = 0;
    int _lastAttackerID = 0;
    Dict<ObjType, int> leftBattleEventCountsDic, rightBattleEventCountsDic; // what a side destroyed
    float PlayerPVESumDamage = 0;
    float _attackBossSumDamage = 0;
    Dict<int, float> _attackBossMvpLsit;
    bool bOpenPiggy = false;
    int CurBattleSumPiggyAward = 0;
    bool _翻盘胜利enable = false; // the last animal against all six
    bool _hasShow20355IDNewbeeTips = false; // or needn't
};
