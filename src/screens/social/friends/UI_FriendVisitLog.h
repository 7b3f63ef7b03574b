#pragma once

#include "ui/kit/Screen.h"

struct FriendVisitLogInfo;

/// Who has been in the player's yard.
class UI_FriendVisitLog final : public Screen<UIID_FriendVisitLog> {
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void VisitBack(const FriendVisitLogInfo& visit);
};
