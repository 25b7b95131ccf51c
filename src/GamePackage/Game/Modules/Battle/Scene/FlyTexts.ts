import { Clock, type Node } from "#engine";
import { BigNumUtil, DynamicConfigData, textOf } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleCampType, BattleEntityZIndex, HarmKind } from "../Const/enums";
import { DamageEntity, FASTEST_NUMBER } from "../Entity/DamageEntity";
import type { Entity, Harm } from "../Entity/Entity";
import { sum } from "../Tools/amounts";

const COUNT = 20;
/** Words, critical hits and healings rise so much slower than plain numbers. */
const LINGER = 0.3;
/** Above the bar of hit points. */
const HEIGHT = 20;
/** Above the feet. The texts of a rider or a boss begin no higher, or they would rise behind what hangs in the sky. */
const HIGHEST_START = 230;
/** Seconds for which a number takes in what else of its kind happens to its fighter. */
const GATHERING = 0.3;
/** A text that would have to make way further than this goes. */
const HIGHEST_LIFT = 60;
/** Between two texts, and from the edge of the field. */
const GAP = 6;

/** A text on its way. */
interface Flight {
  text: DamageEntity;
  fighter: Entity;
  kind: HarmKind;
  amount: string;
  written?: string;
  /** When and where it began, and how high it stands now. */
  since: number;
  start: { x: number; y: number };
  y: number;
}

/**
 * The numbers and words above the fighters. There are twenty, and the oldest is always the next one. None covers
 * another: hits that come together are one number, and older texts step up for a new one.
 */
export class FlyTexts {
  readonly flyTextList: DamageEntity[];
  /** The newest first. */
  private flights: Flight[] = [];
  /** A number has taken in more; it is written once in a step. */
  private isStale = false;

  constructor(layer: Node) {
    this.flyTextList = Array.from({ length: COUNT }, () => new DamageEntity(layer));
  }

  showHarm(fighter: Entity, { amount, kind }: Harm) {
    const speed = Math.min(FASTEST_NUMBER, fighter.battleUtil.getBattleSpeed());
    if (kind !== HarmKind.Plain) this.show(fighter, kind, amount, speed - LINGER);
    else this.show(fighter, fighter.campType === BattleCampType.Left ? HarmKind.Wound : kind, amount, speed);
  }

  showHealing(fighter: Entity, amount: string) {
    this.show(fighter, HarmKind.Healing, amount, fighter.battleUtil.getBattleSpeed() - LINGER);
  }

  update() {
    for (const { text } of this.flights) if (!text.isPlaying) this.end(text);
    if (this.isStale) this.write();
  }

  clear() {
    for (const text of this.flyTextList.splice(0)) text.onClear();
    this.flights = [];
  }

  private show(fighter: Entity, kind: HarmKind, amount: string, speed: number) {
    const young = Clock.now() - GATHERING;
    const like = this.flights.find(
      (one) => one.fighter === fighter && one.kind === kind && one.since > young,
    );
    const flight = like ?? this.launch(fighter, kind, speed);
    flight.amount = sum(flight.amount, amount);
    this.isStale = true;
    if (!like) this.write();
  }

  private write() {
    this.isStale = false;
    for (const flight of this.flights) {
      if (flight.written !== flight.amount) flight.text.setText(wordsOf(flight));
      flight.written = flight.amount;
    }
    this.makeWay();
  }

  private launch(fighter: Entity, kind: HarmKind, speed: number) {
    const [text] = this.flyTextList;
    this.end(text);
    this.flyTextList.push(...this.flyTextList.splice(0, 1));
    text.zIndex = Math.max(BattleEntityZIndex.HpBar - fighter.y, (this.flights[0]?.text.zIndex ?? 0) + 1);
    text.visible = true;
    text.setText("");
    text.setSelectedIndex(kind);
    text.play(speed);
    fighter.updateHpBarPos();
    const y = Math.min((fighter.hpObj ?? fighter).y + HEIGHT, fighter.y + HIGHEST_START);
    const start = { x: fighter.x, y };
    const flight = { text, fighter, kind, amount: "0", since: Clock.now(), start, y: start.y };
    this.flights = [flight, ...this.flights];
    return flight;
  }

  private makeWay() {
    const taken: { left: number; right: number; top: number }[] = [];
    for (const flight of this.flights) {
      const { text, start } = flight;
      const half = text.width / 2 + GAP;
      const x = Math.min(Math.max(start.x, half), BattleConfigure.SceneLength - half);
      const below = taken.filter(({ left, right }) => left < x + half && right > x - half);
      flight.y = Math.max(flight.y, ...below.map(({ top }) => top + text.height / 2));
      if (flight.y - start.y > HIGHEST_LIFT) this.end(text);
      else {
        text.setPos(x, flight.y);
        taken.push({ left: x - half, right: x + half, top: flight.y + text.height / 2 });
      }
    }
  }

  private end(text: DamageEntity) {
    text.stop();
    text.visible = false;
    text.zIndex = 0;
    this.flights = this.flights.filter((flight) => flight.text !== text);
  }
}

function wordsOf({ kind, amount }: Flight) {
  const number = BigNumUtil.bigToStr(amount);
  if (kind === HarmKind.Critical) return DynamicConfigData.Desc.Battle_Text_Ex1 + number;
  if (kind === HarmKind.Healing) return `+${number}`;
  return kind === HarmKind.Plain || kind === HarmKind.Wound ? number : textOf(`Battle_Text${kind}`);
}
