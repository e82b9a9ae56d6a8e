// The makers under which cars are sorted, with their badges.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "core/singleton.h"

struct Manufacturer {
  std::string id, name;
  int sorter = 0;                 // lowest first
  std::string badge, icon, logo;  // assets, which are there or not
  bool badgeAvailable = false, iconAvailable = false, logoAvailable = false;

  TextId translatedName() const { return "TEXT_MANUFACTURERS_" + id; }
};

class ManufacturerDatabase : public Singleton<ManufacturerDatabase> {
 public:
  void Load();
  // Takes the list: [{ "id": "id_ford", "name": "...", "sort": 1, "badge": "...", "icon": "...", "logo":
  // "..." }]
  void SetUp(std::string_view json);
  void Shutdown();
  bool Ready() const { return mReady; }

  const Manufacturer* Get(const std::string& id) const;  // null for an unknown one
  bool Has(const std::string& id) const { return Get(id) != nullptr; }
  const std::map<std::string, Manufacturer>& Manufacturers() const { return mManufacturers; }

 private:
  std::map<std::string, Manufacturer> mManufacturers;
  bool mReady = false;
};
