#pragma once

#include "protocol/Message.h"

/// The ranked grade has changed. During a battle the change is kept for the screen that shows the new score.
struct Action2057 final : Message<Action2057, 2057> {
    static constexpr Field Reply[]
        = { { "last_grade", Int32 }, { "new_grade", Int32 }, { "gain_head_frame_id", Int32 } };
    void Apply(const ActionResult& reply) override;

    static inline int gain_frame_id = 0;
    static inline int grade_before = 0;
    static inline int grade_after = 0;
};

/// The day's wins, their rewards and the piggy bank.
struct Action2184 final : Message<Action2184, 2184> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Reply[] = { { "TodayEveryDayMissionWinCounts", Int32 }, { "RestPiggyTimes", Int32 },
        { "TodayEveryDayMissionBuffAwardMoney", Int32 }, { "EveryDayMissionGetAwardState", String },
        { "RequestPiggyTimes", Int32 }, { "bOpenAccountUnlock", Int32 } };
    void Apply(const ActionResult& reply) override;

    static inline bool PushPiggy = false; // the piggy bank opens after the next settlement
};
