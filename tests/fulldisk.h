// A disk on which large files find no room.
#pragma once
#include <sys/resource.h>
#include <csignal>

struct fullDisk {
  rlimit before{};
  void (*handler)(int) = signal(SIGXFSZ, SIG_IGN);
  explicit fullDisk(rlim_t largestFile) {
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit small{largestFile, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
  }
  ~fullDisk() {
    setrlimit(RLIMIT_FSIZE, &before);
    signal(SIGXFSZ, handler);
  }
};
