/*
 * Draws the rescue map as columns of event cards and carries out the clicks on them. The map lives
 * in RescueModeManager, and the cards refer to its events instead of keeping their own. A click
 * goes through OnEventItemClick to a frame, a question or a refusal; Choose sends the step,
 * EventChange plays what came of it, and DelayRefreshEventUI then redraws the map. The boss's card
 * must be drawn before its fight is opened, because LeaderOf writes into the stored event the
 * place that ShowStageDetail reads.
 */
#include "screens/modes/rescue/UI_RescueMode.h"

#include "core/events/Modes.h"
#include "core/events/Player.h"
#include "core/player/PlayerUnits.h"
#include "engine/controls/ScrollView.h"
#include "engine/widget/Tween.h"
#include "features/RequestRecords.h"
#include "features/modes/RescueModeManager.h"
#include "features/shops/PopGiftManager.h"
#include "features/shops/stores/ShopPrices.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/TrialRequests.h"
#include "screens/modes/ModeScreen.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/ItemSettings.h"
#include "settings/ModeSettings.h"
#include "tables/modes/RescueTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"
#include "ui/bases/GradeBadge.h"
#include "ui/kit/Kit.h"
#include "ui/kit/SpanDisplay.h"
#include "util/text/TimeText.h"

namespace {

using namespace RescuePath;

RescueModeManager& Rescue() { return RescueModeManager::Instance(); }

std::string PortraitOf(int typeId)
{
    // A type without a row gives an empty picture name instead of failing.
    const auto animal = TableAnimals::Instance()[static_cast<uint32_t>(typeId)];
    return animal ? animal->goodsIcon : "";
}

// Keeps the remainder and puts it in the third block of ids. Were kHeroOffset 1000, 1005 and 3005
// would both give 2005, and 2005 would stay as it is.
int HeroOf(int id) { return id % kHeroOffset + 2 * kHeroOffset; }

/// The animal whose pieces the boss keeps; 0 for none.
int Captive()
{
    for (const Ints& award : Rescue().bossAwardList) {
        const auto item = TableItem::Instance()[static_cast<uint32_t>(award[0])];
        if (item && item->itemtype == EShopItemType::actorPieces) {
            // The id of the pieces is turned into that of the animal by the same rule as any type
            // id. The first award of this kind decides.
            return HeroOf(award[0]);
        }
    }
    return 0;
}

/// Who stands for a fight's enemies. That of the boss is noted in its event: the battle makes it a hero.
int LeaderOf(RescueEventInfo& fight, const FormationData& enemies)
{
    for (const auto& [place, animal] : enemies.actorsDic) {
        if (animal->typeId > 0) {
            // Field 1 is filled in only while it is empty, so drawing the map again adds nothing.
            // A field 0 of 7 and a leader in place 3 make "7;3". This is why the event comes in as
            // a reference that can be changed.
            if (fight.eventId == kBoss && fight.Field(1).empty()) {
                fight.extraParam = Format("{0};{1}", fight.Field(0), animal->posId);
            }
            return fight.eventId == kBoss ? HeroOf(animal->typeId) : animal->typeId;
        }
    }
    return 0;
}

/// The bridge that he has crossed from a card; where he has yet to choose, the ways that he may take.
void ShowWays(View card, const RescueEventInfo& info)
{
    constexpr int kUp = 1, kDown = 2;
    const int line = Rescue().GetDoneLine(info.posId, info.eventId, info.subId);
    const auto leads = [&](int way) {
        const auto next = Rescue().eventDic.Find(info.posId + 1);
        // A card that was passed over leads nowhere, and neither does one in the last column,
        // which has no next column to look in.
        return info.state != kPassedOver && next && std::ranges::any_of(*next, [&](const RescueEventInfo& to) {
            return to.state == kOpen && Way(info.posId, info.subId, to.subId) == way;
        });
    };
    card["SP_Line_Up"].Show(line == kUp);
    card["SP_Line_Down"].Show(line == kDown);
    card["SP_Way_Up"].Show(leads(kUp));
    card["SP_Way_Down"].Show(leads(kDown));
}

void ShowFinish(View stamp, const RescueEventInfo& info)
{
    // What he found is told by a range of ids from kParcel to kChest, both included, so a new
    // event id between them would get the same caption.
    const bool fought = IsFight(info.eventId), found = info.eventId >= kParcel && info.eventId <= kChest;
    stamp.Show(info.state == kDone);
    stamp["LB_Finish_Battle"].Show(fought);
    stamp["LB_Finish_Get"].Show(found);
    stamp["LB_Finish_Pass"].Show(!fought && !found);
}

void CelebrateAnimal(View frame, int typeId)
{
    frame["SP_Animal"].Picture(PortraitOf(typeId));
    Kit::Celebrate(frame);
    AudioManager::Instance().play(AudioFile::leg04);
}

// At 0 the badge is hidden altogether.
void ShowCount(View button, int64_t count) { button["SP_Count"].Show(count > 0).Number(count); }

}

