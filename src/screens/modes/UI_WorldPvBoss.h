/*
 * Declares the world boss screen, which joins the Screen base for UUID_WorldPvBoss with
 * WorldBossSchedule. Its members are grouped by the source file named above them: one group has
 * the panel's life cycle and the display of the boss, the other has the start, skip and buy
 * handling. Both groups belong to one class and so share the private fields at the end.
 */
#pragma once

#include "base/DateTime.h"
#include "ui/kit/Screen.h"
#include "ui/widgets/ProgressAnimation.h"

#include "features/modes/boss/WorldBossSchedule.h"
#include "net/Forward.h"

/// The boss that all players fight, each day within its hours.
class UI_WorldPvBoss final : public Screen<UUID_WorldPvBoss>, public WorldBossSchedule {
public:
    // --- boss/UI_WorldPvBoss.cpp
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override;
    void OnHide() override;
    void OnPanelClose() override;
    void OnFrame() override;
    void Refresh() override;

private:
    void CheckOtherBattleState();
    void ShowPlayers(const ActionResult& reply);
    void UpdateTicks();
    void ShowBossHp();
    void ShowBossHurt();
    void ShowAchieveRedPoint();
    void RefreshMyWorldBossData();
    void ShowBossInfo(int id);
    void UpdateEffect();
    void ShowServers();
    void EventSimpleInfomation(Maybe<EventParam> param);

    // --- boss/UI_WorldPvBoss.Fight.cpp
    void UpdateStartTime();
    void ShowSkipInfo();
    void showRedPointLimitCount();
    void RefreshSkipSetting();
    void SaveSkip();
    void onClickSkip();
    void onClickStart();
    void onClickBuy();
    void StartGame();

    ProgressAnimation _progressAnimation;
    DateTime _BloodCd; // when the bar last moved
    std::vector<std::string> _serverNameList;
    int weekId = 0; // the boss that is drawn
    bool _isOtherBoss = false;
    bool _sweeps = false;
};
