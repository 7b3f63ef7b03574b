/*
 * Keeps finished battles on the device, one text file for each numbered slot, and serves the lists
 * of records in memory. Saving and loading run through the same walk over the fields, so a line is
 * read back in the order in which it was written. Two preferences, a count and the next index,
 * turn the slots into a ring that overwrites its oldest entry when full. At start-up the stored
 * slots are loaded into `player_records`, which holds a limited number of them and is sorted by
 * time when it is asked for.
 */
#include "core/player/PlayerBattle.h"
#include "core/player/RecordData.h"
#include "core/player/StoredText.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "settings/BattleSettings.h"

namespace {

// `^` parts the fields and the line break ends the record. Text fields are escaped for both, or a
// name with `^` in it would shift the fields behind it.
constexpr std::string_view kRecordSeparators = "^\n";

// Slot 3 lies in `Replays/local_rep_3` below the data root.
std::string SlotPath(int slot) { return Format("{0}/Replays/local_rep_{1}", Files::DataRoot(), slot); }

/// Hands the fields of a record to `visit` in the order in which they are stored.
template <class Record, class Visit> void VisitStored(Record& record, Visit visit)
{
    // The position in this list is the file format. A new field belongs at the end, and `kFields`
    // grows with it; moving or removing one makes stored files read wrongly.
    visit(record.battle_name);
    visit(record.battle_key);
    visit(record.left_role_name);
    visit(record.right_role_name);
    visit(record.nleft_score);
    visit(record.nright_score);
    visit(record.bLeftWin);
    visit(record.left_icon);
    visit(record.right_icon);
    visit(record.str_replayData);
    visit(record.left_animals);
    visit(record.right_animals);
    visit(record.battleTime);
    visit(record.watchTimes);
    visit(record.left_head_id);
    visit(record.right_head_id);
    visit(record.left_total_rank);
    visit(record.right_total_rank);
    visit(record.left_formation_power);
    visit(record.right_formation_power);
    visit(record.battle_type);
    visit(record.left_userid);
    visit(record.right_userid);
    visit(record.left_guildIcon);
    visit(record.right_guildIcon);
    visit(record.left_guildName);
    visit(record.right_guildName);
    visit(record.aiAbilityID);
    visit(record.aiAbilityRate);
    visit(record.aiAttackCOE);
    visit(record.left_animalInfo);
    visit(record.right_animalInfo);
    visit(record.left_hitReport);
    visit(record.right_hitReport);
}

// Counted from 0, the strict fields run from `battle_name` to `right_total_rank`, which is number
// 17.
constexpr size_t kStrictUntil = 18; // earlier fields must be right, or the record can't be used
// With 34 fields in all, the four from `left_animalInfo` on may be missing.
constexpr size_t kNeeded = 30; // older files lack the last fields

/// Reads the pieces of a stored line into the fields, one after the other.
class StoredReader {
public:
    // The pieces are views into `line`, so its text must outlive the reader.
    explicit StoredReader(std::string_view line)
        : _pieces(Text::SplitViews(line, '^'))
    {
        // An empty or missing file ends here too, since it gives far fewer than 30 pieces.
        if (_pieces.size() < kNeeded) {
            throw std::invalid_argument("The record is cut off");
        }
        // Pads a shorter line with empty pieces and drops surplus ones, so that `_next` stays in
        // range for the 34 visits.
        _pieces.resize(kFields);
    }
    // Being no template, this overload wins for strings; other field types go to the one below.
    void operator()(std::string& field) { field = StoredText::Unescape(_pieces[_next++], kRecordSeparators); }
    template <class Number> void operator()(Number& field)
    {
        const auto number = ParseNumber<Number>(_pieces[_next]);
        // `value()` throws when a strict field is no number, which gives up the whole record. From
        // field 18 on such a piece just becomes 0.
        field = _next < kStrictUntil ? number.value() : number.value_or(0);
        ++_next;
    }

private:
    static constexpr size_t kFields = 34;

    std::vector<std::string_view> _pieces;
    size_t _next = 0;
};

}

