/*
 * Runs the opening lessons for a player, from his first setup to the end or the skipping of the
 * tutorial. Finished guides stand in the player's text "newbeeStr", while chest states, gifts and
 * the first won duel are in TutorialProgress; IsInTutorial joins both and decides which requests
 * are treated as lessons. A lesson chest is first marked won by SettleLesson and then paid by
 * TakeLessonChest, and SkipOpening settles whatever is still open. AddTutorialAnswers ties these
 * steps to message numbers and player events.
 */
#include "families/TutorialAnswers.h"
#include "engine/storage/Variables.h"
#include "features/collections/beasts/BeastRecords.h"
#include "settings/Animals.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/room/Units.h"
#include "standin/shops/stores/ShopChests.h"
#include "standin/social/chat/Mail.h"
#include "standin/social/chat/Sayings.h"
#include "standin/versus/duel/Duels.h"
#include "tables/missions/TutorialTables.h"

namespace {

// Finishing this guide ends the tutorial in IsInTutorial, and BeginWithoutTutorial marks the
// guides from this number upwards as finished.
constexpr int kLastForcedGuide = 1500;
// The first is handed out as an amount, the second is a total to fill up to: a player with 120
// experience gets the missing 50.
constexpr int kLevelTwo = 70, kLevelThree = 170; // experience
constexpr char kSkipped[] = "CancelReconnect";
// These numbers go to the client in "tutorialAward" and are kept with the player, so their order
// has to stay.
enum LessonChest { kNotWon, kWon, kTaken };

struct TutorialProgress {
    static constexpr auto kSavedAs = "tutorial";
    void Keep(Keeper& keep) { keep(beginner, chests, gifts, wonDuel); }
    bool beginner = false; // he began with the tutorial
    // The chest at index i belongs to guide 500 + 200 * i, so the four await guides 500, 700, 900
    // and 1100. SaveLessonChests reads exactly these four places.
    std::vector<int> chests = std::vector<int>(4, kNotWon);
    std::set<int> gifts; // the guides whose gift he has
    // Also set by a win that brings no experience because he already has enough.
    bool wonDuel = false;
};

// The semicolons around both texts keep guide 500 from being found inside 1500. An extra semicolon
// at the start of the list does no harm.
bool HasFinishedGuide(const Player& player, int guide)
{
    return Text::Contains(";" + player.Text("newbeeStr") + ";", Format(";{0};", guide));
}

bool IsInTutorial(Player& player)
{
    return player.State<TutorialProgress>().beginner && player.Int(kSkipped) == 0
        && !HasFinishedGuide(player, kLastForcedGuide);
}

// Writes the states as a text such as "2,1,0,0" and returns it for the message being built. Call
// it after each change of the vector, or the player's value and the vector drift apart.
std::string SaveLessonChests(Player& player)
{
    const std::vector<int>& chests = player.State<TutorialProgress>().chests;
    player.Set("tutorialAward", Format("{0},{1},{2},{3}", chests[0], chests[1], chests[2], chests[3]));
    return player.Text("tutorialAward");
}

/// A sheep and a shiba on plain boards, and nothing in the yard.
void BeginWithTutorial(Player& player)
{
    constexpr int kSheep = Animals::Type(Species::Sheep), kShiba = Animals::Type(Species::Shiba);
    // Removes the records of other types but adds none, so a wanted unit stays only if the player
    // already has it.
    const auto keepOnly = [&](std::string_view list, std::initializer_list<int> types) {
        std::erase_if(player.Records(list),
            [&](const ActionParam& unit) { return std::ranges::count(types, NumberOf(unit, "typeId")) == 0; });
    };
    keepOnly(Units::kAnimals, { kSheep, kShiba });
    keepOnly(Units::kBoards, { Units::kPlainBoard });
    std::vector<std::string> boards;
    const auto entry = [](int place, int type) {
        return R"({"PosID":)" + ToText(place) + R"(,"TypeID":)" + ToText(type) + R"(,"Level":1,"Star":0})";
    };
    // Each board place gets a plain board; the sheep then stands at place 2 and the shiba at place
    // 12.
    for (const int place : Units::kBoardPlaces) {
        boards.push_back(entry(place, Units::kPlainBoard));
    }
    player.Set("formation_info_str1",
        R"({"formationID":1,"boardList":[)" + Text::Join(boards, ",") + R"(],"actorList":[)" + entry(2, kSheep) + ","
            + entry(12, kShiba) + "]}");
    // The name is set to the player's number, by which SkipOpening later sees that he has not
    // chosen one. BarePower is asked after the units and the formation were cut down, so it sees
    // the reduced team.
    player.SetAll({ { "player_name", ToText(player.id) }, { "newbeeStr", "" }, { "chest_time_data_str", "0,0,0,0" },
        { "chest_id_data_str", "0,0,0,0" }, { "formation_unlock_str", "1" },
        { "maxPower", Units::BarePower(player) } });
    // From here on IsInTutorial can be true; the emptied "newbeeStr" leaves no guide finished.
    player.State<TutorialProgress>().beginner = true;
    SaveLessonChests(player);
}

/// No guide and no comic holds him up.
void BeginWithoutTutorial(Player& player)
{
    std::string finished = player.Text("newbeeStr");
    std::set<int> guides;
    // Several rows can share a bigIndex, so the set lets each guide be appended once: rows 1500,
    // 1500 and 1600 add ";1500;1600".
    for (const DataNewbee2& step : Rules::Rows<TableNewbee2>()) {
        if (step.bigIndex >= kLastForcedGuide && !HasFinishedGuide(player, step.bigIndex)
            && guides.insert(step.bigIndex).second) {
            finished += Format(";{0}", step.bigIndex);
        }
    }
    const std::string flags = player.Text("newbeeFlagBit"), chapterComics = "10;11;12";
    player.SetAll({ { "newbeeStr", finished }, { kSkipped, 1 },
        { "newbeeFlagBit", flags.empty() ? chapterComics : flags + ";" + chapterComics } });
}

/// The client reports a lesson's guide when its fight begins.
ActionParam SettleLesson(Call& call)
{
    constexpr int kFirstFight = 500, kSpacing = 200;
    Player& player = call.Who();
    std::vector<int>& chests = player.State<TutorialProgress>().chests;
    // The first chest not yet taken is the one in play. With states 2,1,0,0 that is index 1, so a
    // won chest has to be taken before the next can be won.
    const auto open = std::ranges::find_if(chests, [](int chest) { return chest != kTaken; });
    if (call.Int("battle_result") > 0 && open != chests.end()
        && HasFinishedGuide(player, kFirstFight + kSpacing * static_cast<int>(open - chests.begin()))) {
        // The exchange marks the chest and tells whether it was won before, so reporting the last
        // fight twice gives the experience once.
        if (std::exchange(*open, kWon) != kWon && open + 1 == chests.end()) {
            Rewards::Give(player, { { Rewards::kExperience, kLevelTwo } }); // whoever passes the exam has grown
        }
    }
    // A lost fight gets the same reply, with the chest states unchanged.
    ActionParam reply = Duels::Standing(player, {});
    reply.Set("tutorial_str", SaveLessonChests(player));
    return reply;
}

/// Each holds what the guide after it hangs up or raises.
Rewards::Items ContentsOfLessonChest(size_t index)
{
    constexpr int kCat = Animals::Item(Species::Cat), kHamster = Animals::Item(Species::Hamster), kHempBoard = 40022;
    const Rewards::Items contents[] = { { { kCat, 1 }, { Rewards::kGold, 200 } },
        { { kHamster, 1 }, { Rewards::kGold, 300 } }, { { kHempBoard, 1 }, { kCat, 4 }, { Rewards::kGold, 500 } },
        { { Rewards::kPaidDiamonds, 100 }, { Rewards::kGold, 1000 } } };
    // The index must be below 4. TakeLessonChest checks it, and SkipOpening counts along the chest
    // vector.
    return contents[index];
}

ActionParam TakeLessonChest(Call& call)
{
    Player& player = call.Who();
    std::vector<int>& chests = player.State<TutorialProgress>().chests;
    // A negative index becomes a huge number in this cast and so fails the bound below.
    const auto index = static_cast<size_t>(call.Int("index"));
    Require(index < chests.size() && chests[index] == kWon);
    // Marked before the contents are handed over, so a repeated request finds no won chest.
    chests[index] = kTaken;
    player.Push(2432, { { "awards", SaveLessonChests(player) } });
    Rewards::Present(call, ContentsOfLessonChest(index));
    return {};
}

// True between the last lesson's guide and the first elephant. The chest itself contains an
// elephant, so opening it closes this condition.
bool AwaitsFirstShopChest(Call& call)
{
    constexpr int kLastLesson = 1100;
    Player& player = call.Who();
    return IsInTutorial(player) && HasFinishedGuide(player, kLastLesson)
        && !Units::Find(player, Units::Animal, Animals::Type(Species::Elephant));
}

constexpr int kFirstShopGold = 500;
// Keyed by animal type, as the client's list wants it; whoever gives these away must first turn
// the type into its item.
const Rewards::Items& AnimalsOfFirstShopChest()
{
    static const Rewards::Items animals
        = { { Animals::Type(Species::Sheep), 4 }, { Animals::Type(Species::Elephant), 1 } };
    return animals;
}

/// It is free, and the elephant is in it.
ActionParam OpenFirstShopChest(Call& call)
{
    const Rewards::Items& animals = AnimalsOfFirstShopChest();
    for (const auto& [type, count] : animals) {
        Rewards::Give(call.Who(), { { Animals::Item(Animals::Of(type)), count } });
    }
    Rewards::Give(call.Who(), { { Rewards::kGold, kFirstShopGold } });
    ShopChests::Count(call.Who(), call.Int("id"));
    call.PushAfter(2130,
        { { "Children_1", Rewards::Listed(animals, "animal_type_id", "animal_count") }, { "money", kFirstShopGold },
            { "awardRate", 1 }, { "chestID", call.Int("id") } });
    return { { "ChestSumUseDiamond", call.Who().Int("chestTotalUseRmbDiamond") } };
}

/// Whoever skips the opening has at once the friends and the experience that it would still have brought him. The money
/// comes in a letter.
ActionParam SkipOpening(Call& call)
{
    Player& player = call.Who();
    // Gold and paid diamonds go into the letter, the rest is presented at once. Equal items add
    // up: skipping before any chest is won or the shop chest opened makes 5 cats and 2500 gold.
    Rewards::Items owed, money;
    const auto add = [&](const Rewards::Items& items) {
        for (const auto& [item, count] : items) {
            (item == Rewards::kGold || item == Rewards::kPaidDiamonds ? money : owed)[item] += count;
        }
    };
    // This must be asked before the skip flag is set below, since the flag ends the tutorial. A
    // second skip therefore owes nothing and sends no letter.
    if (IsInTutorial(player)) {
        std::vector<int>& chests = player.State<TutorialProgress>().chests;
        // If the last chest is already won, SettleLesson has given this experience.
        if (chests.back() == kNotWon) {
            add({ { Rewards::kExperience, kLevelTwo } });
        }
        for (size_t index = 0; index < chests.size(); ++index) {
            // Chests that were won but not taken are paid here too; those already taken are passed
            // over.
            if (std::exchange(chests[index], kTaken) != kTaken) {
                add(ContentsOfLessonChest(index));
            }
        }
        // Without an elephant he has not opened the first shop chest, so its animals and gold are
        // owed as well.
        if (!Units::Find(player, Units::Animal, Animals::Type(Species::Elephant))) {
            for (const auto& [type, count] : AnimalsOfFirstShopChest()) {
                add({ { Animals::Item(Animals::Of(type)), count } });
            }
            add({ { Rewards::kGold, kFirstShopGold } });
        }
        player.Push(2432, { { "awards", SaveLessonChests(player) } });
        Rewards::Present(call, owed);
    }
    if (!money.Empty()) {
        Mail::Send(player, { .title = "教学礼物", .text = "没上的课不用补，课后的礼物都在这里。", .items = money });
    }
    if (player.Name() == ToText(player.id)) { // he wasn't asked yet
        player.Set("player_name", Sayings::FirstName(player));
        player.Push(2009, { { "role_name", player.Name() }, { "success", 1 } });
    }
    player.Set(kSkipped, 1);
    return {};
}

/// What a guide lets the player try out, once.
ActionParam GiveGuideGift(Call& call)
{
    constexpr int kMagicCoin = 81127, kHeroTicket = 81131, kWishCrystal = 81144;
    const std::map<int, Rewards::Items> gifts = { { 2800, { { kMagicCoin, 10 } } }, { 6600, { { kHeroTicket, 1 } } },
        { 7500, { { Beasts::TicketOf(Beasts::kCommonEgg), 1 } } }, { 7800, { { kWishCrystal, 1 } } } };
    const auto gift = gifts.find(call.Int("guideId"));
    // Known guides alone reach the insert, so other numbers from the client don't fill the set.
    // The insert succeeds once for each guide, which makes the gift unique.
    if (gift != gifts.end() && call.Who().State<TutorialProgress>().gifts.insert(gift->first).second) {
        Rewards::Give(call.Who(), gift->second);
    }
    return {};
}

/// The first quick or ranked duel that somebody wins brings him to the level at which the adventure is shown to him.
void RewardFirstDuel(Player& player, int times, int type)
{
    TutorialProgress& progress = player.State<TutorialProgress>();
    const bool found = type == static_cast<int>(GameType::Relex) || type == static_cast<int>(GameType::Rank);
    const int missing = kLevelThree - player.Int("exp");
    // The order of the tests matters: a lost duel or one of another type leaves wonDuel untouched,
    // while the first fitting win uses it up even if no experience is missing.
    if (times > 0 && found && !std::exchange(progress.wonDuel, true) && missing > 0) {
        Rewards::Give(player, { { Rewards::kExperience, missing } });
    }
}

}

