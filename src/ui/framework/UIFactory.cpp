/*
 * Keeps the stack of open screens and decides which of them show. Opening and closing change
 * `_view_list` at once, tell the screens concerned and set `_build_view_list`; the next `Update`
 * that isn't held back then works out depth, visibility, touch and the dimming mask in one pass
 * from the top down. Closed screens wait in `_panel_to_hide` until their time is up. When a change
 * has to happen behind black, `_darkens` holds both jobs back until `ChangeInTheDark` does them
 * together. `Init` has to run first, since it makes the shared overlays and the mask.
 */
#include "ui/framework/UIFactory.h"

#include "base/Log.h"
#include "core/events/Shops.h"
#include "core/player/EventRecords.h"
#include "engine/input/Untouchable.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/render/Pictures.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/Tween.h"
#include "features/social/ChatManager.h"
#include "net/ActionParam.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/GameDefines.h"
#include "tables/events/CalendarTables.h"
#include "ui/framework/LanguageLabels.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/UI_BasicObj.h"
#include "ui/framework/UI_MaskBackGround.h"
#include "ui/widgets/FloatWord.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/text/FixedText.h"

#include <algorithm>

namespace {

// The screen at index 2 of the stack starts at depth 30 and the next at 45, so what belongs to one
// screen has to fit into 15 steps.
constexpr int kDepthStep = 15;
constexpr int kMoneyPage = 5; // of the shop
constexpr int kDiamondPage = 19; // of the event hub
// Seconds, handed to the black cover by `GoDark`. The long one is for screens that open with
// `UIAO_TivvelAnimation`; closing uses the short one whatever the animation.
constexpr float kShortFade = 0.6f;
constexpr float kLongFade = 1.5f;
constexpr float kSpeck = 0.02f; // scale from which a window grows: its dark ground fills the display at once
constexpr Color kGreyLabel { 0.5f, 0.5f, 0.5f, 1 };
constexpr Color kGreyWidget { 0, 1, 1, 1 };

/// A fresh copy of a layout on the interface's root, with the class of its name when there is one. A broken layout
/// gets no class, which would miss all its widgets.
Ref<Node> LoadOverlay(std::string_view name, bool active)
{
    Node& overlay = BuildLayout(name, Interface::Root());
    if (ComponentTable::Instance().Find(name) && LayoutLibrary::Instance().Usable(name)) {
        overlay.Add(name);
    }
    overlay.SetActive(active);
    return overlay;
}

// Reads the stack entry, so it has to run before the entry is erased. Only `PopGamePanel` calls
// it: screens dropped by `CloseOldLevel1` or `Reset` send no such event.
void ReportVisit(const UIPanelViewData& entry)
{
    QoDataAnalyticsManager::Instance().OnTAEvent("surface_open_timer",
        { { "surface_id", std::string(UIConfig::ScreenName(entry._resID)) }, { "open_time", entry.OpenTime },
            { "close_time", Util::GetCurrentDateTime() } });
}

bool OpensInTheDark(const UIPanelConfig& screen)
{
    return screen._anim_open == UIAO_BlackMaskFading || screen._anim_open == UIAO_TivvelAnimation;
}

/// It shows once the display is dark.
void AwaitDark(UIBasicPanel& panel) { panel.GetNode().Get<DepthGroup>()->SetAlpha(0); }

// Being active isn't enough: a screen with alpha 0 is active too, but still waits for the black
// cover.
bool IsSeen(const UIBasicPanel& panel) { return panel.GetNode().Active() && !UIFactory::WaitsForBlack(panel); }

// Reuses the tween a node already has, so an opening that follows a closing replaces its course
// instead of running against it.
void BeginScale(Node& node, float seconds, Vec2 from, Vec2 to)
{
    TweenScale& tween = node.GetOrAdd<TweenScale>();
    tween.SetEase(Tween::Ease::InOut);
    tween.SetDuration(seconds);
    tween.from = from;
    tween.to = to;
    tween.Restart();
}

}

Node& BuildLayout(std::string_view name, Node& parent)
{
    Node& built = Build(LayoutLibrary::Instance().Get(name), &parent);
    LanguageLabels::TranslateFixed(built);
    return built;
}

