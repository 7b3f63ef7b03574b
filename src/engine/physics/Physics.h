#pragma once

#include "base/Geometry.h"
#include "base/Ref.h"
#include "engine/object/Layers.h"

#include <initializer_list>
#include <vector>

class Collider;

/// The physics of the world: bodies, colliders and joints on nodes. It runs after the components' fixed steps and moves
/// the nodes of all bodies; drawing sees them glide from one step's places to the next one's. Lengths are world
/// units, angles degrees counter-clockwise.
///
/// Nodes, components and settings may change at any time, also while contacts are handed out: physics takes the changes
/// over before its next step or query. Nothing ever sleeps. Equal calls give equal bits.
namespace Physics {

/// Adds <Body>, <Circle>, <BoxCollider>, <Outline>, <Hinge> and <Fixed> to the component table and runs the physics in
/// the world's fixed steps.
void Install();

Vec2 Gravity();
void SetGravity(Vec2 gravity);

/// How often the solver goes over speeds and places in one step.
struct Iterations {
    int velocity = 12;
    int position = 8;
};
void SetIterations(Iterations iterations);

/// Whether colliders on two layers touch each other. At first all do.
bool LayersMeet(int a, int b);
void SetLayersMeet(int a, int b, bool meet);
/// `layer` touches these and no others, itself included.
void SetLayerMeetsOnly(std::string_view layer, std::initializer_list<std::string_view> others);
/// Two colliders pass through each other from now on.
void IgnoreCollision(const Collider& a, const Collider& b, bool ignore = true);

/// Triggers too, in creation order.
std::vector<Ref<Collider>> OverlapCircle(Vec2 center, float radius, uint32_t layers = UINT32_MAX);

struct Hit {
    Ref<Collider> collider;
    Vec2 point;
    float way = 0; // part of the way gone when it touches, 0 to 1
};
/// What a circle meets on its way, triggers too, nearest first; without a radius it is a ray.
std::vector<Hit> Cast(Vec2 from, Vec2 to, float radius = 0, uint32_t layers = UINT32_MAX);

/// Makes everything anew from the present places and speeds. The solver remembers former steps; machines that must
/// agree from here on both set the same numbers and then both call this.
void Rebuild();

}
