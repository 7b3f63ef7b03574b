#pragma once

/// The source of a hit: a row of the weapon table. The beasts' hits and skills have numbers above `kLastWeapon`.
enum class DamageType : int {
    Null = 0,
    石头 = 1,
    飞镖 = 2,
    香蕉 = 3,
    大嘴花 = 4,
    回力镖 = 5,
    火弹 = 6,
    雪球 = 7,
    老鼠武器 = 8,
    松果 = 9,
    河马武器 = 14,
    火球 = 16,
    流星火雨 = 17,
    冰块 = 18,
    兔子武器 = 20,
    狮子武器 = 26,
    毒蛇武器 = 27,
    野猪武器 = 29,
    棕熊武器 = 31,
    龙宝宝武器 = 36,
    老虎武器 = 37,
    雷电 = 41,
    暴雪 = 42,
    爆破 = 43,
    冰球 = 44,
    天谴 = 46,
    迷幻 = 47,
    神兽毒 = 998,
    山羊毒 = 999,
};
inline constexpr int kLastWeapon = 99999;

/// The element of a hit; it also colours the number.
enum class DamageAttributeType : int { Null = 0, 物理伤害 = 1, 火焰伤害 = 2, 冰冻伤害 = 3, 雷电伤害 = 4 };

/// One damage against one target, before the target's defence.
struct DamageInfo {
    float 乘以各系数后的伤害 = 0;
    float 伤害加成 = 0;
    float 火焰强化 = 0;
    float 冰冻强化 = 0;
    float 雷电强化 = 0;
    float 层级系数 = 1;
    float 伤害穿透 = 0;
    int 玩家等级 = 1;
    DamageAttributeType 伤害类型 = DamageAttributeType::物理伤害;
    float DirectDamage = 0; // above 0 it is dealt unchanged and the rest doesn't count
    float 表内伤害 = 0;
    float 猎杀伤害加成 = 0;
    float 割绳伤害加成 = 0;
    float 破棍伤害加成 = 0;
    float 所有伤害加成 = 0;
    float 防被秒系数 = 0; // below 1 when the cap against one-shot kills applied; 0: not known

    static constexpr float kDeadly = 9999999; // nothing has so many hit points
    static DamageInfo Direct(float damage)
    {
        DamageInfo info;
        info.DirectDamage = damage;
        return info;
    }
};
