#pragma once

#include "ui/kit/Screen.h"

class TableContainer;
class ToggleButton;

/// The base of screens whose tabs come from a list that is known only at run time. `Initialize` of the derived screen
/// sets the two fields. Every opening shows the first tab.
class UI_TabView : public ScreenBase {
public:
    struct TabButtonInfo {
        std::string TabName;
        virtual ~TabButtonInfo() = default;
    };
    struct TabButtonInfoWithIcon : TabButtonInfo {
        int Id = 0;
        std::string Icon;
    };

    void OnCreate() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

protected:
    virtual void onSelectIndex(int index) = 0;
    virtual std::vector<Ptr<TabButtonInfo>> GetTabBtnsByConfig() = 0;
    /// Once at creation; again for a screen whose tabs have changed.
    virtual void CreateToggles();
    virtual void SetTabTitleName(ToggleButton& button, const TabButtonInfo& info) = 0;

    Ref<::TableContainer> TableContainer;
    Ref<Node> TabButtonObj; // what a tab is a copy of; its parent is their grid
};
