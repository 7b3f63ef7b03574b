#pragma once

#include "net/RequestGuard.h"
#include "screens/tips/TipFrame.h"

struct PlayerDisplayInfo;

/// Another player in short, and what can be done with him.
class PlayerCard final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_SimpleInfomation";

    /// Beside the entry of a list that was touched, else in the middle.
    void Open(const Ptr<PlayerDisplayInfo>& info, Maybe<Node> touched);

private:
    void ShowFacts();
    void BindButtons();
    void OpenProfile();
    void AskToTalk(bool isFriend);
    void OpenTalk(int playerId);
    void Befriend();
    void Unfriend();
    void Block();

    Ptr<PlayerDisplayInfo> _info;
    RequestGuard _request;
};
