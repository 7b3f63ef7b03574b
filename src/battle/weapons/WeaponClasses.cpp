#include "battle/weapons/WeaponClasses.h"

#include "battle/field/AnimalATKAndDamage.h"
#include "battle/weapons/Stone.h"
#include "engine/object/Template.h"
#include "tables/battle/WeaponTables.h"

namespace {

struct WeaponClass {
    std::string_view path; // column of the weapon table
    Weapon& (*add)(Node& node);
};

template <class T> Weapon& Add(Node& node) { return node.Add<T>(); }

/// Each weapon class has its line here.
constexpr WeaponClass kClasses[] = {
    { "Stone", Add<Stone> },
};

const NodeTemplate& TemplateOf(const WeaponClass& weapon)
{
    return *TemplateLibrary::Instance().Get(Format("Prefabs/Weapons/{0}", weapon.path));
}

}

Weapon& MakeWeapon(AnimalATKAndDamage& shooter, Vec2 position)
{
    const Maybe<const DataWeapons> row = TableWeapons::Instance().GetData(static_cast<uint32_t>(shooter.WeaponID()));
    const auto known = std::find_if(std::begin(kClasses), std::end(kClasses),
        [&](const WeaponClass& each) { return row && each.path == row->path; });
    const WeaponClass& weapon = known == std::end(kClasses) ? kClasses[0] : *known;
    Node& node = Build(TemplateOf(weapon));
    node.SetWorldPosition(position);
    return weapon.add(node);
}

void PrepareWeapons() { std::ranges::for_each(kClasses, TemplateOf); }
