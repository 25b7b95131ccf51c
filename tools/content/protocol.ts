/*
 * Reads the `.sproto` files of all features and turns them into one schema text and into
 * TypeScript declarations of the same records and messages. The constructor works in a fixed
 * order: it reads the files, applies additions to types, numbers the messages and finally checks
 * the fields. These steps share `types` and `messages`, which the two getters print, so the
 * getters rely on a constructor that met no mistakes.
 */
import { didYouMean, Mistake, type MistakeCollector, placeOf } from "./Mistake";
import type { SourceFile } from "./sources";

interface Field {
  name: string;
  /**
   * -1 until `assignTags` has run, if the source gives none.
   */
  tag: number;
  isOptional: boolean;
  isArray: boolean;
  type: string;
  /**
   * For an array that arrives as a map: the field by which the elements are keyed. For a number with decimals: how many
   * it has.
   */
  key?: string;
  line: number;
}

interface Place {
  file: string;
  line: number;
}

interface RecordType extends Place {
  fields: Field[];
}

/** Requests without a kind are orders or queries. */
type Kind = "push" | "report" | "order or report";

interface Message extends Place {
  feature: string;
  number?: number;
  kind?: Kind;
  request?: Field[];
  response?: Field[];
}

/**
 * Either a record type (groups 1 to 3: plus sign, name, body) or a message (4 to 7: name, number,
 * bodies of request and response). Bodies can't contain braces, and a request must come before the
 * response. The flag `d` supplies the groups' positions, from which the lines of fields are
 * counted.
 */
const DEFINITION =
  /(\+?)\.(\w+)\s*\{([^{}]*)\}|([A-Za-z_]\w*)(?:[ \t]+(\d+))?\s*\{\s*(?:request\s*\{([^{}]*)\})?\s*(?:response\s*\{([^{}]*)\})?\s*\}/dg;
/**
 * Reads, for example, `heroes? 3 : *Hero(id)` as name, optional mark, tag, array mark, type and
 * key.
 */
const FIELD = /(\w+)(\?)?(?:[ \t]+(\d+))?\s*:\s*(\*?)([A-Za-z_]+)(?:\((\w+)\))?/g;
const PRIMITIVE_TYPES: Record<string, string> = {
  integer: "number",
  boolean: "boolean",
  string: "string",
  binary: "Uint8Array",
};

/**
 * Messages without a number in the source get one. Each feature's begin at a multiple of `RANGE`, from `FIRST_RANGE`
 * on.
 */
const FIRST_RANGE = 1000;
const RANGE = 100;

/** Combines the messages of all features into one schema. */
export class Protocol {
  private readonly types = new Map<string, RecordType>();
  private readonly messages = new Map<string, Message>();

  constructor(sources: SourceFile[], mistakes: MistakeCollector) {
    const files = sources.filter(({ path }) => path.endsWith(".sproto"));
    // Additions wait until all files are read, since the type they extend may stand in a later
    // file.
    const additions: (() => void)[] = [];
    for (const { feature, file, read } of files)
      mistakes.try(() => this.read(feature, file, read(), additions));
    for (const add of additions) mistakes.try(add);
    mistakes.try(() => this.number());
    // Checked last, so that fields may refer to types of other files and to keys that an addition
    // brought.
    for (const { file, fields } of this.types.values()) mistakes.try(() => this.check(file, fields));
    for (const { file, request = [], response = [] } of this.messages.values())
      mistakes.try(() => this.check(file, [...request, ...response]));
  }

