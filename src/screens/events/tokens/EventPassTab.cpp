/*
 * Runs two event passes with one class: the type given to the constructor picks a row of
 * kPassTracks, and the row and the type together decide product, texts, end time and where points
 * are earned. Refresh redraws the tab from EventTokenManager, which holds the points, the levels
 * and the purchase. Claims are checked against that state again before they are sent, and neither
 * a claim nor a purchase redraws the tab itself.
 */
#include "screens/events/tokens/EventPassTab.h"

#include "core/player/PlayerEnums.h"
#include "engine/widget/Sprite.h"
#include "features/UnLockType.h"
#include "features/events/EventTokenManager.h"
#include "features/missions/Unlocking.h"
#include "net/requests/GiftRequests.h"
#include "platform/PurchaseManager.h"
#include "screens/events/funds/Benefits.h"
#include "screens/tips/UI_Tips.h"
#include "tables/events/TokenTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/TipRecords.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

// What differs between the passes, kept as plain data. The end is a pointer to a member of the
// manager, so the table can be constexpr while Tick reads the current date on each call and counts
// down to it.
struct EventPassTab::Track {
    int product;
    const char* earn; // on the button to where its points come from
    EIntroDes help;
    PlayerBenefits benefit;
    DateTime EventTokenManager::* end;
};

namespace {

// The order has to follow the pass types, since the constructor takes row type - 1: type 1 gets
// the first row and type 2 the second. Another type needs its own row at the matching place.
constexpr EventPassTab::Track kPassTracks[] = {
    { 80004, "去救援", EIntroDes::jadetoken_des, PlayerBenefits::GouYuZhanLing, &EventTokenManager::jadeStartTime },
    { 80003, "做任务", EIntroDes::soultoken_des, PlayerBenefits::HunPoZhanLing, &EventTokenManager::soulStartTime },
};

/// How far the points have come on the way to a level. The way to the second one counts from 0.
float WayToPassLevel(int type, const EventTokenInfo& level, int index)
{
    // The level must have a table row, which ShowLevel checks before calling. Only the previous
    // level may lack one, and then the way starts at 0.
    const int points = EventTokenManager::Points(type), need = level.DataTokenFather(type)->needCount;
    const auto before = EventTokenInfo { level.tokenId - 1 }.DataTokenFather(type);
    const int from = index > 1 && before ? before->needCount : 0;
    // With 100 points needed for the level before and 200 for this one, 150 points give (150 -
    // 100) / (200 - 100) = 0.5. Past this exit need is greater than from, so the division can't be
    // by zero.
    if (points >= need || points <= from) {
        return points >= need ? 1 : 0;
    }
    return static_cast<float>(points - from) / static_cast<float>(need - from);
}

void ShowPassGifts(View cells, const IDataTokenFather& row, bool commonTaken, bool superTaken, bool bought)
{
    const auto show = [](View cell, const Ints& reward, bool taken, bool locked) {
        // A reward without both an id and an amount is shown as item 0 with amount 0, which keeps
        // the reads within the list.
        Kit::ShowItem(cell, reward.size() > 1 ? reward[0] : 0, reward.size() > 1 ? reward[1] : 0);
        cell["SP_get"].Show(taken);
        cell["SP_Lock"].Show(locked);
    };
    show(cells["FR_Item_Prefab"], row.commonAward, commonTaken, false);
    // Super rewards carry the lock until the pass is bought, and their taken mark needs the
    // purchase as well. The common reward above is never locked.
    Kit::Fill(cells["FR_Super"], row.superAward,
        [=](View cell, const Ints& reward) { show(cell, reward, superTaken && bought, !bought); });
}

}

JadePassTab::JadePassTab()
    : EventPassTab(EventTokenManager::kJade)
{
}

SoulPassTab::SoulPassTab()
    : EventPassTab(EventTokenManager::kSoul)
{
}

