#pragma once

#include "core/player/GoodData.h"
#include "ui/kit/Page.h"

/// Turns two gems into one of the next grade. It lies in the bag and on the equipment page.
class GemMake final : public Page {
public:
    enum OpenType { FromBag, FromSlot };

    /// In percent.
    static float GetSuccessRateByGrade(int grade);

    /// Of one kind, and the second is `1 - grade` grades higher.
    static bool IsCompoundNextGem(int tempItemId, int nextItemId, int grade);

    /// From a slot, `gem` has the uid of the piece that it sits in, and counts as one more of its kind.
    void Init(const GoodData& gem, int openType);

    struct Entry {
        int itemId = 0, count = 0;
        const DataGemProperty* row = nullptr;
    };
    /// The first of the lowest grade among the listed gems of which he has two.
    Maybe<const Entry> GetMinLevelGemData() const;

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void GetGemList();
    /// The length of the list when it isn't there.
    size_t GetScrollViewIndexByItemId(int itemId) const;
    void RefreshLeftGemItem();
    void RefreshGemMake();
    void OnMakeClick();
    void EventRefreshGemMake(Maybe<EventParam> param);

    std::vector<Entry> gemList;
    int chooseGemUId = 0; // an item id
    size_t lastChooseGoodIndex = 0;
    int _slotPiece = 0, _slotItem = 0; // the piece's uid and its gem
    bool isCompositionOfAll = false;
};
