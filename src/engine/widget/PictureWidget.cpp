/*
 * Draws one named picture, or a part of it, over the widget's box, tinted and perhaps grey.
 * Nothing is drawn while the name is empty or the picture doesn't exist.
 */
#include "engine/widget/PictureWidget.h"

#include "engine/render/Pictures.h"

void PictureWidget::SetPicture(std::string_view name)
{
    if (name != _picture) {
        _picture = name;
        MarkChanged();
    }
}

void PictureWidget::MakePixelPerfect()
{
    if (!_picture.empty()) {
        SetSize(Pictures::Instance().Measure(_picture).size * _part.Size());
    }
}

void PictureWidget::FillGeometry(DrawList& list)
{
    if (_picture.empty() || !Pictures::Instance().Exists(_picture)) {
        return;
    }
    // The width asked for is that of the whole picture: a box 100 wide that shows half of it asks
    // for 200.
    const ::Picture& picture = Pictures::Instance().Get(_picture, _size.x / _part.Size().x, _grey || IsGrey());
    const Vec2 texture = picture.uv.max - picture.uv.min;
    // The part counts from below, uv from above: for the upper half, 0.5 to 1, the y shares are 0
    // and 0.5.
    const Rect uv { picture.uv.min + texture * Vec2 { _part.min.x, 1 - _part.max.y },
        picture.uv.min + texture * Vec2 { _part.max.x, 1 - _part.min.y } };
    const Rect box = LocalBox();
    const Vec2 corners[] = { { box.min.x, box.max.y }, box.max, { box.max.x, box.min.y }, box.min };
    list.AddQuad(picture.texture, corners, uv, PackColor(Tint()));
}

void PictureWidget::Describe(Settings& settings)
{
    Widget::Describe(settings);
    settings("picture", _picture);
    settings("part", _partNumbers);
    settings("grey", _grey);
}

void PictureWidget::OnSettings()
{
    // Any other count leaves the part as it was.
    if (_partNumbers.size() == 4) {
        _part = { { _partNumbers[0], _partNumbers[1] }, { _partNumbers[2], _partNumbers[3] } };
    }
    Widget::OnSettings();
}
