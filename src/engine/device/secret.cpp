#include "engine/device/secret.h"

#include <openssl/crypto.h>

void WipeMemory(void* bytes, size_t size) { OPENSSL_cleanse(bytes, size); }

void Wipe(std::string& text) {
  text.resize(text.capacity());  // a longer one may have stood there
  WipeMemory(text.data(), text.size());
  text.clear();
}
