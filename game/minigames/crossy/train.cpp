/*
 * Lays a train out around its own middle, locomotive leftmost, and hangs a smoke emitter on it
 * that the particle library knows by name and that is deleted with the train.
 */
#include "game/minigames/crossy/train.hpp"

#include "engine/clock.hpp"
#include "game/particles/lib_pyrrix.hpp"

namespace crossy {

train::train(const definitions::train& look) {
    constexpr float apart = 2;
    const int wagons = engine::random_int(1, 8) > 1 ? engine::random_int(1, look.most_wagons) : 0;
    const float step = look.wagons.front().width + apart;
    half_width = (look.front.width + float(wagons) * step) / 2;

    // With a locomotive 100 wide and two wagons of 58, step is 60 and half_width 110: the
    // locomotive stands at -60, the coupling at -10, the wagons at 20 and 80.
    const float front = look.front.width / 2 - half_width, coupling = front + look.front.width / 2;
    for (int wagon = 0; wagon < wagons; ++wagon) {
        auto& connector = add_image(look.connector, *this);
        connector.x = coupling + float(wagon) * step;
        connector.to_back();
        const auto& kind = one_of(look.wagons);
        add_image(kind, *this).x = coupling + step / 2 + float(wagon) * step;
    }
    auto& locomotive = add_image(look.front, *this);
    locomotive.x = front;
    locomotive.x_scale = -1;
    if (look.smokes) add_smoke(front);
}

train::~train() {
    if (emitter_.empty()) return;
    lib_pyrrix::ClearParticles(emitter_);
    lib_pyrrix::DeleteEmitter(emitter_);
}

// The type "TrainSmoke" belongs to the whole field.
void train::add_smoke(float x) {
    // Counted over all trains, so that two on the field at once do not share an emitter.
    static int count = 0;
    emitter_ = "TrainSmokeEmitter_" + std::to_string(++count);
    lib_pyrrix::CreateEmitter(emitter_, {.rotation = 90, .loop = true});
    lib_pyrrix::AttachParticleType(emitter_, "TrainSmoke", 15, 80, 0);
    engine::group& chimney = *lib_pyrrix::GetEmitter(emitter_)->group;
    insert(chimney);
    chimney.x = x, chimney.y = 0;
    lib_pyrrix::StartEmitter(emitter_);
}

}  // namespace crossy
