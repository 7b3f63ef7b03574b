/*
 * Gives access to the talk, chat and dialog tables, each through the one object that Singleton
 * holds for its class, and builds the answer lookup of TableNPCTalk from its rows.
 */
#include "tables/TalkTables.h"
#include "core/Manager.h"

TableBattleTalk& TableBattleTalk::Instance() { return Singleton<TableBattleTalk>::Instance(); }

TableChatConfig& TableChatConfig::Instance() { return Singleton<TableChatConfig>::Instance(); }

TableChat& TableChat::Instance() { return Singleton<TableChat>::Instance(); }

TableDialog& TableDialog::Instance() { return Singleton<TableDialog>::Instance(); }

TableEmotion& TableEmotion::Instance() { return Singleton<TableEmotion>::Instance(); }

TableMainUIAnimal& TableMainUIAnimal::Instance() { return Singleton<TableMainUIAnimal>::Instance(); }

TableNPCTalk& TableNPCTalk::Instance() { return Singleton<TableNPCTalk>::Instance(); }

void TableNPCTalk::OnInitialized()
{
    // Starts from nothing, so that a content_id which the current rows no longer have doesn't keep
    // its old answer.
    _answers.Clear();
    for (const DataNPCTalk& row : Values()) {
        _answers.Set(row.content_id, row.answer_id);
    }
}
