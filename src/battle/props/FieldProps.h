#pragma once

#include "battle/Lists.h"
#include "core/player/PropRecords.h"

/// The field props of a battle: what a side may get, what comes in a turn, and what is on the field.
///
/// A turn's props are drawn when it begins and thrown up a second later. `TakenProps` has what became of them.
class FieldProps {
public:
    /// The next battle or tower floor. What is left of the pools goes on being drawn from.
    void BeginAfresh();

    /// The first turn of a stage may have one, too.
    void StageFirstPropCheck();
    /// Draws for the turn that begins.
    void CheckInstantiateProp();
    /// The chance of one for the side to move.
    float GetPropRate();
    /// In every frame: throws up what is due.
    void Update();

    /// Throws up all that are due; the last one.
    Maybe<Node> InstatiatePropList();
    Maybe<Node> InstantiateProp(int id, bool addForce, int level);
    static void CreatePropEff(Node& prop, int type);
    /// Takes them all off the field.
    void Remove();
    /// What a side was thrown last; -1 for nothing.
    int& LastPropID(bool left) { return left ? leftLastPropID : rightLastPropID; }

    // The battle sync sets these as well.
    float _propTimer = -1; // until the turn's props come; -1: none do
    std::vector<PropInfo> _propIDList; // due in this turn
    NodeList CurrentPropList; // on the field
    bool _forceInsProp = false;

private:
    using Pool = std::vector<PropInfo>;

    void SetPropRandomList();
    Pool GetWizzlePropIds() const;
    bool Announce(int id);
    void Draw();
    /// What is left of a side's pool; an empty one is filled again.
    Pool& LeftRestPropList();
    Pool& RightRestPropList();

    Pool PropInitLeftList, PropInitRightList; // each side's pool
    Pool leftRestPropList, rightRestPropList;
    Pool PropArcadeList;
    int leftLastPropID = -1, rightLastPropID = -1;
    int _forceNotInsProp = 0; // turns without props
};
