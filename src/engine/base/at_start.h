// What a source file does once, before main: it listens to events and answers questions. It makes no objects
// and reads no files, since the app isn't there yet. One in a file.
//
//   AT_START { iOSEvents::LocaleChangedEvent.Add(&LocaleChanged::DeferredLocaleChangedKickback); }
#pragma once

#define AT_START                                                      \
  static void AtStart();                                              \
  [[maybe_unused]] static const bool kHasStarted = (AtStart(), true); \
  static void AtStart()
