/** The target is the element in a window that a guide's record points at. */
import type { View } from "#core";
import { UIComponent, UIList, type UIObject } from "#uikit";
import { type GuideRecord, parseList } from "../guideTableTypes";

export interface Target {
  found: UIObject;
  /** Its click listeners are called for the player's tap. */
  event: UIObject;
  list?: UIComponent;
  item?: UIObject;
  index?: number;
}

export const isNamed = (window: View | undefined, name?: string | null) =>
  !!window && (window._viewName === name || window._compName === name);

/**
 * Stricter than `visible`: an object also fails this if one of its ancestors is inactive.
 */
export const isOnStage = (object?: UIObject | null): object is UIObject =>
  !!object?.isValid && object.node.activeInHierarchy;

/**
 * Tries the path as written, then without its first "$", so "$list" also finds a child called
 * "list".
 */
const childOf = (object: UIObject | null | undefined, path?: string | null) =>
  object instanceof UIComponent && path
    ? (object.getChild(path) ?? object.getChild(path.replace("$", "")))
    : null;

export function findTarget(root: UIComponent, record: GuideRecord): Target | undefined {
  const candidates = parseList(record.node).map((path) => childOf(root, path));
  if (record.nodeType === 1) {
    const found = candidates.find(isOnStage);
    // If `eventNode` is set but missing, there is no target at all; the found element doesn't
    // stand in for it.
    const event = record.eventNode ? childOf(root, record.eventNode) : found;
    return found && event ? { found, event } : undefined;
  }
  // Looks only at the list's own `visible` flag. If no candidate has it set, the last one is
  // taken, even if hidden.
  const list = candidates.find((child) => child?.visible) ?? candidates.at(-1);
  if (!(list instanceof UIComponent)) return undefined;
  if (record.nodeType === 2) return itemAt(list, record);
  return record.nodeType === 3 ? itemByRule(list, record) : undefined;
}

export const itemOf = (list: UIComponent, place?: string | null): UIObject | null | undefined =>
  list instanceof UIList ? list.getItem(Number(place)) : childOf(list, place);

function itemAt(list: UIComponent, { listParam, eventNode }: GuideRecord): Target | undefined {
  const item = itemOf(list, listParam);
  const event = eventNode ? childOf(item, eventNode) : item;
  // Only a real `UIList` has an index; in other containers `listParam` is a child's name.
  const index = list instanceof UIList ? Number(listParam) : undefined;
  return item && event ? { found: item, event, list, item, index } : undefined;
}

/**
 * `item` is the list entry, `probe` the part of it that a rule examines. They are the same object
 * for "self".
 */
interface Choice {
  item: UIObject;
  probe: UIObject;
}

type Rule = (choices: Choice[], value: string, extra?: string) => Choice | undefined;

const rules: Partial<Record<string, Rule>> = {
  visible: (choices, value) => choices.find(({ probe }) => probe.visible === (value !== "false")),
  controller: (choices, name, page) =>
    choices.find(
      ({ probe }) =>
        probe instanceof UIComponent && probe.getController(name)?.selectedIndex === Number(page),
    ),
  text(choices, text, child) {
    const choice = choices.find(({ probe }) => probe.text === text);
    // With a fourth argument the target is another child of the matching item:
    // "text,title,Sword,btnBuy" looks for the item whose `title` reads "Sword" and returns its
    // `btnBuy`.
    const probe = child ? childOf(choice?.item, child) : choice?.probe;
    return choice && probe ? { item: choice.item, probe } : undefined;
  },
  /** @published */
  findmin(choices) {
    // Reads leading digits, so "12/50" counts as 12. Texts without a number are filtered out,
    // since NaN would upset the sorting. Of equal numbers the first in the list wins.
    const numberOf = ({ probe }: Choice) => Number.parseFloat(probe.text);
    return choices
      .filter((choice) => !Number.isNaN(numberOf(choice)))
      .sort((a, b) => numberOf(a) - numberOf(b))[0];
  },
};

function itemByRule(list: UIComponent, { listParam, eventNode }: GuideRecord): Target | undefined {
  const [mode, subNode, value, extra] = parseList(listParam);
  // Items that lack the probed child drop out here, so the rules never see an empty probe.
  const choices = list.children.flatMap((item) => {
    const probe = subNode === "self" ? item : childOf(item, subNode);
    return probe ? [{ item, probe }] : [];
  });
  const choice = rules[mode]?.(choices, value, extra);
  if (!choice) return undefined;
  const { item, probe: found } = choice;
  // "self" makes the whole item receive the tap; without `eventNode` the probed element does.
  const event = eventNode === "self" ? item : eventNode ? childOf(item, eventNode) : found;
  return event ? { found, event, list, item } : undefined;
}
