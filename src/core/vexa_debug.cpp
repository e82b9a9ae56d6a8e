/*
 * Makes the set of active channels on first use, with two switched on.
 */
#include "core/vexa_debug.h"

std::set<VexaLogChannel>& VexaDebug::ActiveChannels() {
  static std::set<VexaLogChannel> channels{VexaLogChannel::_, VexaLogChannel::UASDKIntegration};
  return channels;
}