Node& UIFactory::root() const { return Interface::Root(); }
float UIFactory::ScreenRatio() const { return Interface::PixelScale(); }

// The mask stays null if its layout can't be used, which is why `UpdateViewList` tests for it. The
// tips and the loading overlay start active, the others hidden.
void UIFactory::Init()
{
    constexpr std::string_view kMask = "UI_MaskBackground";
    if (LayoutLibrary::Instance().Usable(kMask)) {
        _mask_layer = BuildLayout(kMask, Interface::Root()).Add<UI_MaskBackGround>();
    }
    NetDelay = LoadOverlay("UI_NetDelay", false);
    NetMask = LoadOverlay("UI_NetMask", false);
    LoadDelay = LoadOverlay("UI_LoadDelay", false);
    Floattip = LoadOverlay("UI_ItemTip", false);
    RewardPanel = LoadOverlay("UI_Get", false);
    FundRewardPanel = LoadOverlay("UI_GetActive", false);
    TipPanel = LoadOverlay("UI_Tips", true);
    AchievementShowPanel = LoadOverlay("UI_ReachAchieve", false);
    NewBee = LoadOverlay("UI_Newbee", false);
    LoadingPanel = LoadOverlay("UI_Loading", true);
}

void UIFactory::RenewPlayersOverlays()
{
    for (Ref<Node>* overlay : { &RewardPanel, &FundRewardPanel, &AchievementShowPanel }) {
        if (*overlay) {
            // Copied before the node is destroyed, because the new overlay is loaded by this name.
            // It works as long as the node bears the name of its layout.
            const std::string name((*overlay)->Name());
            (*overlay)->Destroy();
            *overlay = LoadOverlay(name, false);
        }
    }
}

// --- the stack

EUIResID UIFactory::IdFromTop(size_t steps) const
{
    // Counts from the top: with three open screens, 0 gives index 2 and 1 gives index 1. Comparing
    // with the size first keeps the unsigned subtraction from wrapping, so a stack that is too
    // short gives `UIID_End`.
    return steps < _view_list.size() ? _view_list[_view_list.size() - 1 - steps]._resID : UIID_End;
}

std::vector<UIPanelViewData>::iterator UIFactory::Find(EUIResID resID)
{
    return std::find_if(
        _view_list.begin(), _view_list.end(), [resID](const UIPanelViewData& entry) { return entry._resID == resID; });
}

// True means that the request is dealt with and `PushGamePanel` must stop. That holds for an event
// that is over, and for the shop or event hub when it is on top already; the page switches only if
// the parameter names the one page handled here.
bool UIFactory::Refused(EUIResID resID, Maybe<UIPanelOpenParamter> param)
{
    constexpr int kFirstSign = 27, kWish = 44; // in the calendar
    const auto isOver = [](int event) { return !TableMainActivity::Instance().GetCurData(event); };
    if ((resID == UIID_EventFirstSign && isOver(kFirstSign)) || (resID == UIID_Wish && isOver(kWish))) {
        FloatWord::text(Util::FixedText("活动已结束"));
        return true;
    }
    // These two switch their page instead of opening on top of themselves.
    if (resID != GetFinalPushEUIResID()) {
        return false;
    }
    EventManager& events = EventManager::Instance();
    if (resID == UIID_ShopNew) {
        const Maybe<OpenUIShopNewParam> shop = param.As<OpenUIShopNewParam>();
        if (shop && shop->tag == kMoneyPage) {
            events.SendEvent(EID_RechargeSwitchToMoney);
        }
        return true;
    }
    if (resID == UIID_Event) {
        const Maybe<OpenParamEventPanel> event = param.As<OpenParamEventPanel>();
        if (event && event->target_frame == kDiamondPage) {
            auto choice = MakePtr<SelectParam>();
            choice->subParam = event->subParam;
            events.SendEvent(EID_RechargeSwitchToDiamond, choice);
        }
        return true;
    }
    return false;
}

