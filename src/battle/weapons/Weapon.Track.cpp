/*
 * Draws the dotted path that a shot would take while the player still aims. DrawTrack turns the
 * direction of the arm into a launch velocity and hands it to DrawArc, which sets dots along the
 * parabola; in a guided lesson NewbeeDrawTrack adds a second path for the wanted shot. Both lists
 * of dots are kept between calls, so a redraw moves the nodes it has, makes more when it runs
 * short and hides the rest. After DestoryTrack the next drawing starts from empty lists.
 */
#include "battle/weapons/Weapon.h"
#include "battle/Shorthand.h"
#include "battle/ai/AttackManage.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/props/TakenProps.h"
#include "core/player/PlayerLevel.h"
#include "engine/render/Camera.h"
#include "services/ResourceManager.h"
#include "settings/CurveDefines.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/stages/TutorialStageTables.h"
#include "util/GuildSkill.h"
#include "util/battle/Aim.h"

namespace {

/// How far ahead the player sees: it grows with the level and the battle.
float LineLength()
{
    // Half a unit for each turn up to 6, so turn 5 adds 2.5 and from turn 12 on the gain stays the
    // same. Without a row for the level only this part is left.
    constexpr float kTurn = 0.5f;
    constexpr float kMost = 6;
    const Maybe<const DataExp> row = TableExp::Instance().GetData(static_cast<uint32_t>(PlayerLevel::Instance().Level));
    return (row ? row->line_len : 0) + std::min(kTurn * static_cast<float>(Battle().Turns()), kMost);
}

bool IsAiming()
{
    // A counter that isn't in the dictionary reads as -1, so one that stands at 0 still counts as
    // aiming.
    const Dict<std::string, float>& params = Battle().Taken().PropParamDic;
    return params.Get(PropParamString::_miaozhunLeftCounter, -1) >= 0
        || params.Get(PropParamString::_miaozhunRightCounter, -1) >= 0;
}

/// The first lessons show how to aim, each once.
bool HasGuide()
{
    constexpr int kFirst = GameDefines::_newbeeStageStartID;
    constexpr std::pair<int, int> kGuided[]
        = { { kFirst, 0 }, { kFirst + 1, 0 }, { kFirst + 2, 2 }, { GameDefines::PeakFightStageId, 0 } };
    return std::ranges::count(kGuided, std::pair<int, int>(GameConfige::stageID, Battle().Turns())) > 0;
}

float Strength(float magnitude)
{
    // A pull of exactly MaxMagnitude() gives 1 / 1.5, about 0.67; 1 is reached only at one and a
    // half times that.
    return std::clamp(magnitude / (AttackManage::Instance().MaxMagnitude() * 1.5f), 0.f, 1.f);
}

float Forward() { return GameConfige::_isClient ? 1.f : -1.f; }

void HideFrom(const std::vector<Ref<Node>>& dots, size_t first)
{
    for (size_t i = first; i < dots.size(); ++i) {
        if (dots[i]) {
            dots[i]->SetActive(false);
        }
    }
}

}

/// A flight path, drawn with a dot every `step` seconds.
struct Weapon::Track {
    Vec2 from;
    Vec2 velocity;
    float step = 0;
    float length = 0;
};

void Weapon::DrawArc(std::vector<Ref<Node>>& dots, std::string_view resource, const Track& track)
{
    constexpr size_t kMost = 400;
    constexpr float kFirstDot = 0.35f; // of the last one's size
    const float gravity = gravityWeapon();
    Vec2 last = track.from;
    float way = 0;
    size_t count = 0;
    // Dot 0 lies at the start itself, where the step is zero, so it has angle 0 and the least
    // size. The straight steps are summed until they reach `length`, so the last dot may lie a
    // little beyond it; kMost ends the loop when the steps are too short to get there.
    do {
        if (count == dots.size()) {
            const Maybe<Node> dot = ResourceManager::Instance().GetResource<Node>(resource, true);
            if (!dot) {
                break;
            }
            dots.push_back(*dot);
        }
        const float time = static_cast<float>(count) * track.step;
        // The place after `time` seconds under constant gravity: with a step of 0.05, dot 2 stands
        // for 0.1 s and gravity has moved it by 0.005 times its value.
        const Vec2 place = track.from + track.velocity * time + Vec2 { 0, gravity * 0.5f * time * time };
        const Vec2 step = place - last;
        Node& dot = *dots[count++];
        dot.SetWorldPose(place, std::atan2(step.y, step.x) * kDegrees);
        dot.SetActive(true);
        way += step.Length();
        dot.SetScale(kFirstDot + (1 - kFirstDot) * std::min(way / track.length, 1.f));
        last = place;
    } while (way < track.length && count < kMost);
    HideFrom(dots, count);
}

