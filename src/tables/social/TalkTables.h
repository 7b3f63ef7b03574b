/*
 * Defines the rows and readers for battle talk, chat, stage dialog, emotions, animal remarks and
 * NPC phrases. A row type names its fields in Columns(), and the reader built on it supplies the
 * table name and any special queries. Two readers keep data beside their rows: the NPC talk
 * derives a dictionary in OnInitialized(), and the animal remarks keep counters, which is why
 * their query is not const.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataBattleTalk : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t content_id = 0, p2ve_id = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBattleTalk;
        static const Column columns[] = { &Row::id, &Row::content_id, &Row::p2ve_id };
        return columns;
    }
};

class TableBattleTalk : public BaseTableReader<DataBattleTalk> {
public:
    static TableBattleTalk& Instance();
    std::string_view FileName() const override { return "battleTalkTable"; }
    // Returns every row, since its predicate accepts them all; the list holds pointers, not
    // copies.
    std::vector<const DataBattleTalk*> GetBattleTalks() const;
};

class DataChatConfig : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t Unlock = 0, Display = 0;
    Ints ChatButton;

    static std::span<const Column> Columns()
    {
        using Row = DataChatConfig;
        static const Column columns[] = { &Row::Id, &Row::Unlock, &Row::Display, &Row::ChatButton };
        return columns;
    }
};

class TableChatConfig : public BaseTableReader<DataChatConfig> {
public:
    static TableChatConfig& Instance();
    std::string_view FileName() const override { return "ChatConfig"; }
};

class DataChat : public BaseTableData {
public:
    uint32_t ID = 0;
    // All of these are text, Priority and Retain included, so convert them before comparing by
    // size: as strings, "10" sorts before "9".
    std::string Type, Type2, Channel, Prefab, Jump, Label, Priority, Retain;

    static std::span<const Column> Columns()
    {
        using Row = DataChat;
        static const Column columns[] = { &Row::ID, &Row::Type, &Row::Type2, &Row::Channel, &Row::Prefab, &Row::Jump,
            &Row::Label, &Row::Priority, &Row::Retain };
        return columns;
    }
};

class TableChat : public BaseTableReader<DataChat> {
public:
    static TableChat& Instance();
    std::string_view FileName() const override { return "ChatTable"; }
};

class DataDialog : public BaseTableData {
public:
    uint32_t dialogId = 0;
    int32_t nextDialogId = 0, stageId = 0;
    // The first entry is the occasion. For battle lines (3) the second is the turn, so {3, 2}
    // belongs to turn 2. A row with an empty list is found by none of the dialog queries below.
    Ints fightType;
    int32_t positionType = 0;
    std::string sprite;
    int32_t nameId = 0, talkId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataDialog;
        static const Column columns[] = { &Row::dialogId, &Row::nextDialogId, &Row::stageId, &Row::fightType,
            &Row::positionType, &Row::sprite, &Row::nameId, &Row::talkId };
        return columns;
    }
};

class TableDialog : public BaseTableReader<DataDialog> {
public:
    static TableDialog& Instance();
    std::string_view FileName() const override { return "dialogueTable"; }
    /// The lines of a stage for one occasion: 2 the result screen, 3 the battle.
    std::vector<const DataDialog*> GetDialogListByStageId(int stageId, int fightType) const;
    // Takes only rows whose fightType starts with 3 and has `turns` as its second entry.
    std::vector<const DataDialog*> GetFightingDialog(int stageId, int turns) const;
    // Uses the same test as GetFightingDialog() but gives a single row; there may be none, so
    // check the result before use.
    Maybe<const DataDialog> GetFightingOneDialog(int stageId, int turns) const;
};

class DataEmotion : public BaseTableData {
public:
    uint32_t id = 0;
    std::string icon;
    int32_t emotionName_id = 0, des_id = 0;
    Ints UnlockArr;

    static std::span<const Column> Columns()
    {
        using Row = DataEmotion;
        static const Column columns[] = { &Row::id, &Row::icon, &Row::emotionName_id, &Row::des_id, &Row::UnlockArr };
        return columns;
    }
};

class TableEmotion : public BaseTableReader<DataEmotion> {
public:
    static TableEmotion& Instance();
    std::string_view FileName() const override { return "EmotionTable"; }
};

class DataMainUIAnimal : public BaseTableData {
public:
    uint32_t id = 0;
    // Language ids of the remarks, used in list order; with an empty list GetTextByID() returns an
    // empty string.
    Ints talk_ids;

    static std::span<const Column> Columns()
    {
        using Row = DataMainUIAnimal;
        static const Column columns[] = { &Row::id, &Row::talk_ids };
        return columns;
    }
};

class TableMainUIAnimal : public BaseTableReader<DataMainUIAnimal> {
public:
    static TableMainUIAnimal& Instance();
    std::string_view FileName() const override { return "mainUIAnimalTalkTable"; }
    /// The animal's next remark; after the last one comes the first again.
    std::string GetTextByID(int id);

private:
    // Counts the remarks given so far. The count is not wrapped here but reduced by the list's
    // length at each use, so it still gives a valid index if that length changes.
    Dict<int32_t, size_t> _talkIdx; // by animal
};

class DataNPCTalk : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t content_id = 0, answer_id = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataNPCTalk;
        static const Column columns[] = { &Row::id, &Row::content_id, &Row::answer_id };
        return columns;
    }
};

class TableNPCTalk : public BaseTableReader<DataNPCTalk> {
public:
    static TableNPCTalk& Instance();
    std::string_view FileName() const override { return "NpctalkTable"; }
    // Rebuilds _answers from the rows, so Answers() is only useful after it has run.
    void OnInitialized() override;

    /// Text id of a phrase → text id of the answer to it.
    const Dict<int32_t, int32_t>& Answers() const { return _answers; }

private:
    Dict<int32_t, int32_t> _answers;
};
