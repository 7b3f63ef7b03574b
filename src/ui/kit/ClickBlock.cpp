#include "ui/kit/ClickBlock.h"

#include "core/Manager.h"
#include "engine/object/Clock.h"
#include "engine/object/Component.h"

namespace {

struct HeldBlocks : Singleton<HeldBlocks> {
    std::vector<Ref<ClickBlock>> all;
};

}

void ClickBlock::Hold(Component& owner, float seconds)
{
    _owner = owner;
    _until = Clock::UnscaledNow() + seconds;
    auto& held = HeldBlocks::Instance().all;
    std::erase(held, Ref<ClickBlock>(this));
    held.push_back(this);
}

bool ClickBlock::Holds() const { return _owner && _owner->Running() && Clock::UnscaledNow() < _until; }

bool ClickBlock::Any()
{
    auto& held = HeldBlocks::Instance().all;
    std::erase_if(held, [](const Ref<ClickBlock>& block) { return !block || !block->Holds(); });
    return !held.empty();
}

void ClickBlock::ReleaseAll() { HeldBlocks::Instance().all.clear(); }
