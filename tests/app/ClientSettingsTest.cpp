/*
 * Checks the client's settings and the values kept on the device: how rows of the configuration
 * table become settings, which ids count as real players, how the channel and the kind of stage
 * are told, and how the password and the guest id survive damage to their key. Most of these live
 * in globals or in stored preferences, so the tests put them back when they end, lest later ones
 * see them changed.
 */
#include "core/Manager.h"
#include "engine/storage/Preferences.h"
#include "net/NetHelper.h"
#include "settings/EquipmentSettings.h"
#include "settings/EventSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "settings/ModeSettings.h"
#include "settings/PlayerSettings.h"
#include "settings/ServiceSettings.h"
#include "settings/ShopSettings.h"
#include "settings/VersionInfo.h"
#include "tables/ClientConfigTables.h"
#include "tables/TableManagement.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

namespace {

class ClientSettings : public testing::Test {
protected:
    ~ClientSettings() override
    {
        // Restores the money rate, by which other settings are multiplied as they are read, and
        // then resets the managers.
        Read("20030\t10");
        ResetAllManagers();
    }
    static void Read(std::string_view rows)
    {
        // Loading fills the table; the second step derives the settings from it.
        LoadText(TableClientConfig::Instance(), rows);
        TableManagement::BeforeInitialize();
    }
};

TEST_F(ClientSettings, ReadsEveryKindOfRow)
{
    // A tab parts key from value. Commas part numbers and semicolons part groups.
    Read("20030\t20\n10056\t7\n20010\t0.25\n11002\t2\n10021\t2\n10134\t5,6\n20162\t9,,30\n20158\t1,2;3;4,5\n"
         "30023\t1,2;;3\n10143\t3,4\n10111\t80001,5,9\n10123\t1,2,3,4,5\n20016\t1,2;0.5;60;80001,5\n20175\t7,8\n"
         "10073\t5,1;10,2\n10090\t1\n30140\t80001,3\n10190\t80001,1;7,2\n10192\t8,1\n20023\t1,x,3");
    using namespace GameDefines;
    // The rate of 20 is used further down: costs of 3 and 4 become 60 and 80.
    EXPECT_EQ(MONEY_RATE, 20);
    EXPECT_EQ(QuikeGameFee, 7);
    EXPECT_FALSE(OPEN_FACEBOOK_LOGIN) << "only 1 turns it on";
    EXPECT_TRUE(IsVideoGiftOpen) << "any number above 0 turns it on";
    EXPECT_EQ(RefreshShopFeeArr, (Ints { 5, 6 }));
    // The empty place in "9,,30" is dropped.
    EXPECT_EQ(WorldBossOpenTimeArr, (Ints { 9, 30 }));
    // Of the three groups in "1,2;3;4,5" the middle one has no second number, and two entries
    // remain.
    EXPECT_EQ(MainUIBaoDiAwardDic_NoPay.Size(), 2u);
    // Here the empty group between the semicolons is kept as an empty list.
    EXPECT_EQ(SelectLimitBoxParam, (IntLists { { 1, 2 }, {}, { 3 } }));
    EXPECT_EQ(EquipWashMoneyCost, (Ints { 60, 80 }));
    // The 5 is multiplied by the rate, and the third number of the row is left out.
    EXPECT_EQ(CreateGuildFeeArr, (Ints { 80001, 100 }));
    // The first four numbers are multiplied by 20, while the last comes out as 0.
    EXPECT_EQ(Piggy1, (Ints { 20, 40, 60, 80, 0 }));
    EXPECT_EQ(LowWishParam.payCost, (Ints { 80001, 5 }));
    // A 0 is put in front of the numbers of the row.
    EXPECT_EQ(GVGUnlockParam, (Ints { 0, 7, 8 }));
    EXPECT_EQ(festivalOnlienAwardList.at(1).onlineMin, 10);
    EXPECT_EQ(FirstPurchaseAwardAniLevel, 5);
    EXPECT_EQ(ArenaAuditionAward, (Ints { 80001, 60 }));
    // The rate applies to the amount of 80001 alone: its 1 becomes 20, while 7 keeps its 2.
    EXPECT_EQ(EventFirstPurchaseAwardList, (std::vector<IntLists> { { { 80001, 20 }, { 7, 2 } }, { { 8, 1 } } }));
    // A number that can't be read counts as 0 and keeps its place.
    EXPECT_EQ(equipInlayUnlock, (Ints { 1, 0, 3 }));
}

TEST_F(ClientSettings, ABadRowLeavesItsSettingAndThoseAfterItAreRead)
{
    Read("10056\t3\n10057\t1\n10106\t1,2\n10134\t1,,2\n20016\t1;2\n10117\t8\n11001\t1,x");
    // Noted after the good rows, because the second reading spoils this setting's row and must
    // leave the value alone.
    const Ints fees = GameDefines::RefreshShopFeeArr;
    Read("10056\tmany\n10134\t3,,4\n10170\t4,5\n11001\t1,x");
    EXPECT_EQ(GameDefines::QuikeGameFee, 3);
    EXPECT_EQ(GameDefines::RefreshShopFeeArr, fees);
    // Its row comes after two bad ones, which shows that reading went on.
    EXPECT_EQ(GameDefines::tokenOpenArr, (Ints { 4, 5 }));
    EXPECT_NE(TableClientConfig::Instance().Errors().find("key 10056"), std::string::npos);
}

TEST(GameDefines, KnowsRealPlayers)
{
    // The ids lie at the edges of the ranges: 1 to 9999 and 100001 to 2000000 are real, as is
    // 2004334. Those in the next list lie just outside.
    for (const int id : { 1, 9999, 100001, 2000000, 2004334 }) {
        EXPECT_TRUE(GameDefines::IsRealPlayer(id)) << id;
    }
    for (const int id : { -5, 0, 10000, 99999, 100000, 2000001, 2004333 }) {
        EXPECT_FALSE(GameDefines::IsRealPlayer(id)) << id;
    }
}

TEST(GameDefines, KeepsThePasswordEnciphered)
{
    const TempFolder folder;
    // Makes the preferences start from the new folder.
    Preferences::Reload();
    GameDefines::SetPassword("mitten12");
    EXPECT_EQ(GameDefines::StoredPassword(), "mitten12");
    EXPECT_EQ(Preferences::GetString("password").find("mitten"), std::string::npos);
    const std::string files[] = { folder / "device.key", folder / "device.key.copy" };
    for (const std::string& file : files) {
        const std::string whole = Files::Read(file).value();
        // The key file is emptied, cut to 16 bytes and overwritten in turn, then removed. The
        // password stays readable because the other file still holds the key. In the second round
        // that other file is the one removed in the first, so reading must have restored it.
        for (const std::string& spoiled : { std::string(), whole.substr(0, 16), std::string(whole.size(), '\0') }) {
            Files::Write(file, spoiled);
            EXPECT_EQ(GameDefines::StoredPassword(), "mitten12") << file;
        }
        Files::Remove(file);
        EXPECT_EQ(GameDefines::StoredPassword(), "mitten12") << file;
    }
    for (const std::string& file : files) {
        Files::Remove(file);
    }
    EXPECT_EQ(GameDefines::StoredPassword(), "") << "another device can't read it";
    Preferences::DeleteAll();
}

TEST(VersionInfo, ChannelFollowsHostThenSwitches)
{
    // The three steps build on one another: the host's channel is 5, the switch makes it 20, and a
    // channel set by name goes before the switch, which is still on.
    EXPECT_EQ(VersionInfo::CurChannel(), 5);
    GameDefines::USING_QUILLET_ONE_SDK = true;
    EXPECT_EQ(VersionInfo::CurChannel(), 20);
    VersionInfo::java_to_accord_cannel = GameDefines::Channels::AppStore;
    EXPECT_EQ(VersionInfo::CurChannel(), 1);
    VersionInfo::java_to_accord_cannel = GameDefines::Channels::NONE;
    GameDefines::USING_QUILLET_ONE_SDK = false;
}

/// The battle configuration, as a fresh process has it again afterwards.
class BattleConfiguration : public testing::Test {
protected:
    ~BattleConfiguration() override
    {
        GameConfige::_gameType = GameType::Rank;
        GameConfige::stageID = 0;
        GameConfige::_specialTypeList.clear();
        ResetAllManagers();
    }
};

TEST_F(BattleConfiguration, TellsKindsOfStages)
{
    GameConfige::_gameType = GameType::Stage_tree;
    struct Case {
        int stage;
        bool newbee, newbeeDuel, pve, practice;
    };
    // The rows lie at the borders of the ranges. Stages 100001 to 100004 are duels for beginners,
    // 100005 is an ordinary stage again, 1000000 is for practice, and 1000001 is for beginners
    // without being a duel.
    constexpr Case cases[] = {
        { 5, false, false, true, false },
        { 100001, true, true, false, false },
        { 100004, true, true, false, false },
        { 100005, false, false, true, false },
        { 1000000, false, false, false, true },
        { 1000001, true, false, false, false },
    };
    for (const Case& c : cases) {
        GameConfige::stageID = c.stage;
        EXPECT_EQ(GameConfige::IsNewbeeStage(), c.newbee) << c.stage;
        EXPECT_EQ(GameConfige::IsNewbeePVPStage(), c.newbeeDuel) << c.stage;
        EXPECT_EQ(GameConfige::IsPVEStage(), c.pve) << c.stage;
        EXPECT_EQ(GameConfige::IsPricticeStage(), c.practice) << c.stage;
    }
    // The same stage 5 no longer counts once the game type is another.
    GameConfige::_gameType = GameType::Rank;
    GameConfige::stageID = 5;
    EXPECT_FALSE(GameConfige::IsPVEStage());
}

TEST_F(BattleConfiguration, TheAIGetsBetterInLongBattles)
{
    EXPECT_FLOAT_EQ(GameConfige::AI_IQ_Finial(15), 50);
    EXPECT_FLOAT_EQ(GameConfige::AI_IQ_Finial(16), 55);
    // From 15 on, each step closes a tenth of the gap to 100: 16 gives 50 + 5 = 55, and 25 gives
    // 100 - 50 * 0.9^10 = 82.566. After 25 it grows no further.
    EXPECT_NEAR(GameConfige::AI_IQ_Finial(25), 82.566f, 0.001f);
    EXPECT_FLOAT_EQ(GameConfige::AI_IQ_Finial(40), GameConfige::AI_IQ_Finial(25));
    GameConfige::_gameType = GameType::World_Boss;
    EXPECT_FLOAT_EQ(GameConfige::AI_IQ_Finial(0), 100);
}

}

