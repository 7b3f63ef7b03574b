/*
 * Turns what drawables add in world coordinates into triangles in screen pixels, one list for each
 * camera. Enabled cameras and drawables enter themselves in one shared stage, which holds plain
 * pointers, so `OnDisable` must take them out before they are destroyed. `DrawAll` sorts the stage
 * and lets the cameras draw by depth, each through `Add`, which picks, transforms and culls.
 * `AddForeground` uses the same `Add` for the orders that `Draw` leaves out.
 */
#include "engine/render/Camera.h"

#include "engine/object/Layers.h"
#include "engine/object/TreePlace.h"
#include "engine/object/World.h"
#include "engine/render/Device.h"

namespace {

/// Everything that draws, in drawing order once `Sort` has run.
struct Stage {
    std::vector<Camera*> cameras;
    std::vector<Drawable*> drawables;
    bool changed = false;
    uint32_t treeVersion = 0;
    float sharpness = 150;

    void Sort();
};

Stage& TheStage()
{
    static Stage stage;
    return stage;
}

/// To parts of a pixel. World coordinates are too coarse to meet the screen's edge exactly, and a picture that falls
/// short of it by a hair leaves a line.
Vec2 Snap(Vec2 pixel)
{
    // Steps of 1/32 of a pixel: 640.01 becomes 640.
    constexpr float kParts = 32;
    return { std::round(pixel.x * kParts) / kParts, std::round(pixel.y * kParts) / kParts };
}

void Stage::Sort()
{
    const uint32_t version = World::Instance().TreeVersion();
    // Sorting is needed only after a drawable came or set its order, or after the tree changed.
    // One that leaves doesn't count, since erasing keeps the order of the rest.
    if (!changed && version == treeVersion) {
        return;
    }
    changed = false;
    treeVersion = version;
    struct Entry {
        int order;
        std::vector<size_t> place;
        Drawable* drawable;
    };
    std::vector<Entry> entries;
    for (Drawable* drawable : drawables) {
        // The place is worked out once for each drawable, not at every comparison.
        entries.push_back({ drawable->Order(), TreePlace(drawable->GetNode()), drawable });
    }
    std::stable_sort(entries.begin(), entries.end(),
        [](const Entry& a, const Entry& b) { return a.order != b.order ? a.order < b.order : a.place < b.place; });
    std::transform(entries.begin(), entries.end(), drawables.begin(), [](const Entry& e) { return e.drawable; });
}

}

// --- camera

void Camera::Describe(Settings& settings)
{
    settings("halfHeight", _halfHeight);
    settings("aspect", _aspect);
    settings("depth", _depth);
    settings("hides", _hidden);
}

void Camera::OnSettings()
{
    // This only takes layers out of the mask; one that is no longer in `_hidden` doesn't come
    // back.
    for (const std::string& layer : _hidden) {
        _layers &= ~Layers::Mask(Layers::Number(layer));
    }
}

uint32_t Camera::AllButInterface()
{
    return ~(Layers::Mask(Layers::Number("UI")) | Layers::Mask(Layers::Number("ParticleUponUI")));
}

void Camera::OnEnable() { TheStage().cameras.push_back(this); }
void Camera::OnDisable() { std::erase(TheStage().cameras, this); }

Maybe<Camera> Camera::Main()
{
    const auto& cameras = TheStage().cameras;
    // Among cameras of the same depth this finds the one enabled first.
    const auto lowest = std::min_element(
        cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) { return a->_depth < b->_depth; });
    return lowest == cameras.end() ? nullptr : *lowest;
}

float Camera::Sharpness() { return TheStage().sharpness; }
void Camera::SetSharpness(float pixels) { TheStage().sharpness = pixels; }

