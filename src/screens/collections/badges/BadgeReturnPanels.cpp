/*
 * Fills two popups that give materials back for a badge: one breaks it, the other reverts it. The
 * break panel redraws itself from the manager's badges on each sync and keeps only the chosen ID
 * between redraws. The revert panel is filled once in Open(), and hides in the callback of its
 * request.
 */
#include "screens/collections/badges/BadgeReturnPanels.h"

#include "core/events/Collections.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/badges/BadgeMaterials.h"
#include "net/requests/CollectionRequests.h"
#include "tables/collections/BadgeTables.h"
#include "ui/kit/Kit.h"

void BadgeBreakPanel::OnShow() { RefreshOn({ EID_SyncBadges }); }

void BadgeBreakPanel::Refresh()
{
    BadgeList breakable = BadgeManager::Unworn(
        [](const Badge& badge) { return badge.IsFresh() && badge.Data().Quality >= Badge::kLegendary; });
    // The lowest quality comes first; a stable sort keeps equal ones in the manager's order, so
    // cells do not jump between redraws.
    std::ranges::stable_sort(breakable, {}, [](const Ptr<Badge>& badge) { return badge->Data().Quality; });
    Kit::FillLong(Ui("Breakable"), breakable, [this](View cell, const Ptr<Badge>& badge) {
        BadgeLook::SetBadgeItem(cell, *badge);
        cell["SP_Selected"].Show(badge->ID == _chosen);
        cell.Click([this, id = badge->ID] {
            _chosen = id;
            Refresh();
        });
    });
    // The badge is looked up again by its ID on every redraw. Once it is gone, or while the ID is
    // still 0, the hint replaces the yield and the button is disabled.
    const Ptr<Badge> chosen = BadgeManager::Badges.Get(_chosen);
    Ui("FR_LB").Show(!chosen);
    if (Ui("FR_Get").Show(chosen != nullptr).Shown()) {
        Kit::ShowItems(Ui("FR_Get/Grid"), BadgeMaterials::OfBreaking(*chosen));
    }
    Ui("BT_Resolution").Enable(chosen != nullptr).Click([this] { BreakBadge(_chosen); });
}

void BadgeBreakPanel::BreakBadge(int id)
{
    Send([id] { NetManager::RequestBreakBadge(id); });
}

void BadgeRevertPanel::Open(const Ptr<Badge>& badge)
{
    Show();
    BadgeLook::SetBadgeItem(Ui("FR_Before"), *badge);
    // Built from the two IDs alone, this badge shows the state without experience or stars.
    BadgeLook::SetBadgeItem(Ui("FR_After"), Badge(badge->ID, badge->TableID));
    BadgeLook::ShowName(Ui("LB_Before"), *badge);
    BadgeLook::ShowName(Ui("LB_After"), *badge);
    Kit::FillLong(Ui("Returned"), BadgeMaterials::OfReverting(*badge),
        [](View cell, const Ints& item) { Kit::ShowItem(cell, item[0], item[1]); });
    Kit::ScrollTo(Ui("Returned"));
    Ui("BT_Reborn").Click([this, id = badge->ID] { RevertBadge(id); });
}

void BadgeRevertPanel::RevertBadge(int id)
{
    Send([&] { NetManager::RequestRevertBadge(id, { this, [this] { Hide(); } }); });
}
