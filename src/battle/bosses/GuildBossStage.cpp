/*
 * Between turns the guild boss glides to a new place while its bombs are renewed and moved.
 * GetBossMoveSeed must have filled the list of places, and InstantiateGuildBoss must have set the
 * stage and the boss, before StartMove is called. StartMove fixes both ends of the glide and
 * switches the game state; UpdateBossMove then runs frame by frame and hands the turn over on
 * arrival.
 */
#include "battle/bosses/GuildBossStage.h"

#include "battle/Shorthand.h"
#include "battle/bosses/BombItem.h"
#include "battle/bosses/BossBuilder.h"
#include "engine/object/Clock.h"
#include "features/guild/club/MyGuild.h"
#include "settings/Animals.h"
#include "tables/guild/GuildBossTables.h"
#include "util/Random.h"
#include "util/Shortcuts.h"
#include "util/battle/Aim.h"
#include "util/battle/Field.h"

void GuildBossStage::InstantiateGuildBoss(ATKList& atkList)
{
    constexpr Vec2 kFirstPlace { 31, 19 };
    const auto guild = MyGuild::Get();
    CurBossStageID = guild->CurBossStageID;
    const DataGuildBoss& row = *TableGuildBoss::Instance().GetData(static_cast<uint32_t>(CurBossStageID));
    _guildBoss = BossBuilder::Make("Prefabs/Balloon_Boss", kFirstPlace);
    // The pool never starts below 1, so a boss already beaten still hangs there.
    const ATKList parts = BossBuilder::Rig(_guildBoss->Add<BossItem>(),
        { row.BossID, row.BossID, row.BossLevel, std::max(1.f, guild->CurBossHp), true, "Right" });
    atkList.insert(atkList.end(), parts.begin(), parts.end());
    Battle()._rightAnimalList.push_back(parts.back()->GetNode());
}

// --- moves

void GuildBossStage::GetBossMoveSeed()
{
    for (int row = 1; row <= 10; ++row) {
        // Rows are appended and the list isn't cleared, so a second call would make it longer.
        BossMoveList.push_back(row);
    }
    Util::Shuffle(1, BossMoveList);
}

int GuildBossStage::MoveOfTurn() const
{
    // Two turns share a place: turns 1 and 2 use index 0, turns 19 and 20 index 9. From turn 21 on
    // a list of ten has run out and the result is 0.
    const auto move = static_cast<size_t>((Battle().Turns() - 1) / 2);
    return move < BossMoveList.size() ? BossMoveList[move] : 0;
}

void GuildBossStage::StartMove()
{
    Battle().SetGameState(GameState::BossMove);
    lastBossPos = _guildBoss->WorldPosition();
    const Maybe<const DataMonsterPos> row = TableMonsterPos::Instance().GetData(static_cast<uint32_t>(MoveOfTurn()));
    // A place needs both x and y. Without a usable row the target is the present position, so the
    // boss stays put, but the two seconds still pass and the turn begins as usual.
    const bool known = row && !row->pos.empty() && row->pos[0].size() > 1;
    targetBossPos = known ? Vec2 { Util::GetPelkoWorldX(static_cast<float>(row->pos[0][0])),
        Util::GetPelkoWorldY(static_cast<float>(row->pos[0][1])) }
                          : lastBossPos;
    bossMoveTimer = 0;
    // New bombs are made before the loop, so they set out in the same turn as the older ones.
    CheckSpawnBomb();
    // The loop walks a copy, so that the list may change while the bombs are being sent off.
    for (const Ref<Node>& bomb : NodeList(_guildBombList)) {
        if (const Maybe<BombItem> item = bomb ? bomb->Get<BombItem>() : nullptr) {
            item->ApplyFlyWhenTurnsOver();
        }
    }
}

void GuildBossStage::UpdateBossMove()
{
    constexpr float kMove = 2; // seconds
    if (Battle().GameState() != GameState::BossMove || !_guildBoss) {
        return;
    }
    bossMoveTimer += Clock::Delta();
    if (bossMoveTimer >= kMove) {
        // The position is set once more because the last frame may overshoot the two seconds; the
        // boss ends exactly on the target.
        _guildBoss->SetWorldPosition(targetBossPos);
        Battle().SetGameState(GameState::WaitingForRightInput);
    } else {
        _guildBoss->SetWorldPosition(Util::LerpEaseInV3(lastBossPos, targetBossPos, bossMoveTimer / kMove));
    }
}

// --- bombs

void GuildBossStage::CheckSpawnBomb()
{
    // After a spawn one call is spent on the countdown, so the next pair comes two calls later at
    // the earliest, and only if both bombs are gone by then.
    if (_spawnBombCd > 0) {
        --_spawnBombCd;
        return;
    }
    if (!_guildBombList.empty()) {
        return;
    }
    _spawnBombCd = 1;
    const DataGuildBoss& row = *TableGuildBoss::Instance().GetData(static_cast<uint32_t>(CurBossStageID));
    // A boss that is the sheep's hero gets cats on its bombs; any other gets sheep.
    const int animal = Animals::Type(row.BossID == Animals::HeroType(Species::Sheep) ? Species::Cat : Species::Sheep);
    for (const int slot : { 1, 2 }) {
        BombItem& bomb = BossBuilder::Make("Prefabs/Balloon_Bomb", BossBuilder::kBombSpawn).Add<BombItem>();
        const ATKList parts
            = BossBuilder::Rig(bomb, { animal, animal, row.BossLevel, static_cast<float>(row.bombHp), false, "Right" });
        bomb.connectAnimal = parts.back()->GetNode();
        bomb.spawnPos = BossBuilder::kBombSpawn;
        bomb.Spawn(slot);
        _guildBombList.push_back(bomb.GetNode());
        Battle()._rightAnimalList.push_back(bomb.connectAnimal);
        for (const Ref<ATKAndDamage>& part : parts) {
            Battle().PartList(false).push_back(part);
            part->Init();
        }
    }
}

void GuildBossStage::RemoveBomb(const Node& bomb)
{
    // Once the last bomb is taken out, the empty list lets CheckSpawnBomb make new ones.
    std::erase_if(_guildBombList, [&](const Ref<Node>& node) { return node == &bomb; });
}
