#pragma once

#include "screens/collections/badges/BadgeLook.h"

/// One badge, beside the one that the animal wears in its place, and what can be done with it.
class BadgeTip final : public BadgePopup {
public:
    static constexpr std::string_view kName = "FR_WearTips";
    void Open(const Ptr<Badge>& badge);

private:
    void SetBadgeTip(View card, const Badge& badge, bool worn);
    void RefreshWearButtons(const Ptr<Badge>& badge, const Ptr<Badge>& worn);
};

class BadgeSuitTip final : public BadgePopup {
public:
    static constexpr std::string_view kName = "FR_SuitTip";
    void Open(const BadgeSuitInfo& suit);
};

/// All that could take a worn badge's place, also from other animals.
class BadgeChangePanel final : public BadgePopup {
public:
    static constexpr std::string_view kName = "FR_ChangeTips";
    void Open(const Ptr<Badge>& badge);
};
