/*
 * Drives the equipment screens of a unit as a player would, by taps and long presses on named
 * nodes, and then compares labels, messages, request counts and the player's data. The fixture
 * opens the page for one lion, and its helpers look the worn gear up afresh, so they follow a
 * piece that has been exchanged. OnServer prepares states that taps alone would reach slowly, with
 * the result pushed to the client before the page is used again. Refuse and AnswerAgain enclose an
 * action whose request is to fail, which shows that a refusal changes nothing. A page has to be
 * opened before any of the gear helpers is used.
 */
#include "core/player/PlayerBag.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "features/items/GoodRules.h"
#include "net/requests/UnitRequests.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/equipment/EquipmentPage.h"
#include "screens/room/formation/RoomPlan.h"
#include "screens/room/unit/UnitDetail.h"
#include "settings/Animals.h"
#include "standin/items/bag/Gear.h"
#include "tables/room/EquipmentTables.h"
#include "tests/journey/Journey.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Price.h"

class EquipmentJourney : public Journey {
protected:
    static constexpr int kLion = Animals::Type(Species::Lion), kFineScarf = 16401;

    // Both pointers are dereferenced unchecked, so the lion must be owned and the start must have
    // run. The list is fetched anew at each call and is the live one, not a copy.
    static GoodList& Worn() { return *PlayerUnits::Instance()._newActorDic.Get(kLion)->equipList; }
    // Whatever is worn in part 1, not one fixed item. A piece must be worn there, so call it only
    // after BT_Carry or a choice from the list. After an exchange it yields the new piece; save
    // the uid or score first if the old one is still needed.
    static GoodData& Scarf() { return *GoodRules::GetEquipByPart(Worn(), 1); }
    void OpenPage(const Departure& departure = {})
    {
        StartAsVeteran(departure);
        Open(UIID_MyRoomNew);
        // Goes from a node of the room to the page that holds it and opens the unit's detail
        // directly, so no test here depends on where the lion stands.
        At("FR_Tree").GetAbove<UI_MyroomNew>()->Detail().Open({ kLion }, UnitDetail::kEquipmentTab);
    }
    EquipmentPage& ThePage() { return *At("Animal_Equip").GetAbove<EquipmentPage>(); }
    // Needs the page open and a piece in the first slot. Tab 0 leads to strengthening, 1 to the
    // wash and 2 to the gems.
    void OpenScarf(int tab)
    {
        Tap("Animal_Equip/1/EquipSP");
        Shot("equip-card");
        Tap("Equipment_Detail/BT_Strength");
        Tap(Format("TypeList/{0}", tab));
    }
};

TEST_F(EquipmentJourney, OneKeyWearsTheBestAndAHeldButtonSendsOneRequest)
{
    OpenPage();
    // The first try is refused and must leave the lion bare; the same tap then succeeds once
    // answers are back.
    Refuse(2304);
    Tap("BT_Carry");
    EXPECT_TRUE(Worn().empty());
    AnswerAgain();
    Tap("BT_Carry");
    ASSERT_EQ(Worn().size(), 4u);
    Tap("BT_Carry");
    EXPECT_TRUE(Says("背包里没有更好的装备"));
    EXPECT_EQ(Asked(2304), 3) << "locks go with it";

    const int64_t stones = Kit::Owned(GoodRules::kWhetstone);
    Refuse(2305);
    Hold("Animal_Equip/1/BT_Strong", 1.1f);
    // A refused hold must leave the level where it was, even if the button counted up while it was
    // pressed.
    EXPECT_EQ(Read("Animal_Equip/1/EquipStrongLevel"), "强化 0/60");
    AnswerAgain();
    Hold("Animal_Equip/1/BT_Strong", 1.1f);
    // Two holds make two requests, the refused one included. The answered one alone brings three
    // levels, so a hold is sent as one sum and not level by level.
    EXPECT_EQ(Asked(2305), 2);
    EXPECT_EQ(Scarf().strongLevel, 3);
    Tap("Animal_Equip/1/BT_Strong");
    // Step n costs n stones: the hold paid 1 + 2 + 3 and the tap 4, ten in all. The count was
    // taken before the refused hold, so that one must have cost nothing.
    EXPECT_EQ(Kit::Owned(GoodRules::kWhetstone), stones - (1 + 2 + 3 + 4));

    // The first round unticks the box and cancels, so the question returns. The second leaves the
    // box ticked and cancels, which still changes no level. The third tap then has no dialog to
    // answer and upgrades at once, from 4 to 10.
    Tap("BT_UpgradeAll");
    Tap("Fr_OkayCancel/BT_Toggle");
    Tap("Fr_OkayCancel/BT_Cancel");
    Tap("BT_UpgradeAll");
    Tap("Fr_OkayCancel/BT_Cancel");
    EXPECT_EQ(Scarf().strongLevel, 4) << "who has unticked the box is asked again";
    Tap("BT_UpgradeAll");
    EXPECT_EQ(Scarf().strongLevel, 10) << "and nobody else";
    Wait(6);
    Shot("equip");
    Tap("BT_TotalValue");
    Shot("equip-total");
    // The level must survive a restart, so it cannot have lived only in the running client.
    Restart();
    EXPECT_EQ(Scarf().strongLevel, 10);
}

