#pragma once

#include "base/Bytes.h"
#include "net/ActionParam.h"
#include "net/PackageHead.h"

struct ActionKind;

/// The server's side of the messages, for the stand-in and for tests.
namespace ReplyWriter {

/// Under this name an answer may hold `Bytes` that follow its fields: what no list of fields describes.
inline constexpr char kRest[] = "rest of the body";

/// By the fields of the message class. Of a service, the value "function" tells which answer it is.
Bytes Body(const ActionKind& kind, const ActionParam& values);
/// With the head before it; not yet packed, enciphered or framed.
Bytes Reply(const PackageHead& head, ByteView body);

}
