/*
 * Joins the topics' tables of screens into one list, and gets from it both a compile-time check of
 * the numbers and the names behind ScreenKey.
 */
#include "ui/stack/screen_key.h"

#include <algorithm>
#include <iterator>

#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/screens/system_screens.h"

// A topic's table must be listed here, or its screens have no name at run time and their numbers
// aren't checked.
#define ALL_SCREENS(SCREEN) \
  CAREER_SCREENS(SCREEN)    \
  DEALER_SCREENS(SCREEN)    \
  GARAGE_SCREENS(SCREEN)    \
  HOME_SCREENS(SCREEN)      \
  ONLINE_SCREENS(SCREEN)    \
  PRIZES_SCREENS(SCREEN)    \
  SHOP_SCREENS(SCREEN)      \
  SYSTEM_SCREENS(SCREEN)

#define NUMBER(name, number) number,
// An entry (Foo, 7) becomes "Foo=7,"; the compiler joins the neighbouring literals into one text.
#define TEXT(name, number) #name "=" #number ","

static constexpr bool HaveNumbersOfTheirOwn() {
  int numbers[] = {ALL_SCREENS(NUMBER)};
  // Sorting puts equal numbers side by side, where adjacent_find sees them.
  std::ranges::sort(numbers);
  return std::ranges::adjacent_find(numbers) == std::end(numbers);
}
static_assert(HaveNumbersOfTheirOwn(), "two screens have the same number");

const EnumInfo& InfoOf(ScreenKey) {
  static const EnumInfo info("ScreenID", ALL_SCREENS(TEXT));
  return info;
}
