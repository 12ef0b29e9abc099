// A disk that finishes no file for as long as this lasts, or for ten seconds, should the game wait for it.
#pragma once
#include <sys/syscall.h>
#include <unistd.h>
#include <atomic>

inline std::atomic<bool> diskIsStuck = false;

/// Stands before the system's own.
extern "C" int fsync(int file) {
  for (int i = 0; diskIsStuck && i < 1000; ++i) usleep(10'000);
  return static_cast<int>(syscall(SYS_fsync, file));
}

struct stuckDisk {
  stuckDisk() { diskIsStuck = true; }
  ~stuckDisk() { diskIsStuck = false; }
};
