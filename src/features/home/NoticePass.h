#pragma once

#include "features/NoticeType.h"

#include <bitset>

class NoticeManager;
struct NoticeRow;

/// One run over `NoticeTable`. It is cut into steps, one for each frame, so that no frame scans all tables.
class NoticePass {
public:
    static constexpr int kSteps = 9;

    explicit NoticePass(NoticeManager& notices)
        : _notices(notices)
    {
    }
    /// In order, from 0: later rows use what earlier ones have found.
    void Run(int step);

private:
    void Decide(const NoticeRow& row);

    NoticeManager& _notices;
    std::bitset<static_cast<size_t>(NoticeType::qqGame) + 1> _lit;
};
