/*
 * Turns the buffs of an animal or wooden part into what is seen: particles, face states, scale,
 * tint and opacity. CheckEff puts a look on and EndLook takes it off; ShowBuffs and
 * CheckCancelAllBuff compare an earlier copy of the buff list with the present one to decide what
 * starts and what stops. Running particles are kept in particelDic under their held type, so a new
 * one replaces the old, and SetAlpha hides or shows them with the object. Fading is shared out:
 * SetAlpha sets the goal and repeated calls of AlphaUpdate approach it. Target suggestions compare
 * weapon and part tables and then swap colours.
 */
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/props/TakenProps.h"
#include "battle/weapons/Weapon.h"
#include "core/TimeEventManager.h"
#include "engine/effect/ParticleSystem.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/render/Drawables.h"
#include "services/ParticleManager.h"
#include "services/ResourceManager.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/UnitTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/text/Colors.h"

namespace {

// Serves both as the prefab's name and as the name of the planted child, which is how EndLook
// finds the flag again.
constexpr std::string_view kFlag = "ZhanglangFlag";
constexpr float kUndoDelay = 0.8f;

/// Held effects that simply come and go with their buff.
struct HeldEffect {
    BuffType buff;
    // The key in particelDic. Rows may share a buff but not a key, or starting the second effect
    // would end the first.
    AnimalParticelType held;
    // With 0, CheckEff starts nothing from this row, yet EndLook still ends whatever runs under
    // its key.
    int effect;
    bool topUI = false;
};
constexpr HeldEffect kHeldEffects[] = {
    { .buff = BuffType::龙宝宝武器, .held = AnimalParticelType::龙宝宝火, .effect = 196 },
    { .buff = BuffType::蓄力, .held = AnimalParticelType::蓄力, .effect = 203 },
    { .buff = BuffType::绵羊给武器Buff, .held = AnimalParticelType::绵羊, .effect = 209 },
    { .buff = BuffType::弹幕, .held = AnimalParticelType::弹幕, .effect = 0 },
    { .buff = BuffType::感电, .held = AnimalParticelType::感电, .effect = 288, .topUI = true },
    { .buff = BuffType::嘲讽, .held = AnimalParticelType::嘲讽, .effect = 289 },
    { .buff = BuffType::战魂, .held = AnimalParticelType::战魂, .effect = 231 },
    { .buff = BuffType::魔化, .held = AnimalParticelType::魔化_1, .effect = 145 },
    { .buff = BuffType::魔化, .held = AnimalParticelType::魔化_2, .effect = 231 },
    { .buff = BuffType::龙鳞无敌, .held = AnimalParticelType::龙鳞无敌, .effect = 348 },
    { .buff = BuffType::恶煞加成, .held = AnimalParticelType::恶煞加成, .effect = 0 },
    { .buff = BuffType::恶煞加成, .held = AnimalParticelType::恶煞受伤加成, .effect = 0 },
};

// These share one tint, so KeepsLook treats them as a group: the tint must outlast one of them
// while another is active.
bool Poisons(BuffType type) { return type == BuffType::香蕉 || type == BuffType::毒蛇武器 || type == BuffType::神兽毒; }
// These share the sleeping face; only 睡眠 adds a particle of its own.
bool PutsToSleep(BuffType type) { return type == BuffType::睡眠 || type == BuffType::恐惧 || type == BuffType::迷幻; }

bool Holds(const std::vector<ContinueDamageInfo>& infos, BuffType type)
{
    // Looks at the type alone, so a record whose counts have run out still counts as held while it
    // is in the list.
    return std::ranges::count(infos, type, &ContinueDamageInfo::_buffType) > 0;
}

Maybe<AnimalFaces> FaceOf(const ATKAndDamage& atk)
{
    const auto* animal = dynamic_cast<const AnimalATKAndDamage*>(&atk);
    // Null for ropes, boards and knots, which is how callers skip the face work for them.
    return animal ? animal->_face.Get() : nullptr;
}

/// Whichever way it faces.
void Resize(ATKAndDamage& atk, float scale)
{
    Node& node = atk.GetNode();
    // The sign of x carries the mirroring and must survive. The size is absolute: a node at
    // (-0.65, 0.65) resized to 1.3 becomes (-1.3, 1.3), and 1 restores it whatever came before.
    node.SetScale({ node.Scale().x < 0 ? -scale : scale, scale });
    if (const Maybe<AnimalFaces> face = FaceOf(atk)) {
        face->ChangeScale(scale);
    }
}

}

