/*
 * Sends the game servers many odd requests and checks that these cause no errors and no endless
 * gains. `Cheat` builds the bodies largely from existing records, and `exploit` repeats an
 * accepted request while comparing `wealthOf` before and after. Problems are gathered by request
 * name and reported together; then the test looks for changes outside transactions and for
 * anything lost in a restart. The dice are seeded by chapter and request name, so that a failure
 * can be repeated.
 */
import { expect, test } from "vitest";
import {
  attribute,
  BagType,
  ChatShareType,
  ChatTypeI,
  experienceOf,
  grant,
  HOUR_MS,
  ItemType,
  itemAmount,
  itemsIn,
  levelOf,
  measure,
  type Player,
  rulesOf,
  SECOND_MS,
} from "#rules";
import { FieldKind, type SchemaField, type SchemaType } from "../../src/NetPackage/Net/schema";
import { amountOf, goods } from "../currenciesAndMaterials";
import { ALL_BAGS } from "./core/bags";
import { type Dice, seededDice } from "./core/dice";
import { allMoneys } from "./core/moneys";
import { fastForwardTo } from "./core/playerSetup";
import { Refusal } from "./core/refusal";
import { changedOutsideTransaction } from "./core/Transaction";
import { allTables, codec, type TestPlayer, TestWorld } from "./testWorld";

const ROUNDS = 20;
/**
 * Repetitions with a gain and without costs. A few are allowed for requests that cost only time, such as fights,
 * because no time passes during a round.
 */
const MAX_FREE = 12;
/** No other request may change what a new player owns. */
const OPEN_AT_FIRST =
  /^(Furnace|Equip|Role_AttrLevelUp|Player|Bag_(Use|Compose)Item|Role_TransformRole|Appearance|Fashionable|Mail|Task_GetReward|Duty|Chapter_(End|ReceiveMonster)|SmallGame_Pass)/;

const SMALL = [0, 1, 1, 1, 2, 2, 3, 4, 5, 7, 10];
/**
 * 2 ** 31 is one more than a signed 32-bit integer can hold, and -(2 ** 31) is the least it can
 * hold.
 */
const WILD = [-1, -7, 1000, 9999, 2 ** 31, -(2 ** 31), Number.MAX_SAFE_INTEGER];
/**
 * Texts that may go wrong when taken as a number or a key: 400 nines become Infinity, and plain
 * objects have `constructor` and `__proto__` without ever being given them.
 */
const TEXTS = [
  "",
  " ",
  "0",
  "-5",
  "1.5",
  "1e99",
  "NaN",
  "9".repeat(400),
  "constructor",
  "__proto__",
  "[b]名",
];
/**
 * Fields of records and tables from which the value of a request's field is taken; by default those of the same name.
 */
const SOURCE_FIELDS: Record<string, string[]> = {
  id: ["id", "talentId", "recordId"],
  itemId: ["id"],
  itemIds: ["id"],
  materialIds: ["id"],
  itemCode: ["code"],
  uuids: ["uuid"],
  code: ["code", "id"],
  appearanceId: ["id"],
  appearanceType: ["type"],
  rechargeType: ["activityType"],
  fightId: ["fightId", "monsterFight"],
};

type AnyObject = Record<string, unknown>;

/**
 * Lists an object and everything nested in it, each as a shallow copy: `{ a: { b: 1 } }` gives
 * that object and `{ b: 1 }`. Null and plain values give nothing.
 */
const objectsIn = (value: unknown): AnyObject[] =>
  typeof value === "object" && value ? [{ ...value }, ...Object.values(value).flatMap(objectsIn)] : [];

const tables = allTables().map(([name, table]): [string, AnyObject[]] => [name, objectsIn(table)]);

/** Generates requests from records that the player, a stranger or a table has, with some fields made invalid. */
class Cheat {
  private owned: [shelf: string, AnyObject[]][] = [];
  /** So that a new request doesn't change the tests of the others. */
  private readonly diceByRequest = new Map<string, Dice>();
  private random = seededDice("");

  constructor(
    private readonly seed: string,
    private readonly stranger: TestPlayer,
  ) {}

  collectRecords(hero: TestPlayer) {
    // The hero stands here twice, so that a shelf picked at random is more often the player's own
    // than the stranger's.
    this.owned = [hero, hero, this.stranger].flatMap(({ baseData, player }) => [
      ...Object.entries(baseData).map(([name, data]): [string, AnyObject[]] => [name, objectsIn(data)]),
      ...ALL_BAGS.map((bagType): [string, AnyObject[]] => [
        `Bag ${BagType[bagType]}`,
        itemsIn(player, bagType).map((one) => ({ ...one, bagType })),
      ]),
    ]);
  }

