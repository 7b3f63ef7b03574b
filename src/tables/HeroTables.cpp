/*
 * Defines the accessors of the hero tables. TableHeroRate and TableHeroRateNew are separate
 * classes with separate Singleton objects, so a caller must choose between them; neither falls
 * back on the other.
 */
#include "tables/HeroTables.h"
#include "core/Manager.h"

TableHeroBuffValue& TableHeroBuffValue::Instance() { return Singleton<TableHeroBuffValue>::Instance(); }

TableHeroRateNew& TableHeroRateNew::Instance() { return Singleton<TableHeroRateNew>::Instance(); }

TableHeroRate& TableHeroRate::Instance() { return Singleton<TableHeroRate>::Instance(); }

TableHeroStarInfo& TableHeroStarInfo::Instance() { return Singleton<TableHeroStarInfo>::Instance(); }

TableHeroStarSkill& TableHeroStarSkill::Instance() { return Singleton<TableHeroStarSkill>::Instance(); }
