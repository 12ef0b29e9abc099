// Text fields are drawn above everything else. While a popup or a dialog is open, those behind it are hidden; while the
// loading overlay or the train covers the screen, all of them.
#pragma once

/// Something has come in front.
void hideNativeFields();
/// It has gone. Fields behind the next stay hidden.
void showNativeFields();
