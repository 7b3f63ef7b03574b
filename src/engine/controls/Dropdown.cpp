/*
 * Lets the user pick one of several texts from a list that a click opens. Open fills the children
 * of the list node from _entries and takes the focus; OnPick reads the index back from the clicked
 * item and passes its text to SetValue, which updates the label and calls onChange. Losing the
 * focus hides the list too, unless the touch is on it.
 */
#include "engine/controls/Dropdown.h"

#include "engine/input/ClickListener.h"
#include "engine/input/TouchArea.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Label.h"

void Dropdown::Describe(Settings& settings)
{
    settings("entries", _entries);
    settings("value", _value);
    settings("label", _label);
    settings("list", _list);
}

void Dropdown::OnCreate()
{
    GetNode().GetOrAdd<TouchArea>();
    if (_label) {
        _label->SetText(_value);
    }
    if (_list) {
        _list->SetActive(false);
    }
}

void Dropdown::SetEntries(std::vector<std::string> entries)
{
    // The items of an open list carry indices into the old entries.
    Close();
    _entries = std::move(entries);
}

void Dropdown::SetValue(std::string_view value)
{
    if (value == _value) {
        return;
    }
    _value = value;
    if (_label) {
        _label->SetText(value);
    }
    onChange(std::string(_value));
}

void Dropdown::OnClick(Touch&)
{
    if (_list && _list->Active()) {
        Close();
    } else {
        Open();
    }
}

void Dropdown::Open()
{
    // The first child is the pattern for further items, so a list without children can't open.
    if (!_list || _list->ChildCount() == 0) {
        return;
    }
    // With 5 entries and 3 children, items 3 and 4 are copied from the first; with 3 entries and 5
    // children, items 3 and 4 are hidden.
    for (size_t i = 0; i < std::max(_entries.size(), _list->ChildCount()); ++i) {
        Node& item = i < _list->ChildCount() ? *_list->Child(i) : _list->Child(0)->Copy(_list.Get());
        item.SetActive(i < _entries.size());
        if (const Maybe<Label> label = item.GetBelow<Label>(); label && i < _entries.size()) {
            label->SetText(_entries[i]);
        }
        ClickListener& listener = ClickListener::On(item);
        listener.SetParameter(static_cast<int64_t>(i));
        listener.onClick.Set(Callback<Node&>::Of<&Dropdown::OnPick>(this));
    }
    _list->SetActive(true);
    if (const Maybe<Layout> layout = _list->Get<Layout>()) {
        layout->Reposition();
    }
    Input::SetFocus(this);
}

void Dropdown::Close()
{
    if (_list) {
        _list->SetActive(false);
    }
    if (Input::Focus() == this) {
        Input::SetFocus(nullptr);
    }
}

void Dropdown::OnFocus(bool focused)
{
    // A finger on the list takes the focus too, but its click is still to come.
    const Maybe<Node> touched = Input::HitAt(Input::LastPosition());
    if (!focused && _list && !(touched && touched->IsBelow(*_list))) {
        _list->SetActive(false);
    }
}

void Dropdown::OnPick(Node& item)
{
    const auto index = static_cast<size_t>(ClickListener::On(item).Number());
    // Closes first, so that handlers of onChange find the list already hidden.
    Close();
    if (index < _entries.size()) {
        SetValue(_entries[index]);
    }
}
