/*
 * Leads from a won tower floor to the next one. A battle reset reports the floor to the server; on
 * success the panel appears with the rewards, and a routine behind it takes the old battle down,
 * builds the new one and hides its right side. Then a click is awaited, which reveals the enemies,
 * starts the battle's opening and removes the panel. If the report fails, the player chooses
 * between another try and leaving.
 */
#include "screens/battle/displays/TowerFloorChange.h"

#include "app/MainScene.h"
#include "battle/Shorthand.h"
#include "core/events/Battle.h"
#include "engine/effect/Animator.h"
#include "engine/object/Layers.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Sprite.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/Request.h"
#include "services/ParticleManager.h"
#include "settings/GameConfige.h"
#include "tables/modes/TrialTables.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Boxes.h"
#include "util/Messages.h"
#include "util/goods/Costs.h"
#include "util/goods/ItemLook.h"
#include "util/text/FixedText.h"

namespace {

int CurrentFloor() { return TrialTowerManager::Instance().CurrentBatttleID; }

void LeaveTower()
{
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    MakePtr<MainScene>(UIID_TrialTower)->Load();
}

void FadeRightSide(float alpha, float seconds)
{
    for (const Ref<ATKAndDamage>& part : Battle().RightATKList()) {
        part->needToBeAlpha = alpha;
        part->ALPHA_CHANGE_DURATION = seconds;
    }
}

// A reward is a pair of item id and amount, so {5, 20} shows item 5 with "x20". A shorter list
// makes at() throw.
void FillFloorReward(Node& cell, const Ints& reward)
{
    const auto item = TableItem::Instance()[static_cast<uint32_t>(reward.at(0))];
    Util::SetItemIcon(*cell.Find("SP_ItemIcon")->Get<Sprite>(), item->icon);
    UIHelp::UpdateSpriteColor(cell, "SP_ItemFrame", Util::GetQualityColor(item->itemColor));
    UIHelp::UpdateSpriteColor(cell, "SP_ItemBg", Util::GetQualityColor(item->itemColor));
    UIHelp::UpdateLabelText(cell, "LB_Num", "x" + Util::PetMoneyConvert(reward.at(1)));
}

}

void TowerFloorChange::Open()
{
    _autoAccount = Child("an_center/FR_AutoAccount");
    tSpecial = Child("an_bl/FR_Special");
    tSpecial->SetActive(GameConfige::_gameType == GameType::Stage_Trial_Tower);
    if (!tSpecial->Active()) {
        return;
    }
    ShowRule();
    Listen<&TowerFloorChange::EventBattleReset>(EID_BattleReset);
    const auto goOn = [this] {
        // The flag is taken with the first click, so a second one can't start the routine again,
        // and clicks before the next floor is built do nothing.
        if (std::exchange(_awaitsClick, false)) {
            Start(DelayOnClickTowerAccount());
        }
    };
    Click(*_autoAccount->Find("LB_Contine"), { this, goOn });
}

void TowerFloorChange::ShowRule()
{
    constexpr float kLastWithNumber = 4; // of the kinds of rule
    if (const auto row = TableTrial::Instance()[static_cast<uint32_t>(CurrentFloor())]) {
        const Floats& rule = row->special_rules;
        // The size is tested before the entries are read. A rule {2, 30} puts 30 into the words,
        // while {5, 30} shows them as they are.
        const bool hasNumber = rule.size() > 1 && rule[0] >= 1 && rule[0] <= kLastWithNumber;
        const std::string words(Util::FixedText(row->rules_des));
        UIHelp::UpdateLabelText(tSpecial.Get(), "LB_Property", hasNumber ? Format(words, rule[1]) : words);
        UIHelp::UpdateLabelText(tSpecial.Get(), "Label", Util::FixedText(row->specialName));
    }
}

void TowerFloorChange::EventBattleReset()
{
    ReportFloor();
    // Logged here and not in ReportFloor, which may run several times for the same floor.
    NetManager::LogTrialTower(CurrentFloor() - 1, true);
}

