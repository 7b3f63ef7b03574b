/*
 * Lets the player leaf through the battle's pictures and share them. Each opening drops the
 * previous textures, then save_pics stores the new pictures and InitPages loads them into texs,
 * where _page is the index of the visible one. The screen owns these textures and has to hand them
 * back through Forget, on reopening as well as on destruction. A turn of the page uses two frames,
 * pic_1 for the new picture and pic_2 for the one that leaves.
 */
#include "screens/versus/settlement/UI_ChoosePhoto.h"

#include "engine/layout/Layout.h"
#include "engine/render/Pictures.h"
#include "engine/widget/PictureWidget.h"
#include "engine/widget/Tween.h"
#include "net/NetManager.h"
#include "net/requests/ProfileRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "screens/tips/levelup/Sharing.h"
#include "settings/GameDefines.h"
#include "ui/kit/Kit.h"
#include "util/Device.h"

namespace {

void SweepPhoto(View frame, float fromX, float toX)
{
    constexpr float kSeconds = 0.3f;
    Node& node = frame.GetNode();
    node.SetPosition({ fromX, 0 });
    // A frame that starts in the middle is the leaving one: it begins at full size and shrinks on
    // its way out. One that starts outside grows from nothing until it reaches the middle.
    node.SetScale(fromX == 0 ? 1.f : 0.f);
    BeginTween<TweenPosition>(node, kSeconds, Vec2 { toX, 0 });
    BeginTween<TweenScale>(node, kSeconds, toX == 0 ? Vec2 { 1, 1 } : Vec2 { 0, 0 });
}

}

void UI_ChoosePhoto::Initialize()
{
    Ui("BT_OK").Click([this] { Close(); });
    Ui("BT_Share").Click([this] { Share(); });
    Ui("BT_Right").Click([this] { TurnPage(1); });
    Ui("BT_Left").Click([this] { TurnPage(-1); });
}

void UI_ChoosePhoto::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    // Must come before ShowButtons: with texs empty the arrows and the share button stay hidden
    // until save_pics has loaded the pictures and calls it again.
    Forget();
    _page = 0;
    for (const char* name : { "Fr_ChoosePhoto", "pic_2", "Sign", "FR_None" }) {
        Ui(name).Hide();
    }
    ShowButtons(true);
    StartRoutine(save_pics());
}

/// Each is as large as the display.
void UI_ChoosePhoto::Forget()
{
    // The exchange empties texs before the textures are removed, so a second call finds nothing to
    // remove.
    for (const ResourceManager::CapturedTexture& shot : std::exchange(texs, {})) {
        Pictures::Instance().Remove(shot.tex);
    }
}

Routine UI_ChoosePhoto::save_pics()
{
    constexpr float kOpening = 0.5f; // writing the files would make the screen's entrance stutter
    Ui("Picturing").Show();
    co_await Seconds(kOpening);
    Util::SavePictureToLocal();
    InitPages();
    Ui("Picturing").Hide();
    if (GameDefines::OPEN_SHARE) {
        Sharing::EncodeQR(Ui("Sign").Show());
    }
    ShowButtons(true);
}

void UI_ChoosePhoto::InitPages()
{
    texs = ResourceManager::Instance().GetAllScreenShots();
    Ui("FR_None").Show(texs.empty());
    if (Ui("Fr_ChoosePhoto").Show(!texs.empty()).Shown()) {
        UpdatePage(Ui("pic_1"));
    }
}

void UI_ChoosePhoto::ShowButtons(bool shown)
{
    Ui("BT_OK").Show(shown);
    Ui("BT_Left").Show(shown && texs.size() > 1);
    Ui("BT_Right").Show(shown && texs.size() > 1);
    Sharing::ShowReward(
        Ui("BT_Share").Show(shown && !texs.empty() && GameDefines::OPEN_SHARE && !GameDefines::APPLE_AUDIT));
    Ui("FR_Buttons").Get<Layout>()->Reposition();
}

void UI_ChoosePhoto::UpdatePage(View frame) const
{
    const Vec2 room = frame["FR_Room"].Get<Widget>()->Size();
    const ResourceManager::CapturedTexture& shot = texs.at(_page);
    PictureWidget& photo = *frame["SP_Photo"].Get<PictureWidget>();
    photo.SetPicture(shot.tex);
    photo.MakePixelPerfect();
    // The smaller ratio makes the whole picture fit without distortion: 1200 by 600 in a room of
    // 600 by 400 gives the factors 0.5 and 0.67, and so 600 by 300. MakePixelPerfect has to run
    // first, or the factor would apply to the size of the previous picture. The lower bound of 1
    // prevents a division by zero.
    photo.SetSize(
        photo.Size() * std::min(room.x / std::max(photo.Width(), 1.f), room.y / std::max(photo.Height(), 1.f)));
    const DateTime day = shot._captureTime;
    frame["Label_Time"].Text(Format("{0}/{1}/{2}", day.Year(), day.Month(), day.Day()));
}

void UI_ChoosePhoto::TurnPage(int direction)
{
    const float away = 1200.f * static_cast<float>(direction);
    UpdatePage(Ui("pic_2").Show());
    // Going back adds size minus 1, since the unsigned index can't go below zero: with three
    // pictures, page 0 becomes (0 + 2) % 3 = 2. There must be at least one picture, which holds
    // because the arrows need two.
    _page = (_page + (direction > 0 ? 1 : texs.size() - 1)) % texs.size();
    UpdatePage(Ui("pic_1"));
    SweepPhoto(Ui("pic_1"), away, 0);
    SweepPhoto(Ui("pic_2"), 0, -away);
}

/// The buttons come back after the capture, since nobody tells of a share that was cancelled.
void UI_ChoosePhoto::Share()
{
    constexpr int kOfScreen = 1;
    NetManager::RequestUploadLog("Point07_Share_Battle");
    QoDataAnalyticsManager::Instance().OnEvent("Battle_End_Click_JingCai_Share");
    const auto shared = [button = Ui("BT_Share")] {
        NetManager::SharePicSuccess(kOfScreen, [button](Ptr<ActionResult>) { Sharing::ShowReward(button); });
    };
    // The buttons are hidden for the capture so that they don't appear in the shared picture.
    ThirdPlatformSDKManager::Instance().ShardScreenPng(
        { this, [this] { ShowButtons(false); } }, { this, [this] { ShowButtons(true); } }, shared);
}
