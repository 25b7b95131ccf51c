/*
 * Makes reward icons scatter and then fly to a counter, which pulses when they land. The methods
 * for items and money describe a flight; `flyIcons` works out its target position and starts the
 * icons one after another through `flyAIconToPos`, which moves an icon and then returns it to a
 * pool. Pending timers and tweens are registered on the layer, where `cancel` finds them.
 */
import { LayerDepth, SoundManager, UICacheManager, UISoundType, ViewManager } from "#core";
import { later, type Point, type Tween, tween } from "#engine";
import { createPart, type Part, type UIComponent, type UIObject } from "#uikit";
import { MoneyType } from "../../Configs/GameDefType/MoneyType";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";
import { CodeType } from "../Types/CodeType";
import { screenCenterOf } from "../UI/Tips/positionBubble";
import { TweenUtil } from "./TweenUtil";

type Icon = Part<"UIPublic/flyIcon">;
type Stop = () => void;

/**
 * The sets hold functions that stop what is still running. The layer's first flight creates them.
 */
export type FlightLayer = UIComponent & { timerMap?: Set<Stop>; tweenMap?: Set<Stop> };
type Layer = FlightLayer | null | undefined;

/**
 * Seconds. `apart`: between the starts of two icons. `burst`: until the icon is scattered. `landed`: until it
 * disappears. `pulse`: for which the counter is enlarged.
 */
const TIME = {
  apart: 0.01,
  burst: 0.1,
  minPause: 0.02,
  morePause: 0.1,
  flight: 0.8,
  landed: 0.05,
  pulse: 0.16,
};
/** In UI units. */
const SCATTER = 50;
const DEFAULT_SCALE = 0.5;
const PULSE_SCALE = 1.25;

/** Icons of rewards fly from where they were won to where they are counted. */
export class IconFlyUtil {
  /** Targets, set by the home screen. */
  static roleBtn?: UIObject;
  static goldIcon?: UIObject;
  static diamandIcon?: UIObject;
  /** Screen position where the last monster of a wave died. */
  static monsterPos?: Point;

  private static readonly iconPool: Icon[] = [];
  /**
   * `cancel` needs these, since stopping a timer or tween also drops the step that would have
   * returned the icon.
   */
  private static readonly flying = new Set<Icon>();

  /** Between screen positions. Currencies use their small plain icon, unless `asItem` is set. */
  static flyAIconToPos(
    type: CodeType,
    code: number,
    from: Point,
    to: Point,
    scatter = 0,
    onArrival?: (() => void) | null,
    givenLayer?: Layer,
    scale = DEFAULT_SCALE,
    asItem = false,
  ) {
    const layer = layerOrDefault(givenLayer);
    if (!layer.isValid) return;
    const icon = layer.addChild(IconFlyUtil.getAIcon());
    IconFlyUtil.flying.add(icon);
    icon.visible = true;
    // Set for each flight, because a pooled icon may have another scale from its last one. A scale
    // of 0 gives 0.5.
    icon.ui.icon.setScale(scale || DEFAULT_SCALE);
    icon.ui.icon.url = ItemConfiger.getItemIconByCode(code, type, !asItem);
    const [start, end] = [layer.globalToLocal(from), layer.globalToLocal(to)];
    icon.setPosition(start.x, start.y);

    const [timers, tweens] = [(layer.timerMap ??= new Set()), (layer.tweenMap ??= new Set())];
    const wait = (seconds: number, then: () => void) => track(timers, (done) => later(seconds, done), then);
    const move = (to: Point, time: number, ease: "quadIn" | "quadOut", then: () => void) =>
      track(tweens, (onComplete) => TweenUtil.moveTo(icon, { to, time, ease, onComplete }), then);
    const land = () => {
      wait(TIME.landed, () => IconFlyUtil.disPoseIcon(icon));
      if (icon.isValid) onArrival?.();
    };
    // Burst, pause and flight take 0.1, 0.02 to 0.12 and 0.8 seconds, so an icon lands after 0.92
    // to 1.02. The random pause keeps the icons of a batch from moving in step.
    move(scattered(start, scatter), TIME.burst, "quadOut", () =>
      wait(TIME.minPause + Math.random() * TIME.morePause, () => move(end, TIME.flight, "quadIn", land)),
    );
  }

  static flyItems(codes: readonly number[], from: Point, scatter = 0, layer?: Layer) {
    IconFlyUtil.flyItemsToObject(codes, from, IconFlyUtil.roleBtn, scatter, layer, DEFAULT_SCALE);
  }

  static flyItemsToObject(
    codes: readonly number[],
    from: Point,
    target: UIObject | undefined,
    scatter = 0,
    layer?: Layer,
    scale = 1,
    asItem = false,
  ) {
    flyIcons({ type: CodeType.ITEM, codes, from, target, scatter, layer, scale: scale || 1, asItem });
  }

  static flyGold(count: number, from: Point, scatter = 0, layer?: Layer, sound = true) {
    flyMoney(MoneyType.Gold, count, sound, { from, target: IconFlyUtil.goldIcon, scatter, layer });
  }

