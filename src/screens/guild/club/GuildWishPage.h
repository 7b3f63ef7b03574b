#pragma once

#include "core/player/PlayerGuild.h"
#include "screens/guild/club/GuildParts.h"

/// The unit whose pieces somebody wishes for.
struct GuildWishedUnit {
    static constexpr int kBoards = 50000; // added to a board's type in a wish

    explicit GuildWishedUnit(int wishId);
    /// How many pieces the wish of a player of this grade can get.
    int Cap(int grade) const;
    int OwnedPieces() const;
    /// An <Item>.
    void Show(View cell, int count = 0) const;

    bool isBoard = false;
    int type = 0, item = 0, quality = 0; // 0 for an unknown unit
};

/// Today's wishes of the members, and giving to them.
class GuildWishPage final : public Page {
public:
    /// The player hasn't wished yet, or has gifts that he hasn't seen.
    static bool Notice();

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ShowWish(View row, const PlayerGuild::GuildGiveData& wish);
    void OnDonateClick(int wisher);
};

/// Chooses the unit to wish for.
class GuildWishBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildWishBox";

private:
    void Initialize() override;
    void Refresh() override;

    int CurSelectPrayItemID = 0;
};
