/*
 * Holds messages back and lets them go when they are due. Carry hands new ones to Hold, which
 * picks their place and due time by the delivery set at that moment, and then gives out what is
 * due. The order of the list is the order of arrival.
 */
#include "standin/Courier.h"

#include "standin/ServerTime.h"

namespace {

constexpr double kDelay = 15; // seconds; less than a client waits for a reply
constexpr double kGathering = 1; // seconds whose replies arrive in reverse order

bool IsReply(const Responder::Outgoing& message) { return message.head.MsgId != 0; }

}

Responder::Messages Courier::Carry(Responder::Messages messages)
{
    const DateTime now = ServerTime::Now();
    for (Responder::Outgoing& message : messages) {
        if (IsReply(message) && _delivery == Delivery::Twice) {
            Hold(message, now);
        }
        if (IsReply(message) || _delivery != Delivery::RepliesOnly) {
            Hold(std::move(message), now);
        }
    }
    // Stable, so that messages that come due together leave in the order in which they stand.
    const auto waiting = std::ranges::stable_partition(_held, [&](const Held& each) { return each.due <= now; });
    Responder::Messages arriving;
    std::transform(_held.begin(), waiting.begin(), std::back_inserter(arriving),
        [](Held& each) { return std::move(each.message); });
    _held.erase(_held.begin(), waiting.begin());
    return arriving;
}

void Courier::Hold(Responder::Outgoing message, DateTime now)
{
    const bool reversed = _delivery == Delivery::Reversed;
    const auto isInLine = [&](const Held& each) {
        return each.message.client == message.client && (!reversed || IsReply(each.message) == IsReply(message));
    };
    const auto first = std::ranges::find_if(_held, isInLine);
    if (reversed && IsReply(message)) {
        // Replies 1, 2 and 3 of one second end up as 3, 2, 1: a newcomer goes before the first
        // reply waiting for its client and shares its due time.
        _held.insert(first, { first == _held.end() ? now.AddSeconds(kGathering) : first->due, std::move(message) });
        return;
    }
    // Not due before what its client still waits for: a sound message that follows a late one
    // after 5 seconds waits the other 10.
    DateTime due = now.AddSeconds(_delivery == Delivery::Late ? kDelay : 0);
    for (const Held& each : _held) {
        due = isInLine(each) ? std::max(due, each.due) : due;
    }
    _held.push_back({ due, std::move(message) });
}
