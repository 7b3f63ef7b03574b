#include "screens/stages/UI_StageNew.h"
#include "battle/GameType.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerData.h"
#include "engine/controls/ScrollView.h"
#include "engine/effect/Animator.h"
#include "features/shops/PopGiftManager.h"
#include "net/NetManager.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/StageWidgets.h"
#include "tables/room/UnitTables.h"
#include "tutorial/Lessons.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/RedPoints.h"
#include "util/goods/ItemLook.h"
#include "util/text/Language.h"

namespace {

constexpr Color kLocked { 0, 0, 0 }; // drawn as grey
constexpr float kRise = 64; // of every other island above its neighbours

/// The islands of a chapter alternate between two heights.
Vec2 PlaceOf(int chapter, int place)
{
    const float step = chapter == 1 ? 160 : 120;
    return { step * static_cast<float>(place) + 1, (place % 2 ? kRise : 0) - 2 };
}

/// Lets the bones of a bridge sag from an island's middle to the next one's.
void HangBridge(Node& bridge, Vec2 reach)
{
    constexpr float kSag = 26;
    const size_t last = bridge.ChildCount() - 1;
    for (size_t i = 0; i <= last; ++i) {
        const float t = static_cast<float>(i) / static_cast<float>(last);
        bridge.Child(i)->SetPosition(reach * t - Vec2 { 0, 4 * kSag * t * (1 - t) });
    }
}

bool EndsChapter(const DataStage& stage)
{
    if (const Maybe<const DataStage> next = StageRows::Row(stage.nextid)) {
        return next->chapter != stage.chapter;
    }
    return stage.nextid < 1 || stage.type == static_cast<int>(GameType::Stage_Boss);
}

/// The hero whose pieces an elite stage drops.
struct Prize {
    std::string icon;
    int quality = 0;
};

std::optional<Prize> PrizeOf(const DataStage& stage)
{
    constexpr int kAnimalPieces = 50000, kBoardPieces = 51000, kKinds = 1000, kHeroes = 20000;
    const auto prize = [](const auto& row) { return row ? Prize { row->battle_icon, row->quality } : Prize(); };
    for (const Ints& drop : stage.hang_up_stage_award) {
        const int item = drop.empty() ? 0 : drop[0];
        const auto hero = static_cast<uint32_t>(item % kKinds + kHeroes);
        if (item > kAnimalPieces && item < kAnimalPieces + kKinds) {
            return prize(TableAnimals::Instance().GetData(hero));
        }
        if (item > kBoardPieces && item < kBoardPieces + kKinds) {
            return prize(TableBoards::Instance().GetData(hero));
        }
    }
    return std::nullopt;
}

/// An animal's picture, and the face that it makes when it is hit.
void ShowAnimal(Node& row, std::string_view body, const std::string& hurt, int typeId)
{
    const auto animal = TableAnimals::Instance().GetData(static_cast<uint32_t>(typeId));
    if (animal) {
        UIHelp::UpdateSprite(row, body, animal->goodsIcon);
    }
    const auto face = TableAnimalFace::Instance().GetData(static_cast<uint32_t>(typeId));
    if (face && !face->hurt_total.empty() && !face->hurt_total[0].empty()) {
        UIHelp::UpdateSprite(row, hurt, face->hurt_total[0][0]);
    }
}

/// The copy of `model` that has this name; it is made when it is missing.
Node& Twin(const Node& model, const std::string& name)
{
    Node& parent = *model.Parent();
    const Maybe<Node> known = parent.Find(name);
    Node& twin = known ? *known : model.Copy(&parent);
    twin.SetName(name);
    twin.SetActive(true);
    return twin;
}

}

// --- the list

Node& UI_StageNew::StageList() const { return IsElite() ? *tEliteParent : *BottomGrid; }

ScrollView& UI_StageNew::Road() const { return *StageList().GetAbove<ScrollView>(); }

void UI_StageNew::OpenChapter(int chapterID)
{
    PlayChapterComic(chapterID);
    UpdateChestStarAndGiftBox(chapterID);
    UIHelp::SetActive(*FR_Stage, "FR_Select/Finger", false);
    BottomGrid->Parent()->SetActive(!IsElite());
    tEliteParent->Parent()->SetActive(IsElite());
    const std::vector<const DataStage*> stages = TableStage::Instance().GetStagesByChapter(chapterID, _stageType);
    const int count = static_cast<int>(stages.size());
    for (int place = 0; place < count; ++place) {
        const DataStage& stage = *stages[static_cast<size_t>(place)];
        Node& node = UIHelp::GridItem(StageList(), place, IsElite() ? nullptr : BottomStageTemplate.Get());
        ShowStage(node, stage);
        if (IsElite()) {
            ShowEliteStage(node, stage);
        } else {
            ShowNormalStage(node, stage, place, place + 1 == count);
        }
    }
    UIHelp::SetGridElementActive(StageList(), count);
    if (const Maybe<Layout> layout = StageList().Get<Layout>()) {
        layout->Reposition();
    }
    StartRoutine(DelayUpdateStageScrollView(chapterID));
    const std::vector<int> waiting = Util::GetNoGetChapterIdList(curDifficultyID, _stageType);
    UIHelp::SetActive(
        *BT_Map, "red_notice_obj", std::ranges::any_of(waiting, [=](int chapter) { return chapter != chapterID; }));
}

