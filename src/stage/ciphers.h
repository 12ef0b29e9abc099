// Ciphers, digests and Base64. What can't be decoded gives nothing.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace stage::ciphers {

enum class kind { rc2, aes };  // RC2 with a key of 64 bits, AES with one of 256; both chained in blocks

/// The cipher's key and first block come from the key text, always in the same way.
std::string encipher(kind k, std::string_view text, std::string_view key);
std::optional<std::string> decipher(kind k, std::string_view bytes, std::string_view key);

/// 32 small hexadecimal digits.
std::string md5(std::string_view text);
std::string hmacMd5(std::string_view key, std::string_view message);

std::string toBase64(std::string_view bytes);
std::optional<std::string> fromBase64(std::string_view text);

}  // namespace stage::ciphers
