#pragma once
#include "engine/net/http.h"
#include "engine/net/url.h"
#include "engine/net/websocket.h"
