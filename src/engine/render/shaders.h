// The fixed set of shaders. `#define`s in front choose the variant.
#pragma once

namespace engine::gpu {

// GLSL sources, kept as raw strings, for lit surfaces, flat geometry and passes over a whole
// target. `viewBlock` has to stand in front of the other sources, since they use `viewProjection`,
// `color` and `extra` without declaring them. The two geometry vertex stages hand `place` and
// `shade` to `pictureFragment`; `screenVertex` hands on only `place`, which the copying,
// shrinking, blurring and glowing stages read. Both stages of a program need the same `#define`s,
// because `FOGGED`, `LIGHTMAPPED` and `DIRECTED` add variables that pass between them. Colours
// travel multiplied by their alpha from the vertex stage on.
constexpr const char* viewBlock = R"glsl(
layout(std140) uniform View {
  highp mat4 viewProjection;
  highp vec4 eye;
  highp vec4 fogColor;
  highp vec4 fogRange;
  highp vec4 ambient[3];
  highp vec4 lightPlace[4];
  highp vec4 lightColor[4];
  highp vec4 forward;
};
uniform highp mat4 model;
uniform highp vec4 color;
uniform highp vec4 uvArea;
uniform highp vec4 lightArea;
uniform highp vec4 extra;
)glsl";

// Light is worked out at the vertices: models are round and dense, and pixels are dear without a graphics
// card.
constexpr const char* surfaceVertex = R"glsl(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec2 lightUv;
layout(location = 4) in vec4 tint;
layout(location = 5) in vec4 bone;
layout(location = 6) in vec4 weight;
out vec2 place;
out vec4 shade;
#ifdef LIGHTMAPPED
out vec2 lightPlaceInMap;
#endif
#ifdef DIRECTED
out vec3 facing;
#endif
#ifdef FOGGED
out float depth;
#endif

#ifdef SKINNED
layout(std140) uniform Bones { highp vec4 bones[768]; };
vec4 boneRow(int row) {
  ivec4 at = ivec4(bone) * 3 + row;
  return bones[at.x] * weight.x + bones[at.y] * weight.y + bones[at.z] * weight.z + bones[at.w] * weight.w;
}
#endif

#ifdef LIT
vec3 lightOn(vec3 at, vec3 up) {
  vec3 sum = mix(ambient[1].rgb, up.y > 0.0 ? ambient[0].rgb : ambient[2].rgb, abs(up.y));
  for (int i = 0; i < 4; ++i) {
    vec3 way = lightPlace[i].xyz - at * lightPlace[i].w;
    float fade = max(1.0 - dot(way, way) * lightColor[i].w, 0.0);
    float facing = (dot(up, normalize(way)) + 0.2) / 1.2;  // wraps a little around the edge: softer faces
    sum += lightColor[i].rgb * max(facing, 0.0) * fade * fade;
  }
  return sum;
}
#endif

void main() {
#ifdef SKINNED
  vec4 x = boneRow(0), y = boneRow(1), z = boneRow(2);
  vec4 here = vec4(position, 1.0);
  vec3 at = vec3(dot(x, here), dot(y, here), dot(z, here));
  vec3 up = vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal));
#else
  vec3 at = (model * vec4(position, 1.0)).xyz;
  mat3 m = mat3(model);
  vec3 up = mat3(cross(m[1], m[2]), cross(m[2], m[0]), cross(m[0], m[1])) * normal;
#endif
  gl_Position = viewProjection * vec4(at, 1.0);
  place = uv * uvArea.xy + uvArea.zw;
  shade = tint * color;
#ifdef LIT
  shade.rgb *= lightOn(at, normalize(up));
#endif
  shade.rgb *= shade.a;
#ifdef LIGHTMAPPED
  lightPlaceInMap = lightUv * lightArea.xy + lightArea.zw;
#endif
#ifdef DIRECTED
  facing = up;
#endif
#ifdef FOGGED
  depth = dot(at - eye.xyz, forward.xyz);
#endif
}
)glsl";

// Counts its attributes differently from `surfaceVertex`: the uv is at 1 and the tint at 2. It
// ignores `uvArea` and gives out neither `lightPlaceInMap` nor `facing`, so `pictureFragment` can
// follow it only without `LIGHTMAPPED` and `DIRECTED`. `depth` is measured along the view's
// forward, not as a distance: a point 10 ahead and 5 to the side has depth 10.
constexpr const char* flatVertex = R"glsl(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;
out vec2 place;
out vec4 shade;
#ifdef FOGGED
out float depth;
#endif

void main() {
  vec4 at = model * vec4(position, 1.0);
  gl_Position = viewProjection * at;
  place = uv;
  shade = tint * color;
  shade.rgb *= shade.a;
#ifdef FOGGED
  depth = dot(at.xyz - eye.xyz, forward.xyz);
#endif
}
)glsl";

