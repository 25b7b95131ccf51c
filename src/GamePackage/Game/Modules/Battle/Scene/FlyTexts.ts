import { Clock } from "#engine";
import { BigNumUtil, clamp, DynamicConfigData, textOf } from "#game";
import type { UIObject } from "#uikit";
import { BattleCampType, BattleEntityZIndex, FlyTextKind } from "../Const/enums";
import { DamageEntity, MAX_TEXT_SPEED } from "../Entity/DamageEntity";
import type { Entity } from "../Entity/Entity";
import type { HarmedEvent } from "../Entity/fighterEvents";
import { sum } from "../Tools/bigNumberArithmetic";

const COUNT = 20;
/** Subtracted from the speed factor of everything but plain numbers. */
const SLOWDOWN = 0.3;
const MERGE_SECONDS = 0.3;
/** From the health bar to the point at which the text above it starts. */
const ABOVE_BAR = 20;
/** How far a text's top gets above the point at which the text starts, until it fades. */
const TOP_REACH = 72;
/** A text that starts this far below the health bar fades before it reaches the bar. */
const BELOW_BAR = 88;
/** Texts start on lines, this far apart. */
const LINE_DISTANCE = 40;
/** After this time, a rising text also covers the next line. */
const NEXT_LINE_SECONDS = 0.1;
/** On the left side, texts other than damage start behind the hero, where they hide no number. */
const BEHIND_OFFSET = -116;
/** Minimum horizontal distance between two texts, and to the edges of the visible field. */
const GAP = 6;
/** Minimum distance to the right edge of the whole field, where the home screen has a button. */
const MARGIN = 42;

const NUMBERS = [FlyTextKind.Plain, FlyTextKind.Wound, FlyTextKind.Critical, FlyTextKind.Healing];

/** A text that is being shown. */
interface Flight {
  text: DamageEntity;
  fighter: Entity;
  kind: FlyTextKind;
  amount: string;
  written?: string;
  /** Start time and position. */
  since: number;
  x: number;
  y: number;
}

/**
 * The oldest text object is reused next. Texts don't cover each other: hits in quick succession are added up in one
 * number, a fighter has one text of each kind, and a new text starts in a free line, or replaces the texts in the line
 * that was used longest ago.
 */
export class FlyTexts {
  readonly flyTextList: DamageEntity[];
  /** Newest first. */
  private flights: Flight[] = [];

  constructor(private readonly field: UIObject) {
    this.flyTextList = Array.from({ length: COUNT }, () => new DamageEntity(field.node));
  }

  showHarm(fighter: Entity, { amount, kind }: HarmedEvent) {
    const speed = Math.min(MAX_TEXT_SPEED, fighter.battleUtil.getBattleSpeed());
    if (kind !== FlyTextKind.Plain) this.show(fighter, kind, amount, speed - SLOWDOWN);
    else
      this.show(fighter, fighter.campType === BattleCampType.Left ? FlyTextKind.Wound : kind, amount, speed);
  }

  showHealing(fighter: Entity, amount: string) {
    this.show(fighter, FlyTextKind.Healing, amount, fighter.battleUtil.getBattleSpeed() - SLOWDOWN);
  }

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
    const earliestStart = Clock.now() - MERGE_SECONDS;
    const mergeTarget = this.flights.find(
      (one) => one.fighter === fighter && one.kind === kind && one.since > earliestStart,
    );
    if (mergeTarget) mergeTarget.amount = sum(mergeTarget.amount, amount);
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
    const lastUse = lines.map((y) => this.overlapping(flight, y)[0]?.since ?? -1);
    flight.y = lines[lastUse.indexOf(Math.min(...lastUse))];
    this.flights = [flight, ...this.flights];
    this.place(flight);
  }

  /** The visible field is narrower when the camera is zoomed in. */
  private write(flight: Flight) {
    flight.text.setText(textFor(flight));
    flight.written = flight.amount;
    const { width, scaleX, pivotX } = this.field;
    const half = flight.text.width / 2;
    const left = pivotX * (width - width / scaleX);
    const right = Math.min(left + width / scaleX - GAP, width - MARGIN);
    flight.x = clamp(flight.x, left + GAP + half, right - half);
    return flight;
  }

  private place(flight: Flight) {
    for (const { text } of this.overlapping(flight, flight.y)) this.end(text);
    flight.text.setPos(flight.x, flight.y);
  }

  /** Texts that started at height `y`, or have risen there from the line below. Newest first. */
  private overlapping({ text, x, since }: Flight, y: number) {
    const { width, height } = text;
    return this.flights.filter((other) => {
      if (other.text === text || Math.abs(other.x - x) >= (other.text.width + width) / 2 + GAP) return false;
      const near = (other.text.height + height) / 2;
      const hasRisen = other.since < since - NEXT_LINE_SECONDS;
      return Math.abs(other.y - y) < near || (hasRisen && Math.abs(other.y + LINE_DISTANCE - y) < near);
    });
  }

  private end(text: DamageEntity) {
    text.stop();
    text.visible = false;
    text.zIndex = 0;
    this.flights = this.flights.filter((flight) => flight.text !== text);
  }
}

/** The best line first. */
function placesOf(fighter: Entity, kind: FlyTextKind) {
  const { x, figure, campType } = fighter;
  const bar = fighter.hpObj ? figure.top : fighter.y;
  const [above, below] = [bar + ABOVE_BAR, bar - BELOW_BAR];
  if (campType === BattleCampType.Left) {
    const isWound = kind === FlyTextKind.Wound || kind === FlyTextKind.Critical;
    return isWound
      ? { x, lines: [above] }
      : { x: x + BEHIND_OFFSET, lines: [bar - LINE_DISTANCE, bar - 2 * LINE_DISTANCE] };
  }
  const linesAbove = [above, above + LINE_DISTANCE].filter(
    (y) => y <= fighter.y + fighter.battleUtil.headroom - TOP_REACH,
  );
  // Texts hide the fighter's body, so they start there only if there is no room above.
  return { x, lines: [...linesAbove, below, below - LINE_DISTANCE].slice(0, 2) };
}

function textFor({ kind, amount }: Flight) {
  if (!NUMBERS.includes(kind)) return textOf(`Battle_Text${kind}`);
  const number = BigNumUtil.bigToStr(amount);
  if (kind === FlyTextKind.Critical) return DynamicConfigData.Desc.Battle_Text_Ex1 + number;
  return kind === FlyTextKind.Healing ? `+${number}` : number;
}
