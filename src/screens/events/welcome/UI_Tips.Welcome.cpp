/*
 * Gives UI_Tips two pop-up frames: a questionnaire with its reward, and a greeting that lists
 * gifts. Opening gets the frame from TipFrame and fills it anew, while closing only looks for an
 * existing one and otherwise does nothing. How far the player has come with the questionnaires is
 * read from PlayerDaily on each opening and each click; their rewards and keys come from the
 * client config table.
 */
#include "screens/tips/UI_Tips.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerProfile.h"
#include "net/requests/MissionRequests.h"
#include "platform/QuilletSDKManager.h"
#include "screens/tips/TipFrame.h"
#include "settings/GameDefines.h"
#include "settings/ServiceSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/MoneyRate.h"

namespace {

/// Two questionnaires, one after the other. The publisher shows them, and tells the server when one is filled in.
class QuestionFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_Question";

    void Open()
    {
        const View frame = GetNode();
        Kit::Pop(frame);
        const PlayerDaily& me = PlayerDaily::Instance();
        // Taking the first reward moves the frame on to the second questionnaire, so from then on
        // the second answer decides the button's text.
        const bool answered = me.HasGetQuestAward ? me.HasAnswerQuest2 : me.HasAnswerQuest;
        frame["BT_Send"].Text(Kit::Words(answered ? "领取" : "填写")).Click([this] { onClickQuest(); });
        ShowQuestionItems();
    }

private:
    static constexpr uint32_t kRewardRow = 30042, kKeysRow = 30097;

    static std::string Setting(uint32_t id)
    {
        const auto row = TableClientConfig::Instance().GetData(id);
        return row ? row->value : "";
    }

    void ShowQuestionItems()
    {
        // Held in a local because GetItems is given only a view of the text.
        const std::string rewards = Util::CheckAwradStringMoneyRate(std::string_view(Setting(kRewardRow)));
        Kit::Fill(View(GetNode())["Grid"], TableItem::Instance().GetItems(std::string_view(rewards)),
            [](View cell, const auto& reward) { Kit::ShowItem(cell, static_cast<int>(reward.item->id), reward.num); });
    }

    void onClickQuest()
    {
        const PlayerDaily& me = PlayerDaily::Instance();
        // The states follow one another: first unanswered opens survey 0, answered claims its
        // reward, then survey 1 and its reward in the same way. Once both rewards are taken a
        // click does nothing. The claim request doesn't say which reward is meant.
        if (!me.HasAnswerQuest || (me.HasGetQuestAward && !me.HasAnswerQuest2)) {
            OpenSurvey(me.HasAnswerQuest ? 1 : 0);
            Hide();
        } else if (!me.HasGetQuestAward || !me.HasGetQuest2Award) {
            _claim.Send([] { NetManager::RequestGetQuestAward(); });
        }
    }

    static void OpenSurvey(size_t index)
    {
        const std::string& server = GameDefines::ServerIP_Port;
        // The callback has its own port, so the server's is cut off: "host:9000" becomes "host".
        // Without a colon find returns npos and substr keeps the whole text.
        GameDefines::QuestUrlCallBack = Format("http://{0}:8088/quest_callback", server.substr(0, server.find(':')));
        // The keys are views into this text, so it has to stay alive until the call below. An
        // index beyond the list passes an empty key.
        const std::string setting = Setting(kKeysRow);
        const auto keys = Text::SplitViews(setting, ',');
        QuilletSDKManager::Instance().QUILLET_SDK_WENJUANDIAOCHA(index < keys.size() ? keys[index] : "",
            ToText(PlayerProfile::Instance().ID), GameDefines::QuestUrlCallBack);
    }

    RequestGuard _claim;
};

/// Greets a player of the old game with what he was given.
class OldPlayerFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_OldPlayer";

    void Open(std::string_view roleName, std::initializer_list<int> gifts)
    {
        const View frame = GetNode(), main = frame["FR_Center/FR_Main"], rules = frame["FR_Center/FR_Rule"];
        Kit::Pop(frame);
        main["SP_BlankBgL/LB_PlayerName"].Literal(roleName);
        // Places count from 1 in the order of the list, so ShowOldPlayerFrame's order of diamond,
        // seed and banana decides which amount lands in which cell.
        for (int place = 1; const int count : gifts) {
            main["SP_BlankBgR"][Format("FR_Item_{0}/LB_Num", place++)].Text(Format("x{0}", count));
        }
        // Makes each page's link swap it for the other. The views are captured by value because
        // the clicks come after Open has returned.
        const auto link = [](View from, View to) {
            from["LB_BR"].Click([from, to] {
                from.Hide();
                to.Show();
            });
        };
        link(main, rules);
        link(rules, main);
        frame["BT_OK"].Click([this] { Hide(); });
    }
};

}

void UI_Tips::OpenQuestionUI() { TipFrame::Get<QuestionFrame>().Open(); }

void UI_Tips::CloseQuestion()
{
    if (const Maybe<QuestionFrame> frame = TipFrame::Find<QuestionFrame>()) {
        frame->Hide();
    }
}

void UI_Tips::ShowOldPlayerFrame(std::string_view roleName, int diamond, int seed, int banana)
{
    TipFrame::Get<OldPlayerFrame>().Open(roleName, { diamond, seed, banana });
}
