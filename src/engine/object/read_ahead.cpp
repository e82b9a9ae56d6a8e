/*
 * Passes decoded files from a worker thread to the loaders. Each ReadAhead fills its own map
 * without a lock, which is why Decode must be finished before Offer puts the object on the shared
 * list.
 */
#include "engine/object/read_ahead.h"

#include <mutex>
#include <vector>

namespace {

struct Shared {
  std::map<std::string, ReadAhead::Decoder> Decoders;  // complete before the program starts
  std::vector<ReadAhead*> Offered;
  std::mutex Lock;  // the last holder of one may be any thread
};

Shared& GetShared() {
  // Never freed, so that a ReadAhead destroyed during exit still finds the lock and the list.
  static auto* shared = new Shared;
  return *shared;
}

}  // namespace

bool ReadAhead::AddKind(const char* kind, Decoder decoder) {
  return GetShared().Decoders.emplace(kind, decoder).second;
}

ReadAhead::~ReadAhead() {
  const std::scoped_lock lock(GetShared().Lock);
  std::erase(GetShared().Offered, this);
}

void ReadAhead::Decode(const std::string& kind, const std::string& path) {
  const auto found = GetShared().Decoders.find(kind);
  if (found != GetShared().Decoders.end()) mDecoded[{kind, path}] = found->second(path);
}

void ReadAhead::Offer() {
  const std::scoped_lock lock(GetShared().Lock);
  GetShared().Offered.push_back(this);
}

std::any ReadAhead::TakeAny(std::string_view kind, std::string_view path) {
  const std::scoped_lock lock(GetShared().Lock);
  // The earliest offer that has the file wins. The entry leaves its map, so a result is handed out
  // once.
  for (ReadAhead* offered : GetShared().Offered)
    if (auto found = offered->mDecoded.extract({std::string(kind), std::string(path)}))
      return std::move(found.mapped());
  return {};
}
