// A wardrobe: for each slot the attachments that its names stand for. Skins can be merged into one and taken out again;
// the attachments themselves are shared.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "skeleton/attachment.hpp"

namespace skeletal {

class skin {
public:
    struct entry {
        int slot;
        std::string name;
        std::shared_ptr<const skeletal::attachment> attachment;
    };

    explicit skin(std::string name) : name(std::move(name)) {}

    std::string name;
    std::vector<int> bones, constraints;  // those that work only while a skin lists them

    const std::vector<entry>& entries() const { return entries_; }  // by slot
    const std::shared_ptr<const attachment>* find(int slot, std::string_view name) const;

    void set(int slot, std::string_view name, std::shared_ptr<const attachment> attachment);  // replaces what was there
    void add(const skin& other);     // where both have a name for a slot, the other one's attachment wins
    void remove(const skin& other);  // every name that the other one has
    void remove(int slot, std::string_view name);
    void clear();

private:
    std::vector<entry> entries_;
};

}  // namespace skeletal
