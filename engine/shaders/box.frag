#version 440

// A box in the light of this world; with BARE only a rectangle in two colours. `PlainBoxNode` paints the same where there
// is no GPU. Colours are multiplied by their opacity: what fades out keeps its own until it has gone.

layout(location = 0) in vec2 at;              // from the middle of the face
layout(location = 1) flat in vec4 faceOf;     // half its size, radius, strength of the shine
layout(location = 2) flat in vec4 depthOf;    // height of the edge, width of the line, reach and fall of the shadow
layout(location = 3) flat in vec4 cornersOf;  // which are round: upper left, upper right, lower right, lower left
layout(location = 4) flat in vec4 upper;
layout(location = 5) flat in vec4 lower;
layout(location = 6) flat in vec4 line;
layout(location = 7) flat in vec4 edge;
layout(location = 8) flat in vec4 shade;
layout(location = 9) flat in vec2 along;      // the direction in which the face changes its colour
layout(location = 0) out vec4 result;

layout(std140, binding = 0) uniform Uniforms {
  mat4 matrix;
  float opacity;
};

const float ShineHeight = 3;

float outside(vec2 point, vec2 size) {
  vec2 side = point.x < 0 ? cornersOf.xw : cornersOf.yz;
  float radius = faceOf.z * (point.y < 0 ? side.x : side.y);
  vec2 beyond = abs(point) - size + radius;
  return length(max(beyond, 0)) + min(max(beyond.x, beyond.y), 0) - radius;
}

void cover(vec4 color, float part) { result = result * (1 - color.a * part) + color * part; }

#ifdef BARE
void main() {
  float pixel = max(length(vec2(dFdx(at.x), dFdy(at.x))), 1e-5);
  vec2 beyond = abs(at) - faceOf.xy;
  result = vec4(0);
  cover(mix(upper, lower, clamp(dot(at / (2 * faceOf.xy), along) + 0.5, 0, 1)),
        clamp(0.5 - max(beyond.x, beyond.y) / pixel, 0, 1));
  result *= opacity;
}
#else
void main() {
  float pixel = max(length(vec2(dFdx(at.x), dFdy(at.x))), 1e-5);
  float fromFace = outside(at, faceOf.xy);
  float inside = clamp(0.5 - fromFace / pixel, 0, 1);
  vec2 half_ = faceOf.xy + vec2(0, depthOf.x / 2);
  vec2 fromBody = at - vec2(0, depthOf.x / 2);

  result = vec4(0);
  if (depthOf.z > 0) {
    float near = clamp(0.5 - outside(fromBody - vec2(0, depthOf.w), half_) / (2 * depthOf.z), 0, 1);
    result = shade * near * near * (3 - 2 * near);
  }
  if (depthOf.x > 0) cover(edge, clamp(0.5 - outside(fromBody, half_) / pixel, 0, 1));
  cover(mix(upper, lower, clamp(dot(at / (2 * faceOf.xy), along) + 0.5, 0, 1)), inside);
  if (faceOf.w > 0) {
    float below = clamp(0.5 - outside(at - vec2(0, ShineHeight), faceOf.xy) / pixel, 0, 1);
    cover(vec4(faceOf.w), max(inside - below, 0));
  }
  if (depthOf.y > 0) cover(line, inside * clamp(0.5 + (fromFace + depthOf.y) / pixel, 0, 1));
  result *= opacity;
}
#endif
