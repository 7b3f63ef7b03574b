/*
 * Draws the parts of a guide step: speech box, lesson progress, mask, fingers, the pulsing button
 * and the elephant's show. The functions read the current row and the target, so both must be set
 * before a step is drawn. SetOpAreaRect is the widest of them: it places the light, derives the
 * press area from the same target and then puts the finger there. Positions are in the interface
 * root's space, whose origin is the middle of the display.
 */
#include "screens/tutorial/guide/NewbeeGuidePanel.h"

#include "app/update/UpdateManager.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerUnits.h"
#include "engine/input/TouchArea.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Bounds.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Tween.h"
#include "screens/home/UI_Main.h"
#include "screens/tutorial/guide/UINewbeeMask.h"
#include "services/AudioManager.h"
#include "settings/Animals.h"
#include "settings/ModeSettings.h"
#include "tables/collections/PetTables.h"
#include "tables/missions/TutorialTables.h"
#include "tutorial/NewBeeFingerManager.h"
#include "ui/kit/Kit.h"

namespace {

Rect WidenedBy(const Rect& box, float margin)
{
    return { box.min - Vec2 { margin, margin }, box.max + Vec2 { margin, margin } };
}

Rect TouchBoxOnDisplay(const Node& node)
{
    // From the node's space to the world and on into the root's. The node needs a touch area of
    // its own, which targets from FindTouchable have.
    return Bounds::Moved(Interface::Root().Matrix().Inverse() * node.Matrix(), node.Get<TouchArea>()->Box());
}

void SetYardCulling(bool on)
{
    if (const Maybe<UpdateManager> culling = UpdateManager::Instance()) {
        culling->SetEnabled(on);
    }
}

/// The yard's elephant goes, and the culling must not bring it back.
void MainPanelHide()
{
    SetYardCulling(false);
    UI_Main::SpecialHide();
}

void MainPanelShow()
{
    // The reverse order of MainPanelHide: the yard is back before the culling runs again.
    UI_Main::SpecialShow();
    SetYardCulling(true);
}

}

/// A hand swipes towards the end of the yard that the step names.
void NewbeeGuidePanel::SetDrag()
{
    constexpr int kLeftEnd = 10000, kRightEnd = 20000, kMiddle = 30000;
    // A row without a second number gives 0, which shows neither hand. The middle shares the left
    // hand.
    const int end = _rcd->stepType.size() > 1 ? _rcd->stepType[1] : 0;
    Ui("Finger_toleft").Show(end == kLeftEnd || end == kMiddle);
    Ui("Finger_toright").Show(end == kRightEnd);
}

/// Even styles speak from the left, odd ones from the right.
View NewbeeGuidePanel::TalkBox() const { return Ui(_rcd->_talkStyle % 2 == 0 ? "Talk_Left" : "Talk_Right"); }

/// From style 2 on the speaker comes in with a hop.
void NewbeeGuidePanel::SetTalk()
{
    const View box = TalkBox().Show();
    box["Label_Content"].Text(
        Text::Replace(Kit::Words(_rcd->talkContentID), "[zhujue]", PlayerProfile::Instance().Name));
    // The hint to go on shows only where neither a click on a target nor a drag is asked for.
    box["LB_Continue"].Show(!AsksForClick() && _kind != Kind::Drag);
    box["Animal"].Picture(_rcd->npcSpriteName);
    RestartTweensBelow(box.GetNode());
    if (_rcd->_talkStyle < 2) {
        // The tweens have just been restarted; finishing this one at once puts the speaker in
        // place without the hop.
        box["Animal"].Get<Tween>()->Finish();
    }
    if (_kind != Kind::ButtonScale && _kind != Kind::Drag) {
        AudioManager::Instance().playGuide(_rcd->talkContentID);
    }
}

void NewbeeGuidePanel::SetTrainProgress()
{
    constexpr int kLessons = 4;
    const int first = GameDefines::_newbeeStageStartID;
    // With nothing stored the default makes this 0 and the frame stays hidden. A stored first + 2
    // gives 2: the bar shows 2 of 4 and LB_Topic_3 is lit.
    const int done = Preferences::GetInt(Format("{0}TeachStageID", PlayerProfile::Instance().ID), first) - first;
    const bool wanted = _rcd->nextSmallIndex >= 1 && NewBeeFingerManager::Instance().curNewBeeID == 0;
    const View frame = Ui("FR_Training").Show(wanted && done >= 1 && done < kLessons);
    Kit::ShowProgress(frame["SP_Progress"], done, kLessons);
    // Starts at 2 because the frame shows only from one finished lesson on.
    for (int topic = 2; topic <= kLessons; ++topic) {
        frame[Format("LB_Topic_{0}", topic)].Show(topic == done + 1);
    }
}

