// For a rival who speaks while the cameras play a sequence: what his popup does when it is dismissed.
#pragma once

void OnTauntDismissRace();  // the race goes on as if the sequence had been seen to its end
