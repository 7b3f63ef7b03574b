/*
 * Presents the server's dice rolls on a ring of sixteen squares. Roll only sends the request; the
 * reply comes in through UpdateDiceGrid, which makes isStop false, works out the rewards and the
 * end square and starts playAnimation. That throws the dice, lets the walk run for the right
 * number of sixteenths and calls Arrive, which shows the rewards or opens a game. While isStop is
 * false no new roll is sent and a synchronised start point doesn't move the figure; Rest makes it
 * true again.
 */
#include "screens/events/dice/ZillionaireView.h"

#include "core/events/Events.h"
#include "core/events/Player.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerStages.h"
#include "engine/effect/Animator.h"
#include "engine/widget/Label.h"
#include "features/role/LeadManager.h"
#include "net/ActionParam.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/FestivalRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/account/UI_Get.h"
#include "screens/events/dice/DiceStops.h"
#include "screens/events/dice/WaitAnimation.h"
#include "services/AudioManager.h"
#include "tables/events/CalendarTables.h"
#include "tables/role/RoleTables.h"
#include "tables/stages/ForestTables.h"
#include "ui/kit/Boxes.h"
#include "util/goods/Costs.h"

namespace {

constexpr int kTenDice = 10, kFaces = 6;

/// What a damaged reply claims beyond a die's faces would keep the figure walking for ever.
int FaceOf(const DiceGrid& grid) { return std::clamp(grid.Step, 1, kFaces); }

// Takes the first entry alone and merges it by item, so two squares with 5 of the same item give
// one entry of 10. An entry without both item and count is passed over.
void AddFirstAward(std::vector<PlayerStages::RewardData>& rewards, const IntLists& award)
{
    if (award.empty() || award[0].size() < 2) {
        return;
    }
    const auto known = std::ranges::find(rewards, award[0][0], &PlayerStages::RewardData::item_id);
    if (known == rewards.end()) {
        rewards.push_back({ award[0][0], award[0][1] });
    } else {
        known->num += award[0][1];
    }
}

}

ZillionaireView::ZillionaireView(Component& host, View view)
    : SubView(nullptr, view, {})
    , _host(host)
{
}

int ZillionaireView::SubViewType() const { return EEventType::Zillionaire; }

Maybe<Label> ZillionaireView::GetTimeLabel() { return View(_host.GetNode())["FR_Right/LB_Time"].Get<Label>(); }

void ZillionaireView::Init()
{
    const View screen = _host.GetNode();
    FR_Mora = screen["an_center/FR_Mora"];
    FR_QA = screen["an_center/FR_Q&A"];
    FR_RandomPoint = screen["FR_RandomPoint"];
    FR_Mora.GetNode().GetOrAdd<RockPaperScissorsView>();
    FR_QA.GetNode().GetOrAdd<AnswerView>();
    _walk = Ui("FR_Maze").Get<Animator>().Get();
    Ui("BT_One").Click([this] { Roll(1); });
    // While a roll is being shown this button hurries the walk instead.
    Ui("BT_Ten").Click([this] { isStop ? Roll(kTenDice) : SpeedUp(); });
    Ui("FR_Mask/BT_QuickPlay").Click([this] { SpeedUp(); });
}

void ZillionaireView::OnPanelOpen()
{
    Listen(EID_RandomQuestion, [this](Maybe<EventParam> param) { OpenRandomQuestion(param); });
    Listen(EID_SyncStartDicePoint, [this](Maybe<EventParam>) { UpdateStartDicePoint(); });
    for (const EventID event : { EID_PlayerBaseDataChanged, EID_UpdateGoodData }) {
        Listen(event, [this](Maybe<EventParam>) { refreshDice(); });
    }
    // Comes before UpdateStartDicePoint, which leaves the figure alone until Arrive has made
    // isStop true.
    if (!isStop && !_presentation.Running()) {
        Arrive(); // a screen that covered the board has cut the walk short
    }
    refreshDice();
    UpdateStartDicePoint();
    const auto worn = static_cast<uint32_t>(std::max(1, LeadManager::Instance().currentClothesId));
    if (const auto clothes = TableRoleClothes::Instance()[worn]) {
        Ui("FR_Maze/people/SP_PlayerIcon").Picture(clothes->paintingName);
    }
}

void ZillionaireView::OnPanelClose()
{
    // Rest makes isStop true as well, so the next opening doesn't take the stopped roll for one
    // that Arrive must finish.
    _presentation.Stop();
    Rest();
    FR_Mora.Hide();
    FR_QA.Hide();
}