// The order of the steps matters. The cutout tests the alpha before `SILHOUETTE` turns the pixel
// white, so holes stay holes. `DIRECTED` reads at `lightPlaceInMap` and thus needs `LIGHTMAPPED`
// as well; it divides by the alpha to get the packed direction back, with 0.01 as the least
// divisor. `fogRange.w` chooses the fog: 0 linear, 1 exponential, 2 squared. Linear fog from 0 to
// 300 leaves half of the colour at depth 150. The fog colour is scaled by `pixel.a`, as the pixel
// is already multiplied by it.
constexpr const char* pictureFragment = R"glsl(
uniform sampler2D picture;
in vec2 place;
in vec4 shade;
#ifdef LIGHTMAPPED
uniform sampler2D lightmap;
in vec2 lightPlaceInMap;
#endif
#ifdef DIRECTED
uniform sampler2D lightDirections;
in vec3 facing;
#endif
#ifdef FOGGED
in float depth;
#endif
out vec4 pixel;

void main() {
  pixel = texture(picture, place) * shade;
#ifdef CUTOUT
  if (pixel.a < extra.x) discard;
#endif
#ifdef LIGHTMAPPED
  pixel.rgb *= texture(lightmap, lightPlaceInMap).rgb * 2.0;
#endif
#ifdef DIRECTED
  vec4 from = texture(lightDirections, lightPlaceInMap);  // multiplied by its alpha, as all textures
  float got = max(from.w, 0.01);
  pixel.rgb *= (dot(normalize(facing), from.xyz / got - 0.5) + 0.5) / got;
#endif
#ifdef SILHOUETTE
  pixel = vec4(1.0);
#endif
#ifdef GRAY
  pixel.rgb = vec3(dot(pixel.rgb, vec3(0.299, 0.587, 0.114)));
#endif
#ifdef FOGGED
  float thick = depth * fogRange.z;
  float clear = fogRange.w < 0.5 ? 1.0 - (depth - fogRange.x) * fogRange.y : exp(fogRange.w < 1.5 ? -thick : -thick * thick);
  pixel.rgb = mix(fogColor.rgb * pixel.a, pixel.rgb, clamp(clear, 0.0, 1.0));
#endif
}
)glsl";

// One triangle that covers the whole target, made from its vertex numbers.
constexpr const char* screenVertex = R"glsl(
out vec2 place;
void main() {
  place = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
  gl_Position = vec4(place * 2.0 - 1.0, 0.0, 1.0);
}
)glsl";

// Here `color` is not multiplied by its alpha first, as the geometry stages do. To fade a picture
// to half, its four parts must all be 0.5; lowering the alpha alone would leave the colours at
// full strength.
constexpr const char* copyFragment = R"glsl(
uniform sampler2D picture;
in vec2 place;
out vec4 pixel;
void main() { pixel = texture(picture, place) * color; }
)glsl";

// Averages four samples on the diagonals around `place`. `extra.xy` is a step in texture
// coordinates, so it depends on the size of the picture: with (0.01, 0.02), the middle reads
// (0.51, 0.52), (0.49, 0.48), (0.51, 0.48) and (0.49, 0.52). The weights add up to 1, which keeps
// the brightness.
constexpr const char* shrinkFragment = R"glsl(
uniform sampler2D picture;
in vec2 place;
out vec4 pixel;
void main() {
  pixel = 0.25 * (texture(picture, place + extra.xy) + texture(picture, place - extra.xy) +
                  texture(picture, place + vec2(extra.x, -extra.y)) + texture(picture, place + vec2(-extra.x, extra.y)));
}
)glsl";

// Along one line; the second line makes it round.
constexpr const char* blurFragment = R"glsl(
uniform sampler2D picture;
in vec2 place;
out vec4 pixel;
vec4 pair(float steps) {
  return texture(picture, place + extra.xy * steps) + texture(picture, place - extra.xy * steps);
}
void main() { pixel = texture(picture, place) * 0.3 + pair(1.0) * 0.23 + pair(2.0) * 0.09 + pair(3.0) * 0.03; }
)glsl";

// A softened silhouette without the sharp one inside of it.
constexpr const char* glowFragment = R"glsl(
uniform sampler2D picture;
uniform sampler2D lightmap;
in vec2 place;
out vec4 pixel;
void main() {
  float glow = min(texture(picture, place).a * extra.x, 1.0) * (1.0 - texture(lightmap, place).a);
  pixel = vec4(color.rgb, 1.0) * color.a * glow;
}
)glsl";

}  // namespace engine::gpu
