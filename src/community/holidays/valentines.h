// Valentine gifts on their way: sent to another player's house, waiting in a mailbox of one's own, and taken out. An
// item is handed over only when the community has struck its gift off, so none is given twice.
#pragma once
#include <nlohmann/json.hpp>
#include <string>
#include <vector>
#include "ui/popup.h"

class qv2DLayer;

struct MailboxGift {
  std::string sender;
  std::int64_t date = 0;
  std::string house, item;  // the house's type, the item's id
  nlohmann::json event;     // as the community told it, and wants it back

  /// Tells gifts apart: the same gift always has the same key.
  std::string key() const;
  template <class F>
  void fields(F& f) {
    f("sender", sender);
    f("date", date);
    f("house", house);
    f("item", item);
    f("event", event);
  }
};

struct evtGiftArrived {
  MailboxGift gift;
};
struct evtMailboxChanged {};

void sendValentine(const std::string& receiver, const std::string& houseType, const std::string& item);

/// In the order of their arrival.
std::vector<MailboxGift> pendingGifts(const std::string& houseType);
/// Puts what is new among the community's events into the mailboxes, as far as they have room.
void receiveGifts(const nlohmann::json& events);
void takeOut(const MailboxGift& gift);
/// Asks the community to strike off gifts that were taken out, and then gives their items.
void redeem(const std::vector<MailboxGift>& gifts);

void burstHearts(qv2DLayer& layer, point at);
/// A message on a love letter's paper.
void openValentinePopup(popupArgs a);
