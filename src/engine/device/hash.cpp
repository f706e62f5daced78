/*
 * Hashes all the bytes in one call to OpenSSL and spells the digest through Hex.
 */
#include "engine/device/hash.h"

#include <openssl/sha.h>

#include "engine/device/encoding.h"

std::string Sha256(std::string_view bytes) {
  unsigned char digest[SHA256_DIGEST_LENGTH];
  SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest);
  return Hex({reinterpret_cast<const char*>(digest), sizeof digest});
}
