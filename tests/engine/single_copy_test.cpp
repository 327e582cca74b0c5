/*
 * Checks with two real processes that a second claim of a folder turns away while the first copy
 * is played, and waits for its end once it has left. Pipes made before the fork put the steps of
 * both in a fixed order.
 */
#include "engine/single_copy.hpp"

#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include <gtest/gtest.h>

namespace {

namespace fs = std::filesystem;
using namespace engine;

// Two processes take turns by it.
class signal_line {
public:
    signal_line() { EXPECT_EQ(pipe(ends_), 0); }
    void give() const { EXPECT_EQ(write(ends_[1], "", 1), 1); }
    void wait() const {
        char sign;
        EXPECT_EQ(read(ends_[0], &sign, 1), 1);
    }

private:
    int ends_[2];
};

TEST(a_second_copy, ends_while_the_first_is_played_and_waits_while_it_is_saved) {
    const fs::path documents = fs::temp_directory_path() / ("single_copy_" + std::to_string(getpid()));
    const signal_line begun, closed, left, asked;
    const pid_t first = fork();
    if (first == 0) {
        EXPECT_TRUE(single_copy::claim(documents));
        begun.give(), closed.wait();
        const bool called = single_copy::was_called();
        single_copy::leave();
        left.give(), asked.wait();
        // The temporary stream closes at the end of this line, which matters because _exit flushes
        // nothing.
        std::ofstream(documents / "saved");
        // The child's failed checks reach the parent through its exit status.
        _exit(called && !testing::Test::HasFailure() ? 0 : 1);
    }
    begun.wait();
    EXPECT_FALSE(single_copy::claim(documents));
    closed.give(), left.wait();
    EXPECT_THROW(single_copy::claim(documents, std::chrono::milliseconds(0)), std::runtime_error) << "it may hang";
    asked.give();
    EXPECT_TRUE(single_copy::claim(documents));
    EXPECT_TRUE(fs::exists(documents / "saved"));
    int status = 0;
    waitpid(first, &status, 0);
    EXPECT_EQ(status, 0);
    single_copy::leave();
    fs::remove_all(documents);
}

}  // namespace
