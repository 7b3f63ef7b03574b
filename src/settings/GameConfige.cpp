/*
 * Answers questions about the current battle from the shared battle state and the mode that
 * GameModes reports, changing neither. Nothing is cached, so game type, stage id and special rules
 * must be written before a call. The AI's skill may also include a random draw, so two calls in
 * one turn can differ.
 */
#include "settings/GameConfige.h"
#include "settings/PeakFight.h"

#include "battle/modes/GameModes.h"
#include "settings/ModeSettings.h"
#include "tables/stages/StageTables.h"
#include "util/Random.h"

#include <algorithm>
#include <cmath>

namespace GameConfige {

bool _isPVP() { return GameModes::Current().versus; }

bool HasSpecialType(SpecialGameType type)
{
    return std::find(_specialTypeList.begin(), _specialTypeList.end(), type) != _specialTypeList.end();
}

bool AddAbilityValueInBattle() { return !GameModes::Current().fair && !HasSpecialType(SpecialGameType::英雄乱斗); }

StageType _stageType() { return IsNewbeeStage() ? StageType::Tutorial : StageType::Tradition; }

bool IsNewbeeStage(int id)
{
    // With the first id at 100001, the range covers 100001 to 100004; the peak fight, 1000001,
    // lies outside it and is tested separately.
    const int stage = id == -1 ? stageID : id;
    const int first = GameDefines::_newbeeStageStartID;
    return (stage >= first && stage <= first + 3) || stage == GameDefines::PeakFightStageId;
}

bool IsPeakFight() { return !_isPVP() && stageID == GameDefines::PeakFightStageId; }

bool IsNewbeePVPStage() { return IsNewbeeStage() && stageID != GameDefines::PeakFightStageId; }

bool IsPVEStage(int id)
{
    if (id != -1) {
        constexpr int kLastStage = 9999;
        return id <= kLastStage && TableStage::Instance().ContainsKey(static_cast<uint32_t>(id));
    }
    return GameModes::Current().onMap && !IsNewbeeStage() && stageID != GameDefines::PracticeStageID;
}

bool IsPricticeStage() { return _gameType == GameType::Stage_tree && stageID == GameDefines::PracticeStageID; }

float AI_IQ_Finial(int turns)
{
    switch (_gameType) {
    case GameType::Stage_Trial_Tower:
    case GameType::P2VE:
    case GameType::World_Boss:
        return 100;
    default:
        break;
    }
    // from turn 15 on the AI closes a tenth of its gap to 100 each turn, for ten turns
    const int steps = std::clamp(turns - 15, 0, 10);
    // With AI_IQ_COE at 50, turn 17 gives two steps: 100 - 50 * 0.81 = 59.5. The clamp stops the
    // growth at turn 25, near 82.6.
    const float level = 100 - (100 - AI_IQ_COE) * std::pow(0.9f, static_cast<float>(steps));
    // The random number is drawn last, only in a versus battle under this rule.
    const bool tired
        = HasSpecialType(SpecialGameType::黑夜) && _isPVP() && 125 - level > static_cast<float>(Util::RandomRange(100));
    return tired ? level - 30 : level;
}

}
