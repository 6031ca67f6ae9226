#version 440

layout(location = 0) in vec2 position;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec2 place;
layout(location = 0) out vec2 from;
layout(location = 1) out vec2 at;

layout(std140, binding = 0) uniform Uniforms {
  mat4 matrix;
};

void main() {
  from = texel;
  at = place;
  gl_Position = matrix * vec4(position, 0, 1);
}
