#pragma once

/// What lasts on a field object over several turns. Both sides of a battle and its replay know the values.
enum class BuffType : int {
    Null = 0,
    缩小 = 1,
    大嘴花 = 3,
    香蕉 = 4,
    冰块 = 5,
    反弹 = 6,
    乌龟反弹 = 7,
    山羊之力 = 8,
    猩猩之力 = 9,
    毒蛇武器 = 10,
    睡眠 = 11,
    不死 = 13,
    修理 = 14,
    龙宝宝武器 = 15,
    蓄力 = 16,
    恐惧 = 17,
    绵羊给武器Buff = 18,
    绵羊之力 = 19,
    弹幕 = 20,
    天谴 = 21,
    迷幻 = 22,
    牢笼 = 23,
    感电 = 24,
    嘲讽 = 25,
    重伤 = 26,
    重伤_不可治愈 = 27,
    破甲 = 28,
    麻痹 = 29,
    山羊毒 = 30,
    山羊给毒 = 31,
    神兽毒 = 32,
    战魂 = 40,
    魔化 = 41,
    多次反弹 = 42,
    龙鳞无敌 = 43,
    恶煞加成 = 44,
    攻击加成 = 101,
    伤害加成 = 102,
    生命加成 = 103,
    伤害减免加成 = 104,
    受伤加成 = 105,
    天照之力 = 106,
    镜花水月 = 107,
    异世通灵 = 108,
};

/// One lasting damage or buff. Its object steps it once at each end of its side's turn.
struct ContinueDamageInfo {
    BuffType _buffType = BuffType::Null;
    double _damage = 0; // of a turn, or the strength of a buff
    int _damageCounts = 0; // turns left; 0: used up
    int _waitTurns = 0; // turns before it begins to count
    int _tFromAniPosID = 0; // position of the animal that gave it
    int _treasureSkillID = 0; // the treasure skill that gave it
};
