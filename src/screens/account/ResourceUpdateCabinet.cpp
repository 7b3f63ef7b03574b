/*
 * Runs one screen in two roles. At the start it shows the update: OnPanelOpen ties events to
 * handlers that write progress, bulletins and offers into the containers. Opened through
 * ShowNotices, it hides those containers and lists the notices in force now. There a choice flows
 * from RefreshNoticeNew or a tapped row to ShowNoticeSelectTab, which stores `_tabSelectId`, shows
 * the text and fills the rows again. FillRow reads that id to tell the chosen row from the others,
 * so it must be set before the rows are filled.
 */
#include "screens/account/ResourceUpdateCabinet.h"

#include "app/update/ResourceUpdateHelper.h"
#include "core/events/App.h"
#include "core/events/Update.h"
#include "core/player/PlayerProfile.h"
#include "engine/controls/ScrollView.h"
#include "engine/host/Machine.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Sprite.h"
#include "features/home/Announcements.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QuilletSDKManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "settings/GameConfige.h"
#include "settings/VersionInfo.h"
#include "tables/HelpTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Lists.h"
#include "util/Device.h"
#include "util/text/FixedText.h"

namespace {

constexpr const char* kOffer = "UpdateContainer/ApplyUpdateSprite";
constexpr const char* kBulletin = "BulletinContainer/DialogSprite/Scroll View";

bool SortNotice(const DataResourceUpdateNotice* a, const DataResourceUpdateNotice* b)
{
    // Higher types come first, and within a type the lower ID: (Type 2, ID 9), (Type 1, ID 3),
    // (Type 1, ID 4). Equal entries compare as false, which the sort requires.
    return a->Type != b->Type ? a->Type > b->Type : a->ID < b->ID;
}

std::vector<const DataResourceUpdateNotice*> SortedNotices()
{
    // Asked for afresh with the current local time on each call, so the list can change between
    // two fillings while the screen is open.
    auto notices = TableResourceUpdateNotice::Instance().GetNoticeList(DateTime::LocalNow());
    std::ranges::sort(notices, SortNotice);
    return notices;
}

}

void ResourceUpdateCabinet::ShowNotices()
{
    auto param = MakePtr<UIOpenCabinetParam>();
    // OnPanelOpen looks for this flag. Without it the screen opens in its update role.
    param->isOnlyShow = true;
    UIFactory::Instance().PushGamePanel(UIID_ResourceUpdateCabinet, param);
}

void ResourceUpdateCabinet::Initialize()
{
    WriteCaptions();
    Ui("BulletinContainer/DialogSprite/ConfirmBtn").Click([this] { HandleConfirm(); });
    Ui("BT_UpdateFailed").Click([] { Machine::OpenAddress(VersionInfo::DownloadUrlNormal); });
    Ui("BulletinContainer/DialogSprite/Label_ignore").Click([this] {
        Preferences::SetInt("SHOW_BULLETIN", 0);
        Ui("BulletinContainer/DialogSprite/Label_ignore").Hide();
        QoDataAnalyticsManager::Instance().OnEvent("BulletinIgnore");
    });
    Ui("NoticeNew/BT_Close").Click([this] { Close(); });
    Ui("NoticeNew/FR_Bg/SP_BgMask").Click([this] { Close(); });
}

/// The language table isn't loaded yet.
void ResourceUpdateCabinet::WriteCaptions()
{
    const bool chinese = GameConfige::languageType == LanguageType::中文简体;
    const std::string_view okay = chinese ? "确定" : "Ok";
    Ui("UpdateContainer/Group/BGBottomSprite/Label").Text(chinese ? "更新" : "Update");
    Ui("BulletinContainer/DialogSprite/TitleBGSprite/TitleLabel").Text(chinese ? "公告" : "Bulletin");
    Ui("BulletinContainer/DialogSprite/ConfirmBtn/ConfirmLabel").Text(okay);
    Ui("UpdateContainer/ApplyUpdateSprite/ConfirmBtn/ConfirmLabel").Text(okay);
    Ui("UpdateContainer/ApplyUpdateSprite/RejectBtn/RejectLabel").Text(chinese ? "取消" : "Cancel");
    Ui("BulletinContainer/DialogSprite/LB_Vision").Text((chinese ? "版本 " : "Version ") + Util::GetGameVersion());
    Ui("BT_UpdateFailed/Label").Text(chinese ? "更新失败？点这里下载" : "No luck? Get it here");
    // The button has its caption but stays hidden, which leaves an offer with the confirm button.
    Ui("UpdateContainer/ApplyUpdateSprite/RejectBtn").Hide();
}

void ResourceUpdateCabinet::OnFirstFrame()
{
    Screen::OnFirstFrame();
    DisplayUpdateApplyDialog(false);
}

