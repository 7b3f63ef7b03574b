/*
 * Passes named calls to the phone's side and named messages back, all through one shared object. A
 * call is answered before it returns, while a message goes through the background queue and
 * reaches its listeners from there. Messages without a listener are stored until `Listen` sends
 * them through that queue again.
 */
#include "engine/host/Phone.h"

#include "engine/object/Background.h"

Phone& Phone::Instance()
{
    static Phone phone;
    return phone;
}

std::string Phone::CallWith(std::string_view method, const Arguments& arguments)
{
    std::string answer;
    if (const Maybe<Method> found = _methods.Find(method)) {
        const Method answering = *found; // it may replace itself
        Guarded(method, [&] { answer = answering(arguments); });
    } else if (_others) {
        Guarded(method, [&] { answer = _others(method, arguments); });
    } else if (std::find(_unanswered.begin(), _unanswered.end(), method) == _unanswered.end()) {
        // Remembered, so that a method called every frame fills one log line.
        _unanswered.emplace_back(method);
        Log::Info("Nobody answers the phone's method {0}", method);
    }
    return answer;
}

void Phone::Receive(std::string_view message, std::string_view text)
{
    // The views may end before the queue gets to them, so the task owns copies.
    Background::Post([message = std::string(message), text = std::string(text)] { Instance().Deliver(message, text); });
}

void Phone::Deliver(const std::string& message, const std::string& text)
{
    const auto listeners = _listeners[message]; // one may add or remove others
    if (listeners.empty()) {
        _waiting[message].push_back(text);
    }
    for (const auto& listener : listeners) {
        Guarded(message, [&] { listener(text); });
    }
}

void Phone::Listen(std::string_view message, Callback<const std::string&> listener)
{
    _listeners[message].push_back(std::move(listener));
    // Taken out of the store first and sent on in their old order; the listener hears them after
    // `Listen` has returned.
    for (const std::string& text : std::exchange(_waiting[message], {})) {
        Receive(message, text);
    }
}

void Phone::StopListening(std::string_view message, const Callback<const std::string&>& listener)
{
    std::erase(_listeners[message], listener);
}

void Phone::Answer(std::string_view name, Method method) { _methods.Set(name, std::move(method)); }

void Phone::AnswerOthers(std::function<std::string(std::string_view, const Arguments&)> method)
{
    _others = std::move(method);
}

// The fallback and the logged names go too, so an unanswered method is logged anew.
void Phone::Reset() { *this = Phone(); }
