/*
 * Sells draws from two kinds of eggs and lets the player open what comes out. A draw goes off as a
 * request; its answer arrives as EID_BeastLotteryAward, and EventLotteryAward hands the awards to
 * BeastEggs with the egg and count that Draw kept. BeastEggs builds its cards from the bShow flags
 * in its award list, and Crack sets one such flag, at a tap or from the routine that opens the
 * rest in turn. A new beast halts that routine, and the callback given with its frame starts it
 * again while isSkip holds.
 */
#include "screens/collections/beasts/BeastHatchPage.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "core/events/Tutorial.h"
#include "features/HowType.h"
#include "features/collections/BeastManager.h"
#include "net/requests/CollectionRequests.h"
#include "screens/collections/beasts/BeastLook.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "settings/UnitSettings.h"
#include "tables/collections/BeastTables.h"
#include "tables/room/ItemTables.h"
#include "tutorial/Guiding.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/ClickBlock.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"

namespace {

constexpr int kTenEggs = 10;
constexpr int kEggsComeSound = 431045, kEggOpensSound = 431046;

// The nests pass 1 as needed, the opened eggs pass the count of a further draw. With fewer tickets
// than that the number turns coral.
void ShowEggTickets(View label, int egg, int needed)
{
    const int64_t tickets = Kit::Owned(Beasts::TicketOf(egg));
    label.Text(Kit::Words("当前拥有{0}个", tickets)).Tint(tickets >= needed ? "paper" : "coral");
}

void TellGuideOfEgg()
{
    constexpr int kBeastGuide = 7500;
    if (Util::BGuidingType(kBeastGuide)) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_BeastLottery);
    }
}

// Null for an unknown item and for one that isn't a whole beast. A whole beast's item id is also
// its key in TableBeastDetail, while a piece's id first has to lose an offset.
Maybe<const DataBeastDetail> WholeBeastOf(int itemId)
{
    const auto item = TableItem::Instance().GetData(itemId);
    return item && item->itemtype == Beasts::kWholeItem ? TableBeastDetail::Instance().GetData(item->itemId) : nullptr;
}

void PlayEggOpening()
{
    AudioManager::Instance().stop(kEggsComeSound);
    AudioManager::Instance().play(kEggOpensSound);
}

}

void BeastHatchPage::OnShow()
{
    RefreshOn({ EID_BeastScoreUpdate, EID_UpdateGoodData });
    Listen(EID_BeastLotteryAward, EventCallBack::Of<&BeastHatchPage::EventLotteryAward>(this));
}

void BeastHatchPage::Refresh()
{
    ShowLotteryScore();
    ShowLotteryDetail(Ui("FR_Common"), Beasts::kCommonEgg);
    ShowLotteryDetail(Ui("FR_Super"), Beasts::kSuperEgg);
}

void BeastHatchPage::ShowLotteryScore()
{
    const Ints& award = GameDefines::BeastScoreAward;
    // award[0] is the item and award[1] its count, so the frame needs at least two entries, and
    // back() below needs a score to reach.
    const View top = Ui("FR_Up").Show(!GameDefines::BeastScoreParam.empty() && award.size() > 1);
    if (!top.Shown()) {
        return;
    }
    const int score = BeastManager::Instance().lotteryScore, full = GameDefines::BeastScoreParam.back();
    Kit::ShowProgress(top["FR_Progress"], score, full);
    Kit::ShowItem(top["FR_Item"], award[0], award[1]);
    // isFull is fixed when the frame is drawn. EID_BeastScoreUpdate draws it again and so renews
    // the click.
    top["FR_Item"].Dot(score >= full).Click([this, isFull = score >= full] {
        if (isFull) {
            Send([] { NetManager::RequestBeastScoreAward(); });
        }
    });
}

void BeastHatchPage::ShowLotteryDetail(View nest, int egg)
{
    ShowEggTickets(nest["LB_Tickets"], egg, 1);
    nest["BT_Preview"].Click([this, egg] { ShowLotteryRatio(egg); });
    for (const int count : { 1, kTenEggs }) {
        const View offer = nest[count == 1 ? "FR_One" : "FR_Ten"];
        Kit::ShowPrice(offer["Price"], { Beasts::TicketOf(egg), count });
        offer["BT_One"].Dot(Kit::Owned(Beasts::TicketOf(egg)) >= count).Click([this, egg, count] {
            Draw(egg, count, false);
        });
    }
}

