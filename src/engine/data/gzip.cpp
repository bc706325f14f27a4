#include "engine/data/gzip.h"

#include <zlib.h>

#include <algorithm>
#include <stdexcept>

namespace engine {

namespace {

constexpr int GzipWindow = 15 + 16; // zlib's way to ask for gzip headers

Bytef* ZlibBytes(std::string_view text)
{
    return reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
}

struct Inflater {
    z_stream stream{};
    Inflater()
    {
        if (inflateInit2(&stream, GzipWindow) != Z_OK) {
            throw std::runtime_error("can't unpack");
        }
    }
    ~Inflater() { inflateEnd(&stream); }
};

} // namespace

std::string Gzip(std::string_view text)
{
    z_stream stream{};
    if (deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, GzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK) {
        throw std::runtime_error("can't pack");
    }
    std::string packed(deflateBound(&stream, text.size()), '\0');
    stream.next_in = ZlibBytes(text);
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = ZlibBytes(packed);
    stream.avail_out = static_cast<uInt>(packed.size());
    const int result = deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    if (result != Z_STREAM_END) {
        throw std::runtime_error("can't pack");
    }
    return packed;
}

std::string Gunzip(std::string_view bytes, std::size_t limit)
{
    Inflater inflater;
    z_stream& stream = inflater.stream;
    stream.next_in = ZlibBytes(bytes);
    stream.avail_in = static_cast<uInt>(bytes.size());
    std::string text;
    int result = Z_OK;
    while (result != Z_STREAM_END) {
        const std::size_t filled = text.size();
        if (filled == limit) {
            throw std::runtime_error("the packed data is too large");
        }
        text.resize(std::min(limit, std::max<std::size_t>(2 * filled, 64 << 10)));
        stream.next_out = ZlibBytes(text) + filled;
        stream.avail_out = static_cast<uInt>(text.size() - filled);
        result = inflate(&stream, Z_NO_FLUSH);
        text.resize(text.size() - stream.avail_out);
        if (result != Z_STREAM_END && (result != Z_OK || (stream.avail_in == 0 && stream.avail_out != 0))) {
            throw std::runtime_error("the packed data is damaged");
        }
    }
    return text;
}

} // namespace engine
