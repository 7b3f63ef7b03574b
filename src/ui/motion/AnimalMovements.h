#pragma once

#include "engine/object/Node.h"

class AnimalFaces;

/// An animal that strolls over a round hill on a screen, and talks when it is tapped. Its layout is
/// "WalkingAnimal", whose `AnimalFaces` dresses it and plays its moods.
class AnimalMovements : public Component {
public:
    enum class MoveState { move_left, move_right, stay };

    /// It does nothing before this. `offsetY` lifts it above the ground. The pictures of its steps are `body_prefix`
    /// with "_01", "_02" and so on; without a prefix it keeps its body. The info button asks for that player's profile.
    void InitAnimal(int id, int layer, float offsetY, std::string_view body_prefix, Vec2 body_offset,
        Vec2 hand_r_offset, int playerID, float move_speed);
    void OnFrame() override;

    int animal_id = 0, player_id = 0;
    float fMoveSpeed = 1; // units a second

private:
    void BeginMove(MoveState move);
    void ChooseMove();
    void ShowSteps(bool walking);
    void Bob();
    void ClickedAnimal();
    void ClickedInfo();
    void ShowTalk(bool show);
    Routine InvokeTalk();

    Ref<AnimalFaces> _face;
    std::string _bodyPrefix;
    float curFaceY = 0;
    bool increase_head = false;
    MoveState eMoveState = MoveState::stay;
    float fMovingTime = 0; // seconds left of the move
    RoutineHandle _Wait2InvokeTalkCoroutine;
};
