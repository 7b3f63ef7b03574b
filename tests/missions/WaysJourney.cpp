/*
 * Checks that buttons leading elsewhere keep their word: the right screen and page open, the way
 * back works, closed functions say when they open, and promised items are really offered there.
 * The tests walk through the game's own tables instead of fixed lists where they can, so a new row
 * is covered as soon as it is added. Follow does the walking for one row of the guide and
 * ExpectPage judges where it has led. Tests about levels set the client's level directly or the
 * server's with a restart, and go home between steps so that no open screen affects the next one.
 */
#include "core/MissionType.h"
#include "core/player/PlayerLevel.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "features/missions/MissionManager.h"
#include "features/shops/stores/StoreTable.h"
#include "screens/stages/HallBuildings.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "standin/Player.h"
#include "tables/ClientConfigTables.h"
#include "tables/HelpTables.h"
#include "tables/collections/BeastTables.h"
#include "tables/events/DrawTables.h"
#include "tables/missions/MissionTables.h"
#include "tables/missions/ResourceTables.h"
#include "tables/modes/DailyChallengeTables.h"
#include "tables/modes/RescueTables.h"
#include "tables/modes/TrialTables.h"
#include "tables/stages/StageTables.h"
#include "tests/journey/Journey.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIConfig.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/View.h"
#include "util/Jumps.h"
#include "util/Shortcuts.h"
#include "util/battle/BattleStart.h"
#include "util/text/FixedText.h"

#include <map>
#include <set>

/// The buttons that lead somewhere else: "Go", "Where from?", what a poster offers.
class WaysJourney : public Journey {
protected:
    // A name in the table that belongs to no screen makes value() throw, so a misspelt row fails
    // the test instead of being passed over.
    static EUIResID ScreenOf(const DataHow& way) { return UIConfig::FindScreen(way.skipTo).value(); }
    // A way without parameters has page -1, which keeps it apart from page 0, the first one.
    static int PageOf(const DataHow& way) { return way.param.empty() ? -1 : way.param[0]; }

    // Opens the guide for the way's type over the given screen, goes the way, and steps back once.
    // The row is the way's place in the guide's whole list, hidden ways included.
    void Follow(const DataHow& way, int row, EUIResID from)
    {
        SCOPED_TRACE(Format("{0} from {1}", way.id, UIConfig::ScreenName(from)));
        GoHome();
        // Home is already there after GoHome, so it isn't opened a second time.
        if (from != UIID_Main) {
            Open(from);
        }
        auto what = MakePtr<HowOpenParam>();
        what->type = way.type;
        Open(UIID_How, what);
        // The recommended way has a button with another name, and looking for BT_Go in its row
        // would find nothing.
        Tap(Format("UI_How/FR_Method/{0}/{1}", row, way.isBest > 0 ? "BT_BestGo" : "BT_Go"));
        Wait(0.5f);
        EXPECT_EQ(UIConfig::ScreenName(Top()), way.skipTo);
        ExpectPage(way);
        UIFactory::Instance().PopTopUI();
        Settle();
        // One step back leads to the screen the guide was opened from. If the way leads to that
        // very screen, it doesn't lie there twice, and the step back ends at home.
        EXPECT_EQ(Top(), ScreenOf(way) == from ? UIID_Main : from);
    }

private:
    void ExpectPage(const DataHow& way)
    {
        // Each row names something that is visible on that page of that screen. A way whose pair
        // isn't listed is checked for its screen alone.
        static constexpr struct {
            std::string_view screen;
            int page;
            std::string_view sign;
        } kPages[] = {
            { "UIID_AllShops", 0, "an_center_DailyItem" },
            { "UIID_AllShops", 1, "an_center_TrialTower" },
            { "UIID_AllShops", 2, "an_center_Guild" },
            { "UIID_AllShops", 3, "an_center_LeaderWeapon" },
            { "UIID_AllShops", 4, "an_center_GVG" },
            { "UIID_Guild", 3, "GuildBuildPage" },
            { "UIID_Guild", 5, "GuildCombatPage" },
            { "UIID_Guild", 6, "GuildShopPage" },
            { "UIID_MissionAndAchieve", 1, "UI_Mission" },
            { "UIID_MissionAndAchieve", 2, "UI_Achieve" },
            { "UIID_MissionAndAchieve", 3, "UI_MainTarget" },
            { "UIID_Prop", 1, "FR_Chest" },
            { "UIID_ShopNew", 1, "SP_Bottom/1/FR_Selected" },
            { "UIID_ShopNew", 3, "SP_Bottom/3/FR_Selected" },
            { "UIID_ShopNew", 4, "SP_Bottom/4/FR_Selected" },
            { "UIID_StageNew", 1, "Scrollview_Hard" },
            { "UIID_Wish", 1, "FR_Mission" },
            { "UIID_WishShop", 1, "FR_Daily" },
        };
        for (const auto& [screen, page, sign] : kPages) {
            if (way.skipTo == screen && PageOf(way) == page) {
                EXPECT_TRUE(Shows(sign)) << sign;
            }
        }
    }
};

