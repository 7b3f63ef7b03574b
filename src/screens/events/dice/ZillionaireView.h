#pragma once

#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "engine/object/Routine.h"
#include "features/events/dice/DiceParams.h"
#include "ui/bases/SubView.h"

#include <optional>

class Animator;
class DataEvent17ForestQA;

/// The board itself. The server has rolled, moved the figure and paid out when its reply comes; this shows it: the
/// dice tumble, the figure walks, and its square gives a reward or starts a game.
class ZillionaireView final : public SubView {
public:
    static constexpr int kGrids = 16;

    /// The presentation runs on `host`.
    ZillionaireView(Component& host, View view);

    int SubViewType() const override;
    void Init() override;
    void OnPanelOpen() override;
    void OnPanelClose() override;
    Maybe<Label> GetTimeLabel() override;

    /// No roll is being shown.
    bool IsStop() const { return isStop; }
    /// When it is false, the player has been told that the event is over.
    bool CheckRunning() const;
    void UpdateDiceGrid(Maybe<EventParam> param);

private:
    void Roll(int dice);
    void SpeedUp();
    void refreshDice();
    void RefreshCostInfo(std::string_view parentName, int current, int max);
    void UpdateStartDicePoint();
    /// Sets the figure down and lets it stand.
    void SetCurStartTime(int position);

    std::vector<PlayerStages::RewardData> RewardsOf(const DiceGirdListParam& roll) const;
    Maybe<const DataEvent17ForestQA> Question(int index) const;
    Routine playAnimation(DiceGirdListParam roll);
    void ThrowDice(const DiceGirdListParam& roll, int sum);
    void Arrive();
    void Rest();
    void OpenMora();
    void OpenRandomQuestion(Maybe<EventParam> param);

    Component& _host;
    View FR_Mora, FR_QA, FR_RandomPoint;
    Ref<Animator> _walk;
    RoutineHandle _presentation;
    bool isStop = true;
    std::vector<PlayerStages::RewardData> _rewardDatas; // of the roll that is being shown
    std::optional<DiceGrid> _stop; // where a single roll ends
};
