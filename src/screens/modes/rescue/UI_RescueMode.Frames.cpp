/*
 * Runs the frames that open over the rescue map: a fight, a choice of buff, the owned buffs, the
 * hurt animals, the pager and the boss's reward. BindFrames sets the clicks that stay the same,
 * while the Show methods fill their frame from RescueModeManager and bind the buttons that depend
 * on the event. Those clicks hold their own copy of the event, so they still work when the map's
 * data is replaced. Choices go out through Send, and nothing here redraws the map: the class does
 * that when the manager's events arrive.
 */
#include "screens/modes/rescue/UI_RescueMode.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerVip.h"
#include "engine/storage/Preferences.h"
#include "features/modes/RescueModeManager.h"
#include "features/role/LeadManager.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/TrialRequests.h"
#include "screens/room/RoomSkip.h"
#include "services/ParticleManager.h"
#include "settings/ItemSettings.h"
#include "settings/ModeSettings.h"
#include "tables/modes/RescueTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/battle/BattleStart.h"
#include "util/room/FormationRules.h"
#include "util/text/ServerText.h"
#include "util/text/TextTools.h"

namespace {

constexpr std::string_view kSkipsFights = "RescueOneKeySkip"; // preference

bool SkipsFights() { return Preferences::GetInt(kSkipsFights) > 0; }

bool OwnsBuff(int id) { return std::ranges::count(RescueModeManager::Instance().buffList, id) > 0; }

Maybe<const DataRescueBuff> BuffRow(int id) { return TableRescueBuff::Instance()[static_cast<uint32_t>(id)]; }

void ShowBuff(View cell, int id)
{
    // An id without a row leaves the cell as it was.
    if (const auto row = BuffRow(id)) {
        cell["SP_Icon"].Picture(row->buffIcon);
        cell["SP_BuffBg"].Picture(row->buffQuality);
        cell["LB_BuffName"].Text(Kit::Words(row->buffTitle));
        cell["LB_BuffDes"].Text(Kit::Words(row->buffDes));
    }
}

/// The better quality first; of two alike, the lower id.
bool SortBuffList(int a, int b)
{
    // The quality is the same text that ShowBuff uses as a picture's name, so it is compared as
    // text, and the greater name counts as better.
    const auto quality = [](int id) { return BuffRow(id) ? BuffRow(id)->buffQuality : ""; };
    return quality(a) != quality(b) ? quality(a) > quality(b) : a < b;
}

int GetRecommendBuffId(const std::vector<int>& offered)
{
    // SortBuffList puts the better buff first, so the minimum is the best one. The minimum of an
    // empty list is undefined, hence the 0.
    return offered.empty() ? 0 : std::ranges::min(offered, SortBuffList);
}

}

void UI_RescueMode::BindFrames()
{
    Ui("FR_Functions/BT_Team").Click(OpenTeam);
    Ui("BT_Hero").Click([this] { ShowHurtDetail(); });
    Ui("BT_Buff").Click([this] { ShowBuffDetail(); });
    Ui("BT_Phone").Click([this] { ShowPagerDetail(); });
    Ui("BT_Chest").Click([this] { RefreshBossDetailUI(); });
    // BT_Go and BT_Start of this frame are missing here because they need the event;
    // ShowStageDetail binds them at each opening.
    const View detail = Ui("FR_Detail");
    detail["BT_Cancel"].Click([detail] { detail.Hide(); });
    detail["BT_Team"].Click([detail] {
        detail.Hide();
        OpenTeam();
    });
    detail["BT_SkipToggle"].Click([detail] {
        Preferences::SetInt(kSkipsFights, SkipsFights() ? 0 : 1);
        // Read back from the preference, so the mark shows what StartFight will go by.
        detail["SP_Select"].Show(SkipsFights());
    });
}

void UI_RescueMode::OpenTeam()
{
    auto room = MakePtr<UISkipToMyRoomParam>();
    room->typeId = UISkipToMyRoomParam::kOnlyRefresh;
    OpenScreen(UIID_MyRoomNew, room);
}

bool UI_RescueMode::IsUnlocked(const std::vector<int>& needs)
{
    // The first number is a player level, the second a VIP level, and either is enough. With 30
    // and 5, level 30 or VIP 5 unlocks; with 30 and 0 only the level does, since without the test
    // for 0 any VIP level would pass. The lead's flag goes before both.
    return LeadManager::Instance().onekeyUnload || PlayerLevel::Instance().Level >= needs.at(0)
        || (needs.at(1) > 0 && PlayerVip::Instance().VIPLevelNew >= needs[1]);
}

// --- a fight