TEST_F(WaysJourney, EveryWayToAThingLeadsToItsPageAndBack)
{
    StartAsVeteran({ .day = 59 });
    // Many things share a way, and each pair of screen and page is followed once, by the first
    // visible way that leads there.
    std::set<std::pair<EUIResID, int>> followed;
    for (const auto& [type, ways] : TableHow::Instance().howDic) {
        for (int row = 0; const DataHow* way : ways) {
            // The order of the two conditions matters: a hidden way must not enter its pair into
            // the set, or a visible one to the same page would never be followed.
            if (way->isHideSkip < 1 && followed.emplace(ScreenOf(*way), PageOf(*way)).second) {
                Follow(*way, row, UIID_Main);
                Follow(*way, row, ScreenOf(*way)); // where its own buttons ask for the guide
            }
            // Counted for ways that are skipped as well, since Follow needs the place in the full
            // list.
            ++row;
        }
    }
}

TEST_F(WaysJourney, AWayHomeLeadsOutOfALostBattle)
{
    StartAsVeteran();
    Util::LoadPVEBattleScene(1);
    LoseBattle();
    // The missions are opened while the lost battle's scene is still there, so the jump has to
    // leave the scene and not just close a screen.
    Open(UIID_MissionAndAchieve);
    MissionManager::Instance().MissionJumpByType(static_cast<int>(MissionType::CollectIdleGold), -1);
    // Both are needed: the loading must be over and home must be on top, or the check of the scene
    // could come too early.
    WaitUntil("home", [this] { return !Util::IsSceneLoading() && Top() == UIID_Main; });
    EXPECT_TRUE(Util::IsMainScene());
}

TEST_F(WaysJourney, WhatIsntOpenYetSaysFromWhen)
{
    StartAsNewcomer();
    // True if the text of any function's unlocking is on the screen. It doesn't tell which
    // function, so the screen must be clear of such words before each try.
    const auto saysWhen = [this] {
        const auto functions = TableUnlockLevel::Instance().Values();
        return std::ranges::any_of(
            functions, [this](const DataUnlockLevel& each) { return Says(Util::WordsOf(each.unlock_des)); });
    };
    std::set<std::string> tried;
    for (const auto& way : TableHow::Instance().Values()) {
        // The name is entered before the unlocking is looked at, so the first way to a screen
        // decides for all: if that one has unlockId 0, later ways to the same screen are passed
        // over.
        if (!tried.insert(way.skipTo).second || way.unlockId == 0) {
            continue;
        }
        SCOPED_TRACE(way.skipTo);
        GoHome();
        // Starting from a screen other than home makes it visible whether the jump has moved on or
        // stayed and shown its words.
        Open(UIID_Mail);
        ASSERT_FALSE(saysWhen());
        Util::SkilCommonFunction(way.skipTo, -1, -1);
        Settle();
        // Either outcome is right, as a newcomer may already enter some of them. What fails is a
        // button that does nothing and says nothing.
        EXPECT_TRUE(Top() == ScreenOf(way) || saysWhen());
        if (Shows("FR_Functionlock(Clone)")) {
            Tap("FR_Functionlock(Clone)/BT_Close");
        }
        Wait(4); // until the words have gone
    }
}

