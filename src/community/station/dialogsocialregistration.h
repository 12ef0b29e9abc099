// The sign-up form: e-mail address, name, avatar. Its callback hears "ok" only for entries that pass the checks.
#pragma once
#include "app/session.h"
#include "ui/dialog.h"

namespace stage {
class textfield;
}

class dialogSocialRegistration : public dialogBase {
 public:
  explicit dialogSocialRegistration(const dialogArgs& a);

  /// Without blanks at their ends.
  signUpEntries entries() const;
  const int avatarIcon;
  int getCheckBox() const;

 private:
  std::shared_ptr<textfield> addField(const std::string& name, const std::string& hint, const std::string& text,
                                      double y, std::size_t maxBytes);
  void addCheckBox(bool ticked);
  void addPortrait();
  void slideTo(double y, double delay);
  bool accepts(const std::string& key);

  std::shared_ptr<textfield> txtEmail, txtUsername;
  std::shared_ptr<node> tick;
};

/// The key of the text that says what is wrong with the entries as they were typed; empty when nothing is.
std::string signUpError(const signUpEntries& typed);
