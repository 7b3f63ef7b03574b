#pragma once

#include "ui/kit/Page.h"

/// The tree of guild skills, and studying the chosen one.
class GuildSkillPage final : public Page {
public:
    void OnFrame() override;

private:
    enum StudyType { kForDiamonds = 1, kForGold };
    using Way = bool (GuildSkillPage::*)(); // to study; false when nothing could be studied
    static constexpr int kFirstSkill = 11; // a place: its column in the tens, its row in the ones

    void Initialize() override;
    void OnOpen() override { _selectSkillKey = kFirstSkill; }
    void OnShow() override;
    void Refresh() override;
    void OnHide() override;
    void UpdateSkillTree();
    void OpenSkillDetail();
    void ShowStudyTimes();
    /// A tap studies once, holding twice a second.
    void BindStudy(View button, Way way);
    bool GoldStudy();
    bool DiamondStudy();
    bool Study(StudyType type);
    void RefreshGuildSkillStudyMultiple(Maybe<EventParam> param);
    static Routine DelayDestoryTweenPrefab(View copy);

    int _selectSkillKey = kFirstSkill;
    Way _skillPressType = nullptr; // of the button that is held
    float _skillPressTime = 0;
    bool _isSkillPressed = false; // holding has studied, so letting go doesn't
};
