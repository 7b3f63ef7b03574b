/*
 * Runs one guide step from its table row to its end. SetShowData only stores the row; the first
 * frame with nothing passing over the display lays it out, and later frames follow the target or
 * pulse it. A stored row with _kind still Invalid means that the layout is due, so Hide has to
 * reset both together. Steps that ask for a click look their target up again each frame, and the
 * light, the press area and the allowed paths follow from that. The step ends through
 * HandleEventClose, which hands control back to the guide.
 */
#include "screens/tutorial/guide/NewbeeGuidePanel.h"

#include "app/GameRoot.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Tween.h"
#include "net/NetManager.h"
#include "screens/account/UI_Get.h"
#include "screens/tips/LoadingCurtain.h"
#include "screens/tips/UI_Tips.h"
#include "screens/tutorial/story/DialogTips.h"
#include "tables/missions/TutorialTables.h"
#include "ui/framework/UIFactory.h"
#include "util/Shortcuts.h"
#include "util/text/Language.h"

namespace {

/// Some steps are marks of a new player's progress.
void JudgeUploadLogToServer(uint32_t step)
{
    // First step, last step, name. Only the two ends send a mark: 10001 sends
    // "Point04_02Relax_IN", 10003 the same with "OUT", and 10002 nothing. Stretches may overlap,
    // so the loop runs through all of them.
    constexpr std::tuple<uint32_t, uint32_t, const char*> kStretches[]
        = { { 10001, 10003, "02Relax" }, { 10005, 10009, "03Chest" }, { 10011, 10015, "04Adjust" },
              { 20001, 20015, "05Chest2" }, { 20006, 20010, "06Buy" }, { 20012, 20016, "07Adjuest2" },
              { 30001, 30010, "08Upgrade" }, { 40001, 40005, "09Rank" } };
    for (const auto& [first, last, name] : kStretches) {
        if (step == first || step == last) {
            NetManager::RequestUploadLog(Format("Point04_{0}_{1}", name, step == first ? "IN" : "OUT"));
        }
    }
}

/// What passes over the display hides the step's target: the clouds of a change of scenes, a reward that shrinks away.
bool IsSomethingPassing()
{
    const Maybe<LoadingCurtain> curtain = TipFrame::Find<LoadingCurtain>();
    const Maybe<UI_Get> reward = UI_Get::Instance();
    return Util::IsSceneLoading() || (curtain && curtain->GetNode().Get<TouchArea>()->Running())
        || (reward && reward->Shrinks());
}

void ScrollIntoView(const Node& target)
{
    // A list that is already moving is left alone, so calls on successive frames don't restart its
    // scroll.
    if (const Maybe<ScrollView> list = target.GetAbove<ScrollView>(); list && list->Scrollable() && !list->Moving()) {
        list->CenterOn(target);
    }
}

}

void NewbeeGuidePanel::OnCreate() { BindInput(); }

void NewbeeGuidePanel::Hide()
{
    // Sets the speed back only if this panel stopped the game. Hide also runs before each new
    // step, and must not touch a time scale that was set elsewhere.
    if (std::exchange(_pause_game, false)) {
        GameRoot::SetTimeScale(1);
    }
    // A pulse may be cut off halfway, say at 1.25. This has to come before _kind and _target are
    // cleared below.
    if (_kind == Kind::ButtonScale && _target) {
        _target->SetScale(1);
    }
    for (const char* part : { "FR_Step", "Finger", "FingerDrag", "Finger_toleft", "Finger_toright", "maskOBj",
             "Talk_Left", "Talk_Right", "FR_Training", "BT_SkipBigStep", "AN_TR/FR_RingEffect" }) {
        Ui(part).Hide();
    }
    _rcd = nullptr;
    _kind = Kind::Invalid;
    _paths = {};
    _target = {};
    _allowed = {};
    _valid_area = {};
    isShowMask = _clickedAnyPos = false;
    _shownFor = _missingFor = _stepTimer = 0;
    GetNode().SetActive(false);
}

void NewbeeGuidePanel::SetShowData(const DataNewbee2& row)
{
    // Clears the last step first; it also leaves _kind Invalid, which makes OnFrame lay out the
    // new row.
    Hide();
    _rcd = row;
    // A negative bPauseGame hides the touch area, as it does the black mask, so such a step
    // doesn't hold presses back.
    Ui("OpArea").Show(row.bPauseGame >= 0);
    GetNode().SetActive(true);
}

void NewbeeGuidePanel::ShowMask(bool blocks, const std::string& buttonPath)
{
    Hide();
    // Set after Hide, which clears it. No row is stored here, so OnFrame has nothing to lay out.
    isShowMask = true;
    Ui("OpArea").Show(blocks);
    if (const Maybe<Node> target = GuidePaths::Find(Interface::Root(), buttonPath)) {
        Ui("maskOBj").Show().GetNode().SetWorldPosition(target->WorldPosition());
    }
    GetNode().SetActive(true);
}

bool NewbeeGuidePanel::AsksForClick() const
{
    return _kind == Kind::ButtonClick || _kind == Kind::TalkAndClick || _kind == Kind::ClickNotForce;
}

bool NewbeeGuidePanel::HasLostTarget() const
{
    constexpr float kPatience = 2; // seconds
    // From then on HandleHitCheck lets touches through, so a target that doesn't come back can't
    // lock the player out.
    return _missingFor > kPatience;
}