EventPassTab::EventPassTab(int type)
    : _type(type)
    , _track(kPassTracks[type - 1])
{
}

void EventPassTab::Initialize()
{
    Ui("FR_Title/BT_Go").Click([this] { GoEarning(); });
    Ui("FR_Title/BT_Info").Click([this] { UI_Tips::Instance()->ShowIntroPanel(_track.help); });
    Ui("FR_Left/BT_Buy").Click([this] { ShowTokenBuyDetail(); });
    Ui("FR_Buytip")["BT_Buy"].Click([this] { Buy(); });
    for (const char* closer : { "SP_Mask", "SP_Close" }) {
        Ui("FR_Buytip")[closer].Click([this] { Ui("FR_Buytip").Hide(); });
    }
}

void EventPassTab::Refresh()
{
    Tick();
    Ui("FR_Title/BT_Go").Text(Kit::Words(_track.earn));
    ShowTokenLock();
    ShowTokenList();
    ShowBenefits();
    // Each refresh closes the offer, even one the player is looking at.
    Ui("FR_Buytip").Hide();
}

void EventPassTab::ShowBenefits() { RefreshBenefits(Ui(), _track.benefit); }

void EventPassTab::Tick()
{
    constexpr int kDay = 86400;
    const TimeSpan left = EventTokenManager::Instance().*_track.end - Util::GetCurrentDateTime();
    // Clamped while still a double, so a pass that has ended shows 0 and a date far ahead can't
    // overflow the int.
    const auto seconds = static_cast<int>(std::clamp<double>(left.TotalSeconds(), 0, INT32_MAX));
    // Exactly 86400 seconds still goes to GetTime06; the other format starts at 86401.
    Ui("FR_Title/LB_Day").Text(seconds > kDay ? Util::GetTime03Simple03(seconds) : Util::GetTime06(seconds));
}

void EventPassTab::ShowTokenLock()
{
    const bool bought = EventTokenManager::Instance().IsBought(_type);
    const View left = Ui("FR_Left");
    for (const char* part : { "SP_Locked", "Label", "BT_Buy" }) {
        left[part].Show(!bought);
    }
    left["FR_Bought"].Show(bought);
    left["FR_Count/LB_Count"].Number(EventTokenManager::Points(_type));
}

void EventPassTab::ShowTokenList()
{
    Kit::Fill(Ui("ScrollView"), EventTokenManager::Instance().Levels(_type),
        [this](View row, const EventTokenInfo& level, int index) { ShowLevel(row, level, index); });
    // Leaves one row above the focus in view: a focus of 4 scrolls to 3, while 0 and the -1 for no
    // finished level both scroll to 0.
    Kit::ScrollTo(Ui("ScrollView"), std::max(FocusLevel() - 1, 0));
}

void EventPassTab::ShowLevel(View row, const EventTokenInfo& level, int index)
{
    const auto data = level.DataTokenFather(_type);
    row["FR_Content"].Show(data != nullptr);
    if (!data) {
        return;
    }
    const bool bought = EventTokenManager::Instance().IsBought(_type);
    const bool reached = EventTokenManager::Points(_type) >= data->needCount;
    // Despite their names, the two flags mean that the reward has already been claimed, as the
    // click handlers show by sending only while they are unset. They count here only once the
    // level is reached.
    const bool common = reached && level.getCommonAward, super = reached && level.getSuperAward;
    row["SP_Score"].Picture(reached ? "ui-btn-round" : "pass-bead")["LB_Score"].Number(data->needCount);
    row["FR_Progress"].Show(index > 0)["SP_Progress"].Get<Sprite>()->SetFillAmount(WayToPassLevel(_type, level, index));
    ShowPassGifts(row["FR_Gifts"], *data, common, super, bought);
    // The conditions of these four buttons exclude each other, so at most one shows. BT_GetMore
    // also appears to players without the pass once the common reward is taken; OnTokenSuperClick
    // then leads them to the offer.
    row["BT_Unfinish"].Show(!reached);
    row["BT_Get"].Show(reached && !common).Click([this, id = level.tokenId] { OnTokenCommonClick(id); });
    row["BT_GetMore"].Show(common && !super).Click([this, id = level.tokenId] { OnTokenSuperClick(id); });
    row["BT_Getted"].Show(common && super && bought);
}

