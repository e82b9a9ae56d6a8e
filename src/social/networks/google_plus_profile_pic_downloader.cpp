/*
 * Fetches a player's portrait in two steps: first the JSON record of the person, then the picture
 * whose address stands in it. OnFrame polls the one request in mRequest, and mGotProfile tells
 * which step an answer belongs to. Store and Fail are the two ends; each reports to
 * GooglePlayGamesController and then destroys the owning object, so a component serves one
 * picture.
 */
#include "social/networks/google_plus_profile_pic_downloader.h"

#include "engine/base/file.h"
#include "engine/base/json.h"
#include "engine/base/text.h"
#include "engine/draw/pictures/image.h"
#include "social/game_platform/google_play_games_controller.h"
#include "social/social_settings.h"

COMPONENT(GooglePlusProfilePicDownloader)

void GooglePlusProfilePicDownloader::GetPlayerAvatar(const std::string& userID, const std::string& path) {
  mUserID = userID;
  mPath = path;
  mRequest.emplace(Format("{0}/plus/v1/people/{1}?key={2}", SocialSettings::Get("PeopleService"), userID,
                          EscapeForUrl(SocialSettings::Get("PeopleServiceKey"))));
}

void GooglePlusProfilePicDownloader::OnFrame() {
  // The answer is a copy, so the steps below may replace or reset mRequest while they still read
  // from it.
  const std::optional<PictureRequest::Answer> answer = mRequest ? mRequest->Poll() : std::nullopt;
  if (!answer) return;
  if (!answer->Error.empty())
    Fail(answer->Error);
  else if (mGotProfile)
    Store(answer->Content);
  else
    ReadProfile(answer->Content);
}

void GooglePlusProfilePicDownloader::ReadProfile(const std::string& json) {
  const std::optional<JsonDict> record = JsonDict::TryRead(json);
  const JsonDictPtr image = record ? record->FindDict("image") : nullptr;
  if (!image) return Fail("");
  const std::string url = image->GetString("url");
  mGotProfile = true;
  // Any query is cut off before the size is added: "a/p.jpg?sz=50" becomes "a/p.jpg?sz=200". An
  // empty url becomes "?sz=200", which PictureRequest answers with an error.
  mRequest.emplace(url.substr(0, url.find('?')) + "?sz=200");
}

void GooglePlusProfilePicDownloader::Store(const std::string& picture) {
  // Decoding is only a test here; the file gets the bytes as they came.
  if (!Image::Decode(picture, PictureRequest::kLongestSide)) return Fail("Not a picture");
  if (const FileResult written = WriteFile(mPath, picture); !written) return Fail(written.Error());
  GooglePlayGamesController::PlayerPhotoLoadComplete(mUserID, mPath);
  CleanUp();
}

void GooglePlusProfilePicDownloader::Fail(const std::string& error) {
  GooglePlayGamesController::PlayerPhotoLoadError(mUserID, error);
  CleanUp();
}

void GooglePlusProfilePicDownloader::CleanUp() {
  mRequest.reset();
  Destroy(Owner());
}
