/*
 * Shows the guild's skills as a tree with details of the selected one, and lets the player study
 * it for gold or diamonds. A tap studies once on the click, while a held button is repeated by
 * OnFrame; both end in Study, which checks and sends the request. Skills, counts and recovery time
 * are shared through GuildSkillManager, and the page redraws itself from there when events arrive.
 * Each EventStudyMultiple adds a short-lived copy of the gains animation.
 */
#include "screens/guild/club/GuildSkillPage.h"

#include "core/events/Guild.h"
#include "engine/input/ClickListener.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/guild/GuildSkillManager.h"
#include "net/requests/GuildRequests.h"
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
    // A studyAward too short to have the entry counts as a gain of 0.
    return gain < GameDefines::studyAward.size() ? NumberOr(GameDefines::studyAward[gain]) : 0;
}

Kit::Price DiamondPriceOf(const DataGuildSkill& row)
{
    Ints cost = row.diamonCost;
    // Pads a short list with zeros. The first number is the base price, the second is added for
    // each diamond study so far: { 10, 5 } after 3 studies costs 10 + 5 * 3 = 25.
    cost.resize(2);
    return { Kit::kDiamonds, cost[0] + int64_t { cost[1] } * GuildSkills().diamondStudyCount };
}

int SecondsToNextStudy()
{
    const DateTime back = GuildSkills().lastRecoverTime.AddSeconds(GameDefines::studyTime);
    // Stays at 0 once the time has passed, which ShowStudyTimes takes as the sign to ask for new
    // counts.
    return std::max(ToInt((back - Util::GetCurrentDateTime()).TotalSeconds()), 0);
}

void ClickCDBuyStudy()
{
    constexpr int kBackIn = 530292;
    Kit::Say(Kit::Words(kBackIn, Util::GetTime02(SecondsToNextStudy())));
}

/// A <StudyGains>.
void ShowStudyGains(View gains, int64_t multiple)
{
    gains["FR_Progress/LB_RewardValue"].Text(Format("+{0}", GainOfStudy(kProgressGain) * multiple));
    gains["FR_Self/LB_RewardValue"].Text(Format("+{0}", GainOfStudy(kOwnGain) * multiple));
}

std::string SkillEffect(const DataGuildSkill& row, float value)
{
    return Format(Util::FixedText(row.des), GuildSkillManager::GetValueByType(row.type, value));
}

/// A <GuildSkill>.
void ShowGuildSkill(View node, const GuildSkillInfo& skill, const DataGuildSkill& row)
{
    constexpr int kLevel = 530290;
    const bool begun = skill.skillPropress > 0, isLast = row.nextLevel < 1;
    const TableGuildSkill& levels = TableGuildSkill::Instance();
    // With start 100, row.progress 50 and needed 150, a progress of 120 shows a bar of 20 out of
    // 50 and the text "120/150". The last level has nothing further to reach, so it takes the
    // total of the level before and shows it as complete.
    const int start = levels.GetProgressNotNoeByLevel(row.type, row.level);
    const int needed = levels.GetProgressByLevel(row.type, isLast ? row.level - 1 : row.level);
    node["SP_Icon"].Picture(begun ? row.icon : row.iconLocked);
    node["FR_Lock"].Show(!begun);
    node["SP_IconBg"].Tint(begun ? "teal-light" : "lilac-light");
    node["LB_Name"].Text(Util::FixedText(row.typeName) + (begun ? Kit::Words(kLevel, row.level) : ""));
    // The bar is that of the level, the count that of all levels.
    Kit::ShowProgress(node["SP_Progress"], isLast ? row.progress : skill.skillPropress - start, row.progress);
    node["SP_Progress"].Text(Format("{0}/{1}", isLast ? needed : std::min(skill.skillPropress, needed), needed));
}

}

void GuildSkillPage::Initialize()
{
    BindStudy(Ui("BT_Buy"), &GuildSkillPage::GoldStudy);
    BindStudy(Ui("BT_DiamondBuy"), &GuildSkillPage::DiamondStudy);
    Ui("BT_BuyCD").Click(ClickCDBuyStudy);
}

