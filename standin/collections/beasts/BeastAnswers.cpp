/*
 * Answers the player's requests about beasts: placing, levelling, starring, making, trading in
 * pieces and hatching eggs. The state sits in BeastDen, and the handlers that change it check the
 * request, take any price through Rewards, alter the den and then send the whole list with
 * PushBeasts. Hatching reaches the den by a detour: Rewards hands a whole-beast item to GiveBeast,
 * which adds the beast or turns it into pieces. The "lotteryScore" is kept outside the den; eggs
 * raise it and TakeBeastScoreAward spends it.
 */
#include "families/BeastAnswers.h"
#include "features/collections/beasts/BeastRecords.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/collections/beasts/BeastDeeds.h"
#include "tables/ClientConfigTables.h"
#include "tables/collections/BeastTables.h"
#include "tables/room/ItemTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kBeastFoods = 30098, kBeastSlotLevels = 30099, kBeastScoreSteps = 30100,
              kBeastScoreAward = 30101; // settings

struct BeastDen {
    struct Beast {
        void Keep(Keeper& keep) { keep(level, exp, star, status, slot); }
        // The experience is a running total over all levels, not the progress within one;
        // LevelBeast compares it with the total at which each level begins.
        int level = 1, exp = 0, star = 0;
        int status = Beasts::kIdle, slot = 0;
    };
    static constexpr auto kSavedAs = "beastDen";
    void Keep(Keeper& keep) { keep(beasts); }
    std::map<int, Beast> beasts;
};

// The check must come before operator[], which would otherwise create a level 1 beast for a type
// he does not own.
BeastDen::Beast& OwnBeast(Player& player, int typeId)
{
    auto& beasts = player.State<BeastDen>().beasts;
    Require(beasts.contains(typeId));
    return beasts[typeId];
}

ActionParam::List BeastRecordsOf(Player& player)
{
    ActionParam::List records;
    for (const auto& [typeId, beast] : player.State<BeastDen>().beasts) {
        records.push_back({ { "typeId", typeId }, { "level", beast.level }, { "exp", beast.exp },
            { "star", beast.star }, { "battleStatus", beast.status }, { "battleSubId", beast.slot } });
    }
    return records;
}

/// The snapshot and the profile read the list.
void PushBeasts(Player& player)
{
    player.Records("beasts") = BeastRecordsOf(player);
    player.Push(2675, { { "Children_1", player.List("beasts") }, { "announce", 1 } });
}

ActionParam BeastSuccess(int typeId, int reached)
{
    return { { "succeed", 1 }, { "typeId", typeId }, { "curParam", reached } };
}

/// Item and experience, the smallest first.
IntLists BeastFoods() { return ServerText::Entries(Need(Rules::Find<TableClientConfig>(kBeastFoods)).value, 2); }

/// A beast that he has already comes as its pieces.
void GiveBeast(Player& player, const DataItem& item, int amount)
{
    const DataBeastDetail& kind = Need(Rules::Find<TableBeastDetail>(item.itemId));
    // try_emplace tells whether the type is new. With a makeNeed of 20, three copies of a new
    // beast give the beast and 2 * 20 = 40 pieces, and three of a known one give 60.
    if (player.State<BeastDen>().beasts.try_emplace(item.itemId).second) {
        --amount;
        PushBeasts(player);
    }
    Rewards::Give(player, { { Beasts::PieceOf(item.itemId), amount * kind.makeNeed } });
}

/// One that stood elsewhere swaps with the slot's occupant.
ActionParam PlaceBeast(Call& call)
{
    Player& player = call.Who();
    const int status = call.Int("type"), slot = call.Int("newSubId");
    BeastDen::Beast& beast = OwnBeast(player, call.Int("newTypeId"));
    Require(slot > 0 && (status == Beasts::kInBattle || status == Beasts::kInWard));
    // Wards take their level from a table row, battle slots from a list that counts from 0, hence
    // slot - 1 and the earlier check that the slot is above 0.
    const int level = status == Beasts::kInWard ? Need(Rules::Find<TableBeastWards>(slot)).unlockLevel
                                                : Rules::Setting(kBeastSlotLevels, static_cast<size_t>(slot - 1));
    Require(level > 0 && level <= player.Level());
    // The occupant inherits the place that the newcomer still holds, so a newcomer from idle sends
    // it to idle. The newcomer's own place may change only after this loop, or the occupant would
    // be handed the very slot it is leaving.
    for (auto& [typeId, other] : player.State<BeastDen>().beasts) {
        if (other.status == status && other.slot == slot) {
            other.status = beast.status;
            other.slot = beast.slot;
        }
    }
    beast.status = status;
    beast.slot = slot;
    PushBeasts(player);
    return {};
}

