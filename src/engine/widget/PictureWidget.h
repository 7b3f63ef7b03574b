#pragma once

#include "engine/widget/Widget.h"

#include <string>

/// An image of its own, whole or cropped: downloads, captures, portraits. It shows nothing until there is one.
class PictureWidget : public Widget {
public:
    const std::string& Picture() const { return _picture; }
    void SetPicture(std::string_view name);
    /// The part that shows, 0 to 1 from the lower left corner. More than 1 repeats nothing: it shows the edge.
    const Rect& Part() const { return _part; }
    void MakePixelPerfect() override;

    void FillGeometry(DrawList& list) override;
    void Describe(Settings& settings) override;
    void OnSettings() override;

private:
    std::string _picture;
    std::vector<float> _partNumbers; // as settings hold it: left, bottom, right, top
    Rect _part { { 0, 0 }, { 1, 1 } };
    bool _grey = false;
};