// Screens are built once and kept in `_panels` after closing, so opening one again finds its old
// state. An empty entry counts as not built. Class and layout are checked before building, so that
// a refusal leaves no node behind on the root.
Maybe<UIBasicPanel> UIFactory::Panel(const UIPanelConfig& config)
{
    if (const Ref<UIBasicPanel> known = _panels.Get(config._resID)) {
        return known.Get();
    }
    if (!ComponentTable::Instance().Find(config.screenClass)) {
        Log::Error("No class {0} is registered", config.screenClass);
        return nullptr;
    }
    if (!LayoutLibrary::Instance().Usable(config._res_name)) {
        FloatWord::text(Util::FixedText("无法打开此界面"));
        return nullptr;
    }
    Node& node = BuildLayout(config._res_name, Interface::Root());
    const Maybe<UIBasicPanel> panel = config.AddComponent(node);
    _panels.Set(config._resID, panel ? Ref<UIBasicPanel>(*panel) : nullptr);
    return panel;
}

void UIFactory::PushGamePanel(EUIResID resID, Ptr<UIPanelOpenParamter> param)
{
    const Maybe<const UIPanelConfig> config = UIConfig::GetUIConfig(resID);
    if (!config || Refused(resID, param)) {
        return;
    }
    const Maybe<UIBasicPanel> panel = Panel(*config);
    if (!panel) {
        return;
    }
    // A screen that is reopened while it waits to be hidden must come off that list, or `Update`
    // would hide it although it is open again.
    const bool wasLeaving = std::erase(_panel_to_hide, Ref<UIBasicPanel>(*panel)) > 0;
    panel->remain_to_close = 0;
    panel->GetNode().GetOrAdd<Untouchable>().SetEnabled(false);
    // Has to be read before `Show` below makes the screen active. A screen that could be seen
    // already is not made to wait for the dark.
    const bool wasOpen = Find(resID) != _view_list.end(), wasSeen = (wasOpen || wasLeaving) && IsSeen(*panel);
    if (wasOpen) {
        // Gets the parameter of the first opening, while `OnPanelOpen` below gets the new one.
        panel->OnPanelRecede(Find(resID)->_param);
    }
    // Above all that is open: with three screens it gets 45, over 0, 15 and 30. If it was one of
    // those three, the next `UpdateViewList` settles it at 30.
    panel->DepthSetup(static_cast<int>(_view_list.size()) * kDepthStep);
    panel->Show();
    _top_panel = *panel;
    panel->StopListening(); // it may be open already
    // Opening may open further screens, which pass through here as well. Each call puts the former
    // value back afterwards, so that the outer one still sees what was closed during its own
    // `OnPanelOpen`.
    const EUIResID closedBefore = std::exchange(_lastClosed, UIID_End);
    // One that fails there still comes onto the stack, where it can be closed.
    Guarded(UIConfig::ScreenName(resID), [&] { panel->OnPanelOpen(param); });
    // A new screen that closes itself isn't on the stack yet, so `PopGamePanel` only notes its id
    // and returns; hiding it and `Leave` are done here. If it was open before, `PopGamePanel` has
    // already done the rest.
    if (std::exchange(_lastClosed, closedBefore) == resID && Find(resID) == _view_list.end()) { // nothing to show
        if (!wasOpen) {
            panel->GetNode().SetActive(false);
            Leave(*panel);
        }
        const Maybe<UIBasicPanel> top = GetUiPanel(GetFinalPushEUIResID());
        _top_panel = top ? Ref<UIBasicPanel>(*top) : nullptr;
        return;
    }
    constexpr double kForNewScreen = 0.025; // seconds; opening one takes 50 ms at most
    Pictures::Instance().AllowMore(kForNewScreen);
    Pictures::Instance().ShowWhole();
    PlayOpenAnim(*panel, *config);
    // Alpha 0 is the mark that `UpdateViewList` looks for: it starts the darkening on finding it.
    // A screen opened while the display already darkens joins that change, whatever its own
    // animation.
    if (!wasSeen && (_darkens || OpensInTheDark(*config))) {
        AwaitDark(*panel);
    }
    // An open screen keeps what it was opened with first.
    if (const auto entry = Find(resID); entry != _view_list.end()) {
        // Moves the entry to the end and keeps the order of the others: A B C becomes B C A when A
        // is opened again.
        std::rotate(entry, entry + 1, _view_list.end());
    } else {
        _view_list.push_back({ resID, std::move(param), Util::GetCurrentDateTime() });
    }
    if (config->_panel_level == UIL_Level1) {
        CloseOldLevel1();
    }
    _build_view_list = true;
}

