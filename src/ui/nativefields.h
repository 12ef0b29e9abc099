// Text fields are drawn above everything else. While a popup or a dialog is open, those behind it are hidden; while the
// loading overlay or the train covers the screen, all of them.
#pragma once

/// To be called when something has come in front.
void hideNativeFields();
/// To be called when it has gone. Fields behind another popup or dialog stay hidden.
void showNativeFields();
