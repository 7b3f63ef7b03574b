#pragma once

#include "core/EventParam.h"
#include "protocol/ActionParam.h"
#include "ui/framework/UIPanelOpenParamter.h"
#include "ui/kit/View.h"
#include "util/goods/Pets.h"

struct PlayerDisplayInfo;

struct OpenMainParam : UIPanelOpenParamter {
    bool isOpenRedPacket = false;
    std::string privateTalkRoleName;
    bool openChooseMode = false;
};

struct OpenPlayerInfoParam : UIPanelOpenParamter {
    Ptr<PlayerDisplayInfo> info;
};

/// Opens a ranking of powers.
struct rankListParam : UIPanelOpenParamter {
    std::vector<ActionResult> RankList;
};
/// Opens the ranking of the books, whose records have the same fields.
struct rankListParam2 : rankListParam { };

/// `EID_MagicStoneSwitch`.
struct OpenSwitchParam : EventParam {
    int type = 0;
};

/// `EID_GetMachineAward`.
struct Event_GetMachineAward : EventParam {
    int award = 0;
};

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
