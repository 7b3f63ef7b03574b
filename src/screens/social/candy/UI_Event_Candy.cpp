/*
 * Runs a page for sharing an invitation link and a page for buying head frames with candies, with
 * one box for naming the inviter and another for binding the account. The state of the binding is
 * not kept here: AskBinding requests it and OnBindCallBack draws the answer, on opening as well as
 * after each step that succeeds in changing it. Refresh draws the candies and the shop from the
 * wallet, the profile and the tables, and runs again after answers.
 */
#include "screens/social/candy/UI_Event_Candy.h"

#include "base/Bytes.h"
#include "core/events/Account.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerWallet.h"
#include "engine/controls/InputField.h"
#include "engine/host/Phone.h"
#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Files.h"
#include "engine/widget/PictureWidget.h"
#include "net/ActionParam.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/LoginRequests.h"
#include "net/requests/ShopRequests.h"
#include "platform/LoginEvents.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/ShareManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "screens/account/UI_Login.h"
#include "settings/GameDefines.h"
#include "settings/ServiceSettings.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/role/RoleTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Kit.h"
#include "util/Device.h"
#include "util/Random.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/text/TextTools.h"

namespace {

// Passed on as plain numbers, from 0 for kAskState to 3 for kTakeReward, so the order must stay.
enum BindStep { kAskState, kBindPlatform, kBindPhone, kTakeReward };

constexpr struct {
    int id;
    const char *button, *name;
    int boundText;
    // A reference, not a copy, so OnBindCallBack sees the flag as it is when the buttons are
    // drawn.
    const bool& offered;
} kBindPlatforms[] = { { 1, "BT_Wechatlogin", "微信", 20067, GameDefines::WXInstalled },
    { 3, "BT_QQlogin", "QQ", 20066, GameDefines::QQInstalled },
    { 5, "BT_FaceBooklogin", "Facebook", 20068, GameDefines::OPEN_FACEBOOK_LOGIN } };

void ReportCandyPoint(std::string_view point) { QoDataAnalyticsManager::Instance().OnEvent(std::string(point)); }

Image InvitationCode(int side) { return Util::EncodeQRCode(PlayerProfile::Instance().ShareUrl, side, side); }

/// Around another animal at each call.
void TryOnHeadFrame(View head, int frame)
{
    std::vector<std::string> faces;
    for (const auto& animal : TableAnimals::Instance().Values()) {
        faces.push_back(animal.goodsIcon);
    }
    const auto drawn = static_cast<size_t>(Util::RandomRange(static_cast<int>(faces.size())));
    // With no animals in the table the icon is empty, and faces is not indexed.
    Kit::ShowHead(head, { .icon = faces.empty() ? "" : faces[drawn], .frame = frame });
    head.Click({});
}

}

void UI_Event_Candy::Initialize()
{
    constexpr int kCopied = 20070;
    Ui("BT_ToShare").Click([this] { ClickShare(); });
    Ui("BT_BuyFrame").Click([this] {
        ReportCandyPoint("Evnet_fenxiangyouli_duihuanbiankuang");
        ShowPage(false);
    });
    Ui("BT_Save").Click([this] { SaveQRToAlbum(); });
    Ui("BT_Copy").Click([] {
        ThirdPlatformSDKManager::Instance().CopyToClipboard(PlayerProfile::Instance().ShareUrl);
        Kit::Say(Kit::Words(kCopied));
    });
    Ui("BT_Share").Click([] {
        ReportCandyPoint("Evnet_fenxiangyouli_fenxiang");
        ShareManager::Instance().OpenSharePanel();
    });
    Ui("BT_Tie").Click([this] { ClickTie(); });
    Ui("BT_Ensure").Click([this] { ClickEnsure(); });
    Ui("FR_EnsureInvater/BT_OK").Click([this] { NameInviter(); });
    Ui("FR_Tie/BT_OK").Click([this] { BindPhone(); });
    Ui("BT_QQlogin").Click([] { ThirdPlatformSDKManager::Instance().AndroidLoginQQ(); });
    Ui("BT_Wechatlogin").Click([] { ThirdPlatformSDKManager::Instance().AndroidLoginWechat(); });
    Ui("BT_FaceBooklogin").Click([] { ThirdPlatformSDKManager::Instance().AndroidLoginFacebook(); });
}

