#include "net/requests/ProfileRequests.h"

#include "net/requests/Request.h"

// Profile and settings

void ProfileRequests::RequestChangeIcon(std::string_view icon, int frameIcon)
{
    Request(2025, { { "str_icon", icon }, { "head_frame", frameIcon } });
}

void ProfileRequests::ChangeSex(int sex) { Request(2081, { { "_sex", sex } }); }

void ProfileRequests::RequestChangeProvince(std::string_view province)
{
    Request(2017, { { "str_province", province } });
}

void ProfileRequests::RequestEnableProvince(bool bEnableShowProvince, bool bAddFriendEnable, ActionCallback callback)
{
    Request(2091, { { "is_show_province", bEnableShowProvince }, { "is_show_addfriend_msg", bAddFriendEnable } },
        std::move(callback));
}

void ProfileRequests::RequestSyncUserIcon(int userID, ActionCallback callback)
{
    RequestQuietly(2093, { { "user_id", userID } }, std::move(callback));
}

void ProfileRequests::ChangeLanguage(int type) { Request(2103, { { "lanType", type } }); }

void ProfileRequests::RequestGetLanguageCache(std::string_view key, bool isCity)
{
    Request(2203, { { "key", key }, { "isCity", isCity }, { "value", "" } });
}

void ProfileRequests::RequestSetLanguageCache(std::string_view key, std::string_view value)
{
    Request(2203, { { "key", key }, { "value", value }, { "isCity", 0 } });
}

void ProfileRequests::ChangeSettings(int typeId, bool show, ActionCallback callback)
{
    Request(5038, { { "typeId", typeId }, { "isShow", show } }, std::move(callback));
}

void ProfileRequests::RequestUpdateExp(int addexp) { Request(2045, { { "add_exp", addexp } }); }

void ProfileRequests::RequestFreeAnis(int isOk) { Request(2039, { { "isOk", isOk } }); }

// Tutorial

void ProfileRequests::RequestChangeNewbeeFingerState(NewbeeFingerType type)
{
    Request(2197, { { "newbeeKeyString", type } });
}

void ProfileRequests::RequestNewbeeGuideAddItem(int guildId, ActionCallback callback)
{
    Request(2614, { { "guideId", guildId } }, std::move(callback));
}

void ProfileRequests::UpdateNewbeeFormationUsed(int type) { Request(2795, { { "type", type } }); }

// Role screen

void ProfileRequests::RequestRoleTalentAdd(ActionCallback callback) { Request(2630, {}, std::move(callback)); }

void ProfileRequests::RequestRoleClothes(int type, int param, ActionCallback callback)
{
    Request(2634, { { "type", type }, { "param", param } }, std::move(callback));
}

void ProfileRequests::RequestLeadTitleUpdate(int type, int titleId, ActionCallback callback)
{
    Request(6014, { { "type", type }, { "titleId", titleId } }, std::move(callback));
}

// Daily resources, sharing and advertisements

void ProfileRequests::RequestBuyVit() { Request(2606); }

void ProfileRequests::RequestCostVit(int type) { Request(2607, { { "type", type } }); }

void ProfileRequests::RequestUpdateResourceReturn(int type) { Request(2204, { { "act_type", type } }); }