TEST(GuestId, OneThatCannotBeReadNowIsNeverReplacedByItself)
{
    const TempFolder folder;
    Preferences::Reload();
    const std::string id = NetHelper::GenerateGUID();
    const std::string key = folder / "device.key", away = folder / "away";
    Files::Remove(key + ".copy");
    std::filesystem::rename(key, away);
    // A folder in the key's place makes it impossible to read a key or to write one there. The
    // answer is then empty rather than a new id, which would cost the guest his account.
    Files::MakeFolder(key);
    EXPECT_EQ(NetHelper::GenerateGUID(), "");
    Files::Remove(key);
    // A fresh key can't open what the old one enciphered, and the stored id must outlast this as
    // well.
    EXPECT_EQ(NetHelper::GenerateGUID(), "") << "with a fresh key";
    Files::Remove(key + ".copy");
    // With the old key back in place the same id is read again, so the failed attempts have not
    // overwritten it.
    std::filesystem::rename(away, key);
    EXPECT_EQ(NetHelper::GenerateGUID(), id);

    Files::Remove(key);
    Files::Remove(key + ".copy");
    Files::MakeFolder(key);
    // Setting the guest aside is what permits a new id, even while the key's place is still
    // blocked. The new one must then stay the same from call to call.
    NetHelper::SetGuestAside();
    const std::string next = NetHelper::GenerateGUID();
    EXPECT_TRUE(next.starts_with("GUE") && next != id);
    EXPECT_EQ(NetHelper::GenerateGUID(), next);
    NetHelper::SHOW_GUEST_ID_BACKUP_SCREENSHOT = false;
    Preferences::DeleteAll();
}

TEST(GuestId, IsKeptEncipheredAndAnOldOneIsStillRead)
{
    const std::string fresh = NetHelper::GenerateGUID();
    // An id in the old form, 32 characters long, which is stored below as plain text.
    const std::string old = "GUE" + std::string(29, 'a');
    // The first round reads the fresh id and then stores the old one in the clear. The second
    // round finds it, returns it unchanged and expects it to be enciphered by that very reading.
    for (const std::string& id : { fresh, old }) {
        EXPECT_EQ(NetHelper::GenerateGUID(), id);
        EXPECT_EQ(Preferences::GetString("guest_guid").find(id), std::string::npos);
        EXPECT_EQ(NetHelper::GenerateGUID(), id);
        Preferences::SetString("guest_guid", old);
    }
}