// --- held effects

void ATKAndDamage::ShowParticelEffect(AnimalParticelType type, int id, bool bTopUI)
{
    // Must come first: overwriting the entry would lose the id needed to stop the effect already
    // running under this type.
    EndParticelEffect(type);
    ParticleManager& particles = ParticleManager::Instance();
    const int running = particles.CreateParticleEffect(GetBodyTrans(), id, true, true, bTopUI);
    // The id is kept for ending the effect, the object for SetAlpha to switch it on and off.
    particelDic.Set(type, { running, particles.GetParticleByID(running).Get() });
}

void ATKAndDamage::EndParticelEffect(AnimalParticelType type)
{
    // A type that isn't running is simply passed over, so callers needn't check first.
    if (const Maybe<ParticelInfo> held = particelDic.Find(type)) {
        ParticleManager::Instance().EndParticleEffect(held->effID);
        particelDic.Remove(type);
    }
}

void ATKAndDamage::EndParticleOnDisable()
{
    // Has to be read before the loop below, which empties particelDic.
    const bool punished = particelDic.Contains(AnimalParticelType::天谴);
    // The keys are gathered first because EndParticelEffect removes entries, which must not happen
    // while particelDic is being walked.
    std::vector<AnimalParticelType> held;
    for (const auto& [type, info] : particelDic) {
        held.push_back(type);
    }
    for (auto type = held.rbegin(); type != held.rend(); ++type) {
        EndParticelEffect(*type);
    }
    if (!punished) {
        return;
    }
    // The punishment passes to the strongest animal left.
    Maybe<ATKAndDamage> next;
    for (const Ref<ATKAndDamage>& atk : GameManager::Instance()->Parts(_IsLeft())) {
        // Strictly greater, so the first of equals wins: with living animals at 30, 80 and 80 the
        // first 80 is taken. This part's own Hp must already be 0 or less, or it could be chosen
        // itself.
        if (atk && atk->_objType == ObjType::Animal && atk->Hp > 0 && (!next || atk->Hp > next->Hp)) {
            next = atk.Get();
        }
    }
    if (next) {
        next->ShowParticelEffect(AnimalParticelType::天谴, 224, false);
    }
}

void ATKAndDamage::OnDamage(float, DamageType damageType)
{
    // Damage types numbered up to kLastWeapon wake the target. 恐惧 shows the same sleeping face but
    // isn't cancelled here.
    if (static_cast<int>(damageType) <= kLastWeapon) {
        CancelBuff(BuffType::睡眠);
        CancelBuff(BuffType::迷幻);
    }
    UpStarAbilityManager::Instance().CheckNaMiGunRecover(*this);
}

void ATKAndDamage::OnDeath(DamageType)
{
    const int hidden = Layers::Number("CannotSee");
    const int death = Layers::Number("Death");
    GetNode().Walk(
        [=](Node& node) {
            // Nodes on CannotSee keep their layer; the others move to Death, which AlphaUpdate
            // takes as the sign to stop fading.
            if (node.Layer() != hidden) {
                node.SetLayer(death);
            }
        },
        false);
    GameManager::Instance()->SetCanAnimalsLaugh(false);
    EndParticleOnDisable();
}

bool ATKAndDamage::HasAnimal()
{
    const auto lives = [](const Ref<Node>& node) {
        // A null node or one without an animal component counts as not alive.
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        return animal && animal->Hp > 0;
    };
    return lives(GetNode()) || std::any_of(_ChildrenList.begin(), _ChildrenList.end(), lives);
}

// --- looks of buffs

