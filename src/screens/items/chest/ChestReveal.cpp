/*
 * Reveals the cards of a result one by one, each with its chest animation, figure, sounds and
 * level progress. Begin fetches the cards, Refresh sets up the one at _shown and starts Play, and
 * an accepted tap moves on through GetNextUI until the owner's summary takes over. Several
 * routines run beside each other for a card, and their handles are stopped before the next use so
 * that an earlier card cannot disturb a later one. Taps are blocked for a time that depends on the
 * card.
 */
#include "screens/items/chest/ChestPages.h"

#include "core/events/Tutorial.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/items/UI_ChestGet.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/AnimalFaces.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "util/goods/ItemLook.h"

namespace {

constexpr int kMayTapStep = 900, kMaySkipStep = 1100, kChestLesson = 1200; // of the tutorial
constexpr int kFormStep = 10000; // between the type ids of a unit's two forms

/// In seconds from the tap.
struct CardTiming {
    float entry; // the figure sets off
    float hold; // the next tap counts
    Vec2 from;
};
constexpr CardTiming kUsualCard { 0.7f, 1.5f, { 0, 800 } }, kPieceCard { 1, 1.5f, { 0, 800 } },
    kRareCard { 3, 3, { -800, 50 } };

constexpr int kCardSound = 158, kPlainFanfare = 162;
constexpr int kCardSR = 4, kCardSSR = 5, kCardXR = 6; // qualities

bool IsRareCard(const ChestCard& card) { return !card.isPieces && card.quality >= kCardSSR; }

// Pieces are asked first and keep their own timing at any quality. A whole unit of quality 5 or
// more is rare: its figure sets off after 3 seconds, and taps count from that same moment.
CardTiming TimingOf(const ChestCard& card)
{
    return card.isPieces ? kPieceCard : IsRareCard(card) ? kRareCard : kUsualCard;
}

int FanfareOf(int quality)
{
    return quality >= kCardSSR ? AudioFile::Game_Win : quality == kCardSR ? AudioFile::leg04 : kPlainFanfare;
}

template <class Units> int OwnedLevel(const Units& units, int typeId)
{
    // Tries the id as given, then the form 10000 above it: if 10023 is missing, 20023 is looked
    // up. A unit found under neither id counts as level 1.
    const auto unit = units.Contains(typeId) ? units.Get(typeId) : units.Get(typeId + kFormStep);
    return unit ? unit->level : 1;
}

template <class Table> int QualityOr(int typeId, int otherwise)
{
    const auto row = Table::Instance().GetData(static_cast<uint32_t>(typeId));
    return row ? row->quality : otherwise;
}

}

void ChestReveal::Initialize()
{
    Ui("SP_Bg").Click([this] { OnClickBg(); });
    Ui("BT_SkipAnimation").Click([this] { Owner<UI_ChestGet>().OnClickSkip(); });
}

void ChestReveal::Begin()
{
    _cards = ChestCards::ForReveal(Owner<UI_ChestGet>().Result());
    _shown = 0;
    // Hidden first, so that OnClickSkip does not see a running reveal and refuse. An empty list
    // must not reach Refresh, which reads _cards[_shown] without a check.
    Hide();
    _cards.empty() ? Owner<UI_ChestGet>().OnClickSkip() : Show();
}

void ChestReveal::Refresh()
{
    const OpenUIChestGetParam& result = Owner<UI_ChestGet>().Result();
    const auto chest = TableUnitChest::Instance().GetData(static_cast<uint32_t>(result.chestID));
    Ui("SP_Chest").Picture(chest ? chest->icon : "icon-chest");
    Ui("BT_SkipAnimation").Show(IsPastGuideStep(kMaySkipStep));
    constexpr int kNamedRates[] = { 2, 3, 5, 10 };
    // A rate of 4 still shows the frame, since it is above 1, but with an empty text.
    const bool isNamed = std::ranges::count(kNamedRates, result.awardRate) > 0;
    Ui("FR_Critical").Show(result.awardRate > 1)["LB_Num"].Text(isNamed ? Format("x{0}", result.awardRate) : "");
    // Both routines write to the same widgets for each card, so those of the last card must end
    // before the new one starts.
    _playing.Stop();
    _counting.Stop();
    SetDisableCollider(TimingOf(_cards[_shown]).hold);
    _playing = Start(Play(_cards[_shown]));
}

void ChestReveal::OnClickBg()
{
    if (!_takesTap) {
        return;
    }
    _hinting.Stop();
    Ui("Finger").Hide();
    ++guideCount;
    // Before step 900 a tap does not lead on at all; from there to step 1100 just the first one
    // does. The counter has gone up by now, so a tap that is turned down here counts as well.
    if (!IsPastGuideStep(kMayTapStep) || (!IsPastGuideStep(kMaySkipStep) && guideCount > 1)) {
        return;
    }
    if (NewbeeGuide::Instance().IsGuiding(kChestLesson)) {
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickNone");
    }
    GetNextUI();
}

