#include "ui/widgets/ToggleButton.h"

#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"

namespace {

void Show(const Ref<Node>& node, bool show)
{
    if (node) {
        node->SetActive(show);
    }
}

}

void ToggleButton::Describe(Settings& settings)
{
    settings("normalSprite", normalSprite);
    settings("selectSprite", selectSprite);
    settings("redPoint", redPoint);
    settings("locked", locked);
}

void ToggleButton::OnCreate()
{
    const auto find = [this](Ref<Node>& part, std::string_view name) {
        const bool missing = !part;
        if (missing) {
            part = GetNode().Find(name).Get();
        }
        return missing;
    };
    find(normalSprite, "SP_Unselected");
    find(selectSprite, "SP_Selected");
    if (find(redPoint, "RedPoint")) {
        Show(redPoint, false);
    }
    if (find(locked, "Lock")) {
        Show(locked, false);
    }
    SetSelected(false);
}

void ToggleButton::SetSelected(bool selected)
{
    _selected = selected;
    Show(normalSprite, !selected);
    Show(selectSprite, selected);
}

void ToggleButton::SetRedPointState(bool isShow) { Show(redPoint, isShow); }

void ToggleButton::SetLockState(bool isLock) { Show(locked, isLock); }

void ToggleButton::SetName(std::string_view name)
{
    if (const auto label = GetNode().Get<Label>()) {
        label->SetText(name);
    }
}

void ToggleButton::SetNormalSpriteGray(bool isGray)
{
    const auto sprite = normalSprite ? normalSprite->Get<Sprite>() : nullptr;
    if (sprite) {
        sprite->SetColor(isGray ? Color { 0, 0, 0, 1 } : Color());
    }
}
