/*
 * Stores what an account has seen or done in Preferences and answers questions about it. The keys
 * contain the player's ID, which keeps accounts on one device apart, so the profile must hold the
 * right ID before anything is read or written. Marks since the login are integers that the Reset
 * functions set back to 0. Marks of a day hold the ticks of the game day and lapse by comparison,
 * so nothing has to clear them.
 */
#include "features/home/MainFastShowManager.h"

#include "base/Format.h"
#include "base/Json.h"
#include "base/Numbers.h"
#include "core/player/PlayerProfile.h"
#include "core/player/TalkRecords.h"
#include "engine/storage/Preferences.h"
#include "features/home/NoticeTerms.h"
#include "features/missions/ResourceBackManager.h"

#include <nlohmann/json.hpp>

using namespace NoticeTerms;

namespace {

constexpr size_t kRememberedLines = 3;

std::string OwnKey(std::string_view name) { return Format("{0},{1}", name, PlayerProfile::Instance().ID); }
std::string OwnKey(std::string_view name, MainFastType type)
{
    // For player 7, "CurrentLoginIn" and Melee give "CurrentLoginIn,7,1". The number of the type
    // is part of the key, so renumbering MainFastType would attach stored marks to other modes.
    return Format("{0},{1}", OwnKey(name), static_cast<int>(type));
}
std::string LineKey(size_t line)
{
    return Format("GVGChat_{0}_{1}", static_cast<int>(line), PlayerProfile::Instance().ID);
}

// Ticks need 64 bits, so they are kept as text and not as an integer entry.
void Mark(const std::string& key, DateTime time) { Preferences::SetString(key, std::to_string(time.Ticks())); }
void MarkToday(const std::string& key) { Mark(key, Util::GameDay()); }
DateTime Marked(const std::string& key) { return DateTime(NumberOr<int64_t>(Preferences::GetString(key))); }

void ResetModes(std::string_view name)
{
    using enum MainFastType;
    // AdventureSweep is left out: its shortcut reads the marks of Adventure.
    for (const MainFastType type : { Melee, Rescue, Trial, Rank, Adventure }) {
        Preferences::SetInt(OwnKey(name, type), 0);
    }
}

DateTime StoredTime(std::string_view name)
{
    DateTime time;
    DateTime::TryParse(Preferences::GetString(OwnKey(name)), time);
    return time;
}

// Counts 24 hours from the stored moment, not calendar days: after 23 hours it is true, after 24
// false. A stored time that still lies ahead gives a negative difference and so also true.
bool WithinADay(std::string_view name) { return (Util::GetCurrentDateTime() - StoredTime(name)).TotalDays() < 1; }

}

void MainFastShowManager::SetFlag(std::string_view name, bool flag) { Preferences::SetInt(OwnKey(name), flag); }
bool MainFastShowManager::Flag(std::string_view name) { return Preferences::GetInt(OwnKey(name)) > 0; }

void MainFastShowManager::SetCurrentLoginIn(MainFastType type)
{
    Preferences::SetInt(OwnKey("CurrentLoginIn", type), 1);
}
void MainFastShowManager::SetCurrentLoginChange(MainFastType type)
{
    Preferences::SetInt(OwnKey("CurrentLoginChange", type), 1);
}
void MainFastShowManager::SetCurrentDayIn(MainFastType type) { MarkToday(OwnKey("CurrentDayIn", type)); }
void MainFastShowManager::SetCurrentDayChange(MainFastType type) { MarkToday(OwnKey("CurrentDayChange", type)); }
void MainFastShowManager::ResetCurrentLoginInData() { ResetModes("CurrentLoginIn"); }
void MainFastShowManager::ResetCurrentLoginChangeData() { ResetModes("CurrentLoginChange"); }

bool MainFastShowManager::GetCurrentLoginIn(MainFastType type) const
{
    return Preferences::GetInt(OwnKey("CurrentLoginIn", type)) > 0;
}

