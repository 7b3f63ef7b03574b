#pragma once

#include "screens/collections/badges/BadgeLook.h"

/// Breaks a legendary badge that nothing was put into.
class BadgeBreakPanel final : public BadgePopup {
public:
    static constexpr std::string_view kName = "FR_Resolution";
    void Refresh() override;

private:
    void OnOpen() override { _chosen = 0; }
    void OnShow() override;
    void BreakBadge(int id);

    int _chosen = 0; // a badge's id
};

/// Takes a badge back to its beginning, and gives back what it was raised with.
class BadgeRevertPanel final : public BadgePopup {
public:
    static constexpr std::string_view kName = "FR_Reborn";
    void Open(const Ptr<Badge>& badge);

private:
    void RevertBadge(int id);
};
