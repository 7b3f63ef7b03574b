/*
 * Fills the notice list on setup with the player's own great prizes, skipping those without a
 * text, and takes later ones through Append.
 */
#include "screens/events/wish/NoticePanel.h"

#include "core/player/PlayerEvents.h"
#include "core/player/PlayerProfile.h"

void NoticePanel::Initialize()
{
    for (const std::vector<int>& prize : PlayerEvents::Instance().WishBigAwardList) {
        if (const std::string text = WishManager::PrizeText(prize); !text.empty()) {
            Append(PlayerProfile::Instance().Name, text);
        }
    }
}

void NoticePanel::Append(std::string_view name, std::string_view text)
{
    Ui("LB_None").Hide();
    Window().Add(name, text);
}
