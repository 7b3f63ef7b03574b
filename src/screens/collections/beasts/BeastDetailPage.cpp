/*
 * Shows one kind of beast with its three tabs for information, levels and stars, and lets the
 * arrows step through the other kinds. The page holds the selected type, and the tabs ask it for
 * Kind and Beast at each refresh instead of keeping copies. Upgrades go out through UI_Beast's
 * SendChange, and the update events then redraw the left side, the buttons and the open tab. A
 * kind the player does not own is shown at top level and top star.
 */
#include "screens/collections/beasts/BeastDetailPage.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "features/HowType.h"
#include "features/collections/BeastManager.h"
#include "features/collections/beasts/BeastShelf.h"
#include "net/requests/CollectionRequests.h"
#include "screens/collections/beasts/BeastLook.h"
#include "screens/collections/beasts/UI_Beast.h"
#include "services/AudioManager.h"
#include "settings/UnitSettings.h"
#include "tables/collections/BeastTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"

namespace {

// The values are tab positions and must follow the order in which BeastDetailPage::Initialize adds
// the tabs.
enum BeastTab { kBeastInfoTab, kBeastLevelTab, kBeastStarTab };

/// How hard it hits ropes, boards and animals; with `withGain`, also what the next level adds.
void ShowBeastBlows(View list, const DataBeastDetail& kind, int level, bool withGain)
{
    constexpr float kFullBar = 10;
    constexpr int kBarSteps = 1000;
    const auto now = TableBeastLevel::Instance().GetData(level), next = TableBeastLevel::Instance().GetData(level + 1);
    const std::vector<std::pair<std::string, float>> blows = { { Kit::Words("断绳"), kind.ropeParam },
        { Kit::Words("破板"), kind.stickParam }, { Kit::Words("杀伤"), kind.killParam } };
    // The bar grows with the fourth root of the level, so low levels still show something: at a
    // sixteenth of the top level it is 0.5. A parameter of 8 then fills 0.5 * 8 / 10 * 1000 = 400
    // of 1000 steps, and 800 at the top. The number beside it uses the level's own ratio instead.
    const double grown = std::pow(static_cast<float>(level) / static_cast<float>(BeastShelf::MaxLevel()), 0.25);
    Kit::Fill(list, blows, [&](View line, const std::pair<std::string, float>& blow) {
        const float value = now ? blow.second * now->attrRatio : 0;
        line["LB_Blow"].Text(blow.first);
        Kit::ShowProgress(line["Bar"], ToInt(grown * blow.second / kFullBar * kBarSteps), kBarSteps);
        line["LB_Num"].Number(ToInt(std::round(value)));
        // The gain is taken from the unrounded value, and stays blank when the table has no next
        // level.
        line["LB_Gain"].Text(withGain && next ? BeastLook::Gain(blow.second * next->attrRatio - value) : "");
    });
}

/// A help button and the tip panel that it opens.
void BindBeastTip(UI_Beast& screen, View button, std::string_view panel)
{
    // The click keeps only a view of the panel name, so callers must pass text that outlives the
    // button, such as a literal.
    button.Click([&screen, panel] { screen.ShowTipsPanel(panel); });
}

}

// The list and the type are set before the page is shown, because refreshing reads both. The
// arrows walk this same list until the page is opened again.
void BeastDetailPage::Open(int typeId)
{
    _selectDataList = BeastShelf::Kinds();
    _selectTypeId = typeId;
    Show();
    Tabs::On(Ui("FR_Pages")).Select(kBeastInfoTab);
}

void BeastDetailPage::Select(int typeId)
{
    _selectTypeId = typeId;
    // Only the open level tab needs this, and it must come before Refresh, which reads the result
    // to decide on BT_Five.
    if (const auto tab = Tabs::On(Ui("FR_Pages")).Current<BeastLevelTab>()) {
        tab->ResetLevelButton();
    }
    Refresh();
}

