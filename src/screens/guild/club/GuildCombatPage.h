#pragma once

#include "ui/kit/Page.h"

/// The doors to the guild's boss, the guild war and the city war.
class GuildCombatPage final : public Page {
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ShowBoss();
    void ShowGuildWarStateUI();
    void UpdateGVGUI();
    void OnOpenGuildBattle();
    void EnterCityWar();
    void EventOpenGVG(Maybe<EventParam> param);

    bool _awaitsTeams = false; // of the city war, to enter it
};