// Walks from the top and spares everything down to the second level-1 screen. With levels 0, 1, 2,
// 1, 2, 1 from the bottom, the upper three stay, the 2 and 1 below them go, and the 0 stays.
void UIFactory::CloseOldLevel1()
{
    int level1 = 0;
    for (size_t i = _view_list.size(); i-- > 0;) {
        const EUIResID resID = _view_list[i]._resID;
        const EUILevel level = UIConfig::GetUIConfig(resID)->_panel_level;
        if (level1 < 2) {
            level1 += level == UIL_Level1 ? 1 : 0;
        } else if (level != UIL_Level0) {
            // Erased before `Leave`, which expects a screen that is off the stack. Going
            // downwards, the erasure doesn't move the entries still to be looked at.
            _view_list.erase(_view_list.begin() + static_cast<ptrdiff_t>(i));
            Leave(*GetUiPanel(resID));
        }
    }
}

/// For one that is off the stack: it hears of that now, and is hidden by `Update`.
void UIFactory::Leave(UIBasicPanel& panel)
{
    panel.GetNode().GetOrAdd<Untouchable>().SetEnabled(true); // it still lies over what can be seen already
    // Listed before `OnPanelClose` runs: if that opens the screen again, `PushGamePanel` finds it
    // here and takes it off.
    _panel_to_hide.push_back(panel);
    Guarded(UIConfig::ScreenName(panel.ResID()), [&] { panel.OnPanelClose(); });
    if (!panel.IsOnStack()) { // its last words may open it again
        panel.StopListening();
    }
}

void UIFactory::PopTopUI()
{
    // On an empty stack the id is `UIID_End`, which has no panel, and nothing happens.
    if (const Maybe<UIBasicPanel> top = GetUiPanel(GetFinalPushEUIResID())) {
        top->Close();
    }
}

void UIFactory::PopGamePanel(EUIResID resID)
{
    // Noted even if the screen isn't on the stack, since that is how `PushGamePanel` learns that a
    // screen closed itself while opening.
    _lastClosed = resID;
    const Maybe<UIBasicPanel> panel = GetUiPanel(resID);
    const auto entry = Find(resID);
    if (!panel || entry == _view_list.end()) {
        return;
    }
    // Only closing the top screen brings back the one below and plays an animation. One that
    // closes further down keeps the zero waiting time it got when it was opened.
    const bool wasTop = entry + 1 == _view_list.end();
    ReportVisit(*entry);
    _view_list.erase(entry);
    _build_view_list = true;
    if (wasTop) {
        const Maybe<UIBasicPanel> below = GetUiPanel(GetFinalPushEUIResID());
        // Read before `Show`, which would make the answer useless.
        const bool wasSeen = below && IsSeen(*below);
        if (below) {
            below->Show();
            _top_panel = *below;
            Guarded(UIConfig::ScreenName(below->ResID()), [&] { below->OnPanelPrevBack(); });
            below->DepthSetup(static_cast<int>(_view_list.size() - 1) * kDepthStep);
        }
        PlayCloseAnim(*panel, *UIConfig::GetUIConfig(resID));
        panel->ResetRemainTimeToClose();
        // `PlayCloseAnim` may just have called `GoDark`, so this can't be tested earlier. Without
        // `StatusCovers` the change is over by now, `_darkens` is false again and the screen
        // needn't wait.
        if (below && !wasSeen && _darkens) {
            AwaitDark(*below);
        }
    }
    Leave(*panel);
}

// Alpha 0 on the screen's `DepthGroup` serves as the mark, set by `AwaitDark` and lifted by
// `ChangeInTheDark`. A screen without such a group never waits.
bool UIFactory::WaitsForBlack(const UIBasicPanel& panel)
{
    const Maybe<DepthGroup> group = panel.GetNode().Get<DepthGroup>();
    return group && group->Alpha() == 0;
}

