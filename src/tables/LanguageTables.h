#pragma once

#include "tables/BaseTableReader.h"

/// The words of a text id in one language.
class IDataMutiLanguage : public BaseTableData {
public:
    uint32_t Id = 0;

    virtual const std::string& Text() const = 0;

protected:
    ~IDataMutiLanguage() = default;
};

class DataMutiLanguage : public IDataMutiLanguage {
public:
    std::string Chinese, English, Tw, Fr, Kr, Jp, Ar;

    const std::string& Text() const override { return Chinese; }
    static std::span<const Column> Columns()
    {
        using Row = DataMutiLanguage;
        static const Column columns[]
            = { &Row::Id, &Row::Chinese, &Row::English, &Row::Tw, &Row::Fr, &Row::Kr, &Row::Jp, &Row::Ar };
        return columns;
    }
};

/// Its rows only tell that texts are there; words come from the table of each language.
class TableMutiLanguage : public BaseTableReader<DataMutiLanguage> {
public:
    static TableMutiLanguage& Instance();
    std::string_view FileName() const override { return "mutiLanguageTable"; }

    /// The shown words in the player's language. Without a row: a few built-in words, those that ship with
    /// the program, else the id itself.
    static std::string GetText(int id);
    /// The row of the player's language; nothing before the tables are loaded.
    static Maybe<const IDataMutiLanguage> GetIData(int key);
    /// Turns the name of a sprite that has words on it ("title_…", "bg_…") into the one of the player's language.
    static void GetSpriteName(std::string& spriteName);
    /// The picture of these words in the player's language: "title" gives "title_CN".
    static std::string SpriteOf(std::string_view words);
};

class DataMutiLanguageTable_CN : public IDataMutiLanguage {
public:
    std::string Chinese;

    const std::string& Text() const override { return Chinese; }
    static std::span<const Column> Columns()
    {
        using Row = DataMutiLanguageTable_CN;
        static const Column columns[] = { &Row::Id, &Row::Chinese };
        return columns;
    }
};

class TableMutiLanguageTable_CN : public BaseTableReader<DataMutiLanguageTable_CN> {
public:
    static TableMutiLanguageTable_CN& Instance();
    std::string_view FileName() const override { return "mutiLanguageTable_CN"; }
};

class DataMutiLanguageTable_EN : public IDataMutiLanguage {
public:
    std::string English;

    const std::string& Text() const override { return English; }
    static std::span<const Column> Columns()
    {
        using Row = DataMutiLanguageTable_EN;
        static const Column columns[] = { &Row::Id, &Row::English };
        return columns;
    }
};

class TableMutiLanguageTable_EN : public BaseTableReader<DataMutiLanguageTable_EN> {
public:
    static TableMutiLanguageTable_EN& Instance();
    std::string_view FileName() const override { return "mutiLanguageTable_EN"; }
};

class DataMutiLanguageTable_TW : public IDataMutiLanguage {
public:
    std::string Tw;

    const std::string& Text() const override { return Tw; }
    static std::span<const Column> Columns()
    {
        using Row = DataMutiLanguageTable_TW;
        static const Column columns[] = { &Row::Id, &Row::Tw };
        return columns;
    }
};

class TableMutiLanguageTable_TW : public BaseTableReader<DataMutiLanguageTable_TW> {
public:
    static TableMutiLanguageTable_TW& Instance();
    std::string_view FileName() const override { return "mutiLanguageTable_TW"; }
};
