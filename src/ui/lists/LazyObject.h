#pragma once

#include "base/Log.h"
#include "engine/object/Node.h"

/// A node that is made when it is first asked for, and can be given up and made again.
class LazyObject {
public:
    virtual ~LazyObject() = default;

    /// Nothing when making it has failed; that is tried again only after `Release`.
    Maybe<Node> Load()
    {
        if (!std::exchange(_exists, true)) {
            Guarded("Lazy object", [this] { _gameObject = Instantiate(); });
        }
        return _gameObject.Get();
    }
    /// It was made, or that was tried.
    bool Exists() const { return _exists; }
    void Release()
    {
        if (_gameObject) {
            Guarded("Lazy object", [this] { OnRelease(*_gameObject); });
        }
        _gameObject = Ref<Node>();
        _exists = false;
    }

protected:
    virtual Node& Instantiate() = 0;
    virtual void OnRelease(Node& node) = 0;

private:
    Ref<Node> _gameObject;
    bool _exists = false;
};
