/*
 * Shows both sides' beasts with their supporters and power gauges. Open just finds the two panels
 * and listens; the start of the game fills them in through InitBeastSkill. Power events do not
 * draw anything themselves: they restart a timer, and OnFrame moves the gauge towards the
 * manager's current value within a second. ShowPower draws each step and then calls
 * OnBeastStateChange, which decides whether the panel beats.
 */
#include "screens/battle/displays/BeastPanels.h"

#include "battle/BattleEvents.h"
#include "battle/abilities/BeastBattleManager.h"
#include "core/events/Battle.h"
#include "engine/effect/Animator.h"
#include "engine/object/Clock.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Label.h"
#include "engine/widget/Tween.h"
#include "features/BeastInfo.h"
#include "settings/GameConfige.h"
#include "tables/collections/BeastTables.h"
#include "ui/framework/UIHelp.h"
#include "util/goods/ItemLook.h"
#include "util/text/FixedText.h"

namespace {

constexpr std::string_view kKnowsWaiting = "BeastWaitNewbee"; // a preference
constexpr int kMostBeastStars = 5;
constexpr float kRingPerPower = 0.19f / 100;

bool BeastsMayWait()
{
    return GameConfige::_gameType == GameType::Stage_tree || GameConfige::_gameType == GameType::Stage_balloon;
}

void ShowBeastQuality(Node& beast, int quality)
{
    // Frames stand in order of quality, starting at 4: quality 6 lights FR_XR alone. A value below
    // 4 or above 9 lights none.
    int own = 4;
    for (const std::string_view frame : { "FR_SR", "FR_SSR", "FR_XR", "FR_XR+", "FR_XXR", "FR_XXR+" }) {
        UIHelp::SetActive(beast, frame, quality == own++);
    }
}

void ShowSupportBeast(Node& cell, int slot, bool left)
{
    const Maybe<const DataBeastDetail> row = BeastBattleManager::RowAt(slot, left);
    cell.SetActive(static_cast<bool>(row));
    if (!row) {
        return;
    }
    UIHelp::UpdateSprite(cell, "", row->beastSmallIcon);
    ShowBeastQuality(cell, row->quality);
    Node& stars = *cell.Find("FR_Star");
    for (size_t i = 0; i < stars.ChildCount(); ++i) {
        // Lights as many stars as the beast has: with 3, children 0 to 2 show. The grid is laid
        // out afterwards, once it is settled which stars are visible.
        stars.Child(i)->SetActive(static_cast<int>(i) < BeastBattleManager::BeastAt(slot, left)->star);
    }
    stars.Get<Grid>()->Reposition();
}

}

void BeastPanels::Open()
{
    Of(true).node = Child("an_tl/FR_BeastLeft");
    Of(false).node = Child("an_tr/FR_BeastRight");
    Listen<&BeastPanels::EventGameStart>(EID_GameStart);
    Listen<&BeastPanels::EBeastPowerChanged>(EID_BeastPowerChanged);
    Listen<&BeastPanels::EventBeastAttack>(EID_BeastAttack);
}

void BeastPanels::EventGameStart()
{
    InitBeastSkill(true);
    InitBeastSkill(false);
}

void BeastPanels::InitBeastSkill(bool left)
{
    Node& panel = *Of(left).node;
    const Maybe<const DataBeastDetail> row = BeastBattleManager::RowAt(BeastBattleManager::kMainSlot, left);
    // A side without a main beast hides its panel, and OnFrame then skips it.
    panel.SetActive(static_cast<bool>(row));
    if (!row) {
        return;
    }
    Node& main = *panel.Find("SP_MainBeast");
    UIHelp::UpdateSprite(main, "FR_BeastTween/SP_MainBeast", row->beastIcon);
    UIHelp::UpdateSprite(main, "FR_Wait/SP_MainBeast", row->beastIcon);
    UIHelp::UpdateLabelText(main, "LB_Name", Util::FixedText(row->beastName));
    main.Find("LB_Name")->Get<Label>()->SetColor(Util::GetQualityColor(row->quality));
    ShowBeastQuality(main, row->quality);
    for (int star = 1; star <= kMostBeastStars; ++star) {
        // Unlike the supporters, the main beast has one picture per number of stars, so 3 stars
        // show FR_Star_3 and nothing else.
        UIHelp::SetActive(main, Format("FR_Star_{0}", star),
            star == BeastBattleManager::BeastAt(BeastBattleManager::kMainSlot, left)->star);
    }
    // The hint marks the player's own beast in stages where it may wait, until OnClickBeast has
    // stored the preference.
    UIHelp::SetActive(main, "FR_WaitNewbee", left && BeastsMayWait() && !Preferences::HasKey(kKnowsWaiting));
    Click(main, { this, [this, left] { OnClickBeast(left); } });
    // Cell numbers are one behind the slots: SP_Beast_1 shows slot 2 and SP_Beast_2 slot 3.
    ShowSupportBeast(*panel.Find("SP_Beast_1"), 2, left);
    ShowSupportBeast(*panel.Find("SP_Beast_2"), 3, left);

    // Must be set before ShowPower, which prints it in the label and leads to the comparison for
    // readiness.
    Of(left).powerNeed = row->powerNeed;
    // One unit of width stands for one point of power, here and in ShowPower.
    UIHelp::UpdateSpriteWidth(panel, "FR_Bar/SP_BarBg", row->powerNeed);
    // The ring's background reaches 0.01 beyond a full gauge: a need of 100 fills 0.20 of the
    // circle, and the colour on top ends at 0.19.
    UIHelp::UpdateFillAmount(
        panel, "FR_Bar/FR_ProgressRing/SP_BarRingBg", static_cast<float>(row->powerNeed) * kRingPerPower + 0.01f);
    ShowPower(left, 0);
    BeastBattleManager& beasts = BeastBattleManager::Instance();
    (left ? beasts.leftPanel : beasts.rightPanel) = panel;
}

