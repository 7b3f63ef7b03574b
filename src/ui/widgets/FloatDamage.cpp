/*
 * Hands out the floating numbers, keeps them in view and takes them back when they have faded.
 * Spawn takes an item from the free ones of its type, or makes one from a template, sets its size
 * and colours, and starts it. Follow then lays out the active ones, and RecyleFloatWord moves an
 * item from the active list to the free ones. All of it lives on one node, which is hung below the
 * battle's screen while there is one.
 */
#include "ui/widgets/FloatDamage.h"

#include "battle/flow/GameManager.h"
#include "engine/object/Layers.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "services/ResourceManager.h"
#include "settings/CurveDefines.h"
#include "ui/framework/UIBasicPanel.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatDamageItem.h"

namespace {

constexpr int kDamageDepth = 99; // outside a battle

// Types without a template yield an empty name, for which Take returns nothing and Spawn shows no
// number.
std::string_view TemplateOf(EFloatDamageType type)
{
    switch (type) {
    case EFloatDamageType::normal:
        return "Prefabs/FloatLabels/Float - Damage_Normal";
    case EFloatDamageType::recover:
        return "Prefabs/FloatLabels/Float - Recovery_Normal";
    case EFloatDamageType::money_add:
        return "Prefabs/FloatLabels/Float - MoneyAdd";
    default:
        return {};
    }
}

struct Colors {
    Color top;
    Color bottom;
};

Colors ColorsOf(int level, DamageAttributeType element)
{
    constexpr int kLight = 30;
    // Weak hits are grey to white whatever their element; the element's colours begin at level 30.
    if (level < kLight) {
        return { { 0.5f, 0.5f, 0.5f }, { 1, 1, 1 } };
    }
    switch (element) {
    case DamageAttributeType::雷电伤害:
        return { { 0.615f, 0, 1 }, { 1, 0, 0.517f } };
    case DamageAttributeType::冰冻伤害:
        return { { 0, 0.39f, 1 }, { 0, 1, 1 } };
    case DamageAttributeType::火焰伤害:
        return { { 1, 0, 0 }, { 1, 0.972f, 0 } };
    default:
        return { { 1, 0.619f, 0 }, { 0.984f, 1, 0 } };
    }
}

Maybe<UIBasicPanel> BattleScreen() { return UIFactory::Instance().GetUiPanel(UIID_BattleMain); }

/// In design pixels.
Rect BoxOf(Widget& widget)
{
    auto* label = dynamic_cast<Label*>(&widget);
    // A label counts with its printed text, not its whole area, so that the empty margin around
    // short words stays free for numbers.
    const Rect box = Rect::Around(widget.LocalBox().Center(), label ? label->PrintedSize() : widget.Size());
    const auto onDisplay = [&](Vec2 corner) { return Interface::Root().ToLocal(widget.GetNode().ToWorld(corner)); };
    return Rect { onDisplay(box.min), onDisplay(box.min) }.With(onDisplay(box.max));
}

/// Words and buttons of the battle's screen, but for those that hang on the field.
std::vector<Rect> Words()
{
    constexpr std::string_view kPlaces[]
        = { "an_tl", "an_tr", "an_top", "an_bl", "an_br", "an_b", "an_center/combos", "an_center/Prop",
              "an_center/YourTurn", "an_center/FR_LeaderSkill", "an_center/DialogParent", "an_center/FR_AutoAccount" };
    std::vector<Rect> boxes;
    const Maybe<UIBasicPanel> screen = BattleScreen();
    for (const std::string_view name : kPlaces) {
        const Maybe<Node> place = screen ? screen->GetNode().Find(name) : nullptr;
        if (!place || !place->ActiveInTree()) {
            continue;
        }
        for (const Ref<Widget>& widget : place->AllBelow<Widget>(false)) {
            const Rect box = BoxOf(*widget);
            const auto holds = [&](const Rect& other) { return other.Contains(box.min) && other.Contains(box.max); };
            const bool shows = widget->Running() && !dynamic_cast<Box*>(widget.Get()) && !box.Empty();
            // A box that lies wholly within one already listed adds nothing to avoid, so it is
            // left out, which keeps the search for free places short.
            if (shows && std::ranges::none_of(boxes, holds)) {
                boxes.push_back(box);
            }
        }
    }
    return boxes;
}

}