void UI_RescueMode::Initialize()
{
    ModeScreen::Bind(*this, Ui("BT_Back"), Ui("BT_Intro"), EIntroDes::rescue_des);
    Ui("BT_OneKey").Click([this] { OnOneKeyClick(); });
    BindFrames();
}

void UI_RescueMode::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kLesson = 5300;
    ModeScreen::Visit(kLesson, MainFastType::Rescue);
    Listen<&UI_RescueMode::EventChange>(EID_RescueEventChange);
    Listen<&UI_RescueMode::RefreshFunction>(EID_RescueHurtChange);
    Listen<&UI_RescueMode::RefreshFunction>(EID_UpdateGoodData);
    // The boss's award has two listeners: one for the target, one for the buttons, since BT_OneKey
    // goes away once the award is taken.
    Listen<&UI_RescueMode::RefreshBossUI>(EID_RescueBossAward);
    Listen<&UI_RescueMode::RefreshFunction>(EID_RescueBossAward);
    Listen<&UI_RescueMode::PanelOpenFunction>(EID_RescueAllInfo);
    Screen::OnPanelOpen(param);
    // Draws the map from what the manager holds now; EID_RescueAllInfo runs the same method when a
    // whole new map comes.
    PanelOpenFunction();
    PopGiftManager::Instance().SetEnabled(true);
    RefreshGradeIcon(Ui(), ResID());
}

void UI_RescueMode::OnPanelClose()
{
    Screen::OnPanelClose();
    // Undoes what OnPanelOpen switched on, so the two must stay a pair.
    PopGiftManager::Instance().SetEnabled(false);
}

void UI_RescueMode::OnHide()
{
    Screen::OnHide();
    // Stopped first, so that a waiting DelayRefreshEventUI can't open a fight on a hidden screen.
    // The redraw that it would have done follows here.
    StopAllRoutines();
    RefreshEventUI(); // which one of them may have been about to do
    Ui("FR_GetAnimal").Hide();
    Ui("FR_Win").Hide();
}

void UI_RescueMode::Refresh()
{
    RefreshBossUI();
    RefreshEventUI();
    RefreshFunction();
}

/// A fight or a choice that still shows was of the map before this one.
void UI_RescueMode::PanelOpenFunction()
{
    Ui("FR_Detail").Hide();
    Ui("FR_ChooseBuff").Hide();
    Refresh();
    RefreshScrollPos();
    // One thing at a time: a reward that waits for him comes before a buff that he has not yet
    // chosen. The buff is offered when this runs again without the reward.
    if (Rescue().IsCanGetBossAward() && !Rescue().isGetBossAward && Captive() > 0) {
        ShowTurnWinAnimator(Captive());
    } else if (const auto won = Rescue().GetBuffNotGetInfo()) {
        ShowSelectBuff(*won);
    }
}

void UI_RescueMode::RefreshBossUI()
{
    static constexpr int kTimeLeft = 530079; // language text
    const View target = Ui("FR_Target");
    Kit::Countdown(target["LB_Time"], DateTime(Rescue().nextRefreshTime), {},
        [](int seconds) { return Kit::Words(kTimeLeft, Util::GetTime03Simple03(seconds)); });
    target["SP_Animal"].Show(Captive() > 0).Picture(PortraitOf(Captive()));
    // Moves only while the reward is won and not yet taken.
    target["FR_Tween"].Show(Rescue().IsCanGetBossAward() && !Rescue().isGetBossAward);
    target["BT_Chest"].Picture(Rescue().isGetBossAward ? "UI_NewStyle_Gift_4_open" : "UI_NewStyle_Gift_4");
}

void UI_RescueMode::RefreshEventUI()
{
    std::vector<int> columns;
    for (const auto& column : Rescue().eventDic) {
        columns.push_back(column.key);
    }
    Kit::Fill(Ui("Map"), std::move(columns), [this](View column, int posId) {
        // A reference, not a copy, for SetEventUI lets LeaderOf note the boss's leader in the
        // stored event.
        std::vector<RescueEventInfo>& events = Rescue().eventDic[posId];
        Kit::FillRows(column["Cards"], static_cast<int>(events.size()),
            [&](View card, int row) { SetEventUI(card, events[static_cast<size_t>(row)]); });
    });
}

