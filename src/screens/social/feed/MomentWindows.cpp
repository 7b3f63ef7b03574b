/*
 * Holds the feed's windows: writing a comment or reply, reading news, reporting a post and viewing
 * a picture. Each has a ShowView that stores its target and opens the page, and the news window
 * passes a tapped entry on to the reply window. Writing and reporting share one path: MomentTextIn
 * checks the field, the request goes out through Send, and the answer closes the window only if
 * _openings hasn't moved on since.
 */
#include "screens/social/feed/MomentWindows.h"

#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/widget/PictureWidget.h"
#include "features/social/CricleOfFriends.h"
#include "net/ActionParam.h"
#include "net/requests/FriendRequests.h"
#include "screens/social/feed/MomentCard.h"
#include "ui/kit/Kit.h"
#include "util/text/StrangerText.h"
#include "util/text/TextTools.h"
#include "util/text/TimeText.h"

namespace {

// The window needs the nodes Reason_0 to Reason_3, and these indices are also the tags that are
// reported.
constexpr int kReportReasons = 4;

Toggle& ReportReason(View window, int index) { return *window["Reason_" + ToText(index)].Get<Toggle>(); }

std::string BeginningOfPost(const std::string& text)
{
    constexpr size_t kQuoted = 10; // letters
    // Ten letters stay whole; of eleven the first ten are kept, followed by dots.
    return Text::Utf16Length(text) > kQuoted ? Text::Utf16Substring(text, 0, kQuoted) + "..." : text;
}

}

std::optional<std::string> MomentTextIn(View field)
{
    // HasBBCode also fills the text, so it must run before the result is built. An empty string
    // means that nothing was written, which callers treat differently from nullopt.
    std::string text;
    return Util::HasBBCode(Text::Trim(field.Get<InputField>()->Text()), text) ? std::nullopt : std::optional(text);
}

// --- replies

void ReplyCricleOfFriendView::Initialize()
{
    Ui("BT_Close").Click([this] { Hide(); });
    Ui("BT_Okay").Click([this] { onClickSend(); });
}

void ReplyCricleOfFriendView::ShowView(FriendObserverData target, std::string_view name)
{
    constexpr int kReplyTo = 3080000;
    _param = target;
    // Each opening gets its own number. A text sent from opening 3 finds 4 after the window was
    // opened again, and leaves it alone.
    ++_openings;
    Show();
    Ui("LB_To").Text(Kit::Words(kReplyTo, Defused(name)));
    Ui("Bg_Content").Get<InputField>()->SetText({});
}

/// The words stay until the server has them. It takes none under what was deleted meanwhile.
void ReplyCricleOfFriendView::onClickSend()
{
    const std::optional<std::string> content = MomentTextIn(Ui("Bg_Content"));
    // The player has already been told about the markup, so nothing more is said.
    if (!content) {
        return;
    }
    if (content->empty()) {
        Kit::Say(Kit::Words(kNothingWritten));
        return;
    }
    // Serves both a refusal by the server and a request that Send reports as failed. The window
    // stays open with its words in either case.
    const auto failed = [] { Kit::Say(Kit::Words("没能发出去，再试一次吧")); };
    const auto answered = [this, failed, mine = _openings](Ptr<ActionResult> reply) {
        if (reply->Get<int>("success") <= 0) {
            failed();
        } else if (mine == _openings) {
            Hide();
        }
    };
    const ActionCallback sent { this, answered };
    const FriendObserverData& to = _param;
    const auto send = [&] {
        // Without an ObserverId the target is the post itself, so this is a new comment.
        if (to.ObserverId < 1) {
            NetManager::SendObserverInfo(to.Id, to.UserId, *content, sent);
        } else {
            // A reply to the comment itself has no SubscriberId and names the comment instead:
            // ObserverId 7 with SubscriberId 0 sends 7, with SubscriberId 9 it sends 9.
            NetManager::SendSubscriberInfo(to.Id, to.UserId, *content, to.ObserverId, to.ObserverUserId,
                to.SubscriberId > 0 ? to.SubscriberId : to.ObserverId, to.Writer(), sent);
        }
    };
    // The lambda borrows this function's locals by reference, so it is valid only during this
    // call.
    Send(send, failed);
}

// --- news

void QuicklyReplyView::Initialize()
{
    Ui("BT_Close").Click([this] { Hide(); });
}

void QuicklyReplyView::ShowView()
{
    CricleOfFriends& store = CricleOfFriends::Instance();
    Show();
    // The rows are taken before SetReadInfo marks the news as read, since that may change what
    // counts as new.
    Kit::FillLong(
        Ui("News"), store.NewInformationList(), [this](View row, const QuicklyData& news) { SetItem(row, news); });
    Kit::ScrollTo(Ui("News"));
    store.SetReadInfo();
}

void QuicklyReplyView::SetItem(View row, const QuicklyData& news)
{
    constexpr int kReplied = 3091002, kCommented = 3091003, kLiked = 3091004;
    const MomentResponse& said = news.response;
    // A like is tested first; the SubscriberId only tells replies from comments.
    const int kind = news.isLike ? kLiked : news.Data.SubscriberId > 0 ? kReplied : kCommented;
    MomentCard::ShowWriter(row["FR_Head"], said.UserId);
    row["LB_Name"].Literal(said.Name);
    row["LB_Reply"].Literal(Kit::Words(kind) + said.Content);
    row["LB_Time"].Text(Util::GetDateTime(said.CreateTime));
    row["LB_content"].Show(news.PictureIcon.empty()).Literal(BeginningOfPost(news.Content1));
    MomentCard::ShowPicture(row["Picture"], news.PictureIcon);
    // The row keeps its own copy of the news for the tap. A like has nothing to answer, so its tap
    // does nothing.
    row.Click([this, news] {
        if (!news.isLike) {
            Kit::PageOf<ReplyCricleOfFriendView>(*GetNode().Parent(), "FR_Reply")
                .ShowView(news.Data, news.response.Name);
        }
    });
}

// --- reports

void ReportView::Initialize()
{
    Ui("BT_Close").Click([this] { Hide(); });
    Ui("BT_Okay").Click([this] { onClickReport(); });
}

void ReportView::ShowView(FriendObserverData post)
{
    _data = post;
    ++_openings;
    Show();
    Ui("Bg_Content").Get<InputField>()->SetText({});
}

void ReportView::onClickReport()
{
    const std::optional<std::string> content = MomentTextIn(Ui("Bg_Content"));
    if (!content) {
        return;
    }
    std::vector<int> tags;
    for (int i = 0; i < kReportReasons; ++i) {
        if (ReportReason(Ui(), i).On()) {
            tags.push_back(i);
        }
    }
    // Either a reason or some words are enough; only a report with neither is turned down.
    if (tags.empty() && content->empty()) {
        Kit::Say(Kit::Words(kNothingWritten));
        return;
    }
    const auto reported = [this, mine = _openings](Ptr<ActionResult>) {
        if (mine == _openings) {
            Hide();
        }
    };
    Send([&] { NetManager::RequestReport(_data.Id, _data.UserId, tags, *content, { this, reported }); });
}

// --- pictures

void PictureView::Initialize()
{
    Ui("BG").Click([this] { Hide(); });
    Ui("BT_Close").Click([this] { Hide(); });
}

void PictureView::ShowView(std::string_view picture)
{
    Show();
    // The picture is set by its name, with no loading step here.
    Ui("Texture").Get<PictureWidget>()->SetPicture(picture);
}
