/*
 * Shows the steps of the hero's present talent stage and plays the progress after a study. The
 * request's callback compares the stage and step from before with those in LeadManager and, if
 * they differ, starts a routine that walks from the old step to the new one. While it runs,
 * _needDisplayDetail holds back further studying. A finished stage leads to a celebration, whose
 * callback draws the next stage and slides it in. Coins may change at other times, so their event
 * updates just the price and the mark on the next step.
 */
#include "screens/role/hero/DisplayRoleTalent.h"

#include "core/events/Player.h"
#include "core/events/Role.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerWallet.h"
#include "core/player/RolePowerChangeManager.h"
#include "engine/controls/ScrollView.h"
#include "engine/widget/Tween.h"
#include "features/HowType.h"
#include "features/role/LeadManager.h"
#include "features/role/RolePower.h"
#include "net/requests/ProfileRequests.h"
#include "screens/role/RoleLook.h"
#include "services/AudioManager.h"
#include "settings/UnitSettings.h"
#include "tables/role/RoleTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Kit.h"
#include "util/Random.h"

namespace {

constexpr int kTalentCoin = 78001;
enum TalentSound { kStepSound = 431029, kLastStepSound = 431030, kStudySound = 431035, kStageSound = 431037 };

AttributeDic BonusesOfStep(const DataRoleTalent& row, int index)
{
    // An index outside the list gives no bonuses, so callers needn't check it. The single entry is
    // wrapped in a list because Bonuses() takes a list of entries.
    return index >= 0 && index < std::ssize(row.attributeList)
        ? RoleLook::Bonuses({ row.attributeList[static_cast<size_t>(index)] })
        : AttributeDic();
}

bool CanPayNextStep() { return PlayerWallet::Instance().TalentCoin >= LeadManager::Instance().GetTalentNextCost(); }

/// Talents tell their values in full.
std::string LinesOfStep(const DataRoleTalent& row, int index)
{
    return RoleLook::BonusLines(BonusesOfStep(row, index), {});
}

// The view is shown before its tween restarts, since it may have been hidden until now.
void Replay(View view) { view.Show().Get<Tween>()->Restart(); }

}

void DisplayRoleTalent::Initialize()
{
    Ui("BT_Active").Click([this] { OnStudyClick(); });
    Ui("BT_Left").Click([this] { Kit::ScrollTo(Ui("Groups")); });
    Ui("BT_Right").Click([this] {
        // Places count from 0, so with 8 groups the last is 7.
        Kit::ScrollTo(Ui("Groups"), static_cast<int>(TableRoleTalent::Instance().talentDic.Size()) - 1);
    });
    Ui("BT_Overview").Click([this] { OnClickTotalPower(); });
}

void DisplayRoleTalent::OnClickTotalPower()
{
    RoleLook::PopBonuses(Box("FR_PowerView"), LeadManager::Instance().GetRoleAttributeDic(true, false, false));
}

void DisplayRoleTalent::OnShow()
{
    Listen(EID_PlayerBaseDataChanged, EventCallBack::Of<&DisplayRoleTalent::EventRefreshTalent>(this));
    // Just the price follows this event at once. A full Refresh() here would show the new step
    // before UpdateDetailTween() has played the way to it.
    Listen(EID_RoleTalentUpdate, EventCallBack::Of<&DisplayRoleTalent::ShowStudyPrice>(this));
    // Brings the steps back to their place, should an earlier slide have been left halfway.
    ResetBgChangeTween();
    Ui("Talk_Right").Hide();
    Ui("FR_SkillTip").Hide();
}

void DisplayRoleTalent::Refresh()
{
    const LeadManager& hero = LeadManager::Instance();
    ShowDetail(hero.talentStage, hero.talentStep);
    ShowBottomUI();
    ShowStudyPrice();
    ShowPowerAndTitle();
    ShowMyMode();
}