  private read(feature: string, file: string, source: string, additions: (() => void)[]) {
    const lineAt = (position: number) => source.slice(0, position).split("\n").length;
    // Comments become spaces of equal length, so positions in `code` are valid in `source` too.
    const code = source.replace(/#.*/g, (comment) => " ".repeat(comment.length));
    let end = 0;
    // `matchAll` skips text that fits no definition, so the gaps between matches and the text
    // after the last one must be searched for leftovers.
    const expectNothing = (from: number, to: number) => {
      const rest = code.slice(from, to);
      const text = rest.trim().split("\n")[0];
      if (text !== "")
        throw new Mistake(
          file,
          lineAt(from + rest.search(/\S/)),
          `"${text}" can't be read; write ".Type { … }", or "Message { request { … } response { … } }"`,
        );
    };
    for (const match of code.matchAll(DEFINITION)) {
      expectNothing(end, match.index);
      end = match.index + match[0].length;
      const [, plus, typeName, , name, number] = match;
      const line = lineAt(match.index);
      const fieldsOf = (group: number) =>
        match[group] === undefined
          ? undefined
          : readFields(file, match[group], lineAt(match.indices![group]![0]));
      // `FIELD` reads type names without digits, so a field couldn't refer to a type such as
      // "Hero2".
      for (const word of [typeName, name])
        if (word && /\d/.test(word))
          throw new Mistake(file, line, `"${word}" may only contain letters and "_"`);
      if (typeName !== undefined) {
        const own = fieldsOf(3)!;
        // Tags wait too: they continue from the highest tag of the type, which isn't known yet.
        if (plus) additions.push(() => this.extend(typeName, { file, line }, own));
        else {
          refuseDuplicate(this.types.get(typeName), { file, line }, `the type ".${typeName}"`);
          this.types.set(typeName, { file, line, fields: assignTags(file, own) });
        }
        continue;
      }
      refuseDuplicate(this.messages.get(name), { file, line }, `the message "${name}"`);
      // The kind stands in a comment, which `code` no longer has; hence `source`. Blank lines
      // between the comment and the message don't matter, because `trimEnd` removes them.
      const before = source.slice(0, match.index).trimEnd().split("\n").at(-1) ?? "";
      const parts = { request: fieldsOf(6), response: fieldsOf(7) };
      this.messages.set(name, {
        feature,
        file,
        line,
        number: number === undefined ? undefined : Number(number),
        kind: /^\s*#\s*(push|report|order or report)\b/i.exec(before)?.[1].toLowerCase() as Kind | undefined,
        request: parts.request && assignTags(file, parts.request),
        response: parts.response && assignTags(file, parts.response),
      });
    }
    expectNothing(end, code.length);
  }

  /** "+.Type" adds fields to another feature's type, or to the request of its message. */
  private extend(name: string, { file, line }: Place, fields: Field[]) {
    // This is the message's own array, so pushing to it below changes the message. A message
    // without a request block can't be added to, while one with an empty block can.
    const request = this.messages.get(name)?.request;
    const type = this.types.get(name) ?? (request && { fields: request });
    if (!type)
      throw new Mistake(
        file,
        line,
        `there is no type ".${name}" to add to${didYouMean(name, this.types.keys())}`,
      );
    // Without fields this is -1, so that tags begin at 0. With tags 0, 1 and 4, the first added
    // field without a tag gets 5.
    const highest = Math.max(-1, ...type.fields.map(({ tag }) => tag));
    for (const field of assignTags(file, fields, highest + 1)) {
      const same = type.fields.find(({ name, tag }) => name === field.name || tag === field.tag);
      if (same) throw new Mistake(file, field.line, `".${name}" has "${same.name} ${same.tag}" already`);
      type.fields.push(field);
    }
  }

  /**
   * Numbers from the source are collected first, over all features, so that the automatic ones can
   * avoid them. Those follow the order in which messages were read, so a new message can shift the
   * later ones of its feature.
   */
  private number() {
    const taken = new Map<number, string>();
    for (const [name, { number, file, line }] of this.messages) {
      if (number === undefined) continue;
      const other = taken.get(number);
      if (other)
        throw new Mistake(
          file,
          line,
          `"${name}" and "${other}" both have number ${number}; remove one of the two numbers`,
        );
      taken.set(number, name);
    }
    let start = FIRST_RANGE;
    for (const feature of new Set(Array.from(this.messages.values(), (message) => message.feature))) {
      let next = start;
      for (const message of this.messages.values()) {
        if (message.feature !== feature || message.number !== undefined) continue;
        // If 1001 is taken, three messages get 1000, 1002 and 1003.
        while (taken.has(next)) next++;
        message.number = next++;
      }
      // A feature uses up at least one range, even without messages to number. With 3 numbered
      // from 1000, the next feature begins at 1100; with 101, `next` is 1101 and the next feature
      // begins at 1200.
      start = Math.max(start + RANGE, Math.ceil(next / RANGE) * RANGE);
    }
  }

  private check(file: string, fields: Field[]) {
    for (const { name, type, key, isArray, line } of fields) {
      const known = type in PRIMITIVE_TYPES ? undefined : this.types.get(type);
      if (!(type in PRIMITIVE_TYPES) && !known)
        throw new Mistake(
          file,
          line,
          `"${name}" has the unknown type "${type}"${didYouMean(type, [...Object.keys(PRIMITIVE_TYPES), ...this.types.keys()])}`,
        );
      if (key === undefined) continue;
      // Decimals, as in `integer(2)`; no field has to exist for them.
      if (type === "integer" && !isArray && /^\d+$/.test(key)) continue;
      if (!known?.fields.some((field) => field.name === key))
        throw new Mistake(file, line, `"${name}" is keyed by "${key}", which "${type}" doesn't have`);
    }
  }

  /** Client and server read this text. In the comments the server finds out which messages may be reports. */
  get schema() {
    const fieldsOf = (fields: Field[]) =>
      fields
        .map(
          ({ name, tag, isArray, type, key }) =>
            `  ${name} ${tag} : ${isArray ? "*" : ""}${type}${key === undefined ? "" : `(${key})`}\n`,
        )
        .join("");
    const types = [...this.types].map(([name, { fields }]) => `.${name} {\n${fieldsOf(fields) || " "}}\n`);
    const messages = [...this.messages].map(
      ([name, { number, kind, request, response }]) =>
        `${kind?.endsWith("report") ? "# Report\n" : ""}${name} ${number} {\n${request ? `request {\n${fieldsOf(request)}}\n` : ""}${response ? `response {\n${fieldsOf(response)}}\n` : ""}}\n`,
    );
    return [...types, ...messages].join("\n");
  }

  get declarations() {
    const shape = (fields: Field[]) =>
      `{ ${fields.map((field) => `${field.name}${field.isOptional ? "?" : ""}: ${this.typeOf(field)}`).join("; ")} }`;
    const all = [...this.messages];
    // Reports stay among the requests; `Reports` and `OrdersOrReports` merely list their names.
    const requests = all.filter(([, { kind }]) => kind !== "push");
    const namesOf = (wanted: Kind) =>
      requests.filter(([, { kind }]) => kind === wanted).map(([name]) => `  ${name}: true;`);
    return [
      "/** Types of records by name. */",
      "interface Records {",
      ...[...this.types].map(([name, { fields }]) => `  ${name}: ${shape(fields)};`),
      "}",
      "",
      "interface Requests {",
      ...requests.map(
        ([name, { request = [], response }]) =>
          `  ${name}: { request: ${shape(request)}; reply: ${response ? shape(response) : "undefined"} };`,
      ),
      "}",
      "",
      "interface Reports {",
      ...namesOf("report"),
      "}",
      "",
      "interface OrdersOrReports {",
      ...namesOf("order or report"),
      "}",
      "",
      "interface Pushes {",
      ...all
        .filter(([, { kind }]) => kind === "push")
        .map(([name, { request = [] }]) => `  ${name}: ${shape(request)};`),
      "}",
      "",
    ].join("\n");
  }

  /**
   * For a map, relies on `check` having found the key field. `*Hero(id)` with an integer `id`
   * becomes `{ [id: number]: Records["Hero"] }`.
   */
  private typeOf({ name, type, isArray, key }: Field): string {
    // Mail ids are declared as strings, but consist of arbitrary bytes.
    const one = name === "mailId" ? "Uint8Array" : (PRIMITIVE_TYPES[type] ?? `Records["${type}"]`);
    if (!isArray) return one;
    if (key === undefined) return `${one}[]`;
    const keyField = this.types.get(type)!.fields.find((field) => field.name === key)!;
    return `{ [${key}: ${keyField.type === "integer" ? "number" : "string"}]: ${one} }`;
  }
}

function readFields(file: string, body: string, firstLine: number): Field[] {
  const lineAt = (position: number) => firstLine + body.slice(0, position).split("\n").length - 1;
  const fields = Array.from(body.matchAll(FIELD), (match): Field => {
    const [, name, optional, tag, array, type, key] = match;
    return {
      name,
      tag: tag === undefined ? -1 : Number(tag),
      isOptional: optional !== undefined,
      isArray: array !== "",
      type,
      key,
      line: lineAt(match.index),
    };
  });
  // Fields are blanked out at equal length, so what remains is text that fits no field, still at
  // its position in `body`.
  const rest = body.replace(FIELD, (field) => " ".repeat(field.length));
  if (rest.trim() !== "")
    throw new Mistake(
      file,
      lineAt(rest.search(/\S/)),
      `"${rest.trim().split("\n")[0]}" isn't a field; write "name 0 : type"`,
    );
  return fields;
}

/**
 * Changes the fields in place and returns the same array. A field without a tag gets one more than
 * the field before it: "a", "b 5", "c" get 0, 5 and 6. After "a 1", "b 0", a third field would get
 * 1 and is refused.
 */
function assignTags(file: string, fields: Field[], next = 0) {
  const seen = new Map<number | string, string>();
  for (const field of fields) {
    if (field.tag < 0) field.tag = next;
    next = field.tag + 1;
    // Numbers and strings are distinct keys of a `Map`, so tags and names can share one.
    const other = seen.get(field.tag) ?? seen.get(field.name);
    if (other)
      throw new Mistake(
        file,
        field.line,
        `"${field.name}" and "${other}" have the same name or tag ${field.tag}`,
      );
    seen.set(field.tag, field.name).set(field.name, field.name);
  }
  return fields;
}

function refuseDuplicate(first: Place | undefined, { file, line }: Place, what: string) {
  if (first) throw new Mistake(file, line, `${what} already exists: ${placeOf(first.file, first.line)}`);
}
