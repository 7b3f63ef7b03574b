#pragma once

#include "ui/kit/Screen.h"

class DataUnlockFunctionConfig;

/// The handbook: what opens at which level, with small tasks for each and an award for doing them.
class UI_UnlockFunction final : public Screen<UIID_UnlockFunction> {
public:
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override;
    void OnFrame() override;
    void Refresh() override;

private:
    void Initialize() override;
    void onSelectIndex(int index);
    void SetTabTitleName(View tab, int index);
    void ShowPanel(const DataUnlockFunctionConfig& row);
    void ShowTasks(const DataUnlockFunctionConfig& row);
    /// `direction` is -1 for the arrow above the list and 1 for the one below.
    void CheckArrow(View arrow, int direction);
    std::optional<int> FindBeyond(int direction, bool (*test)(const DataUnlockFunctionConfig&)) const;
    int FirstInView() const;

    std::vector<int> infos; // the ids of the entries that are listed
    int _selected = 0;
    int _firstChecked = -1; // in view when the arrows were last set
};
