#pragma once

#include "screens/tips/TipFrame.h"

struct GuildCardInfo;

/// A guild in short, with a button to apply.
class GuildCard final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_JoinGuild";

    void Open(const GuildCardInfo& guild);
};
