#pragma once

#include "engine/object/Node.h"

#include <string_view>

/// One tab of a bar of tabs: a plain look and a chosen one, perhaps a red dot and a lock. The tab container chooses it.
class ToggleButton : public Component {
public:
    /// Takes its parts from a tab that keeps them below "FR_Buttons/Tab".
    void Initialize();
    bool selected() const { return _selected; }
    void SetSelected(bool selected);
    void SetRedPointState(bool isShow);
    void SetLockState(bool isLock);
    void SetName(std::string_view name);
    void SetNormalSpriteGray(bool isGray);

    void Describe(Settings& settings) override;
    void OnCreate() override;

private:
    void UpdateStatus();

    Ref<Node> normalSprite, selectSprite;
    Ref<Node> redPoint, locked; // of a tab that has them
    bool _selected = false;
};
