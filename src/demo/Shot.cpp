/*
 * Carries a stone from the hand to its impact. Make leaves it kinematic and on a layer that meets
 * nothing, so that DemoScene can place it freely while aiming. Fly then makes it dynamic on the
 * left stones' layer and starts the trail, and contacts are passed on to the scene's OnHit.
 */
#include "demo/DemoScene.h"

#include "engine/object/Layers.h"
#include "engine/object/Template.h"
#include "engine/object/World.h"

namespace Demo {

namespace {

    constexpr int kStepsBetweenDots = 4;
    constexpr int kStepsInHand = 12; // before the first dot
    constexpr float kLifeTime = 5;
    constexpr float kTrailTime = 1.2f; // after the impact

}

Shot& Shot::Make(DemoScene& scene, Vec2 position)
{
    Node& node = Build(*TemplateLibrary::Instance().Get("Prefabs/Weapons/Stone"));
    node.SetPosition(position);
    node.SetScale(0.15f);
    node.SetLayer(Layers::Number("CannotSee"), true);
    node.Get<Body>()->SetType(Body::Type::Kinematic);
    PictureDrawable& mitten = Node::Make("Mitten", &node).Add<PictureDrawable>();
    mitten.SetPictureName("arm-mitten");
    mitten.SetSize({ 1.6f, 1.6f });
    mitten.SetAt({ -1.1f, 0 }); // towards the arm
    mitten.SetOrder(4);
    Shot& shot = node.Add<Shot>();
    shot._scene = scene;
    return shot;
}

void Shot::Fly(Vec2 velocity)
{
    GetNode().SetLayer(Layers::Number("LeftStone"), true);
    GetNode().Find("Mitten")->Destroy();
    Body& body = *GetNode().Get<Body>();
    body.SetType(Body::Type::Dynamic);
    body.SetVelocity(velocity);
    _trail = Node::Make("Trail").Add<LineDrawable>();
    _trail->SetPictureName("field-trail");
    _trail->SetWidth(0.05f, 0.16f);
    _trail->SetOrder(4);
    _steps = 0;
    World::Instance().DestroyAfter(GetNode(), kLifeTime);
}

void Shot::OnFixedStep()
{
    // The count starts only once Fly has set it to 0, and it stops at the first impact. Dots need
    // more than 12 steps and a multiple of 4, so they come at steps 16, 20, 24 and so on.
    if (_steps >= 0 && !_hit && ++_steps > kStepsInHand && _steps % kStepsBetweenDots == 0) {
        std::vector<Vec2> points = _trail->Points();
        points.push_back(GetNode().WorldPosition());
        _trail->SetPoints(std::move(points));
    }
}

void Shot::OnCollisionEnter(const Contact& contact)
{
    // Only the first impact ends the trail, but later contacts of the same stone still reach OnHit
    // and count as hits.
    if (!_hit) {
        _hit = true;
        World::Instance().DestroyAfter(_trail->GetNode(), kTrailTime);
    }
    _scene->OnHit(*contact.other, contact.points[0]);
}

}
