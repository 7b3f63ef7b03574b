#pragma once

#include "screens/room/RoomUnit.h"
#include "ui/kit/Page.h"

class UI_MyroomNew;

/// The window on one unit, with tabs for its level, its equipment and its growth, and arrows to its neighbours.
class UnitDetail final : public Page {
public:
    static constexpr int kLevelTab = 0, kEquipmentTab = 1, kGrowthTab = 2;

    /// A unit that the player doesn't own has only the first tab.
    void Open(const RoomUnit& unit, int tab = kLevelTab);
    /// Shows the same unit anew; the first tab stands in for one that is shut.
    void CheckTableAndOpenDetail(int tab);
    void Close();
    /// After the player's data has changed: the tabs' red points and the page's figures.
    void Redraw();
    /// It follows the unit into its hero form.
    RoomUnit Unit() const { return curDisplayInfo.Current(); }

    /// Never for a unit without neighbours.
    void ShowArrows(bool shown);
    void ShowUnitAttrList();
    void ShowStarInfo();
    /// The star's celebration is still on; the one for the abilities waits for its end.
    bool _hideAbilityTween = false;

private:
    void Initialize() override;
    void OnClickClose();
    void RefreshView(bool isLeft);
    std::vector<RoomUnit> BrowseList() const;
    void ShowTabs();
    /// Empty for a tab that opens.
    std::string WhyShut(int tab) const;
    void OnSelectIndexChanged(int tab);
    void OpenGrowthPage();
    /// The page on a node, which takes the place of the one that shows.
    template <class P> P& TurnTo(std::string_view name);
    UI_MyroomNew& Room() const;

    RoomUnit curDisplayInfo;
    Ref<Page> _page;
};
