/*
 * Plays through the bag: using, selling, decomposing, breaking and compounding goods, buying
 * cells, and the letters that hold what doesn't fit. Tests mostly open the bag, pick a tab, tap a
 * cell by its item id and compare what is owned before and after. Piles are counted with Owned and
 * single pieces of gear with Pieces or AllPieces. RefusedOnce runs an action twice, first against
 * a server that refuses it, to show that a refusal costs nothing and leaves the screen usable.
 * Many expected numbers rest on a veteran starting with 200 of an item.
 */
#include "core/player/PlayerBag.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/SocialRecords.h"
#include "core/player/StageRecords.h"
#include "core/player/UnitData.h"
#include "engine/object/Node.h"
#include "features/items/BreakSets.h"
#include "features/items/GoodRules.h"
#include "net/requests/UnitRequests.h"
#include "screens/items/UI_NewItemTip.h"
#include "screens/items/bag/BuyGrid.h"
#include "screens/items/bag/SoulUsePanel.h"
#include "settings/Animals.h"
#include "standin/Rules.h"
#include "standin/items/bag/Gear.h"
#include "standin/room/Units.h"
#include "tables/room/ItemTables.h"
#include "tests/journey/Journey.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIBasicPanel.h"
#include "ui/kit/Price.h"
#include "util/goods/Awards.h"

class BagJourney : public Journey {
protected:
    static constexpr int kGoldenScarf = 16501, kFineScarf = 16401, kGreenScarf = 16201, kGearGift = 615503;
    static constexpr int kGearBox = 615501, kScrap = 615505, kWalnut = 306001;

    static int64_t Owned(int item) { return Kit::Owned(item); }
    static int Pieces(int item)
    {
        // Each piece of gear is an entry of its own in the list, so entries are counted and not
        // amounts.
        return static_cast<int>(std::ranges::count_if(
            PlayerBag::Instance().goodList, [=](const auto& good) { return good->itemId == item; }));
    }
    static size_t AllPieces() { return GoodRules::SortedGoods(PackType::Equipment, 0).size(); }
    void Give(int item, int count)
    {
        OnServer([=](Player& him) { Rewards::Give(him, { { item, count } }); });
        // Lets the news of the gift reach the client, so that callers can read or tap it right
        // away.
        Settle();
    }
    void TapCell(int item)
    {
        const std::string cell = Format("ItemsPanle/{0}", item);
        // A cell outside the visible part can't be tapped, so the list is moved to it first.
        ScrollTo("ItemsPanle", cell);
        Tap(cell);
    }
    void DismissRewards()
    {
        WaitFor("UI_Get");
        // Taps at each check until the window is gone, since one tap could come while it is still
        // opening.
        WaitUntil("the rewards go", [this] {
            TapAt({ 0, -330 });
            return !Shows("UI_Get");
        });
    }
    /// First in vain, then for real.
    void RefusedOnce(int action, const std::function<void()>& attempt, const std::function<int64_t()>& measure)
    {
        const int64_t before = measure();
        const int asked = Asked(action);
        Refuse(action);
        attempt();
        AnswerAgain();
        // Exactly one request went out. This shows that the attempt reached the server, as an
        // unchanged measure alone could also mean that a tap missed.
        EXPECT_EQ(Asked(action), asked + 1);
        EXPECT_EQ(measure(), before);
        attempt();
        EXPECT_NE(measure(), before);
    }
};

TEST_F(BagJourney, AChoiceGiftGivesWhatWasPickedAndAllIsStillThereAfterARestart)
{
    StartAsVeteran();
    Tap("BT_Bag");
    Shot("bag");
    Tap("BT_Consumption");
    RefusedOnce(
        2550,
        [&] {
            TapCell(kGearGift);
            Tap("BT_Add");
            Shot("bag-item");
            Tap("BT_Use");
            Tap("金手套");
            Shot("bag-gift");
            Tap("BT_OK");
        },
        [] { return Owned(kGearGift); });
    // Two were used, because BT_Add raises the amount from 1 to 2. The refused try took none of
    // the 200.
    EXPECT_EQ(Owned(kGearGift), 198);
    EXPECT_EQ(Pieces(kGoldenScarf + 1), 3);
    Restart();
    EXPECT_EQ(Pieces(kGoldenScarf + 1), 3);
}

