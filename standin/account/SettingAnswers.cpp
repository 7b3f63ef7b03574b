#include "families/SettingAnswers.h"
#include "standin/Answers.h"

namespace {

/// The reply's "is_ban" is the value that the snapshot holds: for notices it says that they are allowed.
ActionParam Allow(Call& call)
{
    constexpr std::string_view kValues[] = { "is_ban_stranger_chat", "IsAllowedShopNotice", "IsAllowedChestNotice",
        "IsAllowedMissionNotice", "IsAllowedOtherModeBattleCountsNotice" };
    const int type = call.Int("type");
    Require(type >= 1 && type <= std::ssize(kValues));
    const bool allowed = call.Int("is_allowed") > 0;
    const int value = type == 1 ? !allowed : allowed;
    call.Who().Set(kValues[type - 1], value);
    return { { "is_ban", value } };
}

}

void AddSettingAnswers(Answers& answers)
{
    answers.Add(2116, Allow);
    answers.Accept({ 2059 }); // no gift code is good here
}
