#pragma once

namespace Util {

bool IsEmotionUnlock(int id);
bool IsEmotionUnlock(int id, int playerGrade, int playerAcheveLevel); // for another player

}
