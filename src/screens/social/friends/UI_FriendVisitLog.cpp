/*
 * Shows the visits to the player's yard, newest first, each with a sentence about what the visitor
 * did and a button to visit back. Refresh reads the shared log of FriendVisitManager and runs
 * again when the server's log arrives. VisitBack asks for the visitor's yard only if he is a
 * friend at the time of the click.
 */
#include "screens/social/friends/UI_FriendVisitLog.h"

#include "core/events/Social.h"
#include "core/player/PlayerSocial.h"
#include "features/social/FriendVisitManager.h"
#include "net/requests/FriendRequests.h"
#include "tables/collections/PetTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/ServerText.h"
#include "util/text/StrangerText.h"
#include "util/text/TextTools.h"
#include "util/text/TimeText.h"

namespace {

/// Empty for what this client doesn't know.
std::string DescribeVisit(const FriendVisitLogInfo& visit)
{
    // Taken hair comes with one number, the amount. A granted wish comes with two, the item and
    // then the pet's type; with another count the description stays empty.
    const std::vector<int> values = ServerText::Numbers(visit.valueStr);
    if (visit.visitType == FriendVisitLogInfo::kTookHair && values.size() == 1) {
        return Kit::Words("拜访了您，顺便拾取了{0}个毛发", values[0]);
    }
    if (visit.visitType != FriendVisitLogInfo::kMetWish || values.size() != 2) {
        return {};
    }
    const auto pet = ActorTempData { .typeId = values[1] }.DataPetInfo();
    // A pet type without data ends here, before its nickname is asked for.
    if (!pet) {
        return {};
    }
    return Kit::Words("拜访了您，并使用{0}满足了您的{1}的需求", Util::GetBlueStr(Kit::ItemName(values[0])),
        Util::GetBlueStr(ActorTempData { .typeId = values[1] }.nickName()));
}

}

void UI_FriendVisitLog::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_MyFriendVisitLogBack });
    Screen::OnPanelOpen(param);
}

void UI_FriendVisitLog::Refresh()
{
    constexpr size_t kNamesLetters = 8;
    auto& log = FriendVisitManager::visitLogInfoList;
    // Filling the list counts as having seen it, so the mark for new visits goes out.
    FriendVisitManager::isHaveNewVisitLog = false;
    // This sorts the shared list itself and not a copy. Visits of the same time keep their order.
    std::ranges::stable_sort(log, std::greater(), [](const auto& visit) { return visit->visitTime; });
    Kit::FillLong(Ui("VisitScrollView"), log, [this](View row, const Ptr<FriendVisitLogInfo>& visit) {
        Kit::ShowHead(row["FR_Head"], { .id = visit->userId });
        // A name is cut to its first 8 UTF-16 units, so one of 12 letters loses the last 4.
        row["LB_Name"].Literal(Text::Utf16Substring(visit->name, 0, kNamesLetters));
        row["LB_Time"].Text(
            Util::GetTime04_Simple(ToInt((Util::GetCurrentDateTime() - visit->visitTime).TotalSeconds())));
        row["LB_Des"].Text(DescribeVisit(*visit));
        row["BT_Visit"].Click([this, visit] { VisitBack(*visit); });
    });
}

void UI_FriendVisitLog::VisitBack(const FriendVisitLogInfo& visit)
{
    if (PlayerSocial::Instance().IsFriend(visit.userId)) {
        Send([&] { NetManager::RequestFriendInteractionInfo(visit.userId, visit.name); });
    } else {
        Kit::Say(Kit::Words("您与{0}不是好友，不能回访", Defused(visit.name)));
    }
}
