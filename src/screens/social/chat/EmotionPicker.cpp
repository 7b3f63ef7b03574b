/*
 * Fills a grid with the rows of TableEmotion and hands the id of the tapped one to the callback
 * given to Open. Each Refresh asks anew which emotions are unlocked, so the order and the locks
 * follow the player's progress. A locked cell only tells how it is earned and leaves the picker
 * open.
 */
#include "screens/social/chat/EmotionPicker.h"

#include "features/social/chat/Emotions.h"
#include "tables/missions/MissionTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/social/TalkTables.h"
#include "ui/kit/Kit.h"

namespace {

/// What an emotion is earned by.
void ShowEmotionBadge(View badge, const Ints& unlock)
{
    enum { kAchievementLevel = 1, kBothCards, kVipLevel, kGrade };
    const int kind = unlock.empty() ? 0 : unlock[0];
    const int value = unlock.size() > 1 ? unlock[1] : 0;
    std::string picture = "icon-piggy";
    // The value is looked up in both tables whatever the kind is, and a row counts only if the
    // kind agrees. So {4, 3} gives the cup of grade 3, while kind 2 or a missing row keeps the
    // piggy. An empty array gives kind 0, which hides the badge.
    if (const auto level = TableAchieveExp::Instance().GetData(value); level && kind == kAchievementLevel) {
        picture = level->icon;
    } else if (const auto grade = TableChampionConfig::Instance().GetData(value); grade && kind == kGrade) {
        picture = grade->grade_cup_icon;
    }
    badge.Show(kind >= kAchievementLevel && kind <= kGrade);
    badge["SP_AchievementIcon"].Show(kind != kVipLevel).Picture(picture);
    badge["LB_AchievementLevel"]
        .Show(kind == kAchievementLevel || kind == kVipLevel)
        .Text(Format(kind == kVipLevel ? "V{0}" : "{0}", value));
}

}

void EmotionPicker::Open(Callback<int> onPicked)
{
    _onPicked = std::move(onPicked);
    Show();
}

void EmotionPicker::Initialize()
{
    Ui("SP_Close").Click([this] { Hide(); });
}

void EmotionPicker::Refresh()
{
    std::vector<std::pair<bool, int>> order; // locked, id
    for (const DataEmotion& emotion : TableEmotion::Instance().Values()) {
        const auto id = static_cast<int>(emotion.id);
        order.emplace_back(!Util::IsEmotionUnlock(id), id);
    }
    // False sorts before true, so unlocked emotions come first, each group by rising id: locked 1
    // with unlocked 7 and 2 gives 2, 7, 1.
    std::ranges::sort(order);
    Kit::Fill(Ui("Emotions"), std::move(order), [this](View cell, const std::pair<bool, int>& entry) {
        const bool locked = entry.first;
        const DataEmotion& emotion = *TableEmotion::Instance().GetData(entry.second);
        cell["SP_Emotion"].Picture(emotion.icon).Tint(locked ? "stone-shade" : "paper-light");
        cell["SP_Lock"].Show(locked)["LB_Unlock"].Text(locked ? Kit::Words(emotion.des_id) : "");
        ShowEmotionBadge(cell["FR_Icon"], emotion.UnlockArr);
        cell.Click([this, locked, id = entry.second, how = emotion.des_id] {
            if (locked) {
                Kit::Say(Kit::Words(how));
                return;
            }
            // Hiding comes first, because a callback that opened the picker again would otherwise
            // see it closed at once.
            Hide();
            _onPicked(id);
        });
    });
}
