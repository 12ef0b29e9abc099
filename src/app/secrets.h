// What the build knows and nobody else may: it stands in data/secrets.json beside the keys of the save files, and is
// never logged.
#pragma once
#include <string>

struct serviceSecrets {
  std::string analyticsIOS, analyticsAndroid;  // keys of the analytics service
  std::string registrationPassword;            // opens the community's sign-up

  template <class F>
  void fields(F& f) {
    f("analyticsIOS", analyticsIOS);
    f("analyticsAndroid", analyticsAndroid);
    f("registrationPassword", registrationPassword);
  }
};

/// Read once; throws a dataError that names the file when something is missing.
const serviceSecrets& secrets();
