#pragma once

#include "engine/render/Camera.h"

#include <string>

struct Picture;

/// A picture by name, found once.
class NamedPicture {
public:
    std::string name;

    /// `width` in world units decides how sharp it is made, anew when it has grown much. Nothing without a name.
    Maybe<const Picture> Get(float width);

private:
    const Picture* _found = nullptr;
    std::string _foundName;
    float _foundWidth = 0;
    uint32_t _version = 0;
};

/// The base of drawables that show a picture.
class PicturedDrawable : public Drawable {
public:
    const std::string& PictureName() const { return _picture.name; }
    /// Without a name nothing shows.
    void SetPictureName(std::string_view name) { _picture.name = name; }

    void Describe(Settings& settings) override;

protected:
    NamedPicture _picture;
};

/// <Picture>: a picture on its node. It turns, grows and is mirrored with it.
class PictureDrawable : public PicturedDrawable {
public:
    Vec2 Size() const { return _size; }
    void SetSize(Vec2 size) { _size = size; }
    Vec2 At() const { return _at; }

    void Draw(DrawList& list) override;
    void Describe(Settings& settings) override;

private:
    Vec2 _at; // centre
    Vec2 _size { 1, 1 };
    bool _rigid = false; // keeps its proportions on a stretched node
};

/// <Mesh>: a picture that is stretched with its node but for its right end.
class MeshDrawable : public PicturedDrawable {
public:
    void Draw(DrawList& list) override;
    void Describe(Settings& settings) override;

private:
    Vec2 _at; // centre
    Vec2 _size { 1, 1 };
    float _end = 0; // length of the end that keeps its proportions
};

/// <Ribbon>: a picture repeated along a chain of nodes, each the first child of the one before: a rope.
class RibbonDrawable : public PicturedDrawable {
public:
    void Draw(DrawList& list) override;
    void Describe(Settings& settings) override;

private:
    Ref<Node> _bones; // the first of the chain
    float _length = 1; // of the last one, along its own y
    float _width = 1;
    float _repeat = 1; // length of one picture, roughly: there are only whole ones
};

/// Adds these and <Camera> to the component table.
void InstallDrawables();
