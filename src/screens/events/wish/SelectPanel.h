#pragma once

#include "screens/events/wish/PanelBase.h"
#include "screens/events/wish/SelectWin.h"

/// What can be chosen for one slot.
struct WishOptions {
    std::vector<std::vector<int>> rewards; // { item, count }
    int selected = 0; // a place among them
};

/// The chooser that the pool and the packs share.
class SelectPanel final : public PanelBase<SelectWin> {
public:
    Callback<int> OnSelectdCallback, OnOKBtnClickCallback; // a place among the options
    Callback<int> OnNextBtnClickCallback; // the next slot

    /// `maxSize` is the number of slots, after the last of which there is no next one.
    void Update(std::string_view title, int slot, const WishOptions& options, int maxSize);

private:
    void Initialize() override;

    int _slectedSlot = 0;
};
