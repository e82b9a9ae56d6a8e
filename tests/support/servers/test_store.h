// A store that prices everything but what it is told to withhold, and answers when the test says so.
#pragma once

#include <set>
#include <vector>

#include "offers/product_manager.h"

class TestStore : public Store {
 public:
  TestStore() { Active = this; }
  ~TestStore() override { Active = nullptr; }

  std::optional<Listing> Find(const std::string& identifier) const override {
    constexpr const char* kSizes[] = {"HANDFUL", "STACK", "PILE", "HEAP", "HOARD", "FORTUNE"};
    constexpr const char* kPrices[] = {"$0.99", "$1.99", "$4.99", "$9.99", "$19.99", "$39.99"};
    const std::string code = ProductManager::GetShortIAPCode(identifier);
    if (Withheld.contains(code)) return std::nullopt;
    if (code == "hayaterestored") return Listing{code, "$5.99"};
    const auto size = static_cast<size_t>(code.back() - '1');
    return size < std::size(kSizes) ? Listing{kSizes[size], kPrices[size]} : Listing{code, "$2.99"};
  }
  void Purchase(const std::string& identifier, Callback<Result> onEnd) override {
    Asked.push_back(ProductManager::GetShortIAPCode(identifier));
    Answer = std::move(onEnd);
  }

  std::set<std::string> Withheld;
  std::vector<std::string> Asked;
  Callback<Result> Answer;  // of the last purchase
};
