#pragma once

#include "engine/input/Input.h"
#include "engine/widget/Label.h"

#include <functional>
#include <string>

/// A line of text that the player writes. It shows in a label below its node; a touch gives it the focus.
class InputField : public Component, public Touchable, public Input::TextTarget {
public:
    enum class Kind { Text, Number, Password };
    /// What may become of a typed text: `text` with the new part in it, or something else, or the old one.
    using Validate = std::function<std::string(std::string_view before, std::string_view text)>;

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);
    /// In UTF-16 units, which is what the game's length rules count; 0: no limit.
    void SetLimit(int units) { _limit = units; }
    void SetPlaceholder(std::string_view text);
    void SetKind(Kind kind);
    void SetValidate(Validate validate) { _validate = std::move(validate); }
    bool Focused() const { return _focused; }
    void SetFocused(bool focused);

    Handlers<std::string_view> onChange;
    Handlers<std::string_view> onSubmit; // enter, or the device's "done"

    void Describe(Settings& settings) override;
    void OnCreate() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnClick(Touch& touch) override;

    void OnText(std::string_view text) override;
    void OnComposition(std::string_view text) override;
    bool OnKey(Input::Key key) override;
    void OnFocus(bool focused) override;

private:
    void Replace(size_t from, size_t to, std::string_view with);
    void Submit();
    void Show();
    std::string Shown() const;

    std::string _text;
    std::string _placeholder;
    std::string _composition;
    int _limit = 0;
    Kind _kind = Kind::Text;
    Validate _validate;
    Ref<Label> _label;
    Ref<Node> _caretNode;
    Color _color;
    size_t _caret = 0; // bytes; always between two letters
    bool _selectedAll = false;
    bool _focused = false;
};
