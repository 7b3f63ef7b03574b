/*
 * Edits one string and draws it into a label with a caret of its own. Typed and pasted text goes
 * through Insert, deletions through Erase, and both end in Change like SetText; Change filters and
 * stores the result, moves the caret and then tells the listeners. Show draws from the stored
 * state, so what alters that state has to call it or MoveCaret afterwards. Places such as _caret
 * and _first count code points, while the limit and the label's caret places count UTF-16 units.
 * Text that is still being composed is drawn at the caret but stays out of _text until OnText
 * brings it.
 */
#include "engine/controls/InputField.h"

#include "engine/controls/Caret.h"
#include "engine/input/Relay.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/widget/Bounds.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/Veil.h"

namespace {

constexpr std::string_view kKinds[] = { "text", "number", "password" };
constexpr char32_t kBullet = U'•';
constexpr float kCaretWidth = 3;
constexpr int kAnyLength = 256; // a whole book from the clipboard would take minutes to lay out

/// Parts of a letter that is made of several code points.
bool Continues(char32_t point)
{
    // The zero width joiner, variation selectors, combining marks and skin tones. The caret must
    // not stop in front of them: an e followed by U+0301 is one letter to the player.
    return point == 0x200D || (point >= 0xFE00 && point <= 0xFE0F) || (point >= 0x0300 && point <= 0x036F)
        || (point >= 0x1F3FB && point <= 0x1F3FF);
}

}

void Caret::FillGeometry(DrawList& list)
{
    const Rect box = LocalBox();
    const Vec2 corners[]
        = { { box.min.x, box.max.y }, { box.max.x, box.max.y }, { box.max.x, box.min.y }, { box.min.x, box.min.y } };
    list.AddQuad(0, corners, { { 0, 0 }, { 1, 1 } }, PackColor(GetColor()));
}

void InputField::Describe(Settings& settings)
{
    settings("text", _text);
    settings("placeholder", _placeholder);
    settings("limit", _limit);
    settings("kind", _kind, kKinds);
    settings("lines", _lines);
    settings("enter", _enter);
}

void InputField::OnCreate()
{
    GetNode().GetOrAdd<TouchArea>();
    _label = GetNode().GetBelow<Label>().Get();
    if (!_label) {
        Log::Error("{0}: an input field needs a label", GetNode().Path());
        return;
    }
    TextStyle style = _label->Style();
    style.tags = false; // what players write is shown as they wrote it
    _label->SetStyle(style);
    _label->SetMaxLines(_lines);
    if (_lines == 1) {
        _label->SetOverflow(TextOverflow::Clamp);
    }
    // Has to come before Show below, which overwrites the label's own text.
    if (_placeholder.empty() && _text.empty()) {
        _placeholder = _label->Text();
    }
    // Read before the first Show, which halves the label's alpha for a placeholder; read later,
    // the dimmed value would pass for the full one.
    _alpha = _label->Alpha();
    // A child of the label's node, so ShowCaret can place it in the label's own coordinates.
    _caretWidget = Node::Make("Caret", &_label->GetNode()).Add<Caret>();
    _caretWidget->SetSize({ kCaretWidth, static_cast<float>(style.size) * 1.1f });
    _caretWidget->SetDepth(_label->Depth() + 1);
    _caretWidget->GetNode().SetActive(false);
    Show();
}

void InputField::SetPlaceholder(std::string_view text)
{
    _placeholder = text;
    Show();
}

void InputField::SetKind(Kind kind)
{
    _kind = kind;
    Show();
}

void InputField::SetText(std::string_view text)
{
    // An equal text leaves the caret alone and calls nobody. A new one passes the validator and
    // the limit and fires onChange, just as typing does.
    if (text != _text) {
        const std::u32string letters = Text::ToCodePoints(text);
        Change(letters, letters.size());
    }
}

// --- focus

void InputField::SetFocused(bool focused)
{
    // The flag itself changes in OnFocus. A field without the focus asks for nothing here, so
    // disabling it does not take the focus from another one.
    if (focused != _focused) {
        Input::SetFocus(focused ? this : nullptr);
    }
}

