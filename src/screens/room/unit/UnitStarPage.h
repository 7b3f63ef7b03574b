#pragma once

#include "screens/room/UnitPage.h"

/// What a hero's next star brings and costs.
class UnitStarPage final : public UnitPage {
public:
    void OpenUpstar(const RoomUnit& hero);
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    void UpStar();
    void EventUpStarFinished();

    RoomUnit _hero;
    int _starOldPower = 0;
};

/// What each of a hero's stars brings.
class UnitStarList final : public UnitPage {
public:
    void Refresh() override;

private:
    void Initialize() override;
};