void DisplayRoleTalent::ShowMyMode()
{
    RoleLook::ShowFigure(Ui("FR_PlayerIcon/SP_RoleIcon"), LeadManager::Instance().currentClothesId);
}

/// The coins have changed, and with them whether the next step can be paid.
void DisplayRoleTalent::EventRefreshTalent()
{
    const LeadManager& hero = LeadManager::Instance();
    ShowStudyPrice();
    // Cells are named by their index, and the step counts those learnt: at step 3 the cells 0 to 2
    // are active and cell 3 is next. A full stage has no such cell, hence Optional().
    Ui("Steps").Optional(ToText(hero.talentStep)).Optional("SP_CanActive").Show(CanPayNextStep());
}

void DisplayRoleTalent::OnItemPress(View cell, std::string_view bonuses, bool pressed)
{
    // One tip serves all cells, so it is moved to the one that is pressed.
    Ui("FR_SkillTip").Show(pressed).Text(bonuses).GetNode().SetWorldPosition(cell.GetNode().WorldPosition());
}

void DisplayRoleTalent::ShowDetail(int stage, int step)
{
    constexpr std::string_view kGrounds[] = { "leaf-light", "sky-light", "honey-light" };
    const auto row = TableRoleTalent::Instance().GetCurData(stage, step);
    if (!Ui("FR_Up").Show(row != nullptr).Shown()) {
        return;
    }
    // The grounds repeat after three: bagId 1 is leaf, 2 sky, 3 honey, and 4 leaf again.
    Ui("FR_Up/SP_Ground").Tint(kGrounds[static_cast<size_t>(row->bagId - 1) % std::size(kGrounds)]);
    // A stage has as many cells as costs.
    Kit::FillRows(Ui("Steps"), static_cast<int>(row->costList.size()), [&](View cell, int index) {
        const std::string lines = LinesOfStep(*row, index);
        cell["FR_Active"].Show(index < step)["Icon"].Picture(row->iconName);
        cell["FR_NotActive"].Show(index >= step)["Icon"].Picture(row->iconName);
        cell["SP_CanActive"].Show(index == step && CanPayNextStep());
        // The ring stays hidden until UpdateDetailTween() replays it for a step just learnt.
        cell["FR_RingEffect"].Hide();
        cell["LB_Value"].Text(lines);
        // The handler captures the text by value, because `lines` ends with this turn of the loop.
        RoleLook::OnPress(cell, [this, cell, lines](bool down) { OnItemPress(cell, lines, down); });
    });
}

void DisplayRoleTalent::ShowBottomUI()
{
    const LeadManager& hero = LeadManager::Instance();
    const auto current = TableRoleTalent::Instance().GetCurData(hero.talentStage, hero.talentStep);
    // Without a current row the type is 0, which lets the choice below fall on the first rows for
    // types above 0.
    const int currentType = current ? current->talentType : 0;
    std::vector<const DataRoleTalent*> groups;
    int place = 0;
    for (const auto& [type, rows] : TableRoleTalent::Instance().talentDic) {
        const bool isCurrent = current && type == currentType;
        place = isCurrent ? static_cast<int>(groups.size()) : place;
        // A passed type is shown by its last row, a later one by its first, and the current one by
        // the row reached. With types 1, 2 and 3 and the hero in 2, that is the end of 1, the
        // present row and the start of 3, and `place` is 1.
        groups.push_back(isCurrent ? &*current : type < currentType ? rows.back() : rows.front());
    }
    Kit::Fill(Ui("Groups"), groups, [&](View cell, const DataRoleTalent* row) {
        cell["Icon"].Picture(row->iconName);
        cell["SP_Lock"].Show(row->talentType > currentType);
        cell["SP_Chosen"].Show(row->talentType == currentType);
        cell["LB_Level"].Text(Kit::Words(row->nameId));
    });
    Kit::ScrollTo(Ui("Groups"), place);
}

