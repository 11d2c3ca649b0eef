/*
 * Carries out the Backend calls with OpenGL and shaders in GLSL ES 3.00. begin chooses a
 * framebuffer, clears it and uploads the view; each draw then selects program, state, textures and
 * vertex array, and present shows the result. What is bound is remembered in fields to spare
 * repeated calls, so code that binds past the helpers must correct those fields. A freshly cleared
 * texture target may be drawn into multisampled buffers first, and finishSmooth copies that
 * picture into the texture before it is read, another target begins or the frame is shown.
 */
#include <epoxy/gl.h>

#include <optional>
#include <unordered_map>

#include "engine/core.h"
#include "engine/render/shaders.h"
#include "engine/render/window.h"

namespace engine::gpu {
namespace {

// The binding points where buffers and shaders meet: uniformBuffer attaches the buffers here, and
// build ties the blocks "View" and "Bones" to the same numbers.
constexpr GLuint viewBinding = 0;
constexpr GLuint bonesBinding = 1;

// A uniform that a program lacks has location -1, which GL silently ignores, so draw can send the
// whole set to any program.
struct CompiledProgram {
  GLuint id = 0;
  GLint model = -1, color = -1, uvArea = -1, lightArea = -1, extra = -1;
};

struct GlTexture {
  TextureSpec spec;
  GLuint framebuffer = 0;  // made when first drawn into or read
  GLuint depth = 0;
  GLuint smoothFramebuffer = 0;  // several samples for each pixel
  GLuint smoothBuffers[2] = {};  // colour and depth
};

// The rooms are the sizes in bytes last given to the two buffers; fill compares new data with
// them.
struct GlGeometry {
  GLuint array = 0;
  GLuint vertices = 0;
  GLuint indices = 0;
  size_t vertexRoom = 0;
  size_t indexRoom = 0;
};

// `read` is the shader or the program variant, which share a signature. A log beyond 1999
// characters is cut.
std::string infoLog(GLuint id, decltype(glGetShaderInfoLog) read) {
  char text[2000] = {};
  read(id, sizeof text, nullptr, text);
  return text;
}

GLuint compile(GLenum kind, const std::string& head, const char* body) {
  // The head must stay in front, because GLSL ES accepts #version only at the very start of a
  // source.
  std::string source = head + viewBlock + body;
  const char* text = source.c_str();
  GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  GLint fine = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
  if (!fine) throw Failure("shader does not compile: " + infoLog(shader, glGetShaderInfoLog));
  return shader;
}

// Turns feature bits into the switches of the shader sources: Lit | Fogged yields "#define LIT"
// and "#define FOGGED". A new feature needs a row here to reach the shaders.
std::string defines(uint8_t features) {
  static constexpr std::pair<Feature, const char*> names[] = {
      {Lit, "LIT"},   {Skinned, "SKINNED"}, {Lightmapped, "LIGHTMAPPED"}, {Fogged, "FOGGED"},
      {Gray, "GRAY"}, {Cutout, "CUTOUT"},   {Directed, "DIRECTED"},       {Silhouette, "SILHOUETTE"}};
  std::string text = "#version 300 es\nprecision mediump float;\n";
  for (auto [feature, name] : names)
    if (features & feature) text += std::string("#define ") + name + "\n";
  return text;
}

CompiledProgram build(Program program, uint8_t features) {
  struct Sources {
    const char *vertex, *fragment;
  };
  // Indexed by the value of Program, so the rows must follow the order of that enum.
  static constexpr Sources sources[] = {
      {surfaceVertex, pictureFragment}, {flatVertex, pictureFragment}, {screenVertex, copyFragment},
      {screenVertex, shrinkFragment},   {screenVertex, blurFragment},  {screenVertex, glowFragment}};
  const Sources& source = sources[size_t(program)];
  std::string head = defines(features);
  // This line comes after the mediump of the head and so overrides it for vertices; fragments keep
  // mediump.
  GLuint vertex = compile(GL_VERTEX_SHADER, head + "precision highp float;\n", source.vertex);
  GLuint fragment = compile(GL_FRAGMENT_SHADER, head, source.fragment);

  CompiledProgram made;
  made.id = glCreateProgram();
  glAttachShader(made.id, vertex);
  glAttachShader(made.id, fragment);
  glLinkProgram(made.id);
  // A shader that is still attached is only marked here and goes away together with its program.
  glDeleteShader(vertex);
  glDeleteShader(fragment);
  GLint fine = 0;
  glGetProgramiv(made.id, GL_LINK_STATUS, &fine);
  if (!fine) throw Failure("shaders do not link: " + infoLog(made.id, glGetProgramInfoLog));

  auto bindBlock = [&](const char* name, GLuint binding) {
    GLuint index = glGetUniformBlockIndex(made.id, name);
    // A block that the shaders do not use has no index and is passed over.
    if (index != GL_INVALID_INDEX) glUniformBlockBinding(made.id, index, binding);
  };
  bindBlock("View", viewBinding);
  bindBlock("Bones", bonesBinding);
  made.model = glGetUniformLocation(made.id, "model");
  made.color = glGetUniformLocation(made.id, "color");
  made.uvArea = glGetUniformLocation(made.id, "uvArea");
  made.lightArea = glGetUniformLocation(made.id, "lightArea");
  made.extra = glGetUniformLocation(made.id, "extra");
  // Sampler uniforms belong to the program in use, hence the switch before them. They keep their
  // values, so draw only has to bind textures to slots 0, 1 and 2. The program stays in use
  // afterwards, which useProgram takes note of.
  glUseProgram(made.id);
  glUniform1i(glGetUniformLocation(made.id, "picture"), 0);
  glUniform1i(glGetUniformLocation(made.id, "lightmap"), 1);
  glUniform1i(glGetUniformLocation(made.id, "lightDirections"), 2);
  return made;
}

void enable(GLenum what, bool on) {
  if (on)
    glEnable(what);
  else
    glDisable(what);
}

class GlBackend : public Backend {
 public:
  explicit GlBackend(std::shared_ptr<Window> window) : window_(std::move(window)) {
    window_->takeDrawing();
    // Rows come without padding. With GL's default of 4, a row of five one-byte pixels would be
    // taken for eight bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glFrontFace(GL_CW);
    viewBuffer_ = uniformBuffer(viewBinding, sizeof(View));
    bonesBuffer_ = uniformBuffer(bonesBinding, sizeof(BoneRows) * maxBones);
    // Holds no attributes; it is bound for draws that have no geometry.
    glGenVertexArrays(1, &noVertices_);
    const uint8_t white[] = {255, 255, 255, 255};
    // Draws without a texture sample this one. It lies in textures_ like the others and is
    // released with them.
    white_ = createTexture({}, white);
  }