TEST_F(EquipmentJourney, WithoutAPieceNothingComesOffOrGrows)
{
    OpenPage();
    Tap("BT_Unload");
    EXPECT_TRUE(Says("还没有穿装备"));
    Tap("BT_UpgradeAll");
    Tap("Fr_OkayCancel/BT_Okay");
    EXPECT_TRUE(Says("没有可锻造的装备"));
    // Even the confirmed upgrade must end in the client, without a request, when nothing is worn.
    EXPECT_EQ(Asked(2305), 0);
    // Empties the client's own list only; the server still has the goods. The slot then finds
    // nothing to offer for its part.
    PlayerBag::Instance().goodList.clear();
    Tap("Animal_Equip/EquipList/1");
    Shot("equip-none");
    EXPECT_TRUE(Says("背包里没有这个部位的装备"));
}

TEST_F(EquipmentJourney, GearOfThePlayersLevelTellsItsNextPriceButGrowsNoMore)
{
    OpenPage();
    Tap("BT_Carry");
    OnServer([](Player& him) {
        Rewards::Give(him, { { Rewards::kGold, 1'000'000 }, { Gear::kWhetstone, 10'000 } });
        Gear::Piece& scarf = Gear::Get(him, Scarf().uid);
        // Two levels below the cap leave room for exactly two steps. With a player at level 50 the
        // scarf starts at 48 and has to stop at 50.
        scarf.strongLevel = him.Level() - 2;
        Gear::Push(him, scarf, Gear::Strengthened);
    });
    // In the first test 1.1 seconds gave three levels, so 3 seconds would run past the cap if
    // nothing stopped it.
    Hold("Animal_Equip/1/BT_Strong", 3);
    EXPECT_EQ(Scarf().strongLevel, PlayerLevel::Instance().Level);
    EXPECT_TRUE(Shows("Animal_Equip/1/SP_CoinBg"));
    EXPECT_FALSE(Shows("Animal_Equip/1/BT_Strong/SP_RedNotice"));
    Shot("equip-at-limit");
    OpenScarf(0);
    EXPECT_TRUE(Shows("Pg_Strength/Down"));
    Shot("strength-at-limit");
    Tap("Pg_Strength/BT_Strength");
    EXPECT_TRUE(Says("不能超过你的等级"));
    // The one request belongs to the hold. The tap in the forge is turned down before anything is
    // sent.
    EXPECT_EQ(Asked(2305), 1);
}

TEST_F(EquipmentJourney, CoinsAreNamedFirstWhenNoPieceCanBePaid)
{
    constexpr int kCoins = 80001;
    OpenPage();
    Tap("BT_Carry");
    // One step on the first piece makes its next one dearer than that of the others, which is what
    // sets the coins short for it alone.
    Tap("Animal_Equip/1/BT_Strong");
    OnServer([](Player& him) { // enough for the other pieces, but without stones
        // Taking the count less 150 leaves exactly 150 coins: of 1000, 850 go.
        Rewards::Take(him, { { kCoins, static_cast<int>(Rewards::Count(him, kCoins)) - 150 } });
        Rewards::Take(him, { { GoodRules::kWhetstone, static_cast<int>(Rewards::Count(him, GoodRules::kWhetstone)) } });
    });
    // The refusal below is decided without a request, so the client must know the reduced amounts
    // before the tap.
    Settle();
    Tap("BT_UpgradeAll");
    Tap("Fr_OkayCancel/BT_Okay");
    EXPECT_TRUE(Says("金币不够了"));
    EXPECT_EQ(Asked(2305), 1);
}

TEST_F(EquipmentJourney, APieceHasOnePowerInTheListOnItsCardAndInTheForge)
{
    OpenPage();
    const RoomUnit lion { kLion };
    // Taken before anything is worn; the same object is asked again after the choice and then
    // counts the piece in.
    const int bare = lion.Power();
    Tap("Animal_Equip/EquipList/1");
    const std::string power = Read("Equipment_Choose/grid/[2]/LB_Score");
    Tap("Equipment_Choose/grid/[2]/BT_Choose");
    // This label shows the gain of the whole unit, while the three places compared with the text
    // saved above show the piece's own score.
    EXPECT_EQ(Read("FR_Power/LB_Des"), ToText(lion.Power() - bare));
    Tap("Animal_Equip/1/EquipSP");
    EXPECT_EQ(Read("Equipment_Detail/LB_ScoreName"), power);
    Tap("Equipment_Detail/BT_Strength");
    EXPECT_EQ(Read("Pg_Strength/LB_Power"), power);
    EXPECT_EQ(Read("Pg_Strength/Equip/LB_EX"), "+0");
}

TEST_F(EquipmentJourney, AReplacementInheritsTheStrengtheningAndBreaksThrough)
{
    OpenPage();
    Tap("BT_Carry");
    Tap("Animal_Equip/1/BT_Strong");
    // Scarf() will mean the new piece after the exchange, so the old one can be found again only
    // by this uid.
    const int old = Scarf().uid;
    Tap("Animal_Equip/1/EquipSP");
    Tap("BT_Exchange");
    Tap("妙围巾/BT_Choose");
    // The level moves and is not copied: the new scarf has the 1 and the old one falls back to 0.
    EXPECT_EQ(Scarf().strongLevel, 1);
    EXPECT_EQ(GoodRules::FindByUid(old)->strongLevel, 0);

    Refuse(2621);
    Tap("Animal_Equip/1/BT_Break");
    EXPECT_EQ(Scarf().breakLevel, 0);
    AnswerAgain();
    const int score = Scarf().score;
    Tap("Animal_Equip/1/BT_Break");
    EXPECT_EQ(Scarf().breakLevel, 1);
    EXPECT_GT(Scarf().score, score);
    Wait(1);
    TapAt({ 0, -300 }); // the celebration goes
    Tap("Animal_Equip/1/EquipSP");
    Tap("BT_Exchange");
    Shot("equip-choose");
}

TEST_F(EquipmentJourney, AWashKeepsTheLockedAttributeAndPaysWhatItShows)
{
    constexpr int kSaveFormation = 2003;
    OpenPage();
    Tap("BT_Carry");
    // Leaves so few stones that one paid wash brings them down to 1. The next wash then has to be
    // paid in diamonds.
    OnServer([](Player& him) { Rewards::Take(him, { { Gear::kWashStone, 194 } }); });
    OpenScarf(1);
    // A copy, because the piece itself changes when the wash is accepted.
    const PropertyData locked = Scarf().baseProperty.at(0);
    Tap("Before/Sp_Unlock[0]");
    Tap("Toggle0");
    const int64_t diamonds = Kit::Owned(Kit::kDiamonds);
    Refuse(2305);
    Tap("BT_Wash");
    AnswerAgain();
    Tap("BT_Wash");
    EXPECT_EQ(Kit::Owned(GoodRules::kWashStone), 1);
    EXPECT_GT(NumberOr(Read("After/LB_Power")), 0);
    EXPECT_TRUE(Shows("RMBSprite"));
    Shot("equip-wash");
    Tap("BT_Wash");
    // The baseline was taken before the refused wash, so 150 is the price of the last wash alone;
    // the refused one and the one paid with stones took no diamonds.
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds - 150);

    // Copied before the replacement, to compare the offer with what the piece has afterwards.
    // Three different ids in the set mean that no attribute is offered twice.
    const std::vector<PropertyData> offered = Scarf().proWashProperty;
    EXPECT_EQ((std::set { offered.at(0).id, offered.at(1).id, offered.at(2).id }).size(), 3u);
    const int sent = Asked(kSaveFormation);
    Tap("BT_Replace");
    Tap("确定");
    // Only a rise is asked for, so the number of these requests is left open.
    EXPECT_GT(Asked(kSaveFormation), sent);
    EXPECT_EQ(Scarf().baseProperty[0].value, locked.value);
    EXPECT_EQ(Scarf().baseProperty[2].value, offered.at(2).value);
    Tap("Before/Sp_Unlock[0]");
    Tap("Before/Sp_Unlock[0]");
    const int asked = Asked(2305);
    Tap("BT_Wash");
    // After two more taps on the locks a wash must send nothing, so the count taken just before
    // the tap stands still.
    EXPECT_EQ(Asked(2305), asked);
}

TEST_F(EquipmentJourney, NoPieceGivesAnAttributeTwice)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        // Without any gear the loop would pass having checked nothing.
        ASSERT_FALSE(Gear::All(him).empty());
        for (const Gear::Piece& piece : Gear::All(him)) {
            // The set starts with the main attribute, so a roll that repeats it fails as well as
            // two equal rolls. With main 7 and rolls 2 and 7, the second insert returns false.
            std::set<int> given { piece.Row().main_Base.at(0) };
            for (const Gear::Roll& roll : piece.rolls) {
                EXPECT_TRUE(given.insert(roll.attribute).second) << piece.itemId;
            }
        }
    });
}

