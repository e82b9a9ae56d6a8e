// The pictures of cars as files, each named after all that changes it.
#include <cctype>
#include <filesystem>
#include <map>
#include <mutex>
#include <ranges>

#include "engine/base/text.h"
#include "engine/object/content.h"
#include "platform/base_device.h"
#include "platform/base_platform.h"
#include "platform/file_utils.h"
#include "profile/player_profile.h"
#include "visuals/snapshots/car_snapshot_manager.h"

namespace {

// See GetSnapshotCacheName.
const std::vector<std::string> kPictures{"*_pc*_lc*_s*_v*_n*_b*_t*.png"},
    kRivals{"*_pc*_lc*_s*_v*_n*_b*_t*_Rival.png"};

// Plates and liveries may come from other players: nothing in them leads to another folder.
std::string AsFileName(std::string_view text) {
  // Every byte but ASCII letters, digits, "_" and "-" becomes "%" and two hex digits, so "/" turns
  // into %2F and "." into %2E. As "%" is written that way too, different texts keep different
  // names. The test for 128 keeps isalnum, which depends on the locale, to ASCII.
  constexpr const char* kDigits = "0123456789ABCDEF";
  std::string name;
  for (const unsigned char c : text)
    if (c < 128 && (std::isalnum(c) || c == '_' || c == '-'))
      name += static_cast<char>(c);
    else
      name += {'%', kDigits[c / 16], kDigits[c % 16]};
  return name;
}

// Pictures that another thread has yet to write, by their paths. They count as cached.
class Unwritten {
 public:
  static void Add(const std::string& path, const Image& picture) {
    const std::lock_guard lock(sLock);
    // A copy is kept, as the caller still needs its own image. A newer picture for the same path
    // replaces the older one.
    Pictures()[path] = std::make_shared<Image>(picture);
  }
  static std::shared_ptr<const Image> Find(const std::string& path) {
    const std::lock_guard lock(sLock);
    // The shared pointer keeps the picture alive for the reader even if the writer removes the
    // entry meanwhile.
    return Pictures().contains(path) ? Pictures()[path] : nullptr;
  }
  static void Remove(const std::string& path) {
    const std::lock_guard lock(sLock);
    Pictures().erase(path);
  }

 private:
  using ByPath = std::map<std::string, std::shared_ptr<const Image>>;
  static ByPath& Pictures() {
    static auto* pictures = new ByPath;  // a writer may outlast the end of the program
    return *pictures;
  }
  static inline std::mutex sLock;
};

bool IsCached(const std::string& path) {
  // The order matters: a writer removes its entry after writing the file. Asked the other way
  // round, a picture finished in between would be found in neither place.
  return Unwritten::Find(path) || FileExists(path);
}

// Empty when it is missing or damaged.
Image ReadPicture(const std::string& path) {
  if (const auto picture = Unwritten::Find(path)) return *picture;
  const std::optional<std::string> file = ReadFile(path);
  return file ? Image::Decode(*file).value_or(Image()) : Image();
}

}  // namespace

// ---- The folder

void CarSnapshotManager::SetCachePath(const std::string& profileName) {
  constexpr size_t kEnough = 8;  // of its signs, to tell it from others
  mCachePath = FileUtils::TemporaryCachePath() + "/CarSnapshots";
  mBuild = Content::Read(Content::kBuild).value_or("").substr(0, kEnough);
  // The folder must be there before TakeOver moves files into it.
  MakeFolder(mCachePath);
  if (FileUtils::IsFileName(profileName)) TakeOver(mCachePath + "/" + profileName);
  // This runs after the takeover, so pictures just moved in are sifted too. The "_v" and "_n"
  // around the build make it match as a whole, not as part of a longer one.
  for (const std::string& name : FindFiles(mCachePath, kPictures))
    if (name.find("_v" + mBuild + "_n") == name.npos) DeleteFile(mCachePath + "/" + name);
}

