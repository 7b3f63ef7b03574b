#pragma once

#include "features/NoticeType.h"
#include "ui/widgets/ShowTheway.h"

#include <span>
#include <string_view>

/// One tab of the event hub. Their order in the list is the layout's.
struct HubTab {
    std::string_view button, page;
    int code = 0; // the `target_frame` that asks for it
    bool (*shown)() = nullptr; // without one: always
    NoticeType notice = NoticeType::start;
    ShowTheway wealth = ShowTheway::Show_default;
    std::string_view visit {}; // what the statistics call a visit
    void (*open)() = nullptr; // a screen, in place of a page
};

namespace HubTabs {

inline constexpr std::string_view kSignIn = "FR_Event_1_MeiRiQianDao", kSmallCard = "FR_Event_12_ChaoZhiYueKa",
                                  kBigCard = "FR_Event_13_ZhiZunYueKa", kGiftBags = "FR_Event_19_JingXuanLiBao",
                                  kHeroes = "FR_Event_25_YingXiongJiJie", kDiscount = "FR_Event_38_MeiRiZhekou";

std::span<const HubTab> All();

}
