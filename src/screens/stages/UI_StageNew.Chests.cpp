/*
 * Draws a chapter's bar of stars with its reward chests, and puts lists of rewards in order. A
 * chest's state is worked out afresh from its table row, the player's record of taken chests and
 * the stars earned, with the elite mode choosing between two sets of tables and records. Drawing
 * the bar draws its chests, whose clicks open the details, and from there the reward is requested.
 * Nothing here marks a chest as taken, so the bar has to be drawn again once the player's data
 * changes.
 */
#include "screens/stages/UI_StageNew.h"
#include "core/player/PlayerData.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "features/shops/PopGiftManager.h"
#include "net/NetManager.h"
#include "screens/stages/StageRows.h"
#include "services/ResourceManager.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Items.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "util/Shortcuts.h"
#include "util/goods/Costs.h"
#include "util/goods/MoneyRate.h"
#include "util/text/FixedText.h"

namespace {

constexpr int kChests = 3; // of a chapter

Maybe<const DataItem> ItemOf(const Ints& award)
{
    return award.empty() ? nullptr : TableItem::Instance().GetData(static_cast<uint32_t>(award[0]));
}

int CountOf(const Ints& award) { return award.size() < 2 ? 0 : award[1]; }

}

// --- the rows and what the player has taken

Maybe<const IDataStarAward> UI_StageNew::Chest(int chapter, int number) const
{
    return IsElite() ? TableHardStarAward::Instance().GetAwardDataByChapterNum(chapter, number)
                     : TableChapterStarAward::Instance().GetAwardDataByChapterNum(chapter, number);
}

// Chests count from 1 but the player's list from 0, so chest 1 is entry 0. A number past the end
// of the list counts as not taken.
bool UI_StageNew::IsTaken(int chapter, int number) const
{
    const PlayerData& player = PlayerData::Instance();
    const Ints taken = (IsElite() ? player.EliteChapterGiftDic : player.ChapterGiftDic).Get(chapter);
    return number >= 1 && number <= std::ssize(taken) && taken[static_cast<size_t>(number - 1)] > 0;
}

bool UI_StageNew::CanTake(int chapter, int number) const
{
    const Maybe<const IDataStarAward> chest = Chest(chapter, number);
    return chest && !IsTaken(chapter, number)
        && PlayerData::Instance().GetChapterSumStar(chapter, _stageType) >= chest->star;
}

// --- the bar

void UI_StageNew::UpdateChestStarAndGiftBox(int chapterID)
{
    constexpr int kLongest = 630, kEnds = 20; // of the bar
    const Maybe<const IDataStarAward> last = Chest(chapterID, kChests);
    // The last chest's need is the full length of the bar. Without its row, or with a need of 0,
    // the bar is hidden, which also keeps a zero out of the division below.
    FR_Chest->SetActive(last && last->star > 0);
    if (!FR_Chest->Active()) {
        return;
    }
    const int stars = std::min(PlayerData::Instance().GetChapterSumStar(chapterID, _stageType), last->star);
    UIHelp::UpdateLabelText(*FR_Chest, "LB_StarNum", Format("{0}/{1}", stars, last->star));
    UIHelp::SetActive(*FR_Chest, "SP_Value", stars > 0);
    // Multiplying first keeps the whole-number division from losing the fraction: 15 of 30 stars
    // give 15 * 630 / 30 + 20 = 335, and a full bar 650.
    UIHelp::UpdateSpriteWidth(*FR_Chest, "SP_Value", stars * kLongest / last->star + kEnds);
    for (int number = 1; number <= kChests; ++number) {
        if (const Maybe<const IDataStarAward> chest = Chest(chapterID, number)) {
            ShowChest(chapterID, *chest);
        }
    }
}

void UI_StageNew::ShowChest(int chapter, const IDataStarAward& chest)
{
    const int number = chest.number;
    const bool taken = IsTaken(chapter, number);
    const bool waits = CanTake(chapter, number);
    Node& frame = *UIHelp::GetChild(*FR_Chest, Format("FR_Gift_{0}", number));
    UIHelp::UpdateLabelText(frame, "LB_StarNeed", ToText(chest.star));
    UIHelp::UpdateSprite(
        frame, "SP_Gift", Format("UI_NewStyle_Gift_{0}{1}", number < kChests ? 1 : 4, taken ? "_open" : ""));
    UIHelp::SetActive(frame, "SP_Gift/red_notice_obj", waits);
    // The throb goes back to its start before it is switched, so a chest that no longer waits
    // isn't left at a scale from mid-movement.
    Tween& throb = *UIHelp::GetComponent<TweenScale>(frame, "SP_Gift");
    throb.SetProgress(0);
    throb.SetEnabled(waits);
    for (const char* part : { "SP_Gift", "SP_Display/FR_Item" }) {
        UIHelp::RegEvent(
            frame, part, Callback<Node&>(this, [this, chapter, number] { OpenGiftDetail(chapter, number); }));
    }
    UIHelp::SetActive(frame, "SP_Display", !taken);
    const auto [id, count] = GetBetterItemId(chapter, number);
    if (const Maybe<const DataItem> item = ItemOf({ id }); item && !taken) {
        Node& cell = *frame.Find("SP_Display/FR_Item");
        Kit::ShowIcon(cell, item->icon_little, item->itemColor);
        View(cell)["LB_Num"].Text("X" + Util::PetMoneyConvert(count));
        UIHelp::GetComponent<UIParticleDisplay>(cell, "FX_Glow")
            ->CreateItemLightParticle(id, ResourceManager::Instance().FormatPath(ResPath::LightUp, ""), 1, 1);
    }
}

