/*
 * Sets up the overlay, keeps its once-a-second work going and passes calls on to the frames that
 * do the showing. OnCreate finds the regions first, because the button bindings look their nodes
 * up below _center, and then subscribes to the events. From then on the second tick drives the
 * periodic work, while OnFrame drives the login animation. Frames built on demand carry a
 * "(Clone)" suffix, which is how they are found again and how they are picked out for removal.
 */
#include "screens/tips/UI_Tips.h"

#include "core/EventManager.h"
#include "core/events/Role.h"
#include "core/events/Room.h"
#include "core/events/Social.h"
#include "core/events/Stages.h"
#include "engine/widget/Tween.h"
#include "net/requests/LoginRequests.h"
#include "protocol/account/LevelMessage.h"
#include "screens/items/UI_NewItemTip.h"
#include "screens/tips/BattleStatusBar.h"
#include "screens/tips/ExchangeBox.h"
#include "screens/tips/LoadingCurtain.h"
#include "screens/tips/TipBox.h"
#include "screens/tips/UILevelUp.h"
#include "screens/tutorial/SkipTutorialFrame.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/LanguageLabels.h"
#include "ui/framework/UIFactory.h"
#include "ui/framework/UIHelp.h"

namespace {

constexpr int kHour = 3600;

// The method is a template argument, so each binding is fixed at compile time. The callback is
// given the overlay's address, so the overlay has to outlive the buttons wired to it.
template <auto Method> void Bind(UI_Tips& tips, Maybe<Node> frame, std::string_view path)
{
    UIHelp::RegEvent(frame, path, Callback<Node&>::Of<Method>(&tips));
}

}

Maybe<UI_Tips> UI_Tips::Instance()
{
    // Held by reference and read on each call, so the result follows the panel the factory
    // currently has instead of a remembered one.
    const Ref<Node>& panel = UIFactory::Instance().TipPanel;
    return panel ? panel->Get<UI_Tips>() : nullptr;
}

// --- the overlay

void UI_Tips::OnCreate()
{
    Initialize();
    BindClicks();
    RegisterEvents();
}

void UI_Tips::Initialize()
{
    const auto region = [this](std::string_view name) { return Ref<Node>(UIHelp::GetChild(GetNode(), name).Get()); };
    _center = region("AN_CENTER");
    _top = region("AN_TOP");
    _center->Find(SkipTutorialFrame::kName)->Add<SkipTutorialFrame>(); // others show it by its path
    UIHelp::GetComponent<Tween>(_top.Get(), "EXP_Tip/FR_Info")->SetEnabled(false); // until somebody asks
}

void UI_Tips::BindClicks()
{
    const Maybe<Node> center = _center.Get();
    // Each cover is dismissed by a click on itself. The handler switches off the node it receives,
    // so one lambda without captures serves all three.
    for (const std::string_view cover : { "FR_ThirdPlatformLogin", "FR_Recharging", "FR_ChooseThirdPlatformPay" }) {
        UIHelp::RegEvent(center, cover, Callback<Node&>([](Node& clicked) { clicked.SetActive(false); }));
    }
    Bind<&UI_Tips::ClickWechatPay>(*this, center, "FR_ChooseThirdPlatformPay/BT_Wechat");
    Bind<&UI_Tips::ClickAlipay>(*this, center, "FR_ChooseThirdPlatformPay/BT_Alipay");

    // The frame is looked up first, and the button paths are relative to it, so "bg/BT_Close"
    // means the one inside this invitation and not that of the other panel.
    for (const std::string_view button : { "bg/BT_Close", "BT_Okay" }) {
        Bind<&UI_Tips::ClickedCanelInvite>(*this, center->Find("Fr_wait_others_ac_invite"), button);
    }
    for (const std::string_view button : { "bg/BT_Close", "BT_Cancel" }) {
        Bind<&UI_Tips::ClickedRefuseInvite>(*this, center->Find("Fr_wait_ac_invite"), button);
    }
    Bind<&UI_Tips::ClickedACInvite>(*this, center, "Fr_wait_ac_invite/BT_Okay");
}

void UI_Tips::RegisterEvents()
{
    const std::pair<EventID, EventCallBack> listeners[] = {
        { EID_SecondTicking, EventCallBack::Of<&UI_Tips::Ticking>(this) },
        { EID_EliteSweepBuy, EventCallBack::Of<&UI_Tips::EventPieceQuick>(this) },
        { EID_QuickBattleSweep, EventCallBack::Of<&UI_Tips::EventPieceQuickBattle>(this) },
        { EID_OneKeyLoadUpdate, EventCallBack::Of<&UI_Tips::EventOneKeyLoad>(this) },
        { EID_GetAddFriendRequest, EventCallBack::Of<&UI_Tips::EventGetAddFriendRequest>(this) },
        { EID_OpenWaitOthersInvitePanel, EventCallBack::Of<&UI_Tips::EventOpenWaitOthersInvitePanel>(this) },
        { EID_OpenWaitInvitePanel, EventCallBack::Of<&UI_Tips::EventOpenWaitInvitePanel>(this) },
        { EID_CloseWaitInvitePanel, EventCallBack::Of<&UI_Tips::EventCloseWaitInvitePanel>(this) },
        { EID_CloseWaitOthersInvitePanel, EventCallBack::Of<&UI_Tips::EventCloseWaitOtherInvitePanel>(this) },
        { EID_EquipBreakNew, EventCallBack::Of<&UI_Tips::EventEquipBreakNewReturn>(this) },
    };
    for (const auto& [id, listener] : listeners) {
        EventManager::Instance().RegisterEvent(id, listener);
    }
}

