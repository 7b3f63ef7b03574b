/*
 * Packs a whole battle into one text and restores it. Parts are joined by "$": the header, both
 * formations, the special types, the replay key, the game type and then one part per turn. The
 * header is split further by "," and a turn by "%", while the shots and states inside a turn pass
 * through as ready-made strings. Both directions work on the shared state in PlayerBattle and
 * GameConfige, so reading a replay overwrites the battle held there. The packing functions at the
 * end know nothing of this format.
 */
#include "core/player/FormationData.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerProfile.h"
#include "core/player/RecordData.h"
#include "engine/storage/Gzip.h"
#include "engine/storage/Preferences.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "util/ValueReader.h"
#include "util/battle/BattleSync.h"
#include "util/room/FormationJson.h"

#include <algorithm>

namespace {

constexpr int kShots = 1; // what a turn's texts tell
constexpr int kStates = 2;

/// What separates the parts of a replay can't stand in a name.
std::string Plain(std::string name)
{
    std::replace_if(name.begin(), name.end(), [](char c) { return c == ',' || c == '$'; }, ' ');
    return name;
}

// ReadHeader takes these fields by position alone, so the order here is the format, and a new
// field can only go at the end if stored replays are to stay readable.
std::string Header()
{
    const PlayerBattle& player = PlayerBattle::Instance();
    const std::string fields[] = { Plain(player._leftIcon), Plain(player._leftName), player._leftScore,
        Plain(player._rightIcon), Plain(player._rightName), player._rightScore, ToText(player._leftheadframeID),
        ToText(player._rightheadframeID), ToText(player._leftLevel), ToText(player._rightLevel),
        ToText(player._leftUserID), ToText(player._rightUserID), player._leftGuildIcon, player._rightGuildIcon,
        Plain(player._leftGuildName), Plain(player._rightGuildName), ToText(GameConfige::AIAbilityDataID),
        ToText(GameConfige::AIAbilityRate), ToText(GameConfige::AI_ATTACK_COE) };
    return Text::Join(fields, ",");
}

/// An opponent that the program plays never shows a score far above the player's.
void CapScore(std::string& score, std::string_view playerScore)
{
    // If either score isn't a number, the shown one stays as it is.
    const auto shown = ParseNumber<int>(score);
    const auto own = ParseNumber<int>(playerScore);
    if (shown && own) {
        // With 1000 points for the player, 1500 is shown as 1200, while 1100 stays.
        score = ToText(std::min(*shown, ToInt(static_cast<float>(*own) * 1.2f)));
    }
}

void ReadHeader(std::string_view text)
{
    PlayerBattle& player = PlayerBattle::Instance();
    ValueReader reader(text, ',');
    // The lists of pointers in this function repeat the order of Header, switching between text
    // and numbers where it does.
    for (std::string* field : { &player._leftIcon, &player._leftName, &player._leftScore, &player._rightIcon,
             &player._rightName, &player._rightScore }) {
        *field = reader.ReadText();
    }
    for (int* field : { &player._leftheadframeID, &player._rightheadframeID, &player._leftLevel, &player._rightLevel,
             &player._leftUserID, &player._rightUserID }) {
        *field = reader.ReadInt();
    }
    for (std::string* field :
        { &player._leftGuildIcon, &player._rightGuildIcon, &player._leftGuildName, &player._rightGuildName }) {
        *field = reader.ReadText();
    }
    for (int* field :
        { &player._leftClothesId, &player._rightClothesId, &player._leftTitleId, &player._rightTitleId }) {
        *field = 0; // none is written, and the last fight's aren't theirs
    }
    GameConfige::AIAbilityDataID = reader.ReadInt();
    GameConfige::AIAbilityRate = reader.ReadFloat();
    GameConfige::AI_ATTACK_COE = reader.AtEnd() ? 1 : reader.ReadFloat(); // older ones end before it
    // Needs the scores and both user IDs, so it comes after the fields are read. Nothing is capped
    // if the player took no part in the battle or the other side is a real player.
    if (PlayerProfile::Instance().ID == player._leftUserID && !GameDefines::IsRealPlayer(player._rightUserID)) {
        CapScore(player._rightScore, player._leftScore);
    } else if (PlayerProfile::Instance().ID == player._rightUserID && !GameDefines::IsRealPlayer(player._leftUserID)) {
        CapScore(player._leftScore, player._rightScore);
    }
}

// "0" stands for an empty list, and ReadSpecialTypes knows it as that.
std::string SpecialTypes()
{
    std::vector<std::string> types;
    for (const SpecialGameType type : GameConfige::_specialTypeList) {
        types.push_back(ToText(type));
    }
    return types.empty() ? "0" : Text::Join(types, ",");
}

// Appends to the list, so the caller has to clear it first, as ReadReplayData does.
void ReadSpecialTypes(std::string_view text)
{
    if (text == "0") {
        return;
    }
    for (ValueReader reader(text, ','); !reader.AtEnd();) {
        GameConfige::_specialTypeList.push_back(static_cast<SpecialGameType>(reader.ReadInt()));
    }
}

/// "turn%1%shots%2%states"; what the turn doesn't have is "0%".
std::string TurnText(int turn, const Dict<int, std::string>& texts)
{
    // Turn 3 with the shots "a" and no states becomes "3%1%a%0%". Both kinds always take up a
    // pair, which lets ReadTurn count on two.
    std::string text = ToText(turn);
    for (const int kind : { kShots, kStates }) {
        const auto found = texts.Find(kind);
        text += found ? Format("%{0}%{1}", kind, *found) : "%0%";
    }
    return text;
}

// Splits at each "%", so the texts of a turn must be written with a separator other than "%" or
// the "$" between parts.
void ReadTurn(std::string_view text)
{
    auto& turns = PlayerBattle::Instance()._rePlayBattleDataDic;
    ValueReader reader(text, '%');
    // Creates the turn if it is new, so a turn with neither shots nor states is still kept.
    auto& texts = turns[reader.ReadInt()];
    for (int i = 0; i < 2; ++i) {
        const int kind = reader.ReadInt();
        // After a closing "0%" the text may already be at its end, which then counts as an empty
        // value.
        const std::string_view value = reader.AtEnd() ? std::string_view() : reader.ReadText();
        // The entry may come from an earlier part with the same turn number. Refusing it keeps a
        // damaged text from mixing two turns.
        if (kind != 0 && texts.Contains(kind)) {
            throw std::invalid_argument("a turn comes twice");
        }
        if (kind != 0) {
            texts.Set(kind, std::string(value));
        }
    }
}

}