bool ZillionaireView::CheckRunning() const
{
    constexpr int kEventIsOver = 3307004;
    if (!Config()) {
        Kit::Say(Kit::Words(kEventIsOver));
    }
    return Config() != nullptr;
}

void ZillionaireView::Roll(int dice)
{
    constexpr int kTooFewDice = 3306612, kRanking = 1;
    if (!CheckRunning() || !isStop) {
        return;
    }
    if (!Util::EnoughCostByType(EMoneyType::DiceCoin, dice)) {
        Kit::Say(Kit::Words(kTooFewDice));
        return;
    }
    if (Send([dice] { NetManager::RandomMoveGrids(dice == kTenDice); })) {
        NetManager::GetRankActivity(SubViewType(), kRanking, false);
        QoDataAnalyticsManager::Instance().OnTAEvent(
            "foresttreasure_use_ticket", { { "ticket_id", EMoneyType::DiceCoin }, { "ticket_num", dice } });
    }
}

void ZillionaireView::SpeedUp()
{
    constexpr float kHurry = 10;
    // The speed is 0 while the figure stands, also under the tumbling dice; raising it then would
    // start the walk too early.
    if (_walk->Speed() > 0) {
        _walk->SetSpeed(kHurry);
    }
}

void ZillionaireView::refreshDice()
{
    RefreshCostInfo("BT_One", PlayerBag::Instance().DiceCoin(), 1);
    RefreshCostInfo("BT_Ten", PlayerBag::Instance().DiceCoin(), kTenDice);
}

void ZillionaireView::RefreshCostInfo(std::string_view parentName, int current, int max)
{
    // With 7 of 10 the 7 is coloured, with 10 of 10 it is plain.
    Ui(Format("{0}/FR_Cost/LB_Num", parentName))
        .Text(Format(current < max ? "[FF6E97]{0}[-]/{1}" : "{0}/{1}", current, max));
}

void ZillionaireView::UpdateStartDicePoint()
{
    if (isStop) {
        // Point 1 gives position 0 and point 16 gives -1, which SetCurStartTime can take.
        SetCurStartTime(PlayerEvents::Instance().DiceStartPoint % kGrids - 1);
    }
}

void ZillionaireView::SetCurStartTime(int position)
{
    // Position 0 lies two sixteenths into the animation, at 0.125. The remainder brings a walk
    // past the end round again: position 18 gives 20 % 16 = 4, so 0.25. Speed 0 then holds the
    // figure there.
    _walk->Play("Animaition_ForestMove", static_cast<float>((position + 2) % kGrids) * WaitAnimation::kTick);
    _walk->SetSpeed(0);
}

Maybe<const DataEvent17ForestQA> ZillionaireView::Question(int index) const
{
    const auto event = Config();
    if (!event) {
        return nullptr;
    }
    const auto questions = TableEvent17ForestQA::Instance().GetConfig(event->TypeId, event->Group);
    // The index is a position in the event's list, not a question's id; outside the list the
    // result is null.
    return index >= 0 && index < std::ssize(questions) ? questions[static_cast<size_t>(index)] : nullptr;
}

std::vector<PlayerStages::RewardData> ZillionaireView::RewardsOf(const DiceGirdListParam& roll) const
{
    std::vector<PlayerStages::RewardData> rewards;
    const auto event = Config();
    if (!event) {
        return rewards;
    }
    for (const DiceGrid& grid : roll.DiceGrids) {
        // A ten-roll gets the full prize of a quiz or mora square without playing. A single roll
        // adds nothing for them here, and the empty list is what lets Arrive open the game.
        if (grid.AwardId == DiceGrid::kQuiz) {
            if (const auto question = Question(grid.RandomEventId); question && roll.IsTen) {
                AddFirstAward(rewards, question->YesAward);
            }
        } else if (grid.AwardId == DiceGrid::kMora) {
            if (const auto game = TableEvent17ForestMora::Instance().getConfig(event->TypeId, event->Group);
                game && roll.IsTen) {
                AddFirstAward(rewards, game->WinAward);
            }
        } else if (const auto plain
            = TableEvent17ForestProbability::Instance().GetConfig(grid.AwardId, event->TypeId, event->Group)) {
            AddFirstAward(rewards, plain->Award);
        }
    }
    return rewards;
}

