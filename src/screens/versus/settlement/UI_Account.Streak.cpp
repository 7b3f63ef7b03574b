/*
 * Shows what a row of wins brings at the end of a battle. IsShowGGL runs on an event and lets the
 * scratch card appear only in the arcade, while its calendar event runs and today's streak is
 * within the target. GuaGuaLeAward reads the steps from a client setting and claims a card that
 * has been reached, noting the claim in EventData's sendManage, which UI_Account::OnPanelOpen
 * clears. The two routines first let the result's own animations pass.
 */
#include "screens/versus/settlement/UI_Account.h"

#include "core/player/PlayerDaily.h"
#include "engine/widget/Tween.h"
#include "features/events/EventData.h"
#include "net/requests/PowerRankRequests.h"
#include "screens/account/UI_Get.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Calendar.h"
#include "ui/kit/Kit.h"
#include "util/text/ServerText.h"

namespace {

constexpr float kGainStarDelay = 1.5f;

std::string StreakSetting(uint32_t id)
{
    const auto row = TableClientConfig::Instance().GetData(id);
    return row ? row->value : "";
}

}

void UI_Account::IsShowGGL()
{
    if (Calendar::Runs(EEventType::ScratchCard) && GameConfige::_gameType == GameType::Arcade
        && PlayerDaily::Instance().TodayArcadeStreakWin <= EventData::Instance().GetGGLWinTarget()) {
        GuaGuaLeAward();
    }
}

/// The scratch card that the arcade's streak is on its way to; it is claimed once the streak is there.
void UI_Account::GuaGuaLeAward()
{
    constexpr uint32_t kCardsRow = 10167; // "wins,count;…"
    constexpr int kStreakOfNeeded = 450606;
    const auto cards = ServerText::Entries(StreakSetting(kCardsRow), 2);
    if (cards.empty()) {
        return;
    }
    const PlayerDaily& player = PlayerDaily::Instance();
    const auto next = static_cast<size_t>(std::max(player.TodayWinStreakGetScratchCardIndex, 0));
    // The index may lie past the last card once all are claimed: with three cards and an index of
    // 3 the last card is still shown, but the check of next against the size below then prevents
    // another claim. A negative index counts as 0.
    const auto& card = cards[std::min(next, cards.size() - 1)];
    const int streak = player.ToadyAcradeWinStreak_ScratchCard;
    const View frame = Ui("FR_GuaGuaLe").Show();
    Kit::FillRows(frame["FR_Bar"], card[0], [streak](View pip, int index) { pip["SP_Value"].Show(index < streak); });
    frame["LB_Target"].Text(Kit::Words(kStreakOfNeeded, streak, card[0]));
    frame["FR_Item_0/LB_Num"].Text(Format("x{0}", card[1]));
    if (streak >= card[0] && next < cards.size()) {
        EventData::Instance().sendManage = true;
        NetManager::RequestGetTodayWinStreakScratchCard();
    }
}

Routine UI_Account::showThreeWinAward(int winsToday)
{
    constexpr int kWins = 3, kWinsToGo = 20162;
    const int item = winsToday == kWins ? 80022 : 80012;
    const int count = NumberOr(StreakSetting(winsToday == kWins ? 11005 : 11006));
    // This makes 3 seconds in all. lightStar waits 2.5, so when both start together the star
    // lights up half a second before the reward is filled in.
    co_await Seconds(kGainStarDelay + 1.5f);
    const View frame = Ui("9_GainStars").Show();
    RestartTweensBelow(frame["gold_icon"].GetNode());
    frame["Label_num"].Text(Format("x{0}", count));
    frame["Label_count"].Text(Kit::Words(kWinsToGo, 0, kWins));
    co_await Seconds(0.8f);
    if (const Maybe<UI_Get> rewards = UI_Get::Instance()) {
        rewards->ShowReward(item, count);
        // The view is captured by value because the routine has ended by the time the player
        // closes the rewards.
        rewards->SetOnClose([frame] { frame.Hide(); });
    }
}

Routine UI_Account::lightStar(int idx)
{
    co_await Seconds(kGainStarDelay + 1);
    const View frame = Ui("9_GainStars").Show();
    Pop(frame[Format("SP_Star{0}", idx)].Show().GetNode());
    frame.Get<TweenRotation>()->Restart();
    AudioManager::Instance().play(AudioFile::leg03);
}

int UI_Account::BoxColorId(std::string_view chestId)
{
    constexpr std::pair<std::string_view, int> kColors[] = { { "1001", 2 }, { "1002", 3 }, { "1003", 4 }, { "1004", 5 },
        { "1005", 4 }, { "1006", 5 }, { "1008", 6 }, { "1009", 4 } };
    const auto found = std::ranges::find(kColors, chestId, &std::pair<std::string_view, int>::first);
    // Ids are compared as text, and one without an entry gets 1: "1005" gives 4, "1007" gives 1.
    return found != std::end(kColors) ? found->second : 1;
}
