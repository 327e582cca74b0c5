/*
 * Tests alerts, the locale, opened addresses and composed mails of the device. The alert tests
 * send fingers through the touch system and step the engine after each phase; the chosen buttons
 * arrive in answers by callback. Button numbers start at 1, and 0 stands for the back key. The
 * device tests start the device anew and redirect its folders or the recorder to see what it does.
 */
#include "engine/device.hpp"

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"
#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/keys.hpp"
#include "engine/recorder.hpp"
#include "tests/engine/stepping.hpp"
#include "tests/paths.hpp"

using namespace engine;

namespace {

class an_alert : public stepping {
protected:
    void ask() {
        device::alert("Confirmation", "Do you really want to exit?", {"Yes", "No"},
                      [this](int button) { answers.push_back(button); });
    }
    // The middle of the button with that label, on the alert shown last.
    static point middle_of(const std::string& label) {
        // Walks the whole stage and lets later matches overwrite earlier ones, which is how the
        // alert shown last wins. If no text has that label, the point stays as it was made.
        point found;
        const std::function<void(display_object&)> look = [&](display_object& object) {
            auto* shown = dynamic_cast<text*>(&object);
            if (shown && shown->content() == label) found = shown->content_bounds().centre();
            object.each_part(look);
        };
        look(stage());
        return found;
    }
    static void tap(point at) {
        touch::finger(touch_phase::began, 1, at.x, at.y);
        step();
        touch::finger(touch_phase::ended, 1, at.x, at.y);
        step();
    }
    other_resources baked{paths::resources};
    std::vector<int> answers;
};

TEST_F(an_alert, is_answered_above_whatever_has_the_focus) {
    rectangle& blocker = create<rectangle>(2000, 2000);
    int blocked = 0;
    // The comma counts the touch and then returns true.
    blocker.touch = [&](auto&) { return ++blocked, true; };
    touch::give_all_to(&blocker);
    ask();
    // A tap beside the buttons neither closes the alert nor reaches the blocker, although the
    // blocker has the focus.
    tap({240, 10});
    EXPECT_TRUE(device::alert_shown());
    tap(middle_of("No"));
    EXPECT_EQ(answers, std::vector<int>{2});
    EXPECT_EQ(blocked, 0);
    tap({240, 10});
    // One tap gives two events, began and ended, now that the alert is gone.
    EXPECT_EQ(blocked, 2);
    touch::give_all_to(nullptr);
}

TEST_F(an_alert, is_not_answered_by_a_finger_that_only_slides_over_a_button) {
    ask();
    const point no = middle_of("No"), aside{240, 10};
    // Both directions: starting on the button and leaving it, and starting beside it and ending on
    // it.
    for (const auto& [from, to] : {std::pair(no, aside), {aside, no}}) {
        touch::finger(touch_phase::began, 1, from.x, from.y);
        step();
        touch::finger(touch_phase::moved, 1, to.x, to.y);
        step();
        touch::finger(touch_phase::ended, 1, to.x, to.y);
        step();
    }
    EXPECT_TRUE(answers.empty());
    // The alert still takes an answer, so neither slide has closed it.
    EXPECT_TRUE(device::answer_alert(1));
}

TEST_F(an_alert, is_closed_by_the_back_key_or_a_driver) {
    ask();
    ask();
    // There are two buttons, so 3 is refused and both alerts stay open.
    EXPECT_FALSE(device::answer_alert(3));
    EXPECT_TRUE(device::answer_alert(1));
    // The first alert was answered with 1; the back key closes the second with 0.
    keys::press({"back"});
    step();
    EXPECT_FALSE(device::alert_shown());
    EXPECT_FALSE(device::answer_alert(1));
    EXPECT_EQ(answers, (std::vector<int>{1, 0}));
}

TEST(a_device, speaks_the_language_of_the_system) {
    const struct {
        const char *set, *locale;
    } cases[] = {{"de_AT.UTF-8", "de-AT"}, {"hi_IN", "hi-IN"}, {"fil_PH.UTF-8", "fil-PH"}, {"sr_RS@latin", "sr-RS"},
                 {"nb", "nb"}, {"C", ""}, {"C.UTF-8", ""}, {"POSIX", ""}};
    const char* before = std::getenv("LC_ALL");
    // A copy is needed, as setenv may invalidate the pointer that getenv returned.
    const std::string kept = before ? before : "";
    for (const auto& [set, locale] : cases) {
        setenv("LC_ALL", set, 1);
        device::start("", false, true);
        EXPECT_EQ(device::locale(), locale) << set;
    }
    // A variable that was not set is removed again rather than left empty.
    before ? setenv("LC_ALL", kept.c_str(), 1) : unsetenv("LC_ALL");
}

TEST(a_device, keeps_mails_and_notes_addresses) {
    const auto root = std::filesystem::temp_directory_path() / "device_test";
    files::use(files::folder::documents, root / "documents");
    files::use(files::folder::temporary, root / "temporary");
    files::write(files::folder::temporary, "logcat.txt", "line");
    json opened;
    set_recorder([&](auto, std::string_view name, const json& fields) {
        if (name == "open_address") opened = fields["address"];
    });
    device::start("", false, true);
    device::open_address("https://school.example/privacy");
    EXPECT_EQ(opened, "https://school.example/privacy");
    device::compose_mail({{"to", "a@b.example"}, {"subject", "Data"}, {"body", "Hello"},
                          {"attachments", {"logcat.txt", "none"}}});
    // The recorder refers to a local variable, so it must not outlive this test.
    set_recorder({});
    const auto mails = files::list(files::folder::documents, "mail");
    ASSERT_EQ(mails.size(), 1u);
    EXPECT_EQ(files::read(files::folder::documents, "mail/" + mails[0] + "/message.txt"),
              "To: a@b.example\nSubject: Data\n\nHello");
    // The message and logcat.txt; the attachment "none" doesn't exist and is left out.
    EXPECT_EQ(files::list(files::folder::documents, "mail/" + mails[0]).size(), 2u);
    std::filesystem::remove_all(root);
}

}  // namespace