/// The first level with something to claim, else the last one that is done.
int EventPassTab::FocusLevel() const
{
    const EventTokenManager& passes = EventTokenManager::Instance();
    int lastDone = -1;
    for (int index = -1; const EventTokenInfo& level : passes.Levels(_type)) {
        // Counted before the level can be skipped, so that the result matches the row numbers in
        // ShowTokenList.
        ++index;
        const auto data = level.DataTokenFather(_type);
        if (!data || EventTokenManager::Points(_type) < data->needCount) {
            continue;
        }
        // An unclaimed super reward holds the focus only for buyers. With levels 0 to 2 reached
        // and only 0 fully claimed the result is 1; with all three claimed it is 2.
        if (!level.getCommonAward || (passes.IsBought(_type) && !level.getSuperAward)) {
            return index;
        }
        lastDone = index;
    }
    return lastDone;
}

void EventPassTab::OnTokenCommonClick(int level)
{
    if (const auto info = EventTokenManager::Instance().GetTokenByTypeAndId(_type, level);
        info && !info->getCommonAward) {
        // The last argument tells the rewards apart: 0 for the common one, 1 for the super ones.
        Send([&] { NetManager::RequestEventTokenAward(_type, level, 0); });
    }
}

void EventPassTab::OnTokenSuperClick(int level)
{
    const EventTokenManager& passes = EventTokenManager::Instance();
    if (!passes.IsBought(_type)) {
        ShowTokenBuyDetail();
    } else if (const auto info = passes.GetTokenByTypeAndId(_type, level); info && !info->getSuperAward) {
        Send([&] { NetManager::RequestEventTokenAward(_type, level, 1); });
    }
}

void EventPassTab::ShowTokenBuyDetail()
{
    const EventTokenManager& passes = EventTokenManager::Instance();
    const View offer = Ui("FR_Buytip");
    Kit::Pop(offer);
    offer["BT_Buy"].Show(!passes.IsBought(_type)).Text(PurchaseManager::PriceText(_track.product));
    const auto list = [&](std::string_view shelf, int showType) {
        Kit::Fill(offer[shelf]["ScrollView"], passes.GetAwardByType(_type, showType),
            [](View cell, const EventTokenAward& award) { Kit::ShowItem(cell, award.itemId, award.itemCount); });
    };
    list("FR_Tip_1", EventTokenManager::kAllSuper);
    list("FR_Tip_2", EventTokenManager::kDueNow);
}

void EventPassTab::Buy()
{
    // The offer hides its buy button only at the moment it is drawn, so a purchase completed since
    // then is caught here.
    if (EventTokenManager::Instance().IsBought(_type)) {
        Kit::Say(Kit::Words("您已经购买过了"));
    } else {
        PurchaseManager::Instance().Purchase(_track.product);
    }
}

void EventPassTab::GoEarning()
{
    constexpr int kDailyMissions = 1;
    // Points for the jade pass come from rescue mode, those for the other pass from missions.
    // Either screen opens only if its function is unlocked.
    if (_type == EventTokenManager::kJade) {
        if (Util::IsUnlockFunctionAndTips(UnLockType::RescueMode, false)) {
            OpenScreen(UIID_RescueMode);
        }
    } else if (Util::IsUnlockFunctionAndTips(UnLockType::Mission, false)) {
        const auto param = MakePtr<MissionOrAndAchievePram>();
        param->type = kDailyMissions;
        OpenScreen(UIID_MissionAndAchieve, param);
    }
}
