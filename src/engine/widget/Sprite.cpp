/*
 * Holds a picture's name and the way it is shown, and turns them into quads on demand. The setters
 * mark the widget changed only when a value differs, so repeating a call costs no rebuild.
 * FillGeometry reads the fields, fetches the picture and lets a PictureMesh add the quads for the
 * chosen kind.
 */
#include "engine/widget/Sprite.h"

#include "engine/widget/PictureMesh.h"

namespace {

constexpr std::string_view kKinds[] = { "simple", "sliced", "tiled", "filled" };
constexpr std::string_view kFills[] = { "horizontal", "vertical", "radial90", "radial180", "radial360" };

}

void Sprite::SetSpriteName(std::string_view name)
{
    if (name != _name) {
        _name = name;
        MarkChanged();
    }
}

void Sprite::SetKind(Kind kind)
{
    if (kind != _kind) {
        _kind = kind;
        MarkChanged();
    }
}

void Sprite::SetFillAmount(float amount)
{
    // Clamped before the comparison: 1.2 on a full sprite becomes 1, equals the stored amount and
    // marks nothing.
    amount = std::clamp(amount, 0.f, 1.f);
    if (amount != _fillAmount) {
        _fillAmount = amount;
        MarkChanged();
    }
}

void Sprite::SetGrey(bool grey)
{
    if (grey != _grey) {
        _grey = grey;
        MarkChanged();
    }
}

void Sprite::MakePixelPerfect() { SetSize(Pictures::Instance().Measure(_name).size); }

void Sprite::Describe(Settings& settings)
{
    Widget::Describe(settings);
    settings("picture", _name);
    settings("kind", _kind, kKinds);
    settings("fill", _fill, kFills);
    settings("inverted", _inverted);
    settings("amount", _fillAmount);
    settings("flipX", _flipX);
    settings("flipY", _flipY);
    settings("grey", _grey);
}

// --- geometry

void Sprite::FillGeometry(DrawList& list)
{
    if (_name.empty()) {
        return;
    }
    // The box's width says nothing about how wide one tile is shown, so tiled pictures pass 0.
    const float shownWidth = _kind == Kind::Tiled ? 0 : _size.x;
    const Picture& picture = Pictures::Instance().Get(_name, shownWidth, _grey || IsGrey());
    PictureMesh mesh { list, picture, LocalBox(), PackColor(Tint()) };
    // Swapping the ends of the texture range mirrors the picture within the same box; it has to
    // happen before the mesh adds quads.
    if (_flipX) {
        std::swap(mesh.uv.min.x, mesh.uv.max.x);
    }
    if (_flipY) {
        std::swap(mesh.uv.min.y, mesh.uv.max.y);
    }
    switch (_kind) {
    case Kind::Simple:
        mesh.AddWhole();
        break;
    case Kind::Sliced:
        mesh.AddSliced();
        break;
    case Kind::Tiled:
        mesh.AddTiled();
        break;
    case Kind::Filled:
        if (_fill == Fill::Horizontal || _fill == Fill::Vertical) {
            mesh.AddPart(_fillAmount, _fill == Fill::Vertical, _inverted);
        } else {
            // Indexed by Fill. The first two entries only hold the places of Horizontal and
            // Vertical, which take the branch above; Radial90 is 2 and gives 90.
            constexpr float kTurns[] = { 0, 0, 90, 180, 360 };
            mesh.AddWedge(_fillAmount, kTurns[static_cast<int>(_fill)], _inverted);
        }
        break;
    }
}