void BeastHatchPage::ShowLotteryRatio(int egg)
{
    const View frame = View(*GetNode().Parent())["FR_Preview"];
    int total = 0;
    const auto rows = TableBeastLottery::Instance().GetListByGroup(egg, total);
    Kit::Pop(frame);
    Kit::Fill(frame["Chances"], rows, [total](View row, const DataBeastLottery* entry) {
        // The max keeps an empty group from dividing by zero. Halves go to the even number: a
        // widget of 1 in a total of 8 is 12.5 and shows as 12%, while 3 in 8 is 37.5 and shows as
        // 38%.
        const float share = static_cast<float>(entry->widget) / static_cast<float>(std::max(total, 1));
        Kit::ShowItem(row["Item"], entry->award.at(0));
        row["LB_Name"].Text(Kit::Words("{0}x{1}", Kit::ItemName(entry->award[0]), entry->award.at(1)));
        row["LB_Probability"].Text(Format("{0}%", ToInt(RoundHalfToEven(share * 100.0))));
    });
    Kit::ScrollTo(frame["Chances"]);
}

// Egg, count and skip flag are kept only after Send returns true, because EventLotteryAward reads
// them when the answer comes. With too few tickets nothing is sent and the kept values stay as
// they were.
void BeastHatchPage::Draw(int egg, int count, bool opensByItself)
{
    if (Kit::Owned(Beasts::TicketOf(egg)) < count) {
        OpenHow(HowType::BeastEgg);
    } else if (Send([=] { NetManager::RequestBeastLottery(egg, count); })) {
        _lotteryType = egg;
        _lotteryCount = count;
        _lotterySkipAni = opensByItself;
    }
}

// Repeats the last draw that was sent. Ten eggs then open by themselves, a single one still waits
// for the tap.
void BeastHatchPage::DrawAgain() { Draw(_lotteryType, _lotteryCount, _lotteryCount == kTenEggs); }

void BeastHatchPage::EventLotteryAward(Maybe<EventParam> param)
{
    const auto result = param.As<BeastLotteryParam>();
    if (!result || result->awardList.empty()) {
        return;
    }
    AudioManager::Instance().play(kEggsComeSound);
    BeastEggs& eggs = Kit::PageOf<BeastEggs>(*GetNode().Parent(), "FR_Get");
    eggs.Open(*this, _lotteryType, _lotteryCount, result->awardList);
    // This has to follow Open, since OnShow clears isSkip. The exchange uses the flag up, so that
    // it counts for one answer only.
    if (std::exchange(_lotterySkipAni, false)) {
        eggs.OnLotterySkipClick();
    }
}

void BeastEggs::Open(BeastHatchPage& page, int egg, int count, std::vector<BeastLotteryAwardInfo> awards)
{
    Hide(); // ends what is left of the draw before
    _egg = egg;
    _count = count;
    _lotteryAwardList = std::move(awards);
    Ui("BT_Go").Text(Kit::Words("再抽{0}次", count)).Click({ &page, [&page] { page.DrawAgain(); } });
    Ui("BT_Leave").Click([this] { Hide(); });
    Ui("BT_Skip").Click([this] { OnLotterySkipClick(); });
    Show();
    Kit::Pop(Ui("SP_MaskWave"));
}

void BeastEggs::OnShow()
{
    isSkip = false;
    RefreshOn({ EID_UpdateGoodData });
}

void BeastEggs::Refresh()
{
    // The layout goes by the number of awards that came, not by _count, which only serves the next
    // draw.
    const bool single = _lotteryAwardList.size() == 1;
    const bool allOpen = std::ranges::all_of(_lotteryAwardList, &BeastLotteryAwardInfo::bShow);
    Ui("BT_Skip").Show(!allOpen && !isSkip).Text(Kit::Words(single ? "敲开" : "全部敲开"));
    ShowEggTickets(Ui("FR_Buttons").Show(allOpen)["LB_Tickets"], _egg, _count);
    Ui(single ? "FR_GetTen" : "FR_GetOne").Hide();
    _cards.clear();
    Kit::Fill(Ui(single ? "FR_GetOne" : "FR_GetTen").Show(), _lotteryAwardList,
        [this](View card, const BeastLotteryAwardInfo& award) {
            // Cards are kept in the order of the awards, so one index fits both lists. Crack
            // relies on this.
            _cards.push_back(card);
            ShowLotteryItemDetail(card, award);
        });
}

