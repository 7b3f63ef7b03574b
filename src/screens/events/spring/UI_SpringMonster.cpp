/*
 * Draws the current festival monster, sends firecracker throws to the server and shows the damage
 * that comes back. Throw only sends the request; the event EID_SpringMonster later brings the hits
 * to updateHurt, which plays them and redraws the monster from the manager's total damage. Goods
 * and task events refresh the price colours and the red point on their own paths. Initialize
 * builds the two sub-views and binds the hit display, which opening, closing and the task button
 * rely on, so it has to run first.
 */
#include "screens/events/spring/UI_SpringMonster.h"

#include "core/events/Events.h"
#include "core/events/Player.h"
#include "engine/widget/Widget.h"
#include "features/events/SpringFestivalManager.h"
#include "net/requests/FestivalRequests.h"
#include "screens/events/activity/views/NoticeViews.h"
#include "screens/events/activity/views/TaskViews.h"
#include "screens/events/spring/SpringParts.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/FestivalTables.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kTenThrows = 10;

bool HasFirecrackers(int count) { return Kit::Owned(SpringFestivalManager::kFirecracker) >= count; }

/// Each item once, without amounts.
IntLists GetHurtItemIdList(const DataEventNew_NianShou& monster)
{
    // Ids are wrapped as one-element lists, so the duplicate check ignores amounts: drops {5, 2},
    // {5, 9} and {7, 1} give {5} and {7}. Empty drops are skipped before their first element is
    // read.
    IntLists items;
    for (const Ints& drop : monster.MonsterHurt) {
        if (!drop.empty() && std::ranges::count(items, Ints { drop[0] }) == 0) {
            items.push_back({ drop[0] });
        }
    }
    return items;
}

void ShowHitPoints(View bar, int full, int damage)
{
    constexpr float kEmptyWidth = 30, kSpan = 701;
    // Widened to 64 bits before the subtraction so that it can't overflow, then held between 0 and
    // full: damage of 1200 against 1000 points leaves 0. A full of 0 or less ends up as share 0,
    // which also avoids the division.
    const int64_t left = std::clamp<int64_t>(int64_t(full) - damage, 0, std::max(full, 0));
    const float share = full > 0 ? static_cast<float>(left) / static_cast<float>(full) : 0;
    bar["LB_CurrentHP"].Text(Format("{0}/{1}", left, full));
    bar["LB_Prescent"].Text(Format("{0:0.0%}", share));
    // The bar starts at the empty width and grows by the span: half the points give trunc(0.5 *
    // 701 + 30) = 380, none give 30 and all give 731.
    bar["SP_Value"].Get<Widget>()->SetWidth(std::trunc(share * kSpan + kEmptyWidth));
}

}

bool UI_SpringMonster::HasRedPoint() { return SpringFestivalManager::Instance().MonsterNotice(); }

void UI_SpringMonster::Initialize()
{
    SpringParts::BindCorner(*this, EIntroDes::SpringMonster);
    _noticeView = std::make_unique<SpringNoticeView>(EEventType::SpringFestival, Ui("an_center/FR_TV"));
    _noticeView->Init();
    _subView = std::make_unique<SpringTaskView>(EEventType::SpringFestival, Ui("FR_TimesGet"));
    _subView->Init();
    _hits.Bind(Ui("an_center"));

    Ui("BT_One").Click([this] { Throw(1); });
    Ui("BT_Ten").Click([this] { Throw(kTenThrows); });
    Ui("an_center/BT_Buy").Click(SpringParts::OpenLimitShop);
    Ui("FR_Reward/BT_Search").Click([this] { ShowBossKillDetail(); });
    Ui("BT_Preview").Click([this] {
        if (_subView->Config()) {
            _subView->Open();
        }
    });
}

