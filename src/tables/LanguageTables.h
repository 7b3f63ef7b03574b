#pragma once

#include "tables/BaseTableReader.h"

class DataMutiLanguage : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string Chinese, English, Tw, Fr, Kr, Jp, Ar;

    static std::span<const Column> Columns()
    {
        using Row = DataMutiLanguage;
        static const Column columns[]
            = { &Row::Id, &Row::Chinese, &Row::English, &Row::Tw, &Row::Fr, &Row::Kr, &Row::Jp, &Row::Ar };
        return columns;
    }
};

class TableMutiLanguage : public BaseTableReader<DataMutiLanguage> {
public:
    static TableMutiLanguage& Instance();
    std::string_view FileName() const override { return "mutiLanguageTable"; }
};

class DataMutiLanguageTable_CN : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string Chinese;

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

class DataMutiLanguageTable_EN : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string English;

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

class DataMutiLanguageTable_TW : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string Tw;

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