void InputField::OnClick(Touch& touch)
{
    SetFocused(true);
    if (!_label || _lines > 1 || _kind == Kind::Password) {
        return;
    }
    // Between the two letters that are nearest to the finger.
    const float x = _label->GetNode().ToLocal(touch.position).x - _label->LocalBox().Center().x;
    // The label holds the text from _first on, so the place is looked for in that part and _first
    // is added back at the end.
    const std::u32string shown = Letters().substr(_first);
    const std::vector<float> places
        = LayText(_label->Text(), _label->Style(), _label->Size(), TextOverflow::Clamp).caretX;
    size_t nearest = 0;
    size_t unit = 0;
    float shortest = INFINITY;
    for (size_t i = 0; i <= shown.size() && unit < places.size(); ++i) {
        if (const float distance = std::abs(places[unit] - x); distance < shortest) {
            shortest = distance;
            nearest = i;
        }
        // A code point above 0xFFFF takes two UTF-16 units and so two caret places. With a, an
        // emoji and b, the borders of the letters are the places 0, 1, 3 and 4.
        unit += i < shown.size() && shown[i] > 0xFFFF ? 2 : 1;
    }
    MoveCaret(_first + nearest);
}

void InputField::OnFocus(bool focused)
{
    // Set before MoveCaret, since Show draws by it.
    _focused = focused;
    _composition.clear();
    _allSelected = false;
    if (focused) {
        // On leaving, the text is compared with this, so a visit without a change submits nothing.
        _submitted = _text;
        _caret = Letters().size();
    }
    MoveCaret(_caret);
    if (const auto& keyboard = Input::GetHooks().keyboard) {
        // Layout coordinates grow upward, so the upper left corner is made of min.x and max.y.
        const Rect place = Bounds::Moved(GetNode().Matrix(), _label ? _label->LocalBox() : Rect());
        const Vec2 upperLeft = Interface::ToScreen({ place.min.x, place.max.y });
        keyboard(focused, { upperLeft, Interface::ToScreen({ place.max.x, place.min.y }) });
    }
    if (!focused && _text != _submitted) {
        Submit();
    }
}

void InputField::Submit()
{
    // Noted before the handlers run: when Enter then gives up the focus, OnFocus finds no
    // difference and does not submit a second time, unless a handler has changed the text.
    _submitted = _text;
    onSubmit(_text);
}

void InputField::Enter()
{
    // Handlers may destroy the field; this tells whether it outlived Submit and, further down, the
    // click.
    const Ref<InputField> self(this);
    // Asked before Submit, as a handler may empty the text.
    const bool written = !_text.empty();
    Submit();
    if (!self) {
        return;
    }
    SetFocused(false);
    if (!Running()) {
        return; // a handler has closed the window
    }
    if (!_enter.empty()) {
        Relay::Click(GetNode(), _enter);
        // A text that was there before and is gone now counts as sent. A field that was empty from
        // the start does not get the focus back.
        if (self && Running() && written && _text.empty()) {
            SetFocused(true); // it was sent: the next line may follow
        }
    } else if (const Maybe<InputField> next = Next(false)) {
        next->SetFocused(true);
    }
}

Maybe<InputField> InputField::Next(bool round) const
{
    const Maybe<DepthGroup> window = GetNode().GetAbove<DepthGroup>();
    if (!window) {
        return nullptr;
    }
    const Maybe<Veil> veil = Veil::Topmost();
    std::vector<Ref<InputField>> fields = window->GetNode().AllBelow<InputField>(false);
    // Fields under the topmost veil drop out, so the focus cannot pass to one of them. If this
    // field is under it too, it is not found below and there is no next one.
    std::erase_if(fields, [&](const Ref<InputField>& field) { return veil && veil->LiesOver(field->GetNode()); });
    const auto own = std::ranges::find_if(fields, [this](const Ref<InputField>& field) { return field.Get() == this; });
    if (own == fields.end()) {
        return nullptr;
    }
    // With the fields A, B and C, C is followed by A when round is set and by nothing otherwise.
    return own + 1 != fields.end() ? own[1].Get() : round ? fields.front().Get() : nullptr;
}

// --- writing

std::u32string InputField::Letters() const { return Text::ToCodePoints(_text); }

// Steps back at least one code point, then on to the nearest border between letters: one where no
// continuing part follows and no joiner precedes. In a, e, U+0301 it goes from 3 to 1. At 0 it
// stays.
size_t InputField::LetterBefore(size_t place) const
{
    const std::u32string letters = Letters();
    while (place > 0) {
        --place;
        if (place == 0 || (!Continues(letters[place]) && letters[place - 1] != 0x200D)) {
            break;
        }
    }
    return place;
}

