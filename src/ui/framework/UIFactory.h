#pragma once

#include "base/DateTime.h"
#include "core/Manager.h"
#include "ui/framework/UIBasicPanel.h"

#include <vector>

class Widget;
class UI_MaskBackGround;

/// A fresh copy of a layout from content/layouts.
Node& BuildLayout(std::string_view name, Node& parent);

/// One open screen of the stack.
struct UIPanelViewData {
    EUIResID _resID = UIID_End;
    Ptr<UIPanelOpenParamter> _param; // what it was opened with first
    DateTime OpenTime;
};

/// Everything on the interface's root: the stack of open screens and the overlays that all screens share.
///
/// Each place in the stack has 15 steps of depth. A lower screen shows only while it covers more of the display than
/// all that show above it. Screens open each other by id and seldom know each other.
class UIFactory : public SystemBasis<UIFactory> {
public:
    /// Opens a screen, or brings an open one to the top.
    void PushGamePanel(EUIResID resID, Ptr<UIPanelOpenParamter> param = nullptr);
    /// Closes a screen, wherever it lies.
    void PopGamePanel(EUIResID resID);
    void PopTopUI();

    Maybe<UIBasicPanel> GetTopPanel() const { return _top_panel.Get(); }
    /// It opens behind a black cover, which isn't black yet: what lies below still shows.
    static bool WaitsForBlack(const UIBasicPanel& panel);
    EUIResID GetFinalPushEUIResID() const { return IdFromTop(0); }
    EUIResID GetLastPushEUIResID() const { return IdFromTop(1); }
    Maybe<UIBasicPanel> GetUiPanel(EUIResID resID) const { return _panels.Get(resID).Get(); }
    const Dict<int, Ref<UIBasicPanel>>& Panels() const { return _panels; }
    const std::vector<UIPanelViewData>& Stack() const { return _view_list; }

    // Shared overlays; made by `Init` from the layouts of the same names.
    Ref<Node> NetDelay; // UI_NetDelay
    Ref<Node> NetMask;
    Ref<Node> LoadDelay;
    Ref<Node> Floattip; // UI_ItemTip
    Ref<Node> RewardPanel; // UI_Get
    Ref<Node> FundRewardPanel; // UI_GetActive
    Ref<Node> TipPanel; // UI_Tips
    Ref<Node> AchievementShowPanel; // UI_ReachAchieve
    Ref<Node> NewBee;
    Ref<Node> LoadingPanel; // UI_Loading
    Node& root() const;
    float ScreenRatio() const; // display pixels for one design pixel

    /// Greys widgets out, or gives them their colours back.
    void SetWidgetGrey(const std::vector<Ref<Widget>>& widgets, bool isGrey);

    void Init() override;
    /// Logout: the overlays that show a player's rewards are made anew.
    void RenewPlayersOverlays();
    void Update() override;
    /// A scene change: all screens are destroyed, the overlays start afresh.
    void Reset() override;

private:
    bool Refused(EUIResID resID, Maybe<UIPanelOpenParamter> param);
    Maybe<UIBasicPanel> Panel(const UIPanelConfig& config);
    EUIResID IdFromTop(size_t steps) const;
    std::vector<UIPanelViewData>::iterator Find(EUIResID resID);
    void CloseOldLevel1();
    void Leave(UIBasicPanel& panel);
    void GoDark(float seconds);
    void ChangeInTheDark();
    void UpdateViewList();
    void PlayOpenAnim(UIBasicPanel& panel, const UIPanelConfig& config);
    void PlayCloseAnim(UIBasicPanel& panel, const UIPanelConfig& config);

    Dict<int, Ref<UIBasicPanel>> _panels;
    std::vector<UIPanelViewData> _view_list; // bottom first
    std::vector<Ref<UIBasicPanel>> _panel_to_hide; // closed, but still to be seen
    Ref<UIBasicPanel> _top_panel;
    Ref<UI_MaskBackGround> _mask_layer;
    EUIResID _lastClosed = UIID_End; // a screen may close itself while it opens
    bool _build_view_list = false;
    bool _darkens = false; // until the black cover is black
};
