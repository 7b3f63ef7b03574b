#pragma once

#include "engine/widget/DrawableSlot.h"

#include <string>
#include <string_view>

/// Shows an animated figure in a screen, at its place among the widgets and faded with its panel. A click lets it play
/// "show" once and go back to "idle".
class UISkeldaDisplay : public DrawableSlot {
public:
    /// Does nothing while there is a figure, or when the path leads to none.
    void CreateEffectEntity(std::string_view effectpath);
    void Show();
    /// Only a widget with a figure can be hidden.
    void Hide();
    void SetPosition(Vec2 position) { GetNode().SetPosition(position); }
    void SetLocalScale(Vec2 scale);
    void SetLocalPosition(Vec2 position);
    Maybe<Node> SkeldaObj() const { return skeldaObj.Get(); }
    void OnClickSkelda();

    void Describe(Settings& settings) override;
    void OnCreate() override;

private:
    std::string skeldaPath;
    Ref<Node> skeldaObj;
};
