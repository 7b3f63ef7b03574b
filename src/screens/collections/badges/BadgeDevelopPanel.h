#pragma once

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "screens/collections/badges/BadgeLook.h"

/// The window in which a badge gains levels and stars, with a tab for each.
class BadgeDevelopPanel final : public BadgePopup {
public:
    static constexpr std::string_view kName = "FR_DevelopView";

    void ShowLevelUpPanel(const Ptr<Badge>& badge);
    void Refresh() override;
    const Badge& Raised() const { return *_badge; }

private:
    void Initialize() override;
    void OnShow() override { RefreshOn({ EID_SyncBadges, EID_UpdateGoodData }); }

    Ptr<Badge> _badge;
};

/// What both tabs share: materials to choose from, one request, and the joy when the badge has really grown.
class BadgeFeedingPage : public Page {
protected:
    struct Success {
        std::string_view label, effect; // nodes; the effect's template has its node's name
        int sound = 0;
    };

    virtual BadgeList Materials() const = 0;
    virtual size_t Limit() const = 0;
    virtual std::string FullText() const = 0;
    virtual void ShowPreview() = 0;
    /// The success that the way from `before` to the badge of now deserves, if any.
    virtual std::optional<Success> SuccessSince(const Badge& before) const = 0;

    const Badge& Raised() const { return Owner<BadgeDevelopPanel>().Raised(); }
    BadgeList Chosen() const;
    void Feed(const Callback<>& request);

    BadgeList _materials;
    std::vector<int> _selected; // places in the materials, in the order of choosing

private:
    void OnOpen() final { _selected.clear(); }
    void OnShow() final;
    void OnHide() final { CloseParticals(); }
    void Refresh() final;
    void OnGoodsChanged();
    void Toggle(int place);
    void PlaySuccess(const Success& success);
    void CloseParticals();

    std::optional<Badge> _origin; // as it was when the request left
    int _oldPlayerPower = 0;
    std::optional<Success> _played;
};

class BadgeLevelPage final : public BadgeFeedingPage {
    void Initialize() override;
    BadgeList Materials() const override;
    size_t Limit() const override { return 5; }
    std::string FullText() const override;
    void ShowPreview() override;
    std::optional<Success> SuccessSince(const Badge& before) const override;

    void RefreshLevelUpSelectedItems();
    void RefreshLevelUpItem();
    void ShowGain();
    void ChooseAndLevel();
    void UpLevel(const BadgeList& materials);
};

class BadgeStarPage final : public BadgeFeedingPage {
    void Initialize() override;
    BadgeList Materials() const override;
    size_t Limit() const override;
    std::string FullText() const override;
    void ShowPreview() override;
    std::optional<Success> SuccessSince(const Badge& before) const override;

    void ShowGrowth();
    void RefreshStarUpSelectedItems();
    void UpStar();
};
