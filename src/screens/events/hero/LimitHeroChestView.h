#pragma once

#include "features/events/activity/LimitedEvents.h"
#include "screens/events/activity/views/NoticeViews.h"
#include "screens/events/activity/views/RankTypeView.h"
#include "tables/events/EEventType.h"

/// The two summons of the limited heroes, each with its coin, its cards, its ranking and its winners.
class LimitHeroChestView final : public SubView {
public:
    explicit LimitHeroChestView(View view);

    /// When the page's activity is over, the player is told so.
    static bool RunsOrSay(const SubView& page);

    int SubViewType() const override { return EEventType::LimitHeroChest; }
    void Init() override;
    void OnPanelOpen() override;
    void OnPanelClose() override;
    bool HasRedPoint() override { return LimitedEvents::HasSummonNews(); }
    Maybe<Label> GetTimeLabel() override;
    void Update() override;

private:
    enum SelectType { XR, SSR };
    int ChestType() const { return _selectType + 1; } // as the tables count

    void onSelectIndex(int index);
    void refreshView();
    void ShowView(bool playcardAnimation);
    void ShowButtonRedPoint();
    void UpdatePrice();
    void ShowPrice(std::string_view path, bool isOne);

    void ChestHero(bool isTen);
    void OfferCoins(int coin);
    void EndChestAnimation();
    void onClickPreview();
    void onClickGo();

    Ref<TableContainer> _childContainer;
    RankTypeView _ranking;
    NoticeView _notices;
    SelectType _selectType = XR;
    Callback<> finishAnimationAct;
    float animateTimer = 0; // seconds left of the chest's animation
};
