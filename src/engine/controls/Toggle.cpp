/*
 * A click flips a state that decides which mark shows, and turning one toggle on turns off the
 * others of its group, found in a list of the enabled ones.
 */
#include "engine/controls/Toggle.h"

#include "engine/input/TouchArea.h"

namespace {

std::vector<Ref<Toggle>> toggles; // the running ones

}

void Toggle::Describe(Settings& settings)
{
    settings("on", _on);
    settings("group", _group);
    settings("mayBeNone", _mayBeNone);
    settings("mark", _mark);
    settings("offMark", _offMark);
}

void Toggle::OnCreate()
{
    GetNode().GetOrAdd<TouchArea>();
    Show();
}

void Toggle::OnEnable() { toggles.push_back(*this); }
void Toggle::OnDisable() { std::erase(toggles, Ref<Toggle>(this)); }

void Toggle::OnClick(Touch&)
{
    if (!_on || _group == 0 || _mayBeNone) {
        SetOn(!_on);
    }
}

void Toggle::SetOn(bool on, bool notify)
{
    if (on == _on) {
        return;
    }
    // Set before the others go off, so that their handlers already find this one on.
    _on = on;
    Show();
    if (on && _group != 0) {
        // Over a copy, since a handler may enable or disable toggles and so change the list.
        for (const Ref<Toggle>& other : std::vector(toggles)) {
            if (other && other != this && other->_group == _group) {
                other->SetOn(false, notify);
            }
        }
    }
    if (notify) {
        onChange(on);
    }
}

void Toggle::Show()
{
    if (_mark) {
        _mark->SetActive(_on);
    }
    if (_offMark) {
        _offMark->SetActive(!_on);
    }
}
