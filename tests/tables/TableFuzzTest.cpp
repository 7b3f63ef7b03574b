/*
 * Feeds damaged text to the table readers and the file index and checks that nothing crashes,
 * hangs or yields a name that leaves its folder. Mutator spoils a text from a seed,
 * LoadMutatedTables loads a spoiled text into each reader, and LookEverythingUp then runs lookups
 * over the result. The table test does this in a child process, so a crash there fails the test
 * without ending the whole run.
 */
#include "core/Manager.h"
#include "core/player/FormationData.h"
#include "core/player/GoodData.h"
#include "engine/storage/Files.h"
#include "tables/AllTables.h"
#include "tables/ClientConfigTables.h"
#include "tables/HelpTables.h"
#include "tables/PlainTables.h"
#include "tables/TableManagement.h"
#include "tables/TablesCache.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitGroupTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "tables/social/WordTables.h"
#include "util/room/DataUtil.h"
#include "util/room/UnitPower.h"
#include "util/text/Language.h"

#include <gtest/gtest.h>
#include <random>
#include <unistd.h>

namespace {

/// Damages a text the way broken or malicious files are.
class Mutator {
public:
    // The same seed repeats the same damage, so a failing run can be traced.
    explicit Mutator(uint32_t seed)
        : _random(seed)
    {
    }
    // Makes up to forty changes, each at a random place. It stops once the text is empty, as there
    // is no place left and Draw(0) would divide by zero.
    std::string Mutated(std::string text)
    {
        for (int i = 0; i < 40 && !text.empty(); ++i) {
            const size_t at = Draw(text.size());
            switch (Draw(5)) {
            case 0:
                text[at] = static_cast<char>(Draw(256));
                break;
            case 1:
                text.insert(at, kPieces[Draw(std::size(kPieces))]);
                break;
            case 2:
                text.erase(at, Draw(20));
                break;
            case 3:
                // substr makes a copy first, so the text can be inserted into itself.
                text.insert(at, text.substr(Draw(text.size()), Draw(60)));
                break;
            default: // a separator where there was none
                // Six is the number of separators and leaves out the closing zero of the literal.
                text[at] = "\t\n,;%|"[Draw(6)];
            }
        }
        return text;
    }

private:
    static constexpr std::string_view kPieces[]
        = { "-2147483648", "2147483647", "4294967295", "99999999999999999999", "1e38", "nan", "-inf", "-1", "0",
              "{0}{1:N2}{", "\xF0\x9F\xA6\x81", "\xE4\xBD", ",,,", ";;;", "80001,2147483647" };

    size_t Draw(size_t count) { return _random() % count; }

    std::mt19937 _random;
};

/// Asks what screens and battles ask all the time.
void LookEverythingUp()
{
    // One piece is shared by all calls: its item id changes with each row, and the units below
    // wear it with the last id. Results are dropped, as only getting through matters.
    auto equip = MakePtr<GoodData>();
    for (const DataItem& item : TableItem::Instance().Values()) {
        equip->itemId = static_cast<int>(item.id);
        // Far beyond the range of int, for the lookups that end in whole numbers.
        equip->baseProperty = { { .id = 7, .value = 1e30f } };
        equip->gemList = { 1001, 2001, 3001 };
        DataUtil::GetAllAttributeDic({ equip, equip });
        DataUtil::GetIntEquipPower(*equip, true);
        TableEquipmentDevide::Instance().GetDevideNum(equip);
        Util::GetLanguageStr(item.itemName_id);
    }
    int money = 0, stones = 0, level = 0;
    TableEquipmentUpgrade::Instance().GetStrongMaxCost(equip, money, stones, level);
    TableEquipmentTable_Bag::Instance().GetTargetNum(1, -5, money, stones);
    TableUnitExtraAbility_Link::Instance().GetCurLinkData(1, { 1, 2 });
    for (int i = -1; i < 5; ++i) {
        TableTreasureSkill::Instance().GetParamData(i);
        TableUnitLevel::Instance().GetDevideRebackBanana(i, i);
        TableStarPower::Instance().GetStarCost(i, 4);
    }
    for (const DataMainActivity& event : TableMainActivity::Instance().Values()) {
        TableMainActivity::Instance().GetRestTime_Sec(event.TypeId);
        TableMainActivity::Instance().GetRankRestTime_Sec(event.TypeId);
        TableEvent15_Mission::Instance().getList(event.TypeId, event);
    }
    for (const DataAnimals& animal : TableAnimals::Instance().Values()) {
        NewUnitData unit;
        unit.typeId = static_cast<int>(animal.id);
        unit.star = unit.level = 1;
        unit.equipList->push_back(equip);
        Util::GetObjPower_Int(unit, true, false, {});
    }
    TableExp::Instance().GetCurrentLevel(1000);
    TableRandomName::Instance().GetRandomName(true);
    TableBlockWord::Instance().FilterWords("王 a&b 笨蛋 stinkypants");
    TableResourceUpdateNotice::Instance().GetNoticeList(DateTime(2023, 5, 1));
}

void LoadMutatedTables(uint32_t seed)
{
    Log::SetSink([](auto...) { });
    Mutator mutator(seed);
    const Dict<std::string, std::string> plain = ReadPlainTables();
    for (BaseTableReader<>* reader : AllTables()) {
        const std::string sample = "1\t-1\t2,3\t4,5;6\ttrue\ta\n2\t1.5\t\t80001,7\n";
        const std::string text = plain.Get(reader->FileName()) + sample;
        const bool onDevice = seed % 2 == 0; // damaged after it was scrambled
        // The shift of 3 is taken back by -3 after the damage, so even seeds spoil shifted text
        // and odd ones the plain text.
        LoadText(*reader,
            onDevice ? TablesCache::DoFastEncryptCaesar(mutator.Mutated(TablesCache::ShiftUnits(text, 3)), -3)
                     : mutator.Mutated(text));
    }
    // Runs once all tables are loaded, since the lookups after it reach across tables.
    TableManagement::BeforeInitialize();
    LookEverythingUp();
}

/// In a process of its own: settings keep what tables bring.
TEST(TableFuzz, NoTextCrashesOrHangsTheClient)
{
    constexpr uint32_t kSeeds = 12;
    constexpr unsigned kMostSeconds = 120;
    // The child starts the test program anew instead of going on from a fork, which matters once
    // threads run.
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    const auto loadAll = [] {
        // A hang ends in SIGALRM, which kills the child, and so it does not exit with 0.
        alarm(kMostSeconds);
        for (uint32_t seed = 1; seed <= kSeeds; ++seed) {
            LoadMutatedTables(seed);
        }
        // Leaves without running destructors or exit handlers, so code 0 says only that every seed
        // got through.
        std::_Exit(0);
    };
    EXPECT_EXIT(loadAll(), testing::ExitedWithCode(0), "");
}

TEST(TableFuzz, NoIndexLeadsOutOfItsFolder)
{
    // The old sink is kept and put back below, as this test runs in the common process.
    const auto sink = Log::SetSink([](auto...) { });
    Mutator mutator(7);
    for (int i = 0; i < 300; ++i) {
        std::string md5;
        const std::string index = mutator.Mutated("sum\na|1|2|3\n../b|1|2|3\n/c|1|2|3\nd/../e|1|2|3\n..|1|2|3\n");
        for (const auto& [name, info] : TablesCache::LoadIdx(index, md5)) {
            // A name joined to a folder leaves it through a separator or as .. itself, so both are
            // ruled out.
            EXPECT_EQ(name.find_first_of("/\\"), std::string::npos);
            EXPECT_NE(name, "..");
        }
    }
    Log::SetSink(sink);
}

}
