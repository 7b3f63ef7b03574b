/*
 * Carries a screen from creation to closing. OnCreate sets the start for paths, lets the screen
 * bind its widgets in Initialize and keeps its anchors running until the opening animation is
 * over. Show, Hide, DepthSetup and UpdateRemainTimeToClose are private and meant for UIFactory,
 * the friend that runs the panel stack. Child, and with it Click, resolves paths from `_from`,
 * which From moves. Events taken through Listen stay in `_listeners` until StopListening gives
 * them back.
 */
#include "ui/framework/UIBasicPanel.h"

#include "base/Log.h"
#include "base/Numbers.h"
#include "core/events/App.h"
#include "core/events/Tutorial.h"
#include "engine/input/ClickListener.h"
#include "engine/object/Clock.h"
#include "engine/widget/Anchor.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "features/social/ChatManager.h"
#include "net/NetManager.h"
#include "ui/framework/LanguageLabels.h"
#include "ui/framework/UIEvents.h"
#include "ui/framework/UIFactory.h"
#include "util/LogManager.h"

namespace {

/// Anchors follow a screen while it moves into place, and rest from then on. After a long frame it still moves when its
/// time is over.
Routine HoldAnchors(Node& screen, std::vector<Ref<Anchor>> anchors, float seconds)
{
    co_await Seconds(seconds);
    while (screen.Scale() != Vec2 { 1, 1 }) {
        co_await NextFrame();
    }
    // An anchor may have been destroyed during the wait, so each reference is tested again before
    // use.
    for (const Ref<Anchor>& anchor : anchors) {
        if (anchor) {
            anchor->SetRunsOnlyOnce(true);
        }
    }
}

/// What the server counts for some screens.
void ReportOpened(EUIResID screen)
{
    constexpr std::pair<EUIResID, std::string_view> kPoints[] = {
        { UIID_ShopNew, "Point07_Moveto_UIShop" },
        { UIID_MyRoomNew, "Point07_Moveto_UIRoom" },
        { UIID_Rank, "Point07_Moveto_UIRank" },
        { UIID_MissionAndAchieve, "Point07_Moveto_UIMission" },
        { UIID_Recharge, "Point07_Moveto_UIRecharge" },
        { UIID_Replays, "Point07_Moveto_UIReplay" },
        { UIID_Mail, "Point07_Moveto_UIMail" },
        { UIID_EventPurchase, "Point08_Click_FirstPay" },
        { UIID_Event, "Point08_Click_Event" },
        { UIID_EventCandy, "Point08_Click_CandyShop" },
        { UIID_EventFirstSign, "Point08_Click_FirstSign" },
    };
    for (const auto& [id, point] : kPoints) {
        if (id == screen) {
            NetManager::RequestUploadLog(point);
        }
    }
}

// `time` picks the field, so opening and closing share one lookup. A screen without a config is
// logged and gets 0 seconds; HoldAnchors then waits for the scale alone.
float AnimationTime(const UIBasicPanel& screen, float UIPanelConfig::* time)
{
    const Maybe<const UIPanelConfig> config = UIConfig::GetUIConfig(screen.ResID());
    if (!config) {
        Log::Error("Open_Animation_Time UIBasicPanel: {0}, {1}", UIConfig::ScreenName(screen.ResID()),
            screen.GetNode().Name());
    }
    return config ? (*config).*time : 0;
}

void SendShown(EventID id, EUIResID screen)
{
    auto param = MakePtr<LoadUIEvent>();
    param->_ui_id = screen;
    EventManager::Instance().SendEvent(id, param);
}

}

void UIBasicPanel::OnCreate()
{
    // Must come before Initialize, whose Bind and Click calls resolve their paths from `_from`.
    _from = GetNode();
    Initialize();
    _panel = Ref<DepthGroup>(GetNode().Get<DepthGroup>().Get());
    // Collected after Initialize, so that anchors it puts below the screen are held as well.
    const std::vector<Ref<Anchor>> anchors = GetNode().AllBelow<Anchor>(false);
    for (const Ref<Anchor>& anchor : anchors) {
        anchor->SetRunsOnlyOnce(false);
        anchor->SetEnabled(true);
    }
    StartRoutine(HoldAnchors(GetNode(), anchors, Open_Animation_Time()));
}

// An override that does not call this one sends neither the log point nor EID_UILoaded_Complete.
void UIBasicPanel::OnPanelOpen(Maybe<UIPanelOpenParamter>)
{
    ReportOpened(ResID());
    auto param = MakePtr<UILoadedEvent>();
    param->_resID = ResID();
    EventManager::Instance().SendEvent(EID_UILoaded_Complete, param);
}

