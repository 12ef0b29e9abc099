// What scripted plays may look at and change in the application itself.
#pragma once

void offerValues();