void ResourceUpdateCabinet::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    Listen<&ResourceUpdateCabinet::ShowProgress>(EID_ResourceUpdate_ProgressMSG);
    Listen<&ResourceUpdateCabinet::ShowUpdateMSG>(EID_ResourceUpdate_ShowResourceUpdate);
    Listen<&ResourceUpdateCabinet::ShowBulletin>(EID_ResourceUpdate_ShowBulletin);
    Listen<&ResourceUpdateCabinet::ShowChannelBulletin>(EID_ResourceUpdate_ShowBulletin_channel);
    Listen<&ResourceUpdateCabinet::OfferTables>(EID_ResourceUpdate_Apply);
    Listen<&ResourceUpdateCabinet::ShowInfo>(EID_ResourceUpdate_UpdateInfo);
    Listen<&ResourceUpdateCabinet::Close>(EID_BulletinDisplayEnd);
    Listen<&ResourceUpdateCabinet::OfferPackage>(EID_ResourceUpdate_ApplyForceDownloadApk);
    Listen<&ResourceUpdateCabinet::ShowUpdateFailed>(EID_ResourceUpdate_AndroidForceUpdateFailed);
    // The listeners above hear what is sent from now on. This call takes in news that the helper
    // holds already.
    ShowInfo();
    const Maybe<UIOpenCabinetParam> cabinet = param.As<UIOpenCabinetParam>();
    // A parameter of another type, or none, gives an empty `cabinet` and leaves the update role in
    // place.
    if (cabinet && cabinet->isOnlyShow) {
        HideBulletin();
        RefreshNoticeNew();
    }
}

// --- the update

void ResourceUpdateCabinet::ShowProgress(Maybe<EventParam> param)
{
    if (const Maybe<ResourceUpdateInfoDisplay> report = param.As<ResourceUpdateInfoDisplay>()) {
        Ui("UpdateContainer/UpdateMsgLabel").Text(report->_msg);
        const View bar = Ui("UpdateContainer/SpriteProgressBar");
        bar["Progress"].Get<Sprite>()->SetFillAmount(report->_progress);
        // Progress is a share of 1, and the cast cuts off the fraction: 0.756 fills the bar to
        // that share and reads 75%.
        bar["LB_Percent"].Text(Format("{0}%", static_cast<int>(report->_progress * 100)));
    }
}

void ResourceUpdateCabinet::ShowUpdateMSG()
{
    Ui("BulletinContainer").Hide();
    Ui("UpdateContainer").Show();
}

void ResourceUpdateCabinet::HideBulletin()
{
    Ui("BulletinContainer").Hide();
    Ui("UpdateContainer").Hide();
}

void ResourceUpdateCabinet::ShowInfo()
{
    const std::string& news = ResourceUpdateHelper::Instance().BulletingMSG2();
    Ui("UpdateContainer/Scroll View/bulletinLabel").Text(news);
    Ui("UpdateContainer/Scroll View").Get<ScrollView>()->ResetPosition();
    // The sheet and the group frame the news, so with an empty text both go away. ShowInfo runs
    // again on EID_ResourceUpdate_UpdateInfo and brings them back once there is a text.
    for (const std::string_view part : { "UpdateContainer/SP_Sheet", "UpdateContainer/Group" }) {
        Ui(part).Show(!news.empty());
    }
}

void ResourceUpdateCabinet::ShowBulletin()
{
    Ui(kBulletin)["bulletinLabel"].Text(Util::FixedText(Text::Trim(ResourceUpdateHelper::Instance().BulletinMSG())));
    Ui(kBulletin).Get<ScrollView>()->ResetPosition();
}

void ResourceUpdateCabinet::ShowChannelBulletin()
{
    Ui(kBulletin)["bulletinLabel"].Text(ResourceUpdateHelper::Instance().BulletingMsg_Channel);
}

void ResourceUpdateCabinet::DisplayUpdateApplyDialog(bool show) { Ui(kOffer).Show(show); }

// Common path of both offers. The text comes from `param`, or is empty if that isn't a
// ResourceUpdateInfoDisplay. What a yes leads to is the caller's `accepted`, which runs before the
// dialog is hidden.
void ResourceUpdateCabinet::Offer(Maybe<EventParam> param, Callback<> accepted)
{
    const Maybe<ResourceUpdateInfoDisplay> offer = param.As<ResourceUpdateInfoDisplay>();
    Ui(kOffer)["UpdateMsgLabel"].Text(offer ? offer->_msg : std::string());
    // `accepted` is captured by value because the click comes long after Offer has returned.
    Ui(Format("{0}/ConfirmBtn", kOffer)).Click([this, accepted] {
        accepted();
        DisplayUpdateApplyDialog(false);
    });
    // The dialog is a child of UpdateContainer, so showing it alone would leave it unseen while
    // that container is hidden.
    ShowUpdateMSG();
    DisplayUpdateApplyDialog(true);
}

