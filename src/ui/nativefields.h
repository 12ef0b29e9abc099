// Text fields are drawn above everything else. While a popup or a dialog is open, those behind it are hidden.
#pragma once

/// A popup or a dialog has come.
void hideNativeFields();
/// One has gone. Fields behind the next stay hidden.
void showNativeFields();
