/*
 * Lists today's wishes of the guild's members, lets the player give to them, and lets him make his
 * own. A wish is one number that holds both the kind and the type of a unit, and GuildWishedUnit
 * unpacks it wherever an item, a quality or a cap is needed. The page asks the server for the list
 * when it is shown and redraws from PlayerGuild when the answer comes as an event. Giving and
 * wishing just send requests, so the lists here change through those events and not in the click
 * handlers.
 */
#include "screens/guild/club/GuildWishPage.h"

#include "core/events/Guild.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RankRecords.h"
#include "core/player/UnitData.h"
#include "net/requests/GuildRequests.h"
#include "screens/guild/club/GuildGifts.h"
#include "screens/guild/club/UI_Guild.h"
#include "screens/versus/ranked/GradeLook.h"
#include "settings/UnitSettings.h"
#include "tables/guild/GuildTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"

namespace {

using WishRecord = Ptr<PlayerGuild::GuildGiveData>;

// A record under the player's own ID in the guild's wish list counts as a wish made.
bool HasWishedToday()
{
    return bool(MyGuild::RecordOf(PlayerGuild::Instance().GuildGiveList, PlayerProfile::Instance().ID));
}

// Gives 0 while the player has no area data yet; the limits are then looked up for grade 0.
int GiverGrade()
{
    const auto& area = PlayerScores::Instance().my_areaData;
    return area ? area->grade_id : 0;
}

Maybe<const DataDonate> GiverLimits() { return TableDonate::Instance().GetData(static_cast<uint32_t>(GiverGrade())); }

// Adds up what went to all wishers: 3 to one member and 2 to another make 5. This sum is held
// against the giver's daily limit.
int GivenToday()
{
    int sum = 0;
    for (const WishRecord& given : PlayerGuild::Instance().PlayerGiveList) {
        sum += given->giveCounts;
    }
    return sum;
}

// The cap follows the grade of the wisher, not of the giver, and the quality of the unit. It is 0
// when the wisher isn't among the members.
int CapOfWish(const PlayerGuild::GuildGiveData& wish)
{
    const auto wisher = MyGuild::Member(wish.userid);
    return wisher ? GuildWishedUnit(wish.itemID).Cap(wisher->Grade) : 0;
}

/// The player's own first, then the emptiest, then the newest.
std::vector<WishRecord> SortedWishes()
{
    std::vector<WishRecord> wishes = PlayerGuild::Instance().GuildGiveList;
    // Wishes of people who are no longer members go first, because their cap can't be known.
    std::erase_if(wishes, [](const WishRecord& wish) { return !MyGuild::Member(wish->userid); });
    std::ranges::stable_sort(wishes, {}, [](const WishRecord& wish) {
        const int cap = CapOfWish(*wish);
        // With 5 of 20 pieces this is 0.25. A cap of 0 counts as full, which also avoids dividing
        // by zero, and overfull wishes are held at 1 so that they tie and the time decides.
        const double filled = cap > 0 ? std::min(1.0 * wish->curGiftCounts / cap, 1.0) : 1;
        // False sorts before true, so the player's own wish leads; the negated ticks put later
        // times first.
        return std::tuple(wish->userid != PlayerProfile::Instance().ID, filled, -wish->time.Ticks());
    });
    return wishes;
}

struct WishCandidate {
    Kit::Unit unit;
    int wishId, quality, pieces;
};

/// The rarest first, then those with the most pieces. A hero's own quality counts, but its base form is wished for.
template <class Units> void AddWishCandidates(std::vector<WishCandidate>& all, const Units& units, int offset)
{
    constexpr int kTooRare = 6;
    // The vector may already hold candidates of another kind. Sorting starts here, so those keep
    // their place ahead of the new ones.
    const auto first = std::ssize(all);
    for (const auto& [type, unit] : units) {
        // The offset turns a type into a wish number: board 12 becomes 50012, which
        // GuildWishedUnit takes apart again. Actors come with offset 0.
        const int own = type + offset, quality = GuildWishedUnit(own).quality;
        // Quality 0 means that no row was found, and 6 or more can't be wished for. The original
        // board is left out too; the test of the offset keeps an actor with the same number in.
        if (quality > 0 && quality < kTooRare && (offset == 0 || type != GameDefines::OriginalBoardId)) {
            // A hero is drawn as itself and sorted by its own quality, while the wish number is
            // moved back to its base form.
            all.push_back({ Kit::UnitOf(*unit), own - (unit->IsHero() ? kHeroOffset : 0), quality, unit->pieceCount });
        }
    }
    std::ranges::stable_sort(all.begin() + first, all.end(), std::greater(),
        [](const WishCandidate& each) { return std::pair(each.quality, each.pieces); });
}

}

