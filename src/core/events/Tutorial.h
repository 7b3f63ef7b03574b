/*
 * Defines the ids of events tied to tutorial steps, such as screens opened or closed, animations
 * ended and drags finished. Apart from the first id, they form one block from 183 to 213 with a
 * single hole.
 */
#pragma once

#include "core/Forward.h"

/// What the tutorial waits for.

inline constexpr EventID EID_SkipTutorialActive { 151 };
inline constexpr EventID EID_NewbeeGuidance_Start { 183 };
inline constexpr EventID EID_NewbeeGuidance_OpenUI { 184 };
inline constexpr EventID EID_NewbeeGuidance_CloseUI { 185 };
inline constexpr EventID EID_NewbeeGuidance_PlayerLevelUp { 186 };
inline constexpr EventID EID_NewbeeGuidance_SliderOver { 187 };
inline constexpr EventID EID_NewbeeGuidance_Trigger { 188 };
inline constexpr EventID EID_NewbeeGuidance_TriggerOnDrag { 189 };
inline constexpr EventID EID_NewbeeGuidance_TargetMainLeft { 190 };
inline constexpr EventID EID_NewbeeGuidance_TargetMainCenter { 191 };
inline constexpr EventID EID_NewbeeGuidance_TargetMainRight { 192 };
inline constexpr EventID EID_NewbeeGuidance_ActorAnimationPlayEnd { 193 };
inline constexpr EventID EID_NewbeeGuidance_ActorAnimationPlayClose { 194 };
inline constexpr EventID EID_NewbeeGuidance_ChestReady { 195 };
inline constexpr EventID EID_NewbeeGuidance_RenameOver { 196 };
inline constexpr EventID EID_NewbeeGuidance_Show4Titile { 197 };
// The block leaves out 198, so a value can't be worked out by counting entries: counting on from
// 183 would give 198 for this sixteenth entry, while its value is 199.
inline constexpr EventID EID_NewbeeGuidance_MainCenteredLeft { 199 };
inline constexpr EventID EID_NewbeeGuidance_MainCenteredRight { 200 };
inline constexpr EventID EID_NewbeeGuidance_MainCenteredCenter { 201 };
inline constexpr EventID EID_NewbeeGuidance_AnimationPlayEnd { 202 };
inline constexpr EventID EID_NewbeeGuidance_ComicPlayEnd { 203 };
inline constexpr EventID EID_NewbeeGuidance_DialogEnd { 204 };
inline constexpr EventID EID_NewbeeGuidance_DragEnd { 205 };
inline constexpr EventID EID_NewbeeGuidance_GetOpen { 206 };
inline constexpr EventID EID_NewbeeGuidance_GetEnd { 207 };
inline constexpr EventID EID_NewbeeGuidance_PassivityAniEnd { 208 };
inline constexpr EventID EID_NewbeeGuidance_ReconnectEnd { 209 };
inline constexpr EventID EID_NewbeeGuidance_RoomInfoOpen { 210 };
inline constexpr EventID EID_NewbeeGuidance_RoomInfoClose { 211 };
inline constexpr EventID EID_NewbeeGuidance_BeastLottery { 212 };
// The block ends at 213, and 216 to 218 are taken in Shops.h and Versus.h, so there is little room
// to extend it in place.
inline constexpr EventID EID_NewbeeGuidance_Badge { 213 };
