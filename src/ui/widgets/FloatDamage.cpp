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

/// Names and messages of the battle's screen: the players' plates, the series of hits, the banner.
std::vector<Rect> Words()
{
    constexpr std::pair<std::string_view, std::string_view> kPlaces[]
        = { { "an_tl", "FR_Head" }, { "an_tl", "FR_HeadStage" }, { "an_tr", "FR_Head" }, { "an_tr", "FR_HeadStage" },
              { "an_center", "combos" }, { "an_center", "Prop" } };
    std::vector<Rect> boxes;
    const Maybe<UIBasicPanel> screen = BattleScreen();
    for (const auto& [region, name] : kPlaces) {
        const Maybe<Node> corner = screen ? screen->GetNode().Find(region) : nullptr;
        const Maybe<Node> words = corner ? corner->FindDeep(name) : nullptr;
        if (!words || !words->ActiveInTree()) {
            continue;
        }
        const Vec2 place = Interface::Root().ToLocal(words->WorldPosition());
        Rect box { place, place };
        for (const Ref<Widget>& widget : words->AllBelow<Widget>(false)) {
            auto* label = dynamic_cast<Label*>(widget.Get());
            const Vec2 centre = Interface::Root().ToLocal(widget->GetNode().WorldPosition());
            const Rect part = Rect::Around(centre, label ? label->PrintedSize() : widget->Size());
            box = box.With(part.min).With(part.max);
        }
        boxes.push_back(box);
    }
    return boxes;
}

}

FloatDamage& FloatDamage::Instance()
{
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
        const int level = ToInt(static_cast<float>(nDamage) / strongest / 0.2f);
        item->SetFontSize(CurveDefines::Damage_FontSizeCurve.Evaluate(static_cast<float>(level)));
        if (type == EFloatDamageType::normal) {
            const Colors colors = ColorsOf(level, attributeType);
            item->SetFontColor(colors.top, colors.bottom);
        }
    }
    // Over the battle, its effects and bars, below its menus and all that opens over it. It ends with that screen.
    const Maybe<UIBasicPanel> battleScreen = BattleScreen();
    numbers.GetNode().SetParent(battleScreen ? &battleScreen->GetNode() : &Interface::Root(), false);
    numbers.GetNode().Get<DepthGroup>()->SetDepth(battleScreen ? battleScreen->Depth() + 1 : kDamageDepth);
    numbers.active_damagesList.push_back(*item);
    item->Show(nDamage, type, target, bornWorldPos, xOffset, yOffset);
    return item;
}

void FloatDamage::Follow()
{
    if (ActiveDamages().empty()) {
        return;
    }
    std::vector<Rect> taken = Words();
    for (const Ref<FloatDamageItem>& item : ActiveDamages()) {
        if (item) {
            item->Follow(taken);
        }
    }
}

void FloatDamage::RecyleFloatWord(FloatDamageItem& item)
{
    FloatDamage& numbers = Instance();
    std::erase(numbers.active_damagesList, Ref<FloatDamageItem>(item));
    numbers._free[item.Type()].push_back(item);
}

const std::vector<Ref<FloatDamageItem>>& FloatDamage::ActiveDamages() { return Instance().active_damagesList; }
