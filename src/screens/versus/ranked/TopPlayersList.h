#pragma once

#include "ui/kit/Page.h"

/// `EID_UpdateRankIcon`: the head of a ranking's row has arrived.
struct EventParamUpdateRankIcon : EventParam {
    int rank = 0;
    int rankType = 0; // 2: the top players
    std::string icon;
};

/// The server's best ranked players and the player's own row; before the ranking opens, the time until it does.
class TopPlayersList final : public Page {
public:
    /// Asks for the list unless the one at hand is fresh.
    static void Check();

private:
    void OnShow() override;
    void Refresh() override;
    void ShowOwnRow();
    void UpdateRankIcon(Maybe<EventParam> param);
};
