// Lists from servers outlive the game in files: one holds the list, another says when it last came.
#pragma once

#include "engine/events.hpp"

namespace saved_list {

engine::json read(const char* file);                  // empty when there is none
bool is_fresh(const char* update_file, int days = 1); // not as old as that

}  // namespace saved_list
