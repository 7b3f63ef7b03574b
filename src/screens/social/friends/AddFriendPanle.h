/*
 * One list serves two uses: _shown and isSearch belong together and must be changed together, as
 * Refresh takes title, buttons and cards from them.
 */
#pragma once

#include "ui/kit/Page.h"

struct RoleInfo;

/// Recommended players, or those whom a search has found.
class AddFriendPanle final : public Page {
public:
    void Refresh() override;

private:
    void Initialize() override;
    void OnOpen() override;
    void OnShow() override;
    void ShowRecommended();
    void receiveRecommendFriend(Maybe<EventParam> param);
    void Ask(const std::string& name);
    void Search();
    void addAllOnClick();

    std::vector<Ptr<RoleInfo>> _shown;
    bool isSearch = false;
};
