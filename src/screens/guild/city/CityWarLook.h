#pragma once

#include "features/guild/GVGManager.h"
#include "features/guild/city/CityWarCodes.h"
#include "net/ActionParam.h"
#include "ui/kit/Page.h"
#include "ui/kit/Players.h"

/// A <CityWindow>: "BT_Close" and "SP_Mask" dismiss it.
class CityPopUp : public Page {
public:
    static void HideAll(View screen);

protected:
    void Initialize() override;
    virtual void Dismiss() { Hide(); }
};

/// The guides of the city war.
namespace CityLessons {

inline constexpr int kFirstCity = 7200, kSecondTeam = 7300, kIncome = 7400;

bool IsSecondTeamDue();
/// The player has done by himself what it teaches.
void Finish(int lesson);

}

/// What the screens of the city war share.
namespace CityLook {

inline GVGManager& Season() { return GVGManager::Instance(); }

void Track(std::string_view point, const ActionParam& properties);
void TrackSection(std::string_view section);
/// Between two seasons; the player is told.
bool IsShut();
/// Why he can't attack in the city yet; else empty.
std::string WhatCityNeeds(int cityId);
/// Leads home a player who has lost his guild.
void EventCheckGuild();
void OpenCity(int cityId, int mineId = 0);
/// Whether what came at `time` is older than it may be.
bool IsStale(DateTime time, int seconds);
/// A request about one team; `type` is a `CityWarCodes::TeamChange`.
void ChangeTeam(int type, int teamId);

std::string CityPicture(int cityLevel);
/// "【3级】纽扣城"
std::string CityTitle(const DataGVGCity& city);
Kit::Head GuardHead();
/// In the colour of friends for the player's own.
void WriteGuild(View label, int guildId, std::string_view name);
/// A <CityGroup>.
void ShowGroup(View badge, int group);
/// A <CityPlate> below `city`.
void ShowPlate(View city, int cityId);
/// A <CityMarks>.
void ShowMarks(View marks, const GVGMineInfo& holder);
/// A <CityYield>: what it brings in an hour, without any bonus.
void ShowYield(View yield, int cityId, int mineId);
/// A <CityUnits>: the animals, then the boards.
void ShowUnits(View list, const std::vector<Ptr<NewUnitData>>& animals, const std::vector<Ptr<NewUnitData>>& boards);
void ShowUnit(View cell, const NewUnitData& unit, bool isAnimal);
/// "已驻扎 (7/11)"
std::string Stationed(const FormationData& formation);
/// Writes a <CityUnlockBanner>; it names `cities` unless there are none.
void WriteUnlock(View banner, std::string_view levels, std::string_view cities, int pictureLevel);
/// Plays a <CityBanner> after so many seconds.
Routine DelayShowAnimator(View banner, float time, Callback<> onClosed = {});

template <class Unit> std::vector<Ptr<NewUnitData>> UnitsOf(const Dict<int, Ptr<Unit>>& places)
{
    std::vector<Ptr<NewUnitData>> units;
    for (const auto& [key, unit] : places) {
        units.push_back(unit);
    }
    return units;
}

/// Where the type stands among a formation's animals or boards.
template <class Unit> std::optional<int> PlaceOf(int typeId, const Dict<int, Ptr<Unit>>& places)
{
    const auto found = std::ranges::find_if(places, [=](const auto& entry) { return entry.value->typeId == typeId; });
    return found == places.end() ? std::nullopt : std::optional(found->key);
}

}