// The same borders as in LetterBefore, forward: in a, e, U+0301 it goes from 1 to 3. At the end it
// stays.
size_t InputField::LetterAfter(size_t place) const
{
    const std::u32string letters = Letters();
    while (place < letters.size()) {
        ++place;
        if (place == letters.size() || (!Continues(letters[place]) && letters[place - 1] != 0x200D)) {
            break;
        }
    }
    return place;
}

void InputField::OnComposition(std::string_view text)
{
    _composition = Text::ToCodePoints(text);
    MoveCaret(_caret);
}

void InputField::OnText(std::string_view text)
{
    // Cleared first, or Show would draw the composed letters next to the finished ones.
    _composition.clear();
    Insert(text);
}

void InputField::Insert(std::string_view text)
{
    std::u32string added = Text::ToCodePoints(text);
    // Control characters go, except a line break in a field with several lines. A number keeps the
    // digits 0 to 9 alone, so a sign or a decimal point is dropped as well.
    std::erase_if(added, [this](char32_t point) {
        return (point < U' ' && !(point == U'\n' && _lines > 1)) || point == 0x7F
            || (_kind == Kind::Number && (point < U'0' || point > U'9'));
    });
    // When everything is selected, the new text replaces it and starts at 0.
    std::u32string letters = _allSelected ? std::u32string() : Letters();
    const size_t place = std::min(_allSelected ? 0 : _caret, letters.size());
    const auto limit = static_cast<size_t>(_limit > 0 ? _limit : kAnyLength);
    const size_t used = Text::Utf16Length(Text::FromCodePoints(letters));
    // Cuts the addition to the room that is left instead of leaving it to Change, which cuts at
    // the end and would lose letters behind the caret. With a limit of 10 and 8 units used, a
    // pasted abcd becomes ab; in a full field nothing is added.
    added = Text::ToCodePoints(Text::Utf16Substring(Text::FromCodePoints(added), 0, limit > used ? limit - used : 0));
    letters.insert(place, added);
    Change(letters, place + added.size());
}

void InputField::Erase(size_t from, size_t to)
{
    std::u32string letters = Letters();
    // A selection overrides the range. Otherwise from must not be above to; the two are equal for
    // backspace at the start, which removes nothing.
    if (_allSelected) {
        from = 0;
        to = letters.size();
    }
    letters.erase(from, to - from);
    Change(letters, from);
}

void InputField::Change(std::u32string letters, size_t caret)
{
    std::string text = Text::FromCodePoints(letters);
    if (_validate) {
        text = _validate(std::move(text));
    }
    // Comes after the validator, so the limit holds for whatever that returns. Without a limit
    // nothing is cut here: kAnyLength binds Insert but not SetText.
    if (_limit > 0) {
        text = Text::Utf16Substring(text, 0, static_cast<size_t>(_limit));
    }
    const bool changed = text != _text;
    _text = std::move(text);
    // The text and the caret are in their final state before the handlers run, so these may read
    // the field or set it again.
    MoveCaret(caret);
    if (changed) {
        // A copy, so that a handler which sets the text does not change the string that was handed
        // out.
        onChange(std::string(_text));
    }
}

void InputField::MoveCaret(size_t place)
{
    // The validator or the limit may have left fewer letters than the caller counted on.
    _caret = std::min(place, Letters().size());
    _allSelected = false;
    // Restarts the blinking, so the caret stays lit while the player types or moves it.
    _caretMoved = Clock::UnscaledNow();
    Show();
}

bool InputField::OnKey(Input::Key key)
{
    using Input::Key;
    // Keys count as handled but do nothing while letters are being composed, so backspace cannot
    // delete written text meanwhile.
    if (!_composition.empty()) {
        return true; // the input method's
    }
    switch (key) {
    case Key::Enter:
        if (_lines > 1) {
            Insert("\n");
            break;
        }
        Enter();
        break;
    case Key::Tab:
        if (const Maybe<InputField> next = Next(true)) {
            next->SetFocused(true);
        }
        break;
    case Key::Back:
        SetFocused(false);
        break;
    case Key::Backspace:
        Erase(LetterBefore(_caret), _caret);
        break;
    case Key::Delete:
        Erase(_caret, LetterAfter(_caret));
        break;
    case Key::Left:
        MoveCaret(LetterBefore(_caret));
        break;
    case Key::Right:
        MoveCaret(LetterAfter(_caret));
        break;
    case Key::Home:
        MoveCaret(0);
        break;
    case Key::End:
        MoveCaret(Letters().size());
        break;
    case Key::SelectAll:
        _allSelected = !_text.empty();
        Show();
        break;
    case Key::Copy:
    case Key::Cut:
        // There is no partial selection, so copy and cut take the whole text. In a password field
        // both do nothing, though the key still counts as handled.
        if (const auto& write = Input::GetHooks().writeClipboard; write && !_text.empty() && _kind != Kind::Password) {
            write(_text);
            if (key == Key::Cut) {
                Erase(0, Letters().size());
            }
        }
        break;
    case Key::Paste:
        if (const auto& read = Input::GetHooks().readClipboard) {
            Insert(read());
        }
        break;
    case Key::Other:
        return false;
    }
    return true;
}

