#pragma once

#include "net/ActionParam.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIPanelOpenParamter.h"
#include "ui/kit/View.h"
#include "util/goods/Pets.h"

/// Opens a ranking of powers.
struct rankListParam : UIPanelOpenParamter {
    std::vector<ActionResult> RankList;
};
/// Opens the ranking of the books, whose records have the same fields.
struct rankListParam2 : rankListParam { };

/// One animal of the yard.
struct UIMainActorInfo {
    int typeId = 0; // in the form that is shown
    int passivityId = 0; // its open wish
    View actorObj;
    View awardBtn; // the bubble with coins
    View passivityBtn; // the bubble with what it needs
    View redNoticeBtn;
    View likeTween; // the heart
    PetShowGoodType showGoodType = PetShowGoodType::None;
};
