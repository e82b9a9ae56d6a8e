// Who hears the keys, the mouse and the letters: one at a time.
#pragma once

enum class InputOwner { Screen, PopUp, Typing, KeyChoice };

InputOwner WhoHasInput();
