import type { Token } from "./Token";

class ScriptError extends Error {
  /** Counted from 1. */
  readonly line?: number;

  constructor(token: Token | undefined, message: string) {
    const place =
      token &&
      ` 行数:${token.line + 1}  列数:${token.index}  标记:${token.name}  关键字[${token.lexeme}]\n\t`;
    super((place ?? "") + message);
    if (token) this.line = token.line + 1;
  }
}

export class ParserError extends ScriptError {
  override name = "脚本解析错误";
}

export class ExecutionError extends ScriptError {
  override name = "脚本执行错误";
}
