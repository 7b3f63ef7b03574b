#pragma once

#include "standin/Call.h"

class DataItem;
class DataRecharge;

/// All who want to hear of something. One that throws is logged, and the others still hear.
template <class... Args> class Listeners {
public:
    void operator+=(std::function<void(Args...)> listener) { _all.push_back(std::move(listener)); }
    void Tell(Args... args) const
    {
        for (const auto& listener : _all) {
            Guarded("Stand-in", [&] { listener(args...); });
        }
    }

private:
    std::vector<std::function<void(Args...)>> _all;
};

/// How players hold a kind of items that doesn't simply lie in the bag.
struct GoodsKind {
    /// Adds the amount and pushes what has changed. It is negative only when `count` has said that there is so much.
    std::function<void(Player&, const DataItem&, int amount)> change;
    /// Without it the kind can't be paid with.
    std::function<int64_t(Player&, const DataItem&)> count {};
    /// Tells his client how much he has. Kinds whose family tells of them itself go without.
    std::function<void(const Player&)> tell {};
};

/// What is being paid for with money or vouchers.
struct Order {
    int id; // of the product
    const DataRecharge& product;
    std::string attached; // by the client; the store's road loses it
};

/// A family's products. The first family that offers an order delivers it; what nobody offers can't be paid for.
struct ProductKind {
    /// Whether it is one of this family's, and he may buy it now.
    std::function<bool(Player&, const Order&)> offers;
    /// Changes and pushes the product's own state, and returns the goods, which are then given and shown.
    std::function<Dict<int, int>(Player&, const Order&)> deliver;
};

/// Where a family tells what it answers and what it takes part in. A family is a file <Family>Answers.cpp anywhere
/// below this folder with a function Add<Family>Answers; it is found by itself. See docs/standin.md.
class Answers {
public:
    /// The reply's fields go by the names in the message class of the action.
    using Answer = std::function<ActionParam(Call&)>;
    using Test = std::function<bool(Call&)>;

    static Answers OfAllFamilies();

    void Add(int actionId, Answer answer);
    /// One function of a service. The reply has the same code unless it names another as "function".
    void Add(int actionId, int function, Answer answer);
    /// For an action that several families share: this one takes the requests that `test` accepts.
    void AddWhen(int actionId, Test test, Answer answer);
    /// Requests that get an empty reply unless somebody has a better one.
    void Accept(std::initializer_list<int> actionIds);
    bool Knows(int actionId) const { return _answers.Contains(actionId); }
    /// Null when nobody answers.
    Maybe<const Answer> Find(Call& call) const;

    /// Values of a player that are 0 again each day.
    void ResetDaily(std::vector<std::string> names);

    Listeners<Player&> onNewPlayer; // everybody's beginning: newcomers, veterans and the invented
    Listeners<Player&> onVeteran; // after that
    Listeners<Player&> onInvented; // when all of them exist
    Listeners<Realm&> onNewRealm; // after that
    Listeners<Player&, ActionParam&> onSnapshot; // may set fields of the login snapshot
    Listeners<Player&> onLogin; // what begins or ends with it; what it pushes follows the snapshot
    /// His state, which his client must know: told after a login, when his line is taken up again, and when a day has
    /// begun. He is online, and his client bears hearing it again, in whatever he is doing.
    Listeners<Player&> onTell;
    Listeners<Player&> onTellOpen; // the same for what a new level may open: told at a new level, too
    void TellState(Player& player) const;
    /// At a day's last second, for each real player who was there: adds what he has earned and not taken, and marks it
    /// as taken. He finds it in a letter.
    Listeners<Player&, Dict<int, int>&> onDayEnds;
    /// By `EEventType`: a run of the event has ended. The same for each real player whom it was open to, also when he
    /// was away; the clock shows a time at which it ran.
    Dict<int, Listeners<Player&, Dict<int, int>&>> onEventEnds;
    Listeners<Realm&> onRealmDay; // at 05:00; once, however many days have passed
    Listeners<Player&> onNewDay; // after that, for everybody, online or not
    Listeners<Realm&> onSecond; // once, however many have passed
    Listeners<Player&, Line> onClosed;
    Dict<int, Listeners<Call&>> onAnswered; // by action: it wasn't refused, and its reply is about to go out
    /// A listener gets the player, how many times, and the subject.
    Listeners<Player&, int, int>& OnDeed(Deed deed) { return deeds[deed.name]; }

    Dict<int, GoodsKind> goodsOfType; // by the item's type
    Dict<int, GoodsKind> goodsOfItem; // by its id; this holds over its type
    std::vector<ProductKind> products;
    Dict<std::string, Listeners<Player&, int, int>> deeds;

private:
    struct Choices {
        std::vector<std::pair<Test, Answer>> special;
        Answer usual;
        bool accepted = false;
    };

    Dict<int, Choices> _answers;
};
