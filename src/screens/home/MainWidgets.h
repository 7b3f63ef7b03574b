#pragma once

#include "engine/object/Node.h"

/// The parts of the home screen that its code moves, shows or hides. The strip of events hangs at the top right,
/// the column of shops below it, friends and chests are at the lower left, collections and the battle
/// button at the lower right, and in the middle lies the yard.
struct MainWidgets {
    void Find(Node& screen);

    // top left
    Ref<Node> tPlayerHead, BT_Vip;
    Ref<Node> UserBuffBtn, UserBuffSeedBtn, tSetButton, tMailButton, tTVButton, tHowButton, tAds, BT_Question,
        tPassivityLeft;
    Ref<Node> tNextUnlockButton, tUnlockButton, tPiggyButton, tAllShopsBtn, tGradeButton;
    Ref<Node> tWorldSpeed, tDailyFirstButton;

    // top right
    Ref<Node> tWealthParent, tVisitLeaveBtn, tPassivityRight;
    Ref<Node> tHorizontalGrid, tHorizontalSwitch;
    Ref<Node> _btn_UserToken, tRankButton, tLogButton, tFirstPayButton, tSignInButton, tCompeButton, tMissionButton,
        tMissionFinger, tDragGetButton, tEventButton, BT_Event_dengjijijing, tPurchaseRebateParent, tLeiJiChongZhi,
        tZhanXing, _purchasePopBtn, tBookPower, tStarPower, tPropPower, tWeaponPower, tBeastPower, tWish, BT_Month,
        BT_LimitheroChest, BT_Spring, BT_MouthSign, BT_LimitActiity, BT_Forest, BT_QQGame, BT_QQVip;
    Ref<Node> tVerticalGrid;
    Ref<Node> tShopButton, tNewbeeDayButton, tWishShopButton, tTreasureCallButton, tBadgePool;

    // bottom left
    Ref<Node> tFriendButton, tGuildButton, tGVGButton, tArenaButton, tBoneButton, tExchangeshupButton;
    Ref<Node> _tChestParent, tChestFinger;

    // bottom right
    Ref<Node> tMyRoomButton, tBagButton, tBookButton, tRoleButton, tMagicStoneButton, tBeastButton, tSoulBtn;
    Ref<Node> tBattleButton, tBattleFinger;

    // the yard
    Ref<Node> tScrollView, tPetsParent, tDecoration, tDragContainer, collectionFinger, tHonorButton, tHonorRankParent,
        tPetRaiseBtns, tSpeedUp;

    // the middle
    Ref<Node> tFRMainFast, BT_GoldGet, _tOpenChest, tCollectTip, tCollectAwardParent, tPetMoneyMake, tPetdetailInfoNew,
        tPetdetailLike, tFRPetWater, tFRPetFood;

    // left
    Ref<Node> tVisitFriendParent;
};