TEST_F(BagJourney, ScrapsAndBoxesBecomePieces)
{
    StartAsVeteran();
    Give(kScrap, 5);
    Open(PackView);
    Tap("BT_Consumption");
    TapCell(kScrap);
    // 200 and the 5 given, with 20 needed for a piece.
    EXPECT_EQ(Read("LB_Have"), "205/20");
    Tap("BT_Use");
    EXPECT_EQ(Owned(kScrap), 5);
    // 205 scraps make 10 pieces and leave 5. The eleventh scarf was there before.
    EXPECT_EQ(Pieces(kGoldenScarf), 11);
    DismissRewards();

    const size_t before = AllPieces();
    TapCell(kGearBox);
    Tap("BT_Max");
    Tap("BT_Use");
    EXPECT_TRUE(Says("一次最多用60个"));
    // The most that can be chosen is 60, though 200 boxes are there, and each box gives one piece.
    EXPECT_EQ(AllPieces(), before + 60);
}

TEST_F(BagJourney, WhatAFullBagCantHoldWaitsInALetterUntilThereAreMoreCells)
{
    StartAsVeteran();
    const auto pieces = static_cast<int>(AllPieces());
    // Leaves exactly one cell free. The restart makes the client read the new number.
    OnServer([=](Player& him) { him.Set("OwnEquipmentGrid", pieces + 1); });
    Restart();
    Open(PackView);
    Tap("BT_Consumption");
    TapCell(kGearBox);
    Tap("BT_Add");
    Tap("BT_Add");
    Tap("BT_Use");
    WaitFor("UI_Get");
    EXPECT_TRUE(Says("放不下的在邮件里"));
    // Three boxes were used, one and two added. One piece takes the free cell and the other two go
    // into the letter.
    EXPECT_EQ(Owned(kGearBox), 197);
    EXPECT_EQ(AllPieces(), pieces + 1u);
    DismissRewards();
    GoHome();

    Tap("BT_Mail");
    Tap("背包满了");
    Shot("bag-full-letter");
    Tap("mail_detail/BT_Get");
    // While the bag is full the letter keeps its contents, so they can still be fetched after the
    // purchase of cells.
    EXPECT_TRUE(Says("背包剩余格子不足"));
    GoHome();
    Open(PackView);
    Shot("bag-full");
    Tap("BT_AddGrid");
    Tap("确定");
    GoHome();
    Tap("BT_Mail");
    Tap("背包满了");
    Tap("mail_detail/BT_Get");
    // The one that fitted and the two from the letter.
    EXPECT_EQ(AllPieces(), pieces + 3u);
}

TEST_F(BagJourney, WhatIsBeyondTheCellsShowsOnceThereAreMore)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.Set("OwnStoneGrid", 7); });
    Restart();
    Open(PackView);
    Tap("BT_Stone");
    // Only as many gems as there are cells are shown, though he owns more kinds. Buying cells
    // brings the others into view without a restart.
    EXPECT_EQ(Count("ItemsPanle/FR_Good"), 7);
    Tap("BT_AddGrid");
    Tap("确定");
    EXPECT_GT(Count("ItemsPanle/FR_Good"), 7);
    EXPECT_FALSE(Shows("BT_AddGrid")) << "there is no kind of gem left for more";
}

TEST_F(BagJourney, GearThatDoesntFitComesAFewPiecesAtATime)
{
    constexpr int kMostPieces = 3;
    StartAsVeteran();
    // The count is taken on the client when the lambda is made, before the server runs it. As many
    // cells as pieces means a full bag.
    OnServer([pieces = static_cast<int>(AllPieces())](Player& him) { him.Set("OwnEquipmentGrid", pieces); });
    Give(kGoldenScarf, 7);
    Restart();
    int waiting = 0;
    for (const auto& mail : PlayerSocial::Instance().GetMails(false)) {
        for (const auto& reward : mail->mailRewards) {
            waiting += reward.itemID == kGoldenScarf ? reward.count : 0;
            // Holds for other rewards without looking at their count. Seven scarves have to be
            // split, for example into 3, 3 and 1.
            EXPECT_TRUE(reward.itemID != kGoldenScarf || reward.count <= kMostPieces);
        }
    }
    EXPECT_EQ(waiting, 7);
}

