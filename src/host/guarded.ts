import { reportError } from "./errorReporting";

export type Guarded<Functions> = {
  readonly [Name in keyof Functions]: Functions[Name] extends
    | ((...args: infer Args) => infer Result)
    | undefined
    ? (...args: Args) => Result | undefined
    : Functions[Name];
};

type Answers = Partial<Record<"success" | "fail", (result?: unknown) => void>>;

/**
 * For functions of the host, which may fail or answer twice. What one throws is reported, and passed to `fail`. Of
 * `success` and `fail`, only the first call counts.
 */
export function guarded<Functions extends object>(functions: Functions): Guarded<Functions> {
  const get = (_target: object, name: string) => {
    const member = (functions as Record<string, unknown>)[name];
    if (typeof member !== "function") return member;
    return (...given: unknown[]) => {
      const args = given.map(withOneAnswer);
      try {
        return member.apply(functions, args);
      } catch (error) {
        reportError(`the host's ${name} failed`, error);
        (args[0] as Answers | undefined)?.fail?.(error);
        return undefined;
      }
    };
  };
  return new Proxy({}, { get }) as Guarded<Functions>;
}

function withOneAnswer(options: unknown) {
  const { success, fail } = (options ?? {}) as Answers;
  if (!success && !fail) return options;
  let isAnswered = false;
  const once = (callback?: (result?: unknown) => void) => (result?: unknown) => {
    if (isAnswered) return;
    isAnswered = true;
    callback?.(result);
  };
  return { ...(options as object), success: once(success), fail: once(fail) };
}
