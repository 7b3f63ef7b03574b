#include "screens/tips/UI_Tips.h"

#include "core/EventManager.h"
#include "core/player/PlayerData.h"
#include "engine/controls/InputField.h"
#include "engine/layout/Layout.h"
#include "engine/object/Clock.h"
#include "engine/text/TextLook.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "net/NetManager.h"
#include "protocol/account/LevelMessage.h"
#include "screens/items/UI_NewItemTip.h"
#include "screens/items/UI_TipsResources.h"
#include "screens/modes/UI_InvitationTip.h"
#include "screens/tips/UILevelUp.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/LanguageLabels.h"
#include "ui/framework/UIFactory.h"
#include "ui/framework/UIHelp.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/goods/ItemLook.h"
#include "util/text/Language.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kHour = 3600;
constexpr int kOkay = 3303;
constexpr int kCancel = 3304;
constexpr double kAnswerGuard = 0.1; // seconds in which an answer can't close the next box

template <auto Method> void Bind(UI_Tips& tips, Maybe<Node> frame, std::string_view path)
{
    UIHelp::RegEvent(frame, path, Callback<Node&>::Of<Method>(&tips));
}

}

Maybe<UI_Tips> UI_Tips::Instance()
{
    const Ref<Node>& panel = UIFactory::Instance().TipPanel;
    return panel ? panel->Get<UI_Tips>() : nullptr;
}

// --- the overlay

void UI_Tips::OnCreate()
{
    Initialize();
    UI_TipsResources::Init(GetNode());
    UI_InvitationTip::Init(GetNode());
    BindClicks();
    RegisterEvents();
}

void UI_Tips::Initialize()
{
    const auto region = [this](std::string_view name) { return Ref<Node>(UIHelp::GetChild(GetNode(), name).Get()); };
    _center = region("AN_CENTER");
    _top = region("AN_TOP");
    _buttomRight = region("AN_BUTTOM_RIGHT");
    UIHelp::GetComponent<Tween>(_top.Get(), "EXP_Tip/FR_Info")->SetEnabled(false); // until somebody asks
}