void GuildSkillPage::BindStudy(View button, Way way)
{
    // A press clears _isSkillPressed, but a release leaves it as it is. The click that ends a hold
    // can thus see that OnFrame has already studied, and doesn't study once more.
    ClickListener::On(button.GetNode()).onPress.Add([this, way](Node&, bool down) {
        _skillPressType = down ? way : nullptr;
        _skillPressTime = 0;
        _isSkillPressed &= !down;
    });
    button.Click([this, way] {
        if (!_isSkillPressed) {
            (this->*way)();
        }
    });
}

void GuildSkillPage::OnShow()
{
    // Drops a press left from an earlier showing, or OnFrame would go on studying without a finger
    // on the button.
    _skillPressType = nullptr;
    RefreshOn({ EID_UpdateGuildSkill });
    Listen(EID_SecondTicking, EventCallBack::Of<&GuildSkillPage::ShowStudyTimes>(this));
    Listen(EID_UpdateGuildSkillStudyMultiple, EventCallBack::Of<&GuildSkillPage::RefreshGuildSkillStudyMultiple>(this));
    GuildSkills().UpdateSkillInfoDic();
    NetManager::RequestGuildSkillTimeInfo();
}

void GuildSkillPage::OnFrame()
{
    constexpr float kRepeatEvery = 0.5f;
    if (_skillPressType && (_skillPressTime += Clock::Delta() / GameConfige::GameTimeScalRate) >= kRepeatEvery) {
        _skillPressTime = 0;
        // Set before the call, because Study keeps quiet about the level limit during a hold. When
        // a study returns false the way is cleared, and the repeating stops until the next press.
        // A hold of 1.6 seconds studies about three times.
        _isSkillPressed = true;
        _skillPressType = (this->*_skillPressType)() ? _skillPressType : nullptr;
    }
}

void GuildSkillPage::Refresh()
{
    UpdateSkillTree();
    OpenSkillDetail();
}

void GuildSkillPage::UpdateSkillTree()
{
    for (const auto& [place, skill] : GuildSkills().skillInfoDic) {
        const View node = Ui("FR_Tree").Optional(ToText(place));
        // Skills without a node in the layout or without a table row are passed over.
        if (const auto row = skill.GuildSkillData(); node && row) {
            ShowGuildSkill(node, skill, *row);
            node["SP_Selected"].Show(place == _selectSkillKey);
            node.Click([this, chosen = place] {
                _selectSkillKey = chosen;
                Refresh();
            });
        }
    }
}

void GuildSkillPage::OpenSkillDetail()
{
    constexpr int kStudiesLeft = 530291;
    const GuildSkillInfo skill = GuildSkills().skillInfoDic.Get(_selectSkillKey);
    const auto row = skill.GuildSkillData();
    if (!Ui("FR_Detail").Show(bool(row)).Shown()) {
        return;
    }
    const bool begun = skill.skillPropress > 0;
    // A skill not yet begun has its own row as the next step: with a value of 5 it shows 0 now and
    // 5 next. Once begun, it shows 5 now and the value of the nextLevel row next.
    const auto next = begun ? TableGuildSkill::Instance().GetDataGuildSkillByLevel(row->type, row->nextLevel) : row;
    ShowGuildSkill(Ui("FR_Detail/FR_Item"), skill, *row);
    Ui("LB_CurrentLevelTitle/LB_CurrentLevel").Text(SkillEffect(*row, begun ? row->value : 0));
    Ui("LB_NextLevelTitle").Show(bool(next));
    Ui("LB_NextLevel").Text(next ? SkillEffect(*next, next->value) : "");
    ShowStudyGains(Ui("FR_Detail/FR_Reward"), 1);
    Ui("LB_Left").Text(Kit::Words(kStudiesLeft, GuildSkills().moneyStudyCount, GameDefines::maxGoldStudyCount));
    // Both carry the gold price, since ShowStudyTimes swaps one for the other.
    for (const char* button : { "BT_Buy", "BT_BuyCD" }) {
        Kit::ShowPrice(Ui(button), { Kit::kGold, row->goldCost });
    }
    Kit::ShowPrice(Ui("BT_DiamondBuy"), DiamondPriceOf(*row));
    ShowStudyTimes();
}