/// Chapters 2 to 4 begin with a comic, once.
void UI_StageNew::PlayChapterComic(int chapter)
{
    constexpr int kFirst = 2, kLast = 4, kFirstFlagBit = 10;
    const int bit = kFirstFlagBit + chapter - kFirst;
    if (chapter < kFirst || chapter > kLast || PlayerData::Instance().isNewbeeFlagBitDone(bit)) {
        return;
    }
    NetManager::Instance().RequestNewbeeFlagBit(bit);
    if (!Util::BGuidingType(Lessons::kElite)) {
        PlayComic(chapter, [] { PopGiftManager::Instance().SetEnabled(true); });
    }
}

void UI_StageNew::ShowStage(Node& node, const DataStage& stage)
{
    const int id = static_cast<int>(stage.id);
    const int stars = StageRows::Stars(id);
    const bool locked = id > NextStage();
    node.SetName(ToText(id));
    node.SetActive(true);
    for (int star = 1; star <= StageRows::kStars; ++star) {
        UIHelp::SetActive(node, Format("FR_Stars/SP_Star_{0}", star), stars >= star);
    }
    UIHelp::SetActive(node, "FR_Stars", stars > 0);
    UIHelp::SetActive(node, "LB_Count", stars > 0);
    UIHelp::UpdateLabelText(node, "LB_Count", ToText(StageRows::FightsLeft(id, _stageType)));
    UIHelp::UpdateLabelText(node, "LB_Stage", StageRows::Number(stage));
    UIHelp::SetActive(node, "SP_Lock", locked);
    UIHelp::UpdateSpriteColor(node, "SP_Button", locked ? kLocked : Color());
    UIHelp::RegEvent(node, "SP_Button", Callback<Node&>(this, [this, id] { OnClickStage(id); }));
}

void UI_StageNew::ShowNormalStage(Node& node, const DataStage& stage, int place, bool last) const
{
    constexpr float kStoodOn = 1.1f;
    const int id = static_cast<int>(stage.id);
    const float scale = id == HangUpStage() && !PlayerData::Instance().hangUpInfos.empty() ? kStoodOn : 1;
    node.SetPosition(PlaceOf(stage.chapter, place));
    node.SetScale(scale);
    UIHelp::UpdateSprite(node, "SP_Island", StageRows::ChapterPicture(stage.chapter + place));
    UIHelp::UpdateSpriteColor(node, "SP_Island", id > NextStage() ? kLocked : Color());
    UIHelp::SetActive(node, "FR_Balloon", stage.type == static_cast<int>(GameType::Stage_balloon));
    UIHelp::SetActive(node, "FR_Boss", EndsChapter(stage));
    UIHelp::SetActive(node, "SP_Bridge", !last);
    HangBridge(*node.Find("SP_Bridge"), (PlaceOf(stage.chapter, place + 1) - node.Position()) / scale);
}

void UI_StageNew::ShowEliteStage(Node& node, const DataStage& stage) const
{
    const bool locked = static_cast<int>(stage.id) > NextStage();
    const std::optional<Prize> prize = PrizeOf(stage);
    UIHelp::UpdateSprite(node, "SP_Button", StageRows::ChapterPicture(stage.chapter));
    UIHelp::SetActive(node, "SP_Selected", false);
    UIHelp::SetActive(node, "SP_Icon", prize.has_value());
    UIHelp::SetActive(node, "SP_Quality", prize && !locked);
    UIHelp::UpdateSpriteColor(node, "SP_Icon", locked ? kLocked : Color());
    if (prize && !prize->icon.empty()) {
        UIHelp::UpdateSprite(node, "SP_Icon", prize->icon);
        UIHelp::UpdateSpriteColor(node, "SP_Quality", Util::GetQualityColor(prize->quality));
    }
}

Routine UI_StageNew::DelayUpdateStageScrollView(int chapter)
{
    co_await NextFrame();
    UpdateStageScrollView(chapter);
}

void UI_StageNew::UpdateStageScrollView(int chapter)
{
    constexpr int kInFirstView = 5;
    constexpr float kStages = 10; // from here on it is scrolled to its end
    const Maybe<const DataStage> stage = StageRows::Row(HangUpStage());
    const bool further = !IsElite() && stage && stage->chapter == chapter && stage->display_stage > kInFirstView;
    ScrollView& road = Road();
    road.SetContentPivot(Pivot::Center); // where a short road rests
    StageWidgets::SpanDisplay(road);
    road.InvalidateBounds();
    road.SetDragAmount(further ? std::min(static_cast<float>(stage->display_stage) / kStages, 1.f) : 0, 0);
}

