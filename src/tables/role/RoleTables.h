/*
 * Declares the data of the player's role: head frames, lead actions, clothes, talents and titles.
 * Talents and titles are grouped in OnInitialized(), which needs the rows to be loaded, so
 * talentDic and typeDic are empty before it has run. The groups and the list results point to the
 * reader's rows and must not outlive them.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataHeadFrame : public BaseTableData {
public:
    // Ids 1021 to 1024 are the VIP frames, which GetAllFrames() leaves out under SHIELD_VIP unless
    // the player owns them. A VIP frame with another id would slip past that test.
    uint32_t id = 0;
    std::string icon;
    int32_t name_id = 0, des_id = 0;
    Ints show_type;
    std::string talk_bg_icon;

    static std::span<const Column> Columns()
    {
        using Row = DataHeadFrame;
        static const Column columns[]
            = { &Row::id, &Row::icon, &Row::name_id, &Row::des_id, &Row::show_type, &Row::talk_bg_icon };
        return columns;
    }
};

class TableHeadFrame : public BaseTableReader<DataHeadFrame> {
public:
    static TableHeadFrame& Instance();
    std::string_view FileName() const override { return "headFrameTable"; }
    /// The player's frames, then the others that may be shown.
    std::vector<const DataHeadFrame*> GetAllFrames() const;
};

class DataLeadAction : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string Action, Speak;

    static std::span<const Column> Columns()
    {
        using Row = DataLeadAction;
        static const Column columns[] = { &Row::Id, &Row::Action, &Row::Speak };
        return columns;
    }
};

class TableLeadAction : public BaseTableReader<DataLeadAction> {
public:
    static TableLeadAction& Instance();
    std::string_view FileName() const override { return "LeadAction"; }
};

class DataRoleClothes : public BaseTableData {
public:
    uint32_t id = 0;
    // itemId is the key into the player's bag. sexType is compared with 1 or 0: GetListBySex()
    // turns a sex of 1 into 1 and other values into 0 first.
    int32_t itemId = 0, sexType = 0;
    FloatLists attribute;
    // The order of the rows with the same number decides which owned variant GetItemCountByGroup()
    // counts.
    int32_t group = 0;
    std::string paintingName, skeldaName;

    static std::span<const Column> Columns()
    {
        using Row = DataRoleClothes;
        static const Column columns[] = { &Row::id, &Row::itemId, &Row::sexType, &Row::attribute, &Row::group,
            &Row::paintingName, &Row::skeldaName };
        return columns;
    }
};

class TableRoleClothes : public BaseTableReader<DataRoleClothes> {
public:
    static TableRoleClothes& Instance();
    std::string_view FileName() const override { return "LeadFashion"; }
    std::vector<const DataRoleClothes*> GetListBySex(int sex) const;
    /// The variants of one outfit.
    std::vector<const DataRoleClothes*> GetDataListByGroup(int group) const;
    /// How many the player has of the first variant that is owned.
    int GetItemCountByGroup(int group) const;
};

class DataRoleTalent : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t talentType = 0, talentLevel = 0, nameId = 0;
    // The length is the number of steps in the stage, so adding an entry moves the point at which
    // IsCurDataFull() becomes true.
    Ints costList;
    FloatLists attributeList;
    std::string iconName;
    int32_t bagId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataRoleTalent;
        static const Column columns[] = { &Row::id, &Row::talentType, &Row::talentLevel, &Row::nameId, &Row::costList,
            &Row::attributeList, &Row::iconName, &Row::bagId };
        return columns;
    }
};

class TableRoleTalent : public BaseTableReader<DataRoleTalent> {
public:
    static TableRoleTalent& Instance();
    std::string_view FileName() const override { return "LeadTalent"; }
    void OnInitialized() override { talentDic = GroupBy(&DataRoleTalent::talentType); }

    // Stages are the rows, counted from 1; each has as many steps as costs.
    Maybe<const DataRoleTalent> GetCurData(int stage, int step) const;
    // True from the last step on: with 10 costs, step 9 gives false and step 10 true. A stage
    // outside the table is never full.
    bool IsCurDataFull(int stage, int step) const;
    bool IsMaxStageStep(int stage, int step) const;

    Groups talentDic; // by talent type
};

class DataTitle : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t TitleType = 0;
    std::string TitleTypeDes;
    // The sub-category: GetSubTypeDic() splits the rows of one TitleType by this number.
    int32_t Se30On40Type = 0;
    std::string SecondTypeDes;
    // GetDataByItemId() returns the first row with this item, so a second title with the same item
    // would not be found.
    int32_t TitleItem = 0;
    std::string TitleName;
    Ints Unlock;
    int32_t Duration = 0;
    FloatLists Value;
    std::string Source;
    int32_t Jump = 0;
    IntLists Mission;
    Strings Picture;
    Ints ExtraValue;

    static std::span<const Column> Columns()
    {
        using Row = DataTitle;
        static const Column columns[] = { &Row::ID, &Row::TitleType, &Row::TitleTypeDes, &Row::Se30On40Type,
            &Row::SecondTypeDes, &Row::TitleItem, &Row::TitleName, &Row::Unlock, &Row::Duration, &Row::Value,
            &Row::Source, &Row::Jump, &Row::Mission, &Row::Picture, &Row::ExtraValue };
        return columns;
    }
};

class TableTitle : public BaseTableReader<DataTitle> {
public:
    static TableTitle& Instance();
    std::string_view FileName() const override { return "TitleTable"; }
    void OnInitialized() override { typeDic = GroupBy(&DataTitle::TitleType); }

    /// The titles of a category by sub-category.
    Groups GetSubTypeDic(int type) const;
    Maybe<const DataTitle> GetDataByItemId(int itemId) const;

    Groups typeDic; // by category
};
