#pragma once

#include "base/Ref.h"

#include <memory>

/// Drops every manager, so that the next use of each makes a fresh one. For tests and the end of the program.
void ResetAllManagers();

/// For `Singleton`: remembers how to drop an instance.
void RememberManager(void (*reset)());

/// One object of its class for the whole program, made on first use; main thread only.
template <class T> class Singleton : public Tracked {
public:
    static T& Instance()
    {
        if (!_instance) {
            _instance = std::make_unique<T>();
            RememberManager(&Singleton::Drop);
        }
        return *_instance;
    }
    /// The next use makes a fresh object.
    static void Drop() { _instance.reset(); }
    virtual ~Singleton() = default;

protected:
    Singleton() = default;

private:
    static inline std::unique_ptr<T> _instance;
};

/// The steps of a manager's life. The root object and the scenes decide which manager gets which.
class ManagerSteps {
public:
    virtual void Init() { }
    virtual void Update() { }
    virtual void LateUpdate() { }
    /// A scene change.
    virtual void Reset() { }
    /// The player logs out.
    virtual void Release() { }
    virtual void OnAppQuit() { }
    virtual void OnAppPause(bool) { }
    virtual void OnAppFocus(bool) { }

protected:
    ~ManagerSteps() = default;
};

template <class T> class SystemBasis : public Singleton<T>, public ManagerSteps { };
