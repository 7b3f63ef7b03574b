#pragma once

#include "screens/tutorial/guide/GuidePaths.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UI_BasicObj.h"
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

/// Shows one step of a guide above all screens, keeps touches from all but its target, and tells the guide when the
/// player has done it.
///
/// It follows its target from frame to frame. While that is missing or covered it first holds the player still, then
/// stands aside and offers to skip.
class NewbeeGuidePanel final : public UI_BasicObj {
public:
    static NewbeeGuidePanel& Make();

    void SetShowData(const DataNewbee2& row); // it is laid out in the next frame
    /// Only a frame round something that the player has to wait for.
    void ShowMask(bool blocks, const std::string& buttonPath);
    void Hide();
    /// The elephant leaves the yard to stand before the player, and goes back.
    void SpecialShow();
    void SpecialHide();

    const NewbeeGuide::GuideTarget& Target() const { return _allowed; }
    bool HasLostTarget() const;
    void FlashFinger();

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
    void ClickedTalk();
    void HandleEventClose();
    void RevealSkipButton();

    // NewbeeGuidePanel.Drawing.cpp
    void SetDrag();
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