void UI_Tips::BindClicks()
{
    const Maybe<Node> center = _center.Get();
    Bind<&UI_Tips::ClickOk>(*this, center, "Fr_OkayCancel/BT_Okay");
    Bind<&UI_Tips::ClickCancel>(*this, center, "Fr_OkayCancel/BT_Cancel");
    Bind<&UI_Tips::ClickClose>(*this, center, "Fr_OkayCancel/BT_Close");
    Bind<&UI_Tips::ClickOk>(*this, center, "Fr_Okay/BT_Okay");
    Bind<&UI_Tips::ClickSummit>(*this, center, "Fr_Input/BT_Okay");
    Bind<&UI_Tips::ClickCancel>(*this, center, "Fr_Input/BT_Cancel");
    Bind<&UI_Tips::ClickClose>(*this, center, "Fr_Input/BT_Close");

    for (const std::string_view cover : { "FR_ThirdPlatformLogin", "FR_Recharging", "FR_ChooseThirdPlatformPay" }) {
        UIHelp::RegEvent(center, cover, Callback<Node&>([](Node& clicked) { clicked.SetActive(false); }));
    }
    Bind<&UI_Tips::ClickWechatPay>(*this, center, "FR_ChooseThirdPlatformPay/BT_Wechat");
    Bind<&UI_Tips::ClickAlipay>(*this, center, "FR_ChooseThirdPlatformPay/BT_Alipay");

    for (const std::string_view button : { "bg/BT_Close", "BT_Okay" }) {
        Bind<&UI_Tips::ClickedCanelInvite>(*this, center->Find("Fr_wait_others_ac_invite"), button);
    }
    for (const std::string_view button : { "bg/BT_Close", "BT_Cancel" }) {
        Bind<&UI_Tips::ClickedRefuseInvite>(*this, center->Find("Fr_wait_ac_invite"), button);
    }
    Bind<&UI_Tips::ClickedACInvite>(*this, center, "Fr_wait_ac_invite/BT_Okay");

    Bind<&UI_Tips::ClickSkipNewbee>(*this, center, "FR_SkipTutorial/BT_Skip");
    Bind<&UI_Tips::ClickSkipTeach>(*this, center, "FR_SkipTutorial/BT_SkipTeach");
    Bind<&UI_Tips::ClickReWatchMovie>(*this, center, "FR_SkipTutorial/BT_ReWatch");
    Bind<&UI_Tips::ClickStartTeach>(*this, center, "FR_SkipTutorial/BT_Start");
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

Maybe<Node> UI_Tips::DetailParentFind(std::string_view path, Maybe<Node> parent, bool instantiateIfNull)
{
    const size_t slash = path.find('/');
    const std::string_view frame = path.substr(0, slash);
    const std::string_view inside = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
    // The tutorial's steps name made frames as copies.
    const std::string name = std::string(frame) + "(Clone)";
    Maybe<Node> found = parent->Find(name);
    if (!found) {
        if (!instantiateIfNull) {
            return nullptr;
        }
        found = BuildLayout(frame, *parent);
        found->SetName(name);
        RefreshLanguage();
        found->SetActive(false);
    }
    return found->Find(inside);
}

void UI_Tips::ChooseLanguage() { LanguageLabels::RefreshOverlay(GetNode()); }

void UI_Tips::OnFrame()
{
    UI_NewItemTip::Update();
    UI_InvitationTip::Update();
    UI_TipsResources::Update();
    LoginAniUpdate();
    SlideArenaLog();
}

void UI_Tips::SlideArenaLog()
{
    constexpr float kStep = 4; // a frame, however long that takes
    if (!_arenaMove || _arenaTime <= 0) {
        return;
    }
    _arenaTime -= Clock::Delta();
    if (const Maybe<Node> center = DetailParentFind("FR_PlayerBattleTween/FR_VScenter", _center.Get(), false)) {
        center->SetPosition({ center->Position().x + (_arenaBeforeX < _arenaAfterX ? kStep : -kStep), 0 });
    }
}

// --- every second

void UI_Tips::Ticking()
{
    if (ticking_count > 0 && --ticking_count == 0) {
        ticking_count = kHour;
        OneHour();
    }
    RefreshStatusBar();
    TickInvitations();
    TickUpdateGiftPackageTime();
    TickFinger();
}

void UI_Tips::OneHour() { NetManager::Instance().RequestOnlineCount(); }

void UI_Tips::TickUpdateGiftPackageTime()
{
    const Maybe<Node> pack = DetailParentFind("FR_GiftPerfab", _center.Get(), false);
    PlayerData& player = PlayerData::Instance();
    if (pack && pack->Active()) {
        const TimeSpan left = giftPackRestTime - Util::GetCurrentDateTime();
        UIHelp::UpdateLabelText(pack, "FR_Time/LB_Time", Util::GetTime(static_cast<int>(left.TotalSeconds())));
    } else if (player.ToShowNewGiftPackage >= 1) {
        ShowGiftPack(player.ToShowNewGiftPackage - 1);
        --player.ToShowNewGiftPackage;
    }
}

void UI_Tips::TickFinger()
{
    constexpr int kDelay = 4;
    if (++_fingerTime < kDelay || !_isShowFinger) {
        return;
    }
    _isShowFinger = false;
    const Maybe<Node> finger = animationObj ? animationObj->Find("Finger") : nullptr;
    if (finger) {
        Util::FingerRunSetGuideFingerAnimation(*finger);
        finger->SetActive(true);
    }
}

Routine UI_Tips::RefreshGrid(float time)
{
    co_await Seconds(time);
    const Maybe<Node> grid = DetailParentFind("FR_AnnualReport/SP_GroupIcon/parent", _center.Get(), true);
    if (const Maybe<Layout> layout = grid ? grid->Get<Layout>() : nullptr) {
        layout->Reposition();
    }
}

// --- the message box

void UI_Tips::InitTip(Ptr<TipOpenParamter> tip)
{
    OpenTime = Clock::UnscaledNow();
    ChooseLanguage();
    tp = std::move(tip);
    switch (tp->Type) {
    case TipType::SpriteDelayDisapper:
        ShowPictureBox();
        break;
    case TipType::Okay:
        FillBox("Fr_Okay", "bg/SP_BgMask", tp->strContent);
        break;
    case TipType::OkayAndCancel:
        FillBox("Fr_OkayCancel", "bg/SP_BgMask", "[4B2D00FF]" + tp->strContent);
        FillCancelButton();
        break;
    case TipType::Input:
        FillBox("Fr_Input", "bg/Sprite (2)", tp->strContent);
        break;
    case TipType::_start:
    case TipType::_end:
        break;
    }
    GetNode().SetActive(true);
}

void UI_Tips::ShowPictureBox()
{
    UIHelp::SetActive(_center.Get(), "Fr_Sprite", true);
    if (const Maybe<Sprite> sprite = UIHelp::GetComponent<Sprite>(_center.Get(), "Fr_Sprite/SP_ShowSprite")) {
        sprite->SetSpriteName(tp->strShowSpriteName);
        sprite->MakePixelPerfect();
    }
}

void UI_Tips::FillBox(std::string_view frame, std::string_view mask, std::string_view content)
{
    const Maybe<Node> box = UIHelp::GetChild(_center.Get(), frame);
    UIHelp::SetActive(box, true);
    Pop(*box);
    Bind<&UI_Tips::Close>(*this, box, mask);
    UIHelp::UpdateLabelText(box, "LB_Content", content);
    if (const Maybe<Label> label = UIHelp::GetComponent<Label>(box, "LB_Content")) {
        label->SetFontSize(tp->fontSize * TextSize::Heading / TextSize::Body); // a question fills its box
    }
    UIHelp::UpdateLabelText(box, "BT_Okay/Label", tp->okayLabel.empty() ? Util::GetLanguageStr(kOkay) : tp->okayLabel);
}

void UI_Tips::FillCancelButton()
{
    const Maybe<Node> button = UIHelp::GetChild(_center.Get(), "Fr_OkayCancel/BT_Cancel");
    UIHelp::UpdateLabelText(button, "Label", tp->noLabel.empty() ? Util::GetLanguageStr(kCancel) : tp->noLabel);
    if (const Maybe<Node> sprite = UIHelp::GetChild(button, "Sprite")) {
        tp->removeCancelColor ? Util::RemoveColor(*sprite) : Util::RecoverColor(*sprite);
    }
}

void UI_Tips::Close()
{
    if (Clock::UnscaledNow() - OpenTime < kAnswerGuard) {
        return;
    }
    ResetTip();
    if (const Ptr<TipOpenParamter> closed = tp) {
        closed->cCloseTipCallBack(); // may open the next box
        closed->ClearCallBack();
    }
}

void UI_Tips::CloseMsgPanel()
{
    ResetTip();
    if (tp) {
        tp->ClearCallBack();
    }
}

void UI_Tips::ResetTip()
{
    if (tp) {
        tp->fDuration = 0;
    }
    for (const std::string_view frame : { "Fr_Sprite", "Fr_OkayCancel", "Fr_Okay", "Fr_Input" }) {
        UIHelp::SetActive(_center.Get(), frame, false);
    }
}

void UI_Tips::ClickOk()
{
    if (tp) {
        tp->cOkayCallBack();
    }
    Close();
}

void UI_Tips::ClickCancel()
{
    if (tp) {
        tp->cCancelCallBack();
    }
    Close();
}

void UI_Tips::ClickClose() { Close(); }

void UI_Tips::ClickSummit()
{
    const Maybe<InputField> input = UIHelp::GetComponent<InputField>(_center.Get(), "Fr_Input/Input");
    if (tp && input) {
        tp->cSubmitCallBack(input->Text());
    }
    Close();
}

// --- the exchange box

void UI_Tips::InitBuyTip(Ptr<TipOpenParamter2> openParamter)
{
    _tipOpenParamter2 = std::move(openParamter);
    const TipOpenParamter2& tip = *_tipOpenParamter2;
    const Maybe<Node> box = UIHelp::GetChild(_center.Get(), "Fr_Exchange");
    const auto fill = [&](std::string_view path, const std::vector<int>& item) {
        const Maybe<const DataItem> row = item.size() > 1 ? TableItem::Instance().GetData(item[0]) : nullptr;
        const Maybe<Node> cell = UIHelp::GetChild(box, path);
        if (row && cell) {
            Util::SetItem(*cell, *row, item[1]);
        }
    };
    const auto write = [&](std::string_view path, const std::string& text) {
        if (!text.empty()) {
            UIHelp::UpdateLabelText(box, path, text);
        }
    };
    UIHelp::SetActive(box, true);
    UIHelp::SetActive(box, "bg/FR_Item_PrefabBefore", !tip.isFree);
    if (!tip.isFree) {
        fill("bg/FR_Item_PrefabBefore", tip.beforeItem);
    }
    fill("bg/FR_Item_PrefabAfter", tip.afterItem);
    UIHelp::SetActive(box, "LB_Free", tip.isFree);
    write("bg/LB_Title", tip.title);
    write("bg/LB_Limited", tip.content);
    write("BT_Okay/Label", tip.okayLabel);
    Bind<&UI_Tips::onClickBuyOk>(*this, box, "BT_Okay");
    Bind<&UI_Tips::onClickBuyClose>(*this, box, "BT_Close");
}

void UI_Tips::onClickBuyOk()
{
    UIHelp::SetActive(_center.Get(), "Fr_Exchange", false);
    _tipOpenParamter2->cOkayCallBack();
}

void UI_Tips::onClickBuyClose()
{
    UIHelp::SetActive(_center.Get(), "Fr_Exchange", false);
    _tipOpenParamter2->cCloseTipCallBack();
}

// --- a new level

void UI_Tips::ShowLevelUp() { Frame("FR_LevelUp")->GetOrAdd<UILevelUp>().Init(); }

void UI_Tips::HideLevelShow()
{
    if (const Maybe<Node> frame = DetailParentFind("FR_LevelUp", _center.Get(), false)) {
        frame->SetActive(false);
        Action2072::LevelUpShow = false;
    }
}
