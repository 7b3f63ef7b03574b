#pragma once

/// From where the player asks for a friendship. The server's statistics get the name of the member.
enum class AddFriendType : int { Null, 排位, 公会, 聊天, 好友, 红包, 结算 };

/// From where the player applies to a guild, likewise.
enum class AddGuildType : int { Null, 公会, 聊天 };

/// The groups of public talk.
enum class WorldTalkGroupType : int { Null = 0, Wolrd = 1, Guild = 2, GVG = 3 };

/// The benefits that grow with the number of their buyers.
enum class PlayerBenefits : int {
    WuJinShiLian = 1,
    ChengZhangJiJin = 2,
    MaoXianZhiZheng = 3,
    ShengZheWeiWang = 4,
    HunPoZhanLing = 5,
    GouYuZhanLing = 6,
    ChaoZhiYueKa = 7,
    ZhiZunYueKa = 8,
    BeastFund = 9,
};
