#include "app/queue.h"
#include <doctest/doctest.h>
#include <sstream>

TEST_CASE("a queue's elements keep their numbers") {
  Queue<std::string> q;
  CHECK_THROWS_WITH(q.retrieve(), "cannot retrieve from empty queue");
  for (auto* s : {"a", "b", "c"}) q.insert(s);
  CHECK(q.retrieve() == "a");
  CHECK(q.find("c") == 3);
  CHECK(q.find("a") == 0);
  CHECK(q.numElements() == 2);
  std::ostringstream out;
  q.printQueue(out);
  CHECK(out.str() == "Queue:\n2:b\n3:c\n");
}
