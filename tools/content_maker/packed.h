/*
 * Packs a text in one go with zlib, into room reserved beforehand.
 */
#pragma once
#include <zlib.h>

#include <string>
#include <string_view>

inline std::string Pack(std::string_view text) {  // raw deflate
  std::string packed(compressBound(text.size()), '\0');
  z_stream stream{};
  // Negative window bits leave out zlib's header and checksum, so the reader must inflate with
  // negative bits too.
  deflateInit2(&stream, 9, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
  stream.avail_in = text.size();
  stream.next_out = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_out = packed.size();
  deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  deflateEnd(&stream);
  return packed;
}
