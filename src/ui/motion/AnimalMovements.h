#pragma once

#include "engine/object/Node.h"

class AnimalFaces;

/// An animal that strolls over a round hill on a screen, and talks when it is tapped. Its node is made from the
/// layouts' template `AnimalFace`, whose `AnimalFaces` dresses it and plays its moods, with "TalkFrame/LB_Talk" and
/// "BT_info/SP_info" added.
class AnimalMovements : public Component {
public:
    enum class MoveState { move_left, move_right, stay };

    /// It does nothing before this. `offsetY` lifts it above the ground; the info button asks for that player's
    /// profile.
    void InitAnimal(int id, int layer, float offsetY, int playerID, float move_speed);
    void OnFrame() override;

    int animal_id = 0, player_id = 0;
    float fMoveSpeed = 1; // units a second

private:
    void BeginMove(MoveState move);
    void ChooseMove();
    void ClickedAnimal();
    void ClickedInfo();
    void ShowTalk(bool show);
    Routine InvokeTalk();

    Ref<AnimalFaces> _face;
    MoveState eMoveState = MoveState::stay;
    float fMovingTime = 0; // seconds left of the move
    RoutineHandle _Wait2InvokeTalkCoroutine;
};