void ATKAndDamage::CheckEff(BuffType buffType)
{
    // Works in two steps: the chain handles what needs code, then the table starts plain
    // particles. A buff can use both: 魔化 grows the target to 1.3 and then starts effects 145 and
    // 231.
    auto* animal = dynamic_cast<AnimalATKAndDamage*>(this);
    const Maybe<AnimalFaces> face = FaceOf(*this);
    if (buffType == BuffType::缩小) {
        Resize(*this, 0.65f);
    } else if (buffType == BuffType::魔化) {
        Resize(*this, 1.3f);
    } else if (buffType == BuffType::大嘴花) {
        PlantFlag();
    } else if (Poisons(buffType)) {
        Tint(Util::BananaAttackColor);
    } else if (buffType == BuffType::冰块 && face) {
        face->SetFrozen(true);
    } else if ((buffType == BuffType::反弹 || buffType == BuffType::乌龟反弹) && face) {
        face->SetDefence(true, buffType == BuffType::乌龟反弹);
    } else if (PutsToSleep(buffType)) {
        if (face) {
            face->SetSleep(true);
        }
        // An id of 0 means no sleep particle is running, so renewing the sleep doesn't start a
        // second one whose id would replace the first.
        if (buffType == BuffType::睡眠 && animal && animal->SleepParticleID == 0) {
            animal->SleepParticleID
                = ParticleManager::Instance().CreateParticleEffect(GetBodyTrans(), 174, true, true, true);
        }
    } else if (buffType == BuffType::恶煞加成) {
        // The effect depends on the unit, which is why the table row for this key holds 0.
        ShowParticelEffect(AnimalParticelType::恶煞加成, UpStarAbilityManager::Instance().GetEShaEffID(*this), false);
    }
    // 嘲讽 shows only on an animal that has a forced target, 战魂 only on an animal. Neither has a
    // branch above, so returning here skips nothing but the table.
    if ((buffType == BuffType::嘲讽 && !(animal && animal->ForceAttackTarget))
        || (buffType == BuffType::战魂 && !animal)) {
        return;
    }
    for (const HeldEffect& held : kHeldEffects) {
        if (held.buff == buffType && held.effect != 0) {
            // Real ids above twice kHeroOffset get the next effect, 210 instead of 209.
            const bool heroSheep = buffType == BuffType::绵羊给武器Buff && GetObjRealID() > 2 * kHeroOffset;
            ShowParticelEffect(held.held, held.effect + (heroSheep ? 1 : 0), held.topUI);
        }
    }
}

void ATKAndDamage::ShowBuffs(const std::vector<ContinueDamageInfo>& before)
{
    for (const ContinueDamageInfo& info : _continueDamageList) {
        // Types already in the earlier list are left alone, so their effects don't restart each
        // time the list changes.
        if (Hp > 0 && info._damageCounts > 0 && !Holds(before, info._buffType)) {
            CheckEff(info._buffType);
        }
    }
}

void ATKAndDamage::PlantFlag()
{
    constexpr std::string_view kMoving = "ZhanglangAnimationFlag";
    const Maybe<Node> parent = GetNode().Parent();
    // One flag is enough: none is planted if this node already has one, or if a moving one hangs
    // on it or under the parent's woodR or woodL.
    if (GetNode().Find(kFlag) || GetNode().Find(kMoving)
        || (parent && (parent->Find(Format("woodR/{0}", kMoving)) || parent->Find(Format("woodL/{0}", kMoving))))) {
        return;
    }
    const Maybe<Node> flag = ResourceManager::Instance().GetResource<Node>(Format("Prefabs/Weapons/{0}", kFlag), true);
    if (flag) {
        flag->SetWorldPosition(GetNode().WorldPosition());
        flag->SetParent(&GetNode());
        // Find(kFlag), here and in EndLook, depends on this exact name.
        flag->SetName(kFlag);
    }
}

void ATKAndDamage::CheckCancelBuff(BuffType item)
{
    // This buff acts when it is cancelled, and other records of it may still be waiting, so it
    // bypasses KeepsLook and sorts out its own particle.
    if (item == BuffType::天谴) {
        PunishFromAbove();
    } else if (!KeepsLook(item)) {
        EndLook(item);
    }
}

/// Whether another record holds the look. One of the same type shows it anew.
bool ATKAndDamage::KeepsLook(BuffType item)
{
    for (const ContinueDamageInfo& info : _continueDamageList) {
        const BuffType type = info._buffType;
        // The groups work one way: a sleep record keeps the look of a poison that ends, but a
        // poison record doesn't keep the look of a sleep that ends. Records with a count of 0 keep
        // nothing.
        const bool holds = type == item || (Poisons(item) && (Poisons(type) || PutsToSleep(type)))
            || (PutsToSleep(item) && PutsToSleep(type));
        if (holds && info._damageCounts != 0) {
            if (type == item) {
                CheckEff(item);
            }
            return true;
        }
    }
    return false;
}

