// What a source file does once, before main: it listens to events and answers questions. It makes no objects
// and reads no files, since the app isn't there yet. One in a file.
//
//   AT_START { iOSEvents::LocaleChangedEvent.Add(&LocaleChanged::DeferredLocaleChangedKickback); }
#pragma once

// Sources compile in batches, so the names that stand behind it are numbered.
#define AT_START AT_START_NUMBERED(__COUNTER__)
#define AT_START_NUMBERED(number) AT_START_NAMED(number)
#define AT_START_NAMED(number)                                                        \
  static void AtStart##number();                                                      \
  [[maybe_unused]] static const bool kHasStarted##number = (AtStart##number(), true); \
  static void AtStart##number()
