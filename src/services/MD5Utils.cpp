/*
 * Turns bytes into an MD5 digest, which can't be turned back.
 */
#include "services/MD5Utils.h"

#include "engine/storage/Cipher.h"

std::string MD5Utils::Encrypt(ByteView buffer) { return Text::ToHex(Cipher::Md5(buffer)); }
