/*
 * Splits a body's weight by `angle`: gravity is scaled by the cosine, and each physics step adds
 * the sine's share as a sideways force, so at 45 degrees both are about 0.71 of it.
 */
#include "battle/rigging/QoStringJoint2D.h"

#include "battle/flow/GameManager.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"

void QoStringJoint2D::ComputeAngle()
{
    if (const Maybe<Body> body = GetNode().Get<Body>()) {
        const float radians = angle * kRadians;
        body->SetGravityScale(std::cos(radians));
        x1 = -(std::tan(radians) * body->Mass() * body->GravityScale() * Physics::Gravity().y);
    }
}

void QoStringJoint2D::OnFrame()
{
    // Counting down from 5 recomputes four times.
    if (iComputeFrames > 0 && --iComputeFrames > 0) {
        ComputeAngle();
    }
}

void QoStringJoint2D::OnFixedStep()
{
    const Maybe<GameManager> battle = GameManager::Instance();
    if (!battle || battle->GameState() == GameState::Pause) {
        return;
    }
    if (const Maybe<Body> body = GetNode().Get<Body>()) {
        body->AddForce({ dir == Dir::left ? -x1 : x1, 0 });
    }
}
