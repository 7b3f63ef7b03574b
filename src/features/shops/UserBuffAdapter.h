#pragma once

#include "base/Ref.h"

#include <cstdint>
#include <string>
#include <string_view>

/// A buff as it travels: its state is a text.
struct UserBuff {
    int Type = 0;
    std::string Value;
};

/// A buff's state in typed fields.
class UserBuffAdapter {
public:
    enum Types { SeedTicket = 1, RankProtection = 2, RankPower = 3 };

    /// Nothing for an unknown type or an unreadable state.
    static Ptr<UserBuffAdapter> CreateAdapter(const UserBuff& buff);
    /// What using that item gives.
    template <class T> static T CreateAdapter(int itemID = 0)
    {
        T adapter;
        adapter.SetItemID(itemID);
        return adapter;
    }

    virtual ~UserBuffAdapter() = default;
    virtual std::string ToString() const = 0;
    virtual Types Type() const = 0;
    /// False when the text can't be read.
    virtual bool ToAdapter(std::string_view value) = 0;
    virtual void SetItemID(int itemID) = 0;
    UserBuff ToUserBuff() const { return { Type(), ToString() }; }
};

struct UserBuffSeedTicketAdapter final : UserBuffAdapter {
    static constexpr int kItem = 170001;
    std::string ToString() const override;
    Types Type() const override { return SeedTicket; }
    bool ToAdapter(std::string_view value) override;
    void SetItemID(int itemID) override;

    int64_t Ticks = 0; // when it ends
    int64_t DeltaTicks = 0; // what its item adds
    int64_t GainedTime = 0;
};

struct UserBuffRankProtectionAdapter final : UserBuffAdapter {
    static constexpr int kItem = 200001;
    std::string ToString() const override { return std::to_string(Count); }
    Types Type() const override { return RankProtection; }
    bool ToAdapter(std::string_view value) override;
    void SetItemID(int itemID) override;

    int Count = 0;
};

struct UserBuffRankPowerAdapter final : UserBuffAdapter {
    static constexpr int kItem = 999999;
    std::string ToString() const override { return Avaliable ? "1" : "0"; }
    Types Type() const override { return RankPower; }
    bool ToAdapter(std::string_view value) override;
    void SetItemID(int itemID) override { Avaliable = Avaliable || itemID == kItem; }

    bool Avaliable = false;
};
