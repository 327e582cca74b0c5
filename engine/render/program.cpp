/*
 * Puts shader programs together from pieces of text and sets one up for a draw call. Each pair of
 * effect and number of covers has its own program, built when first needed and kept from then on.
 * `use_program` finds it, sets its uniforms, and binds the covers to texture units from 1 upwards
 * and the page to unit 0. Uniform names written into the source must match those that the
 * constructor of `program` looks up. An OpenGL context has to be current before the first call.
 */
#include "engine/render/program.hpp"

#include <GLES3/gl3.h>

#include <map>
#include <string>

#include "engine/clock.hpp"
#include "engine/guard.hpp"

namespace engine {

namespace {

constexpr const char* vertex_source = R"(#version 300 es
precision highp float;
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 on_page;
layout(location = 2) in vec4 colour;
uniform vec4 view;
out vec2 at;
out vec2 pixel;
out vec4 tint;
void main() {
    at = on_page;
    pixel = place;
    tint = colour;
    gl_Position = vec4(place * view.xy + view.zw, 0.0, 1.0);
}
)";

constexpr const char* fragment_head = R"(#version 300 es
precision highp float;
precision highp sampler2D;
in vec2 at;
in vec2 pixel;
in vec4 tint;
out vec4 result;
uniform sampler2D page;
)";

// Half a level sharper than the card would choose: pictures stay crisp at half their size.
constexpr const char* plain_main = R"(
void main() {
    result = texture(page, at, -0.5) * tint;
)";

// Every texel of a kernel is read at the same level of detail, so that a jump in its coordinates leaves no seam.
// `inside` leaves out the last half texel at the edges, for the neighbours on the page begin there.
constexpr const char* kernel_head = R"(
uniform vec4 picture;
uniform vec4 inside;
uniform vec4 fill;
uniform float time;
float level;
vec4 texel(vec2 t) {
    return textureLod(page, clamp(picture.xy + t * picture.zw, inside.xy, inside.zw), level) * fill;
}
)";

// The level comes from how many texels one pixel steps over: 4 give log2(4) - 0.5 = 1.5. It must
// be set before `kernel` runs, since `texel` reads it. Like `plain_main`, this lacks its closing
// brace, so that `fragment_source` can add the covers at the end.
constexpr const char* kernel_main = R"(
void main() {
    vec2 texels = at * vec2(textureSize(page, 0));
    level = log2(max(length(dFdx(texels)), length(dFdy(texels)))) - 0.5;
    result = kernel((at - picture.xy) / picture.zw) * tint;
)";

// Whatever has more than 4 components counts as a matrix, which takes 16 values.
const char* type_of(const effect_parameter& parameter) {
    switch (parameter.components) {
        case 1: return "float";
        case 2: return "vec2";
        case 3: return "vec3";
        case 4: return "vec4";
        default: return "mat4";
    }
}

std::string fragment_source(const effect_definition* definition, std::size_t covers) {
    std::string source = fragment_head;
    for (std::size_t i = 0; i < covers; ++i) {
        const auto n = std::to_string(i);
        source += "uniform sampler2D cover_page" + n + ";\nuniform vec4 cover_picture" + n + ";\n" +
                  "uniform mat3 cover_place" + n + ";\n";
    }
    if (covers > 0) {
        // Divides the distance to the nearest edge by what one pixel measures in the unit square,
        // so that the cover fades out over one pixel. If it is 50 pixels wide, a pixel is 0.02: on
        // the edge this gives 0.5, half a pixel inside it 1, and half a pixel outside 0.
        // Brightness is read from red alone.
        source += R"(
float shown(sampler2D page, vec4 picture, mat3 place) {
    vec2 t = (place * vec3(pixel, 1.0)).xy;
    vec2 a_pixel = vec2(length(vec2(place[0].x, place[1].x)), length(vec2(place[0].y, place[1].y)));
    vec2 edge = clamp(min(t, 1.0 - t) / a_pixel + 0.5, 0.0, 1.0);
    return edge.x * edge.y * texture(page, picture.xy + clamp(t, 0.0, 1.0) * picture.zw).r;
}
)";
    }
    if (definition) {
        source += kernel_head;
        for (const auto& parameter : definition->parameters)
            source += std::string("uniform ") + type_of(parameter) + " " + parameter.name + ";\n";
        // The kernel's text stands after `texel` and the parameters, which it may use, and before
        // the `main` that calls it.
        source += definition->kernel + kernel_main;
    } else {
        source += plain_main;
    }
    for (std::size_t i = 0; i < covers; ++i) {
        const auto n = std::to_string(i);
        source += "    result *= shown(cover_page" + n + ", cover_picture" + n + ", cover_place" + n + ");\n";
    }
    return source + "}\n";
}

// The driver's log goes into the report, cut off after 1999 characters.
GLuint compile(GLenum stage, const std::string& source, const std::string& name) {
    const GLuint shader = glCreateShader(stage);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good) {
        char log[2000] = {};
        glGetShaderInfoLog(shader, sizeof log, nullptr, log);
        report_error("The kernel of " + name + " can't be compiled: " + log);
    }
    return shader;
}

