#pragma once

/// The introductions that a player gets once. The server keeps which he has seen: `RequestNewbeeFlagBit`.
namespace NewbeeFlagBit {

inline constexpr int UnLockBattle = 1, MagicShow = 2, PassivityIntro = 3, GuildIntro = 4, OnHookIntro = 5,
                     ChangeIntro = 6, BattleSendTalk = 7, PVP_To_PVE = 8, PVE_To_PVP = 9, StageNew_Ani2 = 10,
                     StageNew_Ani3 = 11, StageNew_Ani4 = 12, GetedEquip = 13, StarFive = 14, ClickStrong = 15,
                     TrialSkip = 16, EquipBeakRedPoint = 17;

}
