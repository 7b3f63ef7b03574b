/*
 * Declares the working pages of the guild screen, which load their data on being shown, and the
 * box that sells hammers to one of them.
 */
#pragma once

#include "core/events/Guild.h"
#include "screens/guild/club/GuildParts.h"

class DataGuildBuild;
struct StoreOffer;

/// Building for the guild, with one of three hammers.
class GuildBuildPage final : public Page {
    void OnShow() override;
    void Refresh() override;
    // The place is counted from 1, as in the names of the blocks.
    void ShowBuilding(View block, const DataGuildBuild& row, int place);
    void ClickBuild(int place);
};

class GuildHammerBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildHammerBox";

private:
    // Listens to the buildings' event because the stock of hammers is part of the same guild data.
    void OnShow() override { RefreshOn({ EID_GuildBuildDataUpdated }); }
    void Refresh() override;
};

/// What the members do together each day.
class GuildTaskPage final : public Page {
    void OnShow() override;
    void Refresh() override;
};

class GuildShopPage final : public Page {
    void OnShow() override;
    void OnHide() override;
    void Refresh() override;
    void ClickBuyShopitem(const StoreOffer& offer);
};