/// The server takes a floor only once, so it may be told of it again.
void TowerFloorChange::ReportFloor()
{
    // The current floor is already the next one: at 8, floor 7 was won.
    const int won = CurrentFloor() - 1;
    const auto askAgain = [this] {
        // Shared by both callbacks, as they run after this function has returned. The button sets
        // it and the closing callback reads it.
        const Ptr<bool> again = MakePtr<bool>(false);
        const auto onClosed = [this, again] { *again ? ReportFloor() : LeaveTower(); };
        Util::ShowMessageYesNo(TipType::OkayAndCancel, Kit::Words("这一层的胜利还没能记下。现在离开，之后也会自动补报"),
            Kit::Words("再试一次"), Kit::Words("离开无尽试炼"), [again] { *again = true; }, { this, onClosed });
    };
    const auto goOn = [this, won] {
        UIHelp::SetAllChildActive(Child("an_center/combos"), false); // they would stick out behind it
        _autoAccount->SetActive(true);
        _autoAccount->Get<Animator>()->SetTrigger("play");
        Start(DelayOnTowerAccountOver());
        ShowRewards(won);
    };
    NetManager::SendTrialTowerResult(won, true, ForReply({ this, goOn }), { this, askAgain });
}

void TowerFloorChange::ShowRewards(int floor)
{
    constexpr int kMinute = 60;
    // A copy, so that the extra reward added below doesn't end up in the table.
    IntLists rewards = TableTrial::Instance()[static_cast<uint32_t>(floor)]->award;
    // Taking the extra reward empties it, so it can't show again on the next floor. Fewer than two
    // entries can't fill a cell and are dropped.
    if (const Ints extra = std::exchange(GameConfige::TianYunAwardArr, {}); extra.size() >= 2) {
        rewards.push_back(extra);
    }
    UIHelp::FillGrid(*_autoAccount->Find("FR_Win/grid_reward"), rewards, FillFloorReward);
    Node& rates = *_autoAccount->Find("grid_speed");
    UIHelp::SetAllChildActive(rates, false);
    int place = 0;
    for (const Ints& rate : TrialTowerManager::Instance().GetSweepAwardByTime(kMinute, CurrentFloor())) {
        // Slots are numbered from 1. Rates beyond the last slot are skipped, and unused slots stay
        // hidden.
        if (const Maybe<Node> shown = rates.Find(Format("FR_Res_{0}", ++place))) {
            shown->SetActive(true);
            UIHelp::UpdateSprite(shown, "SP_Icon", TableItem::Instance()[static_cast<uint32_t>(rate.at(0))]->icon);
            UIHelp::UpdateLabelText(shown, "LB_Num", Format(Util::FixedText("+{0}/分钟"), rate.at(1)));
        }
    }
    rates.Get<Grid>()->Reposition();
}

Routine TowerFloorChange::DelayOnTowerAccountOver()
{
    // Gives the panel time to play in before the battle behind it is replaced.
    co_await Seconds(0.83f);
    Battle().TakeDown(true);
    Battle().Init();
    Battle().SetGameState(GameState::Null);
    _hidden.clear();
    // The layers must be noted before the next line overwrites them, and after Init, as they
    // belong to the new formation.
    Battle()._rightRoot->Walk([this](Node& node) { _hidden.emplace_back(node, node.Layer()); });
    Battle()._rightRoot->SetLayer(Layers::Number("CannotSee"), true);
    FadeRightSide(0, 0.01f);
    // Set last, so a click can't reveal a formation that isn't hidden yet.
    _awaitsClick = true;
}

Routine TowerFloorChange::DelayOnClickTowerAccount()
{
    constexpr int kAppears = 335; // effect
    _autoAccount->Get<Animator>()->SetTrigger("play2");
    FadeRightSide(1, 1);
    for (const auto& [node, layer] : _hidden) {
        // Nodes destroyed while the panel was open are passed over.
        if (node) {
            node->SetLayer(layer, true); // with what it has got since; those below follow
        }
    }
    Battle().SetGameState(GameState::PlayingStartAnimation);
    ParticleManager::Instance().CreateParticleEffect(*Battle()._rightRoot, kAppears, false, false, true);
    // The label still shows the rule of the floor before, so it is filled again for the current
    // one.
    ShowRule();
    UIHelp::UpdateLabelText(
        GetNode(), "an_tl/FR_HeadStage/LB_Stage", Format(Util::FixedText("第{0}层"), CurrentFloor()));
    // Leaves the closing animation and the one-second fade time to finish before the panel is
    // switched off.
    co_await Seconds(1);
    _autoAccount->SetActive(false);
}
