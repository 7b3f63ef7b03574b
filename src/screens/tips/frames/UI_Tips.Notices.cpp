/*
 * Shows messages in a running strip, a choice between two ways to pay, a guest's code that is
 * saved as a picture, and a strip of shortcut buttons. The payment frame holds the caller's
 * callbacks until one is clicked or others replace them. The guest's code is captured at the end
 * of a frame, written in the background, and handed to the phone only after that. The shortcut
 * strip and its clicks both depend on the same flag of LeadManager.
 */
#include "screens/tips/UI_Tips.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "base/Bytes.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "engine/host/Phone.h"
#include "engine/object/Background.h"
#include "engine/render/Device.h"
#include "engine/render/Image.h"
#include "engine/storage/Files.h"
#include "engine/widget/DepthGroup.h"
#include "features/role/LeadManager.h"
#include "features/social/ChatManager.h"
#include "features/social/chat/ChatOverlay.h"
#include "net/NetHelper.h"
#include "net/requests/LoginRequests.h"
#include "screens/tips/TipFrame.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/HorseRaceLampView.h"

namespace {

struct SpeakerFrame final : TipFrame {
    static constexpr std::string_view kRegion = "AN_TOP", kName = "FR_SpeakerNew";

    void OnFrame() override { GiveWay(); }
    /// The open chat has the same words, and they would lie over its lines.
    void GiveWay()
    {
        const Ref<ChatOverlay>& chat = ChatManager::Instance().UI;
        // Only the alpha changes, so the strip stays shown and comes back by itself once the chat
        // is closed.
        GetNode().Get<DepthGroup>()->SetAlpha(chat && chat->IsOpen() ? 0 : 1);
    }
};
struct GMStripFrame final : TipFrame {
    static constexpr std::string_view kRegion = "AN_TOP", kName = "FR_GMTable";
};

struct PayChooserFrame final : TipFrame {
    static constexpr std::string_view kName = "FR_ChooseThirdPlatformPay";

    // A click beside the choice hides it without calling either way.
    void OnCreate() override { HideOnClick({ "bg/SP_BgMask" }); }

    // `way` is a copy, as it may open the chooser again and so replace the very callback that is
    // running.
    void Pay(Callback<> way)
    {
        Hide();
        way();
    }

    Callback<> wxpay, alipay;
};

/// The guest's code, only for as long as it takes to photograph it.
struct GuestCodeFrame final : TipFrame {
    static constexpr std::string_view kName = "FR_GuestPrintScreen";

    void Open()
    {
        SetText("LB_Code", NetHelper::GenerateGUID());
        Show();
        StartOnApp(this, SavePngToSD("guest_id_backup"));
    }

private:
    Routine SavePngToSD(std::string pngName)
    {
        // The code has just been set and shown, so the capture has to wait until this frame is
        // drawn.
        co_await EndOfFrame();
        const auto screen = std::make_shared<const Image>(Device::Instance().Capture());
        // Starts as false. It is shared between the writing and the step after it, and outlives
        // this routine, as the image does.
        const auto isSaved = std::make_shared<bool>();
        // Turning the image into PNG and writing it both happen in the background; only the
        // capture is done here.
        const auto save = [=, path = Files::DataRoot() + "/" + pngName + ".png"] { // the login doesn't wait for it
            *isSaved = Files::Write(path, AsText(screen->ToPng()));
        };
        Background::Run(save, { this, [this, isSaved, pngName] {
                                   // The code goes away even when writing has failed, but only a
                                   // written file is passed on. SavePng gets the bare name,
                                   // without folder or ".png".
                                   Hide();
                                   if (*isSaved) {
                                       UI_Tips::Instance()->SavePng(pngName);
                                   }
                               } });
    }
};

void OnOneKeyFastClick(std::string_view button)
{
    // Asked again at the click, so buttons still on screen after the flag went off send nothing.
    if (LeadManager::Instance().onekeyUnload) {
        // A button named "BT_Gold", clicked by player 42, would send "Gold;42".
        NetManager::RequstGM(Format("{0};{1}", Text::Replace(button, "BT_", ""), PlayerProfile::Instance().ID));
    }
}

}

void UI_Tips::ShowServerNotifyTalk(std::string_view msg)
{
    // Dropped, not kept for later, during a battle and for a player who has yet to fight one.
    if (!SceneLoadManager::Instance().GetCurrentScene<BattleScene>()
        && PlayerScores::Instance().SumBattleTimesFromBeginning() > 0) {
        SendHorseRaceLamp(msg, 0, false);
    }
}

void UI_Tips::SendHorseRaceLamp(std::string_view msg, float delayTime, bool insert)
{
    SpeakerFrame& frame = TipFrame::Get<SpeakerFrame>();
    // Done before showing, so that the strip doesn't appear over an open chat until its first
    // OnFrame.
    frame.GiveWay();
    const View speaker = View(frame.GetNode()).Show();
    HorseRaceLampView& lamp = *speaker["FR_Strip/Scroll View"].Get<HorseRaceLampView>();
    insert ? lamp.InsertMsg(msg, delayTime) : lamp.ReceiveMsg(msg, delayTime);
}

void UI_Tips::ChoosePayWay(Callback<> wx, Callback<> alipay)
{
    PayChooserFrame& ways = TipFrame::Get<PayChooserFrame>();
    // Both are set before the frame is shown, so that a click finds the callbacks of this call.
    ways.wxpay = std::move(wx);
    ways.alipay = std::move(alipay);
    ways.Show();
}

void UI_Tips::ClickWechatPay()
{
    PayChooserFrame& chooser = TipFrame::Get<PayChooserFrame>();
    chooser.Pay(chooser.wxpay);
}

void UI_Tips::ClickAlipay()
{
    PayChooserFrame& chooser = TipFrame::Get<PayChooserFrame>();
    chooser.Pay(chooser.alipay);
}

void UI_Tips::ShowGuestIDScreenShot() { TipFrame::Get<GuestCodeFrame>().Open(); }

void UI_Tips::SavePng(std::string_view path) { Phone::Instance().Call("savePng", path); }

void UI_Tips::UpdateOnekyLoad()
{
    constexpr Vec2 kPlace { 0, -35 };
    const View strip = TipFrame::Get<GMStripFrame>().GetNode();
    strip.Show(LeadManager::Instance().onekeyUnload).GetNode().SetPosition(kPlace);
    const Node& buttons = strip["FR_FastButtonList"].GetNode();
    for (size_t i = 0; i < buttons.ChildCount(); ++i) {
        // The handler keeps the button's name, which decides what is sent; a new button in the
        // layout needs no code here.
        View(*buttons.Child(i)).Click([name = buttons.Child(i)->Name()] { OnOneKeyFastClick(name); });
    }
}
