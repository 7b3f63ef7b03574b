#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"
#include "base/Ref.h"

class Node;
class DataPassivityNeed;

struct WaterContainerInfo {
    int level = 0;
    int saveMoney = 0;
};

struct FoodContainerInfo {
    int level = 0;
};

/// When animals of a type were last fed.
struct PetFoodTime {
    int typeId = 0;
    DateTime foodTime;
};

/// Something that a pet wants.
struct PetPassivityInfo {
    int id = 0;
    int typeId = 0;
    DateTime startTime;

    Maybe<const DataPassivityNeed> PassivityData() const;
};

/// The bubble in which the pets' yard shows a need.
struct PetNeedsProgressInfo {
    Ref<Node> needs;
    float currentTime = 0;
    int itemId = 0;
    int typeId = 0;
    bool isDetail = false;
};

/// An animal that collects at a stage while the player is away.
struct HangUpInfo {
    int actorId = 0;
    int stageID = 0;
    int64_t startTime = 0, endTime = 0; // ticks; an end of 0 is still to come
};

/// A piece of an animal's idle income.
struct HuangUpMoneyInfo {
    DateTime startTime;
    float stepLength = 0;
    int moneyGain = 0; // coins an hour
    int duration = 0; // seconds, 0 for the base piece
    float rate = 0;
    int64_t endTime = 0;
};
