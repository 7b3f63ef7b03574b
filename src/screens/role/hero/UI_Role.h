#pragma once

#include "ui/kit/Screen.h"

class RolePage;
enum class ShowTheway : int;

/// The hero: his sums and skills, talents, treasures, clothes and titles. An `OpenParamEventPanel` names the tab.
class UI_Role final : public Screen<UIID_Role> {
public:
    enum Tab { kInfo = 1, kTalent, kTreasure, kClothes, kTitle };

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    int FirstTab() const;
    void ShowWealth(ShowTheway kind);
    void ChangeSelect(Tab tab);
    /// Its `list` begins at its start.
    template <class P> void ShowPage(std::string_view layout, std::string_view list = {});
    void RefreshInfo();
    void RefreshTalent();
    void RefreshTreasure();
    void RefreshClothes();
    void RefreshTitle();
    void GoBack();

    void ShowRedPoint(Tab tab);
    void EventInfoRedPoint() { ShowRedPoint(kInfo); }
    void EventTalentRedPoint() { ShowRedPoint(kTalent); }
    void EventTreasureRedPoint();
    void EventClothesRedPoint() { ShowRedPoint(kClothes); }
    void EventTitleNewUpdate() { ShowRedPoint(kTitle); }

    int _curSelect = 0;
    Ref<RolePage> _page;
};
