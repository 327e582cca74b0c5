// Leads a grown-up to another game's page in a store: past the parental gate, and nowhere but to the web or a store's app.
#pragma once

#include <functional>
#include <string>

void open_store_page(const std::string& address, std::function<void()> opened = {});  // not called when the gate is left