void ATKAndDamage::EndLook(BuffType item)
{
    const Maybe<AnimalFaces> face = FaceOf(*this);
    if (item == BuffType::缩小 || item == BuffType::魔化) {
        // Both size buffs set an absolute scale, so 1 undoes either.
        Resize(*this, 1);
    } else if (item == BuffType::大嘴花 || Poisons(item)) {
        // Runs after this call has returned, so the buff type is captured by value. The tint and
        // the flag outlast their buff by kUndoDelay.
        const auto undo = [this, item] {
            if (item != BuffType::大嘴花) {
                Tint({});
            } else if (const Maybe<Node> flag = GetNode().Find(kFlag)) {
                flag->Destroy();
            }
            if (item == BuffType::香蕉) {
                EndParticelEffect(AnimalParticelType::重伤);
            }
        };
        TimeEventManager::Instance().InitTimeEvent(Self_Increase, kUndoDelay, { this, undo })->Start();
    } else if (face && item == BuffType::冰块) {
        face->SetFrozen(false);
    } else if (face && (item == BuffType::反弹 || item == BuffType::乌龟反弹)) {
        face->SetDefence(false, item == BuffType::乌龟反弹);
    } else if (face && PutsToSleep(item)) {
        face->SetSleep(false);
    }
    if (auto* animal = dynamic_cast<AnimalATKAndDamage*>(this)) {
        if (item == BuffType::睡眠 && animal->SleepParticleID != 0) {
            ParticleManager::Instance().EndParticleEffect(animal->SleepParticleID);
            // Back to 0, or CheckEff would never start the particle again.
            animal->SleepParticleID = 0;
        } else if (item == BuffType::嘲讽) {
            animal->ForceAttackTarget = nullptr;
        }
    }
    // Walks all rows of the buff, including those CheckEff didn't start; ending them does nothing.
    for (const HeldEffect& held : kHeldEffects) {
        if (held.buff == item) {
            EndParticelEffect(held.held);
        }
    }
}

void ATKAndDamage::PunishFromAbove()
{
    bool waits = false;
    for (const ContinueDamageInfo& info : _continueDamageList) {
        if (info._buffType != BuffType::天谴) {
            continue;
        }
        // Records still waiting keep the particle up; those at 0 turns strike now if they carry
        // damage. With one record at 0 and one at 2, a strike starts and the particle stays.
        if (info._waitTurns != 0) {
            waits = true;
        } else if (info._damage > 0) {
            GameManager::Instance()->Taken().strikes.push_back(
                Start(DelayTalkTianQianDamage(static_cast<float>(info._damage))));
        }
    }
    if (!waits) {
        EndParticelEffect(AnimalParticelType::天谴);
    }
}

void ATKAndDamage::CheckCancelAllBuff(const std::vector<ContinueDamageInfo>& before)
{
    // The buff list must already be in its new state. Ended looks go before new ones appear: if 缩小
    // gives way to 魔化, the scale goes to 1 and then 1.3, while the reverse order would leave it at
    // 1.
    for (const ContinueDamageInfo& info : before) {
        if (!Holds(_continueDamageList, info._buffType)) {
            CheckCancelBuff(info._buffType);
        }
    }
    ShowBuffs(before);
}

// --- colour and opacity

void ATKAndDamage::Tint(Color color)
{
    for (const Ref<PictureDrawable>& picture : GetNode().AllBelow<PictureDrawable>()) {
        picture->SetColor(color);
    }
    if (const Maybe<AnimalFaces> face = FaceOf(*this)) {
        face->TurnToColor(color);
    }
}

std::vector<Ref<Drawable>> ATKAndDamage::_meshs() const
{
    // Uses Kind() rather than _objType, which isn't set until Init. Animals get an empty list
    // because they are coloured through their face.
    const ObjType kind = Kind();
    const bool wood = kind == ObjType::Rope || kind == ObjType::Board || kind == ObjType::Knot;
    return wood ? GetNode().AllBelow<Drawable>() : std::vector<Ref<Drawable>>();
}

void ATKAndDamage::ResetAlpha()
{
    for (const Ref<Drawable>& mesh : _meshs()) {
        mesh->SetColor({});
    }
    if (const Maybe<AnimalFaces> face = FaceOf(*this)) {
        face->SetAlpha(1);
    }
    currentAlpha = 1; // what should be unseen fades again
}

