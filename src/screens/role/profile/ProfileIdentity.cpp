/*
 * Shows who a profile's player is, and handles the taps that change it: sex, name, head,
 * friendship and the guild card. RefreshPlayerIcon draws everything from Info(), while the edits
 * compare against or start from PlayerProfile, which is one's own data. Edits go out as requests
 * and the labels are not touched here, so a new value shows at a later refresh. The icon chooser
 * is a separate box that sends either a head or a frame and then hides. A photo from the phone
 * takes a longer way: OnClickLocalIcon leaves a callback, and OnImageLoad later reads the picked
 * file and sends it.
 */
#include "screens/role/profile/ProfileIdentity.h"

#include "app/GameRoot.h"
#include "app/ILRSDKHandler.h"
#include "base/Bytes.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "engine/controls/InputField.h"
#include "engine/host/Phone.h"
#include "engine/render/Image.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Tween.h"
#include "features/social/PlayerDisplayInfo.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/ProfileRequests.h"
#include "platform/QuilletSDKManager.h"
#include "screens/role/RoleLook.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameDefines.h"
#include "settings/PlayerSettings.h"
#include "settings/ShopSettings.h"
#include "tables/role/RoleTables.h"
#include "tables/shops/VipTables.h"
#include "tutorial/NewBeeManager.h"
#include "ui/kit/Kit.h"
#include "ui/motion/MovieCut.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "ui/widgets/PlayerLook.h"
#include "util/text/ChatText.h"
#include "util/text/FixedText.h"
#include "util/text/StrangerText.h"
#include "util/text/TextTools.h"

namespace {

// The mere presence of this key ends the hint; the number stored under it is not looked at.
constexpr auto kRenameSeen = "FIRST_SEE_RENAME";
constexpr int kFemale = 1;
constexpr int CHANGE_NAME_CARD_COST = 1;

// Shown in this order. With "portrait-" in front, each is both the picture's name and the value
// sent as the player's icon, so a renamed entry would no longer match players who already use it.
constexpr std::string_view kBuiltInHeads[] = { "shiba", "cat", "sheep", "koala", "lion", "turtle", "piglet", "panda",
    "fox", "rabbit", "penguin", "tiger", "hamster", "sloth", "elephant", "dragon" };

}

void ProfileIdentity::Initialize()
{
    Ui("Guild_Info").Click([this] { OpenGuildCard(); });
    Ui("BT_ChangeFriend").Click([this] { OnClickFriend(); });
    Ui("BT_Change").Click([this] { OnClickChangeIcon(); });
    // The tap is wired on every profile, so ownership is checked when it happens. The request
    // carries the opposite value: 1 becomes 0, and anything else becomes 1.
    Ui("SP_Sex").Click([this] {
        if (Info().isSelf) {
            Send([] { NetManager::ChangeSex(PlayerProfile::Instance().Sex == kFemale ? 0 : kFemale); });
        }
    });
    RoleLook::OnPress(Ui("FR_Head"), [this](bool down) { OnPressUserHead(down); });
    // Press and release both come here; doing this twice changes nothing.
    RoleLook::OnPress(Ui("BT_Rename"), [this](bool) {
        Preferences::SetInt(kRenameSeen, 1);
        StopRenameHint();
    });
    // Passes a copy, because SubmitRename empties the field and a reference to the field's own
    // text would change under it.
    Ui("BT_Rename").Get<InputField>()->onSubmit.Set([this](const std::string& name) {
        SubmitRename(std::string(name));
    });
}

void ProfileIdentity::OnClickChangeIcon()
{
    Box<ProfileIconChooser>("ProfileIconChooser").Open();
    if (PlayerProfile::Instance().headframes.size() > 1) {
        NewBeeManager::Instance().ServerCancelNewBee(NewBeeManager::CHANGE_PLAYER_INFO_ID);
    }
}

// The head stays enlarged while it is held and returns to normal size on release.
void ProfileIdentity::OnPressUserHead(bool pressed)
{
    constexpr float kMagnified = 1.4f;
    Ui("FR_Head").GetNode().SetScale(pressed ? kMagnified : 1);
}

