/*
 * Checks the design tables together, after packing them and loading them through a content server,
 * for gaps that show only when tables are combined. One setup step reads the sources, starts the
 * server and loads the tables; the tests then only read this shared state, so their order doesn't
 * matter. Some follow ids from table to table, some search the raw tables and texts for times of
 * day, and others compare the paths that the client's readers build with the art that exists.
 * Several collect offenders in a list that must be empty, so that a failure names them.
 */
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { startContent } from "../src/CorePackage/Manager/testContentServer";
import { DynamicConfigData } from "../src/GamePackage/Configs/DynamicConfigData";
import { ModuleOpenConditionType as Condition } from "../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { MoneyType } from "../src/GamePackage/Configs/GameDefType/MoneyType";
import { RankType } from "../src/GamePackage/Configs/GameDefType/RankType";
import { ItemConfiger } from "../src/GamePackage/Game/ConfigReaders/ItemConfiger";
import { PathConfiger } from "../src/GamePackage/Game/ConfigReaders/PathConfiger";
import { RankConfiger } from "../src/GamePackage/Game/ConfigReaders/RankConfiger";
import { BOSS_FIGHT_ID_OFFSET } from "../src/GamePackage/Game/Modules/Chapter/sharedWithServer";
import { CodeType } from "../src/GamePackage/Game/Types/CodeType";
import { shiftClockTimes } from "../src/GamePackage/Game/Utils/clockTimesInText";
import { MistakeCollector } from "../tools/content/Mistake";
import { readPictures } from "../tools/content/pictures";
import { findSources, SANDBOX } from "../tools/content/sources";
import { packTables, readTables } from "../tools/content/tables";
import { readTexts } from "../tools/content/texts";
import { skeletons } from "./art/skeletons";
import { sounds } from "./art/sounds";
import { CHAPTERS, LAST_OPENED_BY_TASK, opensAt, taskAfter } from "./balance";
import { goods } from "./currenciesAndMaterials";
import { monsters } from "./features/Battle/monsters";
import { chapters } from "./features/Chapter/chapterList";

let server: Awaited<ReturnType<typeof startContent>>;
/**
 * Keeps the rows as read from the sources, whereas DynamicConfigData holds what was loaded through
 * the server.
 */
let tables: Awaited<ReturnType<typeof readTables>>;
let texts: ReturnType<typeof readTexts>;

/** Loads the tables packed, as the client does. */
beforeAll(async () => {
  const sources = findSources(SANDBOX);
  const mistakes = new MistakeCollector();
  tables = await readTables(sources, mistakes);
  texts = readTexts(
    sources.filter(({ path }) => path === "texts.txt"),
    mistakes,
  );
  // Both readers report into the same collector, so this one check covers tables and texts before
  // anything is packed.
  mistakes.check();
  vi.spyOn(console, "log").mockImplementation(() => {});
  // Packing the list of files that the client preloads needs these files, which this test doesn't build.
  const design = tables.filter(({ name }) => name !== "PreloadAssetConfig");
  server = await startContent((output) => packTables(design, texts, output));
  // Has to be awaited here, because the tests take their tables from DynamicConfigData as soon as
  // they begin.
  await server.loadTables();
});
afterAll(() => server.close());

test("every chapter has its fights, whose monsters have an attack and a figure", () => {
  const { t_Chapter, t_fight, t_monster, t_skill, t_effect } = DynamicConfigData;
  for (const { id } of chapters) {
    const { monsterFight } = t_Chapter[id];
    // A chapter names only its ordinary fight; the boss fight has the same id plus the offset.
    // With an offset of 1000, fight 7 would belong with 1007. `mosterId2` and `mosterId3` may be
    // absent, but `mosterId1` may not.
    for (const fight of [t_fight[monsterFight], t_fight[monsterFight + BOSS_FIGHT_ID_OFFSET]])
      for (const monster of [fight.mosterId1, fight.mosterId2 ?? [], fight.mosterId3 ?? []].flat()) {
        const { monsterSkill, model } = t_monster[monster];
        expect(model).toMatch(/^(monster|elite|chief)\/\w+$/);
        // A missing row anywhere along this path from skill to effect throws, which fails the test
        // as well.
        expect(t_effect[t_skill[monsterSkill].skillEffect][0].castEffect).toBeTruthy();
      }
    // Only the first monster of the boss fight has to be marked as a boss; the others may be
    // ordinary.
    expect(t_monster[t_fight[monsterFight + BOSS_FIGHT_ID_OFFSET].mosterId1[0]].isBoss).toBe(1);
  }
});

