/*
 * Compresses a byte array in memory with zlib, in one go.
 */
#include "standin/gzip.h"

#include <zlib.h>

namespace standin {

QByteArray Gzip(const QByteArray& bytes) {
  constexpr int GzipWrapper = 16;
  z_stream stream{};
  deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, MAX_WBITS + GzipWrapper, 8, Z_DEFAULT_STRATEGY);
  // deflateBound gives the largest size the result can have, so one call with Z_FINISH is enough;
  // afterwards the array is cut to what was written.
  QByteArray packed(static_cast<qsizetype>(deflateBound(&stream, static_cast<uLong>(bytes.size()))), 0);
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = static_cast<uInt>(bytes.size());
  stream.next_out = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_out = static_cast<uInt>(packed.size());
  deflate(&stream, Z_FINISH);
  packed.resize(static_cast<qsizetype>(stream.total_out));
  deflateEnd(&stream);
  return packed;
}

}  // namespace standin
