#pragma once

#include "demo/Formation.h"
#include "engine/physics/Collider.h"
#include "engine/render/Drawables.h"

namespace Demo {

class Shot;

/// Two hanging formations to play with. Pull an animal of the left side back and let go: it throws a stone. Boards and
/// the other side's animals can be dragged, and a swipe cuts ropes. It needs no other set-up than the host's.
class DemoScene : public Component {
public:
    static DemoScene& Open();

    Formation& Side(bool left) { return *_sides[left]; }
    void HangAgain();
    /// What a stone has hit: cracks, hurt faces, and the second hit makes ropes and animals fall.
    void OnHit(const Collider& collider, Vec2 point);

    void OnCreate() override;
    void OnDestroy() override;
    void OnFixedStep() override;
    void OnFrame() override;

private:
    enum class Play { Nothing, Aim, Drag, Cut };

    void AddScenery();
    void AddPanel();
    void ToggleList();
    void ToggleSlowMotion();
    void Press(Vec2 point);
    void Release();
    Maybe<Piece> PieceAt(Vec2 point, Maybe<Body>& body);

    void StartAim(Piece& animal);
    void Aim(Vec2 point);
    void Cut(Vec2 from, Vec2 to);

    Ref<Formation> _sides[2]; // right, left
    Ref<Node> _panel;
    Play _play = Play::Nothing;
    Vec2 _finger;
    Ref<Body> _dragged;
    Vec2 _grip; // on the dragged body
    Ref<Node> _shooter; // the animal that aims
    Ref<Shot> _shot;
    Vec2 _launch;
    Ref<LineDrawable> _path; // where the stone will fly
    Ref<LineDrawable> _swipe;
};

/// A flying stone with its trail.
class Shot : public Component, public ContactListener {
public:
    static Shot& Make(DemoScene& scene, Vec2 position);
    void Fly(Vec2 velocity);

    void OnCollisionEnter(const Contact& contact) override;
    void OnFixedStep() override;

private:
    Ref<DemoScene> _scene;
    Ref<LineDrawable> _trail;
    int _steps = -1; // flown
    bool _hit = false;
};

}
