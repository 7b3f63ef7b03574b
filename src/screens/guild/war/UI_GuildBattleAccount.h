#pragma once

#include "ui/kit/Screen.h"

/// How an attack of the guild war has ended, and what it has brought.
class UI_GuildBattleAccount final : public Screen<UIID_GuildBattleAccount> {
    void Initialize() override;
    void Refresh() override;
    void AwardShow(bool won);
    /// How much of the defence is destroyed.
    static std::string GetEffect();
};