void PlayerBattle::RecordData::SaveToPlayerPrefab() const
{
    const int count = Preferences::GetInt("local_rep_count");
    const int index = Preferences::GetInt("local_rep_index");
    // The stored index is the slot to write next. With a limit of 3, saves go to slots 0, 1, 2 and
    // then 0 again, because an index of 3 wraps. A negative one counts as 0.
    const int slot = index >= GameDefines::MAX_LOCAL_RECORD_COUNT ? 0 : std::max(index, 0);

    std::vector<std::string> pieces;
    VisitStored(*this, [&](const auto& field) {
        // Numbers can't contain a separator, so only strings need escaping.
        if constexpr (std::is_same_v<decltype(field), const std::string&>) {
            pieces.push_back(StoredText::Escape(field, kRecordSeparators));
        } else {
            pieces.push_back(ToText(field));
        }
    });
    // The preferences change only after the write has succeeded. After a failure the next save
    // tries the same slot again.
    if (!Files::Write(SlotPath(slot), Text::Join(pieces, "^") + "\n")) {
        return; // the slot keeps its former record
    }
    // The count stops at the limit, while the index keeps going round.
    Preferences::SetInt("local_rep_count", std::min(count + 1, GameDefines::MAX_LOCAL_RECORD_COUNT));
    Preferences::SetInt("local_rep_index", slot + 1);
}

void PlayerBattle::RecordData::InitLocal(int slot)
{
    try {
        // `text` is a local of its own because the reader's views point into it. Without a line
        // break `find` gives `npos`, and the whole text is taken.
        const std::string text = Files::ReadText(SlotPath(slot)).value_or("");
        VisitStored(*this, StoredReader(std::string_view(text).substr(0, text.find('\n'))));
    } catch (const std::exception&) {
        // An empty key marks the record as unusable for `InitAllLocalReps`. Fields read before the
        // failure keep their values, so check the key first.
        battle_key.clear();
    }
}

void PlayerBattle::InitAllLocalReps()
{
    // Limits a stored count that is larger than the number of slots in use.
    const int count = std::min(Preferences::GetInt("local_rep_count"), GameDefines::MAX_LOCAL_RECORD_COUNT);
    for (int slot = 0; slot < count; ++slot) {
        auto record = MakePtr<RecordData>();
        record->InitLocal(slot);
        if (!record->battle_key.empty()) {
            UpdateOneRecord(record);
        }
    }
    if (!Preferences::HasKey("local_rep_count")) {
        Preferences::SetInt("local_rep_count", 0);
    }
    // Earlier versions kept the records among the preferences.
    constexpr int kFormerSlots = 20;
    for (int slot = 0; slot < kFormerSlots; ++slot) {
        // These keys end in a number, so the count and the index of the present format aren't
        // touched.
        Preferences::DeleteKey(Format("local_rep_{0}", slot));
    }
}

void PlayerBattle::UpdateOneRecord(const Ptr<RecordData>& record)
{
    if (player_records.size() >= GameDefines::MAX_LOCAL_RECORD_COUNT) {
        // The oldest needn't be the first: showing them sorts them, and the stored slots go round.
        player_records.erase(
            std::ranges::min_element(player_records, {}, [](const auto& each) { return each->battleTime; }));
    }
    // Makes no check for a record with the same key.
    player_records.push_back(record);
}

void PlayerBattle::ReverseWorldRecords() { std::reverse(server_records.begin(), server_records.end()); }

const std::vector<Ptr<PlayerBattle::RecordData>>& PlayerBattle::GetPlayerRecords()
{
    // Sorts the member itself, so the order stays for later callers. Times 5, 9 and 7 become 9, 7
    // and 5; equal times keep their order.
    std::stable_sort(player_records.begin(), player_records.end(),
        [](const auto& a, const auto& b) { return a->battleTime > b->battleTime; });
    return player_records;
}

Ptr<PlayerBattle::RecordData> PlayerBattle::GetPlayerRecord(std::string_view battle_key) const
{
    // Returns the first match, or null when no record has the key.
    for (const auto& record : player_records) {
        if (record->battle_key == battle_key) {
            return record;
        }
    }
    return nullptr;
}