Rect Camera::ScreenBox() const
{
    const Vec2 size = Device::Instance().Size();
    // The viewport counts from the bottom and the screen from the top, so min and max change
    // places: 0 to 0.5 on a screen 720 high becomes 360 to 720.
    return { { _viewport.min.x * size.x, (1 - _viewport.max.y) * size.y },
        { _viewport.max.x * size.x, (1 - _viewport.min.y) * size.y } };
}

Affine Camera::ScreenMatrix() const
{
    const Rect box = ScreenBox();
    // A box too narrow for `_aspect` gets a smaller scale instead of cut sides. With a half height
    // of 3.6, a box of 1280 by 720 has 100 pixels for a unit; at an aspect of 16 / 9, one of 720
    // by 720 counts as 405 high and has 56.25.
    const float height = _aspect > 0 ? std::min(box.Size().y, box.Size().x / _aspect) : box.Size().y;
    const float pixels = height / (2 * std::max(_halfHeight, 1e-6f));
    const Vec2 center = box.Center();
    const Vec2 eye = GetNode().WorldPosition();
    // The node's place lands on the centre of the box. The minus is there because y points up in
    // the world and down on the screen.
    return { pixels, 0, 0, -pixels, center.x - eye.x * pixels, center.y + eye.y * pixels };
}

Rect Camera::VisibleWorld() const
{
    const Rect box = ScreenBox();
    const Affine back = ScreenMatrix().Inverse();
    // The flip of y makes `box.min` the upper left in the world, so the rectangle is grown from a
    // point instead of taking the corners as min and max.
    return Rect { back * box.min, back * box.min }.With(back * box.max);
}

void Camera::DrawAll()
{
    Stage& stage = TheStage();
    stage.Sort();
    std::vector<Camera*> cameras = stage.cameras;
    // Sorts a copy, so the stage keeps the order of enabling, which decides between equal depths.
    std::stable_sort(
        cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) { return a->_depth < b->_depth; });
    for (const Camera* camera : cameras) {
        camera->Draw();
    }
}

void Camera::Draw() const
{
    static DrawList list;
    list.Clear();
    Add(list, false);
    Device::Instance().Draw(list);
}

void Camera::AddForeground(DrawList& list) const
{
    TheStage().Sort();
    Add(list, true);
}

void Camera::Add(DrawList& list, bool foreground) const
{
    static DrawList one;
    const Rect box = ScreenBox();
    const Affine matrix = ScreenMatrix();
    // This walks the shared list itself, so no `Draw` may enable or disable a drawable.
    for (Drawable* drawable : TheStage().drawables) {
        const Node& node = drawable->GetNode();
        // The first test splits the drawables in two: `Draw` takes the orders below `_foreground`,
        // `AddForeground` the others.
        if ((drawable->Order() >= _foreground) != foreground || !(Layers::Mask(node.Layer()) & _layers)
            || drawable->GetColor().a <= 0) {
            continue;
        }
        one.Clear();
        // With the full screen as viewport the clip stays empty, and `Append` then fills in the
        // clip of the target list.
        one.SetClip(_viewport == Rect { { 0, 0 }, { 1, 1 } } ? Rect() : box);
        Guarded(node.Name(), [&] { drawable->Draw(one); });
        // The bounds start from the first vertex, so there has to be one.
        if (one.Vertices().empty()) {
            continue;
        }
        const Vec2 first = matrix * one.Vertices()[0].position;
        Rect bounds { first, first };
        for (Vertex& vertex : one.EditVertices()) {
            vertex.position = Snap(matrix * vertex.position);
            bounds = bounds.With(vertex.position);
        }
        if (bounds.Overlaps(box)) {
            list.Append(one);
        }
    }
}

// --- drawables

void Drawable::Describe(Settings& settings)
{
    settings("order", _order);
    settings("color", _color);
}

void Drawable::SetOrder(int order)
{
    _order = order;
    TheStage().changed = true;
}

void Drawable::OnEnable()
{
    TheStage().drawables.push_back(this);
    TheStage().changed = true;
}

void Drawable::OnDisable() { std::erase(TheStage().drawables, this); }