// The selected type must have a row in the table; there is no fallback.
const DataBeastDetail& BeastDetailPage::Kind() const { return *TableBeastDetail::Instance().GetData(_selectTypeId); }

// Gives a copy of the owned beast, or a preview at the highest level and star. Code that must know
// whether the beast is owned has to ask BeastManager, as this result does not tell.
BeastInfo BeastDetailPage::Beast() const
{
    if (const Ptr<BeastInfo> owned = BeastManager::Instance().GetBeastInfo(_selectTypeId)) {
        return *owned;
    }
    return {
        .typeId = _selectTypeId, .level = BeastShelf::MaxLevel(), .star = TableBeastStar::Instance().GetMaxStar()
    };
}

void BeastDetailPage::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.Add<BeastInfoTab>(Ui("FR_Buttons/BT_Info"), "Page_Info");
    tabs.Add<BeastLevelTab>(Ui("FR_Buttons/BT_UpGrade"), "Page_UpGrade");
    tabs.Add<BeastStarTab>(Ui("FR_Buttons/BT_UpStar"), "Page_UpStar");
    Ui("BT_Change").Click([this] {
        Owner<UI_Beast>().RefreshBattleChangeChoose(Beast().battleStatus, Beast().battleSubId);
    });
}

void BeastDetailPage::OnShow()
{
    RefreshOn({ EID_BeastInfoUpdate, EID_UpdateGoodData });
    Listen(EID_BeastUpLevelUpdate, EventCallBack::Of<&BeastDetailPage::EventUpLevelUpdate>(this));
}

void BeastDetailPage::Refresh()
{
    ShowBeastLeftInfo();
    ShowBeastInfoStatus();
}

// Levels are open only to a beast that is placed, stars to any owned one.
void BeastDetailPage::ShowBeastInfoStatus()
{
    const Ptr<BeastInfo> owned = BeastManager::Instance().GetBeastInfo(_selectTypeId);
    const bool placed = owned && owned->battleStatus > Beasts::kIdle;
    Ui("FR_Buttons/BT_UpGrade").Show(placed).Dot(BeastManager::BeastCanLevel(owned));
    Ui("FR_Buttons/BT_UpStar").Show(owned != nullptr).Dot(BeastManager::BeastCanStar(owned));
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    // Stepping to another beast can take away the tab in view, for example from a placed one to
    // one not owned. The page then falls back to the information tab; otherwise the open tab is
    // redrawn.
    if ((tabs.Selected() == kBeastLevelTab && !placed) || (tabs.Selected() == kBeastStarTab && !owned)) {
        tabs.Select(kBeastInfoTab);
    } else if (const Maybe<Page> tab = tabs.Current<Page>()) {
        tab->Refresh();
    }
    ShowArrow(Ui("BT_Left"), -1);
    ShowArrow(Ui("BT_Right"), 1);
}

void BeastDetailPage::ShowBeastLeftInfo()
{
    const View left = Ui("FR_Beast");
    const BeastInfo beast = Beast();
    BeastLook::ShowKind(left, Kind());
    BeastLook::ShowGrowth(left, beast.level, beast.star);
    BeastLook::ShowState(left["FR_State"], beast);
    left["LB_Story"].Text(Kit::Words(Kind().beastDes));
    left["BT_Change"].Show(beast.battleStatus > Beasts::kIdle);
}

void BeastDetailPage::ShowArrow(View arrow, int step)
{
    const auto count = std::ssize(_selectDataList);
    // A single kind has no neighbour. Leaving here also keeps an empty list from reaching the
    // division by `count`.
    if (!arrow.Show(count > 1).Shown()) {
        return;
    }
    // Compares addresses, which works because the list points at the table's own rows.
    const auto place = std::ranges::find(_selectDataList, &Kind()) - _selectDataList.begin();
    // Adding `count` keeps the sum from going negative: of 5 kinds, place 0 with step -1 gives 4,
    // and place 4 with step 1 gives 0.
    const int typeId = static_cast<int>(_selectDataList[static_cast<size_t>((place + step + count) % count)]->typeId);
    const Ptr<BeastInfo> owned = BeastManager::Instance().GetBeastInfo(typeId);
    arrow.Dot(BeastManager::BeastCanLevel(owned) || BeastManager::BeastCanStar(owned));
    arrow.Click([this, typeId] { Select(typeId); });
}

