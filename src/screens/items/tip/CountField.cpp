#include "screens/items/tip/CountField.h"

#include "engine/controls/InputField.h"

void CountField::Begin(int count, int most, Callback<int> onChange)
{
    _most = std::max(most, 1);
    _onChange = std::move(onChange);
    View(GetNode()).Optional("BT_Minus10").Click([this] { Set(Count() - 10); });
    Ui("BT_Minus").Click([this] { Set(Count() - 1); });
    Ui("BT_Add").Click([this] { Set(int64_t(Count()) + 1); });
    View(GetNode()).Optional("BT_Max").Click([this] { Set(_most); });
    InputField& field = *Ui("LB_Input").Get<InputField>();
    field.onSubmit.Set([this](const std::string&) { Set(Count()); });
    field.onChange.Set([this](const std::string& typed) {
        if (!typed.empty()) { // else he is about to write another
            Set(Count());
        }
    });
    Set(count);
}

void CountField::Set(int64_t count)
{
    const auto bounded = static_cast<int>(std::clamp<int64_t>(count, 1, _most));
    if (InputField& field = *Ui("LB_Input").Get<InputField>(); field.Text() != ToText(bounded)) {
        field.SetText(ToText(bounded)); // which leads here again
    } else {
        _onChange(bounded);
    }
}

int CountField::Count() const
{
    const auto typed = NumberOr<int64_t>(Ui("LB_Input").Get<InputField>()->Text());
    return static_cast<int>(std::clamp<int64_t>(typed, 1, _most));
}