/// Eats the smallest food first, as far as it goes; gives the experience.
int EatBeastFood(Player& player, int missing)
{
    Rewards::Items meal;
    int eaten = 0;
    for (const Ints& food : BeastFoods()) {
        // Rounds up, so the meal may overshoot. With 230 missing, five foods worth 10 and plenty
        // worth 100, the first wants 23, gets 5 and gives 50; the second wants (180 + 99) / 100 =
        // 2 and gives 200, which makes 250.
        const int wanted = (std::max(missing - eaten, 0) + food[1] - 1) / food[1];
        meal[food[0]] = static_cast<int>(std::min<int64_t>(wanted, Rewards::Count(player, food[0])));
        eaten += meal[food[0]] * food[1];
    }
    // Fails when he has no food or nothing is missing, before anything is taken.
    Require(eaten > 0);
    Rewards::Take(player, meal);
    return eaten;
}

// The wish is a number of levels to climb, or kLevelByBead for one level paid with a soul bead.
// Only a beast that has been placed and is below the top level can rise.
ActionParam LevelBeast(Call& call)
{
    Player& player = call.Who();
    const int typeId = call.Int("typeId"), wish = call.Int("levelUp");
    const auto levels = Rules::Rows<TableBeastLevel>();
    const int top = static_cast<int>(levels.size());
    const auto beginOf = [&](int level) { return levels[static_cast<size_t>(level - 1)].needExp; };
    BeastDen::Beast& beast = OwnBeast(player, typeId);
    Require(beast.status != Beasts::kIdle && beast.level < top && wish > 0 && wish <= Beasts::kLevelByBead);
    if (wish == Beasts::kLevelByBead) {
        Rewards::Take(player, { { Beasts::kSoulBead, 1 } });
        // The bead adds the whole span of the current level, so progress carries over: with levels
        // beginning at 300 and 600, a beast at 350 goes to 650.
        beast.exp += beginOf(beast.level + 1) - beginOf(beast.level);
    } else {
        beast.exp += EatBeastFood(player, beginOf(std::min(beast.level + wish, top)) - beast.exp);
    }
    // Food may fall short of the wish or go beyond it, so the level follows from the total and not
    // from the wish.
    while (beast.level < top && beast.exp >= beginOf(beast.level + 1)) {
        ++beast.level;
    }
    PushBeasts(player);
    player.Did(Deeds::kBeastRaised, 1, typeId);
    return BeastSuccess(typeId, beast.level);
}

ActionParam StarBeast(Call& call)
{
    Player& player = call.Who();
    const int typeId = call.Int("typeId");
    BeastDen::Beast& beast = OwnBeast(player, typeId);
    // The price counts in whole beasts: a needBeast of 2 with a makeNeed of 30 costs 60 pieces.
    // After the last star there is no next row, and Need stops the request before any are taken.
    const int pieces = Need(Rules::Find<TableBeastStar>(beast.star + 1)).needBeast
        * Need(Rules::Find<TableBeastDetail>(typeId)).makeNeed;
    Rewards::Take(player, { { Beasts::PieceOf(typeId), pieces } });
    ++beast.star;
    PushBeasts(player);
    return BeastSuccess(typeId, beast.star);
}

ActionParam MakeBeast(Call& call)
{
    Player& player = call.Who();
    const int typeId = call.Int("typeId");
    const DataBeastDetail& kind = Need(Rules::Find<TableBeastDetail>(typeId));
    // Must precede the payment, since try_emplace leaves an existing beast as it is and the pieces
    // would be spent for nothing.
    Require(!player.State<BeastDen>().beasts.contains(typeId));
    Rewards::Take(player, { { Beasts::PieceOf(typeId), kind.makeNeed } });
    player.State<BeastDen>().beasts.try_emplace(typeId);
    PushBeasts(player);
    return BeastSuccess(typeId, 0);
}

ActionParam ExchangeBeastPieces(Call& call)
{
    Player& player = call.Who();
    const Ints ids = ServerText::Numbers(call.Text("itemIdStr")),
               counts = ServerText::Numbers(call.Text("itemCountStr"));
    Require(!ids.empty() && ids.size() == counts.size());
    Rewards::Items pieces;
    int worth = 0;
    for (size_t i = 0; i < ids.size(); ++i) {
        // A repeated id is refused because each entry is compared with the full stock: two entries
        // of 5 would both pass with only 5 in stock.
        Require(counts[i] > 0 && counts[i] <= Rewards::Count(player, ids[i]) && !pieces.Contains(ids[i]));
        const int typeId = ids[i] - Beasts::kPieceOffset;
        // The beast must be his and have no star left to gain, so pieces that could still raise it
        // cannot be traded.
        Require(!Rules::Find<TableBeastStar>(OwnBeast(player, typeId).star + 1));
        pieces[ids[i]] = counts[i];
        worth += counts[i] * Need(Rules::Find<TableBeastDetail>(typeId)).returnNum;
    }
    const IntLists foods = BeastFoods();
    const auto ratioOf = [&](const Ints& food) { return food[1] / foods[0][1]; };
    // Pays in the largest food that divides the worth evenly. For foods of 10, 50 and 200 the
    // ratios are 1, 5 and 20, so a worth of 35 brings 7 of the middle one. The smallest has ratio
    // 1, so the search cannot come up empty.
    const Ints& food
        = *std::find_if(foods.rbegin(), foods.rend(), [&](const Ints& each) { return worth % ratioOf(each) == 0; });
    Rewards::Take(player, pieces);
    Rewards::Present(call, { { food[0], worth / ratioOf(food) } });
    return {};
}

