#pragma once

#include "ui/kit/Screen.h"

/// The red packets that the player can hand out in the chat's selected channel, and a button to buy one.
class UI_Redpacket final : public Screen<UIID_RedpacketList> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void UpdatePackets();
    void ClickedBuyRandomRedpacket();
    void ClickedSharePacket(int packetId, int gold);
};

/// Who got how much of the red packet that the player has just opened.
class UI_GetRedpacket final : public Screen<UIID_RedpacketGet> {
    void Refresh() override;
};
