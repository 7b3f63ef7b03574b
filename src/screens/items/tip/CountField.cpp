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
    Ui("LB_Input").Get<InputField>()->onSubmit.Set([this](const std::string&) { Set(Count()); });
    Set(count);
}

void CountField::Set(int64_t count)
{
    const auto bounded = static_cast<int>(std::clamp<int64_t>(count, 1, _most));
    Ui("LB_Input").Get<InputField>()->SetText(ToText(bounded));
    _onChange(bounded);
}

int CountField::Count() const
{
    const auto typed = NumberOr<int64_t>(Ui("LB_Input").Get<InputField>()->Text());
    return static_cast<int>(std::clamp<int64_t>(typed, 1, _most));
}