  request(name: string, type: SchemaType) {
    // Continues the request's own dice, so that each round brings new values instead of repeating
    // the first.
    this.random = this.diceByRequest.get(name) ?? seededDice(`${this.seed} ${name}`);
    this.diceByRequest.set(name, this.random);
    // `Bag_UseItem` gives `bag`, which selects the shelves and tables with that in their names.
    const topic = name.split("_")[0].toLowerCase();
    const fields = type.f.flatMap((field) => SOURCE_FIELDS[field.name] ?? field.name);
    // Only records with at least one wanted field stay, and shelves left empty are dropped, since
    // `body` has to pick a record.
    const sources = [...this.owned, ...tables]
      .filter(([shelf]) => shelf.toLowerCase().includes(topic))
      .map(([, things]) => things.filter((thing) => fields.some((field) => field in thing)))
      .filter((things) => things.length > 0);
    // Without any source an empty record stands in, and `value` then has to invent texts and
    // numbers.
    return this.body(type, sources.length > 0 ? this.random.pick(sources) : [{}]);
  }

  private body({ f: fields }: SchemaType, source: AnyObject[]): AnyObject {
    // Single fields share one record, so that an id and a level fit each other; array elements
    // each pick their own.
    const subject = this.random.pick(source);
    const one = (field: SchemaField) => {
      if (!field.isArray) return this.value(field, subject, source);
      const values = Array.from({ length: this.random.int(0, 4) }, () =>
        this.value(field, this.random.pick(source), source),
      );
      // A doubled list tries whether the same id counts twice.
      return this.random.happens(2000) ? [...values, ...values] : values;
    };
    return Object.fromEntries(
      fields.filter(() => this.random.happens(9300)).map((field) => [field.name, one(field)]),
    );
  }

  private value({ name, kind, element }: SchemaField, subject: AnyObject, source: AnyObject[]): unknown {
    const { random } = this;
    const type = codec.querytype(element);
    if (type) return this.body(type, source);
    if (kind === FieldKind.Boolean) return random.happens(5000);
    if (kind === FieldKind.Bytes) return new TextEncoder().encode(`${random.int(0, 40)}`);
    const fits = (value: unknown) =>
      kind === FieldKind.Text ? typeof value === "string" : Number.isSafeInteger(value);
    // Takes the first source field whose value has the right kind, so a text under the same name
    // isn't used for a number.
    const real = (SOURCE_FIELDS[name] ?? [name]).map((field) => subject[field]).find(fits);
    if (real !== undefined && random.happens(7500)) return real;
    return kind === FieldKind.Text ? random.pick(TEXTS) : random.pick(random.happens(7000) ? SMALL : WILD);
  }
}

function wealthOf(player: Player) {
  // Level 3 with 50 experience gives 3,000,000,050. A level-up that uses up experience thus still
  // counts as a gain, as long as experience stays below 1e9.
  const wealth: Record<string, number> = { experience: 1e9 * levelOf(player) + experienceOf(player) };
  const add = (thing: string, amount: unknown) =>
    (wealth[thing] = (wealth[thing] ?? 0) + Number(amount ?? 0));
  for (const { type, amount } of Object.values(allMoneys(player))) add(`money ${type}`, amount);
  // Amounts add up across stacks and bags: 3 in one and 4 in another make 7, so moving items is no
  // gain.
  for (const bag of ALL_BAGS)
    for (const { code, amount } of itemsIn(player, bag)) add(`item ${code}`, amount);
  for (const name of ["finalAttack", "finalHp", "finalDefense"] as const) add(name, attribute(player, name));
  for (const name of ["ChapterPass", "Tower"] as const) add(name, measure(player, name));
  for (const [name, scoreOf] of Object.entries(rulesOf(player).exclusiveHooks.scoreLeaderboards))
    add(`board ${name}`, scoreOf?.(player));
  return wealth;
}

function trySending(hero: TestPlayer, name: string, body: AnyObject) {
  try {
    hero.request(name as keyof Requests, body as never);
    return true;
  } catch (error) {
    // A refusal is a proper answer. Other errors go on to the caller and count as failures.
    if (error instanceof Refusal) return false;
    throw error;
  }
}

/** The player is rich, so that only a feature's lock can protect it. */
function enterWithMeans(world: TestWorld, chapter: number) {
  world.enter("cheat").inTransaction((player) => {
    if (chapter > 0) fastForwardTo(player, chapter);
    const things = player
      .rows("t_item")
      .filter(({ type }) => type !== ItemType.Money && type !== ItemType.Equip);
    // Items of these types are granted once, the others 60 times.
    const single = [ItemType.GodEquip, ItemType.WarriorSpirit];
    const means = Object.keys(goods).map((good) => amountOf(good as keyof typeof goods, 5000));
    const some = things.map(({ code, type }) => itemAmount(code, single.includes(type) ? 1 : 60));
    grant(player, [...means, ...some, amountOf("gold", 1e15)], "Test_Panel");
  });
  return world.enter("cheat");
}

