#include "room_fixture.hpp"

namespace {

class a_room_item : public a_room {
protected:
    static std::string complaint(auto ask) {
        try {
            ask();
        } catch (const std::exception& error) {
            return error.what();
        }
        return "none";
    }
};

TEST_F(a_room_item, says_which_part_it_lacks) {
    room_item& copier = put({{"name", "copier"}});
    EXPECT_EQ(&copier.part("shape"), copier.item("shape"));
    EXPECT_EQ(complaint([&] { copier.part("lid"); }), "copier has no part lid");
    EXPECT_EQ(complaint([&] { copier.part<room_item>("shape"); }), "copier's part shape is of another type");
}

TEST_F(a_room_item, hears_nothing_after_its_removal) {
    struct ear : engine::mortal {
        explicit ear(int& heard) {
            engine::events::listen(*this, "bell", [&heard](const engine::event&) { ++heard; });
        }
    };
    int heard = 0;
    room_item& box = put({{"name", "box"}});
    box.own<ear>(heard);
    engine::events::dispatch({"bell"});
    room().destroy_and_remove_item(box);
    engine::events::dispatch({"bell"});
    EXPECT_EQ(heard, 1);
}

}  // namespace