/// The display darkens, changes and lights up again.
void UIFactory::GoDark(float seconds)
{
    // Set before the cover is asked for, because without `StatusCovers` the change runs at once
    // and clears it again.
    _darkens = true;
    for (const UIPanelViewData& entry : _view_list) { // what is still to be seen is no longer in use
        if (const Maybe<UIBasicPanel> panel = GetUiPanel(entry._resID)) {
            panel->GetNode().GetOrAdd<Untouchable>().SetEnabled(true);
        }
    }
    const auto change = Callback<>::Of<&UIFactory::ChangeInTheDark>(this);
    if (const Maybe<StatusCovers> tips = StatusCovers::Instance()) {
        tips->ShowBlackAlphaTransition(seconds, change);
    } else {
        change();
    }
}

// Called when the cover is black. Closed screens are hidden whatever time they had left, and the
// final pass also lifts the block on touches that `GoDark` laid on the stack.
void UIFactory::ChangeInTheDark()
{
    _darkens = false;
    // Emptied by the exchange before the loop, so that a change to the list meanwhile can't
    // disturb it.
    for (const Ref<UIBasicPanel>& left : std::exchange(_panel_to_hide, {})) {
        if (left) {
            left->Hide();
        }
    }
    // Has to come before `UpdateViewList`, which would otherwise find a screen still waiting and
    // start to darken once more.
    for (const UIPanelViewData& entry : _view_list) {
        if (const Maybe<UIBasicPanel> panel = GetUiPanel(entry._resID)) {
            panel->GetNode().Get<DepthGroup>()->SetAlpha(1);
        }
    }
    UpdateViewList();
}

// Goes from the top down and remembers the largest area so far. With areas 50, 50 and 100 from the
// top, the first shows (50 > -1), the second is hidden (50 > 50 fails) and the third shows (100 >
// 50). `UIA_Permanent` shows even below a full screen, `UIA_None` never.
void UIFactory::UpdateViewList()
{
    _build_view_list = false;
    int covered = -1;
    bool masked = false;
    for (size_t i = _view_list.size(); i-- > 0;) {
        const UIPanelConfig& config = *UIConfig::GetUIConfig(_view_list[i]._resID);
        const Maybe<UIBasicPanel> panel = GetUiPanel(config._resID);
        if (!panel) {
            continue;
        }
        const bool shown = config._area_occupy > covered;
        // Stops before the screens further down are touched, so what they show stays until it is
        // black. `ChangeInTheDark` then runs the whole pass again.
        if (shown && WaitsForBlack(*panel)) {
            GoDark(config._anim_open == UIAO_TivvelAnimation ? kLongFade : kShortFade);
            return;
        }
        panel->DepthSetup(static_cast<int>(i) * kDepthStep);
        panel->GetNode().GetOrAdd<Untouchable>().SetEnabled(false);
        if (shown != panel->GetNode().Active()) {
            shown ? panel->Show() : panel->Hide();
        }
        covered = std::max<int>(covered, config._area_occupy);
        // There is one mask for all screens; it goes to the uppermost visible one that asks for
        // it.
        if (!masked && _mask_layer && shown && config.collider_backgroud) {
            _mask_layer->SetTarget(*panel, config.backgroud_close_collision);
            masked = true;
        }
    }
    if (!masked && _mask_layer) {
        _mask_layer->Hide();
    }
}

/// What one sees stays until the dark or the clouds that are on their way have covered it.
void UIFactory::Update()
{
    const auto isToBeCovered = [this] { return _darkens || Util::IsSceneLoading(); };
    if (_build_view_list && !isToBeCovered()) {
        UpdateViewList();
    }
    // Backwards, so that erasing an entry doesn't skip another.
    for (size_t i = _panel_to_hide.size(); i-- > 0;) {
        // A copy, because the entry is erased before the panel is hidden.
        const Ref<UIBasicPanel> panel = _panel_to_hide[i];
        // The time is asked for first, so it is updated during the darkening or scene loading too;
        // only the hiding waits.
        if (!panel || (panel->UpdateRemainTimeToClose() && !isToBeCovered())) {
            _panel_to_hide.erase(_panel_to_hide.begin() + static_cast<ptrdiff_t>(i));
            if (panel) {
                panel->Hide();
            }
        }
    }
}

