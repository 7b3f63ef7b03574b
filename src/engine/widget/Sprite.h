/*
 * Declares the widget that draws one named picture; its setters store state that FillGeometry
 * later reads.
 */
#pragma once

#include "engine/widget/Widget.h"

#include <string>

/// A picture by name, stretched whole or by its middle only, or shown in part.
class Sprite : public Widget {
public:
    // Describe pairs both enums with name lists in the same order, and FillGeometry indexes its
    // degrees by Fill, so new values need entries there too.
    enum class Kind { Simple, Sliced, Tiled, Filled };
    enum class Fill { Horizontal, Vertical, Radial90, Radial180, Radial360 };

    const std::string& SpriteName() const { return _name; }
    void SetSpriteName(std::string_view name);
    void SetKind(Kind kind);
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount); // 0 to 1
    void SetGrey(bool grey);
    void MakePixelPerfect() override;

    void FillGeometry(DrawList& list) override;
    void Describe(Settings& settings) override;

private:
    std::string _name;
    Kind _kind = Kind::Simple;
    // Read only for Kind::Filled, like the next two.
    Fill _fill = Fill::Horizontal;
    bool _inverted = false;
    float _fillAmount = 1;
    bool _flipX = false;
    bool _flipY = false;
    bool _grey = false;
};
