/*
 * Shows the star chests of a chapter, first as a bar and then one by one in a window. StarChest is
 * only a key of chapter, stage type and number; it looks up its table row, the stars won and the
 * claim state anew on each call. The bar copies that key into its click callbacks, and a click
 * hands it to StarChestWindow. The window lists the contents and sends the request that claims
 * them.
 */
#include "screens/stages/road/StarChest.h"

#include "core/player/PlayerStages.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "features/shops/stores/ShopPrices.h"
#include "net/requests/MissionRequests.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/UI_StageNew.h"
#include "screens/stages/road/StageRewards.h"
#include "services/ResourceManager.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "util/goods/Costs.h"

Maybe<const IDataStarAward> StarChest::Row() const
{
    return stageType == StageRows::kElite ? TableHardStarAward::Instance().GetAwardDataByChapterNum(chapter, number)
                                          : TableChapterStarAward::Instance().GetAwardDataByChapterNum(chapter, number);
}

int StarChest::Stars() const { return PlayerStages::Instance().GetChapterSumStar(chapter, stageType); }

Kit::Claim StarChest::State() const
{
    const PlayerStages& player = PlayerStages::Instance();
    const Ints taken
        = (stageType == StageRows::kElite ? player.EliteChapterGiftDic : player.ChapterGiftDic).Get(chapter);
    // The list of taken chests is indexed from 0, chest numbers from 1. A list shorter than the
    // number means that the chest is untaken, and the size check has to come first to keep the
    // index in range.
    return Kit::ClaimOf(
        Row() && Stars() >= Row()->star, number <= std::ssize(taken) && taken[static_cast<size_t>(number - 1)] > 0);
}

std::pair<int, int> StarChest::GetBetterItemId() const
{
    // The place in this list is the rank, and a type not listed gets -1. Between awards of types
    // 13 and 3, with ranks 2 and 3, type 3 is shown. Of two awards with equal rank the first wins.
    constexpr int kRanks[]
        = { 4, 16, 13, 3, 2, EShopItemType::actorPieces, EShopItemType::boardPieces }; // the most wanted last
    if (!Row() || Row()->award.empty()) {
        return {};
    }
    const auto rank = [&](const Ints& award) {
        const auto item = TableItem::Instance().GetData(static_cast<uint32_t>(award.empty() ? 0 : award[0]));
        const auto found = std::ranges::find(kRanks, item ? item->itemtype : 0);
        return found == std::end(kRanks) ? -1 : found - std::begin(kRanks);
    };
    const Ints& best = *std::ranges::max_element(Row()->award, {}, rank);
    // An award without both an item and a count gives { 0, 0 }, like a chest without a row.
    return best.size() < 2 ? std::pair(0, 0) : std::pair(best[0], best[1]);
}

// --- the bar

void StarChestBar::UpdateChestStarAndGiftBox(int chapter, int stageType)
{
    constexpr int kLongest = 630, kEnds = 20; // of the bar
    // The last chest needs the most stars, so its need is the full length of the bar.
    const StarChest last { chapter, stageType, StarChest::kOfChapter };
    const int most = last.Row() ? last.Row()->star : 0;
    // Without that row, or with a need of 0, the bar is hidden; going on would divide by zero
    // below.
    if (!Ui().Show(most > 0).Shown()) {
        return;
    }
    // Stars beyond the need don't lengthen the bar. 15 of 30 gives 15 * 630 / 30 + 20 = 335, and a
    // full bar is 650. Multiplying first keeps the integer division from dropping the fraction too
    // early.
    const int stars = std::min(last.Stars(), most), width = stars * kLongest / most + kEnds;
    Ui("LB_StarNum").Text(Format("{0}/{1}", stars, most));
    // Hidden at zero stars, since the ends alone would still be drawn 20 wide.
    Ui("SP_Value").Show(stars > 0).Get<Sprite>()->SetWidth(static_cast<float>(width));
    for (int number = 1; number <= StarChest::kOfChapter; ++number) {
        if (const StarChest chest { chapter, stageType, number }; chest.Row()) {
            ShowChest(Ui(Format("FR_Gift_{0}", number)), chest);
        }
    }
}

void StarChestBar::ShowChest(View frame, StarChest chest)
{
    const bool taken = chest.State() == Kit::Claim::Taken, waits = chest.State() == Kit::Claim::Ready;
    const Callback<> open = [this, chest] {
        Kit::PageOf<StarChestWindow>(Owner<UI_StageNew>().GetNode(), "an_center/FR_GiftDetail").OpenGiftDetail(chest);
    };
    frame["LB_StarNeed"].Number(chest.Row()->star);
    const View gift = frame["SP_Gift"].Click(open);
    gift.Picture(Format("UI_NewStyle_Gift_{0}{1}", chest.number < StarChest::kOfChapter ? 1 : 4, taken ? "_open" : ""));
    gift["red_notice_obj"].Show(waits);
    Tween& throb = *gift.Get<TweenScale>();
    // Reset before it is switched on or off, so that a chest which no longer waits isn't left at a
    // size from the middle of its throb.
    throb.SetProgress(0);
    throb.SetEnabled(waits);

    const auto [id, count] = chest.GetBetterItemId();
    // The preview disappears once the chest is taken. Until then it opens the window just as the
    // gift does.
    const View cell = frame["SP_Display"].Show(!taken)["FR_Item"].Click(open);
    if (const auto item = TableItem::Instance().GetData(static_cast<uint32_t>(id)); item && !taken) {
        Kit::ShowIcon(cell, item->icon_little, item->itemColor);
        cell["SP_Piece"].Show(EShopItemType::IsPieces(item->itemtype));
        cell["LB_Num"].Text("X" + Util::PetMoneyConvert(count));
        cell["FX_Glow"].Get<UIParticleDisplay>()->CreateItemLightParticle(
            id, ResourceManager::Instance().FormatPath(ResPath::LightUp, ""), 1, 1);
    }
}

// --- the window

void StarChestWindow::Initialize()
{
    Ui("FR_Bg/SP_Close").Click([this] { Hide(); });
    Ui("FR_Bg/SP_BgMask").Click([this] { Hide(); });
}

void StarChestWindow::OpenGiftDetail(StarChest chest)
{
    // Stored before Show, as Refresh reads it. The chest must have a row, because Refresh
    // dereferences it; the bar makes only such chests clickable.
    _chest = chest;
    Show();
}

void StarChestWindow::Refresh()
{
    const IDataStarAward& row = *_chest.Row();
    Ui("SP_Star/Label").Text(Format("{0}/{1}", std::min(_chest.Stars(), row.star), row.star));
    // A chest has no quality chances of its own, so its equipment is ranked by the best quality of
    // any stage in the chapter.
    int best = 1; // of what the chapter's stages drop
    for (const auto& stage : TableStage::Instance().GetStagesByChapter(_chest.chapter, _chest.stageType)) {
        best = std::max(best, StageRewards::BestQuality(*stage));
    }
    Kit::ShowItems(Ui("grid"), StageRewards::ByQuality(row.award, best));
    Kit::ShowClaim(Ui("Claim"), _chest.State(), [this] {
        // The request counts chests from 0, unlike `number`.
        NetManager::RequestGetChapterAward(_chest.chapter, _chest.number - 1, _chest.stageType);
        Hide();
    });
}
