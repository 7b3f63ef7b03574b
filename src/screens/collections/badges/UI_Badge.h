#pragma once

#include "core/player/UnitData.h"
#include "features/collections/badges/Badge.h"
#include "ui/kit/Screen.h"

/// An animal with its four badges, between the list of animals and that of the badges it could wear.
class UI_Badge final : public Screen<UIID_Badge> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelPrevBack() override { Refresh(); }
    void Refresh() override;

    const NewActorData& Animal() const { return *Current; }
    /// `typeId` 0 takes it off.
    void WearBadge(const Badge& badge, int typeId) { WearBadges({ badge.ID, typeId }); }
    void ShowChangePanel(const Ptr<Badge>& badge);
    void ShowUpgradePanel(const Ptr<Badge>& badge);
    void ShowDowngradePanel(const Ptr<Badge>& badge);

private:
    static constexpr int kMaterialsTab = Badge::kTypes + 1;

    /// Closes the other windows and gives this one, still hidden.
    template <class P> P& Popup();
    void ClosePanels();
    void ShowTip(const Ptr<Badge>& badge);
    void ShowSuitDetail(const BadgeSuitInfo& suit);
    void ShowBook();
    void ShowBreakPanel();
    void SelectTab(int type);
    void Select(const Ptr<NewActorData>& animal);

    void RefreshActorList();
    void SetActorItem(const Ptr<NewActorData>& animal, View cell);
    void RefreshMainPanel();
    void ShowTotals(const BadgeAttributeBundleInfo& bundle);
    void RefreshSlot(int type);
    void RefreshBadgeList();
    void RefreshRedPoint();

    /// What the animal would rather wear, as pairs of badge and animal.
    std::vector<int> BetterBadges() const;
    void QuickWearBadge();
    /// Pairs of badge and animal.
    void WearBadges(const std::vector<int>& data);

    Ptr<NewActorData> Current;
    bool IsMine = true;
    int CurrentType = 1; // a badge type, or the materials
    View _popup;
};
