#pragma once

#include "battle/Forward.h"

/// In fights against the program the top rope is one plan among several, for both sides. What holds several animals
/// stands some throws, however weak its wood is and however often a throw hits: all six nine, three only two, and in
/// duels those of a small team fewer. So who first knocks some off lower down, and then cuts what holds the rest, needs
/// the fewest. A throw that goes through two of them wears the second half as much. Players who fight each other have
/// only their ropes' health. Nor does one hero drop a co-op boss at once: he stands five throws.
namespace LoadedParts {

/// Replays know the rule that they were played by: 0 has nothing of this, 1 nothing for who leads, 2 neither the
/// shorter duels of beginners nor encores that hurt again.
constexpr int kRule = 3, kRuleOfLead = 2;
inline int ruleOfReplay = 0;
/// It is a live battle, or a replay by the present rule.
bool KnowsRule();

constexpr int kBossStands = 5; // throws, in co-op

/// In a duel against the program; in a replay, when it was played by this rule or a later one.
bool CountInDuel(int rule = 1);
/// That take the part with all its health; 0 where only that counts.
///
/// The last animals of a side throw so hard that a lead would be worth nothing. So in duels against the program what
/// holds the leading side's animals stands as many times more throws as it has more of them, and none of them falls to
/// one throw once it has half as many again. What holds all of them hangs by a thread before it falls. In the tower,
/// the later stages and rescues so does the player's side, the left one.
float FewestThrows(const ATKAndDamage& part);
/// What a hit takes off the part: one section of its bar at most.
float Weigh(const ATKAndDamage& part, float damage);
/// This turn's throws have taken all that they can of the part: a further hit is worth a point at most.
bool IsSpent(const ATKAndDamage& part);
/// Of the part's bar, all alike: as many as are filled are the throws that it stands at least.
int Sections(const ATKAndDamage& part);
/// The next hit takes all animals of who leads. His part keeps its bar until then, and a banner says so.
bool HangsByThread(const ATKAndDamage& part);
void WarnOfThread(const ATKAndDamage& part);

}
