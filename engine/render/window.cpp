#include "engine/render/window.hpp"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <map>
#include <memory>
#include <stdexcept>
#include <utility>

#include "engine/names.hpp"
#include "engine/render/context.hpp"
#include "engine/render/painter.hpp"
#include "engine/render/screen.hpp"
#include "engine/render/stored_picture.hpp"
#include "engine/render/textures.hpp"
#include "engine/render/window_place.hpp"
#include "engine/render/write_png.hpp"
#include "engine/text/glyphs.hpp"

namespace engine::window {

namespace {

struct open_window {
    SDL_Window* window = nullptr;  // null: nothing is shown
    SDL_GLContext context = nullptr;
    insets safe_area;
    std::map<SDL_FingerID, int> fingers;  // their numbers, from 1
    std::unique_ptr<drawn_texture> picture;  // of a screen that nobody sees, or that fills its window in part
    int width = 0, height = 0;               // of the window, pixels
    float shape = 0;                         // of the screen in it: width / height
    place left;                              // as the player finds the window again
    bool own_size = false;                   // that of the options, which isn't kept
    enum { heard, left_pressed, let_go } mouse = heard;  // what the system has told of it, see `hear_lost_press`

    ~open_window() {
        if (!window) return;
        SDL_GL_DeleteContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    // Scenes are laid out once for the shape that the window has at first. Later the screen keeps it: it grows and
    // shrinks, centred in the window, with black bars beside it.
    void measure() {
        SDL_GL_GetDrawableSize(window, &width, &height);
        constexpr float rounding = 0.005f;
        if (std::abs(float(width) / height / shape - 1) < rounding) return screen::set(width, height, safe_area);
        screen::set(std::min(width, int(std::lround(height * shape))), std::min(height, int(std::lround(width / shape))),
                    safe_area);
    }
    int left_bar() const { return (width - screen::width()) / 2; }
    int lower_bar() const { return (height - screen::height()) / 2; }
};

std::unique_ptr<open_window> now;
int calls_of_last_drawing = 0;

void require(bool done) {
    if (!done) throw std::runtime_error(std::string("The window can't be opened: ") + SDL_GetError());
}

// Where there is none, the library offers one that nobody sees.
bool has_display() {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return (driver != "offscreen" && driver != "dummy") || std::getenv("SDL_VIDEODRIVER");
}

// `x` and `y` from 0 to 1 across the window.
touch_event touch_at(touch_phase phase, int finger, float x, float y) {
    const point at = {x * now->width - now->left_bar(), y * now->height - now->lower_bar()};
    const box visible = screen::visible_area();
    return {.phase = phase, .finger = finger, .x = visible.x_min + at.x / screen::pixels_per_point(),
            .y = visible.y_min + at.y / screen::pixels_per_point()};
}

touch_event mouse_at(touch_phase phase, int x, int y) {
    int width, height;
    SDL_GetWindowSize(now->window, &width, &height);
    return touch_at(phase, 1, float(x) / width, float(y) / height);
}

touch_event finger_at(touch_phase phase, const SDL_TouchFingerEvent& finger) {
    auto& numbers = now->fingers;
    if (!numbers.contains(finger.fingerId)) {
        int free = 1;
        while (std::ranges::any_of(numbers, [&](const auto& taken) { return taken.second == free; })) ++free;
        numbers[finger.fingerId] = free;
    }
    const auto made = touch_at(phase, numbers[finger.fingerId], finger.x, finger.y);
    if (phase == touch_phase::ended) numbers.erase(finger.fingerId);
    return made;
}

std::string name_of(SDL_Keycode key) {
    if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) return "back";
    return lower_case(SDL_GetKeyName(key));
}

// Who lets go of the button while the window is minimised tells nobody. The library then takes the next press for one that
// it knows, and only the release after it arrives.
void hear_lost_press(const receiver& to) {
    if (now->mouse == open_window::heard) return;
    int x, y;
    const bool pressed = SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
    if (!pressed && std::exchange(now->mouse, open_window::let_go) == open_window::left_pressed) {
        SDL_GetMouseState(&x, &y);
        to.touch(mouse_at(touch_phase::ended, x, y));
    }
    if (!pressed || now->mouse != open_window::let_go || SDL_GetMouseFocus() != now->window) return;
    now->mouse = open_window::heard;
    SDL_GetMouseState(&x, &y);
    to.touch(mouse_at(touch_phase::began, x, y));
}

void translate(const SDL_Event& event, const receiver& to) {
    switch (event.type) {
        case SDL_QUIT: to.changed(change::closed); break;
        case SDL_APP_DIDENTERBACKGROUND: to.changed(change::suspended); break;
        case SDL_APP_WILLENTERFOREGROUND: to.changed(change::resumed); break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED || event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
                if (SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK) now->mouse = open_window::left_pressed;
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) to.changed(change::suspended);
            if (event.window.event == SDL_WINDOWEVENT_RESTORED) to.changed(change::resumed);
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) now->measure(), to.changed(change::resized);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            if (event.key.keysym.sym == SDLK_F11) {
                if (event.type == SDL_KEYDOWN && !event.key.repeat) set_full_screen(!full_screen());
            } else if (!event.key.repeat)
                to.key({name_of(event.key.keysym.sym), event.type == SDL_KEYDOWN});
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            now->mouse = open_window::heard;
            if (const auto e = mouse_at(event.type == SDL_MOUSEBUTTONDOWN ? touch_phase::began : touch_phase::ended,
                                        event.button.x, event.button.y);
                e.phase == touch_phase::ended || screen::visible_area().contains({e.x, e.y}))
                to.touch(e);
            break;
        case SDL_MOUSEMOTION:
            if (event.motion.state & SDL_BUTTON_LMASK)
                to.touch(mouse_at(touch_phase::moved, event.motion.x, event.motion.y));
            break;
        case SDL_FINGERDOWN: to.touch(finger_at(touch_phase::began, event.tfinger)); break;
        case SDL_FINGERMOTION: to.touch(finger_at(touch_phase::moved, event.tfinger)); break;
        case SDL_FINGERUP: to.touch(finger_at(touch_phase::ended, event.tfinger)); break;
    }
}

