#include "core/Manager.h"
#include "tables/AllTables.h"
#include "tables/ClientConfigTables.h"
#include "tables/EquipmentTables.h"
#include "tables/EquipmentUpgradeTables.h"
#include "tables/HelpTables.h"
#include "tables/ItemTables.h"
#include "tables/LanguageTables.h"
#include "tables/RoleTables.h"
#include "tables/TableManagement.h"
#include "tables/TalkTables.h"
#include "tables/UnitChestTables.h"
#include "tables/UnitTables.h"
#include "tables/WeaponTables.h"
#include "tests/TempFolder.h"
#include "tests/tables/LoadTables.h"

#include <gtest/gtest.h>
#include <set>

namespace {

// ------------------------------------------------------------------------------------------------------------------
// What the sample content has to keep. Whoever adds a table adds the columns that name rows of others.

/// The ids in a column: a number, a list of numbers, or the first number of each group ("item,count;item,count").
Ints IdsIn(int32_t value) { return { value }; }
Ints IdsIn(const Ints& values) { return values; }
Ints IdsIn(const IntLists& groups)
{
    Ints ids;
    for (const Ints& group : groups) {
        ids.push_back(group.empty() ? 0 : group[0]);
    }
    return ids;
}

struct Reference {
    std::string_view column;
    const BaseTableReader<>& (*table)(); // whose rows the column names; none for texts
    std::vector<std::pair<uint32_t, int32_t>> (*named)(); // key of the row, id
};

template <class Table, auto column> std::vector<std::pair<uint32_t, int32_t>> Named()
{
    std::vector<std::pair<uint32_t, int32_t>> named;
    const Table& table = Table::Instance();
    for (size_t i = 0; i < table.Count(); ++i) {
        for (const int32_t id : IdsIn(table.Values()[i].*column)) {
            if (id > 0) {
                named.emplace_back(table.Keys()[i], id);
            }
        }
    }
    return named;
}
template <class Table, auto column, class Target> Reference Row(std::string_view name)
{
    return { name, [](auto...) -> const BaseTableReader<>& { return Target::Instance(); }, &Named<Table, column> };
}
template <class Table, auto column> Reference Words(std::string_view name)
{
    return { name, nullptr, &Named<Table, column> };
}

const Reference kReferences[] = {
    Row<TableAnimals, &DataAnimals::weapon_id, TableWeapons>("actorTable.weapon_id"),
    Row<TableAnimals, &DataAnimals::item_id, TableItem>("actorTable.item_id"),
    Row<TableAnimals, &DataAnimals::Career, TableOccupation>("actorTable.Career"),
    Row<TableBoards, &DataBoards::item_id, TableItem>("boardTable.item_id"),
    Row<TableBoards, &DataBoards::board_type, TableBoardShape>("boardTable.board_type"),
    Row<TableWeapons, &DataWeapons::animal_id, TableAnimals>("weaponTable.animal_id"),
    Row<TableItem, &DataItem::packageIDs, TableItem>("tableItem.packageIDs"),
    Row<TableEquipment, &DataEquipment::suitID, TableEquipSuit>("EquipmentTable.suitID"),
    Row<TableEquipSuit, &DataEquipSuit::suitIdList, TableEquipment>("EquipmentTable_Series.suitIdList"),
    Row<TableEquipPiece, &DataEquipPiece::composeItemId, TableItem>("EquipPiece.composeItemId"),
    Row<TableGemProperty, &DataGemProperty::property_type, TableAttribute>("gemTable.property_type"),
    Row<TableGemCombination, &DataGemCombination::Combination, TableAttribute>("gemcombinationTable.Combination"),
    Row<TableAttribute, &DataAttribute::relevanceId, TableAttribute>("EquipmentTable_Value.relevanceId"),
    Row<TableEquipmentUpgrade, &DataEquipmentUpgrade::costList, TableItem>("EquipmentTable_Upgrade.costList"),
    Row<TableUnlockLevel, &DataUnlockLevel::resourceList, TableItem>("tableUnlockLevel.resourceList"),
    Row<TableChatConfig, &DataChatConfig::Unlock, TableUnlockLevel>("ChatConfig.Unlock"),

    Words<TableAnimals, &DataAnimals::name_id>("actorTable.name_id"),
    Words<TableAnimals, &DataAnimals::describe_id>("actorTable.describe_id"),
    Words<TableAnimals, &DataAnimals::unlock_des_id>("actorTable.unlock_des_id"),
    Words<TableAnimals, &DataAnimals::piece_name_id>("actorTable.piece_name_id"),
    Words<TableBoards, &DataBoards::name_id>("boardTable.name_id"),
    Words<TableBoards, &DataBoards::describe_id>("boardTable.describe_id"),
    Words<TableBoards, &DataBoards::unlock_des_id>("boardTable.unlock_des_id"),
    Words<TableBoards, &DataBoards::piece_name_id>("boardTable.piece_name_id"),
    Words<TableItem, &DataItem::itemName_id>("tableItem.itemName_id"),
    Words<TableItem, &DataItem::des_id>("tableItem.des_id"),
    Words<TableEquipment, &DataEquipment::equipDesId>("EquipmentTable.equipDesId"),
    Words<TableGemProperty, &DataGemProperty::nameId>("gemTable.nameId"),
    Words<TableUnlockLevel, &DataUnlockLevel::intorId>("tableUnlockLevel.intorId"),
    Words<TableIntro, &DataIntro::des_id>("introTable.des_id"),
    Words<TableBattleTalk, &DataBattleTalk::content_id>("battleTalkTable.content_id"),
    Words<TableNPCTalk, &DataNPCTalk::content_id>("NpctalkTable.content_id"),
    Words<TableNPCTalk, &DataNPCTalk::answer_id>("NpctalkTable.answer_id"),
    Words<TableMainUIAnimal, &DataMainUIAnimal::talk_ids>("mainUIAnimalTalkTable.talk_ids"),
    Words<TableHeadFrame, &DataHeadFrame::name_id>("headFrameTable.name_id"),
    Words<TableHeadFrame, &DataHeadFrame::des_id>("headFrameTable.des_id"),
};

/// Columns that name pictures.
template <class Table, auto column> void CheckPictures(std::string_view name)
{
    for (const auto& row : Table::Instance().Values()) {
        const std::string& picture = row.*column;
        EXPECT_TRUE(picture.empty() || Files::Exists(Format("{0}/pictures/{1}.svg", Files::ContentRoot(), picture)))
            << name << ": " << picture;
    }
}
void CheckAllPictures()
{
    CheckPictures<TableAnimals, &DataAnimals::icon>("actorTable.icon");
    CheckPictures<TableBoards, &DataBoards::icon>("boardTable.icon");
    CheckPictures<TableItem, &DataItem::icon>("tableItem.icon");
    CheckPictures<TableEquipment, &DataEquipment::icon>("EquipmentTable.icon");
    CheckPictures<TableUnlockLevel, &DataUnlockLevel::icon>("tableUnlockLevel.icon");
    CheckPictures<TableProps, &DataProps::icon>("propTable.icon");
}

// ------------------------------------------------------------------------------------------------------------------

/// The sample game's tables, loaded as the game loads them.
class Content : public testing::Test {
protected:
    Content() { LoadTables(); }
    ~Content() override
    {
        ResetAllManagers();
        World::Instance().Reset();
    }

private:
    TempFolder _device;
};

TEST_F(Content, NamesOnlyWhatExists)
{
    ASSERT_TRUE(TableManagement::Instance().Ready());
    for (const Reference& reference : kReferences) {
        for (const auto& [key, id] : reference.named()) {
            const uint32_t target = static_cast<uint32_t>(id);
            if (reference.table) {
                EXPECT_TRUE(reference.table().ContainsKey(target)) << reference.column << " of " << key << ": " << id;
            } else {
                EXPECT_TRUE(TableMutiLanguageTable_CN::Instance().ContainsKey(target)
                    && TableMutiLanguageTable_EN::Instance().ContainsKey(target)
                    && TableMutiLanguageTable_TW::Instance().ContainsKey(target))
                    << reference.column << " of " << key << ": text " << id;
            }
        }
    }
    CheckAllPictures();
}

TEST_F(Content, ReadsWithoutErrorsAndHasNoKeyTwice)
{
    std::set<std::string> known;
    for (const BaseTableReader<>* reader : AllTables()) {
        known.insert(Format("{0}.txt", reader->FileName()));
        EXPECT_EQ(reader->Errors(), "");
    }
    const std::string folder = Files::ContentRoot() + "/tables";
    for (const std::string& file : Files::List(folder)) {
        if (!Text::EndsWith(file, ".txt")) {
            continue;
        }
        EXPECT_TRUE(known.contains(file)) << "no table reads " << file;
        std::set<uint32_t> keys;
        for (const std::string& line : Text::Split(*Files::ReadText(folder + "/" + file), "\n")) {
            if (const auto key = ParseNumber<uint32_t>(line.substr(0, line.find('\t')))) {
                EXPECT_TRUE(keys.insert(*key).second) << file << " has " << *key << " twice";
            }
        }
    }
}

/// Without these the home screen or a battle fails.
TEST_F(Content, HasWhatTheFirstHourNeeds)
{
    EXPECT_TRUE(TableMutiLanguageTable_CN::Instance().ContainsKey(1540));
    EXPECT_GT(TableMutiLanguage::Instance().Count(), 0u);
    EXPECT_TRUE(TableUnlockLevel::Instance().ContainsKey(10008));
    EXPECT_TRUE(TableAnimals::Instance().ContainsKey(10001));
    EXPECT_TRUE(TableBoards::Instance().ContainsKey(10010));
    for (uint32_t level = 1; level <= TableExp::Instance().Count(); ++level) {
        EXPECT_TRUE(TableExp::Instance().ContainsKey(level)) << level;
    }
}

}