void DisplayRoleTalent::UpdateArrow()
{
    constexpr float kNearEnd = 0.05f;
    ScrollView& strip = *Ui("Groups")["Scrollview"].Get<ScrollView>();
    // Arrows make sense only when the content is wider than its window. Within 5% of an end the
    // arrow to that side goes away: at 0.03 just the right one shows.
    const bool scrolls = strip.ContentBounds().Size().x > strip.Window().Size().x;
    Ui("BT_Left").Show(scrolls && strip.DragAmount().x > kNearEnd);
    Ui("BT_Right").Show(scrolls && strip.DragAmount().x < 1 - kNearEnd);
}

void DisplayRoleTalent::ShowStudyPrice()
{
    const LeadManager& hero = LeadManager::Instance();
    // At the top there is no next step to pay, so both the button and the price go.
    const bool atTop = TableRoleTalent::Instance().IsMaxStageStep(hero.talentStage, hero.talentStep);
    Ui("BT_Active").Show(!atTop);
    RoleLook::ShowStock(
        Ui("FR_Price").Show(!atTop), kTalentCoin, PlayerWallet::Instance().TalentCoin, hero.GetTalentNextCost());
}

void DisplayRoleTalent::ShowPowerAndTitle()
{
    const LeadManager& hero = LeadManager::Instance();
    Ui("LB_Stage").Text(RoleLook::TalentName(hero.talentStage, hero.talentStep));
    Ui("FR_Power/LB_Num").Number(GetTalentPower());
}

int DisplayRoleTalent::GetTalentPower()
{
    const LeadManager& hero = LeadManager::Instance();
    // The talents' share is reckoned as a gain: from the hero's bonuses fetched with the first
    // flag off to those fetched by default.
    return RolePower::Gain(RolePower::Own(), &FormationData::leadAttributeDic,
        hero.GetRoleAttributeDic(false, true, true), hero.GetRoleAttributeDic());
}

void DisplayRoleTalent::OnStudyClick()
{
    constexpr int kTalentGuide = 6900;
    const LeadManager& hero = LeadManager::Instance();
    // A click during the animation is ignored; a second study would start another routine on the
    // same cells.
    if (_needDisplayDetail) {
        return;
    }
    if (!CanPayNextStep()) {
        OpenHow(HowType::RoleTalent);
        return;
    }
    // Stage, step and power are copied before sending. `hero` refers to the shared LeadManager,
    // which holds the new values by the time of the comparison. If nothing has changed, or the
    // page is hidden, no animation starts.
    const auto onStudied = [this, stage = hero.talentStage, step = hero.talentStep,
                               oldPower = PlayerPower::Instance().GetPlayerPower()] {
        const LeadManager& now = LeadManager::Instance();
        if (Ui().Shown() && (stage != now.talentStage || step != now.talentStep)) {
            Start(UpdateDetailTween(stage, step, oldPower));
        }
    };
    AudioManager::Instance().play(kStudySound);
    Send([&] { NetManager::RequestRoleTalentAdd({ this, onStudied }); });
    if (!PlayerTutorial::Instance().isNewbeeFinished(kTalentGuide)) {
        NewbeeGuide::Instance().SendStepToServer(kTalentGuide);
    }
}

