/*
 * Throws Gone and Missing with the type's name demangled, or as given when demangling fails.
 */
#include "base/Errors.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>
#include <string>

namespace {

std::string ReadableName(const char* type)
{
    int status = 0;
    // The demangler allocates with malloc, so free must release the name.
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(type, nullptr, nullptr, &status), &std::free);
    return status == 0 ? name.get() : type;
}

}

void ThrowGone(const char* type) { throw Gone(ReadableName(type) + " is gone"); }

void ThrowMissing(const char* type) { throw Missing("no " + ReadableName(type) + " was found"); }
