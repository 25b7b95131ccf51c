/*
 * Enforces rules about the structure of the code by searching the source text with regular
 * expressions. `codeOf` lists the files of a folder, `importsOf` turns their imports into pairs of
 * paths, and `cyclicImports` reduces such pairs to those that keep a circle alive. The tests
 * collect offenders and compare them with an empty list, so a failure prints what to change. Paths
 * are relative, so the tests must run from the project's root.
 */
import { readdirSync, readFileSync } from "node:fs";
import { posix } from "node:path";
import { expect, test } from "vitest";
import { imports as aliases } from "../package.json";

/** Lowest first. */
const LAYERS = ["settings", "host", "engine", "uikit", "main", "ThreeLibs"].concat(
  ["Core", "Net", "Loading", "Login", "Sdk", "ClickRecorder", "Game"].map((name) => `${name}Package`),
);
/**
 * The slash at the end matters: the prefix is cut off by its length, and what follows must begin
 * with the feature's name.
 */
const FEATURES = "src/GamePackage/Game/Modules/";

/**
 * The layer is the part after `src`, whether folder or file: "src/uikit/index" gives "uikit". A
 * name missing from `LAYERS` gets -1, so it may import no listed layer, while importing it is
 * never reported.
 */
const layerOf = (path: string) => LAYERS.indexOf(path.split(/[/.]/)[1]);

const read = (file: string) => readFileSync(file, "utf8");

/**
 * Leaves out tests, declarations and helpers such as "testing.ts" or "testSomething.ts", but keeps
 * the latter directly in a folder named `Test`. Backslashes become slashes because the callers
 * compare prefixes.
 */
const codeOf = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: "utf8" })
    .filter(
      (file) => file.endsWith(".ts") && !/\.(test|d|test-d)\.ts$|(?<!\bTest\/)\btest([A-Z]|ing\.)/.test(file),
    )
    .map((file) => posix.join(folder, file.replaceAll("\\", "/")));

/** Without dynamic imports. */
function importsOf(folder: string) {
  // Only targets that begin with "." or "#" count, so libraries are ignored, while type imports
  // are included. The ".." removes the importing file's own name: "./b" in "src/uikit/a.ts"
  // becomes "src/uikit/b", without an extension.
  return codeOf(folder).flatMap((from) =>
    [...read(from).matchAll(/(?:from|import) "([.#][^"]*)"/g)].map(([, target]) => ({
      from,
      to: posix.join(aliases[target as keyof typeof aliases] ?? posix.join(from, "..", target)),
    })),
  );
}

test("no layer imports a higher one", () => {
  expect(importsOf("src").filter(({ from, to }) => layerOf(to) > layerOf(from))).toEqual([]);
});

test("shared code doesn't import any feature", () => {
  const client = importsOf("src").filter(
    ({ from, to }) => to.startsWith(FEATURES) && !from.startsWith(FEATURES),
  );
  const world = ["sandbox/servers", "sandbox/art"].flatMap(importsOf);
  expect([...client, ...world.filter(({ to }) => to.startsWith("sandbox/features/"))]).toEqual([]);
});

