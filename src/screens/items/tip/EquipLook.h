#pragma once

#include "core/player/GoodData.h"
#include "ui/kit/View.h"

/// How a piece of equipment reads, in the bag and in the room.
namespace EquipLook {

/// Colours a text by how well an extra attribute has rolled, from 0 to 1.
using RollColors = std::string (*)(float value, std::string_view text);
std::string GetColorStrByPercent(float value, std::string_view text);
/// The bag's tip knows five colours only.
std::string GetBagColorStrByPercent(float value, std::string_view text);

/// With its break level, in the colour of its quality.
std::string Name(const GoodData& piece);
std::string PartName(int part);
std::string AttributeName(int id);
std::string BreakLevelText(const GoodData& piece); // empty below 1
/// "Lv.40 gear", from the level of its row.
std::string GearLevelText(int level);
std::string GemEffect(const DataGemProperty& gem);

int MainAttribute(const GoodData& piece);
float MainValue(const GoodData& piece, int strongLevel);
std::string MainLine(const GoodData& piece);
std::string ExtraLine(const GoodData& piece, const PropertyData& extra, RollColors colors = GetColorStrByPercent);
/// A difference of two attributes, without the noise of subtracting.
float Tenths(float value);

/// A <BreakGain>.
void ShowBreakGain(View lines, const GoodData& before, const GoodData& after);
/// An <EquipCard>. `worn` is all that its wearer has on.
void ShowCard(View card, const Ptr<GoodData>& piece, const GoodList& worn, RollColors colors);

}