void ProfileIdentity::RefreshPlayerIcon()
{
    constexpr int kNoGuild = 450391, kUnfriend = 20079, kAddFriend = 20080;
    const PlayerDisplayInfo& info = Info();
    // Stays null where VIP is switched off as well as where the table gives no row; the badge is
    // then hidden and its picture is never read.
    const auto vip = GameDefines::APPLE_AUDIT || GameDefines::SHIELD_VIP
        ? nullptr
        : TableVIP::Instance().GetVIPDataByExp(info.vipExp);
    if (Ui("SP_VIP").Show(vip != nullptr).Shown()) {
        Ui("SP_VIP").Picture(vip->iconLittle);
    }
    Ui("SP_Sex").Picture(info.role_sex == kFemale ? "icon_female" : "icon_male");
    // The built-in friend counts as having no guild, whatever name its data carries.
    const bool guildless = info.role_id == GameDefines::NPC_FRIEND_ID || info.role_guild_name.empty();
    Ui("LB_GuildName").Literal(guildless ? Kit::Words(kNoGuild) : info.role_guild_name);
    Ui("LB_PlayerID").Text(Format("ID {0}", info.role_id));
    Ui("LB_InfoTitleArea")
        .Show(!info.curSectionName.empty())["LB_PlayerAreaName"]
        .Literal(Util::FixedText(info.curSectionName));
    Ui("LB_InfoTitleServerName")
        .Show(!info.curServerName.empty())["LB_PlayerServerName"]
        .Literal(Util::FixedText(info.curServerName));
    Ui("LB_Name").Literal(info.role_name);
    Ui("BT_Change").Show(info.isSelf);
    Ui("BT_Rename").Show(info.isSelf);
    if (Preferences::HasKey(kRenameSeen)) {
        StopRenameHint();
    }
    // The button's look and words follow the friendship at this moment; OnClickFriend asks again
    // when tapped, so the action fits the state even if the button is out of date.
    const bool isFriend = PlayerSocial::Instance().IsFriend(info.role_id);
    Ui("BT_ChangeFriend")
        .Show(!info.isSelf)
        .Picture(isFriend ? "ui-btn-coral" : "ui-btn")
        .Text(Kit::Words(isFriend ? kUnfriend : kAddFriend));
    Ui("SP_Rare").Picture({});
    Util::SetPlayerIcon(Ui("FR_Head").GetNode(), info.role_icon, info.head_frame_id, info.top_rank);
}

/// The field beckons until it has been tapped once.
void ProfileIdentity::StopRenameHint()
{
    Ui("BT_Rename").Get<TweenScale>()->SetEnabled(false);
    Ui("BT_Rename").GetNode().SetScale(1);
}

// Checks the name, then asks for consent at the first price that applies: free, a rename card, or
// diamonds. A counter of 1 is still free, while at 2 a player with one card is asked for the card
// and one without is asked for diamonds. Nothing is sent until the question is accepted.
void ProfileIdentity::SubmitRename(const std::string& name)
{
    constexpr int kBadName = 20110, kFree = 20053, kForCard = 450599, kForDiamonds = 20054;
    InputField& field = *Ui("BT_Rename").Get<InputField>();
    field.SetFocused(false); // first, or it would hand in the empty text
    field.SetText({});
    // Holds its own copy of the name, since the answer comes after this method has returned.
    const Callback<> rename { this, [this, name] { Rename(name); } };
    if (name.empty() || name.find(' ') != std::string::npos) {
        Kit::Say(Kit::Words(kBadName));
        // The field was emptied above, so a refused entry is replaced by the present name.
        field.SetText(PlayerProfile::Instance().Name);
    } else if (PlayerProfile::Instance().Change_name_time <= 1) {
        Kit::Ask(Kit::Words(kFree), rename);
    } else if (PlayerBag::Instance().RenameCards() >= CHANGE_NAME_CARD_COST) {
        Kit::Ask(Kit::Words(kForCard, CHANGE_NAME_CARD_COST), rename);
    } else {
        // Whether the diamonds suffice is tested after the player agrees, against what he has
        // then.
        Kit::Ask(Kit::Words(kForDiamonds, GameDefines::CHANGE_NAME_COST), [rename] {
            if (Kit::CanPay({ Kit::kDiamonds, GameDefines::CHANGE_NAME_COST })) {
                rename();
            }
        });
    }
}

