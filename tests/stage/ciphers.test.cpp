#include "stage/ciphers.h"
#include <doctest/doctest.h>

using namespace stage::ciphers;

TEST_CASE("ciphers and digests give what other programs give") {
  CHECK(md5("") == "d41d8cd98f00b204e9800998ecf8427e");
  CHECK(hmacMd5(std::string(16, '\x0b'), "Hi There") == "9294727a3638bb1c13f48ef8158bfc9d");
  CHECK(toBase64("egg!") == "ZWdnIQ==");
  // openssl enc -rc2-64-cbc (-aes-256-cbc) -md md5 -nosalt -k "secret 8"
  const std::string text = "Seven sleepy eggs";
  CHECK(toBase64(encipher(kind::rc2, text, "secret 8")) == "ZC0i2dA/Kl0hjAh7eupfYwXLud0W0ZaJ");
  CHECK(toBase64(encipher(kind::aes, text, "secret 8")) == "Q7hrtBvtSxSMjgW0ZZ9dy1XRtl6gbO8knOTE/JqMpmA=");
}

TEST_CASE("texts of every length come back, broken ones give nothing") {
  for (kind k : {kind::rc2, kind::aes}) {
    for (std::size_t length = 0; length < 40; ++length) {
      std::string text(length, '\xff');
      if (length) text[length / 2] = 0;
      const std::string sealed = encipher(k, text, "key");
      CHECK(decipher(k, sealed, "key") == text);
      CHECK(fromBase64(toBase64(text)) == text);
      CHECK_FALSE(decipher(k, sealed.substr(1), "key"));
    }
    CHECK_FALSE(decipher(k, "", "key"));
    CHECK(decipher(k, encipher(k, "a text", "key"), "another") != "a text");
  }
  for (const char* broken : {"ZWdnIQ=", "ZWdnIQ", "Z", "ZWdn!Q==", "ZWdnIQ==ZWdn", "\xff\xfe"})
    CHECK_FALSE(fromBase64(broken));
}