// Plays only the sound and the effect; the new numbers are drawn by Refresh, which listens to
// other events.
void BeastDetailPage::EventUpLevelUpdate()
{
    constexpr int kSound = 431042;
    AudioManager::Instance().play(kSound);
    Ui("particle_ring").Get<UIParticleDisplay>()->PlayOnce("Effect/UI/particle_beastLevel");
}

void BeastInfoTab::Initialize()
{
    BindBeastTip(Owner<UI_Beast>(), Ui("BT_Blows"), "FR_Att_Detail");
    BindBeastTip(Owner<UI_Beast>(), Ui("BT_Skills"), "FR_Skill_Detail");
    BindBeastTip(Owner<UI_Beast>(), Ui("Skill_Zhu"), "FR_SkillActive");
}

void BeastInfoTab::Refresh()
{
    const BeastDetailPage& page = Owner<BeastDetailPage>();
    ShowBeastBlows(Ui("FR_Attributes"), page.Kind(), page.Beast().level, false);
    BeastLook::ShowSkills(Ui(), page.Kind(), page.Beast());
}

void BeastLevelTab::Initialize()
{
    constexpr int kSeveral = 5;
    Ui("BT_One").Click([this] { Feed(1); });
    Ui("BT_Five").Click([this] { Feed(kSeveral); });
    Ui("BT_Talents").Click([this] { ShowLevelTalent(); });
    BindBeastTip(Owner<UI_Beast>(), Ui("BT_Blows"), "FR_Att_Detail");
    BindBeastTip(Owner<UI_Beast>(), Ui("BT_Powers"), "FR_Power_Detail");
    BindBeastTip(Owner<UI_Beast>(), Ui("BT_Levels"), "FR_Level_Detail");
}

// The answer is kept in a field, so feeding and the refreshes after it do not change whether
// several levels are offered.
void BeastLevelTab::ResetLevelButton() { _offersSeveral = BeastShelf::CanLevel20(Owner<BeastDetailPage>().Beast()); }

void BeastLevelTab::Refresh()
{
    const BeastInfo beast = Owner<BeastDetailPage>().Beast();
    ShowBeastInfoLevel(beast);
    ShowFood(beast);
}

void BeastLevelTab::ShowBeastInfoLevel(const BeastInfo& beast)
{
    ShowBeastBlows(Ui("FR_Attributes"), Owner<BeastDetailPage>().Kind(), beast.level, true);
    ShowGains(beast);
    ShowExperience(beast);
}

void BeastLevelTab::ShowFood(const BeastInfo& beast)
{
    Ints foods;
    for (const Ints& food : GameDefines::BeastExpGetParam) {
        foods.push_back(food.at(0));
    }
    // Beads are listed only when owned, while the ordinary foods stay in the list at zero, masked
    // and leading to where they can be had.
    if (Kit::Owned(Beasts::kSoulBead) > 0) {
        foods.push_back(Beasts::kSoulBead);
    }
    Kit::Fill(Ui("FR_Item"), foods, [](View cell, int itemId) {
        const bool lacks = Kit::Owned(itemId) < 1;
        Kit::ShowItem(cell["Item"], itemId, Kit::Owned(itemId));
        cell["Item"].Click(lacks ? Callback<>([] { OpenHow(HowType::BeastExp); }) : Callback<>());
        cell["SP_Mask"].Show(lacks);
    });

    const bool grows = beast.level < BeastShelf::MaxLevel();
    // A bead raises one level at a time, so BT_Five is hidden when beads are all there is. BT_One
    // turns grey with neither food nor beads but still takes clicks, as Feed then shows where to
    // get some.
    const bool onlyBeads = !BeastShelf::HasFood() && Kit::Owned(Beasts::kSoulBead) > 0;
    Ui("BT_Five").Show(grows && _offersSeveral && !onlyBeads);
    Ui("BT_One").Show(grows).Picture(BeastShelf::HasFood() || onlyBeads ? "ui-btn" : "ui-btn-grey");
    Ui("BT_Max").Show(!grows);
}

