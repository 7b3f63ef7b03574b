#pragma once

#include "engine/input/Input.h"

#include <functional>
#include <string>

class Label;
class Caret;

/// Text that the player writes, shown in the first label on or below its node. A tap gives it the focus and opens the
/// device's keyboard.
class InputField : public Component, public Touchable, public Input::FocusTarget {
public:
    enum class Kind { Text, Number, Password };
    /// Gets the text as it would become and returns what becomes of it.
    using Validate = std::function<std::string(std::string text)>;

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);
    /// In UTF-16 units, as the game's length rules count; 0: what anybody would write.
    void SetLimit(int units) { _limit = units; }
    /// Shows while the field is empty and without focus.
    const std::string& Placeholder() const { return _placeholder; }
    void SetPlaceholder(std::string_view text);
    void SetKind(Kind kind);
    void SetValidate(Validate validate) { _validate = std::move(validate); }
    bool Focused() const { return _focused; }
    void SetFocused(bool focused);

    Handlers<const std::string&> onChange;
    /// Enter, or the focus went away after a change.
    Handlers<const std::string&> onSubmit;

    void Describe(Settings& settings) override;
    void OnCreate() override;
    void OnDisable() override { SetFocused(false); }
    void OnFrame() override;
    void OnClick(Touch& touch) override;
    void OnFocus(bool focused) override;
    void OnText(std::string_view text) override;
    void OnComposition(std::string_view text) override;
    bool OnKey(Input::Key key) override;

private:
    std::u32string Letters() const;
    size_t LetterBefore(size_t place) const;
    size_t LetterAfter(size_t place) const;
    void Insert(std::string_view text);
    void Erase(size_t from, size_t to);
    void Change(std::u32string letters, size_t caret);
    void MoveCaret(size_t place);
    void Submit();
    void Enter();
    /// The field after this one in its window; with `round` the first follows the last.
    Maybe<InputField> Next(bool round) const;
    void Show();
    void ShowCaret(const std::u32string& shown, size_t place);

    std::string _text;
    std::string _placeholder;
    int _limit = 0;
    Kind _kind = Kind::Text;
    int _lines = 1; // with more, enter begins a new one
    std::string _enter; // name of the button that enter clicks; without one it goes on to the next field
    Validate _validate;

    Ref<Label> _label;
    Ref<Caret> _caretWidget;
    float _alpha = 1; // of the written text
    size_t _caret = 0; // in code points
    size_t _first = 0; // the first one that shows, when the text is longer than the label
    bool _allSelected = false;
    std::u32string _composition;
    bool _focused = false;
    std::string _submitted;
    double _caretMoved = 0; // it blinks from then on
};
