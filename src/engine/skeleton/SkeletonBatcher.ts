/*
 * Puts skeletons into the same Pixi batches as sprites and plain meshes, with a vertex format that
 * carries a second, dark colour. `MeshElement` presents one run of a skeleton's triangles to Pixi,
 * and `SkeletonBatcher` packs it, like the plain elements, into vertices of seven words that the
 * shader at the end reads. The order of those words is shared by the packing functions and
 * `vertexGeometry`, so they have to change together. After a change of pose, `fits` tells whether
 * a run can be written over the old one in the existing batch.
 */
import {
  type Batch,
  type BatchableMeshElement,
  Batcher,
  type BatcherOptions,
  Buffer,
  BufferUsage,
  colorBitGl,
  compileHighShaderGlProgram,
  ExtensionType,
  Geometry,
  generateTextureBatchBitGl,
  getBatchSamplersUniformGroup,
  type IndexBufferArray,
  type Matrix,
  type DefaultBatchableMeshElement as PlainMesh,
  type DefaultBatchableQuadElement as PlainQuad,
  type Renderer,
  roundPixelsBitGl,
  Shader,
  type Texture,
} from "pixi.js";
import type { MeshRun, SkeletonTriangles } from "./SkeletonTriangles";
import type { SkeletonView } from "./SkeletonView";

/**
 * Needs `take` before it is added to a batch, since `run` and `texture` have no initial value.
 * `fits` uses `_batcher`, so it can be asked only once the element has been in a batch.
 */
export class MeshElement implements BatchableMeshElement {
  readonly batcherName = "skeleton";
  readonly packAsQuad = false;
  readonly topology = "triangle-list";
  readonly indexOffset = 0;
  readonly attributeOffset = 0;
  /** Vertices and indices reserved in the batch. Never shrinks, so that small changes don't rebuild the batch. */
  attributeSize = 0;
  indexSize = 0;
  texture!: Texture;
  run!: MeshRun;
  /**
   * A copy, because `SkeletonTriangles` reuses its run objects: `run.blend` may already have the
   * value of the next build.
   */
  private takenBlend: MeshRun["blend"] = "normal";

  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher!: Batcher;
  _batch!: Batch;

  constructor(
    readonly view: SkeletonView,
    readonly mesh: SkeletonTriangles,
  ) {}

  get blendMode() {
    // A blend mode of the slot's own wins over that of the group.
    return this.run.blend === "normal" ? this.view.groupBlendMode : this.run.blend;
  }

  get positions() {
    return this.mesh.positions;
  }
  get uvs() {
    return this.mesh.uvs;
  }
  get indices() {
    return this.mesh.indices;
  }

  take(run: MeshRun) {
    this.run = run;
    this.texture = run.texture;
    // With 40 vertices reserved, a run of 30 keeps the 40, and a run of 50 raises the number to
    // 50.
    this.attributeSize = Math.max(this.attributeSize, run.vertexCount);
    this.indexSize = Math.max(this.indexSize, run.indexCount);
    this.takenBlend = run.blend;
  }

  fits(run: MeshRun) {
    // The texture check comes last because it also changes the element, which should happen only
    // if the rest fits.
    return (
      run.blend === this.takenBlend &&
      run.vertexCount <= this.attributeSize &&
      run.indexCount <= this.indexSize &&
      this._batcher.checkAndUpdateTexture(this, run.texture)
    );
  }
}

/** In 32-bit words: x, y, u, v, light colour, dark colour, texture. */
const VERTEX_SIZE = 7;

/**
 * Otherwise each skeleton between sprites and texts, such as a glow in every cell of a list, would start a new batch.
 */
export function batchEverythingWithSkeletons({ renderPipes: { batch } }: Renderer) {
  const add = batch.addToBatch.bind(batch);
  batch.addToBatch = (element, instructionSet) => {
    // Must be set before the original method runs, which chooses the batcher by this name.
    element.batcherName = "skeleton";
    add(element, instructionSet);
  };
}

export class SkeletonBatcher extends Batcher {
  /**
   * The name under which Pixi finds the batcher; it has to equal `batcherName` of the elements.
   */
  static readonly extension = { type: [ExtensionType.Batcher], name: "skeleton" } as const;

  readonly name = "skeleton";
  readonly geometry = vertexGeometry();
  readonly shader: Shader;
  protected readonly vertexSize = VERTEX_SIZE;
  /**
   * How `packIndex` tells `updateElement` that it has changed at least one index.
   */
  private indicesChanged = false;

  constructor(options: BatcherOptions) {
    super(options);
    this.shader = shaderFor(options.maxTextures);
  }