TEST_F(BagJourney, ALetterThatFillsTheLastCellsLeavesNothingInTheMail)
{
    StartAsVeteran();
    const auto pieces = static_cast<int>(AllPieces());
    OnServer([=](Player& him) { him.Set("OwnEquipmentGrid", pieces); });
    Give(kGoldenScarf, 2);
    // Room for just the two pieces in the letter, the border case: filling the last cell must not
    // count as an overflow.
    OnServer([=](Player& him) { him.Set("OwnEquipmentGrid", pieces + 2); });
    Restart();
    Tap("BT_Mail");
    Tap("背包满了");
    Tap("mail_detail/BT_Get");
    WaitFor("UI_Get");
    EXPECT_EQ(AllPieces(), pieces + 2u);
    EXPECT_FALSE(Says("放不下的在邮件里"));
}

TEST_F(BagJourney, SellingAndBuyingCells)
{
    StartAsVeteran();
    Open(PackView);
    Tap("BT_Material");
    // Read before both deals, because each is checked against the purse as it was at the start.
    const int64_t diamonds = Owned(Kit::kDiamonds), gold = Owned(Kit::kGold);
    RefusedOnce(
        2308,
        [&] {
            Tap("BT_AddGrid");
            Tap("确定");
        },
        [] { return Util::GetPackGridNum(4); });
    EXPECT_EQ(Util::GetPackGridNum(4), 350);
    // Charged once, although the purchase was tried twice.
    EXPECT_EQ(Owned(Kit::kDiamonds), diamonds - 400);

    int64_t shown = 0;
    RefusedOnce(
        2307,
        [&] {
            TapCell(GoodRules::kWashStone);
            Type("LB_Input", "999");
            // The typed 999 is cut down to what he owns and then lowered by ten, so ten stones
            // stay behind.
            Tap("BT_Minus10");
            // Read before the sale, while the panel still shows the price. The value of the
            // second, successful run remains.
            shown = NumberOr(Read("LB_Cost"));
            Tap("BT_Sell");
        },
        [] { return Owned(GoodRules::kWashStone); });
    EXPECT_EQ(Owned(GoodRules::kWashStone), 10);
    EXPECT_EQ(Owned(Kit::kGold), gold + shown);
}

TEST_F(BagJourney, AToyIsPutUpForSaleWhereItsButtonLeads)
{
    constexpr int kBall = 85021;
    StartAsVeteran();
    const int64_t balls = Owned(kBall);
    Open(PackView);
    Tap("BT_Material");
    TapCell(kBall);
    Tap("BT_Sell");
    EXPECT_EQ(Top(), UIID_ExchangeShop);
    Wait(0.5f);
    Shot("bag-to-market");
    Tap("FR_Package/铃铛球");
    Tap("BT_Put");
    // Some balls have left the bag for the market. How many is left open.
    EXPECT_LT(Owned(kBall), balls);
}

TEST_F(BagJourney, DecomposingSparesWhatIsWornAndPaysWhatItShowed)
{
    StartAsVeteran();
    Open(PackView);
    // Puts one green scarf on an animal first, so that the choice of all green pieces below meets
    // one that is worn.
    TapCell(kGreenScarf);
    Tap("BtnOn");
    Shot("bag-wearers");
    Tap("BT_Equip");
    Tap("BT_BreakDown");
    Tap("BT_Green");
    // A gift of something unrelated, only to make goods change while pieces are chosen.
    Give(kWalnut, 1);
    Tap("BT_BreakDown2");
    EXPECT_TRUE(Says("没有可分解的物品")) << "news of goods empties the choice";
    Tap("BT_Green");
    Tap("BT_Green");
    Tap("BT_Choose");
    Tap("FR_SortList/0");
    // Adds a golden piece by hand to the green ones, which is why the question warns of rare
    // equipment.
    TapCell(kGoldenScarf);
    Shot("bag-decompose");
    const int64_t stones = Owned(GoodRules::kWhetstone);
    const size_t before = AllPieces();
    RefusedOnce(
        2307,
        [&] {
            Tap("BT_BreakDown2");
            EXPECT_TRUE(Shows("Rare_Equipment"));
            EXPECT_TRUE(Says("x19"));
            Shot("bag-decompose-ask");
            Tap("BT_Confirm");
        },
        AllPieces);
    EXPECT_EQ(AllPieces(), before - 8);
    // The one that is worn has stayed, though all green pieces were chosen.
    EXPECT_EQ(Pieces(kGreenScarf), 1);
    EXPECT_EQ(Owned(GoodRules::kWhetstone), stones + 190);
}