void UI_RescueMode::ShowStageDetail(const RescueEventInfo& info)
{
    RescueModeManager& rescue = RescueModeManager::Instance();
    const View frame = Ui("FR_Detail");
    Kit::Pop(frame);
    frame["LB_StageName"].Text(Kit::Words(info.DataRescueMode()->eventTitle));
    Kit::ShowItems(frame["Awards"], RescueModeManager::AwardsOf(info));
    const bool boss = info.eventId == RescuePath::kBoss;
    const RescueModeManager::Enemy enemy = RescueModeManager::EnemyOf(info);
    // Number 1 of the boss's event is the place of its leader, which LeaderOf notes when the map
    // is drawn. The leader is turned into its hero before the formation is shown. Doing it again
    // changes nothing: were kHeroOffset 1000, 1005 would become 2005, and 2005 stays 2005.
    if (const auto hero = boss ? enemy.formation->actorsDic.Find(info.Number(1)) : nullptr) {
        (*hero)->typeId = (*hero)->typeId % kHeroOffset + 2 * kHeroOffset;
    }
    Kit::ShowFormation(frame["FR_TreeNew"], *enemy.formation);
    frame["LB_Power"].Number(enemy.power);

    // An ordinary fight takes two steps: an open one that he can reach offers FR_Go, and once
    // chosen it offers the fight itself. The boss has no first step and asks the manager instead.
    const bool canFight = boss ? rescue.IsCanChallengeBoss() : info.state == RescuePath::kChosen;
    frame["FR_Go"].Show(!boss && info.state == RescuePath::kOpen && rescue.isCanChoose(info.posId, info.subId));
    frame["FR_Normal"].Show(canFight);
    frame["BT_SkipToggle"].Show(canFight && IsUnlocked(GameDefines::rescueSkipBattleUnlockArr));
    frame["SP_Select"].Show(SkipsFights());
    frame["BT_Go"].Click([this, frame, info] {
        // It has to be hidden, for DelayRefreshEventUI opens the chosen fight only when this frame
        // isn't showing.
        frame.Hide();
        Choose(info);
    });
    frame["BT_Start"].Click([this, info] { StartFight(info); });
}

void UI_RescueMode::StartFight(const RescueEventInfo& info)
{
    constexpr float kPagersHelp = 0.15f;
    RescueModeManager& rescue = RescueModeManager::Instance();
    rescue.currentInfo = info;
    const RescueModeManager::Enemy enemy = RescueModeManager::EnemyOf(info);
    // Both are needed: the preference may still be on while the skip is locked, and then the
    // battle is played. That way leaves here and sends no result.
    if (!SkipsFights() || !IsUnlocked(GameDefines::rescueSkipBattleUnlockArr)) {
        rescue.loadRefreshTime = rescue.nextRefreshTime;
        return Util::LoadRescue(enemy.formation, enemy.power);
    }
    // Each pager used adds 15 percent. After two of them a power of 1000 counts as about 1300,
    // which wins against 1300, since equal power is enough.
    const float help = static_cast<float>(rescue.pagerUseCount) * kPagersHelp + 1;
    const bool won = ToInt(help * static_cast<float>(PlayerPower::Instance().GetPlayerPower())) >= enemy.power;
    std::vector<int> hurt;
    for (const auto& [place, animal] : PlayerUnits::Instance().GetCurrentPlayerFormation()->actorsDic) {
        if (!won) {
            // A lost fight hurts the whole formation; after a win the list goes out empty.
            hurt.push_back(animal->typeId);
        }
    }
    Send([&] { NetManager::RequestRescueFightResult(info.posId, info.eventId, info.subId, won, hurt, 1); });
    Ui("FR_Detail").Hide();
}

// --- buffs

void UI_RescueMode::ShowSelectBuff(const RescueEventInfo& info)
{
    const std::vector<int> offered = ServerText::Numbers(info.Field(1));
    if (offered.empty()) {
        return;
    }
    // Advice is given only in the first turns, as many as the list is long: with three entries, in
    // turns 0, 1 and 2. The advised id is kept for OnBuffSelectClick.
    const bool advises = std::ssize(GameDefines::RescueModeBuffList) > RescueModeManager::Instance().rescueTurnCount;
    _recommendBuffId = advises ? GetRecommendBuffId(offered) : 0;
    Kit::Fill(Ui("FR_ChooseBuff").Show()["Offered"], offered, [&](View card, int id) {
        ShowBuff(card, id);
        card["FR_Recommend"].Show(id == _recommendBuffId);
        card.Click([this, info, id] { OnBuffSelectClick(info, id); });
    });
}

