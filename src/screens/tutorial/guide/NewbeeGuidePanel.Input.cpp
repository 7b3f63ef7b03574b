#include "screens/tutorial/guide/NewbeeGuidePanel.h"

#include "core/EventManager.h"
#include "core/events/Tutorial.h"
#include "engine/input/ClickListener.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "tables/missions/TutorialTables.h"
#include "ui/framework/UIEvents.h"
#include "ui/widgets/TapOnWords.h"

namespace {

/// A drag step names the end of the yard that it leads to.
void TellDragTargets(const Ints& stepType)
{
    constexpr std::pair<int, EventID> kEnds[] = { { 10000, EID_NewbeeGuidance_TargetMainLeft },
        { 20000, EID_NewbeeGuidance_TargetMainRight }, { 30000, EID_NewbeeGuidance_TargetMainCenter } };
    for (const int item : stepType) {
        for (const auto& [end, event] : kEnds) {
            if (item == end) {
                EventManager::Instance().SendEvent(event);
            }
        }
    }
}

/// After the lessons' fights a tap anywhere takes what the finger shows.
bool TakesAnyTap(uint32_t step)
{
    constexpr uint32_t kSteps[] = { 502, 702, 902, 1102, 1103, 4501 };
    return std::ranges::count(kSteps, step) > 0;
}

}

void NewbeeGuidePanel::BindInput()
{
    Node& area = Ui("OpArea").Click([this] { ClickedTalk(); }).GetNode();
    area.Get<TouchArea>()->SetHitCheck(this, [this](Vec2 world) { return HandleHitCheck(world); });
    ClickListener::On(area).onPress.Set([this](Node&, bool down) {
        if (down && _kind == Kind::ShowAreaAndTalk) {
            const auto lit = _target ? _target->Get<TouchArea>() : nullptr;
            const bool hits = lit && lit->Covers(Input::LastWorldPosition()) == TouchArea::Cover::Inside;
            EndWithClickOn(hits ? _target : nullptr);
        } else if (!down && _target && TakesAnyTap(_rcd->stepIndex)) {
            EndWithClickOn(_target);
        }
    });
    Ui("BT_SkipBigStep").Click([] { NewbeeGuide::Instance().SkipForcedGuides(); });
    EventManager::Instance().RegisterEvent(
        EID_NewbeeGuidance_Trigger, EventCallBack::Of<&NewbeeGuidePanel::HandleUICameraInput>(this));
}

/// True: the touch ends here.
bool NewbeeGuidePanel::HandleHitCheck(Vec2 world) const
{
    if (_target && AsksForClick() && TakesAnyTap(_rcd->stepIndex)) {
        return _target->Get<TouchArea>()->Covers(world) != TouchArea::Cover::Inside;
    }
    if (AsksForClick() && !_target && !TapOnWords::Active().empty()) {
        return false; // a reward lies over the target and says "tap to go on"
    }
    return !HasLostTarget() && (_valid_area.Empty() || !_valid_area.Contains(Interface::Root().ToLocal(world)));
}

/// The target has had its click by now.
void NewbeeGuidePanel::HandleUICameraInput(Maybe<EventParam> param)
{
    const Maybe<NewbeeGuidanceEvent> input = param.As<NewbeeGuidanceEvent>();
    if (!input || _kind == Kind::Invalid || Text::Contains(input->button_path, "/BT_SkipBigStep")) {
        return;
    }
    if (input->fun_name == "OnDrag") {
        if (_kind == Kind::Drag) {
            TellDragTargets(_rcd->stepType);
            HandleEventClose();
        }
        return;
    }
    const bool anyClick = _kind == Kind::ClickNotForce || _paths.path == "anything";
    const bool onTarget = input->button_path == _allowed.path || input->button_path == _allowed.backup;
    if (AsksForClick() && (anyClick || (onTarget && _allowed.dragEnd.empty()))) {
        HandleEventClose();
    }
}

bool NewbeeGuidePanel::EndsByTap() const
{
    constexpr float kReading = 1, kPulsing = 2; // seconds
    return (_kind == Kind::Talk && _shownFor > kReading) || (_kind == Kind::ButtonScale && _shownFor > kPulsing);
}

void NewbeeGuidePanel::ClickedTalk()
{
    if (EndsByTap()) {
        HandleEventClose();
    }
}

/// The player has done the step. The guide hides the panel, which lets a paused game go on.
void NewbeeGuidePanel::HandleEventClose() { NewbeeGuide::Instance().EndGuide(); }

/// Nobody taps twice on what is lit.
void NewbeeGuidePanel::EndWithClickOn(Ref<Node> target)
{
    HandleEventClose();
    if (target) {
        ClickListener::On(*target).onClick(*target);
    }
}

/// It is for those who have tried something and got no further.
void NewbeeGuidePanel::RevealSkipButton()
{
    constexpr float kButtonAfter = 5, kRingAfter = 8; // seconds
    _clickedAnyPos |= Input::GetPrimary().pressed || HasLostTarget();
    _stepTimer += _clickedAnyPos ? Clock::UnscaledDelta() : 0;
    if (const View skip = Ui("BT_SkipBigStep").Show(_stepTimer > kButtonAfter); skip.Shown()) {
        constexpr Vec2 kPlace { -120, -150 }; // from the upper right corner
        constexpr float kClear = 240;
        const Node& corner = Ui("AN_TR").GetNode();
        const bool hides = _target && Vec2::Distance(corner.ToLocal(_target->WorldPosition()), kPlace) < kClear;
        skip.GetNode().SetPosition(hides ? Vec2 { -kPlace.x - Interface::Size().x, kPlace.y } : kPlace);
    }
    Ui("AN_TR/FR_RingEffect").Show(_stepTimer > kRingAfter && !_target);
}