// --- waiting

void BeastPanels::OnClickBeast(bool left)
{
    if (!left || !BeastsMayWait()) { // in stages the player has the left side
        return;
    }
    // A reference into the manager, so flipping it changes the battle's own setting and not a
    // copy.
    bool& waits = BeastBattleManager::Instance().Waits(left);
    waits = !waits;
    Preferences::SetInt(kKnowsWaiting, 1);
    UIHelp::SetActive(Of(left).node.Get(), "SP_MainBeast/FR_WaitNewbee", false);
    OnBeastStateChange(left);
}

void BeastPanels::OnBeastStateChange(bool left)
{
    const Panel& panel = Of(left);
    const bool waits = BeastBattleManager::Instance().Waits(left);
    // Compares the power shown, not the real one, so the panel starts beating when the gauge has
    // visibly filled up.
    const bool ready = !waits && panel.shownPower == panel.powerNeed;
    UIHelp::SetActive(panel.node.Get(), "SP_MainBeast/FR_Wait", waits);
    panel.node->Get<TweenScale>()->SetEnabled(ready);
    // The beat can stop at any size, so the scale is reset.
    if (!ready) {
        panel.node->SetScale(1);
    }
}

// --- the gauge

void BeastPanels::EBeastPowerChanged(Maybe<EventParam> param)
{
    Panel& panel = Of(param.As<EventBeastPowerChanged>()->bLeft);
    panel.beastTimer = 0;
    // The new run starts from what is on display. If the gauge is halfway from 40 to 100, it goes
    // on from 70 without a jump.
    panel.lastBeastPower = panel.shownPower;
}

void BeastPanels::EventBeastAttack(Maybe<EventParam> param)
{
    const EventBeastAttacked& attack = *param.As<EventBeastAttacked>();
    GetNode().Get<Animator>()->SetTrigger(attack.bLeft ? "leftattack" : "rightattack");
    if (attack.isSkill) {
        // Keeps the particles for one second; UpdateBeast switches them off.
        Of(attack.bLeft).glowTimer = 1;
        UIHelp::SetActive(Of(attack.bLeft).node.Get(), "SP_MainBeast/Particle_Skill", true);
    }
}

void BeastPanels::OnFrame()
{
    for (const bool left : { true, false }) {
        // The node is empty before Open, hence the first check.
        if (Of(left).node && Of(left).node->Active()) {
            UpdateBeast(left);
        }
    }
}

void BeastPanels::UpdateBeast(bool left)
{
    Panel& panel = Of(left);
    if (panel.beastTimer >= 0) {
        // Capped at 1, so the last step lands exactly on the target, after which -1 marks the
        // timer idle. The target is read anew in each frame, so a change on the way is picked up.
        panel.beastTimer = std::min(panel.beastTimer + Clock::Delta(), 1.f);
        const auto power = static_cast<float>(BeastBattleManager::Instance().Power(left));
        ShowPower(left, ToInt(std::lerp(static_cast<float>(panel.lastBeastPower), power, panel.beastTimer)));
        panel.beastTimer = panel.beastTimer < 1 ? panel.beastTimer : -1;
    }
    if (panel.glowTimer > 0 && (panel.glowTimer -= Clock::Delta()) <= 0) {
        UIHelp::SetActive(panel.node.Get(), "SP_MainBeast/Particle_Skill", false);
    }
}

void BeastPanels::ShowPower(bool left, int power)
{
    Panel& panel = Of(left);
    panel.shownPower = power;
    Node& bar = *panel.node->Find("FR_Bar");
    // The bar is hidden at 0 and not merely drawn with no width.
    UIHelp::SetActive(bar, "SP_Bar", power > 0);
    UIHelp::UpdateSpriteWidth(bar, "SP_Bar", std::max(0, power));
    UIHelp::UpdateFillAmount(
        bar, "FR_ProgressRing/SP_BarRingBg/SP_BarRingColor", static_cast<float>(power) * kRingPerPower);
    UIHelp::UpdateLabelText(bar, "LB_Progress", Format("{0}/{1}", power, panel.powerNeed));
    // Has to follow the assignment of shownPower, from which readiness is worked out.
    OnBeastStateChange(left);
}