// Splits the path at the first slash: "FR_DailySkipTip/FR_Talk" looks for "FR_DailySkipTip(Clone)"
// below the parent, then for "FR_Talk" inside it. The parent is dereferenced untested and must not
// be empty. Even with instantiateIfNull the result can be empty, if the inner path matches
// nothing.
Maybe<Node> UI_Tips::DetailParentFind(std::string_view path, Maybe<Node> parent, bool instantiateIfNull)
{
    const size_t slash = path.find('/');
    const std::string_view frame = path.substr(0, slash);
    // The test for npos matters: npos + 1 wraps to 0, and substr(0) would then search for the
    // whole path inside the frame.
    const std::string_view inside = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
    // The tutorial's steps name made frames as copies.
    const std::string name = std::string(frame) + "(Clone)";
    Maybe<Node> found = parent->Find(name);
    if (!found) {
        if (!instantiateIfNull) {
            return nullptr;
        }
        found = BuildLayout(frame, *parent);
        // Without this name the next lookup would miss the frame and build a second one, and
        // DestroyMadeFrames would leave it standing.
        found->SetName(name);
        RefreshLanguage();
        // Only a frame just built is switched off; one that already existed keeps its state.
        // Showing it is up to the caller.
        found->SetActive(false);
    }
    return found->Find(inside);
}

void UI_Tips::DestroyMadeFrames()
{
    UI_NewItemTip::Close();
    for (const Ref<TipFrame>& frame : GetNode().AllBelow<TipFrame>()) {
        // The suffix separates frames made on demand from those that belong to the layout, which
        // must survive a logout. Renaming a made frame would exempt it.
        if (frame && frame->GetNode().Name().ends_with("(Clone)")) {
            frame->GetNode().Destroy();
        }
    }
}

void UI_Tips::ChooseLanguage() { LanguageLabels::RefreshOverlay(GetNode()); }

void UI_Tips::OnFrame() { LoginAniUpdate(); }

// --- every second

void UI_Tips::Ticking()
{
    // Starts at 60, so the first request goes out on the 60th tick, about a minute in; the count
    // is then reloaded with 3600 and later requests are an hour apart. A count of 0 or less would
    // stop the requests, as the first test then fails.
    if (ticking_count > 0 && --ticking_count == 0) {
        ticking_count = kHour;
        OneHour();
    }
    TipFrame::Get<BattleStatusBar>().Tick();
    TickInvitations();
    TickUpdateGiftPackageTime();
    TickFinger();
}

void UI_Tips::OneHour() { NetManager::RequestOnlineCount(); }

void UI_Tips::TickFinger()
{
    constexpr int kDelay = 4;
    // The increment comes first, so ticks are counted even while no finger is wanted. Counting
    // from 0, ticks 1 to 3 return here and the 4th goes on if the flag is set; with a higher
    // count, a newly set flag is acted on at the next tick.
    if (++_fingerTime < kDelay || !_isShowFinger) {
        return;
    }
    // Cleared before the lookup, so the finger is tried once: if there is no animation object or
    // it has no "Finger", later ticks do not try again.
    _isShowFinger = false;
    if (const View finger = animationObj ? View(*animationObj).Optional("Finger") : View()) {
        NewbeeGuide::Instance().SetGuideFingerAnimation(finger.Show().GetNode());
    }
}

// --- the doors to this folder's frames

void UI_Tips::InitTip(Ptr<TipOpenParamter> tp)
{
    // The labels are refreshed and the overlay switched on before the box opens, so it does not
    // open under an inactive parent. The parameters are moved into the box, and tp must not be
    // used afterwards.
    ChooseLanguage();
    GetNode().SetActive(true);
    TipFrame::Get<TipBox>().InitTip(std::move(tp));
}

void UI_Tips::Close() { TipFrame::Get<TipBox>().Close(); }
void UI_Tips::CloseMsgPanel() { TipFrame::Get<TipBox>().CloseMsgPanel(); }
void UI_Tips::ResetTip() { TipFrame::Get<TipBox>().ResetTip(); }
void UI_Tips::InitBuyTip(Ptr<TipOpenParamter2> tip) { TipFrame::Get<ExchangeBox>().InitBuyTip(std::move(tip)); }
void UI_Tips::PlayLoadingAnimation() { TipFrame::Get<LoadingCurtain>().PlayLoadingAnimation(); }
void UI_Tips::CloseLoadingAnimation() { TipFrame::Get<LoadingCurtain>().CloseLoadingAnimation(); }
void UI_Tips::CheckUnclosedLoadingPanel() { TipFrame::Get<LoadingCurtain>().CheckUnclosedLoadingPanel(); }
void UI_Tips::OnPauseback() { TipFrame::Get<LoadingCurtain>().OnPauseback(); }
void UI_Tips::ShowLevelUp() { TipFrame::Get<UILevelUp>().Init(); }

void UI_Tips::HideLevelShow()
{
    // Find can come back empty, unlike Get, whose result the other doors use directly. With no
    // level-up frame there is nothing to hide, and LevelUpShow keeps its value.
    if (const auto frame = TipFrame::Find<UILevelUp>()) {
        frame->Hide();
        Action2072::LevelUpShow = false;
    }
}
