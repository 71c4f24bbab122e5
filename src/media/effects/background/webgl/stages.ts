/*
 * Holds the single steps from a raw mask to the finished picture. The mask is loaded and smoothed,
 * kept for the next frame, and enlarged to the frame's size; then one stage blends in an image, or
 * two blur the room and put the person back. Stages hand results on through textures given to
 * their constructors, and partly through what is left bound to the texture units, so their order
 * matters.
 */
import { bind, ShaderStage, type Shared, Unit } from './ShaderStage';
import {
  BACKGROUND_BLUR,
  BLUR_BLEND,
  COPY,
  IMAGE_BLEND,
  JOINT_BILATERAL,
  LOAD_SEGMENTATION,
} from './shaders';

interface Size {
  readonly width: number;
  readonly height: number;
}

export class LoadSegmentationStage extends ShaderStage {
  readonly #raw: WebGLTexture;
  readonly #before: WebGLTexture;
  readonly #target: WebGLFramebuffer;

  constructor(shared: Shared, { width, height }: Size, before: WebGLTexture, into: WebGLTexture) {
    super(shared, LOAD_SEGMENTATION, width, height);
    this.#raw = this.texture(this.gl.R32F, width, height);
    this.#before = before;
    this.#target = this.framebufferOf(into);
    this.read('u_mask', Unit.MASK);
    this.read('u_before', Unit.OTHER);
  }