TEST_F(BagJourney, APieceMovesFromOneWearerToAnother)
{
    StartAsVeteran();
    Open(PackView);
    TapCell(kGoldenScarf);
    Shot("bag-piece");
    Tap("BtnOn");
    Tap("BT_Equip");
    // The pointer is kept over both changes. The wearer is read from the same object each time, so
    // the client has to update the piece in place.
    const Ptr<GoodData> scarf = GoodRules::SortedGoods(PackType::Equipment, 0).front();
    const int first = scarf->unitTypeId;
    // Zero means that nobody wears it. Without this check the comparison below would pass even if
    // the first equipping had failed.
    ASSERT_NE(first, 0);
    TapCell(kGoldenScarf);
    Tap("BtnChange");
    Tap("BT_Equip");
    const int second = scarf->unitTypeId;
    EXPECT_NE(second, first);
    // After the restart the client's records come from the server, so this shows that the server
    // moved the piece too.
    Restart();
    EXPECT_TRUE(PlayerUnits::Instance()._newActorDic.Get(first)->equipList->empty());
    EXPECT_EQ(PlayerUnits::Instance()._newActorDic.Get(second)->equipList->size(), 1u);
}

TEST_F(BagJourney, BreakingKeepsTheStrongestPieceAndGivesStonesBack)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        // The level is declared with the loop and falls by one with each fine scarf: 5, 4, 3 and
        // so on. Each piece is pushed, so that the client knows the levels before the panel opens.
        for (int level = 5; Gear::Piece & piece : Gear::All(him)) {
            if (piece.itemId == kFineScarf) {
                piece.strongLevel = level--;
                Gear::Push(him, piece, Gear::Strengthened);
            }
        }
    });
    const int64_t stones = Owned(GoodRules::kWhetstone);
    Open(PackView);
    Tap("BT_BreakUp");
    Tap("Targets/1");
    Shot("bag-break");
    RefusedOnce(
        2685,
        [&] {
            Tap("BT_Break");
            Tap("确定");
        },
        [] { return Pieces(kFineScarf); });
    const BreakSets sets = BreakSets::OfBag();
    EXPECT_EQ(sets.GetBreakSetInfo(1, 4, 1)->curGoodList.at(0)->strongLevel, 5);
    EXPECT_EQ(sets.GetBreakSetInfo(1, 4, 0)->curGoodList.at(0)->strongLevel, 4);
    // Levels 5 and 4 are kept. Those of levels 3, 2 and 1 are used up and give back one stone for
    // each level, 6 in all.
    EXPECT_EQ(Owned(GoodRules::kWhetstone), stones + 1 + 2 + 3);
}

TEST_F(BagJourney, OneKeyBreaksAPartAndThenAllParts)
{
    StartAsVeteran();
    Open(PackView);
    Tap("BT_BreakUp");
    Tap("BT_BreakOneKey");
    // The first button works on the part that is shown, so part 1 has nothing left to break while
    // part 2 still has. The other button then does the rest.
    EXPECT_EQ(BreakSets::OfBag().CountReachable(1), 0);
    EXPECT_GT(BreakSets::OfBag().CountReachable(2), 0);
    Wait(1);
    Shot("bag-broken");
    TapAt({ 0, -300 });
    Tap("BT_OneKey");
    EXPECT_EQ(BreakSets::OfBag().FirstReachablePart(), 0);
}