void ChestReveal::GetNextUI()
{
    // The index stops at the last card and so stays valid for Refresh.
    if (_shown + 1 < _cards.size()) {
        ++_shown;
        Refresh();
    } else {
        Owner<UI_ChestGet>().OnClickSkip();
    }
}

// --- when a tap counts

void ChestReveal::SetDisableCollider(float time)
{
    _takesTap = false;
    _hinting.Stop();
    Ui("LB_Tip").Hide();
    Ui("Finger").Hide();
    // A timer left from the card before would let taps through too early.
    _waiting.Stop();
    _waiting = Start(Wait2EnableCollider(time));
}

Routine ChestReveal::Wait2EnableCollider(float time)
{
    co_await Seconds(time);
    EnableCollider();
}

void ChestReveal::EnableCollider()
{
    _takesTap = true;
    Ui("LB_Tip").Show();
    // The hint's delay begins when taps start to count, so for a usual card the finger can appear
    // after 1.5 + 3 = 4.5 seconds.
    _hinting = Start(StartShowFinger());
}

/// For a beginner who hesitates.
Routine ChestReveal::StartShowFinger()
{
    constexpr float kFingerDelay = 3;
    constexpr int kBeginner = 5; // level
    co_await Seconds(kFingerDelay);
    if (PlayerLevel::Instance().Level <= kBeginner) {
        NewbeeGuide::Instance().SetGuideFingerAnimation(Ui("Finger").Show().GetNode());
    }
}

// --- the cards

/// The chest rattles, then the card flies in. Whole units have a fanfare, but for the rarest.
Routine ChestReveal::Play(ChestCard card)
{
    // The card is taken by value because the routine goes on after its caller has returned, and a
    // reference into _cards might not last that long.
    constexpr float kRaysAlpha = 0.35f, kFanfare = 1.2f; // seconds from the tap
    const View chest = Ui("SP_Chest");
    Ui("FR_Card").Hide();
    Ui("SP_Rays").Tint(Util::GetQualityColor(card.quality).WithAlpha(kRaysAlpha));
    Ui("SP_Night").Show(IsRareCard(card));
    chest.Get<Tween>()->SetEnabled(true);
    RestartTweensBelow(Ui("FR_Stage").GetNode());
    AudioManager::Instance().play(kCardSound);
    co_await Seconds(TimingOf(card).entry);

    chest.Get<Tween>()->SetEnabled(false);
    chest.GetNode().SetAngle(0);
    Display(card);
    if (!card.isPieces && card.quality < kCardXR) {
        // Waits for the rest of the time up to the fanfare: a usual card has 1.2 - 0.7 = 0.5
        // seconds to go. A rare one set off after 3 seconds, so the difference is negative and the
        // wait becomes 0.
        co_await Seconds(std::max(0.f, kFanfare - TimingOf(card).entry));
        AudioManager::Instance().play(FanfareOf(card.quality));
    }
}

void ChestReveal::Display(const ChestCard& card)
{
    const View shown = Ui("FR_Card").Show();
    // One frame serves all cards, so what the previous card showed has to go before the matching
    // Display method brings up its own parts.
    for (const char* part :
        { "AnimalDisplayPrefab", "BoardDisplayPrefab", "PieceDisplayPrefab", "SP_Hero", "FR_Level", "ui_p" }) {
        shown[part].Hide();
    }
    Kit::ShowIcon(shown["FR_Rare"], card.icon, card.quality);
    const std::string grade = Util::GetQualitySpriteName(card.quality);
    if (const View mark = shown["SP_Rare"].Show(!grade.empty()); mark.Shown()) {
        mark.Picture(grade);
    }
    shown["LB_Name"].Text(Format("{0}  x  {1}", Kit::Words(card.nameId), card.count));
    shown["SP_New"].Show(card.IsNew());
    if (card.isPieces) {
        DisplayPieces(card);
    } else if (card.isBoard) {
        card.IsHero() ? DisplayBoardHero(card) : DisplayBoard(card);
    } else {
        card.IsHero() ? DisplayHero(card) : DisplayActor(card);
    }
    // Must be set before the tweens restart, or the figure would start from where the previous
    // card's came.
    shown["FR_Figure"].Get<TweenPosition>()->from = TimingOf(card).from;
    RestartTweensBelow(shown.GetNode());
}

void ChestReveal::DisplayActor(const ChestCard& card)
{
    ShowAnimal(card.typeId);
    ShowUnitCard(card);
}

void ChestReveal::DisplayHero(const ChestCard& card)
{
    DisplayActor(card);
    Ui("SP_Hero").Show();
}