TEST_F(WaysJourney, GoLeadsWhereThePlayerMayEnter)
{
    struct Page {
        const char* name;
        std::function<void()> open;
    };
    const Page pages[] = {
        { "UI_MainTarget", [this] { Util::SkilCommonFunction("UIID_MissionAndAchieve", 3, -1); } },
        { "FR_Detail_20_GouYuZhanLing",
            [this] {
                Open(UIID_Event);
                Tap("FR_Event_20_GouYuZhanLing");
            } },
    };
    StartAsNewcomer();
    // The events are reached by moving the clock 35 days, or 3,024,000 seconds, after the account
    // was made.
    MoveClock(TimeSpan::FromSeconds(35 * 86400.0)); // until the limited events run
    for (const int level : { 20, 35 }) {
        // Set on the server and loaded by the restart, so both sides agree on what is open at this
        // level.
        OnServer([=](Player& him) { him.Set("level", level); });
        Restart();
        for (const Page& page : pages) {
            SCOPED_TRACE(Format("{0} at level {1}", page.name, level));
            page.open();
            const std::string every = Format("{0}/BT_Go", page.name);
            WaitFor(every);
            // The buttons are counted once, and the page is opened anew after each one, so the
            // number i still means the same button in the next round.
            for (int i = 0, count = Count(every); i < count; ++i) {
                const std::string go = Format("{0}[{1}]", every, i);
                const EUIResID here = Top();
                Tap(go);
                Wait(1);
                EXPECT_NE(Top(), here) << go;
                // Leaving the page isn't enough: a notice of a lock or the guide would also be on
                // top, and neither is where the player wanted to go.
                EXPECT_FALSE(Shows("FR_Functionlock(Clone)") || Shows("UI_How")) << go;
                GoHome();
                page.open();
                WaitFor(every);
            }
            GoHome();
        }
    }
}

TEST_F(WaysJourney, ADoorOpensWithTheLevelThatAnnouncesItAndNotBefore)
{
    StartAsNewcomer();
    std::set<int> levels;
    for (const DataUnlockLevel* row : TableUnlockLevel::Instance().GetLevelList()) {
        // Both sides of each threshold are tried: a function that opens at 10 adds 9 and 10. One
        // that opens at 1 adds just 1, as there is no level 0, and the set drops duplicates.
        levels.insert({ std::max(row->unlockParam - 1, 1), row->unlockParam });
    }
    // A door is open when it is shown and no lock is shown on it. Not every door has a lock, hence
    // the optional look-up.
    const auto isOpen = [this](const std::string& door) {
        const View view = View(At("UI_Main"))[door];
        const View lock = view.Optional("Lock");
        return view.Shown() && !lock.Shown();
    };
    const std::map<int, std::string> doors { { UnLockType::Mission, "BT_Mission" }, { UnLockType::Guild, "BT_Guild" },
        { UnLockType::MagicStone, "BT_MagicStone" }, { UnLockType::ExchangeShop, "BT_ExchangeShop" },
        { UnLockType::BoneMarket, "BT_Bone" }, { UnLockType::HonorRank, "FR_HonorRank" },
        { UnLockType::Book, "BT_Book" }, { UnLockType::WorldSpeed, "BT_Speed" },
        { UnLockType::TreasureCall, "BT_Draw" }, { UnLockType::Role, "BT_Lead" }, { UnLockType::Beast, "BT_Beast" },
        { UnLockType::NewbeeTarget, "BT_NewbeeTarget" }, { UnLockType::GVG, "BT_GVG" }, { UnLockType::Arena, "BT_PVP" },
        { UnLockType::WishShop, "BT_WishShop" }, { UnLockType::Grade, "BT_Grade" },
        { UnLockType::UnlockBook, "FR_LeftEvents/BT_Unlock" } };
    for (const int level : levels) {
        // Only the client's level changes, and both of its values are set alike so that no screen
        // reads an old one.
        PlayerLevel::Instance().Level = PlayerLevel::Instance().CurrentLevel = level;
        Open(UIID_NewMode);
        // Gathers the names of all doors that are wrong at this level, so one failure lists them
        // together.
        std::string wrong;
        for (const DataUnlockLevel* row : TableUnlockLevel::Instance().GetLevelList()) {
            const auto building
                = std::ranges::find(kHallBuildings, static_cast<int>(row->id), &HallBuilding::unlockType);
            // Functions without a building are left out by the first condition, which also keeps
            // the end of the list from being read. For one that opens at 10, the lock must show at
            // 9 and be gone at 10.
            if (building != std::end(kHallBuildings)
                && View(At("UI_NewMode"))[building->name]["FR_BuildLocked"].Shown() != (level < row->unlockParam)) {
                wrong += Format(" {0}", building->name);
            }
        }
        // The doors below are on the main screen, which has to be on top and settled with the new
        // level before they are read.
        GoHome();
        Wait(0.2f);
        for (const auto& [function, door] : doors) {
            if (isOpen(door) != (level >= TableUnlockLevel::Instance()[function]->unlockParam)) {
                wrong += " " + door;
            }
        }
        EXPECT_EQ(wrong, "") << "at level " << level;
    }
}

