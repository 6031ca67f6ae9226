#version 440

// Draws the parts of a figure. COLOURED also puts colours and light over them, and ERODED lets them vanish in light: a
// renderer without a graphics card pays for every step, whether it changes anything or not. `Painter` in mesh_node.cpp
// does the same where there is no GPU.

layout(location = 0) in vec2 from;
layout(location = 1) in vec4 shade;
layout(location = 2) in vec2 at;
layout(location = 3) in vec4 finished;
layout(location = 0) out vec4 result;

layout(std140, binding = 0) uniform Uniforms {
  mat4 matrix;
  vec4 tint;
  vec4 overlay;  // its strength is the last part, also below
  vec4 light;
  float erosion;
  float opacity;
};
layout(binding = 1) uniform sampler2D picture;

#ifdef ERODED
float random(vec2 cell) { return fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453); }

float cloud(vec2 place) {
  vec2 cell = floor(place), part = smoothstep(0, 1, place - cell);
  return mix(mix(random(cell), random(cell + vec2(1, 0)), part.x),
             mix(random(cell + vec2(0, 1)), random(cell + vec2(1, 1)), part.x), part.y);
}
#endif

#ifndef COLOURED
void main() { result = texture(picture, from) * finished; }
#else
void main() {
  vec4 color = texture(picture, from) * shade;
  color.rgb *= mix(vec3(1), overlay.rgb, overlay.a);
  float bright = max(color.r, max(color.g, color.b));
  color.rgb += color.rgb * light.rgb * light.a * 0.3 * bright * bright * bright * bright;
  color *= vec4(tint.rgb, 1) * tint.a;
#ifdef ERODED
  // First all turns into light, then the light goes like mist.
  const float soft = 0.5, grain = 1 / 15.0, whole = 0.7;
  float rest = min(erosion / whole, 1) * (1 + soft) - cloud(at * grain);
  color.rgb = mix(color.rgb, color.a * vec3(1, 0.97, 0.86), 0.92 * smoothstep(0, 1 - whole, 1 - erosion));
  color *= clamp(rest / soft, 0, 1);
#endif
  result = color * opacity;
}
#endif
