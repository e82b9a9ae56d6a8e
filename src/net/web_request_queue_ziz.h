// Calls to the race server. It remembers how the last one ended, so that online screens know whether the
// server is there.
#pragma once

#include "core/singleton.h"
#include "net/web_calls.h"

class WebRequestQueueZIZ : public Singleton<WebRequestQueueZIZ>, public WebCalls {
 public:
  WebRequestQueueZIZ() : WebCalls("WebRequestQueueZIZ::ResetQueue() abandoned request \"{0}\"") {}

  int QueueCount() const { return static_cast<int>(mQueue.size()); }
  bool IsQueued(std::string_view functionName) const;  // begun or not
  bool IsBusyWith(std::string_view functionName) const;
  // Takes out the calls that haven't begun. One that is under way ends silently; with force, it goes, too.
  void RemoveItems(std::string_view functionName, bool force);

  int LastStatus = 200;  // again half a minute after the last call
  void ResetLastStatus();

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnAnswer(int status) override;

  float mLastStatusCountdown = 0;
};
