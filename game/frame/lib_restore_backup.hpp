// After a re-installation a phone's backup may have brought the old game back. The first start then asks whether to keep it.
// The stamp "app_state.json" tells a first start; backups leave it out.
#pragma once

#include <functional>

namespace lib_restore_backup {

// Calls `go_on` once: at once, or after the player's answer. Nothing may have read a file before.
void check(std::function<void()> go_on);

}  // namespace lib_restore_backup
