/*
 * Fills the home screen's widget fields from one table of layout paths. Regions pairs each field
 * with a path below a region, and Find walks the table once for the given screen, storing what it
 * finds in the fields. Code that uses the fields has to run after Find.
 */
#include "screens/home/MainWidgets.h"

namespace {

using M = MainWidgets;

// Ties one field to one node. For BT_Mail in the region an_top_left/FR_Buttons, the full path is
// an_top_left/FR_Buttons/BT_Mail, and the view ends up in tMailButton.
struct Place {
    // A pointer to a member names the field without an object, so one static table can serve every
    // MainWidgets. The compiler checks that the field exists and is a View.
    View M::* widget;
    // Paths are plain text that the compiler can't check: a node renamed or moved in the layout
    // needs the same change here.
    const char* path; // below its region
};
// Groups widgets under a common parent, so that the shared part of the path is written and looked
// up once. Regions may lie inside each other: FR_Horizontal is a widget of an_top_right and also
// the region of its own tags.
struct Region {
    const char* path;
    std::vector<Place> places;
};

const std::vector<Region>& Regions()
{
    // Built on the first call and kept until the program ends, so the reference that is returned
    // stays valid. A new widget needs an entry here besides its field, or Find leaves the field
    // untouched. The paths tell where the doors hang before HomeDrawer moves any: BT_Lead,
    // BT_Beast, BT_MagicStone, BT_SoulPower and BT_PVP are listed at their home places, not under
    // FR_More/Doors.
    static const std::vector<Region> regions = {
        { "an_top_left",
            { { &M::tPlayerHead, "FR_Head" }, { &M::BT_Vip, "FR_Head/BT_Vip" },
                { &M::tPassivityLeft, "passivityLeft" } } },
        { "an_top_left/FR_Buttons",
            { { &M::UserBuffBtn, "BT_Ability" }, { &M::UserBuffSeedBtn, "BT_SeedPack" },
                { &M::tSetButton, "BT_Setting" }, { &M::tMailButton, "BT_Mail" }, { &M::tMoreButton, "BT_More" },
                { &M::tHowButton, "BT_How" } } },
        { "an_top_left/FR_LeftEvents",
            { { &M::tNextUnlockButton, "BT_NextUnlock" }, { &M::tUnlockButton, "BT_Unlock" },
                { &M::tGVGButton, "BT_GVG" }, { &M::tAllShopsBtn, "BT_AllShops" } } },
        { "an_top_right",
            { { &M::tWealthParent, "WealthParent" }, { &M::tVisitLeaveBtn, "FR_FriendButtons" },
                { &M::tPassivityRight, "FR_Buttons/passivityRight" },
                { &M::tHorizontalGrid, "HorizontalPanel/FR_Horizontal" },
                { &M::tVerticalGrid, "VerticalPanel/FR_Vertical" } } },
        { "an_top_right/HorizontalPanel/FR_Horizontal",
            { { &M::tHorizontalSwitch, "BT_SwitchOpen" }, { &M::_btn_UserToken, "BT_UserToken" },
                { &M::tRankButton, "BT_Rank" }, { &M::tLogButton, "BT_Diary" }, { &M::tFirstPayButton, "BT_FirstPay" },
                { &M::tSignInButton, "BT_SignIn" }, { &M::tCompeButton, "BT_Competition" },
                { &M::tMissionButton, "BT_Mission" }, { &M::tMissionFinger, "BT_Mission/Finger" },
                { &M::tDragGetButton, "BT_CollectNewBee" }, { &M::tEventButton, "BT_Event" },
                { &M::BT_Event_dengjijijing, "BT_Event_dengjijijing" },
                { &M::tPurchaseRebateParent, "BT_EventPurchase1" }, { &M::tLeiJiChongZhi, "BT_EventAddup" },
                { &M::tZhanXing, "BT_Star" }, { &M::_purchasePopBtn, "BT_EventPurchasePopup" },
                { &M::tBookPower, "BT_BookPower" }, { &M::tStarPower, "BT_StarPower" },
                { &M::tPropPower, "BT_PropPower" }, { &M::tWeaponPower, "BT_WeaponPower" },
                { &M::tBeastPower, "BT_BeastPower" }, { &M::tWish, "BT_Wish" }, { &M::BT_Month, "BT_Month" },
                { &M::BT_LimitheroChest, "BT_LimitHero" }, { &M::BT_Spring, "BT_SpringFestival" },
                { &M::BT_MouthSign, "BT_MouthSign" }, { &M::BT_LimitActiity, "BT_LimitEvent" },
                { &M::BT_Forest, "BT_Forest" }, { &M::BT_QQGame, "BT_QQGame" }, { &M::BT_QQVip, "BT_QQVip" } } },
        { "an_top_right/VerticalPanel/FR_Vertical",
            { { &M::tShopButton, "BT_Shop" }, { &M::tNewbeeDayButton, "BT_NewbeeTarget" } } },
        { "an_center/FR_More/Doors",
            { { &M::tTVButton, "BT_Replay" }, { &M::tGradeButton, "BT_Grade" }, { &M::tTreasureCallButton, "BT_Draw" },
                { &M::tWishShopButton, "BT_WishShop" }, { &M::tBadgePool, "BT_RunesDraw" },
                { &M::tBoneButton, "BT_Bone" }, { &M::tExchangeshupButton, "BT_ExchangeShop" },
                { &M::tWorldSpeed, "BT_Speed" }, { &M::tDailyFirstButton, "BT_DailyFirst" }, { &M::tAds, "BT_Ad" },
                { &M::tPiggyButton, "BT_Piggy" }, { &M::BT_Question, "BT_Question" } } },
        { "an_bottom_left/LeftBottomButtonsPanel",
            { { &M::tFriendButton, "ButtonGrid/BT_Friend" }, { &M::tGuildButton, "ButtonGrid/BT_Guild" },
                { &M::tArenaButton, "ButtonGrid/BT_PVP" }, { &M::_tChestParent, "FR_Chests" },
                { &M::tChestFinger, "ChestFinger" } } },
        { "an_bottom_right",
            { { &M::tMyRoomButton, "FR_Buttons/BT_Room" }, { &M::tBagButton, "FR_Buttons/BT_Bag" },
                { &M::tBookButton, "FR_Buttons/BT_Book" }, { &M::tRoleButton, "FR_Buttons/BT_Lead" },
                { &M::tMagicStoneButton, "FR_Buttons/BT_MagicStone" }, { &M::tBeastButton, "FR_Buttons/BT_Beast" },
                { &M::tSoulBtn, "FR_Buttons/BT_SoulPower" }, { &M::tBattleButton, "BT_New" },
                { &M::tBattleFinger, "BT_New/Finger" } } },
        { "an_center/bg_parent/ScrollView", { { &M::tScrollView, "" }, { &M::collectionFinger, "CollectionFinger" } } },
        { "an_center/bg_parent/ScrollView/ScrollViewScaleCtrl",
            { { &M::tPetsParent, "Pets" }, { &M::tDecoration, "Panel/FR_Decoration" },
                { &M::tDragContainer, "Panel/MainBgPanel" },
                { &M::tHonorButton, "Panel/FR_Decoration/dianshiji/FR_HonorRank" },
                { &M::tHonorRankParent, "Panel/FR_Decoration/dianshiji/FR_HonorRank/FR_ShowScreen/grid" },
                { &M::tPetRaiseBtns, "FR_Raise" }, { &M::tSpeedUp, "SpeedUp" } } },
        { "an_center",
            { { &M::tFRMainFast, "FR_NoticeList" }, { &M::BT_GoldGet, "FR_NoticeList/gird/BT_GoldGet" },
                { &M::_tOpenChest, "Fr_OpenChest" }, { &M::tCollectTip, "FR_CollectTip" },
                { &M::tPetMoneyMake, "FR_PetList" }, { &M::tPetdetailInfoNew, "FR_InfoNew" },
                { &M::tPetdetailLike, "FR_InfoNew/FR_Functions" }, { &M::tFRPetWater, "FR_PetWater" },
                { &M::tFRPetFood, "FR_PetFood" }, { &M::tMore, "FR_More" } } },
        { "an_left", { { &M::tVisitFriendParent, "FR_Friend" } } },
    };
    return regions;
}

}

// Belongs before HomeDrawer's Bind, which on narrow displays takes five of these doors away from
// the parents that the table names. Calling it again overwrites every listed field with views of
// the given screen.
void MainWidgets::Find(View screen)
{
    for (const Region& region : Regions()) {
        // Each region is looked up from the screen itself and not from the region before it, so
        // the order of the table doesn't matter.
        const View parent = screen[region.path];
        for (const Place& place : region.places) {
            // The member pointer picks the field of this object, so the loop needs no code for
            // single widgets. If two entries named the same field, the later one would win.
            this->*place.widget = parent[place.path];
        }
    }
}