TEST_F(BagJourney, OneKeyKeepsThePieceWithTheBestExtras)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        // Each scarf gets a different roll, 10 percent, then 11, 12 and so on, so that the best
        // one is known.
        for (int percent = 10; Gear::Piece & piece : Gear::All(him)) {
            if (piece.itemId == kFineScarf) {
                piece.rolls = { { .attribute = 1, .percent = percent++ } };
            }
        }
    });
    const int scarves = Pieces(kFineScarf);
    Open(PackView);
    Tap("BT_BreakUp");
    Tap("BT_BreakOneKey");
    WaitUntil("the scarves break", [=] { return Pieces(kFineScarf) < scarves; });
    OnServer([=](Player& him) {
        int best = 0;
        for (const Gear::Piece& piece : Gear::All(him)) {
            // Only scarves that have been broken count, the others enter with 0.
            best = std::max(best, piece.itemId == kFineScarf && piece.breakLevel > 0 ? piece.rolls.at(0).percent : 0);
        }
        // With n scarves the last roll is 10 + n - 1, so 5 scarves would give 14. That piece must
        // be among the broken ones and not among those used up.
        EXPECT_EQ(best, 10 + scarves - 1);
    });
}

TEST_F(BagJourney, GemsCompoundOneOrAllAndABlessingIsBoughtAndOpened)
{
    StartAsVeteran();
    Open(PackView);
    Tap("BT_Stone");
    Shot("bag-gems");
    TapCell(kWalnut);
    RefusedOnce(2438, [&] { Tap("BT_Make"); }, [] { return Owned(kWalnut); });
    EXPECT_TRUE(Says("本次合成成功1次，失败0次"));
    // Two walnuts make one of the next kind, which rises from 200 to 201.
    EXPECT_EQ(Owned(kWalnut + 1), 201);
    Shot("bag-compound");
    Tap("BT_Toggle");
    Tap("BT_Make");
    EXPECT_EQ(Owned(kWalnut), 0);
    // The 198 walnuts that were left make 99 more: 201 + 99 = 300.
    EXPECT_EQ(Owned(kWalnut + 1), 300);

    Tap("BT_Wish");
    Tap("普通祝福/BT_Cost");
    Tap("BT_Open");
    Shot("bag-blessings");
    Tap("FR_GemWish/SP_Close");
    Tap("FR_GemMake/SP_Close");
    TapCell(kWalnut + 2);
    EXPECT_EQ(Read("LB_RatioBase"), "成功率90%");
    EXPECT_EQ(Read("LB_RatioAdd"), "+10%");
    const int64_t gems = Owned(kWalnut + 2);
    Tap("BT_Make");
    EXPECT_LT(Owned(kWalnut + 2), gems);
    // Ten tries at two gems each are the most the blessing covers.
    EXPECT_GE(Owned(kWalnut + 2), gems - 20) << "no try goes on without the blessing, which helps ten times";
}

TEST_F(BagJourney, SoulsGoToAUnitThatLacksThem)
{
    constexpr int kLion = Animals::Type(Species::Lion), kSoul = 81128;
    StartAsVeteran();
    OnServer([](Player& him) {
        ActionParam& lion = *Units::Find(him, Units::Animal, kLion);
        // Without pieces and at level 5 the lion surely lacks souls for its next level. The push
        // brings the changed record to the client.
        lion.Set("pieceCount", 0);
        lion.Set("level", 5);
        Units::Push(him, Units::Animal, lion);
    });
    Open(PackView);
    Tap("BT_Consumption");
    TapCell(kSoul);
    Tap("BT_Use");
    const auto& animals = PlayerUnits::Instance()._newActorDic;
    // The rows are named by position and not by id, so the lion's place in the list of animals has
    // to be counted.
    Tap(Format("Right/{0}", std::distance(animals.begin(), std::ranges::find_if(animals, [](const auto& each) {
        return each.key == kLion;
    }))));
    Shot("bag-soul");
    EXPECT_TRUE(Says("升到6级"));
    Tap("BT_Make");
    EXPECT_FALSE(Shows("FR_SoulUse"));
    EXPECT_EQ(SoulUsePanel::CheckUnitLevelParam(*animals.Get(kLion), 5)->lacking, 0);
}

/// Some ids stand for hours of a resource, and their description for an amount.
TEST_F(BagJourney, GiftsAreDescribedByTheirOwnWords)
{
    StartAsVeteran();
    for (const DataItem& item : TableItem::Instance().Values()) {
        if (item.itemtype == GoodRules::kSelectableGift) {
            // The text must come back unchanged. Any other answer means that the id of the gift
            // was taken for hours of a resource.
            EXPECT_EQ(Util::ConvertToTimeItemDes("own", static_cast<int>(item.id), 1), "own") << item.id;
        }
    }
}

