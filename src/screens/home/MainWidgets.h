#pragma once

#include "ui/kit/View.h"

/// The parts of the home screen that its code moves, shows or hides. The strip of events hangs at the top right,
/// the shop below it, friends and chests are at the lower left, collections and the battle
/// button at the lower right, and in the middle lies the yard.
struct MainWidgets {
    void Find(View screen);

    // top left
    View tPlayerHead, BT_Vip;
    View UserBuffBtn, UserBuffSeedBtn, tSetButton, tMailButton, tMoreButton, tHowButton, tPassivityLeft;
    View tNextUnlockButton, tUnlockButton, tAllShopsBtn, tGVGButton;

    // behind the button "More"
    View tMore;
    View tTVButton, tGradeButton, tTreasureCallButton, tWishShopButton, tBadgePool, tBoneButton, tExchangeshupButton,
        tWorldSpeed, tPiggyButton, tDailyFirstButton, tAds, BT_Question;

    // top right
    View tWealthParent, tVisitLeaveBtn, tPassivityRight;
    View tHorizontalGrid, tHorizontalSwitch;
    View _btn_UserToken, tRankButton, tLogButton, tFirstPayButton, tSignInButton, tCompeButton, tMissionButton,
        tMissionFinger, tDragGetButton, tEventButton, BT_Event_dengjijijing, tPurchaseRebateParent, tLeiJiChongZhi,
        tZhanXing, _purchasePopBtn, tBookPower, tStarPower, tPropPower, tWeaponPower, tBeastPower, tWish, BT_Month,
        BT_LimitheroChest, BT_Spring, BT_MouthSign, BT_LimitActiity, BT_Forest, BT_QQGame, BT_QQVip;
    View tVerticalGrid;
    View tShopButton, tNewbeeDayButton;

    // bottom left
    View tFriendButton, tGuildButton, tArenaButton;
    View _tChestParent, tChestFinger;

    // bottom right
    View tMyRoomButton, tBagButton, tBookButton, tRoleButton, tMagicStoneButton, tBeastButton, tSoulBtn;
    View tBattleButton, tBattleFinger;

    // the yard
    View tScrollView, tPetsParent, tDecoration, tDragContainer, collectionFinger, tHonorButton, tHonorRankParent,
        tPetRaiseBtns, tSpeedUp;

    // the middle
    View tFRMainFast, BT_GoldGet, _tOpenChest, tCollectTip, tPetMoneyMake, tPetdetailInfoNew, tPetdetailLike,
        tFRPetWater, tFRPetFood;

    // left
    View tVisitFriendParent;
};
