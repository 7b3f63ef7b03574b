/*
 * Connects the chooser's view to whichever owner set the callbacks, and refills it for one slot at
 * a time.
 */
#include "screens/events/wish/SelectPanel.h"

void SelectPanel::Initialize()
{
    SelectWin& win = Window();
    win.OnItemSelectedkCallback = [this](int index) { OnSelectdCallback(index); };
    win.OnOKBtnClickCallback = [this](int index) { OnOKBtnClickCallback(index); };
    // The slot is read at the press, so it is the one of the latest Update.
    win.OnNextBtnClickCallback = [this] { OnNextBtnClickCallback(_slectedSlot + 1); };
    win.OnCloseBtnClickCallback = [this] { Hide(); };
}

void SelectPanel::Update(std::string_view title, int slot, const WishOptions& options, int maxSize)
{
    if (options.rewards.empty()) {
        Hide();
        return;
    }
    _slectedSlot = slot;
    SelectWin& win = Window();
    const auto count = static_cast<int>(options.rewards.size());
    win.BeginUpdate(count);
    for (int i = 0; i < count; ++i) {
        win.UpdateData(i, WishItem::At(options.rewards, i), i == options.selected);
    }
    win.UpdateTitle(title);
    // With four slots, slot 3 is the last and gets no Next.
    win.UpdateActive(slot + 1 < maxSize);
}
