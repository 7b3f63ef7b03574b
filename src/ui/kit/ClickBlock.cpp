/*
 * Keeps a shared list of blocks and answers whether the last tap falls under one of them. Hold
 * enters a block with its owner and end time, and HoldHere narrows it to a place. A block that has
 * ended stays listed until Any next sweeps it out.
 */
#include "ui/kit/ClickBlock.h"

#include "core/Manager.h"
#include "engine/input/Input.h"
#include "engine/object/Clock.h"
#include "engine/object/Component.h"
#include "ui/framework/UIFactory.h"

namespace {

struct HeldBlocks : Singleton<HeldBlocks> {
    std::vector<Ref<ClickBlock>> all;
};

}

void ClickBlock::Hold(Component& owner, float seconds)
{
    _owner = owner;
    _place.reset();
    _until = Clock::UnscaledNow() + seconds;
    auto& held = HeldBlocks::Instance().all;
    // Holding again renews the block instead of listing it twice.
    std::erase(held, Ref<ClickBlock>(this));
    held.push_back(this);
}

void ClickBlock::HoldHere(Component& owner, float seconds)
{
    Hold(owner, seconds);
    // Has to follow Hold, which clears the place.
    _place = Input::LastPosition();
}

void ClickBlock::KeepSecondTap(float closing)
{
    constexpr float kSecondTap = 0.05f; // whoever goes on tapping twice a second means the next thing
    if (const Maybe<UIBasicPanel> screen = UIFactory::Instance().GetTopPanel()) {
        HoldHere(*screen, closing + kSecondTap);
    }
}

bool ClickBlock::Holds() const { return _owner && _owner->Running() && Clock::UnscaledNow() < _until; }

bool ClickBlock::Covers(Vec2 tap) const
{
    constexpr float kSamePlace = 60; // design pixels
    // Without a place the block covers the whole display; with one, a tap exactly 60 away still
    // counts.
    return !_place || Vec2::Distance(tap, *_place) <= kSamePlace;
}

bool ClickBlock::Any()
{
    auto& held = HeldBlocks::Instance().all;
    std::erase_if(held, [](const Ref<ClickBlock>& block) { return !block || !block->Holds(); });
    const Vec2 tap = Input::LastPosition();
    return std::ranges::any_of(held, [=](const Ref<ClickBlock>& block) { return block->Covers(tap); });
}

void ClickBlock::ReleaseAll() { HeldBlocks::Instance().all.clear(); }
