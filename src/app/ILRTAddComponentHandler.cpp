#include "app/ILRTAddComponentHandler.h"

#include "app/GameRoot.h"

namespace {

bool Has(const Node& node, std::string_view className)
{
    const Maybe<const ComponentClass> wanted = ComponentTable::Instance().Find(className);
    const std::unique_ptr<Component> sample = wanted ? wanted->make() : nullptr;
    return sample
        && std::ranges::any_of(node.Components(), [&](const auto& has) { return typeid(*has) == typeid(*sample); });
}

}

void ILRTAddComponentHandler::OnInitialize()
{
    if (componentName.empty()) {
        Log::Error("必须填写componentName");
    } else if (Has(GetNode(), componentName)) {
        Log::Error("已经添加了:{0}", componentName);
    } else {
        GameRoot::ILRTAddComponent(GetNode(), componentName);
    }
}
