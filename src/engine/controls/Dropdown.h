#pragma once

#include "engine/input/Input.h"

#include <string>
#include <vector>

class Label;

/// One of several texts, picked from a list that a tap opens.
class Dropdown : public Component, public Touchable, public Input::FocusTarget {
public:
    const std::vector<std::string>& Entries() const { return _entries; }
    /// The value stays as it is.
    void SetEntries(std::vector<std::string> entries);
    const std::string& Value() const { return _value; }
    void SetValue(std::string_view value);
    void Open();
    void Close();
    Handlers<const std::string&> onChange;

    void Describe(Settings& settings) override;
    void OnCreate() override;
    void OnDisable() override { Close(); }
    void OnClick(Touch& touch) override;
    void OnFocus(bool focused) override;

private:
    void OnPick(Node& item);

    std::vector<std::string> _entries;
    std::string _value;
    Ref<Label> _label; // shows the value
    Ref<Node> _list; // hidden; its first child is the template of an entry
};
