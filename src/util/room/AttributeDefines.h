/*
 * Gives names to attribute ids, plain ints that serve directly as keys of an AttributeDic.
 * DataUtil.cpp spells some of these numbers out and formations are written to JSON with them, so a
 * changed value has to be followed up there.
 */
#pragma once

/// The attributes that the code reads by id; the attribute table describes them all.
namespace AttributeDefines {

enum : int {
    AttackAniATN = 1,
    AttackRopeATN = 2,
    AttackBoardATN = 3,
    ActorHP = 4,
    BoardHP = 5,
    RopeHP = 6,
    AnimalAtk = 7,
    AnimalBody = 8,
    StickSta = 9,
    RopeSta = 10,
    AnimalDef = 11,
    StickDef = 12,
    RopeDef = 13,
    HurtHit = 14,
    FireStrong = 15,
    IceStrong = 16,
    EleStrong = 17,
    FireDef = 18,
    IceDef = 19,
    EleDef = 20,
    MagicDef = 21,
    HurtMinus = 22,
    HurtAdd = 23,
    PunchPercent = 24,
    AttackAllATN = 30,
    AttackPercent = 31,
    BodyPercent = 32,
    BoardPercent = 33,
    RopePercent = 34,
    AniDefPercent = 35,
    BoardDefPercent = 36,
    RopeDefPercent = 37,
    HurtPercent = 38,
    PVPHurtAdd = 41,
    PVPHurtMinus = 42,
};

}
