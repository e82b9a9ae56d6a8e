// Pictures of players, kept in a folder for one run of the game.
#include <algorithm>

#include "engine/base/date_time.h"
#include "engine/base/json.h"
#include "engine/base/text.h"
#include "platform/base_platform.h"
#include "platform/file_utils.h"
#include "platform/ios_events.h"
#include "social/google_play_games_controller.h"
#include "social/google_plus_profile_pic_downloader.h"
#include "social/kettleby_game_center_controller.h"
#include "social/services/game_center_binding.h"
#include "social/social_controller.h"

namespace {

using Text = const std::string&;

constexpr const char* kNoID = "Not a player's id";
// The first pattern takes in both Facebook sizes, since "7_large_fb.png" ends in "_fb.png" too.
const std::vector<std::string> kPictures{"*_fb.png", "*_large_gc.png", "*_large_gpg.jpg"};

// Ids stand on other players' cards, and become names of files and parts of addresses.
bool IsID(std::string_view id) {
  // Neither dot nor slash is allowed, so an id can't lead out of the folder: "G:123" passes,
  // "../123" doesn't. The colon is there for Game Center's ids.
  return !id.empty() &&
         id.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-:") == id.npos;
}

std::string InCache(Text name) {
  return SocialController::FriendsPicsPath() + "/" + name;
}

bool FacebookFails(Text text) {
  // Returns false so that a caller can report the failure and return in one statement.
  SocialController::fbGotProfilePicFailedEvent(text);
  return false;
}

void fbGotFriendProfilePic(Text json) {
  const std::optional<JsonDict> record = JsonDict::TryRead(json);
  // Each step down yields null when the one above is missing, so one test of the last pointer
  // covers them all.
  const JsonDictPtr outer = record ? record->FindDict("picture") : nullptr;
  const JsonDictPtr picture = outer ? outer->FindDict("data") : nullptr;
  // Starts as true so that a record without the flag counts as having no picture of its own. An
  // unreadable answer fails with an empty text instead.
  bool isSilhouette = true;
  if (!picture || !picture->TryGetValue("is_silhouette", isSilhouette) || isSilhouette)
    FacebookFails(record ? "User has default sillouette picture" : "");
  else
    SocialController::GetFacebookPic(picture->GetString("url"), record->GetString("id"), true);
}

// The strings come by value because the routine runs on after its caller has returned; references
// could point to strings that are gone.
Routine DownloadPicFromInterwebs(std::string url, std::string path, std::string userID) {
  constexpr float kPause = 0.5f, kPatience = 8;
  const PictureRequest request(Replace(url, "_q.", "_n."));  // the larger one
  std::optional<PictureRequest::Answer> answer;
  // Polls first, then waits. With pauses of 0.5 the sum reaches 8 after 16 of them; a 17th poll
  // follows, and then 8.5 ends the loop. Time is added only when the poll brought nothing.
  for (float waited = 0; !(answer = request.Poll()) && (waited += kPause) <= kPatience;)
    co_await Seconds(kPause);
  // No answer in time, an error and bytes that are no picture all end up as an empty value, and so
  // as one failure.
  const std::optional<Image> picture = answer && answer->Error.empty()
                                           ? Image::Decode(answer->Content, PictureRequest::kLongestSide)
                                           : std::nullopt;
  // Written as PNG whatever came, to match the ending of the file's name.
  if (!picture || !WriteFile(path, picture->ToPng())) {
    FacebookFails(userID);
    co_return;
  }
  SocialController::CheckAndShrinkProfilePicCache();
  SocialController::fbGotProfilePicEvent(userID, path);
}

Asset<Texture> LoadPicture(Text path, Text name) {
  const std::optional<std::string> bytes = ReadFile(path);
  Asset<Texture> texture = bytes ? Texture::Decode(*bytes, name) : nullptr;
  // Callers get a texture in any case: a missing or unreadable file becomes a blank one of 256 by
  // 256.
  if (!texture)
    texture = std::make_shared<Texture>(
        Image(SocialController::FriendPicSize, SocialController::FriendPicSize), name);
  texture->SetFilter(TextureFilter::Mipmaps);
  return texture;
}

}  // namespace

void SocialController::ListenForPictures() {
  // The id beside the answer isn't used; fbGotFriendProfilePic takes it from the record.
  iOSEvents::fbGotFriendProfilePicEvent.Add({this, [](Text, Text json) { fbGotFriendProfilePic(json); }});
  iOSEvents::fbGotFriendProfilePicFailedEvent.Add({this, [](Text friendID) { FacebookFails(friendID); }});
}

std::string SocialController::FriendsPicsPath() {
  return FileUtils::TemporaryCachePath() + "/FriendsPics";
}