/// The row's anchors hold where it has some.
bool NewbeeGuidePanel::IsAreaByTable() const { return _rcd->_leftAnchor != Vec2() || !_target; }

/// Only the light, close round the target. Returns where it lies.
Rect NewbeeGuidePanel::SetMaskWithoutOpAreaRect()
{
    constexpr float kLightMargin = 14;
    const DataNewbee2& row = *_rcd;
    // The hole is set even when the mask stays hidden, because SetOpAreaRect takes its area from
    // the returned rectangle.
    UINewbeeMask& mask = *Ui("Mask").Show(row.bShowBlackMask > 0 && row.bPauseGame >= 0).Get<UINewbeeMask>();
    if (IsAreaByTable()) {
        mask.UpdateMaskAnchor(row._leftAnchor, row._rightAnchor, row._bottomAnchor, row._topAnchor);
    } else {
        mask.SetHole(WidenedBy(TouchBoxOnDisplay(*_target), kLightMargin));
    }
    return mask.Hole();
}

/// The light, the finger, and where presses get through: far round a target that was measured.
void NewbeeGuidePanel::SetOpAreaRect()
{
    constexpr float kPressMargin = 500;
    const Rect light = SetMaskWithoutOpAreaRect();
    const bool byTable = IsAreaByTable();
    // A target 100 wide is lit over 128 but lets presses through over 1100, so a near miss isn't
    // swallowed. Anchors from the table are used without such a margin.
    _valid_area = byTable ? light : WidenedBy(TouchBoxOnDisplay(*_target), kPressMargin);
    SetFingerPoint(byTable ? UINewbeeMask::PointAt(_rcd->_fingerleftAnchor, _rcd->_fingerTopAnchor) : light.Center());
}

void NewbeeGuidePanel::SetFingerPoint(Vec2 point)
{
    constexpr float kHandReach = 120, kTrailEnds = 60;
    // An empty dragEndPath, or a goal that doesn't show, gives null, and the plain finger is used.
    const Maybe<Node> goal = GuidePaths::Find(Interface::Root(), _rcd->dragEndPath);
    const View drag = Ui("FingerDrag").Show(goal != nullptr);
    Node& finger = Ui("Finger").Show(!goal).GetNode();
    if (!goal) {
        const Vec2 corner = Interface::Size() / 2; // the hand stays on the display
        finger.SetPosition(point);
        // Mirrors the hand near the right or lower edge. On a display 1280 wide the corner is at
        // 640: a point at 560 reaches 680, so x becomes -1.
        finger.SetScale(
            { point.x + kHandReach > corner.x ? -1.f : 1.f, point.y - kHandReach < -corner.y ? -1.f : 1.f });
        return;
    }
    const Vec2 end = Interface::Root().ToLocal(goal->WorldPosition()), way = end - point;
    Node& trail = drag["SP_Ring"].GetNode();
    // The trail lies midway, turned along the way. From (0, 0) to (300, 400) the length is 500, so
    // it sits at (150, 200) and is 560 wide.
    trail.SetPose((point + end) / 2, std::atan2(way.y, way.x) * kDegrees);
    trail.Get<Widget>()->SetWidth(way.Length() + kTrailEnds);
    drag["SP_Goal"].GetNode().SetPosition(end);
    TweenPosition& slide = *drag["Finger_normal"].Get<TweenPosition>();
    slide.from = point;
    slide.to = end;
}

void NewbeeGuidePanel::FlashFinger()
{
    if (Ui("Finger").Shown()) {
        RestartTweensBelow(Ui("SP_Touch").GetNode());
    }
}

/// Up to one and a half times its size in one second, and back in another.
void NewbeeGuidePanel::SetButtonScale()
{
    if (_target) {
        // At 0.5 seconds the scale is 1.25, at 1 second 1.5. From 2 seconds on max() holds it at
        // 1, and that is also when EndsByTap begins to accept a tap.
        _target->SetScale(1 + 0.5f * std::max(1 - std::abs(_shownFor - 1), 0.f));
    }
}

void NewbeeGuidePanel::SpecialShow()
{
    constexpr int kElephant = Animals::Type(Species::Elephant), kItsHero = Animals::HeroType(Species::Elephant);
    MainPanelHide();
    const View show = Ui("SpecialShow").Show();
    // The hero form goes first if the player owns it; the plain elephant's name is the fallback.
    const int type = PlayerUnits::Instance()._newActorDic.Contains(kItsHero) ? kItsHero : kElephant;
    if (const auto pet = TablePetInfo::Instance().GetDataByTypeId(type)) {
        show["NickName"].Text(Kit::Words(pet->nameId));
    }
}

void NewbeeGuidePanel::SpecialHide()
{
    // Without this test a call with no show running would bring back the main panel and switch the
    // culling on.
    if (Ui("SpecialShow").Shown()) {
        Ui("SpecialShow").Hide();
        MainPanelShow();
    }
}
