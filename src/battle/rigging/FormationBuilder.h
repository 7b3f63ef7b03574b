#pragma once

#include "battle/Lists.h"
#include "engine/object/Routine.h"

#include <string>
#include <string_view>

class BoardMassManage;
class Joint;
class NewActorData;
class NewBoardData;
class ObjIndex;
enum class BeReplacedType : int;

/// Hangs up the formations of both sides when a battle starts, and one side anew when the battle sync finds it broken.
///
/// What was built stands in the side lists of `GameManager`; boards and pieces also enter themselves here.
class FormationBuilder {
public:
    enum Building : int { BothSides = 0, LeftSide = 1, RightSide = 2 };
    /// Both sides at the start of a battle; later one side anew, whose parts take over the state of the old ones.
    void InstantiateTree(int state);
    /// The same for both sides over six frames, and the opening after it.
    Routine DelayInstantiateTree();
    /// A side that was built anew becomes solid, and the right one looks to the left, in the next frames.
    void FinishRebuilding();
    bool IsRebuilding() const { return checkNewTreeFreams > 0; }

    /// The boards are balanced again after so many seconds, in a physics step.
    void SetCheckMass(float seconds) { CheckMassTimer = seconds; }
    void CheckMass();
    void Balance();

    /// The level of the stage's first animal.
    int StageLevel() const { return stageLevel; }

    // --- FormationBuilder.Boards.cpp: what a unit fights as
    static int GetBattleBoardTypeID(int typeID);
    static int GetBoardBalttLevel(const NewBoardData& data, bool isLeft);
    static int GetActorBattleLevel(const NewActorData& data, bool isLeft);
    static int GetBattleStar(int Star);
    static std::string GetPathByType(int id, BeReplacedType beReplacedType, bool isString);
    static bool sortGameobjList(const Ref<Node>& a, const Ref<Node>& b); // from right to left
    static bool sortTransList(const Ref<Node>& a, const Ref<Node>& b); // from below

    static void MakeSolid(const Node& root);
    /// The right side is built like the left one and then turned round.
    static void MirrorRight();

    std::vector<Ref<BoardMassManage>> allBoardMassManageList_;
    std::vector<Ref<ObjIndex>> allObjIndexList_;

private:
    void ChooseFormations();
    void ChooseStageFormations();
    static void AddStageBuffs(std::string_view text, const ATKList& parts);
    void BeginBothSides();
    void BuildSide(bool left, ATKList& parts);
    void JoinKnots();
    void Flatten();
    void NumberParts();
    void TakeOver(bool left, ATKList fresh);
    void ListObjects();
    static void FinishSide(bool left, bool battleStarts);

    void InstantiateLeft(ATKList& atkList);
    void InstantiateRight(ATKList& atkList);
    void HangFormation(bool isLeft, ATKList& atkList);
    /// A board with its rope and everything below; the rope, or nothing for an empty place.
    Maybe<Node> InstantiateBoardGetString(
        const NewBoardData& boardData, Vec2 pos, int floor, bool isLeft, ATKList& atkList);
    void InstantiteBoardChild(
        Node& boardBody, int PosId, int floor, Vec2 pos, bool isLeft, float boardDelta, ATKList& atkList);
    static Node& InstantiateRope(int id, Vec2 pos, bool isLeft, int stringId, ATKList& atkList);
    void AddBoardParts(Node& board, Node& rope, const NewBoardData& boardData, bool isLeft, ATKList& atkList);
    static void SetID(int& _stringId, int& _leftObjId, int& _rightId, int id, bool isLeft);
    static void SetLenth(float& _ropeLength, float& _boardLength, int floor, bool isLeft);

    std::vector<Ref<Joint>> allAnchoredJoint2DList_;
    int stageLevel = 0;
    int checkNewTreeFreams = 0; // until a rebuilt side is as it should be
    bool checkNewTreeRight = false;
    float CheckMassTimer = 0; // until the boards are balanced again
    bool CheckMassInFixed = false; // in the next step
};