void AddTutorialAnswers(Answers& answers)
{
    // The account setting is read once, when the answers are added, and then holds for each new
    // player.
    answers.onNewPlayer += [beginners = Variables::GetText("account") == "beginner"](Player& player) {
        if (!player.IsInvented()) {
            beginners ? BeginWithTutorial(player) : BeginWithoutTutorial(player);
        }
    };
    answers.Add(2073, [](Call& call) -> ActionParam {
        const int id = call.Int("id");
        // Guides beyond the forced ones are answered with 0, as are finished ones and those of
        // players outside the tutorial.
        const bool shows = IsInTutorial(call.Who()) && id <= kLastForcedGuide && !HasFinishedGuide(call.Who(), id);
        return { { "isShow", shows ? 1 : 0 }, { "id", id } };
    });
    answers.Add(2459, SkipOpening);
    // Fights with a battle key are no lessons and don't come to SettleLesson.
    answers.AddWhen(
        1005, [](Call& call) { return IsInTutorial(call.Who()) && call.Text("battle_key").empty(); }, SettleLesson);
    answers.Add(2433, TakeLessonChest);
    answers.AddWhen(2133, AwaitsFirstShopChest, OpenFirstShopChest);
    answers.Add(2614, GiveGuideGift);
    answers.OnDeed(Deeds::kDuelWon) += RewardFirstDuel;
}