void ProfileIdentity::Rename(const std::string& name)
{
    Send([&] { NetManager::RequestRename(name); }, [] { Kit::Say(Kit::Words("改名没有成功，换一个试试")); });
}

// Adding a friend is sent at once, while removing one needs a yes and then closes the whole
// profile. The id is taken beforehand, so the answer concerns the player who was shown when the
// question was put.
void ProfileIdentity::OnClickFriend()
{
    constexpr int kReallyUnfriend = 20041;
    const int id = Info().role_id;
    if (!PlayerSocial::Instance().IsFriend(id)) {
        NetManager::RequestAddFriend(ToText(id));
        return;
    }
    Kit::Ask(Kit::Words(kReallyUnfriend, Defused(Info().role_name)), { this, [this, id] {
                                                                          NetManager::RequestDeleteFriend(id);
                                                                          Owner<UI_PlayerInformation>().Close();
                                                                      } });
}

// Builds the card from the profile's data and completes it from the guild ranking. A guild that
// isn't in the ranking still gets a card, with rank and extraParam left at their defaults.
void ProfileIdentity::OpenGuildCard()
{
    const PlayerDisplayInfo& info = Info();
    if (info.role_id == GameDefines::NPC_FRIEND_ID || info.guildId <= 0) {
        return;
    }
    GuildCardInfo card { .content = info.guildContent,
        .trueStr = info.guildContent,
        .member = info.guildMember,
        .guildID = info.guildId,
        .guildName = info.role_guild_name,
        .icon = info.guildIcon,
        .level = info.guildLevel };
    // The guild is sought by its own id among the values; the map's key is not used.
    for (const auto& [key, guild] : PlayerGuild::Instance().guildRankDic) {
        if (guild->id == info.guildId) {
            card.rank = guild->index;
            card.extraParam = guild->extraMemeberCount;
        }
    }
    UI_Tips::Instance()->OpenGuildCard(card);
}

// Listens to the phone's picker while the box is shown. The list is kept so that OnHide can
// withdraw the very same pairs. A chosen image is just logged by its listener; the upload starts
// in OnImageLoad.
void ProfileIconChooser::OnShow()
{
    RoleBox::OnShow();
    _pickerListeners = { { "OnImagePickerImageSelect", &OnImageSelect }, { "OnImagePickerVideoSelect", &OnVideoSelect },
        { "OnImagePickerError", &OnError }, { "OnImagePickerCancel", &OnCancel } };
    for (const auto& [message, listener] : _pickerListeners) {
        Phone::Instance().Listen(message, listener);
    }
}

void ProfileIconChooser::OnHide()
{
    // Empties the list as it goes, so a second hide finds nothing to withdraw.
    for (const auto& [message, listener] : std::exchange(_pickerListeners, {})) {
        Phone::Instance().StopListening(message, listener);
    }
}

void ProfileIconChooser::Refresh()
{
    const PlayerProfile& player = PlayerProfile::Instance();
    Ui("BT_LocalPhoto").Show(!GameDefines::APPLE_AUDIT).Click([this] { OnClickLocalIcon(); });
    // Each click handler captures its own copy of the icon name, because the local one is gone
    // once the cell is filled.
    Kit::FillRows(Ui("Icons"), static_cast<int>(std::size(kBuiltInHeads)), [&](View cell, int index) {
        const std::string icon = Format("portrait-{0}", kBuiltInHeads[index]);
        cell["Sprite"].Picture(icon);
        cell["SP_Used"].Show(icon == player.Icon);
        cell.Click([this, icon] { SubmitChangeIcon(icon); });
    });
    ShowSelectIcon();
}

