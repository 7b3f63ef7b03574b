/*
 * Measures in each physics step how far two marker nodes have come apart, one on the own node and
 * one on the connected body, and corrects that body when they exceed `maxLen`.
 */
#include "battle/rigging/StableLengthJoint2D.h"

#include "engine/physics/Joint.h"

void StableLengthJoint2D::Describe(Settings& settings)
{
    settings("childBody", childBody);
    settings("maxLen", maxLen);
}

/// Both ends of a hinge lie in one place when it is made.
void StableLengthJoint2D::MakePoints()
{
    const Maybe<Hinge> hinge = GetNode().Get<Hinge>();
    const Vec2 anchor = GetNode().ToWorld(hinge ? hinge->Anchor() : Vec2());
    _MyPoint = Node::Make("_MyPoint", &GetNode());
    _MyPoint->SetWorldPosition(anchor);
    _OtherPoint = Node::Make("_OtherPoint", &childBody->GetNode());
    _OtherPoint->SetWorldPosition(anchor);
}

void StableLengthJoint2D::OnFixedStep()
{
    if (!childBody) {
        return;
    }
    // The markers must be made before the ends can drift, as all later distances are measured
    // between them.
    if (firstIn) {
        firstIn = false;
        MakePoints();
    }
    if (!_MyPoint || !_OtherPoint) {
        return;
    }
    const Vec2 own = _MyPoint->WorldPosition();
    const Vec2 other = _OtherPoint->WorldPosition();
    const Vec2 apart = other - own;
    if (apart.Length() > maxLen) {
        // With ends at 0 and 3 and a `maxLen` of 1, the wanted end is 1 and the whole body moves
        // by -2.
        const Vec2 wanted = own + apart.Normalized() * maxLen;
        childBody->SetPosition(childBody->Position() + wanted - other);
        childBody->SetVelocity({});
    }
}
