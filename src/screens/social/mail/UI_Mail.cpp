/*
 * Shows the mails, opens one in a detail pane, and takes rewards or deletes. Refresh draws the
 * list from PlayerSocial and runs again on EID_UpdateMails; a row's click leads to ShowDetail, and
 * its button to TakeOrDelete. These actions send requests and don't change the local records
 * themselves. Rewards are claimed only for mails that MailsThatFit lets through, whether for one
 * mail or for all.
 */
#include "screens/social/mail/UI_Mail.h"

#include "core/events/Social.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "engine/controls/ScrollView.h"
#include "net/requests/ChatRequests.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/room/Bag.h"
#include "util/text/FixedText.h"
#include "util/text/TimeText.h"

namespace {

using MailData = PlayerSocial::MailData;

std::vector<int> MailIds(const std::vector<Ptr<MailData>>& mails)
{
    std::vector<int> ids;
    std::ranges::transform(mails, std::back_inserter(ids), [](const auto& mail) { return mail->mailID; });
    return ids;
}

std::string TimeUntilDeleted(const MailData& mail)
{
    constexpr int64_t kKept = 15 * 86400; // seconds
    // A mail is kept for 15 days, 1296000 seconds: one sent 14 days ago has 86400 left. The clamp
    // counts a sending time ahead of the clock as age 0, and turns anything older than 15 days
    // into 0 left, which shows as no text.
    const int64_t left = kKept - std::clamp<int64_t>(Util::GetDeltaTime(mail.mailSendTime), 0, kKept);
    return left > 0 ? Util::GetTime03Simple(static_cast<int>(left)) : "";
}

/// The server's own letters are written in Chinese. Each of their lines that the game knows shows in his language.
std::string InHisLanguage(const std::string& text)
{
    std::vector<std::string> lines = Text::Split(text, "\n");
    std::ranges::transform(lines, lines.begin(), [](const std::string& line) { return Util::FixedText(line); });
    return Text::Join(lines, "\n");
}

void MarkRead(View row, bool read)
{
    row["SP_Icon"].Picture(read ? "mailopen_icon" : "mail_icon");
    row["SP_New"].Show(!read);
}

/// The player is told when some don't.
std::vector<int> MailsThatFit(const std::vector<Ptr<MailData>>& mails)
{
    constexpr int kTooManyBones = 530277;
    bool bones = false;
    const std::vector<int> ids = Util::IsCanGetMailRewards(mails, bones);
    // A shorter answer means that some mails were left out. The flag filled by the call picks the
    // reason: too many bones, or too few free slots in the bag. The ids that fit are still
    // returned, so a partial claim goes ahead.
    if (ids.size() < mails.size()) {
        Kit::Say(bones ? Kit::Words(kTooManyBones) : Kit::Words("背包剩余格子不足"));
    }
    return ids;
}

}

void UI_Mail::Initialize()
{
    Ui("BT_Receive").Click([this] { TakeAll(); });
    Ui("BT_Delete").Click([this] { AskToDeleteAll(); });
}

void UI_Mail::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    // Hidden first, so that a mail left open last time doesn't greet the player.
    Ui("mail_detail").Hide();
    // Registered before the request goes out, so that an update it brings finds a listener.
    RefreshOn({ EID_UpdateMails });
    NetManager::RequestMailList();
    Screen::OnPanelOpen(param);
}

void UI_Mail::Refresh()
{
    constexpr int kSender = 20044;
    const std::vector<Ptr<MailData>> mails = PlayerSocial::Instance().GetMails(false);
    Ui("BT_Receive").Enable(std::ranges::any_of(mails, &MailData::HoldsRewards));
    Kit::FillLong(Ui("Mails"), mails, [this](View row, const Ptr<MailData>& mail) {
        MarkRead(row, mail->mailReaded);
        row["LB_Title"].Literal(InHisLanguage(mail->mailTitle));
        row["LB_From"].Literal(Kit::Words("{0}：{1}", Kit::Words(kSender), InHisLanguage(mail->mailFrom)));
        row["LB_Date"].Text(Util::GetTime03(mail->mailSendTime));
        row["LB_Deletetime"].Text(TimeUntilDeleted(*mail));
        row["SP_Gift"].Show(mail->HoldsRewards());
        // Only the id is kept; ShowDetail looks the mail up anew and does nothing if it has gone.
        row.Click([this, row, id = mail->mailID] {
            // The row changes at once instead of waiting for the next refresh.
            MarkRead(row, true);
            ShowDetail(id);
        });
    });
    Kit::ScrollTo(Ui("Mails"));
}

