#pragma once

#include "ui/kit/View.h"

#include <string>
#include <string_view>

class Widget;

/// How players are shown.
namespace Util {

std::string GetIconByScore(int score); // the cup of a ranking score
void GetPlayerRankScoreIcon(int score, std::string& icon, int& score_out); // with the points within the grade
/// A <LevelBar>: the player's level and how far it is to the next. A tap tells what today's fights have brought.
void SetExpUI(View bar);
/// A head: a sprite's name or a picture in Base64. Returns the widget that shows it.
Maybe<Widget> SetPlayerIcon(Node& parent, std::string_view str_icon, int head_frame_id, int topPlayerLevel);
void SetPlayerSkelda(Node& parent, int clothesId, float posX, float posY, float scaleX, float scaleY);
void SetPlayerTitle(Maybe<Node> parent, int titleId);

}
