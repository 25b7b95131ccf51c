/** How a field's value is encoded. An array has the kind of its elements. */
export enum FieldKind {
  Integer,
  Boolean,
  Text,
  Bytes,
  Record,
}

/** Declared as `name tag : type(key)`. */
export interface SchemaField {
  name: string;
  tag: number;
  /** "integer", "boolean", "string", "binary" or the name of a record type; arrays begin with "*". */
  type: string;
  /**
   * For an array with keys: the element's field used as key. For a fixed-point integer: the number of decimal digits.
   */
  key?: string;
  kind: FieldKind;
  isArray: boolean;
  /** `type` without the "*". */
  element: string;
  /** Divisor of a fixed-point integer; otherwise 1. */
  scale: number;
}

export interface SchemaType {
  name: string;
  /** Sorted by tag. */
  f: SchemaField[];
  /** Upper limit of a record's header words, including those that skip unused tags. */
  maxn: number;
}

export interface SchemaMessage {
  name: string;
  tag: number;
  st: [request: SchemaType | undefined, response: SchemaType | undefined];
}

const TYPES = /\.([A-Za-z_]+)\s*\{([^{}]+)\}/g;
const FIELDS = /(\w+)\s+(\d+)\s*:\s*(\*?[A-Za-z_]+)(?:\((\w+)\))?/g;
const MESSAGES = /([A-Za-z_]+) (\d+)\s*\{\s*(?:request\s*\{([^{}]*)\})?\s*(?:response\s*\{([^{}]*)\})?\s*\}/g;

export function parseSchema(text: string): { types: SchemaType[]; messages: SchemaMessage[] } {
  const code = text.replace(/#.*/g, "\n");
  return {
    types: Array.from(code.matchAll(TYPES), ([, name, body]) => createType(name, body)),
    messages: Array.from(code.matchAll(MESSAGES), ([, name, tag, request, response]) => ({
      name,
      tag: Number(tag),
      st: [
        request === undefined ? undefined : createType("request", request),
        response === undefined ? undefined : createType("response", response),
      ],
    })),
  };
}

function createType(name: string, body: string): SchemaType {
  const f = Array.from(body.matchAll(FIELDS), ([, field, tag, type, key]) =>
    createField(field, Number(tag), type, key),
  ).sort((a, b) => a.tag - b.tag);
  let maxn = f.length > 0 ? f.length + f[0].tag : 0;
  for (let i = 1; i < f.length; i++) if (f[i].tag > f[i - 1].tag + 1) maxn++;
  return { name, f, maxn };
}

function createField(name: string, tag: number, type: string, key: string | undefined): SchemaField {
  const isArray = type.startsWith("*");
  const element = isArray ? type.slice(1) : type;
  const kind = kindOf(name, element);
  const scale = kind === FieldKind.Integer && key ? 10 ** Number(key) : 1;
  return { name, tag, type, key, kind, isArray, element, scale };
}

function kindOf(name: string, type: string) {
  if (type === "integer") return FieldKind.Integer;
  if (type === "boolean") return FieldKind.Boolean;
  // Mail ids are arbitrary bytes. Decoded as text they would change when they are sent back.
  if (type === "binary" || (type === "string" && name === "mailId")) return FieldKind.Bytes;
  return type === "string" ? FieldKind.Text : FieldKind.Record;
}
