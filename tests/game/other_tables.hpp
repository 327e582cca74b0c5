// The game with tables that say something else. It reads them once, so such a test runs in a process of its own.
#pragma once

#include <cstdlib>
#include <filesystem>
#include <functional>
#include <string>

#include <gtest/gtest.h>

#include "engine/files.hpp"
#include "engine/replaced_data.hpp"
#include "tests/paths.hpp"

class other_tables {
protected:
    // Before the game starts.
    static void change(const std::string& table, const std::function<void(engine::json&)>& how) {
        if (!is_alone()) return;
        engine::files::use(engine::files::folder::resources, paths::resources);
        engine::json record = engine::files::peek_data(table);
        how(record);
        engine::files::replace_data(table, std::move(record));
    }

    // False: the test has run, in the other process.
    static bool runs_here() {
        if (is_alone()) return true;
        const auto& test = *testing::UnitTest::GetInstance()->current_test_info();
        const std::string program = std::filesystem::read_symlink("/proc/self/exe");
        const std::string name = test.test_suite_name() + std::string(".") + test.name();
        EXPECT_EQ(std::system(("unset GTEST_TOTAL_SHARDS GTEST_SHARD_INDEX GTEST_OUTPUT; OTHER_TABLES=1 '" + program +
                               "' --gtest_filter='" + name + "'").c_str()), 0);
        return false;
    }

private:
    static bool is_alone() { return std::getenv("OTHER_TABLES"); }
};