void UI_RescueMode::OnFrame()
{
    Screen::OnFrame();
    Kit::SpanDisplay(*Ui("Map/Scrollview").Get<ScrollView>());
}

void UI_RescueMode::RefreshScrollPos()
{
    const auto now = Rescue().GetCurrentPosInfo();
    // Columns count from 0 and posId from 1, so this is the column before the current one: posId 5
    // stands in column 4, and the map scrolls to 3. The first column can't go below 0.
    Kit::ScrollTo(Ui("Map"), now ? std::max(0, now->posId - 2) : 0);
}

void UI_RescueMode::RefreshFunction()
{
    ShowCount(Ui("BT_Hero"), std::ssize(Rescue().hurtList));
    ShowCount(Ui("BT_Phone"), Kit::Owned(GameDefines::PagerId));
    const bool unlocked = IsUnlocked(GameDefines::rescueOneKeyBattleUnlockArr);
    // The same count that OnOneKeyClick tests, so the badge is gone when the click would say that
    // nothing is left.
    ShowCount(Ui("BT_OneKey").Show(unlocked && !Rescue().isGetBossAward), Rescue().GetNoDoCount());
}

void UI_RescueMode::SetEventUI(View card, RescueEventInfo& info)
{
    ShowWays(card, info);
    // A fight stays covered until the manager lets its column be seen. The covered row then gives
    // the description, while the title below still comes from the event's own row.
    const bool fight = IsFight(info.eventId), covered = fight && !Rescue().isCanShowUnKonw(info.posId);
    const auto row = TableRescueMode::Instance()[static_cast<uint32_t>(covered ? kCovered : info.eventId)];
    // Besides hiding cards that were passed over, this makes sure that row exists before it is
    // read below.
    const View face = card["FR_Visible"].Show(row && info.state != kPassedOver);
    if (!face.Shown()) {
        return;
    }
    face["FR_Paper"].GetNode().SetAngle(static_cast<float>(info.randomNum)); // what stands on it stays upright
    const auto own = TableRescueMode::Instance()[static_cast<uint32_t>(info.eventId)];
    face["LB_Title"].Text(own ? Kit::Words(own->eventTitle) : "");
    // The description has two places: an uncovered fight shows it in FR_Enemy, anything else in
    // the card's own label.
    face["LB_Des"].Show(!fight || covered).Text(Kit::Words(row->eventDes));
    face["FR_Enemy"].Show(fight && !covered)["LB_Des"].Text(Kit::Words(row->eventDes));
    int animal = info.eventId == kAnimal ? info.Number(0) : 0;
    if (fight) {
        const RescueModeManager::Enemy enemy = RescueModeManager::EnemyOf(info);
        // Called for a covered fight too, so the boss's leader is noted even before the card can
        // be opened.
        animal = LeaderOf(info, *enemy.formation);
        // Compares his highest power, without the pagers' help that StartFight counts, so coral
        // doesn't mean that a skipped fight would be lost.
        const bool strongEnough = PlayerUnits::Instance().PlayerHighestPower >= enemy.power;
        face["LB_Power"].Number(enemy.power).Tint(strongEnough ? "teal" : "coral");
    }
    face["SP_Picture"].Picture(animal > 0 ? PortraitOf(animal) : row->eventIcon);
    // Full black turns the portrait into a silhouette. White is set as well, or a card once
    // covered would stay black.
    face["SP_Picture"].Tint(covered ? Color { 0, 0, 0, 1 } : Color { 1, 1, 1, 1 });
    ShowFinish(face["FR_Finish"], info);
    // The finger points at a step already chosen but not finished, or at an open one that he can
    // reach from where he stands.
    const bool next = info.state == kChosen || (info.state == kOpen && Rescue().isCanChoose(info.posId, info.subId));
    if (face["FR_Finger"].Show(next).Shown()) {
        face["FR_Finger"].Picture(RescueModeManager::GetFingerSpriteName(info.eventId));
    }
    // Keeps the three ids and not the event, whose place in memory may be gone by the time of the
    // click. If the map no longer has it, the click does nothing.
    face.Click([this, posId = info.posId, eventId = info.eventId, subId = info.subId] {
        if (const auto event = Rescue().GetEventInfo(posId, eventId, subId)) {
            OnEventItemClick(*event);
        }
    });
}

