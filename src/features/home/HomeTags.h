#pragma once

#include "features/home/NoticeTable.h"
#include "ui/framework/EUIResID.h"

/// A tag on the washing line at home. A feature hangs up its own, where it adds its screen.
struct HomeTag {
    std::string_view button; // its name: "BT_TowerGifts"
    std::string_view icon;
    std::string_view title; // in fixed Chinese
    EUIResID screen; // that it opens
    std::vector<NoticeReason> reasons {}; // each of them lights its red dot
    bool (*open)() = nullptr; // it hangs there while this is true; without it: always
};

namespace HomeTags {

/// A second one for the same button takes the first one's place.
void Add(const HomeTag& tag);
const std::vector<HomeTag>& All();

}
