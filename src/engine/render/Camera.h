#pragma once

#include "engine/object/Node.h"
#include "engine/render/DrawList.h"

/// Looks at the world from its node's place and draws what is on its layers: unless told otherwise, all but "UI" and
/// "ParticleUponUI". Cameras draw by depth, all of them before the interface.
class Camera : public Component {
public:
    /// Half the height that it shows, in world units; more on a display narrower than its `aspect`.
    float HalfHeight() const { return _halfHeight; }
    void SetHalfHeight(float halfHeight) { _halfHeight = halfHeight; }
    int Depth() const { return _depth; }
    void SetDepth(int depth) { _depth = depth; }
    uint32_t Layers() const { return _layers; }
    void SetLayers(uint32_t mask) { _layers = mask; }
    /// Part of the screen it draws on, 0 to 1 from the lower left.
    void SetViewport(const Rect& viewport) { _viewport = viewport; }

    /// It leaves out what has this order or a higher one, for somebody who shows that later with `AddForeground`.
    void SetForeground(int firstOrder) { _foreground = firstOrder; }
    void AddForeground(DrawList& list) const; // in pixels of the screen

    Vec2 ToScreen(Vec2 world) const { return ScreenMatrix() * world; } // pixels from the top left
    Vec2 ToWorld(Vec2 screen) const { return ScreenMatrix().Inverse() * screen; }
    Rect VisibleWorld() const;

    static Maybe<Camera> Main(); // the running one with the lowest depth
    /// Draws the world through all running cameras.
    static void DrawAll();
    /// How sharp pictures in the world are made: design pixels for one unit in the nearest view.
    static float Sharpness();
    static void SetSharpness(float pixels);

    void Describe(Settings& settings) override;
    void OnSettings() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Rect ScreenBox() const;
    Affine ScreenMatrix() const;
    void Draw() const;
    void Add(DrawList& list, bool foreground) const;
    static uint32_t AllButInterface();

    float _halfHeight = 3.6f;
    float _aspect = 0; // width by height that always stays in view
    int _depth = 0;
    int _foreground = INT32_MAX;
    uint32_t _layers = AllButInterface();
    std::vector<std::string> _hidden; // layers that its template takes out
    Rect _viewport { { 0, 0 }, { 1, 1 } };
};

/// The base of what cameras see. Draw order: order, then the place in the tree. A class that overrides `OnEnable`,
/// `OnDisable` or `OnSettings` calls them here too.
class Drawable : public Component {
public:
    int Order() const { return _order; }
    void SetOrder(int order);
    Color GetColor() const { return _color; }
    void SetColor(Color color) { _color = color; }
    /// Adds its triangles in world coordinates.
    virtual void Draw(DrawList& list) = 0;

    void Describe(Settings& settings) override;
    void OnSettings() override { SetOrder(_order); }
    void OnEnable() override;
    void OnDisable() override;

protected:
    int _order = 0;
    Color _color;
};
