#pragma once

#include "ui/kit/Screen.h"

/// How an attack of the guild war has ended, and what it has brought.
class UI_GuildBattleAccount final : public Screen<UIID_GuildBattleAccount> {
    void Initialize() override;
    void Refresh() override;
    void AwardShow(bool won);
    /// How much of their health the defending animals have lost. Wood, of which there is far more, doesn't count.
    static std::string GetEffect();
};
