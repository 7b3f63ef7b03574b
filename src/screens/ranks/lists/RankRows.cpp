/*
 * Fills the rows that the ranking pages share, and builds the listener that changes the icon in a
 * listed row. Nothing is remembered between calls: the pages pass the row and its entry, and the
 * handlers set on a row carry copies of what they need.
 */
#include "screens/ranks/lists/RankRows.h"

#include "core/player/PlayerEnums.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "engine/input/ClickListener.h"
#include "engine/object/Clock.h"
#include "screens/versus/ranked/GradeLook.h"
#include "tables/ranks/GradeTables.h"
#include "ui/kit/Boxes.h"
#include "ui/widgets/PlayerLook.h"

namespace {

/// As large as the row has room for.
void OnPressedPlayer(Node& row, bool pressed)
{
    const float scale = pressed ? 1.25f : 1;
    View(row)["FR_Head"].GetNode().SetScale({ scale, scale });
}

}

// `askedAt` must come from the same unscaled clock. An age of exactly `seconds` is not yet older.
bool RankRows::IsOlderThan(double seconds, double askedAt) { return Clock::UnscaledNow() - askedAt > seconds; }

std::string RankRows::LevelAnd(int level, std::string_view more)
{
    return Format("{0}  {1}", Kit::Words("{0}级", level), more);
}

Kit::RankEntry RankRows::OwnEntry(int rank, std::string detail, std::string value)
{
    return { rank, Kit::OwnHead(), PlayerProfile::Instance().Name, LevelAnd(PlayerLevel::Instance().Level, detail),
        std::move(value) };
}

void RankRows::ShowPlayer(View row, const Kit::RankEntry& entry)
{
    Kit::ShowRank(row, entry);
    // The id is copied into the handler, since the entry is often a temporary that is gone before
    // the tap.
    row.Click([id = entry.head.id] { Kit::OpenProfile(id, AddFriendType::排位); });
    ClickListener::On(row.GetNode()).onPress.Set([](Node& pressed, bool down) { OnPressedPlayer(pressed, down); });
    // Brings the head back to its plain size: a row filled anew while pressed would otherwise keep
    // the scale of 1.25.
    OnPressedPlayer(row.GetNode(), false);
}

void RankRows::ShowScore(View row, int score)
{
    const int grade = GradeLook::OfScore(score);
    row["SP_ValueIcon"].Picture(GradeLook::Cup(grade));
    // Shown explicitly, because the tower's ranking hides both of these parts in the rows that it
    // fills.
    row["LB_PlayerGroup"].Show().Text(GradeLook::Name(grade));
    row["SP_StarFrame"].Show().Text(Format("x{0}", TableChampionConfig::Instance().GetStarCountByScore(score)));
}

EventCallBack RankRows::UpdateRankIcon(View list, ERankType type)
{
    return [list, type](Maybe<EventParam> param) {
        constexpr int kPlainFrame = 1000;
        const auto head = param.As<EventParamUpdateRankIcon>();
        // Rows in the grid are named by their index from 0. An event of another type, or a rank
        // that has no row there, gives an empty view and changes nothing.
        if (const View row = head && head->rankType == type ? list["grid"].Optional(ToText(head->rank)) : View()) {
            Util::SetPlayerIcon(row["FR_Head"].GetNode(), head->icon, kPlainFrame, 0);
        }
    };
}