// Both formations must be set, as they are dereferenced without a check.
void Util::RecodeReplayData()
{
    const PlayerBattle& player = PlayerBattle::Instance();
    std::vector<std::string> parts
        = { Header(), GetFormationToJson(*player._leftFormation), GetFormationToJson(*player._rightFormation),
              SpecialTypes(), player._rePlayKey, ToText(GameConfige::_gameType) };
    for (const auto& [turn, texts] : player._rePlayBattleDataDic) { // not every battle begins with turn 0
        parts.push_back(TurnText(turn, texts));
    }
    const std::string text = Text::Join(parts, "$");
    // There is one key for all battles, so the device keeps only the latest replay.
    Preferences::SetString("ReplayData", text);
    if (player.CurRecordData) {
        player.CurRecordData->str_replayData = text;
    }
}

// Reads the parts in the order in which RecodeReplayData joins them.
void Util::ReadReplayData(std::string_view text)
{
    PlayerBattle& player = PlayerBattle::Instance();
    // Turns left from the last battle would make ReadTurn throw on equal numbers, and old special
    // types would stay in front of the new ones.
    player._rePlayBattleDataDic.Clear();
    GameConfige::_specialTypeList.clear();
    ValueReader parts(text, '$');
    ReadHeader(parts.ReadText());
    player._leftFormation = GetJosnToFormationData(parts.ReadText());
    player._rightFormation = GetJosnToFormationData(parts.ReadText());
    ReadSpecialTypes(parts.ReadText());
    player._rePlayKey = parts.ReadText();
    GameConfige::_gameType = static_cast<GameType>(parts.ReadInt());
    // Whatever is left are turns; a replay without a single one is accepted.
    while (!parts.AtEnd()) {
        ReadTurn(parts.ReadText());
    }
}

// Compressed data is arbitrary bytes; Base64 makes it fit wherever text is expected.
std::string Util::GetCompressString(std::string_view text) { return Text::ToBase64(Gzip::Deflate(AsBytes(text))); }

std::string Util::GetDecompressString(std::string_view packed)
{
    // Undoes the two steps in reverse order. Data that can't be unpacked ends in an exception and
    // not in an empty text.
    const auto plain = Gzip::Inflate(Text::FromBase64(packed));
    if (!plain) {
        throw std::invalid_argument("not a packed text");
    }
    return std::string(AsText(*plain));
}
