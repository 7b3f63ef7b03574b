#pragma once

#include "core/events/Guild.h"
#include "screens/guild/city/CityWarLook.h"

/// The guilds that fight for one city, and what the first of them wins.
class CityGuildRanking final : public CityPopUp {
public:
    void Open(int cityId);
    void Refresh() override { RefreshHistoryRank(_cityId); }

private:
    void OnShow() override { RefreshOn({ EID_GVGMineUpdate }); }
    void RefreshHistoryRank(int cityId);

    int _cityId = 0;
};

/// The season's best guilds and players, who can be liked.
class CitySeasonRanking final : public CityPopUp {
public:
    void Open();
    void Refresh() override { RefreshRank(false); }

private:
    void Initialize() override;
    void OnShow() override { RefreshOn({ EID_GVGRankUpdate, EID_GVGRankLike }); }
    void Choose(int rankType);
    void RefreshRank(bool needReset);
    void SetRankButton(int rankType);
    void ShowRank(int rankType, bool needReset);
    void ShowEntry(View row, const GVGRankInfo& entry) const;
    void UpdateRankItem(View row, const Ptr<GVGRankInfo>& entry);
    void OnRankLikeClick(const Ptr<GVGRankInfo>& entry);

    int _rankType = CityWarCodes::kGuilds;
};
