#pragma once

#include "core/events/Guild.h"
#include "screens/guild/club/GuildParts.h"

/// Who has given to the player's wish since he last looked, and thanking them.
class GuildGiftBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildGiftBox";
    /// There are gifts of today that he hasn't seen.
    static bool HasNews();

private:
    void Initialize() override;
    void OnShow() override { RefreshOn({ EID_GuildPrayListUpdated }); }
    void Refresh() override;
    void Dismiss() override;
};

/// Today's gifts, received and given.
class GuildGiftRecords final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildGiftRecords";

private:
    void Initialize() override;
    void OnOpen() override;
    void Refresh() override;
};
