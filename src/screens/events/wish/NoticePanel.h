#pragma once

#include "screens/events/wish/NoticeWin.h"
#include "screens/events/wish/PanelBase.h"

/// The great prizes that the player has won.
class NoticePanel final : public PanelBase<NoticeWin> {
public:
    void Append(std::string_view name, std::string_view text);

private:
    void Initialize() override;
};
