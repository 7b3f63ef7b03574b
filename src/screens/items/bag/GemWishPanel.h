#pragma once

#include "core/events/Room.h"
#include "ui/kit/Page.h"

/// The three blessings that make compounding gems more likely to succeed. One of them can be on.
class GemWishPanel final : public Page {
public:
    /// 1 to 3; 0 when none is on.
    static int GetOpenWishType();
    static bool GetIsOpenWish() { return GetOpenWishType() != 0; }
    /// In percent, for the grade that is to be made.
    static float GetRatioAddByGemGrade(int wishType, int grade);

private:
    enum class WishType { Cost = 1, Open, Close };

    void Initialize() override;
    void OnShow() override { RefreshOn({ EID_GemWishInfoUpdate }); }
    void Refresh() override;
    void ShowWish(View row, int kind);
    void GemWishOpenClick(int kind);
    void Ask(int kind, WishType wish);
};
