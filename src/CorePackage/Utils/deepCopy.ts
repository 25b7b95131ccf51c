import { Node } from "#engine";

/**
 * Copies arrays, maps and objects at all levels; copied class instances keep their methods. All else is shared, such as
 * functions, nodes, and objects that have a node.
 */
export function deepCopy<Value>(value: Value): Value;
export function deepCopy(value: any): any {
  if (Array.isArray(value)) return value.map(deepCopy);
  if (value instanceof Map) return new Map([...value].map(([key, item]) => [key, deepCopy(item)]));
  if (!isRecord(value) || value instanceof Node || value.node instanceof Node) return value;
  const copy = Object.create(Object.getPrototypeOf(value));
  for (const key of Object.keys(value)) copy[key] = deepCopy(value[key]);
  return copy;
}

export function isRecord(value: unknown): value is Record<string, any> {
  return Object.prototype.toString.call(value) === "[object Object]";
}
