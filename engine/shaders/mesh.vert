#version 440

layout(location = 0) in vec2 position;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 tint;
layout(location = 0) out vec2 from;
layout(location = 1) out vec4 shade;
layout(location = 2) out vec2 at;

layout(std140, binding = 0) uniform Uniforms {
  mat4 matrix;
};

void main() {
  from = texel;
  shade = tint;
  at = position;
  gl_Position = matrix * vec4(position, 0, 1);
}
