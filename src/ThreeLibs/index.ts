import { ExecutionError, ParserError } from "./errors";
import { Lexer } from "./Lexer";
import { Parser } from "./Parser";
import { Runtime } from "./Runtime";
import type { AnyObject } from "./Scope";
import { Token, TokenType } from "./Token";

/**
 * Puts the classes of a script on the global object and constructs the main one, or gives the class itself when
 * `autoNew` is false. It runs whatever it is given: whoever calls it has checked where the text is from.
 */
export function run(code: string, mainClassPath: string, globalObject: object, autoNew = true): any {
  const runtime = new Runtime(globalObject as AnyObject);
  runtime.regedit(code);
  const Main = runtime.run(mainClassPath);
  return autoNew ? new Main() : Main;
}

/**
 * The language in which patch scripts are written: classes and functions as in TypeScript, with `var` only and without
 * arrows and templates. What catches the unwary: every body needs braces and every case its `break`; `&&` and `||` bind
 * alike, from the left; `typeof`, `new` and `delete` take the whole expression after them, so `(typeof x) == "number"`.
 */
export const lx = { run, Lexer, Parser, Runtime, Token, TokenType, ParserError, ExecutionError };

declare global {
  interface PublishedClasses {
    lx: typeof lx;
  }
}

Object.assign(globalThis, { lx });
