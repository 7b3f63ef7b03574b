/*
 * Answers what a screen looks like, what it is called and whether it exists, by id or by name.
 * kScreens holds the settings, kNames the spelling of the ids, and AddedScreens what Add brings in
 * at run time. MakePanelConfig turns the rows into an array indexed by id, so that GetUIConfig
 * finds a built-in screen without a search. Added screens lie outside the built-in ids, because
 * Add takes only an id for which ScreenName has no name yet. From a config,
 * UIPanelConfig::AddComponent puts the screen's class on a node.
 */
#include "ui/framework/UIConfig.h"

#include "engine/object/Node.h"
#include "settings/GameDefines.h"
#include "ui/framework/UIBasicPanel.h"

#include <array>
#include <iterator>
#include <map>

namespace {

// Layout, class, level, area, open and close animation, their seconds, dimmed background, closes by touching it.
// What covers the whole display never has a background.
constexpr UIPanelConfig kScreens[] = {
    { UIID_ResourceUpdateCabinet, "UI_ResourceUpdateCabinet", "ResourceUpdateCabinet", UIL_Level2, UIA_Occupy_75,
        UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_Main, "UI_Main", "UI_Main", UIL_Level0, UIA_Full, UIAO_None, UIAC_None, 0.3f, 0.3f, false, false },
    { UIID_ChooseMode, "UI_ChooseMode", "UI_ChooseMode", UIL_Level1, UIA_Full, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_Loading, "UI_Loading", "UI_Loading", UIL_Level0, UIA_Full, UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut, 0.3f,
        0.3f, false, false },
    { UIID_BattleMain, "UI_BattleMain", "UI_BattleScene", UIL_Level1, UIA_Permanent, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_Register, "UI_Register", "UI_Register", UIL_Level0, UIA_Full, UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut,
        0.3f, 0.3f, false, false },
    { UIID_Login, "UI_Login", "UI_Login", UIL_Level0, UIA_Occupy_75, UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut, 0.3f,
        0.3f, true, false },
    { UIID_Account, "UI_Account", "UI_Account", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, false,
        false },
    { UIID_StageAccount, "UI_StageAccount", "UI_StageAccount", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract,
        0.3f, 0.3f, true, false },
    { UIID_BossAccount, "UI_MonsterAccount", "UI_BossAccount", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract,
        0.3f, 0.3f, true, true },
    { UIID_Rank, "UI_Rank", "UI_Rank", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_Setting, "UI_Setting", "UI_Setting", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_Mail, "UI_Mail", "UI_Mail", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, true, true },
    { UIID_Replays, "UI_Replays", "UI_Replays", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_Stages, "UI_Stages", "UI_Stages", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_BattleShop, "UI_BattleShop", "UI_BattleShop", UIL_Level3, UIA_Occupy_25, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_LevelUp, "UI_LevelUp", "UI_LevelUp", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, true,
        false },
    { UIID_Recharge, "UI_Recharge", "UI_Recharge", UIL_Level3, UIA_Occupy_75, UIAO_BlackMaskFading,
        UIAO_BlackMaskFadeOut, 0.3f, 0.3f, true, true },
    { UIID_Card, "UI_Card", "UI_Card", UIL_Level3, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, true, true },
    { UIID_FreeBattle, "UI_FreeBattle", "UI_FreeBattle", UIL_Level2, UIA_Occupy_75, UIAO_Fadein, UIAC_None, 0.3f, 0,
        true, true },
    { UIID_TimeLimitShop, "UI_TimeLimitShop", "UI_TimeLimitShop", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract,
        0.3f, 0, true, true },
    { UIID_PlayerInformation, "UI_PlayerInformation", "UI_PlayerInformation", UIL_Level2, UIA_Full,
        UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut, 0.3f, 0.3f, false, false },
    { UIID_Event, "UI_Event", "UI_Event", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_PingJia, "UI_PingJia", "UI_PingjiA", UIL_Level3, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, true,
        true },
    { UIID_Evaluate, "UI_Evaluate", "UI_Evaluate", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f,
        true, true },
    { UIID_Certificate, "UI_CHID", "UI_CHID", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, true,
        true },
    { UIID_Eggs, "UI_Eggs", "UI_Eggs", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, true, true },
    { UIID_Lvintro, "UI_Lvintro", "UI_Lvintro", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, true,
        true },
    { UIID_Rename, "UI_Rename", "UI_Rename", UIL_Level3, UIA_Occupy_75, UIAO_Popup, UIAC_None, 0.3f, 0, true, true },
    { UIID_Gift, "UI_Gift", "UI_Gift", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, true, true },
    { UIID_FriendBattle, "UI_FriendBattle", "UI_FriendBattle", UIL_Level2, UIA_Occupy_75, UIAO_Fadein, UIAC_None, 0.3f,
        0, true, true },
    { UIID_Elf, "UI_Elf", "UI_Elf", UIL_Level2, UIA_Occupy_75, UIAO_Fadein, UIAC_None, 0.3f, 0, true, true },
    { UIID_ElfGet, "UI_ElfGet", "UI_ElfGet", UIL_Level2, UIA_Occupy_75, UIAO_Fadein, UIAC_None, 0.3f, 0, true, true },
    { UIID_Bag, "UI_MyRoomBag", "UI_Bag", UIL_Level2, UIA_Occupy_75, UIAO_Fadein, UIAC_None, 0.3f, 0, true, true },
    { UIID_MyRoomNew, "UI_MyRoomNew", "UI_MyroomNew", UIL_Level2, UIA_Full, UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut,
        0, 0, false, false },
    { UIID_UnitChest, "UI_UnitChest", "UI_UnitChest", UIL_Level2, UIA_Full, UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut,
        0.3f, 0.3f, false, false },
    { UIID_ChestGet, "UI_ChestGet", "UI_ChestGet", UIL_Level2, UIA_Full, UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut,
        0.3f, 0.3f, false, false },
    { UIID_ShopNew, "UI_ShopNew", "UI_ShopNew", UIL_Level2, UIA_Full, UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut, 0.3f,
        0.3f, false, false },
    { UIID_EventFirstSign, "UI_Event_FirstSign", "UI_Event_FirstSign", UIL_Level0, UIA_Occupy_75, UIAO_BlackMaskFading,
        UIAO_BlackMaskFadeOut, 0.3f, 0.3f, true, false },
    { UIID_UIGroupDetail, "UI_GroupDetail", "UI_GroupDetail", UIL_Level3, UIA_Occupy_75, UIAO_BlackMaskFading,
        UIAC_Retract, 0.3f, 0.3f, true, true },
    { UIID_EventSunDay, "UI_Event_Sunday", "UI_Event_Sunday", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f,
        0.3f, true, true },
    { UIID_Vip, "UI_VIP", "UI_Vip", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, true, true },
    { UIID_VipNew, "UI_VipNew", "UI_VipNew", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_ThreeCard, "UI_ThreeCard", "UI_ThreeCard", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f,
        true, true },
    { UIID_Picture, "UI_Picture", "UI_Picture", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, true,
        true },
    { UIID_FestivalShop, "UI_FestivalShop", "UI_FestivalShop", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract,
        0.3f, 0.3f, true, true },
    { UIID_GroupGift, "UI_GroupGift", "UI_GroupGift", UIL_Level2, UIA_Occupy_75, UIAO_BlackMaskFading, UIAC_Retract,
        0.3f, 0.3f, true, true },
    { UIID_Guild, "UI_Guild", "UI_Guild", UIL_Level2, UIA_Full, UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut, 0.3f, 0.3f,
        false, false },
    { UIID_GuildList, "UI_GuildList", "UI_GuildList", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_UnionMonster, "UI_UnionMonster", "UI_UnionMonster", UIL_Level2, UIA_Occupy_75, UIAO_BlackMaskFading,
        UIAO_BlackMaskFadeOut, 0.3f, 0.3f, true, true },
    { UIID_Prop, "UI_Prop", "UI_Prop", UIL_Level2, UIA_Full, UIAO_BlackMaskFading, UIAC_Retract, 0.3f, 0.3f, false,
        false },
    { UIID_DailyWins, "UI_DailyWins", "UI_DailyWins", UIL_Level2, UIA_Occupy_75, UIAO_BlackMaskFading, UIAC_Retract,
        0.3f, 0.3f, true, true },
    { UIID_Piggy, "UI_Piggy", "UI_Piggy", UIL_Level2, UIA_Occupy_75, UIAO_BlackMaskFading, UIAC_Retract, 0.3f, 0.3f,
        true, false },
    { UIID_LuckyChest, "UI_LuckyChest", "UI_LuckyChest", UIL_Level2, UIA_Occupy_75, UIAO_BlackMaskFading, UIAC_Retract,
        0.3f, 0.3f, true, true },
    { UIID_BananaModeAds, "UI_BananaModeAds", "UI_BananaModeAds", UIL_Level2, UIA_Occupy_75, UIAO_BlackMaskFading,
        UIAC_Retract, 0.3f, 0.3f, true, true },
    { UIID_VIPShop, "UI_VIPShop", "UI_VIPShop", UIL_Level2, UIA_Occupy_75, UIAO_BlackMaskFading, UIAC_Retract, 0.3f,
        0.3f, true, true },
    { UIID_HeroHall, "UI_HeroHall", "UI_HeroHall", UIL_Level1, UIA_Full, UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut,
        0.3f, 0.3f, false, false },
    { UIID_StageNew, "UI_StageNew", "UI_StageNew", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_CatTemp, "UI_CatTemp", "UI_CatTemp", UIL_Level2, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0, true, true },
    { UIID_EventFirstPayAddUp, "UI_EventFirstPayAddUp", "UI_EventFirstPayAddUp", UIL_Level2, UIA_Occupy_75, UIAO_None,
        UIAC_None, 0, 0, false, false },
    { UIID_RedpacketList, "UI_Redpacket", "UI_Redpacket", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f,
        0.3f, true, true },
    { UIID_RedpacketGet, "UI_RedpacketGet", "UI_GetRedpacket", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract,
        0.3f, 0.3f, true, true },
    { UIID_ChoosePhoto, "UI_ChoosePhoto", "UI_ChoosePhoto", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f,
        0.3f, true, true },
    { UIID_EventCandy, "UI_Event_Candy", "UI_Event_Candy", UIL_Level3, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f,
        0.3f, true, true },
    { UIID_ResourceReturn, "UI_ResourceReturn", "UI_ResourceReturn", UIL_Level3, UIA_Occupy_75, UIAO_Popup,
        UIAC_Retract, 0.3f, 0.3f, true, true },
    { UIID_OneYuanPay, "UI_1RMB", "UI_1RMB", UIL_Level3, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, true,
        true },
    { UIID_Update, "UI_Update", "UI_Update", UIL_Level3, UIA_Occupy_75, UIAO_Popup, UIAC_Retract, 0.3f, 0.3f, true,
        true },
    { UIID_WishShop, "UI_WishShop", "UI_WishShop", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { FriendView, "UI_MyFriend", "UI_FriendView", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { PackView, "UI_Bag", "UI_PackView", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_StageWeeklyReward, "UI_StageWeeklyReward", "UI_StageWeeklyReward", UIL_Level2, UIA_Occupy_75, UIAO_None,
        UIAC_None, 0, 0, true, true },
    { UIID_RankFight, "UI_RankFight", "UI_RankFight", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_ExchangeShop, "UI_ExchangeShop", "UI_ExchangeShop", UIL_Level2, UIA_Full, UIAO_BlackMaskFading, UIAC_Retract,
        0.3f, 0.3f, false, false },
    { UIID_GuildBattle, "UI_GuildBattle", "UI_GuildBattle", UIL_Level2, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0, true,
        true },
    { UIID_GuildBattleAccount, "UI_GuildBattleAccount", "UI_GuildBattleAccount", UIL_Level2, UIA_Occupy_75, UIAO_None,
        UIAC_None, 0, 0, true, true },
    { UIID_UserToken, "UI_UserToken", "UI_UserTokenPanel", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_FriendVisitLog, "UI_FriendVisitLog", "UI_FriendVisitLog", UIL_Level2, UIA_Occupy_75, UIAO_Popup,
        UIAC_Retract, 0.3f, 0.3f, true, true },
    { UIID_AchieveShop, "UI_AchieveShop", "UI_AchieveShop", UIL_Level2, UIA_Full, UIAO_BlackMaskFading,
        UIAO_BlackMaskFadeOut, 0.3f, 0.3f, false, false },
    { UIID_TutorialAccount, "UI_TutorialAccount", "UI_TutorialAccount", UIL_Level2, UIA_Occupy_75, UIAO_BlackMaskFading,
        UIAO_BlackMaskFadeOut, 0.3f, 0.3f, false, false },
    { UIID_TrialTower, "UI_TrialTower", "UI_TrialTower", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_TrialTowerShopNew, "UI_TrialTowerShopNew", "UI_TrialTowerShopNew", UIL_Level2, UIA_Occupy_75, UIAO_None,
        UIAC_None, 0, 0, true, true },
    { UIID_XunBaoShop, "UI_XunBaoShop", "UI_XunBaoShop", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_MissionAndAchieve, "UI_MissionAndAchieve", "UI_MissionAndAchieve", UIL_Level2, UIA_Full, UIAO_None,
        UIAC_None, 0, 0, false, false },
    { UIID_NewbeeTarget, "UI_NewbeeTarget", "UI_NewbeeTarget", UIL_Level0, UIA_Occupy_75, UIAO_BlackMaskFading,
        UIAO_BlackMaskFadeOut, 0.3f, 0.3f, true, true },
    { UIID_How, "UI_How", "UI_How", UIL_Level0, UIA_Occupy_75, UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut, 0.3f, 0.3f,
        true, true },
    { UIID_RescueMode, "UI_RescueMode", "UI_RescueMode", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_RankReward, "UI_RankReward", "UI_RankReward", UIL_Level2, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0, true,
        false },
    { UIID_BoneMarket, "UI_BoneMarket", "UI_BoneMarket", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_EventPurchase, "UI_EventPurchase", "UI_EventPurchase", UIL_Level2, UIA_Occupy_75, UIAO_Popup, UIAC_Retract,
        0.3f, 0.3f, true, false },
    { UIID_HonorRank, "UI_HonorRank", "UI_HonorRank", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_EventMounth_1, "UI_EventMounth_1", "UI_EventMounth_1", UIL_Level0, UIA_Occupy_75, UIAO_BlackMaskFading,
        UIAO_BlackMaskFadeOut, 0.3f, 0.3f, true, false },
    { UIID_EventMounth_2, "UI_EventMounth_2", "UI_EventMounth_2", UIL_Level0, UIA_Occupy_75, UIAO_BlackMaskFading,
        UIAO_BlackMaskFadeOut, 0.3f, 0.3f, true, false },
    { UIID_Book, "UI_Book", "UI_BookNew", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_EventPurchaseRebate, "UI_EventPurchase 1", "UI_EventPurchaseRebate", UIL_Level2, UIA_Full, UIAO_None,
        UIAC_None, 0, 0, false, false },
    { UIID_EventAddUp, "UI_EventAddup", "UI_EventAddUp", UIL_Level0, UIA_Occupy_75, UIAO_BlackMaskFading,
        UIAO_BlackMaskFadeOut, 0.3f, 0.3f, true, true },
    { UIID_Major, "UI_Major", "UI_Major", UIL_Level0, UIA_Full, UIAO_None, UIAC_Retract, 0.3f, 0.3f, false, false },
    { UIID_Speed, "UI_Speed", "UI_Speed", UIL_Level2, UIA_Occupy_75, UIAO_None, UIAC_Retract, 0.3f, 0.3f, true, true },
    { UIID_CoopeationBoss, "UI_CoopeationBoss", "UI_CoopeationBoss", UIL_Level2, UIA_Occupy_75, UIAO_None, UIAC_None, 0,
        0, false, false },
    { UIID_CoopeationRoom, "UI_CoopeationRoom", "UI_CoopeationRoom", UIL_Level2, UIA_Occupy_75, UIAO_None, UIAC_None, 0,
        0, false, false },
    { UIID_DreamChest, "UI_DreamChest", "UI_DreamChest", UIL_Level3, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_ArcadeMode, "UI_ArcadeMode", "UI_ArcadeMode", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_HeroGet, "UI_HeroGet", "UI_HeroGet", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_MainAd, "UI_MainAd", "UI_MainAd", UIL_Level2, UIA_Occupy_75, UIAO_None, UIAC_Retract, 0.3f, 0.3f, true,
        true },
    { UIID_BookPower, "UI_BookPower", "UI_BookPower", UIL_Level3, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_Competition, "UI_Competition", "UI_Competition", UIL_Level2, UIA_Full, UIAO_BlackMaskFading,
        UIAO_BlackMaskFadeOut, 0, 0, false, false },
    { UIID_DailyChallenge, "UI_DailyChallenge", "UI_DailyChallenge", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0,
        false, false },
    { UIID_GVGMode, "UI_GVGMode", "UI_GVGMode", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_GVGCity, "UI_GVGCity", "UI_GVGCity", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_EventActivity, "Event/UI_LimitEvent/UI_LimitEvent", "UI_EventActivity", UIL_Level3, UIA_Full, UIAO_None,
        UIAC_None, 0, 0, false, false },
    { UIID_Role, "UI_BaoWu", "UI_Role", UIL_Level2, UIA_Full, UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut, 0.3f, 0.3f,
        false, false },
    { UIID_LimitHeroActivity, "Event/UI_LimitEvent/UI_LimitedtimeHero", "UI_LimitHeroActivity", UIL_Level3, UIA_Full,
        UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_WeaponXunBao, "Event/UI_LimitEvent/UI_XunBao", "UI_WeaponXunBao", UIL_Level3, UIA_Full, UIAO_None, UIAC_None,
        0, 0, false, false },
    { UIID_EventActivityPop, "UI_EventWeapon", "UI_EventActivityPop", UIL_Level2, UIA_Occupy_75, UIAO_BlackMaskFading,
        UIAO_BlackMaskFadeOut, 0.3f, 0.3f, false, false },
    { UIID_Wish, "UI_Wish", "UI_Wish", UIL_Level3, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UUID_WorldPvBoss, "Event/UI_LimitEvent/UI_WorldBoss", "UI_WorldPvBoss", UIL_Level3, UIA_Full, UIAO_None,
        UIAC_None, 0, 0, false, false },
    { UUID_Zillionaire, "Event/UI_LimitEvent/UI_Forest", "UI_Zillionaire", UIL_Level3, UIA_Full, UIAO_None, UIAC_None,
        0, 0, false, false },
    { UUID_ZillionaireShop, "UI_ForestShop", "UI_ZillionaireShop", UIL_Level3, UIA_Full, UIAO_None, UIAC_None, 0, 0,
        false, false },
    { UIID_EventZhanXing, "Event/UI_LimitEvent/UI_Star", "UI_EventZhanXing", UIL_Level2, UIA_Full, UIAO_None, UIAC_None,
        0, 0, false, false },
    { UIID_PopAdvertisingLimitHero, "UI_ShowLimitedHero", "UI_PopAdvertisingLimitHero", UIL_Level2, UIA_Occupy_75,
        UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_PopAdvertisingForest, "UI_ShowForest", "UI_PopAdvertisingForest", UIL_Level2, UIA_Occupy_75, UIAO_None,
        UIAC_None, 0, 0, false, false },
    { UIID_PopAdverChristmas, "UI_FestivalShow", "UI_PopAdverChristmas", UIL_Level2, UIA_Occupy_75, UIAO_None,
        UIAC_None, 0, 0, false, false },
    { UIID_PopAdvertisingWish, "UI_ShowWish", "UI_PopAdvertisingWish", UIL_Level2, UIA_Occupy_75, UIAO_None, UIAC_None,
        0, 0, false, false },
    { UIID_PopAdvertisingStar, "UI_ShowStar", "UI_PopAdvertisingStar", UIL_Level2, UIA_Occupy_75, UIAO_None, UIAC_None,
        0, 0, false, false },
    { UIID_AllShops, "UI_AllShops", "UI_AllShops", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_StarPower, "UI_StarPower", "UI_StarPower", UIL_Level3, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_PropPower, "UI_PropPower", "UI_PropPower", UIL_Level3, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_WeaponPower, "UI_WeaponPower", "UI_WeaponPower", UIL_Level3, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0,
        false, false },
    { UIID_Beast, "UI_Beast", "UI_Beast", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_NewMode, "UI_NewMode", "UI_NewMode", UIL_Level3, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_ArenaEntry, "UI_PVPEntry", "UI_ArenaEntry", UIL_Level3, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_ArenaDetail, "UI_PVPground", "UI_ArenaDetail", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_ArenaAudition, "UI_PVPAudition", "UI_ArenaAudition", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_ArenaGroup, "UI_PVPGroup", "UI_ArenaGroup", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_ArenaBattle, "UI_PVPOut", "UI_ArenaBattle", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_ArenaRoom, "UI_PVPRoom", "UI_ArenaRoom", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_ArenaShow, "UI_PVPShow", "UI_ArenaShow", UIL_Level3, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_Badge, "UI_Runes", "UI_Badge", UIL_Level2, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_BadgePool, "UI_RunesDraw", "UI_BadgePool", UIL_Level2, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_BadgeShop, "UI_RunesShop", "UI_BadgeShop", UIL_Level2, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_UnlockFunction, "UI_Unlock", "UI_UnlockFunction", UIL_Level2, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0,
        false, false },
    { UIID_BeastPower, "UI_BeastPower", "UI_BeastPower", UIL_Level3, UIA_Occupy_75, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_SpringFestival, "UI_SpringFestival", "UI_SpringFestival", UIL_Level0, UIA_Occupy_75, UIAO_BlackMaskFading,
        UIAO_BlackMaskFadeOut, 0.3f, 0.3f, true, false },
    { UIID_SpringPlays, "UI_SpringReDian", "UI_SpringPlays", UIL_Level3, UIA_Full, UIAO_None, UIAC_None, 0, 0, false,
        false },
    { UIID_SpringMonster, "UI_SpringNianShou", "UI_SpringMonster", UIL_Level3, UIA_Full, UIAO_None, UIAC_None, 0, 0,
        false, false },
    { UIID_SpringToken, "UI_SpringShenZhuang", "UI_SpringToken", UIL_Level3, UIA_Full, UIAO_None, UIAC_None, 0, 0,
        false, false },
    { UIID_Grade, "UI_Grade", "UI_Grade", UIL_Level3, UIA_Full, UIAO_None, UIAC_None, 0, 0, false, false },
    { UIID_EventPurchaseDailyFirst, "UI_EventPurchaseDailyFirst", "UI_EventPurchaseDailyFirst", UIL_Level0,
        UIA_Occupy_75, UIAO_BlackMaskFading, UIAO_BlackMaskFadeOut, 0.3f, 0.3f, true, false },
};

// Indexed by the value of the id, so the order has to be that of EUIResID: the entry at index 4,
// UIID_Main, is what ScreenName returns for an id of value 4. Ids without a row in kScreens, such
// as UIID_Sample and UIID_Mission, need their entry too, or the names after them would move down
// by one. The spelling is that of the enumerator, so a few entries have no UIID_ in front, such as
// FriendView and UUID_Zillionaire.
constexpr std::string_view kNames[] = {
    "UIID_Begin",
    "UIID_Sample",
    "UIID_ResourceUpdateCabinet",
    "UIID_SplashCabinet",
    "UIID_Main",
    "UIID_ChooseMode",
    "UIID_Loading",
    "UIID_BattleMain",
    "UIID_Register",
    "UIID_Login",
    "UIID_PropertyOptions",
    "UIID_Account",
    "UIID_StageAccount",
    "UIID_BossAccount",
    "UIID_CapturePic",
    "UIID_CapturePicsDisplay",
    "UIID_Vegetables",
    "UIID_Collections",
    "UIID_Weapons",
    "UIID_UnlockStore",
    "UIID_Achievement",
    "UIID_Blessing",
    "UIID_Rank",
    "UIID_Setting",
    "UIID_Mail",
    "UIID_Replays",
    "UIID_Stages",
    "UIID_Mission",
    "UIID_Achieve",
    "UIID_BattleShop",
    "UIID_LevelUp",
    "UIID_ReachAchieve",
    "UIID_Recharge",
    "UIID_Card",
    "UIID_FreeBattle",
    "UIID_TimeLimitShop",
    "UIID_PlayerInformation",
    "UIID_Event",
    "UIID_PingJia",
    "UIID_Evaluate",
    "UIID_Certificate",
    "UIID_Eggs",
    "UIID_Lvintro",
    "UIID_Rename",
    "UIID_Gift",
    "UIID_FriendBattle",
    "UIID_Elf",
    "UIID_ElfGet",
    "UIID_Bag",
    "UIID_MyRoomNew",
    "UIID_UnitChest",
    "UIID_ChestGet",
    "UIID_ShopNew",
    "UIID_EventFirstSign",
    "UIID_UIGroupDetail",
    "UIID_EventFirstPay",
    "UIID_EventSunDay",
    "UIID_Vip",
    "UIID_VipNew",
    "UIID_ThreeCard",
    "UIID_Picture",
    "UIID_FestivalShop",
    "UIID_GroupGift",
    "UIID_Guild",
    "UIID_GuildList",
    "UIID_UnionMonster",
    "UIID_Prop",
    "UIID_DailyWins",
    "UIID_Piggy",
    "UIID_LuckyChest",
    "UIID_BananaModeAds",
    "UIID_VIPShop",
    "UIID_HeroHall",
    "UIID_StageNew",
    "UIID_CatTemp",
    "UIID_EventFirstPayAddUp",
    "UIID_RedpacketList",
    "UIID_RedpacketGet",
    "UIID_ChoosePhoto",
    "UIID_EventCandy",
    "UIID_ResourceReturn",
    "UIID_OneYuanPay",
    "UIID_Update",
    "UIID_MyFriend",
    "UIID_WishShop",
    "FriendView",
    "PackView",
    "UIID_StageWeeklyReward",
    "UIID_RankFight",
    "UIID_ExchangeShop",
    "UIID_VisitFriend",
    "UIID_GuildBattle",
    "UIID_GuildBattleAccount",
    "UIID_UserToken",
    "UIID_UserBuff",
    "UIID_FriendVisitLog",
    "UIID_AchieveShop",
    "UIID_TutorialAccount",
    "UIID_TrialTower",
    "UIID_TrialTowerShop",
    "UIID_TrialTowerShopNew",
    "UIID_XunBaoShop",
    "UIID_MissionAndAchieve",
    "UIID_NewbeeTarget",
    "UIID_How",
    "UIID_RescueMode",
    "UIID_RankReward",
    "UIID_BoneMarket",
    "UIID_EventPurchase",
    "UIID_HonorRank",
    "UIID_EventMounth_1",
    "UIID_EventMounth_2",
    "UIID_Book",
    "UIID_EventPurchaseRebate",
    "UIID_EventAddUp",
    "UIID_Major",
    "UIID_Speed",
    "UIID_CoopeationBoss",
    "UIID_CoopeationRoom",
    "UIID_DreamChest",
    "UIID_ArcadeMode",
    "UIID_HeroGet",
    "UIID_MainAd",
    "UIID_BookPower",
    "UIID_Competition",
    "UIID_DailyChallenge",
    "UIID_GVGMode",
    "UIID_GVGCity",
    "UIID_EventActivity",
    "UIID_Role",
    "UIID_LimitHeroActivity",
    "UIID_WeaponXunBao",
    "UIID_EventActivityPop",
    "UIID_Wish",
    "UUID_WorldPvBoss",
    "UUID_Zillionaire",
    "UUID_ZillionaireShop",
    "UIID_EventZhanXing",
    "UIID_PopAdvertisingLimitHero",
    "UIID_PopAdvertisingForest",
    "UIID_PopAdverChristmas",
    "UIID_PopAdvertisingWish",
    "UIID_PopAdvertisingStar",
    "UIID_AllShops",
    "UIID_StarPower",
    "UIID_PropPower",
    "UIID_WeaponPower",
    "UIID_Beast",
    "UIID_NewMode",
    "UIID_ArenaEntry",
    "UIID_ArenaDetail",
    "UIID_ArenaAudition",
    "UIID_ArenaGroup",
    "UIID_ArenaBattle",
    "UIID_ArenaRoom",
    "UIID_ArenaShow",
    "UIID_Badge",
    "UIID_BadgePool",
    "UIID_BadgeShop",
    "UIID_UnlockFunction",
    "UIID_BeastPower",
    "UIID_SpringFestival",
    "UIID_SpringPlays",
    "UIID_SpringMonster",
    "UIID_SpringToken",
    "UIID_Grade",
    "UIID_QQBlueVip",
    "UIID_QQGame",
    "UIID_EventPurchaseDailyFirst",
    "UIID_End",
};
// Indexes 0 to UIID_End make UIID_End + 1 entries, so an id added to the enum without a name here,
// or the reverse, stops the build. Only the number is compared: two names in exchanged places
// still compile, and the order has to be kept by hand.
static_assert(std::size(kNames) == UIID_End + 1);

// Turns the list of rows, whose order is free, into an array with one slot per id. A new built-in
// screen needs its enumerator, its name in kNames and its row in kScreens; the slot follows from
// these without a change here.
constexpr std::array<const UIPanelConfig*, UIID_End> MakePanelConfig()
{
    // The empty braces set every slot to null. Ids without a row keep that null, which GetUIConfig
    // passes on as the sign that there is no such screen. UIID_End is the size, so it has no slot
    // itself.
    std::array<const UIPanelConfig*, UIID_End> slots {};
    // By reference, because the slots keep the address of the row. A copy would be gone after each
    // turn of the loop, while the rows in kScreens last as long as the program.
    for (const UIPanelConfig& screen : kScreens) {
        // Of two rows with the same id the later one takes the slot, and the earlier one can no
        // longer be reached by id. An id outside the array cannot get through: the function is
        // evaluated while compiling, where an access out of bounds is an error.
        slots[static_cast<size_t>(screen._resID)] = &screen;
    }
    return slots;
}

// Being constexpr, the array is complete before any start-up code runs, so even the constructor of
// a global object in another source file can ask for a built-in screen.
constexpr auto kPanelConfig = MakePanelConfig();

// A screen that came through Add. It has no place in kNames, so its name travels with its
// settings.
struct AddedScreen {
    // A copy of what Add was given, so the caller's object may go away afterwards. GetUIConfig
    // returns the address of this copy.
    UIPanelConfig config;
    // Owns its characters, since the name is put together at run time. ScreenName returns a view
    // into this string, which therefore must not change once the screen is in the map.
    std::string name;
};

// Sorted by id, which is also the order in which AllScreens lists these screens. A std::map leaves
// its elements where they are when others are inserted, so the configs and names handed out
// earlier stay valid while further screens are added. Nothing in these functions erases an
// element; code that did would have to deal with the pointers and views already given out.
std::map<EUIResID, AddedScreen>& AddedScreens()
{
    // Made at the first call and not at program start, so Add also works from the constructor of a
    // global object, whatever the order in which source files are initialised.
    static std::map<EUIResID, AddedScreen> screens;
    return screens;
}

}

// Puts the class named by `screenClass` on the node and returns it as a screen. The result is null
// when the class is not known or is no UIBasicPanel, so a caller has to test it before use.
Maybe<UIBasicPanel> UIPanelConfig::AddComponent(Node& node) const
{
    // The class is a name in the table and no C++ type, so a misspelt one compiles and is first
    // noticed here. Asking before node.Add leaves the node as it was when the name is unknown.
    if (!ComponentTable::Instance().Find(screenClass)) {
        return nullptr;
    }
    // Add returns a general component. The dynamic_cast yields null for a class that does not
    // derive from UIBasicPanel, where a static_cast would hand out a wrong pointer.
    return dynamic_cast<UIBasicPanel*>(node.Add(screenClass).Get());
}

namespace UIConfig {

// True for the ids that have a slot in kPanelConfig, 0 to UIID_End - 1. The cast covers the lower
// bound as well: -1 becomes 4294967295 with a 32-bit unsigned and fails the one comparison. True
// does not mean that the screen has a config, and an id that came through Add gives false.
bool vaildRID(EUIResID resID) { return static_cast<unsigned>(resID) < UIID_End; }

// The settings of a screen, or null when it has none: the id is out of range, has no row, or is
// held back by the audit switch. The pointer leads to the stored config itself, either a row of
// kScreens or an element of AddedScreens, and the caller does not own it.
Maybe<const UIPanelConfig> GetUIConfig(EUIResID resID)
{
    // Asked first because these ids fail vaildRID below and would otherwise come out as null. For
    // a built-in id the search finds nothing and the array decides. The audit switch has no effect
    // on a screen found here.
    if (const auto added = AddedScreens().find(resID); added != AddedScreens().end()) {
        return &added->second.config;
    }
    // With APPLE_AUDIT set, these two screens count as not there, although their rows exist. As
    // AllScreens asks through this function, they drop out of its list as well, while ScreenName
    // and FindScreen go on knowing them.
    const bool audited = GameDefines::APPLE_AUDIT && (resID == UIID_How || resID == UIID_AllShops);
    // vaildRID has to stand first: the index is used only when it holds, so an id that is negative
    // or too large never reaches the array.
    return vaildRID(resID) && !audited ? kPanelConfig[static_cast<size_t>(resID)] : nullptr;
}

// The name for logs and for FindScreen. It answers for any value, also one without a config, so
// error messages can use it freely. Add relies on the question mark as the sign that an id is
// still free; another text for unknown ids has to be changed there too.
std::string_view ScreenName(EUIResID resID)
{
    if (const auto added = AddedScreens().find(resID); added != AddedScreens().end()) {
        // A view into the stored string and not a temporary. It stays valid because the map does
        // not move its elements.
        return added->second.name;
    }
    // Less or equal, unlike vaildRID, since kNames has an entry for UIID_End as well. An id one
    // above UIID_End, or a negative one, which the cast turns into a large number, gives the
    // question mark.
    return static_cast<unsigned>(resID) <= UIID_End ? kNames[resID] : std::string_view("?");
}

// The reverse of ScreenName, with exact spelling and case. A result says only that the name is
// known: UIID_Begin, UIID_End and ids without a row are found too, so GetUIConfig still has to be
// asked before the screen is used. The search goes through the lists one by one, which suits a
// rare lookup better than one in each frame.
std::optional<EUIResID> FindScreen(std::string_view name)
{
    if (const auto known = std::ranges::find(kNames, name); known != std::end(kNames)) {
        // The distance from the first entry is the id, because kNames is in the order of the enum.
        // For "UIID_ChooseMode" it is 5, the value for which ScreenName returns that same name.
        return static_cast<EUIResID>(known - std::begin(kNames));
    }
    // The map is sorted by id and not by name, so each added screen is compared in turn. If two of
    // them had the same name, the one with the lower id would be returned.
    for (const auto& [id, screen] : AddedScreens()) {
        if (screen.name == name) {
            return id;
        }
    }
    // An empty optional and not some reserved id, because every value from 0 to UIID_End is itself
    // the answer to a name.
    return std::nullopt;
}

// Takes in a screen that the enum does not have. Its id must lie outside 0 to UIID_End and be
// unused. The first screen to take an id keeps it: a later call with the same id changes nothing,
// even if its settings differ, and is logged only if the name differs.
void Add(const UIPanelConfig& screen)
{
    // The name is the layout's with everything up to the first underscore replaced: "UI_Bag" gives
    // "UIID_Bag". Folders are not cut off, so "Event/UI_LimitEvent/UI_Star" gives
    // "UIID_LimitEvent/UI_Star". Without an underscore, find returns npos, and npos + 1 wraps to
    // 0, so the whole layout name follows the prefix.
    const std::string name = "UIID_" + std::string(screen._res_name.substr(screen._res_name.find('_') + 1));
    // The question mark comes back only for an id that is neither in kNames nor added before. A
    // stored name cannot be mistaken for it, since it begins with "UIID_".
    if (ScreenName(screen._resID) == "?") {
        // operator[] first makes an empty entry and the assignment then fills it, so UIPanelConfig
        // has to stay default constructible.
        AddedScreens()[screen._resID] = { screen, name };
    } else if (ScreenName(screen._resID) != name) {
        // Two screens claim one id. The message gives the newcomer first and then the holder,
        // which stays in place. The same name again is taken as a repeated call and passes
        // silently.
        Log::Error("{0} has the id of {1}", name, ScreenName(screen._resID));
    }
}

// The ids for which GetUIConfig has settings at the time of the call: the built-in ones in the
// order of the enum, then the added ones by rising id. The list is built anew each time, so a
// screen added later appears only in a later call.
std::vector<EUIResID> AllScreens()
{
    std::vector<EUIResID> screens;
    // UIID_Begin and UIID_End only mark the ends of the enum and are left out. The counter is an
    // int because an enum has no ++ of its own, hence the casts below.
    for (int id = UIID_Begin + 1; id < UIID_End; ++id) {
        // Leaves out ids that have a name but no row, such as UIID_SplashCabinet, and those the
        // audit switch holds back.
        if (GetUIConfig(static_cast<EUIResID>(id))) {
            screens.push_back(static_cast<EUIResID>(id));
        }
    }
    // No id can come up twice: Add refuses ids up to UIID_End, so the loop above has not met
    // these.
    for (const auto& [id, screen] : AddedScreens()) {
        screens.push_back(id);
    }
    return screens;
}

}
