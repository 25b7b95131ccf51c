import { Clock } from "#engine";
import { BigNumUtil, clamp, DynamicConfigData, textOf } from "#game";
import type { UIObject } from "#uikit";
import { BattleCampType, BattleEntityZIndex, FlyTextKind } from "../Const/enums";
import { DamageEntity, FASTEST_NUMBER } from "../Entity/DamageEntity";
import type { Entity } from "../Entity/Entity";
import type { HarmedEvent } from "../Entity/fighterEvents";
import { sum } from "../Tools/bigNumberText";

const COUNT = 20;
/** Words, critical hits and healings rise so much slower than plain numbers. */
const LINGER = 0.3;
/** Seconds for which a number takes in what else of its kind happens to its fighter. */
const GATHERING = 0.3;
/** Above the bar of hit points. */
const HEIGHT = 20;
/** How far the top of a text gets above where it begins. */
const REACH = 72;
/** A text that begins so far below a bar ends before it reaches it. */
const BELOW_BAR = 88;
/** From one place where a text may begin to the next. */
const LINE = 40;
/** Seconds after which a text has risen into the line above its own. */
const HEAD_START = 0.1;
/** What befalls a hero besides wounds is said behind it, where it hides no number. */
const ASIDE = -116;
/** Between two texts, and from the edges of what is seen of the field. */
const GAP = 6;
/** From the right edge of the whole field, where the home screen has a tab. */
const MARGIN = 42;

const NUMBERS = [FlyTextKind.Plain, FlyTextKind.Wound, FlyTextKind.Critical, FlyTextKind.Healing];

/** A text on its way. */
interface Flight {
  text: DamageEntity;
  fighter: Entity;
  kind: FlyTextKind;
  amount: string;
  written?: string;
  /** When and where it began. */
  since: number;
  x: number;
  y: number;
}

/**
 * The numbers and words above the fighters. There are twenty, and the oldest is always the next one. None covers
 * another: hits that come together are one number, a fighter has one text of a kind, and a new text takes a free line,
 * or else that of an older one.
 */
export class FlyTexts {
  readonly flyTextList: DamageEntity[];
  /** The newest first. */
  private flights: Flight[] = [];

  constructor(private readonly field: UIObject) {
    this.flyTextList = Array.from({ length: COUNT }, () => new DamageEntity(field.node));
  }

  showHarm(fighter: Entity, { amount, kind }: HarmedEvent) {
    const speed = Math.min(FASTEST_NUMBER, fighter.battleUtil.getBattleSpeed());
    if (kind !== FlyTextKind.Plain) this.show(fighter, kind, amount, speed - LINGER);
    else
      this.show(fighter, fighter.campType === BattleCampType.Left ? FlyTextKind.Wound : kind, amount, speed);
  }

  showHealing(fighter: Entity, amount: string) {
    this.show(fighter, FlyTextKind.Healing, amount, fighter.battleUtil.getBattleSpeed() - LINGER);
  }

  /** A number that has taken in more is written once in a step. */
  update() {
    for (const flight of this.flights) {
      if (!flight.text.isPlaying) this.end(flight.text);
      else if (flight.written !== flight.amount) this.place(this.write(flight));
    }
  }

  clear() {
    for (const text of this.flyTextList.splice(0)) text.onClear();
    this.flights = [];
  }

  private show(fighter: Entity, kind: FlyTextKind, amount: string, speed: number) {
    const young = Clock.now() - GATHERING;
    const like = this.flights.find(
      (one) => one.fighter === fighter && one.kind === kind && one.since > young,
    );
    if (like) like.amount = sum(like.amount, amount);
    else this.launch(fighter, kind, amount, speed);
  }

  private launch(fighter: Entity, kind: FlyTextKind, amount: string, speed: number) {
    for (const older of this.flights)
      if (older.fighter === fighter && older.kind === kind) this.end(older.text);
    const [text] = this.flyTextList;
    this.end(text);
    this.flyTextList.push(...this.flyTextList.splice(0, 1));
    text.zIndex = Math.max(BattleEntityZIndex.HpBar - fighter.y, (this.flights[0]?.text.zIndex ?? 0) + 1);
    text.visible = true;
    text.setSelectedIndex(kind);
    text.play(speed);
    fighter.updateHpBarPos();
    const { x, lines } = placesOf(fighter, kind);
    const flight = this.write({ text, fighter, kind, amount, since: Clock.now(), x, y: lines[0] });
    const lastUse = lines.map((y) => this.covered(flight, y)[0]?.since ?? -1);
    flight.y = lines[lastUse.indexOf(Math.min(...lastUse))];
    this.flights = [flight, ...this.flights];
    this.place(flight);
  }

  /** The text stays in sight, however long it has become. A field that stands nearer shows less of itself. */
  private write(flight: Flight) {
    flight.text.setText(wordsOf(flight));
    flight.written = flight.amount;
    const { width, scaleX, pivotX } = this.field;
    const half = flight.text.width / 2;
    const left = pivotX * (width - width / scaleX);
    const right = Math.min(left + width / scaleX - GAP, width - MARGIN);
    flight.x = clamp(flight.x, left + GAP + half, right - half);
    return flight;
  }

  private place(flight: Flight) {
    for (const { text } of this.covered(flight, flight.y)) this.end(text);
    flight.text.setPos(flight.x, flight.y);
  }

  /** The other texts that one would run into on this line: those that began there, or have risen to it. The newest first. */
  private covered({ text, x, since }: Flight, y: number) {
    const { width, height } = text;
    return this.flights.filter((other) => {
      if (other.text === text || Math.abs(other.x - x) >= (other.text.width + width) / 2 + GAP) return false;
      const near = (other.text.height + height) / 2;
      const hasRisen = other.since < since - HEAD_START;
      return Math.abs(other.y - y) < near || (hasRisen && Math.abs(other.y + LINE - y) < near);
    });
  }

  private end(text: DamageEntity) {
    text.stop();
    text.visible = false;
    text.zIndex = 0;
    this.flights = this.flights.filter((flight) => flight.text !== text);
  }
}

/** Where a text about a fighter may begin, the best line first. */
function placesOf(fighter: Entity, kind: FlyTextKind) {
  const { x, figure, campType } = fighter;
  const bar = fighter.hpObj ? figure.top : fighter.y;
  const [above, below] = [bar + HEIGHT, bar - BELOW_BAR];
  if (campType === BattleCampType.Left) {
    const isWound = kind === FlyTextKind.Wound || kind === FlyTextKind.Critical;
    return isWound ? { x, lines: [above] } : { x: x + ASIDE, lines: [bar - LINE, bar - 2 * LINE] };
  }
  const inTheSky = [above, above + LINE].filter((y) => y <= fighter.y + fighter.battleUtil.headroom - REACH);
  // Texts on the body hide it: they are only for those who leave no room above them.
  return { x, lines: [...inTheSky, below, below - LINE].slice(0, 2) };
}

function wordsOf({ kind, amount }: Flight) {
  if (!NUMBERS.includes(kind)) return textOf(`Battle_Text${kind}`);
  const number = BigNumUtil.bigToStr(amount);
  if (kind === FlyTextKind.Critical) return DynamicConfigData.Desc.Battle_Text_Ex1 + number;
  return kind === FlyTextKind.Healing ? `+${number}` : number;
}
