// Water and grain end in the soil: at the lower edge of the field that noticed them.
#pragma once

struct fx_field;
struct particle;

void soak_in(particle& drop, const fx_field& field);   // it fades on the way