const COMMENT = /\/\*[\s\S]*?\*\/|\/\/.*/g;
const NAME = /[A-Za-z_$][\w$]*/g;
/** A method in a class's source code, with the comment above it. */
const MEMBER =
  /^(?: {2}\/\*\*((?:(?!\*\/)[\s\S])*)\*\/\n)? {2}(?:(?:static|async|get|set) |\*)*([A-Za-z_$][\w$]*)(?:<.*>)?\((?:.*\{\}?)?$/gm;
const CLASS = /^\/\*\*((?:(?!\*\/)[\s\S])*)\*\/\n(?:export )?(?:abstract )?class /m;
/** By PixiJS or `JSON`. */
const CALLED_ELSEWHERE = ["validateRenderable", "addRenderable", "updateRenderable", "blendMode", "toJSON"];
const FOR_TESTS = ["runningCount"];

test("every method has a caller or is marked as published", () => {
  const members = codeOf("src").flatMap((file) => {
    const text = read(file);
    const ofClass = CLASS.exec(text)?.[1] ?? "";
    return [...text.matchAll(MEMBER)].map(([, comment = "", name]) => ({
      place: `${file}: ${name}`,
      name,
      isPublished: (ofClass + comment).includes("@published"),
    }));
  });
  const uses = new Map([...CALLED_ELSEWHERE, ...FOR_TESTS].map((name) => [name, 1]));
  const count = (name: string, by: number) => uses.set(name, (uses.get(name) ?? 0) + by);
  for (const file of ["src", "sandbox"].flatMap(codeOf))
    for (const [name] of read(file).replace(COMMENT, "").matchAll(NAME)) count(name, 1);
  // Uses are counted by name, declarations included, and here each declaration is taken off again.
  // A name declared in two classes and called once has 3 - 2 = 1, so both methods pass; 0 means
  // that it occurs nowhere but in declarations.
  for (const { name } of members) count(name, -1);
  const forgotten = members.filter(({ name, isPublished }) => !isPublished && uses.get(name) === 0);
  expect(forgotten.map(({ place }) => place)).toEqual([]);
});

test("screens don't send requests themselves; their models do", () => {
  const asking = codeOf("src/GamePackage").filter(
    (file) => /this\.ui\b/.test(read(file)) && /\b(RPCReq\.(send|purchase)|earnByVideo\()/.test(read(file)),
  );
  expect(asking).toEqual([]);
});

/** Also returns imports that lead from one cycle to another. */
function cyclicImports<Edge extends { user?: string; used?: string }>(edges: Edge[]) {
  // Pairs with an unknown end or within one feature can't be part of a circle between features.
  let left = edges.filter(({ user, used }) => user && used && used !== user);
  // Modules that import no remaining module, or that no remaining module imports, can't be in a cycle.
  for (let before = 0; before !== left.length; ) {
    before = left.length;
    const [users, used] = [new Set(left.map((edge) => edge.user)), new Set(left.map((edge) => edge.used))];
    // With a to b, b to c and c to b, the first pair goes because nothing uses a, and the other
    // two stay. A removal can expose further pairs, hence the repetition until a pass removes
    // none.
    left = left.filter((edge) => users.has(edge.used) && used.has(edge.user));
  }
  return left;
}

test.each([FEATURES, "sandbox/features/"])("features in %s don't import each other in a circle", (folder) => {
  const featureOf = (path: string) =>
    path.startsWith(folder) ? /^\w+/.exec(path.slice(folder.length))?.[0] : undefined;
  const edges = importsOf(folder).map(({ from, to }) => ({
    from,
    to,
    user: featureOf(from),
    used: featureOf(to),
  }));
  expect(cyclicImports(edges).map(({ from, to }) => `${from} -> ${to}`)).toEqual([]);
});

const modelsAskedIn = (file: string) =>
  [
    ...read(file)
      .replace(COMMENT, "")
      .matchAll(/\b\w+Model\b/g),
  ].map(([model]) => model);

function ownersOfModels() {
  const declarations = codeOf(FEATURES).flatMap((file) =>
    [...read(file).matchAll(/interface Models \{([^}]*)\}/g)].map(([, members]) => ({ file, members })),
  );
  return new Map(
    declarations.flatMap(({ file, members }) =>
      [...members.matchAll(/(\w+):/g)].map(([, model]) => [model, featureOf(file)] as const),
    ),
  );
}

const featureOf = (file: string) => file.slice(FEATURES.length).split("/")[0];

test("features don't ask each other's models in a circle", () => {
  const owners = ownersOfModels();
  const files = codeOf(FEATURES).filter((file) => !file.endsWith("screenExamples.ts"));
  // A model without a known owner gets `used: undefined`, and a feature's own model has equal
  // ends; `cyclicImports` drops both.
  const edges = files.flatMap((file) =>
    modelsAskedIn(file).map((model) => ({ user: featureOf(file), used: owners.get(model), file, model })),
  );
  expect(cyclicImports(edges).map(({ file, model }) => `${file} asks ${model}`)).toEqual([]);
});

const ACCOUNT = ["Player", "PlayerRole", "Pack", "Activity", "Privilege", "Gift", "Recharge"];
/** Files that create all models, or hand some to the bundles below. */
const START = ["src/GamePackage/Game/FMVC/Core/ModelManager.ts", "src/GamePackage/GameMain.ts"];

test("shared code asks no feature's model, except those that describe the account", () => {
  const owners = ownersOfModels();
  // `delete` returns false for a model that no feature declares, so an outdated name in `ACCOUNT`
  // fails here.
  for (const name of ACCOUNT) expect(owners.delete(`${name}Model`)).toBe(true);
  const shared = codeOf("src/GamePackage").filter(
    (file) => !file.startsWith(FEATURES) && !START.includes(file),
  );
  const asked = shared.flatMap((file) => modelsAskedIn(file).map((model) => ({ file, model })));
  expect(asked.filter(({ model }) => owners.has(model))).toEqual([]);
});

test("the files of the sandbox's core don't import each other in a circle, not even their types", () => {
  // The extension is added because import paths lack it; otherwise no target would equal an
  // importing file and no circle would be found.
  const edges = importsOf("sandbox/servers/core").map(({ from, to }) => ({ user: from, used: `${to}.ts` }));
  expect(cyclicImports(edges)).toEqual([]);
});
