#pragma once

#include "core/player/PlayerGuild.h"
#include "screens/guild/club/GuildParts.h"
#include "ui/kit/Screen.h"

#include <set>

/// For a player without a guild: a sample of guilds to apply to, the search by id, and founding one.
class UI_GuildList final : public Screen<UIID_GuildList> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void Refresh() override;
    void RandomCurList();
    void ShowGuild(View row, const Ptr<PlayerGuild::GuildListData>& guild);
    void OnClickCreate();
    void OnClickLast();
    void OnClickRandom();
    void OnClickQuickApply();
    void OfferToApplyToAll();
    void Apply(int guildId);
    void RefreshApplyList(Maybe<EventParam> param);
    void CheckOpenGuildUI();

    std::vector<Ptr<PlayerGuild::GuildListData>> curList; // the guilds of the sample
    int curPage = 1;
    std::set<int> _applyedList;
    RequestGuard _list;
};

class GuildFoundingBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildFoundingBox";

private:
    void Initialize() override;
    void Refresh() override;
    void OnSubmitGuildName();
    void Found(const std::string& name);
};
