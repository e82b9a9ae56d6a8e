// Memory that the system hands out anew costs time at the first touch of each page: for one picture that can be several
// frames' time, above all in a virtual machine. So what is freed stays with the program, and another thread keeps a
// reserve touched.
#pragma once

namespace WorkingMemory {

void Start();        // without it, there is never a reserve
void KeepReserve();  // from now on
void GiveBack();     // all that is free, for a stretch in which nothing is loaded; it takes a long frame

}  // namespace WorkingMemory
