#pragma once

#include "ui/kit/Page.h"
#include "ui/kit/Progress.h"

class IDataStarAward;

/// One of the chests that a chapter's stars open.
struct StarChest {
    static constexpr int kOfChapter = 3;

    Maybe<const IDataStarAward> Row() const;
    int Stars() const; // won in its chapter
    Kit::Claim State() const;
    /// Item and count of what it shows while it is closed.
    std::pair<int, int> GetBetterItemId() const;

    int chapter = 0;
    int stageType = 0;
    int number = 0; // from 1
};

/// The bar with the chests of a chapter.
class StarChestBar final : public Page {
public:
    void UpdateChestStarAndGiftBox(int chapter, int stageType);

private:
    void ShowChest(View frame, StarChest chest);
};

/// What a chest holds, and the button that takes it.
class StarChestWindow final : public Page {
public:
    void OpenGiftDetail(StarChest chest);
    void Refresh() override;

private:
    void Initialize() override;

    StarChest _chest;
};