  render(mask: Float32Array): void {
    const { gl, width, height } = this;
    this.begin();
    // Bound first, so that the raw mask's unit is the active one when the upload comes. Where the
    // mask is 0.5, the old one has 80 percent of the say: with 1 before, the result is 0.9, with 0
    // it is 0.1.
    bind(gl, Unit.OTHER, this.#before);
    bind(gl, Unit.MASK, this.#raw);
    gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, 0, width, height, gl.RED, gl.FLOAT, mask);
    this.drawInto(this.#target);
  }
}

export class CopyTextureStage extends ShaderStage {
  readonly #from: WebGLTexture;
  readonly #target: WebGLFramebuffer;

  constructor(shared: Shared, { width, height }: Size, from: WebGLTexture, into: WebGLTexture) {
    super(shared, COPY, width, height);
    this.#from = from;
    this.#target = this.framebufferOf(into);
    this.read('u_input', Unit.MASK);
  }

  render(): void {
    this.begin();
    bind(this.gl, Unit.MASK, this.#from);
    this.drawInto(this.#target);
  }
}

/**
 * Counted in points of the mask, and scaled up to points of the frame below.
 */
const SIGMA_SPACE = 1.5;
/**
 * Colours run from 0 to 1 per channel. A neighbour 0.2 away still weighs about 0.61, one 0.5 away
 * only about 0.04.
 */
const SIGMA_COLOUR = 0.1;

export class JointBilateralFilterStage extends ShaderStage {
  readonly #from: WebGLTexture;
  readonly #between: WebGLTexture;
  readonly #steps: readonly [WebGLFramebuffer, WebGLFramebuffer];

  constructor(shared: Shared, mask: Size, { width, height }: Size, from: WebGLTexture, into: WebGLTexture) {
    super(shared, JOINT_BILATERAL, width, height);
    this.#from = from;
    this.#between = this.texture(this.gl.RGBA8, width, height);
    this.#steps = [this.framebufferOf(this.#between), this.framebufferOf(into)];
    // For a frame of 1280x720 and a mask of 256x144 the ratio is 5, so sigma is 7.5 and the step
    // about 2.74. With the offset of 1.37, samples lie from -6.13 to 4.82: five for each
    // direction.
    const sigma = SIGMA_SPACE * Math.max(width / mask.width, height / mask.height);
    const step = Math.max(1, Math.sqrt(sigma));
    this.read('u_frame', Unit.FRAME);
    this.read('u_mask', Unit.MASK);
    this.set('u_radius', sigma);
    this.set('u_step', step);
    this.set('u_offset', step > 1 ? step / 2 : 0);
    // The shader measures this distance in texture coordinates, not in points, hence the division
    // by the frame's size.
    this.set('u_sigmaSpace', Math.max(1 / width, 1 / height) * sigma);
    this.set('u_sigmaColour', SIGMA_COLOUR);
  }

  render(): void {
    this.begin();
    bind(this.gl, Unit.MASK, this.#from);
    this.pass(false, this.#steps[0]);
    // The second direction reads what the first has drawn; both together act like a square filter
    // at far fewer samples.
    bind(this.gl, Unit.MASK, this.#between);
    this.pass(true, this.#steps[1]);
  }
}

export class ImageBlendStage extends ShaderStage {
  readonly #background: WebGLTexture;
  readonly #mask: WebGLTexture;
  #image: ImageData | undefined;

  constructor(shared: Shared, { width, height }: Size, mask: WebGLTexture) {
    super(shared, IMAGE_BLEND, width, height, true);
    this.#background = this.texture(this.gl.RGBA8, width, height);
    this.#mask = mask;
    this.read('u_frame', Unit.FRAME);
    this.read('u_mask', Unit.MASK);
    this.read('u_background', Unit.OTHER);
  }

  /** `image` has the frame's size. */
  render(image: ImageData): void {
    const { gl } = this;
    this.begin();
    bind(gl, Unit.MASK, this.#mask);
    bind(gl, Unit.OTHER, this.#background);
    // Compared by identity, so the same object with changed pixels is not uploaded again. The
    // upload needs the background's unit to be active, which the bind just before sees to.
    if (image !== this.#image) gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, 0, gl.RGBA, gl.UNSIGNED_BYTE, image);
    this.#image = image;
    this.drawInto(null);
  }
}

/** The blur is drawn about so high. */
const BLUR_HEIGHT = 180;

const blurSize = ({ width, height }: Size): Size => {
  // The nearest power of two on a logarithmic scale: a height of 720 is divided by 4 to 180, 1080
  // by 8 to 135, and 480 by 2 to 240.
  const scale = 2 ** Math.round(Math.log2(height / BLUR_HEIGHT));
  return { width: Math.floor(width / scale), height: Math.floor(height / scale) };
};

export class BackgroundBlurStage extends ShaderStage {
  readonly #textures: readonly [WebGLTexture, WebGLTexture];
  readonly #targets: readonly [WebGLFramebuffer, WebGLFramebuffer];
  readonly #mask: WebGLTexture;
  readonly #level: number;

  constructor(shared: Shared, frame: Size, mask: WebGLTexture, level: number) {
    const { width, height } = blurSize(frame);
    super(shared, BACKGROUND_BLUR, width, height);
    const make = () => this.texture(this.gl.RGBA8, width, height);
    this.#textures = [make(), make()];
    this.#targets = [this.framebufferOf(this.#textures[0]), this.framebufferOf(this.#textures[1])];
    this.#mask = mask;
    this.#level = level;
    this.read('u_mask', Unit.MASK);
  }

  /** The result is bound to the last unit. */
  render(): void {
    const [a, b] = this.#textures;
    this.begin();
    bind(this.gl, Unit.MASK, this.#mask);
    // Set again for each frame, because the loop leaves the program reading from the other unit.
    this.read('u_input', Unit.FRAME);
    for (let pair = 0; pair < this.#level; pair += 1) {
      // The samples move apart with each pair: 1, 1.5, 2 and 2.5 for a level of 4. That widens the
      // blur without more samples.
      const scale = 0.5 * pair + 1;
      this.pass(false, this.#targets[0], scale);
      this.read('u_input', Unit.OTHER);
      bind(this.gl, Unit.OTHER, a);
      this.pass(true, this.#targets[1], scale);
      // Input for the next pair's first pass, and after the last pair the result that
      // BlurBlendStage reads.
      bind(this.gl, Unit.OTHER, b);
    }
  }
}

export class BlurBlendStage extends ShaderStage {
  constructor(shared: Shared, { width, height }: Size) {
    super(shared, BLUR_BLEND, width, height, true);
    this.read('u_frame', Unit.FRAME);
    this.read('u_mask', Unit.MASK);
    this.read('u_blurred', Unit.OTHER);
  }

  /**
   * Binds no textures itself: the mask and the blurred picture must still be where
   * BackgroundBlurStage.render() left them.
   */
  render(): void {
    this.begin();
    this.drawInto(null);
  }
}
