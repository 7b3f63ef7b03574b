#pragma once

#include "ui/kit/Screen.h"

struct GuildWarMemberInfo;

/// How an attack of the guild war has ended, and what it has brought.
class UI_GuildBattleAccount final : public Screen<UIID_GuildBattleAccount> {
    void Initialize() override;
    void Refresh() override;
    /// Every attack brings something, unless the war was over before it, or it was given up.
    static bool Counted();
    void AwardShow(bool won);
    /// A fort without lives can be beaten again, but has nothing left to lose.
    static std::string WonEffect(const GuildWarMemberInfo& enemy);
    /// How much of their health the defending animals have lost. Wood, of which there is far more, doesn't count.
    static std::string GetEffect();
};
