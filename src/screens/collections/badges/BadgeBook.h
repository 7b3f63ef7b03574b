#pragma once

#include "screens/collections/badges/BadgeLook.h"

/// Badges by career and quality, owned or not: all there are, or those of the draw.
class BadgeBook final : public BadgePopup {
public:
    static constexpr std::string_view kName = "FR_BadgeBook";
    void ShowBookPanel(); // of the draw
    void Refresh() override;

private:
    void SetBookList(int career);
    void RefreshBookGrid(const std::vector<const DataBadgeInfo*>& rows);

    bool _onlyPool = false;
    int _career = 1;
};
