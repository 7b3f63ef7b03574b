#include "screens/items/chest/ChestPages.h"

#include "core/player/PlayerData.h"
#include "core/player/UnitData.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/items/UI_ChestGet.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Kit.h"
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
    kRareCard { 3, 3.5f, { -800, 50 } };

bool IsRareCard(const ChestCard& card)
{
    constexpr int kSSR = 5;
    return !card.isPieces && card.quality >= kSSR;
}

template <class Units> int OwnedLevel(const Units& units, int typeId)
{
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
    Hide();
    _cards.empty() ? Owner<UI_ChestGet>().OnClickSkip() : Show();
}

void ChestReveal::Refresh()
{
    const OpenUIChestGetParam& result = Owner<UI_ChestGet>().Result();
    const auto chest = TableUnitChest::Instance().GetData(static_cast<uint32_t>(result.chestID));
    Ui("SP_Chest").Picture(chest ? chest->icon : "icon-chest");
    Ui("LB_Left").Number(static_cast<int64_t>(_cards.size() - _shown - 1));
    Ui("BT_SkipAnimation").Show(IsPastGuideStep(kMaySkipStep));
    Ui("FR_Critical").Show(result.awardRate > 1)["LB_Num"].Text("x" + ToText(result.awardRate));
    _playing.Stop();
    _counting.Stop();
    _playing = Start(Play(_cards[_shown]));
}

void ChestReveal::OnClickBg()
{
    if (!_takesTap) {
        return;
    }
    Ui("Finger").Hide();
    ++guideCount;
    if (!IsPastGuideStep(kMayTapStep) || (!IsPastGuideStep(kMaySkipStep) && guideCount > 1)) {
        return;
    }
    if (NewbeeGuide::Instance().IsGuiding(kChestLesson)) {
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickNone");
    }
    if (_shown + 1 < _cards.size()) {
        ++_shown;
        Refresh();
    } else {
        Owner<UI_ChestGet>().OnClickSkip();
    }
}

Routine ChestReveal::Play(ChestCard card)
{
    constexpr float kFingerDelay = 3, kRaysAlpha = 0.35f;
    constexpr int kBeginner = 5; // level
    const CardTiming timing = card.isPieces ? kPieceCard : IsRareCard(card) ? kRareCard : kUsualCard;
    _takesTap = false;
    for (const char* part : { "FR_Card", "LB_Tip", "Finger" }) {
        Ui(part).Hide();
    }
    Ui("SP_Rays").Tint(Util::GetQualityColor(card.quality).WithAlpha(kRaysAlpha));
    Ui("SP_Night").Show(IsRareCard(card));
    Ui("SP_Chest").Get<Tween>()->SetEnabled(true);
    RestartTweensBelow(Ui("FR_Stage").GetNode());
    AudioManager::Instance().play(AudioFile::leg02);
    if (card.isBoard && !card.isPieces && !IsPastGuideStep(kMaySkipStep)) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_GetEnd);
    }
    co_await Seconds(timing.entry);

    Ui("SP_Chest").Get<Tween>()->SetEnabled(false);
    Ui("SP_Chest").GetNode().SetAngle(0);
    Ui("FR_Figure").Get<TweenPosition>()->from = timing.from;
    ShowFigure(card);
    AudioManager::Instance().play(IsRareCard(card) ? AudioFile::Game_Win : AudioFile::leg04);
    co_await Seconds(timing.hold - timing.entry);

    _takesTap = true;
    Ui("LB_Tip").Show();
    co_await Seconds(kFingerDelay);
    if (PlayerData::Instance().Level <= kBeginner) {
        NewbeeGuide::Instance().SetGuideFingerAnimation(Ui("Finger").Show().GetNode());
    }
}

void ChestReveal::ShowFigure(const ChestCard& card)
{
    const View shown = Ui("FR_Card").Show();
    shown["FR_Animal"].Show(!card.isPieces && !card.isBoard)["SP_Animal"].Picture(card.icon);
    if (shown["FR_Board"].Show(!card.isPieces && card.isBoard).Shown()) {
        const DataBoards& board = *TableBoards::Instance().GetData(static_cast<uint32_t>(card.typeId));
        shown["SP_Board"].Picture(board.icon);
        shown["SP_BoardLeft"].Picture(board.icon);
        shown["SP_Knot"].Picture(board.knotIcon);
    }
    Kit::ShowIcon(shown["FR_Piece"].Show(card.isPieces), card.icon, card.quality);
    Kit::ShowIcon(shown["FR_Rare"], card.icon, card.quality);
    shown["LB_Name"].Text(Format("{0}  x  {1}", Kit::Words(card.nameId), card.count));
    shown["SP_New"].Show(card.IsNew());
    if (shown["FR_Level"].Show(!card.isPieces).Shown()) {
        _counting = Start(CountPieces(card));
    }
    RestartTweensBelow(shown.GetNode());
    if (const auto sparks = shown["ui_p"].Show(IsRareCard(card)).Get<UIParticleDisplay>(); sparks && IsRareCard(card)) {
        sparks->Init();
        sparks->Show();
    }
}

/// The way to the unit's next level, from what he had before to what he has now.
Routine ChestReveal::CountPieces(ChestCard card)
{
    constexpr int kLevelText = 440190;
    constexpr float kPause = 0.3f, kCounting = 0.5f;
    const PlayerData& player = PlayerData::Instance();
    const int base = card.typeId % kFormStep + kFormStep;
    const int level
        = card.isBoard ? OwnedLevel(player._newBoardDic, card.typeId) : OwnedLevel(player._newActorDic, card.typeId);
    const int quality
        = card.isBoard ? QualityOr<TableBoards>(base, card.quality) : QualityOr<TableAnimals>(base, card.quality);
    const Ints cost = TableUnitLevel::Instance().GetLevelUpUnitCost(level, quality);
    const int needed = cost.size() > 1 ? cost[1] : 0;
    const int after = player.GetSumCountsLevel1(base, !card.isBoard)
        - Owner<UI_ChestGet>().GetResidueActorOrBoardById(card.typeId, !card.isBoard);
    Ui("LB_Level").Text(Kit::Words(kLevelText, level));
    for (float time = -kPause;; time += Clock::Delta()) {
        const float share = std::clamp(time / kCounting, 0.f, 1.f);
        const int pieces = std::max(after - card.count + ToInt(share * static_cast<float>(card.count)), 0);
        Kit::ShowProgress(Ui("FR_Value"), pieces, needed);
        Ui("FR_Value/LB_Num").Text(Format("{0}/{1}", pieces, needed));
        Ui("LB_Max").Show(pieces >= needed);
        if (time >= kCounting) {
            co_return;
        }
        co_await NextFrame();
    }
}
