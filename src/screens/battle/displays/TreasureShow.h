#pragma once

#include "screens/battle/displays/BattleDisplay.h"

class DataTreasureSkill;

/// Before the first turn both heroes present the skills of their treasures; a cell stays for each while it lasts.
class TreasureShow final : public BattleDisplay {
public:
    void Open() override;
    void OnFrame() override { UpdateSkillInfo(); }

private:
    Node& Side(bool left) const;
    void EShowTreasureSkill(Maybe<EventParam> param);
    void Present();
    void EndPresentation();
    void InitTreasureSkill(bool left, std::vector<int> SkillList, int clothesId, int titleId);
    void FillCell(Node& cell, const DataTreasureSkill& row, bool left);
    static Routine DelayPlaySkillAni(Ref<Node> t, float delay);
    void EventTreasureSkillBuffEnd(Maybe<EventParam> param);
    void RemoveCell(bool left, int skillID);
    void ShowInfo(Maybe<Node> info);
    void UpdateSkillInfo();

    Ref<Node> _show;
    bool _presented = false; // the heroes come once; a tower's next floor only brings new cells
    Ref<Node> curShowSkillInfo;
    float skillInfoTimer = 0; // seconds left
};
