/** Empty if the text can't be parsed. */
export function parseJsonObject<Fields extends object>(text = ""): Partial<Fields> {
  try {
    const record: unknown = JSON.parse(text);
    return typeof record === "object" && record ? record : {};
  } catch {
    return {};
  }
}
