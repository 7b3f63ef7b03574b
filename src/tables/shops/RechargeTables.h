/*
 * Describes the rows of three recharge tables and the readers that hold them. Each row type lists
 * its fields as member pointers, and each reader names its table through FileName and gives out
 * one shared instance. Once a row is read, OnReaded lets it check or adjust its own fields.
 * TableRecharge also offers its rows sorted out by type.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataNewDataTotalRecharge : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t request_RMB = 0;
    IntLists award;

    static std::span<const Column> Columns()
    {
        using Row = DataNewDataTotalRecharge;
        /* The entries hold member pointers and no column names, so keep their order in step with
           the data when adding a field. */
        static const Column columns[] = { &Row::id, &Row::request_RMB, &Row::award };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TableNewDataTotalRecharge : public BaseTableReader<DataNewDataTotalRecharge> {
public:
    static TableNewDataTotalRecharge& Instance();
    std::string_view FileName() const override { return "EventNew_LeiJiChongZhi"; }
};

class DataIOSRecharge : public BaseTableData {
public:
    uint32_t id = 0;
    std::string name, des, price;

    static std::span<const Column> Columns()
    {
        using Row = DataIOSRecharge;
        static const Column columns[] = { &Row::id, &Row::name, &Row::des, &Row::price };
        return columns;
    }
};

class TableIOSRecharge : public BaseTableReader<DataIOSRecharge> {
public:
    static TableIOSRecharge& Instance();
    std::string_view FileName() const override { return "IOSRechargeTable"; }
};

class DataRecharge : public BaseTableData {
public:
    uint32_t id = 0;
    std::string type_str;
    int32_t type = 0;
    float cost = 0;
    /* After OnReaded this is the table's number times MONEY_RATE, so callers must not scale it
       again. */
    int32_t gain = 0;
    std::string iap_id;
    int32_t button_desid = 0, more_des_id = 0;
    std::string icon, icon_type;
    int32_t cost_language_id = 0;
    float icon_scale = 0;
    int32_t diamond_worth = 0, seed_worth = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataRecharge;
        static const Column columns[] = { &Row::id, &Row::type_str, &Row::type, &Row::cost, &Row::gain, &Row::iap_id,
            &Row::button_desid, &Row::more_des_id, &Row::icon, &Row::icon_type, &Row::cost_language_id,
            &Row::icon_scale, &Row::diamond_worth, &Row::seed_worth };
        return columns;
    }
    void OnReaded() override;
};

class TableRecharge : public BaseTableReader<DataRecharge> {
public:
    static TableRecharge& Instance();
    std::string_view FileName() const override { return "rechargeTable"; }
    std::vector<const DataRecharge*> GetRMBToDiamondList() const { return OfKind(1); }
    std::vector<const DataRecharge*> GetVIPList() const { return OfKind(2); }
    std::vector<const DataRecharge*> GetRMBToBananaList() const { return OfKind(4); }
    std::vector<const DataRecharge*> GetItemsList() const { return OfKind(9); }

private:
    /* The four lists above differ only in the number they pass: GetVIPList passes 2 and gets the
       rows whose type is 2. Callers receive const pointers to rows, not copies. */
    std::vector<const DataRecharge*> OfKind(int type) const
    {
        return Where([=](const DataRecharge& row) { return row.type == type; });
    }
};
