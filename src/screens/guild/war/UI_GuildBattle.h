#pragma once

#include "ui/kit/Screen.h"

/// The screen of the guild war. It fetches what its map and panels show, and counts the phase down.
class UI_GuildBattle final : public Screen<UIID_GuildBattle> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void Refresh() override;
    void ShowLoading();
    void BindZoom();
    void RequestGuildWar();
    void FetchGroup();
    void GuildWarChangeType();

    RequestGuard _fetch; // of the group's guilds
};
