/*
 * Gathers triangles in mapped buffers of the graphics card and draws them together. `begin` takes
 * a stream, maps its buffers and opens the first call with the present look; `submit` unmaps them,
 * draws each call up to where the next begins, and gives the stream back with a fence. All batches
 * share the queue of streams that wait for their fences. The GL context must be current
 * throughout, also when a batch is destroyed, since that submits the rest.
 */
#include "engine/render/batch.hpp"

#include <GLES3/gl3.h>

#include <cstddef>
#include <deque>
#include <stdexcept>

#include "engine/render/program.hpp"

namespace engine {

namespace {
// Goes up with each call that draws something; nothing here sets it back.
int calls_made = 0;
}

int draw_calls() { return calls_made; }

// Buffers come back once the card has read them, so writing never waits. Several batches are open at once while
// snapshots are drawn.
struct batch::stream {
    GLuint array = 0, vertices = 0, indices = 0;
    // Means something only while the stream waits in the queue.
    GLsync read = nullptr;

    stream() {
        glGenVertexArrays(1, &array);
        // Bound first, because it records the index buffer and the attributes that follow.
        glBindVertexArray(array);
        glGenBuffers(1, &vertices);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBufferData(GL_ARRAY_BUFFER, most_vertices * sizeof(vertex), nullptr, GL_STREAM_DRAW);
        glGenBuffers(1, &indices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, most_indices * sizeof(std::uint16_t), nullptr, GL_STREAM_DRAW);
        const auto part = [](int place, int size, GLenum type, bool normalised, std::size_t offset) {
            glEnableVertexAttribArray(place);
            glVertexAttribPointer(place, size, type, normalised, sizeof(vertex), reinterpret_cast<void*>(offset));
        };
        part(0, 2, GL_FLOAT, false, offsetof(vertex, x));
        part(1, 2, GL_FLOAT, false, offsetof(vertex, u));
        // Normalised: a byte of 255 arrives in the shader as 1.0.
        part(2, 4, GL_UNSIGNED_BYTE, true, offsetof(vertex, tint));
    }

    static stream* take() {
        auto& list = waiting();
        if (list.empty()) return new stream;
        stream* oldest = list.front();
        // A timeout of 0 only asks. The oldest is at the front; if the card hasn't finished with
        // it, it hasn't with the later ones either.
        const GLenum state = glClientWaitSync(oldest->read, 0, 0);
        // Up to seven waiting streams, another is made instead of waiting; from eight on, this
        // waits for up to a second.
        if (state == GL_TIMEOUT_EXPIRED && list.size() < 8) return new stream;
        if (state == GL_TIMEOUT_EXPIRED) glClientWaitSync(oldest->read, GL_SYNC_FLUSH_COMMANDS_BIT, 1'000'000'000);
        glDeleteSync(oldest->read);
        list.pop_front();
        return oldest;
    }
    void give_back() {
        read = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
        waiting().push_back(this);
    }

private:
    static std::deque<stream*>& waiting() {
        // Never deleted, so nothing is torn down at exit, when the GL context may be gone.
        static auto& list = *new std::deque<stream*>;
        return list;
    }
};

batch::batch(const surface& target) : target(target) {}

batch::~batch() { submit(); }

void batch::begin() {
    stream_ = stream::take();
    glBindVertexArray(stream_->array);
    glBindBuffer(GL_ARRAY_BUFFER, stream_->vertices);
    // Unsynchronised: the driver doesn't check whether the card still reads the buffer; the fence
    // in `take` is there for that.
    constexpr auto access = GL_MAP_WRITE_BIT | GL_MAP_UNSYNCHRONIZED_BIT;
    vertices_ = static_cast<vertex*>(
        glMapBufferRange(GL_ARRAY_BUFFER, 0, most_vertices * sizeof(vertex), access));
    indices_ = static_cast<std::uint16_t*>(
        glMapBufferRange(GL_ELEMENT_ARRAY_BUFFER, 0, most_indices * sizeof(std::uint16_t), access));
    calls_.push_back({look_, 0});
}

void batch::make_room(int vertices, int indices) {
    // Such a mesh wouldn't fit even into the empty buffers that `submit` makes way for.
    if (vertices > most_vertices || indices > most_indices) throw std::length_error("A mesh has too many triangles");
    submit();
}

void batch::submit() {
    // Nothing was begun since the last time, as when the destructor follows a submit.
    if (!stream_) return;
    glBindVertexArray(stream_->array);
    // The vertex array brings back the index buffer but not this binding, which unmapping needs.
    glBindBuffer(GL_ARRAY_BUFFER, stream_->vertices);
    glUnmapBuffer(GL_ARRAY_BUFFER);
    glUnmapBuffer(GL_ELEMENT_ARRAY_BUFFER);

    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glViewport(0, 0, target.width, target.height);
    glEnable(GL_BLEND);
    glEnable(GL_SCISSOR_TEST);
    // The calls are made and counted, but no pixel is painted.
    if (target.unseen) glEnable(GL_RASTERIZER_DISCARD);
    for (std::size_t i = 0; i < calls_.size(); ++i) {
        const int first = calls_[i].first_index;
        const int end = i + 1 < calls_.size() ? calls_[i + 1].first_index : index_count_;
        // A look that was replaced before anything was drawn with it. With first indices 0, 0 and
        // 6 of 12, the first call is skipped and the others draw 6 each.
        if (end == first) continue;
        ++calls_made;
        apply(calls_[i].with);
        glDrawElements(GL_TRIANGLES, end - first, GL_UNSIGNED_SHORT,
                       reinterpret_cast<void*>(first * sizeof(std::uint16_t)));
    }
    glDisable(GL_RASTERIZER_DISCARD);
    calls_.clear();
    stream_->give_back();
    stream_ = nullptr;
    vertex_count_ = index_count_ = 0;
}

void batch::apply(const look& with) {
    const auto [x, y, width, height] = with.window;
    // GL counts from the bottom: in a target 640 high, a window at y 100 with height 50 starts at
    // 490.
    glScissor(x, target.bottom_up ? target.height - y - height : y, width, height);
    switch (with.blend) {
        case blending::over: glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA); break;
        // Colours are already multiplied by their alpha. Where the picture is transparent the
        // target stays as it is, and its alpha is kept everywhere.
        case blending::multiply:
            glBlendFuncSeparate(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
            break;
        case blending::screen: glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR); break;
        case blending::erase: glBlendFunc(GL_ZERO, GL_ONE_MINUS_SRC_ALPHA); break;
    }
    std::vector<const cover*> around;
    // Covers form a chain through `below`; a negative index ends it.
    for (int i = with.cover; i >= 0; i = covers[i].below) around.push_back(&covers[i]);
    use_program(target, *with.page, with.kernel < 0 ? nullptr : &kernels[with.kernel], around);
}

}  // namespace engine
