// The game's particle engine: emitters, types of particles and fields by name, and one step a frame that moves them.
// An unknown or taken name is reported and changes nothing; listeners may call anything here, also in mid-step.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "game/particles/emitter.hpp"
#include "game/particles/fx_field.hpp"

namespace lib_pyrrix {

// Engine time is the game clock without the time that the engine spent frozen, in ms.
inline constexpr float gGravity = 0.98f;
inline double gLastTime = 0;                         // of the last update; 0: the next one starts the clock afresh
inline double gLostTime = 0;                         // spent frozen
inline double timeScale = 1;
double now();

inline bool debug = false;                           // tells what each successful operation did
inline float gEmitterColorR = 1, gEmitterColorG = 1, gEmitterColorB = 1;  // of the arrows at visible emitters
inline float gFXFieldColorR = 0, gFXFieldColorG = 1, gFXFieldColorB = 1;  // of the outlines of visible fields

// Emitters ------------------------------------------------------------------------------------------------------

struct emitter_place {
    float x = 0, y = 0, rotation = 0;
    bool visible = false;                            // shows an arrow there; particles are visible either way
    bool loop = false;                               // starts again when all its types are done
    bool autoDestroy = false;                        // goes when it is done
};

void CreateEmitter(std::string name, const emitter_place& place = {});  // on the stage; the caller inserts it elsewhere
void DeleteEmitter(std::string_view name);           // its particles live on
std::shared_ptr<emitter> GetEmitter(std::string_view name);
void StartEmitter(std::string_view name, bool one_shot = false, bool keep_owed = false);  // a second's worth at once
void StopEmitter(std::string_view name);
bool EmitterIsActive(std::string_view name);
void SetEmitterScale(std::string_view name, float scale);
float GetEmitterScale(std::string_view name);
struct target_place {
    bool rotation = false;                           // turns with the target
    float rotation_offset = 0, x = 0, y = 0;
};
void SetEmitterTarget(std::string_view name, engine::display_object* target, const target_place& place = {});
// One of each for an emitter. They hear of the particles of all emitters; of an end only if the particle's own emitter
// had a listener when it was born.
void SetEmitterListener(std::string_view name, engine::callback<void(particle&)> killed);       // before it goes
void SetSpawnEmitterListener(std::string_view name, engine::callback<void(particle&)> spawned); // in its place
void SetEmitterSound(std::string_view name, emitter_sound sound = {});                          // with each start
void ChangeEmissionRate(std::string_view emitter, std::string_view type, double per_second);
void DefineEmissionShape(std::string_view name, emission_shape shape, bool show_lines = false);
void DeleteEmissionShape(std::string_view name);
void SetEmitterColor(float r, float g, float b);
int CountEmitters(bool active_only = false);
void ListEmitters();                                 // to the console, with their types

// Types ---------------------------------------------------------------------------------------------------------

void CreateParticleType(std::string name, const engine::json& properties);
void DeleteParticleType(std::string_view name);
std::shared_ptr<particle_type> GetParticleType(std::string_view name);
void SetParticleProperty(std::string_view type, std::string_view property, const engine::json& value);
void AttachParticleType(std::string_view emitter, std::string_view type, double per_second, double duration,
                        double delay);                // ms
void DetachParticleTypes(std::string_view emitter, std::string_view type = {},   // no type: all
                         bool keep_sound = false);

// Particles -----------------------------------------------------------------------------------------------------

void ClearParticles(std::string_view emitter = {});  // at once, and no listener is told; no name: all
void DeleteParticle(int slot);
int CountParticles();                                // moved by the last update
int GetMaxParticles();                               // slots run from 1 to this
std::shared_ptr<particle> GetParticle(int slot);

// Fields --------------------------------------------------------------------------------------------------------

void CreateFXField(std::string name, fx_field field);
std::shared_ptr<fx_field> GetFXField(std::string_view name);
void EnableFXField(std::string_view name, bool on);
void AddFXListener(std::string_view name, decltype(fx_field::Listener) listener);
void RemoveFXListener(std::string_view name);
void DeleteFXField(std::string_view name);

// Engine --------------------------------------------------------------------------------------------------------

void Update();
void StartAutoUpdate();
void StopAutoUpdate();
void Freeze(bool by_system = false);
void WakeUp(bool by_system = false);                 // what a call froze, the system doesn't wake
void CleanUp();                                      // everything goes, and the update stops
void EnableDebug(bool on);

}  // namespace lib_pyrrix