void UI_RescueMode::OnBuffSelectClick(const RescueEventInfo& info, int buffId)
{
    const bool again = OwnsBuff(buffId);
    // A buff that he owns can be taken again only when he owns all that are offered. Of 3, 5 and 7
    // with only 3 owned, 3 is refused; with all three owned, each can be had.
    if (again && !std::ranges::all_of(ServerText::Numbers(info.Field(1)), OwnsBuff)) {
        return Kit::Say(Kit::Words("相同的战利品只能选择1次"));
    }
    // The advice is reported in turn 0 only, and not for a buff taken again; otherwise 0 goes out.
    const int advised = !again && RescueModeManager::Instance().rescueTurnCount < 1 ? _recommendBuffId : 0;
    // If Send returns false, the offer stays open for another try.
    if (Send([&] { NetManager::RequestRescueBuff(info.posId, info.eventId, info.subId, buffId, advised); })) {
        Ui("FR_ChooseBuff").Hide(); // after a refusal the fight's card opens it again
        if (!again) {
            Kit::Say(Kit::Words("选择成功!"));
        }
    }
}

void UI_RescueMode::ShowBuffDetail()
{
    constexpr int kPagersBuff = 0;
    const RescueModeManager& rescue = RescueModeManager::Instance();
    Kit::Pop(Ui("FR_BuffList"));
    Kit::Fill(Ui("Owned"), rescue.buffList, [&](View row, int id) {
        ShowBuff(row, id);
        // Only the row of buff 0 carries a number, and it tells how many pagers were used.
        row["LB_Num"].Show(id == kPagersBuff).Text(Format("x{0}", rescue.pagerUseCount));
    });
}

// --- the hurt, the pager and the boss's reward

void UI_RescueMode::ShowHurtDetail()
{
    Kit::Pop(Ui("FR_AnimalList"));
    Kit::Fill(Ui("Hurt"), RescueModeManager::Instance().hurtList, [](View cell, int typeId) {
        const auto owned = Util::GetActorData(typeId);
        // An animal that he doesn't own has no data to show, so its type alone makes the picture.
        Kit::ShowUnit(cell, owned ? Kit::UnitOf(*owned) : Kit::Unit { .typeId = typeId });
    });
}

void UI_RescueMode::ShowPagerDetail()
{
    constexpr int kNobodyHurt = 530181, kHeals = 530108, kOwned = 530109; // language texts
    const View frame = Ui("FR_PhoneAsk");
    Kit::Pop(frame);
    frame["LB_Content"].Text(Kit::Words(RescueModeManager::Instance().hurtList.empty() ? kNobodyHurt : kHeals));
    const int64_t pagers = Kit::Owned(GameDefines::PagerId);
    const std::string owned = Kit::Words(kOwned, pagers);
    frame["LB_Num"].Text(pagers > 0 ? owned : Util::GetRedStr(owned));
    const auto use = [this] { OnPagerClick(); };
    frame["BT_Cancel"].Click([frame] { frame.Hide(); });
    // One of two buttons shows: with a pager in hand BT_Okay, with none BT_Buy and its price. Both
    // end in OnPagerClick and send the same request.
    frame["BT_Okay"].Show(pagers > 0).Click(use);
    Kit::ShowPrice(frame["BT_Buy"].Show(pagers < 1), { Kit::kDiamonds, GameDefines::PagerPrice }, use);
}

void UI_RescueMode::OnPagerClick()
{
    Send([] { NetManager::RequestUseRescuePager(); });
    Ui("FR_PhoneAsk").Hide();
    // The effect starts at once, without waiting for the answer. The counts on the buttons follow
    // when RefreshFunction hears of the hurt or the goods.
    ShowHealing();
}

void UI_RescueMode::ShowHealing()
{
    constexpr int kHealing = 132; // effect
    constexpr float kSize = 110; // design pixels for a length of the field
    // The effect may not be created, and then there is nothing to scale. It plays at the button of
    // the hurt; EventChange uses it for a spring as well.
    if (const Maybe<Node> healing = ParticleManager::Instance().CreateParticleEffect(
            Ui("BT_Hero").GetNode().WorldPosition(), 0, kHealing, false, true, true)) {
        healing->SetScale(kSize);
    }
}

void UI_RescueMode::RefreshBossDetailUI()
{
    static constexpr int kTaken = 530080, kBossStands = 530081; // language texts
    RescueModeManager& rescue = RescueModeManager::Instance();
    const bool won = rescue.IsCanGetBossAward(), taken = rescue.isGetBossAward;
    const View frame = Ui("FR_RewardDetail");
    Kit::Pop(frame);
    Kit::ShowItems(frame["Awards"], rescue.bossAwardList);
    // Won and not taken gives BT_Get, won and taken BT_Finish, neither of them BT_Noyet. The three
    // conditions exclude each other, so two never show together.
    frame["BT_Get"].Show(won && !taken).Click([this, frame] {
        Send([] { NetManager::RequestRescueBoaaAward(); });
        frame.Hide();
    });
    frame["BT_Finish"].Show(won && taken).Click([] { Kit::Say(Kit::Words(kTaken)); });
    frame["BT_Noyet"].Show(!won && !taken).Click([] { Kit::Say(Kit::Words(kBossStands)); });
}
