/*
 * Keeps a number in an input field between 1 and a maximum. Buttons, a submit and typed text lead
 * to Set, which corrects the field until its text agrees and only then colours the buttons and
 * tells the listener.
 */
#include "screens/items/tip/CountField.h"

#include "engine/controls/InputField.h"

void CountField::Begin(int count, int most, Callback<int> onChange)
{
    // A maximum below 1 would turn the bounds round, which std::clamp does not allow.
    _most = std::max(most, 1);
    _onChange = std::move(onChange);
    View(GetNode()).Optional("BT_Minus10").Click([this] { Set(Count() - 10); });
    Ui("BT_Minus").Click([this] { Set(Count() - 1); });
    // Widened before adding, so that a count at the top of int cannot overflow.
    Ui("BT_Add").Click([this] { Set(int64_t(Count()) + 1); });
    View(GetNode()).Optional("BT_Max").Click([this] { Set(_most); });
    InputField& field = *Ui("LB_Input").Get<InputField>();
    field.onSubmit.Set([this](const std::string&) { Set(Count()); });
    field.onChange.Set([this](const std::string& typed) {
        if (typed.empty()) { // he is about to write another
            _onChange(Count());
        } else {
            Set(Count());
        }
    });
    Set(count);
}

void CountField::Set(int64_t count)
{
    const auto bounded = static_cast<int>(std::clamp<int64_t>(count, 1, _most));
    // With a maximum of 50, typing 70 writes 50 into the field; the change event calls Set again,
    // the text now matches, and the listener hears 50 once.
    if (InputField& field = *Ui("LB_Input").Get<InputField>(); field.Text() != ToText(bounded)) {
        field.SetText(ToText(bounded)); // which leads here again
    } else {
        for (const auto& [step, leads] : { std::pair("BT_Minus10", bounded > 1), { "BT_Minus", bounded > 1 },
                 { "BT_Add", bounded < _most }, { "BT_Max", bounded < _most } }) {
            View(GetNode()).Optional(step).Picture(leads ? "ui-btn-teal" : "ui-btn-grey");
        }
        _onChange(bounded);
    }
}

int CountField::Count() const
{
    const auto typed = NumberOr<int64_t>(Ui("LB_Input").Get<InputField>()->Text());
    return static_cast<int>(std::clamp<int64_t>(typed, 1, _most));
}