ActionParam TakeBeastScoreAward(Call& call)
{
    Player& player = call.Who();
    // Only the last step is paid out and deducted; a score of 130 with a last step of 100 leaves
    // 30.
    const int full = ServerText::Numbers(Need(Rules::Find<TableClientConfig>(kBeastScoreSteps)).value).back();
    Require(player.Int("lotteryScore") >= full);
    Rewards::Present(
        call, Rewards::FromTable({ { Rules::Setting(kBeastScoreAward, 0), Rules::Setting(kBeastScoreAward, 1) } }));
    return { { "score", static_cast<int>(player.Add("lotteryScore", -full)) } };
}

/// Who has no beast yet finds one in his first egg.
const DataBeastLottery& DrawBeastEgg(Player& player, int egg)
{
    const bool needsBeast = player.State<BeastDen>().beasts.empty();
    Ints weights;
    for (const DataBeastLottery& row : Rules::Rows<TableBeastLottery>()) {
        const bool whole = Need(Rules::Find<TableItem>(row.award.at(0))).itemtype == Beasts::kWholeItem;
        // Rows that may not be drawn get weight 0 instead of being left out, so that the drawn
        // index still fits the table's rows.
        weights.push_back(row.group == egg && (whole || !needsBeast) ? row.widget : 0);
    }
    return Rules::Rows<TableBeastLottery>()[player.realm.DrawByWeight(weights)];
}

ActionParam HatchBeastEggs(Call& call)
{
    constexpr int kMost = 10;
    Player& player = call.Who();
    const int egg = call.Int("type"), count = call.Int("count");
    Require((egg == Beasts::kCommonEgg || egg == Beasts::kSuperEgg) && (count == 1 || count == kMost));
    Rewards::Take(player, { { Beasts::TicketOf(egg), count } });
    ActionParam::List awards;
    for (int i = 0; i < count; ++i) {
        const Ints& award = DrawBeastEgg(player, egg).award;
        const DataItem& item = Need(Rules::Find<TableItem>(award[0]));
        // Must be asked before Give, which adds the beast to the den. Within ten eggs, the second
        // copy of a new beast therefore counts as known.
        const bool known = item.itemtype == Beasts::kWholeItem && player.State<BeastDen>().beasts.contains(item.itemId);
        const Rewards::Items goods = Rewards::FromTable({ award });
        Rewards::Give(player, goods);
        awards.push_back(
            { { "itemId", award[0] }, { "itemCount", goods.Get(award[0]) }, { "extraParam", known ? 1 : 0 } });
    }
    player.Push(2681, { { "score", static_cast<int>(player.Add("lotteryScore", count * egg)) } });
    player.Did(Deeds::kBeastDrawn, count, egg);
    return { { "Children_1", awards } };
}

/// Three beasts, and pieces of most. The first has all its stars and fights; the others are idle.
void GiveVeteranBeasts(Player& player)
{
    constexpr size_t kOwned = 3, kWithPieces = 5;
    constexpr int kPieces = 45;
    const auto kinds = Rules::Rows<TableBeastDetail>();
    for (size_t i = 0; i < std::min(kWithPieces, kinds.size()); ++i) {
        const int typeId = static_cast<int>(kinds[i].typeId);
        Rewards::Give(player, { { Beasts::PieceOf(typeId), kPieces } });
        if (i < kOwned) {
            player.State<BeastDen>().beasts[typeId].star
                = i == 0 ? static_cast<int>(Rules::Rows<TableBeastStar>().size()) : 0;
        }
    }
    BeastDen::Beast& first = player.State<BeastDen>().beasts.begin()->second;
    first.status = Beasts::kInBattle;
    first.slot = Beasts::kLeadSlot;
    PushBeasts(player);
}

}

void AddBeastAnswers(Answers& answers)
{
    answers.Add(2676, PlaceBeast);
    answers.Add(2677, LevelBeast);
    answers.Add(2678, StarBeast);
    answers.Add(2679, MakeBeast);
    answers.Add(2680, ExchangeBeastPieces);
    answers.Add(2681, TakeBeastScoreAward);
    answers.Add(2682, HatchBeastEggs);
    answers.goodsOfType[Beasts::kWholeItem] = { GiveBeast };
    answers.goodsOfType[Beasts::kPieceItem] = Rewards::Stacked();
    answers.onVeteran += GiveVeteranBeasts;
    answers.onTell += [](Player& player) {
        PushBeasts(player);
        player.Push(2681, { { "score", player.Int("lotteryScore") } });
    };
}
