/*
 * The sample content is loaded as a whole and checked for rules that span several tables, such as
 * ids that must name existing rows, formations that must be complete and goals that must be within
 * reach. Columns that name rows or texts are listed in kReferences, whose entries hold functions
 * that are called once the tables are loaded; columns that name pictures are listed separately.
 * The Content fixture loads the tables for each test and resets the shared managers afterwards.
 * Failure messages carry the table and row, so that a wrong cell can be found in the data.
 */
#include "core/Manager.h"
#include "core/MissionType.h"
#include "core/player/FormationData.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/EquipmentSettings.h"
#include "settings/GameConfige.h"
#include "standin/missions/MissionSteps.h"
#include "tables/AllTables.h"
#include "tables/AssetTables.h"
#include "tables/ClientConfigTables.h"
#include "tables/HelpTables.h"
#include "tables/LanguageTables.h"
#include "tables/PlainTables.h"
#include "tables/TableManagement.h"
#include "tables/battle/AIFormationTables.h"
#include "tables/battle/AITacticTables.h"
#include "tables/battle/AITreasureTables.h"
#include "tables/battle/MatchingTables.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/BadgeTables.h"
#include "tables/collections/BeastTables.h"
#include "tables/collections/BookTables.h"
#include "tables/collections/MajorPowerTables.h"
#include "tables/collections/PetTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/events/WishTables.h"
#include "tables/guild/CityWarTables.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/guild/GuildSkillTables.h"
#include "tables/guild/GuildTables.h"
#include "tables/guild/GuildWarTables.h"
#include "tables/missions/MissionParam.h"
#include "tables/missions/MissionTables.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/modes/DailyChallengeTables.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/modes/RescueTables.h"
#include "tables/modes/TrialTables.h"
#include "tables/modes/WorldBossTables.h"
#include "tables/ranks/GradeRightTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/role/RoleTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/ShopTables.h"
#include "tables/social/TalkTables.h"
#include "tables/stages/StageLayoutTables.h"
#include "tables/stages/StageTables.h"
#include "tables/stages/TutorialStageTables.h"
#include "tests/TempFolder.h"
#include "tests/tables/LoadTables.h"
#include "util/room/FormationJson.h"
#include "util/text/Language.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <numeric>
#include <set>