void UIFactory::Reset()
{
    if (const auto frames = PurchaseFrames::Instance()) {
        frames->ClosePopGift();
    }
    ChatManager::Instance().HideUI();
    // A screen's last words may open or close others, and so add to the list; those go with the rest.
    for (size_t i = 0; i < _panels.Size(); ++i) {
        const auto resID = static_cast<EUIResID>((_panels.begin() + static_cast<ptrdiff_t>(i))->key);
        if (const Maybe<UIBasicPanel> panel = GetUiPanel(resID); panel && Find(resID) != _view_list.end()) {
            Guarded(UIConfig::ScreenName(resID), [&] { panel->OnPanelClose(); });
        }
    }
    // Runs over a copy, so that changes to `_panels` during the destruction can't upset the loop.
    for (const auto& [resID, panel] : Dict(_panels)) {
        if (panel) {
            panel->StopListening();
            panel->GetNode().Destroy();
        }
    }
    _panel_to_hide.clear();
    _view_list.clear();
    _panels.Clear();
    // Makes the next pass run over the empty stack, which hides the mask.
    _build_view_list = true;
    _darkens = false;
    for (const Ref<Node>& overlay : { RewardPanel, FundRewardPanel, AchievementShowPanel, TipPanel, NewBee }) {
        if (overlay) {
            if (const Maybe<UI_BasicObj> object = overlay->Get<UI_BasicObj>()) {
                object->ResetObj();
            }
        }
    }
}

// --- animations

void UIFactory::PlayOpenAnim(UIBasicPanel& panel, const UIPanelConfig& config)
{
    Node& node = panel.GetNode();
    // `UIAC_Retract` starts a scale and an alpha tween together. Both are stopped and the scale is
    // put back to 1, or a screen without an opening animation would stay shrunken.
    if (const Maybe<TweenAlpha> closing = node.Get<TweenAlpha>()) { // it may still shrink away
        closing->SetEnabled(false);
        node.Get<TweenScale>()->SetEnabled(false);
        node.SetScale(1);
    }
    switch (config._anim_open) {
    case UIAO_Punch:
        BeginScale(node, config._anim_open_time, { 3, 3 }, { 1, 1 });
        break;
    case UIAO_Popup:
        BeginScale(node, config._anim_open_time, { kSpeck, kSpeck }, { 1, 1 });
        break;
    case UIAO_Custom:
        panel.CustomOpenAnim();
        break;
    // Nothing moves for these. The two that open in the dark are handled by `PushGamePanel`, which
    // sets their alpha to 0.
    case UIAO_None:
    case UIAO_Fadein:
    case UIAO_BlackMaskFading:
    case UIAO_TivvelAnimation:
        break;
    }
}

void UIFactory::PlayCloseAnim(UIBasicPanel& panel, const UIPanelConfig& config)
{
    switch (config._anim_close) {
    case UIAC_Retract:
        BeginScale(panel.GetNode(), config._anim_close_time, { 1, 1 }, {});
        BeginTween<TweenAlpha>(panel.GetNode(), config._anim_close_time, 0.f);
        break;
    case UIAC_Custom:
        panel.CustomCloseAnim();
        break;
    case UIAO_BlackMaskFadeOut:
    case UIAC_TivvelAnimation:
        // Only marks the start: the caller still has to put the closed screen on `_panel_to_hide`,
        // where `ChangeInTheDark` finds it.
        GoDark(kShortFade);
        break;
    case UIAC_None:
    case UIAC_Fadeout:
        break;
    }
}

void UIFactory::SetWidgetGrey(const std::vector<Ref<Widget>>& widgets, bool isGrey)
{
    for (const Ref<Widget>& widget : widgets) {
        const bool isLabel = dynamic_cast<Label*>(widget.Get()) != nullptr;
        // No earlier tint is stored; ending the grey sets the default `Color()`.
        widget->SetColor(isGrey ? isLabel ? kGreyLabel : kGreyWidget : Color());
    }
}
