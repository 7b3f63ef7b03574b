/*
 * Enters the screens of the hero, the profile and the treasure hunt into the component table, each
 * under its class name as text.
 */
#include "families/RoleScreens.h"

#include "engine/object/Component.h"
#include "screens/role/UI_PlayerInformation.h"
#include "screens/role/hero/UI_Role.h"
#include "screens/role/hunt/UI_WeaponXunBao.h"
#include "screens/role/hunt/UI_XunBaoShop.h"

void AddRoleScreens(ComponentTable& all)
{
    all.Add<UI_PlayerInformation>("UI_PlayerInformation");
    all.Add<UI_Role>("UI_Role");
    all.Add<UI_WeaponXunBao>("UI_WeaponXunBao");
    all.Add<UI_XunBaoShop>("UI_XunBaoShop");
}
