#pragma once

#include "ui/kit/Page.h"

/// The tree of guild skills, and studying the chosen one.
class GuildSkillPage final : public Page {
public:
    void OnFrame() override;

private:
    enum StudyType { kNoStudy, kForDiamonds, kForGold };
    static constexpr int kFirstSkill = 11; // a place: its column in the tens, its row in the ones

    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void OpenSkillDetail();
    void ShowStudyTimes();
    void BindStudy(View button, StudyType type);
    /// False when nothing could be studied.
    bool Study(StudyType type);
    void RefreshGuildSkillStudyMultiple(Maybe<EventParam> param);
    Routine HideMultiple();

    int _selectSkillKey = kFirstSkill;
    StudyType _skillPressType = kNoStudy; // of the button that is held
    float _skillPressTime = 0;
    bool _isSkillPressed = false; // holding has studied, so letting go doesn't
    int _multiplesShown = 0;
};
