/*
 * Checks how particle files become settings of a particle system, and how `ParticleObj` loads
 * them. The parsing tests build a small property list in memory and compare only the settings that
 * matter to them. The loading test gets its files from a content server that is started for each
 * test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Clock, Node } from "#engine";
import { startContent } from "../Manager/testContentServer";
import { ParticleUtil } from "../Utils/ParticleUtil";
import { ParticleObj } from "./ParticleObj";

/**
 * Writes the entries as a property list. Numbers become `real` and all else `string`, so a flag
 * such as `rotationIsDir` is passed as text.
 */
const file = (entries: Record<string, string | number>) => {
  const lines = Object.entries(entries).map(([key, value]) => {
    const kind = typeof value === "number" ? "real" : "string";
    return `<key>${key}</key>\n<${kind}>${value}</${kind}>`;
  });
  return `<plist version="1.0"><dict>${lines.join("\n")}</dict></plist>`;
};

let server: Awaited<ReturnType<typeof startContent>>;
beforeEach(async () => {
  // Keeps the output quiet, and lets the loading test inspect what was sent to `console.error`.
  for (const method of ["log", "error"] as const) vi.spyOn(console, method).mockImplementation(() => {});
  server = await startContent((output) => {
    output.add("Particle/plain.plist", file({ maxParticles: 100, particleLifespan: 2 }));
    output.add("Particle/drawn.plist", file({ maxParticles: 10, textureFileName: "spot.png" }));
    // This picture is deliberately not added, so the description loads but its texture can't.
    output.add("Particle/torn.plist", file({ maxParticles: 11, textureFileName: "nowhere.png" }));
    output.add("Particle/spot.png", "spot");
  });
});
afterEach(async () => {
  await server.close();
  vi.restoreAllMocks();
});

const effect = () => new ParticleObj();
/**
 * Takes the same two steps as `ParticleObj`, reading and then applying, but without loading a
 * file.
 */
const settingsOf = (entries: Record<string, string | number>) => {
  const { particleSystem } = effect();
  ParticleUtil.initParticleAttribute(particleSystem, ParticleUtil.readDescription(file(entries)));
  return particleSystem.settings;
};

test.each([
  [
    "the rate is computed from the number and lifetime of particles",
    { maxParticles: 100, particleLifespan: 2 },
    { rate: 50, total: 100, life: [2, 0] },
  ],
  ["an explicit rate is used", { maxParticles: 100, particleLifespan: 2, emissionRate: 7 }, { rate: 7 }],
  ["without a lifetime, the rate is unlimited", { maxParticles: 100 }, { rate: Number.MAX_VALUE }],
  [
    "default position type and blend mode",
    { duration: 3 },
    { positionType: 1, blend: "normal", duration: 3 },
  ],
  [
    "additive blend mode",
    { blendFuncSource: 770, blendFuncDestination: 1, positionType: 0 },
    { positionType: 0, blend: "add" },
  ],
  [
    "colours",
    { startColorRed: 1, startColorVarianceRed: 0.2, finishColorAlpha: 0.4 },
    {
      startColor: [
        [255, 51],
        [0, 0],
        [0, 0],
        [0, 0],
      ],
      endColor: [
        [0, 0],
        [0, 0],
        [0, 0],
        [102, 0],
      ],
    },
  ],
  [
    "particles that point in their direction",
    { rotationIsDir: "TRUE" },
    { motion: expect.objectContaining({ pointsAhead: true }) },
  ],
  [
    "particles that don't",
    { rotationIsDir: "0" },
    { motion: expect.objectContaining({ pointsAhead: false }) },
  ],
  [
    "circular motion",
    { emitterType: 1, maxRadius: 9, minRadiusVariance: 2 },
    { motion: { kind: "orbit", startRadius: [9, 0], endRadius: [0, 2], turn: [0, 0] } },
  ],
  ["an unknown motion is ignored", { emitterType: 2 }, { motion: undefined }],
])("a particle file is parsed: %s", (_name, entries, settings) => {
  // Compares only the listed settings, so each case can leave out those that it isn't about.
  expect(settingsOf(entries)).toMatchObject(settings);
});

test("a particle effect starts when its files are loaded", async () => {
  const scene = new Node();
  scene.becomeScene();
  const [plain, drawn, torn, gone] = [effect(), effect(), effect(), effect()];
  const begun = vi.fn();
  for (const one of [plain, drawn, torn, gone]) scene.addChild(one);
  plain.creater("Particle/", "plain", begun);
  drawn.creater("Particle/", "drawn", begun);
  torn.creater("Particle/", "torn", begun);
  gone.creater("Particle/", "plain", begun);
  // Destroyed while its file is still loading, so its callback must not be called although the
  // file exists.
  gone.destroy();
  // Two calls are all that can come: `torn` lacks its picture and `gone` is destroyed.
  await server.advance(20, () => begun.mock.calls.length === 2);
  // Particles appear as time passes. At a rate of 50 per second, this frame has time for about 5.
  Clock.tick(0.1);
  // `plain` comes first because `drawn` has to load a picture after its description.
  expect(begun.mock.calls).toEqual([[plain], [drawn]]);
  // The test's pictures are as wide as their content is long, and "spot" has 4 letters.
  expect(drawn.particleSystem.texture?.width).toBe(4);
  expect(plain.particleSystem.count).toBeGreaterThan(0);
  expect(torn.particleSystem.count).toBe(0);
  expect(console.error).toHaveBeenCalledWith("注意：资源:Particle/nowhere.png不存在");
  scene.destroy();
});
