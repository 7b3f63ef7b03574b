#include "screens/events/wish/NoticePanel.h"

#include "core/player/PlayerData.h"

void NoticePanel::Initialize()
{
    const PlayerData& player = PlayerData::Instance();
    for (const std::vector<int>& prize : player.WishBigAwardList) {
        if (const std::string text = WishManager::PrizeText(prize); !text.empty()) {
            Append(player.Name, text);
        }
    }
}

void NoticePanel::Append(std::string_view name, std::string_view text)
{
    Ui("LB_None").Hide();
    Window().Add(name, text);
}
