/*
 * Hands pictures from a background thread to the drawing one in small groups. `go_on` puts at most
 * one on a page each time, and starts the next group only when the last is used up. `expected_` is
 * emptied each time, so only recent wishes count.
 */
#include "engine/render/forerunner.hpp"

#include <chrono>
#include <iterator>

namespace engine {

namespace {
constexpr std::ptrdiff_t at_once = 8;
}

void forerunner::go_on() {
    if (arrived_.empty() && reading_.valid() && reading_.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
        arrived_ = reading_.get();
    // A group of which nothing could be read leaves this empty, and the next one may start in the
    // same call.
    if (!arrived_.empty()) {
        const auto [picture, pixels] = std::move(arrived_.back());
        arrived_.pop_back();
        if (!picture->page) picture->put_on_page(pixels);  // else it was needed sooner
    } else if (!reading_.valid() && !expected_.empty()) {
        const auto end = std::next(expected_.begin(), std::min(at_once, std::ssize(expected_)));
        reading_ = std::async(std::launch::async, read, std::vector(expected_.begin(), end), sharpness());
    }
    expected_.clear();
}

void forerunner::forget() {
    // Waits for the thread, which still holds pointers to the pictures.
    if (reading_.valid()) reading_.get();
    arrived_.clear();
    expected_.clear();
}

// What can't be read is left out: it is reported when it is drawn.
forerunner::arrivals forerunner::read(const std::vector<stored_picture*>& pictures, float sharpness) {
    arrivals all;
    for (stored_picture* picture : pictures)
        if (bitmap pixels = picture->unpack(); pixels.width)
            all.emplace_back(picture, picture->for_screen(std::move(pixels), sharpness));
    return all;
}

}  // namespace engine
