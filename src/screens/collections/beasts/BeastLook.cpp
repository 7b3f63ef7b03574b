/*
 * Draws the parts that the beast pages share, so that a kind, its growth, pieces, skills and
 * grades look the same wherever they stand. The functions keep no state: they take a view and look
 * up its named children, and what isn't passed in comes from BeastManager, BeastShelf and the
 * tables. Grades and their colours both go by the index from GetAttrFlagIndex.
 */
#include "screens/collections/beasts/BeastLook.h"

#include "features/collections/BeastManager.h"
#include "features/collections/beasts/BeastShelf.h"
#include "tables/collections/BeastTables.h"
#include "tables/room/EquipmentTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/ItemLook.h"

void BeastLook::ShowKind(View view, const DataBeastDetail& kind, std::string_view portrait)
{
    constexpr std::string_view kQualities[] = { "R", "SR", "SSR", "XR", "XR+", "XXR", "XXR+", "PR", "PR+" };
    constexpr int kFirstQuality = 3;
    constexpr float kPaleShare = 0.5f; // of white in the mark, so that its letters read
    // Quality 3 is place 0, "R", and quality 11 is place 8, "PR+". A quality below 3 wraps to a
    // huge place, so the one check against the size also covers it and leaves the text empty.
    const auto place = static_cast<size_t>(kind.quality - kFirstQuality);
    const Color color = Util::GetQualityColor(kind.quality);
    view[portrait].Picture(kind.beastIcon);
    view["LB_Name"].Text(Kit::Words(kind.beastName)).Tint(color);
    view["FR_Quality"]
        .Tint(Color::Lerp(color, Color(), kPaleShare))
        .Text(place < std::size(kQualities) ? kQualities[place] : "");
}

void BeastLook::ShowGrowth(View view, int level, int star)
{
    Kit::ShowStars(view["FR_Star"].Show(), star);
    view["FR_Level"].Show().Text(Kit::Words("{0}级", level));
}

void BeastLook::ShowState(View mark, const BeastInfo& beast)
{
    const bool leads = beast.battleSubId == Beasts::kLeadSlot;
    // The ward is asked for first, because leads looks only at the slot number, and wards have
    // slot numbers too.
    mark.Show(beast.battleStatus > Beasts::kIdle)
        .Text(beast.battleStatus == Beasts::kInWard ? Kit::Words("结界")
                : leads                             ? Kit::Words("主战")
                                                    : Kit::Words("助战"));
}

void BeastLook::ShowPieces(View bar, int typeId)
{
    const Ptr<BeastInfo> owned = BeastManager::Instance().GetBeastInfo(typeId);
    const auto kind = TableBeastDetail::Instance().GetData(typeId);
    const int have = BeastShelf::Pieces(typeId);
    // An unknown kind counts as being at the top, which also keeps kind->makeNeed below from being
    // read through null.
    const bool atTop = !kind || (owned && BeastShelf::IsAtTopStar(*owned));
    const int need = atTop ? 0
        : owned            ? TableBeastStar::Instance().GetUpStarPieceCount(typeId, owned->star)
                           : kind->makeNeed;
    // With 30 pieces of 50 needed, "30/50" stands in LB_Num; from 50 on it moves to LB_Enough on
    // the full bar. At the top star need is 0, so the bar is always full and reads, say, "12/-".
    const std::string count = atTop ? Format("{0}/-", have) : Format("{0}/{1}", have, need);
    Kit::ShowProgress(bar, have, need);
    bar["SP_BarFull"].Show(have >= need)["LB_Enough"].Text(count);
    bar["LB_Num"].Show(have < need).Text(count);
}

void BeastLook::ShowSkills(View view, const DataBeastDetail& kind, const BeastInfo& beast)
{
    const auto show = [&](View cell, const std::string& name, const std::string& icon, const std::string& words,
                          const Floats& values, bool atWork) {
        // Stars count from 0 and skill levels from 1, so a beast without stars has its skills at
        // level 1.
        cell["LB_Skill"].Text(Kit::Words(name) + " " + Kit::Words("{0}级", beast.star + 1));
        cell["SP_Skill"].Picture(icon);
        cell["LB_Des"].Text(SkillText(words, values, beast.star));
        // The lead's skill is active in the lead slot and the helper's in any other, so at most
        // one mark is lit, and none outside battle.
        cell["SP_Active"].Show(atWork && beast.battleStatus == Beasts::kInBattle);
    };
    const bool leads = beast.battleSubId == Beasts::kLeadSlot;
    show(view["Skill_Zhu"], kind.activeSkillName, kind.activeSkillIcon, kind.activeSkillDes, kind.activeSkillParam,
        leads);
    show(view["Skill_Bei"], kind.helpSkillName, kind.helpSkillIcon, kind.helpSkillDes, kind.helpSkillParam, !leads);
    view["Skill_Zhu"]["LB_Use"].Text(Kit::Words("主战") + " · " + Kit::Words("{0}能量", kind.powerNeed));
    view["Skill_Bei"]["LB_Use"].Text(Kit::Words("助战"));
}

std::string BeastLook::SkillText(const std::string& words, const Floats& byStar, int star)
{
    constexpr float kLargestShare = 5;
    // More stars than values keep the last value: star 7 with six values takes the sixth. No
    // values at all give 0.
    const float value = byStar.empty() ? 0 : byStar[std::min(static_cast<size_t>(star), byStar.size() - 1)];
    // Values up to 5 are taken for shares and larger ones for plain numbers: 0.15 gives "15%", 5
    // gives "500%", and 120 stays a number.
    return Kit::Words(words, value <= kLargestShare ? Percent(value) : ToText(value));
}

std::string_view BeastLook::Grade(int typeId, int flag)
{
    constexpr std::string_view kGrades[] = { "SSS", "SS", "S", "A", "B", "C", "D" };
    return kGrades[BeastManager::GetAttrFlagIndex(typeId, flag)];
}

void BeastLook::SetAttrFlag(View mark, int typeId, int flag)
{
    // Must keep the length and order of kGrades, since one index serves both. "SSS" and "SS" share
    // a colour, as do "S" and "A".
    constexpr std::string_view kColors[] = { "coral", "coral", "honey", "honey", "sky", "leaf", "lilac" };
    mark.Text(Grade(typeId, flag)).Tint(kColors[BeastManager::GetAttrFlagIndex(typeId, flag)]);
}

void BeastLook::ShowGrades(View grid, int typeId)
{
    // Attribute ids run on from kFirstAttribute, while flags count from 1: row 0 is the first
    // attribute with flag 1.
    Kit::FillRows(grid, Beasts::kAttributes, [=](View line, int index) {
        line["LB_Attribute"].Text(AttributeName(Beasts::kFirstAttribute + index));
        SetAttrFlag(line["FR_Rate"], typeId, index + 1);
    });
}

std::string BeastLook::AttributeName(int attribute)
{
    const auto row = TableAttribute::Instance().GetData(attribute);
    return row ? Kit::Words(row->name) : "";
}

// std::round takes halves away from zero, unlike the rounding in Percent.
std::string BeastLook::Gain(float value) { return Format("+{0}", ToInt(std::round(value))); }

// Rounding to two decimals also drops the float's noise: 0.15f times 100.0 lies slightly above 15.
std::string BeastLook::Percent(float share) { return Format("{0}%", RoundHalfToEven(share * 100.0, 2)); }