void UI_Event_Candy::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    AskBinding(kAskState);
    // The login buttons only start a platform's login; its result arrives through this event.
    Listen(EID_ThirdPlatformLogin, EventCallBack::Of<&UI_Event_Candy::NotifyThirdPlatformLogin>(this));
    RefreshOn({ EID_SecondTicking });
    ReportCandyPoint("Event_fenxiangyouli_Open");
    Ui("FR_Tie").Hide();
    constexpr float kStep = 304;
    const bool binds = Ui("BT_Tie").Show(GameDefines::OffersPlatforms()).Shown();
    // Keeps the row centred: three buttons start at -304 and stand at -304, 0 and 304; without
    // BT_Tie the other two stand at -152 and 152.
    UIHelp::LineUp(Ui("FR_CandyShare").GetNode(), { "BT_Tie", "BT_Ensure", "BT_BuyFrame" },
        { binds ? -kStep : -kStep / 2, -242 }, kStep);
    Ui("FR_EnsureInvater").Hide();
    ShowPage(false);
    const auto wanted = param.As<OpenParamEventCandy>();
    // The shop is the default page. A wish to bind turns to the share page too, and then puts the
    // binding box over it.
    if (wanted && (wanted->openShare || wanted->openTie)) {
        ClickShare();
    }
    if (wanted && wanted->openTie) {
        ClickTie();
    }
    Screen::OnPanelOpen(param);
}

void UI_Event_Candy::Refresh()
{
    Ui("LB_CandyHave").Number(PlayerWallet::Instance().Lolipop);
    Ui("LB_CandyToday").Text(Kit::Words("今日获得：{0}", PlayerWallet::Instance().Lollipop_getToday));
    // Grey is only a look: the button still takes clicks, and ClickEnsure then says why nothing
    // opens.
    Ui("BT_Ensure").Picture(PlayerProfile::Instance().InvateOthersCounts > 0 ? "ui-btn-grey" : "ui-btn-teal");
    InitAllFrames();
}

void UI_Event_Candy::ShowPage(bool share)
{
    Ui("FR_CandyShare").Show(share);
    Ui("FR_CandyShop").Show(!share);
}

std::string UI_Event_Candy::Typed(std::string_view field) const
{
    return std::string(Text::Trim(Ui(field).Get<InputField>()->Text()));
}

// --- sharing

void UI_Event_Candy::ClickShare()
{
    constexpr int kSide = 256;
    constexpr auto kPicture = "invitation-code";
    const std::string& link = PlayerProfile::Instance().ShareUrl;
    // Without a link there is nothing to encode, so an empty one is treated like sharing turned
    // off: other words and an animal take the place of the code.
    const bool shares = GameDefines::OPEN_SHARE && !link.empty();
    ReportCandyPoint("Event_fenxiangyouli_quhuoqutangguo");
    ShowPage(true);
    Ui("FR_MainWord").Show(shares);
    Ui("FR_MainWord_noshare").Show(!shares);
    Ui("SP_Animal_noshare").Show(!shares);
    if (Ui("FR_QR").Show(shares).Shown()) {
        // The picture goes in before the widget is given its name, since the name is all the
        // widget gets.
        Pictures::Instance().Put(kPicture, InvitationCode(kSide));
        Ui("TextureQR").Get<PictureWidget>()->SetPicture(kPicture);
        Ui("LB_CreatedLink").Literal(link);
    }
}