// --- the selected stage

bool UI_StageNew::RefuseBeyondNext(int stageID) const
{
    constexpr int kPassFirst = 450361;
    const Maybe<const DataStage> next = StageRows::Row(NextStage());
    if (!next || stageID <= NextStage()) {
        return false;
    }
    FloatWord::text(Format(Util::GetLanguageStr(kPassFirst), next->chapter, next->display_stage));
    return true;
}

void UI_StageNew::OnClickStage(int stageID)
{
    if (RefuseBeyondNext(stageID)) {
        return;
    }
    if (!StageAllowed(stageID)) {
        StageRows::TellLockedLevel(*StageRows::Row(stageID));
    } else if (stageID != _curSelectStageID) {
        _curShowInfoStageID = stageID;
        NetManager::Instance().RequestChangeHangUp(stageID);
    }
}

void UI_StageNew::ChangeStageTo(int stageID)
{
    ResetAnimation();
    UpdateQuickBattle(stageID);
    FR_Confirm->SetActive(false);
    _curSelectStageID = stageID;
    ClearMarks();
    if (!IsElite()) {
        MarkNormalStage(stageID);
    } else if ((chooseEliteBtn = tEliteParent->Find(ToText(stageID)).Get())) {
        UIHelp::SetActive(*chooseEliteBtn, "SP_Selected", true);
    }
    if (const Maybe<const DataStage> stage = StageRows::Row(HangUpStage())) {
        const Maybe<Node> skies = UIHelp::GetChild(*FR_Stage, "FR_Main/Scollview/grid/FR_Bg");
        UIHelp::SetAllChildActive(skies, false);
        UIHelp::SetActive(UIHelp::GetChild(skies, StageRows::Look(stage->chapter) - 1), true);
        UIHelp::UpdateLabelText(*FR_Stage, "FR_Main/LB_StageName", StageRows::Name(*stage));
    }
    UpdateHangUpTime();
}

void UI_StageNew::ClearMarks()
{
    if (const Ref<Node> node = std::exchange(chooseLevelBtn, {})) {
        UIHelp::UpdateSprite(*node, "SP_Button", "UI_NewStyle_Stage_Finished");
    }
    if (const Ref<Node> node = std::exchange(chooseEliteBtn, {})) {
        UIHelp::SetActive(*node, "SP_Selected", false);
    }
}

/// A newcomer who stands nowhere yet gets the arrow higher up.
void UI_StageNew::MarkNormalStage(int stageID)
{
    constexpr float kRaised = 42;
    chooseLevelBtn = BottomGrid->Find(ToText(stageID)).Get();
    const bool stands = stageID == HangUpStage() && !PlayerData::Instance().hangUpInfos.empty();
    const bool marked = chooseLevelBtn && (stands || !StageRows::HasStar(1, 0));
    hangupMask->SetActive(marked);
    hangUpMaskNew->SetActive(marked);
    if (!marked) {
        return;
    }
    UIHelp::UpdateSprite(*chooseLevelBtn, "SP_Button", "UI_NewStyle_Stage_Now");
    hangupMask->SetParent(chooseLevelBtn.Get(), false);
    hangUpMaskNew->SetParent(chooseLevelBtn.Get(), false);
    hangUpMaskNew->SetPosition({ 0, stands ? 0 : kRaised });
}

// --- the skirmish

void UI_StageNew::ResetAnimation()
{
    constexpr int kRows = 6, kEnemies = 3;
    constexpr float kQueueStep = 50;
    const Ptr<FormationData> formation = PlayerData::Instance().GetCurrentPlayerFormation();
    const Maybe<const DataStage> stage = StageRows::Row(HangUpStage());
    if (!formation || !stage) {
        return;
    }
    UIHelp::SetAllChildActive(_tAniLeft->Parent(), false);
    int row = 0;
    for (const auto& [place, actor] : formation->actorsDic) {
        const float start = static_cast<float>(row) / kRows;
        Node& animal = Twin(*_tAniLeft, Format("animal{0}", row + 1));
        animal.SetPosition(_tAniLeft->Position() - Vec2 { kQueueStep * static_cast<float>(row), 0 });
        ShowAnimal(animal, "SP_Normal", "SP_Hurt", actor->typeId);
        animal.Get<Animator>()->Play("StageAnimal", start);
        Node& enemies = Twin(*_tAniRight, Format("enemy{0}", ++row));
        for (int i = 0; i < std::min<int>(kEnemies, static_cast<int>(stage->enemy_animation_ids.size())); ++i) {
            const std::string enemy = Format("SP_Enemy_{0}", i + 1);
            ShowAnimal(enemies, enemy, enemy + "/SP_Hurt", stage->enemy_animation_ids[static_cast<size_t>(i)]);
        }
        enemies.Get<Animator>()->Play("StageEnemyGroup", start);
    }
}
