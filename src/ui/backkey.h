// The back key answers what is in front before it leaves the screen.
#pragma once

/// True when a popup or a dialog has taken the key: its Cancel is pressed, else its OK, else it closes.
bool answerBackKey();
