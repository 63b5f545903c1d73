#include "Driver.h"

void AddGameCommands(Driver&) {}
