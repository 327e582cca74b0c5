/*
 * Encrypts a text with OpenSSL, under a key that is the SHA-256 digest of the password: its 32
 * bytes are just what AES-256 takes.
 */
#include "engine/cipher.hpp"

#include <openssl/evp.h>

#include <memory>
#include <stdexcept>

std::string engine::encrypt(std::string_view text, std::string_view password) {
    unsigned char key[32], start[16] = {};
    EVP_Digest(password.data(), password.size(), key, nullptr, EVP_sha256(), nullptr);

    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes, so one more block is always enough: 5 bytes become 16, and 16
    // become 32. The result is cut to the true size at the end.
    std::string result(text.size() + sizeof start, '\0');  // it is filled up to whole blocks
    auto* const to = reinterpret_cast<unsigned char*>(result.data());
    int size = 0, rest = 0;
    const bool done = EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, key, start) &&
                      EVP_EncryptUpdate(cipher.get(), to, &size, reinterpret_cast<const unsigned char*>(text.data()), int(text.size())) &&
                      EVP_EncryptFinal_ex(cipher.get(), to + size, &rest);
    if (!done) throw std::runtime_error("a text can't be encrypted");
    result.resize(std::size_t(size + rest));
    return result;
}
