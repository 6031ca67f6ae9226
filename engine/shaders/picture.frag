#version 440

// Colours the pixels of a picture. `PlainNode` does the same where there is no GPU. SHAPED also cuts them, and BLURRED
// blurs them: a renderer without a graphics card pays for every branch of a shader, whether it is taken or not.

layout(location = 0) in vec2 from;  // in the texture
layout(location = 1) in vec2 at;    // in the drawn rectangle
layout(location = 0) out vec4 result;

layout(std140, binding = 0) uniform Uniforms {
  mat4 matrix;
  vec4 tint;
  vec4 tintTo;
  vec2 size;
  float tintAcross;
  float grey;
  float radius;
  float amount;
  float softness;
  float side;
  float blur;
  float masked;
  float opacity;
};
layout(binding = 1) uniform sampler2D picture;
layout(binding = 2) uniform sampler2D mask;

#ifdef BLURRED
vec4 pixel() {
  float stride = max(blur / 2, 1);
  vec2 texel = stride / textureSize(picture, 0);
  vec4 sum = vec4(0);
  float weights = 0;
  for (int y = -2; y <= 2; ++y) {
    for (int x = -2; x <= 2; ++x) {
      float weight = exp(-0.5 * (x * x + y * y));
      sum += weight * textureLod(picture, from + vec2(x, y) * texel, log2(stride) + 0.5);
      weights += weight;
    }
  }
  return sum / weights;
}
#else
vec4 pixel() { return texture(picture, from); }
#endif

#ifdef SHAPED
float insideCorners(float unit) {
  if (radius <= 0) return 1;
  vec2 beyond = abs(at - size / 2) - size / 2 + radius;
  float distance = length(max(beyond, 0)) + min(max(beyond.x, beyond.y), 0) - radius;
  return clamp(0.5 - distance / unit, 0, 1);
}

float filled(float unit) {
  if (amount >= 1) return 1;
  vec2 part = at / size;
  vec2 arm = at - size / 2;
  float along, edge;  // from 0, where the filling begins, to 1
  if (side < 2) {
    along = side == 0 ? part.x : 1 - part.x;
    edge = unit / size.x;
  } else if (side < 4) {
    along = side == 2 ? part.y : 1 - part.y;
    edge = unit / size.y;
  } else {
    const float turn = 6.28318530718;
    along = fract(atan(arm.x, -arm.y) / turn);
    if (side == 5) along = 1 - along;
    edge = unit / (turn * max(length(arm), unit));
  }
  edge = max(edge, softness);
  return clamp((amount * (1 + edge) - along) / edge, 0, 1);
}
#endif

void main() {
  vec2 part = at / size;
  vec4 color = pixel();
  color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), grey);
  vec4 shade = mix(tint, tintTo, tintAcross == 0 ? part.x : part.y);
  color *= vec4(shade.rgb, 1) * shade.a;
#ifdef SHAPED
  float unit = length(vec2(dFdx(at.x), dFdy(at.x)));  // one pixel of the screen
  if (masked > 0) color *= texture(mask, part).a;
  color *= insideCorners(unit) * filled(unit);
#endif
  result = color * opacity;
}
