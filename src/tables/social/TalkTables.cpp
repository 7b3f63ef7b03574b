/*
 * Answers queries on the tables of spoken lines, from stage dialog to the remarks of main UI
 * animals. The dialog queries filter rows with a predicate, while the NPC answers are put in a
 * dictionary when the table is initialized. Asking for an animal's remark changes state, as a
 * counter for its id moves on.
 */
#include "tables/social/TalkTables.h"
#include "core/Manager.h"
#include "util/text/Language.h"

TableBattleTalk& TableBattleTalk::Instance() { return Singleton<TableBattleTalk>::Instance(); }

TableChatConfig& TableChatConfig::Instance() { return Singleton<TableChatConfig>::Instance(); }

TableChat& TableChat::Instance() { return Singleton<TableChat>::Instance(); }

TableDialog& TableDialog::Instance() { return Singleton<TableDialog>::Instance(); }

TableEmotion& TableEmotion::Instance() { return Singleton<TableEmotion>::Instance(); }

TableMainUIAnimal& TableMainUIAnimal::Instance() { return Singleton<TableMainUIAnimal>::Instance(); }

TableNPCTalk& TableNPCTalk::Instance() { return Singleton<TableNPCTalk>::Instance(); }

void TableNPCTalk::OnInitialized()
{
    // Clearing first keeps the answers of an earlier load from surviving a second one.
    _answers.Clear();
    for (const DataNPCTalk& row : Values()) {
        _answers.Set(row.content_id, row.answer_id);
    }
}

namespace {

bool SaidInTurn(const DataDialog& row, int stageId, int turns)
{
    constexpr int32_t kInBattle = 3;
    // The size check must come before index 1 is read. A row with {3, 2} is said in turn 2 of the
    // battle; {3} alone fits no turn.
    return row.stageId == stageId && row.fightType.size() >= 2 && row.fightType[0] == kInBattle
        && row.fightType[1] == turns;
}

}

std::vector<const DataDialog*> TableDialog::GetDialogListByStageId(int stageId, int fightType) const
{
    return Where([=](const DataDialog& row) {
        return row.stageId == stageId && !row.fightType.empty() && row.fightType[0] == fightType;
    });
}

std::vector<const DataDialog*> TableDialog::GetFightingDialog(int stageId, int turns) const
{
    return Where([=](const DataDialog& row) { return SaidInTurn(row, stageId, turns); });
}

Maybe<const DataDialog> TableDialog::GetFightingOneDialog(int stageId, int turns) const
{
    return First([=](const DataDialog& row) { return SaidInTurn(row, stageId, turns); });
}

std::vector<const DataBattleTalk*> TableBattleTalk::GetBattleTalks() const
{
    return Where([](const DataBattleTalk&) { return true; });
}

std::string TableMainUIAnimal::GetTextByID(int id)
{
    const auto row = GetData(static_cast<uint32_t>(id));
    // The check for an empty list also keeps the modulo below from dividing by zero.
    if (!row || row->talk_ids.empty()) {
        return {};
    }
    // Taken by reference so that the increment is stored. With three remarks, counts 0, 1, 2, 3
    // choose entries 0, 1, 2, 0.
    size_t& next = _talkIdx[id];
    return Util::GetLanguageStr(row->talk_ids[next++ % row->talk_ids.size()]);
}