void BeastEggs::ShowLotteryItemDetail(View card, const BeastLotteryAwardInfo& award)
{
    constexpr int kShining = 5; // a quality
    // The award's subId serves as its index in _lotteryAwardList, counted from 0. Crack looks it
    // up with at(), which throws if it lies outside the list.
    card["SP_Egg"].Show(!award.bShow).Picture(Format("beast-egg-{0}", _egg)).Click([this, place = award.subId] {
        PlayEggOpening();
        Crack(static_cast<size_t>(place));
    });
    if (!card["FR_Open"].Show(award.bShow).Shown()) {
        return;
    }
    const auto kind = WholeBeastOf(award.itemId);
    const auto item = TableItem::Instance().GetData(award.itemId);
    const bool isPiece = item && item->itemtype == Beasts::kPieceItem;
    const View whole = card["FR_FullBeast"].Show(static_cast<bool>(kind));
    const View piece = card["FR_PieceBeast"].Show(isPiece), plain = card["FR_Item"].Show(!kind && !isPiece);
    if (kind) {
        BeastLook::ShowKind(whole, *kind);
        whole["SP_Rays"].Show(kind->quality >= kShining);
        // extraParam only decides whether the line shows; the number in it is what making this
        // kind costs in pieces.
        whole["LB_PieceNum"].Show(award.extraParam > 0).Text(Kit::Words("已转化为对应碎片x{0}", kind->makeNeed));
        return;
    }
    const View other = isPiece ? piece : plain;
    Kit::ShowItem(other["Item"], award.itemId, award.itemCount);
    other["LB_Name"].Text(Kit::ItemName(award.itemId));
    if (isPiece) {
        // A piece's item id less kPieceOffset is the typeId of its beast, which ShowPieces
        // expects.
        BeastLook::ShowPieces(piece["FR_Chip"], award.itemId - Beasts::kPieceOffset);
    }
}

bool BeastEggs::Crack(size_t place)
{
    BeastLotteryAwardInfo& award = _lotteryAwardList.at(place);
    award.bShow = true;
    // Refresh clears and refills _cards, so the card must be looked up after it, not before.
    Refresh();
    Kit::Pop(_cards.at(place)["FR_Open"]);
    _cards[place]["Particle_Open"].Get<UIParticleDisplay>()->PlayOnce(Format("Effect/UI/particle_beastOpen_{0}", _egg));

    const auto kind = WholeBeastOf(award.itemId);
    // The exchange runs only for a whole beast that wasn't turned into pieces, and marks it as
    // announced. Everything else tells the guide at once and lets the routine go on.
    if (!kind || award.extraParam > 0 || std::exchange(award.showNewAni, true)) {
        TellGuideOfEgg();
        return false;
    }
    // Runs after the new beast's frame. A tap on a single egg leaves isSkip false and ends here;
    // in a run the routine starts anew, provided the page is still running.
    const auto goOn = [this] {
        TellGuideOfEgg();
        if (isSkip && Running()) {
            Start(DelayShowLotteryResult());
        }
    };
    UI_Tips::Instance()->ShowNewBeast(static_cast<int>(kind->typeId), { this, goOn });
    return true;
}

void BeastEggs::OnLotterySkipClick()
{
    // A second call while eggs are opening in turn does nothing, so two routines never run side by
    // side from here.
    if (!std::exchange(isSkip, true)) {
        Start(DelayShowLotteryResult());
    }
}

// Opens the closed eggs in list order and may take several runs. If the fourth of ten holds a new
// beast, the first run ends there with isSkip still true; the next run passes over the four open
// ones and goes on with the fifth. The opening sound plays once for each run.
Routine BeastEggs::DelayShowLotteryResult()
{
    constexpr float kBetween = 0.2f; // seconds
    // Being a local of the routine, the block ends with it, also at the early co_return.
    ClickBlock block;
    block.Hold(*this);
    PlayEggOpening();
    for (size_t place = 0; place < _lotteryAwardList.size(); ++place) {
        if (!_lotteryAwardList[place].bShow) {
            if (Crack(place)) {
                co_return;
            }
            co_await Seconds(kBetween);
        }
    }
    // Reached only when no egg is left closed. After a new beast in the last egg, one more run
    // finds nothing to open and just clears the flag.
    isSkip = false;
}
