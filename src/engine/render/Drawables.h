#pragma once

#include "engine/render/Camera.h"

#include <string>

/// <Picture>: a picture on its node. It turns, grows and is mirrored with it.
class PictureDrawable : public Drawable {
public:
    const std::string& PictureName() const { return _picture; }
    void SetPictureName(std::string_view name) { _picture = name; }
    Vec2 Size() const { return _size; }
    void SetSize(Vec2 size) { _size = size; }
    Vec2 At() const { return _at; }
    void SetAt(Vec2 at) { _at = at; }

    void Draw(DrawList& list) override;
    void Describe(Settings& settings) override;

private:
    std::string _picture;
    Vec2 _at; // centre
    Vec2 _size { 1, 1 };
};

/// <Mesh>: a picture that follows the stretching of its node, but keeps the proportions of its outer end.
class MeshDrawable : public Drawable {
public:
    const std::string& PictureName() const { return _picture; }
    void SetPictureName(std::string_view name) { _picture = name; }

    void Draw(DrawList& list) override;
    void Describe(Settings& settings) override;

private:
    std::string _picture;
    Vec2 _at;
    Vec2 _size { 1, 1 };
    float _end = 0; // length at the right that isn't stretched
};

/// <Strip>: a picture repeated along a chain of nodes, each the first child of the one before: a rope. The last node
/// counts with `length` along its own y.
class StripDrawable : public Drawable {
public:
    const std::string& PictureName() const { return _picture; }
    void SetPictureName(std::string_view name) { _picture = name; }

    void Draw(DrawList& list) override;
    void Describe(Settings& settings) override;

private:
    std::string _picture;
    Ref<Node> _bones; // the first; empty: its own node's
    float _length = 1;
    float _width = 1;
    float _repeat = 1; // length of one picture
};

/// <Line>: through points of its node, in one colour, or as a row of pictures.
class LineDrawable : public Drawable {
public:
    const std::vector<Vec2>& Points() const { return _points; }
    void SetPoints(std::vector<Vec2> points) { _points = std::move(points); }
    void SetWidth(float start, float end);

    void Draw(DrawList& list) override;
    void Describe(Settings& settings) override;

private:
    std::vector<Vec2> _points;
    float _startWidth = 0.1f;
    float _endWidth = 0.1f;
    std::string _dots; // a picture: one at every point instead of the line
};

/// Adds these and <Camera> to the component table and draws the world at the end of each frame.
void InstallDrawables();
