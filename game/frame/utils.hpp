// The utility library: everything that all parts of the game call as `utils::…`.
#pragma once

#include "game/frame/utils/analytics.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/frame/utils/rate_dialog.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/frame/utils/texts.hpp"
