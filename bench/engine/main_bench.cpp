#include "bench/support/main.h"