test.each([0, 28, 140])(
  "invalid requests of a client in chapter %i cause no errors, no endless gains, and don't open locked features",
  (chapter) => {
    const world = new TestWorld();
    let hero = enterWithMeans(world, chapter);
    const cheat = new Cheat(`cheat ${chapter}`, world.enter("everything"));
    const requests = [...codec.p.values()].filter(
      ({ name }) => name !== "Test_Cmd" && rulesOf(hero.player).ruleOf(name),
    );
    const faults: Record<string, string> = {};
    // Wealth as last measured. The loop and `exploit` share it, and at the end the restarted world
    // is compared with it.
    let wealth = wealthOf(hero.player);

    /** Repeats a request as long as each reply gives the player something and costs nothing. */
    function exploit(name: string, body: AnyObject) {
      for (let times = 0; trySending(hero, name, body); times++) {
        const before = wealth;
        wealth = wealthOf(hero.player);
        // Includes things that exist on just one side: an item that was used up counts as 0
        // afterwards, which makes its change negative.
        const changes = Object.keys({ ...before, ...wealth }).map(
          (thing) => (wealth[thing] ?? 0) - (before[thing] ?? 0),
        );
        if (!Object.values(wealth).every((amount) => amount >= 0))
          throw new Error("it leaves less than nothing");
        if (chapter === 0 && changes.some(Boolean) && !OPEN_AT_FIRST.test(name))
          throw new Error("it changes what a new player has: does it begin with requireOpen?");
        if (!changes.some(Boolean) || changes.some((by) => by < 0)) return;
        // `times` starts at 0, so the fourteenth free gain in a row throws.
        if (times > MAX_FREE) throw new Error("it pays again and again");
      }
    }

    for (let round = 0; round < ROUNDS; round++) {
      // Rounds 0, 5, 10 and 15 enter again and take fresh records, because requests may have
      // changed what the player owns.
      if (round % 5 === 0) cheat.collectRecords((hero = world.enter("cheat")));
      world.skip(SECOND_MS);
      // The skipped second may change wealth by itself; measuring again keeps that from being
      // blamed on the first request.
      wealth = wealthOf(hero.player);
      for (const { name, st } of requests) {
        const body = st[0] ? cheat.request(name, st[0]) : {};
        try {
          exploit(name, body);
        } catch (error) {
          // Caught here so that the remaining requests still run. A later fault of the same
          // request replaces the earlier one.
          faults[name] = `${error} for ${JSON.stringify(body).slice(0, 200)}`;
        }
      }
    }
    expect(faults).toEqual({});
    const { servers, league } = hero.player.world;
    // Requests can also touch records other than the hero's, so the servers, the league and all
    // their players are checked.
    const owners = [...servers, league].flatMap((realm) => [realm, ...realm.players]);
    expect(owners.flatMap(({ record }) => changedOutsideTransaction(record.features))).toEqual([]);
    world.restart();
    expect(wealthOf(world.enter("cheat").player)).toEqual(wealth);
  },
);

test("requests with meaningless parameters are refused without an error in the server", () => {
  const world = new TestWorld();
  world.enter("everything");
  world.skip(10 * HOUR_MS);
  const hero = world.enter("everything");
  const fight = { id: 4, level: 1, num: 7, battleTime: 6 };
  const words = { chatType: ChatTypeI.World, playerId: 0, serverId: 1, content: "a", exInfo: [{}] };
  // Each player of the realm, with nothing but an id.
  const mates = hero.player.realm.players.map(({ id: playerId }) => [playerId, { playerId }]);
  // `trySending` gives false only for a `Refusal`. An accepted request gives true and any other
  // error is thrown, so both fail the test.
  for (const [name, body] of [
    ["Copy_GetReward", { ...fight, damage: "1.5" }],
    ["Copy_GetReward", { ...fight, damage: "甲乙" }],
    ["Chat_SendMessage", { ...words, shareType: ChatShareType.GuildHelpShare }],
    ["Chat_SendMessage", { ...words, shareType: ChatShareType.ObtainFish }],
    ["Guild_Help", { helpList: Object.fromEntries(mates) }],
  ] as const)
    expect(trySending(hero, name, body), `${name} ${JSON.stringify(body).slice(0, 100)}`).toBe(false);
});
