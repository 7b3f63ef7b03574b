/*
 * Switches a tab button between its normal and selected look, and shows its red point and lock.
 * The parts come from the layout's settings, from OnCreate's search by name, or from Initialize
 * for another layout. A part that isn't there is skipped, so a button can do without any of them.
 */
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
    settings("normal", normalSprite);
    settings("selected", selectSprite);
    settings("redPoint", redPoint);
    settings("lock", locked);
}

void ToggleButton::OnCreate()
{
    const auto find = [this](Ref<Node>& part, std::string_view name) {
        const bool missing = !part;
        if (missing) {
            part = GetNode().Find(name).Get();
        }
        // Tells whether the part had to be searched for: a red point or lock found by name starts
        // hidden, while one given in the settings keeps its state.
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
    UpdateStatus();
}

void ToggleButton::Initialize()
{
    normalSprite = GetNode().Find("FR_Buttons/Tab/FR_UnSelected").Get();
    selectSprite = GetNode().Find("FR_Buttons/Tab/FR_Selected").Get();
    redPoint = GetNode().Find("FR_Buttons/Tab/Red_Point").Get();
    // Without this part SetLockState has no effect.
    locked = {};
}

void ToggleButton::UpdateStatus()
{
    Show(normalSprite, !_selected);
    Show(selectSprite, _selected);
}

void ToggleButton::SetSelected(bool selected)
{
    _selected = selected;
    UpdateStatus();
}

void ToggleButton::SetRedPointState(bool isShow) { Show(redPoint, isShow); }
void ToggleButton::SetLockState(bool isLock) { Show(locked, isLock); }

void ToggleButton::SetName(std::string_view name)
{
    // The label has to be on the button's own node; otherwise the name is dropped.
    if (const Maybe<Label> label = GetNode().Get<Label>()) {
        label->SetText(name);
    }
}

void ToggleButton::SetNormalSpriteGray(bool isGray)
{
    if (normalSprite) {
        normalSprite->Get<Sprite>()->SetGrey(isGray);
    }
}
