/*
 * Keeps the player's mail box in step with the server. 2018 replaces the whole box, and the other
 * messages change single mails or several at once. Handlers write to PlayerSocial first and then
 * send events, so that listeners find the new state when they look. Except for 2021, which merely
 * marks a mail as read, they send both EID_UpdateMails and EID_TodayGiveFreeMoneyCountsChanged.
 * Lists of ids travel as text and are turned into numbers by ServerText::Numbers.
 */
#include "families/MailMessages.h"
#include "core/events/Social.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "features/social/chat/SocialEvents.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "util/text/ServerText.h"

namespace {

/// "item,count;item,count". A bad entry costs neither the others nor the mail.
std::vector<PlayerSocial::MailData::MailReward> MailRewards(std::string_view text)
{
    // For "101,5;x,3;102" the result is the single reward of item 101 with count 5: "x" is no
    // number, and "102" has no count beside it. An empty text gives no rewards.
    std::vector<PlayerSocial::MailData::MailReward> rewards;
    for (const std::string_view entry : Text::SplitViews(text, ';')) {
        const auto parts = Text::SplitViews(entry, ',');
        if (const auto item = parts.size() >= 2 ? ParseNumber<int>(parts[0]) : std::nullopt) {
            // A count that cannot be read does not drop the entry; NumberOr supplies a value in
            // its place. Parts after the second are ignored.
            rewards.push_back({ .itemID = *item, .count = NumberOr(parts[1]) });
        }
    }
    return rewards;
}

// Builds the parameter of EID_UpdateMails. It names either one mail or several; callers pass 0 as
// `one` when no single mail is meant.
Ptr<EventParam> MailsChanged(int one, std::vector<int> several = {})
{
    auto param = MakePtr<EventParam_UpdateMail>();
    param->deletedMail = one;
    param->deletedMailList = std::move(several);
    return param;
}

/// The whole box.
struct Action2018 final : Message<Action2018, 2018> {
    static constexpr Field Mail[]
        = { { "mail_id", Int32 }, { "title", String }, { "msg", String }, { "mail_send_time", Int64 },
              { "mail_is_saw", Int32 }, { "mail_rewards_str", String }, { "mail_from", String } };
    static constexpr Field Taken[] = { { "mail_id", Int32 }, { "mail_hasGet", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Mail }, { "Children_2", List, Taken } };

    void Apply(const ActionResult& reply) override
    {
        // The reply holds the complete box, so mails that are missing from it have to disappear
        // here.
        PlayerSocial::Instance().ClearMails();
        for (const ActionResult& mail : reply.GetList("Children_1")) {
            // Designated initializers have to follow the order in which MailData declares its
            // members. HasGetAward is left out because it comes in the second list.
            PlayerSocial::Instance().UpdateMail({ .mailID = mail.Get<int>("mail_id"),
                .mailRewards = MailRewards(mail.Get<std::string>("mail_rewards_str")),
                .mailSendTime = mail.Get<int64_t>("mail_send_time"),
                .mailReaded = mail.Get<int>("mail_is_saw") == 1,
                .mailTitle = mail.Get<std::string>("title"),
                .mailMsg = mail.Get<std::string>("msg"),
                .mailFrom = mail.Get<std::string>("mail_from") });
        }
        // Has to run after the first loop, since the flags are set on mails that were stored
        // there. A flag for a mail that is not in the box is skipped.
        for (const ActionResult& taken : reply.GetList("Children_2")) {
            if (const auto mail = PlayerSocial::Instance().GetMailData(taken.Get<int>("mail_id"))) {
                mail->HasGetAward = taken.Get<int>("mail_hasGet");
            }
        }
        SendEvent(EID_TodayGiveFreeMoneyCountsChanged);
        // Neither an id nor a list: the box changed as a whole, and no particular mail is named.
        SendEvent(EID_UpdateMails, MailsChanged(0));
    }
};

/// One mail is deleted.
struct Action2019 final : Message<Action2019, 2019> {
    static constexpr Field Request[] = { { "mail_id", Int32 } };
    static constexpr Field Reply[] = { { "mail_id", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        PlayerSocial::Instance().DeleteMail(reply.Get<int>("mail_id"));
        // Sent after the deletion, and it still carries the id, by which a listener can find its
        // own entry for the mail.
        SendEvent(EID_UpdateMails, MailsChanged(reply.Get<int>("mail_id")));
        SendEvent(EID_TodayGiveFreeMoneyCountsChanged);
    }
};

/// The rewards of some mails are taken.
struct Action2020 final : Message<Action2020, 2020> {
    static constexpr Field Request[] = { { "mail_id", String } };
    static constexpr Field Reply[] = { { "mail_id", String } };

    void Apply(const ActionResult& reply) override
    {
        // One reply can cover several mails, which is why mail_id is a text here and a number in
        // 2019 and 2021.
        const std::vector<int> ids = ServerText::Numbers(reply.Get<std::string>("mail_id"));
        for (const int id : ids) {
            PlayerSocial::Instance().UpdateHasGetAwardMail(id);
            // Taking the rewards counts as reading, so the mail is marked without a separate 2021.
            PlayerSocial::Instance().ReadedMail(id);
        }
        // Here the list in the event names the mails whose rewards were just taken.
        SendEvent(EID_UpdateMails, MailsChanged(0, ids));
        SendEvent(EID_TodayGiveFreeMoneyCountsChanged);
    }
};

/// A mail was read.
struct Action2021 final : Message<Action2021, 2021> {
    static constexpr Field Request[] = { { "mail_id", Int32 } };
    static constexpr Field Reply[] = { { "mail_id", Int32 } };

    void Apply(const ActionResult& reply) override { PlayerSocial::Instance().ReadedMail(reply.Get<int>("mail_id")); }
};

/// Several mails are deleted.
struct Action5050 final : Message<Action5050, 5050> {
    static constexpr Field Request[] = { { "deleteMailList", String } };
    static constexpr Field Reply[] = { { "mail_id", String } };

    // Callers hand over a vector of ids, while the request field is a text, so the ids are joined
    // first. Ids 3 and 7 become "3,7,", with a comma after the last one too. An empty vector sends
    // an empty text.
    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override
    {
        std::string ids;
        for (const int id : actionParam.Get<std::vector<int>>("deleteMailList")) {
            ids += ToText(id) + ",";
        }
        Message::SendParameter(writer, { { "deleteMailList", ids } });
    }

    void Apply(const ActionResult& reply) override
    {
        // The deletions follow the ids in the reply and not those requested, so the box loses what
        // the server names.
        const std::vector<int> ids = ServerText::Numbers(reply.Get<std::string>("mail_id"));
        for (const int id : ids) {
            PlayerSocial::Instance().DeleteMail(id);
        }
        SendEvent(EID_UpdateMails, MailsChanged(0, ids));
        SendEvent(EID_TodayGiveFreeMoneyCountsChanged);
    }
};

}

void AddMailMessages(ActionFactory& factory)
{
    factory.Add<Action2018, Action2019, Action2020, Action2021, Action5050>();
}