// Plays one step per turn, half a second apart. From step 2 to 4 of the same stage, the turns show
// 3 and 4, and a third finds 5 beyond the hero's step, refreshes the page and talks. If the hero
// has left the stage, the turns run on to its full row and end with the celebration instead.
Routine DisplayRoleTalent::UpdateDetailTween(int stage, int step, int oldPower)
{
    constexpr float kInterval = 0.5f;
    _needDisplayDetail = true;
    for (bool more = true; more;) {
        co_await Seconds(kInterval);
        const LeadManager& hero = LeadManager::Instance();
        const TableRoleTalent& talents = TableRoleTalent::Instance();
        const auto row = talents.GetCurData(stage, ++step);
        const bool stageLeft = stage < hero.talentStage;
        // Ends the walk once it has passed the hero's step, or when the stage has no row for the
        // next one.
        if (!row || (!stageLeft && step > hero.talentStep)) {
            Refresh();
            Talk();
            break;
        }
        ShowDetail(stage, step);
        // After the very last step of the talents no further turn follows, and so no ring and no
        // talk.
        more = !talents.IsMaxStageStep(stage, step);
        if (more) {
            // `step` counts the learnt ones, so the newest cell is step - 1. This must come after
            // ShowDetail(), which hides the rings. The ring grows to full size for the step that
            // fills the stage and to 0.7 otherwise.
            const View ring = Ui("Steps")[ToText(step - 1)]["FR_RingEffect"];
            ring.Get<TweenScale>()->to = talents.IsCurDataFull(stage, step) ? Vec2 { 1, 1 } : Vec2 { 0.7f, 0.7f };
            Replay(ring);
        }
        for (const auto& [id, value] : BonusesOfStep(*row, step - 1)) {
            Kit::Say(RoleLook::Bonus(id, value, {}));
        }
        if (stageLeft && talents.IsCurDataFull(stage, step)) {
            ShowLevelDetail(*row);
            more = false;
        } else {
            // Going from 2 to 4, step 3 has the ordinary sound and step 4, where the hero now
            // stands, the closing one.
            AudioManager::Instance().play(more && step == hero.talentStep ? kLastStepSound : kStepSound);
        }
    }
    // Studying is possible again from here. The redraws below are needed for the endings that skip
    // Refresh(): the last step of the talents and a finished stage.
    _needDisplayDetail = false;
    ShowBottomUI();
    ShowStudyPrice();
    ShowPowerAndTitle();
    RolePowerChangeManager::Instance().ChangePower(PowerChangeType::RoleTalent, oldPower, false);
}

void DisplayRoleTalent::ShowLevelDetail(const DataRoleTalent& finished)
{
    const LeadManager& hero = LeadManager::Instance();
    const auto current = TableRoleTalent::Instance().GetCurData(hero.talentStage, hero.talentStep);
    // Without a row for the new stage there is nothing to compare with, and no celebration.
    if (!current) {
        return;
    }
    const View tips = Box("RoleTalentUp");
    tips["LB_Up"].Text(Kit::Words("天赋升至【{0}】", Kit::Words(current->nameId)));
    for (const auto& [node, row] : { std::pair(tips["FR_NodeLast"], &finished), { tips["FR_NodeNew"], &*current } }) {
        node["Icon"].Picture(row->iconName);
        node["LB_Level"].Text(Kit::Words(row->nameId));
    }
    // Tells what the stage's last step gave: with 5 costs, that is index 4.
    tips["LB_Attribute"].Text(LinesOfStep(finished, static_cast<int>(finished.costList.size()) - 1));
    AudioManager::Instance().play(kStageSound);
    // The steps still show the finished stage; the callback draws the new one.
    Kit::Celebrate(tips, { this, [this] { PlayBgChangeTween(); } });
}

void DisplayRoleTalent::ResetBgChangeTween()
{
    const View steps = Ui("FR_Slide");
    // The tween is stopped before the pose is reset, since a running one would move the steps away
    // again.
    steps.Get<Tween>()->SetEnabled(false);
    steps.GetNode().SetPose({}, 0);
}

void DisplayRoleTalent::PlayBgChangeTween()
{
    // The new stage is drawn first, so that it is what slides in.
    Refresh();
    Replay(Ui("FR_Slide"));
}

void DisplayRoleTalent::Talk()
{
    const Ints& lines = GameDefines::TalentTalkRandomArr;
    // With no lines set, the bubble stays hidden. The random number serves as an index, so it must
    // lie from 0 to one less than the count.
    if (!lines.empty()) {
        Ui("Label_Content")
            .Text(Kit::Words(lines[static_cast<size_t>(Util::RandomRange(static_cast<int>(lines.size())))]));
        Replay(Ui("Talk_Right"));
    }
}
