/*
 * Lets panels call optional callbacks without testing them first. A `Dele` returns nothing and
 * goes through `Invoke`; an `RDele` returns a value and goes through the `RInvoke` overload for
 * its number of arguments, which hands back the caller's default when no function is set.
 */
#pragma once

#include "base/Callback.h"

#include <functional>

/// The callbacks of the event panels. Calling one that isn't set does nothing, or gives the default.
namespace DelegateAssisstant {

using DeleCompleteCallback = Callback<>;
template <class... Args> using Dele = Callback<Args...>;
template <class R, class... Args> using RDele = std::function<R(Args...)>;

// `type_identity_t` keeps the arguments out of deduction, so `dele` alone fixes the types and a
// literal may be passed for a string parameter.
template <class... Args> void Invoke(const Dele<Args...>& dele, std::type_identity_t<Args>... args)
{
    dele(std::forward<Args>(args)...);
}

// The default is built by the caller even when `dele` is set and its value goes unused.
template <class R> R RInvoke(const RDele<R>& dele, std::type_identity_t<R> defaultValue)
{
    return dele ? dele() : std::move(defaultValue);
}
template <class R, class T0>
R RInvoke(const RDele<R, T0>& dele, std::type_identity_t<T0> t0, std::type_identity_t<R> defaultValue)
{
    return dele ? dele(std::forward<T0>(t0)) : std::move(defaultValue);
}
template <class R, class T0, class T1>
R RInvoke(const RDele<R, T0, T1>& dele, std::type_identity_t<T0> t0, std::type_identity_t<T1> t1,
    std::type_identity_t<R> defaultValue)
{
    return dele ? dele(std::forward<T0>(t0), std::forward<T1>(t1)) : std::move(defaultValue);
}
template <class R, class T0, class T1, class T2>
R RInvoke(const RDele<R, T0, T1, T2>& dele, std::type_identity_t<T0> t0, std::type_identity_t<T1> t1,
    std::type_identity_t<T2> t2, std::type_identity_t<R> defaultValue)
{
    return dele ? dele(std::forward<T0>(t0), std::forward<T1>(t1), std::forward<T2>(t2)) : std::move(defaultValue);
}

}
