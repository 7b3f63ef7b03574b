#pragma once

#include "screens/guild/war/GuildWarParts.h"

/// A member of the war: his defence, who has attacked it, and what beating it brings.
class GuildWarTargetBox final : public FollowsGuildWar<GuildPopUp> {
public:
    static constexpr auto kLayout = "GuildWarTargetBox";
    void Open(int userId);

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ShowDetailNameBloodDefence(const GuildWarMemberInfo& member);
    void ShowDetailLog();
    void ShowDetailFormation();
    void ShowDetailAward(const GuildWarMemberInfo& member);
    void ShowDetailDownBtn();
    bool IsEnemy() const;
    void OnCanFightClick();
    void OnFightGranted();

    int _selectUserId = 0;
    bool _inRoom = false; // to change the own defence
};

/// Explains how a fort grows stronger with each life that it loses.
class GuildWarDefenceBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildWarDefenceBox";

private:
    void Initialize() override;
};
