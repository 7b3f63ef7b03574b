/*
 * Gives the coop screens their common parts: difficulty names and buttons, reward grids and player
 * cards. AskForCard only sends a request; the card appears when a screen hands the later event to
 * ShowCard.
 */
#include "screens/modes/coop/CoopViews.h"

#include "core/player/PlayerProfile.h"
#include "features/modes/P2VEData.h"
#include "features/social/Event_SimpleInfomation.h"
#include "net/requests/FriendRequests.h"
#include "screens/tips/UI_Tips.h"
#include "settings/ModeSettings.h"
#include "tables/modes/CoopBossTables.h"
#include "ui/kit/Kit.h"

std::string CoopViews::DifficultyName(int difficulty)
{
    constexpr int kEasy = 3200036;
    // The names have consecutive text ids: 1 gives 3200036, 2 gives 3200037. The clamp keeps a
    // level outside the range from picking some other text.
    return Kit::Words(kEasy + std::clamp(difficulty, 1, P2VEData::kHardest) - 1);
}

int CoopViews::NextDifficulty(int stageID)
{
    return std::min(P2VEData::kHardest, P2VEData::Instance().passDic.Get(stageID) + 1);
}

size_t CoopViews::CreatReward(int stageID, View awardGrid, int difficulty, size_t most)
{
    IntLists awards = Table2VEBattleStage::Instance().GetAward(stageID, difficulty);
    // The min keeps resize from padding a short list with empty rewards. The count returned is the
    // number shown, by which the room decides on its slide button.
    awards.resize(std::min(awards.size(), most));
    Kit::ShowItems(awardGrid, awards);
    return awards.size();
}

void CoopViews::ShowDifficulties(View buttons, int chosen, int passed, Callback<int> choose)
{
    for (int n = 1; n <= P2VEData::kHardest; ++n) {
        const View button = buttons[Format("BT_Difficult_{0}", n)];
        button.Picture(n == chosen ? "ui-btn" : n <= passed + 1 ? "ui-btn-teal" : "ui-btn-grey");
        button.Text(DifficultyName(n)).Click([choose, n] { choose(n); });
        button["SP_Seleted"].Show(n == chosen);
    }
}

void CoopViews::AskForCard(int playerId)
{
    constexpr int kCard = 2; // how another player is shown
    if (playerId == PlayerProfile::Instance().ID) {
        Kit::OpenProfile(playerId);
    } else if (playerId > 0 && playerId != GameDefines::P2VERobotID) {
        NetManager::RequestWatchOtherPlayerInfo(playerId, "", kCard);
    }
}

void CoopViews::ShowCard(Maybe<EventParam> param)
{
    // An event of another type, or one without info, is ignored.
    if (const auto card = param.As<Event_SimpleInfomation>(); card && card->info) {
        UI_Tips::Instance()->ShowPlayerSimpleInfomation(*card, nullptr);
    }
}
