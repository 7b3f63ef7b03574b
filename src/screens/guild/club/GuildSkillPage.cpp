#include "screens/guild/club/GuildSkillPage.h"

#include "engine/input/ClickListener.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/guild/GuildSkillManager.h"
#include "net/NetManager.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "settings/PlayerSettings.h"
#include "tables/guild/GuildSkillTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/FixedText.h"
#include "util/text/TimeText.h"

namespace {

enum StudyGain : size_t { kOwnGain = 1, kProgressGain };

GuildSkillManager& GuildSkills() { return GuildSkillManager::Instance(); }

int GainOfStudy(StudyGain gain)
{
    return gain < GameDefines::studyAward.size() ? NumberOr(GameDefines::studyAward[gain]) : 0;
}

Kit::Price DiamondPriceOf(const DataGuildSkill& row)
{
    Ints cost = row.diamonCost;
    cost.resize(2);
    return { Kit::kDiamonds, cost[0] + int64_t { cost[1] } * GuildSkills().diamondStudyCount };
}

int SecondsToNextStudy()
{
    const DateTime back = GuildSkills().lastRecoverTime.AddSeconds(GameDefines::studyTime);
    return std::max(ToInt((back - Util::GetCurrentDateTime()).TotalSeconds()), 0);
}

std::string SkillEffect(const DataGuildSkill& row, float value)
{
    return Format(Util::FixedText(row.des), GuildSkillManager::GetValueByType(row.type, value));
}

/// A <GuildSkill>.
void ShowGuildSkill(View node, const GuildSkillInfo& skill, const DataGuildSkill& row)
{
    constexpr int kLevel = 530290;
    const bool begun = skill.skillPropress > 0;
    const int start = TableGuildSkill::Instance().GetProgressNotNoeByLevel(row.type, row.level);
    node["SP_Icon"].Picture(begun ? row.icon : row.iconLocked);
    node["FR_Lock"].Show(!begun && !GuildSkills().IsCanStudy(skill.skillId, false));
    node["SP_IconBg"].Tint(begun ? "teal-light" : "lilac-light");
    node["LB_Name"].Text(Util::FixedText(row.typeName) + (begun ? Kit::Words(kLevel, row.level) : ""));
    Kit::ShowProgress(
        node["SP_Progress"], row.nextLevel < 1 ? row.progress : skill.skillPropress - start, row.progress);
}

}

void GuildSkillPage::Initialize()
{
    static constexpr int kBackIn = 530292;
    BindStudy(Ui("BT_Buy"), kForGold);
    BindStudy(Ui("BT_DiamondBuy"), kForDiamonds);
    Ui("BT_BuyCD").Click([] { Kit::Say(Kit::Words(kBackIn, Util::GetTime02(SecondsToNextStudy()))); });
}

void GuildSkillPage::BindStudy(View button, StudyType type)
{
    ClickListener::On(button.GetNode()).onPress.Add([this, type](Node&, bool down) {
        _skillPressType = down ? type : kNoStudy;
        _skillPressTime = 0;
        _isSkillPressed &= !down;
    });
    button.Click([this, type] {
        if (!_isSkillPressed) {
            Study(type);
        }
    });
}

void GuildSkillPage::OnShow()
{
    _selectSkillKey = kFirstSkill;
    _skillPressType = kNoStudy;
    _multiplesShown = 0;
    Ui("FR_Tween").Hide();
    RefreshOn({ EID_UpdateGuildSkill });
    Listen(EID_SecondTicking, EventCallBack::Of<&GuildSkillPage::ShowStudyTimes>(this));
    Listen(EID_UpdateGuildSkillStudyMultiple, EventCallBack::Of<&GuildSkillPage::RefreshGuildSkillStudyMultiple>(this));
    GuildSkills().UpdateSkillInfoDic();
    NetManager::Instance().RequestGuildSkillTimeInfo();
}

void GuildSkillPage::OnFrame()
{
    constexpr float kRepeatEvery = 0.5f;
    if (_skillPressType != kNoStudy
        && (_skillPressTime += Clock::Delta() / GameConfige::GameTimeScalRate) >= kRepeatEvery) {
        _skillPressTime = 0;
        _isSkillPressed = true;
        _skillPressType = Study(_skillPressType) ? _skillPressType : kNoStudy;
    }
}

