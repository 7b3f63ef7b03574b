/*
 * Parts of a boss or bomb get their hit points from the `BossItem` above them, and balloon and
 * rope get their look from what is left. StartUp copies the pool into a part, so the item must
 * hold its value before a part's Init runs.
 */
#include "battle/bosses/BossParts.h"

#include "battle/Shorthand.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/rigging/Wood.h"
#include "engine/render/Drawables.h"
#include "services/MaterialManager.h"
#include "settings/GameConfige.h"
#include "tables/guild/GuildBossTables.h"

namespace BossParts {

void StartUp(ATKAndDamage& part)
{
    part.Hp = part.GetNode().GetAbove<BossItem>()->Hp;
    part.InitialHp = part.Hp;
    if (part.isBoss && GameConfige::_gameType == GameType::Stage_Boss) { // others have hurt it before
        const auto row = TableGuildBoss::Instance().GetData(static_cast<uint32_t>(Battle().GuildBoss().StageID()));
        // The full pool stays the measure for a boss hurt earlier: with 300 left of a BaseHp of
        // 1000, Hp is 300 and InitialHp 1000.
        part.InitialHp = std::max(part.Hp, static_cast<float>(row->BaseHp));
    }
    part._objType = part.Kind();
    if (part._objType == ObjType::Animal) {
        part._lastHp = part.Hp;
    }
    if (!part.isBoss) {
        part.InitHPBar();
    }
}

bool IsBeatenGuildBoss(const ATKAndDamage& part)
{
    return part.isBoss && part.Hp <= 1 && GameConfige::_gameType == GameType::Stage_Boss;
}

}

void BossBoardATKAndDamage::Init()
{
    // The pictures come first because CheckDisplayState below chooses from them; the base Init
    // between them supplies the hit points.
    _patches = Wood::Pictures(ItemTextureType::board_boss, 0);
    BossRigging::Init();
    CheckDisplayState();
}

void BossBoardATKAndDamage::CheckDisplayState()
{
    const int state = Wood::StateOf(GetCurrentHpPercent());
    const Maybe<Node> light = GetNode().Find("Icon/light");
    if (light && state >= 0 && !_patches.empty()) {
        // States beyond the last picture use the last one: with 3 pictures, state 5 shows index 2.
        light->Get<PictureDrawable>()->SetPictureName(_patches[std::min<size_t>(state, _patches.size() - 1)]);
    }
}

/// It frays, but never tears.
void BossStringATKAndDamage::CheckDisplayState()
{
    if (Hp > 0) {
        StringATKAndDamage::CheckDisplayState();
    }
}
