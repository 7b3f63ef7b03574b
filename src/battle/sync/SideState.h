#pragma once

#include "battle/sync/SyncRecords.h"
#include "engine/object/Node.h"

#include <string_view>

/// Between the field and the records in which it travels. Taking a record rounds the field to what the record holds.
namespace SideState {

std::vector<RigidbodyStateInfo> Snapshot(const std::vector<Ref<Node>>& pieces);
/// A whole side, with hit points, buffs, what its parts have gathered over the turns (full life, used abilities), and
/// what props and treasures have left it.
AttackOverNetInfo GetInfo(bool left);
/// All animals of a co-op boss's side: the boss has this number, what hangs beside him lower ones. A client that
/// doesn't know them passes over their entries. What he has announced goes with them.
inline constexpr int kCoopBossID = -1;
void AddBossSide(AttackOverNetInfo& record);
/// The boss's own life travels apart. What the record doesn't name has fallen.
void SetBossSide(const AttackOverNetInfo& record);
/// The shield in the middle, which stands for both sides.
void AddShield(AttackOverNetInfo& record);
void SetShield(const AttackOverNetInfo& record);
/// The props on the field, or else those that are about to come.
void AddProps(AttackNetInfo& shot);

/// Pieces that aren't here, and bodies that a state doesn't have, are left out. With `ignoreOutWorldBody` so are the
/// bodies that have fallen out of the field.
void SetInfo(const std::vector<RigidbodyStateInfo>& states, bool ignoreOutWorldBody);
/// In a side that was built anew all hangs together again. Far below the field, what has fallen would tear at the rest.
void LetFallenGo();
void SetLife(const AttackOverNetInfo& record, bool left);
void SetProps(const AttackNetInfo& shot);
void RemoveProps();
/// Splinters outlive their turn, and would go on hitting after its account.
void RemoveWeaponsInAir();
/// After the last number is set, on both clients: from here on their physics remember nothing that differs.
void StartAlike();

/// The record knows a part alive that is dead here.
bool CheckNeedInstatiateNewTree(const AttackOverNetInfo& record, bool left);
/// That, or the other way round.
bool CheckShowLabel(const AttackOverNetInfo& record, bool left);

/// For texts of another client or a stranger's replay: they throw `std::invalid_argument` for numbers that no battle
/// has, too.
Ptr<AttackNetInfo> ReadShot(std::string_view text);
Ptr<AttackOverNetInfo> ReadAccount(std::string_view text);

}
