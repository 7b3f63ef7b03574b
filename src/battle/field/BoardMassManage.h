#pragma once

#include "engine/object/Node.h"

/// Keeps a board level with counterweights, as long as living animals hang on both of its halves. A half without any
/// may sink, the more the heavier the other one is.
class BoardMassManage : public Component {
public:
    /// Lets go of what has died and weighs both sides again. The lower boards must have had their turn.
    void SetMass();
    /// Lets go of what has died.
    void CheckState();
    float GetLeftMass() { return Weigh(*_left, _hasMonsLeft); }
    float GetRightMass() { return Weigh(*_right, _hasMonsRight); }

    void OnCreate() override;
    void OnDestroy() override;
    void OnFixedStep() override;

private:
    float Weigh(const Node& half, bool& hasAnimal) const;
    void Balance(float left, float right, float (&counterweights)[2]) const;
    void LetCounterweightsGo();

    Ref<Node> _left;
    Ref<Node> _right;
    Ref<Node> _mid;
    Ref<Node> _leftmassObj;
    Ref<Node> _rightmassObj;
    float _oneSideDoNotHaveAnimalDeltaMassCOE = 0.6f;
    bool _hasMonsLeft = false;
    bool _hasMonsRight = false;
    int count = 0; // damped steps of the turn `lastTurn`
    int lastTurn = 0;
};
