/*
 * Reads and books the marks of the first play in the user's session data.
 */
#include "tutorial/lessons/progress.h"
#include "app/app.h"
#include "data/booking.h"
#include "data/modeluser.h"

namespace progress {

std::string of(const std::string& mark) {
  const json value = APP->session.user->sess(mark);
  return value.is_string() ? value.get<std::string>() : "";
}

void save(const std::string& mark, const std::string& step) {
  // An unchanged mark is not booked again.
  if (of(mark) != step) book([&] { APP->session.user->sess(mark, step); });
}

void complete() {
  APP->session.user->endFirstPlay();
  APP->session.housetut = false;
}

}  // namespace progress
