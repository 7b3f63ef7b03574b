#pragma once

#include "screens/room/RoomUnit.h"
#include "ui/kit/View.h"

/// Fills the templates of room.templates.xml.
namespace RoomLook {

/// A <UnitPicture>: an animal upright, a board aslant, a hero crowned.
void ShowPicture(View picture, const RoomUnit& unit);
/// A <UnitCard>: picture, quality, name, level, stars and power. What isn't owned has no level.
void ShowCard(View card, const RoomUnit& unit, int power);
/// The colour of a quality on the white `ui-cell`.
void ShowQuality(View ground, int quality);
/// A <StockBar>: honey while it fills, teal once there is enough. It may read "12/10".
void ShowStock(View bar, int64_t owned, int64_t needed);
/// What a step takes, and how far the stock goes towards it.
void ShowCost(View cost, const std::string& caption, int64_t owned, int64_t needed);
/// A <HeroSkill> with the numbers of a star; below the first it isn't active.
void ShowHeroSkill(View skill, const RoomUnit& hero, int star);
/// Opened over the rescue map, the room marks the animals that were hurt there.
bool IsHurt(const RoomUnit& unit);
void PlayEffect(View place, std::string_view path);
/// The grade, or the level, that opens a plan of the room; `unlock` is its `UnLockType`.
std::string PlanCondition(int unlock);

}