void ATKAndDamage::AlphaUpdate()
{
    static const int death = Layers::Number("Death");
    // Dead parts stop fading, except bosses, which go on at 0 Hp.
    if (needToBeAlpha == currentAlpha || GetNode().Layer() == death || (Hp <= 0 && !isBoss)) {
        return;
    }
    const std::vector<Ref<Drawable>> meshs = _meshs();
    const Maybe<AnimalFaces> face = FaceOf(*this);
    if (meshs.empty() && !face) {
        return;
    }
    // Reads the opacity really on screen, since the stored value starts at -1 and others may have
    // changed the colours.
    currentAlpha = face ? face->GetCurrentAlpha() : meshs.front()->GetColor().a;
    if (needToBeAlpha == currentAlpha) {
        return;
    }
    // The starting opacity is taken only when a fade begins. Taking it on each call would bend the
    // straight blend below.
    lastAlpha = alphaTimer == 0 ? currentAlpha : lastAlpha;
    alphaTimer += Clock::Delta();
    const bool done = alphaTimer > ALPHA_CHANGE_DURATION;
    // From 1 to 0 with a duration of 1, a timer at 0.25 gives 1 + (0 - 1) * 0.25 = 0.75. Past the
    // duration the goal is used exactly, so the equality test above can end the fade.
    const float alpha
        = done ? needToBeAlpha : lastAlpha + (needToBeAlpha - lastAlpha) * alphaTimer / ALPHA_CHANGE_DURATION;
    for (const Ref<Drawable>& mesh : meshs) {
        mesh->SetColor(Color().WithAlpha(alpha));
    }
    if (face) {
        face->SetAlpha(alpha);
    }
    if (done) {
        // Zero marks that no fade is running, so the next one takes a new starting opacity.
        alphaTimer = 0;
        currentAlpha = needToBeAlpha;
    }
}

void ATKAndDamage::SetAlpha(float toBeAlpha, bool isProp)
{
    if (!isProp) {
        // A goal of exactly 0 is reserved for props. Other callers asking for 0 get 0.01, so they
        // can neither set that state nor lift it.
        if (needToBeAlpha == 0) {
            return; // a prop hides it
        }
        toBeAlpha = toBeAlpha <= 0 ? 0.01f : toBeAlpha;
    }
    needToBeAlpha = toBeAlpha;
    for (const auto& [type, info] : particelDic) {
        // Particles don't fade; they switch at goals of exactly 0 and 1. A goal of 0.01 or 0.5
        // leaves them as they are.
        if (!info.effObj || (toBeAlpha != 0 && toBeAlpha != 1)) {
            continue;
        }
        info.effObj->SetActive(toBeAlpha == 1);
        const Maybe<ParticleSystem> particles = info.effObj->GetBelow<ParticleSystem>();
        if (toBeAlpha == 1 && particles) {
            particles->Play();
        }
    }
}

// --- suggested targets

bool ATKAndDamage::CanBeSuggestTarget(const Weapon& weapon, float HpCOE)
{
    const Maybe<const DataWeapons> row = TableWeapons::Instance().GetData(static_cast<uint32_t>(weapon.WeaponID));
    const Maybe<const DataBoards> board = TableBoards::Instance().GetData(static_cast<uint32_t>(GetObjTypeID(true)));
    // Animals are measured against the fixed kAnimal and need no board row; the wooden kinds read
    // theirs from it below.
    if (!row || (!board && _objType != ObjType::Animal)) {
        return false;
    }
    constexpr float kAnimal = 90;
    switch (_objType) {
    case ObjType::Rope:
        return board->rope_base_hp * HpCOE <= row->base_atn_to_rope;
    case ObjType::Board:
        return board->board_base_hp * HpCOE <= row->base_atn_to_board;
    case ObjType::Animal:
        // With HpCOE at 0.5 the bar is 45, so a weapon with a base of 45 against animals is just
        // enough.
        return kAnimal * HpCOE <= row->base_atn_to_animal;
    case ObjType::Knot:
        return board->knot_base_hp * HpCOE <= row->base_atn_to_knot;
    case ObjType::Null:
        break;
    }
    return false;
}

void ATKAndDamage::SetSuggestTarget(bool show)
{
    // Other colours stay: something else has set them.
    const Color from = show ? Color() : Util::ColorTwinkle;
    const Color to = show ? Util::ColorTwinkle : Color();
    if (const Maybe<AnimalFaces> face = FaceOf(*this)) {
        if (face->GetCurrentColor() == from) {
            face->TurnToColor(to);
        }
    }
    // Each mesh is tested by itself, so one with another colour doesn't stop the rest from
    // changing.
    for (const Ref<Drawable>& mesh : _meshs()) {
        if (mesh->GetColor() == from) {
            mesh->SetColor(to);
        }
    }
}

void ATKAndDamage::UpdateNewbeeNotification(const Weapon& weapon, float HpCOE)
{
    // Only ever turns the hint on; taking it off needs SetSuggestTarget(false).
    if (CanBeSuggestTarget(weapon, HpCOE)) {
        SetSuggestTarget(true);
    }
}
