/*
 * Lets animals speak their scripted lines and keeps some small signs of the battle screen up to
 * date. The words come from one table and the speaker from the tutorial's, both looked up by turn.
 * A line said in TestMagic, or the closing of the peak fight's dialog, starts a short wait after
 * which that fight may be settled. The signs don't depend on the dialogs: they keep their own
 * little state, such as a tip hidden for a while or a running timer.
 */
#include "screens/battle/UI_BattleScene.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/bosses/BalloonStage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/BattleSeed.h"
#include "core/events/Battle.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/social/TalkTables.h"
#include "tables/stages/StageTables.h"
#include "tables/stages/TutorialStageTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/framework/UIHelp.h"
#include "util/text/Language.h"

namespace {

/// The animal that shoots next in the peak fight's script says the line of this turn. False when nobody does.
bool SayScriptedLine(bool own)
{
    GameManager& battle = Battle();
    const auto line = TableDialog::Instance().GetFightingOneDialog(GameConfige::stageID, battle.Turns());
    // The other side's speaker is taken from the row before: in turn 3 the own side asks for row 3
    // and the other side for row 2, while the words are those of turn 3 for both.
    const auto script = TableStageNewbee::Instance().GetStageNewbeeData(
        GameDefines::PeakFightStageId, battle.Turns() - (own ? 0 : 1));
    // A missing line or row leaves an empty list, so nobody speaks and the answer is false.
    for (const Ref<Node>& node : line&& script ? battle.Animals(own) : NodeList()) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (animal && animal->GetObjIndex().posID == (own ? script->attackerPosID : script->aiAttackerPosID)) {
            battle.AnimalTalk(animal, Util::GetLanguageStr(line->talkId));
            return true;
        }
    }
    return false;
}

Routine SettlePeakFight(float delay)
{
    constexpr int kLastTurn = 3;
    // Stage and turn are compared after the wait, so the turn reached by then decides.
    co_await Seconds(delay);
    // The first stage's guide waits for the same event, and would praise a victory in mid-battle.
    if (GameConfige::stageID == GameDefines::PeakFightStageId && Battle().Turns() == kLastTurn) {
        Tell(EID_NewbeeBattleAccount);
    }
}

}

// --- scripted lines

void UI_BattleScene::TestDialog(Maybe<EventParam> param)
{
    if (const Maybe<EventDialogParam> dialog = param.As<EventDialogParam>()) {
        if (dialog->isMyDialog) {
            PlayYourTurn();
        }
        SayScriptedLine(dialog->isMyDialog);
    }
}

void UI_BattleScene::TestMagic()
{
    // Kept in the class because the guide marks this prop as the target when its turn comes.
    createProp = Battle().InstatiatePropList().Get();
    if (SayScriptedLine(true)) {
        StartRoutine(SettlePeakFight(2));
    }
    PlayYourTurn();
}

void UI_BattleScene::ClosePeakFightDialog() { StartRoutine(SettlePeakFight(1)); }

// --- small signs

void UI_BattleScene::EventSetModeTipsActive(Maybe<EventParam> param)
{
    if (!param.As<EventSetModeTipsActiveWhenCaptureCamera>()->isOpen) {
        // The flag remembers that a tip was hidden here, so nothing is brought up that was not
        // showing before.
        if (std::exchange(tModeTipTempActive, false)) {
            tTip->SetActive(true);
        }
    } else if (tTip->Active()) {
        tModeTipTempActive = true;
        tTip->SetActive(false);
    }
}

void UI_BattleScene::ShowFairBalance() { tFairBalance->SetActive(true); }

void UI_BattleScene::OnClickFairBalance()
{
    constexpr float kShown = 5;
    // A negative timer means that the rule is folded away. A click then opens it and sets 5
    // seconds; a click while it is open closes it.
    const bool opens = fairBalanceTimer < 0;
    fairBalanceTimer = opens ? kShown : -1;
    tFairBalance->Find("FR_Rule")->Get<Tween>()->Play(opens);
}

/// The stage's grade, by how far the battle has gone beyond its rounds.
void UI_BattleScene::UpdateStageScore()
{
    const GameType type = GameConfige::_gameType;
    const bool counts = type == GameType::Stage_tree
        || (type == GameType::Stage_balloon && Battle().Balloons().CanBalloonStageChangeScore());
    if (const auto stage = counts ? TableStage::Instance()[static_cast<uint32_t>(GameConfige::stageID)] : nullptr) {
        // Two turns make a round, rounded up: 7 turns are 4 rounds, which under a limit of 5 gives
        // -1 and sprite "4". 15 turns are 8 rounds, 3 over, and give "2".
        const int over = (Battle().Turns() + 1) / 2 - stage->scoring_limit;
        UIHelp::UpdateSprite(tClass.Get(), "icon", over < 0 ? "4" : over <= 2 ? "3" : over <= 5 ? "2" : "1");
    }
}