  // The window is still held while this body runs, since members are destroyed only after it.
  ~GlBackend() override {
    for (auto& [id, texture] : textures_) release(id, texture);
    for (auto& [id, geometry] : geometries_) release(geometry);
    for (auto& [key, program] : programs_) glDeleteProgram(program.id);
    GLuint buffers[] = {viewBuffer_, bonesBuffer_};
    glDeleteBuffers(2, buffers);
    glDeleteVertexArrays(1, &noVertices_);
  }

  std::string name() const override { return reinterpret_cast<const char*>(glGetString(GL_RENDERER)); }
  glm::ivec2 screenSize() const override { return window_->pixelSize(); }
  int maxTextureSize() const override {
    GLint size = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &size);
    return size;
  }

  TextureId createTexture(const TextureSpec& spec, const uint8_t* pixels) override {
    GLuint id = 0;
    glGenTextures(1, &id);
    bindTexture(0, id);
    glTexImage2D(GL_TEXTURE_2D, 0, spec.onlyAlpha ? GL_R8 : GL_RGBA8, spec.width, spec.height, 0,
                 formatOf(spec), GL_UNSIGNED_BYTE, pixels);
    // The single stored channel answers for all four: a byte of 128 is sampled as about 0.5 in
    // each.
    if (spec.onlyAlpha)
      for (GLenum part :
           {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
        glTexParameteri(GL_TEXTURE_2D, part, GL_RED);  // white is kept multiplied by its alpha
    GLint wrap = spec.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    GLint large = spec.smooth ? GL_LINEAR : GL_NEAREST;
    // Mipmaps decide the filter for shrinking even when `smooth` is off; enlarging still follows
    // `smooth`.
    GLint small = spec.mipmaps ? GL_LINEAR_MIPMAP_NEAREST : large;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, large);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, small);
    if (spec.mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
    GlTexture& texture = textures_[id];
    texture.spec = spec;
    // GL leaves the content undefined when no pixels are given. The spec must be stored by now,
    // because making the framebuffer reads it.
    if (!pixels) clear(id, texture);
    return id;
  }

  void writeTexture(TextureId id, Area area, const uint8_t* pixels) override {
    bindTexture(0, id);
    const TextureSpec& spec = textures_[id].spec;
    glTexSubImage2D(
        GL_TEXTURE_2D, 0, area.x, area.y, area.width, area.height, formatOf(spec), GL_UNSIGNED_BYTE, pixels);
    // The smaller levels are derived from the first one and would otherwise still show the old
    // pixels.
    if (spec.mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
  }

  // Reads four bytes for each pixel whatever the texture's format, so an area of 10 by 10 needs
  // room for 400. Id 0 reads the screen.
  void readTexture(TextureId id, Area area, uint8_t* pixels) override {
    // Multisampled buffers cannot be read directly, so a pending picture is copied into its
    // texture first. Later draws of the same pass then go to the plain framebuffer, which target_
    // names from here on.
    finishSmooth();
    glBindFramebuffer(GL_FRAMEBUFFER, id ? framebufferOf(id, textures_[id]) : 0);
    glReadPixels(area.x, area.y, area.width, area.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    glBindFramebuffer(GL_FRAMEBUFFER, target_);
  }

  void destroyTexture(TextureId id) override {
    auto found = textures_.find(id);
    if (found == textures_.end()) return;
    // Forgets the pending picture, or finishSmooth would look up a texture that is gone.
    if (smoothed_ == id) smoothed_ = 0;
    release(id, found->second);
    textures_.erase(found);
    // GL may hand out a deleted name again. If a slot still remembered it, bindTexture would take
    // the new texture for bound and skip it.
    for (GLuint& bound : boundTextures_)
      if (bound == id) bound = 0;
  }

  GeometryId createGeometry(Layout layout) override {
    GlGeometry made;
    glGenVertexArrays(1, &made.array);
    glGenBuffers(1, &made.vertices);
    glGenBuffers(1, &made.indices);
    // The vertex array records the index buffer and the attribute pointers, so it must be bound
    // before both. The pointers in turn refer to the vertex buffer bound at that moment.
    bindArray(made.array);
    glBindBuffer(GL_ARRAY_BUFFER, made.vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, made.indices);
    if (layout == Layout::Surface)
      describeSurface();
    else
      describeFlat();
    // Ids count from 1, because draw takes 0 for no geometry.
    geometries_.emplace(++lastGeometry_, made);
    return lastGeometry_;
  }

  void fillGeometry(GeometryId id, std::span<const std::byte> vertices, std::span<const uint32_t> indices,
                    bool changesOften) override {
    GlGeometry& geometry = geometries_.at(id);
    // This brings the index buffer along, which the second fill relies on. The vertex buffer
    // binding is not part of the array and is set by hand.
    bindArray(geometry.array);
    glBindBuffer(GL_ARRAY_BUFFER, geometry.vertices);
    fill(GL_ARRAY_BUFFER, geometry.vertexRoom, vertices, changesOften);
    fill(GL_ELEMENT_ARRAY_BUFFER, geometry.indexRoom, std::as_bytes(indices), changesOften);
  }

  void destroyGeometry(GeometryId id) override {
    auto found = geometries_.find(id);
    if (found == geometries_.end()) return;
    // Keeps boundArray_ from naming a deleted array whose number GL may give out again.
    if (boundArray_ == found->second.array) bindArray(0);
    release(found->second);
    geometries_.erase(found);
  }

  void begin(const Pass& pass) override {
    ++counters_.passes;
    // Either way target_ is set last, after finishSmooth may have pointed it at the old target's
    // plain framebuffer. Preparing a target can also leave other framebuffers bound, so the
    // binding follows only then.
    target_ = pass.target ? drawnInto(pass) : (finishSmooth(), 0);
    glBindFramebuffer(GL_FRAMEBUFFER, target_);
    Area area = isWhole(pass) ? wholeOf(pass.target) : pass.area;
    glViewport(area.x, area.y, area.width, area.height);
    clear(pass, area);
    glBindBuffer(GL_UNIFORM_BUFFER, viewBuffer_);
    // The view is sent once for each pass and shared by its draws.
    glBufferData(GL_UNIFORM_BUFFER, sizeof(View), &pass.view, GL_STREAM_DRAW);
  }

  void draw(const Draw& draw) override {
    // Must come before the uniforms below, which go to the program in use.
    const CompiledProgram& program = useProgram(draw.state);
    setState(draw.state);
    bindTexture(0, draw.texture ? draw.texture : white_);
    if (draw.lightmap) bindTexture(1, draw.lightmap);
    if (draw.lightDirections) bindTexture(2, draw.lightDirections);
    if (draw.state.features & Skinned) sendBones(draw.bones);
    glUniformMatrix4fv(program.model, 1, GL_FALSE, &draw.model[0][0]);
    glUniform4fv(program.color, 1, &draw.color[0]);
    glUniform4fv(program.uvArea, 1, &draw.uvArea[0]);
    glUniform4fv(program.lightArea, 1, &draw.lightArea[0]);
    glUniform4fv(program.extra, 1, &draw.extra[0]);
    if (draw.geometry) {
      bindArray(geometries_.at(draw.geometry).array);
      // GL wants an offset in bytes: a first index of 6 starts at byte 24.
      auto start = reinterpret_cast<const void*>(uintptr_t(draw.first) * sizeof(uint32_t));
      glDrawElements(GL_TRIANGLES, GLsizei(draw.count), GL_UNSIGNED_INT, start);
    } else {
      bindArray(noVertices_);
      // No attributes arrive here, so the vertex shader has to place the three corners by itself;
      // `first` and `count` play no part.
      glDrawArrays(GL_TRIANGLES, 0, 3);
    }
    count(draw);
  }

  void present() override {
    finishSmooth();
    window_->swap();
    nextFrame();
  }

 private:
  static GLuint uniformBuffer(GLuint binding, size_t size) {
    GLuint id = 0;
    glGenBuffers(1, &id);
    glBindBuffer(GL_UNIFORM_BUFFER, id);
    glBufferData(GL_UNIFORM_BUFFER, GLsizeiptr(size), nullptr, GL_STREAM_DRAW);
    // The buffer stays attached to its point, so later uploads need only refill it.
    glBindBufferBase(GL_UNIFORM_BUFFER, binding, id);
    return id;
  }

  // The slot is the attribute's location in the vertex shaders and must agree with them.
  static void describe(GLuint slot, GLint size, GLenum type, bool normalised, size_t stride, size_t offset) {
    glEnableVertexAttribArray(slot);
    glVertexAttribPointer(
        slot, size, type, normalised, GLsizei(stride), reinterpret_cast<const void*>(offset));
  }
  static void describeSurface() {
    constexpr size_t size = sizeof(SurfaceVertex);
    describe(0, 3, GL_FLOAT, false, size, offsetof(SurfaceVertex, position));
    describe(1, 3, GL_FLOAT, false, size, offsetof(SurfaceVertex, normal));
    describe(2, 2, GL_FLOAT, false, size, offsetof(SurfaceVertex, uv));
    describe(3, 2, GL_FLOAT, false, size, offsetof(SurfaceVertex, lightUv));
    describe(4, 4, GL_UNSIGNED_BYTE, true, size, offsetof(SurfaceVertex, color));
    // Not normalised, so bone 7 arrives as 7.0, whereas a weight of 255 arrives as 1.0.
    describe(5, 4, GL_UNSIGNED_BYTE, false, size, offsetof(SurfaceVertex, bones));
    describe(6, 4, GL_UNSIGNED_BYTE, true, size, offsetof(SurfaceVertex, weights));
  }
  static void describeFlat() {
    constexpr size_t size = sizeof(FlatVertex);
    describe(0, 3, GL_FLOAT, false, size, offsetof(FlatVertex, position));
    describe(1, 2, GL_FLOAT, false, size, offsetof(FlatVertex, uv));
    describe(2, 4, GL_UNSIGNED_BYTE, true, size, offsetof(FlatVertex, color));
  }

  // A buffer that changes often keeps its room; the driver hands out fresh memory instead of waiting for a
  // draw.
  static void fill(GLenum target, size_t& room, std::span<const std::byte> bytes, bool changesOften) {
    // For changing data the room gets half as much again: 1000 bytes make 1500, 1200 then still
    // fit, and 1600 raise it to 2400. Other data gets exactly its size each time.
    if (bytes.size() > room || !changesOften) room = changesOften ? bytes.size() * 3 / 2 : bytes.size();
    if (!changesOften) {
      glBufferData(target, GLsizeiptr(room), bytes.data(), GL_STATIC_DRAW);
      return;
    }
    glBufferData(target, GLsizeiptr(room), nullptr, GL_STREAM_DRAW);
    glBufferSubData(target, 0, GLsizeiptr(bytes.size()), bytes.data());
  }

  void sendBones(std::span<const BoneRows> bones) {
    glBindBuffer(GL_UNIFORM_BUFFER, bonesBuffer_);
    // The full size is allotted even for few bones, so that the buffer covers the whole block.
    // Bones beyond maxBones are left out below.
    glBufferData(GL_UNIFORM_BUFFER, sizeof(BoneRows) * maxBones, nullptr, GL_STREAM_DRAW);
    glBufferSubData(
        GL_UNIFORM_BUFFER, 0, GLsizeiptr(std::min(bones.size_bytes(), sizeof(BoneRows) * maxBones)),
        bones.data());
  }

  static bool isWhole(const Pass& pass) { return pass.area.width <= 0 || pass.area.height <= 0; }

  // A new picture is drawn with smooth edges. Later passes add to it until another target comes.
  GLuint drawnInto(const Pass& pass) {
    GlTexture& texture = textures_.at(pass.target);
    if (smoothed_ != pass.target) finishSmooth();
    // The smooth buffers do not hold what the texture showed before, so only a pass that clears
    // all of it may start there. Later passes into the same target stay in them even if they clear
    // nothing, until finishSmooth ends this.
    if (isWhole(pass) && pass.clearColor && pass.clearDepth && affordsSmooth(texture.spec))
      smoothed_ = pass.target;
    return smoothed_ == pass.target ? smoothFramebufferOf(texture) : framebufferOf(pass.target, texture);
  }

  // Without a graphics chip it doubles the time of a picture, which only small ones are worth.
  bool affordsSmooth(const TextureSpec& spec) const {
    // On a software renderer 800 by 500 (400000 pixels) still stays within the limit of 409600,
    // but 800 by 600 does not.
    return spec.target && (!software_ || spec.width * spec.height <= 640 * 640);
  }

  // Makes the buffers once and keeps them with the texture. A new framebuffer is left bound, so
  // the caller must bind what it wants afterwards.
  static GLuint smoothFramebufferOf(GlTexture& texture) {
    if (texture.smoothFramebuffer) return texture.smoothFramebuffer;
    constexpr GLsizei samples = 4;  // which every device has
    glGenFramebuffers(1, &texture.smoothFramebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, texture.smoothFramebuffer);
    glGenRenderbuffers(2, texture.smoothBuffers);
    auto attach = [&](GLuint buffer, GLenum format, GLenum place) {
      glBindRenderbuffer(GL_RENDERBUFFER, buffer);
      glRenderbufferStorageMultisample(
          GL_RENDERBUFFER, samples, format, texture.spec.width, texture.spec.height);
      glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    attach(texture.smoothBuffers[0], GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(texture.smoothBuffers[1], GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
    return texture.smoothFramebuffer;
  }

  void finishSmooth() {
    if (!smoothed_) return;
    GlTexture& texture = textures_.at(smoothed_);
    // Must come before the two bindings below: making a framebuffer binds it for reading and
    // drawing alike.
    GLuint plain = framebufferOf(smoothed_, texture);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, texture.smoothFramebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, plain);
    GLint width = texture.spec.width, height = texture.spec.height;
    // Averages the samples into the texture. Only colour is copied; the depth stays behind in the
    // smooth buffer.
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, target_ = plain);
    smoothed_ = 0;
  }

  Area wholeOf(TextureId target) {
    if (target) return {0, 0, textures_[target].spec.width, textures_[target].spec.height};
    glm::ivec2 size = screenSize();
    return {0, 0, size.x, size.y};
  }

  void clear(const Pass& pass, Area area) {
    GLbitfield what =
        (pass.clearColor ? GL_COLOR_BUFFER_BIT : 0) | (pass.clearDepth ? GL_DEPTH_BUFFER_BIT : 0);
    if (!what) return;
    // Clearing ignores the viewport, so the scissor keeps it within the area.
    glEnable(GL_SCISSOR_TEST);
    glScissor(area.x, area.y, area.width, area.height);
    // Colours are kept multiplied by alpha, as the blending in setState expects: (1, 0.5, 0) at
    // alpha 0.5 is cleared to (0.5, 0.25, 0).
    glClearColor(
        pass.color.r * pass.color.a, pass.color.g * pass.color.a, pass.color.b * pass.color.a, pass.color.a);
    // A clear obeys the depth mask, which an earlier draw may have switched off. As this goes past
    // setState, the remembered state is dropped and the next draw sets everything again.
    glDepthMask(GL_TRUE);
    state_.reset();
    glClear(what);
    // Left on, it would also cut the copy in finishSmooth and the clearing of new textures.
    glDisable(GL_SCISSOR_TEST);
  }

  void clear(TextureId id, GlTexture& texture) {
    glBindFramebuffer(GL_FRAMEBUFFER, framebufferOf(id, texture));
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glBindFramebuffer(GL_FRAMEBUFFER, target_);
  }

  static GLenum formatOf(const TextureSpec& spec) { return spec.onlyAlpha ? GL_RED : GL_RGBA; }

  // Makes the framebuffer on first need, with a depth buffer only for textures meant as targets.
  // It is bound only when newly made, so callers bind the result themselves.
  static GLuint framebufferOf(TextureId id, GlTexture& texture) {
    if (texture.framebuffer) return texture.framebuffer;
    glGenFramebuffers(1, &texture.framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, texture.framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, id, 0);
    if (texture.spec.target) {
      glGenRenderbuffers(1, &texture.depth);
      glBindRenderbuffer(GL_RENDERBUFFER, texture.depth);
      glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, texture.spec.width, texture.spec.height);
      glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, texture.depth);
    }
    return texture.framebuffer;
  }

  // Frees only the GL objects; taking the entry out of the table is left to the caller.
  static void release(TextureId id, GlTexture& texture) {
    if (texture.framebuffer) glDeleteFramebuffers(1, &texture.framebuffer);
    if (texture.depth) glDeleteRenderbuffers(1, &texture.depth);
    if (texture.smoothFramebuffer) {
      glDeleteFramebuffers(1, &texture.smoothFramebuffer);
      glDeleteRenderbuffers(2, texture.smoothBuffers);
    }
    glDeleteTextures(1, &id);
  }
  static void release(GlGeometry& geometry) {
    GLuint buffers[] = {geometry.vertices, geometry.indices};
    glDeleteBuffers(2, buffers);
    glDeleteVertexArrays(1, &geometry.array);
  }

  const CompiledProgram& useProgram(const DrawState& state) {
    // The low eight bits hold the features, the program lies above them: program 1 with features 3
    // gives 0x103. Each combination is compiled when it is first drawn.
    uint32_t key = uint32_t(state.program) << 8 | state.features;
    auto found = programs_.find(key);
    if (found == programs_.end()) {
      found = programs_.emplace(key, build(state.program, state.features)).first;
      // build leaves its program in use, so there is no need to switch again.
      usedProgram_ = found->second.id;
    }
    if (usedProgram_ != found->second.id) glUseProgram(usedProgram_ = found->second.id);
    return found->second;
  }

  void setState(const DrawState& state) {
    if (state_ && *state_ == state) return;
    state_ = state;
    enable(GL_BLEND, state.blend != Blend::Opaque);
    // Sources are already multiplied by their alpha and enter with factor 1. A source of 0.5 at
    // alpha 0.5 over 0.4 gives 0.5 + 0.4 * 0.5 = 0.7, while Add gives 0.9 and leaves the target's
    // alpha untouched.
    glBlendFuncSeparate(
        GL_ONE, state.blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA,
        state.blend == Blend::Add ? GL_ZERO : GL_ONE,
        state.blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
    // GL writes no depth while the test is off. A state that only writes therefore turns it on
    // with a comparison that lets everything pass.
    enable(GL_DEPTH_TEST, state.depthTest || state.depthWrite);
    glDepthFunc(state.depthTest ? GL_LEQUAL : GL_ALWAYS);
    glDepthMask(state.depthWrite);
    enable(GL_CULL_FACE, !state.bothSides);
  }

  // Leaves unit 0 active, on which the texture calls of createTexture and writeTexture work.
  void bindTexture(int slot, GLuint id) {
    if (boundTextures_[slot] == id) return;
    glActiveTexture(GLenum(GL_TEXTURE0 + slot));
    glBindTexture(GL_TEXTURE_2D, id);
    glActiveTexture(GL_TEXTURE0);
    boundTextures_[slot] = id;
  }

  void bindArray(GLuint array) {
    if (boundArray_ != array) glBindVertexArray(boundArray_ = array);
  }

  std::shared_ptr<Window> window_;
  std::unordered_map<TextureId, GlTexture> textures_;
  std::unordered_map<GeometryId, GlGeometry> geometries_;
  std::unordered_map<uint32_t, CompiledProgram> programs_;
  GeometryId lastGeometry_ = 0;
  TextureId white_ = 0;
  GLuint viewBuffer_ = 0, bonesBuffer_ = 0, noVertices_ = 0;
  // The framebuffer of the running pass, 0 for the window; helpers that bind another one for a
  // moment return to it.
  GLuint target_ = 0;
  TextureId smoothed_ = 0;  // whose newest picture still lies in its smooth buffers
  // Reads window_, which must therefore stay declared above it: members are initialised in the
  // order of declaration.
  bool software_ = window_->drawsByProcessor();
  GLuint usedProgram_ = 0;
  GLuint boundArray_ = 0;
  GLuint boundTextures_[3] = {};
  std::optional<DrawState> state_;  // none after something else changed it
};

}  // namespace

std::unique_ptr<Backend> glBackend(std::shared_ptr<Window> window) {
  return std::make_unique<GlBackend>(std::move(window));
}

}  // namespace engine::gpu
