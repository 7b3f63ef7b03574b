/*
 * Sends the pass's requests, which share one ActionID and are told apart by the number of the
 * function, with its arguments after it. Buying the pass itself goes through PurchaseManager
 * instead, with a product that depends on the type and on holding a coupon.
 */
#include "features/events/UserTokenService.h"

#include "features/events/UserTokenManager.h"
#include "net/FunctionalSetter.h"
#include "net/requests/Request.h"
#include "platform/PurchaseManager.h"
#include "util/goods/Items.h"

namespace {

using Functions = UserTokenService::Functions;

template <class... Args> void Ask(Functions function, const Args&... args)
{
    Request(UserTokenService::ActionID, FunctionalSetter(static_cast<int>(function), args...));
}

// The server gets "0" when nothing was chosen; a real choice such as "12:17,6" is longer than one
// character.
std::string_view Selection(std::string_view selectedItems) { return selectedItems.size() > 1 ? selectedItems : "0"; }

}

void UserTokenService::RequestAllTokenData() { Ask(Functions::GetAllInfo); }

void UserTokenService::UpdateMainIcon()
{
    RequestQuietly(ActionID, FunctionalSetter(static_cast<int>(Functions::GetUserTokenBaseInfo)));
}

void UserTokenService::BuyTokenLevel(int appendLevel) { Ask(Functions::BuyTokenLevel, appendLevel); }

void UserTokenService::GetWeeklyExp(bool isNormal)
{
    const UserToken& token = UserTokenManager::Instance().Token;
    // Each kind of pass has its own weekly pack, and nothing is sent for one that Token already
    // marks as taken.
    if (!(isNormal ? token.NormalWeeklyExpFinished : token.UpgradeWeeklyExpFinished)) {
        Ask(Functions::GetWeeklyExp, isNormal);
    }
}

void UserTokenService::TakeReward(int level, std::string_view selectedItems)
{
    Ask(Functions::TakeReward, level, Selection(selectedItems));
}

void UserTokenService::TakeAllRewards(std::string_view selectedItems)
{
    Ask(Functions::TakeAllRewards, Selection(selectedItems));
}

void UserTokenService::TakeUltimateReward(int missionID) { Ask(Functions::TakeUltimateReward, missionID); }

void UserTokenService::BuyDailyObject(UserTokenDailyObject::Types type) { Ask(Functions::BuyDailyObject, type); }

void UserTokenService::GetTokenType(int userID, Callback<const std::vector<int>&> callback)
{
    Request(ActionID, FunctionalSetter(kGetTokenType, userID),
        ForReply([callback = std::move(callback)](const Ptr<ActionResult>& reply) {
            // The callback also runs without a reply, then with an empty list, so the caller isn't
            // left waiting.
            callback(reply ? reply->GetValue<std::vector<int>>() : std::vector<int>());
        }));
}

bool UserTokenService::HasCoupon()
{
    constexpr int kCoupon = 2306005;
    return Util::GetGoodCountByItemId(kCoupon) > 0;
}

int UserTokenService::ProductOf(UserToken::Types type)
{
    constexpr int kAdvancedPass = 80001, kSuperiorPass = 80002, kToDiscounted = 4;
    // The discounted products lie 4 above the plain ones: with a coupon the superior pass is 80002
    // + 4 = 80006 and the advanced one 80005.
    return (type == UserToken::Types::Superior ? kSuperiorPass : kAdvancedPass) + (HasCoupon() ? kToDiscounted : 0);
}

void UserTokenService::BuyTokenType(UserToken::Types type)
{
    // Only a player without a paid pass can buy here, so this doesn't lead from Advanced to
    // Superior.
    if (type != UserToken::Types::Normal && !UserTokenManager::Instance().Token.IsPaid()) {
        PurchaseManager::Instance().Purchase(ProductOf(type));
    }
}
