#pragma once

class DataGuildBoss;

/// What an attack on the guild's boss brings. The gold is that of the tables, still without its factor.
struct GuildBossAward {
    /// `effort` goes from 1 for no damage to 2; `extra` is the share that the fighter's position adds.
    GuildBossAward(const DataGuildBoss& boss, float effort, float extra);

    int diamonds, medals, gold, contribution;
};
