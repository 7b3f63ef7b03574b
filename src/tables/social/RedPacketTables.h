/*
 * Describes the rows of three tables (bone buildings, red packets and coded nodes) and their
 * readers. Each row type lists its fields in Columns(), and its reader names the table through
 * FileName(). A row can adjust its own values in OnReaded(), as the red packets do with their
 * price.
 */
#pragma once

#include "settings/GameDefines.h"
#include "tables/BaseTableReader.h"

class DataBoneBuild : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t level = 0, type = 0;
    std::string des;
    float value = 0;
    int32_t cost = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBoneBuild;
        // The array is static because the returned span only points at it; a local one would be
        // gone after the return.
        static const Column columns[] = { &Row::id, &Row::level, &Row::type, &Row::des, &Row::value, &Row::cost };
        return columns;
    }
    /// What the building gives; how much may be held also depends on the guild's skills.
    float boneMaxTotal() const;
};

class TableBoneBuild : public BaseTableReader<DataBoneBuild> {
public:
    static TableBoneBuild& Instance();
    std::string_view FileName() const override { return "BoneMarketBuildTable"; }
    Maybe<const DataBoneBuild> GetDataByTypeAndLevel(int type, int level) const;
};

class DataRedPacket : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t num = 0, total_price = 0, item_id = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataRedPacket;
        static const Column columns[] = { &Row::id, &Row::num, &Row::total_price, &Row::item_id };
        return columns;
    }
    // Scales in place, so it must run once per row: if the rate were 10, a price of 5 would become
    // 50, and 500 after a second call.
    void OnReaded() override { total_price *= GameDefines::MONEY_RATE; }
};

class TableRedPacket : public BaseTableReader<DataRedPacket> {
public:
    static TableRedPacket& Instance();
    std::string_view FileName() const override { return "redPacketTable"; }
};

class DataQuabNode : public BaseTableData {
public:
    uint32_t id = 0;
    std::string code;

    static std::span<const Column> Columns()
    {
        using Row = DataQuabNode;
        static const Column columns[] = { &Row::id, &Row::code };
        return columns;
    }
};

class TableQuabNode : public BaseTableReader<DataQuabNode> {
public:
    static TableQuabNode& Instance();
    std::string_view FileName() const override { return "quabHotfixTable"; }
};
