#pragma once

#include "protocol/account/ServerList.h"
#include "ui/kit/View.h"
#include "util/Random.h"

/// What the login and its list of servers have in common.
namespace ServerBlocks {

enum BlockState : int { kSmooth = 1, kBusy = 2, kClosed = 3 };

Color getColorByState(int state);
Maybe<const BlockData> getBlockById(const std::vector<ServerData>& servers, int id);
/// Of children that are named by numbers.
void ShowOnly(View parent, int number);

/// The place of an element that is drawn by its share of all weights; the first while nothing weighs anything.
template <class T, class Weight> size_t PickByWeight(const std::vector<T>& list, Weight T::* weight)
{
    double sum = 0;
    for (const T& each : list) {
        sum += each.*weight;
    }
    const int drawn = Util::RandomRange(static_cast<int>(sum));
    double reached = 0;
    for (size_t i = 0; i < list.size(); ++i) {
        reached += list[i].*weight;
        if (reached > drawn) {
            return i;
        }
    }
    return 0;
}

}
