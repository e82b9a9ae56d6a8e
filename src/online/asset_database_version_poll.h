// Asks a server which asset database is the newest.
#pragma once

#include "engine/object/component.h"
#include "net/web_request.h"

class AssetDatabaseVersionPoll : public Component {
 public:
  static inline Event<int> PollCompleteEvent;  // with the version, which is above 0
  static inline int LatestVersion = 0;         // that a server has told

  void StartRequest(std::string url);  // the answer is { "version": 12 }; an earlier request is forgotten

 private:
  void OnFrame() override;

  WebRequestPtr mWebRequest;
};
