#pragma once

#include "base/Callback.h"
#include "base/Dict.h"
#include "base/Format.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// The bridge to the phone's own side: the program calls methods there by name, and named messages with one text come
/// back. On a desktop a stand-in answers the calls.
class Phone {
public:
    using Arguments = std::vector<std::string>;
    using Method = std::function<std::string(const Arguments&)>;

    static Phone& Instance();

    /// Numbers are passed as text. A method that nobody answers gives an empty text and is logged once.
    template <class... Args> std::string Call(std::string_view method, const Args&... args)
    {
        return CallWith(method, Arguments { ToText(args)... });
    }
    std::string CallWith(std::string_view method, const Arguments& arguments);

    /// From any thread: `text` reaches the message's listeners in the next frame. One without a listener waits for its
    /// first.
    void Receive(std::string_view message, std::string_view text = {});
    void Listen(std::string_view message, Callback<const std::string&> listener);
    void StopListening(std::string_view message, const Callback<const std::string&>& listener);

    /// For the phone's side, or its stand-in: `method` answers from now on.
    void Answer(std::string_view name, Method method);
    /// Answers every method that has no answer of its own.
    void AnswerOthers(std::function<std::string(std::string_view, const Arguments&)> method);
    /// Forgets methods, listeners and waiting messages.
    void Reset();

private:
    void Deliver(const std::string& message, const std::string& text);

    Dict<std::string, Method> _methods;
    std::function<std::string(std::string_view, const Arguments&)> _others;
    Dict<std::string, std::vector<Callback<const std::string&>>> _listeners;
    Dict<std::string, std::vector<std::string>> _waiting;
    std::vector<std::string> _unanswered;
};