void GuildSkillPage::ShowStudyTimes()
{
    // A reference into the manager, so the provisional 1 set below also lets GoldStudy through
    // until the real count arrives. This runs on every EID_SecondTicking; an unset lastRecoverTime
    // would look like a finished countdown, so it is excluded.
    int& left = GuildSkills().moneyStudyCount;
    if (left < 1 && SecondsToNextStudy() == 0 && GuildSkills().lastRecoverTime != DateTime()) {
        left = 1; // so that it is asked once
        NetManager::RequestGuildSkillTimeInfo();
    }
    Ui("BT_Buy").Show(left > 0);
    Ui("BT_BuyCD").Show(left < 1).Text(Kit::Words("{0}后恢复", Util::GetTime02(SecondsToNextStudy())));
}

bool GuildSkillPage::GoldStudy() { return GuildSkills().moneyStudyCount > 0 && Study(kForGold); }
bool GuildSkillPage::DiamondStudy() { return Study(kForDiamonds); }

bool GuildSkillPage::Study(StudyType type)
{
    // True means that a request was handed to Send, and OnFrame repeats only on true. The counts
    // aren't changed here.
    const GuildSkillInfo skill = GuildSkills().skillInfoDic.Get(_selectSkillKey);
    const auto row = skill.GuildSkillData();
    if (!row) {
        return false;
    }
    const Kit::Price price = type == kForGold ? Kit::Price { Kit::kGold, row->goldCost } : DiamondPriceOf(*row);
    // The last level skips these checks, so that the player hears about the level limit and not
    // about a price he can't pay.
    if (row->nextLevel > 0 && (!Kit::CanPay(price) || !GuildSkills().IsCanStudy(skill.skillId, true))) {
        return false;
    }
    if (row->nextLevel < 1
        || skill.skillPropress >= TableGuildSkill::Instance().GetProgressByLevel(row->type, row->level)) {
        if (!_isSkillPressed) { // who holds the button sees that it stops
            Kit::Say(Kit::Words("等级已到上限"));
        }
        return false;
    }
    Send([&] { NetManager::RequestGuildSkillStudy(skill.skillId, type); });
    return true;
}

void GuildSkillPage::RefreshGuildSkillStudyMultiple(Maybe<EventParam> param)
{
    // Sorted by upTo, as the first row that reaches the multiple wins: 2 plays 68, 5 plays 69, and
    // above 20 there is no sound.
    constexpr struct {
        int upTo;
        int sound;
    } kSounds[] = { { 1, 67 }, { 3, 68 }, { 10, 69 }, { 20, 70 } };
    const auto study = param.As<EventStudyMultiple>();
    if (!study || study->multiple < 1) {
        return;
    }
    const int64_t multiple = study->multiple;
    // Each result gets its own copy, so those of a held button can overlap.
    const View shown = Ui("FR_TweenPrefab").GetNode().Copy(&Ui("FR_Tween").GetNode());
    shown["LB_Critical"].Show(multiple > 1).Text(Kit::Words("暴击x{0}", multiple));
    ShowStudyGains(shown["FR_Reward"], multiple);
    RestartTweensBelow(shown.Show().GetNode(), false);
    Start(DelayDestoryTweenPrefab(shown));
    if (const auto found = std::ranges::find_if(kSounds, [&](const auto& row) { return multiple <= row.upTo; });
        found != std::end(kSounds)) {
        AudioManager::Instance().play(found->sound);
    }
}

Routine GuildSkillPage::DelayDestoryTweenPrefab(View copy)
{
    // The View is taken by value because the routine outlives the handler that started it.
    co_await Seconds(2);
    copy.GetNode().Destroy();
}

/// The routines that would remove the copies end here.
void GuildSkillPage::OnHide()
{
    const Node& copies = Ui("FR_Tween").GetNode();
    // Counts down so that removing a child doesn't shift those still to come; with no children the
    // loop doesn't start.
    for (size_t i = copies.ChildCount(); i-- > 0;) {
        copies.Child(i)->Destroy();
    }
}