void UI_Mail::ShowDetail(int mailId)
{
    constexpr int kFrom = 10175, kTake = 10177, kDelete = 4413;
    const Ptr<MailData> mail = PlayerSocial::Instance().GetMailData(mailId);
    if (!mail) {
        return;
    }
    // Reported once the mail is opened, and only while the record still says unread.
    if (!mail->mailReaded) {
        NetManager::RequestReadedMail(mailId);
    }
    const View detail = Ui("mail_detail");
    Kit::Pop(detail);
    detail["LB_Subject"].Literal(InHisLanguage(mail->mailTitle));
    detail["LB_Des"].Literal(InHisLanguage(mail->mailMsg));
    // Otherwise a long mail that was scrolled down would leave the next one scrolled too.
    detail["details_scrollview"].Get<ScrollView>()->ResetPosition();
    detail["LB_From"].Literal(Kit::Words(kFrom) + " " + InHisLanguage(mail->mailFrom));
    auto rewards = mail->mailRewards;
    // Works on a copy: rewards whose item has no name are missing from the pane but stay in the
    // mail's own record, so HoldsRewards and the claim don't change.
    std::erase_if(rewards, [](const MailData::MailReward& reward) { return Kit::ItemName(reward.itemID).empty(); });
    Kit::Fill(detail["Rewards"], rewards, [taken = mail->HasGetAward > 0](View cell, const auto& reward) {
        Kit::ShowItem(cell, reward.itemID);
        cell["LB_Num"].Text("X" + Util::PetMoneyConvert(reward.count));
        cell["FR_Got"].Show(taken);
    });
    Kit::ScrollTo(detail["Rewards"]);
    // One button serves both uses: it takes while the mail holds rewards, and deletes once it
    // holds none.
    detail["BT_Get"]
        .Picture(mail->HoldsRewards() ? "ui-btn" : "ui-btn-coral")
        .Text(Kit::Words(mail->HoldsRewards() ? kTake : kDelete))
        .Click([this, mailId] { TakeOrDelete(mailId); });
}

void UI_Mail::TakeOrDelete(int mailId)
{
    Ui("mail_detail").Hide();
    const Ptr<MailData> mail = PlayerSocial::Instance().GetMailData(mailId);
    // The mail is looked up again, and one that has vanished sends nothing. A mail that doesn't
    // fit comes back as an empty list, after MailsThatFit has told the player why.
    if (mail && !mail->HoldsRewards()) {
        Send([mailId] { NetManager::RequestDeleteMail(mailId); });
    } else if (mail && !MailsThatFit({ mail }).empty()) {
        Send([mailId] { NetManager::RequestGetMailRewards(ToText(mailId)); });
    }
}

void UI_Mail::TakeAll()
{
    std::vector<Ptr<MailData>> mails = PlayerSocial::Instance().GetMails(false);
    // Leaves just the mails with rewards, since MailsThatFit compares its result with the number
    // it was given.
    std::erase_if(mails, std::not_fn(&MailData::HoldsRewards));
    std::string ids;
    for (const int id : MailsThatFit(mails)) {
        // Ids 12 and 15 become "12,15,", with the comma kept after the last one.
        ids += ToText(id) + ",";
    }
    if (!ids.empty()) {
        Send([&] { NetManager::RequestGetMailRewards(ids); });
    }
}

/// Only the mails that were there when he was asked.
void UI_Mail::AskToDeleteAll()
{
    constexpr int kDeleteAll = 3307045;
    const std::vector<Ptr<MailData>> mails = PlayerSocial::Instance().GetMails(false);
    std::string question = Kit::Words(kDeleteAll);
    // The warning that untaken rewards vanish as well is added only when there are some, with the
    // number of such mails, not of rewards.
    if (const auto untaken = static_cast<int>(std::ranges::count_if(mails, &MailData::HoldsRewards)); untaken > 0) {
        question += "\n" + Kit::Words("[C93A52]有{0}封的奖励还没领，会一起消失！[-]", untaken);
    }
    const auto remove = [this, ids = MailIds(mails)] { Send([&] { NetManager::RequestDeleteMailList(ids); }); };
    Kit::Ask(question, { this, remove });
}
