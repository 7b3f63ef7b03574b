#pragma once

#include "screens/tutorial/guide/GuidePaths.h"
#include "tutorial/GuidePanel.h"
#include "ui/kit/View.h"

enum class NewbeeGuidanceType : int {
    Invalid,
    Talk,
    ButtonClick,
    TalkAndClick,
    ButtonScale,
    Drag,
    ClickNotForce,
    DONOTHING,
    PlayAnimation,
    PlayDialog,
    ShowAreaAndTalk,
};

/// It follows its target from frame to frame. While that is missing or covered it first holds the player still, then
/// stands aside and offers to skip.
class NewbeeGuidePanel final : public GuidePanel {
public:
    void SetShowData(const DataNewbee2& row) override;
    void ShowMask(bool blocks, const std::string& buttonPath) override;
    void Hide() override;
    void SpecialShow() override;
    void SpecialHide() override;

    const NewbeeGuide::GuideTarget& Target() const override { return _allowed; }
    bool HasLostTarget() const override;
    void FlashFinger() override;

    void OnCreate() override;
    void OnFrame() override;

private:
    using Kind = NewbeeGuidanceType;

    View Ui(std::string_view name) const { return View(GetNode())[name]; }
    bool AsksForClick() const;
    void LayOut();
    void StartDialog() const;
    void FollowTarget();
    bool IsReachable(Node& target) const;

    // NewbeeGuidePanel.Input.cpp
    void BindInput();
    bool HandleHitCheck(Vec2 world) const;
    void HandleUICameraInput(Maybe<EventParam> param);
    bool EndsByTap() const;
    void ClickedTalk();
    void HandleEventClose();
    void EndWithClickOn(Ref<Node> target);
    void RevealSkipButton();

    // NewbeeGuidePanel.Drawing.cpp
    void SetDrag();
    View TalkBox() const;
    void SetTalk();
    void SetTrainProgress();
    bool IsAreaByTable() const;
    Rect SetMaskWithoutOpAreaRect();
    void SetOpAreaRect();
    void SetFingerPoint(Vec2 point);
    void SetButtonScale();

    Maybe<const DataNewbee2> _rcd;
    Kind _kind = Kind::Invalid; // until the step is laid out
    GuidePaths::Resolved _paths;
    Ref<Node> _target; // while it can be reached
    NewbeeGuide::GuideTarget _allowed;
    Rect _valid_area; // where presses get through
    bool isShowMask = false;
    bool _pause_game = false;
    bool _clickedAnyPos = false;
    float _shownFor = 0, _missingFor = 0, _stepTimer = 0; // seconds; the last since the first press
};
