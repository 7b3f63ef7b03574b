/*
 * Spells out where an animal's parts lie, as node names joined by slashes and counted from the
 * animal's own node. All but the two rebound nodes hang below "offset", so moving that one node
 * carries the rest along. The names have to match those in the template letter by letter, so a
 * node renamed or moved there needs the same change here.
 */
#pragma once

/// Where the parts of an animal's face lie below its node; the template `AnimalFace` of the layouts has them all.
namespace AnimalPathDefines {

inline constexpr const char* SPRITE_HEAD_PATH = "offset/head/head/SP_Head";
inline constexpr const char* SPRITE_BODY_PATH = "offset/body/SP_Body";
inline constexpr const char* SPRITE_FACE_PATH = "offset/head/face/SP_Face";
inline constexpr const char* SPRITE_BGCOLOR_PATH = "offset/head/bg_color/SP_BgColor";
// The hands hang below the body's node, not the head's: a turn of "offset/body" takes them along,
// one of "offset/head" leaves them where they are.
inline constexpr const char* SPRITE_LEFT_HAND_PATH = "offset/body/hand_left/SP_LeftHand";
inline constexpr const char* SPRITE_RIGHT_HAND_PATH = "offset/body/hand_right/SP_RightHand";
inline constexpr const char* SPRITE_REBOUND_PATH = "rebound";
inline constexpr const char* SPRITE_WUGUI_REBOUND_PATH = "rebound_wugui";
inline constexpr const char* SPRITE_HURT_MOUTH_PATH = "offset/head/additions/hurt_mouth/SP_HurtMouth";
inline constexpr const char* SPRITE_BUNDAGE_PATH = "offset/head/additions/bundage/SP_Bundage";
inline constexpr const char* SPRITE_TEAR_PATH = "offset/head/additions/tears/SP_Tear";
inline constexpr const char* SPRITE_GLASS_PATH = "offset/head/additions/glass/SP_Glass";
inline constexpr const char* SPRITE_HURT_BUMP = "offset/head/additions/hurt_Bump/SP_HurtBump";
inline constexpr const char* SPRITE_EYE_LEFT = "offset/head/eye_left/SP_EyeLeft";
inline constexpr const char* SPRITE_EYE_RIGHT = "offset/head/eye_right/SP_EyeRight";
inline constexpr const char* SPRITE_HURT_TOTAL = "offset/SP_Hit";
inline constexpr const char* SPRITE_HURT_TOTAL_GLASS = "offset/SP_Hit_Glass";
inline constexpr const char* TRANSFORM_HEAD = "offset/head";
inline constexpr const char* TRANSFORM_BODY = "offset/body";
inline constexpr const char* TRANSFORM_ADDITIONS = "offset/head/additions";
inline constexpr const char* TRANSFORM_EYE_LEFT = "offset/head/eye_left";
inline constexpr const char* TRANSFORM_EYE_RIGHT = "offset/head/eye_right";
inline constexpr const char* TRANSFORM_HAND_LEFT = "offset/body/hand_left";
inline constexpr const char* TRANSFORM_HAND_RIGHT = "offset/body/hand_right";

}