std::pair<int, int> UI_StageNew::GetBetterItemId(int chapterID, int number) const
{
    constexpr int kRanks[] = { 4, 16, 13, 3, 2, 18, 26 }; // types of items, the most wanted last
    const Maybe<const IDataStarAward> chest = Chest(chapterID, number);
    if (!chest || chest->award.empty()) {
        return {};
    }
    // The rank is the type's place in the list: type 4 gives 0, type 26 gives 6, and an unlisted
    // type or unknown item -1. Among equals the first award wins.
    const auto rank = [&](const Ints& award) {
        const Maybe<const DataItem> item = ItemOf(award);
        const auto found = std::ranges::find(kRanks, item ? item->itemtype : 0);
        return found == std::end(kRanks) ? -1 : found - std::begin(kRanks);
    };
    const Ints& best = *std::ranges::max_element(chest->award, {}, rank);
    return { best.empty() ? 0 : best[0], CountOf(best) };
}

// --- one chest

void UI_StageNew::OpenGiftDetail(int chapterID, int number)
{
    const Maybe<const IDataStarAward> chest = Chest(chapterID, number);
    if (!chest) {
        return;
    }
    Node& detail = *tGiftDetail;
    detail.SetActive(true);
    Kit::ShowItems(View(detail)["grid"], ByQuality(chest->award));
    const int stars = PlayerData::Instance().GetChapterSumStar(chapterID, _stageType);
    UIHelp::SetActive(detail, "BT_Get", CanTake(chapterID, number));
    UIHelp::SetActive(detail, "BT_Finish", IsTaken(chapterID, number));
    UIHelp::SetActive(detail, "BT_Unfinish", stars < chest->star);
    UIHelp::UpdateLabelText(detail, "LB_Title", Util::FixedText("本章节累计获得"));
    UIHelp::UpdateLabelText(detail, "SP_Star/Label", Format("{0}/{1}", std::min(stars, chest->star), chest->star));
    // Bound again at each showing, so that the button asks for the chest now on view. The request
    // counts from 0: chest 3 is sent as 2. The panel closes without waiting for the answer.
    Click("an_center/FR_GiftDetail/BT_Get", [this, chapterID, number] {
        NetManager::Instance().RequestGetChapterAward(chapterID, number - 1, _stageType);
        tGiftDetail->SetActive(false);
    });
}

// --- the order of rewards

/// Unknown items are left out.
IntLists UI_StageNew::ByQuality(IntLists rewards) const
{
    // What is left has an id at index 0, which callers rely on. The sort is stable, so equal
    // rewards keep their order.
    std::erase_if(rewards, [](const Ints& reward) { return !ItemOf(reward); });
    std::ranges::stable_sort(rewards, [this](const Ints& a, const Ints& b) { return SortQuality(a, b) < 0; });
    return rewards;
}

/// The better quality first, then equipment before the rest; gold comes last.
int UI_StageNew::SortQuality(const Ints& a, const Ints& b) const
{
    constexpr int kOfStageQuality[] = { 18, 26 }; // types of items
    // With `_maxSweepQuality` at 5, equipment counts as 4 and beats another item of colour 4 by
    // the last field, while types 18 and 26 count as 5. The order therefore depends on the value
    // that `ShowRewards` stored last.
    const auto worth = [&](const Ints& reward) {
        const Maybe<const DataItem> item = ItemOf(reward);
        const int type = item ? item->itemtype : 0;
        const bool equipment = type == GameDefines::DataEquipType;
        const int quality = equipment                       ? _maxSweepQuality - 1
            : std::ranges::count(kOfStageQuality, type) > 0 ? _maxSweepQuality
            : item                                          ? item->itemColor
                                                            : 0;
        return std::tuple(!item || item->id != kMoneyItem, quality, equipment);
    };
    return (worth(a) < worth(b)) - (worth(b) < worth(a));
}

Routine UI_StageNew::PopGiftShow(float time)
{
    co_await Seconds(time);
    // Asked after the wait, so a guide that began in the meantime still holds the gifts back.
    if (!Util::IsGuiding()) {
        PopGiftManager::Instance().SetEnabled(true);
    }
}
