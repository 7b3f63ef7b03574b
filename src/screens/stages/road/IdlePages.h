#pragma once

#include "ui/kit/ClickBlock.h"
#include "ui/kit/Page.h"

/// The team idles on its stage: the chest of its finds grows, and a stage that was just fought has to rest.
class IdleWatch final : public Page {
public:
    void OnFrame() override { UpdateHangUpTime(); }

private:
    void Initialize() override;
    void OnShow() override { UpdateHangUpTime(); }
    void UpdateHangUpTime();
    void CheckAndShowBoxGetUI();

    View _idleChests, _tPrograss, _battle;
};

/// What the team has found, and the button that takes it.
class IdleFindsPage final : public Page {
    void Initialize() override;
    void OnShow() override { RefreshOn({ EID_SecondTicking }); }
    void Refresh() override { UpdateHangUpGet(); }
    void UpdateHangUpGet();
    void OnHangupAwardClick();
    void OpenQuickBattle();
    static Routine SendGetHangupAward(int type);

    View OfScreen(std::string_view name) const;

    ClickBlock _flight;
};