struct program {
    GLuint id;
    GLint view, picture, inside, fill, time;
    std::vector<GLint> parameters;
    struct cover_places {
        GLint page, picture, place;
    };
    std::vector<cover_places> covers;

    program(const effect_definition* definition, std::size_t cover_count) : id(glCreateProgram()) {
        const std::string name = definition ? definition->name : "plain pictures";
        for (GLuint shader : {compile(GL_VERTEX_SHADER, vertex_source, name),
                              compile(GL_FRAGMENT_SHADER, fragment_source(definition, cover_count), name)}) {
            glAttachShader(id, shader);
            // Only marks the shader: it lives on for as long as it is attached.
            glDeleteShader(shader);
        }
        glLinkProgram(id);
        glReleaseShaderCompiler();  // its tables take 7 MB, and programs are few
        // A uniform that the program lacks, such as `time` in plain pictures, gives -1, which
        // OpenGL ignores when it is set.
        const auto place_of = [&](const std::string& uniform) { return glGetUniformLocation(id, uniform.c_str()); };
        view = place_of("view"), picture = place_of("picture"), inside = place_of("inside");
        fill = place_of("fill"), time = place_of("time");
        if (definition)
            for (const auto& parameter : definition->parameters) parameters.push_back(place_of(parameter.name));
        // Samplers can only be set in the program in use. They keep their units, so once is
        // enough: cover 0 reads unit 1, and `page` stays at 0, where every sampler begins.
        glUseProgram(id);
        for (std::size_t i = 0; i < cover_count; ++i) {
            const auto n = std::to_string(i);
            covers.push_back({place_of("cover_page" + n), place_of("cover_picture" + n), place_of("cover_place" + n)});
            glUniform1i(covers.back().page, GLint(i) + 1);
        }
    }
};

// The key is the address of the definition, so a definition must stay where it is for as long as
// it is drawn with.
const program& find_program(const effect_definition* definition, std::size_t covers) {
    static std::map<std::pair<const effect_definition*, std::size_t>, program> made;
    return made.try_emplace({definition, covers}, definition, covers).first->second;
}

// Corner and size, not two corners: the shaders get from page to picture and back with one
// subtraction and division, or the reverse.
void set_picture(GLint place, const texture_region& picture) {
    glUniform4f(place, picture.u0, picture.v0, picture.u1 - picture.u0, picture.v1 - picture.v0);
}

void set_limits(GLint place, const texture_region& picture) {
    // On a page 256 wide, half a texel is 0.5 / 256, about 0.002. A repeating picture is read
    // beyond its edges, so its limits are too far away to matter.
    const float u = 0.5f / picture.page->width(), v = 0.5f / picture.page->height(), far = 1e6f;
    if (picture.repeats)
        glUniform4f(place, -far, -far, far, far);
    else
        glUniform4f(place, picture.u0 + u, picture.v0 + v, picture.u1 - u, picture.v1 - v);
}

void set_parameters(const program& in, const effect& values) {
    // The values lie one after another in the order of the parameters: after a float and a vec3,
    // the third begins at 4.
    const float* next = values.values().data();
    for (std::size_t i = 0; i < in.parameters.size(); ++i) {
        const int components = values.definition()->parameters[i].components;
        switch (components) {
            case 1: glUniform1fv(in.parameters[i], 1, next); break;
            case 2: glUniform2fv(in.parameters[i], 1, next); break;
            case 3: glUniform3fv(in.parameters[i], 1, next); break;
            case 4: glUniform4fv(in.parameters[i], 1, next); break;
            default: glUniformMatrix4fv(in.parameters[i], 1, GL_TRUE, next);  // written row by row
        }
        next += components;
    }
}

void bind(int unit, texture& page) {
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, page.id());  // may read it, which binds it too, in place of what this unit had
}

}  // namespace

void use_program(const surface& target, texture& page, const kernel_use* kernel, std::span<const cover* const> covers) {
    const auto& program = find_program(kernel ? kernel->effect.definition() : nullptr, covers.size());
    glUseProgram(program.id);
    const float up = target.bottom_up ? -1 : 1;
    // Leads from pixels to the range of -1 to 1: at a width of 800, x = 0 becomes -1 and 800
    // becomes 1. Row 0 lands at -1, or at 1 when the surface is bottom up.
    glUniform4f(program.view, 2.f / target.width, up * 2.f / target.height, -1, -up);
    if (kernel) {
        set_picture(program.picture, kernel->picture);
        set_limits(program.inside, kernel->picture);
        glUniform4fv(program.fill, 1, kernel->fill.data());
        glUniform1f(program.time, float(clock::game_ms() / 1000));
        set_parameters(program, kernel->effect);
    }
    for (std::size_t i = 0; i < covers.size(); ++i) {
        const auto& [to_unit, picture, below] = *covers[i];
        // Written column by column, as OpenGL expects: the shader gets a * x + c * y + tx for the
        // first coordinate.
        const float place[9] = {to_unit.a, to_unit.b, 0, to_unit.c, to_unit.d, 0, to_unit.tx, to_unit.ty, 1};
        glUniformMatrix3fv(program.covers[i].place, 1, GL_FALSE, place);
        set_picture(program.covers[i].picture, picture);
        bind(int(i) + 1, *picture.page);
    }
    bind(0, page);
}

}  // namespace engine
