#include "util/Random.h"

#include "engine/storage/Cipher.h"

#include <cstring>

namespace Util {

int32_t RandomRange(int32_t max)
{
    if (max == 0) {
        return 0;
    }
    const Bytes bytes = Cipher::Random(sizeof(int32_t));
    int32_t value = 0;
    std::memcpy(&value, bytes.data(), sizeof value);
    return static_cast<int32_t>(std::abs(int64_t { value } % max));
}

int32_t RandomRange(int32_t min, int32_t max) { return min + RandomRange(max - min); }

}
