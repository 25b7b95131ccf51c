/** The record that a text holds as JSON: one that was stored or sent. What can't be read counts as an empty one. */
export function parseJsonObject<Fields extends object>(text = ""): Partial<Fields> {
  try {
    const record: unknown = JSON.parse(text);
    return typeof record === "object" && record ? record : {};
  } catch {
    return {};
  }
}
