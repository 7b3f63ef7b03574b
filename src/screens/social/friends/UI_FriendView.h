#pragma once

#include "ui/kit/Screen.h"

class Tabs;

/// Friends and private talks, finding players, their applications, and the feeds of moments.
class UI_FriendView final : public Screen<FriendView> {
public:
    /// The dots of the tabs, and whether the feed shows.
    void Refresh() override;

private:
    enum Tab { kFriends, kAdd, kApplications, kHot, kMoments, kMyMoments };

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void AddFeeds();
    void OpenReset();
    void OpenAt(const std::vector<int>& place);
    void ShowContacts(bool recent, int chosen = 0);
    void EventSimpleInfomation(Maybe<EventParam> param);
    Tabs& Pages() const;
};
