#pragma once

#include "core/player/GoodData.h"
#include "engine/object/Component.h"
#include "ui/kit/ClickBlock.h"
#include "ui/kit/View.h"
#include "util/room/Bag.h"

#include <set>

/// The cells of one tab of the bag, in the chosen order. While it is analyzing, a tap chooses a good for decomposing.
class ItemsPanle final : public Component {
public:
    void Initialize(View sortPopup);
    /// From its top, in its first order, with nothing chosen.
    void Refresh(PackType tab);
    /// After the goods have changed; nothing is chosen then.
    void RefreshShow();

    PackType Tab() const { return type; }
    int GetCurNum() const { return static_cast<int>(goods.size()); }
    int GetSortIndex() const { return _sortIndex; }

    bool IsAnalyzing() const { return _analyzing; }
    void SetAnalyze();
    void ResetAnalyze();
    /// All plain pieces of a quality.
    void setChooseList(int quality, bool setChoose);
    /// The chosen goods that are still there and unworn.
    GoodList AnalyzeDatas() const;

private:
    std::vector<std::string> SortEntries() const;
    void ShowSortList();
    void ShowSorted();
    void onChangeSortPopup(int index);
    void setChooseAnalyzeGood(const GoodData& good, bool setChoose);
    void checkSetAnalyzeCheckBox(View cell, const GoodData& good) const;
    /// Only among the cells in view.
    View findTargetItemById(int itemId) const;
    void refreshAllItems();
    void itemUpdateCallBack(View cell, size_t index);
    void onclickPackItem(View cell, const Ptr<GoodData>& good);
    Routine PointAtGuidedItem();

    View _sortPopup;
    PackType type = PackType::Equipment;
    int _sortIndex = 0;
    GoodList goods;
    bool _analyzing = false;
    std::set<int> _chosen; // uids
    ClickBlock _block;
};
