/*
 * Runs a playground where the finger acts on two mirrored formations. A press picks one kind of
 * play, the frames while it is held carry it on, and letting go ends it, with _play as the state
 * between them. Dragging alone works in OnFixedStep, pulling towards the _finger that OnFrame
 * stored. Flying stones report back through OnHit, which counts hits and makes ropes and animals
 * fall. Open installs physics, drawables and layers before the scene that needs them is made.
 */
#include "demo/DemoScene.h"

#include "demo/Face.h"
#include "engine/input/ClickListener.h"
#include "engine/input/InputComponents.h"
#include "engine/object/Clock.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/widget/Interface.h"
#include "engine/widget/LayoutLibrary.h"
#include "engine/widget/WidgetComponents.h"

namespace Demo {

namespace {

    constexpr Vec2 kView { 28.006f, 19.35f };
    constexpr float kHalfHeight = 4.2f;
    constexpr Vec2 kLeftRoot { 24.384f, 21.02f };
    constexpr float kFingerSize = 0.12f;
    constexpr float kThrowSpeed = 7.8f;
    constexpr float kLongestPull = 1;
    constexpr float kArmLength = 3.03f; // field units, of the picture
    constexpr float kWorldSize = 0.15f;
    constexpr float kPathTime = 0.9f;

    LineDrawable& AddLine(Node& parent, std::string_view name, int order)
    {
        LineDrawable& line = Node::Make(name, &parent).Add<LineDrawable>();
        line.SetOrder(order);
        return line;
    }

