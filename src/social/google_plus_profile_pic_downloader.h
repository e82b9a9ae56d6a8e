// Fetches the picture of one player of the game platform: first his record, then what it points to. It tells
// the GooglePlayGamesController how that went, and destroys its object.
#pragma once

#include "engine/object/component.h"
#include "social/services/picture_request.h"

class GooglePlusProfilePicDownloader : public Component {
 public:
  void GetPlayerAvatar(const std::string& userID, const std::string& path);

 private:
  void OnFrame() override;
  void ReadProfile(const std::string& json);
  void Store(const std::string& picture);
  void Fail(const std::string& error);
  void CleanUp();

  std::optional<PictureRequest> mRequest;
  std::string mUserID, mPath;
  bool mGotProfile = false;
};
