/*
 * Declares the rows for animals, boards, board outlines and animal faces, and the readers that
 * hold them. Columns() lists the fields taken from a file; positions and scales arrive there as
 * text in fields with a leading underscore, and OnReaded parses them into the Vec2 members that
 * other code should use. Animals and boards carry much the same unlocking, quality and piece
 * fields, which lets one template in the source file choose chest contents from either table. The
 * queries return pointers to rows that the tables own.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataAnimals : public BaseTableData {
public:
    uint32_t id = 0;
    // The chest query gives out types 2 and 4 only when the player already has pieces of the unit,
    // and types 3, 5 and 6 not at all; other types have no such condition. unlock_group is the
    // lowest group that may get the unit, unless the caller ignores groups.
    int32_t name_id = 0, quality = 0, unlock_group = 0, unlock_type = 0, unlock_des_id = 0, cost = 0;
    std::string icon, goodsIcon, path, glassIcon;
    int32_t describe_id = 0, weapon_id = 0, display_in_battle = 0;
    std::string battle_icon;
    int32_t unlock_level = 0;
    // A list, unlike the single number in DataBoards. PiecesToCombine hides the difference by
    // taking the first element, or 0 if the list is empty.
    Ints combine_need_num;
    std::string piece_icon;
    int32_t piece_name_id = 0;
    std::string glass_info;
    // The key by which TableUnitGroup finds a unit's partner groups, as those rows refer to item
    // ids and not to the ids of this table.
    int32_t item_id = 0;
    float ai_tactic_coe_to_rope = 0, ai_tactic_coe_to_board = 0, ai_tactic_coe_to_animal = 0, ai_tactic_coe_to_knot = 0;
    FloatLists upStarValue;
    StringLists upStarValue_display;
    std::string ablity_name, ablity_des;
    // needCost is a threshold and not a price: the unit can come out of a chest once the player's
    // ChestSumUseDiamond has reached it. At 500, a total of 499 still excludes the unit and 500
    // admits it.
    int32_t soulId = 0, needCost = 0, Career = 0, beAttackedAudioId = 0, laughAudioId = 0, deathAudioId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataAnimals;
        // Static so that the span stays valid after the return, as in the other row types here.
        static const Column columns[] = { &Row::id, &Row::name_id, &Row::quality, &Row::unlock_group, &Row::unlock_type,
            &Row::unlock_des_id, &Row::cost, &Row::icon, &Row::goodsIcon, &Row::path, &Row::glassIcon,
            &Row::describe_id, &Row::weapon_id, &Row::display_in_battle, &Row::battle_icon, &Row::unlock_level,
            &Row::combine_need_num, &Row::piece_icon, &Row::piece_name_id, &Row::glass_info, &Row::item_id,
            &Row::ai_tactic_coe_to_rope, &Row::ai_tactic_coe_to_board, &Row::ai_tactic_coe_to_animal,
            &Row::ai_tactic_coe_to_knot, &Row::upStarValue, &Row::upStarValue_display, &Row::ablity_name,
            &Row::ablity_des, &Row::soulId, &Row::needCost, &Row::Career, &Row::beAttackedAudioId, &Row::laughAudioId,
            &Row::deathAudioId };
        return columns;
    }
};

class TableAnimals : public BaseTableReader<DataAnimals> {
public:
    static TableAnimals& Instance();
    // The rows that the code calls animals are stored in a file named for actors, matching the
    // isActor flags used elsewhere.
    std::string_view FileName() const override { return "actorTable"; }
    /// The rows of hero forms.
    std::vector<const DataAnimals*> GetHeros() const;
    /// What a chest of this quality may give to a player of this grade group. Adds the units that it leaves out for how
    /// they are obtained to `ignoreList`, whose units it never gives.
    std::vector<const DataAnimals*> GetQualityAnimals(
        int quality, int group, Ints& ignoreList, bool bIgnoreGroup) const;
};

class DataBoardShape : public BaseTableData {
public:
    uint32_t id = 0;
    // Raw text as read from the file. It is kept after parsing, so changing it later doesn't move
    // points or anchor_point.
    std::string _points, _anchor_point;

    static std::span<const Column> Columns()
    {
        using Row = DataBoardShape;
        static const Column columns[] = { &Row::id, &Row::_points, &Row::_anchor_point };
        return columns;
    }
    // Not listed in Columns(), so this and anchor_point hold nothing useful until OnReaded has
    // run.
    std::vector<Vec2> points; // the outline
    Vec2 anchor_point;

    void OnReaded() override;
};

class TableBoardShape : public BaseTableReader<DataBoardShape> {
public:
    static TableBoardShape& Instance();
    std::string_view FileName() const override { return "boardColliderPoints"; }
};

class DataBoards : public BaseTableData {
public:
    uint32_t id = 0;
    // These fields have the same names and types as in DataAnimals because ChestPool is compiled
    // for both row types. Renaming id, quality, unlock_group, unlock_type or needCost in just one
    // of them would break the build.
    int32_t name_id = 0, quality = 0, unlock_group = 0, unlock_type = 0, unlock_des_id = 0, cost = 0;
    std::string icon, goodsIcon, knotIcon;
    float board_base_hp = 0, knot_base_hp = 0, rope_base_hp = 0, display_board_hp = 0, display_rope_hp = 0;
    Ints board_type;
    std::string _joint_point, path, ropeIcon, ropePath;
    int32_t extraAddMoney = 0, extraAddDiamond = 0, show_in_edit_mode = 0, show_in_normal_mode = 0, describe_id = 0,
            display_in_battle = 0;
    std::string battle_icon;
    // combine_need_num is a plain count here, which PiecesToCombine returns as it is. item_id
    // plays the same part as in DataAnimals: it leads to the board's partner groups.
    int32_t unlock_level = 0, combine_need_num = 0, item_id = 0;
    std::string piece_icon;
    int32_t piece_name_id = 0;
    FloatLists upStarValue;
    StringLists upStarValue_display;
    std::string ablity_name, ablity_des;
    int32_t soulId = 0, needCost = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBoards;
        static const Column columns[] = { &Row::id, &Row::name_id, &Row::quality, &Row::unlock_group, &Row::unlock_type,
            &Row::unlock_des_id, &Row::cost, &Row::icon, &Row::goodsIcon, &Row::knotIcon, &Row::board_base_hp,
            &Row::knot_base_hp, &Row::rope_base_hp, &Row::display_board_hp, &Row::display_rope_hp, &Row::board_type,
            &Row::_joint_point, &Row::path, &Row::ropeIcon, &Row::ropePath, &Row::extraAddMoney, &Row::extraAddDiamond,
            &Row::show_in_edit_mode, &Row::show_in_normal_mode, &Row::describe_id, &Row::display_in_battle,
            &Row::battle_icon, &Row::unlock_level, &Row::combine_need_num, &Row::item_id, &Row::piece_icon,
            &Row::piece_name_id, &Row::upStarValue, &Row::upStarValue_display, &Row::ablity_name, &Row::ablity_des,
            &Row::soulId, &Row::needCost };
        return columns;
    }
    // Derived from _joint_point by OnReaded and therefore left out of Columns().
    Vec2 joint_point;

    void OnReaded() override { joint_point = ToVector2(_joint_point); }
};

class TableBoards : public BaseTableReader<DataBoards> {
public:
    // Board ids are looked up apart from animal ids, so an id has to travel with a flag or type
    // that says which table it belongs to.
    static TableBoards& Instance();
    std::string_view FileName() const override { return "boardTable"; }
    /// As `TableAnimals::GetQualityAnimals`.
    std::vector<const DataBoards*> GetQualityBoards(int quality, int group, Ints& ignoreList, bool bIgnoreGroup) const;
};

class DataAnimalFace : public BaseTableData {
public:
    uint32_t id = 0;
    // The text form of center_offset. The eye and hand fields with a leading underscore work the
    // same way, each with a parsed partner below.
    std::string _center_offset;
    Strings eye_icon;
    std::string _eye_originPos, _eye_scale, _hand_originPos;
    StringLists hurt_total, hurt_total_glass, head_normal, head_laugth, head_hurt, body, left_hand, right_hand,
        eye_bg_normal, eye_bg_laugth, eye_bg_scared, face_normal, face_laugth, face_hurt, addition_hurt_mouth,
        addition_hurt_bump, addition_hurt_bundage, addition_tear, addition_glass_normal, addition_glass_hurt_1,
        addition_glass_hurt_2, addition_glass_hurt_3, hang_leg_info;
    // Set from the file like the lists above; a row starts with false.
    bool can_be_angry = false;

    static std::span<const Column> Columns()
    {
        using Row = DataAnimalFace;
        static const Column columns[] = { &Row::id, &Row::_center_offset, &Row::eye_icon, &Row::_eye_originPos,
            &Row::_eye_scale, &Row::_hand_originPos, &Row::hurt_total, &Row::hurt_total_glass, &Row::head_normal,
            &Row::head_laugth, &Row::head_hurt, &Row::body, &Row::left_hand, &Row::right_hand, &Row::eye_bg_normal,
            &Row::eye_bg_laugth, &Row::eye_bg_scared, &Row::face_normal, &Row::face_laugth, &Row::face_hurt,
            &Row::addition_hurt_mouth, &Row::addition_hurt_bump, &Row::addition_hurt_bundage, &Row::addition_tear,
            &Row::addition_glass_normal, &Row::addition_glass_hurt_1, &Row::addition_glass_hurt_2,
            &Row::addition_glass_hurt_3, &Row::hang_leg_info, &Row::can_be_angry };
        return columns;
    }
    Vec2 center_offset;
    // A list in which the order tells the sides apart, so element 0 is the left eye. Its length
    // depends on the text in the file, so check it before indexing; hand_originPos follows the
    // same order.
    std::vector<Vec2> eye_originPos; // left, right
    Vec2 eye_scale; // of the left and the right eye
    std::vector<Vec2> hand_originPos; // left, right

    // Fills the four parsed fields above from their text. A new position or scale needs three
    // things: a text field, its entry in Columns() and a line in this method.
    void OnReaded() override;
};

class TableAnimalFace : public BaseTableReader<DataAnimalFace> {
public:
    static TableAnimalFace& Instance();
    std::string_view FileName() const override { return "tableAnimalFaces"; }
};