  static flyDiamand(count: number, from: Point, scatter = 0, layer?: Layer, sound = true) {
    flyMoney(MoneyType.Diamond, count, sound, { from, target: IconFlyUtil.diamandIcon, scatter, layer });
  }

  static flySpade(count: number, from: Point, scatter = 0, layer?: Layer, sound = true, to?: Point) {
    flyMoney(MoneyType.Talent, count, sound, {
      from,
      target: to ?? IconFlyUtil.goldIcon,
      scatter,
      layer,
      scale: 1,
    });
  }

  /** Without calling the icons' callbacks. */
  static cancel(layer: FlightLayer) {
    // Stopped before the icons are returned: a step still pending could otherwise put an icon into
    // the pool a second time.
    for (const running of [layer.timerMap, layer.tweenMap]) {
      for (const stop of running ?? []) stop();
      running?.clear();
    }
    // Icons on other layers go on flying. Those no longer valid leave the set without entering the
    // pool.
    for (const icon of IconFlyUtil.flying)
      if (icon.parent === layer || !icon.isValid) IconFlyUtil.disPoseIcon(icon);
  }

  static getAIcon() {
    return IconFlyUtil.iconPool.pop() ?? newIcon();
  }

  static disPoseIcon(icon: Icon) {
    IconFlyUtil.flying.delete(icon);
    if (!icon.isValid) return;
    icon.removeFromParent();
    IconFlyUtil.iconPool.push(icon);
  }
}

interface Flight {
  from: Point;
  target: UIObject | Point | undefined;
  scatter: number;
  layer: Layer;
  scale?: number;
}

/** Asset owner of the icons' pictures, which stay loaded as long as the game runs. */
const OWNER = "IconFlyUtil";
UICacheManager.initViewLoadData(OWNER);

function newIcon() {
  const icon = createPart("UIPublic/flyIcon");
  icon.belong = OWNER;
  icon.touchable = false;
  icon.setPivot(0.5, 0.5, true);
  return icon;
}

const layerOrDefault = (layer: Layer): FlightLayer => layer ?? ViewManager.getParentLayer(LayerDepth.Window);

function flyMoney(money: MoneyType, count: number, sound: boolean, flight: Flight) {
  if (sound) SoundManager.playUISound(UISoundType.Collect_Res, layerOrDefault(flight.layer).node);
  flyIcons({ ...flight, type: CodeType.MONEY, codes: Array.from({ length: count }, () => money) });
}

function flyIcons(flight: Flight & { type: CodeType; codes: readonly number[]; asItem?: boolean }) {
  const { type, codes, from, target, layer, scale, asItem } = flight;
  // `node` tells a UI object from a plain point. Without a target nothing flies.
  if (!target || ("node" in target && !target.isValid)) return;
  // Worked out once for the whole batch, so icons don't follow a target that moves later.
  const to = "node" in target ? screenCenterOf(target) : { ...target };
  const onArrival = "node" in target ? () => pulse(target) : undefined;
  // The given value is only a switch: anything but 0 means 50.
  const scatter = flight.scatter ? SCATTER : 0;
  const timers = (layerOrDefault(layer).timerMap ??= new Set());
  // The starts are registered too, so `cancel` also stops icons that haven't appeared yet. The
  // fifth one starts after 0.04 seconds.
  for (const [index, code] of codes.entries()) {
    const start = scattered(from, scatter);
    track(
      timers,
      (done) => later(index * TIME.apart, done),
      () => IconFlyUtil.flyAIconToPos(type, code, start, to, scatter, onArrival, layer, scale, asItem),
    );
  }
}

const pulses = new WeakMap<UIObject, Tween>();

/** A counter whose pivot isn't in its middle would move. */
function pulse(target: UIObject) {
  // Icons of a batch land during each other's pulses. A counter at scale 1 swells to 1.25, but a
  // pulse begun while it is at 1.2 would take that as its base and swell it to 1.5.
  if (!target.isValid || target.pivotX !== 0.5 || pulses.get(target)?.isRunning) return;
  const swollen = { scaleX: target.scaleX * PULSE_SCALE, scaleY: target.scaleY * PULSE_SCALE };
  pulses.set(target, tween(target).from(TIME.pulse, swollen, "quadOut").start());
}

function scattered({ x, y }: Point, reach: number): Point {
  // A reach of 50 gives whole offsets from -50 to 49; a reach of 0 leaves the point where it is.
  const off = () => Math.floor(Math.random() * 2 * reach) - reach;
  return { x: x + off(), y: y + off() };
}

/**
 * Keeps a timer or tween registered while it runs. `start` must not call `done` before it returns,
 * because `stop` has no value until then. The entry is removed before `then`, which may register
 * the next step.
 */
function track(running: Set<Stop>, start: (done: () => void) => Stop, then: () => void) {
  const stop = start(() => {
    running.delete(stop);
    then();
  });
  running.add(stop);
}
