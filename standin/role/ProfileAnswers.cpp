/*
 * Answers the calls with which a player describes himself: his name, picture, frame, sex, place
 * and privacy, and the marks of the tutorial. The values are kept by name on the player, and most
 * answers return what is now stored. PlaceOf is the view for others and respects the wish to hide.
 * The place lasts only until the next login snapshot, which ForgetPlace empties.
 */
#include "families/ProfileAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/role/Place.h"
#include "standin/social/chat/Sayings.h"

namespace {

// The wishes are stored as hiding, the reverse of the client's "show" flags, so 0 means visible.
// Privacy and the answer to 2091 turn them round.
constexpr char kPlace[] = "player_province", kHidesPlace[] = "hidesPlace", kHidesRequests[] = "hidesFriendRequests",
               kChoseIcon[] = "choseIcon";

ActionParam Privacy(const Player& player)
{
    return { { "is_show_province_back", !player.Int(kHidesPlace) },
        { "is_show_addfriend_msg", !player.Int(kHidesRequests) } };
}

/// His client tells it anew after each login, if it knows.
void ForgetPlace(Player& player, ActionParam& snapshot)
{
    player.Set(kPlace, "");
    snapshot.Set(kPlace, "");
}

/// "1;2" and 3 make "1;2;3". An id stands once.
void Append(Player& player, std::string_view name, int id, const std::string& separator = ";")
{
    const std::string held = player.Text(name);
    // A list that has reached the limit refuses the call, even for an id that it already holds.
    Require(held.size() < Call::kLongestText);
    // Separators around both sides keep an id from matching part of another: ";12;" doesn't
    // contain ";1;".
    if (!Text::Contains(separator + held + separator, separator + ToText(id) + separator)) {
        player.Set(name, held.empty() ? ToText(id) : held + separator + ToText(id));
    }
}

/// The first two names are free; then it takes a card, or else diamonds.
void PayForName(Player& player)
{
    constexpr int kFreeNames = 2, kCard = 190001, kPriceSetting = 10002, kUsualPrice = 100;
    // With 0 or 1 changes behind him he pays nothing; from the third on, TryTake uses a card if he
    // has one, and only its failure leads to the diamonds.
    if (player.Int("change_name_times") >= kFreeNames && !Rewards::TryTake(player, { { kCard, 1 } })) {
        // A price of 0 or less in the settings is replaced by the usual 100.
        const int price = Rules::Setting(kPriceSetting);
        Rewards::Take(player, { { Rewards::kPaidDiamonds, price > 0 ? price : kUsualPrice } });
    }
}

ActionParam Rename(Call& call)
{
    Player& player = call.Who();
    const std::string name = Sayings::AsTyped(call.Text("role_name"));
    const Maybe<Player> namesake = call.realm.FindByName(name);
    Require(!name.empty() && name.find_first_of("[]") == std::string::npos);
    // The namesake may be the player himself, so that asking again for his own name still
    // succeeds.
    Require(!namesake || namesake->id == player.id);
    if (name != player.Name()) { // else he has paid, and never heard the answer
        PayForName(player);
        player.Set("player_name", name);
        player.Add("change_name_times", 1);
    }
    return { { "role_name", name }, { "change_name_times", player.Int("change_name_times") }, { "success", 1 } };
}

ActionParam ChangeHead(Call& call)
{
    Player& player = call.Who();
    // Checked before anything is stored, so a frame that he doesn't own leaves his picture
    // unchanged, too. A value of 0 or less means that the frame stays.
    Require(call.Int("head_frame") <= 0 || player.Record("headFrames", "id", call.Int("head_frame")));
    constexpr size_t kLongest = 128 << 10; // a small photo in Base64: everybody who sees the player gets it
    if (const std::string icon = call.Text("str_icon", kLongest); !icon.empty()) {
        player.Set("palyer_icon", icon);
        // This mark keeps ChangeSex from replacing the picture later.
        player.Set(kChoseIcon, 1);
    }
    if (const int frame = call.Int("head_frame"); frame > 0) {
        player.Set("head_frame_id", frame);
    }
    return { { "str_icon", player.Text("palyer_icon") }, { "headframe_id", player.Number("head_frame_id") } };
}

/// A picture that came with the other sex changes, too, but never one that he has chosen.
ActionParam ChangeSex(Call& call)
{
    static constexpr const char* kFirstPictures[] = { "portrait-shiba", "portrait-cat" };
    Player& player = call.Who();
    const int sex = call.Int("_sex");
    player.Set("sex", sex);
    // Index 1 is the picture of sex 1 and index 0 that of the other. A change to 1 looks for
    // "portrait-shiba" and puts "portrait-cat" in its place; a change away from 1 does the
    // opposite.
    if (!player.Int(kChoseIcon) && player.Icon() == kFirstPictures[sex != 1]) {
        player.Set("palyer_icon", kFirstPictures[sex == 1]);
        call.PushAfter(2025, { { "str_icon", player.Icon() }, { "headframe_id", player.Frame() } });
    }
    return { { "_sex", sex } };
}

/// What he has been taught and shown.
void AddTutorialMarks(Answers& answers)
{
    answers.Add(2094, [](Call& call) -> ActionParam {
        Append(call.Who(), "newbeeStr", call.Int("id"));
        return { { "finished", call.Who().Text("newbeeStr") } };
    });
    answers.Add(2449, [](Call& call) -> ActionParam {
        Append(call.Who(), "newbeeFlagBit", call.Int("flagbit"));
        return {};
    });
    answers.Add(2197, [](Call& call) -> ActionParam {
        // A key of 0 or less adds nothing and just asks for the list, which is joined with commas
        // here.
        if (const int key = call.Int("newbeeKeyString"); key > 0) {
            Append(call.Who(), "fingerKeys", key, ",");
        }
        return { { "keys", call.Who().Text("fingerKeys") } };
    });
}

}

std::string PlaceOf(const Player& player) { return player.Int(kHidesPlace) ? "" : player.Text(kPlace); }

void AddProfileAnswers(Answers& answers)
{
    answers.Add(2009, Rename);
    answers.Add(2025, ChangeHead);
    answers.Add(2081, ChangeSex);
    answers.Add(2077, [](Call& call) -> ActionParam {
        // An empty place leaves the stored one, and the answer tells it.
        if (const std::string place = call.Text("str_locate"); !place.empty()) {
            call.Who().Set(kPlace, place);
        }
        return { { "_locate", call.Who().Text(kPlace) } };
    });
    answers.Add(2203, [](Call& call) -> ActionParam { // places keep their names in every language
        const std::string key = call.Text("key"), value = call.Text("value");
        // Without a value the key itself serves as the name.
        return { { "key", key }, { "value", value.empty() ? key : value }, { "isCity", call.Int("isCity") } };
    });
    answers.Add(2091, [](Call& call) -> ActionParam {
        call.Who().Set(kHidesPlace, !call.Int("is_show_province"));
        call.Who().Set(kHidesRequests, !call.Int("is_show_addfriend_msg"));
        return Privacy(call.Who());
    });
    answers.onSnapshot += ForgetPlace;
    answers.onTell += [](Player& player) { player.Push(2091, Privacy(player)); };
    answers.Add(2194, [](Call& call) -> ActionParam {
        call.Who().Set("displayAchievemenIconStr", call.Text("displayAchievemenIconStr"));
        return { { "displayAchievemenIconStr", call.Text("displayAchievemenIconStr") } };
    });
    answers.Accept({ 2017 });
    AddTutorialMarks(answers);
}