void UI_Event_Candy::SaveQRToAlbum()
{
    constexpr int kSide = 512;
    const std::string name = "wizzlepelkoQR";
    // The phone gets the bare name, without folder or ending, and only after the file has been
    // written. The side is 512 here against 256 on the screen.
    if (Files::Write(Files::DataRoot() + "/" + name + ".png", AsText(InvitationCode(kSide).ToPng()))) {
        Phone::Instance().Call("savePng", name);
    }
}

// --- the shop

void UI_Event_Candy::InitAllFrames()
{
    const TableCandyShop& table = TableCandyShop::Instance();
    std::vector<const DataCandyShop*> rows;
    for (const auto& row : table.Values()) {
        rows.push_back(&row);
    }
    Kit::Fill(Ui("Frames"), rows, [this, &table](View cell, const DataCandyShop* row) {
        // Two numbers to keep apart: the row's id is what is bought and checked for ownership,
        // while frame, found by way of item_id, picks the picture and the name.
        const int id = static_cast<int>(row->id), frame = TableItem::Instance()[row->item_id]->itemId;
        TryOnHeadFrame(cell["FR_Frame"], frame);
        cell["LB_FrameName"].Text(Kit::Words(TableHeadFrame::Instance()[frame]->name_id));
        cell["BT_Finish"].Show(table.HasHeadFrame(id));
        cell["LB_Price"].Number(row->price);
        cell["BT_Buy"].Show(!table.HasHeadFrame(id)).Click([this, id, frame, price = row->price] {
            // With too few candies no request goes out.
            if (Util::LolipopEnough(price)) {
                Send([&] { BuyHeadFrame(id, frame); });
            }
        });
    });
}

/// The server may tell of the frame later than it answers.
void UI_Event_Candy::BuyHeadFrame(int row, int frame)
{
    const auto answered = [this, frame](Ptr<ActionResult> reply) {
        if (reply->Get<int>("success") > 0) {
            // The profile gets the frame before Refresh draws from it. After a failure the profile
            // stays as it was, but the screen is still redrawn.
            PlayerProfile::Instance().UpdateHeadFrame(frame, Util::GetCurrentDateTime().Ticks());
        }
        Refresh();
    };
    NetManager::BuyHeadFrameByCandy(row, { this, answered });
}

// --- who has invited the player

void UI_Event_Candy::ClickEnsure()
{
    constexpr int kNamedAlready = 3731;
    if (PlayerProfile::Instance().InvateOthersCounts > 0) {
        Kit::Say(Kit::Words(kNamedAlready));
        return;
    }
    ReportCandyPoint("Evnet_fenxiangyouli_buling");
    Kit::Pop(Ui("FR_EnsureInvater"));
}

void UI_Event_Candy::NameInviter()
{
    constexpr int kFromLevel = 3, kTooEarly = 3733;
    // Level 2 is turned away, level 3 goes through.
    if (PlayerLevel::Instance().Level < kFromLevel) {
        Kit::Say(Kit::Words(kTooEarly));
        return;
    }
    const auto answered = [this](Ptr<ActionResult>) {
        // The reply itself is not read: success shows in InvateOthersCounts, so the profile must
        // be up to date before this runs. On failure the box stays open for another try.
        if (PlayerProfile::Instance().InvateOthersCounts > 0) {
            Ui("FR_EnsureInvater").Hide();
            AskBinding(kAskState);
        } else {
            Kit::Say(Kit::Words("ID和邀请码不相符"));
        }
    };
    Send([&] { NetManager::GetInvateLollipop(Typed("BT_Input_1"), Typed("BT_Input_2"), { this, answered }); });
}

// --- binding

void UI_Event_Candy::ClickTie()
{
    ReportCandyPoint("Evnet_fenxiangyouli_bangding");
    Kit::Pop(Ui("FR_Tie"));
}

