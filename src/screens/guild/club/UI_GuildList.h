#pragma once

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
    void OfferToApplyToAll();
    void Apply(int guildId);
    void RefreshApplyList(Maybe<EventParam> param);
    void CheckOpenGuildUI();

    std::vector<int> curList; // the guilds of the sample
    std::set<int> _applyedList;
    int _awaited = 0; // the guild whose answer the player is to be told
};

class GuildFoundingBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildFoundingBox";

private:
    void Refresh() override;
    void Found(const std::string& typed);
};