void GuildSkillPage::Refresh()
{
    for (const auto& [place, skill] : GuildSkills().skillInfoDic) {
        const View node = Ui("FR_Tree").Optional(ToText(place));
        if (const auto row = skill.GuildSkillData(); node && row) {
            ShowGuildSkill(node, skill, *row);
            node["SP_Selected"].Show(place == _selectSkillKey);
            node.Click([this, chosen = place] {
                _selectSkillKey = chosen;
                Refresh();
            });
        }
    }
    OpenSkillDetail();
}

void GuildSkillPage::OpenSkillDetail()
{
    constexpr int kStudiesLeft = 530291;
    const GuildSkillInfo skill = GuildSkills().skillInfoDic.Get(_selectSkillKey);
    const auto row = skill.GuildSkillData();
    if (!Ui("FR_Detail").Show(bool(row)).Shown()) {
        return;
    }
    const auto next = TableGuildSkill::Instance().GetDataGuildSkillByLevel(row->type, row->nextLevel);
    ShowGuildSkill(Ui("FR_Detail/FR_Item"), skill, *row);
    Ui("LB_CurrentLevel").Text(SkillEffect(*row, skill.skillPropress > 0 ? row->value : 0));
    Ui("LB_NextLevelTitle").Show(bool(next));
    Ui("LB_NextLevel").Text(next ? SkillEffect(*next, next->value) : "");
    Ui("LB_ProgressGain").Text(Format("+{0}", GainOfStudy(kProgressGain)));
    Ui("LB_OwnGain").Text(Format("+{0}", GainOfStudy(kOwnGain)));
    Ui("LB_Left").Text(Kit::Words(kStudiesLeft, GuildSkills().moneyStudyCount, GameDefines::maxGoldStudyCount));
    Kit::ShowPrice(Ui("BT_Buy"), { Kit::kGold, row->goldCost });
    Kit::ShowPrice(Ui("BT_DiamondBuy"), DiamondPriceOf(*row));
    ShowStudyTimes();
}

void GuildSkillPage::ShowStudyTimes()
{
    int& left = GuildSkills().moneyStudyCount;
    if (left < 1 && SecondsToNextStudy() == 0 && GuildSkills().lastRecoverTime != DateTime()) {
        left = 1; // so that it is asked once
        NetManager::Instance().RequestGuildSkillTimeInfo();
    }
    Ui("BT_Buy").Show(left > 0);
    Ui("BT_BuyCD").Show(left < 1).Text(Kit::Words("{0}后恢复", Util::GetTime02(SecondsToNextStudy())));
}

bool GuildSkillPage::Study(StudyType type)
{
    const GuildSkillInfo skill = GuildSkills().skillInfoDic.Get(_selectSkillKey);
    const auto row = skill.GuildSkillData();
    if (!row || (type == kForGold && GuildSkills().moneyStudyCount < 1)) {
        return false;
    }
    if (row->nextLevel < 1
        || skill.skillPropress >= TableGuildSkill::Instance().GetProgressByLevel(row->type, row->level)) {
        Kit::Say(Kit::Words("等级已到上限"));
        return false;
    }
    if (!Kit::CanPay(type == kForGold ? Kit::Price { Kit::kGold, row->goldCost } : DiamondPriceOf(*row))
        || !GuildSkills().IsCanStudy(skill.skillId, true)) {
        return false;
    }
    Send([&] { NetManager::Instance().RequestGuildSkillStudy(skill.skillId, type); });
    return true;
}

void GuildSkillPage::RefreshGuildSkillStudyMultiple(Maybe<EventParam> param)
{
    constexpr struct {
        int upTo;
        int sound;
    } kSounds[] = { { 1, 67 }, { 3, 68 }, { 10, 69 }, { 20, 70 } };
    const auto study = param.As<EventStudyMultiple>();
    if (!study || study->multiple < 1) {
        return;
    }
    const int64_t multiple = study->multiple;
    Ui("LB_Critical").Show(multiple > 1).Text(Kit::Words("暴击x{0}", multiple));
    Ui("LB_RewardValue").Text(Format("+{0}", GainOfStudy(kProgressGain) * multiple));
    RestartTweensBelow(Ui("FR_Tween").Show().GetNode(), false);
    Start(HideMultiple());
    if (const auto found = std::ranges::find_if(kSounds, [&](const auto& row) { return multiple <= row.upTo; });
        found != std::end(kSounds)) {
        AudioManager::Instance().play(found->sound);
    }
}

Routine GuildSkillPage::HideMultiple()
{
    ++_multiplesShown;
    co_await Seconds(2);
    Ui("FR_Tween").Show(--_multiplesShown > 0);
}
