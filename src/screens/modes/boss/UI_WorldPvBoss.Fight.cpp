/*
 * Handles the start of a world boss fight: the button and counters, the choice between fighting
 * and sweeping, buying further fights and the start itself. UpdateStartTime redraws all of this
 * from the current state, after a change as well as on the screen's ticks. A click on start leads
 * either to buying or to StartGame, which checks its conditions before it asks the server. The
 * choice to sweep lives in _sweeps and goes to the server through SaveSkip.
 */
#include "screens/modes/UI_WorldPvBoss.h"

#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPurchases.h"
#include "features/HowType.h"
#include "features/modes/boss/WorldBossData.h"
#include "net/ActionParam.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/ProfileRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "tables/modes/WorldBossTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Kit.h"
#include "util/battle/BattleStart.h"
#include "util/text/ServerText.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kPlaysBoss = 46; // one of the player's settings; off: he sweeps
constexpr int kPricesSetting = 20163; // of today's further fights, one after another

}

void UI_WorldPvBoss::UpdateStartTime()
{
    constexpr int kLeft = 530518, kClosed = 530519, kOpensIn = 530520, kSweep = 530521, kFight = 530522;
    const bool here = IsStart();
    Ui("BT_Start").Show(here).Text(Kit::Words(_sweeps ? kSweep : kFight));
    Ui("BT_Wait").Show(!here).Text(Kit::Words(kClosed));
    Ui("FR_Times/BT_Add").Show(here);
    // While the boss is here the label counts fights; otherwise it counts down to the opening,
    // which is why it needs redrawing every second.
    Ui("FR_Times/Label")
        .Text(here ? Kit::Words(kLeft, FightsLeft(), FreeFights())
                   : Kit::Words(kOpensIn, Util::GetTime03Simple03(ToInt(GetStartTime().TotalSeconds()))));
    ShowSkipInfo();
    showRedPointLimitCount();
}

void UI_WorldPvBoss::ShowSkipInfo() { Ui("BT_Skip").Show(IsStart())["SP_Gou"].Show(_sweeps); }

void UI_WorldPvBoss::showRedPointLimitCount() { Ui("BT_Start").Dot(HasRedPointLimitCount()); }

void UI_WorldPvBoss::RefreshSkipSetting()
{
    const Dict<int, bool>& settings = PlayerPurchases::Instance().PopGiftDict;
    // The setting says that he plays, the field that he sweeps, so it is negated here and again in
    // SaveSkip. A player who never set it fights.
    _sweeps = !settings.Get(kPlaysBoss, true);
    UpdateStartTime();
}

void UI_WorldPvBoss::SaveSkip() { NetManager::ChangeSettings(kPlaysBoss, !_sweeps); }

/// Sweeping can always be switched off: it may be left over from another day.
void UI_WorldPvBoss::onClickSkip()
{
    constexpr int kFightFirst = 530527;
    if (!_sweeps && PlayerEvents::Instance().WorldPvBossHighHurt < 1) {
        Kit::Say(Kit::Words(kFightFirst));
        return;
    }
    // Changes the field alone; the server learns of it when the screen is hidden or closed.
    _sweeps = !_sweeps;
    UpdateStartTime();
}

void UI_WorldPvBoss::onClickStart()
{
    if (IsStart()) {
        IsMax() ? onClickBuy() : StartGame();
    }
}

void UI_WorldPvBoss::onClickBuy()
{
    constexpr int kQuestion = 530517, kSoldOut = 530526, kMostBought = 10, kBought = 20006;
    const Ints prices = ServerText::Numbers(Setting(kPricesSetting), ',', true);
    const auto bought = static_cast<size_t>(PlayerEvents::Instance().WorldPvBossBuyFightCount);
    // The number already bought is the index of the next price. With prices 20, 40 and 60, one
    // bought means 40 and three mean sold out. The list's length is the limit; kMostBought just
    // appears in the message.
    if (bought >= prices.size()) {
        Kit::Say(Kit::Words(kSoldOut, kMostBought));
        return;
    }
    const auto buy = [this, price = prices[bought]] {
        // Checked when the player agrees, not when he is asked, so it sees the diamonds he owns at
        // that moment.
        if (Kit::Owned(Kit::kDiamonds) < price) {
            OpenHow(HowType::Diamond);
            return;
        }
        Send([] { NetManager::RequestDevilResult([](Ptr<ActionResult>) { Kit::Say(Kit::Words(kBought)); }); });
    };
    Kit::Ask(Kit::Words(kQuestion, prices[bought]), { this, buy });
}

/// A fight is spent only when it can take place, and takes place only when the server has granted it.
void UI_WorldPvBoss::StartGame()
{
    static constexpr int kFightFirst = 530527, kSwept = 530530;
    const WorldBossData& data = WorldBossData::Instance();
    const int boss = WeekId(), rank = data.OwnRank();
    // A ranked player's best comes from his line in the ranking, whose ranks count from 1; others
    // use the stored best damage.
    const int best = rank > 0 ? data.PersonRankList[static_cast<size_t>(rank - 1)].BestScore
                              : PlayerEvents::Instance().WorldPvBossHighHurt;
    if (!TableWorldBossStage::Instance().GetData(static_cast<uint32_t>(boss))) {
        Kit::Say(Kit::Words("首领还没有来"));
        return;
    }
    // Sweeping hands in the earlier best as the result, so there must be one.
    if (_sweeps && best < 1) {
        Kit::Say(Kit::Words(kFightFirst));
        return;
    }
    // Runs once the server replies, after StartGame has returned, so it holds copies. A later
    // change of _sweeps doesn't affect this fight.
    const auto fight = [boss, best, sweeps = _sweeps](Ptr<ActionResult>) {
        QoDataAnalyticsManager::Instance().OnTAEvent("world_boss_battle_end",
            { { "boss_id", boss }, { "leader_id", PlayerEvents::Instance().FirstData->leader },
                { "is_mopping_up", !sweeps } });
        // A sweep reports its result at once and never loads the battle scene.
        if (sweeps) {
            NetManager::RequestDevilBattleResult(
                best, true, [best](Ptr<ActionResult>) { Kit::Say(Kit::Words(kSwept, best)); });
        } else {
            Util::LoadWorldBossScene(boss);
        }
    };
    Send([&] { NetManager::RequestDevilBattle(fight); });
}