void BeastLevelTab::ShowGains(const BeastInfo& beast)
{
    const AttributeDic now = BeastManager::GetBeastOneAttrValue(beast.typeId, beast.level, beast.star, 0, true);
    // At the top level this asks for one level beyond it; the gain made from it is hidden below.
    const AttributeDic next = BeastManager::GetBeastOneAttrValue(beast.typeId, beast.level + 1, beast.star, 0, true);
    Kit::FillRows(Ui("FR_Power"), Beasts::kAttributes, [&](View line, int index) {
        const int attribute = Beasts::kFirstAttribute + index;
        BeastLook::SetAttrFlag(line["FR_Rate"], beast.typeId, index + 1);
        line["LB_Attribute"].Text(
            Kit::Gain(BeastLook::AttributeName(attribute), ToInt(std::round(now.Get(attribute)))));
        line["LB_Gain"]
            .Show(beast.level < BeastShelf::MaxLevel())
            .Text(BeastLook::Gain(next.Get(attribute) - now.Get(attribute)));
    });
    const auto talent = TableBeastTalent::Instance().GetNextTalent(beast.level);
    if (Ui("FR_Talent").Show(static_cast<bool>(talent)).Shown()) {
        Ui("LB_Talent")
            .Text(Kit::Words("{0}级激活天赋：{1}", talent->needLevel,
                Kit::Gain(BeastLook::AttributeName(talent->attrType), talent->attrValue)));
    }
}

// Experience is a running total, and needExp is the total at which a level begins. If level 4
// begins at 300 and level 5 at 450, a total of 360 shows as 60 of 150.
void BeastLevelTab::ShowExperience(const BeastInfo& beast)
{
    const auto beginOf = [](int level) {
        const auto row = TableBeastLevel::Instance().GetData(level);
        return row ? row->needExp : 0;
    };
    Ui("LB_AtLevel").Text(Kit::Words("{0}级", beast.level));
    if (beast.level < BeastShelf::MaxLevel()) {
        Kit::ShowProgress(
            Ui("Experience"), beast.exp - beginOf(beast.level), beginOf(beast.level + 1) - beginOf(beast.level));
    } else {
        // The top level has no next step to measure against, so the same number serves as value
        // and maximum and the bar is full.
        const int last = beast.exp - beginOf(beast.level - 1);
        Kit::ShowProgress(Ui("Experience"), last, last);
    }
}

void BeastLevelTab::ShowLevelTalent()
{
    const View frame = Owner<UI_Beast>().ShowTipsPanel("FR_Gift_Detail");
    const int level = Owner<BeastDetailPage>().Beast().level;
    const auto talents = TableBeastTalent::Instance().Where([](const DataBeastTalent&) { return true; });
    int lastReached = 0;
    Kit::Fill(frame["Talents"], talents, [&](View row, const DataBeastTalent* talent, int index) {
        const bool reached = level >= talent->needLevel;
        // Ends as the index of the last reached row: with talents at 10, 20 and 30 and a level of
        // 25 it is 1. It stays 0 when none is reached, so the list then scrolls to its start.
        lastReached = reached ? index : lastReached;
        row["LB_Level"].Text(Kit::Words("等级{0}", talent->needLevel));
        row["LB_Attribute"].Text(Kit::Gain(BeastLook::AttributeName(talent->attrType), talent->attrValue));
        row["SP_State"].Picture(reached ? "ui-check" : "ui-lock");
    });
    Kit::ScrollTo(frame["Talents"], lastReached);
}

