#pragma once

#include "core/EventManager.h"
#include "screens/room/RoomUnit.h"
#include "screens/tips/TipFrame.h"

struct GoodData;

/// `EID_NewbeeGuidance_ActorAnimationPlayClose`: whose celebration was closed.
struct EventTreeLevelParam : EventParam {
    int level = 0;
    int typeid_ = 0;
    bool isActor = false;
};

/// What levels alone have made of a unit's figures.
class UnitLevelUpFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_LevelUpAnimal";
    /// Gives what the guiding finger lies in.
    Node& Open(const RoomUnit& unit, int oldLevel, int newLevel);
    /// Tells that it has played, and lets a tap close it: during the tutorial a second later.
    void closeEnable();
    void Close();

    void OnDisable() override;

private:
    Routine Wait2closeEnable();
    Routine GetCloseEventListener(float seconds);

    RoomUnit _unit;
    int treeLevel = 0;
};

/// A unit has become a hero.
class UnitChangeFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_QualityUp";
    void Open(const RoomUnit& origin);
};

/// A hero has gained a star.
class UnitStarUpFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_UpStar";
    void Open(const RoomUnit& hero);
};

/// A piece of equipment has broken through.
class EquipBrokenFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_EquipBreak";
    /// After it come `action` and the stones that the piece gave back.
    void Open(const GoodData& piece, Callback<> action, int returnedStones);
};

/// The team has reached a new grade, or the player a new rank, which is named.
class TeamGradeFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_TeamGradeUp";
    void Open(int oldLevel, int newLevel, const std::string& rank = {});
};
