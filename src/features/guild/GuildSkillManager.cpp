/*
 * Turns the skills studied in the guild into single values, attribute totals and answers on what
 * can be studied next. skillInfoList is the source: UpdateSkillInfoDic() and
 * UpdateSkillAttributeDic() derive the tree and the totals from it, and both have to run after it
 * changes, or the study checks and GuildSkillAttributeDic() answer from old data. A skill id names
 * the table row of one level, so figures are read through that row.
 */
#include "features/guild/GuildSkillManager.h"

#include "core/player/PlayerWallet.h"
#include "features/guild/club/MyGuild.h"
#include "settings/PlayerSettings.h"
#include "tables/guild/GuildSkillTables.h"
#include "ui/widgets/FloatWord.h"
#include "util/GuildSkill.h"
#include "util/Witness.h"
#include "util/room/AttributeDefines.h"
#include "util/text/FixedText.h"

namespace {

// A type that isn't listed gets attribute 0 from GetAttributeBySkillType(), and
// UpdateSkillAttributeDic() then leaves it out of the totals.
constexpr struct {
    int type;
    int attribute;
} kSkillAttributes[] = {
    { .type = Util::AnimalDefenceAdd, .attribute = AttributeDefines::AnimalDef },
    { .type = Util::AnimalHurtPierce, .attribute = AttributeDefines::HurtHit },
    { .type = Util::StickDefenceAdd, .attribute = AttributeDefines::StickDef },
    { .type = Util::RopeDefenceAdd, .attribute = AttributeDefines::RopeDef },
    { .type = Util::RopeStayAdd, .attribute = AttributeDefines::RopeSta },
    { .type = Util::StickStayAdd, .attribute = AttributeDefines::StickSta },
    { .type = Util::AnimalHabitusAdd, .attribute = AttributeDefines::AnimalBody },
    { .type = Util::AnimalHurtAdd, .attribute = AttributeDefines::AnimalAtk },
    { .type = Util::TeamHurtAdd, .attribute = AttributeDefines::HurtAdd },
    { .type = Util::TeamHurtReduce, .attribute = AttributeDefines::HurtMinus },
};

}

Maybe<const DataGuildSkill> GuildSkillInfo::GuildSkillData() const
{
    return TableGuildSkill::Instance().GetData(static_cast<uint32_t>(skillId));
}

// Reads the studied list and not skillInfoDic, which also has rows for places not yet studied;
// their values would count as if earned.
float GuildSkillManager::GetGuildSkillAttribute(int skillType)
{
    for (const GuildSkillInfo& skill : skillInfoList) {
        if (const auto row = skill.GuildSkillData(); row && row->type == skillType) {
            return row->value;
        }
    }
    return 0;
}

AttributeDic GuildSkillManager::GuildSkillAttributeDic()
{
    return MyGuild::Exists() ? skillAttributeDic : AttributeDic();
}

int GuildSkillManager::GetAttributeBySkillType(int type)
{
    const auto found = std::ranges::find(kSkillAttributes, type, [](const auto& row) { return row.type; });
    return found == std::end(kSkillAttributes) ? 0 : found->attribute;
}

std::string GuildSkillManager::GetValueByType(int type, float value)
{
    // Relies on the order of the skill types: one outside this span gets an empty text.
    if (type < Util::HangUpAdd || type > Util::TeamHurtReduce) {
        return {};
    }
    // From TeamHurtAdd on, even types with an attribute are shares, so 0.05 reads "5%". The two
    // types named here raise no attribute but are still plain numbers.
    const bool isNumber = type == Util::GuildMemberAdd || type == Util::BoneCountAdd
        || (GetAttributeBySkillType(type) != 0 && type < Util::TeamHurtAdd);
    return isNumber ? ToText(value) : Format("{0:0.##%}", value);
}

bool GuildSkillManager::IsCanStudy(int skillId, bool showText)
{
    const auto row = GuildSkillInfo { skillId }.GuildSkillData();
    std::vector<std::string> missing;
    for (const int id : row ? row->frontSkill : Ints()) {
        const auto needed = GuildSkillInfo { id }.GuildSkillData();
        // Compares levels at the same place of the tree: if level 3 is needed and 2 is reached,
        // the skill is missing. A prerequisite without a row holds nothing up.
        const auto reached = needed ? skillInfoDic.Get(needed->pos).GuildSkillData() : nullptr;
        if (reached && reached->level < needed->level) {
            missing.push_back(
                Format(Util::FixedText("{0}达到{1}级"), Util::FixedText(needed->typeName), needed->level));
        }
    }
    if (showText && !missing.empty()) {
        FloatWord::text(Text::Join(missing, Util::FixedText(",同时")));
    }
    return missing.empty();
}

bool GuildSkillManager::IsCanMoneyStudy()
{
    // The floor of 1 keeps a count of 0, with which the server has yet to be asked, from passing
    // as full if the limit is 0.
    return moneyStudyCount >= std::max(GameDefines::maxGoldStudyCount, 1)
        && Witness::Any(skillInfoDic, [this](const auto& entry) {
               const auto row = entry.value.GuildSkillData();
               return row && row->nextLevel > 0 && PlayerWallet::Instance().Money >= row->goldCost
                   && IsCanStudy(entry.value.skillId, false)
                   && entry.value.skillPropress < TableGuildSkill::Instance().GetProgressByLevel(row->type, row->level);
           });
}

void GuildSkillManager::UpdateSkillInfoDic()
{
    skillInfoDic.Clear();
    for (const GuildSkillInfo& skill : skillInfoList) {
        // Studied skills go in first, so that the table fills only the places left over; of two
        // entries for one place the first stays.
        if (const auto row = skill.GuildSkillData(); row && !skillInfoDic.Contains(row->pos)) {
            skillInfoDic.Set(row->pos, skill);
        }
    }
    for (const DataGuildSkill& row : TableGuildSkill::Instance().Values()) {
        if (!skillInfoDic.Contains(row.pos)) {
            skillInfoDic.Set(row.pos, { .skillId = static_cast<int>(row.id) });
        }
    }
}

void GuildSkillManager::UpdateSkillAttributeDic()
{
    // Emptied first because the loop adds up: a second run would otherwise double the sums.
    skillAttributeDic.Clear();
    for (const GuildSkillInfo& skill : skillInfoList) {
        const auto row = skill.GuildSkillData();
        if (const int attribute = row ? GetAttributeBySkillType(row->type) : 0; attribute != 0) {
            skillAttributeDic[attribute] += row->value;
        }
    }
}
