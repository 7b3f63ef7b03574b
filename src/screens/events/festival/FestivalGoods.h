#pragma once

#include "ui/kit/View.h"

class DataEventFestivalShop;

/// The rows of the festival's shop.
namespace FestivalGoods {

/// One row for each group: the next one takes the place of a row that is sold out.
std::vector<const DataEventFestivalShop*> GetGroupDic();
int LeftToday(const DataEventFestivalShop& goods);
/// A name or description, which is the id of a language text or the words themselves.
std::string Words(const std::string& cell);
void ShowItem(View cell, const DataEventFestivalShop& goods);

}
