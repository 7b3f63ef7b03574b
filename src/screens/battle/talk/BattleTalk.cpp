/*
 * Turns talk numbers into speech bubbles for both sides. Taps in the phrase menu and the emotion
 * list, delayed game events and the opponent's messages lead to Show, which splits the number at
 * kEmotions: a phrase below it, otherwise an emotion whose id is the remainder. Pop then grows the
 * bubble and starts the routine that shrinks it away. Open must run first, since it seeds the
 * dice, and that generator has to advance equally on both clients.
 */
#include "screens/battle/talk/BattleTalk.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/flow/BattleSeed.h"
#include "core/TimeEventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerTutorial.h"
#include "engine/object/Clock.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Tween.h"
#include "features/NewbeeFlagBit.h"
#include "features/social/chat/Emotions.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/ProfileRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/GameConfige.h"
#include "tables/missions/MissionTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/shops/ShopTables.h"
#include "tables/social/TalkTables.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Lists.h"
#include "util/Random.h"
#include "util/goods/Costs.h"

namespace {

constexpr float kBubbleSeconds = 2;
constexpr int kDieFaces = 6;

std::string WordsOf(const DataBattleTalk& phrase)
{
    // The P2VE mode has its own wording for each phrase.
    return Kit::Words(GameConfige::_gameType == GameType::P2VE ? phrase.p2ve_id : phrase.content_id);
}

/// The pictures of its faces; empty for an emotion that is no die.
std::string_view DiePictures(int emotion)
{
    // As talk numbers these are 117, 118 and 124. The views point to literals, so RollDie may keep
    // one across its waits.
    return emotion == 17 ? "Emotion_BaiTouZi{0}"
        : emotion == 18  ? "Emotion_JinTouZi{0}"
        : emotion == 24  ? "Emotion_ZuanTouZi{0}"
                         : "";
}

Routine RollDie(View die, std::string_view pictures, int face)
{
    constexpr int kTumbles = 10;
    // Ten faces of 0.1 seconds make one second of tumbling, which leaves the final face about a
    // second before the bubble shrinks. They come from the common random source, not from newRand,
    // so that only the result uses up a number both clients share.
    for (int i = 0; i < kTumbles; ++i) {
        die.Picture(Format(pictures, Util::RandomRange(1, kDieFaces + 1)));
        co_await Seconds(0.1f);
    }
    die.Picture(Format(pictures, face));
}

void ScaleBubble(const View& bubble, Vec2 from, Vec2 to)
{
    // One tween serves both growing and shrinking, so both ends are set anew before each start.
    TweenScale& scale = *bubble.Get<TweenScale>();
    scale.from = from;
    scale.to = to;
    scale.Restart();
}

Routine ScaleReset(View bubble)
{
    // At least one frame passes, then as many as the depth group still lacks something; the two
    // seconds count only from there.
    do {
        co_await EndOfFrame();
    } while (bubble.Get<DepthGroup>()->Lacks());
    co_await Seconds(kBubbleSeconds);
    ScaleBubble(bubble, { 1, 1 }, {});
    // Leaves time for the shrinking to be seen; hiding at once would cut it off.
    co_await Seconds(0.15f);
    bubble.Hide();
}

/// What an emotion takes: a level of achievements, a card, a level of the VIP or a grade.
void ShowUnlock(Node& signs, const DataEmotion& emotion)
{
    enum { kAchievement = 1, kCard, kVip, kGrade };
    // The array holds the kind and then what is needed: { 3, 5 } shows the third sign with the
    // picture VIP_Small_5. With fewer than two entries the kind is 0 and no sign is shown.
    const int kind = emotion.UnlockArr.size() > 1 ? emotion.UnlockArr[0] : 0;
    const int needed = kind > 0 ? emotion.UnlockArr[1] : 0;
    for (size_t i = 0; i < signs.ChildCount(); ++i) {
        signs.Child(i)->SetActive(kind == static_cast<int>(i) + 1);
    }
    // The card's sign is shown as it stands, with no picture or number to fill in.
    if (kind < kAchievement || kind > kGrade || kind == kCard) {
        return;
    }
    const View sign = *signs.Child(static_cast<size_t>(kind - 1));
    const auto id = static_cast<uint32_t>(needed);
    const auto achievement = kind == kAchievement ? TableAchieveExp::Instance().GetData(id) : nullptr;
    const auto grade = kind == kGrade ? TableChampionConfig::Instance().GetData(id) : nullptr;
    sign["SP_AchievementIcon"].Picture(achievement ? achievement->icon
            : grade                                ? grade->grade_cup_icon
                                                   : Format("VIP_Small_{0}", needed));
    if (kind == kAchievement) {
        sign["LB_AchievementLevel"].Number(needed);
    }
}

}