void CarSnapshotManager::TakeOver(const std::string& old) const {
  if (!FolderExists(old)) return;
  // A picture that the shared folder already has wins, and the old folder's copy is deleted.
  for (const std::string& name : FindFiles(old, kPictures))
    FileExists(mCachePath + "/" + name) ? DeleteFile(old + "/" + name)
                                        : MoveFile(old + "/" + name, mCachePath + "/" + name);
  std::error_code holdsOthers;
  // Removing a folder that isn't empty fails, and the error code keeps that from throwing. So a
  // folder with other files in it stays.
  std::filesystem::remove(old, holdsOthers);
}

void CarSnapshotManager::OnProfileChanged() {
  // With no active player the folder and build stay as they were set before.
  if (const PlayerProfile* player = PlayerProfile::Active()) SetCachePath(player->Name());
}

void CarSnapshotManager::ClearUnusedSnapshots(const CarGarageInstance& info, CarSnapshotConfig config) const {
  // Without a key the current picture has no name, and nothing could be told apart from it.
  if (info.CarDBKey.empty()) return;
  const std::string current = ToLower(GetSnapshotCacheName(info, config)),
                    car = ToLower(AsFileName(info.CarDBKey)) + "_";  // another one's key may begin like it
  for (const std::string& file : FindFiles(mCachePath, kPictures)) {
    const std::string name = ToLower(file);
    // Names are compared in lower case, but the file is deleted by the name it was found under.
    // Pictures of size 500 are spared whatever car they show.
    if (name != current && name.starts_with(car) && name.find("_s500_") == name.npos)
      DeleteFile(mCachePath + "/" + file);
  }
}

void CarSnapshotManager::ClearOldRivals() const {
  constexpr ptrdiff_t kKept = 48;
  std::vector<std::pair<DateTime, std::string>> pictures;
  for (const std::string& name : FindFiles(mCachePath, kRivals)) {
    const std::string path = mCachePath + "/" + name;
    // The time comes first in the pair, so sorting goes by time, and by path where times are
    // equal.
    pictures.emplace_back(WhenWritten(path), path);
  }
  std::ranges::sort(pictures, std::greater());
  // The newest stand in front. Of 50 pictures the last 2 are deleted; with 48 or fewer there is
  // nothing to delete.
  for (const auto& [time, path] : pictures | std::views::drop(kKept)) DeleteFile(path);
}

void CarSnapshotManager::ClearCache() const {
  // Other files in the folder don't match the patterns and stay.
  DeleteFiles(mCachePath, kPictures);
}

// ---- One picture

std::string CarSnapshotManager::GetSnapshotCacheName(const CarGarageInstance& info,
                                                     CarSnapshotConfig config) const {
  if (info.CarDBKey.empty()) return {};
  std::string name = info.CarDBKey;
  constexpr std::string_view kLivery = "_livery_";  // the shop writes it small
  // The mark is searched for in lower case, but the rest is cut from the name as written:
  // "CarA_Livery_Red" adds "_Red".
  if (const size_t at = ToLower(info.AppliedLiveryName).find(kLivery); at != std::string::npos)
    name += "_" + info.AppliedLiveryName.substr(at + kLivery.size());
  // The order of these marks must match kPictures and kRivals, or the clearing methods no longer
  // find the files; SetCachePath also needs "_n" right after the build. Key CarA with colour 2,
  // livery colour 0 and size 256 begins CarA_pc2_lc0_s256_v.
  name +=
      Format("_pc{0}_lc{1}_s{2}_v{3}_n{4}_b{5}_t{6}", info.AppliedColourIndex, info.AppliedLiveryColorIndex,
             config.Size, mBuild, Replace(info.NumberPlate.Text, " ", "_"),
             info.StatusOf(eUpgradeType::BODY).levelFitted, info.StatusOf(eUpgradeType::TYRES).levelFitted);
  if (config.Type == CarSnapshotType::VSScreenLeft) name += "_VsLeft";
  if (config.Type == CarSnapshotType::VSScreenRight) name += "_VsRight";
  // This ending must stay last, since kRivals looks for it right before the extension.
  if (config.IsRivals) name += "_Rival";
  // The extension is added afterwards, as its dot would otherwise be turned into %2E.
  return AsFileName(name) + ".png";
}

std::string CarSnapshotManager::GetSnapshotCachePath(const CarGarageInstance& info,
                                                     CarSnapshotConfig config) const {
  return mCachePath + "/" + GetSnapshotCacheName(info, config);
}

