#pragma once

#include "base/Dict.h"
#include "core/PlayerManager.h"

/// The collection books.
class BookManager : public PlayerManager<BookManager> {
public:
    Dict<int, int> GetHonorAttributeDic();
    std::pair<float, float> GetBookHonorPorgress(); // of the common and the super books, 0 to 1
    bool IsCanBookRedNotice();
};
