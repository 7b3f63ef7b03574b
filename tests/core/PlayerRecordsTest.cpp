/*
 * Checks what the player stores on the device: battle records and private talks. A test saves
 * through the player's methods or writes a file by hand, then loads it and compares, often after
 * PlayerData::Release so that the values cannot come from memory. Texts with the files' own
 * separators and damaged entries are the main concern.
 */
#include "core/player/RecordData.h"
#include "core/player/TalkRecords.h"
#include "tests/core/PlayerFixture.h"

using PlayerRecordsTest = PlayerFixture;

TEST_F(PlayerRecordsTest, DeviceKeepsTheLastFiveBattles)
{
    // There are five slots, used in turn. The sixth battle overwrites the first slot, which leaves
    // a count of 5, a next index of 1 and no key0.
    for (int i = 0; i < 6; ++i) {
        PlayerData::RecordData record;
        record.battle_key = Format("key{0}", i);
        // Holds the field separator, a line break and something that looks like an escaped
        // character already; it has to come back as it is.
        record.left_role_name = "a^b%5e\nc";
        record.battleTime = 1000 + i;
        record.aiAbilityRate = 0.25f;
        record.right_hitReport = "last";
        record.SaveToPlayerPrefab();
    }
    EXPECT_EQ(Preferences::GetInt("local_rep_count"), 5);
    EXPECT_EQ(Preferences::GetInt("local_rep_index"), 1);

    PlayerData::Release();
    const auto& records = Player().GetPlayerRecords();
    ASSERT_EQ(records.size(), 5u);
    EXPECT_EQ(records[0]->battle_key, "key5");
    EXPECT_EQ(records[4]->battle_key, "key1");
    EXPECT_EQ(records[0]->left_role_name, "a^b%5e\nc");
    EXPECT_EQ(records[0]->aiAbilityRate, 0.25f);
    EXPECT_EQ(records[0]->right_hitReport, "last");

    // A copy, because raising the time through records[0] would change the stored record.
    auto newest = MakePtr<PlayerData::RecordData>(*records[0]);
    ++newest->battleTime;
    Player().UpdateOneRecord(newest);
    EXPECT_TRUE(Player().GetPlayerRecord("key5"));
    EXPECT_FALSE(Player().GetPlayerRecord("key1")) << "the oldest makes room";
}

TEST_F(PlayerRecordsTest, DamagedRecordsCannotBeUsed)
{
    // Every field starts as a readable number, so a failure can be put down to the one that load
    // changes.
    std::vector<std::string> fields(34, "7");
    const auto load = [&](size_t place, std::string_view text) {
        std::vector<std::string> changed = fields;
        changed[place] = text;
        EXPECT_TRUE(Files::Write(Files::DataRoot() + "/Replays/local_rep_0", Text::Join(changed, "^") + "\n"));
        PlayerData::RecordData record;
        record.InitLocal(0);
        return record;
    };
    EXPECT_EQ(load(1, "key").battle_key, "key");
    // One unreadable score leaves the whole record blank, which shows in its empty key.
    EXPECT_EQ(load(4, "x").battle_key, ""); // a score
    EXPECT_EQ(load(18, "x").battle_key, "7"); // a power may be missing
    EXPECT_EQ(load(18, "x").left_formation_power, 0);
    // The key would still be readable, but a record with too few fields is rejected.
    fields.resize(20);
    EXPECT_EQ(load(1, "key").battle_key, "");
}

namespace {

Ptr<PrivateTalkInfo> Say(int64_t time, std::string_view content, PrivateTalkInfo::ChatType type = {})
{
    auto info = MakePtr<PrivateTalkInfo>();
    info->id = 12;
    // The name holds the character that separates fields in the talk files.
    info->name = "A|B";
    info->timeData = time;
    info->content = content;
    info->content_type = type;
    info->isSelf = true;
    return info;
}

}

TEST_F(PlayerRecordsTest, PrivateTalksComeBackAsTheyWere)
{
    Player().ID = 5;
    const std::string invitation = PrivateTalkInfo::GetFightContent("Bob");
    Player().UpdatePrivateTalkData(12, Say(1, "x & y | z\n100%"), false);
    // A talk with the time of an earlier one is taken for the same and is not added, hence two
    // talks below.
    Player().UpdatePrivateTalkData(12, Say(1, "the same moment"), false);
    Player().UpdatePrivateTalkData(12, Say(2, invitation, PrivateTalkInfo::ChatType::Fight), false);
    Player().SavePrivateTalk();

    PlayerData::Release();
    // The id is part of the file's name and a fresh player has lost it, so it must be set before
    // loading.
    Player().ID = 5;
    Player().InitPrivateTalk();
    const auto talks = Player().PrivateTalkInfoDic.Get(12);
    ASSERT_EQ(talks.size(), 2u);
    EXPECT_EQ(talks[0]->content, "x & y | z\n100%");
    EXPECT_EQ(talks[0]->name, "A|B");
    EXPECT_EQ(talks[1]->content_type, PrivateTalkInfo::ChatType::Fight);
    int64_t day = 0;
    std::string receiver;
    talks[1]->GetFightID(day, receiver);
    EXPECT_EQ(receiver, "Bob");
    EXPECT_EQ(day, DateTime::LocalNow().Date().Ticks());
}

TEST_F(PlayerRecordsTest, FormerAndDamagedTalkFilesLoad)
{
    // The content of the first talk has a bare separator in it, so the text between the three
    // leading and two closing fields has to be taken whole. The talk of 13 has no readable time
    // and is dropped, which leaves no entry for 13.
    std::string text = "12&12|Ann|1|637|Bob|1|Fight\n13&13|Eve|no time|hi|0|Chat\n14";
    for (int i = 1; i <= 120; ++i) {
        text += Format("&14|Max|{0}|hi|0|Chat", i);
    }
    Files::Write(Files::DataRoot() + "/PrivateTalks/PrivateTalk5", text + "\n\n");
    Player().ID = 5;
    Player().InitPrivateTalk();
    EXPECT_EQ(Player().PrivateTalkInfoDic.Get(12).at(0)->content, "637|Bob");
    EXPECT_FALSE(Player().PrivateTalkInfoDic.Contains(13));
    const auto talks = Player().PrivateTalkInfoDic.Get(14);
    ASSERT_EQ(talks.size(), 100u); // the newest
    EXPECT_EQ(talks[0]->timeData, 21);
    EXPECT_EQ(talks[99]->timeData, 120);
    // The limit of 100 also holds for new talks: 121 comes in and 21 goes.
    Player().UpdatePrivateTalkData(14, Say(121, "new"), false);
    EXPECT_EQ(Player().PrivateTalkInfoDic.Get(14)[0]->timeData, 22);
}
