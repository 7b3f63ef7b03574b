/*
 * Describes an item row and its reader. Columns tells BaseTableReader which members to fill, and
 * callers reach the loaded rows through TableItem::Instance.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataItem : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t itemtype = 0, itemId = 0, itemColor = 0;
    bool isPackage = false;
    IntLists packageIDs;
    int32_t itemName_id = 0;
    std::string icon, icon_little;
    int32_t des_id = 0, salePrice = 0;
    bool highlight = false;

    static std::span<const Column> Columns()
    {
        using Row = DataItem;
        /* Static, since the span returned below only refers to the array. The order matches the
           declarations above; keep both in step when adding a field. */
        static const Column columns[]
            = { &Row::id, &Row::itemtype, &Row::itemId, &Row::itemColor, &Row::isPackage, &Row::packageIDs,
                  &Row::itemName_id, &Row::icon, &Row::icon_little, &Row::des_id, &Row::salePrice, &Row::highlight };
        return columns;
    }
};

class TableItem : public BaseTableReader<DataItem> {
public:
    static TableItem& Instance();
    std::string_view FileName() const override { return "tableItem"; }
};
