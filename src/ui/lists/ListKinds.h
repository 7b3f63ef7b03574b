#pragma once

#include "ui/lists/InfiniteScroller.h"

// Recycling lists that differ only in where their setup comes from. Each is a class of its own, so that a screen can
// ask a node for it. A list that needs no such class is a <LongRows> of the kit.

/// Its setup stands in the layout, in a handle.
template <class List> class HandledScroller : public InfiniteScroller<ScrollerItem> {
public:
    using InfiniteScrollerBase::Setup;

    static List& ILAddComponent(Node& object, const Setup& setup)
    {
        List& list = object.Add<List>(); // no step of it runs before the next frame
        list.setup = setup;
        list.InitializeFirst();
        return list;
    }
};

class ExchangeShopScrollView final : public HandledScroller<ExchangeShopScrollView> { };
class GemMakeView final : public HandledScroller<GemMakeView> { };
class RankActivityScrollView final : public HandledScroller<RankActivityScrollView> { };
using ExchangeShopScrollViewHandle = HandleOf<ExchangeShopScrollView>;
using GemMakeViewHandle = HandleOf<GemMakeView>;
using RankActivityScrollViewHandle = HandleOf<RankActivityScrollView>;

/// Knows its setup itself; a screen adds it to a scroll view's node.
class PresetScroller : public InfiniteScroller<ScrollerItem> {
protected:
    void UseChild(std::string_view prefab, int groupSize, Vec2 itemSize);
    void UseSibling(std::string_view prefab, Vec2 itemSize);

private:
    void Use(Maybe<Node> prefab, int groupSize, Vec2 itemSize);
};

class RankAwardScrollView final : public PresetScroller {
    void OnInitialize() override { UseChild("FR_Prefab", 1, { 280, 70 }); }
};
class StoneScrollView final : public PresetScroller {
    void OnInitialize() override { UseChild("Grid/FR_Prefab", 3, { 140, 130 }); }
};
class UI_GVGEnemyScrollView final : public PresetScroller {
    void OnInitialize() override { UseSibling("ListPrefab", { 200, 110 }); }
};
class UI_GVGLogScrollView final : public PresetScroller {
    void OnInitialize() override { UseSibling("LogPrefab", { 200, 110 }); }
};
class UI_GVGMineScrollView final : public PresetScroller {
    void OnInitialize() override { UseSibling("FR_Group_1", { 900, 200 }); }
};
class UI_GGLScrollView final : public InfiniteScroller<ScrollerItem> { };