TEST_F(EquipmentJourney, AGemIsInlaidCompoundedInItsSlotAndTakenOut)
{
    // A gem has one number in the slot and another in the bag. One level up adds 1 to both: 3002
    // in the slot, 303002 in the bag.
    constexpr int kMint = 3001, kMintItem = 303001;
    OpenPage();
    Tap("BT_Carry");
    OpenScarf(2);
    Tap("Cast/EquipList/1");
    EXPECT_TRUE(Shows("Pg_Iniay")) << "it is chosen already";
    Tap("TypeList/0");
    Tap("Pg_Strength/BT_Strength");
    Wait(6);
    Shot("equip-strength");
    Tap("TypeList/2");
    // The same taps run twice, refused first, so the slot must still hold 0 before it takes the
    // mint.
    for (const bool refused : { true, false }) {
        refused ? Refuse(2437) : AnswerAgain();
        Tap("FR_Empty/AddGem");
        Shot("equip-gem-list");
        ScrollTo("Gem_Choose/ScrollView", "薄荷1级");
        Tap("薄荷1级/BT_Choose");
        EXPECT_EQ(Scarf().gemList.at(0), refused ? 0 : kMint);
    }
    Shot("equip-inlay");
    Tap("Compound");
    Tap("BT_Make");
    EXPECT_EQ(Scarf().gemList[0], kMint + 1);
    EXPECT_EQ(Kit::Owned(kMintItem), 198);
    Wait(2);
    Shot("equip-compound");
    Tap("FR_GemMake/SP_Close");
    Tap("Disboard");
    // The gem was compounded inside the slot, so the higher one comes back to the bag and not the
    // mint that went in.
    EXPECT_EQ(Kit::Owned(kMintItem + 1), 201);
    Tap("gemCombinationBtn");
    Shot("equip-combinations");
}

