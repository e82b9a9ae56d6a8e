// What another player's game has sent is checked here before anything races, draws or loads by it. Every
// replay that comes from the server is read through this, never by PlayerReplay::CreateFromJson alone.
#pragma once

#include "online/replays/player_replay.h"

namespace StrangersReplay {

// Null when it can't be read or can't be raced: a car that we don't have, levels, a tier or a time that no
// car has. What is only shown (name, picture, livery, best cars) is put right.
std::shared_ptr<PlayerReplay> Read(std::string_view json);

std::string Name(std::string_view name);  // as one short line
// Of a run, as the server names them beside it: 0 when no car can have driven so.
float Time(float seconds);
float Speed(float speed);

}  // namespace StrangersReplay
