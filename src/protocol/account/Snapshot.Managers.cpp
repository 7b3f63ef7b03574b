/*
 * Spreads one large reply over the managers that own its parts, and resets the markers that those
 * managers and the shortcuts keep for a day or a login. ApplyManagers overwrites state in
 * singletons, so lists from an earlier reply must be replaced or cleared and not added to.
 * ResetDayMarkers and MarkEntering take nothing from the reply and work on the singletons alone.
 */
#include "protocol/account/Snapshot.h"

#include "core/player/PlayerData.h"
#include "features/collections/BeastManager.h"
#include "features/events/EventData.h"
#include "features/home/MainFastShowManager.h"
#include "features/missions/NewbeeDayManager.h"
#include "features/modes/TrialTowerManager.h"
#include "features/ranks/RankAwardManager.h"
#include "features/role/LeadManager.h"
#include "features/shops/BonemarketManager.h"
#include "features/versus/DuelDay.h"
#include "protocol/ListedIds.h"
#include "tutorial/NewBeeManager.h"

namespace {

void ApplyHero(const ActionResult& reply)
{
    LeadManager& hero = LeadManager::Instance();
    hero.talentStage = reply.Get<int>("leadStage");
    hero.talentStep = reply.Get<int>("leadStep");
    hero.currentClothesId = reply.Get<int>("leadClothesId");
    hero.currentTitleId = reply.Get<int>("leadTitleId");
    hero.loginGetTitleId = reply.Get<int>("titleGetId");
    // The skill and clothes lists are replaced whole by assignment, so they need no clearing,
    // unlike the titles below.
    hero.activeSkillList = ListedIds(reply.GetList("activeSkills"));
    hero.clothesList = ListedIds(reply.GetList("clothes"));
    // Titles are appended one by one, so a second reply would double them without this. The marks
    // in titleNewDic go as well, since they belong to the former list.
    hero.titleList.clear();
    hero.titleNewDic.Clear();
    for (const ActionResult& title : reply.GetList("titles")) {
        hero.titleList.push_back({ title.Get<int>("id"), title.Get<DateTime>("endTime") });
    }
}

void ApplyBeasts(const ActionResult& reply)
{
    BeastManager& beasts = BeastManager::Instance();
    // The list is built anew with new objects. Code that has kept a Ptr to a former beast goes on
    // seeing the old values and must fetch it from the list again.
    beasts.beastInfoList.clear();
    for (const ActionResult& beast : reply.GetList("beasts")) {
        beasts.beastInfoList.push_back(MakePtr<BeastInfo>(BeastInfo { .typeId = beast.Get<int>("typeId"),
            .level = beast.Get<int>("level"),
            .exp = beast.Get<int>("exp"),
            .star = beast.Get<int>("star"),
            .battleStatus = beast.Get<int>("battleStatus"),
            .battleSubId = beast.Get<int>("battleSubId") }));
    }
    beasts.lotteryScore = reply.Get<int>("lotteryScore");
}

void ApplyBoneMarket(const ActionResult& reply)
{
    BonemarketManager& market = BonemarketManager::Instance();
    market.boneRatio = reply.Get<float>("boneRatio");
    market.boneType = reply.Get<int>("boneTodayType");
    market.boneSurplusCount = reply.Get<int>("boneSurplusCount");
    // Runs after the ratio, type and surplus count are set, but before the prices and levels
    // below. Whatever it reads of those is still from before this reply, so moving a line across
    // this call can change its outcome.
    market.UpdateMyInfo();
    market.boneAveragePrice = reply.Get<int>("boneAveragePrice");
    market.boneOwnLimitLevel = reply.Get<int>("boneOwnLimitLevel");
    market.boneBuyLimitLevel = reply.Get<int>("boneBuyLimitLevel");
    market.boneProfitLevel = reply.Get<int>("boneProfitLevel");
    market.boneReduceLevel = reply.Get<int>("boneReduceLevel");
    market.boneAddMoney = reply.Get<int>("boneAddMoney");
}

}

// Structured parts are unpacked here field by field. The last three calls pass on texts unread,
// and their managers take them apart.
void Action10002::ApplyManagers(const ActionResult& reply)
{
    const auto text = [&](std::string_view name) { return reply.Get<std::string>(name); };
    ApplyHero(reply);
    ApplyBeasts(reply);
    ApplyBoneMarket(reply);
    TrialTowerManager::Instance().giftGetedList = ListedIds(reply.GetList("trialGifts"));
    NewbeeDayManager::Instance().UpdateExtraData(text("newbeeDayExtra"));
    EventData::Instance().UpdatePurchase(text("firstPurchaseStr"), text("totalPurchaseStr"));
    RankAwardManager::Instance().UpdateFirstPlayerInfo(text("honorRankFirstStr"));
}

void Action10002::ResetDayMarkers()
{
    // Takes the present level as the starting point, so PlayerData must already hold the right
    // Level when this is called.
    NewBeeManager::Instance().LastPlayerLevel = PlayerData::Instance().Level;
    DuelDay::Instance().OnCountsTold();
    MainFastShowManager& shortcuts = MainFastShowManager::Instance();
    shortcuts.ResetCurrentLoginInData();
    shortcuts.ResetCurrentLoginChangeData();
    // From here on the flags are put to false one by one; a new shortcut with a flag of this kind
    // needs its own line.
    shortcuts.SetOneKeyStrongEquip(false);
    shortcuts.SetEliteStageLose(false);
    shortcuts.SetTodayFirstEnterTime();
    shortcuts.SetBeastLotteryFlagEnter(false);
    shortcuts.SetCristalShopFlagEnter(false);
    shortcuts.SetHeroCallFlagEnter(false);
    shortcuts.SetTreasureShopFlagEnter(false);
    shortcuts.SetGVGShopFlagEnter(false);
}

// Raises all seven entering flags together, whatever their state was. They are only set here, not
// cleared, so calling it again raises those that have been lowered since.
void Action10002::MarkEntering()
{
    MainFastShowManager& offers = MainFastShowManager::Instance();
    offers.isEnterGame = offers.isEnterGame_Sign = offers.isEnterGame_Spring = offers.isEnterGame_Active = true;
    offers.isEnterGame_MainUIAds = offers.isEnterGame_SmallCard = offers.isEnterGame_BigCard = true;
}
