#pragma once
// Bytes into records and back: JSON, codecs, archives, files, preferences.
#include "engine/data/codec.h"
#include "engine/data/files.h"
#include "engine/data/json.h"
#include "engine/data/preferences.h"
#include "engine/data/records.h"
#include "engine/data/zip.h"
