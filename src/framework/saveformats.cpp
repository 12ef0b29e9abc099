/*
 * Seals save text in the newest layout and opens that one and three older ones. openSave() picks
 * the layout from the leading marker and the version; files without that marker are tried as f2,
 * then as f1. Each opener deciphers first and then checks the result against the stored digest,
 * giving nothing on failure, with one exception in openF3().
 */
#include "framework/saveformats.h"
#include <charconv>
#include "framework/log.h"
#include "stage/ciphers.h"

namespace ciphers = stage::ciphers;

namespace {

using text = std::optional<std::string>;

const std::string marker = "bmN5YyI6eyJyZWxlYX";
// The header is 18 characters of marker, 3 of version and 32 of digest, so the cipher starts at
// 53. A version must therefore keep three digits.
constexpr std::size_t digestLength = 32, versionAt = 18, digestAt = 21, cipherAt = 53;

/// Before the newest kind, the text itself was the digest's key.
std::string oldDigest(const std::string& plain, const std::string& key) { return ciphers::hmacMd5(plain, key); }

text openOld(ciphers::kind cipher, const std::string& bytes, const std::string& key, const std::string& digest) {
  auto plain = ciphers::decipher(cipher, bytes, key);
  if (plain && oldDigest(*plain, key) != digest) plain.reset();
  return plain;
}

text openF4(const std::string& digest, const std::string& cipher, const saveKey& key) {
  auto plain = ciphers::decipher(ciphers::kind::rc2, cipher, key.current);
  // The arguments stand the other way round than in oldDigest(), so the two digests can't be
  // exchanged.
  if (plain && ciphers::hmacMd5(key.current, *plain) != digest) plain.reset();
  return plain;
}

text openF3(int version, const std::string& digest, const std::string& cipher, const saveKey& key) {
  // Version 140 used the key made from the file's name; 141 to 149 use the current key, as the
  // newest kind does.
  if (version == 140) {
    Log::debug("F3 v == 140 file format detected");
    return openOld(ciphers::kind::rc2, cipher, key.file, digest);
  }
  auto plain = ciphers::decipher(ciphers::kind::rc2, cipher, key.current);
  if (!plain || oldDigest(*plain, key.current) == digest) return plain;
  // Some of these were written with a wrong digest.
  if (!nlohmann::json::accept(*plain)) return {};
  Log::debug("Possible F3 key mismatch, but data appears to be valid so assume it is OK.");
  return plain;
}

text openF2(const std::string& bytes, const saveKey& key) {
  const std::string turned = r2d2(bytes);
  // In this kind the digest comes first and the marker after it, and the whole file is turned. The
  // std::min keeps compare() from throwing on a file shorter than the digest.
  if (turned.compare(std::min(digestLength, turned.size()), marker.size(), marker) != 0) return {};
  const std::string digest = turned.substr(0, digestLength), cipher = turned.substr(digestLength + marker.size());
  // The key from the file's name is tried first, then the legacy key.
  if (auto plain = openOld(ciphers::kind::aes, cipher, key.file, digest)) return plain;
  return openOld(ciphers::kind::aes, cipher, key.legacy.key, digest);
}

std::string unscramble(std::string bytes, const saveKey::scrambler& by) {
  bytes.erase(bytes.end() - std::clamp<std::ptrdiff_t>(by.padding, 0, std::ssize(bytes)), bytes.end());
  for (std::size_t i = 0; i < bytes.size(); ++i) {
    // Shifts back within the 95 printable characters from 32 to 126. For the first byte, "A" (65)
    // with a shift of 40 gives -7; adding 95 makes 88, and so 120, "x". Without that addition
    // negative remainders would fall below 32.
    const int moved = (static_cast<unsigned char>(bytes[i]) - 32 - by.shifts[(i + 1) % 4]) % 95;
    bytes[i] = static_cast<char>((moved + 95) % 95 + 32);
  }
  return bytes;
}

text openF1(const std::string& bytes, const saveKey& key) {
  const std::string all = unscramble(bytes, key.legacy);
  if (all.size() < digestLength) return {};
  auto plain = ciphers::fromBase64(std::string_view(all).substr(digestLength));
  // This kind has no marker, so the digest is what proves that the bytes were one.
  if (plain && oldDigest(*plain, key.legacy.key) != all.substr(0, digestLength)) plain.reset();
  return plain;
}

}  // namespace

std::string r2d2(std::string t) {
  for (char& c : t) {
    if (c >= 'a' && c <= 'z') c = static_cast<char>('a' + (c - 'a' + 13) % 26);
    if (c >= 'A' && c <= 'Z') c = static_cast<char>('A' + (c - 'A' + 13) % 26);
  }
  return t;
}

std::string sealSave(const std::string& plain, const saveKey& key, int version) {
  // The digest is turned here and turned back in openSave(); the cipher part is left as it is.
  return r2d2(marker) + std::to_string(version) + r2d2(ciphers::hmacMd5(key.current, plain)) +
         ciphers::encipher(ciphers::kind::rc2, plain, key.current);
}

openedSave openSave(const std::string& bytes, const saveKey& key) {
  if (!bytes.starts_with(r2d2(marker))) {
    if (auto plain = openF2(bytes, key)) return {saveFormat::f2, {}, plain};
    if (auto plain = openF1(bytes, key)) return {saveFormat::f1, {}, plain};
    return {};
  }
  if (bytes.size() < cipherAt) return {};
  int version = 0;
  const auto number = std::from_chars(&bytes[versionAt], &bytes[digestAt], version);
  // All three characters must be digits of the number, and versions below 140 are not known with
  // this header.
  if (number.ptr != &bytes[digestAt] || version < 140) return {};
  const std::string digest = r2d2(bytes.substr(digestAt, digestLength)), cipher = bytes.substr(cipherAt);
  // Format and version are returned even when the text is empty, so the caller can tell which kind
  // failed to open.
  if (version >= 150) return {saveFormat::f4, version, openF4(digest, cipher, key)};
  return {saveFormat::f3, version, openF3(version, digest, cipher, key)};
}
