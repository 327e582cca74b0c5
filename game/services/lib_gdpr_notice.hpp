// Once an install, the first room of a run tells how the game treats its players' data, in the words of the maker's
// server. Who lives where no such notice is due never sees one; without a network it is asked for at the next start.
#pragma once

namespace lib_gdpr_notice {
void load();     // at every room; only the first one of a run begins
void init();     // asks the server, unless the notice has been seen; ends when the player leaves the room
void destroy();
}