bool MainFastShowManager::GetCurrentLoginChange(MainFastType type) const
{
    return Preferences::GetInt(OwnKey("CurrentLoginChange", type)) > 0;
}

bool MainFastShowManager::GetCurrentDayIn(MainFastType type) const
{
    // A mark made on game day 5 holds on day 5 and lapses on day 6. It also holds if the clock is
    // set back to before the mark.
    return Util::GameDay() <= Marked(OwnKey("CurrentDayIn", type));
}

bool MainFastShowManager::GetCurrentDayChange(MainFastType type) const
{
    return Util::GameDay() <= Marked(OwnKey("CurrentDayChange", type));
}

void MainFastShowManager::SetTodayFirstEnterTime()
{
    const std::string key = OwnKey("TodayFirstEnterTime");
    // The old mark has to be read before MarkToday replaces it; in the reverse order no login
    // would count as the first of its day.
    const bool first = (Util::GameDay() - Util::GetLogicRefreshTime(Marked(key))).TotalDays() >= 1;
    // The flags are written in either case, so a later login on the same day lowers those that
    // nobody has looked at yet.
    SetTodayCompeFirstEnter(first);
    SetTodayBookFirstEnter(first);
    SetTodayXunbaoShopFirstEnter(first);
    SetTodayResourceBackEnter(first);
    MarkToday(key);
}

bool MainFastShowManager::IsResourceBackHasRed() const
{
    return IsTodayResourceBackEnterFlag() && !ResourceBackManager::Instance().HasAllDiamondBuyAndNoDatas();
}

bool MainFastShowManager::HasAskedForRating() const { return Marked(OwnKey("AskedForRating")) == Util::GameDay(); }
void MainFastShowManager::SetAskedForRating() { MarkToday(OwnKey("AskedForRating")); }

void MainFastShowManager::SetExchangeSetting1(DateTime time)
{
    Preferences::SetString(OwnKey("setting1"), time.ToString());
}
void MainFastShowManager::SetExchangeSetting2(DateTime time)
{
    Preferences::SetString(OwnKey("setting2"), time.ToString());
}
bool MainFastShowManager::ExchangeSetting1() const { return WithinADay("setting1"); }
bool MainFastShowManager::ExchangeSetting2() const { return WithinADay("setting2"); }

void MainFastShowManager::SetFirst648()
{
    if (const std::string key = OwnKey("firstpurchase648"); !Preferences::HasKey(key)) {
        Preferences::SetString(key, Util::GameDay().ToString());
    }
}

bool MainFastShowManager::GetFirst648() const
{
    // Both values are game days, so the difference is in whole days: bought on day 10, it is 0 and
    // 1 on days 10 and 11, which pass, and 2 on day 12, which doesn't.
    return (Util::GameDay() - StoredTime("firstpurchase648")).TotalDays() <= 1;
}

void MainFastShowManager::SetThreeGVGChat(const std::vector<Ptr<WorldTalkInfo>>& list)
{
    for (size_t i = 0; i < std::min(list.size(), kRememberedLines); ++i) {
        // Lines are remembered by position. If the first call brings only two, a later one can
        // still fill the third, but it leaves the first two as they were.
        if (!Preferences::HasKey(LineKey(i))) {
            Preferences::SetString(LineKey(i), nlohmann::json { { "content", list[i]->content } }.dump());
        }
    }
}

bool MainFastShowManager::CheckThreeGVGChat(const std::vector<Ptr<WorldTalkInfo>>& list) const
{
    for (size_t i = 0; i < std::min(list.size(), kRememberedLines); ++i) {
        auto line = ReadJson<nlohmann::json>(Preferences::GetString(LineKey(i)));
        // An entry that isn't an object counts as a new line. The type is tested first because
        // looking up a key throws on a string or a number. An object without "content" yields
        // null, which differs from any text. An empty list never gets here and gives false.
        if (!line.is_object() || line["content"] != list[i]->content) {
            return true;
        }
    }
    return false;
}
