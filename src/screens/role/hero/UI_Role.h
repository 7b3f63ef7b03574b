#pragma once

#include "ui/kit/Screen.h"

class RolePage;

/// The hero: his sums and skills, talents, treasures, clothes and titles. An `OpenParamEventPanel` names the tab.
class UI_Role final : public Screen<UIID_Role> {
public:
    enum Tab { kInfo = 1, kTalent, kTreasure, kClothes, kTitle };

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    template <class P> void AddTab(Tab tab, std::string_view layout);
    int FirstTab() const;
    void ChangeSelect(Tab tab, RolePage& page);
    void GoBack();

    int _curSelect = 0;
    Ref<RolePage> _page;
};
