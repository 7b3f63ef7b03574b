/*
 * Counts the coins earned by kills in a ranked battle and shows them on the piggy icon. Open takes
 * the sum so far from the wallet and listens for kills if the bank collects; each kill then sends
 * a coin flying, whose callback adds the award and redraws the label. The sum here serves the
 * display and isn't written back to the wallet.
 */
#include "screens/battle/displays/PiggyCoins.h"

#include "battle/BattleEvents.h"
#include "battle/bosses/MovingBomb.h"
#include "battle/camera/CameraManager.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/GameManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerWallet.h"
#include "engine/widget/Tween.h"
#include "net/requests/StageRequests.h"
#include "settings/GameConfige.h"
#include "ui/framework/UIHelp.h"
#include "util/goods/Costs.h"
#include "util/text/Language.h"

void PiggyCoins::Open()
{
    const bool collects = PlayerEvents::Instance().PiggyRestTimes() >= 1 && !GameConfige::isReplay()
        && GameConfige::_gameType == GameType::Rank;
    tPiggy = Child("an_br/SP_PiggyIcon");
    tPiggy->SetActive(collects);
    _UI_CurBattleSumPiggyAward = PlayerWallet::Instance().EverydayBattleBuffAwardMoney;
    RefreshPiggyLabel();
    const Maybe<GameManager> battle = GameManager::Instance();
    if (battle) {
        // Told in either case, so the tally also learns when nothing is collected.
        battle->Tally().OpenPiggy(collects);
    }
    if (battle && collects) {
        NetManager::RequsetSyncEverydayBattleMission();
        Listen<&PiggyCoins::EventShowAnimalDeathMoneyAward>(EID_ShowAnimalDeathMoneyAward);
    }
}

void PiggyCoins::EventShowAnimalDeathMoneyAward(Maybe<EventParam> param)
{
    constexpr float kArc = 120; // design pixels
    const EventShowAnimalDeathMoneyAwardParam& kill = *param.As<EventShowAnimalDeathMoneyAwardParam>();
    // The award is copied into the callback, since the reference to the event's data may no longer
    // be valid when the coin lands.
    const auto arrive = [this, award = kill.award] {
        _UI_CurBattleSumPiggyAward += award;
        RestartTweensBelow(*tPiggy);
        RefreshPiggyLabel();
    };
    Node& coin = Child("BananaGetPrefab").Copy(&GetNode());
    coin.SetActive(true);
    // The kill's place is on the field and the icon's in the interface, so the start is converted
    // first. The arc is scaled likewise: at a world scale of 0.5, 120 design pixels become 60.
    coin.Add<MovingBomb>().StartMove(CameraManager::Instance().GetWorldPosToWguiWorldPos(kill.pos),
        tPiggy->WorldPosition(), { this, arrive }, true, kArc * GetNode().WorldScale().y);
}

void PiggyCoins::RefreshPiggyLabel()
{
    constexpr int kTimesLeft = 450316; // language text
    const PlayerEvents& player = PlayerEvents::Instance();
    UIHelp::UpdateLabelText(
        tPiggy.Get(), "LB_TimeLeft", Format(Util::GetLanguageStr(kTimesLeft), player.PiggyRestTimes()));
    UIHelp::UpdateLabelText(tPiggy.Get(), "LB_BananaNum", Util::PetMoneyConvert(_UI_CurBattleSumPiggyAward));
    UIHelp::UpdateLabelText(tPiggy.Get(), "LB_Max", ToText(player.RequestFinishPiggyTimes));
}
