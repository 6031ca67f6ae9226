#version 440

layout(location = 0) in vec2 position;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 color;
layout(location = 0) out vec2 from;
layout(location = 1) out vec4 shade;
layout(location = 2) out vec2 at;
layout(location = 3) out vec4 finished;  // all that a plain mesh needs, reckoned for a corner instead of for each pixel

layout(std140, binding = 0) uniform Uniforms {
  mat4 matrix;
  vec4 tint;  // of the whole mesh
  vec4 overlay;
  vec4 light;
  float erosion;
  float opacity;
};

void main() {
  from = texel;
  shade = color;
  finished = color * vec4(tint.rgb, 1) * tint.a * opacity;
  at = position;
  gl_Position = matrix * vec4(position, 0, 1);
}