void UI_Event_Candy::NotifyThirdPlatformLogin(Maybe<EventParam> param)
{
    constexpr size_t kShortestId = 3;
    // An id of two characters or fewer is ignored. Both fields are stored before AskBinding, which
    // passes on nothing but the step.
    if (const auto login = param.As<EventParamThirdPlatformLogin>(); login && login->_uid.size() >= kShortestId) {
        PlayerProfile::Instance().UID = login->_uid;
        PlayerProfile::Instance().PlatformID = login->_platform_id;
        AskBinding(kBindPlatform);
    }
}

void UI_Event_Candy::BindPhone()
{
    constexpr int kPlatformFirst = 20459, kNoNumber = 20457;
    PlayerProfile& player = PlayerProfile::Instance();
    const std::string number = Typed("BT_PhoneNumInput");
    // A platform comes before the phone: while UID is empty, that is the message shown, even if
    // the number is wrong too.
    if (player.UID.empty() || !Util::IsHandset(number)) {
        Kit::Say(Kit::Words(player.UID.empty() ? kPlatformFirst : kNoNumber));
        return;
    }
    // Stored in the profile first, because the request below is given only the step.
    player.PhoneNum = number;
    Send([this] {
        // Two requests in a row: the phone is bound, and its answer sets off the one for the
        // reward. Only this path asks for an announcement.
        NetManager::RequestThirdPlatformBind(
            kBindPhone, { this, [this](Ptr<ActionResult>) { AskBinding(kTakeReward, true); } });
    });
}

void UI_Event_Candy::AskBinding(int doingType, bool announce)
{
    NetManager::RequestThirdPlatformBind(
        doingType, { this, [this, announce](Ptr<ActionResult> state) { OnBindCallBack(*state, announce); } });
}

void UI_Event_Candy::OnBindCallBack(const ActionResult& state, bool announce)
{
    constexpr int kGuest = 100, kBound = 20458;
    const int platform = state.Get<int>("platform_id");
    const bool rewarded = state.Get<bool>("candy_get");
    std::string platformName;
    float shown = 0;
    for (const auto& each : kBindPlatforms) {
        // A platform can be chosen while none is bound, which is an id below 1 or that of a guest.
        // With id 3 all the buttons are disabled, and QQ is shown with its bound text even if it
        // is not offered.
        const View button = Ui(each.button).Enable(platform < 1 || platform == kGuest);
        shown += button.Show(each.offered || each.id == platform).Shown();
        if (each.id == platform) {
            platformName = Kit::Words(each.name);
            button.Text(Kit::Words(each.boundText));
        }
    }
    constexpr float kStep = 232, kHeight = 92;
    // Centres as many buttons as are shown: one starts at 0, two at -116, three at -232. The count
    // is a float so that halves survive.
    UIHelp::LineUp(Ui("FR_Tie").GetNode(), { "BT_Wechatlogin", "BT_QQlogin", "BT_FaceBooklogin" },
        { (1 - shown) * kStep / 2, kHeight }, kStep);
    Ui("LB_ShareCode")
        .Literal(
            Kit::Words("我的ID：{0}，邀请码：{1}", PlayerProfile::Instance().ID, state.Get<std::string>("invateCode")));
    const auto phone = state.Get<std::string>("phone_number");
    InputField& number = *Ui("BT_PhoneNumInput").Get<InputField>();
    // A bound number is filled in and locked. Without one the field is left alone, so an answer
    // that arrives while he types does not wipe his text.
    if (!phone.empty()) {
        number.SetText(phone);
    }
    number.SetEnabled(phone.empty());
    Ui("FR_Tie/BT_OK").Enable(!rewarded);
    Refresh();
    // Opening the screen with the reward already taken stays silent, since announce is false then.
    if (rewarded && announce) {
        Kit::Tell(Kit::Words(kBound, platformName),
            [] { UI_Login::AddToRecentLogin(GameDefines::BlockId_logic, PlayerProfile::Instance().PlatformID); });
    }
}
