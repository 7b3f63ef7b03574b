#pragma once

#include "protocol/account/ServerList.h"
#include "ui/kit/Page.h"

/// The groups of servers and their blocks. The first group recommends some, below those of the last logins.
class ServerListPage final : public Page {
public:
    /// `chosen` gets the id of the block that the player taps.
    void BuildSections(std::vector<ServerData> servers, Callback<int> chosen);

private:
    void ClickSection(View button);
    std::vector<BlockData> Recommended() const;
    static std::vector<BlockData> sortRecommandBySectionWeight(std::vector<BlockData> best);
    void UpdateServer(const std::vector<BlockData>& blocks);
    void UpdateRecent();
    /// Returns the entry.
    View FillBlock(View list, int place, const BlockData& block);
    Node& Prefab(std::string_view name) const { return *GetNode().Parent()->Find(name); }

    std::vector<ServerData> _servers;
    Callback<int> _chosen;
    View _refSprite; // marks the chosen group
    float curOffsetY = 0; // of the last recent login
};
