/*
 * Gathers what is known of a battle's two sides and the records of earlier battles, with most of
 * it in public fields that other code fills directly. The methods add only what needs work:
 * parsing a formation, averaging levels, and loading, limiting, sorting and finding records. The
 * records come in two separate lists, the player's own and those from the server.
 */
#pragma once

#include "base/Dict.h"
#include "base/Maybe.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// A forward declaration is enough here, because the header only handles pointers to it.
struct FormationData;

/// The two sides of a battle, and records of earlier ones.
class PlayerBattle {
public:
    /// Of the current `PlayerData`.
    static PlayerBattle& Instance();

    struct RecordData;

    // The two sides
    void SetEnemyInfo(const std::string& str_formation);
    // Takes over the pointer as it is, null included, and replaces the former enemy.
    void SetEnemyInfo(Ptr<FormationData> formation);
    // Gives out the held pointer, so changes made through it show in the battle's own formation.
    Ptr<FormationData> GetLeftFormationData() const { return _leftFormation; }
    Ptr<FormationData> GetRightFormationData() const { return _rightFormation; }
    int GetLeftTreeID() const;
    int GetRightTreeID() const;
    // Not const, since the first call stores the average in `_leftAverageLevel`.
    float GetLeftAverageLevel();
    float GetRightAverageLevel();
    std::string GetAnimalsID(bool isLeftTree) const;

    // Records
    void InitAllLocalReps();
    // Adds one record and first drops the one with the earliest time when the list is full.
    void UpdateOneRecord(const Ptr<RecordData>& record);
    // Replaces the whole list and, unlike `UpdateOneRecord`, applies no limit.
    void UpdatePlayerRecord(const std::vector<Ptr<RecordData>>& records) { player_records = records; }
    void UpdateServerRecord(const std::vector<Ptr<RecordData>>& records) { server_records = records; }
    // Turns the list round in place, so a second call restores the former order.
    void ReverseWorldRecords();
    const std::vector<Ptr<RecordData>>& GetWorldRecords() const { return server_records; }
    /// Newest first.
    const std::vector<Ptr<RecordData>>& GetPlayerRecords();
    Ptr<RecordData> GetPlayerRecord(std::string_view battle_key) const;

    // The two sides
    Ptr<FormationData> _leftFormation, _rightFormation, enemyFormation;
    std::string ownFormationAsMet; // what the opponent was told when the match was made; empty without one
    // The two averages are caches for the getters above; 0 or less means not worked out.
    float _leftAverageLevel = 0, _rightAverageLevel = 0, _leftInhibitValue = 0, _rightInhibitValue = 0,
          _leftBattleAddHurt = 0, _leftBattleReduceHurt = 0, _rightBattleAddHurt = 0, _rightBattleReduceHurt = 0,
          enemyInhibitValue = 0, enemyBattleAddHurt = 0, enemyBattleReduceHurt = 0;
    int _leftClothesId = 0, _leftTitleId = 0, _rightClothesId = 0, _rightTitleId = 0, _leftLevel = 0, _rightLevel = 0,
        enemyLevel = 0, enemyGrade = 0, enemyClothesId = 0, enemyTitleId = 0, _leftheadframeID = 0, _leftUserID = 0,
        _rightheadframeID = 0, _rightUserID = 0;
    std::string enemyName, _leftIcon, _leftScore, _leftName, _rightIcon, _rightScore, _rightName, _leftGuildName,
        _leftGuildIcon, _rightGuildName, _rightGuildIcon, _rePlayKey;
    Dict<int, Dict<int, std::string>> _rePlayBattleDataDic;
    std::vector<int> NewbeeRobotFormationUsedList;
    int64_t battleStartMoney = 0;

    // Records
    std::vector<Ptr<RecordData>> player_records, server_records;
    Ptr<RecordData> CurRecordData;

protected:
    // Constructor and destructor are protected, so an object can exist only as part of a derived
    // one. The destructor isn't virtual, and deleting through a `PlayerBattle` pointer doesn't
    // compile.
    PlayerBattle();
    ~PlayerBattle() = default;
};