void UI_SpringMonster::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    SpringParts::ShowTimeLeft(Ui("an_center/LB_Time"), Util::GetTime03Plus03);
    Listen<&UI_SpringMonster::updateTask>(EID_UpdateTasks);
    Listen<&UI_SpringMonster::RefreshItemCount>(EID_UpdateGoodData);
    Listen<&UI_SpringMonster::updateHurt>(EID_SpringMonster);
    // OnPanelClose doesn't hide this list, so it could still be showing from the last visit.
    Ui("FR_KillrewardTips").Hide();
    RefreshMonster();
    _noticeView->Open();
    updateTask();
}

void UI_SpringMonster::OnPanelClose()
{
    Screen::OnPanelClose();
    _hits.Finish();
    _noticeView->Close();
    _subView->Close();
}

void UI_SpringMonster::Throw(int count)
{
    constexpr int kTooFew = 3317109;
    if (HasFirecrackers(count)) {
        Send([count] { NetManager::RequestSpringFestItemUse(count); });
    } else {
        Kit::Say(Kit::Words(kTooFew));
    }
}

void UI_SpringMonster::updateHurt(Maybe<EventParam> param)
{
    // An event without hits skips the animation, but the monster is still redrawn below.
    if (const auto hurt = param.As<SpringHurtParam>(); hurt && !hurt->list.empty()) {
        _hits.Play(hurt->list, HasFirecrackers(kTenThrows));
    }
    RefreshMonster();
}

void UI_SpringMonster::updateTask() { Ui("BT_Preview/SP_Point").Show(_subView->HasRedPoint()); }

void UI_SpringMonster::RefreshItemCount()
{
    Ui("BT_One/LB_Price").Tint(HasFirecrackers(1) ? "paper" : "coral");
    Ui("BT_Ten/LB_Price").Tint(HasFirecrackers(kTenThrows) ? "paper" : "coral");
}

void UI_SpringMonster::RefreshMonster()
{
    const auto monster = SpringParts::CurrentMonster();
    if (!monster) {
        return;
    }
    // Only the first kill reward has a place here; ShowBossKillDetail passes on the whole list. A
    // reward needs both an id and an amount, otherwise the item is left as it was.
    if (const IntLists& prizes = monster->MonsterKill; !prizes.empty() && prizes[0].size() > 1) {
        Kit::ShowItem(Ui("FR_Reward/FR_Item_Prefab"), prizes[0][0], prizes[0][1]);
    }
    Ui("FR_MonsterHp/LB_BossName").Text(Kit::Words(monster->MonsterName));
    ShowHitPoints(Ui("FR_MonsterHp/FR_HPBar"), monster->MonsterHp, SpringFestivalManager::Instance().hurtDamage);
    Kit::ShowItems(Ui("FR_Rewardview/Scroll View/Grid"), GetHurtItemIdList(*monster));
    Ui("FR_MonsterSP/SP_Boss").Picture(monster->Monsterpic);
    Ui("FR_MonsterSP/SP_BossFlash").Picture(monster->Monsterpic);
}

void UI_SpringMonster::ShowBossKillDetail()
{
    const View list = Ui("FR_KillrewardTips").Show();
    list["SP_MAsk"].Click([list] { list.Hide(); });
    list["BT_Close/Sprite"].Click([list] { list.Hide(); });
    const auto monsters = TableEventNew_NianShou::Instance().Values();
    Kit::FillRows(list["Scroll View/Grid"], static_cast<int>(monsters.size()), [monsters](View row, int index) {
        const DataEventNew_NianShou& monster = monsters[static_cast<size_t>(index)];
        row["SP_Monster"].Picture(monster.Monsterpic);
        row["LB_Name"].Text(Kit::Words(monster.MonsterName));
        // Progress is read from the order of ids: with 3 as the current monster, 1 and 2 are
        // marked and 3 is not. cmp_less keeps the result right even if the two ids differ in
        // signedness.
        row["SP_Get"].Show(std::cmp_less(monster.ID, SpringFestivalManager::Instance().curMonsterId));
        Kit::ShowItems(row["Grid"], monster.MonsterKill);
    });
    Kit::ScrollTo(list["Scroll View/Grid"]);
}