void BattleTalk::Open()
{
    Listen<&BattleTalk::ShowEnemyTalk>(EID_ShowBattleEnemyTalk);
    Listen<&BattleTalk::ShowMyAutoTalk>(EID_ShowBattleMyAutoTalk);
    Listen<&BattleTalk::TalkAWord>(EID_TalkAWord);
    InitTouziSeed();
}

/// Both clients throw the same dice.
void BattleTalk::InitTouziSeed()
{
    const Maybe<GameManager> battle = GameManager::Instance();
    const int turns = battle ? battle->Turns() : 0;
    // At turn 0, or without a battle, this is the next battle seed alone; at turn 3 it is 3 + 4
    // times that seed. Two clients get equal dice only if they agree on both the turn and the
    // seed.
    newRand = SeededRandom(turns + BattleSeed::Next() * (turns + 1));
}

// ClickedSendTalk sets the time but does not test it, so whoever offers the menu has to ask here.
// Talks sent by TalkAWord do not move it.
bool BattleTalk::CanTalk() const { return Clock::Now() >= _nextTalkAt; }

// --- choosing

void BattleTalk::ShowPhrases(View menu, Callback<> close)
{
    QoDataAnalyticsManager::Instance().OnEvent("Battle_Talk_Open");
    Kit::Fill(menu["grid"], TableBattleTalk::Instance().GetBattleTalks(), [&](View row, const DataBattleTalk* phrase) {
        row["LB_Content"].Text(WordsOf(*phrase));
        // The handler outlives the function that fills the menu, so it holds copies of `close` and
        // of the id, while the filling lambda may use references.
        row.Click({ this, [this, close, id = static_cast<int>(phrase->id)] {
                       close();
                       ClickedSendTalk(id);
                   } });
    });
    menu["BT_Emotion"].Click({ this, [this] { RefreshEmotionList(); } });
}

void BattleTalk::RefreshEmotionList()
{
    const View panel = Child("an_center/FR_Emotion");
    const auto isOpen = [](const DataEmotion& emotion) { return Util::IsEmotionUnlock(static_cast<int>(emotion.id)); };
    const auto rows = TableEmotion::Instance().Values();
    // A copy, so that sorting leaves the table's own order alone.
    std::vector<DataEmotion> emotions(rows.begin(), rows.end());
    // False sorts before true, so unlocked emotions lead and each group runs by id: with 1 locked
    // and 2 and 3 open the order is 2, 3, 1.
    std::ranges::sort(
        emotions, {}, [&](const DataEmotion& emotion) { return std::pair(!isOpen(emotion), emotion.id); });
    panel.Show();
    for (const std::string_view closer : { "SP_Close", "SP_BlackMask" }) {
        panel[closer].Click([panel] { panel.Hide(); });
    }
    Kit::Fill(panel["Emotions"], emotions, [&](View cell, const DataEmotion& emotion) {
        const bool open = isOpen(emotion);
        cell["SP_Emotion"].Picture(emotion.icon).Tint(open ? "paper-light" : "lilac-shade");
        cell["SP_Lock"].Show(!open);
        cell["LB_Unlock"].Text(open ? "" : Kit::Words(emotion.des_id));
        ShowUnlock(cell["FR_Icon"].GetNode(), emotion);
        // Whether it is open is fixed when the list is filled; the list is filled anew each time
        // the panel opens.
        cell.Click({ this, [this, panel, open, id = static_cast<int>(emotion.id), why = emotion.des_id] {
                        if (open) {
                            panel.Hide();
                            // Emotion 17 travels as talk 117.
                            ClickedSendTalk(kEmotions + id);
                        } else {
                            Kit::Say(Kit::Words(why));
                        }
                    } });
    });
}

void BattleTalk::ClickedSendTalk(int id)
{
    constexpr double kPause = 3;
    const Maybe<BattleScene> scene = SceneLoadManager::Instance().GetCurrentScene<BattleScene>();
    // Only a duel between players sends the talk over the net. The pause and the own bubble follow
    // in the other modes as well.
    if (scene && GameConfige::_isPVP()) {
        NetManager::SendBattleTalk(id, scene->EnemyID());
    }
    _nextTalkAt = Clock::Now() + kPause;
    ShowMyTalk(id);
    if (!PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::BattleSendTalk)) {
        NetManager::RequestNewbeeFlagBit(NewbeeFlagBit::BattleSendTalk);
    }
}

void BattleTalk::ClickedBuyTalk(int id, Callback<> onBought)
{
    constexpr int kShopRowsOfTalks = 700, kReallyBuy = 20039;
    // Phrase 5 is sold in shop row 705. Without such a row nothing is asked and `onBought` does
    // not run.
    const auto row = TableShopItem::Instance().GetData(static_cast<uint32_t>(kShopRowsOfTalks + id));
    if (row) {
        const auto buy = [row, onBought] { Util::BuyGO(row, [onBought](Ptr<ActionResult>) { onBought(); }); };
        Kit::Ask(Kit::Words(kReallyBuy, Kit::Words(row->des_id), Util::PetMoneyConvert(row->price)), { this, buy });
    }
}