void ChestReveal::DisplayBoard(const ChestCard& card)
{
    ShowBoard(card.typeId);
    ShowUnitCard(card);
    // While the tutorial is short of this step, OnClickSkip refuses to leave the reveal and does
    // not get as far as sending this event.
    if (!IsPastGuideStep(kMaySkipStep)) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_GetEnd);
    }
}

void ChestReveal::DisplayBoardHero(const ChestCard& card)
{
    ShowBoard(card.typeId);
    ShowUnitCard(card);
    Ui("SP_Hero").Show();
}

void ChestReveal::DisplayPieces(const ChestCard& card)
{
    Kit::ShowIcon(Ui("PieceDisplayPrefab").Show(), card.icon, card.quality);
}

void ChestReveal::ShowAnimal(int aniID)
{
    constexpr int kLayer = 10;
    const auto row = TableAnimalFace::Instance().GetData(aniID);
    const View figure = Ui("AnimalDisplayPrefab").Show(row != nullptr);
    // An animal without a face row has no figure, but the rest of its card is still shown.
    if (!row) {
        return;
    }
    AnimalFaces& face = *figure.GetNode().GetBelow<AnimalFaces>();
    // The angles are looked up by the first form's id: 20023 becomes 23 + 10000 = 10023.
    const auto arm = static_cast<float>(GameDefines::AnimalArmAngleInShopDic.Get(aniID % kFormStep + kFormStep));
    face.InitAnimal(aniID, kLayer, 1, face.GetNode(), *row, arm, nullptr, false);
    // The outer and the inner list may each be empty, and both are checked before the first name
    // is read.
    if (!row->hang_leg_info.empty() && !row->hang_leg_info[0].empty()) {
        figure["leg"].Picture(row->hang_leg_info[0][0]);
    }
}

void ChestReveal::ShowBoard(int boardID)
{
    // The row is used without a check, so the id must exist in the table. CardsOf has already left
    // out boards for which that is not so.
    const DataBoards& board = *TableBoards::Instance().GetData(static_cast<uint32_t>(boardID));
    const View figure = Ui("BoardDisplayPrefab").Show();
    figure["SP_Board"].Picture(board.icon);
    figure["SP_BoardLeft"].Picture(board.icon);
    figure["SP_Knot"].Picture(board.knotIcon);
}

/// What whole units have and pieces lack: level, and sparks for the rare ones.
void ChestReveal::ShowUnitCard(const ChestCard& card)
{
    Ui("FR_Level").Show();
    _counting = Start(CountPieces(card));
    if (const auto sparks = Ui("ui_p").Show(IsRareCard(card)).Get<UIParticleDisplay>(); sparks && IsRareCard(card)) {
        sparks->Init();
        sparks->Show();
    }
}

/// The way to the unit's next level, from what he had before to what he has now.
Routine ChestReveal::CountPieces(ChestCard card)
{
    constexpr int kLevelText = 440190;
    constexpr float kPause = 0.3f, kCounting = 0.5f;
    // Cost and bag are asked for the first form, whichever form the card has, while the level is
    // looked up by the card's own id.
    const int base = card.typeId % kFormStep + kFormStep;
    const int level = card.isBoard ? OwnedLevel(PlayerUnits::Instance()._newBoardDic, card.typeId)
                                   : OwnedLevel(PlayerUnits::Instance()._newActorDic, card.typeId);
    const int quality
        = card.isBoard ? QualityOr<TableBoards>(base, card.quality) : QualityOr<TableAnimals>(base, card.quality);
    const Ints cost = TableUnitLevel::Instance().GetLevelUpUnitCost(level, quality);
    // The second entry is the amount needed. If it is missing the need is 0, and LB_Max shows from
    // the start.
    const int needed = cost.size() > 1 ? cost[1] : 0;
    // The bag already holds what the waiting results bring, so their copies are taken off. With 30
    // in the bag and 5 still waiting, a card of 10 counts from 15 to 25.
    const int after = PlayerBag::Instance().GetSumCountsLevel1(base, !card.isBoard)
        - Owner<UI_ChestGet>().GetResidueActorOrBoardById(card.typeId, !card.isBoard);
    Ui("LB_Level").Text(Kit::Words(kLevelText, level));
    // Time starts below zero, and the clamp holds the share at 0 during the pause. Halfway through
    // the count, a card of 10 has added 5.
    for (float time = -kPause;; time += Clock::Delta()) {
        const float share = std::clamp(time / kCounting, 0.f, 1.f);
        const int pieces = std::max(after - card.count + ToInt(share * static_cast<float>(card.count)), 0);
        Kit::ShowProgress(Ui("FR_Value"), pieces, needed);
        Ui("LB_Max").Show(pieces >= needed);
        // Checked after drawing, so the full amount is on display before the routine ends.
        if (time >= kCounting) {
            co_return;
        }
        co_await NextFrame();
    }
}
