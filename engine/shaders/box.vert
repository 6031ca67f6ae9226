#version 440

layout(location = 0) in vec2 position;
layout(location = 1) in vec2 place;
layout(location = 2) in vec4 face;
layout(location = 3) in vec4 depth;
layout(location = 4) in vec4 colors;  // face, its other end, line and edge: three bytes in each number
layout(location = 5) in vec4 others;  // shadow, opacities of the first three colours, of the other two, round corners and across

layout(location = 0) out vec2 at;
layout(location = 1) flat out vec4 faceOf;
layout(location = 2) flat out vec4 depthOf;
layout(location = 3) flat out vec4 cornersOf;
layout(location = 4) flat out vec4 upper;
layout(location = 5) flat out vec4 lower;
layout(location = 6) flat out vec4 line;
layout(location = 7) flat out vec4 edge;
layout(location = 8) flat out vec4 shade;
layout(location = 9) flat out vec2 along;

layout(std140, binding = 0) uniform Uniforms {
  mat4 matrix;
  float opacity;
};

vec3 bytes(float number) { return mod(floor(number / vec3(65536, 256, 1)), 256) / 255; }
vec4 shown(float color, float opacity) { return vec4(bytes(color), 1) * opacity; }
float bit(float number, float place) { return mod(floor(number / place), 2); }

void main() {
  at = place;
  faceOf = face;
  depthOf = depth;
  vec3 first = bytes(others.y), second = bytes(others.z);
  upper = shown(colors.x, first.x);
  lower = shown(colors.y, first.y);
  line = shown(colors.z, first.z);
  edge = shown(colors.w, second.y);
  shade = shown(others.x, second.z);
  cornersOf = vec4(bit(others.w, 1), bit(others.w, 2), bit(others.w, 4), bit(others.w, 8));
  along = bit(others.w, 16) > 0 ? vec2(1, 0) : vec2(0, 1);
  gl_Position = matrix * vec4(position, 0, 1);
}