namespace {

// ------------------------------------------------------------------------------------------------------------------
// What the sample content has to keep. Whoever adds a table adds the columns that name rows of others.

/// The ids in a column: a number, a list of numbers, or the first number of each group ("item,count;item,count").
Ints IdsIn(int32_t value) { return { value }; }
// With this overload each number of a flat list counts as an id. It doesn't suit a cell that holds
// an item and its count, because the count would be looked up as well.
Ints IdsIn(const Ints& values) { return values; }
// For a cell like "80001,5;80002,1" this gives 80001 and 80002 and leaves the counts out. An empty
// group becomes 0, which Named() drops later. The cast is there because the groups may hold
// another number type than int32_t.
template <class T> Ints IdsIn(const std::vector<std::vector<T>>& groups)
{
    Ints ids;
    for (const std::vector<T>& group : groups) {
        ids.push_back(group.empty() ? 0 : static_cast<int32_t>(group[0]));
    }
    return ids;
}

// One column to check, with its types erased: the members are plain function pointers, so columns
// of different tables fit into one array. Both are called during the test and not while the array
// is built, so no table is touched before the fixture has loaded it.
struct Reference {
    std::string_view column;
    const BaseTableReader<>& (*table)(); // whose rows the column names; none for texts
    std::vector<std::pair<uint32_t, int32_t>> (*named)(); // key of the row, id
};

// Collects every id of one column together with the key of its row. The column is a template
// argument, so each pair of table and column becomes a function of its own whose address fits
// Reference::named. Keys and values are read by the same index and have to stay parallel. IdsIn()
// is chosen by the type of the column.
template <class Table, auto column> std::vector<std::pair<uint32_t, int32_t>> Named()
{
    std::vector<std::pair<uint32_t, int32_t>> named;
    const Table& table = Table::Instance();
    for (size_t i = 0; i < table.Count(); ++i) {
        for (const int32_t id : IdsIn(table.Values()[i].*column)) {
            // Zero and negative numbers mean that the cell names nothing, so a list of 5, 0, -1
            // leaves just the 5. Without this filter each unused cell would be reported as a
            // missing row.
            if (id > 0) {
                named.emplace_back(table.Keys()[i], id);
            }
        }
    }
    return named;
}
// Ties a column to the table whose keys it must use. The lambda captures nothing and therefore
// converts to the plain function pointer in Reference, with its parameter pack empty. The
// spelled-out return type hands back the base reader, which is all the key lookup needs.
template <class Table, auto column, class Target> Reference Row(std::string_view name)
{
    return { name, [](auto...) -> const BaseTableReader<>& { return Target::Instance(); }, &Named<Table, column> };
}
/// A single reward or price: only the first number is an item.
template <class Table, auto column> std::vector<std::pair<uint32_t, int32_t>> FirstNamed()
{
    std::vector<std::pair<uint32_t, int32_t>> named;
    for (size_t i = 0; i < Table::Instance().Count(); ++i) {
        // A price of { 80001, 50 } means item 80001, and the 50 is never looked up. An empty list
        // stands for no reward and is skipped. Unlike Named(), this has no filter for zero, so a
        // list that starts with 0 is looked up as item 0.
        if (const Ints& reward = Table::Instance().Values()[i].*column; !reward.empty()) {
            named.emplace_back(Table::Instance().Keys()[i], reward[0]);
        }
    }
    return named;
}
// The target is fixed to TableItem, so only the column has to be given. Choose this over Row()
// when a flat list is one item with its count; Row() would look up both numbers.
template <class Table, auto column> Reference Reward(std::string_view name)
{
    return { name, [](auto...) -> const BaseTableReader<>& { return TableItem::Instance(); },
        &FirstNamed<Table, column> };
}
// The missing table is the signal for NamesOnlyWhatExists to search the language tables instead of
// a single target.
template <class Table, auto column> Reference Words(std::string_view name)
{
    return { name, nullptr, &Named<Table, column> };
}

// The member pointer decides what is read, while the string is only printed when a check fails, so
// the two have to be kept in step by hand. The target table must be the one whose keys the column
// holds. Order has no effect; the language texts merely stand together at the end.
const Reference kReferences[] = {
    Row<TableAnimals, &DataAnimals::weapon_id, TableWeapons>("actorTable.weapon_id"),
    Row<TableAnimals, &DataAnimals::item_id, TableItem>("actorTable.item_id"),
    Row<TableAnimals, &DataAnimals::Career, TableOccupation>("actorTable.Career"),
    Row<TableBoards, &DataBoards::item_id, TableItem>("boardTable.item_id"),
    Row<TableBoards, &DataBoards::board_type, TableBoardShape>("boardTable.board_type"),
    Row<TableWeapons, &DataWeapons::animal_id, TableAnimals>("weaponTable.animal_id"),
    Row<TableWeapons, &DataWeapons::draged_effects, TableParticle>("weaponTable.draged_effects"),
    Row<TableWeapons, &DataWeapons::trail_effects, TableParticle>("weaponTable.trail_effects"),
    Row<TableWeapons, &DataWeapons::hit_effects, TableParticle>("weaponTable.hit_effects"),
    Row<TableWeapons, &DataWeapons::on_fly_audio_id, TableSound>("weaponTable.on_fly_audio_id"),
    Row<TableWeapons, &DataWeapons::hit_animal_audio_id, TableSound>("weaponTable.hit_animal_audio_id"),
    Row<TableWeapons, &DataWeapons::hit_board_hard_audio_id, TableSound>("weaponTable.hit_board_hard_audio_id"),
    Row<TableWeapons, &DataWeapons::hit_board_soft_audio_id, TableSound>("weaponTable.hit_board_soft_audio_id"),
    Row<TableWeapons, &DataWeapons::hit_rope_hard_audio_id, TableSound>("weaponTable.hit_rope_hard_audio_id"),
    Row<TableWeapons, &DataWeapons::hit_rope_soft_audio_id, TableSound>("weaponTable.hit_rope_soft_audio_id"),
    Row<TableAnimals, &DataAnimals::beAttackedAudioId, TableSound>("actorTable.beAttackedAudioId"),
    Row<TableAnimals, &DataAnimals::laughAudioId, TableSound>("actorTable.laughAudioId"),
    Row<TableAnimals, &DataAnimals::deathAudioId, TableSound>("actorTable.deathAudioId"),
    Row<TableProps, &DataProps::createPraticelId, TableParticle>("propTable.createPraticelId"),
    Reward<TableProps, &DataProps::compound_itemId>("propTable.compound_itemId"),
    Row<TableProps, &DataProps::magicHalo, TableAttribute>("propTable.magicHalo"),
    Row<TableEquipment, &DataEquipment::other_Value, TableAttribute>("EquipmentTable.other_Value"),
    Row<TableStageAbility, &DataStageAbility::ability, TableAttribute>("EquipmentTable_ForAI.ability"),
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

    Row<TableStage, &DataStage::ablity_id, TableStageAbility>("stageTable.ablity_id"),
    Row<TableStage, &DataStage::pass_stage_award, TableItem>("stageTable.pass_stage_award"),
    Row<TableStage, &DataStage::hang_up_stage_award, TableItem>("stageTable.hang_up_stage_award"),
    Row<TableStage, &DataStage::enemy_animation_ids, TableAnimals>("stageTable.enemy_animation_ids"),
    Row<TableChapterStarAward, &DataChapterStarAward::award, TableItem>("stageTable_gift.award"),
    Row<TableHardStarAward, &DataHardStarAward::award, TableItem>("stageTable_gift_hard.award"),
    Row<TableStage_balloon, &DataStage_balloon::aniID, TableAnimals>("stageTable_balloon.aniID"),
    Row<TableStage_tree, &DataStage_tree::propList, TableProps>("stageTable_tree.propList"),
    Row<TableStageNewbee, &DataStageNewbee::stage_id, TableStage>("outseastagenewbeetable.stage_id"),
    Row<TableStageDailyChallenge, &DataStageDailyChallenge::stageType, TableTypeDailyChallenge>(
        "DailyChallenggeTable_Stage.stageType"),
    Row<TableStageDailyChallenge, &DataStageDailyChallenge::award, TableItem>("DailyChallenggeTable_Stage.award"),
    Row<TableStageDailyChallenge, &DataStageDailyChallenge::needStage, TableStageDailyChallenge>(
        "DailyChallenggeTable_Stage.needStage"),
    Row<TableStageDailyChallenge, &DataStageDailyChallenge::challengeStageId, TableStage>(
        "DailyChallenggeTable_Stage.challengeStageId"),
    Row<TableTrial, &DataTrial::award, TableItem>("trialTable.award"),
    Row<TableTrial, &DataTrial::sweepAward, TableItem>("trialTable.sweepAward"),
    Row<TableTrial, &DataTrial::monster_ID, TableStage_tree>("trialTable.monster_ID"),
    Row<TableTrial, &DataTrial::equip_ID, TableStageAbility>("trialTable.equip_ID"),
    Row<TableTrialGift, &DataTrialGift::awardList, TableItem>("TrialTowerGiftTable.awardList"),
    Reward<TableTrialShop, &DataTrialShop::shopArr>("TrialTowerShopTable.shopArr"),
    Reward<TableTrialShop, &DataTrialShop::priceArr>("TrialTowerShopTable.priceArr"),
    Row<Table2VEBattleStage, &Data2VEBattleStage::bossID, TableAnimals>("PVEBattle_2PVM_Stage.bossID"),
    Row<Table2VEBattleStage, &Data2VEBattleStage::skills, Table2VEBattleSkill>("PVEBattle_2PVM_Stage.skills"),
    Row<Table2VEBattleStage, &Data2VEBattleStage::reward, TableItem>("PVEBattle_2PVM_Stage.reward"),
    Row<Table2VEBattleStage, &Data2VEBattleStage::passAwardList, TableItem>("PVEBattle_2PVM_Stage.passAwardList"),
    Row<TableWorldBossStage, &DataWorldBossStage::typeID, TableAnimals>("PVBossTable_Boss.typeID"),
    Row<TableWorldBossStage, &DataWorldBossStage::EquipID, TableStageAbility>("PVBossTable_Boss.EquipID"),
    Row<TablePVBossTable_LeaderEffect, &DataPVBossTable_LeaderEffect::Award, TableItem>(
        "PVBossTable_LeaderEffect.Award"),
    Row<TableGuildBoss, &DataGuildBoss::BossID, TableAnimals>("UnionTable_Monster.BossID"),
    Row<TableGuildBoss, &DataGuildBoss::abilityID, TableStageAbility>("UnionTable_Monster.abilityID"),
    Row<TableAIDataCaculator, &DataAIDataCaculator::equipID, TableStageAbility>("AIDataCaculatorTable.equipID"),
    Row<TableAIGuild, &DataAIGuild::icon, TableGuildMedal>("AIGuildTable.icon"),
    Row<TableBeastForAI, &DataBeastForAI::beastRateList, TableBeastDetail>("BeastTable_ForAI.beastRateList"),
    Row<TableAITactic, &DataAITactic::animalID, TableAnimals>("tableAITactic.animalID"),
    Row<TableChampionConfig, &DataChampionConfig::nextid, TableChampionConfig>("PVPGroup.nextid"),
    Row<TableChampionConfig, &DataChampionConfig::reward_head_frame, TableHeadFrame>("PVPGroup.reward_head_frame"),
    Row<TableRankStar, &DataRankStar::groupId, TableChampionConfig>("Event00_RankRewardTable.groupId"),
    Reward<TableGradeLevel, &DataGradeLevel::Gold>("GradeLevel.Gold"),
    Row<TableGradeRight, &DataGradeRight::LevelID, TableGradeLevel>("GradeRight.LevelID"),
    Reward<TableGradeRight, &DataGradeRight::Cost>("GradeRight.Cost"),
    Row<TableMajorPowerMain, &DataMajorPowerMain::From_Stage, TableStage>("MajorPowerTable_Main.From_Stage"),
    Row<TableMajorPower, &DataMajorPower::Type, TableMajorPowerMain>("MajorPowerTable.Type"),
    Row<TableMajorPower, &DataMajorPower::ValueList, TableAttribute>("MajorPowerTable.ValueList"),
    Row<TableBeastDetail, &DataBeastDetail::weaponPrefab, TableWeapons>("BeastTable.weaponPrefab"),
    Row<TableBeastDetail, &DataBeastDetail::skillPrefab, TableWeapons>("BeastTable.skillPrefab"),
    Row<TableBeastTalent, &DataBeastTalent::attrType, TableAttribute>("BeastTable_Talent.attrType"),
    Reward<TableBeastLottery, &DataBeastLottery::award>("BeastTable_Chest.award"),
    Row<TablePetInfo, &DataPetInfo::typeId, TableAnimals>("informationTable.typeId"),
    Row<TablePassivityNeed, &DataPassivityNeed::needItemId, TableItem>("passivityneedTable.needItemId"),
    Row<TableBadgeInfo, &DataBadgeInfo::CareerType, TableOccupation>("Runes.CareerType"),
    Row<TableBadgeInfo, &DataBadgeInfo::SeriesID, TableBadgeSeries>("Runes.SeriesID"),
    Row<TableBadgeChest, &DataBadgeChest::ItemID, TableItem>("RunesChest.ItemID"),
    Reward<TableGuildBuild, &DataGuildBuild::gain_pack1>("UnionTable_Build.gain_pack1"),
    Reward<TableGuildBuild, &DataGuildBuild::gain_pack2>("UnionTable_Build.gain_pack2"),
    Reward<TableGuildBuild, &DataGuildBuild::cost_str>("UnionTable_Build.cost_str"),
    Row<TableGuildSkill, &DataGuildSkill::frontSkill, TableGuildSkill>("uniontable_skillnew.frontSkill"),
    Row<TableGuildWarAward, &DataGuildWarAward::award_debris_id, TableItem>("UnionTable_SumReward.award_debris_id"),
    Row<TableGVGCity, &DataGVGCity::awardList, TableItem>("GVGTable_City.awardList"),
    Row<TableGVGCity, &DataGVGCity::limitList, TableGVGCity>("GVGTable_City.limitList"),
    Row<TableGVGMission, &DataGVGMission::awardList, TableItem>("GVGTable_Mission.awardList"),
    Row<TableGVGGroupAward, &DataGVGGroupAward::awardList, TableItem>("GVGTable_RankReward.awardList"),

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
    Words<TableUnitChest, &DataUnitChest::name_id>("AccordChest.name_id"),
    Words<TableUnitChest, &DataUnitChest::des_id>("AccordChest.des_id"),
    Words<TableIntro, &DataIntro::des_id>("introTable.des_id"),
    Words<TableBattleTalk, &DataBattleTalk::content_id>("battleTalkTable.content_id"),
    Words<TableNPCTalk, &DataNPCTalk::content_id>("NpctalkTable.content_id"),
    Words<TableNPCTalk, &DataNPCTalk::answer_id>("NpctalkTable.answer_id"),
    Words<TableMainUIAnimal, &DataMainUIAnimal::talk_ids>("mainUIAnimalTalkTable.talk_ids"),
    Words<TableHeadFrame, &DataHeadFrame::name_id>("headFrameTable.name_id"),
    Words<TableHeadFrame, &DataHeadFrame::des_id>("headFrameTable.des_id"),
    Words<TableStage, &DataStage::defeat_string_id>("stageTable.defeat_string_id"),
    Words<TableStage, &DataStage::stage_str_id>("stageTable.stage_str_id"),
    Words<TableStageNewbee, &DataStageNewbee::tipsID>("outseastagenewbeetable.tipsID"),
    Words<TableBananaMode, &DataBananaMode::name_id>("BananaModeRandomTable.name_id"),
    Words<TableBananaMode, &DataBananaMode::des_id>("BananaModeRandomTable.des_id"),
    Words<Table2VEBattleStage, &Data2VEBattleStage::bossNameID>("PVEBattle_2PVM_Stage.bossNameID"),
    Words<Table2VEBattleStage, &Data2VEBattleStage::des>("PVEBattle_2PVM_Stage.des"),
    Words<TableChampionConfig, &DataChampionConfig::grade_name_id>("PVPGroup.grade_name_id"),
    Words<TableGradeLevel, &DataGradeLevel::GradeLabel>("GradeLevel.GradeLabel"),
    Words<TableMatchingTip, &DataMatchingTip::talk_id>("matchingTipsTable.talk_id"),
    Words<TablePetInfo, &DataPetInfo::nameId>("informationTable.nameId"),
    Words<TablePetInfo, &DataPetInfo::desId>("informationTable.desId"),
    Words<TableGuildWarAward, &DataGuildWarAward::language_id>("UnionTable_SumReward.language_id"),
};

/// Columns that name pictures.
template <class Table, auto column> void CheckPictures(std::string_view name)
{
    for (const auto& row : Table::Instance().Values()) {
        const std::string& picture = row.*column;
        // An empty cell means no picture and passes without a search. The cell holds the name
        // without its ending: "cat" is searched for as "cat.svg" under "pictures".
        EXPECT_TRUE(picture.empty() || Files::Locate("pictures", picture + ".svg")) << name << ": " << picture;
    }
}
// Picture columns hold text instead of ids, so they can't go into kReferences and need a call of
// their own here. The string again serves only the failure message. The tables have to be loaded
// before, or the loops have no rows to look at.
void CheckAllPictures()
{
    CheckPictures<TableAnimals, &DataAnimals::icon>("actorTable.icon");
    CheckPictures<TableBoards, &DataBoards::icon>("boardTable.icon");
    CheckPictures<TableItem, &DataItem::icon>("tableItem.icon");
    CheckPictures<TableEquipment, &DataEquipment::icon>("EquipmentTable.icon");
    CheckPictures<TableUnlockLevel, &DataUnlockLevel::icon>("tableUnlockLevel.icon");
    CheckPictures<TableProps, &DataProps::icon>("propTable.icon");
    CheckPictures<TableStage, &DataStage::icon>("stageTable.icon");
    CheckPictures<TableTrial, &DataTrial::illustration>("trialTable.illustration");
    CheckPictures<TableRescueMode, &DataRescueMode::eventIcon>("RescueEventTable.eventIcon");
    CheckPictures<TableRescueBuff, &DataRescueBuff::buffIcon>("RescueBuffTable.buffIcon");
    CheckPictures<Table2VEBattleStage, &Data2VEBattleStage::bossIcon>("PVEBattle_2PVM_Stage.bossIcon");
    CheckPictures<TableWorldBossStage, &DataWorldBossStage::BossPicture>("PVBossTable_Boss.BossPicture");
    CheckPictures<TableGuildBoss, &DataGuildBoss::BossIcon>("UnionTable_Monster.BossIcon");
    CheckPictures<TableGuildMedal, &DataGuildMedal::icon>("UnionTable_Icon.icon");
    CheckPictures<TableGuildSkill, &DataGuildSkill::icon>("uniontable_skillnew.icon");
}

// ------------------------------------------------------------------------------------------------------------------

/// The sample game's tables, loaded as the game loads them.
class Content : public testing::Test {
protected:
    // A fresh fixture is made for every test, so each one starts from newly loaded tables. The
    // folder below is a member and therefore exists before this body runs.
    Content() { LoadTables(); }
    // The body runs before the members are destroyed, so the managers are already reset when the
    // temporary folder goes.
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
    // Stop here if loading failed. Empty tables would name nothing, and the loops below would pass
    // without having checked a single cell.
    ASSERT_TRUE(TableManagement::Instance().Ready());
    for (const Reference& reference : kReferences) {
        for (const auto& [key, id] : reference.named()) {
            // Ids are signed in the cells and unsigned as keys. A negative id from FirstNamed()
            // wraps around, so -1 becomes 4294967295 and is reported unless such a key exists.
            const uint32_t target = static_cast<uint32_t>(id);
            if (reference.table) {
                EXPECT_TRUE(reference.table().ContainsKey(target)) << reference.column << " of " << key << ": " << id;
            } else {
                // A text has to be there in all three languages. The message names the text but
                // not the language, so look in each of them when this fails.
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
    // The check runs both ways: each registered reader must have read its file without errors, and
    // each plain table must belong to one of the readers whose names are collected here. A table
    // file that nobody reads is thus noticed too.
    std::set<std::string> known;
    for (const BaseTableReader<>* reader : AllTables()) {
        known.emplace(reader->FileName());
        EXPECT_EQ(reader->Errors(), "");
    }
    for (const auto& [name, text] : ReadPlainTables()) {
        EXPECT_TRUE(known.contains(name)) << "no table reads " << name;
    }
    std::set<std::string, std::less<>> texts; // of two with one key the second would never show
    // The set of keys is shared by all files below the folder, so a key repeated in another file
    // fails just like one repeated in the same file. The file named in the message is where the
    // second one was met.
    for (const auto& file : std::filesystem::recursive_directory_iterator(Files::ContentRoot() + "/languages")) {
        // Folders turn up in a recursive walk as well; they count as empty text and add no keys.
        const std::string text = file.is_regular_file() ? Files::ReadText(file.path().string()).value_or("") : "";
        for (const std::string_view line : Text::SplitViews(text, '\n')) {
            const std::string_view key = line.substr(0, line.find('\t'));
            // The order matters: blank lines and the header "id" are accepted before anything is
            // inserted, so every file may have its own header. For other keys the insertion itself
            // is the test, since it reports false when the key is already there. A line without a
            // tab counts as a key in full.
            EXPECT_TRUE(key.empty() || key == "id" || texts.emplace(key).second) << file.path() << ": " << key;
        }
    }
}

/// In a cell one sees the picture, the colour, a mark on pieces and the level of gems.
TEST_F(Content, GoodsThatDifferLookDifferent)
{
    constexpr int kPieces[] { 18, 26, 87 }, kGems = 46, kTitles = 124; // a title is its words
    // Maps a look, made of picture, colour and piece mark, to the name of the first item that has
    // it.
    std::map<std::tuple<std::string, int, bool>, std::string> names;
    for (const DataItem& item : TableItem::Instance().Values()) {
        // Gems and titles are told apart by something this key doesn't hold, and items without a
        // little icon have no picture to compare.
        if (item.itemtype == kGems || item.itemtype == kTitles || item.icon_little.empty()) {
            continue;
        }
        const std::string name = Util::GetLanguageStr(item.itemName_id);
        const bool piece = std::ranges::count(kPieces, item.itemtype) > 0;
        // Inserting leaves an existing entry alone and returns it, so the comparison is with the
        // first name seen for this look. If "Apple" came first, a "Pear" with the same picture,
        // colour and mark gets "Apple" back and fails, while a second "Apple" passes.
        EXPECT_EQ(names.emplace(std::tuple(item.icon_little, item.itemColor, piece), name).first->second, name);
    }
}

/// Every formation in the tables can be hung: its units exist and its top board holds all others.
TEST_F(Content, AThingHasOneQualityWhereverItIsShown)
{
    // Differences are gathered as text and compared once at the end, so a single failure lists
    // them all with the list, the row and both qualities.
    std::string differ;
    const auto compare = [&](std::string_view list, uint32_t row, int shown, int item) {
        // An item that isn't in the table is passed over, because this test is about qualities and
        // has nothing to compare there.
        const auto told = TableItem::Instance().GetData(static_cast<uint32_t>(item));
        if (told && told->itemColor != shown) {
            differ += Format("{0} {1}: {2}, but item {3} is {4}\n", list, row, shown, item, told->itemColor);
        }
    };
    for (const DataShopRandom& row : TableShopRandom::Instance().Values()) {
        // An empty list makes at() throw, which fails the test instead of reading past the end.
        const int unit = row.include.at(0);
        const bool animal = EShopItemType::IsAnimal(row.type);
        const bool pieces = EShopItemType::IsWhole(row.type) || EShopItemType::IsPieces(row.type);
        // Shop rows for whole units and for pieces hold the number of a unit, which first has to
        // be turned into its piece item. For other types the number already is the item. A whole
        // unit is therefore compared with the colour of its pieces.
        compare("shop", row.id, row.rarity, pieces ? EShopItemType::PieceItem(animal, unit) : unit);
    }
    for (const DataEventFestivalShop& row : TableEventFestivalShop::Instance().Values()) {
        compare("festival", row.id, row.color, row.itemDetail.at(0));
    }
    // Animals and boards have different row types but share the fields used here, so one generic
    // lambda serves both. The flag tells PieceItem() which of the two kinds the id belongs to.
    const auto compareUnits = [&](const auto& units, bool animals) {
        constexpr int kFirstHero = 20000; // heroes are worth more than their pieces
        for (const auto& row : units) {
            compare("unit", row.id, row.quality, row.item_id);
            if (row.id < kFirstHero) {
                compare("pieces", row.id, row.quality, EShopItemType::PieceItem(animals, static_cast<int>(row.id)));
            }
        }
    };
    compareUnits(TableAnimals::Instance().Values(), true);
    compareUnits(TableBoards::Instance().Values(), false);
    for (const DataItem& item : TableItem::Instance().Values()) {
        // Only items of the equipment type have an itemId that may be looked up in TableEquipment;
        // for others the null pointer skips the body. The row found there gives the shown quality,
        // and the item itself is what it is compared with.
        if (const auto piece = item.itemtype == GameDefines::DataEquipType
                ? TableEquipment::Instance().GetData(static_cast<uint32_t>(item.itemId))
                : nullptr) {
            compare("equipment", piece->equipId, piece->quality, static_cast<int>(item.id));
        }
    }
    EXPECT_EQ(differ, "");
}

TEST_F(Content, FormationsCanBeHung)
{
    // A formation passes when each listed position has an entry, each board and animal in use has
    // a row in its table, and at least one animal is present. Table and key are passed along just
    // for the messages.
    const auto check = [](const std::string& text, std::string_view table, uint32_t key) {
        const auto formation = Util::GetJosnToFormationData(text);
        for (const int position : GameDefines::BoardFormationPosArr) {
            const auto board = formation->boardsDic.Get(position);
            // The assertion leaves the lambda and not the whole test: the null board isn't used
            // below, and the remaining rows are still checked.
            ASSERT_TRUE(board) << table << " " << key << ": no board at " << position;
            // Type 0 marks a board that was left out, which is allowed at each position but 16.
            // There the board must name a real row. Even a board left out needs its entry in the
            // dictionary.
            const bool leftOut = board->typeId == 0 && position != 16;
            EXPECT_TRUE(leftOut || TableBoards::Instance().ContainsKey(board->typeId)) << table << " " << key;
        }
        EXPECT_FALSE(formation->actorsDic.Empty()) << table << " " << key;
        for (const auto& [position, animal] : formation->actorsDic) {
            EXPECT_TRUE(TableAnimals::Instance().ContainsKey(animal->typeId)) << table << " " << key;
        }
    };
    // Formations are stored in three tables, and each is read from its own column. A new table
    // with formations needs a loop here as well.
    for (const DataStage_tree& row : TableStage_tree::Instance().Values()) {
        check(row.right_formation, "stageTable_tree", row.id);
    }
    for (const DataPvPAI& row : TablePvPAI::Instance().Values()) {
        check(row.formation, "PVPAITable", row.id);
    }
    for (const DataWorldBossStage& row : TableWorldBossStage::Instance().Values()) {
        check(row.formation, "PVBossTable_Boss", row.ID);
    }
}

/// A night away brings less than half of what a day's missions and duels do.
TEST_F(Content, LevelsComeFromPlaying)
{
    constexpr int kFindsOfANight = 600, kExperience = 100001;
    constexpr uint32_t kLevelOfTheThirdChapter = 14; // before it the idle find none
    int night = 0;
    for (const DataStage& stage : TableStage::Instance().Values()) {
        for (const Ints& find : stage.hang_up_stage_award) {
            // Takes the best single find over all stages, not their sum: a find of { 100001, 2 }
            // is worth 2 * 600 = 1200, and other items count as 0. Each level is then held against
            // this maximum, even if its players haven't reached the stage that gives it.
            night = std::max(night, find.at(0) == kExperience ? find.at(1) * kFindsOfANight : 0);
        }
    }
    for (const DataExp& level : TableExp::Instance().Values()) {
        const int missions = std::accumulate(level.mission_award_exp.begin(), level.mission_award_exp.end(), 0);
        if (level.id >= kLevelOfTheThirdChapter) {
            // Integer division rounds down and the comparison is strict. With 1201 from missions
            // and 1200 from duels the limit is 2401 / 2 = 1200, so a night worth 1200 already
            // fails.
            EXPECT_LT(night, (missions + level.max_exp_per_day) / 2) << level.id;
        }
    }
}

/// Washing is what a rich player's coins are for, so the stones that pay for it too have to be won.
TEST_F(Content, NobodyFindsWashingStonesWhileIdle)
{
    constexpr int kWashStone = 81113;
    for (const DataStage& stage : TableStage::Instance().Values()) {
        for (const Ints& find : stage.hang_up_stage_award) {
            // The item number alone decides, whatever count follows it.
            EXPECT_NE(find.at(0), kWashStone) << stage.id;
        }
    }
}

/// The sample tables give opponents of every kind.
TEST_F(Content, OpponentsCanBeBuilt)
{
    const TablePvPAI& table = TablePvPAI::Instance();
    // The game type is global and outlasts this fixture, which is why the last line of the test
    // sets it to Rank again. Keep that line last when adding checks that depend on the type.
    GameConfige::_gameType = GameType::Relex;
    const auto match = Util::GetJosnToFormationData(table.GetFormationStr(40, { 1, 1 }, 2, 0.5f, 30));
    Ints stars;
    // Only stars above 0 are collected, so units without stars don't show up in the list. Animals
    // and boards are noted into the same list.
    const auto note = [&stars](const auto& units) {
        for (const auto& [place, unit] : units) {
            if (unit->star > 0) {
                stars.push_back(unit->star);
            }
        }
    };
    note(match->actorsDic);
    note(match->boardsDic);
    // Sorting makes the check independent of which unit got which star. Exactly two units may have
    // any, one with 1 star and one with 2.
    std::ranges::sort(stars);
    EXPECT_EQ(stars, (Ints { 1, 2 }));
    EXPECT_EQ(match->beastSkillDic.Size(), 2u) << "slots for a player of this level";
    EXPECT_EQ(GameConfige::AIAbilityDataID, 2);

    // Written out as text, two formations can be compared as strings and put into a set.
    const auto rescue = [&](int seed) {
        return Util::GetFormationToJson(*table.GetRescueModeFormationStr(2500, seed, 60, { 2, 2, 1 }, 3, 1.5f));
    };
    // The same seed must give the same opponent each time.
    EXPECT_EQ(rescue(7), rescue(7));
    std::set<std::string> enemies;
    for (int seed = 1; seed <= 20; ++seed) {
        enemies.insert(rescue(seed));
    }
    // Different seeds have to matter, but some may coincide: 20 seeds must give at least 6
    // different formations.
    EXPECT_GT(enemies.size(), 5u);
    GameConfige::_gameType = GameType::Rank;
}

/// The map's stages lead from one to the next, each with its field and three stars.
TEST_F(Content, StagesLeadOn)
{
    // Kind 1 is checked against the star awards of the ordinary chapters and kind 2 against those
    // of the hard ones.
    for (const int kind : { 1, 2 }) {
        const auto stages = TableStage::Instance().GetStagesByChapter(INT_MAX, INT_MAX, kind);
        // An empty list would let the loop below pass without checking a stage.
        ASSERT_FALSE(stages.empty());
        for (size_t i = 0; i < stages.size(); ++i) {
            const DataStage& stage = *stages[i];
            // Stages with the ids 101, 102 and 103 must hold 102, 103 and -1: each names its
            // successor in the list, and the last one ends the chain.
            EXPECT_EQ(stage.nextid, i + 1 < stages.size() ? static_cast<int>(stages[i + 1]->id) : -1) << stage.id;
            EXPECT_EQ(stage.stage_target.size(), 2u) << stage.id;
            EXPECT_EQ(Text::Split(stage.stage_target_str, ";").size(), 2u) << stage.id;
            // The type of a stage decides which table its analysisStageID belongs to. The same
            // number may exist in both, so looking in just the right one matters.
            EXPECT_TRUE(stage.type == static_cast<int>(GameType::Stage_balloon)
                    ? TableStage_balloon::Instance().ContainsKey(stage.analysisStageID)
                    : TableStage_tree::Instance().ContainsKey(stage.analysisStageID))
                << stage.id;
            // A chapter of 10 stages must offer 30 stars in its award table. Stages are counted
            // per chapter and kind, so adding one to a chapter means raising that total as well.
            // The signed size avoids comparing signed with unsigned numbers.
            EXPECT_EQ(kind == 1 ? TableChapterStarAward::Instance().GetTotalStarByChapter(stage.chapter)
                                : TableHardStarAward::Instance().GetTotalStarByChapter(stage.chapter),
                3 * std::ssize(TableStage::Instance().GetStagesByChapter(stage.chapter, kind)))
                << stage.id;
        }
    }
}

/// What a mission asks for has to be counted: the client tells what happens inside a battle, the server knows all else.
TEST_F(Content, MissionsAskOnlyForWhatIsCounted)
{
    using enum MissionType;
    // This list is kept by hand. A kind that is neither here nor accepted by IsCountedHere() fails
    // as soon as a table below uses it.
    constexpr MissionType kToldByClients[]
        = { 使用动物获得胜利, 获得胜利, 完成绳子破坏, 完成棍子破坏, 完成绳结破坏, 完成战斗, 拾取道具, 打掉动物,
              打掉棍子, 多杀, 用动物完成最后一击, 使用不同的动物完成最后一击, WatchReplay, JoinWorldBoss };
    constexpr int kLogins = 18, kPayments = 81; // activities count them
    const auto check = [&](const auto& table, auto... cells) {
        for (const auto& row : table.Values()) {
            // The pack expands into one kind per column given, so a row with three parameter
            // columns is checked three times. Kind 0 means that the column asks for nothing.
            for (const int kind : { MissionParam::Kind(row.*cells)... }) {
                EXPECT_TRUE(kind == 0 || kind == kLogins || kind == kPayments || IsCountedHere(kind)
                    || std::ranges::count(kToldByClients, MissionType(kind)) > 0)
                    << kind << " in " << table.FileName();
            }
        }
    };
    check(TableMissionNew::Instance(), &DataMissionNew::paramList);
    check(TableNewbeeDayMission::Instance(), &DataNewbeeDayMission::paramList);
    check(TableActorGrowthMission::Instance(), &DataActorGrowthMission::paramList);
    check(TableWishTask::Instance(), &DataWishTask::paramList);
    check(TableEvent15_Mission::Instance(), &DataEvent15_Mission::EventType);
    // Unlocking can depend on up to three conditions, each in a column of its own, and all of them
    // go through the same check.
    check(TableUnlockFunctionConfig::Instance(), &DataUnlockFunctionConfig::paramList1,
        &DataUnlockFunctionConfig::paramList2, &DataUnlockFunctionConfig::paramList3);
}

/// Without these the home screen or a battle fails.
TEST_F(Content, HasWhatTheFirstHourNeeds)
{
    EXPECT_TRUE(TableMutiLanguageTable_CN::Instance().ContainsKey(1540));
    EXPECT_GT(TableMutiLanguage::Instance().Count(), 0u);
    EXPECT_TRUE(TableUnlockLevel::Instance().ContainsKey(10008));
    EXPECT_TRUE(TableAnimals::Instance().ContainsKey(10001));
    EXPECT_TRUE(TableBoards::Instance().ContainsKey(10010));
    // The result is used without a null check, so a row for power 0 has to exist.
    EXPECT_GT(TablePowerEffect::Instance().GetDataByPower(0)->X, 0);
    // Levels must run from 1 to the number of rows without a gap. With keys 1, 2 and 4 the count
    // is 3, and level 3 is reported as missing.
    for (uint32_t level = 1; level <= TableExp::Instance().Count(); ++level) {
        EXPECT_TRUE(TableExp::Instance().ContainsKey(level)) << level;
    }
}

/// Nothing asks for more than players can ever have.
TEST_F(Content, WhatIsAskedForCanBeReached)
{
    constexpr uint32_t kPlainBoard = 10010;
    for (const DataBoards& board : TableBoards::Instance().Values()) {
        // The condition leaves out ids from twice the hero offset on, boards without an item, and
        // the plain board.
        if (board.id < 2 * kHeroOffset && board.item_id > 0 && board.id != kPlainBoard) {
            // Only the first number of the shop's goods is compared, since that is the item; how
            // many are sold and for what price plays no part here.
            const int piece = EShopItemType::PieceItem(false, static_cast<int>(board.id));
            EXPECT_TRUE(TableTrialShop::Instance().First([=](const DataTrialShop& goods) {
                return goods.shopArr.at(0) == piece;
            })) << piece
                << " is sold to everybody who climbs the tower";
        }
    }
    int points = 0, stars = 0;
    for (const DataAchievement& achievement : TableAchievement::Instance().Values()) {
        // Inactive achievements can't be earned, so their points don't count. With 10 and 20
        // active and 50 inactive the sum is 30, and a level that asks for 40 fails below.
        points += achievement.isActive > 0 ? achievement.point : 0;
    }
    for (const DataAchieveExp& level : TableAchieveExp::Instance().Values()) {
        EXPECT_LE(level.sum_exp, points) << level.id;
    }
    for (const DataStarPower& row : TableStarPower::Instance().Values()) {
        // The highest star in the table, against which the book entries below are measured.
        stars = std::max(stars, static_cast<int>(row.star));
    }
    for (const DataBook& entry : TableBook::Instance().Values()) {
        // Only entries of type 2 ask for stars; the parameter of other types is not compared.
        EXPECT_TRUE(entry.type != 2 || entry.needParam <= stars) << entry.id;
    }
}

TEST_F(Content, EveryAnimalHasATacticWhereverItHangs)
{
    for (const DataAnimals& animal : TableAnimals::Instance().Values()) {
        // The remainder drops the hero part of the id and the sum puts it back into the ordinary
        // range. For an offset of 10000, both 10003 and 20003 give 10003, so a hero needs no
        // tactics of its own.
        const int ordinary = static_cast<int>(animal.id) % kHeroOffset + kHeroOffset; // heroes fight like it
        for (const int floor : { 2, 3 }) {
            for (int enemies = 1; enemies <= 6; ++enemies) {
                // A single row must match all three conditions at once. Each animal is asked about
                // 2 floors and 1 to 6 enemies, which makes 12 combinations; one row can cover
                // several of them, because enemyRest is a list.
                EXPECT_TRUE(TableAITactic::Instance().First([&](const DataAITactic& tactic) {
                    return tactic.animalID == ordinary && tactic.animalLayer == floor
                        && std::ranges::count(tactic.enemyRest, enemies) > 0;
                })) << animal.id
                    << " on floor " << floor << " against " << enemies;
            }
        }
    }
}

/// Items of these kinds stand for a row of another table.
TEST_F(Content, ItemsLeadToTheirRows)
{
    // Each item type is paired with the table its itemId points into. The pair holds a reference
    // to the base reader, so tables of different types fit into one array without being copied.
    const std::pair<int, const BaseTableReader<>&> kinds[] = { { 2, TableAnimals::Instance() },
        { 3, TableBoards::Instance() }, { 27, TableEquipment::Instance() }, { 46, TableGemProperty::Instance() } };
    for (const auto& [type, table] : kinds) {
        for (const DataItem* item : TableItem::Instance().GetItemListByType(type)) {
            EXPECT_TRUE(table.ContainsKey(item->itemId)) << item->id << " in " << table.FileName();
        }
    }
}

}

// Only the first number of a reward is checked. Numbers from 1001 to 1999 are chests and
// everything else is an item, the limits 1000 and 2000 included. An item with a number inside that
// range would be looked up among the chests, so new items for this ladder have to stay out of it.
TEST_F(Content, TheLadderOfGradesGivesItemsOrChests)
{
    for (const DataRankStar& row : TableRankStar::Instance().Values()) {
        const auto id = static_cast<uint32_t>(row.reward.at(0));
        EXPECT_TRUE(
            id > 1000 && id < 2000 ? TableUnitChest::Instance().ContainsKey(id) : TableItem::Instance().ContainsKey(id))
            << row.id;
    }
}
