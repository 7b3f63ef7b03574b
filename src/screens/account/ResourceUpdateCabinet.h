#pragma once

#include "ui/framework/UIPanelOpenParamter.h"
#include "ui/kit/Screen.h"

class DataResourceUpdateNotice;

struct UIOpenCabinetParam : UIPanelOpenParamter {
    bool isOnlyShow = false; // the notices, no update
};

/// What the update at the start does, and the notices that players can read at any time.
class ResourceUpdateCabinet final : public Screen<UIID_ResourceUpdateCabinet> {
public:
    /// Opens the notices.
    static void ShowNotices();

    void Initialize() override;
    void OnFirstFrame() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

private:
    void WriteCaptions();
    void ShowProgress(Maybe<EventParam> param);
    void ShowUpdateMSG();
    void HideBulletin();
    void ShowInfo();
    void ShowBulletin();
    void ShowChannelBulletin();
    void DisplayUpdateApplyDialog(bool show);
    void Offer(Maybe<EventParam> param, Callback<> accepted);
    void OfferTables(Maybe<EventParam> param);
    void OfferPackage(Maybe<EventParam> param);
    void ShowUpdateFailed();
    void HandleConfirm();

    void RefreshNoticeNew();
    void FillRow(View row, const DataResourceUpdateNotice& notice);
    void OnTabItemClick(int id);
    void ShowNoticeSelectTab(int id);
    void ShowNoticeSelectDes(int id);

    int _tabSelectId = 0;
};
