/*
 * Offers a number-to-number dictionary and a yes-or-no notice about books.
 */
#pragma once

#include "base/Dict.h"
#include "core/Manager.h"

/// The collection books.
class BookManager : public SystemBasis<BookManager> {
public:
    Dict<int, int> GetHonorAttributeDic();
    bool IsCanBookRedNotice();
};