TEST_F(EquipmentJourney, GemsCanFollowIntoAReplacement)
{
    constexpr int kMint = 3001;
    OpenPage();
    Tap("BT_Carry");
    OnServer([](Player& him) {
        Gear::Piece& scarf = Gear::Get(him, Scarf().uid);
        // Set directly on the server, so the scarf carries a gem without a visit to the gem page.
        scarf.gems[0] = kMint;
        Gear::Push(him, scarf, Gear::Gems);
    });
    // There is nothing to move before the exchange; the same question turns true only once the new
    // scarf is on.
    EXPECT_FALSE(ThePage().IsShowTipsChangeGem());
    Tap("Animal_Equip/1/EquipSP");
    Tap("BT_Exchange");
    Tap("妙围巾/BT_Choose");
    EXPECT_TRUE(ThePage().IsShowTipsChangeGem());
    ThePage().CheckChangeEquipGem();
    Settle();
    EXPECT_EQ(Asked(2479), 1);
    EXPECT_EQ(Scarf().gemList.at(0), kMint);
}

TEST_F(EquipmentJourney, AsManySparesAreTickedAsABreakTakes)
{
    OpenPage();
    OnServer([](Player& him) { Rewards::Give(him, { { kFineScarf, 2 } }); });
    Settle();
    const GoodList& goods = PlayerBag::Instance().goodList;
    // The search result is dereferenced at once, so the pushed scarves must have arrived, hence
    // the Settle above.
    ThePage().ShowEquipBreakUI(*std::ranges::find(goods, kFineScarf, [](const auto& good) { return good->itemId; }));
    Tap("FR_Break/BT_Break");
    EXPECT_TRUE(Says("选中的装备不足"));
    // Four taps go past what the break takes, so one of them meets the message that enough are
    // chosen.
    for (int spare = 0; spare < 4; ++spare) {
        Tap(Format("Spares/{0}", spare));
    }
    EXPECT_TRUE(Says("选中的装备已足够"));
    Shot("equip-spares");
    Tap("FR_Break/BT_Break");
    EXPECT_FALSE(Shows("FR_Break"));
}

