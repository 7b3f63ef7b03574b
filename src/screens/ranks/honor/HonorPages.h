#pragma once

#include "features/ranks/HonorKinds.h"
#include "ui/kit/Page.h"

struct FirstRankPlayerInfo;
struct RankAwardStateInfo;
struct RankPlayerInfo;

/// Who leads each list.
class HonorCards final : public Page {
    void Initialize() override;
    void Refresh() override { InitFirstPlayerInfo(); }
    void InitFirstPlayerInfo();
    void FirstPlayerInfo(const HonorKind& kind);
    void OnClickCard(const HonorKind& kind);
};

/// The chosen list with the player's own row, and the likes.
class HonorList final : public Page {
public:
    void Refresh() override;
    /// Draws it from its start.
    void Rewind();
    void RefreshRankUI();
    void RefreshGuildRank();
    /// The server has taken the last like.
    void CountLike(int64_t money);

private:
    const HonorKind& Kind() const;
    /// Of the powers, or of all others.
    View Frame() const { return Ui(Kind().IsPower() ? "Fr_PowerDetail" : "Fr_RankDetail"); }
    void UpdateRankItem(View row, const RankPlayerInfo& entry, int place);
    void OnLikeClick(int userId);

    int _clickLikeUserId = 0, _likedInList = 0;
};

/// The awards of the chosen list, and who has reached one of them.
class HonorAwards final : public Page {
public:
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    void ShowAward(View row, const RankAwardStateInfo& award);
    void OnClickGetAward(int kind, int id);
    void OnClickLookPlayerInfo(int id);
    Routine DelayRefreshScroll(View list);
};