    /// A picture of the scenery at its own size in the view of the whole field.
    void AddScene(Node& parent, std::string_view picture, int order)
    {
        PictureDrawable& drawable = Node::Make(picture, &parent).Add<PictureDrawable>();
        drawable.GetNode().SetPosition(kView);
        drawable.SetPictureName(picture);
        drawable.SetSize(Vec2 { 1600, 720 } * (2 * kHalfHeight / 720));
        drawable.SetOrder(order);
    }

}

DemoScene& DemoScene::Open()
{
    Physics::Install();
    InstallDrawables();
    AddWidgetComponents();
    AddInputComponents();
    SetUpLayers();
    Camera& camera = Node::Make("Camera").Add<Camera>();
    camera.GetNode().SetPosition(kView);
    camera.SetHalfHeight(kHalfHeight);
    Camera::SetSharpness(720 / (2 * kHalfHeight));
    return Node::Make("Demo").Add<DemoScene>();
}

void DemoScene::OnCreate()
{
    AddScenery();
    _path = AddLine(GetNode(), "Path", 4);
    _path->SetPictureName("field-trail");
    _path->SetWidth(0.08f, 0.16f);
    _swipe = AddLine(GetNode(), "Swipe", 30);
    _swipe->SetWidth(0, 0.08f);
    AddPanel();
    HangAgain();
}

void DemoScene::OnDestroy()
{
    // The panel hangs below Interface::Root() rather than below this node, so it has to be
    // destroyed here.
    if (_panel) {
        _panel->Destroy();
    }
}

void DemoScene::AddScenery()
{
    AddScene(GetNode(), "scene-sky", -20);
    AddScene(GetNode(), "scene-islands", -19);
    AddScene(GetNode(), "scene-clouds", 20);
    for (const float side : { -1.f, 1.f }) {
        PictureDrawable& cloud = Node::Make("Cloud", &GetNode()).Add<PictureDrawable>();
        cloud.GetNode().SetPosition({ kView.x + side * (kView.x - kLeftRoot.x), kLeftRoot.y + 0.4f });
        cloud.SetPictureName("field-cloud");
        cloud.SetSize({ 2.2f, 2.2f * 170 / 320 });
        cloud.SetOrder(4);
    }
}

void DemoScene::AddPanel()
{
    _panel = Build(LayoutLibrary::Instance().Get("Demo"), &Interface::Root());
    const auto click = [this](std::string_view name, Callback<Node&> handler) {
        ClickListener::On(*_panel->FindDeep(name)).onClick.Add(std::move(handler));
    };
    click("BT_Again", Callback<Node&>::Of<&DemoScene::HangAgain>(this));
    click("BT_Slow", Callback<Node&>::Of<&DemoScene::ToggleSlowMotion>(this));
    click("BT_List", Callback<Node&>::Of<&DemoScene::ToggleList>(this));
    click("BT_Close", Callback<Node&>::Of<&DemoScene::ToggleList>(this));
}

void DemoScene::ToggleList()
{
    Node& list = *_panel->FindDeep("FR_List");
    list.SetActive(!list.Active());
}

void DemoScene::ToggleSlowMotion() { Clock::SetScale(Clock::Scale() < 1 ? 1 : 0.25f); }

void DemoScene::HangAgain()
{
    // Ends a play in progress while its nodes still exist, as _shooter and _dragged belong to the
    // formations destroyed below.
    Release();
    for (const bool left : { false, true }) {
        if (_sides[left]) {
            _sides[left]->GetNode().Destroy();
        }
        // The bool is the index, 0 for right and 1 for left. The right root mirrors the left one
        // about the view's middle: 2 * 28.006 - 24.384 = 31.628.
        _sides[left] = Formation::Hang(left ? kLeftRoot : Vec2 { 2 * kView.x - kLeftRoot.x, kLeftRoot.y }, left);
    }
}

// --- the finger

void DemoScene::OnFrame()
{
    const Input::Primary& finger = Input::GetPrimary();
    const Vec2 point = Camera::Main()->ToWorld(finger.pixel);
    if (finger.pressed && !Input::HitAt(finger.position)) {
        Press(point);
    } else if (finger.held && _play == Play::Aim) {
        Aim(point);
    } else if (finger.held && _play == Play::Cut) {
        Cut(_finger, point);
    }
    // Stored after the plays have run, because Cut needs the finger's place of the frame before as
    // the start of its stretch.
    _finger = point;
    if (!finger.held && _play != Play::Nothing) {
        Release();
    }
}

Maybe<Piece> DemoScene::PieceAt(Vec2 point, Maybe<Body>& body)
{
    // The circle forgives a near miss of 0.12 units. Colliders outside both formations, such as a
    // stone's, are skipped, and body is set only when a piece is found.
    for (const Ref<Collider>& collider : Physics::OverlapCircle(point, kFingerSize)) {
        for (const Ref<Formation>& side : _sides) {
            if (const Maybe<Piece> piece = side->PieceOf(collider->GetNode())) {
                body = collider->GetBody();
                return piece;
            }
        }
    }
    return nullptr;
}

void DemoScene::Press(Vec2 point)
{
    Maybe<Body> body;
    const Maybe<Piece> piece = PieceAt(point, body);
    // Ropes and empty space start a cut. Of the rest, only a left animal that isn't falling aims;
    // boards, right animals and falling animals are dragged.
    if (!piece || piece->kind == PieceKind::Rope) {
        _play = Play::Cut;
        _finger = point;
    } else if (piece->kind == PieceKind::Animal && !piece->falling && _sides[true]->PieceOf(*piece->node)) {
        _play = Play::Aim;
        StartAim(*piece);
    } else {
        _play = Play::Drag;
        _dragged = body.Get();
        _grip = body->GetNode().ToLocal(point);
    }
}

void DemoScene::Release()
{
    if (_play == Play::Aim && _shooter) {
        _shooter->Find("arm_shot")->SetActive(true);
        _shooter->Find("pelkoBody/arm_long/arm_long")->SetActive(false);
        // A zero launch means that the hand was still within Aim's dead zone, so letting go
        // removes the stone instead of throwing it.
        if (_launch == Vec2()) {
            _shot->GetNode().Destroy();
        } else {
            _shot->Fly(_launch * kThrowSpeed);
            for (const Ref<Face>& face : World::Instance().AllComponents<Face>()) {
                face->LookAt(_shot->GetNode());
            }
        }
    }
    _play = Play::Nothing;
    _dragged = nullptr;
    _path->SetPoints({});
    _swipe->SetPoints({});
}

// --- dragging

void DemoScene::OnFixedStep()
{
    if (_play != Play::Drag || !_dragged) {
        return;
    }
    constexpr float kPull = 60;
    constexpr float kBrake = 6;
    const Vec2 held = _dragged->GetNode().ToWorld(_grip);
    // A spring with a brake: a held spot at rest 0.5 units from the finger is pulled with 30, and
    // once it moves there at a speed of 5 the brake cancels that. The torque below accounts for
    // the force acting at the held spot, not at Position().
    const Vec2 force = (_finger - held) * kPull - _dragged->VelocityAt(held) * kBrake;
    _dragged->AddForce(force);
    _dragged->AddTorque(Vec2::Cross(held - _dragged->Position(), force));
}

// --- cutting

void DemoScene::Cut(Vec2 from, Vec2 to)
{
    constexpr size_t kSwipeLength = 8;
    std::vector<Vec2> points = _swipe->Points();
    points.push_back(to);
    if (points.size() > kSwipeLength) {
        points.erase(points.begin());
    }
    _swipe->SetPoints(std::move(points));
    if (from == to) {
        return;
    }
    // Casting along the whole stretch since the last frame catches ropes that a fast finger jumps
    // over. A rope hit through several colliders falls once, because Drop ignores what is already
    // falling.
    for (const Physics::Hit& hit : Physics::Cast(from, to)) {
        for (const Ref<Formation>& side : _sides) {
            const Maybe<Piece> piece = side->PieceOf(hit.collider->GetNode());
            if (piece && piece->kind == PieceKind::Rope) {
                side->Drop(*piece);
            }
        }
    }
}

// --- aiming

void DemoScene::StartAim(Piece& animal)
{
    _shooter = animal.node;
    _shooter->Find("arm_shot")->SetActive(false);
    _shooter->Find("pelkoBody/arm_long/arm_long")->SetActive(true);
    _shot = Shot::Make(*this, _finger);
    Aim(_finger);
}

void DemoScene::Aim(Vec2 point)
{
    if (!_shooter || !_shot) {
        return;
    }
    const Node& body = *_shooter->Find("pelkoBody");
    const Vec2 shoulder = body.WorldPosition();
    Vec2 pull = point - shoulder;
    // Beyond one unit the hand stays behind the finger: a finger at (-3, -4) from the shoulder
    // gives the pull (-0.6, -0.8).
    if (pull.Length() > kLongestPull) {
        pull = pull.Normalized() * kLongestPull;
    }
    const bool aims = pull.Length() > 2.5f * kWorldSize;
    // The throw goes opposite to the pull as a unit vector, so the pull's length doesn't change
    // the speed. Up to 2.5 * 0.15 = 0.375 units it stays zero, which Release reads as no throw.
    _launch = aims ? -pull.Normalized() : Vec2();
    const Vec2 hand = shoulder + pull;
    _shot->GetNode().SetPosition(hand);

    Node& arm = *body.Find("arm_long"); // its picture lies to the left of it
    const Vec2 local = body.ToLocal(hand);
    // Both components are negated because the picture points left: a local hand at (-3.03, 0)
    // gives angle 0 and scale 1.
    arm.SetAngle(std::atan2(-local.y, -local.x) * kDegrees);
    arm.SetScale({ local.Length() / kArmLength, 1 });
    _shot->GetNode().SetWorldAngle((hand - shoulder).Length() > 0 ? std::atan2(pull.y, pull.x) * kDegrees : 0);

    std::vector<Vec2> path;
    // Free flight from the hand: at 0.5 seconds the stone is 3.9 units along _launch plus an
    // eighth of the gravity vector. Without an aim the loop adds nothing, which clears the old
    // path.
    for (float time = 0.15f; aims && time < kPathTime; time += 0.05f) {
        path.push_back(hand + _launch * (kThrowSpeed * time) + Physics::Gravity() * (time * time / 2));
    }
    _path->SetPoints(std::move(path));
}

// --- hits

void DemoScene::OnHit(const Collider& collider, Vec2 point)
{
    for (const Ref<Formation>& side : _sides) {
        const Maybe<Piece> piece = side->PieceOf(collider.GetNode());
        if (!piece) {
            continue;
        }
        ++piece->hits;
        // Must come before Drop, which sets the hurt mood with its very long default time; the
        // other way round, 1.5 seconds would replace that.
        if (const Maybe<Face> face = piece->node->GetBelow<Face>()) {
            face->SetMood(Face::Mood::Hurt, 1.5f);
        }
        // The count belongs to the whole board, so a first hit on one half and a second on the
        // other show crack 1 and crack 2. From the fourth hit on, the picture stays at 4.
        if (const Maybe<Node> light = collider.GetNode().Find("light"); light && piece->kind == PieceKind::Board) {
            light->Get<PictureDrawable>()->SetPictureName(
                collider.GetNode().Name() == "woodM" ? "" : Format("field-board-crack-{0}", std::min(piece->hits, 4)));
        }
        if (piece->hits > 1 && piece->kind != PieceKind::Board) {
            side->Drop(*piece);
        }
    }
    PictureDrawable& burst = Node::Make("Burst", &GetNode()).Add<PictureDrawable>();
    burst.GetNode().SetPosition(point);
    burst.SetPictureName("field-burst");
    burst.SetOrder(6);
    World::Instance().DestroyAfter(burst.GetNode(), 0.2f);
}

}
