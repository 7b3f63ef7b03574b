/*
 * Shows the blocked players as rows built from PlayerSocial's blackDic, and rebuilds them when the
 * page is shown and through the callback of a delete request.
 */
#include "screens/account/BlackListPage.h"

#include "base/Numbers.h"
#include "core/player/PlayerSocial.h"
#include "net/requests/ChatRequests.h"
#include "ui/kit/Lists.h"

void BlackListPage::Initialize()
{
    Ui("SP_BlackMask").Click([this] { Hide(); });
    Ui("BT_Close").Click([this] { Hide(); });
}

void BlackListPage::RefreshBlackList()
{
    std::vector<std::pair<int, std::string>> players;
    for (const auto& [userId, name] : PlayerSocial::Instance().blackDic) {
        // The keys are text; one that isn't a number becomes id 0.
        players.emplace_back(NumberOr<int>(userId, 0), name);
    }
    Kit::Fill(Ui("Players"), std::move(players), [this](View row, const auto& player) {
        row["LB_PlayerName"].Literal(player.second);
        // The id is copied, as the row's data may be gone when the tap comes.
        row["SP_Delete"].Click([this, id = player.first] { DeleteFromBlackList(id); });
    });
}

void BlackListPage::DeleteFromBlackList(int userId)
{
    Send([this, userId] {
        NetManager::RequestDeleteBlackList(userId, "", ActionCallback::Of<&BlackListPage::RefreshBlackList>(this));
    });
}