bool CarSnapshotManager::SnapshotCacheExists(const CarGarageInstance& info, CarSnapshotConfig config) const {
  return IsCached(GetSnapshotCachePath(info, config));
}

bool CarSnapshotManager::SnapshotCacheExists(const std::string& carKey) const {
  // The key alone stands for a car as CarGarageInstance makes it from the key, in the default
  // picture, just as GenerateSnapshot takes it by key.
  return SnapshotCacheExists(CarGarageInstance(carKey));
}

void CarSnapshotManager::CacheSnapshotOnDisk(const CarGarageInstance& info, CarSnapshotConfig config,
                                             const Image& image) const {
  if (info.CarDBKey.empty()) return;
  const std::string path = GetSnapshotCachePath(info, config);
  // The picture is entered before the other thread starts, so a request that follows at once
  // already finds it.
  Unwritten::Add(path, image);
  RunBeside([path, &platform = BasePlatform::ActivePlatform()] {
    // The entry may be gone if an earlier writer for the same path has finished since; then there
    // is nothing left to write.
    if (const auto picture = Unwritten::Find(path); picture && WriteFile(path, picture->ToPng()))
      platform.AddSkipBackupAttributeToItem(path);
    // The entry goes even when writing failed. The path then stops counting as cached, unless an
    // older file is there, and the car is drawn again when next wanted.
    Unwritten::Remove(path);
  });
}

Asset<Texture> CarSnapshotManager::LoadSnapshotFromCache(const CarGarageInstance& info,
                                                         CarSnapshotConfig config) const {
  const std::string path = GetSnapshotCachePath(info, config);
  // A picture that can't be read gives null here too, so callers treat it like one that was never
  // taken.
  return IsCached(path) ? FromCache(ReadPicture(path), config.Size, path) : nullptr;
}

Asset<Texture> CarSnapshotManager::FromCache(Image image, int size, const std::string& path) {
  if (!image.Empty())
    return ToTexture(std::move(image), size, "Cached Car snapshot: " + path.substr(path.rfind('/') + 1));
  // With the file gone, the next request takes a new picture instead of failing on this one again.
  DeleteFile(path);
  return nullptr;
}

// ---- Reading beside the game

void CarSnapshotManager::AsyncLoadSnapshot(const CarGarageInstance& info, CarSnapshotConfig config,
                                           ImageLoaded callback) {
  // A miss is answered inside the call; a hit is answered from OnFrame, once the file has been
  // read.
  if (!SnapshotCacheExists(info, config)) return callback(nullptr, false);
  // The path is settled now, so a later change of the folder or the car doesn't redirect the job.
  mAsyncJobs.push_back(
      {.Done = std::move(callback), .FilePath = GetSnapshotCachePath(info, config), .Size = config.Size});
}

void CarSnapshotManager::KillAsyncLoad(const ImageLoaded& callback) {
  // All waiting jobs with an equal callback go, and it is not called for them.
  std::erase_if(mAsyncJobs, [&](const AsyncJob& job) { return job.Done == callback; });
}

void CarSnapshotManager::OnFrame() {
  // Looked for anew each time: a callback may add jobs, or kill some.
  const auto isDone = [](const AsyncJob& job) { return job.Reading.IsDone(); };
  for (auto done = mAsyncJobs.end(); (done = std::ranges::find_if(mAsyncJobs, isDone)) != mAsyncJobs.end();) {
    // The job is taken out of the list before its callback runs, since the callback may change the
    // list and leave a reference into it dangling.
    const AsyncJob job = std::move(*done);
    mAsyncJobs.erase(done);
    // The other thread just reads and decodes; the texture is made here, in the frame.
    const Asset<Texture> picture = FromCache(std::move(job.Reading.Result()), job.Size, job.FilePath);
    job.Done(picture, static_cast<bool>(picture));
  }
  for (AsyncJob& job : mAsyncJobs) {
    if (!job.Reading.IsStarted())
      job.Reading = Background<Image>([path = job.FilePath] { return ReadPicture(path); });
    // Where memory is short, only the first job is read, and the next one starts after it has left
    // the list.
    if (BaseDevice::ActiveDevice()->IsLowMemoryDevice()) break;
  }
}
