/*
 * Describes the rows of the prop, weapon and weapon track tables and the readers that hold them.
 * Each row class pairs plain fields with a Columns list of member pointers, and each reader names
 * its table and is reached through Instance. A new column therefore needs both a field and an
 * entry in the list.
 */
#pragma once

#include "tables/BaseTableReader.h"

/* Fields that a row leaves unset keep their defaults: 0 for numbers, empty for texts and lists. */
class DataProps : public BaseTableData {
public:
    uint32_t id = 0;
    std::string name, des;
    Ints valueType;
    Floats value, extraValue;
    int32_t quality = 0;
    std::string icon, light;
    int32_t a = 0;
    std::string unlockDes;
    int32_t createPraticelId = 0;
    /* The length of consume sets the top star that GetPropMaxStar reports, so adding an entry
       raises that limit by one. */
    Ints compound_itemId, consume, magicCrystal;
    FloatLists magicHalo;

    static std::span<const Column> Columns()
    {
        using Row = DataProps;
        /* The array is static because the returned span only points at it; a plain local would be
           gone by the time the caller reads it. */
        static const Column columns[] = { &Row::id, &Row::name, &Row::des, &Row::valueType, &Row::value,
            &Row::extraValue, &Row::quality, &Row::icon, &Row::light, &Row::a, &Row::unlockDes, &Row::createPraticelId,
            &Row::compound_itemId, &Row::consume, &Row::magicCrystal, &Row::magicHalo };
        return columns;
    }
};

class TableProps : public BaseTableReader<DataProps> {
public:
    static TableProps& Instance();
    std::string_view FileName() const override { return "propTable"; }
    /* Gives 0 for an id without a row, which is also the result for a prop whose consume has a
       single entry. */
    int GetPropMaxStar(int propId) const;
};

class DataWeapons : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t animal_id = 0;
    /* Damage comes in two sets, base and display. The display set has no knot, balloon or stone
       value, so the two can't be matched field by field. */
    float base_atn_to_animal = 0, base_atn_to_board = 0, base_atn_to_knot = 0, base_atn_to_rope = 0,
          base_atn_to_balloon = 0, base_atn_to_stone = 0, display_atn_to_aniaml = 0, display_atn_to_board = 0,
          display_atn_to_rope = 0, velocityCOE = 0, destory_time = 0;
    int32_t large_num_enemy_weight = 0, small_num_enemy_weight = 0;
    Ints draged_effects, trail_effects, hit_effects;
    bool stop_trail_when_hit = false;
    int32_t on_fly_audio_id = 0, hit_animal_audio_id = 0, hit_board_hard_audio_id = 0, hit_board_soft_audio_id = 0,
            hit_rope_hard_audio_id = 0, hit_rope_soft_audio_id = 0, hit_knot_audio_id = 0, kill_audio_id = 0,
            damage_attribute_type = 0, is_decay = 0;
    std::string path;
    int32_t damageType = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataWeapons;
        /* The entries keep the order in which the fields are declared, which makes a forgotten
           field easy to spot among so many. */
        static const Column columns[] = { &Row::id, &Row::animal_id, &Row::base_atn_to_animal, &Row::base_atn_to_board,
            &Row::base_atn_to_knot, &Row::base_atn_to_rope, &Row::base_atn_to_balloon, &Row::base_atn_to_stone,
            &Row::display_atn_to_aniaml, &Row::display_atn_to_board, &Row::display_atn_to_rope, &Row::velocityCOE,
            &Row::destory_time, &Row::large_num_enemy_weight, &Row::small_num_enemy_weight, &Row::draged_effects,
            &Row::trail_effects, &Row::hit_effects, &Row::stop_trail_when_hit, &Row::on_fly_audio_id,
            &Row::hit_animal_audio_id, &Row::hit_board_hard_audio_id, &Row::hit_board_soft_audio_id,
            &Row::hit_rope_hard_audio_id, &Row::hit_rope_soft_audio_id, &Row::hit_knot_audio_id, &Row::kill_audio_id,
            &Row::damage_attribute_type, &Row::is_decay, &Row::path, &Row::damageType };
        return columns;
    }
};

class TableWeapons : public BaseTableReader<DataWeapons> {
public:
    static TableWeapons& Instance();
    std::string_view FileName() const override { return "weaponTable"; }
};

class DataWeaponTrack : public BaseTableData {
public:
    uint32_t id = 0;
    /* The levels are separate fields rather than a list, so an eighth would need a new field and a
       new entry in Columns. */
    int32_t stage_counts = 0, level_1 = 0, level_2 = 0, level_3 = 0, level_4 = 0, level_5 = 0, level_6 = 0, level_7 = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataWeaponTrack;
        static const Column columns[] = { &Row::id, &Row::stage_counts, &Row::level_1, &Row::level_2, &Row::level_3,
            &Row::level_4, &Row::level_5, &Row::level_6, &Row::level_7 };
        return columns;
    }
};

class TableWeaponTrack : public BaseTableReader<DataWeaponTrack> {
public:
    static TableWeaponTrack& Instance();
    std::string_view FileName() const override { return "weaponTrackTable"; }
};