bool SocialController::GetPlayerProfilePic(Text /*userName*/, Text facebookID, Text gamecenterID,
                                           Text googlePlayGamesID) {
  // All three are decided before the first call, because that call may raise events and run
  // listeners at once. The result tells who was asked, not who had a picture.
  const bool asksFacebook = IsID(facebookID) && LoggedIntoFacebook;
  const bool asksGameCenter =
      IsID(gamecenterID) && Kettleby_GameCenterController::PlayerLoggedInAndGameCenterPicsAvailable();
  const bool asksPlayGames = IsID(googlePlayGamesID) && GooglePlayGamesController::PlayerAuthenticated();
  if (asksFacebook) CheckForFacebookProfilePicInCache(facebookID);
  if (asksGameCenter) CheckForGameCenterProfilePicInCache(gamecenterID);
  if (asksPlayGames) CheckForGooglePlusProfilePicInCache(googlePlayGamesID);
  return asksFacebook || asksGameCenter || asksPlayGames;
}

// ---- Facebook

bool SocialController::CheckForFacebookProfilePicInCache(Text facebookID) {
  const std::string path = InCache(facebookID + "_large_fb.png");
  if (!IsID(facebookID) || !FileExists(path)) {
    // Also the way for a bad id, which fails there without reaching the platform.
    GetFacebookFriendProfilePic(facebookID);
    return false;
  }
  fbGotProfilePicEvent(facebookID, path);
  return true;
}

void SocialController::GetFacebookFriendProfilePic(Text user) {
  if (IsID(user))
    BasePlatform::ActivePlatform().GetFacebookFriendProfilePic(user);
  else
    FacebookFails(kNoID);
}

bool SocialController::GetFacebookPic(Text url, Text userID, bool isLarge) {
  if (!IsID(userID)) return FacebookFails(kNoID);
  // The large name is the one CheckForFacebookProfilePicInCache looks for, so a large picture
  // fetched here is found on disk next time.
  const std::string path = InCache(userID + (isLarge ? "_large_fb.png" : "_fb.png"));
  if (!FileExists(path)) {
    Instance().StartRoutine(DownloadPicFromInterwebs(url, path, userID));
    // False covers both a download just begun and a bad id; the events tell which.
    return false;
  }
  fbGotProfilePicEvent(userID, path);
  return true;
}

// ---- The game platforms

bool SocialController::CheckForGameCenterProfilePicInCache(Text gamecenterID) {
  constexpr size_t kPrefix = 2;  // "G:"
  // Something must be left after the prefix: "G:123" is stored as "123_large_gc.png", while "G:"
  // alone fails.
  if (!IsID(gamecenterID) || gamecenterID.size() <= kPrefix) {
    GameCenterManager::loadPlayerPhotoFailed(gamecenterID, kNoID);
    return false;
  }
  const std::string name = gamecenterID.substr(kPrefix) + "_large_gc.png";
  if (FileExists(InCache(name))) {
    // Gives the file's name alone, whereas the Facebook and Google events give the whole path.
    GameCenterManager::loadPlayerPhotoDidLoad(gamecenterID, name);
    return true;
  }
  MakeFolder(FriendsPicsPath());
  GameCenterBinding::Active().loadPlayerData({gamecenterID});
  return false;
}

bool SocialController::CheckForGooglePlusProfilePicInCache(Text googlePlayGamesID) {
  if (!IsID(googlePlayGamesID)) {
    GooglePlayGamesController::PlayerPhotoLoadError(googlePlayGamesID, kNoID);
    return false;
  }
  const std::string path = InCache(googlePlayGamesID + "_large_gpg.jpg");
  if (FileExists(path)) {
    GooglePlayGamesController::PlayerPhotoLoadComplete(googlePlayGamesID, path);
    return true;
  }
  (new SceneObject("G+ProfilePicDownloader"))
      ->Add<GooglePlusProfilePicDownloader>()
      ->GetPlayerAvatar(googlePlayGamesID, path);
  return false;
}

// ---- The folder

void SocialController::CheckAndShrinkProfilePicCache() {
  // Goes two below the limit, so that not every new picture causes a deletion. With 100 files
  // nothing happens; with 101 the three oldest go and 98 stay.
  constexpr size_t kKept = profilePicCachedFilesLimit - 2;
  std::vector<std::pair<DateTime, std::string>> files;
  // The pictures of all the networks count towards one limit.
  for (const std::string& name : FindFiles(FriendsPicsPath(), kPictures))
    files.emplace_back(WhenWritten(InCache(name)), InCache(name));
  if (files.size() <= profilePicCachedFilesLimit) return;
  // Pairs sort by time first, so the oldest files stand in front; the path decides between equal
  // times.
  std::ranges::sort(files);
  for (size_t i = 0; i < files.size() - kKept; ++i) DeleteFile(files[i].second);
}

void SocialController::ClearProfilePicCache() {
  // Files in the folder that match none of the patterns stay.
  DeleteFiles(FriendsPicsPath(), kPictures);
}

Asset<Texture> SocialController::LoadProfilePicFromCache(Text path) {
  // Without a slash rfind gives npos, and adding one wraps to 0, so the whole path serves as the
  // name.
  return LoadPicture(path, "Profile pic: " + path.substr(path.rfind('/') + 1));
}

Asset<Texture> SocialController::LoadFriendPicFromCache(Text userID, bool isGC) {
  // For Game Center the id must come without its "G:", as the files are named without it.
  const std::string name = userID + (isGC ? "_large_gc.png" : "_large_fb.png");
  return LoadPicture(IsID(userID) ? InCache(name) : "", "Friend pic for user ID " + name);
}