// Ordinary food goes first, and beads are touched only when there is none and the player agrees.
// With neither, the click leads to where food is found.
void BeastLevelTab::Feed(int levels)
{
    // The type is fixed at the click, so agreeing to the question later still feeds the beast it
    // was asked about.
    const auto send = [this, typeId = Owner<BeastDetailPage>().Beast().typeId](int code) {
        Owner<UI_Beast>().SendChange([=] { NetManager::RequestBeastLevel(typeId, code); });
    };
    if (BeastShelf::HasFood()) {
        send(levels);
    } else if (Kit::Owned(Beasts::kSoulBead) > 0) {
        // `levels` plays no part here: kLevelByBead goes out in its place. The callback holds its
        // own copy of `send`, because Feed has returned by the time the player answers.
        Kit::Ask(Kit::Words("是否消耗1颗神话兽魂珠，立即提升1级？（当前等级已有的经验将全部保留）"),
            { this, [send] { send(Beasts::kLevelByBead); } });
    } else {
        OpenHow(HowType::BeastExp);
    }
}

void BeastStarTab::Initialize()
{
    Ui("FR_UpStar/BT_UpStar").Click([this] { OnStarUpClick(); });
    BindBeastTip(Owner<UI_Beast>(), Ui("BT_Growth"), "FR_Addition_Detail");
    BindBeastTip(Owner<UI_Beast>(), Ui("Skill_Zhu"), "FR_Skill_Detail");
    BindBeastTip(Owner<UI_Beast>(), Ui("Skill_Bei"), "FR_Skill_Detail");
}

void BeastStarTab::Refresh()
{
    const DataBeastDetail& kind = Owner<BeastDetailPage>().Kind();
    const BeastInfo beast = Owner<BeastDetailPage>().Beast();
    const bool atTop = BeastShelf::IsAtTopStar(beast);
    // The order matters: the index picks both the attribute's name, counted from kFirstAttribute,
    // and its flag, counted from 1.
    const Floats factors = { kind.attackAdd, kind.aniHpAdd, kind.stickAdd, kind.ropeAdd };
    Kit::Fill(Ui("FR_Growth"), factors, [&](View line, float factor, int index) {
        const auto growthAt = [&](int star) {
            const float ratio = TableBeastStar::Instance().GetStarRatio(beast.typeId, star);
            // A star ratio of 0.25 on a factor of 1.2 gives 1.25 * 1.2 * 100 = 150%. Exact halves
            // go to the even number, so 112.5 reads 112%.
            return Format("{0}%", ToInt(RoundHalfToEven((1 + ratio) * factor * 100.0)));
        };
        BeastLook::SetAttrFlag(line["FR_Rate"], beast.typeId, index + 1);
        Kit::ShowAttribute(line["Growth"],
            Kit::Words("{0}成长率", BeastLook::AttributeName(Beasts::kFirstAttribute + index)), growthAt(beast.star),
            atTop ? "" : growthAt(beast.star + 1));
    });
    BeastLook::ShowSkills(Ui(), kind, beast);
    Ui("BT_Max").Show(atTop);
    Kit::ShowItem(Ui("FR_UpStar").Show(!atTop)["Item"], Beasts::PieceOf(beast.typeId));
    BeastLook::ShowPieces(Ui("FR_Chip"), beast.typeId);
}

void BeastStarTab::OnStarUpClick()
{
    const int typeId = Owner<BeastDetailPage>().Beast().typeId;
    // Asks for the owned beast again, since Beast() would give a top-star preview for one that is
    // not owned. When no star can be gained, the click shows where beasts come from.
    if (BeastManager::BeastCanStar(BeastManager::Instance().GetBeastInfo(typeId))) {
        Owner<UI_Beast>().SendChange([=] { NetManager::RequestBeastStar(typeId); });
    } else {
        OpenHow(HowType::Beast);
    }
}