void NewbeeGuidePanel::OnFrame()
{
    // Returning before the timers means that time behind a curtain counts neither as reading time
    // nor as a missing target.
    if (IsSomethingPassing()) {
        return;
    }
    // Unscaled, because a step may have set the time scale to 0.
    _shownFor += Clock::UnscaledDelta();
    RevealSkipButton();
    if (_rcd && _kind == Kind::Invalid) {
        LayOut();
    } else if (AsksForClick() && _paths.path != "anything") {
        FollowTarget();
    } else if (_kind == Kind::ButtonScale) {
        SetButtonScale();
    }
}

void NewbeeGuidePanel::LayOut()
{
    JudgeUploadLogToServer(_rcd->stepIndex);
    const std::optional<GuidePaths::Resolved> paths = GuidePaths::Resolve(*_rcd);
    _kind = _rcd->stepType.empty() ? Kind::DONOTHING : static_cast<Kind>(_rcd->stepType[0]);
    if (_kind == Kind::PlayAnimation) {
        UI_Tips::Instance()->StartComicAnimation();
    } else if (_kind == Kind::PlayDialog) {
        StartDialog();
    }
    const bool shows = _kind == Kind::ShowAreaAndTalk || (_kind > Kind::Invalid && _kind < Kind::DONOTHING);
    // A word whose node isn't known, or a kind with nothing to draw, ends the step at once instead
    // of leaving a panel that waits for nothing.
    if (!paths || !shows) {
        HandleEventClose();
        return;
    }
    _paths = *paths;
    // May be null when the path doesn't show; the light then falls back to the row's anchors.
    _target = GuidePaths::FindTouchable(_paths.path).Get();
    if (_kind != Kind::ButtonClick) {
        SetTalk();
    }
    if (_kind == Kind::Drag) {
        SetDrag();
    }
    SetTrainProgress();
    Ui("FR_Step").Show();
    if (!AsksForClick()) {
        SetMaskWithoutOpAreaRect();
    } else if (_paths.path == "anything") {
        SetOpAreaRect();
    } else {
        FollowTarget();
    }
    // Comes after the returns above, so a step that closes at once never stops the game. The flag
    // tells Hide to start it again.
    if (_rcd->bPauseGame > 0) {
        _pause_game = true;
        GameRoot::SetTimeScale(0);
    }
}

void NewbeeGuidePanel::StartDialog() const
{
    constexpr int kLeftSpeaker = 2, kRightSpeaker = 3; // styles
    const std::string& content = _rcd->talkContent;
    // Only the first semicolon splits: "Guide;Wait; look" gives the name "Guide" and the talk
    // "Wait; look". Without one the whole text is the name and the talk is empty.
    const size_t split = content.find(';');
    UI_Tips::Instance()->StartGuideDialog({ .positionType = _rcd->_talkStyle == kLeftSpeaker ? 1
                                                  : _rcd->_talkStyle == kRightSpeaker        ? 2
                                                                                             : 0,
                                              .sprite = _rcd->talkSpriteName,
                                              .name = content.substr(0, split),
                                              .talk = split == std::string::npos ? "" : content.substr(split + 1),
                                              .contentId = _rcd->talkContentID },
        {});
}

void NewbeeGuidePanel::FollowTarget()
{
    constexpr float kScreenOpens = 0.5f; // seconds
    if (_target && Input::GetPrimary().held) {
        return; // what a drag brings up doesn't count as covering it
    }
    // Looked up afresh because screens open and close under the step. The backup is sought even
    // when the main path is found, as its path goes into _allowed too.
    Maybe<Node> target = GuidePaths::FindTouchable(_paths.path);
    const Maybe<Node> backup = GuidePaths::FindTouchable(_paths.backup);
    target = target ? target : backup;
    // A target that is covered counts as missing, just like one that isn't there.
    _target = target && IsReachable(*target) ? target.Get() : nullptr;
    _missingFor = _target ? 0 : _missingFor + Clock::UnscaledDelta();
    // Cleared before the test below: with an empty area HandleHitCheck stops presses until the
    // target is back or given up.
    _allowed = {};
    _valid_area = {};
    Ui("FR_Step").Show(static_cast<bool>(_target));
    if (!_target) {
        // The target exists but can't be touched, perhaps because its list is scrolled away from
        // it. Scrolling is tried between 0.5 and 2 seconds: earlier the screen may still be
        // opening, later the target counts as lost.
        if (target && _missingFor > kScreenOpens && !HasLostTarget()) {
            ScrollIntoView(*target);
        }
        return;
    }
    SetOpAreaRect();
    // ClickNotForce needs no paths, since there any click ends the step. For the others a
    // dragEndPath that isn't empty keeps a mere click on the target from ending it.
    if (_kind != Kind::ClickNotForce) {
        _allowed = { _target->Path(), backup ? backup->Path() : "", _rcd->dragEndPath };
    }
}

bool NewbeeGuidePanel::IsReachable(Node& target) const
{
    // Only the middle of the touch box is tested, so a target with just its edge covered still
    // counts as reachable.
    const Vec2 middle = Interface::Root().ToLocal(target.ToWorld(target.Get<TouchArea>()->Box().Center()));
    for (const Ref<Node>& hit : Input::HitsAt(middle)) {
        // The panel's own parts lie over the target and are passed over; the first other hit
        // decides. With no other hit, the target is out of reach.
        if (!hit->IsBelow(GetNode())) {
            return hit->IsBelow(target);
        }
    }
    return false;
}
