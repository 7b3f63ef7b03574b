#pragma once

#include "protocol/account/ServerList.h"
#include "ui/kit/Screen.h"

#include <optional>

/// The first screen: which server to play on, the terms, and the way in. It offers the server of the last login, else
/// one that wants players. Who has been here before goes straight on to the account.
class UI_Login final : public Screen<UIID_Login> {
public:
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
    void SelectBlock(const BlockData& block);
    bool CheckNotice();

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
    bool _isShowedNotice = false; // the first list since the screen opened has been dealt with
};
