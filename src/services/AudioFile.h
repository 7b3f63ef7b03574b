/*
 * Gives names to row numbers of the sound table, which AudioManager looks up for the clip and its
 * volume.
 */
#pragma once

/// Sounds that the code plays by name: their rows in the sound table.
namespace AudioFile {

// The enum is unscoped, so its values go to AudioManager::play as int without a cast. The number
// alone selects the sound and has to match its row. A name needn't tell the use: UI_Account plays
// Tomato_Ready for a victory and leg03 for a star.
enum : int {
    start = 1,
    Monster_Attracted = 2,
    Blocked_Attack = 3,
    Miss_Attack = 4, // the music outside battles
    deathClipOfMonster0 = 6,
    deathClipOfMonster1 = 7, // a click
    Potato_BeAttacked = 24,
    Potato_Cry = 26,
    Potato_Rotate = 27,
    Ternip_Attack = 29,
    Ternip_Hit = 30,
    Ternip_Cry = 32,
    Chilli_BeAttacked = 37,
    Mushroom_Attack = 38,
    Mushroom_BeAttacked = 39,
    Chestnut_Hit = 46,
    Cabbage_Cry_Pi = 55,
    Tomato_LandingS = 57,
    Tomato_Jump = 59,
    Tomato_Ready = 60,
    Tomato_Move = 67,
    Pick_Weapon = 68,
    Pick_Buff = 69,
    Carnival_Ing = 72,
    Carnival_End = 73,
    Combo_Achieve = 75,
    Combo_Shutdown = 76,
    Coins_drop = 77,
    UI_Start = 78,
    PunchAttack_2 = 115,
    leg01 = 119,
    leg02 = 120,
    leg03 = 121,
    leg04 = 122,
    pan02 = 125,
    sword01 = 135,
    Area_4_BGM = 147,
    Area_5_BGM = 148,
    PVP_Gold = 153,
    PVP_Boss = 154,
    Game_Win = 155,
    Game_Fail = 156,
    Superman = 157,
    Wizzle = 159,
    MagicStoneFindingBGM = 171,
};

}
