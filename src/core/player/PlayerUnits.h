#pragma once

#include "base/Dict.h"
#include "base/Maybe.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct FormationData;
struct NewActorData;
struct NewBoardData;
struct pratice_animal_board_entity;

/// Animals, boards and the formations made of them.
class PlayerUnits {
public:
    /// Of the current `PlayerData`.
    static PlayerUnits& Instance();

    static constexpr int FormationCounts() { return 3; }

    // Formations
    std::array<std::string, 3> GetDefualtFormationStr(bool resetAll) const;
    void SetRoleInfo(const std::string& str_formation1, const std::string& str_formation2,
        const std::string& str_formation3, int id, int maxPower);
    /// Tidies the selected formation and, when asked, sends all three in the next frame.
    void SendFormationToServer(bool isSendServer);
    Ptr<FormationData> GetCurrentPlayerFormation() const;
    int GetPlayerTreeID() const;
    Ptr<FormationData> GetPlayerBattleFormation() const;

    // Animals and boards
    void UpdateActor(int typeId, int level, int star, int pieceCount, std::string_view equips, std::string_view honor,
        int growStep, int satisfyCount, std::string_view missions, int64_t waterRequestTime, int foodCount);
    void UpdateBoard(int typeId, int level, int star, int pieceCount, std::string_view equips, std::string_view honor);
    bool GetActorIsUnlock(int typeId) const { return _newActorDic.Contains(typeId); }
    bool GetBoardIsUnlock(int typeId) const { return _newBoardDic.Contains(typeId); }
    int GetAnimalPieceCount(int typeId) const;
    int GetBoardPieceCount(int typeId) const;
    /// Whether the unit of an item is owned. Its values are written only when its level is above `level`.
    bool GetActorLevel(int itemId, int& level, int& star, int& typeId, int& posId) const;
    bool ItemActive(int itemId) const;
    std::vector<Ptr<NewActorData>> GetRoleTopActors(int count) const;
    std::vector<Ptr<NewBoardData>> GetRoleTopBoards(int count) const;

    // Animals and boards
    Dict<int, Ptr<NewActorData>> _newActorDic;
    Dict<int, Ptr<NewBoardData>> _newBoardDic;

    // Own formations and practice mode
    std::vector<Ptr<FormationData>> playerFormationsList;
    int playerSelectMapID = 1, PlayerHighestPower = 0, unlockMapCount = 1;
    std::string RandomFormationStr, RandomFormationStrPratice, LastRandomFormation;
    std::vector<Ptr<pratice_animal_board_entity>> _actorListPriticeMode, _boardListPriticeMode;

protected:
    ~PlayerUnits() = default;
};