FloatDamage& FloatDamage::Instance()
{
    // The reference is tested on each call, not just the first, because the node can end with the
    // battle's screen it hangs on; the next call then builds a new one with empty lists.
    static Ref<FloatDamage> mInst;
    if (!mInst) {
        Node& node = Node::Make("FloatDamageManage", &Interface::Root());
        node.SetLayer(Layers::Number("UI"));
        node.Add<DepthGroup>().SetDepth(kDamageDepth);
        mInst = node.Add<FloatDamage>();
    }
    return *mInst;
}

Maybe<FloatDamageItem> FloatDamage::Take(EFloatDamageType type)
{
    Items& free = _free[type];
    while (!free.empty()) {
        const Ref<FloatDamageItem> item = free.back();
        free.pop_back();
        // A kept reference may have lost its item, so empty ones are dropped until a living one
        // turns up.
        if (item) {
            return *item;
        }
    }
    const std::string_view name = TemplateOf(type);
    const Maybe<Node> made = name.empty() ? nullptr : ResourceManager::Instance().GetResource<Node>(name, true);
    if (!made) {
        return nullptr;
    }
    made->SetParent(&GetNode(), false);
    made->SetScale(1);
    return made->GetOrAdd<FloatDamageItem>();
}

Maybe<FloatDamageItem> FloatDamage::Spawn(int nDamage, float, EFloatDamageType type, DamageAttributeType attributeType,
    Vec2 bornWorldPos, float xOffset, float yOffset, Maybe<Node> target)
{
    FloatDamage& numbers = Instance();
    const Maybe<FloatDamageItem> item = numbers.Take(type);
    if (!item) {
        return nullptr;
    }
    if (type == EFloatDamageType::normal || type == EFloatDamageType::recover) {
        const Maybe<GameManager> battle = GameManager::Instance();
        const float strongest = battle ? std::max(1.f, battle->DamageFontSizeCOE()) : 1;
        // Each fifth of the battle's measure is one level: with a measure of 100, a hit of 300 is
        // 3 / 0.2 = level 15, and one of 700 is level 35, which gets its element's colours. The
        // measure is at least 1, so the division can't fail.
        const int level = ToInt(static_cast<float>(nDamage) / strongest / 0.2f);
        item->SetFontSize(CurveDefines::Damage_FontSizeCurve.Evaluate(static_cast<float>(level)));
        if (type == EFloatDamageType::normal) {
            const Colors colors = ColorsOf(level, attributeType);
            item->SetFontColor(colors.top, colors.bottom);
        }
    }
    // Over the battle, its effects and bars, below its menus and all that opens over it. It ends with that screen.
    const Maybe<UIBasicPanel> battleScreen = BattleScreen();
    // Moving the shared node takes along every number below it, also those already rising.
    numbers.GetNode().SetParent(battleScreen ? &battleScreen->GetNode() : &Interface::Root(), false);
    numbers.GetNode().Get<DepthGroup>()->SetDepth(battleScreen ? battleScreen->Depth() + 1 : kDamageDepth);
    numbers.active_damagesList.push_back(*item);
    item->Show(nDamage, type, target, bornWorldPos, xOffset, yOffset);
    return item;
}

void FloatDamage::Follow()
{
    // Collecting the words walks through much of the battle's screen, so it is skipped while no
    // number is up.
    if (ActiveDamages().empty()) {
        return;
    }
    std::vector<Rect> taken = Words();
    for (const Ref<FloatDamageItem>& item : ActiveDamages()) {
        if (item) {
            // Each item adds its own box to `taken`, so the order of the list decides who gives
            // way: later numbers avoid earlier ones.
            item->Follow(taken);
        }
    }
}

void FloatDamage::RecyleFloatWord(FloatDamageItem& item)
{
    FloatDamage& numbers = Instance();
    std::erase(numbers.active_damagesList, Ref<FloatDamageItem>(item));
    // The type has to be the one it was shown with, since the free items are kept by type and each
    // type has its own template.
    numbers._free[item.Type()].push_back(item);
}

const std::vector<Ref<FloatDamageItem>>& FloatDamage::ActiveDamages() { return Instance().active_damagesList; }
