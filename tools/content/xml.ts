/*
 * Turns XML into a tree of elements and checks their attributes while they are read. The parser's
 * events keep a stack of open elements, and a new element becomes a child of the topmost one. All
 * typed getters go through text(), which ticks the attribute off, so finish() can report what is
 * left. It must therefore come after the last getter, or it would reject valid attributes.
 */
import { SaxesParser } from "saxes";
import { didYouMean, Mistake } from "./Mistake";

/** Attributes are read by type; one that was never read is reported as an error. */
export class Element {
  readonly children: Element[] = [];
  private readonly unread: Set<string>;
  private readonly allowed = new Set<string>();

  constructor(
    readonly name: string,
    readonly file: string,
    readonly line: number,
    readonly attributes: Record<string, string>,
  ) {
    this.unread = new Set(Object.keys(attributes));
  }

  text(name: string): string | undefined {
    // Noted even if the attribute is absent, because finish() suggests names from this set for a
    // misspelt one.
    this.allowed.add(name);
    this.unread.delete(name);
    return this.attributes[name];
  }

  required(name: string): string {
    return this.text(name) ?? this.fail(`<${this.name}> needs ${name}="…"`);
  }

  number(name: string): number | undefined {
    return this.numbers(name, 1)?.[0];
  }

  /**
   * A single number stands for all: with a count of 2, "5" gives [5, 5] and "5 8" gives [5, 8],
   * while "5 8 9" fails. An absent attribute gives undefined.
   */
  numbers(name: string, count: number): number[] | undefined {
    const text = this.text(name);
    if (text === undefined) return;
    const values = text.trim().split(/\s+/).map(Number);
    if (values.some(Number.isNaN) || (values.length !== 1 && values.length !== count))
      this.fail(`${name}="${text}" must be ${count === 1 ? "a number" : `${count} numbers`}`);
    return values.length === count ? values : Array(count).fill(values[0]);
  }

  flag(name: string): boolean | undefined {
    const text = this.text(name);
    if (text === undefined) return;
    if (text !== "true" && text !== "false") this.fail(`${name}="${text}" must be "true" or "false"`);
    return text === "true";
  }

  choice<Option extends string>(name: string, options: readonly Option[]): Option | undefined {
    const text = this.text(name) as Option | undefined;
    if (text !== undefined && !options.includes(text))
      this.fail(`${name}="${text}" must be one of ${options.join(", ")}${didYouMean(text, options)}`);
    return text;
  }

  /** Called when all allowed attributes have been read. */
  finish() {
    for (const name of this.unread)
      this.fail(`<${this.name}> has no attribute "${name}"${didYouMean(name, this.allowed)}`);
  }

  fail(advice: string): never {
    throw new Mistake(this.file, this.line, advice);
  }
}

export function parseXml(source: string, file: string): Element {
  const parser = new SaxesParser({ position: true });
  const open: Element[] = [];
  let root: Element | undefined;
  let line = 1;
  // Throwing here stops at the first syntax error. The parser puts line and column before its
  // message, such as "3:14: ", which is cut because the mistake has its own line.
  parser.on("error", (error) => {
    throw new Mistake(file, parser.line, error.message.replace(/^\d+:\d+: /, ""));
  });
  parser.on("opentagstart", () => {
    // Remembered before the attributes are parsed. At "opentag" the parser has reached the end of
    // the tag, which may be some lines further down.
    line = parser.line;
  });
  parser.on("opentag", ({ name, attributes }) => {
    const element = new Element(name, file, line, attributes as Record<string, string>);
    if (open.length > 0) open.at(-1)!.children.push(element);
    else root = element;
    open.push(element);
  });
  parser.on("closetag", () => {
    open.pop();
  });
  parser.on("text", (text) => {
    if (text.trim() !== "")
      throw new Mistake(file, parser.line, `put "${text.trim()}" into an attribute, such as text="…"`);
  });
  parser.write(source).close();
  // A document without a root element is an error to the parser, so the handler above has thrown
  // by then.
  return root!;
}
