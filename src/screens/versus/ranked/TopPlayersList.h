#pragma once

#include "ui/kit/Page.h"

/// The server's best ranked players and the player's own row; before the ranking opens, the time until it does.
class TopPlayersList final : public Page {
public:
    /// Asks for the list unless the one at hand is fresh.
    static void Check();

private:
    void OnShow() override;
    void Refresh() override;
    void ShowOwnRow();
};
