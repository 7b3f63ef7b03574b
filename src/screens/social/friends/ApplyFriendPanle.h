#pragma once

#include "base/Lists.h"
#include "ui/kit/Page.h"

/// Those who ask for the player's friendship. Who is agreed to leaves the list at once, and is back if the friendship
/// can't be made.
class ApplyFriendPanle final : public Page {
public:
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    void OnHide() override { _agreed.clear(); }
    void Agree(const Ints& ids);
    void AgreeAllClick();
    void RefuseAllClick();
    void Refuse(const std::string& ids);

    Ints _agreed; // whose friendships are under way
};
