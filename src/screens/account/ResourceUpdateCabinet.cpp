#include "screens/account/ResourceUpdateCabinet.h"

#include "app/update/ResourceUpdateHelper.h"
#include "core/player/PlayerData.h"
#include "engine/controls/ScrollView.h"
#include "engine/host/Machine.h"
#include "engine/input/ClickListener.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Sprite.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QuilletSDKManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "settings/GameConfige.h"
#include "settings/VersionInfo.h"
#include "tables/HelpTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/framework/UIHelp.h"
#include "util/Device.h"
#include "util/RedPoints.h"
#include "util/text/FixedText.h"

namespace {

constexpr const char* kOffer = "UpdateContainer/ApplyUpdateSprite";
constexpr const char* kBulletin = "BulletinContainer/DialogSprite/Scroll View";

bool SortNotice(const DataResourceUpdateNotice* a, const DataResourceUpdateNotice* b)
{
    return a->Type != b->Type ? a->Type > b->Type : a->ID < b->ID;
}

}

void ResourceUpdateCabinet::ShowNotices()
{
    auto param = MakePtr<UIOpenCabinetParam>();
    param->isOnlyShow = true;
    UIFactory::Instance().PushGamePanel(UIID_ResourceUpdateCabinet, param);
}

void ResourceUpdateCabinet::Initialize()
{
    WriteCaptions();
    Click("BulletinContainer/DialogSprite/ConfirmBtn", [this] { HandleConfirm(); });
    Click("BT_UpdateFailed", [] { Machine::OpenAddress(VersionInfo::DownloadUrlNormal); });
    Click("BulletinContainer/DialogSprite/Label_ignore", [this] {
        Preferences::SetInt("SHOW_BULLETIN", 0);
        Child("BulletinContainer/DialogSprite/Label_ignore").SetActive(false);
        QoDataAnalyticsManager::Instance().OnEvent("BulletinIgnore");
    });
    Click("NoticeNew/BT_Close", [this] { Close(); });
    Click("NoticeNew/FR_Bg/SP_BgMask", [this] { Close(); });
}

/// The language table isn't loaded yet.
void ResourceUpdateCabinet::WriteCaptions()
{
    const bool chinese = GameConfige::languageType == LanguageType::中文简体;
    const auto write
        = [&](std::string_view path, std::string_view text) { UIHelp::UpdateLabelText(GetNode(), path, text); };
    const std::string_view okay = chinese ? "确定" : "Ok";
    write("UpdateContainer/Group/BGBottomSprite/Label", chinese ? "更新" : "Update");
    write("BulletinContainer/DialogSprite/TitleBGSprite/TitleLabel", chinese ? "公告" : "Bulletin");
    write("BulletinContainer/DialogSprite/ConfirmBtn/ConfirmLabel", okay);
    write("UpdateContainer/ApplyUpdateSprite/ConfirmBtn/ConfirmLabel", okay);
    write("UpdateContainer/ApplyUpdateSprite/RejectBtn/RejectLabel", chinese ? "取消" : "Cancel");
    write("BulletinContainer/DialogSprite/LB_Vision", (chinese ? "版本 " : "Version ") + Util::GetGameVersion());
    write("BT_UpdateFailed/Label", chinese ? "更新失败？点这里下载" : "No luck? Get it here");
    Child("UpdateContainer/ApplyUpdateSprite/RejectBtn").SetActive(false);
}

void ResourceUpdateCabinet::OnFirstFrame()
{
    UIBasicPanel::OnFirstFrame();
    DisplayUpdateApplyDialog(false);
}

void ResourceUpdateCabinet::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    UIBasicPanel::OnPanelOpen(param);
    Listen<&ResourceUpdateCabinet::ShowProgress>(EID_ResourceUpdate_ProgressMSG);
    Listen<&ResourceUpdateCabinet::ShowUpdateMSG>(EID_ResourceUpdate_ShowResourceUpdate);
    Listen<&ResourceUpdateCabinet::ShowBulletin>(EID_ResourceUpdate_ShowBulletin);
    Listen<&ResourceUpdateCabinet::ShowChannelBulletin>(EID_ResourceUpdate_ShowBulletin_channel);
    Listen<&ResourceUpdateCabinet::OfferTables>(EID_ResourceUpdate_Apply);
    Listen<&ResourceUpdateCabinet::ShowInfo>(EID_ResourceUpdate_UpdateInfo);
    Listen<&ResourceUpdateCabinet::Close>(EID_BulletinDisplayEnd);
    Listen<&ResourceUpdateCabinet::OfferPackage>(EID_ResourceUpdate_ApplyForceDownloadApk);
    Listen<&ResourceUpdateCabinet::ShowUpdateFailed>(EID_ResourceUpdate_AndroidForceUpdateFailed);
    ShowInfo();
    const Maybe<UIOpenCabinetParam> cabinet = param.As<UIOpenCabinetParam>();
    if (cabinet && cabinet->isOnlyShow) {
        HideBulletin();
        RefreshNoticeNew();
    }
}

// --- the update

void ResourceUpdateCabinet::ShowProgress(Maybe<EventParam> param)
{
    if (const Maybe<ResourceUpdateInfoDisplay> report = param.As<ResourceUpdateInfoDisplay>()) {
        UIHelp::UpdateLabelText(GetNode(), "UpdateContainer/UpdateMsgLabel", report->_msg);
        const Maybe<Node> bar = UIHelp::GetChild(GetNode(), "UpdateContainer/SpriteProgressBar");
        UIHelp::UpdateFillAmount(bar, "Progress", report->_progress);
        UIHelp::UpdateLabelText(bar, "LB_Percent", Format("{0}%", static_cast<int>(report->_progress * 100)));
    }
}

