#pragma once

#include "protocol/account/ServerList.h"
#include "ui/framework/UIBasicPanel.h"

#include <optional>

/// The first screen: which server to play on, the terms, and the way in. It offers the server of the last login, else
/// one that wants players. Who has been here before goes straight on to the account.
class UI_Login final : public UIBasicPanel {
public:
    EUIResID ResID() const override { return UIID_Login; }
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;

    /// After each login.
    static void AddToRecentLogin(int block_logic_id_current, int login_state);

private:
    void BindServices();
    void BindTerms();
    void ShowVersion();

    void UpdateServerList(Maybe<EventParam> param);
    bool getRecentBlock();
    void getDefaultBlock();
    Maybe<const BlockData> getBlockById(int id) const;
    void SelectBlock(const BlockData& block);
    bool CheckNotice();

    void BuildSections();
    void ClickSection(Node& button);
    std::vector<BlockData> Recommended() const;
    static std::vector<BlockData> sortRecommandBySectionWeight(std::vector<BlockData> best);
    void UpdateServer(const std::vector<BlockData>& blocks);
    void UpdateRecent();
    void FillBlock(Node& entry, int place, const BlockData& block);

    void ClickServer(int blockId);
    void OpenServerList();
    void ShowServerList();
    void CloseSelectServerPanel();
    void ClickStartGame();
    void Enter(const BlockData& block, int section);
    void ClickOldPlayer();
    void ClickChangeAutoLogin();
    void RefreshMain();
    void RefreshAutoLogin();

    std::optional<ServerData> selected_server;
    std::optional<BlockData> selected_block;
    std::vector<ServerData> _servers;
    float curOffsetY = 0; // of the last recent login
    bool _isShowedNotice = false; // the first list since the screen opened has been dealt with
    Ref<Sprite> _refSprite; // marks the chosen group of servers
};