/// Tables are loaded whatever the player says.
void ResourceUpdateCabinet::OfferTables(Maybe<EventParam> param) { Offer(param, nullptr); }

/// A new installation package can be had from inside the game.
void ResourceUpdateCabinet::OfferPackage(Maybe<EventParam> param)
{
    Offer(param, [] {
        QoDataAnalyticsManager::Instance().OnEvent("UI_Update_Begin");
        QoDataAnalyticsManager::Instance().OnEvent("UI_ForceUpgrade_Agree_" + PlayerProfile::Instance().NewVersion);
        ResourceUpdateHelper::Instance().Reset(); // else its watch would end the download with a new login
        ThirdPlatformSDKManager::Instance().UpdateApk();
    });
}

void ResourceUpdateCabinet::ShowUpdateFailed() { Ui("BT_UpdateFailed").Show(); }

void ResourceUpdateCabinet::HandleConfirm()
{
    QoDataAnalyticsManager::Instance().OnEvent("BulletinOK");
    // OnPanelOpen ties this same event to Close, so the bulletin can also be ended by another
    // sender.
    EventManager::Instance().SendEvent(EID_BulletinDisplayEnd);
    QuilletSDKManager::getInstance().QUILLET_SDK_MARKPOINT(8);
    Close();
}

// --- notices

void ResourceUpdateCabinet::RefreshNoticeNew()
{
    Ui("NoticeNew").Show();
    Ui("NoticeNew/FR_Sky").Show(UIFactory::Instance().GetFinalPushEUIResID() == UIID_Login); // that one hides
    RefreshLanguage(); // the screen's first frame may have been before the tables
    const auto notices = SortedNotices();
    // Starts with the first notice in sorted order. With no notices the id is 0, which
    // ShowNoticeSelectTab takes as "none chosen".
    ShowNoticeSelectTab(notices.empty() ? 0 : static_cast<int>(notices.front()->ID));
    // Comes after ShowNoticeSelectTab, which has filled the list by then.
    Kit::ScrollTo(Ui("NoticeNew/FR_List"));
}

void ResourceUpdateCabinet::FillRow(View row, const DataResourceUpdateNotice& notice)
{
    const int id = static_cast<int>(notice.ID);
    row.GetNode().SetName(ToText(id));
    // The chosen row hides this label. The same words are also in LB_Chosen, so the choice can
    // change without new texts being worked out.
    row["LB_List"].Text(Util::WordsOf(notice.Tap)).Show(id != _tabSelectId);
    row["LB_Chosen"].Text(Util::WordsOf(notice.Tap));
    // A TapType of 1, 2 or 3 shows the one matching tag, and any other value shows none.
    for (int type = 1; type <= 3; ++type) {
        row[Format("FR_Type{0}", type)].Show(notice.TapType == type);
    }
    row["SP_Selected"].Show(id == _tabSelectId);
    row["red_notice_obj"].Show(!Util::IsRedNotcie(id));
    // Captures the number and not `notice`, so the click doesn't depend on a reference that ends
    // with this call.
    row.Click([this, id] { OnTabItemClick(id); });
}

void ResourceUpdateCabinet::OnTabItemClick(int id)
{
    // A tap on the chosen row changes nothing, so the player keeps the place reached in the text.
    if (id != _tabSelectId) {
        ShowNoticeSelectTab(id);
    }
}

void ResourceUpdateCabinet::ShowNoticeSelectTab(int id)
{
    // Set first, because FillRow compares each row with it.
    _tabSelectId = id;
    if (id != 0) {
        // Runs before the rows are filled: it stores the notice as read, and FillRow then asks
        // IsRedNotcie whether the row still needs its red mark.
        ShowNoticeSelectDes(id);
    }
    Kit::Fill(Ui("NoticeNew/FR_List"), SortedNotices(),
        [this](View row, const DataResourceUpdateNotice* notice) { FillRow(row, *notice); });
}

/// It counts as read from now on.
void ResourceUpdateCabinet::ShowNoticeSelectDes(int id)
{
    constexpr const char* kRead = "ResourceUpdateNotice";
    if (const auto notice = TableResourceUpdateNotice::Instance()[static_cast<uint32_t>(id)]) {
        Ui("NoticeNew/FR_Notice/bulletinLabel").Text(Util::WordsOf(notice->Notice));
        Ui("NoticeNew/FR_Notice").Get<ScrollView>()->ResetPosition();
    }
    // Keeps an id from being added again each time its notice is opened.
    if (!Util::IsRedNotcie(id)) {
        // The ids form one text with a comma before each new one: a stored ",12" and the id 7 give
        // ",12,7". Code that splits it has to expect an empty first part.
        Preferences::SetString(kRead, Format("{0},{1}", Preferences::GetString(kRead), id));
    }
}