test("features unlock one by one in the first hour, and all can be unlocked within the game", () => {
  const conditions = Object.values(DynamicConfigData.t_module).flatMap(({ condition }) => condition);
  const waitingFor = (kind: Condition) =>
    conditions.filter(({ type }) => type === kind).map(({ val }) => val);
  const tasks = waitingFor(Condition.MainTask);
  // Each chapter in this range must have a module that waits for its task, so a chapter that
  // unlocks nothing is a failure. The chapter is in the message because the task id alone says
  // little.
  for (let chapter = opensAt.pets; chapter <= LAST_OPENED_BY_TASK; chapter++)
    expect(tasks, `chapter ${chapter}`).toContain(taskAfter(chapter));
  // Strictly less: with 100 chapters, a module may wait for chapter 99 but not for 100.
  expect(Math.max(...waitingFor(Condition.Chapter))).toBeLessThan(CHAPTERS);
});

test("everything that requires something else can be reached from the start", () => {
  const { t_Research, t_ResearchData, t_Talent, t_Career } = DynamicConfigData;
  const subjects = Object.values(t_Research);
  // Equal lengths prove that no subject is locked by itself, by a circle of others or by an id
  // that doesn't exist. As ids are collected in a set, a duplicate id fails too.
  expect(
    reachable(
      subjects,
      ({ id }) => id,
      ({ lock }) => lock.map(({ id }) => id),
    ),
  ).toHaveLength(subjects.length);
  // The search above looks only at ids, so the required levels are checked separately.
  for (const { lock } of subjects)
    for (const { id, level } of lock) expect(t_ResearchData[id][level]).toBeDefined();

  const talents = Object.values(t_Talent).flatMap((tree) =>
    Object.values(tree).flatMap((floor) => Object.values(floor)),
  );
  expect(
    reachable(
      talents,
      ({ talentId }) => talentId,
      ({ lock }) => lock,
    ),
  ).toHaveLength(talents.length);

  // A falsy `beforce` marks a career that is open from the start; otherwise it names the single
  // career before it.
  const careers = Object.values(t_Career);
  expect(
    reachable(
      careers,
      ({ id }) => id,
      ({ beforce }) => (beforce ? [beforce] : []),
    ),
  ).toHaveLength(careers.length);
});

test("the furnace always produces something, and better quality at higher levels", () => {
  // The expected quality of the previous level. Zero lets the first level pass, because qualities
  // count from 1.
  let average = 0;
  for (const { level, randomQuality } of Object.values(DynamicConfigData.t_FurnaceUp)) {
    const weights = randomQuality.map(({ weight }) => weight);
    expect(weights.reduce((sum, weight) => sum + weight)).toBe(100_000);
    // The mean quality, weighted by chance: weights of 60,000 and 40,000 give 0.6 × 1 + 0.4 × 2 =
    // 1.4, so the next level must exceed 1.4.
    const quality = weights.reduce((sum, weight, i) => sum + (weight / 100_000) * (i + 1), 0);
    expect(quality, `level ${level}`).toBeGreaterThan(average);
    average = quality;
  }
});

test("all times of day in the tables are valid", () => {
  // The pattern is looser than a valid time, even allowing minus signs, so that bad values are
  // caught here and rejected below.
  const times = tables.flatMap(({ name, content }) =>
    (JSON.stringify(content).match(/"-?\d+(:-?\d+){1,2}"/g) ?? []).map((time) => `${name} ${time}`),
  );
  // Proves that the search finds times at all; with an empty list, the next check would pass
  // without testing anything.
  expect(times).toContain('t_Schedule "12:40:00"');
  // Hours need two digits from 00 to 23: "12:40:00" passes, "9:30" and "24:00" don't.
  expect(times.filter((time) => !/ "([01]\d|2[0-3])(:[0-5]\d){1,2}"$/.test(time))).toEqual([]);
});

