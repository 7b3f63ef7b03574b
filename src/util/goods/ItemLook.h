#pragma once

#include "base/Callback.h"
#include "base/Geometry.h"
#include "engine/object/Node.h"
#include "tables/room/ItemTables.h"

#include <string>
#include <string_view>
#include <vector>

class Sprite;

namespace Util {

// --- qualities 1 to 9

Color GetQualityColor(int quality);
std::string GetQualitySpriteName(int quality); // empty below 3
int GetItemColor(int itemid); // an item's quality, 0 for an unknown one

// --- items

void SetItemIcon(Sprite& uiSprite, std::string_view icon);
void SetAniamlFaceIcon(Sprite& sp, std::string_view icon);
void SetFreamByQuality(Sprite& bg, int quality);
void SetBgByQuality(Sprite& bg, int quality);
/// The badge with the letters of the rarity; false for an item without one.
bool SetRare(Sprite& sprite, const DataItem& data);
/// `Kit::ShowItem` for a cell that has a tip only where its layout gives it one.
void SetItem(Node& obj, const DataItem& data, int count);
/// One entry for each item, counts added up, in the order of first sight. Unknown items are left out.
std::vector<TableItem::Reward> GetRewards(const IntLists& awardList);
/// One cell of the grid for each reward.
void ShowItems(Node& parent, const std::vector<TableItem::Reward>& rewards, Callback<Node&> onItemUpdate = {});

// --- stars: five slots for fifteen stars, in three colours

bool BStarShow(int star, int index);
void SetStarIcon(Sprite& sprite, int star, int index);

// --- grey and back; only plain sprites and labels count, hidden ones don't

/// Without a colour: black, which is drawn as grey.
void RemoveColor(Node& go, Color target = { 0, 0, 0, 0 });
void RemoveColorOnlySprite(Node& go, Color target = { 0, 0, 0, 0 });
void RemoveAlpha(Node& go);
void RecoverColor(Node& go);
void RecoverColorNolySprite(Node& go);

}
