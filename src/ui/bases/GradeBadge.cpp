/*
 * Works out what a grade adds in a mode and puts it on the badge. RefreshGradeIcon finds the
 * mode's row in kModeRights, adds up the granted values of its rights and words the sum;
 * ShowGradeBadge then fills the tip and wires the taps. A mode without a row has its badge hidden.
 */
#include "ui/bases/GradeBadge.h"

#include "core/player/GradeType.h"
#include "core/player/PlayerLevel.h"
#include "tables/ranks/GradeRightTables.h"
#include "ui/kit/Boxes.h"
#include "util/text/FixedText.h"

#include <charconv>

namespace {

struct ModeRights {
    EUIResID screen;
    // Where there is a second right, its value is added to the first, so both must be of the kind
    // isCount tells.
    GradeType first;
    std::optional<GradeType> second {};
    bool isCount = false; // else a share
};

constexpr ModeRights kModeRights[] = {
    { .screen = UIID_CoopeationBoss, .first = GradeType::JoinBattleChange, .isCount = true },
    { .screen = UIID_DailyChallenge, .first = GradeType::DailyChangeFreeCount, .isCount = true },
    { .screen = UIID_UnionMonster, .first = GradeType::GuildBossAward },
    { .screen = UUID_WorldPvBoss, .first = GradeType::DemonAward },
    { .screen = UIID_RescueMode, .first = GradeType::ResourceAward },
    { .screen = UIID_ArcadeMode, .first = GradeType::MeleeChangeCount, .second = GradeType::MeleeChangeAward },
    { .screen = UIID_MissionAndAchieve, .first = GradeType::DailyMissionExp },
    { .screen = UIID_RankFight, .first = GradeType::Rank135Award, .second = GradeType::RankBoxQuality },
};

/// Seven digits hide what a float has gathered behind them: 0.15 x 100 reads 15.
std::string ShortNumber(float value)
{
    // Ample for seven digits: even -1.234567e-38 takes 13 characters. No terminator is written, so
    // the string ends at the returned pointer.
    char digits[32];
    return { digits, std::to_chars(digits, std::end(digits), value, std::chars_format::general, 7).ptr };
}

}

void RefreshGradeIcon(View screen, EUIResID mode)
{
    const auto rights = std::ranges::find(kModeRights, mode, &ModeRights::screen);
    const View badge = screen["an_center/FR_Right"];
    if (rights == std::end(kModeRights)) {
        badge.Hide();
        return;
    }
    // The same list serves the sum and the search for the wording.
    std::vector<int> types { static_cast<int>(rights->first) };
    if (rights->second) {
        types.push_back(static_cast<int>(*rights->second));
    }
    const AttributeDic granted = PlayerLevel::Instance().GetGradeRightDic();
    float sum = 0;
    for (const int type : types) {
        sum += granted.Get(type);
    }
    // Shares of 0.05 and 0.1 add up to 0.15 and read "15%"; a count of 2 stays "2".
    const std::string value = rights->isCount ? ShortNumber(sum) : ShortNumber(sum * 100) + "%";
    const Maybe<const std::string> text = TableGradeRight::Instance().GetText(types);
    // Without a wording in the table the bare value is shown, as in "+15%".
    ShowGradeBadge(badge, sum > 0, text ? Format(Util::WordsOf(*text), value) : "+" + value);
}

void ShowGradeBadge(View badge, bool shown, std::string_view words)
{
    const View tip = badge.Show(shown)["FR_RightTips"];
    // The tip starts hidden on every refresh, even if it was open; a tap on "SP_Te" brings it up.
    tip.Hide().Text(words).Click([tip] { tip.Hide(); });
    badge["SP_Te"].Click([tip] { Kit::Pop(tip); });
}
