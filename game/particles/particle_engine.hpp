// What the particle engine keeps: its records by name in the order in which they were made, and the particles by slot.
// An update walks over copies and shares what it works on, so listeners may delete anything in the middle of it.
#pragma once

#include <algorithm>

#include "game/particles/emitter.hpp"
#include "game/particles/fx_field.hpp"

template <class T>
class named_records {
public:
    std::shared_ptr<T> find(std::string_view name) const {
        const auto found = std::ranges::find_if(all_, [&](const auto& record) { return record->name == name; });
        return found == all_.end() ? nullptr : *found;
    }
    void add(std::shared_ptr<T> record) { all_.push_back(std::move(record)); }
    void remove(const std::shared_ptr<T>& record) { std::erase(all_, record); }
    const std::vector<std::shared_ptr<T>>& all() const { return all_; }

private:
    std::vector<std::shared_ptr<T>> all_;
};

class particle_engine : public engine::mortal {
public:
    named_records<emitter> emitters;
    named_records<particle_type> types;
    named_records<fx_field> fields;
    std::vector<std::shared_ptr<particle>> slots;    // the first is slot 1
    int rendered = 0;
    enum class state { running, frozen_by_call, frozen_by_system } state = state::running;
    double frozen_since = 0;
    int last_field = 0;

    bool updating() const { return updating_; }
    void advance(double now, float step);            // one inside another does nothing
    void remove(std::size_t slot);

    static particle_engine& only();

private:
    void serve(const std::shared_ptr<emitter>& from, double now, float step);
    void emit(const std::shared_ptr<emitter>& from, attachment& entry, double now, float step);
    void place(std::shared_ptr<particle> born);
    void move_particles(double now, float step);
    void tell(engine::callback<void(particle&)> emitter::*listener, particle& about) const;

    std::size_t lowest_free_ = 0;                    // no slot below it is free
    bool updating_ = false;
};
