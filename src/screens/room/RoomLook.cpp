/*
 * Fills the views of the room's templates with a unit's picture, quality, name, level, stars,
 * stock and costs. ShowCard builds on ShowPicture and ShowQuality, ShowCost on ShowStock, and
 * ShowHeroSkill on the text that HeroSkillText puts together from the table row. Nothing is kept
 * between calls: each function writes to the view it is given.
 */
#include "screens/room/RoomLook.h"

#include "engine/widget/Sprite.h"
#include "features/modes/RescueModeManager.h"
#include "tables/ClientConfigTables.h"
#include "tables/ranks/GradeTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "util/goods/ItemLook.h"

#include <array>

namespace {

// Quality 3 is "R", 5 is "SSR" and 9 is "XXR+"; below 3 and from 10 on the text is empty.
std::string_view QualityLetters(int quality)
{
    constexpr int kLowest = 3;
    constexpr std::string_view kLetters[] { "R", "SR", "SSR", "XR", "XR+", "XXR", "XXR+" };
    return quality >= kLowest && quality - kLowest < std::ssize(kLetters) ? kLetters[quality - kLowest] : "";
}

/// What a hero's skill does at a star.
std::string HeroSkillText(const RoomUnit& hero, int star)
{
    const RoomUnitRow row = hero.Row();
    std::array<std::string, 4> shown;
    // A row without star values leaves all four places empty, and a fifth list would be ignored.
    for (size_t i = 0; row.starValues && i < std::min(row.starValues->size(), shown.size()); ++i) {
        if (const Strings& values = (*row.starValues)[i]; !values.empty()) {
            // Stars 0 and 1 both take the first value, star 3 the third, and a star past the end
            // of the list the last one.
            shown[i] = values[std::min<size_t>(std::max(star - 1, 0), values.size() - 1)];
        }
    }
    return Kit::Words(row.abilityText, shown[0], shown[1], shown[2], shown[3]);
}

}

void RoomLook::ShowPicture(View picture, const RoomUnit& unit)
{
    // Both sprites are set each time, so a view that held a board and now gets an animal doesn't
    // show the two together.
    picture[unit.isAnimal ? "SP_Icon" : "SP_Board"].Show().Picture(unit.Row().goodsIcon);
    picture[unit.isAnimal ? "SP_Board" : "SP_Icon"].Hide();
    picture["SP_Crown"].Show(unit.IsHero());
}

void RoomLook::ShowQuality(View ground, int quality) { ground.Tint(Util::GetQualityColor(quality)); }

void RoomLook::ShowCard(View card, const RoomUnit& unit, int power)
{
    constexpr int kLevelOfMost = 530461;
    const int quality = unit.Row().quality;
    ShowPicture(card["SP_Item"], unit);
    ShowQuality(card["SP_IntroBg"], quality);
    card["LB_Rare"].Text(QualityLetters(quality));
    card["LB_Name"].Text(unit.Name());
    card["LB_Level"]
        .Show(unit.Owned() && !unit.IsPlainBoard())
        .Text(Kit::Words(kLevelOfMost, unit.Level(), unit.MaxLevel()));
    Kit::ShowUnitStars(card["parent"], unit.Star());
    card["LB_Power"].Number(power);
}

void RoomLook::ShowStock(View bar, int64_t owned, int64_t needed)
{
    const View filling = *bar.GetNode().Child(0), full = *bar.GetNode().Child(1);
    full.Show(owned >= needed);
    // Needs 0 < owned < needed, which also keeps the division away from a zero `needed`. With 3 of
    // 12 the bar is a quarter full; with 12 of 12 only the other child shows.
    if (filling.Show(owned > 0 && owned < needed).Shown()) {
        filling.Get<Sprite>()->SetFillAmount(static_cast<float>(owned) / static_cast<float>(needed));
    }
    bar["LB_Num"].Text(Format("{0}/{1}", owned, needed));
}

void RoomLook::ShowCost(View cost, const std::string& caption, int64_t owned, int64_t needed)
{
    cost["LB_LevelNeed"].Text(caption);
    ShowStock(cost["FR_CostBg"], owned, needed);
}

void RoomLook::ShowHeroSkill(View skill, const RoomUnit& hero, int star)
{
    skill["LB_SkillName"].Text(Kit::Words(hero.Row().abilityName) + (star < 1 ? Kit::Words("(未激活)") : ""));
    skill["LB_SkillDes"].Text(HeroSkillText(hero, star));
}

bool RoomLook::IsHurt(const RoomUnit& unit)
{
    return unit.isAnimal && UIFactory::Instance().GetLastPushEUIResID() == UIID_RescueMode
        && std::ranges::count(RescueModeManager::Instance().hurtList, unit.typeId) > 0;
}

void RoomLook::PlayEffect(View place, std::string_view path)
{
    constexpr std::string_view kName = "Effect";
    // The earlier effect is found by the name it was given, so repeated calls don't pile effects
    // up under one place.
    if (const Maybe<Node> last = place.GetNode().Find(kName)) {
        last->Destroy();
    }
    Node::Make(kName, &place.GetNode()).Add<UIParticleDisplay>().PlayOnce(path);
}

std::string RoomLook::PlanCondition(int unlock)
{
    constexpr int kReach = 450412, kByLevel = 2;
    const auto row = TableUnlockLevel::Instance()[unlock];
    // The type decides how `unlockParam` is read: as a level for type 2, as a key of the champion
    // table for any other. An unknown row or grade gives an empty text.
    if (row && row->unlockType == kByLevel) {
        return Kit::Words(kReach, Kit::Level(row->unlockParam));
    }
    const auto grade = row ? TableChampionConfig::Instance()[row->unlockParam] : nullptr;
    return grade ? Kit::Words(kReach, Kit::Words(grade->grade_name_id)) : "";
}
