/*
 * Keeps the duel recordings that players have shared and serves them to everybody in the realm.
 * Sharing builds a list entry from the request and stores it with the packed recording in the
 * realm's SharedReplays. Listing sends the entries alone, and watching finds one recording by its
 * battle_key, counts the view and sends it with its names put into the watcher's language. The
 * stored recording stays as it was shared, because the rewording is done on a copy.
 */
#include "families/DuelReplayAnswers.h"
#include "engine/storage/Gzip.h"
#include "standin/Answers.h"
#include "standin/Rules.h"
#include "standin/social/chat/Sayings.h"
#include "tables/social/WordTables.h"

namespace {

constexpr size_t kKeptReplays = 20;
// Times 32, this is also the limit for unpacking in InWordsOf: 8 MiB.
constexpr size_t kLongestReplay = 256 << 10; // packed, some 80 turns. All that are kept are saved with each request
constexpr size_t kLongestLine = 256;

struct SharedReplays {
    struct Replay {
        // A new field has to be handed over here too, or the keeper never gets it.
        void Keep(Keeper& keep) { keep(listed, packed, watched); }

        ActionParam listed;
        std::string packed;
        int watched = 0;
    };

    static constexpr auto kSavedAs = "replays";
    void Keep(Keeper& keep) { keep(all); }

    // The result points into `all`, so don't hold it across a push or an erase.
    Maybe<Replay> Find(std::string_view key)
    {
        const auto found = std::ranges::find_if(
            all, [=](const Replay& replay) { return replay.listed.Get<std::string>("battle_key") == key; });
        return found == all.end() ? nullptr : &*found;
    }

    std::vector<Replay> all; // the oldest first
};

/// The client sends no heads: the server knows them.
ActionParam ListedAs(Call& call)
{
    // The time is the server's at the moment of sharing. The ranks change their names here:
    // left_total_rank is listed as left_rank.
    ActionParam listed { { "battle_time", ServerTime::Now().Ticks() }, { "left_rank", call.Int("left_total_rank") },
        { "right_rank", call.Int("right_total_rank") } };
    for (const std::string name : { "battle_name", "battle_key", "left_name", "right_name", "left_animals",
             "right_animals", "left_guildName", "right_guildName" }) {
        listed.Set(name, call.Text(name, kLongestLine));
    }
    for (const std::string name : { "battle_type", "left_score", "right_score", "left_win", "left_head_id",
             "right_head_id", "left_formation_power", "right_formation_power", "left_userid", "right_userid",
             "left_guildIcon", "right_guildIcon", "aiAbilityID", "aiAbilityRateX10000", "aiAttackCOEX10000" }) {
        listed.Set(name, call.Int(name));
    }
    for (const std::string side : { "left", "right" }) {
        const Maybe<Player> player = call.realm.Find(call.Int(side + "_userid"));
        const auto stranger = Rules::First<TableServerNames>([&](const DataServerNames& row) {
            return Sayings::Reads(row.name, listed.Get<std::string>(side + "_name"));
        });
        // A known player shows his own icon, a name from the server's table that table's icon, and
        // anybody else the sheep.
        listed.Set(side + "_icon", player ? player->Icon() : stranger ? stranger->icon : "portrait-sheep");
        if (player && Sayings::Reads(player->Name(), listed.Get<std::string>(side + "_name"))) {
            listed.Set(side + "_name", player->Name()); // which others may read in their own language
        }
    }
    return listed;
}

/// Only who has fought in a duel may share it.
ActionParam Share(Call& call)
{
    const int own = call.Who().id;
    SharedReplays::Replay replay { ListedAs(call), call.Text("str_replay", kLongestReplay) };
    // Both an empty recording and a sender who is on neither side get -1, and nothing is stored.
    if (replay.packed.empty() || (call.Int("left_userid") != own && call.Int("right_userid") != own)) {
        return { { "share_successed", -1 } };
    }
    SharedReplays& shared = call.realm.State<SharedReplays>();
    // A duel shared twice is kept once, with its views, and the second request still hears of
    // success.
    if (!shared.Find(call.Text("battle_key"))) {
        shared.all.push_back(std::move(replay));
    }
    // One request adds at most one, so a single erase is enough: the 21st pushes out the first.
    if (shared.all.size() > kKeptReplays) {
        shared.all.erase(shared.all.begin());
    }
    return { { "share_successed", 1 } };
}

ActionParam ListReplays(Call& call)
{
    constexpr int kWorld = 1;
    ActionParam::List records;
    // Other types get an empty list with their own record_type.
    if (call.Int("record_type") == kWorld) {
        for (const SharedReplays::Replay& replay : call.realm.State<SharedReplays>().all) {
            records.emplace_back(replay.listed).Set("watched_time", replay.watched);
        }
    }
    return { { "record_type", call.Int("record_type") }, { "Children_1", records } };
}

/// Names and guilds that the server has made up read in the language of whoever watches; a person's name stays.
std::string InWordsOf(const Player& reader, const std::string& packed)
{
    // Counted from 0 between commas. The right guild's 15 is the highest, so the one size check
    // below, for at least 16 parts, covers the other places too.
    constexpr struct {
        size_t name, player, guild; // places in the first part
    } kSides[] = { { 1, 10, 14 }, { 4, 11, 15 } };
    const auto plain = Gzip::Inflate(Text::FromBase64(packed), kLongestReplay * 32);
    if (!plain) {
        return packed;
    }
    const std::string_view text = AsText(*plain);
    // Without a '$' the whole text is the first part. Otherwise the '$' and what follows are put
    // back untouched.
    const size_t end = std::min(text.find('$'), text.size());
    std::vector<std::string> heads = Text::Split(text.substr(0, end), ",");
    if (heads.size() <= kSides[1].guild) {
        return packed;
    }
    for (const auto& side : kSides) {
        heads[side.guild] = Sayings::Wording(reader, heads[side.guild]);
        const Maybe<Player> player = reader.realm.Find(ParseNumber<int>(heads[side.player]).value_or(0));
        if (player && !player->IsInvented()) {
            continue;
        }
        std::string& name = heads[side.name]; // "Name <Province>", "<Province> Name"
        // "Ada <North>" gives from 0 and length 3, "<North> Ada" gives from 8 up to the end; both
        // pick out "Ada". A name without a province is taken whole.
        const size_t behind = name.find(" <"), before = name.find("> ");
        const size_t from = before == std::string::npos ? 0 : before + 2;
        const size_t length = behind == std::string::npos ? std::string::npos : behind;
        name.replace(from, length, Sayings::Wording(reader, name.substr(from, length)));
    }
    return Text::ToBase64(Gzip::Deflate(AsBytes(Text::Join(heads, ",") + std::string(text.substr(end)))));
}

ActionParam Watch(Call& call)
{
    const Maybe<SharedReplays::Replay> replay = call.realm.State<SharedReplays>().Find(call.Text("battle_key"));
    if (replay) {
        ++replay->watched;
    }
    return { { "battle_data", replay ? InWordsOf(call.Who(), replay->packed) : "" }, // later ones have taken its place
        { "record_type", call.Int("record_type") } };
}

}

void AddDuelReplayAnswers(Answers& answers)
{
    answers.Add(2026, Share);
    answers.Add(2027, ListReplays);
    answers.Add(2028, Watch);
}
