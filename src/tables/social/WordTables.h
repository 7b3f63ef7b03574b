#pragma once

#include "tables/BaseTableReader.h"
#include "tables/social/WordFilter.h"

class DataBlockWord : public BaseTableData {
public:
    uint32_t id = 0;
    Strings words;

    static std::span<const Column> Columns()
    {
        using Row = DataBlockWord;
        static const Column columns[] = { &Row::id, &Row::words };
        return columns;
    }
};

class TableBlockWord : public BaseTableReader<DataBlockWord> {
public:
    static TableBlockWord& Instance();
    std::string_view FileName() const override { return "blockWordsTable"; }
    /// Fills the filter anew.
    void OnInitialized() override;

    void InitBlockWords(const Strings& badwords);
    bool IsBlocking(std::string_view text) const;
    /// The text with its blocked words masked by '*'. Some characters make it lose its blanks and '&' first, so that
    /// these don't hide a word.
    std::string FilterWords(std::string_view text) const;

private:
    WordFilter _filter;
};

class DataServerNames : public BaseTableData {
public:
    uint32_t id = 0;
    std::string name, icon, province;

    static std::span<const Column> Columns()
    {
        using Row = DataServerNames;
        static const Column columns[] = { &Row::id, &Row::name, &Row::icon, &Row::province };
        return columns;
    }
};

class TableServerNames : public BaseTableReader<DataServerNames> {
public:
    static TableServerNames& Instance();
    std::string_view FileName() const override { return "clientRandomName"; }
};

class DataRandomName : public BaseTableData {
public:
    uint32_t id = 0;
    std::string name_1;
    int32_t name_1_tag = 0;
    std::string name_2;
    int32_t name_2_tag = 0;
    std::string name_3;
    int32_t name_3_tag = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataRandomName;
        static const Column columns[] = { &Row::id, &Row::name_1, &Row::name_1_tag, &Row::name_2, &Row::name_2_tag,
            &Row::name_3, &Row::name_3_tag };
        return columns;
    }
};

class TableRandomName : public BaseTableReader<DataRandomName> {
public:
    static TableRandomName& Instance();
    std::string_view FileName() const override { return "TalbeNameRandom"; }
    /// A name of at most ten characters. `isDefault` leaves out the parts that are kept for shows.
    std::string GetRandomName(bool isDefault);

private:
    std::string _lastRandomName = "-1";
};
