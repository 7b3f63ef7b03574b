#pragma once

#include "screens/guild/war/GuildWarParts.h"

/// The forts of the group's members, which fan out from the crystal guild by guild, the strongest first. Only those
/// near the view have a card; the others' cards wait in a pool. A card that comes under a panel fades away.
class GuildWarMap final : public FollowsGuildWar<Page> {
public:
    void OnLateFrame() override;
    /// From 0 to 1.
    void Zoom(float value);
    void OnClickTreeToCenter();

private:
    struct Slot {
        int userId = 0;
        Vec2 place;
        View card {};
    };

    void Initialize() override;
    void Refresh() override;
    void RefreshMemberPool();
    void SetMemberInfo(Slot& slot);
    void Release(Slot& slot);
    void FadeCovered();
    void DragsMap(View handle);

    std::vector<Slot> _slots;
    std::vector<View> prefabPool;
    Vec2 _least, _most; // corners of what can be brought to the middle
    std::optional<Vec2> _glidesTo;
    float _glideLeft = 0; // seconds
};