void BattleTalk::ToggleMute()
{
    constexpr int kMuted = 20377, kHeardAgain = 20378;
    // The words are chosen before the flag flips, so they tell of the state that is about to
    // begin.
    Kit::Say(Kit::Words(canEnemyTalk ? kMuted : kHeardAgain));
    canEnemyTalk = !canEnemyTalk;
}

void BattleTalk::Report()
{
    constexpr int kAlreadyReported = 10125, kReported = 10126;
    Kit::Say(Kit::Words(std::exchange(hasTipOff, true) ? kAlreadyReported : kReported));
}

// --- showing

void BattleTalk::ShowMyTalk(int id)
{
    Show(true, id);
    // A robot hears the player through this event, with the same talk number, and BotTalk may
    // answer it. P2VE battles leave it out.
    if (GameConfige::_isPlayWithAI && GameConfige::_gameType != GameType::P2VE) {
        auto heard = MakePtr<EventAITalk>();
        heard->eventID = EventAITalk::PlayerTalked;
        heard->enemyTalkID = id;
        Tell(EID_AITalk, heard);
    }
    QoDataAnalyticsManager::Instance().OnEvent("Battle_Talk_Success");
}

void BattleTalk::ShowEnemyTalk(Maybe<EventParam> param)
{
    // The robot's talks arrive by this event too, so muting covers them as well.
    if (const Maybe<EventParamBattleTalk> talk = param.As<EventParamBattleTalk>()) {
        Show(false, talk->id);
    }
}

void BattleTalk::ShowMyAutoTalk(Maybe<EventParam> param)
{
    // Carries a key for the words instead of a talk number, so it goes straight to Say: no dice,
    // and no robot hears it.
    if (const Maybe<EventParamBattleTalk> talk = param.As<EventParamBattleTalk>(); talk && !talk->content.empty()) {
        Say(true, Kit::Words(talk->content));
    }
}

void BattleTalk::TalkAWord(Maybe<EventParam> param)
{
    const int id = param.As<EventTalkAWord>()->contentID;
    // Between 0 and about 1.5 seconds, in steps of a hundredth.
    const float delay = static_cast<float>(Util::RandomRange(0, 150)) / 100;
    TimeEventManager::Instance().InitTimeEvent(Self_Increase, delay, { this, [this, id] { ShowMyTalk(id); } })->Start();
}

void BattleTalk::Show(bool own, int id)
{
    // Muting touches the other side only; own talks are always shown.
    const bool heard = own || canEnemyTalk;
    if (id < kEmotions) {
        if (const auto phrase = TableBattleTalk::Instance().GetData(static_cast<uint32_t>(id)); phrase && heard) {
            Say(own, WordsOf(*phrase));
        }
        return;
    }
    const std::string_view die = DiePictures(id - kEmotions);
    // A draw of 13 gives 13 % 6 + 1 = 2. Emotions that are no dice leave the generator where it
    // is.
    const int face = die.empty() ? 0 : newRand.Next() % kDieFaces + 1; // a muted die too, or later ones would differ
    const auto emotion = TableEmotion::Instance().GetData(static_cast<uint32_t>(id - kEmotions));
    if (!emotion || !heard) {
        return;
    }
    const View bubble = Bubble(own, "talkClient_Emotion");
    bubble["SP_Emotion"].Picture(emotion->icon);
    Pop(bubble);
    if (!die.empty()) {
        Start(RollDie(bubble["SP_Emotion"], die, face));
    }
}

void BattleTalk::Say(bool own, std::string_view words)
{
    const View bubble = Bubble(own, "talkClient");
    bubble["LB_Content"].Text(words);
    Pop(bubble);
}

View BattleTalk::Bubble(bool own, std::string_view name) const
{
    // Outside duels the player is on the left. In a duel where he is on the right, his own bubble
    // is under an_tr and the enemy's under an_tl.
    const bool ownIsLeft = !GameConfige::_isPVP() || GameManager::IsLocalLeft();
    return Child(Format("{0}/{1}", own == ownIsLeft ? "an_tl" : "an_tr", name));
}

void BattleTalk::Pop(View bubble)
{
    bubble.Hide().Show(); // other words appear whole too
    ScaleBubble(bubble, {}, { 1, 1 });
    // One routine is kept for each bubble. If a second talk comes while the first still shows, the
    // old routine must stop, or it would shrink and hide the new words too early.
    RoutineHandle& shrinking = _shrinking[bubble.GetNode().Path()];
    shrinking.Stop();
    shrinking = Start(ScaleReset(bubble));
}
