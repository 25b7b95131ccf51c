/*
 * Translates a `<transition>` element into the data that plays it, one step for each child
 * element. `STEPS` decides by the tag's name which action a step has and how its `from` and `to`
 * are parsed; `readStep` adds target and timing. The component's children must be known by then,
 * because targets are looked up among them by name.
 */
import type { ChildData, StepData, TransitionData } from "../../../src/uikit/packageFormat";
import { didYouMean } from "../Mistake";
import type { Element } from "../xml";
import { readColor } from "./text";

/**
 * The default applies to `to` alone. A missing `from` stays undefined, so `<fade from="0"/>` runs
 * from 0 to 1, while `<fade to="0"/>` has no start value.
 */
const numbers =
  (count: number, defaultValue?: number[]) =>
  (element: Element, attribute: string): unknown =>
    element.numbers(attribute, count) ?? (attribute === "to" ? defaultValue : undefined);
const number = (defaultValue: number) => (element: Element, attribute: string) =>
  element.number(attribute) ?? (attribute === "to" ? defaultValue : undefined);
const text = (element: Element, attribute: string) => element.text(attribute);

/** By the name of the XML element. A movement without `to="…"` ends at the object's designed position. */
const STEPS: Record<
  string,
  { action: StepData["action"]; value: (element: Element, attribute: string) => unknown }
> = {
  move: { action: "xy", value: numbers(2, [0, 0]) },
  resize: { action: "size", value: numbers(2) },
  scale: { action: "scale", value: numbers(2, [1, 1]) },
  fade: { action: "alpha", value: number(1) },
  turn: { action: "rotation", value: number(0) },
  skew: { action: "skew", value: numbers(2, [0, 0]) },
  tint: { action: "color", value: readColor },
  show: { action: "visible", value: (_element, attribute) => (attribute === "to" ? true : undefined) },
  hide: { action: "visible", value: (_element, attribute) => (attribute === "to" ? false : undefined) },
  shake: { action: "shake", value: numbers(1, [8]) },
  sound: { action: "sound", value: text },
  play: { action: "play", value: text },
  text: { action: "text", value: text },
  icon: { action: "icon", value: text },
  page: { action: "page", value: (element, attribute) => element.text(attribute)?.split(":") },
};

/** Times are in ms. For example: <transition name="show"> <move target="win" from="0 40" lasts="180"/> </transition> */
export function readTransition(element: Element, children: ChildData[]): TransitionData {
  // "forever" becomes -1 and "3" becomes 3. Without the attribute, `autoPlay` is left undefined
  // and the delay isn't read.
  const plays = element.text("plays");
  const times = plays === undefined ? undefined : plays === "forever" ? -1 : Number(plays);
  if (times !== undefined && Number.isNaN(times))
    element.fail('plays="…" must be a number of times, or "forever"');
  const transition: TransitionData = {
    name: element.required("name"),
    autoPlay: times === undefined ? undefined : { times, delay: seconds(element, "delay") },
    steps: element.children.map((step) => readStep(step, children)),
  };
  element.finish();
  return transition;
}

function readStep(element: Element, children: ChildData[]): StepData {
  const kind = STEPS[element.name];
  if (!kind)
    element.fail(
      `a transition has no <${element.name}>${didYouMean(element.name, Object.keys(STEPS))}; it has ${Object.keys(STEPS).join(", ")}`,
    );
  const target = element.text("target") ?? "";
  const child = children.find(({ name }) => name === target);
  if (target !== "" && !child)
    element.fail(
      `nothing here is named "${target}"${didYouMean(
        target,
        children.map(({ name }) => name),
      )}`,
    );
  const from = kind.value(element, "from");
  const to = kind.value(element, "to");
  // Catches absolute positions in `<move>`: for a target designed at 100, 200, `to="100 200"` is
  // refused, because the values are offsets. At 0, 0 both readings agree, so nothing is refused.
  const place = String(child?.xy);
  if (kind.action === "xy" && place !== "0,0" && [String(from), String(to)].includes(place))
    element.fail(`<move> is relative to the position of "${target}": write "0 0" for the position itself`);
  // Reached by tags without a default end, such as `<resize>` or `<tint>`; `<show>` and `<hide>`
  // supply their own value.
  if (to === undefined) element.fail(`<${element.name}> needs to="…"`);
  const duration = seconds(element, "lasts");
  const repeat = element.text("repeat");
  // A step without `at` starts at 0. The default ease needs a duration other than 0: `lasts="180"`
  // gives 0.18 and "quadOut", while a step without `lasts` has no ease.
  const step: StepData = {
    time: seconds(element, "at") ?? 0,
    target,
    action: kind.action,
    from,
    to,
    duration,
    ease: element.text("ease") ?? (duration ? "quadOut" : undefined),
    repeat: repeat === "forever" ? -1 : repeat === undefined ? undefined : Number(repeat),
    yoyo: element.flag("yoyo"),
    label: element.text("label"),
  };
  element.finish();
  return step;
}

/**
 * Keeps a missing attribute apart from 0, so that callers choose the default. As a constant it
 * exists only once the module has loaded, which is early enough for the functions above.
 */
const seconds = (element: Element, attribute: string) => {
  const milliseconds = element.number(attribute);
  return milliseconds === undefined ? undefined : milliseconds / 1000;
};