void Weapon::DrawTrack(Vec2 dir, Node& attacker, float magnitude)
{
    if (GameConfige::HasSpecialType(SpecialGameType::黑夜)) {
        return;
    }
    const GameManager& battle = Battle();
    const bool left = battle.IsLeftToMove();
    // The shot goes opposite to the pull, so the left side must pull to the left and the other
    // side to the right. Otherwise the dots are destroyed, not merely hidden.
    if (left ? dir.x > 0 : dir.x < 0) {
        DestoryTrack();
        return;
    }
    const float curve = CurveDefines::WeaponTrackCurve.Evaluate(Strength(magnitude));
    float length = LineLength() * (1 + Util::GetGuildSkillAttribute(Util::LineLengthAdd));
    if (length > 0) {
        constexpr float kAimed = 30;
        constexpr float kStep = 0.05f;
        // Aiming replaces the length, guild bonus included, but only where there was a length to
        // begin with.
        length = IsAiming() ? kAimed : length;
        // Only the size of dir.x counts, since Forward() sets the side; y is negated because the
        // shot leaves opposite to the pull.
        const Vec2 velocity = Vec2 { std::abs(dir.x) * Forward(), -dir.y } * velocityCOE();
        // The curve scales the spacing and the length alike: at 0.5 both halve, so the number of
        // dots stays about the same.
        DrawArc(
            trackList, "Prefabs/Weapons/point", { attacker.WorldPosition(), velocity, kStep * curve, length * curve });
        const bool sniper = left == GameConfige::_isClient && battle.Taken().JuJiTimes(left) > 0;
        for (const Ref<Node>& dot : trackList) {
            dot->Find("point")->SetActive(!sniper);
            dot->Find("arrow")->SetActive(sniper);
        }
    } else {
        HideFrom(trackList, 0);
    }
    if (HasGuide()) {
        NewbeeDrawTrack(attacker, magnitude, { std::abs(dir.x), -dir.y });
    }
}

/// The shot that the lesson asks for, coloured by how near the player comes.
void Weapon::NewbeeDrawTrack(Node& attackerBody, float magnitude, Vec2 playerDir)
{
    const Maybe<const DataStageNewbee> row
        = TableStageNewbee::Instance().GetStageNewbeeData(GameConfige::stageID, Battle().Turns());
    const Maybe<Node> animal = attackerBody.Parent();
    const Maybe<ObjIndex> index = animal ? animal->Get<ObjIndex>() : nullptr;
    if (!row || !index || index->posID != row->attackerPosID) {
        return;
    }
    Maybe<ATKAndDamage> target;
    for (const Ref<ATKAndDamage>& atk : Battle().RightATKList()) {
        target = atk && atk->ATKID == row->targetAtkID ? atk.Get() : target;
    }
    if (!target) {
        return;
    }
    constexpr float kLesson = 12;
    constexpr float kStep = 0.05f;
    const Vec2 aim = Util::GetAttackDir(*this, *animal, target->GetBodyTrans(), row->needHighattack > 0);
    // A lesson takes full strength and a fixed length, so its path depends neither on the pull nor
    // on the player's level.
    const bool lesson = !GameConfige::_isPVP() && GameConfige::IsNewbeeStage();
    const float curve = CurveDefines::WeaponTrackCurve.Evaluate(lesson ? 1 : Strength(magnitude));
    const float length = lesson ? kLesson : LineLength();
    if (length <= 0) {
        HideFrom(newbeeTrackList, 0);
        return;
    }
    const Vec2 velocity = Vec2 { std::abs(aim.x) * Forward(), aim.y } * velocityCOE();
    DrawArc(newbeeTrackList, "Prefabs/Weapons/UnitPoint",
        { attackerBody.WorldPosition(), velocity, kStep * curve, length * curve });
    const Vec2 wanted { std::abs(aim.x), aim.y };
    // The angle between the two directions without its sign; atan2 of cross and dot needs neither
    // of them to have length 1. Both have a positive or zero x, so the side doesn't matter. A miss
    // of 7 degrees shows yellow, one of exactly 5 green.
    const float miss = std::abs(std::atan2(Vec2::Cross(wanted, playerDir), Vec2::Dot(wanted, playerDir))) * kDegrees;
    const Color color = (miss > 10 ? Color::Hex(0xFFFFFF)
            : miss > 5             ? Color::Hex(0xFFFF00)
                                   : Color::Hex(0x00FF00))
                            .WithAlpha(64 / 255.f);
    for (const Ref<Node>& dot : newbeeTrackList) {
        for (const Ref<Drawable>& arrow : dot->AllBelow<Drawable>()) {
            arrow->SetColor(color);
        }
    }
}

void Weapon::DestoryTrack()
{
    for (std::vector<Ref<Node>>* dots : { &trackList, &newbeeTrackList }) {
        for (const Ref<Node>& dot : *dots) {
            if (dot) {
                dot->Destroy();
            }
        }
        dots->clear();
    }
}