void note_place() {
    now->left.full_screen = full_screen();
    if (now->left.full_screen) return;
    auto& at = now->left.at;
    int frame_above = 0, frame_left = 0;  // a new window's place is that of its frame
    SDL_GetWindowBordersSize(now->window, &frame_above, &frame_left, nullptr, nullptr);
    SDL_GetWindowPosition(now->window, &at.x, &at.y);
    SDL_GetWindowSize(now->window, &at.w, &at.h);
    at.x -= frame_left, at.y -= frame_above;
}

void show_icon() {
    const auto found = stored_pictures().find("images/ui/icon.png");
    if (found == stored_pictures().end()) return;
    bitmap icon = found->second.unpack();
    if (!icon.width) return;
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.pixels.data(), icon.width, icon.height, 32,
                                                              icon.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(now->window, surface);
    SDL_FreeSurface(surface);
}

void open_on_screen(const launch_options& options) {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // a child's first click counts, whichever window was in front
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");  // the system counts from the last touch
    if (!has_display()) throw std::runtime_error("There is no display to show the game on.");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    now->own_size = options.own_size;
    constexpr int middle = SDL_WINDOWPOS_CENTERED;
    now->left = options.own_size ? place{{middle, middle, options.width, options.height}, options.full_screen}
                                 : find_place(options.full_screen);
    const SDL_Rect& at = now->left.at;
    const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                         (now->left.full_screen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    now->window = SDL_CreateWindow(options.title.c_str(), at.x, at.y, at.w, at.h, flags);
    require(now->window);
    SDL_SetWindowMinimumSize(now->window, 480, 320);
    show_icon();
    now->context = SDL_GL_CreateContext(now->window);
    require(now->context);
    SDL_GL_SetSwapInterval(1);
    now->shape = shape_for(at.w, at.h);
    now->measure();
}

void paint_on(const surface& target, display_object& root, float scale, bool still) {
    if (target.unseen) return painter(target, screen::content_to_pixels(scale), still).draw(root);
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    painter(target, screen::content_to_pixels(scale), still).draw(root);

    // A screen is opaque, also where something was erased. Canvases drawn on the way clear to transparent.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glColorMask(false, false, false, true);
    glClear(GL_COLOR_BUFFER_BIT);
    glColorMask(true, true, true, true);
}

void show_between_bars(const surface& picture) {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, picture.framebuffer);
    const int left = now->left_bar(), low = now->lower_bar();
    glBlitFramebuffer(0, 0, picture.width, picture.height, left, low + picture.height, left + picture.width, low,
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

}  // namespace

void open(const launch_options& options) {
    close();
    now = std::make_unique<open_window>();
    now->safe_area = options.safe_area;
    if (options.window) return open_on_screen(options);
    make_context();
    screen::set(options.width, options.height, options.safe_area);
}

void show_problem(const std::string& title, const std::string& message) {
    if (has_display()) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), message.c_str(), nullptr);
}

void close() {
    if (now && now->window && !now->own_size) {
        note_place();
        keep_place(now->left);
    }
    now.reset();
}

void set_full_screen(bool on) {
    if (!now->window) return;
    note_place();
    SDL_SetWindowFullscreen(now->window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

bool full_screen() {
    return now->window && (SDL_GetWindowFlags(now->window) & SDL_WINDOW_FULLSCREEN_DESKTOP) != 0;
}

void come_to_front() {
    if (!now->window) return;
    SDL_RestoreWindow(now->window);
    SDL_RaiseWindow(now->window);
    SDL_FlashWindow(now->window, SDL_FLASH_UNTIL_FOCUSED);  // where no program may push itself forward
}

bool in_front() { return now && now->window && (SDL_GetWindowFlags(now->window) & SDL_WINDOW_INPUT_FOCUS) != 0; }

void resize(int width, int height) {
    if (now->window)
        SDL_SetWindowSize(now->window, width, height);
    else
        screen::set(width, height, now->safe_area);
}

void take_input(const receiver& to) {
    SDL_Event event;
    while (now->window && SDL_PollEvent(&event)) translate(event, to);
    if (now->window) hear_lost_press(to);
}

void draw(display_object& root) {
    const int before = engine::draw_calls();
    const int width = screen::width(), height = screen::height();
    if (now->window && width == now->width && height == now->height) {
        now->picture.reset();
        paint_on({0, width, height, true}, root, 1, false);
    } else {
        auto& picture = now->picture;
        if (!picture || picture->width() != width || picture->height() != height)
            picture = std::make_unique<drawn_texture>(width, height);
        surface target = picture->as_surface();
        target.unseen = !now->window;
        paint_on(target, root, 1, false);
        if (now->window) show_between_bars(target);
    }
    if (now->window) SDL_GL_SwapWindow(now->window);
    calls_of_last_drawing = engine::draw_calls() - before;
    tend_pictures();
    release_old_glyphs();
}

int draw_calls() { return calls_of_last_drawing; }

bool save_screenshot(display_object& root, const std::string& png, float scale) {
    drawn_texture picture(std::lround(screen::width() * scale), std::lround(screen::height() * scale));
    paint_on(picture.as_surface(), root, scale, true);
    return write_png(png, picture.pixels()).empty();
}

}  // namespace engine::window
