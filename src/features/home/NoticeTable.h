#pragma once

#include "features/NoticeType.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

/// One thing that there may be to do behind a button.
struct NoticeReason {
    std::string_view name; // for developers
    bool (*holds)();
    bool (*open)() = nullptr; // it doesn't count while this is false
};

/// What lights the dots of one type.
struct NoticeRow {
    /// The reasons that hold at this moment, each with the item, mission or row that makes it hold.
    std::vector<std::string> WhyLit() const;
    bool Waits() const;

    NoticeType type; // `start`: its screen draws the dot by itself
    std::string_view button;
    std::vector<NoticeReason> reasons {};
    bool (*open)() = nullptr; // the function is unlocked, the event runs; without it: always
    int (*count)() = nullptr; // the number on the dot
    std::vector<NoticeType> behind {}; // dots behind this button: each of them lights it too
};

/// All red dots that screens register with `NoticeManager`, in the order in which a pass decides them: a dot stands
/// after those that are behind it.
namespace NoticeTable {

std::span<const NoticeRow> Rows();
const NoticeRow& RowOf(NoticeType type);

// --- by the name of the button

bool Waits(std::string_view button);
std::vector<std::string> WhyLit(std::string_view button);

}
