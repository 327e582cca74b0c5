/*
 * Turns bytes into Base64 text and back with OpenSSL's block functions. Both directions size the
 * result beforehand, since the library writes straight into the string's buffer. Decoding checks
 * the text itself first and gives none for whatever the library would read more generously.
 */
#include "game/frame/utils/base64.hpp"

#include <openssl/evp.h>

namespace utils {
namespace {

constexpr auto alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

unsigned char* raw(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }
const unsigned char* raw(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }

}  // namespace

std::string base64_encode(std::string_view bytes) {
    // Three bytes, or a remainder of one or two, become four characters: 4 bytes give (4 + 2) / 3
    // * 4 = 8. The library also writes a closing zero, which falls on the string's own terminator.
    std::string text((bytes.size() + 2) / 3 * 4, '=');
    EVP_EncodeBlock(raw(text), raw(bytes), int(bytes.size()));
    return text;
}

// The library takes "=" for a letter, and white space for nothing.
std::optional<std::string> base64_decode(std::string_view text) {
    // For "QQ==" there are 2 letters and a padding of 2. An empty text has neither and decodes to
    // an empty string, not to none.
    const auto letters = std::min(text.find_first_not_of(alphabet), text.size()), padding = text.size() - letters;
    if (text.size() % 4 != 0 || padding > 2 || text.find_first_not_of('=', letters) != text.npos) return {};
    std::string bytes(text.size() / 4 * 3, '\0');
    EVP_DecodeBlock(raw(bytes), raw(text), int(text.size()));
    // The library counts each "=" as zero bits and fills whole groups of three, so "QQ==" yields 3
    // bytes, of which 3 - 2 = 1 is real.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

}  // namespace utils
