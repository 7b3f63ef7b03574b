#pragma once

#include "base/Callback.h"
#include "base/Ref.h"

#include <memory>
#include <utility>

/// Something that ends in a later frame: a scene load, a download. The engine owns it and frees it in the frame after
/// it ended, when all who wait for it have had their turn.
class Operation : public Tracked {
public:
    virtual ~Operation() = default;

    bool Done() const { return _done; }
    float Progress() const { return _done ? 1 : _progress; }
    void SetProgress(float progress) { _progress = progress; }
    /// Ends it, on the main thread. The handlers run now.
    void Finish();
    /// Runs when the operation ends, or now when it has.
    void WhenDone(Callback<> handler);

private:
    std::vector<Callback<>> _handlers;
    float _progress = 0;
    bool _done = false;
};

/// Hands a new operation to the engine.
template <class T, class... Args> Ref<T> StartOperation(Args&&... args);

void AdoptOperation(std::unique_ptr<Operation> operation);

template <class T, class... Args> Ref<T> StartOperation(Args&&... args)
{
    auto made = std::make_unique<T>(std::forward<Args>(args)...);
    Ref<T> ref(made.get());
    AdoptOperation(std::move(made));
    return ref;
}