TEST_F(BagJourney, AParcelLiesInTheBagAndAFriendBoxTellsHowManyPiecesMakeAHero)
{
    constexpr int kParcel = 2291532, kFriendBox = 270011, kStone = 81118;
    StartAsNewcomer();
    Give(kParcel, 1);
    Give(kFriendBox, 1);
    Open(PackView);
    Tap("BT_Consumption");
    TapCell(kParcel);
    Tap("BT_Use");
    DismissRewards();
    // A newcomer starts without any, so the 20 all come from the parcel.
    EXPECT_EQ(Owned(kStone), 20);
    TapCell(kFriendBox);
    Tap("BT_Use");
    EXPECT_EQ(Read("Candidates/[0]/LB_Progress"), "0/60");
}

TEST_F(BagJourney, WhateverPilesUpLiesInTheBag)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        constexpr int kPiecesOfUnits[] = { 18, 26 }, kClothes = 79, kDecorations = 220;
        constexpr int kOnlyShown[] = { 0, 205, 206, 221, 228 }; // points and the like, which nobody is given
        const Answers& answers = him.realm.answers;
        for (const DataItem& item : Rules::Rows<TableItem>()) {
            // An item passes if its type or id is kept somewhere other than the bag, if it is a
            // package or if it is only shown. Any other type has to belong to one of the four
            // tabs, or nobody could find it.
            const bool hasItsOwnPage = answers.goodsOfType.Contains(item.itemtype)
                || answers.goodsOfItem.Contains(static_cast<int>(item.id)) || item.isPackage
                || std::ranges::count(kPiecesOfUnits, item.itemtype) > 0 || item.itemtype == kClothes
                || item.itemtype == kDecorations || std::ranges::count(kOnlyShown, item.itemtype) > 0;
            const std::array tabs { PackType::Equipment, PackType::Stone, PackType::Consumption, PackType::Material };
            EXPECT_TRUE(hasItsOwnPage
                || std::ranges::any_of(tabs, [&](PackType tab) { return GoodRules::IsIn(tab, item.itemtype); }))
                << item.id << " is nowhere to be found";
        }
    });
}

TEST_F(BagJourney, WhatIsUsedElsewhereLeadsThere)
{
    constexpr std::pair<int, EUIResID> kPlaces[]
        = { { 90001, UIID_VipNew }, { 81131, UIID_ShopNew }, { 81148, UUID_Zillionaire }, { 81150, UUID_Zillionaire } };
    StartAsVeteran({ .day = 52 });
    for (const auto& [item, place] : kPlaces) {
        Open(PackView);
        Tap("BT_Consumption");
        TapCell(item);
        Tap("BT_Use");
        // The id is printed because one loop covers all places.
        EXPECT_EQ(Top(), place) << item;
        GoHome();
    }
}

TEST_F(BagJourney, APressThatCantBeServedSaysWhy)
{
    constexpr int kSummonTicket = 81131, kSweepCard = 615526, kToy = 85021, kCoupon = 900001;
    StartAsNewcomer();
    for (const int item : { kSummonTicket, kSweepCard, kToy, kCoupon }) {
        Give(item, 1);
    }
    Open(PackView);
    Tap("BT_Consumption");
    for (const auto& [item, words] : { std::pair(kSummonTicket, "13级开放英雄召唤"),
             std::pair(kSweepCard, "在关卡5三星通关之后才能使用突破扫荡卡") }) {
        TapCell(item);
        Tap("BT_Use");
        EXPECT_TRUE(Says(words));
        // A refusal with words must not use up the item.
        EXPECT_EQ(Owned(item), 1);
    }
    Tap("BT_Material");
    TapCell(kToy);
    Tap("BT_Sell");
    EXPECT_EQ(Top(), UIID_How) << "which tells how to get on";
    Tap("FR_Item_Detail/SP_Close");
    Tap("UI_How/BT_Close");
    TapCell(kCoupon);
    EXPECT_EQ(Read("LB_Have"), "1");
    EXPECT_FALSE(Shows("BT_Use") || Shows("BT_Sell")) << "it is spent where things are paid for";
    Shot("bag-coupon");
}

