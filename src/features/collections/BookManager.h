#pragma once

#include "base/Dict.h"
#include "core/Manager.h"

/// The collection books.
class BookManager : public SystemBasis<BookManager> {
public:
    Dict<int, int> GetHonorAttributeDic();
    std::pair<float, float> GetBookHonorPorgress(); // of the common and the super books, 0 to 1
    bool IsCanBookRedNotice();
};
