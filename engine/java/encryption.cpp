// The app's encryption with public keys.

#include <openssl/evp.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>

#include <memory>
#include <vector>

#include "engine/base/log.h"
#include "engine/java/java_side.h"

namespace engine::java {
namespace {

struct Free {
    void operator()(EVP_PKEY* key) const { EVP_PKEY_free(key); }
    void operator()(EVP_PKEY_CTX* context) const { EVP_PKEY_CTX_free(context); }
};
using Key = std::unique_ptr<EVP_PKEY, Free>;
using Encryption = std::unique_ptr<EVP_PKEY_CTX, Free>;

Key readKey(const std::string& hexadecimal) {
    std::vector<unsigned char> der(hexadecimal.size() / 2 + 1);
    std::size_t size = 0;
    if (!OPENSSL_hexstr2buf_ex(der.data(), der.size(), &size, hexadecimal.c_str(), '\0')) return nullptr;
    const unsigned char* at = der.data();
    return Key(d2i_PUBKEY(nullptr, &at, static_cast<long>(size)));
}

/// RSA with random padding, so that equal texts differ. The key is hexadecimal DER, which holds the exponent as well;
/// the result is hexadecimal, too. Empty when the key is none, or too short for the text.
std::string encrypt(const std::string& text, const std::string& /*exponent*/, const std::string& publicKey) {
    const Key key = readKey(publicKey);
    const Encryption encryption(key ? EVP_PKEY_CTX_new(key.get(), nullptr) : nullptr);
    std::vector<unsigned char> cipher(key ? static_cast<std::size_t>(EVP_PKEY_get_size(key.get())) : 0);
    std::size_t size = cipher.size();
    if (!encryption || EVP_PKEY_encrypt_init(encryption.get()) <= 0 ||
        EVP_PKEY_CTX_set_rsa_padding(encryption.get(), RSA_PKCS1_PADDING) <= 0 ||
        EVP_PKEY_encrypt(encryption.get(), cipher.data(), &size, reinterpret_cast<const unsigned char*>(text.data()),
                         text.size()) <= 0) {
        logWarning("a text can't be encrypted with this key");
        return {};
    }
    std::string hexadecimal(2 * size + 1, '\0');
    OPENSSL_buf2hexstr_ex(hexadecimal.data(), hexadecimal.size(), nullptr, cipher.data(), static_cast<long>(size),
                          '\0');
    hexadecimal.pop_back();
    return hexadecimal;
}

const Methods kEncryption{
    {"com/pelk/engine/KXHelper", "RSAEnCrypto",
     "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;", encrypt},
};

}  // namespace
}  // namespace engine::java
