/*
 * Builds trees of game objects by hand and from a JSON list, then checks how an object looks after
 * what it owns: items, groups, layers, timers and transitions, which it finds again by name.
 * Callbacks append words to one string, so a single comparison shows both what ran and in what
 * order, and a callback that should have been cancelled would show up as an extra word. The mesh
 * tests read vertices back to see where pieces are drawn.
 */
#include "game/display/game_object.hpp"

#include "engine/display/canvas.hpp"
#include "engine/display/shapes.hpp"
#include "game/display/lib_mesh.hpp"
#include "game/display/shaders/preload_shaders.hpp"
#include "tests/engine/stepping.hpp"
#include "tests/engine/test_pictures.hpp"

namespace {

using engine::group, engine::rectangle;

class a_game_object : public stepping {
protected:
    // The returned callback holds the fixture by pointer, so it may run later, but not after the
    // test has ended.
    auto tell(const char* what) { return [this, what] { told += what; }; }

    engine::ref<game_object> object = engine::create<game_object>();
    std::string told;
};

TEST_F(a_game_object, releases_all_that_it_owns) {
    auto& basket = object->add_item<group>("basket", object->add_group("inner", "front"));
    auto& nested = object->add_item<game_object>("nested", basket);
    engine::ref<group> layer = object->layers["front"];
    auto& stranger = engine::create<rectangle>(1.f, 1.f);
    // Having a parent at this moment shows that the nested object is told before it is taken out
    // of the tree.
    nested.on_destroy = [&] { told += nested.parent() ? "nested whole, " : "nested adrift, "; };
    object->on_destroy = [&] { told += object->item("nested") ? "whole, " : "empty, "; };
    // The ref is already empty when this runs, so the raw pointer is kept to look at the items of
    // the object itself.
    object->after_destroy = [&, gone = object.get()] { told += gone->items.empty() && !object ? "gone, " : "there, "; };
    object->create_timer("later", 50, tell("late timer, "));
    object->create_transition(
        "slide", stranger,
        {.x = 100, .time = 50, .on_complete = tell("late transition, "), .on_cancel = tell("cancelled, ")});

    object->destroy();
    run(100);
    // The order is a rule: on_destroy still finds the items, then the transition is cancelled,
    // then the nested object goes, and after_destroy comes last. The timer says nothing.
    EXPECT_EQ(told, "whole, cancelled, nested whole, gone, ");
    EXPECT_FALSE(layer);
    // The object owned the transition but not its target, so the target lives on.
    EXPECT_TRUE(stranger.alive());
}

TEST_F(a_game_object, stands_still_while_it_is_paused) {
    auto& nested = object->add_item<game_object>("nested", *object);
    auto& awake = object->add_item<game_object>("awake", *object);
    object->ignore_pause = {"awake"};
    object->on_pause = [&](bool flag) { told += flag ? "paused " : "resumed "; };
    // Resuming an object that isn't paused does nothing, and neither does pausing it twice:
    // on_pause is heard once for each real change.
    object->pause(false);
    for (auto* each : {object.get(), &nested, &awake})
        each->create_timer("tick", 100, tell(each == &awake ? "awake " : "tick "));
    object->pause(true), object->pause(true);
    run(300);
    EXPECT_EQ(told, "paused awake ");
    // The two held timers kept their full 100 ms through the pause, so 150 ms are enough for both
    // to tick.
    object->pause(false), run(150);
    EXPECT_EQ(told, "paused awake resumed tick tick ");
}

TEST_F(a_game_object, lives_on_without_motion_after_cancel_all) {
    auto& nested = object->add_item<game_object>("nested", *object);
    auto& plain = object->add_item<rectangle>("plain", *object, 1.f, 1.f);
    nested.create_timer("later", 50, tell("timer "));
    // Started through the engine and not through the object, yet cancel_all must stop these too,
    // on game objects and plain children alike.
    engine::start_transition(nested, {.x = 10, .time = 50, .on_complete = tell("nested ")});
    engine::start_transition(plain, {.x = 10, .time = 50, .on_complete = tell("plain ")});
    object->cancel_all();
    run(100);
    EXPECT_EQ(told, "");
    nested.create_timer("later", 50, tell("again")), run(100);
    EXPECT_EQ(told, "again");
}

TEST_F(a_game_object, replaces_what_has_the_same_name) {
    engine::ref<rectangle> old = object->add_item<rectangle>("thing", *object, 1.f, 1.f);
    object->add_item<rectangle>("thing", *object, 2.f, 2.f);
    EXPECT_FALSE(old);
    // A second timer of the same name takes the place of the first, which then never fires.
    object->create_timer("t", 20, tell("old ")), object->create_timer("t", 20, tell("new "));
    run(100);
    EXPECT_EQ(told, "new ");

    auto& moved = object->add_group("crowd", "back");
    object->add_layer("front");
    // A group differs from an item here: asking again for the same name keeps the group and moves
    // it to the other layer, so its contents survive.
    EXPECT_EQ(&object->add_group("crowd", "front"), &moved);
    EXPECT_EQ(moved.parent(), object->layers["front"].get());
}

TEST_F(a_game_object, is_built_from_a_list) {
    object->load_def(engine::json::parse(R"([
        {"layer": {"idx": "back", "x": 5, "y": 6}},
        {"layer": {"idx": "back", "x": 50}, "group": "heap", "idx": "button", "image": "colours.png", "x": 3,
         "scale": 2, "scale_y": 0.5, "tint": [255, 0], "params": {"hit_testable": true}},
        {"image": "colours.png", "width": 20, "height": 10, "path": {"x3": 4, "y3": 5}},
        {"idx": "wall", "layer": "back", "fill": {"image": "colours.png", "grid_x": 2}, "width": 256, "height": 128},
        {"idx": "ring", "shape": "circle", "shape_params": [7], "visible": false, "lua_tint": [0, 0.5, 1],
         "anchor_x": 0, "anchor_y": 1, "filter": "filter.blurGaussian",
         "filter_params": {"horizontal": {"y": 5}, "vertical": [3, 4]}},
        {"idx": "coin", "sprite_data": {"width": 4, "height": 4, "numFrames": 4}, "image": "colours.png",
         "frame": 3, "no_autoplay": true}
    ])"));
    // The second entry names the same layer with x 50, but a layer that exists is used as it is.
    EXPECT_EQ(object->layers["back"]->x, 5);
    auto& button = *object->item<engine::image>("button");
    EXPECT_EQ(button.parent(), object->groups["heap"].get());
    EXPECT_EQ(button.parent()->parent(), object->layers["back"].get());
    EXPECT_EQ(button.w, test_pictures::colours.width);
    EXPECT_EQ(button.x_scale, 2);
    // The general scale of 2 applies to both axes, and scale_y then overrides it for y.
    EXPECT_EQ(button.y_scale, 0.5f);
    // Channels run from 0 to 255 in the list, and those left out count as full: 255, 0 becomes 1,
    // 0, 1, 1.
    EXPECT_EQ(button.tint, (engine::colour{1, 0, 1, 1}));
    EXPECT_TRUE(button.hit_testable);
    // An entry without an idx is named after its place in the list, counted from 1 and including
    // the layer entry.
    EXPECT_EQ(object->item<engine::image>("item_3")->corners.y3, 5);
    // Two repeats across the wall make each tile half its width.
    EXPECT_EQ(object->item<rectangle>("wall")->tiled->x_scale, 0.5f);
    EXPECT_FALSE(object->item("ring")->visible);
    const auto& ring = *object->item<engine::shape>("ring");
    // A radius of 7 gives a width of 14; the anchors then put the left and lower edges on the
    // origin.
    EXPECT_EQ(ring.width(), 14);
    EXPECT_EQ(ring.bounds().x_min, 0);
    EXPECT_EQ(ring.bounds().y_max, 0);
    // Parameters may come by name or as a list. Naming y alone leaves the first value at the
    // filter's own 8, while the list sets both values of the vertical part.
    EXPECT_EQ(ring.effect.values(), (std::vector<float>{8, 5, 3, 4}));
    auto& coin = *object->item<engine::sprite>("coin");
    EXPECT_EQ(coin.frame(), 3);
    EXPECT_EQ(coin.frame_count(), 4);
    EXPECT_FALSE(coin.playing());
}

TEST_F(a_game_object, outlines_a_child_in_its_place) {
    preload_shaders::load();
    object->add_item<rectangle>("below", *object, 1.f, 1.f);
    auto& target = object->add_item<rectangle>("target", *object, 100.f, 50.f);
    object->add_item<rectangle>("above", *object, 1.f, 1.f);
    target.x = 30, target.y = 40;

    auto* snapshot =
        object->add_shadow_shader("target", "items", {.outline_size = 3, .shadow_size = 4, .shadow_offset = 2});
    ASSERT_TRUE(snapshot);
    // Both sides get room for outline and shadow, 100 + 2 * (3 + 4) = 114, and the height also for
    // the offset, 50 + 2 * (3 + 4 + 2) = 68.
    EXPECT_EQ(snapshot->w, 114);
    EXPECT_EQ(snapshot->h, 68);
    // The snapshot takes the target's place between its neighbours, so the drawing order doesn't
    // change.
    EXPECT_EQ(object->index_of(*snapshot), 1);
    EXPECT_EQ(target.to_content({}), (engine::point{30, 40}));
    // An item can have one outline at a time, and an unknown name gives null as well.
    EXPECT_FALSE(object->add_shadow_shader("target", "items"));
    EXPECT_FALSE(object->add_shadow_shader("nobody", "items"));

    object->destroy_item("target");        // its outline doesn't stay behind
    EXPECT_EQ(object->children().size(), 2);
}

class a_mesh : public a_game_object {
protected:
    a_mesh() : mesh(lib_mesh::new_mesh("colours.png", 26, 106)) {
        // The three pieces lie on top of each other, 20 by 10 around the point 10, 0.
        for (int name : {1, 2, 3}) mesh.add_image(name, 10, 0, 2, 2, 20, 10);
        mesh.draw();
    }
    engine::box drawn(int name) {
        // A piece owns four vertices in a row from point_id on. The box starts at the first corner
        // and not at zero, or it would always include the origin.
        const auto* corner = &mesh.item<engine::mesh>("mesh")->vertices[mesh.piece(name)->point_id];
        engine::box all{corner->x, corner->y, corner->x, corner->y};
        for (int i = 1; i < 4; ++i) all.include({corner[i].x, corner[i].y});
        return all;
    }
    mesh_object& mesh;
};

TEST_F(a_mesh, draws_its_pieces_where_they_are) {
    EXPECT_EQ(drawn(1), (engine::box{0, -5, 20, 5}));
    mesh.set_param(1, &mesh_piece::anchor_x, 0);
    mesh.set_param(1, &mesh_piece::x_scale, 2);
    mesh.set_param(2, &mesh_piece::rotation, 90);
    mesh.set_piece_scale(3, 0.5f);
    run(20);
    // With the anchor at its left edge the piece starts at x 10, and the double scale makes it 40
    // wide, up to 50.
    EXPECT_EQ(drawn(1), (engine::box{10, -5, 50, 5}));
    EXPECT_NEAR(drawn(2).width(), 10, 0.001);
    EXPECT_NEAR(drawn(2).height(), 20, 0.001);
    EXPECT_EQ(drawn(3).width(), 10);

    mesh.transition_to("fall", 1, {.y = 100, .time = 100, .on_complete = tell("landed")});
    // Transitions with different names run side by side on one piece: this one moves x to 60 while
    // the other is still moving y to 100.
    mesh.transition_to("fly", 1, {.x = 60, .time = 50}), run(150);
    EXPECT_EQ(told, "landed");
    EXPECT_EQ(drawn(1), (engine::box{60, 95, 100, 105}));
}

TEST_F(a_mesh, brings_pieces_to_the_front) {
    mesh.toFront(1, true), mesh.toFront(2, true);
    // With true as the second argument the vertices stay where they are until fix_points, so
    // several moves can share one rebuild.
    EXPECT_EQ(mesh.piece(1)->point_id, 0);
    mesh.fix_points();
    EXPECT_EQ(mesh.piece(3)->point_id, 0);
    // Pieces follow in the order they were sent to the front, four vertices apart.
    EXPECT_EQ(mesh.piece(1)->point_id, 4);
    EXPECT_EQ(mesh.piece(2)->point_id, 8);
}

}  // namespace
