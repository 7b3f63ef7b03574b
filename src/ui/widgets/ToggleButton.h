#pragma once

#include "engine/object/Node.h"

#include <string_view>

/// One tab of a `TableContainer`, which selects it. What its layout doesn't name is found by the usual names of its
/// children.
class ToggleButton : public Component {
public:
    bool Selected() const { return _selected; }
    void SetSelected(bool selected);
    void SetRedPointState(bool isShow);
    void SetLockState(bool isLock);
    void SetName(std::string_view name); // of a tab that is a label itself
    void SetNormalSpriteGray(bool isGray);

    void Describe(Settings& settings) override;
    void OnCreate() override;

private:
    Ref<Node> normalSprite; // shows while another tab is selected
    Ref<Node> selectSprite;
    Ref<Node> redPoint;
    Ref<Node> locked;
    bool _selected = false;
};
