/*
 * Keeps a key for each action of a race, answers whether it is pressed, held or released, and
 * takes new keys from the player. OnCreate reads the mappings and switches the object off. While
 * it is active it claims the input as KeyChoice, and OnFrame puts the pressed key into
 * mLastKeyDown, for which RemapAction waits. A new key reaches the settings only through
 * WriteMappings.
 */
#include "ui/input/key_mappings.h"

#include <algorithm>

#include "engine/app/settings.h"
#include "engine/base/lists.h"
#include "engine/input/input.h"
#include "texts/localisation_manager.h"
#include "ui/input/input_owner.h"

COMPONENT(KeyMappings)

namespace {

// By action.
struct Setting {
  // The name under which the key's number is stored in the settings.
  const char* Name;
  Key Default;
};
// In the order of Action, whose value is the index here: each action before COUNT needs its entry
// at its own place.
constexpr Setting kSettings[] = {{"km_throttle", Key::UpArrow},
                                 {"km_nitrous", Key::DownArrow},
                                 {"km_gear_up", Key::RightArrow},
                                 {"km_gear_down", Key::LeftArrow},
                                 {"km_pause", Key::Escape}};

// They belong to the system, or don't stay down.
constexpr Key kDisallowed[] = {
    Key::F1,    Key::F2,          Key::F3,           Key::F4,      Key::F5,       Key::F6,
    Key::F7,    Key::F8,          Key::F9,           Key::F10,     Key::F11,      Key::F12,
    Key::F13,   Key::F14,         Key::F15,          Key::Numlock, Key::CapsLock, Key::ScrollLock,
    Key::Pause, Key::AltGr,       Key::SysReq,       Key::Break,   Key::Menu,     Key::Help,
    Key::Print, Key::LeftWindows, Key::RightWindows, Key::LeftAlt, Key::RightAlt, static_cast<Key>(160)};

// In this order when several come at once. They count only when nothing else was pressed.
constexpr Key kModifiers[] = {Key::RightShift,  Key::LeftShift,   Key::RightControl,
                              Key::LeftControl, Key::LeftCommand, Key::RightCommand};

// Called by a word in the player's language, as the modifiers are.
constexpr Key kLocalised[] = {Key::Backspace,  Key::Delete,    Key::Tab,         Key::Clear,   Key::Return,
                              Key::Escape,     Key::Space,     Key::KeypadEnter, Key::UpArrow, Key::DownArrow,
                              Key::RightArrow, Key::LeftArrow, Key::Insert,      Key::Home,    Key::End,
                              Key::PageUp,     Key::PageDown,  Key::LeftAlt,     Key::RightAlt};

// What the key types; 0 for one that has a name.
char CharacterOf(Key key) {
  const int code = static_cast<int>(key);
  // The string follows the keypad's keys in order. The \0 at index 15 holds the place of
  // KeypadEnter, which the condition leaves out, so that '=' stays at 16.
  if (key >= Key::Keypad0 && key <= Key::KeypadEquals && key != Key::KeypadEnter)
    return "0123456789./*-+\0="[code - static_cast<int>(Key::Keypad0)];
  const bool isLetter = key >= Key::A && key <= Key::Z;
  // Between Space and Delete a key's number is its character's code. Letters give 0, so
  // GetMappingString goes on to name them by other means.
  return key > Key::Space && key < Key::Delete && !isLetter ? static_cast<char>(code) : '\0';
}

// As it is printed on the key.
std::string CapitalOf(char32_t character) {
  const std::string typed = FromCharacters({&character, 1}), capital = ToUpper(typed);
  return CountCharacters(capital) == 1 ? capital : typed;  // ß has none
}

bool IsInRace(InputOwner owner) {
  return owner == InputOwner::Driving || owner == InputOwner::Screen;
}
bool IsForRace(Key key) {
  // Asks for the owner now and for the one when the key went down. A key held while a popup opens
  // fails the first test; one pressed for a popup that has since gone fails the second.
  return IsInRace(WhoHasInput()) && IsInRace(OwnerOfPress(key));
}

}  // namespace

void KeyMappings::OnCreate() {
  ReadMappings();
  Owner()->SetActive(false);
}

void KeyMappings::OnEnable() {
  TakeInput(this, InputOwner::KeyChoice);
}
void KeyMappings::OnDisable() {
  // Claiming for Screen withdraws the claim made in OnEnable.
  TakeInput(this, InputOwner::Screen);
}

bool KeyMappings::GetKeyDown(Action action) const {
  return Input::IsPressed(GetMapping(action)) && IsForRace(GetMapping(action));
}
bool KeyMappings::GetKey(Action action) const {
  return Input::IsHeld(GetMapping(action)) && IsForRace(GetMapping(action));
}
bool KeyMappings::GetKeyUp(Action action) const {
  return Input::IsReleased(GetMapping(action)) && IsForRace(GetMapping(action));
}

std::string KeyMappings::GetMappingString(Action action) const {
  const Key key = GetMapping(action);
  if (const char character = CharacterOf(key)) return {character};
  // Such a key is a character's code added to FirstCharacter, so the difference gives the
  // character back.
  if (key > Key::FirstCharacter)
    return CapitalOf(static_cast<char32_t>(key) - static_cast<char32_t>(Key::FirstCharacter));
  if (IsAmong(key, kLocalised) || IsAmong(key, kModifiers))
    return LocalisationManager::Translate("TEXT_KEY_" + ToUpper(EnumName(key)));
  return EnumName(key);
}

void KeyMappings::ReadMappings() {
  for (size_t action = 0; action < mMappings.size(); ++action) {
    const Setting& setting = kSettings[action];
    mMappings[action] = static_cast<Key>(Settings::GetInt(setting.Name, static_cast<int>(setting.Default)));
  }
}

void KeyMappings::WriteMappings() const {
  for (size_t action = 0; action < mMappings.size(); ++action)
    Settings::Set(kSettings[action].Name, static_cast<int>(mMappings[action]));
  Settings::Save();
}

// ---- A new key

void KeyMappings::OnFrame() {
  // The press that switched this object on isn't taken as the new key, since KeyChoice must have
  // had the input before this frame, too.
  if (!IsHeardBy(InputOwner::KeyChoice)) return;
  for (Key key : Input::PressedKeys())
    if (!IsAmong(key, kDisallowed) && !IsAmong(key, kModifiers)) mLastKeyDown = key;
  // Any other key goes before a modifier: Shift and Q in the same frame give Q.
  if (mLastKeyDown != Key::None) return;
  const auto* modifier = std::ranges::find_if(kModifiers, &Input::IsPressed);
  if (modifier != std::end(kModifiers)) mLastKeyDown = *modifier;
}

Routine KeyMappings::RemapAction(Action action) {
  // Cleared first, or a key left over from before would end the wait at once.
  mLastKeyDown = Key::None;
  while (mLastKeyDown == Key::None) co_await NextFrame();
  mMappings[static_cast<size_t>(action)] = std::exchange(mLastKeyDown, Key::None);
}
