#pragma once

#include "standin/Responder.h"

/// Carries the stand-in's messages to the clients, as badly as a test wants it. A connection keeps their order, also
/// when the delivery changes. `Delivery::Reversed` is a server that works on several requests at once: replies come
/// late, the last one first.
class Courier {
public:
    /// What was on its way arrives as before.
    void Deliver(Delivery delivery) { _delivery = delivery; }
    /// Takes what is to go out, and gives what arrives now. Also to be asked when nothing new goes out.
    Responder::Messages Carry(Responder::Messages messages);

private:
    struct Held {
        DateTime due;
        Responder::Outgoing message;
    };

    void Hold(Responder::Outgoing message, DateTime now);

    Delivery _delivery = Delivery::Sound;
    std::vector<Held> _held;
};
