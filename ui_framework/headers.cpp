#include "ui_framework/headers.h"
