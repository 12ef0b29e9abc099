/*
 * Enciphers and deciphers text with RC2 or AES, and makes digests and Base64, all through Nettle.
 * encipher() and decipher() pick a small struct that offers the block size, the key length and
 * both directions; the templates around it derive the secret, handle the padding and run the
 * cipher in place. The secret holds the key first and the chaining's first block right behind it.
 * Nothing is kept between calls, so the same text and key text give the same result.
 */
#include "stage/ciphers.h"
#include <nettle/aes.h>
#include <nettle/arctwo.h>
#include <nettle/base64.h>
#include <nettle/cbc.h>
#include <nettle/hmac.h>
#include <nettle/md5.h>
#include <algorithm>
#include <vector>

namespace stage::ciphers {

namespace {

using bytes = std::vector<std::uint8_t>;

const std::uint8_t* data(std::string_view s) { return reinterpret_cast<const std::uint8_t*>(s.data()); }
std::string text(const bytes& b) { return {b.begin(), b.end()}; }

// High half first: 0xa7 becomes "a7", so 16 bytes make 32 digits.
std::string hexadecimal(const std::uint8_t* digest) {
  std::string out;
  for (int i = 0; i < MD5_DIGEST_SIZE; ++i) {
    out += "0123456789abcdef"[digest[i] >> 4];
    out += "0123456789abcdef"[digest[i] & 15];
  }
  return out;
}

/// As many bytes as the cipher needs, each 16 the digest of the 16 before and the key text.
bytes derive(std::string_view key, std::size_t length) {
  bytes out;
  std::uint8_t digest[MD5_DIGEST_SIZE];
  // RC2 needs 8 + 8 bytes and is done after one digest; AES needs 32 + 16 and takes three. The
  // first round has no digest before it and takes the key text alone.
  while (out.size() < length) {
    md5_ctx md5;
    md5_init(&md5);
    if (!out.empty()) md5_update(&md5, sizeof digest, digest);
    md5_update(&md5, key.size(), data(key));
    md5_digest(&md5, sizeof digest, digest);
    out.insert(out.end(), digest, digest + sizeof digest);
  }
  out.resize(length);
  return out;
}

// RC2 uses one key schedule for both directions, so the constructor can set it. Nettle overwrites
// `first` while it chains, so a secret serves for one run only.
struct rc2 {
  static constexpr std::size_t block = ARCTWO_BLOCK_SIZE, keyLength = 8;
  arctwo_ctx cipher;
  explicit rc2(const std::uint8_t* key) { arctwo_set_key_ekb(&cipher, keyLength, key, 64); }
  void encrypt(std::uint8_t* first, bytes& b) {
    cbc_encrypt(&cipher, reinterpret_cast<nettle_cipher_func*>(arctwo_encrypt), block, first, b.size(), b.data(),
                b.data());
  }
  void decrypt(std::uint8_t* first, bytes& b) {
    cbc_decrypt(&cipher, reinterpret_cast<nettle_cipher_func*>(arctwo_decrypt), block, first, b.size(), b.data(),
                b.data());
  }
};

// Nettle's schedules for the two directions differ, so each method sets its own. The key is only
// pointed to: the secret must outlive this object.
struct aes {
  static constexpr std::size_t block = AES_BLOCK_SIZE, keyLength = AES256_KEY_SIZE;
  const std::uint8_t* key;
  aes256_ctx cipher;
  explicit aes(const std::uint8_t* k) : key(k) {}
  void encrypt(std::uint8_t* first, bytes& b) {
    aes256_set_encrypt_key(&cipher, key);
    cbc_aes256_encrypt(&cipher, first, b.size(), b.data(), b.data());
  }
  void decrypt(std::uint8_t* first, bytes& b) {
    aes256_set_decrypt_key(&cipher, key);
    cbc_decrypt(&cipher, reinterpret_cast<nettle_cipher_func*>(aes256_decrypt), block, first, b.size(), b.data(),
                b.data());
  }
};

template <class cipher>
std::string encipherWith(std::string_view plain, std::string_view key) {
  bytes secret = derive(key, cipher::keyLength + cipher::block);
  bytes b(plain.begin(), plain.end());
  // Between 1 and a whole block: 20 bytes under AES get 12 bytes of value 12, and 16 get 16 more.
  // There is always some padding, so the last byte can always be read as its length.
  const std::size_t padding = cipher::block - plain.size() % cipher::block;
  b.insert(b.end(), padding, static_cast<std::uint8_t>(padding));
  cipher(secret.data()).encrypt(&secret[cipher::keyLength], b);
  return text(b);
}

template <class cipher>
std::optional<std::string> decipherWith(std::string_view sealed, std::string_view key) {
  // Chaining works on whole blocks only, and b.back() below needs at least one byte.
  if (sealed.empty() || sealed.size() % cipher::block) return {};
  bytes secret = derive(key, cipher::keyLength + cipher::block);
  bytes b(sealed.begin(), sealed.end());
  cipher(secret.data()).decrypt(&secret[cipher::keyLength], b);
  const std::uint8_t padding = b.back();
  // The range comes first: with at most one block of padding, the step back from the end stays
  // inside the buffer. A wrong key often shows here, but a text that happens to end in byte 1
  // passes, so a result does not prove the key right.
  if (padding == 0 || padding > cipher::block) return {};
  if (!std::all_of(b.end() - padding, b.end(), [&](auto p) { return p == padding; })) return {};
  b.resize(b.size() - padding);
  return text(b);
}

}  // namespace

std::string encipher(kind k, std::string_view plain, std::string_view key) {
  // Whatever is not rc2 goes to AES, so a new kind needs a branch here and in decipher().
  return k == kind::rc2 ? encipherWith<rc2>(plain, key) : encipherWith<aes>(plain, key);
}
std::optional<std::string> decipher(kind k, std::string_view sealed, std::string_view key) {
  return k == kind::rc2 ? decipherWith<rc2>(sealed, key) : decipherWith<aes>(sealed, key);
}

std::string md5(std::string_view message) {
  md5_ctx ctx;
  md5_init(&ctx);
  md5_update(&ctx, message.size(), data(message));
  std::uint8_t digest[MD5_DIGEST_SIZE];
  md5_digest(&ctx, sizeof digest, digest);
  return hexadecimal(digest);
}

std::string hmacMd5(std::string_view key, std::string_view message) {
  hmac_md5_ctx ctx;
  hmac_md5_set_key(&ctx, key.size(), data(key));
  hmac_md5_update(&ctx, message.size(), data(message));
  std::uint8_t digest[MD5_DIGEST_SIZE];
  hmac_md5_digest(&ctx, sizeof digest, digest);
  return hexadecimal(digest);
}

std::string toBase64(std::string_view plain) {
  // The exact length, with the "=" signs: 5 bytes make 8 characters. The raw encoder adds no
  // closing zero.
  std::string out(BASE64_ENCODE_RAW_LENGTH(plain.size()), 0);
  base64_encode_raw(out.data(), plain.size(), data(plain));
  return out;
}

std::optional<std::string> fromBase64(std::string_view coded) {
  base64_decode_ctx ctx;
  base64_decode_init(&ctx);
  // Room for the longest result; `length` comes back as the true count. Eight characters reserve 6
  // bytes, and with one "=" 5 remain. The final call refuses a text that stops midway.
  bytes out(BASE64_DECODE_LENGTH(coded.size()));
  std::size_t length = out.size();
  if (!base64_decode_update(&ctx, &length, out.data(), coded.size(), coded.data()) || !base64_decode_final(&ctx))
    return {};
  out.resize(length);
  return text(out);
}

}  // namespace stage::ciphers