// 50012 gives board 12, and 12 gives animal 12. The type is worked out from isBoard, so isBoard
// must stay declared before it in the struct.
GuildWishedUnit::GuildWishedUnit(int wishId)
    : isBoard(wishId > kBoards)
    , type(isBoard ? wishId - kBoards : wishId)
{
    // Generic because the two tables have different row types; a missing row leaves item and
    // quality at 0.
    const auto take = [this](const auto& row) {
        item = row ? row->item_id : 0;
        quality = row ? row->quality : 0;
    };
    const auto id = static_cast<uint32_t>(type);
    isBoard ? take(TableBoards::Instance().GetData(id)) : take(TableAnimals::Instance().GetData(id));
}

int GuildWishedUnit::Cap(int grade) const { return TableDonate::Instance().GetDanateLimit(grade, quality); }
int GuildWishedUnit::OwnedPieces() const { return PlayerBag::Instance().GetSumCountsLevel1(type, !isBoard); }
void GuildWishedUnit::Show(View cell, int count) const { Kit::ShowItem(cell, item, count); }

// --- the page

bool GuildWishPage::Notice() { return !HasWishedToday() || GuildGiftBox::HasNews(); }

void GuildWishPage::Initialize()
{
    Ui("BT_RecordAward").Click([this] { GuildPopUp::Of<GuildGiftRecords>(*this).Show(); });
    Ui("BT_Pray").Click([this] {
        if (HasWishedToday()) {
            Kit::Say(Kit::Words("你已经许过愿了"));
        } else {
            GuildPopUp::Of<GuildWishBox>(*this).Show();
        }
    });
}

void GuildWishPage::OnShow()
{
    RefreshOn({ EID_GuildPrayListUpdated, EID_GuildInfoChanged });
    // The arrival of the list is also the moment when new gifts may pop up; the screen sees to it
    // that this happens once per opening.
    Listen(EID_GuildPrayListUpdated, EventCallBack(this, [this](Maybe<EventParam>) {
        Kit::ScrollTo(Ui("Wishes"));
        Owner<UI_Guild>().ShowNewGifts();
    }));
    NetManager::RequestGuildGiftList(MyGuild::Id());
}

void GuildWishPage::Refresh()
{
    Ui("BT_Pray").Dot(Notice());
    // Without a row for the grade the three labels keep what they showed before.
    if (const auto limits = GiverLimits()) {
        Ui("SP_GoupIcon").Picture(GradeLook::Cup(GiverGrade()));
        Ui("LB_DonateInfo").Text(Kit::Words("今日已支援 {0}/{1}", GivenToday(), limits->medelLimit));
        Ui("WishNum").Text(Kit::Words("{0}：愿望最多可得 R {1}, SR {2}, SSR {3}", GradeLook::Name(GiverGrade()),
            limits->r_limit, limits->sr_limit, limits->ssr_limit));
    }
    Kit::FillLong(Ui("Wishes"), SortedWishes(), [this](View row, const WishRecord& wish) { ShowWish(row, *wish); });
}

