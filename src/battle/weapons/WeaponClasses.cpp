/*
 * Turns the id of a weapon into a node with the right component on it. MakeWeapon finds the table
 * row, matches its path against kClasses, builds the template of that name and adds the class
 * listed beside it. The weapon that comes back is bare: InitWeaponData must still give it its
 * shooter, speed and size. PrepareWeapons goes through the same list to ask for the templates
 * beforehand.
 */
#include "battle/weapons/WeaponClasses.h"

#include "battle/field/AnimalATKAndDamage.h"
#include "battle/weapons/BaoPo.h"
#include "battle/weapons/RainWeapons.h"
#include "battle/weapons/animals/FeiBiao.h"
#include "battle/weapons/animals/FireWeapons.h"
#include "battle/weapons/animals/GiftWeapons.h"
#include "battle/weapons/animals/HeMaWeapon.h"
#include "battle/weapons/animals/HuiXuanBiao.h"
#include "battle/weapons/animals/IceWeapons.h"
#include "battle/weapons/animals/LaoHuWeapon.h"
#include "battle/weapons/animals/LightningWeapons.h"
#include "battle/weapons/animals/PoisonWeapons.h"
#include "battle/weapons/animals/ShiZiWeapon.h"
#include "battle/weapons/animals/StoneWeapons.h"
#include "battle/weapons/animals/YeZhuWeapon.h"
#include "battle/weapons/animals/ZhangLang.h"
#include "battle/weapons/animals/ZongXiongWeapon.h"
#include "engine/object/Template.h"
#include "tables/battle/WeaponTables.h"

namespace {

struct WeaponClass {
    std::string_view path; // column of the weapon table, and the name of its template
    // A class can't be stored as a value, but a pointer to its Add<T> can: these all have one
    // signature, so different classes fit in one table.
    Weapon& (*add)(Node& node);
};

template <class T> Weapon& Add(Node& node) { return node.Add<T>(); }

/// Each weapon has its line here.
constexpr WeaponClass kClasses[] = {
    { "Stone", Add<Stone> },
    { "SongGuo", Add<Stone> },
    { "XiangGuo", Add<Stone> },
    { "GuanTou", Add<Stone> },
    { "HuLuoBo", Add<Stone> },
    { "BaiLangWeapon", Add<BaiLangWeapon> },
    { "CangShuWeapon", Add<CangShuWeapon> },
    { "ChaiQuanWeapon", Add<ChaiQuanWeapon> },
    { "ChangJingLuWeapon", Add<ChangJingLuWeapon> },
    { "DuSheWeapon", Add<DuSheWeapon> },
    { "FeiBiao", Add<FeiBiao> },
    { "HeMaWeapon", Add<HeMaWeapon> },
    { "HuiXuanBiao", Add<HuiXuanBiao> },
    { "HuoDan", Add<HuoDan> },
    { "HuoLongWeapon", Add<HuoLongWeapon> },
    { "KaoLaWeapon", Add<KaoLaWeapon> },
    { "LaoHuWeapon", Add<LaoHuWeapon> },
    { "LaoShuWeapon", Add<LaoShuWeapon> },
    { "LongBaoBaoWeapon", Add<LongBaoBaoWeapon> },
    { "MaoNiuWeapon", Add<MaoNiuWeapon> },
    { "MianYangWeapon", Add<MianYangWeapon> },
    { "NaiNiuWeapon", Add<NaiNiuWeapon> },
    { "ShiZiWeapon", Add<ShiZiWeapon> },
    { "WuGuiWeapon", Add<WuGuiWeapon> },
    { "XiaoZhuWeapon", Add<XiaoZhuWeapon> },
    { "XingXingWeapon", Add<XingXingWeapon> },
    { "XiongMaoWeapon", Add<XiongMaoWeapon> },
    { "XueQiu", Add<XueQiu> },
    { "YeZhuWeapon", Add<YeZhuWeapon> },
    { "ZhangLang", Add<ZhangLang> },
    { "ZongXiongWeapon", Add<ZongXiongWeapon> },
    { "BaoPo", Add<BaoPo> },
    { "bingKuai", Add<BingKuai> },
    { "huoQiu", Add<HuoQiu> },
    { "liuXingHuoYu", Add<LiuXingHuoYu> },
    { "Prop_BaoXue", Add<BaoXue> },
    { "Prop_BingQiu", Add<BingQiu> },
};

const NodeTemplate& TemplateOf(const WeaponClass& weapon)
{
    return *TemplateLibrary::Instance().Get(Format("Prefabs/Weapons/{0}", weapon.path));
}

}

Weapon& MakeWeapon(int weaponId, Vec2 position)
{
    const Maybe<const DataWeapons> row = TableWeapons::Instance().GetData(static_cast<uint32_t>(weaponId));
    const std::string_view path = row ? row->path : std::string_view();
    // The match is exact, case included, and the first hit wins, so a path should stand in the
    // list once. Several paths may share a class, as those of Stone do, and differ only in their
    // template.
    const auto known = std::ranges::find(kClasses, path, &WeaponClass::path);
    // A missing row gives an empty path, which no line has, so it ends here too. The throw comes
    // before Build, so no node is left behind.
    if (known == std::end(kClasses)) {
        throw std::runtime_error(Format("Weapon {0} has the unknown class \"{1}\"", weaponId, path));
    }
    Node& node = Build(TemplateOf(*known));
    node.SetWorldPosition(position);
    // The component comes last, so whatever runs as it is added finds the node already in place.
    return known->add(node);
}

// The shooter only supplies the id here; it isn't recorded as the attacker.
Weapon& MakeWeapon(AnimalATKAndDamage& shooter, Vec2 position) { return MakeWeapon(shooter.WeaponID(), position); }

void PrepareWeapons() { std::ranges::for_each(kClasses, TemplateOf); }
