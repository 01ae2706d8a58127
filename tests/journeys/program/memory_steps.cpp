#include <malloc.h>
#include <unistd.h>

#include <fstream>

#include "engine/nodes/census.h"
#include "tests/journeys/program/step.h"

namespace {

/// In bytes: what the process holds in memory, and what it has taken from the allocator and not given back.
const JourneyStep kMemory{"memory", [](const Json::Value&) {
                              Json::UInt64 pages = 0, residentPages = 0;
                              std::ifstream("/proc/self/statm") >> pages >> residentPages;
                              const struct mallinfo2 heap = mallinfo2();
                              Json::Value memory;
                              memory["resident"] = residentPages * static_cast<Json::UInt64>(getpagesize());
                              memory["heap"] = Json::UInt64{heap.uordblks + heap.hblkhd};
                              memory["nodes"] = Json::UInt64{engine::countNodes()};
                              return memory;
                          }};

}  // namespace