TEST_F(EquipmentJourney, ABoardWearsItsOwnPartsAndGrowsStronger)
{
    StartAsVeteran();
    Tap("BT_Room");
    Tap("FR_Tree/Board_16");
    Tap("tempInfoObj/BT_Info");
    Shot("room-plain-board");
    EXPECT_FALSE(Shows("FR_UpGrade_1"));
    Tap("FR_Arrow/SP_Arrow_Right"); // to the first of those who grow
    EXPECT_TRUE(Shows("FR_UpGrade_1"));
    Tap("FR_DetailInfo/SP_Close");
    Tap("FR_Buttons/3");
    Drag("grid_unLock/[0]", "FR_Tree/Board_16");
    // Relies on the board just placed being the last in the plan.
    const RoomUnit board = RoomPlan::Units().back();
    const int power = board.Power();
    Tap("FR_Tree/Board_16");
    Tap("tempInfoObj/BT_Upgrade");
    Shot("room-board");
    EXPECT_TRUE(Shows("FR_Rope_HP"));
    EXPECT_FALSE(Shows("FR_Animal_HP"));
    Tap("TabContainer/1");
    Tap("BT_Carry");
    const GoodList& worn = *board.Owned()->equipList;
    ASSERT_EQ(worn.size(), 4u);
    // Part numbers above kPartsPerUnit belong to boards, so a piece for an animal here would fail.
    EXPECT_TRUE(std::ranges::all_of(worn, [](const auto& piece) { return piece->part() > GoodRules::kPartsPerUnit; }));
    EXPECT_GT(board.Power(), power);
    OpenScarf(0);
    EXPECT_FALSE(Shows("FR_Arrow"));
    Open(UIID_Event); // to buy what he lacks
    // The forge must still be there after another screen has lain over it, as long as the gear is
    // worn.
    UIFactory::Instance().PopGamePanel(UIID_Event);
    Wait(1);
    EXPECT_TRUE(Shows("Cast"));
    Open(UIID_Event);
    // Strips the board by an empty list while the forge is covered, so that the forge finds its
    // piece gone on its return and gives way to the detail.
    NetManager::RequestUpdataEquipList(board.typeId, "", false);
    Settle();
    UIFactory::Instance().PopGamePanel(UIID_Event);
    Wait(1);
    EXPECT_FALSE(Shows("Cast")) << "the unit wears nothing any more";
    EXPECT_TRUE(Shows("FR_Arrow"));
}

TEST_F(EquipmentJourney, InEnglishAllComesOffAgain)
{
    OpenPage({ .english = true });
    Tap("BT_Carry");
    Tap("Animal_Equip/1/BT_Strong");
    Wait(6);
    Shot("en-equip");
    Tap("Animal_Equip/1/EquipSP");
    Shot("en-equip-card");
    Tap("Equipment_Detail/BT_Strength");
    for (const int tab : { 0, 1, 2 }) {
        Tap(Format("TypeList/{0}", tab));
        Shot(Format("en-equip-{0}", tab));
    }
    Tap("Cast/BT_Back");
    Tap("BT_Unload");
    EXPECT_TRUE(Worn().empty());
    Shot("en-equip-bare");
}