void ResourceUpdateCabinet::ShowUpdateMSG()
{
    Child("BulletinContainer").SetActive(false);
    Child("UpdateContainer").SetActive(true);
}

void ResourceUpdateCabinet::HideBulletin()
{
    Child("BulletinContainer").SetActive(false);
    Child("UpdateContainer").SetActive(false);
}

void ResourceUpdateCabinet::ShowInfo()
{
    const std::string& news = ResourceUpdateHelper::Instance().BulletingMSG2();
    UIHelp::UpdateLabelText(GetNode(), "UpdateContainer/Scroll View/bulletinLabel", news);
    Get<ScrollView>("UpdateContainer/Scroll View").ResetPosition();
    for (const std::string_view part : { "UpdateContainer/SP_Sheet", "UpdateContainer/Group" }) {
        Child(part).SetActive(!news.empty());
    }
}

void ResourceUpdateCabinet::ShowBulletin()
{
    UIHelp::UpdateLabelText(Child(kBulletin), "bulletinLabel", ResourceUpdateHelper::Instance().BulletinMSG());
    Get<ScrollView>(kBulletin).ResetPosition();
}

void ResourceUpdateCabinet::ShowChannelBulletin()
{
    UIHelp::UpdateLabelText(Child(kBulletin), "bulletinLabel", ResourceUpdateHelper::Instance().BulletingMsg_Channel);
}

void ResourceUpdateCabinet::DisplayUpdateApplyDialog(bool show) { Child(kOffer).SetActive(show); }

void ResourceUpdateCabinet::Offer(Maybe<EventParam> param, Callback<> accepted)
{
    const Maybe<ResourceUpdateInfoDisplay> offer = param.As<ResourceUpdateInfoDisplay>();
    UIHelp::UpdateLabelText(Child(kOffer), "UpdateMsgLabel", offer ? offer->_msg : std::string());
    Click(Format("{0}/ConfirmBtn", kOffer), [this, accepted] {
        accepted();
        DisplayUpdateApplyDialog(false);
    });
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
        QoDataAnalyticsManager::Instance().OnEvent("UI_ForceUpgrade_Agree_" + PlayerData::Instance().NewVersion);
        ThirdPlatformSDKManager::Instance().UpdateApk();
    });
}

void ResourceUpdateCabinet::ShowUpdateFailed() { Child("BT_UpdateFailed").SetActive(true); }

void ResourceUpdateCabinet::HandleConfirm()
{
    QoDataAnalyticsManager::Instance().OnEvent("BulletinOK");
    EventManager::Instance().SendEvent(EID_BulletinDisplayEnd);
    QuilletSDKManager::getInstance().QUILLET_SDK_MARKPOINT(8);
    Close();
}

// --- notices

void ResourceUpdateCabinet::RefreshNoticeNew()
{
    Child("NoticeNew").SetActive(true);
    Child("NoticeNew/FR_Sky").SetActive(UIFactory::Instance().GetFinalPushEUIResID() == UIID_Login); // that one hides
    RefreshLanguage(); // the screen's first frame may have been before the tables
    std::vector<const DataResourceUpdateNotice*> notices
        = TableResourceUpdateNotice::Instance().GetNoticeList(DateTime::LocalNow());
    std::ranges::sort(notices, SortNotice);
    UIHelp::FillGrid(Child("NoticeNew/FR_List/grid"), notices,
        [this](Node& row, const DataResourceUpdateNotice* notice) { FillRow(row, *notice); });
    Get<ScrollView>("NoticeNew/FR_List").ResetPosition();
    if (!notices.empty()) {
        ShowNoticeSelectTab(static_cast<int>(notices.front()->ID));
    }
}

void ResourceUpdateCabinet::FillRow(Node& row, const DataResourceUpdateNotice& notice)
{
    const int id = static_cast<int>(notice.ID);
    row.SetName(ToText(id));
    UIHelp::UpdateLabelText(row, "LB_List", Util::WordsOf(notice.Tap));
    for (int type = 1; type <= 3; ++type) {
        UIHelp::SetActive(row, Format("FR_Type{0}", type), notice.TapType == type);
    }
    UIHelp::SetActive(row, "red_notice_obj", !Util::IsRedNotcie(id));
    ClickListener::On(row).onClick.Set(Callback<Node&>(this, [this, id] { OnTabItemClick(id); }));
}

void ResourceUpdateCabinet::OnTabItemClick(int id)
{
    if (id != _tabSelectId) {
        ShowNoticeSelectTab(id);
    }
}

void ResourceUpdateCabinet::ShowNoticeSelectTab(int id)
{
    _tabSelectId = id;
    const Node& grid = Child("NoticeNew/FR_List/grid");
    for (size_t i = 0; i < grid.ChildCount(); ++i) {
        const Maybe<Node> row = grid.Child(i);
        const bool chosen = row->Name() == ToText(id);
        UIHelp::SetActive(row, "SP_Selected", chosen);
        if (chosen) {
            UIHelp::SetActive(row, "red_notice_obj", false);
        }
    }
    ShowNoticeSelectDes(id);
}

/// It counts as read from now on.
void ResourceUpdateCabinet::ShowNoticeSelectDes(int id)
{
    constexpr const char* kRead = "ResourceUpdateNotice";
    if (const auto notice = TableResourceUpdateNotice::Instance()[static_cast<uint32_t>(id)]) {
        UIHelp::UpdateLabelText(GetNode(), "NoticeNew/FR_Notice/bulletinLabel", Util::WordsOf(notice->Notice));
        Get<ScrollView>("NoticeNew/FR_Notice").ResetPosition();
    }
    if (!Util::IsRedNotcie(id)) {
        Preferences::SetString(kRead, Format("{0},{1}", Preferences::GetString(kRead), id));
    }
}
