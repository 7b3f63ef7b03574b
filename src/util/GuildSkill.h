#pragma once

namespace Util {

/// Kinds of guild skills that raise what tables say.
enum GuildSkillType : int {
    HangUpAdd = 1,
    GuildMemberAdd = 5,
    HangUpSpeedTime = 6,
    HangUpSpeedEffect = 7,
    GuildBossHurtAdd = 8,
    GuildBossHurtReduce = 9,
    BoneCountAdd = 10,
    LineLengthAdd = 17,
};

/// What the player's guild skills of one kind give; asked of their manager.
float GetGuildSkillAttribute(int skillType);

}