  override updateElement(element: MeshElement | PlainMesh | PlainQuad) {
    super.updateElement(element);
    if (!(element instanceof MeshElement)) return;
    this.indicesChanged = false;
    // The inherited method packs only the attributes, but a new run may have other triangles too.
    // `_attributeStart` counts words: 70 means that the element begins at vertex 10.
    this.packIndex(element, this.indexBuffer, element._indexStart, element._attributeStart / VERTEX_SIZE);
    if (this.indicesChanged)
      this.geometry.indexBuffer.update(this.indexSize * this.indexBuffer.BYTES_PER_ELEMENT);
  }

  override packIndex(
    element: MeshElement | PlainMesh,
    out: IndexBufferArray,
    at: number,
    firstVertex: number,
  ) {
    if (!(element instanceof MeshElement)) return super.packIndex(element, out, at, firstVertex);
    // `indexSize` is the reserved number, which may exceed `run.indexCount`. The run's indices
    // count from its own first vertex, so adding `firstVertex` is enough to move them into the
    // batch.
    const { run, mesh, indexSize } = element;
    for (let index = 0; index < indexSize; index++, at++) {
      // Fill reserved but unused indices with triangles without area, which are invisible.
      const vertex = firstVertex + (index < run.indexCount ? mesh.indices[run.indexStart + index]! : 0);
      // Often only the positions change. Skipping equal values leaves `indicesChanged` false and
      // saves an upload.
      if (out[at] === vertex) continue;
      out[at] = vertex;
      this.indicesChanged = true;
    }
  }

  override packAttributes(
    element: MeshElement | PlainMesh,
    floats: Float32Array,
    words: Uint32Array,
    at: number,
    textureId: number,
  ) {
    if (!(element instanceof MeshElement)) return packPlainMesh(element, floats, words, at, textureId);
    const { run, mesh, view } = element;
    const { a, b, c, d, tx, ty } = view.groupTransform;
    const { positions, uvs, lights, darks } = mesh;
    const tint = view.groupColorAlpha;
    // Two 16-bit numbers in one word: texture 3 with rounding 1 becomes 3 * 65536 + 1 = 196609.
    const texture = (textureId << 16) | view._roundPixels;
    // Neighbouring vertices mostly share their colours, so the tint is computed only when a colour
    // changes. -1 can't occur in a `Uint32Array`, so the first vertex is always computed.
    let lastLight = -1;
    let lastDark = -1;
    let light = 0;
    let dark = 0;
    // Reserved vertices behind the run keep old contents. That doesn't show, since the spare
    // indices all point to the first vertex.
    for (let vertex = run.vertexStart, end = vertex + run.vertexCount; vertex < end; vertex++) {
      const x = positions[vertex * 2]!;
      const y = positions[vertex * 2 + 1]!;
      if (lights[vertex] !== lastLight) light = tinted((lastLight = lights[vertex]!), tint);
      // The highest byte of a dark colour marks additive blending and isn't an opacity, so the
      // group's alpha mustn't scale it.
      if (darks[vertex] !== lastDark) dark = tinted((lastDark = darks[vertex]!), tint | OPAQUE);
      floats[at++] = a * x + c * y + tx;
      floats[at++] = b * x + d * y + ty;
      floats[at++] = uvs[vertex * 2]!;
      floats[at++] = uvs[vertex * 2 + 1]!;
      words[at++] = light;
      words[at++] = dark;
      words[at++] = texture;
    }
  }

  override packQuadAttributes(
    quad: PlainQuad,
    floats: Float32Array,
    words: Uint32Array,
    at: number,
    textureId: number,
  ) {
    const { minX, minY, maxX, maxY } = quad.bounds;
    const { uvs } = quad.texture;
    // The corners go around the quad, as the inherited quad indices expect.
    place(floats, at, quad.transform, minX, minY, uvs.x0, uvs.y0);
    place(floats, at + VERTEX_SIZE, quad.transform, maxX, minY, uvs.x1, uvs.y1);
    place(floats, at + 2 * VERTEX_SIZE, quad.transform, maxX, maxY, uvs.x2, uvs.y2);
    place(floats, at + 3 * VERTEX_SIZE, quad.transform, minX, maxY, uvs.x3, uvs.y3);
    paint(words, at, quad, textureId);
  }
}

