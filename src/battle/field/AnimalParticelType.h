#pragma once

/// Effects that stay on a field object while something lasts; an object holds at most one of each.
enum class AnimalParticelType : int {
    赛亚 = 1,
    蓄力 = 2,
    弹幕 = 3,
    天谴 = 4,
    绵羊 = 5,
    重伤 = 6,
    战魂 = 7,
    感电 = 9,
    嘲讽 = 10,
    龙宝宝火 = 11,
    伤害加成 = 12,
    伤害减免 = 13,
    受伤加成 = 14,
    魔化_1 = 15,
    魔化_2 = 16,
    龙鳞无敌 = 17,
    恶煞加成 = 18,
    恶煞受伤加成 = 19,
};
