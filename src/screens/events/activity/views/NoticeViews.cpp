/*
 * Picks one event's notices out of the player's stored list and shows them in two places through
 * ShowList: a short ticker, and a complete list that a button opens. A change of the selected type
 * or a notice event refills the ticker only; the complete list is read anew at each click.
 */
#include "screens/events/activity/views/NoticeViews.h"

#include "core/events/Events.h"
#include "core/player/PlayerEvents.h"
#include "screens/events/activity/views/ActivityPages.h"
#include "ui/kit/Kit.h"
#include "util/text/FixedText.h"

void BaseNoticeView::SetSelectType(int type)
{
    // The exchange stores the new type and hands back the old one, so choosing the same type again
    // neither refills nor scrolls.
    if (std::exchange(_selectType, type) != type) {
        ShowSampleNotice();
    }
}

void BaseNoticeView::OnPanelOpen()
{
    Listen(EID_UpdateChestNoticeMessage, EventCallBack::Of<&BaseNoticeView::refreshNoticeView>(this));
    ShowSampleNotice();
}

void BaseNoticeView::ShowSampleNotice()
{
    constexpr size_t kInTicker = 3;
    ShowList(Ui("Scroll View"), kInTicker);
}

void BaseNoticeView::ShowList(View list, size_t most)
{
    std::vector<Notice> notices;
    for (const auto& notice : PlayerEvents::Instance().eventActivityData->NoticeList) {
        // The first matches in stored order win: with a limit of 3, a fourth match is passed over.
        // The dice board's IsSelected narrows this further, type 0 taking SubType 1.
        if (notices.size() < most && notice->TypeId == _eventType && IsSelected(*notice)) {
            notices.push_back(*notice);
        }
    }
    Kit::FillLong(list, std::move(notices), [](View row, const Notice& notice) { NoticeItem(notice, row); });
    Kit::ScrollTo(list);
}

void BaseNoticeView::NoticeItem(const Notice& notice, View row)
{
    row["LB_PlayerName"].Literal(notice.RoleName);
    row["LB_RewardName"].Literal(Util::WordsOf(notice.ItemName));
    row["LB_RewardNum"].Text(Format("x{0}", notice.ItemNum));
}

void NoticeView::Init()
{
    const View popUps = Centre()["FR_PopUps"];
    Ui("BT_Detail").Click([this] { ShowNotices(); });
    popUps["SP_MAsk"].Click([popUps] { popUps.Hide(); });
    popUps["FR_TV"]["BT_Close"].Click([popUps] { popUps.Hide(); });
}

void NoticeView::ShowNotices()
{
    ActivityPages::ShowDetail(Centre(), "FR_TV");
    ShowList(Centre()["FR_PopUps/FR_TV"]["Scroll View"]);
}

void SpringNoticeView::Init()
{
    const View tips = Tips();
    Ui("BT_Detail").Click([this] { ShowNotices(); });
    tips["SP_MAsk"].Click([tips] { tips.Hide(); });
    tips["BT_Close"].Click([tips] { tips.Hide(); });
}

void SpringNoticeView::ShowNotices() { ShowList(Tips().Show()["Scroll View"]); }
