#pragma once

#include "engine/object/Handlers.h"
#include "ui/framework/BaseHandle.h"
#include "ui/widgets/ToggleButton.h"

#include <functional>
#include <string>
#include <vector>

/// A tab bar: one of its buttons is selected, and a click selects another.
class TableContainer : public Component {
public:
    struct Setup {
        Ref<Node> tabs; // its children are the buttons
        bool isForcedRefresh = false;
        int currentSelectIndex = -1;

        void Describe(Settings& settings);
    };
    static TableContainer& ILAddComponent(Node& node, const Setup& setup);
    static TableContainer& ILAddComponent(
        Node& node, std::vector<Ref<ToggleButton>> btns, bool isForcedRefresh = false, int currentSelectIndex = -1);

    int SelectIndex() const { return _currentSelectIndex; } // -1: none
    const std::string& SelectName() const { return _currentSelectName; }
    /// Tells the listeners, also when it is selected already and `isForcedRefresh` is set.
    void SetSelectIndex(int index);
    void SetIndexNoToEvent(int index) { Select(index); }

    const std::vector<Ref<ToggleButton>>& Buttons() const { return btns; }
    void SetButtons(std::vector<Ref<ToggleButton>> buttons);
    int GetTabIndex(const Node& button) const; // -1: it isn't one
    Maybe<ToggleButton> GetCurrentItem() const;
    Maybe<ToggleButton> GetCurrentButtonByName(std::string_view name) const;

    Handlers<int> OnSelectIndexChanged;
    Handlers<const std::string&> OnSelectNameChanged;
    std::function<bool(int)> OnSelectIndexChanging; // false refuses the change

    void OnEnable() override;
    void OnFirstFrame() override { CheckTabStatus(); }
    void OnDisable() override;

private:
    bool Select(int index);
    void CheckTabStatus();
    void OnClickTab(Node& button) { SetSelectIndex(GetTabIndex(button)); }

    std::vector<Ref<ToggleButton>> btns;
    bool isForcedRefresh = false;
    int _currentSelectIndex = -1;
    std::string _currentSelectName;
};

using TableContainerHandle = HandleOf<TableContainer>;
