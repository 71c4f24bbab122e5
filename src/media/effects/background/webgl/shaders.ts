/*
 * The programs of the graphics processor. Masks lie in the alpha of their texture.
 */

const vertex = (y: string) => `
in vec2 a_position;
in vec2 a_texCoord;
out vec2 v_at;
void main() {
  gl_Position = vec4(a_position.x, ${y}, 0.0, 1.0);
  v_at = a_texCoord;
}`;
export const VERTEX = { plain: vertex('a_position.y'), flipped: vertex('-a_position.y') };

/** Where the model is unsure, the mask before has a say: so the outline doesn't tremble. */
export const LOAD_SEGMENTATION = `
uniform sampler2D u_mask;
uniform sampler2D u_before;
in vec2 v_at;
out vec4 o_colour;
void main() {
  float now = texture(u_mask, v_at).r;
  float before = texture(u_before, v_at).r;
  float t = now - 0.5;
  float x = t * t;
  float known = x * (5.68842 + x * (-0.748699 + x * (-57.8051 + x * (291.309 + x * -624.717))));
  float smoothed = now + (before - now) * (1.0 - min(1.0, known)) * 0.8;
  if (smoothed < 0.01) smoothed = 0.0;
  o_colour = vec4(smoothed, 0.0, 0.0, smoothed);
}`;

export const COPY = `
uniform sampler2D u_input;
in vec2 v_at;
out vec4 o_colour;
void main() {
  o_colour = texture(u_input, v_at);
}`;

/** Makes the mask as large as the frame. What has the colour of a point counts more for it: so edges stay edges. */
export const JOINT_BILATERAL = `
uniform sampler2D u_frame;
uniform sampler2D u_mask;
uniform vec2 u_texelSize;
uniform float u_radius;
uniform float u_step;
uniform float u_offset;
uniform float u_sigmaSpace;
uniform float u_sigmaColour;
in vec2 v_at;
out vec4 o_colour;
float bell(float distance, float sigma) {
  return -0.5 * distance * distance / (4.0 * sigma * sigma + 0.000001);
}
void main() {
  vec3 centre = texture(u_frame, v_at).rgb;
  float weights = 0.0;
  float sum = 0.0;
  for (float i = -u_radius + u_offset; i <= u_radius; i += u_step) {
    vec2 near = v_at + i * u_texelSize;
    float mask = texture(u_mask, near).a;
    if (mask <= 0.0) continue;
    vec3 colour = texture(u_frame, near).rgb;
    float weight = exp(bell(distance(v_at, near), u_sigmaSpace) + bell(distance(centre, colour), u_sigmaColour));
    weights += weight;
    sum += weight * mask;
  }
  o_colour = vec4(0.0, 0.0, 0.0, weights > 0.0 ? sum / weights : 0.0);
}`;

/** Some light of the background falls onto the person's edge: so they stand in it, and not before it. */
export const IMAGE_BLEND = `
uniform sampler2D u_frame;
uniform sampler2D u_mask;
uniform sampler2D u_background;
in vec2 v_at;
out vec4 o_colour;
void main() {
  vec3 frame = texture(u_frame, v_at).rgb;
  vec3 background = texture(u_background, v_at).rgb;
  float mask = texture(u_mask, v_at).a;
  vec3 light = 0.3 * (1.0 - max(0.0, mask - 0.8) / 0.2) * background;
  vec3 lit = 1.0 - (1.0 - frame) * (1.0 - light);
  o_colour = vec4(mix(background, lit, smoothstep(0.75, 0.8, mask)), 1.0);
}`;

/** What is on the person gives its share to the centre, so that the person doesn't run into the blur. */
export const BACKGROUND_BLUR = `
uniform sampler2D u_input;
uniform sampler2D u_mask;
uniform vec2 u_texelSize;
in vec2 v_at;
out vec4 o_colour;
const float offsets[3] = float[](0.0, 1.3846153846, 3.2307692308);
const float weights[3] = float[](0.227027027, 0.3162162162, 0.0702702703);
vec4 tap(vec2 at, float weight) {
  return vec4(texture(u_input, at).rgb, 1.0) * weight * (1.0 - texture(u_mask, at).a);
}
void main() {
  vec4 sum = tap(v_at, weights[0]);
  for (int j = 1; j < 3; j++) {
    vec2 aside = offsets[j] * u_texelSize;
    sum += tap(v_at + aside, weights[j]) + tap(v_at - aside, weights[j]);
  }
  o_colour = vec4(sum.rgb + (1.0 - sum.a) * texture(u_input, v_at).rgb, 1.0);
}`;

export const BLUR_BLEND = `
uniform sampler2D u_frame;
uniform sampler2D u_mask;
uniform sampler2D u_blurred;
in vec2 v_at;
out vec4 o_colour;
void main() {
  float mask = smoothstep(0.75, 0.8, texture(u_mask, v_at).a);
  o_colour = vec4(mix(texture(u_blurred, v_at).rgb, texture(u_frame, v_at).rgb, mask), 1.0);
}`;