void UI_RescueMode::OnEventItemClick(const RescueEventInfo& info)
{
    constexpr int kAskFind = 530071, kAskAnimal = 530073, kAskSpring = 530075; // the next text tells why not
    constexpr int kStillCovered = 530077;
    // Comes before the test of the state, so a card that the state would turn away can still open
    // its offer.
    if (info.AwaitsBuff()) {
        return ShowSelectBuff(info);
    }
    if (info.state >= kPassedOver || info.eventId == kStart) {
        return;
    }
    if (IsFight(info.eventId)) {
        return Rescue().isCanShowUnKonw(info.posId) ? ShowStageDetail(info) : Kit::Say(Kit::Words(kStillCovered));
    }
    const int question = info.eventId == kAnimal ? kAskAnimal : info.eventId == kSpring ? kAskSpring : kAskFind;
    if (!Rescue().isCanChoose(info.posId, info.subId)) {
        // Each question is followed by its refusal: 530073 asks about an animal, 530074 tells why
        // he can't have it yet.
        return Kit::Say(Kit::Words(question + 1));
    }
    const auto animal = TableAnimals::Instance()[static_cast<uint32_t>(info.Number(0))];
    // The event is copied into the answer, since he may agree after the map's data has changed.
    Kit::Ask(Kit::Words(question, animal ? Kit::Words(animal->name_id) : ""), { this, [this, info] { Choose(info); } });
}

void UI_RescueMode::Choose(const RescueEventInfo& info)
{
    Send([&] { NetManager::RequestRescueChangeStage(Rescue().GetChangeSendList(info)); });
}

/// Nothing is celebrated before the server has agreed.
void UI_RescueMode::EventChange(Maybe<EventParam> param)
{
    const auto change = param.As<EventChangeParam>();
    const auto now = Rescue().GetCurrentPosInfo();
    if (!change || !change->isShowAnimation || !now) {
        return;
    }
    // He has just taken a buff and not moved, so the offer closes and the map is redrawn at once,
    // with no hop and no wait.
    if (GivesBuff(now->eventId) && now->state == kDone) {
        Ui("FR_ChooseBuff").Hide();
        return RefreshEventUI();
    }
    if (now->eventId == kAnimal) {
        ShowGetNewAnimalAnimator(now->Number(0));
    } else if (now->eventId == kSpring) {
        ShowHealing();
    }
    // Cells are named from 0, posId and subId count from 1: position 3 and sub 2 give
    // "2/Cards/1/FR_Visible". The cell may not exist, and then nothing hops.
    const View card = Ui("Map")["grid"].Optional(Format("{0}/Cards/{1}/FR_Visible", now->posId - 1, now->subId - 1));
    if (const Maybe<Tween> hop = card.Get<Tween>()) {
        hop->Restart();
    }
    StartRoutine(DelayRefreshEventUI());
}

Routine UI_RescueMode::DelayRefreshEventUI()
{
    // Leaves the old cards in place while the hop plays, for a refill now would change them under
    // it.
    co_await Seconds(1.1f);
    Refresh();
    RefreshScrollPos();
    // A fight just chosen opens by itself, so he needn't click its card again. One that he has
    // opened during the wait is left alone.
    if (const auto now = Rescue().GetCurrentPosInfo(); now && now->state == kChosen && !Ui("FR_Detail").Shown()) {
        ShowStageDetail(*now);
    }
}

void UI_RescueMode::ShowTurnWinAnimator(int typeId) { CelebrateAnimal(Ui("FR_Win"), typeId); }

void UI_RescueMode::ShowGetNewAnimalAnimator(int typeId) { CelebrateAnimal(Ui("FR_GetAnimal"), typeId); }

void UI_RescueMode::OnOneKeyClick()
{
    constexpr int kAskOneKey = 3319099; // language text
    if (Rescue().GetNoDoCount() < 1) {
        Kit::Say(Kit::Words("整张地图都走完了"));
        return;
    }
    const auto cross = [this] {
        // Tested when he agrees, not before the question, so it goes by the pagers that he has at
        // that moment. One is enough.
        if (Kit::Owned(GameDefines::PagerId) < 1) {
            return Kit::Say(Kit::Words("道具数量不足"));
        }
        Send([] { NetManager::RequestRescueOnekeybattle(); });
    };
    Kit::Ask(Kit::Words(kAskOneKey), { this, cross });
}