// Lists the frames, marking those owned and the one in use. A frame whose first show_type is 3 is
// left out until the player has it; an empty show_type is tested first, so front() is not called
// on it.
void ProfileIconChooser::ShowSelectIcon()
{
    constexpr int kSecret = 3; // a frame's way of showing: only once it is owned
    const PlayerProfile& player = PlayerProfile::Instance();
    auto frames = TableHeadFrame::Instance().GetAllFrames();
    std::erase_if(frames, [&](const DataHeadFrame* row) {
        return !player.PlayerHasHeadFrame(static_cast<int>(row->id)) && !row->show_type.empty()
            && row->show_type.front() == kSecret;
    });
    // The total comes from the table and not from the filtered list, so hidden frames don't lower
    // it.
    Ui("LB_Count").Text(Format("{0}/{1}", player.headframes.size(), TableHeadFrame::Instance().Count()));
    Kit::Fill(Ui("Frames"), frames, [&](View cell, const DataHeadFrame* row) {
        const auto id = static_cast<int>(row->id);
        const bool owned = player.PlayerHasHeadFrame(id);
        cell["LB_Name"].Text(Kit::Words(row->name_id));
        cell["SP_Frame"].Picture(row->icon).Tint(owned ? "paper-light" : "lilac");
        cell["SP_Used"].Show(player.PlayerIsUseHeadFrame(id));
        cell["SP_Lock"].Show(!owned);
        cell.Click([this, id] { ClickedHeadFrame(id); });
        cell.GetNode().GetOrAdd<FloatGoodsItemInstance>().InitHeadFrame(id, !owned);
    });
}

// A new head is sent with 0 for the frame; ClickedHeadFrame does the reverse and sends a frame
// with no icon. Each request thus names one change.
void ProfileIconChooser::SubmitChangeIcon(std::string_view icon)
{
    NetManager::RequestChangeIcon(icon, 0);
    Hide();
}

// A tap on a locked frame sends nothing and leaves the box open.
void ProfileIconChooser::ClickedHeadFrame(int frame)
{
    if (PlayerProfile::Instance().PlayerHasHeadFrame(frame)) {
        NetManager::RequestChangeIcon({}, frame);
        Hide();
    }
}

// The callback has to be in place before the picker can open, since it is what leads to
// OnImageLoad. It is a shared static, so setting it replaces any earlier one.
void ProfileIconChooser::OnClickLocalIcon()
{
    ILRSDKHandler::s_actionCb = { this, [this] { OnImageLoad(); } };
    QuilletSDKManager::Instance().CheckPermission([] { ILRSDKHandler::OpenImagePicker(); });
}

// Turns the picked file into a 128 by 128 picture in Base64 and sends it as the icon. An
// unreadable file is handed to the decoder as empty data, so it shares the path of a broken image.
// The box closes either way.
void ProfileIconChooser::OnImageLoad()
{
    constexpr int kSide = 128;
    const std::string path = Text::Replace(ILRSDKHandler::s_imgPath, "file://", ""); // web requests read no files
    Log::Info("Image Location : {0}", path);
    if (const auto photo = Image::Decode(AsBytes(Files::Read(path).value_or("")))) {
        NetManager::RequestChangeIcon(GameRoot::TextureToBase64(*photo, kSide, kSide), 0);
    } else {
        Kit::Say(Kit::Words("这张图片打不开"));
    }
    Hide();
}

void ProfileIconChooser::OnImageSelect(const std::string& path) { Log::Info("Image Location : {0}", path); }

void ProfileIconChooser::OnVideoSelect(const std::string& path)
{
    Log::Info("Video Location : {0}", path);
    // The player is given a file URL, so the scheme is put before the path here, whereas
    // OnImageLoad strips it.
    Phone::Instance().Call("PlayFullScreenMovie", "file://" + path, static_cast<int>(MovieControlMode::Full));
}

void ProfileIconChooser::OnError(const std::string& message) { Log::Info("Error : {0}", message); }

void ProfileIconChooser::OnCancel(const std::string&) { Log::Info("Cancel by user"); }
