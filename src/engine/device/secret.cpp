#include "engine/device/secret.h"

#include <openssl/crypto.h>

void WipeMemory(void* bytes, size_t size) { OPENSSL_cleanse(bytes, size); }

void Wipe(std::string& text) {
  WipeMemory(text.data(), text.size());
  text.clear();
}