test("players in other time zones read when the server's midnight is for them", () => {
  // The lookbehind keeps 10点 and 20点 from counting as midnight.
  const withMidnight = (text: string) => /(?<!\d)0点/.test(text);
  const sentences =
    JSON.stringify([[...texts], tables.map(({ content }) => content)]).match(/[^"\\，。；]+/g) ?? [];
  const named = sentences.filter(withMidnight);
  expect(named.length).toBeGreaterThan(5);
  // After a shift of 60, a sentence that still says 0点 has a wording that shiftClockTimes doesn't
  // recognise.
  expect(named.filter((text) => withMidnight(shiftClockTimes(text, 60)))).toEqual([]);
});

test("items have names, and the hero or skill that belongs to them is found", () => {
  const codes = Object.keys(DynamicConfigData.t_item);
  expect(codes.filter((code) => ItemConfiger.getItemNameByCode(code) === "")).toEqual([]);
  // Samples with one known row per reader. Optional chaining turns a failed lookup into a readable
  // mismatch with undefined.
  expect(ItemConfiger.getHeroInfoByItemCode(40001)?.name).toBe("云游剑客");
  expect(ItemConfiger.getSkillInfoByItemCode(25001)?.skill).toBe(300001);
  expect(RankConfiger.getGroupByType(RankType.Tower)?.[0]?.rankType).toBe(RankType.Chapter);
  expect(DynamicConfigData.Desc.common_w).toBe("万");
});

test("the pictures, figures and sounds that the tables name exist in the content", async () => {
  const mistakes = new MistakeCollector();
  const { files } = await readPictures(findSources(SANDBOX), mistakes);
  mistakes.check();
  const { AppearanceActive, t_AttEnum, t_Career, t_Hero, t_fight, t_item, t_monster, t_skill } =
    DynamicConfigData;
  // The paths come from the client's own readers where there is one, so a changed path rule is
  // tested too. The typeof filter is needed because the values of a numeric enum also include its
  // names.
  const pictures = [
    ...Object.keys(t_item).map((code) => ItemConfiger.getItemIconByCode(code)),
    ...Object.values(MoneyType)
      .filter((code) => typeof code === "number" && code > MoneyType.Diamond)
      .map((code) => ItemConfiger.getItemIconByCode(code, CodeType.MONEY, true)),
    ...[1, 2, 3].map((career) => ItemConfiger.getEquipItemIconByCode(20101, career)),
    ...Object.keys(t_AttEnum).map((attribute) => ItemConfiger.getEffectIconByCode(attribute)),
    ...Object.values(t_skill).map(({ icon }) => PathConfiger.getSkillIcon(icon)),
    ...Object.keys(t_Career).map((id) => PathConfiger.getCareerIcon(id)),
    ...Object.values(AppearanceActive).flatMap((rows) =>
      Object.values(rows).map(({ icon }) => PathConfiger.getApperanceIcon(icon)),
    ),
    ...chapters.map(({ fight }) => `Map/${t_fight[fight].map}_1.png`),
  ];
  expect(pictures.filter((path) => !(path in files))).toEqual([]);

  // Monster models already contain their folder, such as "elite/", while careers and heroes need
  // "role/" in front.
  const bodies = [
    ...monsters.map(({ id }) => t_monster[id].model),
    ...Object.values(t_Career).map(({ spine }) => `role/${spine}`),
    ...Object.values(t_Hero).map(({ model }) => `role/${model}`),
  ];
  expect(bodies.filter((body) => !(`Spine/${body}` in skeletons))).toEqual([]);

  const sounded = Object.values(DynamicConfigData.t_sound).map(({ soundPath }) => soundPath);
  expect(sounded.filter((path) => !(path in sounds))).toEqual([]);
});

test("each currency and material has its own picture", () => {
  const icons = Object.values(goods).map(({ icon }) => icon);
  // indexOf finds the first use, so only repetitions remain: "coins", "sycee", "coins" would
  // report the second "coins".
  expect(icons.filter((icon, i) => icons.indexOf(icon) !== i)).toEqual([]);
});

/**
 * Returns the ids that can be opened in some order, starting from things without locks. If 1 has
 * no lock, 2 needs 1, and 3 and 4 need each other, the result is 1 and 2.
 */
function reachable<Thing>(
  things: Thing[],
  idOf: (thing: Thing) => number,
  locksOf: (thing: Thing) => number[],
) {
  const open = new Set<number>();
  // Below zero, so that the first pass runs although the set is still empty. The loop ends after a
  // pass that opens nothing new.
  let before = -1;
  while (open.size > before) {
    before = open.size;
    // All locks of a thing must be open, not just one. The order of `things` affects only the
    // number of passes, not the result.
    for (const thing of things) if (locksOf(thing).every((id) => open.has(id))) open.add(idOf(thing));
  }
  return [...open];
}
