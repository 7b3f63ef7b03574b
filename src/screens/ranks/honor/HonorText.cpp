/*
 * Turns the bare numbers of the honour lists into words for the cards, rows and awards. The
 * meaning of a number depends on its kind: a stage or tower floor is a table id, a rank is a
 * score, and the rest are shown as they are.
 */
#include "screens/ranks/honor/HonorText.h"

#include "screens/versus/ranked/GradeLook.h"
#include "tables/modes/TrialTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/stages/StageTables.h"
#include "ui/kit/Boxes.h"
#include "util/text/FixedText.h"

std::string HonorText::StageName(int stage)
{
    const auto row = TableStage::Instance()[static_cast<uint32_t>(stage)];
    return row ? Util::WordsOf(row->stage_name, row->stage_str_id) : "";
}

std::string HonorText::GradeAndStars(int score)
{
    return Kit::Words("{0} {1}星", GradeLook::Name(GradeLook::OfScore(score)),
        TableChampionConfig::Instance().GetStarCountByScore(score));
}

std::string HonorText::DaysOnTop(int days)
{
    constexpr int kDaysOnTop = 3309002; // language text
    return Kit::Words(kDaysOnTop, days);
}

std::string HonorText::Target(HonorRankType kind, int value)
{
    constexpr int kTopScore = 14800, kScorePerCup = 2000;
    switch (kind) {
    case HonorRankType::tower: {
        const auto floor = TableTrial::Instance()[static_cast<uint32_t>(value)];
        return floor ? Util::WordsOf(floor->chapter) : "";
    }
    case HonorRankType::stage:
        return StageName(value);
    case HonorRankType::rank:
        // From the top score on, a number follows the grade's name and grows by one per 2000
        // points: 14800 and 16799 give 1, 16800 gives 2.
        return GradeLook::Name(GradeLook::OfScore(value))
            + (value >= kTopScore ? ToText((value - kTopScore) / kScorePerCup + 1) : "");
    default:
        return ToText(value);
    }
}