function packPlainMesh(
  mesh: PlainMesh,
  floats: Float32Array,
  words: Uint32Array,
  at: number,
  textureId: number,
) {
  const { positions, uvs, transform, attributeOffset, attributeSize } = mesh;
  // `attributeOffset` counts vertices, while `positions` and `uvs` have two numbers for each.
  for (let vertex = 0, i = 2 * attributeOffset; vertex < attributeSize; vertex++, i += 2) {
    const start = at + vertex * VERTEX_SIZE;
    place(floats, start, transform, positions[i]!, positions[i + 1]!, uvs[i]!, uvs[i + 1]!);
  }
  paint(words, at, mesh, textureId);
}

/**
 * Writes the first four words of a vertex; `paint` fills the other three.
 */
function place(
  floats: Float32Array,
  at: number,
  transform: Matrix,
  x: number,
  y: number,
  u: number,
  v: number,
) {
  floats[at] = transform.a * x + transform.c * y + transform.tx;
  floats[at + 1] = transform.b * x + transform.d * y + transform.ty;
  floats[at + 2] = u;
  floats[at + 3] = v;
}

function paint(words: Uint32Array, at: number, element: PlainMesh | PlainQuad, textureId: number) {
  const { color, roundPixels, attributeSize } = element;
  for (const end = at + attributeSize * VERTEX_SIZE; at < end; at += VERTEX_SIZE) {
    words[at + 4] = color;
    // Black with alpha 0 adds nothing in the shader and leaves the alpha alone, so plain elements
    // look as they would without a dark colour.
    words[at + 5] = 0;
    words[at + 6] = (textureId << 16) | roundPixels;
  }
}

const OPAQUE = 0xff000000;

function tinted(color: number, tint: number) {
  // `tint | OPAQUE` is a negative number in JavaScript; the shift makes it unsigned for the
  // comparison.
  if (tint >>> 0 === 0xffffffff) return color;
  // Multiplies one byte of each colour and rounds: 200 and 128 give (25600 + 127) / 255 = 100.9,
  // which the shift cuts to 100. The combined result may be negative, but storing it in a
  // `Uint32Array` restores the intended bits.
  const part = (shift: number) =>
    ((((color >>> shift) & 255) * ((tint >>> shift) & 255) + 127) / 255) << shift;
  return part(0) | part(8) | part(16) | part(24);
}

function vertexGeometry() {
  const buffer = new Buffer({
    data: new Float32Array(1),
    label: "skeleton-corners",
    usage: BufferUsage.VERTEX | BufferUsage.COPY_DST,
    shrinkToFit: false,
  });
  const indexBuffer = new Buffer({
    data: new Uint32Array(1),
    label: "skeleton-indices",
    usage: BufferUsage.INDEX | BufferUsage.COPY_DST,
    shrinkToFit: false,
  });
  // In bytes: 7 words make 28, and the last attribute, at 24, takes the remaining 4.
  const stride = VERTEX_SIZE * 4;
  return new Geometry({
    attributes: {
      aPosition: { buffer, format: "float32x2", stride, offset: 0 },
      aUV: { buffer, format: "float32x2", stride, offset: 8 },
      aColor: { buffer, format: "unorm8x4", stride, offset: 16 },
      aDark: { buffer, format: "unorm8x4", stride, offset: 20 },
      aTextureIdAndRound: { buffer, format: "uint16x2", stride, offset: 24 },
    },
    indexBuffer,
  });
}

/**
 * Two-colour tinting: dark parts of the picture take the dark colour, light parts the light one. Colours are
 * premultiplied. Where the dark colour's alpha is 1, the result is added to the background.
 */
const darkBit = {
  name: "dark-color-bit",
  vertex: {
    header: `
      in vec4 aDark;
      out vec4 vDark;
    `,
    end: `
      vDark = vec4(aDark.rgb * vColor.a, 1.0 - aDark.a);
    `,
  },
  fragment: {
    header: `
      in vec4 vDark;
    `,
    end: `
      finalColor.rgb += (outColor.a - outColor.rgb) * vDark.rgb;
      finalColor.a *= vDark.a;
    `,
  },
};

/**
 * By number of textures. Batchers with the same limit share one shader, so it is compiled only
 * once.
 */
const shaders = new Map<number, Shader>();

function shaderFor(maxTextures: number) {
  const known = shaders.get(maxTextures);
  if (known) return known;
  const shader = new Shader({
    glProgram: compileHighShaderGlProgram({
      name: "skeleton",
      bits: [colorBitGl, darkBit, generateTextureBatchBitGl(maxTextures), roundPixelsBitGl],
    }),
    resources: { batchSamplers: getBatchSamplersUniformGroup(maxTextures) },
  });
  shaders.set(maxTextures, shader);
  return shader;
}
