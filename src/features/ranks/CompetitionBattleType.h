#pragma once

/// What a day of the competition measures, in the order of its days.
enum class CompetitionBattleType : int { BoardLevel = 1, Equip, BoardQuality, ActorLevel, Prop, ActorQuality, Power };

inline constexpr int kCompetitionDays = 7;

/// Of a day of the event, counted from 1.
constexpr int CompetitionTypeOfDay(int day) { return (day - 1) % kCompetitionDays + 1; }

/// What action 2627 takes.
enum class CompetitionAward : int { Top = 1, Worship, Score };
