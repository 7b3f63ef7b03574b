#pragma once

namespace Util {

/// What a guild skill raises.
enum GuildSkillType : int {
    HangUpAdd = 1,
    HangUpMax = 2,
    RankAwardAdd = 3,
    MeleeAwardAdd = 4,
    GuildMemberAdd = 5,
    HangUpSpeedTime = 6,
    HangUpSpeedEffect = 7,
    GuildBossHurtAdd = 8,
    GuildBossHurtReduce = 9,
    BoneCountAdd = 10,
    TrialTowerSweepAwardAdd = 11,
    RescueModeAwardAdd = 12,
    AnimalDefenceAdd = 13,
    AnimalHurtPierce = 14,
    StickDefenceAdd = 15,
    RopeDefenceAdd = 16,
    LineLengthAdd = 17,
    RopeStayAdd = 18,
    StickStayAdd = 19,
    AnimalHabitusAdd = 20,
    AnimalHurtAdd = 21,
    MagicStoneRatioAdd = 22,
    TeamHurtAdd = 23,
    TeamHurtReduce = 24,
};

/// What the player's guild skills of one kind give; asked of their manager.
float GetGuildSkillAttribute(int skillType);

}