void GuildWishPage::ShowWish(View row, const PlayerGuild::GuildGiveData& wish)
{
    constexpr int MaxGiveCount = 3, kGivenEnough = 450611;
    const GuildWishedUnit unit(wish.itemID);
    if (const auto wisher = MyGuild::Member(wish.userid)) {
        GuildLook::ShowMember(row, *wisher);
    }
    unit.Show(row["FR_Item"]);
    // The bar stops at the cap even when more pieces were given than the wisher can now get.
    Kit::ShowProgress(row["Slider"], std::min(wish.curGiftCounts, CapOfWish(wish)), CapOfWish(wish));
    row["CurNum"].Text(Kit::Words("我有 {0}", unit.OwnedPieces()));

    const WishRecord given = MyGuild::RecordOf(PlayerGuild::Instance().PlayerGiveList, wish.userid);
    // The order is the priority, and the last entry applies to all wishes, so exactly one mark is
    // shown. A wish of the player's own that is also full shows LB_MyWish, not LB_Enough.
    const std::pair<const char*, bool> marks[] = { { "LB_MyWish", wish.userid == PlayerProfile::Instance().ID },
        { "LB_Enough", wish.curGiftCounts >= CapOfWish(wish) },
        { "LB_HaveDonated", given && given->giveCounts >= MaxGiveCount }, { "LB_NotEnough", unit.OwnedPieces() < 1 },
        { "BT_Donate", true } };
    // The loop runs on after the first match because the remaining marks have to be hidden.
    for (bool found = false; const auto& [mark, applies] : marks) {
        row[mark].Show(applies && !found);
        found |= applies;
    }
    row["LB_HaveDonated"].Click([] { Kit::Say(Kit::Words(kGivenEnough)); });
    // The ID is copied, since the wish is a reference that needn't outlive this call.
    row["BT_Donate"].Click([this, id = wish.userid] { OnDonateClick(id); });
}

void GuildWishPage::OnDonateClick(int wisher)
{
    // Stops the request once the day's sum has reached the limit, for example 10 given of 10. When
    // no limits are known for the grade, the request is sent without this check.
    if (const auto limits = GiverLimits(); limits && GivenToday() >= limits->medelLimit) {
        Kit::Say(Kit::Words("今日支援已达上限"));
        return;
    }
    Send([=] { NetManager::RequestGiveGuildGift(MyGuild::Id(), wisher); });
}

// --- wishing

void GuildWishBox::Initialize()
{
    GuildPopUp::Initialize();
    Ui("BT_Confirm").Click([this] {
        Hide();
        NetManager::RequestSetTodayGuildGift(MyGuild::Id(), CurSelectPrayItemID);
    });
}

void GuildWishBox::Refresh()
{
    // 0 stands for nothing chosen yet, so the request can't go out before a unit is picked.
    Ui("BT_Confirm").Enable(CurSelectPrayItemID > 0);
    std::vector<WishCandidate> candidates;
    // Boards are added before actors, and since each call sorts just its own part, all boards stay
    // in front.
    AddWishCandidates(candidates, PlayerUnits::Instance()._newBoardDic, GuildWishedUnit::kBoards);
    AddWishCandidates(candidates, PlayerUnits::Instance()._newActorDic, 0);
    Kit::FillLong(Ui("Units"), candidates, [this](View cell, const WishCandidate& each) {
        const int quality = GuildWishedUnit(each.wishId).quality; // a hero grows by the cards of its base form
        // A level of 0 is looked up as level 1. The second number of the cost is the pieces
        // needed, and a shorter cost gives 0.
        const Ints cost = TableUnitLevel::Instance().GetLevelUpUnitCost(std::max(each.unit.level, 1), quality);
        const int needed = cost.size() > 1 ? cost[1] : 0;
        Kit::ShowUnit(cell["FR_Unit"], each.unit);
        Kit::ShowProgress(cell["FR_Value"], each.pieces, needed);
        cell["IsSelect"].Show(each.wishId == CurSelectPrayItemID);
        // Redrawing the list moves the selection mark and unlocks the confirm button.
        cell.Click([this, id = each.wishId] {
            CurSelectPrayItemID = id;
            Refresh();
        });
    });
}
