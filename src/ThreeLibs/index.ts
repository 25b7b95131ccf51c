import { Lexer } from "./Lexer";
import { Parser } from "./Parser";
import { Runtime } from "./Runtime";
import type { AnyObject } from "./Scope";
import { ExecutionError, ParserError } from "./scriptErrors";
import { Token, TokenType } from "./Token";

/** Creates the script's classes as globals. The script can do anything, so callers must verify its source first. */
export function run(code: string, mainClassPath: string, globalObject: object, autoNew = true): any {
  const runtime = new Runtime(globalObject as AnyObject);
  runtime.regedit(code);
  const Main = runtime.run(mainClassPath);
  return autoNew ? new Main() : Main;
}

/**
 * Interpreter for the language of patch scripts: classes and functions as in TypeScript, but without `let`, `const`,
 * arrow functions and template strings. Some differences are unexpected:
 *
 * - Every body needs braces. The statements after `case` and `default` must end with `break`.
 * - `&&` and `||` have the same precedence and are left-associative.
 * - `typeof`, `new` and `delete` apply to the whole expression after them: write `(typeof x) == "number"`.
 */
export const lx = { run, Lexer, Parser, Runtime, Token, TokenType, ParserError, ExecutionError };

declare global {
  interface PublishedClasses {
    lx: typeof lx;
  }
}

Object.assign(globalThis, { lx });
