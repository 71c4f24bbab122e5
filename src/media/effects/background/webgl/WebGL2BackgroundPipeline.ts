/*
 * Puts a new background behind the person in a frame and gives the result as a bitmap. The
 * pipeline keeps one canvas and context for its whole life, while textures, buffers and programs
 * sit in a Stages object that is replaced when the frame or the mask changes size. For each frame
 * the picture is uploaded, the mask smoothed over time and then enlarged along the picture's
 * edges, and last either an image or a blur is blended in on the canvas.
 */
import { BackgroundPipeline, type CompositeFrame } from '../BackgroundPipeline';
import { GLResourceManager } from './GLResourceManager';
import { bind, compile, createTexture, type Shared, Unit } from './ShaderStage';
import { VERTEX } from './shaders';
import {
  BackgroundBlurStage,
  BlurBlendStage,
  CopyTextureStage,
  ImageBlendStage,
  JointBilateralFilterStage,
  LoadSegmentationStage,
} from './stages';

type GL = WebGL2RenderingContext;

function createWebGL2Context(canvas: OffscreenCanvas): GL {
  const context = canvas.getContext('webgl2', {
    alpha: true,
    antialias: false,
    premultipliedAlpha: false,
    preserveDrawingBuffer: false,
    depth: false,
    stencil: false,
    failIfMajorPerformanceCaveat: true,
    powerPreference: 'low-power',
    desynchronized: false,
  });
  // Also reached when only slow software drawing is available, since failIfMajorPerformanceCaveat
  // then refuses the context. The pipeline's constructor throws with it.
  if (!context) throw new Error('There is no graphics processor for the background.');
  return context;
}

/** All that belongs to one size of frame and mask. */
class Stages extends GLResourceManager {
  readonly #gl: GL;
  readonly #frame: WebGLTexture;
  readonly #quad: WebGLVertexArrayObject;
  readonly #load: LoadSegmentationStage;
  readonly #copy: CopyTextureStage;
  readonly #filter: JointBilateralFilterStage;
  readonly #image: ImageBlendStage;
  readonly #blur: BackgroundBlurStage;
  readonly #blurBlend: BlurBlendStage;

  constructor(gl: GL, { picture, small }: CompositeFrame) {
    super();
    this.#gl = gl;
    const { width, height } = picture;
    const size = { width, height };
    this.#quad = this.manage(gl.createVertexArray(), (made) => gl.deleteVertexArray(made));
    // Has to be bound before the first stage is built, as each stage's constructor records its
    // attributes in it.
    gl.bindVertexArray(this.#quad);
    const buffer = (values: number[]) => {
      const made = this.manage(gl.createBuffer(), (old) => gl.deleteBuffer(old));
      gl.bindBuffer(gl.ARRAY_BUFFER, made);
      gl.bufferData(gl.ARRAY_BUFFER, new Float32Array(values), gl.STATIC_DRAW);
      return made;
    };
    const shader = (source: string) =>
      this.manage(compile(gl, gl.VERTEX_SHADER, source), (made) => gl.deleteShader(made));
    const texture = (wide?: number, high?: number) =>
      this.manage(createTexture(gl, gl.RGBA8, wide, high), (made) => gl.deleteTexture(made));
    const shared: Shared = {
      gl,
      vertex: { plain: shader(VERTEX.plain), flipped: shader(VERTEX.flipped) },
      positions: buffer([-1, -1, 1, -1, -1, 1, 1, 1]),
      coordinates: buffer([0, 0, 1, 0, 0, 1, 1, 1]),
    };
    this.#frame = texture();
    // Two masks, because a program can't read the texture it draws into: one takes the smoothed
    // mask of now, the other keeps the last one to smooth against.
    const [found, before] = [texture(small.width, small.height), texture(small.width, small.height)];
    const person = texture(width, height);
    // A stage counts as a resource too, so releasing this object releases what its stages hold.
    const stage = <T extends GLResourceManager>(made: T): T => this.manage(made, (old) => old.release());
    this.#load = stage(new LoadSegmentationStage(shared, small, before, found));
    this.#copy = stage(new CopyTextureStage(shared, small, found, before));
    this.#filter = stage(new JointBilateralFilterStage(shared, small, size, found, person));
    this.#image = stage(new ImageBlendStage(shared, size, person));
    this.#blur = stage(new BackgroundBlurStage(shared, size, person, 4));
    this.#blurBlend = stage(new BlurBlendStage(shared, size));
  }

  draw(frame: CompositeFrame, background: ImageData | undefined): void {
    const gl = this.#gl;
    // No stage binds anything else to this unit, so the frame stays readable through all the draws
    // below.
    bind(gl, Unit.FRAME, this.#frame);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, frame.source);
    gl.bindVertexArray(this.#quad);
    this.#load.render(frame.mask);
    // Only a new mask moves on to be the one before; otherwise a repeated mask would be smoothed
    // against its own result and drift.
    if (frame.newMask) this.#copy.render();
    this.#filter.render();
    if (background) this.#image.render(background);
    else {
      this.#blur.render();
      this.#blurBlend.render();
    }
  }
}

/** Draws on the graphics processor. */
export class WebGL2BackgroundPipeline extends BackgroundPipeline {
  readonly #canvas = new OffscreenCanvas(1, 1);
  readonly #gl = createWebGL2Context(this.#canvas);
  #stages: Stages | undefined;
  #size = '';

  composite(frame: CompositeFrame): ImageBitmap {
    const { width, height } = frame.picture;
    const size = [width, height, frame.small.width, frame.small.height].join();
    // The key joins both sizes, such as "1280,720,256,144", so a change of the mask's size alone
    // also rebuilds everything.
    if (size !== this.#size) {
      this.#stages?.release();
      Object.assign(this.#canvas, { width, height });
      this.#stages = new Stages(this.#gl, frame);
      // Noted only after the stages were built: if that throws, the next call tries again.
      // Releasing the old ones a second time does nothing, as their list is already empty.
      this.#size = size;
    }
    this.#stages!.draw(frame, this.fit(width, height));
    // Hands the drawn picture over without a copy; the bitmap then belongs to the caller.
    return this.#canvas.transferToImageBitmap();
  }

  override stop(): void {
    super.stop();
    this.#stages?.release();
    this.#stages = undefined;
    this.#size = '';
    // browsers allow only some of these at a time
    this.#gl.getExtension('WEBGL_lose_context')?.loseContext();
  }
}
