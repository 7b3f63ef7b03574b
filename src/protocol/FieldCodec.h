#pragma once

#include "base/Bytes.h"
#include "net/ActionParam.h"
#include "net/Wire.h"

/// Reads and writes messages by their lists of fields.
namespace FieldCodec {

/// Leaves the reader `Broken` for a text or list that can't be as long as it says.
ActionParam Read(NetReader& reader, Wire::Fields fields);
/// A missing number goes out as 0, a missing text not at all.
void WriteRequest(NetWriter& writer, Wire::Fields fields, const ActionParam& values);
/// Every value in its order, each as text: for requests with numbered names.
void WriteAll(NetWriter& writer, const ActionParam& values);
/// The server's side: the body that `Read` reads. Numbers may be stored as any kind; what is missing is 0 or empty.
void AppendReply(Bytes& body, Wire::Fields fields, const ActionParam& values);

/// A stored number of any kind as another; 0 when there is none. Beyond a whole number's bounds it is the nearer one.
template <class T> T ToNumber(const ActionParam::Value* value);
/// "3,5,7" as numbers; what isn't one is left out.
std::vector<int> Numbers(std::string_view text, std::string_view separator = ",");

}

template <class T> T FieldCodec::ToNumber(const ActionParam::Value* value)
{
    const auto convert = [](const auto& stored) -> T {
        using S = std::decay_t<decltype(stored)>;
        if constexpr (std::is_floating_point_v<S> && std::is_integral_v<T> && !std::is_same_v<T, bool>) {
            return ToInt<T>(stored);
        } else if constexpr (std::is_arithmetic_v<S>) {
            return static_cast<T>(stored);
        } else if constexpr (std::is_same_v<S, DateTime>) {
            return static_cast<T>(stored.Ticks());
        } else if constexpr (std::is_same_v<S, std::monostate>) {
            return T();
        } else {
            throw WrongType("a number was expected");
        }
    };
    return value ? std::visit(convert, *value) : T();
}
