/*
 * Names battle types so that headers can mention them without including their definitions.
 */
#pragma once

/* The fixed underlying type makes these enums usable by value here; their definitions must repeat
   it. */
enum class BuffType : int;
enum class DamageAttributeType : int;
enum class DamageType : int;
enum class GameState : int;
enum class ObjType : int;
enum class PropType : int;

class AnimalATKAndDamage;
class AnimalFaces;
class ATKAndDamage;
class BoardATKAndDamage;
class BoardMassManage;
class CameraManager;
class GameManager;
class GroupWeapon;
class HPBar;
class knotATKAndDamage;
class LiuXingHuoYuParent;
class ObjIndex;
class StringATKAndDamage;
class Weapon;
struct ContinueDamageInfo;
struct DamageInfo;
struct RigidbodyStateInfo;
