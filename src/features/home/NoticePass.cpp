#include "features/home/NoticePass.h"

#include "features/home/NoticeManager.h"

void NoticePass::Run(int step)
{
    static constexpr std::array<void (NoticePass::*)(), kSteps> steps = { &NoticePass::MailAndSignIn,
        &NoticePass::Growth, &NoticePass::Offers, &NoticePass::Funds, &NoticePass::HubAndMissions, &NoticePass::Shops,
        &NoticePass::BagAndGuild, &NoticePass::RoomAndModes, &NoticePass::Rest };
    (this->*steps.at(static_cast<size_t>(step)))();
}

bool NoticePass::FoundAny(std::initializer_list<NoticeType> types) const
{
    return std::ranges::any_of(types, [this](NoticeType type) { return Found(type); });
}

void NoticePass::Store(NoticeType type, bool show, int count)
{
    Note(type, show);
    _notices.privateSetNotice(type, show, count);
}

bool NoticePass::IsRegistered(NoticeType type) const { return _notices._notices.Contains(type); }