void ZillionaireView::UpdateDiceGrid(Maybe<EventParam> param)
{
    const auto roll = param.As<DiceGirdListParam>();
    if (!roll) {
        return;
    }
    // Without squares there is no walk to show, so the figure is just set down.
    if (roll->DiceGrids.empty()) {
        UpdateStartDicePoint();
        return;
    }
    _presentation.Stop();
    isStop = false;
    // Rewards and end square have to be in place before the routine starts, as Arrive reads them.
    // Only a list of one square sets _stop.
    _rewardDatas = RewardsOf(*roll);
    _stop = roll->DiceGrids.size() == 1 ? std::optional(roll->DiceGrids.front()) : std::nullopt;
    Ui("FR_Mask").Show(roll->IsTen);
    _presentation = _host.Start(playAnimation(*roll));
    if (roll->IsTen) {
        Kit::Say(Kit::Words("已自动完成事件，并获得全额奖励"));
    }
}

// Takes roll by value, because the coroutine runs on after UpdateDiceGrid has returned and a
// reference could dangle.
Routine ZillionaireView::playAnimation(DiceGirdListParam roll)
{
    constexpr float kDiceSeconds = 2; // they tumble for one and lie for one
    int sum = 0;
    for (const DiceGrid& grid : roll.DiceGrids) {
        sum += FaceOf(grid);
    }
    // From StartPoint 14, start is 13, drawn at 15 sixteenths. A 5 makes way 5 and the end
    // position 18, drawn at 4 sixteenths; IsReset would add one square.
    const int start = roll.StartPoint % kGrids - 1, way = sum + (roll.IsReset ? 1 : 0);
    SetCurStartTime(start);
    ThrowDice(roll, sum);
    co_await Seconds(kDiceSeconds);

    FR_RandomPoint.Hide();
    _walk->SetSpeed(1);
    WaitAnimation walk(_walk, static_cast<float>(way) * WaitAnimation::kTick);
    while (walk.MoveNext()) {
        co_await NextFrame();
    }
    // The wait ends only once the animation is past its mark, and at tenfold speed it can be well
    // past, so the figure is set exactly on its square and halted.
    SetCurStartTime(start + way);
    Arrive();
}

void ZillionaireView::ThrowDice(const DiceGirdListParam& roll, int sum)
{
    constexpr int kOneDieSound = 431040, kTenDiceSound = 431041;
    FR_RandomPoint.Show().Get<Animator>()->Play("Animaition_ForestRandom");
    AudioManager::Instance().play(roll.IsTen ? kTenDiceSound : kOneDieSound);
    FR_RandomPoint["FR_One"].Show(!roll.IsTen);
    FR_RandomPoint["FR_Ten"].Show(roll.IsTen);
    FR_RandomPoint["FR_Bg/LB_Main"].Text(Kit::Words("点数 [FFD800]{0}[-]", sum));
    const View dice = FR_RandomPoint[roll.IsTen ? "FR_Ten" : "FR_One"];
    // Dice beyond the rolled ones are hidden, and DiceGrids[i] is read only for a die that is
    // shown.
    for (size_t i = 0; i < dice.GetNode().ChildCount(); ++i) {
        if (const View die = *dice.GetNode().Child(i); die.Show(i < roll.DiceGrids.size()).Shown()) {
            die["offset_z/SP_FinalPoint"].Picture(Format("touzi{0}", FaceOf(roll.DiceGrids[i])));
        }
    }
}

void ZillionaireView::Arrive()
{
    Rest();
    // After several dice _stop is empty and kind is 0. _stop is read again only when kind has
    // matched.
    const int kind = _stop ? _stop->AwardId : 0;
    if (const auto display = UI_Get::Instance(); display && !_rewardDatas.empty()) {
        display->ShowReward(_rewardDatas, true);
    } else if (kind == DiceGrid::kMora) {
        OpenMora();
    } else if (const auto question = kind == DiceGrid::kQuiz ? Question(_stop->RandomEventId) : nullptr) {
        FR_QA.Get<AnswerView>()->Open(*question);
    }
}

void ZillionaireView::Rest()
{
    isStop = true;
    FR_RandomPoint.Hide();
    Ui("FR_Mask").Hide();
}

void ZillionaireView::OpenMora() { FR_Mora.Get<RockPaperScissorsView>()->Open(); }

void ZillionaireView::OpenRandomQuestion(Maybe<EventParam> param)
{
    const auto drawn = param.As<RandomQuestionParam>();
    // Here the id picks the table's row directly, unlike in Question; an unknown id opens nothing.
    if (const auto question = drawn ? TableEvent17ForestQA::Instance()[static_cast<uint32_t>(drawn->Id)] : nullptr) {
        FR_QA.Get<AnswerView>()->Open(*question);
    }
}
