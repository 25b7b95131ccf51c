import { CodeClass, type CodeModule, define } from "./CodeClass";
import { Lexer } from "./Lexer";
import { makeScriptClass } from "./makeScriptClass";
import { Parser } from "./Parser";
import { type AnyObject, type ClassContext, type HostClass, Scope } from "./Scope";

/** Turns the classes of a script into JavaScript classes. */
export class Runtime {
  private readonly declared = new Map<string, CodeClass>();
  private readonly built = new Map<CodeClass, HostClass>();

  constructor(private readonly global: AnyObject) {}

  /** Creates the script's classes as globals. If parsing fails, it throws before changing anything. */
  regedit(text: string) {
    const { classes } = new Parser(this.global, new Lexer(text).getTokens());
    for (const code of classes) this.declared.set(code.path, code);
    for (const code of classes) this.build(code);
    this.declared.clear();
  }

  run(mainClassPath: string): HostClass {
    const found = mainClassPath.split(".").reduce((owner, name) => owner?.[name], this.global as any);
    if (found) return found;
    throw `不存在的类：${mainClassPath}，请检查类路径是否正确，并且是否已经载入`;
  }

  private build(code: CodeClass): HostClass {
    const known = this.built.get(code);
    if (known) return known;
    const namespace = this.namespaceOf(code.owner);
    const classContext: ClassContext = {
      global: this.global,
      namespace: namespace === this.global ? undefined : namespace,
      base: code.base instanceof CodeClass ? this.build(code.base) : code.base,
      declaredClass: (path) => this.findDeclared(code.owner, path),
    };
    const made = makeScriptClass(code, classContext);
    this.built.set(code, made);

    const scope = new Scope(classContext, undefined, undefined);
    code.members.installFunctions(made.prototype, scope);
    for (const [name, value] of code.statics.fields)
      define(made, name, value ? value.evaluate(scope.inner()) : null);
    code.statics.installFunctions(made, scope);
    namespace[code.name] = made;
    return made;
  }

  private findDeclared(module: CodeModule, path: string) {
    if (this.declared.size === 0) return undefined;
    const found = this.declared.get([...module.path, path].join(".")) ?? this.declared.get(path);
    return found && this.build(found);
  }

  private namespaceOf(module: CodeModule): AnyObject {
    return module.path.reduce((owner, name) => (owner[name] ??= {}), this.global);
  }
}
