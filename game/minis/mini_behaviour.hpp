// What a mini does from clip to clip: it plays families one after the other as "data/minis_families.json" has them,
// until somebody asks for another one.
#pragma once

#include <map>
#include <string>
#include <string_view>

struct mini_family;
class mini;

class mini_behaviour {
public:
    explicit mini_behaviour(mini& mini) : mini_(mini) {}

    void play(std::string_view family, bool loop = false);  // an unknown one is reported
    void clip_ended();

    std::string_view family() const;
    bool is_sleeping() const;              // or about to: it wishes nothing then
    std::string toy_family;                // how it plays with what it takes next

private:
    std::string next(const mini_family& ended);
    bool may_go_on(const mini_family& ended, std::string_view to);
    void start(const mini_family& family, bool loop);

    mini& mini_;
    const mini_family* family_ = nullptr;

    // What comes after so many clips comes also to a pet that is often called away from them.
    struct count {
        int clips = 0;                     // since `then` came
        int rounds = 0;                    // how often that came since `finally`
    };
    std::map<const mini_family*, count> so_far_;
};
