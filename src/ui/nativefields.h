// Text fields are drawn above everything else. While a popup or a dialog is open, those behind it are hidden.
#pragma once

/// To be called whenever a popup or a dialog comes or goes.
void coverNativeFields();