void UIBasicPanel::OnPanelClose() { ChatManager::Instance().OnPanelHide(ResID()); }

void UIBasicPanel::Close()
{
    StopAllRoutines();
    UIFactory::Instance().PopGamePanel(ResID());
    // What its last words have started ends too, unless they have opened it again.
    if (!IsOnStack()) {
        StopAllRoutines();
    }
}

bool UIBasicPanel::IsOnStack() const
{
    return std::ranges::count(UIFactory::Instance().Stack(), ResID(), &UIPanelViewData::_resID) > 0;
}

float UIBasicPanel::Open_Animation_Time() const { return AnimationTime(*this, &UIPanelConfig::_anim_open_time); }
float UIBasicPanel::Close_Animation_Time() const { return AnimationTime(*this, &UIPanelConfig::_anim_close_time); }

// The screen's own group goes to `depth` + 1 and the others move by the same shift. Asked for 10
// with its own group at 4, `_depth` becomes 11 and the shift 7, so a group at 6 goes to 13. The
// shift is taken before the loop, which may change the own group too.
void UIBasicPanel::DepthSetup(int depth)
{
    _depth = depth + 1;
    if (!_panel) {
        return;
    }
    // Groups inside keep their distance from the screen's own.
    const int shift = _depth - _panel->Depth();
    for (const Ref<DepthGroup>& group : GetNode().AllBelow<DepthGroup>()) {
        group->SetDepth(group->Depth() + shift);
    }
}

void UIBasicPanel::Show()
{
    SendShown(EID_NewbeeGuidance_OpenUI, ResID());
    // Active before OnShow, so that the screen's code finds its node switched on; Hide keeps the
    // mirrored order.
    GetNode().SetActive(true);
    Guarded(UIConfig::ScreenName(ResID()), [this] { OnShow(); });
    if (_panel) {
        _panel->SetAlpha(1);
    }
}

void UIBasicPanel::Hide()
{
    SendShown(EID_NewbeeGuidance_CloseUI, ResID());
    Guarded(UIConfig::ScreenName(ResID()), [this] { OnHide(); });
    GetNode().SetActive(false);
}

// Takes off one frame per call, so it belongs in a once-a-frame update after
// ResetRemainTimeToClose. From 0.3 with frames of 0.2 the second call returns true. Unscaled time
// lets a screen close while the game is paused.
bool UIBasicPanel::UpdateRemainTimeToClose()
{
    remain_to_close -= Clock::UnscaledDelta();
    return remain_to_close <= 0;
}

void UIBasicPanel::RefreshLanguage() { LanguageLabels::RefreshScreen(GetNode()); }

void UIBasicPanel::SeletedSprite(Node& item, Ref<Sprite>& marked)
{
    // The old mark goes first, so choosing the marked item again leaves it marked.
    if (marked) {
        marked->SetEnabled(false);
    }
    if (const Maybe<Node> mark = item.Find("SP_Selected")) {
        marked = *mark->Get<Sprite>();
        marked->SetEnabled(true);
        mark->SetActive(true);
    }
}

// --- widgets and events

void UIBasicPanel::From(std::string_view path)
{
    // Back to the screen first; otherwise the new path would go on from the previous From.
    _from = GetNode();
    _from = Child(path);
}

Node& UIBasicPanel::Child(std::string_view path) const
{
    const Maybe<Node> child = _from->Find(path);
    if (!child) {
        ReportMissing(path, "child");
    }
    return *child;
}

void UIBasicPanel::ReportMissing(std::string_view path, std::string_view what) const
{
    LogManager::LogError("{0}: there is no {1} at {2}", _from->Path(), what, path);
}

void UIBasicPanel::Click(std::string_view path, Callback<> action)
{
    ClickListener::On(Child(path)).onClick.Set(Callback<Node&>(this, [action](Node&) { action(); }));
}

void UIBasicPanel::Listen(EventID id, EventCallBack listener)
{
    // Registers a copy before the move below; the kept one is what StopListening hands to
    // UnregisterEvent.
    EventManager::Instance().RegisterEvent(id, listener);
    _listeners.emplace_back(id, std::move(listener));
}

void UIBasicPanel::StopListening()
{
    // Taking the list out first leaves `_listeners` empty, so a second call finds nothing to
    // unregister.
    for (const auto& [id, listener] : std::exchange(_listeners, {})) {
        EventManager::Instance().UnregisterEvent(id, listener);
    }
}