/// Each is asked for by a screen that opens before any way does.
TEST_F(WaysJourney, WhatCantBeHadYetIsExplainedToo)
{
    StartAsNewcomer();
    // The first pair is spelled out so that the type of the list can be deduced; the others may
    // then be written in braces.
    for (const auto& [level, type] :
        { std::pair(4, HowType::RoleClothes), { 5, HowType::BreakStone }, { 9, HowType::MajorSoul } }) {
        PlayerLevel::Instance().Level = level;
        GoHome();
        auto what = MakePtr<HowOpenParam>();
        what->type = type;
        Open(UIID_How, what);
        // At least one way that waits for no unlocking must have its description on the screen, so
        // that the guide isn't empty at this level.
        EXPECT_TRUE(std::ranges::any_of(TableHow::Instance().howDic.Get(type), [this](const DataHow* way) {
            return way->unlockId <= 0 && Says(Util::WordsOf(way->detail));
        })) << type;
        Shot(Format("how-locked-{0}", type));
    }
}

TEST_F(WaysJourney, WhatAWayPromisesIsThere)
{
    StartAsVeteran();
    using Lists = std::vector<IntLists>;
    // Collects one column of a table as lists of rewards. Some columns hold a single reward and
    // some a list of them, so a single one is wrapped in a list of its own and all can be searched
    // alike.
    const auto all = [](const auto& table, auto column) {
        Lists lists;
        for (const auto& row : table.Values()) {
            if constexpr (std::is_same_v<std::remove_cvref_t<decltype(row.*column)>, Ints>) {
                lists.push_back({ row.*column });
            } else {
                lists.push_back(row.*column);
            }
        }
        return lists;
    };
    const auto stages = [](int kind) {
        Lists lists;
        for (const DataStage& stage : TableStage::Instance().Values()) {
            if (stage.stageType == kind) {
                // What a stage gives when it is passed and what it gives over time both count as
                // found there.
                lists.insert(lists.end(), { stage.hang_up_stage_award, stage.pass_stage_award });
            }
        }
        return lists;
    };
    // What can be had at each place, under the same key that a way carries: the name of the screen
    // and the page, with -1 where a way names none.
    std::map<std::pair<std::string, int>, Lists> goods = {
        { { "UIID_MissionAndAchieve", 1 }, all(TableLiveness::Instance(), &DataLiveness::awardList) },
        { { "UIID_MissionAndAchieve", 3 }, all(TableMissionMain::Instance(), &DataMissionMain::missionAward) },
        { { "UIID_StageNew", 0 }, stages(1) },
        { { "UIID_StageNew", 1 }, stages(2) },
        { { "UIID_DailyChallenge", -1 }, all(TableStageDailyChallenge::Instance(), &DataStageDailyChallenge::award) },
        { { "UIID_TrialTower", -1 }, all(TableTrial::Instance(), &DataTrial::sweepAward) },
        { { "UIID_WeaponXunBao", -1 }, all(TableEventXunBao::Instance(), &DataEventXunBao::items) },
        { { "UIID_Prop", 1 }, all(TableMagicStoneMapRewards::Instance(), &DataMagicStoneMapRewards::Reward) },
    };
    // The tower gives rewards from two columns, so these are added to the lists already gathered
    // for it.
    for (const DataTrial& floor : TableTrial::Instance().Values()) {
        goods[{ "UIID_TrialTower", -1 }].push_back(floor.award);
    }
    for (const DataRescueMode& event : TableRescueMode::Instance().Values()) {
        goods[{ "UIID_RescueMode", -1 }].push_back(TableRescueMode::GetAward(event));
    }
    // The place of a store in AllStores is also its page in the shops, so changing that order
    // changes which goods are expected where.
    for (int page = 0; const Store& store : AllStores()) {
        for (const StoreOffer& offer : store.Offers()) {
            goods[{ "UIID_AllShops", page }].push_back({ { offer.item } });
        }
        ++page;
    }
    for (const StoreOffer& offer : AllStores()[static_cast<size_t>(AllShopView::XunBaoShop)].Offers()) {
        goods[{ "UIID_WeaponXunBao", -1 }].push_back({ { offer.item } }); // its shop is there, too
    }
    // Pairs a type of the guide with the item it explains. Two types may share an item, as Soul
    // and MajorSoul do, since each has ways of its own.
    constexpr std::pair<int, int> kThings[] = { { HowType::Seed, 622001 }, { HowType::StrongStone, 81112 },
        { HowType::MagicCrystal, GameDefines::MagicCrystalItemId }, { HowType::Soul, GameDefines::SoulItemId },
        { HowType::BreakStone, GameDefines::BreakStoneId }, { HowType::Gear, GameDefines::GearId },
        { HowType::SecondCD, GameDefines::SecondCDItemId }, { HowType::VIP, 90002 }, { HowType::PrayCoin, 622002 },
        { HowType::HeroChestTicket, GameDefines::HeroCallItemId },
        { HowType::TrialSweep, GameDefines::TrialSweepItemId }, { HowType::RoleClothes, 617002 },
        { HowType::TreasureUpStarProgressStone, 75001 }, { HowType::TreasureUpLevelStone, 76001 },
        { HowType::TreasureUpStarStone, 77001 }, { HowType::GVGCristal, 81144 },
        { HowType::MajorSoul, GameDefines::SoulItemId }, { HowType::XunbaoShopCoin, 81139 },
        { HowType::BeastEgg, 81151 } };
    for (const auto& [type, item] : kThings) {
        const auto ways = TableHow::Instance().howDic.Get(type);
        // A type without any way would otherwise pass unnoticed, because the loop below would have
        // nothing to check.
        EXPECT_FALSE(ways.empty()) << type;
        for (const DataHow* way : ways) {
            const auto there = goods.find({ way->skipTo, std::min(PageOf(*way), 10) });
            const auto holds = [item = item](const IntLists& list) {
                // The first number of a reward is its item. Empty rewards are passed over before
                // that number is read.
                return std::ranges::any_of(list, [=](const Ints& each) { return !each.empty() && each[0] == item; });
            };
            // Places whose goods aren't listed above pass without a check; where they are listed,
            // one matching reward is enough.
            EXPECT_TRUE(there == goods.end() || std::ranges::any_of(there->second, holds)) << way->id;
        }
    }
}
