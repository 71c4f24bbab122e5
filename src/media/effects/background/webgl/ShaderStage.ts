/*
 * Wraps one fragment program so that a subclass only names its inputs and asks for draws. The
 * constructor compiles, links and leaves the program in use, so a subclass can set its uniforms
 * straight after super(). For a draw, begin() comes first, because read(), set() and pass() act on
 * whichever program is in use; then textures are bound to their units and drawInto() fills the
 * target. What goes through manage() lives until release().
 */
import { GLResourceManager } from './GLResourceManager';

type GL = WebGL2RenderingContext;

export interface Shared {
  readonly gl: GL;
  /** Upright for textures, and turned over for the canvas, whose first line is the lowest. */
  readonly vertex: { readonly plain: WebGLShader; readonly flipped: WebGLShader };
  readonly positions: WebGLBuffer;
  readonly coordinates: WebGLBuffer;
}

export function compile(gl: GL, type: number, source: string): WebGLShader {
  const shader = gl.createShader(type)!;
  // GLSL ES 3.00 wants the version on the very first line, so it is put on here and the sources
  // come without it.
  gl.shaderSource(shader, `#version 300 es\nprecision highp float;\n${source}`);
  gl.compileShader(shader);
  if (gl.getShaderParameter(shader, gl.COMPILE_STATUS)) return shader;
  throw new Error(`Could not compile shader: ${gl.getShaderInfoLog(shader)}`);
}

/** Texture units: who reads what. */
export const Unit = { FRAME: 0, MASK: 1, OTHER: 2 } as const;

/** One small program that draws a whole picture into a texture, or into the canvas. */
export abstract class ShaderStage extends GLResourceManager {
  protected readonly gl: GL;
  protected readonly width: number;
  protected readonly height: number;
  readonly #program: WebGLProgram;
  readonly #places = new Map<string, WebGLUniformLocation | null>();

  constructor(shared: Shared, fragment: string, width: number, height: number, toCanvas = false) {
    super();
    const { gl } = shared;
    this.gl = gl;
    this.width = width;
    this.height = height;
    const shader = this.manage(compile(gl, gl.FRAGMENT_SHADER, fragment), (made) => gl.deleteShader(made));
    const program = this.manage(gl.createProgram(), (made) => gl.deleteProgram(made));
    gl.attachShader(program, toCanvas ? shared.vertex.flipped : shared.vertex.plain);
    gl.attachShader(program, shader);
    gl.linkProgram(program);
    if (!gl.getProgramParameter(program, gl.LINK_STATUS))
      throw new Error(`Could not link WebGL program: ${gl.getProgramInfoLog(program)}`);
    this.#program = program;
    for (const [name, buffer] of [
      ['a_position', shared.positions],
      ['a_texCoord', shared.coordinates],
    ] as const) {
      const place = gl.getAttribLocation(program, name);
      // The pointers are recorded in the vertex array bound at this moment, so the owner binds its
      // own before it builds a stage.
      gl.bindBuffer(gl.ARRAY_BUFFER, buffer);
      gl.enableVertexAttribArray(place);
      gl.vertexAttribPointer(place, 2, gl.FLOAT, false, 0, 0);
    }
    // biome-ignore lint/correctness/useHookAtTopLevel: a graphics program, no hook
    gl.useProgram(program);
  }

  protected begin(): void {
    // The viewport belongs to the whole context and stages differ in size: without this, one would
    // draw at the size of the stage before.
    this.gl.viewport(0, 0, this.width, this.height);
    // biome-ignore lint/correctness/useHookAtTopLevel: a graphics program, no hook
    this.gl.useProgram(this.#program);
  }

  /** Without a framebuffer, into the canvas. */
  protected drawInto(framebuffer: WebGLFramebuffer | null): void {
    this.gl.bindFramebuffer(this.gl.FRAMEBUFFER, framebuffer);
    this.gl.drawArrays(this.gl.TRIANGLE_STRIP, 0, 4);
  }

  /** One direction of a filter that works in two. */
  protected pass(isHorizontal: boolean, framebuffer: WebGLFramebuffer, scale = 1): void {
    // The step between samples in texture coordinates, along one axis only: at a width of 640, a
    // horizontal pass with scale 1.5 gets [0.00234, 0].
    const size = isHorizontal ? [scale / this.width, 0] : [0, scale / this.height];
    this.set('u_texelSize', ...size);
    this.drawInto(framebuffer);
  }

  protected framebufferOf(texture: WebGLTexture): WebGLFramebuffer {
    const { gl } = this;
    const framebuffer = this.manage(gl.createFramebuffer(), (made) => gl.deleteFramebuffer(made));
    gl.bindFramebuffer(gl.FRAMEBUFFER, framebuffer);
    gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, texture, 0);
    return framebuffer;
  }

  protected texture(format: number, width: number, height: number): WebGLTexture {
    return this.manage(createTexture(this.gl, format, width, height), (made) => this.gl.deleteTexture(made));
  }

  protected read(sampler: string, unit: number): void {
    this.gl.uniform1i(this.#place(sampler), unit);
  }

  protected set(name: string, ...values: number[]): void {
    const place = this.#place(name);
    const [x = 0, y = 0] = values;
    // The count of values picks the uniform's type: one is for a float, two are for a vec2.
    if (values.length === 1) this.gl.uniform1f(place, x);
    else this.gl.uniform2f(place, x, y);
  }

  #place(name: string): WebGLUniformLocation | null {
    // Asks has() and not the value, so that a name without a location is kept as null and not
    // looked up again. WebGL ignores what is set at a null location.
    if (!this.#places.has(name)) this.#places.set(name, this.gl.getUniformLocation(this.#program, name));
    return this.#places.get(name) ?? null;
  }
}

export function bind(gl: GL, unit: number, texture: WebGLTexture): void {
  // The unit stays active afterwards, so an upload that follows goes into this texture.
  gl.activeTexture(gl.TEXTURE0 + unit);
  gl.bindTexture(gl.TEXTURE_2D, texture);
}

/** Without a size, each upload brings its own. */
export function createTexture(gl: GL, format: number, width?: number, height?: number): WebGLTexture {
  const texture = gl.createTexture();
  gl.bindTexture(gl.TEXTURE_2D, texture);
  for (const edge of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T])
    gl.texParameteri(gl.TEXTURE_2D, edge, gl.CLAMP_TO_EDGE);
  // The default for shrinking expects mipmaps, which are not made here; float textures such as
  // R32F can't be smoothed without an extension either.
  for (const filter of [gl.TEXTURE_MIN_FILTER, gl.TEXTURE_MAG_FILTER])
    gl.texParameteri(gl.TEXTURE_2D, filter, gl.NEAREST);
  // Storage made this way is fixed in size and format: later uploads must use texSubImage2D, while
  // a texture without it can take texImage2D again and again.
  if (width && height) gl.texStorage2D(gl.TEXTURE_2D, 1, format, width, height);
  return texture;
}
