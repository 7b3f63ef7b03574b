#pragma once

#include "features/NoticeType.h"

#include <bitset>
#include <initializer_list>

class NoticeManager;

/// One run over all red dots. It is cut into steps, one for each frame, so that no frame scans all tables. The first
/// four decide the mail and the tabs of the event hub, the others the buttons of the home screen.
class NoticePass {
public:
    static constexpr int kSteps = 9;

    explicit NoticePass(NoticeManager& notices)
        : _notices(notices)
    {
    }
    /// In order, from 0: later steps use what earlier ones have found.
    void Run(int step);

private:
    void MailAndSignIn();
    void Growth();
    void Offers();
    void Funds();
    void HubAndMissions();
    void Shops();
    void BagAndGuild();
    void RoomAndModes();
    void Rest();

    /// Keeps a finding for a later step.
    void Note(NoticeType type, bool show) { _found[static_cast<size_t>(type)] = show; }
    bool Found(NoticeType type) const { return _found[static_cast<size_t>(type)]; }
    bool FoundAny(std::initializer_list<NoticeType> types) const;
    /// Keeps it and shows it.
    void Store(NoticeType type, bool show, int count = 0);
    bool IsRegistered(NoticeType type) const;

    NoticeManager& _notices;
    std::bitset<static_cast<size_t>(NoticeType::qqGame) + 1> _found;
};