// --- what shows

void InputField::Show()
{
    // Before OnCreate has found a label there is nothing to draw on. The caret widget is made
    // along with it, so further down it needs no check.
    if (!_label) {
        return;
    }
    std::u32string shown = Letters();
    // Without focus it shows from the beginning.
    const size_t place = _focused ? std::min(_caret, shown.size()) + _composition.size() : 0;
    // The caret stands behind the composed letters: abcd with the caret at 2 and xy composed shows
    // abxycd, and place is 4.
    shown.insert(std::min(_caret, shown.size()), _composition);
    if (_kind == Kind::Password) {
        // One bullet for each code point keeps place right, and doing it after the insertion hides
        // composed letters too.
        shown.assign(shown.size(), kBullet);
    }
    const bool empty = shown.empty() && !_focused;
    _label->SetAlpha(empty ? _alpha * 0.5f : _alpha);
    if (empty) {
        _label->SetText(_placeholder);
        _caretWidget->GetNode().SetActive(false);
        return;
    }
    if (_lines > 1) {
        if (_focused) {
            shown.insert(place, 1, U'|'); // its place among wrapped lines is the label's to find
        }
        _label->SetText(Text::FromCodePoints(shown));
        return;
    }
    ShowCaret(shown, place);
}

void InputField::ShowCaret(const std::u32string& shown, size_t place)
{
    const TextStyle& style = _label->Style();
    const auto width = [&](size_t from, size_t to) {
        return MeasureText(Text::FromCodePoints(shown.substr(from, to - from)), style).x;
    };
    // Leaves space for the caret behind the last letter.
    const float room = _label->Width() - kCaretWidth;
    // A text that fits shows from its start. Otherwise the old start stays as long as the caret is
    // not left of it, so the text does not slide with each step.
    _first = width(0, shown.size()) <= room ? 0 : std::min(_first, place);
    while (_first < place && width(_first, place) > room) {
        ++_first;
    }
    // Letters behind the caret give way until the rest fits. With ten letters of width 10, room
    // for 50, the caret at 8 and _first at 0, the loop above moves _first to 3 and this one takes
    // end from 10 to 8.
    size_t end = shown.size();
    while (end > place && width(_first, end) > room) {
        --end;
    }
    const std::string visible = Text::FromCodePoints(shown.substr(_first, end - _first));
    _label->SetText(visible);
    const std::vector<float> places = LayText(visible, style, _label->Size(), TextOverflow::Clamp).caretX;
    if (places.empty()) {
        return;
    }
    // The caret places are indexed by UTF-16 units, so the letters before the caret are counted in
    // those.
    const size_t unit = Text::Utf16Length(Text::FromCodePoints(shown.substr(_first, place - _first)));
    const float x = places[std::min(unit, places.size() - 1)];
    const float whole = places.back() - places.front();
    // With everything selected the caret widget becomes the highlight: as wide as the visible
    // text, centred on it and mostly transparent.
    _caretWidget->SetWidth(_allSelected ? whole : kCaretWidth);
    _caretWidget->SetColor(style.color * _label->GetColor().WithAlpha(_allSelected ? 0.35f : 1));
    const float middle = _allSelected ? places.front() + whole / 2 : x;
    _caretWidget->GetNode().SetPosition(_label->LocalBox().Center() + Vec2 { middle, 0 });
    _caretWidget->GetNode().SetActive(_focused);
}

void InputField::OnFrame()
{
    // Lit for the first 0.6 of each second since the caret last moved: after 1.3 seconds it shows,
    // after 1.7 it does not. Several lines draw their own bar, and a highlight does not blink.
    if (_focused && _lines == 1 && _caretWidget && !_allSelected) {
        const double since = Clock::UnscaledNow() - _caretMoved;
        _caretWidget->GetNode().SetActive(std::fmod(since, 1.0) < 0.6);
    }
}
