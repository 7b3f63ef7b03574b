#include "standin/Courier.h"

#include "standin/ServerTime.h"

namespace {

constexpr double kDelay = 15; // seconds; less than a client waits for a reply
constexpr double kGathering = 1; // seconds whose messages arrive in reverse order

bool IsReply(const Responder::Outgoing& message) { return message.head.MsgId != 0; }

}

Responder::Messages Courier::Carry(Responder::Messages messages)
{
    const DateTime now = ServerTime::Now();
    const auto hold = [&](double seconds) {
        for (Responder::Outgoing& message : std::exchange(messages, {})) {
            _held.push_back({ now.AddSeconds(seconds), std::move(message) });
        }
    };
    switch (_delivery) {
    case Delivery::Sound:
        break;
    case Delivery::Twice: {
        const Responder::Messages once = messages;
        std::ranges::copy_if(once, std::back_inserter(messages), IsReply);
        break;
    }
    case Delivery::Late:
        hold(kDelay);
        break;
    case Delivery::Reversed:
        hold(_held.empty() ? kGathering : (_held.front().due - now).TotalSeconds());
        break;
    case Delivery::RepliesOnly:
        std::erase_if(messages, [](const Responder::Outgoing& message) { return !IsReply(message); });
        break;
    }
    const auto due = std::ranges::find_if(_held, [&](const Held& each) { return each.due > now; });
    Responder::Messages arriving;
    std::ranges::transform(_held.begin(), due, std::back_inserter(arriving), &Held::message);
    _held.erase(_held.begin(), due);
    if (_delivery == Delivery::Reversed) {
        std::ranges::reverse(arriving);
    }
    std::ranges::move(messages, std::back_inserter(arriving));
    return arriving;
}