TEST_F(BagJourney, NewItemsAreOfferedInTurnAndOneThatIsGoneIsSkipped)
{
    constexpr int kSummonLesson = 6600;
    StartAsVeteran();
    // The box comes twice but is offered once: after its offer is cancelled, the scraps are next.
    for (const int item : { kGearBox, kGearGift, kGearBox, kScrap }) {
        UI_NewItemTip::GetNewItem(item, 1);
    }
    // All 200 are taken away after the gift has joined the queue, so its turn has to be passed
    // over.
    OnServer([](Player& him) { Rewards::Take(him, { { kGearGift, 200 } }); });
    UI_NewItemTip::Show();
    Wait(2);
    Shot("bag-offer");
    EXPECT_EQ(Read("LB_Itemname"), "装备箱");
    // The offer proposes everything he owns and not just the one that was new.
    EXPECT_EQ(Read("FR_Use(Clone)/LB_Input"), "200");
    Tap("BT_More");
    Wait(1);
    Shot("bag-offer-below");
    Tap("FR_More/BT_Close");
    Open(UIID_Mail);
    EXPECT_FALSE(Shows("FR_Use(Clone)/BT_Okay")) << "it is seen only at home";
    GoHome();
    NewbeeGuide::Instance().TriggerReplayGuide(kSummonLesson, true);
    Wait(1);
    EXPECT_TRUE(Shows("FR_Step/Finger") && !Shows("FR_Use(Clone)/BT_Okay")) << "it lies on the shop's button";
    // The lesson has to end first, since the offer stays hidden while the finger is shown.
    NewbeeGuide::Instance().EndGuideBigStep();
    Tap("FR_Use(Clone)/BT_Cancel");
    EXPECT_EQ(Read("LB_Itemname"), "金围巾碎布");
    // An empty amount must neither use anything nor close the offer.
    Type("FR_Use(Clone)/LB_Input", "");
    Tap("FR_Use(Clone)/BT_Okay");
    EXPECT_EQ(Read("FR_Use(Clone)/LB_Input"), "") << "none is used";
    Tap("FR_Use(Clone)/BT_Max");
    Tap("FR_Use(Clone)/BT_Okay");
    // All 200 scraps are used, which at 20 a piece leaves none over.
    EXPECT_EQ(Owned(kScrap), 0);
    EXPECT_FALSE(Shows("LB_Itemname"));
}

TEST_F(BagJourney, ThingsThatAreUsedUpBecomeWhatTheyPromise)
{
    const struct {
        int item;
        std::vector<int> oneOf;
        // What three uses give together: one piece each from the first, 20 each from the second
        // and 2 each from the third.
        int count;
    } uses[] = { { 615521, { 50001, 50002, 50003, 50009, 50011, 50017 }, 3 }, { 615525, { 80002 }, 60 },
        { 615526, { 81118 }, 6 } };
    StartAsVeteran();
    for (const auto& use : uses) {
        // Sums up all candidates, because which of the six is given isn't known beforehand.
        const auto held
            = [&] { return std::transform_reduce(use.oneOf.begin(), use.oneOf.end(), int64_t(), std::plus(), Owned); };
        const int64_t before = held();
        NetManager::RequestUseCostTypeItem(use.item, 3, {});
        Settle();
        DismissRewards();
        EXPECT_EQ(held() - before, use.count) << use.item;
        // 200 less the three that were used.
        EXPECT_EQ(Owned(use.item), 197);
    }
}

TEST_F(BagJourney, TheFrameOfMoreCellsOnlyTellsTheirPrice)
{
    StartAsVeteran();
    Open(PackView);
    // Shows the frame directly, with 10 cells and a price of 50. The panel that holds it is found
    // by going up from the list of items.
    Kit::PageOf<BuyGrid>(At("ItemsPanle").GetAbove<UIBasicPanel>()->GetNode(), "BuyGrid").Show(10, 50);
    EXPECT_EQ(Read("BuyGrid/FR_Question"), "开启10个格子需要消耗50");
    Wait(1);
    Shot("bag-buy-cells");
    Tap("BuyGrid/BT_Confirm");
    EXPECT_FALSE(Shows("BuyGrid"));
    // Confirming closes the frame but sends no purchase. That is left to whoever shows it.
    EXPECT_EQ(Asked(2308), 0);
}
